using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace OrrinKRAE.Engine;

/// <summary>Draws letters when they are first needed, each at the very size in pixels at which it appears.</summary>
public sealed class GlyphCache
{
    private const int MostPages = 3;
    private const float Slant = -0.2f;

    private readonly Atlas _atlas = new();
    private readonly Dictionary<(SKTypeface Face, ushort Number, int Size, int Shift, GlyphStyle Style), Glyph> _glyphs = [];

    /// <param name="size">In quarters of a pixel.</param>
    /// <param name="shift">How far the pen stands right of a whole pixel, in quarters: letters stay sharp and evenly
    /// spaced.</param>
    public Glyph Get(SKTypeface face, ushort number, int size, int shift, GlyphStyle style)
    {
        var key = (face, number, size, shift, style);
        if (!_glyphs.TryGetValue(key, out Glyph glyph))
            _glyphs[key] = glyph = Make(face, number, size / 4f, shift / 4f, style);
        return glyph;
    }

    /// <summary>Called between frames: every new window size brings new letters, and the old ones must go some day.</summary>
    internal void Tidy()
    {
        if (_atlas.PageCount <= MostPages)
            return;
        _glyphs.Clear();
        _atlas.Clear();
    }

    private Glyph Make(SKTypeface face, ushort number, float size, float shift, GlyphStyle style)
    {
        using var font = new SKFont(face, size)
        {
            Edging = SKFontEdging.Antialias,
            Hinting = SKFontHinting.None,
            Subpixel = true,
            SkewX = style.HasFlag(GlyphStyle.Italic) ? Slant : 0,
        };
        font.MeasureText([number], out SKRect box);
        if (box.IsEmpty)
            return default;
        using SKPath? path = font.GetGlyphPath(number);
        float rim = style.HasFlag(GlyphStyle.Outlined) ? MathF.Max(1.2f, size * 0.085f) : 0;
        // An emoji is a picture and has none.
        if (rim > 0 && path is null)
            return default;
        box.Inflate(rim + 1, rim + 1);
        int left = (int)MathF.Floor(box.Left), top = (int)MathF.Floor(box.Top);
        int width = (int)MathF.Ceiling(box.Right) - left, height = (int)MathF.Ceiling(box.Bottom) - top;
        if (width > Atlas.Largest || height > Atlas.Largest)
            return default;

        using var picture = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(picture))
        using (var paint = new SKPaint { IsAntialias = true, Color = SKColors.White })
        {
            canvas.Clear(SKColors.Transparent);
            canvas.Translate(shift - left, -top);
            if (rim > 0)
            {
                paint.Style = SKPaintStyle.Stroke;
                paint.StrokeJoin = SKStrokeJoin.Round;
                paint.StrokeWidth = rim * 2;
                paint.Color = new SKColor(12, 10, 18, 225);
            }
            if (path is null)
            {
                ReadOnlySpan<byte> text = MemoryMarshal.AsBytes<ushort>([number]);
                using SKTextBlob? emoji = SKTextBlob.Create(text, SKTextEncoding.GlyphId, font);
                canvas.DrawText(emoji, 0, 0, paint);
            }
            else
            {
                canvas.DrawPath(path, paint);
            }
        }
        var (texture, x, y) = _atlas.Add(width, height, picture.GetPixelSpan());
        return new Glyph(texture, new Vector4(x, y, x + width, y + height) / Atlas.PageSize,
            new Vector2(left, -(top + height)), new Vector2(width, height), path is null);
    }
}
