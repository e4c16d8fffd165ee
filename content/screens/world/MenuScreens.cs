/*
 * Describes the function menu and the settings as trees of elements built with Kit, and draws the
 * pictures that go with them. All yields the screens and Pictures the bitmaps, each under a string
 * name. A screen takes in another by handing its name to Shows: the menu panel leads to the menu
 * widget and on to the single tile, and the settings lead down to the row that Sound builds. Both
 * properties build their sequence anew at each access, so nothing is shared between calls.
 */
using SkiaSharp;
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>The menu of all functions, and the settings.</summary>
public static class MenuScreens
{
    /// <summary>
    /// Side of a square tile, from which the window is reckoned as well: four across with three
    /// gaps of 16 give 800 + 48, three down with two gaps give 600 + 32. The 12 handed to Shows is
    /// those four times three.
    /// </summary>
    private const int Entry = 200;

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_mainfunctionmenupanel", Group("MainFunctionMenuPanel",
            Group("Content").Is("Menu").Shows("ui_sys_mainfunctionmenuwidget"))),
        new("ui_sys_mainfunctionmenuwidget", Group("Menu",
            Pressed(Shade("Outside", 0.5f), 1).Is("Outside"),
            Panel("Window", Title("Menu"), CloseButton().Is("Close"),
                SignButton("sign_cog", "Set_Btn").Is("Settings").Pin(Spot.TopRight, 100, 16, 64, 64),
                List("List", Entry, Entry, 16).Is("Functions").Shows("ui_sys_mainfunctionmenu_listwidget", 12)
                    .Fill(Edge, Top, Edge, Edge))
                .Pin(Spot.Center, 0, 0, Entry * 4 + 48 + 88, Entry * 3 + 32 + Top + 48))),
        new("ui_sys_mainfunctionmenu_listwidget", Pressed(Image("card", "Entry_Btn"), 0.95f).Is("Open").With(
            // The sign of the main screen has no ground of its own.
            Image("menu_tile", "Tile").Pin(Spot.Center, 0, -22, 88, 88),
            Chosen("main_icon_job_011", "Icon").Is("Icon").Pin(Spot.Center, 0, -22, 88, 88),
            Text("Character", Normal, White, Spot.Center, bold: true).Is("Name").Band(-17, 40, 4, 4),
            Image("sign_lock", "Lock", Soft).Is("Locked").Pin(Spot.TopRight, 12, 12, 40, 40).Off())
            .Sized(Entry, Entry)),

        new("ui_sys_setuppanel", PopUp("SetupPanel", 900, 540, TitleBar("Settings").Is("TitleBar"),
            Group("Content").Is("Settings").Shows("ui_sys_setupwidget").Fill(Edge, Top + 8, Edge, Edge))),
        new("ui_sys_setupwidget", Group("Setup",
            Stack("Sounds", 16).Is("Sounds").Shows("ui_sys_setupsoundwidget", 2).Band(0, 210),
            Group("Buttons",
                Group("Character", Blue("Switch Character", "ChangeRole_Btn").Is("SwitchCharacter").Fill())
                    .Is("SwitchCharacterRow").Pin(Spot.BottomLeft, 0, 0, 394, Button),
                Group("Leave", Slate("Log Out", "Quit_Btn").Is("LogOut").Fill(),
                    Text("Tap, then tap again to log out.", Small, Soft, Spot.Center).Pin(Spot.Top, 0, -44, 394, 36))
                    .Is("LogOutRow").Pin(Spot.BottomRight, 0, 0, 394, Button))
                .Is("Buttons"))),
        new("ui_sys_setupsoundwidget", Sound()),
    ];

    /// <summary>
    /// A name here has to be spelled as the screens spell it: "menu_tile", "main_icon_job_011" and
    /// "common_btn_choose_setup01" are asked for above and in Sound.
    /// </summary>
    public static IEnumerable<ScreenPicture> Pictures =>
    [
        .. new[]
        {
            ("main_icon_job_011", "people_blue"), ("main_btn_menu_skill", "spark_orange"),
            ("main_icon_task_01", "scroll_gold"),
            ("main_icon_team_01", "hand_green"), ("main_btn_menu_guild", "flag_red"), ("main_icon_friend_00", "heart_red"),
            ("trade_img_mail_02", "letter_blue"),
            ("main_btn_menu_exterior", "sheep_blue"),
            ("main_btn_menu_vehicle", "paw_orange"),
        }.Select(icon => new ScreenPicture(icon.Item1, () => Symbols.Tile(icon.Item2, 128))),
        // These two lie small in their frames, and the game shows them larger.
        new("main_icon_bag_01", () => Framed("bag_gold", 2.2f)), new("main_icon_auction_01", () => Framed("hammer_violet", 1.8f)),
        new("menu_tile", () => Symbols.Tile("_green", 128)),
        new("common_btn_choose_setup01", () => Switch(true)), new("common_btn_choose_setup02", () => Switch(false)),
    ];

    private static Element Sound()
    {
        // Held in a variable because it is used twice: the row places it, and States gets the same
        // element to change between its two colours.
        Element percent = Text("100%", Normal, White, Spot.Right, bold: true).InStates(White, Soft).Is("Volume")
            .Pin(Spot.Right, 148, 0, 96, 40);
        // All of it is the switch: there is nothing to pull.
        return Group("Sound", Pressed(Image("card", "Ground"), 0.99f).Is("Switch"),
            Text("Music", 28, White, Spot.Left, bold: true).Is("Name").Pin(Spot.Left, 28, 0, 220, 48), percent,
            Image("sign_note", "Sounds", Good).Is("Bar").Pin(Spot.Right, 260, 0, 36, 36),
            Chosen("common_btn_choose_setup01", "Picture").Is("SwitchPicture").Pin(Spot.Right, 24, 0, 104, 56),
            States("State", percent).Is("BarState", "SwitchState")).Sized(820, 96);
    }

    private static SKBitmap Framed(string sign, float scale)
    {
        const int Size = 128;
        // The cast drops the fraction: a scale of 2.2 gives 281, not 281.6, and an edge of 153 / 2
        // = 76. The tile itself stays 128 wide, so a larger scale widens the rim and makes the
        // sign smaller within its picture.
        int frame = (int)(Size * scale), edge = (frame - Size) / 2;
        using var tile = SKImage.FromBitmap(Symbols.Tile(sign, Size));
        return Painter.Draw(frame, frame, (canvas, _) => canvas.DrawImage(tile, edge, edge, SKSamplingOptions.Default));
    }

    /// <summary>A switch that is on or off, as it lies in one's hand.</summary>
    private static SKBitmap Switch(bool on) => Painter.Draw(156, 84, (canvas, paint) =>
    {
        paint.Color = Painter.Of(on ? 0x4FB36Au : 0x3C4874u);
        // The radius is half the height of 76, which makes both ends half circles.
        canvas.DrawRoundRect(4, 4, 148, 76, 38, 38, paint);
        paint.Color = Painter.Of(0xF7F2E6);
        // The knob sits at the middle of an end: 4 + 38 = 42 when off, 152 - 38 = 114 when on. Its
        // radius of 30 leaves 8 of the track around it.
        canvas.DrawCircle(on ? 114 : 42, 42, 30, paint);
    });
}
