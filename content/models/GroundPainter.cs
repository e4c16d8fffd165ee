/*
 * Computes the colour of the ground for any point of a Land and fills square pictures with it.
 * Paint asks ColorAt for each pixel; ColorAt sends water to Water and land to Surface, then
 * applies wetness and light. Surface picks boards, rock, sand or growth, lays the worn way over it
 * and lets rock take over where it is steep. The colour depends on the position and the land
 * alone, not on the pixel or its neighbours, so pieces painted side by side meet without a seam.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;
using static OrrinKRAE.Content.Noise;

namespace OrrinKRAE.Content;

/// <summary>
/// Paints the ground of a place from above: what grows and lies there, worn where people walk, in the light that falls on it.
/// </summary>
public static class GroundPainter
{
    private static readonly Vector3 Earth = Paints.Rgb(0x8A6A4E), Foam = Paints.Rgb(0xFFF6E6);

    /// <summary>A square piece, its first row in the north.</summary>
    public static SKBitmap Paint(Land land, float fromX, float fromZ, int metres, int perMetre)
    {
        int size = metres * perMetre;
        var pixels = new uint[size * size];
        // Each row writes its own stretch of the array, so the threads need no lock. They do read
        // the land at the same time, so nothing called from here may change it.
        Parallel.For(0, size, row =>
        {
            for (int column = 0; column < size; column++)
            {
                // Colours are taken at the middle of a pixel, and rows run from high z to low.
                // With 4 metres at 2 pixels each, the first pixel lies at fromX + 0.25, fromZ +
                // 3.75.
                float x = fromX + (column + 0.5f) / perMetre, z = fromZ + metres - (row + 0.5f) / perMetre;
                pixels[row * size + column] = Paints.Pack(ColorAt(land, x, z));
            }
        });
        // The caller owns the picture and has to dispose of it.
        var picture = new SKBitmap(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Opaque));
        MemoryMarshal.AsBytes(pixels.AsSpan()).CopyTo(picture.GetPixelSpan());
        return picture;
    }

    /// <summary>What one sees there: the colour of the ground in its light.</summary>
    public static Vector3 ColorAt(Land land, float x, float z)
    {
        // A distance below zero means in the water. Water brings its own shadow, so it leaves
        // before light is applied.
        if (land.ToWater(x, z) < 0)
            return Water(land, x, z);
        Vector3 normal = land.Normal(x, z);
        Vector3 color = Surface(land, x, z, normal);
        // Wet along the water.
        float wet = Step(0.9f, 0.1f, land.ToWater(x, z) + (At(x * 2, z * 2, 60) - 0.5f) * 0.5f);
        return color * (1 - 0.3f * wet) * land.Light(x, z, normal);
    }

    private static Vector3 Surface(Land land, float x, float z, Vector3 normal)
    {
        Place place = land.Place;
        Mood mood = place.Mood;
        Ground ground = place.Cover(x, z);
        if (land.InHouse(x, z))
            return Boards(x, z);
        // normal.Y is 1 on level ground and sinks with the slope. Rock begins at about 37 degrees
        // (0.80) and has taken over at about 52 (0.62); the noise frays the border.
        float steep = Step(0.80f, 0.62f, normal.Y + (At(x * 3, z * 3, 59) - 0.5f) * 0.08f);
        if (steep > 0.95f || ground == Ground.Rock)
            return Cliff(land, x, z, normal.Y);
        // The distance to the way falls below zero on it. Noise moves it by up to 0.45 either way,
        // so the edge does not run straight.
        float way = land.ToWay(x, z) + (Rough(x * 1.3f, z * 1.3f, 61) - 0.5f) * 0.9f;
        Vector3 color;
        if (ground == Ground.Sand)
        {
            color = Sand(x, z);
        }
        else
        {
            color = Grown(land, x, z);
            // The layers follow one another as way shrinks: worn grass from 0.9 to 0.35, earth
            // from 0.35 to 0.1, the way itself from 0.12 to -0.12. At 0.2 the grass is fully worn,
            // some earth shows, and the way has not begun. Sand has just the last of these.
            if (way < 0.9f)
            {
                // Trodden grass, then bare earth, then the way itself.
                Vector3 worn = Paints.Mix(color, Paints.Rgb(mood.Path) * 0.86f, 0.45f);
                color = Paints.Mix(color, worn, Step(0.9f, 0.35f, way));
                color = Paints.Mix(color, Earth * (0.9f + 0.25f * At(x * 6, z * 6, 58)), Step(0.35f, 0.1f, way) * 0.7f);
            }
        }
        if (way < 0.12f)
            color = Paints.Mix(color, Trodden(land, x, z, way), Step(0.12f, -0.12f, way));
        // Rock is mixed in last, so it also covers a way that runs over a steep face.
        return Paints.Mix(color, Cliff(land, x, z, normal.Y), steep);
    }

    /// <summary>Grass or moss: its colour drifts over the whole place, and every patch has its own tone.</summary>
    private static Vector3 Grown(Land land, float x, float z)
    {
        Mood mood = land.Place.Mood;
        float wide = Rough(x * 0.06f, z * 0.06f, 64), patch = Rough(x * 0.45f, z * 0.45f, 65), dim = land.Dim(x, z);
        // Average noise in the open gives a share of 0.55 for the lighter grass; a dimness of 1
        // lowers that to 0.05.
        Vector3 color = Paints.Mix(Paints.Rgb(mood.GrassDark), Paints.Rgb(mood.Grass),
            (wide - 0.5f) * 2.2f + (patch - 0.5f) * 0.9f + 0.55f - dim * 0.5f);
        color = Paints.Mix(color, Paints.Rgb(mood.GrassDry), Step(0.52f, 0.72f, Rough(x * 0.11f + 40, z * 0.11f, 66)) * 0.75f);
        // The place where moss is looked up is shifted by the patch noise, up to 1.5 either way,
        // which ties its edge to the patches.
        color = Paints.Mix(color, Paints.Rgb(mood.Moss), land.Mossy(x + (patch - 0.5f) * 3, z) * 0.72f);
        // Strokes of blades, upright to the eye.
        float across = Eye.Across(x, z), along = Eye.Along(x, z);
        // The noise changes about twice as fast across the view as along it, which draws it out
        // into strokes. The second layer is finer.
        float stroke = At(across * 15 + patch * 9, along * 7, 71) * 0.55f + At(across * 27, along * 13, 72) * 0.45f;
        color *= 0.80f + 0.40f * stroke;
        color *= 1.04f - 0.1f * Rough(x * 1.9f, z * 1.9f, 73);
        // What has fallen from the trees lies below them.
        if (dim > 0.12f && Spot((int)MathF.Floor(x * 7 + At(x, z, 74) * 3), (int)MathF.Floor(z * 7), 75) < (dim - 0.08f) * 0.22f)
            color = Paints.Mix(color, Paints.Rgb(mood.Leaves[(int)(Spot((int)(x * 7), (int)(z * 7), 76) * mood.Leaves.Length)]),
                0.7f);
        return color;
    }

    private static Vector3 Sand(float x, float z)
    {
        // z weighs far more than x, so the ripples run roughly along x; the noise inside the sine
        // bends them.
        float ripple = MathF.Sin((x * 0.5f + z * 2.4f + Rough(x * 0.5f, z * 0.5f, 77) * 7) * 2.2f) * 0.5f + 0.5f;
        Vector3 sand = Paints.Mix(Paints.Rgb(0xF0D6A2), Paints.Rgb(0xD9B584), Rough(x * 0.3f, z * 0.3f, 78) * 1.3f - 0.2f);
        // About 7 of 1000 cells, each a ninth of a metre wide, hold a shell. It is left plain,
        // without ripples.
        bool shell = Spot((int)(x * 9), (int)(z * 9), 79) > 0.993f;
        return shell ? Paints.Rgb(0xFFF4EA) : sand * (0.93f + 0.08f * ripple) * (0.97f + 0.06f * At(x * 14, z * 14, 80));
    }

    private static Vector3 Trodden(Land land, float x, float z, float way)
    {
        Place place = land.Place;
        Mood mood = place.Mood;
        Ground ground = place.Cover(x, z);
        if (ground is Ground.Path or Ground.Cobble or Ground.Stone)
        {
            // Where two kinds of way meet, the stones of one lie loose on the other.
            Ground near = place.Cover(x + (At(x * 2.4f, z * 2.4f, 53) - 0.5f) * 1.3f,
                z + (At(x * 2.4f, z * 2.4f, 52) - 0.5f) * 1.3f);
            // The neighbouring cover is taken when it is one of these three as well; otherwise the
            // point keeps its own, so grass cannot break in here.
            ground = near is Ground.Path or Ground.Cobble or Ground.Stone ? near : ground;
        }
        // Surface has shifted the way's edge by noise, so the point asked about may lie on grass
        // beside it. The cover then comes from the nearest way.
        if (!Land.IsTrodden(ground))
            ground = Nearest(place, x, z);
        switch (ground)
        {
            case Ground.Planks:
                return Boards(x, z);
            case Ground.Cobble:
                return Stones(land, Paints.Rgb(0xD8C3B4), Paints.Rgb(0xC0A6A6), x, z, 1.9f, way);
            case Ground.Stone:
                return Stones(land, Paints.Rgb(mood.Stone), Paints.Rgb(mood.Stone) * new Vector3(0.86f, 0.88f, 0.98f), x, z,
                    0.95f, way);
            default:
                // Two ruts and small stones.
                Vector3 path = Paints.Mix(Paints.Rgb(mood.Path), Earth, Rough(x * 0.7f, z * 0.7f, 84) * 1.5f - 0.55f)
                    * (0.92f + 0.14f * At(x * 8, z * 8, 85));
                return Pebbled(path * (1 + 0.1f * Step(-0.5f, -1.2f, way)), x, z);
        }
    }

    private static Vector3 Boards(float x, float z)
    {
        // Boards run along x and are 1 / 2.6, about 0.38 metres, wide. They are cut every 2
        // metres, and each row is shifted by its own amount, so that the cuts do not line up. The
        // value own belongs to one piece and gives it a single tone.
        float board = z * 2.6f, own = Spot((int)MathF.Floor(board),
            (int)MathF.Floor(x * 0.5f + Spot((int)MathF.Floor(board), 4, 81)), 82);
        // The grain is drawn out along the board. The first 8 hundredths of its width are the dark
        // joint.
        return Paints.Mix(Paints.Rgb(0xB98555), Paints.Rgb(0xDDB380), own) * (0.88f + 0.2f * At(x * 3, z * 24, 83))
            * (board - MathF.Floor(board) < 0.08f ? 0.55f : 1);
    }

    private static Vector3 Pebbled(Vector3 color, float x, float z)
    {
        // The ground is divided into cells of a quarter metre, and those with a size from 0.72 up,
        // some 28 of 100, hold one pebble.
        float cx = MathF.Floor(x * 4), cz = MathF.Floor(z * 4), size = Spot((int)cx, (int)cz, 86);
        if (size < 0.72f)
            return color;
        Vector2 middle = new(cx + 0.3f + 0.4f * Spot((int)cx, (int)cz, 87), cz + 0.3f + 0.4f * Spot((int)cx, (int)cz, 88));
        Vector2 off = new Vector2(x * 4, z * 4) - middle;
        // Distance is counted in radii of the pebble, so 1 is its edge. The radius grows with size
        // from 0.12 to nearly 0.32 of a cell.
        float away = off.Length() / (0.12f + (size - 0.72f) * 0.7f);
        // Just outside the edge, up to 1.35, the side toward +x lies in the pebble's shadow.
        // Inside, the stone darkens from the middle outward.
        return away > 1
            ? away < 1.35f && off.X > 0 ? color * 0.84f : color
            : Paints.Rgb(0xCDBFB4) * (0.92f + 0.16f * Spot((int)cx, (int)cz, 89)) * (1.04f - 0.16f * away);
    }

    private static Ground Nearest(Place place, float x, float z)
    {
        // Searches rings at 0.3, 0.6, 0.9 and 1.2 metres in eight directions, the nearest ring
        // first. When none meets a way, Path is the answer.
        for (float away = 0.3f; away < 1.3f; away += 0.3f)
        {
            for (int i = 0; i < 8; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
                Ground ground = place.Cover(x + cos * away, z + sin * away);
                if (Land.IsTrodden(ground))
                    return ground;
            }
        }
        return Ground.Path;
    }

    /// <summary>
    /// Round stones with joints between them; toward the edge grass grows in the joints, and stones are missing.
    /// </summary>
    private static Vector3 Stones(Land land, Vector3 light, Vector3 other, float x, float z, float perMetre, float way)
    {
        float near = 9, next = 9;
        Vector2 own = default, off = default;
        var at = new Vector2(x, z) * perMetre;
        // Each cell holds one stone's centre, kept away from the cell's border. Looking through
        // the cell and its eight neighbours gives the nearest centre and the distance of the
        // second nearest; their difference is zero midway between two stones, where the joint
        // runs.
        for (int i = 0; i < 9; i++)
        {
            int cx = (int)MathF.Floor(at.X) + i % 3 - 1, cz = (int)MathF.Floor(at.Y) + i / 3 - 1;
            var center = new Vector2(cx + 0.18f + 0.64f * Spot(cx, cz, 91), cz + 0.18f + 0.64f * Spot(cx, cz, 92));
            float away = Vector2.Distance(at, center);
            // The right side is read before anything is assigned, so the former nearest distance
            // moves on to next.
            if (away < near)
                (next, near, own, off) = (near, away, new Vector2(cx, cz), at - center);
            else if (away < next)
                next = away;
        }
        int ox = (int)own.X, oz = (int)own.Y;
        // Zero in the middle of a way, rising to 0.7 at its edge, with up to 0.35 more in
        // overgrown patches. It turns the joints green, widens them and raises the share of
        // missing stones; at zero none is missing.
        float edge = Step(-1.6f, 0, way) * 0.7f + Step(0.58f, 0.75f, Rough(x * 0.25f, z * 0.25f, 93)) * 0.35f;
        Vector3 joint = Paints.Mix(Earth * 0.85f, Paints.Rgb(land.Place.Mood.GrassDark), edge * 1.1f);
        // The test uses the stone's cell and not the point, so a stone is missing as a whole.
        if (Spot(ox, oz, 94) < edge * 0.4f)
            return joint * (0.9f + 0.3f * At(x * 7, z * 7, 95));
        // A warm tone on the sun's side of every stone, a cool one on the other.
        Vector3 stone = Paints.Mix(light, other, Spot(ox, oz, 96)) * (0.9f + 0.17f * Spot(ox, oz, 97)) * (1 - off.X * 0.16f)
            * (0.96f + 0.08f * At(x * 9, z * 9, 98));
        return Paints.Mix(joint, stone, Step(0.02f + edge * 0.06f, 0.13f + edge * 0.08f, next - near));
    }

    /// <summary>Boulders, grown together. They lie in space and not on the map, so that a steep face is never smeared.</summary>
    private static Vector3 Cliff(Land land, float x, float z, float up)
    {
        Vector3 rock = Paints.Rgb(land.Place.Mood.Rock), flat = rock * (0.86f + 0.22f * Rough(x * 0.9f, z * 0.9f, 54));
        // Nearly level rock shows no boulders. The last mix below starts at the same 0.97 with
        // none of the stone colour, so this shortcut leaves no edge.
        if (up > 0.97f)
            return flat;
        float near = 9, next = 9, own = 0, above = 0, bend = Rough(x * 1.1f, z * 1.1f, 55) * 0.9f;
        // The height is part of the point, so a wall has as much pattern as level ground. The
        // noise bends the joints.
        Vector3 at = new Vector3(x, land.Height(x, z) * 1.25f, z) * 1.05f + new Vector3(bend, bend, -bend);
        for (int i = 0; i < 27; i++)
        {
            // i counts through 3 by 3 by 3 cells. Spot takes two numbers, so the level cy is
            // folded into both, with different factors, to give cells above one another different
            // stones.
            int cx = (int)MathF.Floor(at.X) + i % 3 - 1, cy = (int)MathF.Floor(at.Y) + i / 3 % 3 - 1,
                cz = (int)MathF.Floor(at.Z) + i / 9 - 1, a = cx + cy * 57, b = cz - cy * 131;
            var center = new Vector3(cx + Spot(a, b, 56), cy + Spot(a, b, 57), cz + Spot(a, b, 58));
            float away = Vector3.Distance(at, center);
            if (away < near)
                (next, near, own, above) = (near, away, Spot(a, b, 59), at.Y - center.Y);
            else if (away < next)
                next = away;
        }
        // Light from above on each, and dark joints between them.
        Vector3 stone = rock * (0.86f + 0.2f * own + 0.16f * above) * (0.94f + 0.12f * At(x * 7, z * 7, 53));
        stone = Paints.Mix(rock * new Vector3(0.68f, 0.64f, 0.61f), stone, Step(0.01f, 0.13f, next - near));
        return Paints.Mix(flat, stone, Step(0.97f, 0.8f, up));
    }

    private static Vector3 Water(Land land, float x, float z)
    {
        Mood mood = land.Place.Mood;
        // Turned around, the distance grows from the shore outward. Noise moves the shoreline by
        // up to 0.3.
        float shore = -land.ToWater(x, z) + (Rough(x * 0.9f, z * 0.9f, 41) - 0.5f) * 0.6f;
        Vector3 color = Paints.Mix(Paints.Rgb(mood.Shallow), Paints.Rgb(mood.Water), Step(0, 4.5f, shore));
        color = Paints.Mix(color, Paints.Rgb(mood.Deep), Step(4, 16, shore));
        color = Paints.Mix(color, Paints.Rgb(0xF4A98A), 0.34f * WaterShine.Road(mood, x, z) * Step(0.5f, 3, shore));
        color *= 0.95f + 0.1f * Rough(x * 0.25f, z * 0.8f, 42);
        // Two lines of foam follow the shore: a strong one from 0.05 to 0.31, and a thin, fainter
        // one that wanders about 0.95 to 1.2 out.
        float line = MathF.Abs(shore - 0.18f) < 0.13f ? 0.85f
            : MathF.Abs(shore - 0.95f - 0.25f * At(x * 0.6f, z * 0.6f, 43)) < 0.06f ? 0.4f : 0;
        // Foam goes on before the shadow, so it is shaded along with the water. Full shadow brings
        // the colour halfway toward the sky's tint, not to black.
        return Paints.Mix(color, Foam, line) * Vector3.Lerp(Vector3.One, mood.Sky * 1.35f, 0.5f * land.Shadow(x, z));
    }
}
