/*
 * Paints story scenes, letters and map pieces into bitmaps. Wood and Feast go through Scene, which
 * lays down sky and ground and then runs their callback; Ruin and Lines go through Sketch, which
 * lays a sheet of paper or turns the whole drawing brown. Models get onto a canvas through Stand,
 * which renders a draft to a bitmap of its own and copies that over. Nothing sorts them by depth:
 * what is drawn later covers what came before, so the order of the calls decides what stands in
 * front.
 */
using SkiaSharp;
using static OrrinKRAE.Content.Painter;

namespace OrrinKRAE.Content;

/// <summary>The pictures of the story: scenes set up with the world's own models, paper, and small islands for the map.</summary>
public static class StoryPictures
{
    // A scene stands above the words that are written over its lower third.
    private const int Wide = 1600, High = 900, Ground = 640, Lift = 190;

    /// <summary>Dusk in the wood. Somebody has been waiting for a long time.</summary>
    public static SKBitmap Wood() => Scene([0x1E2A55, 0x4A5A8E, 0xC98F8A], [0x3E6A5A, 0x1C2F45], canvas =>
    {
        // Feet are given before Scene's shift of 190, so 660 ends on pixel row 470. The width is
        // three quarters of the height in whole numbers: 430 gives 322. The negative x of the last
        // pine lets it run out of the picture at the left.
        foreach (var (kind, x, foot, size) in new[] { ("pine", 60, 660, 430), ("tree", 330, 640, 380), ("pine", 1120, 650, 440),
            ("tree", 1340, 665, 420), ("pine", 1500, 690, 470), ("pine", -60, 730, 520) })
            Stand(canvas, Prop(kind), x - 80, foot, size * 3 / 4, size, 0.62f);
        // The light is centred on the creature, which fills 590 to 1010 across and 340 to 780
        // down. It comes after the trees, which it brightens, and before the creature, which it
        // would otherwise veil.
        Glow(canvas, 800, 560, 420);
        Stand(canvas, Catalog.Make("creature_grumblestump"), 590, 780, 420, 440, 0.9f);
        Stand(canvas, Prop("mushrooms"), 500, 800, 130, 110, 0.8f);
        Stand(canvas, Prop("bush"), 1040, 800, 190, 150, 0.7f);
    });

    /// <summary>The long table in the harbour, with the lamps lit.</summary>
    public static SKBitmap Feast() => Scene([0x25305F, 0x6C5F9E, 0xF0A987], [0xB88F73, 0x4B4468], canvas =>
    {
        Stand(canvas, Prop("house_b"), 20, 650, 380, 400, 0.8f);
        Stand(canvas, Prop("house_c"), 560, 640, 440, 430, 0.8f);
        Stand(canvas, Prop("house_a"), 1160, 650, 380, 380, 0.8f);
        foreach (int x in new[] { 380, 1000 })
        {
            Stand(canvas, Prop("lamp"), x, 700, 110, 300, 1);
            // The lamp is 110 wide, so x + 55 is its middle, and it reaches from 400 to 700, so
            // that 450 lies near its top.
            Glow(canvas, x + 55, 450, 190);
        }
        int i = 0;
        foreach (Person guest in new[] { People.Brindle, People.Marla, People.Fennel, People.Stump, People.Tobb, People.Pim,
            People.Wick }.Select(id => People.Of(id)))
        {
            // Seven guests get middles from 220 to 1390. An eighth would be at 1585, past the end
            // of the table at 1510.
            float middle = 220 + i++ * 195;
            if (guest.Clothes is null)
                Stand(canvas, Catalog.Make(guest.Model), middle - 90, 770, 230, 230, 1);
            else
            {
                // Both sizes shrink towards the foot at 760. At a scale of 0.5 a guest is 90 by
                // 125, so the picture begins at 635, still above the table's edge at 690.
                int wide = (int)(180 * guest.Scale), high = (int)(250 * guest.Scale);
                Stand(canvas, Catalog.Dressed(guest), middle - wide / 2f, 760, wide, high, 1);
            }
        }
        using var paint = new SKPaint { IsAntialias = true, Color = Of(0xF7EBD6) };
        // The table has to follow the guests: its top from 690 to 764 and the strip from 742 to
        // 782 hide their feet at 760 and 770.
        canvas.DrawRoundRect(90, 690, 1420, 74, 16, 16, paint);
        paint.Color = Of(0xC96A54);
        canvas.DrawRoundRect(90, 742, 1420, 40, 10, 10, paint);
        for (int x = 150; x < 1500; x += 132)
        {
            paint.Color = Of(0x8C6A4E);
            canvas.DrawOval(x, 712, 40, 11, paint);
            // 264 is twice the step of 132, so the two colours take turns: 150 leaves 150 and is
            // red, 282 leaves 18 and is yellow.
            paint.Color = Of(x % 264 < 132 ? 0xF2C75Cu : 0xE2604Fu);
            canvas.DrawOval(x, 706, 26, 9, paint);
        }
    });

