/*
 * Draws the bitmaps that the activity screens ask for by name: notes, keys, prize cards, the
 * raffle table, song scenes and group banners. All pairs each name with a function, and the
 * drawing happens when that function is called. Key, Star, Card, Table and Scene paint from back
 * to front inside a Draw callback, with one paint for all their steps. Rays and Lights borrow that
 * paint and leave its shader null, while Stand puts a finished bitmap on the canvas and disposes
 * of it. Names and sizes have to agree with the screen classes that use them.
 */
using SkiaSharp;
using static OrrinKRAE.Content.Painter;

namespace OrrinKRAE.Content;

/// <summary>Notes, prizes and the pictures behind them.</summary>
public static class ActivityPictures
{
    /// <summary>
    /// The order sets the numbers in the picture names: index 0 becomes season_img_music_note_01,
    /// season_img_play_note01 and season_img_play_notehover01. A fifth entry would make a second
    /// season_img_play_note05, the name that All already gives to the "help" sign.
    /// </summary>
    private static readonly (string Sign, uint Color)[] Kinds =
        [("musicnotequarter", 0xFFD257), ("musicnoteeighth", 0x6FC3FF), ("musicnotehalf", 0x8FE08A),
            ("musicnotesixteenth", 0xFF9AB8)];

    /// <summary>
    /// Index plus one is both the digit on the key and the number in its name, so index 2 puts
    /// numeric3 on season_movement_img_note_03 and on its lit twin ending in _s. The 0 before the
    /// number is fixed text, so a tenth colour would be named 010.
    /// </summary>
    private static readonly uint[] Keys = [0xF0645A, 0xF5974A, 0xF7C948, 0x7CCB63, 0x4FB6E8, 0x6F86F0, 0xB57BE8];

    /// <summary>
    /// The list is built afresh on each read, but the drawing calls stay inside the lambdas.
    /// Pictures made from an array take their number from its order, so a colour put in the middle
    /// renumbers those after it.
    /// </summary>
    public static IEnumerable<ScreenPicture> All =>
    [
        .. Kinds.Select((kind, i) => new ScreenPicture($"season_img_music_note_0{i + 1}", () =>
            Sign(kind.Sign, 112, kind.Color))),
        .. Kinds.Select((kind, i) => new ScreenPicture($"season_img_play_note0{i + 1}", () => Sign(kind.Sign, 112, kind.Color))),
        new("season_img_play_note05", () => Sign("help", 112, 0x7C8BC0)),
        .. Kinds.Select((kind, i) => new ScreenPicture($"season_img_play_notehover0{i + 1}", () =>
            Key(kind.Sign, kind.Color, true))),
        .. Keys.Select((color, i) => new ScreenPicture($"season_movement_img_note_0{i + 1}", () =>
            Key($"numeric{i + 1}", color, false))),
        .. Keys.Select((color, i) => new ScreenPicture($"season_movement_img_note_0{i + 1}_s", () =>
            Key($"numeric{i + 1}", color, true))),
        new("lottery_icon_02", () => Star(224)),
        new("prize_card", () => Card(0x3A4A86), Large: true), new("prize_card_best", () => Card(0x8A5CD0), Large: true),
        new("raffle_table", Table, Large: true),
        new("song_boats", () => Scene(0x2C3A78, 0xE79C9A, "boat", "balloon", 130), Large: true),
        new("song_lamps", () => Scene(0x1F2C5E, 0x6C86C8, "lamp", "boat"), Large: true),
        new("song_wood", () => Scene(0x17383E, 0x74B08A, "pine", "mushrooms"), Large: true),
        new("song_feast", () => Scene(0x4A2C5E, 0xF2A36C, "kitchenstall", "lamp"), Large: true),
        .. new uint[] { 0x3E78D8, 0x4E9C5A, 0xC9743A, 0x8A5CC0 }.Select((color, i) =>
            new ScreenPicture($"group_card_{i + 1}", () => Round(1088, 112, 18, color, Ink, 0.9f, 0xFFFFFF, 0.25f), Large: true)),
    ];

