using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace OrrinKRAE.Content;

/// <summary>Paints the ground of a place from above: its surfaces, the light on its slopes, and the shadows of all that stands on it.</summary>
public static class GroundPainter
{
    private const int PerMetre = 16;
    private const float ShadowReach = 0.68f;

    public static SKBitmap Paint(Place place)
    {
        int size = place.Size * PerMetre;
        var pixels = new uint[size * size];
        float[] shadows = Shadows(place);
        Parallel.For(0, size, row =>
        {
            for (int column = 0; column < size; column++)
            {
                float x = (column + 0.5f) / PerMetre, z = place.Size - (row + 0.5f) / PerMetre;
                pixels[row * size + column] = Paints.Pack(ColorAt(place, x, z) * Shade(place, shadows, x, z));
            }
        });
        var picture = new SKBitmap(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Opaque));
        MemoryMarshal.AsBytes(pixels.AsSpan()).CopyTo(picture.GetPixelSpan());
        return picture;
    }

    private static Vector3 ColorAt(Place place, float x, float z)
    {
        // Edges between surfaces wander a little, so that nothing looks cut out.
        float wx = x + (Noise.At(x * 2.3f, z * 2.3f, 61) - 0.5f) * 0.5f, wz = z + (Noise.At(x * 2.3f, z * 2.3f, 62) - 0.5f) * 0.5f;
        Mood mood = place.Mood;
        Ground ground = place.Cover(wx, wz);
        float fine = Noise.At(x * 7, z * 7, 63), wide = Noise.Rough(x * 0.18f, z * 0.18f, 64);
        Vector3 Rgb(uint hex) => Paints.Rgb(hex);
        float steep = MathF.Max(MathF.Abs(place.Height(x + 0.4f, z) - place.Height(x - 0.4f, z)), MathF.Abs(place.Height(x, z + 0.4f) - place.Height(x, z - 0.4f)));
        Vector3 color = ground switch
        {
            Ground.Grass => Tufts(Paints.Mix(Rgb(mood.GrassDark), Rgb(mood.Grass), wide * 1.5f - 0.1f), x, z),
            Ground.Moss => Tufts(Paints.Mix(Rgb(mood.GrassDark) * 0.85f, Rgb(mood.GrassDark) * 1.15f, wide), x, z),
            Ground.Path => Rgb(mood.Path) * (0.93f + 0.1f * fine) * (Noise.Spot((int)(x * 5), (int)(z * 5), 65) > 0.93f ? 0.88f : 1),
            Ground.Sand => Paints.Mix(Rgb(0xF2DDA4), Rgb(0xE3C789), wide) * (0.97f + 0.05f * fine),
            Ground.Rock => Rgb(mood.Rock) * (0.85f + 0.25f * Noise.Rough(x * 1.2f, z * 1.2f, 66)),
            Ground.Planks => Rgb(0xC99A64) * (0.9f + 0.14f * Noise.Spot((int)(z * 2), 1, 67)) * (z * 2 % 1 < 0.09f ? 0.72f : 1),
            Ground.Water => Water(place, x, z),
            Ground.Cobble => Stones(Rgb(0xD9CBBE), Rgb(0xA99BA0), x, z, 1.35f),
            _ => Stones(Rgb(mood.Stone), Rgb(mood.Stone) * 0.72f, x, z, 0.8f),
        };
        if (ground != Ground.Water && steep > 0.75f)
            color = Paints.Mix(color, Rgb(mood.Rock) * (0.85f + 0.25f * Noise.Rough(x * 1.5f, z * 1.5f, 68)), (steep - 0.75f) * 2.4f);
        return color;
    }

    /// <summary>Short strokes, lighter and darker.</summary>
    private static Vector3 Tufts(Vector3 color, float x, float z)
    {
        float stroke = Noise.At(x * 4.2f + z * 1.3f, z * 12, 71) * 0.5f + Noise.At(x * 9, z * 5, 72) * 0.5f;
        return color * (0.92f + 0.16f * stroke) * (Noise.At(x * 1.4f, z * 1.4f, 73) > 0.74f ? 1.06f : 1);
    }

    /// <summary>Round stones with joints between them.</summary>
    private static Vector3 Stones(Vector3 stone, Vector3 joint, float x, float z, float perMetre)
    {
        float near = 9, next = 9;
        Vector2 own = default;
        var at = new Vector2(x, z) * perMetre;
        for (int i = 0; i < 9; i++)
        {
            int cx = (int)MathF.Floor(at.X) + i % 3 - 1, cz = (int)MathF.Floor(at.Y) + i / 3 - 1;
            var center = new Vector2(cx + 0.2f + 0.6f * Noise.Spot(cx, cz, 81), cz + 0.2f + 0.6f * Noise.Spot(cx, cz, 82));
            float away = Vector2.Distance(at, center);
            if (away < near)
                (next, near, own) = (near, away, new Vector2(cx, cz));
            else if (away < next)
                next = away;
        }
        float tone = 0.9f + 0.18f * Noise.Spot((int)own.X, (int)own.Y, 83);
        return Paints.Mix(joint, stone * tone, Noise.Step(0.03f, 0.16f, next - near));
    }

    private static Vector3 Water(Place place, float x, float z)
    {
        // How near the shore is, looked for in a few directions.
        float shore = 6;
        for (int i = 0; i < 12 && shore > 0; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 12);
            for (float away = 0.4f; away < shore; away += 0.4f)
            {
                if (place.Cover(x + cos * away, z + sin * away) != Ground.Water)
                    shore = away;
            }
        }
        Vector3 deep = Paints.Rgb(place.Mood.Water), shallow = Paints.Rgb(0x8FDCE6);
        Vector3 color = Paints.Mix(shallow, deep, shore / 5);
        float wave = Noise.At(x * 1.1f, z * 3.2f, 91);
        color *= 0.97f + 0.06f * wave;
        float foam = shore + 0.5f * MathF.Sin(x * 1.7f + z) * 0.4f;
        bool line = foam < 0.55f || (foam is > 1.15f and < 1.4f && wave > 0.35f) || (wave > 0.86f && shore > 2);
        return line ? Paints.Mix(color, Vector3.One, 0.72f) : color;
    }

    private static float Shade(Place place, float[] shadows, float x, float z)
    {
        float slopeX = place.Height(x + 0.5f, z) - place.Height(x - 0.5f, z), slopeZ = place.Height(x, z + 0.5f) - place.Height(x, z - 0.5f);
        bool flat = place.Cover(x, z) == Ground.Water;
        float light = flat ? 1 : Math.Clamp(1 + slopeX * 0.30f + slopeZ * 0.06f, 0.62f, 1.15f);
        return light * (1 - 0.42f * ShadowAt(place, shadows, x, z));
    }

    private static float ShadowAt(Place place, float[] shadows, float x, float z)
    {
        int size = place.Size * 4;
        float fx = Math.Clamp(x * 4 - 0.5f, 0, size - 1.01f), fz = Math.Clamp(z * 4 - 0.5f, 0, size - 1.01f);
        int ix = (int)fx, iz = (int)fz;
        float ax = fx - ix, az = fz - iz;
        float At(int cx, int cz) => shadows[cz * size + cx];
        return (At(ix, iz) * (1 - ax) + At(ix + 1, iz) * ax) * (1 - az) + (At(ix, iz + 1) * (1 - ax) + At(ix + 1, iz + 1) * ax) * az;
    }

    /// <summary>Soft shadows on a grid of a quarter metre: every thing darkens what lies behind it, away from the sun.</summary>
    private static float[] Shadows(Place place)
    {
        int size = place.Size * 4;
        float[] shadows = new float[size * size];
        foreach (Prop prop in place.Props)
        {
            PropShape shape = PropShapes.Of(prop.Kind);
            if (shape.Tall < 0.25f)
                continue;
            bool crown = prop.Kind is "tree" or "pine" or "oldtree";
            float radius = crown ? (prop.Kind == "oldtree" ? 2.8f : 1.15f) * prop.Scale : shape.Radius * prop.Scale * 0.85f;
            float reach = shape.Tall * prop.Scale * ShadowReach, soft = 0.35f + shape.Tall * 0.08f;
            int minX = (int)((prop.X - radius - soft) * 4), maxX = (int)((prop.X + reach + radius + soft) * 4);
            int minZ = (int)((prop.Z - radius - soft) * 4), maxZ = (int)((prop.Z + radius + soft) * 4);
            for (int z = Math.Max(0, minZ); z <= Math.Min(size - 1, maxZ); z++)
            {
                for (int x = Math.Max(0, minX); x <= Math.Min(size - 1, maxX); x++)
                {
                    float px = (x + 0.5f) / 4 - prop.X, pz = (z + 0.5f) / 4 - prop.Z;
                    float along = Math.Clamp(px, 0, reach);
                    float away;
                    if (shape.HalfX > 0)
                    {
                        var (sin, cos) = MathF.SinCos(prop.Yaw * MathF.PI / 180);
                        float sx = px - along, across = MathF.Abs(sx * cos - pz * sin) - shape.HalfX * prop.Scale, deep = MathF.Abs(sx * sin + pz * cos) - shape.HalfZ * prop.Scale;
                        away = MathF.Max(across, deep);
                    }
                    else
                    {
                        away = MathF.Sqrt((px - along) * (px - along) + pz * pz) - radius * (1 - 0.25f * along / MathF.Max(reach, 0.01f));
                    }
                    float dark = Noise.Step(soft, -soft * 0.4f, away) * (1 - 0.25f * along / MathF.Max(reach, 0.01f));
                    ref float known = ref shadows[z * size + x];
                    known = MathF.Max(known, dark);
                }
            }
        }
        return shadows;
    }
}
