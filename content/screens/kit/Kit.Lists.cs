using System.Numerics;

namespace OrrinKRAE.Content;

/// <summary>Lists, and what places its children by itself.</summary>
public static partial class Kit
{
    /// <summary>
    /// A list of equal cells that scrolls: down, in as many columns as it has room for, or sideways. Its cells are a screen of
    /// their own. Cells of no size keep their own, and the panel says how large they are.
    /// </summary>
    public static Element List(string name, int cellWidth, int cellHeight, int gap = 8, bool sideways = false) =>
        Scroll(name, sideways, ("cell", new[] { cellWidth, cellHeight }), ("sp", new[] { gap, gap }), ("dir", sideways ? 0 : 1));

    /// <summary>A list that scrolls. What it holds is put into its content.</summary>
    public static Element Scroll(string name, bool sideways = false, params (string, object)[] loop)
    {
        Element content = Group("Content");
        content.Exactly(sideways ? Vector2.Zero : Vector2.UnitY, sideways ? Vector2.UnitY : Vector2.One, Vector2.UnitY,
            Vector2.Zero, Vector2.Zero);
        Element viewport = Group("Viewport", content).Part("rmask").Part("empty");
        Element list = Group(name, viewport).Part("scroll", ("ct", content), ("vp", viewport), ("h", sideways ? 1 : 0),
            ("v", sideways ? 0 : 1));
        return loop.Length == 0 ? list : list.Part("loop", loop);
    }

    /// <summary>
    /// Things that scroll, one below the other, each as high as it needs. The program puts more into "Content".
    /// </summary>
    public static Element ScrollStack(string name, int gap, params IEnumerable<Element> children)
    {
        Element list = Scroll(name);
        list.Find("Content").With(children)
            .Part("vlg", ("sp", gap), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 })).Part("csf", ("v", 2));
        return list;
    }

    /// <summary>Its children stand side by side, each as large as it is.</summary>
    public static Element Line(string name, int gap, params IEnumerable<Element> children) =>
        Group(name, children).Part("hlg", ("sp", gap), ("al", 3));

    /// <summary>Texts follow one another closely, each as wide as its words.</summary>
    public static Element Phrase(string name, params IEnumerable<Element> texts) =>
        Line(name, 8, texts).Set("hlg", "ctl", new[] { 1, 1 });

    /// <summary>Its children stand one below the other, each as large as it is.</summary>
    public static Element Stack(string name, int gap, params IEnumerable<Element> children) =>
        Group(name, children).Part("vlg", ("sp", gap));

    /// <summary>Its children stand in rows, all of one size.</summary>
    public static Element Grid(string name, int cellWidth, int cellHeight, int gap = 8) =>
        Group(name).Part("glg", ("cell", new[] { cellWidth, cellHeight }), ("sp", new[] { gap, gap }));

    /// <summary>A row of a list: a card to press that holds all of it. "Chosen" can be shown on it.</summary>
    /// <param name="tap">What the agreement calls pressing it.</param>
    public static Element Row(string name, string tap, float width, float height, params IEnumerable<Element> children) =>
        Group(name, Pressed(Image("card", "Row_Btn"), 0.99f).Is(tap).With(Image("card_on", "Chosen").Off()).With(children))
            .Sized(width, height);
}
