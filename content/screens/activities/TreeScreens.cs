using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>A young tree: who cares for it, and how far it has grown.</summary>
public static class TreeScreens
{
    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_adventuregroup_treepanel", PopUp("Tree", 1480, 900, Title("Adventure Tree"), CloseButton().Slot("btn", 1),
            TitleRule(),
            List("Type_ScrollRect_LoopList", 286, 80).Shows("ui_com_maxtab_typelistwidget", 2).At(Edge, Top + 8, 286, 700),
            Group("Content").Slot("rect", 0).Shows("ui_sys_adventuregroup_treewidget").Fill(350, Top + 8, Edge, Edge))),
        new("ui_sys_adventuregroup_treewidget", Group("Tree",
            Group("Carers", List("Groups", 1088, 112).Slot("loop", 0)
                .Shows("ui_sys_adventuregroup_tree_maintenancelistwidget", 6)).Slot("rect", 0),
            Empty("Nobody waters this sapling yet.\nIt is looking at you.", "sign_sproutoutline").Slot("rect", 2)
                .Pin(Spot.Center, 0, 0, 640, 240).Off(),
            Group("Growth", Enumerable.Range(0, 4).Select(Stage)).Slot("rect", 3).Off())),
        new("ui_sys_adventuregroup_tree_maintenancelistwidget",
            Group("Carer", Texture("Banner", "group_card_1").Slot("raw", 0), Image("line", "Frame", alpha: 0.35f),
                Text("Friends of the Shade", 28, White, bold: true).Slot("txt", 0).Fill(32, 0, 240, 0),
                Image("sign_wateringcanoutline", "Water").Pin(Spot.Right, 136, 0, 48, 48),
                Text("12", Large, White, bold: true).Slot("txt", 1).Pin(Spot.Right, 16, 0, 104, 48)).Sized(1088, 112)),
    ];

    private static Element Stage(int i) => Image("card", "Stage").With(
        Image("sign_sprout", "Img_Sapling", Good).At(24, 32, 96, 96),
        Image("sign_seedoutline", "Img_Sapling01", Soft, 0.6f).At(24, 32, 96, 96).Off(),
        Text("It has a second leaf", Large, White, name: "Title_TTxt", bold: true).At(152, 24, 620, 48),
        Text("30/60", Normal, Gold, Spot.Right, "Procress_TTxt", bold: true).Pin(Spot.TopRight, 32, 28, 240, 40),
        Image("bar_back", "Bar_Slider").With(Group("Room", Image("bar", "Fill", Good)).Fill(3)).At(152, 96, 904, 28),
        Text("Completed", Normal, Good, name: "Txt_Completed").At(152, 88, 904, 40).Off(),
        Text("Unlocks when Growth reaches 60.", Normal, Soft, name: "Condition_TTxt").At(152, 88, 904, 40).Off())
        .Box().Slot("rect", i + 5).Band(i * 176, 160);
}
