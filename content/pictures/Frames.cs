/*
 * Defines the faces that screens are built from, nearly all of them as calls to Painter with
 * different sizes, colours and opacities. All holds the named pieces as ScreenPicture entries,
 * Plain the files for the plain windows; both carry delegates, so drawing waits until one is
 * called. Slot and Glass are public and take a size, so the same look can be had in other
 * measures.
 */
using SkiaSharp;
using static OrrinKRAE.Content.Painter;

namespace OrrinKRAE.Content;

/// <summary>What all screens are made of: panels, buttons, bars and small signs.</summary>
public static class Frames
{
    /// <summary>How far a panel's shadow reaches beyond it.</summary>
    public const float Shadow = 20;

    /// <summary>
    /// Opacity decides what is left of a shape: "line" and "ring" have a fill of 0, so only the
    /// golden edge shows, while discs with an edge of 0 are fill alone. The shadow takes its room
    /// from inside the picture: the panel of 128 has its face from 21 to 107.
    /// </summary>
    public static IReadOnlyList<ScreenPicture> All =>
    [
        new("panel", () => Round(128, 128, 18, Ink, Ink, 1, Edge, 0.6f, Shadow), 48),
        new("card", () => Round(64, 64, 14, Card, Card, 0.96f, 0x3C4A80, 0.7f), 18),
        new("card_on", () => Round(64, 64, 14, 0x3B5092, 0x32457E, 1, Edge, 0.95f), 18),
        new("glass", () => Glass(64, 64), 20),
        new("field", () => Round(64, 64, 16, 0x0D1226, 0x131A35, 0.9f, 0x5468A8, 0.8f), 20),
        new("btn_blue", () => Glossy(0x5AA9FA, 0x2E6BD6), 24),
        new("btn_gold", () => Glossy(0xFFD777, 0xF0A63A), 24),
        new("btn_slate", () => Glossy(0x5D6C9C, 0x3C4874), 24),
        new("tab", () => Round(64, 64, 14, Card, 0x1F284B, 0.9f, 0x3C4A80, 0.5f), 18),
        new("bar_back", () => Round(28, 28, 10, 0x0B0F20, 0x141A30, 0.85f, 0x000000, 0.35f), 10),
        new("bar", () => Round(28, 28, 8, 0xFFFFFF, 0xC9CEDC, 1, 0xFFFFFF, 0.35f), 8),
        new("slot", () => Slot(64), 18),
        new("line", () => Round(64, 64, 14, 0, 0, 0, Edge, 1), 18),
        new("badge", () => Round(28, 28, 13, 0xFF7A5C, 0xE0452F, 1, 0xFFFFFF, 0.9f), 13),
        new("dot", () => Disc(32, 0xFFFFFF, 0xFFFFFF, 1, 0, 0)),
        new("round_glass", () => Disc(144, Ink, 0x141A30, 0.72f, 0xB7C6F5, 0.4f)),
        new("round_gold", () => Disc(256, 0xFFD777, 0xF0A63A, 0.96f, 0xFFF3CF, 0.9f)),
        new("round_slot", () => Disc(160, 0x131A35, 0x27335F, 0.8f, 0xB7C6F5, 0.55f)),
        new("round_mask", () => Disc(160, 0x27335F, 0x27335F, 1, 0, 0)),
        new("round_shade", () => Disc(160, 0x080B18, 0x080B18, 0.72f, 0, 0)),
        new("ring", () => Disc(160, 0, 0, 0, Edge, 1)),
        new("common_white_yuan_40", () => Disc(40, 0xFFFFFF, 0xFFFFFF, 1, 0x101428, 0.8f)),
        new("plate", () => Draw(8, 8, (canvas, _) => canvas.Clear(Of(Ink, 0.62f)))),
        new("arrow_up", ArrowUp),
        new("fold", () => Sign("arrow", 64, 0xF7F2E6, mirrored: true)),
    ];

    /// <summary>
    /// The corner of 14 and the width of the edge do not grow with the size, so a larger slot is
    /// not just a scaled one.
    /// </summary>
    public static SKBitmap Slot(int size) => Round(size, size, 14, 0x131A35, 0x202A50, 0.88f, 0x8FA3E0, 0.55f);

    /// <summary>So dark that no name behind it mixes with the words on it.</summary>
    public static SKBitmap Glass(int width, int height) => Round(width, height, 16, Ink, 0x141A30, 0.9f, 0x8FA3E0, 0.22f);

    /// <summary>What the plain windows are made of.</summary>
    public static IEnumerable<(string File, Func<SKBitmap> Make)> Plain =>
    [
        ("ui/common_btn_blue_01xl", () => Glossy(0x5AA9FA, 0x2E6BD6)),
        ("ui/common_btn_yellow_07", () => Glossy(0xFFD777, 0xF0A63A)),
        ("ui/common_btn_gray_01xl", () => Glossy(0x5D6C9C, 0x3C4874)), ("ui/common_btn_close_2", Close),
        ("ui/common_window", () => Round(64, 64, 16, Ink, 0x151B33, 1, Edge, 0.75f)),
    ];

    private static SKBitmap Close()
    {
        // The cross is drawn straight onto the disc's own bitmap, which then belongs to the
        // caller; only the canvas is disposed here.
        SKBitmap button = Disc(96, Card, Ink, 0.9f, 0x8FA3E0, 0.5f);
        using var canvas = new SKCanvas(button);
        // A square of 44 whose centre is at 48, 47: one pixel above the middle of the disc.
        Symbols.Sign(canvas, "cross", new SKRect(26, 25, 70, 69), Of(0xFFFFFF), Of(0xF7F2E6), Of(0x2A3154));
        return button;
    }

    private static SKBitmap ArrowUp() => Draw(64, 64, (canvas, paint) =>
    {
        using SKPath path = SKPath.ParseSvgPathData("M32 4L54 56 32 44 10 56z");
        paint.Color = Of(0xFFD777);
        // The fill has to come first, because the same paint is then turned into a dark stroke.
        // That stroke is 4 wide and lies half outside the path, so the tip at y 4 reaches up to y
        // 2 and still fits the picture.
        canvas.DrawPath(path, paint);
        (paint.IsStroke, paint.StrokeWidth, paint.StrokeJoin, paint.Color) = (true, 4, SKStrokeJoin.Round, Of(0x2E2414));
        canvas.DrawPath(path, paint);
    });
}
