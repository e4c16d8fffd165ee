using SkiaSharp;
using static OrrinKRAE.Content.Painter;

namespace OrrinKRAE.Content;

/// <summary>The main screen and what stands around its edges.</summary>
public static class HudScreens
{
    public static IEnumerable<ScreenFile> All => [.. MainScreens.All, .. BuffScreens.All, .. PadScreens.All, .. TeamScreens.All];

    public static IEnumerable<ScreenPicture> Pictures =>
    [
        TeamScreens.Place,
        new("stick_thumb", () => Disc(160, 0xF7F2E6, 0xAEB8D6, 0.82f, 0xFFFFFF, 0.9f)),
        new("main_icon_shop", () => Sign("crate", 96, 0xF7F2E6)),
        // In the menu it is as large as the signs on its tiles.
        new("main_icon_trade", () => Draw(128, 128, (canvas, _) =>
            Symbols.Sign(canvas, "scales", new SKRect(22, 19, 106, 103), SKColors.White, Of(0xF7F2E6), Of(0x2A3154)))),
        new("buff_back", () => Small(0x50608F)),
        new("buff_back_good", () => Small(0x3E8F5C)),
        new("buff_back_bad", () => Small(0xA8443A)),
        new("buff_shade", () => Round(48, 48, 10, 0x080B18, 0x080B18, 0.66f, 0, 0)),
    ];

    private static SKBitmap Small(uint color) => Round(48, 48, 10, color, color, 1, 0xFFFFFF, 0.35f);
}
