/*
 * Joins the screens of the front door with those of the characters, and lists the pictures they
 * refer to by name.
 */
using static OrrinKRAE.Content.Painter;

namespace OrrinKRAE.Content;

/// <summary>The way into the game: account, server, character.</summary>
public static class LoginScreens
{
    public static IEnumerable<ScreenFile> All => [.. DoorScreens.All, .. RoleScreens.All];

    /// <summary>
    /// The painters are passed as lambdas, so reading this list draws nothing yet. DoorScreens and
    /// RoleScreens find these pictures by string, so a renamed entry must be renamed there too.
    /// </summary>
    public static IEnumerable<ScreenPicture> Pictures =>
    [
        .. Scenery.Pictures,
        new("login_icon_server_green", () => Disc(32, 0xA9F0A4, 0x58C25A, 1, 0xFFFFFF, 0.7f)),
        new("login_img_create_11", () => Sign("plus", 96, Edge)),
        new("login_img_create_11_s", () => Sign("people", 96, Edge)),
        new("login_img_create_9", () => Round(280, 200, 18, 0x2F3D70, Ink, 0.9f, 0x8FA3E0, 0.5f)),
        new("login_img_create_10", () => Round(280, 200, 18, 0x4A66B8, 0x32457E, 0.97f, Edge, 1)),
        new("common_btn_yellow_05", () => Glossy(0xFFD777, 0xF0A63A), 24),
        new("common_btn_gray_05", () => Glossy(0x5D6C9C, 0x3C4874), 24),
    ];
}
