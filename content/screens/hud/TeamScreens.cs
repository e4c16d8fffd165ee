using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>At the side of the main screen: quests and party.</summary>
public static class TeamScreens
{
    private const float Wide = 400, Row = 52, High = 50;

    public static ScreenFile[] All =>
    [
        new("ui_sys_main_teamupwidget", Side()),
        new("ui_sys_main_teamup_taskwidget", Tasks()),
        new("ui_sys_main_teamup_task_listwidget", Quest()),
        new("ui_sys_main_teamup_task_listcellwidget", Group("Goal",
            Image("sign_check", "Done", Good).Slot("img", 0).Pin(Spot.Left, 0, 0, 22, 22).Off(),
            Text("Defeat Mossback", 22, White, Spot.Left).Set("txt", "auto", new[] { 16, 22 }).Slot("txt", 0).Fill(28, 0, 84, 0),
            Text("2", 22, Gold, Spot.Right, bold: true).Slot("txt", 1).Pin(Spot.Right, 44, 0, 50, 30),
            Text("/5", 22, Soft, Spot.Left).Slot("txt", 2).Pin(Spot.Right, 0, 0, 44, 30))
            .Part("le", ("pref", new[] { 300, 30 }), ("min", new[] { 0, 30 })).Sized(360, 30)),
        new("ui_sys_main_teamwidget", Party()),
        new("ui_sys_teamfivewidget", Group("Five",
            Group("List").Part("vlg", ("sp", 4), ("ctl", new[] { 1, 0 }), ("exp", new[] { 1, 0 })).Slot("rect", 0)
                .Shows("ui_sys_teamfivelistwidget", 5))),
        new("ui_sys_teamfivelistwidget", Member()),
        new("ui_sys_mainteambtnwidget", Buttons()),
    ];

    /// <summary>The glass of the other cells, in one piece.</summary>
    public static ScreenPicture Place => new("party_place", () => Frames.Glass((int)Wide, (int)High));

    private static Element Side()
    {
        Element Tab(string name, string text, float x) => Group(name,
            Image("tab", "UnSelected").With(Text(text, 24, Soft, Spot.Center, bold: true)),
            Image("card_on", "Selected").With(Text(text, 24, White, Spot.Center, bold: true)).Off()).Part("empty").Part("tog")
            .At(x, 0, 128, Row);
        Element Page(string name, int at) => Group(name,
            Group("Slot").Slot("rect", at + 1).Shows(at == 0 ? "ui_sys_main_teamup_taskwidget" : "ui_sys_main_teamwidget")
                .Fill(0, Row + 8, 0, 0),
            SignButton("sign_scroll", "Open").Slot("btn", at).At(270, 0, Row, Row));
        Element tasks = Page("TaskPage", 0), party = Page("PartyPage", 1).Off();
        return Group("TeamUp",
            Group("Tabs", Tab("TaskTab", "Quests", 0).Slot("tog", 0).With(Dot(0)),
                Tab("PartyTab", "Party", 134).Slot("tog", 1)
                    .With(Dot(1), Text("3/5", 16, Gold, Spot.Right, bold: true).Slot("txt", 0).Pin(Spot.TopRight, 6, 1, 40, 18)))
                .Slot("rect", 0).Band(0, Row),
            Group("Pages", tasks, party).Part("sw", ("names", new[] { "task", "party" }), ("objs", new[] { tasks, party }))
                .Slot("sw", 0),
            Image("round_glass", "Fold").Set("img", "nr", 0).Part("btn", ("sc", 0.92f)).Slot("btn", 2)
                .With(Image("fold", "Arrow").Slot("img", 2).Fill(14)).At(328, 0, Row, Row));
    }

    private static Element Dot(int at) => RedDot().Slot("red", at).Off();

