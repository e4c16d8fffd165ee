using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>Lasting effects: the row, its small pictures, and the list that tells about them.</summary>
public static class BuffScreens
{
    private const float Icon = 48, Gap = 3, Wide = 540;

    public static ScreenFile[] All =>
    [
        new("ui_sys_buffgroupwidget", Row("BuffGroup").Fill()),
        new("ui_sys_bufficon_basewidget", IconOf("BuffIcon").Sized(Icon, Icon)),
        new("ui_sys_buffitemwidget", Item()),
    ];

    /// <summary>The row is as wide as its pictures; the list hangs below it.</summary>
    public static Element Row(string name)
    {
        Element list = Scroll("BuffList", false, ("cell", new[] { Wide, 112 }), ("sp", new[] { 0, 8 })).Slot("loop", 0)
            .Fill(20, 70, 20, 20);
        Element details = Panel("BuffDetails", Text("Effects", 28, Gold, bold: true).At(24, 14, 300, 46), list,
            SignButton("sign_cross", "Close").Slot("btn", 0).Pin(Spot.TopRight, 12, 10, 52, 52)).Box().Slot("rect", 0)
            .Pin(Spot.TopLeft, 0, Icon + 10, Wide + 40, 440).Off();
        return Group(name,
            Group("Icons").Part("loop", ("cell", new[] { Icon, Icon })).Slot("loop", 0).Pin(Spot.TopLeft, 0, 0, Icon, Icon),
            SignButton("sign_plus", "More").Slot("btn", 0).Pin(Spot.TopLeft, 4 * (Icon + Gap), 0, Icon, Icon), details).Box();
    }

    private static Element IconOf(string name)
    {
        Element state = States("State").Slot("gsw", 2);
        return Group(name,
            Image("buff_back", "Ground").Slot("img", 10), Chosen("sign_spark", "Icon").Slot("img", 11).Fill(3),
            Image("buff_shade", "Passed").Filled(0).Slot("img", 12),
            Text("2", 20, White, Spot.BottomRight, bold: true).Slot("txt", 2).Fill(0, 0, 2, -2),
            state.With(Image("dot", "Pic_Plural", 0xFFD777).Pin(Spot.TopRight, 2, 2, 12, 12).Off()),
            Group("BuffSelect_DragBtn").Part("empty"));
    }

    private static Element Item() => Image("card", "BuffItem").With(
        IconOf("BuffIcon").Box().Slot("widget", 0).At(16, 16, Icon, Icon),
        Text("Sea Legs", 26, White, bold: true).Slot("txt", 0).At(80, 12, 290, 36),
        Group("Alarm", Text("12m5s", 24, Gold, Spot.Right).Slot("txt", 1)).Slot("rect", 1).Pin(Spot.TopRight, 18, 12, 152, 36),
        Text("You stand firm on every deck.", 22, Soft, Spot.TopLeft, wrap: true).Slot("txt", 2)
            .Set("txt", "auto", new[] { 18, 22 }).Fill(80, 50, 78, 6),
        Group("Delete", SignButton("sign_cross", "Delete_Btn").Slot("btn", 0).Pin(Spot.Center, 0, 0, 48, 48)).Slot("rect", 2)
            .Pin(Spot.BottomRight, 18, 10, 48, 48)).Sized(Wide, 112);
}
