using SkiaSharp;

namespace OrrinKRAE.Content;

/// <summary>Draws the pictures of screens in one hand: rounded faces, discs, buttons, signs.</summary>
public static class Painter
{
    /// <summary>The colours of panels, of the cards on them and of their edges.</summary>
    public const uint Ink = 0x1B2340, Card = 0x263159, Edge = 0xF2C75C;

    public static SKColor Of(uint color, float alpha = 1) => new SKColor(color | 0xFF000000).WithAlpha((byte)(alpha * 255));

    public static SKColor Mix(SKColor a, SKColor b, float way) => new((byte)(a.Red + (b.Red - a.Red) * way),
        (byte)(a.Green + (b.Green - a.Green) * way), (byte)(a.Blue + (b.Blue - a.Blue) * way));

    public static SKBitmap Draw(int width, int height, Action<SKCanvas, SKPaint> draw)
    {
        var picture = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(picture);
        using var paint = new SKPaint { IsAntialias = true };
        canvas.Clear(SKColors.Transparent);
        draw(canvas, paint);
        return picture;
    }

    /// <summary>A face with a sign in its middle.</summary>
    public static SKBitmap Marked(SKBitmap face, SKBitmap mark)
    {
        using var canvas = new SKCanvas(face);
        using (mark)
            canvas.DrawBitmap(mark, (face.Width - mark.Width) / 2, (face.Height - mark.Height) / 2, SKSamplingOptions.Default);
        return face;
    }

    /// <summary>A rounded face from one colour above to another below, with an edge and perhaps a shadow around it.</summary>
    public static SKBitmap Round(int width, int height, float radius, uint top, uint bottom, float alpha, uint edge,
        float edgeAlpha, float shadow = 0) => Draw(width, height, (canvas, paint) =>
    {
        var face = new SKRoundRect(new SKRect(shadow + 1, shadow + 1, width - shadow - 1, height - shadow - 1), radius);
        if (shadow > 0)
        {
            paint.Color = Of(0x05070F, 0.5f);
            paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, shadow / 2.6f);
            canvas.Save();
            canvas.ClipRoundRect(face, SKClipOperation.Difference, antialias: true);
            canvas.Translate(0, 4);
            canvas.DrawRoundRect(face, paint);
            canvas.Restore();
            paint.MaskFilter = null;
            paint.Color = SKColors.White;
        }
        paint.Shader = Downward(shadow, height - shadow, Of(top, alpha), Of(bottom, alpha));
        canvas.DrawRoundRect(face, paint);
        paint.Shader = null;
        (paint.IsStroke, paint.StrokeWidth, paint.Color) = (true, 2, Of(edge, edgeAlpha));
        canvas.DrawRoundRect(face, paint);
    });

    /// <summary>The face of a button, with light along its upper edge.</summary>
    public static SKBitmap Glossy(uint top, uint bottom) => Draw(72, 72, (canvas, paint) =>
    {
        paint.Color = Of(0x05070F, 0.45f);
        paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 2);
        canvas.DrawRoundRect(new SKRoundRect(new SKRect(3, 5, 69, 70), 18), paint);
        paint.MaskFilter = null;
        var face = new SKRoundRect(new SKRect(2, 2, 70, 68), 18);
        paint.Color = SKColors.White;
        paint.Shader = Downward(2, 68, Of(top), Of(bottom));
        canvas.DrawRoundRect(face, paint);
        paint.Shader = Downward(2, 36, Of(0xFFFFFF, 0.7f), Of(0xFFFFFF, 0.05f));
        (paint.IsStroke, paint.StrokeWidth) = (true, 2);
        canvas.DrawRoundRect(new SKRoundRect(new SKRect(3, 3, 69, 67), 17), paint);
    });

    public static SKBitmap Disc(int size, uint top, uint bottom, float alpha, uint edge, float edgeAlpha) =>
        Draw(size, size, (canvas, paint) =>
    {
        float width = edgeAlpha > 0 ? MathF.Max(2, size / 40f) : 0, radius = size / 2f - width / 2 - 0.5f;
        paint.Shader = Downward(0, size, Of(top, alpha), Of(bottom, alpha));
        canvas.DrawCircle(size / 2f, size / 2f, radius, paint);
        if (width == 0)
            return;
        paint.Shader = null;
        (paint.IsStroke, paint.StrokeWidth, paint.Color) = (true, width, Of(edge, edgeAlpha));
        canvas.DrawCircle(size / 2f, size / 2f, radius, paint);
    });

    /// <summary>A sign by itself, without a tile.</summary>
    public static SKBitmap Sign(string sign, int size, uint color, bool mirrored = false) =>
        Draw(size, size, (canvas, _) =>
    {
        if (mirrored)
            canvas.Scale(-1, 1, size / 2f, 0);
        var into = new SKRect(size * 0.08f, size * 0.06f, size * 0.92f, size * 0.9f);
        Symbols.Sign(canvas, sign, into, SKColors.White, Of(color), Of(0x2A3154));
    });

    /// <summary>
    /// A sign that only one subject needs, told as an outline in a square of 64; after a bar the lines that are cut out of it.
    /// </summary>
    public static SKBitmap Outline(string shape, int size, uint color) => Draw(size, size, (canvas, _) =>
        Symbols.Outline(canvas, shape, 64, new SKRect(size * 0.08f, size * 0.06f, size * 0.92f, size * 0.9f), Of(0xFFFFFF),
            Of(color), Of(0x2A3154)));

    /// <summary>For the names on pages that only we look at.</summary>
    public static SKFont Letters(float size) => new(SKTypeface.FromFamilyName("Quicksand Medium"), size);

    public static SKShader Downward(float from, float to, SKColor top, SKColor bottom) =>
        SKShader.CreateLinearGradient(new(0, from), new(0, to), [top, bottom], SKShaderTileMode.Clamp);
}