    private static Element Tasks()
    {
        Element list = Scroll("Quests").Band(0, 430);
        list.All().First(element => element.Name == "Content")
            .Part("vlg", ("sp", 8), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 })).Part("csf", ("v", 2)).Slot("rect", 2);
        return Group("Tasks", Image("glass", "Nothing").Slot("img", 0)
            .With(Text("Nothing to do. Enjoy the view!", 24, Soft, Spot.Center)).Band(0, 70).Off(),
            list.With(Pressed(Image("glass", "More_Btn")).With(Text("2 more", 22, Soft, Spot.Center))
                .Pin(Spot.BottomLeft, 0, -44, 200, 44).Off()));
    }

    private static Element Quest() => Image("glass_dark", "Frame_ClickEvent").Set("img", "nr", 0).With(
        Group("Title", Text("Story  New in Town", 21, Gold, Spot.Left, bold: true).Set("txt", "auto", new[] { 16, 21 })
            .Slot("txt", 0).Fill(0, 0, 30, 0)).Part("le", ("pref", new[] { 300, 30 }), ("min", new[] { 0, 30 })),
        Text("Talk to Captain Brindle at the pier", 22, White, Spot.TopLeft, wrap: true).Slot("txt", 3),
        Group("Goals").Part("vlg", ("sp", 2), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 })).Slot("rect", 1),
        Group("Done", Image("sign_check", "Check", Good)).Slot("rect", 3).Loose().Pin(Spot.TopRight, 10, 10, 34, 34).Off())
        .Part("vlg", ("pad", new[] { 16, 16, 10, 12 }), ("sp", 4), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 }))
        .Sized(Wide, 90);

    private static Element Party() => Group("Party",
        Group("Five").Slot("rect", 0).Slot("rect", 5).Shows("ui_sys_teamfivewidget").Fill(0, 0, 0, 0),
        Group("Leave", Pressed(Image("glass", "Leave_Btn")).Slot("btn", 0).With(Text("Leave", 22, White, Spot.Center)))
            .Slot("rect", 8).Pin(Spot.TopRight, -104, 0, 96, Row).Off(),
        Group("Ways").Slot("rect", 3));

    private static Element Member()
    {
        Element life = Image("bar_back", "Life").With(Group("Room", Image("bar", "HPBarColor_Img", Life)).Fill(2))
            .Pin(Spot.BottomLeft, 58, 6, 188, 14);
        return Group("Member",
            Texture("Ground", "party_place").Slot("raw", 0),
            Group("Filled",
                Image("round_slot", "Ground").At(6, 3, 44, 44),
                Image("round_mask", "Shape").With(Chosen("somebody", "Avatar_Img")).At(6, 3, 44, 44),
                Text("Wick", 22, White, Spot.Left, bold: true).Slot("txt", 0).At(58, 0, 190, 30), life,
                Chosen("sign_star", "Profession_Img").Pin(Spot.Right, 80, 0, 36, 36),
                Image("sign_crown", "Leader", Gold).Slot("img", 0).Pin(Spot.Right, 118, 0, 30, 30).Off()).Slot("rect", 0),
            Group("Invite", Image("glass", "Pic_BgContent").Set("img", "nr", 0).Part("btn").Slot("btn", 0)
                .With(Text("+  Invite a friend", 22, Soft, Spot.Center)))
                .Slot("rect", 2).Off(),
            new Element("NoteGround").Part("raw", ("nr", 1)).With(Text("", 20, Soft, Spot.Center).Slot("txt", 2)).Slot("raw", 2)
                .Pin(Spot.Right, 0, 0, 78, High).Off()).Sized(Wide, High);
    }

    private static Element Buttons() => Group("Ways",
        Group("Create_WT", Image("btn_slate", "SelectTeam_Btn").Set("img", "nr", 0).Part("btn", ("sc", 0.96f)),
            Text("Create Party", 24, White, Spot.Center, "BtnName_TTxt", bold: true)).At(0, 0, Wide, 56))
        .Pin(Spot.TopLeft, 0, 0, Wide, 56);
}
