/*
 * Builds the screen shown after a fall as widgets nested by name: the panel shows the death
 * widget, that one the info widget, and that one the revive button and the hint. A name has to be
 * the same in Shows and in All, or the chain breaks there. Revive makes the button, which has a
 * ready and a waiting look.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>Getting up again after a fall.</summary>
public static class DeathScreens
{
    /// <summary>
    /// Heights are counted from the middle, upwards below zero: the heading ends at -334, the
    /// sentence runs from -332 to -292, and the info begins there and ends at -144, within the
    /// ground, which ends at -122.
    /// </summary>
    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_deathpanel", Group("DeathPanel", Shade("Dusk", 0.55f).Set("img", "nr", 0),
            Group("Content").Is("Death").Shows("ui_sys_deathwidget"))),
        // Over the one who lies there, so that he and his name are seen.
        new("ui_sys_deathwidget", Group("Death",
            Panel("Ground").Pin(Spot.Center, 0, -272, 840, 300),
            Text("You need a moment", Huge, Gold, Spot.Center, bold: true).Pin(Spot.Center, 0, -366, 800, 64),
            Text("Falling over is how one learns where the ground is.", Normal, White, Spot.Center)
                .Pin(Spot.Center, 0, -312, 800, 40),
            Group("Info").Is("Revival").Shows("ui_sys_death_infowidget").Pin(Spot.Center, 0, -218, 800, 148))),
        new("ui_sys_death_infowidget", Group("Info",
            Group("Item").Is("Revive").Shows("ui_sys_death_infoitemwidget").Pin(Spot.Bottom, 0, 0, 420, 96),
            Group("Desc").Is("Hint").Shows("ui_sys_death_infodescwidget").Pin(Spot.Top, 0, 0, 800, 48))),
        new("ui_sys_death_infoitemwidget", Revive()),
        new("ui_sys_death_infodescwidget", Text("Revive in <color=#76c233>4</color> seconds", Normal, White, Spot.Center)
            .Is("Text").Inside()),
    ];

    private static Element Revive()
    {
        // The first state is ready, the second waiting, so Waiting starts off to agree with the
        // first. The words go from Ink on gold to Soft on slate. The three are kept in variables
        // because States needs the very elements that stand in the button.
        Element ready = Image("btn_gold", "Ready"), waiting = Image("btn_slate", "Waiting").Off();
        Element words = Text("", 34, Ink, Spot.Center, bold: true).InStates(Ink, Soft).Is("Text");
        return Group("Revive", Pressed(Image("btn_slate", "Revive_Btn")).Is("Press")
            .With(ready.SeenInStates(1, 0), waiting.SeenInStates(0, 1), words,
                Image("sign_heart", "Icon").Is("Icon").Pin(Spot.Left, 40, 0, 48, 48),
                Group("Countdown", Text("4", 34, White, Spot.Center, bold: true).Is("Seconds"))
                    .Is("Countdown").Pin(Spot.Right, 32, 0, 64, 64)),
            States("State", ready, waiting, words).Is("State"));
    }
}
