namespace OrrinKRAE.Content;

/// <summary>What one presses and writes in.</summary>
public static partial class Kit
{
    /// <summary>The height of buttons and fields.</summary>
    public const float Button = 72;

    /// <summary>A button to act.</summary>
    public static Element Blue(string text, string name = "Btn") => TextButton(text, "btn_blue", name);

    /// <summary>The main answer of a window: to confirm, to buy, to go.</summary>
    public static Element Golden(string text, string name = "Btn") => TextButton(text, "btn_gold", name);

    /// <summary>A button to leave, or for what is rarely wanted.</summary>
    public static Element Slate(string text, string name = "Btn") => TextButton(text, "btn_slate", name);

    public static Element TextButton(string text, string style, string name = "Btn", float size = 30) =>
        Pressed(Image(style, name), 0.96f).With(Text(text, size, style == "btn_gold" ? Ink : White, Spot.Center, "Name",
            bold: true).Fill(16, 0, 16, 2)).Sized(260, Button);

    public static Element SignButton(string sign, string name = "Btn") =>
        Pressed(Image("round_glass", name), 0.92f)
            .With(Image(sign, "Sign").Exactly(new(0.2f), new(0.8f), new(0.5f), default, default)).Sized(Button, Button);

    /// <summary>Makes a picture a button that shrinks a little, with all it holds.</summary>
    public static Element Pressed(Element picture, float scale = 0.97f) => picture.Set("img", "nr", 0).Part("btn", ("sc", scale));

    /// <summary>A place to press that shows nothing.</summary>
    public static Element Tap(string name) => new Element(name).Part("empty").Part("btn", ("sc", 0.95f));

    /// <summary>A field to write in: its text, and what it says while it is empty.</summary>
    public static Element Field(string name, Element text, Element? hint = null)
    {
        Element area = Group("TextArea", hint is null ? [text.Fill()] : [hint.Fill(), text.Fill()]).Part("rmask")
            .Fill(24, 8, 24, 8);
        (string, object)[] members = [("txt", text), ("vp", area),
            .. hint is null ? [] : new (string, object)[] { ("ph", hint) }];
        return Image("field", name).Set("img", "nr", 0).Part("input", members).With(area).Sized(480, Button);
    }

    public static Element Field(string name, string hint) =>
        Field(name, Text("", 28, name: "Written"), Text(hint, 28, Soft, name: "Placeholder"));

    /// <summary>A field to search by, a box of its own: Words, Clear and Search.</summary>
    public static Element Search(string hint, string field = "Search_Input") => Group("Search",
        Field(field, hint).Is("Words").Fill(0, 0, Button + 8, 0),
        SignButton("sign_cross", "Clear_Btn").Is("Clear").Pin(Spot.Right, Button + 16, 0, 48, 48),
        SignButton("sign_search", "Search_Btn").Is("Search").Pin(Spot.Right)).Box().Sized(480, Button);

    /// <summary>A box to tick, with words beside it: a toggle.</summary>
    public static Element CheckBox(string text, string name = "Check")
    {
        Element check = Image("sign_check", "Checkmark", Gold).Fill(6);
        return Group(name, Image("slot", "Ground").With(check).Pin(Spot.Left, 0, 0, 48, 48), Text(text).Fill(64, 0, 0, 0))
            .Part("empty").Part("tog", ("g", check)).Sized(360, 56);
    }

    /// <summary>A tab that is a toggle. Put into a <see cref="TabRow"/>, one of them is chosen.</summary>
    public static Element TabToggle(string text, string name = "Tab")
    {
        Element chosen = Image("card_on", "Checkmark");
        return Image("tab", name).Set("img", "nr", 0).Part("tog", ("g", chosen))
            .With(chosen, Text(text, Normal, White, Spot.Center, bold: true).Fill(12, 0, 12, 0)).Sized(200, 64);
    }

    /// <summary>A tab whose look the program chooses: Name, Choose, Look (0 plain, 1 chosen) and Chosen.</summary>
    public static Element Tab(string text)
    {
        Element chosen = Image("card_on", "Chosen").Is("Chosen").Off().SeenInStates(0, 1);
        Element words = Text(text, Normal, Soft, Spot.Center, bold: true).InStates(Soft, White).Is("Name").Fill(16, 0, 16, 0);
        return Group("Tab", Pressed(Image("tab", "Select_Btn")).Is("Choose").With(chosen, words),
            States("State", chosen, words).Is("Look")).Sized(240, Button);
    }

    /// <summary>Tabs side by side, of which one is chosen.</summary>
    public static Element TabRow(string name, params Element[] tabs)
    {
        Element row = Line(name, 8, tabs);
        foreach (Element tab in tabs.Where(tab => tab.Parts.Any(part => part.Kind == "tog")))
            tab.Set("tog", "grp", row);
        return row.Part("tgg");
    }
}
