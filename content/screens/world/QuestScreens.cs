using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>The quests: two groups that fold at the left, and all about the chosen one at the right.</summary>
public static class QuestScreens
{
    private const float Side = 560, Cell = 64;

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_taskpanel", FullWindow("TaskPanel", Title("Quests"), CloseButton().Slot("btn", 0),
            TitleRule(),
            Group("Content").Slot("rect", 0).Shows("ui_sys_taskwidget").Fill(Edge, Top, Edge, Edge))),
        new("ui_sys_taskwidget", Quests()),
        new("ui_sys_task_type_cellwidget", Pressed(Image("card", "Cell_Btn"), 0.99f).Slot("btn", 0)
            .With(Image("card_on", "Select").Loose().Slot("img", 1).Fill().Off(),
                Text("Story  New in Town", Normal, White, Spot.Left, wrap: true).Slot("txt", 0))
            .Part("vlg", ("pad", new[] { 24, 24, 5, 5 }), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 1 }))
            .AtLeast(Cell).Sized(Side, Cell)),
        new("ui_sys_task_listwidget", Goal()),
    ];

    private static Element Quests()
    {
        Element list = ScrollStack("Lists", 12, Header("Current Quests").Slot("rect", 1),
            Header("Available Quests").Slot("rect", 2));
        return Group("Tasks", list.Pin(Spot.TopLeft, 0, 0, Side, 856),
            Image("card", "Detail").Fill(Side + Gap, 0, 0, 0).With(
                Empty("Nothing to do. Enjoy the view!").Slot("rect", 14).Pin(Spot.Center).Off(),
                Group("Have", ScrollStack("Words", 20,
                    Text("Story  The Harbour: Gardens on Legs", Large, Gold, Spot.TopLeft, bold: true, wrap: true)
                        .Slot("txt", 0),
                    Text("'Begin with the hogs,' says the letter. In Clover Meadow the moss has grown feet.", Normal, Soft,
                        Spot.TopLeft, wrap: true).Slot("txt", 3),
                    Text("Quest Failed", Normal, Warn, Spot.Left, bold: true).Slot("txt", 6).Off(),
                    Group("Goals").Part("vlg", ("sp", 8), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 })).Slot("rect", 6)
                        .Shows("ui_sys_task_listwidget", 2))
                    .Fill(Edge, 32, Edge, 300),
                    Group("Award", Heading("Rewards").Band(0, 48),
                        List("Rewards", (int)SmallCell + 4, (int)SmallCell + 4, 12, sideways: true).Slot("loop", 0)
                            .Shows("ui_com_itemnullnewwidget_s", 5).Band(60, 88)).Slot("rect", 7).Band(-125, 152, Edge, Edge),
                    CheckBox("Follow").Slot("tog", 0).Pin(Spot.BottomLeft, Edge, 36, 220, 56),
                    Line("Answers", 16,
                        Slate("Give up", "GiveUp_Btn").Slot("btn", 4).Sized(240, Button),
                        Golden("Accept", "Receive_Btn").Slot("btn", 1).Sized(280, Button),
                        Golden("Go", "Proceed_Btn").Slot("btn", 3).Sized(280, Button),
                        Golden("Hand in", "GetWard_Btn").Slot("btn", 5).Sized(280, Button)).Set("hlg", "al", 5)
                        .Pin(Spot.BottomRight, Edge, 28, 860, Button)).Slot("rect", 3)));
    }

    /// <summary>A group's name with an arrow, and its cells below it.</summary>
    private static Element Header(string text) => Group(text.Split(' ')[0],
        Pressed(Image("tab", "Fold_Btn"), 0.99f).Slot("btn", 0)
            .With(Text(text, Normal, Gold, Spot.Left, bold: true).Fill(24, 0, 72, 0),
                Image("sign_chevrondown", "Arrow").Slot("img", 0).Pin(Spot.Right, 24, 0, 32, 32))
            .Part("le", ("min", new[] { 0, 60 }), ("pref", new[] { 0, 60 })),
        Group("Cells").Part("vlg", ("sp", 6), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 })).Slot("rect", 0)
            .Shows("ui_sys_task_type_cellwidget", 3))
        .Part("vlg", ("sp", 6), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 })).Box();

    private static Element Goal()
    {
        Element open = Image("slot", "Open").SeenInStates(1, 0).Loose().Pin(Spot.Left, 0, 0, 32, 32),
            done = Image("sign_check", "Done", Good).SeenInStates(0, 1).Loose().Pin(Spot.Left, 0, 0, 32, 32).Off();
        Element text = Text("Defeat Moss Hog", Normal, White, Spot.Left, wrap: true).InStates(White, Good)
            .Slot("txt", 0);
        Element count = Text("2/5", Normal, Gold, Spot.Right, bold: true).InStates(Gold, Good).Slot("txt", 1)
            .Loose().Pin(Spot.Right, 0, 0, 150, 40);
        return Group("Goal", open, done, text, count, States("State", open, done, text, count).Loose().Slot("gsw", 0))
            .Part("vlg", ("pad", new[] { 48, 160, 4, 4 }), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 1 }))
            .AtLeast(44).Sized(1090, 44);
    }
}
