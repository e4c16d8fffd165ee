/*
 * Lays out the main screen and builds most of the small screens that stand on it. The panel shows
 * the main widget, and that widget holds one group for each entry of Places, which Place turns
 * into a slot that shows another screen by name. The parts are therefore joined by strings alone,
 * and some of them come from PadScreens, TeamScreens and BuffScreens. The position and size of a
 * part belong in Places, while its contents are measured to fit that size, so a change to one
 * usually calls for a look at the other.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>The main screen, and what stands around its edges.</summary>
public static class MainScreens
{
    /// <summary>
    /// Corner is the distance from the screen's side that several parts share; Round is the size of
    /// the mount buttons and the height at which the words below a button begin.
    /// </summary>
    private const float Corner = 24, Round = 96;

    /// <summary>
    /// Where each part of the main screen stands; without a width, from side to side. What opens over others is last.
    /// </summary>
    private static readonly (string Name, string Part, Spot Spot, float X, float Y, float Width, float Height)[] Places =
    [
        ("Stick", "main_joystickmove", Spot.BottomLeft, 0, 30, 430, 390),
        ("Side", "main_teamup", Spot.TopLeft, Corner, 226, 400, 490),
        ("Pad", "main_joystickskill", Spot.BottomRight, 20, 36, 600, 480),
        ("Experience", "main_bar", Spot.Bottom, 0, 0, 0, 30),
        ("ChatBox", "main_chatbox", Spot.Bottom, -40, 84, 560, 176),
        ("AutoFight", "main_autofight", Spot.BottomRight, 540, 50, 130, 130),
        ("CommonMount", "main_mount", Spot.TopRight, 12, 440, 96, 130),
        ("BattleMount", "main_mountjob", Spot.TopRight, 126, 440, 96, 130),
        ("OwnCharacter", "main_avatarinfo", Spot.TopLeft, Corner, 20, 430, 132),
        ("MiniMap", "main_minimap", Spot.TopRight, Corner, 20, 260, 292),
        ("Menu", "main_mainmenu", Spot.TopRight, Corner - 9, 324, 460, 104),
        ("People", "main_mail", Spot.TopRight, 304, 20, 76, 76),
        ("Shortcuts", "main_functionentry", Spot.TopRight, 392, 2, 300, 120),
        ("Target", "main_targetavatarinfo", Spot.Top, 0, 20, 540, 176),
        ("Buffs", "buffgroup", Spot.TopLeft, Corner, 164, 430, 50),
    ];

    /// <summary>
    /// The icon mask of the battle mount is Round - 12 = 84 wide and hangs 6 down, which centres it
    /// in the button of 96 and leaves an even rim. A function item is 96 by 104, the same as the
    /// cell in Entries; change both together.
    /// </summary>
    public static ScreenFile[] All =>
    [
        new("ui_sys_mainpanel", Group("MainPanel", Group("Main").Is("Main").Shows("ui_sys_mainwidget"))),
        new("ui_sys_mainwidget", Group("MainWidget", Places.Select(Place))),
        new("ui_sys_main_avatarinfowidget", Avatar()),
        new("ui_sys_main_targetavatarinfowidget", Target()),
        new("ui_sys_main_autofightwidget", AutoFight()),
        new("ui_sys_main_barwidget", Bars()),
        new("ui_sys_main_mailwidget", SignButton("sign_people", "People")
            .With(Image("sign_letter", "Mail", Gold).Is("News").Pin(Spot.BottomRight, -4, -4, 40, 40),
                RedDot().Is("AskedDot")).Fill().Is("Open").Inside()),
        new("ui_sys_main_minimapwidget", MiniMap()),
        new("ui_sys_main_mountwidget", Group("MountWidget",
            SignButton("sign_paw", "Mount").Is("Ride").With(Caption(Round)).Pin(Spot.Top, 0, 0, Round, Round),
            Below("Mount"))),
        new("ui_sys_main_mountjobwidget", Group("MountJob",
            Pressed(Image("round_glass", "Ground"), 0.92f).Is("Ride").With(Caption(Round))
                .Pin(Spot.Top, 0, 0, Round, Round),
            Image("round_mask", "Shape").Part("mask", ("show", 0)).With(Chosen("sign_paw", "Icon").Is("Icon"))
                .Pin(Spot.Top, 0, 6, Round - 12, Round - 12),
            Below("Battle Mount"))),
        new("ui_sys_main_mainmenuwidget", Menu()),
        new("ui_sys_main_functionentrywidget", Entries()),
        new("ui_sys_main_functionitemwidget", Group("FunctionItem",
            Pressed(Image("round_glass", "Open"), 0.92f).Is("Open")
                .With(Image("main_icon_shop", "Icon").Is("Icon").Fill(9), Caption()).Pin(Spot.Top, 0, 4, 74, 74),
            Text("Shop", 20, White, Spot.Center, bold: true).Set("txt", "mat", "outline").Is("Name").Band(78, 30, -8, -8))
            .Sized(96, 104)),
    ];

    /// <summary>
    /// Turns one entry of Places into a slot. The entry's name serves both as the element's name
    /// and as its name in the agreement, so it has to be unique among the places.
    /// </summary>
    private static Element Place((string Name, string Part, Spot Spot, float X, float Y, float Width, float Height) at)
    {
        // Part is only the middle of the screen's name: "buffgroup" becomes
        // "ui_sys_buffgroupwidget". An entry without a width becomes a band, and then its spot, X
        // and Y are not looked at; Experience is such an entry.
        Element place = Group(at.Name).Is(at.Name).Shows($"ui_sys_{at.Part}widget");
        return at.Width == 0 ? place.Band(-1, at.Height) : place.Pin(at.Spot, at.X, at.Y, at.Width, at.Height);
    }

    /// <summary>
    /// Fits the 430 by 132 of its place: the bars end at 136 + 278 = 414, 16 before the edge. The
    /// tap area comes last so that it covers the whole, and a touch on the portrait or a bar opens
    /// the same thing.
    /// </summary>
    private static Element Avatar() => Glass("AvatarInfo",
        Group("Avatar",
            Image("slot", "Ground"), Chosen("sign_people", "Portrait").Is("Portrait").Fill(4),
            Chosen("sign_star", "Job").Is("Job").Pin(Spot.BottomRight, -6, -6, 40, 40)).Box().Is("Face")
            .At(12, 12, 108, 108),
        Text("Lv.", 24, Soft).At(136, 10, 40, 36), Text("12", 30, Gold, bold: true).Is("Level").At(170, 8, 70, 38),
        Text("Job", 24, Soft).At(250, 10, 50, 36), Text("8", 30, Gold, bold: true).Is("JobLevel").At(300, 8, 70, 38),
        Group("HpBar", Bar("Hp", Life).Is("Bar")).Box().Is("Life").At(136, 52, 278, 30),
        Bar("Sp", Spirit).Is("Spirit").At(136, 90, 278, 22),
        Tap("Open").Is("Open"));

    /// <summary>Its colour tells whose life it is.</summary>
    private static Element LifeBar()
    {
        // Needs a child called "Filling" inside what Bar returns. Only that part is named Colour,
        // so a new tint leaves the ground of the bar alone. The player's own bar in Avatar does
        // without it.
        Element hp = Bar("Hp", Life).Is("Bar");
        hp.Find("Filling").Is("Colour");
        return hp;
    }

    /// <summary>
    /// The portrait of a character and that of a monster take the same place, and the monster's
    /// starts off; exactly one of them should be on. The ground is itself the button that lets go
    /// of the target, but it is just 116 high, so the buffs from 122 downwards lie outside it. The
    /// life bar gives up 86 on the right for its percentage, which leaves 400 - 86 = 314, the width
    /// of the spirit bar, so both end together.
    /// </summary>
    private static Element Target() => Group("Target",
        Image("glass", "Ground").Set("img", "nr", 0).Part("btn").Is("LetGo").Band(0, 116),
        Group("Avatar", Image("slot", "Ground"), Chosen("sign_people", "Portrait").Is("Portrait").Fill(4),
            Chosen("sign_star", "Job").Is("Job").Pin(Spot.BottomRight, -6, -6, 36, 36),
            Text("9", 22, Gold, Spot.Center, bold: true).Set("txt", "mat", "outline").Is("Level")
                .Pin(Spot.TopLeft, 2, 2, 40, 28)).Box().Is("Face").At(12, 12, 92, 92),
        Group("Monster", Image("slot", "Ground"), Chosen("sign_paw", "Icon").Is("Portrait").Fill(4),
            Text("4", 22, Gold, Spot.Center, bold: true).Set("txt", "mat", "outline").Is("Level")
                .Pin(Spot.TopLeft, 2, 2, 40, 28)).Box().Is("Monster").At(12, 12, 92, 92).Off(),
        Image("sign_cross", "Cross", Soft).Pin(Spot.TopRight, 18, 18, 26, 26),
        // Whoever has no life to show stands with his name in the middle.
        Group("About", Text("Mossback", 28, White, Spot.Left, bold: true).Is("Name").Sized(330, 40),
            Group("HpRoot", Group("HpBar", LifeBar()).Box().Is("Life").Fill(0, 0, 86, 0),
                Text("100%", 24, White, Spot.Right, bold: true).Is("LifeText").Pin(Spot.Right, 0, 0, 82, 30)).Is("LifeArea")
                .Sized(400, 28),
            Bar("Sp", Spirit).Is("Spirit").Sized(314, 16)).Part("vlg", ("sp", 4), ("al", 3)).At(122, 10, 400, 96),
        BuffScreens.Row("BuffRow").Is("Buffs").At(12, 122, 430, 50));

    /// <summary>
    /// On and Off are two pictures in one place, of which Off starts on. The tap area is separate
    /// and lies over both, so switching works whichever of them is seen, and its caption takes in
    /// the words below.
    /// </summary>
    private static Element AutoFight() => Group("AutoFight",
        Group("Automatic", Image("round_gold", "Ground"), Image("sign_sword", "Sign").Fill(26)).Is("On")
            .Pin(Spot.Top, 0, 0, 92, 92).Off(),
        Image("round_glass", "Manual").With(Image("sign_sword", "Sign").Fill(26)).Is("Off").Pin(Spot.Top, 0, 0, 92, 92),
        Below("Manual Combat").Is("SwitchText"),
        Tap("Switch").Is("Switch").With(Caption(Round)).Pin(Spot.Top, 0, 0, 92, 92));

    private static Element Bars()
    {
        // Builds one half of the bar along the lower edge; at is 0 for the left half and 1 for the
        // right.
        Element Half(string name, uint color, int at, Spot side, string text)
        {
            // One element answers to three names: the bar itself and both entries of its Tell
            // list. For "Job" these are JobBar, TellJob 0 and TellJob 1.
            Element half = Bar(name, color).Set("img", "nr", 0).Part("btn").Is(name + "Bar")
                .Is("Tell" + name, 0).Is("Tell" + name, 1);
            // The corners are shares of the parent's width, so the halves meet in the middle on
            // any screen: 0 to 0.5 for the left, 0.5 to 1 for the right. Dividing by 2f matters,
            // because at is an int and 1 / 2 would give 0, laying both halves on the left.
            return half.With(Text(text, 20, White, side, bold: true).Set("txt", "mat", "outline").Is(name + "Text")
                .Fill(14, 0, 14, 0)).Exactly(new(at / 2f, 0), new(at / 2f + 0.5f, 1), new(0.5f), default, default);
        }
        return Group("Bars", Half("Base", 0xF2B94B, 0, Spot.Left, "BASE:45%"), Half("Job", 0xB58BEF, 1, Spot.Right, "12%:JOB"));
    }

    /// <summary>
    /// In its place of 260 by 292 the frame keeps 244 by 210, between the name above and the
    /// position and channel below. Map, dots and arrow are listed from back to front, so the
    /// player's own arrow is not hidden by a marker.
    /// </summary>
    private static Element MiniMap() => Glass("MiniMap",
        Text("Pebble Harbour", 24, White, Spot.Center, bold: true).Is("Name").Band(4, 36, 8, 8),
        Group("Frame",
            Group("Area", Group("Picture").Is("Map"), Group("Markers").Is("Dots"),
                Image("arrow_up", "Self").Is("Arrow").Pin(Spot.Center, 0, 0, 30, 30)).Part("rmask")).Is("Frame")
            .Fill(8, 42, 8, 40),
        Text("46,27", 22, Soft, Spot.Left).Is("Position").Pin(Spot.BottomLeft, 14, 6, 130, 30),
        Text("Ch. 1", 22, Soft, Spot.Right).Is("Channel").Pin(Spot.BottomRight, 14, 6, 90, 30),
        Tap("Open").Is("Open"));

    /// <summary>Who taps the word below a sign means the sign.</summary>
    private static Element Caption(float top = 74) => new Element("Caption").Part("empty").Band(top, 30, -8, -8);

    /// <summary>The word under a round button beside the pad.</summary>
    private static Element Below(string text) =>
        Text(text, 22, White, Spot.Center, bold: true).Set("txt", "mat", "outline").Band(-1, 34, -32, -32);

    /// <summary>One row that grows from the right: what has not opened yet leaves no gap.</summary>
    private static Element Menu()
    {
        (string Name, string Sign, string Text)[] entries = [("Character", "sign_shield", "Character"),
            ("Skills", "sign_spark", "Skills"), ("Bag", "sign_bag", ""), ("Menu", "sign_menu", "Menu")];
        // The four entries take 4 * 92 = 368 of the 460 that Places gives the menu.
        return Line("Menu", 0, entries.Select(entry =>
        {
            // It starts at 74, where the button ends, and 74 + 30 fills the 104 of the entry.
            // Caption covers the same height, so a tap on the word reaches the button.
            Element label = Text(entry.Text, 20, White, Spot.Center, bold: true).Set("txt", "mat", "outline")
                .Band(74, 30, -8, -8);
            // The bag's word is empty in the table, so its label gets a name by which it can be
            // filled in; the others bring their words with them.
            if (entry.Name == "Bag")
                label.Is("BagText");
            // The button and the area around it are named apart, as in Bag and BagArea. Switching
            // off the area takes the label along and lets the row close up, which hiding the
            // button alone would not do.
            Element node = Group(entry.Name,
                SignButton(entry.Sign).Is(entry.Name).With(Caption()).Pin(Spot.Top, 0, 0, 74, 74), label)
                .Is(entry.Name + "Area").Sized(92, 104);
            return entry.Name == "Menu" ? node.With(RedDot().Is("MenuDot").Pin(Spot.TopRight, 6, 0, 24, 24)) : node;
        })).Set("hlg", "al", 5);
    }

    /// <summary>They never scroll, and the ground between them is the world's.</summary>
    private static Element Entries() => Group("FunctionEntry",
        Group("Entries").Part("loop", ("cell", new[] { 96, 104 }), ("dir", 0)).Is("Shortcuts").Fill());
}
