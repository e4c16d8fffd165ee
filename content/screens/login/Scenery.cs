/*
 * Paints the harbour and renders the two new characters. Harbour works from back to front on one
 * canvas: sky, sun, clouds, hills, water, balloon, boat, quay, houses, and last the darkened
 * edges. One paint is handed from step to step, so a colour, shader or stroke left on it reaches
 * the next step unless that one sets its own. One random source with a fixed seed serves the
 * stars, clouds and waves, so the order of its calls is part of the picture. Stand brings in
 * rendered models with a paint of its own.
 */
using SkiaSharp;
using static OrrinKRAE.Content.Painter;

namespace OrrinKRAE.Content;

/// <summary>The picture behind the front door: the harbour in the last light, and who may step out of the boat.</summary>
public static class Scenery
{
    public const int Width = 1980, Height = 1080;

    /// <summary>
    /// The height of the horizon: the sky is painted down to it and the water from it, and together
    /// they cover the whole picture.
    /// </summary>
    private const int Sea = 600;

    public static IEnumerable<ScreenPicture> Pictures =>
    [
        new("place_pebble_harbour", Harbour, Large: true),
        new("novice_male", () => Novice(woman: false), Large: true),
        new("novice_female", () => Novice(woman: true), Large: true),
    ];

    /// <summary>A new character from head to foot, with the hair that is offered first: the last one of the list.</summary>
    private static SKBitmap Novice(bool woman)
    {
        // The order of Wardrobe.Hairs decides the style here. Last throws if the list has no hair
        // for this sex.
        var (_, style, _, color) = Wardrobe.Hairs.Last(hair => hair.Woman == woman);
        return ModelSheet.Render(Catalog.Dressed(Wardrobe.Bodies["body_novice"], woman, style, color), 300, 420,
            woman ? -14 : 14);
    }