    /// <summary>The ruin as somebody drew it who was being bitten.</summary>
    public static SKBitmap Ruin() => Sketch(inked: true, canvas =>
    {
        // Sketch does not shift the canvas as Scene does, so these feet are pixel rows of the
        // picture itself. The last entry stands in front of the others.
        foreach (var (kind, x, foot, size) in new[] { ("column", 60, 760, 640), ("postwall", 380, 720, 760),
            ("column", 980, 760, 640), ("firstletterbox", 640, 850, 420) })
            Stand(canvas, Prop(kind), x, foot, size, size, 1);
    });

    /// <summary>Three lines in three hands, a dragon, and its jam.</summary>
    public static SKBitmap Lines() => Sketch(inked: false, canvas =>
    {
        using var paint = new SKPaint
        {
            IsAntialias = true, IsStroke = true, StrokeWidth = 7, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round
        };
        for (int line = 0; line < 3; line++)
        {
            paint.Color = Of(new[] { 0x5A4632u, 0x2F4A6Au, 0xB8453Fu }[line]);
            using var curve = new SKPathBuilder();
            curve.MoveTo(190, 180 + line * 110);
            // Remainders make the wobble, so the writing comes out the same on each run. In the
            // first line at x = 190 the control point is 140 + 570 % 29 = 159 and the end point
            // 180 - 1330 % 13 = 176. The factor line + 3 gives each line its own hand, and each
            // ends 90 sooner than the one above.
            for (int x = 190; x < 900 - line * 90; x += 34)
                curve.QuadTo(x + 9, 140 + line * 110 + x * (line + 3) % 29, x + 34, 180 + line * 110 - x * 7 % 13);
            using SKPath written = curve.Detach();
            canvas.DrawPath(written, paint);
        }
        // A child's dragon: a round body, a neck, teeth, wings, and fire.
        paint.Color = Of(0x3E8F5C);
        using SKPath dragon = SKPath.ParseSvgPathData(
            "M760 640c-20-110 90-170 200-130 60 20 110 10 130-60 10-50 60-70 100-40l60 30-50 20 40 26-66 6"
                + "c-10 80-30 150-120 180-110 40-270 30-294-32z"
                + "M800 690v60M880 704v56M1000 700v56M1060 680v56M900 510l-60-130 110 70 30-100 50 150M1190 436v2"
                + "M760 640l-90 10 30-50");
        canvas.DrawPath(dragon, paint);
        paint.Color = Of(0xF0843A);
        using SKPath fire = SKPath.ParseSvgPathData("M1270 452c40-30 60 20 100-12M1270 470c50 0 60 40 120 12M1264 486c40 20 40 "
            + "50 96 44");
        canvas.DrawPath(fire, paint);
        // The strokes above need an outline paint, the blots a filled one. Jam changes only the
        // colour of this shared paint, so the switch must be made here.
        paint.IsStroke = false;
        foreach (var (x, y, size) in new[] { (470f, 680f, 70f), (1180f, 240f, 50f), (905f, 625f, 28f), (1402f, 730f, 36f) })
            Jam(canvas, paint, x, y, size);
    });

    /// <summary>A blot with a few drops around it. By its seeds it is strawberry.</summary>
    private static void Jam(SKCanvas canvas, SKPaint paint, float x, float y, float size)
    {
        // All measures are shares of the blot's size. For the red dots at size 70, the first lies
        // 24.5 from the middle with a radius of 52.5, the ninth 102.9 away with 10.5. Keep count
        // and shrinks in step: with 0.075 an eleventh dot would have no radius left.
        void Dots(uint color, int count, float near, float step, float large, float shrinks)
        {
            paint.Color = Of(color);
            for (int i = 0; i < count; i++)
            {
                // A turn of 2.4 radians, about 137 degrees, keeps neighbours in the row from lying
                // side by side. Adding x turns each blot differently without any random numbers.
                var (sin, cos) = MathF.SinCos(i * 2.4f + x);
                float far = size * (near + i * step), dot = size * (large - i * shrinks);
                canvas.DrawOval(x + cos * far, y + sin * far * 0.7f, dot, dot * 0.85f, paint);
            }
        }
        // Red first, then the lighter spots, then the seeds, since each layer has to lie on the
        // one before.
        Dots(0xE2476A, 9, 0.35f, 0.14f, 0.75f, 0.075f);
        Dots(0xF58AA2, 3, 0.3f, 0.1f, 0.2f, 0.05f);
        Dots(0xFFE08A, 8, 0.15f, 0.08f, 0.055f, 0);
    }

