namespace OrrinKRAE.Content;

/// <summary>Windows and what stands along their upper edge.</summary>
public static partial class Kit
{
    /// <summary>From a window's edge to what it holds, and between its groups.</summary>
    public const float Edge = 40, Gap = 24;

    /// <summary>The height of a title bar: what a window holds begins below it.</summary>
    public const float Top = 104;

    /// <summary>A frame with a shadow around what it holds. It catches what is pressed on it.</summary>
    public static Element Panel(string name, params IEnumerable<Element> children) =>
        new Element(name).Part("empty").With(Image("panel", "Frame").Fill(-Frames.Shadow)).With(children);

    /// <summary>A dark ground for things that lie over the world.</summary>
    public static Element Glass(string name, params IEnumerable<Element> children) => Image("glass", name).With(children);

    /// <summary>A panel that needs the whole screen: 1840 by 1000 in its middle. Nothing behind it can be pressed.</summary>
    public static Element FullWindow(string name, params IEnumerable<Element> children) => PopUp(name, 1840, 1000, children);

    /// <summary>A window in the middle of the screen. Nothing behind it can be pressed; "Outside" can be made a button.</summary>
    public static Element PopUp(string name, float width, float height, params IEnumerable<Element> children) =>
        Group(name, Shade("Outside", 0.5f).Set("img", "nr", 0), Panel("Window", children).Pin(Spot.Center, 0, 0, width, height));

    /// <summary>The upper edge of a window, a box of its own: Title and Close.</summary>
    public static Element TitleBar(string text) => Group("TitleBar",
        Text(text, Large, Gold, Spot.Left, "Title_TTxt", bold: true).Is("Title").Band(16, 64, Edge, 120),
        CloseButton().Is("Close"), TitleRule()).Box().Band(0, 96);

    public static Element Title(string text) =>
        Text(text, Large, Gold, Spot.Left, "Title", bold: true).Band(16, 64, Edge, 120);

    /// <summary>The line below a window's title.</summary>
    public static Element TitleRule() => Rule().Band(88, 2, Edge, Edge);

    public static Element CloseButton() =>
        SignButton("sign_cross", "Close_Btn").Pin(Spot.TopRight, 20, 16, 64, 64);
}