    private static SKBitmap Harbour()
    {
        // Returned to the caller, so it is not in a using, unlike the canvas and the paint.
        var picture = new SKBitmap(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        using var canvas = new SKCanvas(picture);
        using var paint = new SKPaint { IsAntialias = true };
        // The same seed repeats the same sequence. One more or one fewer call shifts whatever is
        // drawn at random after it.
        var random = new Random(7);
        float Next(float from, float to) => from + (to - from) * random.NextSingle();

        paint.Shader = SKShader.CreateLinearGradient(new(0, 0), new(0, Sea),
            [Of(0x2C3A78), Of(0x6C6BB4), Of(0xE79C9A), Of(0xFFD9A0)], [0, 0.42f, 0.8f, 1], SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, Width, Sea, paint);
        // The last colour has alpha 0, so the clamped area beyond the radius of 620 stays as it
        // was.
        paint.Shader = SKShader.CreateRadialGradient(new(1180, Sea - 60), 620,
            [new(0xFF, 0xF0, 0xC0, 210), new(0xFF, 0xD0, 0x90, 70), new(0xFF, 0xC0, 0x90, 0)], [0, 0.35f, 1],
            SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, Width, Sea, paint);
        // While a shader is set, the paint takes only the alpha from Color, so the stars would
        // come out in the gradient's colours.
        paint.Shader = null;
        for (int i = 0; i < 70; i++)
        {
            paint.Color = new SKColor(0xFF, 0xF6, 0xE0, (byte)Next(40, 170));
            canvas.DrawCircle(Next(0, Width), Next(0, 260), Next(0.6f, 1.9f), paint);
        }
        // The disc reaches down to 540 + 62 = 602, two pixels under the horizon; the water painted
        // later covers them.
        paint.Color = new SKColor(0xFF, 0xF4, 0xD2);
        canvas.DrawCircle(1180, Sea - 60, 62, paint);
        for (int i = 0; i < 9; i++)
            Cloud(canvas, paint, Next(-100, Width), Next(130, 470), Next(0.7f, 1.7f), random);
        // The higher and farther ridge comes first, so that the lower one overlaps it.
        Hills(canvas, paint, Sea, 120, 0.0031f, 4.1f, new SKColor(0xA9, 0x86, 0xB8));
        Hills(canvas, paint, Sea, 74, 0.0052f, 1.2f, new SKColor(0x7E, 0x6F, 0xA8));

        paint.Color = SKColors.White;
        paint.Shader = SKShader.CreateLinearGradient(new(0, Sea), new(0, Height), [Of(0xF2B597), Of(0x7F7FBF), Of(0x31437F)],
            [0, 0.3f, 1], SKShaderTileMode.Clamp);
        canvas.DrawRect(0, Sea, Width, Height - Sea, paint);
        paint.Shader = null;
        // The power of 1.5 crowds the strokes toward the horizon: a random 0.25 becomes 0.125,
        // which puts y at 660 and near at 0.125.
        for (int i = 0; i < 420; i++)
        {
            // The sun's road on the water, and small waves beside it.
            float y = Sea + MathF.Pow(random.NextSingle(), 1.5f) * (Height - Sea), near = (y - Sea) / (Height - Sea);
            bool road = i % 2 == 0;
            // Strokes on the road keep within 40 pixels of the sun's x at the horizon and 230 at
            // the bottom, and they grow longer as they come nearer.
            float x = road ? 1180 + Next(-1, 1) * (40 + near * 190) : Next(0, Width),
                length = (12 + near * 90) * Next(0.5f, 1.2f);
            // Since near stays between 0 and 1, the alpha runs from 190 down to 70 and fits a
            // byte.
            paint.Color = road ? new SKColor(0xFF, 0xEB, 0xBC, (byte)(190 - near * 120)) : new SKColor(0xC8, 0xC6, 0xF0, 46);
            canvas.DrawRoundRect(x - length / 2, y, length, 1.5f + near * 4, 2, 2, paint);
        }

        Stand(canvas, "balloon", 1325, 305, 120, 180, 12, 0.85f);
        // The boat's shadow on the water, so it has to come before the boat.
        paint.Color = new SKColor(0x25, 0x2B, 0x58, 120);
        canvas.DrawOval(1143, 669, 60, 9, paint);
        Stand(canvas, "boat", 1085, 697, 120, 110, 30);
        // After the boat and before the houses: the stone's edge reaches x 1106 at y 700 and
        // covers a strip of the boat's picture, which begins at 1085.
        Quay(canvas, paint);
        Stand(canvas, "house_b", 20, 730, 450, 440, 10);
        Stand(canvas, "house_a", 450, 738, 380, 380, 10);
        Stand(canvas, "lamp", 820, 668, 110, 300, 0);
        Stand(canvas, "barrel", 764, 805, 70, 76, 0);
        // The lamp's picture spans x 820 to 930 and begins at y 368, so the light sits on its
        // middle line, 35 below the top.
        Glow(canvas, paint, 875, 403, 170);
        DarkenEdges(canvas, paint);
        return picture;
    }

    /// <summary>
    /// Darker toward the edges, where texts and buttons stand; in a curve, as one would see where a straight step begins.
    /// </summary>
    public static void DarkenEdges(SKCanvas canvas, SKPaint paint)
    {
        // White for its full alpha, which would otherwise thin the gradient. The middle stays
        // clear for 0.3 of the radius, about 368 pixels. The lower corners lie at about 0.94 of
        // it, so they reach an alpha near 148, not 170. The area is Width by Height, whatever the
        // canvas measures.
        paint.Color = SKColors.White;
        paint.Shader = SKShader.CreateRadialGradient(new(Width / 2f, Height * 0.45f), Width * 0.62f,
            [.. new byte[] { 0, 14, 54, 112, 170 }.Select(dark => new SKColor(0x0A, 0x0E, 0x24, dark))],
            [0.3f, 0.48f, 0.66f, 0.84f, 1], SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, Width, Height, paint);
        paint.Shader = null;
    }

    private static void Quay(SKCanvas canvas, SKPaint paint)
    {
        const int End = 1450;
        using var outline = new SKPathBuilder();
        outline.MoveTo(0, 660);
        outline.LineTo(780, 660);
        outline.QuadTo(815, 628, 890, 626);
        outline.LineTo(1020, 626);
        outline.QuadTo(1085, 628, 1106, 700);
        outline.QuadTo(1122, 772, 1290, 778);
        outline.QuadTo(1400, 790, 1424, 870);
        outline.LineTo(End, Height);
        outline.LineTo(0, Height);
        outline.Close();
        using SKPath path = outline.Detach();
        // Harbour hands over the paint with the alpha of 120 from the boat's shadow; without this
        // line the quay would be see-through.
        paint.Color = SKColors.White;
        paint.Shader = SKShader.CreateLinearGradient(new(0, 660), new(0, Height), [Of(0xC9A58E), Of(0x77678F), Of(0x3E3F6B)],
            [0, 0.35f, 1], SKShaderTileMode.Clamp);
        canvas.DrawPath(path, paint);
        paint.Shader = null;
        // The clip keeps the joints on the stone, and Restore lifts it again for what follows.
        canvas.Save();
        canvas.ClipPath(path, antialias: true);
        (paint.IsStroke, paint.StrokeWidth, paint.Color) = (true, 3, new SKColor(0x3A, 0x34, 0x5E, 90));
        // The gaps between rows widen by 8 toward the viewer: y is 632, 645, 666, 695. The last
        // row falls at 1122, below the picture.
        for (int row = 0; row < 11; row++)
        {
            float y = 632 + row * row * 4 + row * 9, step = 44 + row * 15;
            canvas.DrawLine(0, y, End, y, paint);
            // Odd rows begin half a stone further in, as in laid brick: row 1 has a step of 59 and
            // starts at 29.5.
            for (float x = row % 2 * step / 2; x < End; x += step)
                canvas.DrawLine(x, y, x - 6, y + 16 + row * 7, paint);
        }
        // The paint is shared, and Glow after this needs it to fill.
        paint.IsStroke = false;
        canvas.Restore();
    }

    /// <summary>One of the world's own models, standing with its foot at a place.</summary>
    public static void Stand(SKCanvas canvas, string model, float x, float foot, int width, int height, float yaw,
        float light = 0.92f, bool shadow = false)
    {
        using SKBitmap view = ModelSheet.Render(new ModelDraft().Add(model, Props.Make(model)), width, height, yaw);
        if (shadow)
        {
            // Finds the lowest row with a visible pixel, since a model may end above the bottom of
            // its picture. With foot 700, height 100 and low 89 that row lies at y 689. A wholly
            // transparent picture makes Last throw.
            int low = Enumerable.Range(0, height).Last(y => Enumerable.Range(0, width).Any(i => view.GetPixel(i, y).Alpha > 0));
            using var dark = new SKPaint { Color = Of(0x101838, 0.4f), ImageFilter = SKImageFilter.CreateBlur(9, 4) };
            canvas.DrawOval(x + width * 0.55f, foot - height + low - width * 0.03f, width * 0.4f, width * 0.06f, dark);
        }
        using SKImage image = SKImage.FromBitmap(view);
        // Evening light: warmer and a little dimmer than by day.
        using var paint = new SKPaint
        {
            ColorFilter = SKColorFilter.CreateColorMatrix([light, 0, 0, 0, 0.02f, 0, light * 0.86f,
                0, 0, 0.01f, 0, 0, light * 0.9f, 0, 0.05f, 0, 0, 0, 1, 0])
        };
        // It is the bottom edge of the picture that lands on foot, and x is its left edge.
        canvas.DrawImage(image, x, foot - height, SKSamplingOptions.Default, paint);
    }

    /// <summary>
    /// The shader stays on the paint afterwards. In Harbour DarkenEdges comes next and sets its
    /// own.
    /// </summary>
    public static void Glow(SKCanvas canvas, SKPaint paint, float x, float y, float size)
    {
        paint.Color = SKColors.White;
        paint.Shader = SKShader.CreateRadialGradient(new(x, y), size,
            [new(0xFF, 0xE3, 0x9A, 200), new(0xFF, 0xC8, 0x70, 60), new(0xFF, 0xC0, 0x60, 0)], [0, 0.3f, 1],
            SKShaderTileMode.Clamp);
        canvas.DrawCircle(x, y, size, paint);
    }

    /// <summary>
    /// The two sines keep the ridge between the full height above foot and a tenth of it below: for
    /// 120 at 600, y runs from 480 to 612. What dips below is hidden only if something is painted
    /// over it later, as the water is.
    /// </summary>
    public static void Hills(SKCanvas canvas, SKPaint paint, float foot, float height, float wave, float start, SKColor color)
    {
        using var outline = new SKPathBuilder();
        outline.MoveTo(0, foot);
        for (int x = 0; x <= Width; x += 12)
            outline.LineTo(x, foot - height
                * (0.45f + 0.35f * MathF.Sin(x * wave + start) + 0.2f * MathF.Sin(x * wave * 2.7f + start * 3)));
        outline.LineTo(Width, foot);
        outline.Close();
        using SKPath path = outline.Detach();
        paint.Color = color;
        canvas.DrawPath(path, paint);
    }

    public static void Cloud(SKCanvas canvas, SKPaint paint, float x, float y, float size, Random random)
    {
        // The puffs are drawn opaque into a layer, which is then blurred and laid down as one at
        // alpha 105. Drawn singly at that alpha, they would show where they overlap.
        using var soft = new SKPaint
        {
            Color = new SKColor(0, 0, 0, 105), ImageFilter = SKImageFilter.CreateBlur(5 * size, 3 * size)
        };
        canvas.SaveLayer(soft);
        paint.Color = SKColors.White;
        paint.Shader = SKShader.CreateLinearGradient(new(0, y - 50 * size), new(0, y + 26 * size), [Of(0xFFEEE4), Of(0xD9A0C4)],
            SKShaderTileMode.Clamp);
        for (int i = 0; i < 9; i++)
        {
            // The middle puff keeps its full size and the outermost 0.48 of it, which rounds the
            // cloud off. x marks the first puff, and the rest follow to the right.
            float puff = (26 + random.NextSingle() * 34) * size * (1 - MathF.Abs(i - 4) * 0.13f);
            canvas.DrawOval(x + i * 34 * size, y - puff * 0.3f, puff * 1.3f, puff * 0.55f, paint);
        }
        paint.Shader = null;
        canvas.Restore();
    }
}