    public static SKBitmap Paper(uint light, uint dark) => Round(96, 96, 14, light, dark, 1, 0x5C4326, 0.55f);

    public static SKBitmap Seal() => Draw(200, 200, (canvas, paint) =>
    {
        paint.Color = Of(0xB8322C);
        // Centres 74 from the middle and a radius of 22 reach 96, just inside the half width of
        // 100. The centres are some 33 apart, less than a diameter, so the circles join into a
        // closed wavy rim.
        for (int i = 0; i < 14; i++)
            canvas.DrawCircle(100 + MathF.Cos(i * MathF.Tau / 14) * 74, 100 + MathF.Sin(i * MathF.Tau / 14) * 74, 22, paint);
        paint.Shader = Downward(20, 180, Of(0xE2604F), Of(0xA8322A));
        canvas.DrawCircle(100, 100, 80, paint);
        // While a shader is set it decides the colour, so the ring below would come out in the
        // gradient and not in its dark red.
        paint.Shader = null;
        (paint.IsStroke, paint.StrokeWidth, paint.Color) = (true, 5, Of(0x7E211C, 0.7f));
        canvas.DrawCircle(100, 100, 62, paint);
        Symbols.Sign(canvas, "lamp", new SKRect(64, 60, 136, 136), Of(0xF4A08E), Of(0xD9483A), Of(0x7E211C));
    });

    public static SKBitmap Envelope(uint color) => Draw(900, 600, (canvas, paint) =>
    {
        paint.Color = Of(color);
        canvas.DrawRoundRect(10, 10, 880, 580, 22, 22, paint);
        (paint.IsStroke, paint.StrokeWidth, paint.StrokeJoin, paint.Color) = (true, 5, SKStrokeJoin.Round, Of(0x7A5B3A, 0.55f));
        canvas.DrawRoundRect(10, 10, 880, 580, 22, 22, paint);
        using SKPath flap = SKPath.ParseSvgPathData("M16 24L450 340 884 24M16 578L340 262M884 578L560 262");
        canvas.DrawPath(flap, paint);
        using SKBitmap seal = Seal();
        using SKImage image = SKImage.FromBitmap(seal);
        // The seal shrinks from 200 to 160 pixels and is drawn last, around (450, 330), so that it
        // covers the tip of the flap at (450, 340).
        canvas.DrawImage(image, new SKRect(370, 250, 530, 410), SKSamplingOptions.Default);
    });

    /// <summary>A place as a small island: what one knows it by, on a round of its ground.</summary>
    public static SKBitmap City(int place) => Draw(360, 300, (canvas, paint) =>
    {
        (uint Ground, (string Kind, int X, int Foot, int Size)[] Things) = place switch
        {
            0 => (0xE8CF9Au, new[] { ("house_b", 60, 210, 120), ("house_a", 170, 200, 130), ("boat", 210, 262, 100),
                ("lamp", 140, 240, 80) }),
            1 => (0x8FCB55u, new[] { ("oldtree", 40, 215, 150), ("tent", 170, 225, 120), ("flowers", 130, 250, 60),
                ("flowers", 250, 245, 60) }),
            _ => (0x5E9E58u, new[] { ("pine", 50, 215, 130), ("pine", 120, 200, 140), ("tree", 200, 215, 130),
                ("column", 160, 250, 80) }),
        };
        // Inside this method Ground is the island's colour and hides the constant of that name.
        // Each oval is smaller and higher than the last; their lower edges at 292, 280 and 266
        // leave a pale and a sandy rim showing mostly in front.
        paint.Color = Of(0xFFFFFF, 0.35f);
        canvas.DrawOval(180, 226, 172, 66, paint);
        paint.Color = Of(0xD9B884);
        canvas.DrawOval(180, 222, 158, 58, paint);
        paint.Color = Of(Ground);
        canvas.DrawOval(180, 214, 150, 52, paint);
        // Place numbers other than 0 and 1 end up with the wooded island, as there is no check for
        // unknown ones.
        foreach (var (kind, x, foot, size) in Things)
            Stand(canvas, Prop(kind), x, foot, size, size, 1);
    });

