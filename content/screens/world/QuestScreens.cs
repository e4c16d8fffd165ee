/*
 * Builds the quest window out of four screens that name one another through Shows. The panel holds
 * the widget made by Quests; its two headers take in the quest cells, and its details take in the
 * lines made by Goal. Elements that change with a state are placed in the tree and also handed to
 * States, which is why Goal keeps them in variables. The texts are samples that give each element
 * something to show.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>The quests: two groups that fold at the left, and all about the chosen one at the right.</summary>
public static class QuestScreens
{
    /// <summary>
    /// Side is the width of the left column and of each cell in it, so the two change together.
    /// Cell is only the least height, as a long name wraps and makes its cell grow.
    /// </summary>
    private const float Side = 560, Cell = 64;

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_taskpanel", FullWindow("TaskPanel", Title("Quests"), CloseButton().Is("Close"),
            TitleRule(),
            Group("Content").Is("Quests").Shows("ui_sys_taskwidget").Fill(Edge, Top, Edge, Edge))),
        new("ui_sys_taskwidget", Quests()),
        new("ui_sys_task_type_cellwidget", Pressed(Image("card", "Cell_Btn"), 0.99f).Is("Choose")
            .With(Image("card_on", "Select").Loose().Is("Chosen").Fill().Off(),
                Text("Story  New in Town", Normal, White, Spot.Left, wrap: true).Is("Name"))
            .Part("vlg", ("pad", new[] { 24, 24, 5, 5 }), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 1 }))
            .AtLeast(Cell).Sized(Side, Cell)),
        new("ui_sys_task_listwidget", Goal()),
    ];

    private static Element Quests()
    {
        // The first word of a header names its group, here "Current" and "Available". Two headers
        // that begin alike would get the same name.
        Element list = ScrollStack("Lists", 12, Header("Current Quests").Is("Current"),
            Header("Available Quests").Is("Available"));
        // The card holds two views, "Empty" and "Details", and starts with the first one off. They
        // are bound apart and no States joins them, so whoever shows one has to hide the other. In
        // the row of answers 860 is the limit: "Give up" with two golden buttons takes 240 + 280 +
        // 280 + 32 = 832, while all four would take 1128.
        return Group("Tasks", list.Pin(Spot.TopLeft, 0, 0, Side, 856),
            Image("card", "Detail").Fill(Side + Gap, 0, 0, 0).With(
                Empty("Nothing to do. Enjoy the view!").Is("Empty").Pin(Spot.Center).Off(),
                Group("Have", ScrollStack("Words", 20,
                    Text("Story  The Harbour: Gardens on Legs", Large, Gold, Spot.TopLeft, bold: true, wrap: true)
                        .Is("Name"),
                    Text("'Begin with the hogs,' says the letter. In Clover Meadow the moss has grown feet.", Normal, Soft,
                        Spot.TopLeft, wrap: true).Is("Description"),
                    Text("Quest Failed", Normal, Warn, Spot.Left, bold: true).Is("Failed").Off(),
                    Group("Goals").Part("vlg", ("sp", 8), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 })).Is("Goals")
                        .Shows("ui_sys_task_listwidget", 2))
                    .Fill(Edge, 32, Edge, 300),
                    Group("Award", Heading("Rewards").Band(0, 48),
                        List("Rewards", (int)SmallCell + 4, (int)SmallCell + 4, 12, sideways: true).Is("Rewards")
                            .Shows("ui_com_itemnullnewwidget_s", 5).Band(60, 88)).Is("RewardArea").Band(-125, 152, Edge, Edge),
                    CheckBox("Follow").Is("Follow").Pin(Spot.BottomLeft, Edge, 36, 220, 56),
                    Line("Answers", 16,
                        Slate("Give up", "GiveUp_Btn").Is("GiveUp").Sized(240, Button),
                        Golden("Accept", "Receive_Btn").Is("Accept").Sized(280, Button),
                        Golden("Go", "Proceed_Btn").Is("Go").Sized(280, Button),
                        Golden("Hand in", "GetWard_Btn").Is("HandIn").Sized(280, Button)).Set("hlg", "al", 5)
                        .Pin(Spot.BottomRight, Edge, 28, 860, Button)).Is("Details")));
    }

    /// <summary>A group's name with an arrow, and its cells below it.</summary>
    private static Element Header(string text) => Group(text.Split(' ')[0],
        Pressed(Image("tab", "Fold_Btn"), 0.99f).Is("Fold")
            .With(Text(text, Normal, Gold, Spot.Left, bold: true).Fill(24, 0, 72, 0),
                Image("sign_chevrondown", "Arrow").Is("Arrow").Pin(Spot.Right, 24, 0, 32, 32))
            .Part("le", ("min", new[] { 0, 60 }), ("pref", new[] { 0, 60 })),
        Group("Cells").Part("vlg", ("sp", 6), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 })).Is("Quests")
            .Shows("ui_sys_task_type_cellwidget", 3))
        .Part("vlg", ("sp", 6), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 })).Box();

    private static Element Goal()
    {
        // Both signs lie on the same spot and take turns: the numbers in SeenInStates go by state,
        // so the first is seen in state 0 and the second in state 1. Only the second starts off,
        // which matches state 0.
        Element open = Image("slot", "Open").SeenInStates(1, 0).Loose().Pin(Spot.Left, 0, 0, 32, 32),
            done = Image("sign_check", "Done", Good).SeenInStates(0, 1).Loose().Pin(Spot.Left, 0, 0, 32, 32).Off();
        Element text = Text("Defeat Moss Hog", Normal, White, Spot.Left, wrap: true).InStates(White, Good)
            .Is("Text");
        Element count = Text("2/5", Normal, Gold, Spot.Right, bold: true).InStates(Gold, Good).Is("Count")
            .Loose().Pin(Spot.Right, 0, 0, 150, 40);
        // The padding keeps the wrapped text clear of what is pinned beside it: 48 at the left for
        // a sign of 32, 160 at the right for a count of 150. Of the 1090 that leaves 882 for the
        // words. A new sign or a wider count needs its padding changed as well.
        return Group("Goal", open, done, text, count, States("State", open, done, text, count).Loose().Is("State"))
            .Part("vlg", ("pad", new[] { 48, 160, 4, 4 }), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 1 }))
            .AtLeast(44).Sized(1090, 44);
    }
}
