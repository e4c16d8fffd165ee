/*
 * Makes a stone arch, the flat surface that fills it and the picture seen there. Frame and Opening
 * share Half and Straight, so that the surface fits the stones, and Opening gives its corners the
 * places in a picture that they show. View paints such a picture for a scene from back to front
 * and returns it as JPEG bytes.
 */
using System.Numerics;
using SkiaSharp;

namespace OrrinKRAE.Content;

/// <summary>Ways to other places: an arch of stone in which one already sees where it leads.</summary>
public static class Gates
{
    private const int Width = 320, Height = 400;
    /// <summary>
    /// Half the inner width, and the height at which the round part begins; the opening is thus 2.5
    /// wide and 2.95 high.
    /// </summary>
    private const float Half = 1.25f, Straight = 1.7f;

    public static Surface Frame()
    {
        var frame = new Surface();
        Vector3 stone = Paints.Rgb(0xD2BFBC), other = Paints.Rgb(0xB3A0AE);
        foreach (float side in (ReadOnlySpan<float>)[-1, 1])
        {
            // Blocks 0.43 high stand 0.44 apart, which leaves a thin joint. Their inner faces
            // reach to 1.20 or less and so cover the edge of the opening at 1.25.
            for (int i = 0; i < 4; i++)
                frame.Add(Solids.Box(new(side * (Half + 0.22f), 0.22f + i * 0.44f, 0),
                    new(0.27f + 0.03f * (i % 2), 0.215f, 0.34f), Paints.Mix(stone, other, Noise.Spot(i, (int)side, 5))));
            frame.Add(Solids.Box(new(side * (Half + 0.22f), 0.06f, 0), new(0.42f, 0.16f, 0.46f), other));
        }
        const int Stones = 9;
        for (int i = 0; i < Stones; i++)
        {
            // The half step puts stone 4 of 0 to 8 at exactly 90 degrees; Stones must stay odd for
            // a keystone at the top.
            float turn = MathF.PI * (i + 0.5f) / Stones;
            var (sin, cos) = MathF.SinCos(turn);
            bool key = i == Stones / 2;
            // Turned about its own centre first and then moved, so that its first size points
            // outwards from the arch.
            frame.Add(Solids.Box(Vector3.Zero, new(key ? 0.31f : 0.28f, key ? 0.22f : 0.25f, key ? 0.38f : 0.34f),
                key ? Paints.Rgb(0xE8D9C8) : Paints.Mix(stone, other, Noise.Spot(i, 6))),
                Matrix4x4.CreateRotationZ(turn) * Matrix4x4.CreateTranslation(cos * (Half + 0.22f),
                    Straight + sin * (Half + 0.22f), 0));
        }
        // Leaves and flowers climb over it.
        for (int i = 0; i < 16; i++)
        {
            // Runs from 0.15 to a little over 2.1 radians, past the top at 1.57, so the far side
            // stays bare.
            float turn = 0.15f + i * 0.13f + Noise.Spot(i, 7) * 0.1f, far = Half + 0.42f;
            var (sin, cos) = MathF.SinCos(turn);
            frame.Add(Solids.Ellipsoid(new(cos * far, Straight + sin * far, 0.2f - 0.2f * Noise.Spot(i, 8)),
                new(0.22f, 0.17f, 0.22f), Paints.Mix(Paints.Rgb(0x5E9A48), Paints.Rgb(0xA8C85A), Noise.Spot(i, 9)), 6, 4));
            if (i % 3 == 0)
                frame.Add(Solids.Ellipsoid(new(cos * far, Straight + sin * far + 0.1f, 0.36f), new(0.09f),
                    Paints.Rgb(i % 2 == 0 ? 0xFF9DBBu : 0xFFF1DA), 6, 4));
        }
        return frame.Add(Solids.Box(new(0, 0.02f, 0.75f), new(Half + 0.3f, 0.08f, 0.5f), stone))
            .Add(Solids.Box(new(0, 0.1f, 0.35f), new(Half + 0.1f, 0.1f, 0.3f), other));
    }

