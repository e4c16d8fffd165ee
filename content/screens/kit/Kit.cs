using System.Numerics;

namespace OrrinKRAE.Content;

/// <summary>The pieces that all screens share: one family of frames, texts, buttons, bars and cells.</summary>
public static class Kit
{
    public const uint White = 0xF7F2E6, Soft = 0xAEB8D6, Gold = 0xFFD777, Ink = 0x2E2414, Warn = 0xFF8A6B, Good = 0x8FE08A, Life = 0x6BD68A, Spirit = 0x6AA8FF, Danger = 0xE2604F;

    public const float Button = 72;

    public static float[] Color(uint color, float alpha = 1) => [(color >> 16 & 255) / 255f, (color >> 8 & 255) / 255f, (color & 255) / 255f, alpha];

    public static Element Group(string name, params IEnumerable<Element> children) => new Element(name).With(children);

    /// <summary>For looks that the program switches; here they have only one.</summary>
    public static Element States(string name) => Group(name).Part("gswg", ("names", Array.Empty<string>()), ("sw", Array.Empty<Element>()));

    public static Element Image(string sprite, string name = "Pic", uint tint = 0xFFFFFF, float alpha = 1) =>
        new Element(name).Part("img", ("sp", sprite), ("ty", ScreenPictures.BorderOf(sprite) == 0 ? 0 : 1), ("col", Color(tint, alpha)), ("nr", 1));

    /// <summary>A plain, dark, half clear ground.</summary>
    public static Element Shade(string name, float alpha) => new Element(name).Part("img", ("col", Color(0x060914, alpha)), ("nr", 1));

    /// <summary>A picture that the program chooses; it keeps its shape.</summary>
    public static Element Chosen(string sprite, string name) => Image(sprite, name).Set("img", "ty", 0).Set("img", "pa", 1);

    public static Element Texture(string name, string texture) => new Element(name).Part("raw", ("tex", texture), ("nr", 1));

    public static Element Text(string text, float size = 26, uint color = White, Spot align = Spot.Left, string name = "Text", bool bold = false, bool wrap = false) => new Element(name).Part("txt",
        ("tx", text), ("sid", 1), ("fs", size), ("col", Color(color)), ("ha", 1 << (int)align % 3), ("va", 256 << (int)align / 3), ("fst", bold ? 1 : 0), ("wrap", wrap ? 1 : 0), ("ov", 1), ("nr", 1));

    /// <summary>A frame with a shadow around what it holds. It catches what is pressed on it.</summary>
    public static Element Panel(string name, params IEnumerable<Element> children) =>
        new Element(name).Part("empty").With(Image("panel", "Frame").Fill(-Frames.Shadow)).With(children);

    /// <summary>A dark, half clear ground for things that lie over the world.</summary>
    public static Element Glass(string name, params IEnumerable<Element> children) => Image("glass", name).With(children);

    public static Element Tap(string name) => new Element(name).Part("empty").Part("btn", ("sc", 0.95f));

    public static Element TextButton(string text, string style = "btn_blue", string name = "Btn", float size = 30) =>
        Image(style, name).Set("img", "nr", 0).Part("btn", ("sc", 0.96f)).With(Text(text, size, style == "btn_gold" ? Ink : White, Spot.Center, "Name", bold: true).Fill(16, 0, 16, 2)).Sized(260, Button);

    public static Element SignButton(string sign, string name = "Btn", string ground = "round_glass") =>
        Image(ground, name).Set("img", "nr", 0).Part("btn", ("sc", 0.92f)).With(Image(sign, "Sign").Exactly(new(0.2f), new(0.8f), new(0.5f), default, default)).Sized(Button, Button);

    public static Element CloseButton(string name = "Close_Btn") => SignButton("sign_cross", name).Pin(Spot.TopRight, 20, 16, 64, 64);

    public static Element Title(string text, string name = "Title") => Text(text, 32, Gold, Spot.Left, name, bold: true).Band(16, 64, 40, 120);

    /// <summary>A bar whose filling the program stretches.</summary>
    public static Element Bar(string name, uint color) => Image("bar_back", name).With(
        Group("Room", Image("bar", "Filling", color).Exactly(Vector2.Zero, Vector2.Zero, new(0.5f), Vector2.Zero, Vector2.Zero)).Fill(3));

    /// <summary>A field to write in, with a hint while it is empty.</summary>
    public static Element Field(string name, Element text, Element? hint = null)
    {
        Element area = Group("TextArea", hint is null ? [text.Fill()] : [hint.Fill(), text.Fill()]).Part("rmask").Fill(24, 8, 24, 8);
        (string, object)[] parts = [("txt", text), ("vp", area)];
        return Image("field", name).Set("img", "nr", 0).Part("input", hint is null ? parts : [.. parts, ("ph", hint)]).With(area).Sized(480, Button);
    }

    /// <summary>A dot for news, with or without a number; both are filled when there is something to tell.</summary>
    public static Element RedDot(string name = "RedDot")
    {
        Element plain = Group("Common").Sized(24, 24).Off(), number = Group("Num").Sized(40, 28).Off();
        return Group(name, plain, number).Part("red", ("common", plain), ("num", number)).Pin(Spot.TopRight, -6, -6, 28, 28);
    }

    /// <summary>A list that scrolls. What it holds is put into its content.</summary>
    public static Element Scroll(string name, bool sideways = false, params (string, object)[] loop)
    {
        Element content = Group("Content");
        content.Exactly(sideways ? Vector2.Zero : Vector2.UnitY, sideways ? Vector2.UnitY : Vector2.One, Vector2.UnitY, Vector2.Zero, Vector2.Zero);
        Element viewport = Group("Viewport", content).Part("rmask").Part("empty");
        Element list = Group(name, viewport).Part("scroll", ("ct", content), ("vp", viewport), ("h", sideways ? 1 : 0), ("v", sideways ? 0 : 1));
        return loop.Length == 0 ? list : list.Part("loop", loop);
    }
}
