/*
 * Paints three landscapes, each from the back to the front, since what comes later covers what is
 * there. Every one starts with Sky, lays Fields over the lower part, sets things on it with Put
 * and ends with DarkenEdges. One canvas and one paint pass through all the steps, so a helper that
 * gives the paint a shader must take it away again. All pairs each painter with the name of its
 * place.
 */
using SkiaSharp;
using static OrrinKRAE.Content.Painter;
using static OrrinKRAE.Content.Scenery;

namespace OrrinKRAE.Content;

/// <summary>What one sees on the way to a place: how it looks there.</summary>
public static class PlacePictures
{
    /// <summary>
    /// Height at which the sky's gradient ends and the fields begin; whatever stands behind the
    /// fields is cut off here.
    /// </summary>
    private const int Ground = 760;

    /// <summary>Each bears the name of its place's files. The harbour's is also behind the front door.</summary>
    public static IEnumerable<ScreenPicture> All =>
    [
        new("place_clover_meadow", Meadow, Large: true), new("place_whisper_wood", Wood, Large: true),
        new("place_lamplight_cellar", Cellar, Large: true),
    ];

    private static SKBitmap Meadow() => Draw(Width, Height, (canvas, paint) =>
    {
        Sky(canvas, paint, 0x6FA9DE, 0xBFDDF0, 0xFFE9C4);
        // The fixed seed gives the same meadow at each drawing. Clouds and flowers draw from one
        // sequence, so another cloud, or another call before the flowers, moves all the flowers
        // too.
        var random = new Random(4);
        for (int i = 0; i < 8; i++)
            Cloud(canvas, paint, random.Next(-100, Width), random.Next(300, 470), 0.8f + random.NextSingle(), random);
        Hills(canvas, paint, Ground, 190, 0.0029f, 2.2f, Of(0x8FC3B0));
        Hills(canvas, paint, Ground + 40, 150, 0.0041f, 0.4f, Of(0x9CCB6A));
        Fields(canvas, paint, 0x8CC25A, 0x4E8A45);
        // The foot goes from 800 to 1090 while the size grows from 50 by 30 to 79 by 59, so nearer
        // flowers are larger and cover those behind.
        for (int i = 0; i < 30; i++)
            Stand(canvas, "flowers", random.Next(0, Width), 800 + i * 10, 50 + i, 30 + i, i * 50);
        Put(canvas, 1, ("oak", 200, 825, 480), ("beehives", 560, 850, 150), ("haybale", 1010, 830, 130),
            ("blossom", 1140, 810, 360), ("sunflowers", 1480, 900, 200), ("scarecrow", 1710, 860, 210),
            ("lupins", 420, 980, 150), ("poppies", 800, 1010, 160), ("lupins", 1240, 1020, 150));
        DarkenEdges(canvas, paint);
    });

    private static SKBitmap Wood() => Draw(Width, Height, (canvas, paint) =>
    {
        Sky(canvas, paint, 0x23365E, 0x44688A, 0xC9B59A);
        Hills(canvas, paint, Ground, 210, 0.0033f, 1, Of(0x4C7488));
        // Every third tree, from the second on, is a birch. The remainder makes the feet uneven:
        // 770, 807, 794, 781 and so on. All are below Ground, so the fields painted next hide
        // them.
        for (int i = 0; i < 15; i++)
            Stand(canvas, i % 3 == 1 ? "birch" : "pine", i * 140 - 60, 770 + i * 37 % 50, 250, 440, i * 40, 0.6f);
        Fields(canvas, paint, 0x467A5C, 0x1C3A44);
        Put(canvas, 0.85f, ("pine", -40, 930, 640), ("treehouse", 1380, 900, 520), ("runestone", 760, 860, 170),
            ("fallentree", 980, 950, 280), ("glowshroom", 480, 950, 150), ("bigshroom", 640, 1010, 190),
            ("glowshroom", 1290, 1010, 130),
            ("bush", 1470, 905, 130), ("bush", 1650, 905, 140), ("bush", 1545, 935, 140));
        // The first three glows belong to things placed above: the glowshroom at 480 is 150 wide,
        // so its middle is 555, and the treehouse has its middle at 1380 + 260 = 1640. Move a
        // thing and its glow must move too.
        foreach (var (x, y, size) in new[] { (555, 880, 130), (1355, 950, 110), (1640, 640, 200), (900, 560, 40), (1120, 640, 34),
            (420, 660, 36) })
            Glow(canvas, paint, x, y, size);
        DarkenEdges(canvas, paint);
    });

    private static SKBitmap Cellar() => Draw(Width, Height, (canvas, paint) =>
    {
        Sky(canvas, paint, 0x1A1730, 0x3A3050, 0x6A4F5A);
        for (int i = 0; i < 7; i++)
        {
            // Pieces 400 wide at steps of 360 overlap by 40. The lower, brighter row is shifted by
            // 150, so the seams don't line up.
            Stand(canvas, "cellarwall", i * 360 - 240, 440, 400, 420, 0, 0.45f);
            Stand(canvas, "cellarwall", i * 360 - 90, 780, 400, 420, 0, 0.7f);
        }
        Fields(canvas, paint, 0x6A5560, 0x2A2238);
        Put(canvas, 0.8f, ("cask", 120, 860, 260), ("cask", 340, 890, 240), ("books", 760, 830, 300),
            ("crate", 1140, 880, 140), ("barrel", 1300, 900, 130), ("cask", 1560, 880, 280));
        foreach (int x in new[] { 640, 1160, 1500 })
        {
            Stand(canvas, "lantern", x, 700, 90, 120, 0, 1);
            // The middle of the lantern: half its width of 90 to the right, half its height of 120
            // above its foot at 700.
            Glow(canvas, paint, x + 45, 640, 240);
        }
        DarkenEdges(canvas, paint);
    });

    private static void Put(SKCanvas canvas, float light, params (string Kind, int X, int Foot, int Size)[] things)
    {
        foreach (var (kind, x, foot, size) in things)
            Stand(canvas, kind, x, foot, size, size, 12, light, shadow: true);
    }

    private static void Sky(SKCanvas canvas, SKPaint paint, uint high, uint middle, uint low)
    {
        // Without positions the three colours are spread evenly, so the middle one is at 380.
        // Clamp carries the lowest colour on below Ground.
        paint.Shader = SKShader.CreateLinearGradient(new(0, 0), new(0, Ground), [Of(high), Of(middle), Of(low)], null,
            SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, Width, Height, paint);
        // A shader left in the paint would take the place of the plain colours set after it.
        paint.Shader = null;
    }

    private static void Fields(SKCanvas canvas, SKPaint paint, uint far, uint near)
    {
        paint.Shader = Downward(Ground, Height, Of(far), Of(near));
        canvas.DrawRect(0, Ground, Width, Height - Ground, paint);
        paint.Shader = null;
    }
}