    /// <summary>The sea around the country, with what old maps have in it.</summary>
    public static SKBitmap Sea() => Draw(1000, 900, (canvas, paint) =>
    {
        // The middle colour sits 405 pixels from the light spot. The far corner is about 1196
        // away, beyond the radius of 900, and keeps the darkest blue through Clamp.
        paint.Shader = SKShader.CreateRadialGradient(new(120, 90), 900, [Of(0x62B7D6), Of(0x3E86B8), Of(0x2A5A92)], [0, 0.45f, 1],
            SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, 1000, 900, paint);
        paint.Shader = null;
        // The fixed seed gives the same waves each time. Every wave takes four numbers in the
        // order x, y, opacity, length; one more call in between would move all the waves after it.
        var random = new Random(5);
        (paint.IsStroke, paint.StrokeWidth, paint.StrokeCap) = (true, 2, SKStrokeCap.Round);
        for (int i = 0; i < 420; i++)
        {
            float x = random.NextSingle() * 1000, y = random.NextSingle() * 900;
            paint.Color = Of(0xFFFFFF, 0.08f + random.NextSingle() * 0.14f);
            canvas.DrawLine(x, y, x + 6 + random.NextSingle() * 16, y, paint);
        }
    });

    /// <summary>
    /// Fills the frame and then hands the shifted canvas to the callback, which therefore sees rows
    /// 190 to 1090. The sky list may have any number of colours from two up, while just the first
    /// two of the ground are read.
    /// </summary>
    private static SKBitmap Scene(uint[] sky, uint[] ground, Action<SKCanvas> fill) => Draw(Wide, High, (canvas, paint) =>
    {
        canvas.Translate(0, -Lift);
        // Without positions the colours are spread evenly: three of them lie at rows 190, 415 and
        // 640.
        paint.Shader = SKShader.CreateLinearGradient(new(0, Lift), new(0, Ground), [.. sky.Select(color => Of(color))], null,
            SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, Wide, Ground, paint);
        // The ground starts 40 above the sky's lower end and covers it, so no gap can show. The
        // visible horizon is row 600, which is pixel row 410. The height includes Lift because the
        // shift would otherwise bare the bottom.
        paint.Shader = Downward(Ground - 40, High, Of(ground[0]), Of(ground[1]));
        canvas.DrawRect(0, Ground - 40, Wide, High + Lift, paint);
        fill(canvas);
    });

    /// <summary>In its own colours on a paper, or in brown ink on the page that it is put on.</summary>
    private static SKBitmap Sketch(bool inked, Action<SKCanvas> fill) => Draw(Wide, High, (canvas, paint) =>
    {
        // For ink nothing is painted behind the models, and the matrix mixes red, green and blue
        // into browns while keeping the opacity: black becomes 0.12, 0.06, 0.02 and white 1, 0.84,
        // 0.6.
        if (!inked)
            canvas.Clear(Of(0xF7EBD0));
        else
            paint.ColorFilter = SKColorFilter.CreateColorMatrix([0.34f, 0.34f, 0.2f, 0, 0.12f, 0.3f, 0.3f, 0.18f, 0, 0.06f, 0.22f,
                0.22f, 0.14f, 0, 0.02f, 0, 0, 0, 1, 0]);
        // The layer gathers all that the callback draws, and the filter works on it once, at
        // Restore. So it comes on top of the dimming that Stand gives each model.
        canvas.SaveLayer(paint);
        fill(canvas);
        canvas.Restore();
    });

    private static ModelDraft Prop(string kind) => new ModelDraft().Add(kind, Props.Make(kind));

    /// <summary>A model with its foot at a place, in more or less light.</summary>
    private static void Stand(SKCanvas canvas, ModelDraft model, float x, float foot, int width, int height, float light)
    {
        using SKBitmap view = ModelSheet.Render(model, width, height, 12);
        using SKImage image = SKImage.FromBitmap(view);
        // Less light also means cooler colours. At 0.62 red is multiplied by 0.62 and green by
        // about 0.58, while blue gets about 0.05 added; at 1 only green drops, to 0.94.
        using var paint = new SKPaint
        {
            ColorFilter = SKColorFilter.CreateColorMatrix(
                [light, 0, 0, 0, 0, 0, light * 0.94f, 0, 0, 0, 0, 0, light, 0, (1 - light) * 0.12f, 0, 0, 0, 1, 0])
        };
        // x is the left edge and foot the lower one: a height of 400 on foot 650 starts at row
        // 250.
        canvas.DrawImage(image, x, foot - height, SKSamplingOptions.Default, paint);
    }

    /// <summary>
    /// The opacity falls from 0.6 to nothing exactly at the circle's radius, so no edge shows. It
    /// tints only what is already on the canvas.
    /// </summary>
    private static void Glow(SKCanvas canvas, float x, float y, float size)
    {
        using var paint = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(new(x, y), size,
                [Of(0xFFE39A, 0.6f), Of(0xFFC870, 0.18f), Of(0xFFC060, 0)], [0, 0.4f, 1], SKShaderTileMode.Clamp)
        };
        canvas.DrawCircle(x, y, size, paint);
    }
}