    /// <summary>A round key with a sign on it, bright or asleep.</summary>
    private static SKBitmap Key(string sign, uint color, bool lit) => Draw(128, 128, (canvas, paint) =>
    {
        SKColor face = Of(color), night = Of(Ink);
        // The gradient runs from 4 to 124, the full height of the finished key: radius 58 plus
        // half of the ring's width of 4 makes 60 on either side of 64.
        paint.Shader = Downward(4, 124, lit ? Mix(face, SKColors.White, 0.25f) : Mix(face, night, 0.72f),
            lit ? Mix(face, night, 0.2f) : Mix(face, night, 0.84f));
        canvas.DrawCircle(64, 64, 58, paint);
        // A shader takes the place of the paint's colour, so it has to go before the ring is
        // stroked in a colour of its own.
        paint.Shader = null;
        (paint.IsStroke, paint.StrokeWidth, paint.Color) = (true, 4, lit ? Of(0xFFFFFF, 0.8f) : Of(color, 0.55f));
        canvas.DrawCircle(64, 64, 58, paint);
        Symbols.Sign(canvas, sign, new SKRect(26, 24, 102, 100), lit ? SKColors.White : Of(color, 0.9f),
            lit ? Of(0xF7F2E6) : Of(color, 0.7f), night);
    });

    /// <summary>What shines over a great prize.</summary>
    private static SKBitmap Star(int size) => Draw(size, size, (canvas, paint) =>
    {
        const uint Violet = 0xC79BFF;
        float middle = size / 2f;
        // The glow reaches alpha 0 at half the size, just where the circle ends, so no rim shows.
        paint.Shader = SKShader.CreateRadialGradient(new(middle, middle), middle, [Of(Violet, 0.85f), Of(Violet, 0)],
            SKShaderTileMode.Clamp);
        canvas.DrawCircle(middle, middle, middle, paint);
        // Negative amounts shrink the rectangle: at size 224 the inset is 26.88 on each side,
        // which leaves 170.24 for the star.
        Symbols.Sign(canvas, "starfourpoints", SKRect.Inflate(SKRect.Create(size, size), -size * 0.12f, -size * 0.12f),
            SKColors.White, Of(Violet), Of(Ink));
    });

    /// <summary>
    /// 240 by 304 is also the size of the award widget in RaffleScreens; change the two together to
    /// keep the card's proportions.
    /// </summary>
    private static SKBitmap Card(uint color) => Draw(240, 304, (canvas, paint) =>
    {
        // The inset of 2 leaves room for the border: half of its width of 4 lies outside this
        // shape and ends at the bitmap's edge.
        var face = new SKRoundRect(new SKRect(2, 2, 238, 302), 20);
        paint.Shader = SKShader.CreateRadialGradient(new(120, 130), 220, [Of(color), Of(Ink)], SKShaderTileMode.Clamp);
        canvas.DrawRoundRect(face, paint);
        canvas.Save();
        // The rays reach 320 from their centre, past the farthest corner at about 209, so the clip
        // has to hold them in. It is lifted again before the border, whose outer half it would cut
        // off.
        canvas.ClipRoundRect(face, antialias: true);
        Rays(canvas, paint, 120, 130, 320, 14, Of(0xFFFFFF, 0.1f));
        canvas.Restore();
        (paint.IsStroke, paint.StrokeWidth, paint.Color) = (true, 4, Of(Edge, 0.9f));
        canvas.DrawRoundRect(face, paint);
    });

    /// <summary>
    /// Draws a fan of triangles that fade to nothing at the distance far. The paint must still be
    /// set to fill, and it comes back without a shader, so the caller can go on with plain colours.
    /// </summary>
    private static void Rays(SKCanvas canvas, SKPaint paint, float x, float y, float far, int count, SKColor color)
    {
        paint.Shader = SKShader.CreateRadialGradient(new(x, y), far, [color, color.WithAlpha(0)], SKShaderTileMode.Clamp);
        for (int i = 0; i < count; i++)
        {
            // Each ray takes the first half of its share of the circle: with 14 rays a share is
            // about 25.7 degrees, so ray and gap are about 12.9 each.
            float from = MathF.Tau * i / count, to = from + MathF.PI / count;
            using var ray = new SKPathBuilder();
            ray.MoveTo(x, y);
            ray.LineTo(x + MathF.Cos(from) * far, y + MathF.Sin(from) * far);
            ray.LineTo(x + MathF.Cos(to) * far, y + MathF.Sin(to) * far);
            ray.Close();
            using SKPath path = ray.Detach();
            canvas.DrawPath(path, paint);
        }
        paint.Shader = null;
    }

