/*
 * Lays out the panel of the shared tree, with its tabs, and the widgets that go into it. The tree
 * widget holds two views, the list of carers and four stages of growth made by Stage, along with a
 * message for when nobody has watered the tree.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>A young tree: who cares for it, and how far it has grown.</summary>
public static class TreeScreens
{
    /// <summary>
    /// In the tree widget Care starts on, while Empty and Growth start off, so the list of carers
    /// is the first view. The carer row is 1088 by 112, the same as the group_card pictures behind
    /// it and the cells of the list.
    /// </summary>
    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_adventuregroup_treepanel", PopUp("Tree", 1480, 900, Title("Adventure Tree"), CloseButton().Is("Close"),
            TitleRule(),
            List("Tabs", 286, 80).Is("Tabs").Shows("ui_com_maxtab_typelistwidget", 2).At(Edge, Top + 8, 286, 700),
            Group("Content").Is("Tree").Shows("ui_sys_adventuregroup_treewidget").Fill(350, Top + 8, Edge, Edge))),
        new("ui_sys_adventuregroup_treewidget", Group("Tree",
            Group("Carers", List("Groups", 1088, 112).Is("Carers")
                .Shows("ui_sys_adventuregroup_tree_maintenancelistwidget", 6)).Is("Care"),
            Empty("Nobody waters this sapling yet.\nIt is looking at you.", "sign_sproutoutline").Is("Empty")
                .Pin(Spot.Center, 0, 0, 640, 240).Off(),
            Group("Growth", Enumerable.Range(0, 4).Select(Stage)).Is("Growth").Off())),
        new("ui_sys_adventuregroup_tree_maintenancelistwidget",
            Group("Carer", Texture("Banner", "group_card_1").Is("Picture"), Image("line", "Frame", alpha: 0.35f),
                Text("Friends of the Shade", 28, White, bold: true).Is("Name").Fill(32, 0, 240, 0),
                Image("sign_wateringcanoutline", "Water").Pin(Spot.Right, 136, 0, 48, 48),
                Text("12", Large, White, bold: true).Is("Count").Pin(Spot.Right, 16, 0, 104, 48)).Sized(1088, 112)),
    ];

    /// <summary>
    /// Sapling and Seed share one place, and Bar, Complete and Condition overlap in another. Just
    /// the Sapling and the Bar start on, so a change of stage has to switch the others off as well.
    /// Stages are 160 high at steps of 176, and four end at 688.
    /// </summary>
    private static Element Stage(int i) => Image("card", "Stage").With(
        Image("sign_sprout", "Sapling", Good).Is("Sapling").At(24, 32, 96, 96),
        Image("sign_seedoutline", "Seed", Soft, 0.6f).Is("Seed").At(24, 32, 96, 96).Off(),
        Text("It has a second leaf", Large, White, bold: true).Is("Name").At(152, 24, 620, 48),
        Text("30/60", Normal, Gold, Spot.Right, bold: true).Is("Count").Pin(Spot.TopRight, 32, 28, 240, 40),
        Image("bar_back").Is("Bar").With(Group("Room", Image("bar", "Filling", Good).Is("Filling")).Fill(3)).At(152, 96, 904, 28),
        Text("Completed", Normal, Good).Is("Complete").At(152, 88, 904, 40).Off(),
        Text("Unlocks when Growth reaches 60.", Normal, Soft).Is("Condition").At(152, 88, 904, 40).Off())
        .Box().Is("Stages", i).Band(i * 176, 160);
}
