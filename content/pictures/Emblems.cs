/*
 * Lists the pictures for guild emblems as file names with delegates that draw them: one coloured
 * banner for each of Grounds and one sign for each of Signs. Nothing is drawn until a delegate is
 * called.
 */
using SkiaSharp;

namespace OrrinKRAE.Content;

/// <summary>What emblems of guilds are put together from: a banner and a sign on it.</summary>
public static class Emblems
{
    private const string Banner = "M8 4h48v38c0 8-12 12-24 18C20 54 8 50 8 42z|M13 9h38v32c0 5-9 9-19 14-10-5-19-9-19-14z";

    private static readonly (string Name, uint Color)[] Grounds = [("blue", 0x3F7FD6), ("gold", 0xD9962E), ("violet", 0x7A5BC9),
        ("green", 0x4E9A55)];

    /// <summary>
    /// Name goes into the file name, Sign says which symbol is drawn; they may differ, as "ram" is
    /// drawn with "cloud".
    /// </summary>
    private static readonly (string Name, string Sign)[] Signs = [("wave", "boat"), ("lamp", "lamp"), ("ram", "cloud"),
        ("leaf", "leaf")];

    public static IEnumerable<(string File, Func<SKBitmap> Make)> All =>
    [
        .. Grounds.Select(ground =>
            ($"icons/guild_ground_{ground.Name}", (Func<SKBitmap>)(() => Painter.Outline(Banner, 160, ground.Color)))),
        .. Signs.Select(sign => ($"icons/guild_{sign.Name}", (Func<SKBitmap>)(() => Painter.Sign(sign.Sign, 128, 0xFFE9B8)))),
    ];
}
