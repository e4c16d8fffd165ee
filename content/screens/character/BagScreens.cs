/*
 * Lays out the bag window, the equipment widget inside it and the widget for a single place, and
 * draws the faint signs for empty places. Pocket makes the five tabs above the list of things.
 * Pictures numbers its signs by their order, so the sword is icon_equip_001, the icon that a place
 * starts with.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>The bag, and what one wears.</summary>
public static class BagScreens
{
    /// <summary>
    /// Foot is both the height of the Room line and what is taken from 960 to place it, so the line
    /// ends at 960 whatever Foot is.
    /// </summary>
    private const float Gear = 640, Things = 1096, Foot = 72;

    /// <summary>
    /// Gear fixes the two columns of places: 640 less 24 on each side is 592, just 128 + 336 + 128.
    /// Eight places make four rows, and the wide gap between the columns leaves the figure in view.
    /// </summary>
    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_bagpanel", FullWindow("BagPanel",
            TitleBar("Backpack").Is("TitleBar"),
            CoinBar().Is("Coins").Pin(Spot.TopRight, 120, 24),
            Group("Equipment").Is("Gear").Shows("ui_sys_equipinfowidget").At(Edge, Top, Gear, 856),
            TabRow("Tabs", [.. Enumerable.Range(0, 5).Select(Pocket)])
                .At(Edge + Gear + Gap, Top, Things, 64),
            List("Things", 128, 128).Is("Items").Shows("ui_com_itemnullnewwidget_l", 40)
                .At(Edge + Gear + Gap, Top + 80, Things, 688),
            Phrase("Room", Text("Items", Normal, Soft).Is("Name"), Text("26", Large, White, bold: true).Is("Count"),
                Text("/60", Normal, Soft).Is("Room"))
                .At(Edge + Gear + Gap, 960 - Foot, 600, Foot),
            Blue("Organize").Is("Organize").Pin(Spot.BottomRight, Edge, Edge))),

        new("ui_sys_equipinfowidget", Group("EquipInfo",
            Image("card", "Ground"),
            Group("Figure").Part("raw", ("nr", 1)).Is("Figure").Fill(8, 48, 8, 48),
            Group("Turn").Part("empty").Is("Turn").Fill(136, 0, 136, 0),
            Grid("Places", 128, 128).Set("glg", "sp", new[] { 336, 100 }).Is("Places").Shows("ui_sys_equipinfo_itemwidget", 8)
                .Fill(24, 24, 24, 0))),

        new("ui_sys_equipinfo_itemwidget", Group("Place",
            Chosen("icon_equip_001", "Empty").Is("Icon"),
            Group("Item").Is("Item"),
            Image("level", "Refined").With(Text("+3", Small, Gold, Spot.Center, bold: true).Is("RefinedText")).Is("Refined")
                .Pin(Spot.TopLeft, -4, -4, 52, 32)).Part("cg").Is("Press").Sized(128, 128)),
    ];

    /// <summary>The empty places, each with a faint sign of what belongs there.</summary>
    public static IEnumerable<ScreenPicture> Pictures => new[] { "sword", "shield", "coat", "cape", "boots", "shell" }
        .Select((sign, i) => new ScreenPicture($"icon_equip_00{i + 1}",
            () => Painter.Marked(Frames.Slot(128), Painter.Sign(sign, 72, 0x4A5680))));

    /// <summary>
    /// Plain and Chosen each have a text of their own, so a tab's words have to be set twice, in
    /// TabText and in ChosenTabText at the same index.
    /// </summary>
    private static Element Pocket(int i)
    {
        Element Words(string name) => Text("", Normal, White, Spot.Center, bold: true).Is(name, i).Fill(12, 0, 12, 0);
        return Group($"Tab{i}",
            Image("tab", "Plain").Is("TabGround", i).With(Words("TabText")),
            Image("card_on", "Chosen").Is("ChosenTabGround", i).With(Words("ChosenTabText")).Off(), States("TypeNull"))
            .Part("empty").Part("tog").Is("Tabs", i).Sized(200, 64);
    }
}
