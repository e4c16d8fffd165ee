using System.Numerics;
using SkiaSharp;

namespace OrrinKRAE.Content;

/// <summary>The evening light on the water: short strokes that drift, golden where the sun's road lies.</summary>
public static class WaterShine
{
    private const int Pixels = 512;
    private const float Metres = 13;

    private static readonly Lazy<byte[]> Strokes = new(Draw);

    /// <summary>Two layers over a square piece, moving apart; none where there is no water.</summary>
    public static IEnumerable<ModelDraft.Node> Over(Land land, int fromX, int fromZ, int metres)
    {
        foreach (var (size, flow, lift, strong) in ((float, Vector2, float, float)[])[(Metres, new(0.012f, 0.008f), 0.015f, 1),
            (Metres * 0.62f, new(-0.017f, 0.006f), 0.02f, 0.6f)])
        {
            Surface surface = Sheet(land, fromX, fromZ, metres, size, lift, strong);
            if (surface.Triangles > 0)
                yield return new ModelDraft.Node($"shine {fromX} {fromZ}", 0, Vector3.Zero)
                {
                    Mesh = surface, Finish = Finish.Glow, Picture = Strokes.Value, Flow = flow
                };
        }
    }

    private static Surface Sheet(Land land, int fromX, int fromZ, int metres, float size, float lift, float strong)
    {
        var sheet = new Surface();
        const int Cell = 2;
        int row = metres / Cell + 1;
        for (int i = 0; i < row * row; i++)
        {
            float x = fromX + i % row * Cell, z = fromZ + i / row * Cell;
            // Strokes lie across the picture that one sees.
            float across = Eye.Across(x, z), along = Eye.Along(x, z);
            float road = Road(land.Place.Mood, x, z);
            Vector3 color = Vector3.Lerp(Paints.Rgb(0x8FA2E0) * 0.5f, Paints.Rgb(0xFFC27A) * 1.25f, road) * strong
                * Noise.Step(-0.2f, -1.4f, land.ToWater(x, z)) * (1 - 0.8f * land.Shadow(x, z));
            sheet.Corner(new Vector3(x, SceneMaker.WaterLine + lift, z), Vector3.UnitY, color);
            sheet.Uvs.Add(new Vector2(across / size, -along / size));
        }
        for (int i = 0; i < row * (row - 1); i++)
        {
            if (i % row == row - 1
                || sheet.Colors[i] + sheet.Colors[i + 1] + sheet.Colors[i + row] + sheet.Colors[i + row + 1] == Vector3.Zero)
                continue;
            sheet.Indices.AddRange([i, i + row, i + row + 1, i, i + row + 1, i + 1]);
        }
        return sheet;
    }

    /// <summary>How much of the low sun's light lies on the water: most in a band that leads away from the eye.</summary>
    public static float Road(Mood mood, float x, float z) =>
        Noise.Step(8, 1, MathF.Abs(Eye.Across(x, z) - mood.SunRoad - 1.2f * MathF.Sin(Eye.Along(x, z) * 0.35f)));

    private static byte[] Draw()
    {
        using var picture = new SKBitmap(Pixels, Pixels, SKColorType.Rgba8888, SKAlphaType.Opaque);
        using var canvas = new SKCanvas(picture);
        using var paint = new SKPaint { IsAntialias = true };
        canvas.Clear(SKColors.Black);
        var random = new Random(5);
        for (int i = 0; i < 120; i++)
        {
            float x = random.NextSingle() * Pixels, y = random.NextSingle() * Pixels, length = 16 + random.NextSingle() * 62,
                thick = 2.5f + random.NextSingle() * 3;
            byte light = (byte)(70 + random.Next(150));
            paint.Color = new SKColor(light, light, light);
            // What leaves the picture on one side comes in on the other.
            foreach (int dx in (ReadOnlySpan<int>)[-Pixels, 0, Pixels])
            {
                foreach (int dy in (ReadOnlySpan<int>)[-Pixels, 0, Pixels])
                    canvas.DrawRoundRect(x + dx, y + dy, length, thick, thick / 2, thick / 2, paint);
            }
        }
        return picture.Encode(SKEncodedImageFormat.Jpeg, 88).ToArray();
    }
}