    /// <summary>Lotte at her table, in the light of her lamps.</summary>
    private static SKBitmap Table() => Draw(1040, 640, (canvas, paint) =>
    {
        // This clip is not undone, so it rounds the corners of all that is drawn after it.
        canvas.ClipRoundRect(new SKRoundRect(new SKRect(0, 0, 1040, 640), 18), antialias: true);
        paint.Shader = Downward(0, 640, Of(0x2C2F6E), Of(0xC9705E));
        canvas.DrawRect(0, 0, 1040, 640, paint);
        Rays(canvas, paint, 560, 300, 900, 22, Of(0xFFE2A0, 0.16f));
        Lights(canvas, paint, 1040, 420, 40, 3);
        // The colour takes effect because Lights has cleared the shader. The oval is centred on
        // the bottom edge, so just its upper half shows, 90 high in the middle and about 66 at the
        // sides.
        paint.Color = Of(0x1B1F44, 0.75f);
        canvas.DrawOval(520, 640, 760, 90, paint);
        Stand(canvas, ModelSheet.Render(new ModelDraft().Add("kitchenstall", Props.Make("kitchenstall")), 620, 560, 12), 330, 40);
        Stand(canvas, ModelSheet.Render(Catalog.Dressed(People.Of(People.Lotte)), 330, 500, -14), 90, 130);
        using SKBitmap star = Star(190);
        // Stand disposes of the bitmap it is given and the using disposes of star, so Stand gets a
        // copy.
        Stand(canvas, star.Copy(), 800, 60);
    });

    /// <summary>A movement of the song: its time of day, and two things that it tells of.</summary>
    private static SKBitmap Scene(uint sky, uint low, string near, string far, int top = 228) => Draw(400, 480, (canvas, paint) =>
    {
        canvas.ClipRoundRect(new SKRoundRect(new SKRect(0, 0, 400, 480), 16), antialias: true);
        paint.Shader = Downward(0, 480, Of(sky), Of(low));
        canvas.DrawRect(0, 0, 400, 480, paint);
        paint.Shader = SKShader.CreateRadialGradient(new(280, 130), 150, [Of(0xFFF3CF, 0.9f), Of(0xFFF3CF, 0)],
            SKShaderTileMode.Clamp);
        canvas.DrawCircle(280, 130, 150, paint);
        // The sky colour doubles as the seed, so scenes with different skies get different lights.
        // The height of 300 keeps their centres above the ground, which begins at 320.
        Lights(canvas, paint, 400, 300, 16, (int)sky);
        paint.Shader = Downward(320, 480, Mix(Of(low), Of(Ink), 0.35f), Of(Ink));
        canvas.DrawOval(200, 470, 340, 150, paint);
        paint.Shader = null;
        // The far thing goes first so that the near one can overlap it. It stands at top, 228
        // unless told otherwise; the balloon of song_boats gets 130 and so hangs 98 higher.
        Stand(canvas, ModelSheet.Render(new ModelDraft().Add(far, Props.Make(far)), 150, 190, 20), 24, top);
        Stand(canvas, ModelSheet.Render(new ModelDraft().Add(near, Props.Make(near)), 250, 270, -20), 126, 186);
    });

    private static void Lights(SKCanvas canvas, SKPaint paint, float width, float height, int count, int seed)
    {
        // The seed fixes the sequence, so a picture keeps its lights when it is drawn again. Each
        // spot takes three numbers in the order x, y, size; taking one more or one fewer would
        // move the spots that follow.
        var random = new Random(seed);
        for (int i = 0; i < count; i++)
        {
            float x = random.NextSingle() * width, y = random.NextSingle() * height, size = 6 + random.NextSingle() * 20;
            paint.Shader = SKShader.CreateRadialGradient(new(x, y), size, [Of(0xFFE2A0, 0.5f), Of(0xFFC870, 0)],
                SKShaderTileMode.Clamp);
            canvas.DrawCircle(x, y, size, paint);
        }
        paint.Shader = null;
    }

    /// <summary>
    /// Puts the top left corner of the bitmap at x and y, then disposes of the bitmap. The caller
    /// gives it up, and must not hand over one that is used again.
    /// </summary>
    private static void Stand(SKCanvas canvas, SKBitmap figure, float x, float y)
    {
        using SKImage image = SKImage.FromBitmap(figure);
        canvas.DrawImage(image, x, y, SKSamplingOptions.Default);
        figure.Dispose();
    }
}
