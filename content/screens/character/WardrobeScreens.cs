/*
 * Lays out the mount window: a stage on the left with the figure, the mount's name and the
 * buttons, and on the right the tabs above a grid of mounts. The panel holds the fixed parts and
 * names two small screens, one for a tab and one for a mount, that fill its lists. The one picture
 * painted here is the icon a tab starts with.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>Mounts, and how one looks on them.</summary>
public static class WardrobeScreens
{
    /// <summary>
    /// Shown under the lock and placed from the lock's corner, not the stage's. On the stage that
    /// comes to x = 32 + 0 and y = 24 + 60 + 648 = 732; with a width of 896 it ends 32 short of the
    /// right edge. Moving the lock moves this line too.
    /// </summary>
    private const string HowToWinOne = "Granny Fennel sells mounts.";

    /// <summary>
    /// The stage's width also sets where the right column starts. There the tabs take 64 and a gap
    /// of 16, hence the 80 taken off the grid's height.
    /// </summary>
    private const float Stage = 960, Tall = 856;

    /// <summary>
    /// Some parts share a place: the lock and the check, and in the lower right corner the NotOwned
    /// text and the Use button. Showing both of a pair lays one over the other. The area for
    /// turning the figure stops 160 above the bottom, which keeps it off the buttons.
    /// </summary>
    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_wardrobepanel", FullWindow("WardrobePanel",
            Image("card", "Ground").At(Edge, Top, Stage, Tall),
            // The figure is drawn in the middle of it, as large as the stage, and beside the mount's name: some staffs are long.
            Group("People_RImg").Part("raw", ("nr", 1)).Is("Figure").At(-410, -32, 1888, 1064),
            TitleBar("").Is("TitleBar"),
            Group("Stage",
                Group("Turn").Part("empty").Is("Turn").Fill(0, 0, 0, 160),
                Group("Mount",
                    Text("Cloudram", Huge, Gold, bold: true).Is("Name").Band(0, 56),
                    OneOf("Locked", Image("sign_lock", "Pic_Lock", Soft).With(
                        Text(HowToWinOne, Small, Warn, Spot.Right).At(0, 648, 896, 36)))
                        .Is("NotOwnedSign").At(0, 60, 32, 32),
                    Image("sign_check", "Owned", Good).Is("Owned").At(0, 60, 32, 32),
                    Text("Universal Mount", Normal, Soft).Is("Kind").Band(56, 40, 44)).Is("About").At(32, 24, 620, 100),
                Image("level", "Time").Is("Lent").With(Image("sign_clock", "Sign", Gold).Pin(Spot.Left, 12, 0, 32, 32),
                    Text("23 hr 59 min", Normal, White, Spot.Right).Set("txt", "auto", new[] { 20, 26 }).Is("TimeLeft")
                        .Fill(52, 0, 16, 0))
                    .Pin(Spot.TopRight, 24, 32, 260, 48),
                Text("", Normal, Warn, Spot.Right, bold: true).Is("NotOwned")
                    .Pin(Spot.BottomRight, 32, 32, 300, Button),
                Group("Use", Blue("Use Mount").Is("Use").Says("UseText")).Is("UseArea")
                    .Pin(Spot.BottomRight, 24, 24, 300, Button),
                Golden("Mount").Is("Ride").Says("RideText").Pin(Spot.BottomLeft, 24, 24, 260, Button),
                Text("You ride the one in use.", Small, Soft).Pin(Spot.BottomLeft, 304, 24, 300, Button))
                .At(Edge, Top, Stage, Tall),
            List("Tabs", 200, 64, sideways: true).Is("Tabs").Shows("ui_sys_wardrobe_btnwidget")
                .At(Edge + Stage + Gap, Top, 776, 64),
            List("Mounts", 136, 136, 4).Is("Mounts").Shows("ui_com_mountitemwidget", 3)
                .At(Edge + Stage + Gap, Top + 80, 776, Tall - 80))),
        new("ui_com_mountitemwidget", Group("Mount",
            Image("line", "Selected").Is("Chosen"),
            Pressed(Image("common_icon_item_01_ash", "Mount_Btn")).Is("Choose", "Frame").With(
                Chosen("sign_paw", "Icon").Is("Icon").Fill(8), Image("item_shade", "NotOwned").Is("NotOwned"),
                Image("sign_clock", "Limited", Gold).Is("Lent").Pin(Spot.TopLeft, 6, 6, 32, 32),
                Image("level", "InUse").Is("InUse").With(Text("", 20, Gold, Spot.Center, bold: true).Is("InUseText"))
                    .Band(-1, 32, 8, 8)).Fill(5)).Sized(136, 136)),
        new("ui_sys_wardrobe_btnwidget", Image("card_on", "Kind").With(
            Chosen("wardrobe_icon_tabs_06_h", "Icon").Is("Icon").Pin(Spot.Left, 16, 0, 40, 40),
            Text("", Normal, White, bold: true).Is("Name").Fill(68, 0, 12, 0)).Sized(200, 64)),
    ];

    /// <summary>
    /// The name has to match the one given to the tab's icon above.
    /// </summary>
    public static IEnumerable<ScreenPicture> Pictures =>
        [new("wardrobe_icon_tabs_06_h", () => Painter.Sign("paw", 64, Gold))];
}