    /// <summary>The view through the arch.</summary>
    public static Surface Opening()
    {
        var opening = new Surface();
        const int Parts = 14;
        void Corner(float x, float y)
        {
            opening.Corner(new Vector3(x, y, 0.02f), Vector3.UnitZ, Vector3.One);
            // Gives one entry for each corner, in the same order. x from 1.25 to -1.25 runs from 0
            // to 1, and the top at 2.95 gets 0.
            opening.Uvs.Add(new Vector2(0.5f - x / (2 * Half), 1 - y / (Straight + Half)));
        }
        Corner(0, Straight);
        Corner(Half, 0.1f);
        for (int i = 0; i <= Parts; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * i / Parts);
            Corner(cos * Half, Straight + sin * Half);
        }
        Corner(-Half, 0.1f);
        // A fan around corner 0: corner 1 is the lower one at Half, 2 to 16 are the arc and 17 is
        // the lower one at -Half. The triangle after the loop closes the bottom.
        for (int i = 1; i < Parts + 3; i++)
            opening.Indices.AddRange([0, i, i + 1]);
        opening.Indices.AddRange([0, Parts + 3, 1]);
        return opening;
    }

    public static byte[] View(long scene)
    {
        // A scene without a line here throws, so a gate to a new place needs its colours, thing
        // and size added.
        var (sky, low, hill, near, thing, size) = scene switch
        {
            Harbour.Entry => (0x5A6CB8u, 0xFFC79Au, 0x8F7FC0u, 0x5E8FD0u, "lighthouse", 300),
            Meadow.Entry => (0x6FA0D8u, 0xFFE3A6u, 0xB9C060u, 0x8FB04Au, "windmill", 250),
            Wood.Entry => (0x3E5F80u, 0xE0C98Au, 0x3F7A68u, 0x2F6350u, "treehouse", 270),
            Cellar.Entry => (0x3A2A4Cu, 0xB0683Cu, 0x6E4A5Cu, 0x8E6470u, "cask", 150),
            _ => throw new InvalidDataException($"Gates.View doesn't tell what one sees of the scene {scene} through a gate."),
        };
        using var picture = new SKBitmap(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        using var canvas = new SKCanvas(picture);
        using var paint = new SKPaint { IsAntialias = true };
        // The colours are written without alpha, and SKColor would take them as fully transparent.
        static SKColor Of(uint color) => new(color | 0xFF000000);
        paint.Shader = SKShader.CreateLinearGradient(new(0, 0), new(0, Height * 0.7f), [Of(sky), Of(low)],
            SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, Width, Height, paint);
        paint.Shader = SKShader.CreateRadialGradient(new(Width * 0.68f, Height * 0.5f), 150,
            [new(0xFF, 0xF4, 0xC8, 230), new(0xFF, 0xE0, 0xA0, 0)], SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, Width, Height, paint);
        // A shader takes the place of the colour, so it has to go before the hills are drawn.
        paint.Shader = null;
        paint.Color = Of(hill);
        canvas.DrawOval(Width * 0.2f, Height * 0.82f, 190, 110, paint);
        canvas.DrawOval(Width * 0.9f, Height * 0.86f, 170, 100, paint);
        // Drawn after the hills and before the near ground, whose top at 314 covers the foot of
        // the thing at 344.
        using (SKBitmap view = ModelSheet.Render(new ModelDraft().Add(thing, Props.Make(thing)), size, size, 20))
        using (SKImage image = SKImage.FromBitmap(view))
            canvas.DrawImage(image, (Width - size) / 2f - 14, Height * 0.86f - size, SKSamplingOptions.Default);
        paint.Color = Of(near);
        canvas.DrawOval(Width * 0.5f, Height * 1.06f, 290, 110, paint);
        // A way leads in.
        using var way = new SKPathBuilder();
        // Narrows from about 170 pixels at the lower edge to 19 at its far end, which makes it
        // seem to lead away.
        way.MoveTo(Width * 0.25f, Height);
        way.QuadTo(Width * 0.4f, Height * 0.9f, Width * 0.52f, Height * 0.84f);
        way.LineTo(Width * 0.58f, Height * 0.84f);
        way.QuadTo(Width * 0.62f, Height * 0.92f, Width * 0.78f, Height);
        way.Close();
        using SKPath path = way.Detach();
        paint.Color = new SKColor(0xFF, 0xE2, 0xB0, 190);
        canvas.DrawPath(path, paint);
        // The air between here and there shimmers at the rim.
        paint.Shader = SKShader.CreateRadialGradient(new(Width / 2f, Height * 0.52f), Height * 0.56f,
            [new(0xFF, 0xFF, 0xFF, 0), new(0xCF, 0xE8, 0xFF, 0), new(0xDF, 0xF0, 0xFF, 210)], [0, 0.62f, 1],
            SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, Width, Height, paint);
        return picture.Encode(SKEncodedImageFormat.Jpeg, 90).ToArray();
    }
}
