/*
 * Builds the row of small effect pictures, one such picture, and the list entry that describes an
 * effect in words. Row is public because MainScreens also puts it below the target; it sets no
 * size for itself, so its caller has to place it. IconOf likewise leaves its size to whoever uses
 * it, which lets the row's picture and the list entry share one design.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>Lasting effects: the row, its small pictures, and the list that tells about them.</summary>
public static class BuffScreens
{
    private const float Icon = 48, Gap = 3, Wide = 540;

    public static ScreenFile[] All =>
    [
        new("ui_sys_buffgroupwidget", Row("BuffGroup").Fill()),
        new("ui_sys_bufficon_basewidget", IconOf().Sized(Icon, Icon)),
        new("ui_sys_buffitemwidget", Item()),
    ];

    /// <summary>The row is as wide as its pictures; the list hangs below it.</summary>
    public static Element Row(string name)
    {
        // The panel is Wide + 40 across and the list is set in by 20 on both sides, which leaves
        // exactly the 540 of a cell. In height 440 - 70 - 20 = 350 remain, a little less than
        // three cells with their gaps (352).
        Element list = Scroll("BuffList", false, ("cell", new[] { Wide, 112 }), ("sp", new[] { 0, 8 })).Is("Buffs")
            .Fill(20, 70, 20, 20);
        Element details = Panel("BuffDetails", Text("Effects", 28, Gold, bold: true).At(24, 14, 300, 46), list,
            SignButton("sign_cross", "Close").Is("Close").Pin(Spot.TopRight, 12, 10, 52, 52)).Box().Is("Details")
            .Pin(Spot.TopLeft, 0, Icon + 10, Wide + 40, 440).Off();
        // The button for more stands in the fifth place, at 4 * (48 + 3) = 204, so there is room
        // for four pictures before it. The details come last to lie over the icons, and start off.
        return Group(name,
            Group("Icons").Part("loop", ("cell", new[] { Icon, Icon })).Is("Icons").Pin(Spot.TopLeft, 0, 0, Icon, Icon),
            SignButton("sign_plus", "More").Is("Open").Pin(Spot.TopLeft, 4 * (Icon + Gap), 0, Icon, Icon), details).Box();
    }

    private static Element IconOf()
    {
        Element state = States("State").Is("State");
        return Group("BuffIcon",
            Image("buff_back", "Ground").Is("Ground"), Chosen("sign_spark", "Icon").Is("Icon").Fill(3),
            Image("buff_shade", "Passed").Filled(0).Is("Passed"),
            Text("2", 20, White, Spot.BottomRight, bold: true).Is("Count").Fill(0, 0, 2, -2),
            state.With(Image("dot", "Several", 0xFFD777).Is("Several").Pin(Spot.TopRight, 2, 2, 12, 12).Off()),
            Group("Press").Part("empty").Is("Press"));
    }

    /// <summary>
    /// The name ends at 80 + 290 = 370, just where the time begins: 540 - 18 - 152. The description
    /// stops 78 before the right edge to stay clear of the delete button, which reaches in 18 + 48
    /// = 66.
    /// </summary>
    private static Element Item() => Image("card", "BuffItem").With(
        IconOf().Box().Is("Small").At(16, 16, Icon, Icon),
        Text("Sea Legs", 26, White, bold: true).Is("Name").At(80, 12, 290, 36),
        Group("Alarm", Text("12m5s", 24, Gold, Spot.Right).Is("TimeLeft")).Is("Runs").Pin(Spot.TopRight, 18, 12, 152, 36),
        Text("You stand firm on every deck.", 22, Soft, Spot.TopLeft, wrap: true).Is("Description")
            .Set("txt", "auto", new[] { 18, 22 }).Fill(80, 50, 78, 6),
        Group("Delete", SignButton("sign_cross", "Delete_Btn").Is("Remove").Pin(Spot.Center, 0, 0, 48, 48)).Is("Own")
            .Pin(Spot.BottomRight, 18, 10, 48, 48)).Sized(Wide, 112);
}
