using System.Numerics;

namespace OrrinKRAE.Content;

/// <summary>The pieces that all screens share, one family of looks. Here: pictures, texts and what holds them.</summary>
public static partial class Kit
{
    /// <summary>The colours of texts.</summary>
    public const uint White = 0xF7F2E6, Soft = 0xAEB8D6, Gold = 0xFFD777, Ink = 0x2E2414, Warn = 0xFF8A6B, Good = 0x8FE08A;

    /// <summary>The colours of bars.</summary>
    public const uint Life = 0x6BD68A, Spirit = 0x6AA8FF;

    /// <summary>The sizes of texts.</summary>
    public const float Small = 22, Normal = 26, Large = 32, Huge = 44;

    public static float[] Color(uint color, float alpha = 1) =>
        [(color >> 16 & 255) / 255f, (color >> 8 & 255) / 255f, (color & 255) / 255f, alpha];

    public static Element Group(string name, params IEnumerable<Element> children) => new Element(name).With(children);

    /// <summary>
    /// Looks that the program switches together: each part says what it is in every state. It stands behind them.
    /// </summary>
    public static Element States(string name, params Element[] parts) =>
        Group(name).Part("gswg", ("names", Array.Empty<string>()), ("sw", parts));

    /// <summary>One of several is shown at a time; the program calls them by their names.</summary>
    public static Element OneOf(string name, params Element[] choices) =>
        Group(name, choices).Part("sw", ("names", choices.Select(choice => choice.Name)), ("objs", choices));

    public static Element Image(string sprite, string name = "Pic", uint tint = 0xFFFFFF, float alpha = 1) =>
        new Element(name).Part("img",
            ("sp", sprite), ("ty", ScreenPictures.BorderOf(sprite) == 0 ? 0 : 1), ("col", Color(tint, alpha)), ("nr", 1));

    /// <summary>A plain, dark, half clear ground.</summary>
    public static Element Shade(string name, float alpha) =>
        new Element(name).Part("img", ("col", Color(0x060914, alpha)), ("nr", 1));

    /// <summary>A picture that the program chooses; it keeps its shape.</summary>
    public static Element Chosen(string sprite, string name) => Image(sprite, name).Set("img", "ty", 0).Set("img", "pa", 1);

    /// <summary>A large picture that lies in a file of its own.</summary>
    public static Element Texture(string name, string texture) => new Element(name).Part("raw", ("tex", texture), ("nr", 1));

    /// <summary>A text. One that doesn't wrap and is too long ends in dots.</summary>
    public static Element Text(string text, float size = Normal, uint color = White, Spot align = Spot.Left,
        string name = "Text", bool bold = false, bool wrap = false) => new Element(name).Part("txt",
            ("tx", text), ("sid", 1), ("fs", size), ("col", Color(color)), ("ha", 1 << (int)align % 3),
            ("va", 256 << (int)align / 3), ("fst", bold ? 1 : 0), ("wrap", wrap ? 1 : 0), ("ov", 1), ("nr", 1));

    /// <summary>A bar whose filling the program stretches.</summary>
    public static Element Bar(string name, uint color) => Image("bar_back", name).With(Group("Room",
        Image("bar", "Filling", color).Exactly(Vector2.Zero, Vector2.Zero, new(0.5f), Vector2.Zero, Vector2.Zero)).Fill(3));

    /// <summary>A dot for news, with or without a number; both are filled when there is something to tell.</summary>
    public static Element RedDot()
    {
        Element plain = Group("Common").Shows("ui_com_reddotwidget").Sized(24, 24).Off();
        Element number = Group("Num").Shows("ui_com_reddot_numwidget").Sized(40, 28).Off();
        return Group("RedDot", plain, number).Part("red", ("common", plain), ("num", number)).Pin(Spot.TopRight, -6, -6, 28, 28);
    }

    /// <summary>What something is called, and how much of it there is.</summary>
    public static Element StatRow(string name, string value) =>
        Group("Stat", Text(name, Normal, Soft).Fill(0, 0, 160, 0),
            Text(value, Normal, White, Spot.Right, bold: true).Fill(160, 0, 0, 0)).Sized(400, 40);

    /// <summary>A heading over a group of things, with a fine line below it.</summary>
    public static Element Heading(string text, string name = "Heading") =>
        Group(name, Text(text, Normal, Gold, Spot.Left, bold: true).Fill(0, 0, 0, 8), Rule().Band(-1, 2)).Sized(400, 48);

    /// <summary>A fine line between things.</summary>
    public static Element Rule() => new Element("Rule").Part("img", ("col", Color(Painter.Edge, 0.25f)), ("nr", 1)).Sized(400, 2);

    /// <summary>What is said where a list has nothing to show. A sign stands above the words.</summary>
    public static Element Empty(string text, string sign = "sign_cloud") =>
        Group("Nothing", Image(sign, "Sign", Soft, 0.7f).Pin(Spot.Center, 0, -48, 72, 72),
            Text(text, Normal, Soft, Spot.Top, wrap: true).Pin(Spot.Center, 0, 64, 560, 112)).Sized(560, 240);
}
