/*
 * Builds the side of the main screen, where two tabs switch between quests and party. Side shows
 * the quest and party screens by name; the party screen in turn shows the list of five, and that
 * shows the single member, so these names form a chain that must not break. Quest, goal and the
 * button for creating a party are screens of their own, meant to be put into the named groups
 * Quests, Goals and Ways.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>At the side of the main screen: quests and party.</summary>
public static class TeamScreens
{
    /// <summary>
    /// Row is the height of the tabs and the side of the square buttons next to them; High is the
    /// height of a party member. Wide and High also size the picture "party_place", so that it fits
    /// a member without stretching.
    /// </summary>
    private const float Wide = 400, Row = 52, High = 50;

    public static ScreenFile[] All =>
    [
        new("ui_sys_main_teamupwidget", Side()),
        new("ui_sys_main_teamup_taskwidget", Tasks()),
        new("ui_sys_main_teamup_task_listwidget", Quest()),
        new("ui_sys_main_teamup_task_listcellwidget", Group("Goal",
            Image("sign_check", "Done", Good).Is("Done").Pin(Spot.Left, 0, 0, 22, 22).Off(),
            Text("Defeat Mossback", 22, White, Spot.Left).Set("txt", "auto", new[] { 16, 22 }).Is("Text").Fill(28, 0, 84, 0),
            Text("2", 22, Gold, Spot.Right, bold: true).Is("Count").Pin(Spot.Right, 44, 0, 50, 30),
            Text("/5", 22, Soft, Spot.Left).Is("Needed").Pin(Spot.Right, 0, 0, 44, 30))
            .Part("le", ("pref", new[] { 300, 30 }), ("min", new[] { 0, 30 })).Sized(360, 30)),
        new("ui_sys_main_teamwidget", Party()),
        new("ui_sys_teamfivewidget", Group("Five",
            Group("List").Part("vlg", ("sp", 4), ("ctl", new[] { 1, 0 }), ("exp", new[] { 1, 0 })).Is("Members")
                .Shows("ui_sys_teamfivelistwidget", 5))),
        new("ui_sys_teamfivelistwidget", Member()),
        new("ui_sys_mainteambtnwidget", Buttons()),
    ];

    /// <summary>The glass of the other cells, in one piece.</summary>
    public static ScreenPicture Place => new("party_place", () => Frames.Glass((int)Wide, (int)High));

    /// <summary>
    /// The top line is packed by hand: tabs at 0 and 134 with 128 each, the page's open button from
    /// 270 to 322, and the fold button from 328 to 380, all within the 400.
    /// </summary>
    private static Element Side()
    {
        // Both looks of a tab are there at once, each with its own text, and Chosen lies over
        // Other and starts off. A change of wording comes through the one parameter and reaches
        // both.
        Element Tab(string name, string text, float x) => Group(name,
            Image("tab").Is("Other").With(Text(text, 24, Soft, Spot.Center, bold: true)),
            Image("card_on").Is("Chosen").With(Text(text, 24, White, Spot.Center, bold: true)).Off()).Part("empty").Part("tog")
            .At(x, 0, 128, Row);
        // The argument what names two things: "Quests" gives the slot Quests and the button
        // OpenQuests. The button belongs to the page, so it goes when the page is switched off.
        Element Page(string name, string what, string screen) => Group(name,
            Group("Slot").Is(what).Shows(screen)
                .Fill(0, Row + 8, 0, 0),
            SignButton("sign_scroll", "Open").Is("Open" + what).At(270, 0, Row, Row));
        // Kept in variables because the same two elements are children of Pages and also the
        // objects of its switch. There names and objects are matched by order, "task" with tasks
        // and "party" with party, so a new page has to go into both arrays at the same position.
        Element tasks = Page("TaskPage", "Quests", "ui_sys_main_teamup_taskwidget"),
            party = Page("PartyPage", "Party", "ui_sys_main_teamwidget").Off();
        return Group("TeamUp",
            Group("Tabs", Tab("TaskTab", "Quests", 0).Is("Tabs", 0),
                Tab("PartyTab", "Party", 134).Is("Tabs", 1)
                    .With(Text("3/5", 16, Gold, Spot.Right, bold: true).Is("PartyCount").Pin(Spot.TopRight, 6, 1, 40, 18)))
                .Is("TabArea").Band(0, Row),
            Group("Pages", tasks, party).Part("sw", ("names", new[] { "task", "party" }), ("objs", new[] { tasks, party }))
                .Is("Pages"),
            Pressed(Image("round_glass", "Fold"), 0.92f).Is("Fold")
                .With(Image("fold", "Arrow").Is("Arrow").Fill(14)).At(328, 0, Row, Row));
    }

    private static Element Tasks()
    {
        Element list = ScrollStack("Quests", 8).Band(0, 460);
        // The name goes to the inner Content, which is where the quests are to be added, and not
        // to the scroll area around it.
        list.Find("Content").Is("Quests");
        // The ground between quests is the world's.
        list.Find("Viewport").Without("empty");
        // The note for an empty list stands where the first quest would, and starts off.
        return Group("Tasks", Image("glass", "Nothing").Is("Empty")
            .With(Text("Nothing to do. Enjoy the view!", 24, Soft, Spot.Center)).Band(0, 70).Off(),
            list);
    }

    /// <summary>
    /// The parts are stacked, so a longer description pushes the goals down. The check mark is
    /// taken out of the stack to stay in the corner. It reaches 10 + 34 = 44 in from the right, and
    /// the title ends 16 + 30 = 46 before that edge, so they do not touch.
    /// </summary>
    private static Element Quest() => Image("glass", "Quest").Is("Go").Set("img", "nr", 0).With(
        Group("Title", Text("Story  New in Town", 21, Gold, Spot.Left, bold: true).Set("txt", "auto", new[] { 16, 21 })
            .Is("Name").Fill(0, 0, 30, 0)).Part("le", ("pref", new[] { 300, 30 }), ("min", new[] { 0, 30 })),
        Text("Talk to Captain Brindle at the pier", 22, White, Spot.TopLeft, wrap: true).Is("Description"),
        Group("Goals").Part("vlg", ("sp", 2), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 })).Is("Goals"),
        Group("Done", Image("sign_check", "Check", Good)).Is("Done").Loose().Pin(Spot.TopRight, 10, 10, 34, 34).Off())
        .Part("vlg", ("pad", new[] { 16, 16, 10, 12 }), ("sp", 4), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 }))
        .Sized(Wide, 90);

    /// <summary>
    /// The negative offset puts the button for leaving outside the party's right edge: it begins
    /// 104 - 96 = 8 beyond it, and so covers no member.
    /// </summary>
    private static Element Party() => Group("Party",
        Group("Five").Is("Members", "MembersArea").Shows("ui_sys_teamfivewidget"),
        Group("Leave", Pressed(Image("glass", "Leave_Btn")).Is("Leave").With(Text("Leave", 22, White, Spot.Center)))
            .Is("LeaveArea").Pin(Spot.TopRight, -104, 0, 96, Row).Off(),
        Group("Ways").Is("Ways"));

    private static Element Member()
    {
        // The filling lies in a room set in by 2 on each side, so a full bar measures 184 by 10
        // inside the ground of 188 by 14. The name Life is on the filling, not on the ground.
        Element life = Image("bar_back", "Life").With(Group("Room", Image("bar", "Life", Life).Is("Life")).Fill(2))
            .Pin(Spot.BottomLeft, 58, 6, 188, 14);
        // A place is either filled or offers an invitation, and the second starts off. Along the
        // row nothing overlaps: the name ends at 248, the crown takes 252 to 282, the job 284 to
        // 320, and the note of absence starts at 322. Widening one of them means moving its
        // neighbours.
        return Group("Member",
            Texture("Ground", "party_place").Is("Choose"),
            Group("Filled",
                Image("round_slot", "Ground").At(6, 3, 44, 44),
                Image("round_mask", "Shape").With(Chosen("somebody", "Portrait").Is("Portrait")).At(6, 3, 44, 44),
                Text("Wick", 22, White, Spot.Left, bold: true).Is("Name").At(58, 0, 190, 30), life,
                Chosen("sign_star", "Job").Is("Job").Pin(Spot.Right, 80, 0, 36, 36),
                Image("sign_crown", "Leader", Gold).Is("Leader").Pin(Spot.Right, 118, 0, 30, 30).Off()).Is("Card"),
            Group("Invite", Image("glass", "Invite").Is("Invite", 0).Is("Invite", 1).Set("img", "nr", 0).Part("btn")
                .With(Text("+  Invite a friend", 22, Soft, Spot.Center)))
                .Is("InviteArea").Off(),
            new Element("NoteGround").Part("raw", ("nr", 1)).With(Text("", 20, Soft, Spot.Center).Is("Absence")).Is("AbsenceArea")
                .Pin(Spot.Right, 0, 0, 78, High).Off()).Sized(Wide, High);
    }

    /// <summary>
    /// The text starts empty and carries the name "BtnName_TTxt"; Press is the button, and Create
    /// the area around both.
    /// </summary>
    private static Element Buttons() => Group("Ways",
        Group("Create", Pressed(Image("btn_slate", "Press"), 0.96f).Is("Press"),
            Text("", 24, White, Spot.Center, "BtnName_TTxt", bold: true)).Is("Create").At(0, 0, Wide, 56))
        .Pin(Spot.TopLeft, 0, 0, Wide, 56);
}
