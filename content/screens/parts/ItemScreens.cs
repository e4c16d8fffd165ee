/*
 * Lists the small screens around items (cells in three sizes, empty places, marks, a money counter
 * and red dots) and paints the pictures for them. Cell makes the filled cells, which differ only
 * in name and size. Frame makes one picture per quality from a name and a colour.
 */
using SkiaSharp;
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>Items in their cells, money, and dots for news.</summary>
public static class ItemScreens
{
    public static IEnumerable<ScreenFile> All =>
    [
        Cell("ui_com_itemnewwidget_l", LargeCell), Cell("ui_com_equipnewwidget_l", LargeCell),
        Cell("ui_com_itemnewwidget", MiddleCell),
        Cell("ui_com_itemnewwidget_s", SmallCell),
        new("ui_com_itemnullnewwidget_l", Group("ItemPlace", Group("Place", Group("Room").Is("Item")).Box().Is("Place"))
            .Sized(LargeCell, LargeCell)),
        new("ui_com_itemnullnewwidget_s", Group("ItemPlace", Group("ItemRoot_RTransform")).Sized(SmallCell, SmallCell)),
        new("ui_com_itemnewstatewidget_l", Group("ItemState", Group("Marks",
            Image("item_shade", "Disabled").Is("Disabled").Off(),
            Image("sign_lock", "Lock").Is("Locked").Exactly(new(0.04f, 0.04f), new(0.36f, 0.36f), new(0.5f), default, default)
                .Off())
            .Box().Is("Marks"))),
        new("ui_com_topcoinitemwidget", Counter("1.2M")),
        new("ui_com_reddotwidget", Image("badge", "RedDot")),
        new("ui_com_reddot_numwidget", Group("RedDotNumber",
            Image("badge", "Ground"), Text("3", 20, White, Spot.Center, bold: true).Is("Count"))),
    ];

    /// <summary>
    /// The painters run only when a picture is called for. The quality strings become the ends of
    /// the picture names, so "01_ash" is found as common_icon_item_01_ash.
    /// </summary>
    public static IEnumerable<ScreenPicture> Pictures =>
    [
        Frame("01_ash", 0xAEB4C6), Frame("02_green", 0x71D46C), Frame("03_blue", 0x58A6F5), Frame("04_purple", 0xC07BFF),
        Frame("05_yellow", 0xFFC24A), Frame("06_red", 0xFF6161),
        new("item_shade", () => Painter.Round(64, 64, 10, 0x080B18, 0x080B18, 0.62f, 0, 0), 18),
        new("item_chosen", () => Painter.Draw(64, 64, (canvas, paint) =>
        {
            (paint.IsStroke, paint.StrokeWidth, paint.Color) = (true, 5, Painter.Of(Painter.Edge));
            // Half of the 5 wide stroke falls outside the rectangle, so it runs from 0.5 to 63.5
            // and is not cut off at 64.
            canvas.DrawRoundRect(new SKRoundRect(new SKRect(3, 3, 61, 61), 16), paint);
        }), 22),
        new("coin", () => Painter.Sign("coin", 96, 0xF7BF45)),
        new("level", () => Painter.Round(48, 32, 12, 0x131A35, Painter.Ink, 0.95f, Painter.Edge, 0.7f), 14),
    ];

    /// <summary>
    /// The size goes both to ItemCell and to the group around it, which keeps the cell and its
    /// outer bounds alike.
    /// </summary>
    private static ScreenFile Cell(string name, float size) =>
        new(name, Group("Item", ItemCell(size).Fill().Is("Thing")).Sized(size, size));

    /// <summary>An item's quality: the edge around it, and a faint light behind it.</summary>
    private static ScreenPicture Frame(string quality, uint color) =>
        new("common_icon_item_" + quality, () => Painter.Draw(128, 128, (canvas, paint) =>
    {
        // The inset of 2 is half the edge's stroke of 4, so the edge ends exactly at 0 and 128.
        var face = new SKRoundRect(new SKRect(2, 2, 126, 126), 18);
        // The face's rounded corners lie about 80 from the middle, so a radius of 84 lets the
        // light fade across the whole face.
        paint.Shader = SKShader.CreateRadialGradient(new(64, 64), 84, [Painter.Of(color, 0.75f), Painter.Of(Painter.Ink, 0.95f)],
            SKShaderTileMode.Clamp);
        canvas.DrawRoundRect(face, paint);
        // The same paint now draws the edge, with a new shader and as a stroke; it comes second so
        // that it lies over the face.
        paint.Shader = Painter.Downward(0, 128, Painter.Of(0xFFFFFF), Painter.Of(color));
        (paint.IsStroke, paint.StrokeWidth) = (true, 4);
        canvas.DrawRoundRect(face, paint);
    }));
}
