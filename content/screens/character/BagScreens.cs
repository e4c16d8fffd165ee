using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>The bag, and what one wears.</summary>
public static class BagScreens
{
    private const float Gear = 640, Things = 1096, Foot = 72;

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_bagpanel", FullWindow("BagPanel",
            TitleBar("Backpack").Slot("widget", 1),
            CoinBar().Slot("rect", 4).Pin(Spot.TopRight, 120, 24),
            Group("Equipment").Slot("rect", 0).Shows("ui_sys_equipinfowidget").At(Edge, Top, Gear, 856),
            TabRow("Tabs", [.. Enumerable.Range(0, 5).Select(Pocket)])
                .At(Edge + Gear + Gap, Top, Things, 64),
            List("Things", 128, 128).Slot("loop", 0).Shows("ui_com_itemnullnewwidget_l", 40)
                .At(Edge + Gear + Gap, Top + 80, Things, 688),
            Phrase("Room", Text("Items", Normal, Soft).Slot("txt", 2), Text("26", Large, White, bold: true).Slot("txt", 0),
                Text("/60", Normal, Soft).Slot("txt", 1))
                .At(Edge + Gear + Gap, 960 - Foot, 600, Foot),
            Blue("Organize").Slot("btn", 0).Pin(Spot.BottomRight, Edge, Edge))),

        new("ui_sys_equipinfowidget", Group("EquipInfo",
            Image("card", "Ground"),
            Group("People_RImg").Part("raw", ("nr", 1)).Fill(8),
            Group("Player_SwipeZone").Part("empty").Fill(136, 0, 136, 0),
            Grid("Places", 128, 128).Set("glg", "sp", new[] { 336, 92 }).Slot("rect", 3).Shows("ui_sys_equipinfo_itemwidget", 8)
                .Fill(24, 24, 24, 0))),

        new("ui_sys_equipinfo_itemwidget", Group("Place",
            Chosen("icon_equip_001", "Empty").Slot("img", 0),
            Group("Item").Slot("widget", 0),
            Image("level", "Refined").With(Text("+3", Small, Gold, Spot.Center, bold: true).Slot("txt", 0)).Slot("img", 1)
                .Pin(Spot.TopLeft, -4, -4, 52, 32)).Part("cg").Slot("cg", 0).Sized(128, 128)),
    ];

    /// <summary>The empty places, each with a faint sign of what belongs there.</summary>
    public static IEnumerable<ScreenPicture> Pictures => new[] { "sword", "shield", "coat", "cape", "boots", "shell" }
        .Select((sign, i) => new ScreenPicture($"icon_equip_00{i + 1}",
            () => Painter.Marked(Frames.Slot(128), Painter.Sign(sign, 72, 0x4A5680))));

    private static Element Pocket(int i)
    {
        Element Words(int at) => Text("Items", Normal, White, Spot.Center, bold: true).Slot("txt", at).Fill(12, 0, 12, 0);
        return Group($"Tab{i}",
            Image("tab", "Plain").Slot("img", 1 + 3 * i).With(Words(3 + 2 * i)),
            Image("card_on", "Chosen").Slot("img", 2 + 3 * i).With(Words(4 + 2 * i)).Off(), States("TypeNull"))
            .Part("empty").Part("tog").Slot("tog", i).Sized(200, 64);
    }
}
