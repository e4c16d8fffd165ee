/*
 * Draws a list of pictures into a grid on a single page, with the file name under each, and
 * returns the page as PNG bytes. The pictures are made in parallel, then placed one after another
 * and disposed.
 */
using SkiaSharp;

namespace OrrinKRAE.Content;

/// <summary>All pictures on one page, to look at them together.</summary>
public static class PictureSheet
{
    private const int Cell = 120, Columns = 14;

    public static byte[] Draw(IReadOnlyList<(string File, Func<SKBitmap> Make)> pictures)
    {
        // Rounds the rows up: 15 pictures give (15 + 13) / 14 = 2 rows.
        using var page = new SKBitmap(Columns * Cell, (pictures.Count + Columns - 1) / Columns * Cell);
        using var canvas = new SKCanvas(page);
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        using var font = Painter.Letters(10);
        canvas.Clear(new SKColor(0x35, 0x40, 0x5C));
        // AsOrdered keeps made[i] in step with pictures[i], whose name is written below it. The
        // Make delegates run at the same time, so they must not change shared state unguarded.
        SKBitmap[] made = [.. pictures.AsParallel().AsOrdered().Select(picture => picture.Make())];
        for (int i = 0; i < made.Length; i++)
        {
            // Fits the longer side to 96: a picture of 360 by 480 gets 0.2 and becomes 72 by 96,
            // and smaller ones are enlarged.
            float x = i % Columns * Cell, y = i / Columns * Cell, scale = MathF.Min(96f / made[i].Width, 96f / made[i].Height);
            using (SKImage image = SKImage.FromBitmap(made[i]))
                canvas.DrawImage(image, SKRect.Create(x + 12, y + 4, made[i].Width * scale, made[i].Height * scale),
                    new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            canvas.DrawText(Path.GetFileName(pictures[i].File), x + 4, y + Cell - 6, SKTextAlign.Left, font, paint);
            made[i].Dispose();
        }
        return page.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }
}
