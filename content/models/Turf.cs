/*
 * Scatters grass, flowers, ferns, reeds and pebbles over one square piece of land and returns them
 * as a single Surface. Grow walks a grid of cells, shifts a spot within each, and lets water,
 * slope, ways, shade and chance decide what stands there, if anything. The small builders then
 * append their triangles to the shared Surface, with the light at the spot already multiplied into
 * the colours or taken over from the ground's colour. Chance comes from Spot, keyed by cell or
 * position and a number, not from a running sequence, so a builder's result does not hang on what
 * was built before it.
 */
using System.Numerics;
using static OrrinKRAE.Content.Noise;

namespace OrrinKRAE.Content;

/// <summary>
/// The small things that stand up from the ground, in clumps that follow a reason: grass along ways, stones and fences,
/// flowers where the sun shines, leaves under trees, reeds by the water. They take their colour from the ground below.
/// </summary>
public static class Turf
{
    /// <summary>
    /// Distance between grid cells in metres. Halving it makes four times as many spots to test.
    /// </summary>
    private const float Gap = 0.58f;

    /// <summary>How far the step of a gate reaches before its arch.</summary>
    private const float GateStep = 0.85f;

    /// <summary>Less light than this part of the usual, and nothing grows.</summary>
    private const float Deepest = 0.3f;

    /// <summary>No blade of grass is longer.</summary>
    private const float Highest = 0.8f;

    /// <summary>
    /// Its length is about 1, so multiples of it in Flowers are roughly distances in metres.
    /// </summary>
    private static readonly Vector3 ToEye = new(-0.45f, 0.62f, -0.64f);

    public static Surface Grow(Land land, float fromX, float fromZ, float metres)
    {
        var made = new Surface();
        Place place = land.Place;
        Mood mood = place.Mood;
        if (mood.Bare)
            return made;
        // Sorted out once for the piece, to spare the test of every prop at each spot. With fromX
        // 0 and metres 16, props from -8 to 24 are kept, so those just over the border still
        // count.
        List<Prop> floors = place.Standing.Where(prop => prop.Kind is "gate" or "picnic" or "jetty" or "stairs"
            && MathF.Abs(prop.X - fromX - metres / 2) < metres && MathF.Abs(prop.Z - fromZ - metres / 2) < metres).ToList();
        // The start is included and the end is not, so a cell belongs to one of two adjoining
        // pieces and is neither doubled nor missed at the seam.
        for (int row = (int)MathF.Ceiling(fromZ / Gap); row * Gap < fromZ + metres; row++)
        {
            for (int column = (int)MathF.Ceiling(fromX / Gap); column * Gap < fromX + metres; column++)
            {
                // Each use takes its own number so that the choices stay apart; a number used
                // twice ties two choices together, as Luck(6) does below.
                float Luck(int kind) => Spot(column, row, 200 + kind);
                float x = (column + Luck(0) * 0.9f) * Gap, z = (row + Luck(1) * 0.9f) * Gap;
                float water = land.ToWater(x, z), way = land.ToWay(x, z), dim = land.Dim(x, z);
                Ground ground = place.Cover(x, z);
                // Low decks keep the ground below them bare, since grass up to Highest would come
                // through. Under a deck at 2 metres, ground at 1.5 is skipped and ground at 1
                // still grows.
                if (floors.Exists(floor => PropShapes.Covers(floor, x, z, floor.Kind == "gate" ? GateStep : 0))
                    || place.Decks.Exists(deck => deck.Covers(x, z) && place.Height(x, z) > deck.Height - Highest))
                    continue;
                if (water < 0.1f)
                {
                    if (mood.Reeds && water > -0.9f && Rough(x * 0.35f, z * 0.35f, 211) > 0.5f && ground == Ground.Water)
                        Reeds(made, land, x, z, Luck(2));
                    continue;
                }
                // For a normal of length 1, 0.72 is a slope of about 44 degrees; steeper ground
                // stays bare.
                if (land.Normal(x, z).Y < 0.72f || land.InHouse(x, z))
                    continue;
                if (way < 0.05f || ground is Ground.Rock or Ground.Sand)
                {
                    // Pebbles get rarer well inside a way, where way falls below -0.6: the bar
                    // rises from 0.9 to 0.985.
                    if (Luck(3) > (way < -0.6f ? 0.985f : 0.9f) && ground != Ground.Planks)
                        Pebble(made, land, x, z, Luck(4));
                    continue;
                }
                // Along things and ways it is not mown; elsewhere it grows in patches.
                float reason = Step(1.4f, 0.3f, way) * 0.55f + Step(0.05f, 0.3f, dim) * 0.45f
                    + Step(0.5f, 0.68f, Rough(x * 0.3f, z * 0.3f, 212)) * 0.85f + 0.2f;
                // The sum is a chance, not a share, and may pass 1. Where the three Steps give 0,
                // the 0.2 still lets a few plants through; a full patch alone brings 1.05.
                if (Luck(5) > reason)
                    continue;
                bool flowery = Rough(x * 0.2f + 9, z * 0.2f, 213) > mood.Flowery && dim < 0.45f;
                // Flowers and ferns test the same Luck(6). A flowery spot has dim below 0.45, so
                // the fern's bar stays under 0.355, and what misses the flowers' 0.55 becomes
                // grass. Slow noise picks the colour, so neighbours match, and Luck(7) frays the
                // borders: with 4 colours, noise 0.5 and luck 0.7, 4.1 becomes 4 and wraps to 0.
                // The list must not be empty, as its length is the divisor.
                if (flowery && Luck(6) < 0.55f)
                    Flowers(made, land, x, z,
                        mood.Flowers[(int)(Rough(x * 0.13f, z * 0.13f + 30, 214) * 1.7f * mood.Flowers.Length + Luck(7))
                            % mood.Flowers.Length], Luck(8));
                else if (mood.Ferns && Luck(6) < 0.22f + dim * 0.3f)
                    Fern(made, land, x, z, Luck(8));
                else
                    Grass(made, land, x, z, 0.75f + 0.5f * Luck(8) + 0.35f * Step(1.2f, 0.3f, way) * (way > 0.25f ? 1 : 0));
            }
        }
        return made;
    }

    /// <summary>
    /// Sunk by 2 centimetres, so that no gap shows below the foot on uneven ground.
    /// </summary>
    private static Vector3 Foot(Land land, float x, float z) => new(x, land.Place.Height(x, z) - 0.02f, z);

    /// <summary>A leaf from its foot to its tip, broad below.</summary>
    private static void Blade(Surface made, Vector3 foot, Vector3 tip, float half, Vector3 low, Vector3 high)
    {
        int first = made.Positions.Count;
        Corner(made, foot - Eye.Right * half, low);
        Corner(made, tip, high);
        Corner(made, foot + Eye.Right * half, low);
        made.Indices.AddRange([first, first + 1, first + 2]);
    }

    /// <summary>
    /// Normals point straight up whatever way the leaf leans, so plants are shaded like level
    /// ground and not blade by blade.
    /// </summary>
    private static void Corner(Surface made, Vector3 at, Vector3 color) => made.Corner(at, Vector3.UnitY, color);

    private static void Grass(Surface made, Land land, float x, float z, float size)
    {
        Vector3 ground = GroundPainter.ColorAt(land, x, z), foot = Foot(land, x, z);
        // In the deepest shade beside a wall one would see black spikes.
        if (ground.Y < Paints.Rgb(land.Place.Mood.GrassDark).Y * Deepest)
            return;
        int blades = 4 + (int)(Spot((int)(x * 9), (int)(z * 9), 220) * 3);
        for (int i = 0; i < blades; i++)
        {
            // With Spot, Luck and Step at 1, the size is 0.75 + 0.5 + 0.35 = 1.6 and the height
            // 0.5 * 1.6 = 0.8, which is Highest. Raise them together, since the test for decks
            // relies on it. The numbers for turn and height lie ten apart, enough for the few
            // blades here.
            float turn = Spot((int)(x * 31), (int)(z * 31), 221 + i) * 2 - 1,
                high = (0.26f + 0.24f * Spot((int)(x * 31), (int)(z * 31), 231 + i)) * size;
            // The foot and the tip are both shifted by turn, so the tuft fans outwards.
            Vector3 at = foot + Eye.Right * (turn * 0.16f) * size + new Vector3(0, 0, (i % 3 - 1) * 0.07f);
            Blade(made, at, at + new Vector3(0, high, 0) + Eye.Right * (turn * 0.16f + 0.03f), 0.045f * size, ground * 0.72f,
                ground * 1.32f + new Vector3(0.07f, 0.07f, 0));
        }
    }

    private static void Flowers(Surface made, Land land, float x, float z, uint color, float luck)
    {
        Grass(made, land, x, z, 0.65f);
        Vector3 light = land.Light(x, z, Vector3.UnitY), petals = Vector3.Min(Paints.Rgb(color) * light * 1.05f, Vector3.One),
            foot = Foot(land, x, z);
        for (int i = 0; i < 3 + (int)(luck * 3); i++)
        {
            // Steps of 2.4 radians, about 137 degrees, keep the blossoms from lining up while away
            // grows.
            var (sin, cos) = MathF.SinCos(i * 2.4f + luck * 6);
            float away = 0.1f + 0.05f * i;
            Vector3 at = foot + new Vector3(cos * away, 0.17f + 0.05f * (i % 3), sin * away);
            // Four petals across each other, and the middle.
            float size = 0.085f + 0.02f * (i % 2);
            Face(made, at, size, size * 0.66f, petals, petals * 0.9f);
            // Lifted slightly towards the eye, as is the middle below, so that the layers do not
            // flicker through one another.
            Face(made, at + ToEye * 0.006f, size * 0.62f, size, petals, petals * 0.86f);
            Face(made, at + ToEye * 0.02f, 0.024f, 0.024f, Paints.Rgb(0xFFD98A) * light, Paints.Rgb(0xF0A63A) * light);
        }
    }

    /// <summary>A small diamond, turned to the eye.</summary>
    private static void Face(Surface made, Vector3 at, float halfWidth, float halfHeight, Vector3 high, Vector3 low)
    {
        Vector3 up = Vector3.Normalize(Vector3.Cross(ToEye, Eye.Right)) * halfHeight, side = Eye.Right * halfWidth;
        // The cross product may point either way. Up must be up, or the corners would run
        // anticlockwise and show their back.
        if (up.Y < 0)
            up = -up;
        int first = made.Positions.Count;
        Corner(made, at - side, high);
        Corner(made, at + up, high);
        Corner(made, at + side, low);
        Corner(made, at - up, low);
        made.Indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
    }

    private static void Fern(Surface made, Land land, float x, float z, float luck)
    {
        Vector3 light = land.Light(x, z, Vector3.UnitY), foot = Foot(land, x, z),
            green = Paints.Mix(Paints.Rgb(land.Place.Mood.Moss), Paints.Rgb(land.Place.Mood.Grass), luck) * light;
        for (int i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 7 + luck * 6);
            var way = new Vector3(cos, 0, sin);
            float size = 0.34f + 0.16f * luck;
            // A frond rises to its bend and droops to its tip: at size 0.5 the bend is 0.31 high
            // and the tip only 0.15.
            Vector3 bend = foot + way * size * 0.6f + new Vector3(0, size * 0.62f, 0),
                tip = foot + way * size * 1.25f + new Vector3(0, size * 0.3f, 0),
                side = Vector3.Cross(way, Vector3.UnitY) * size * 0.2f;
            int first = made.Positions.Count;
            Corner(made, foot, green * 0.6f);
            Corner(made, bend - side, green);
            Corner(made, tip, green * 1.3f);
            Corner(made, bend + side, green * 0.85f);
            // In this order both halves face upwards.
            made.Indices.AddRange([first, first + 3, first + 2, first, first + 2, first + 1]);
        }
    }

    private static void Reeds(Surface made, Land land, float x, float z, float luck)
    {
        // Stands on the water line and not on the bed, so the height of the stalks is what shows
        // above water.
        Vector3 light = land.Light(x, z, Vector3.UnitY), foot = new(x, SceneMaker.WaterLine - 0.02f, z),
            green = Paints.Rgb(land.Place.Mood.GrassDry) * light;
        for (int i = 0; i < 6; i++)
        {
            float turn = Spot((int)(x * 31), (int)(z * 31), 240 + i) * 2 - 1,
                high = 0.7f + 0.5f * Spot((int)(x * 31), (int)(z * 31), 250 + i);
            Vector3 at = foot + Eye.Right * (turn * 0.22f) + new Vector3(0, 0, (i % 3 - 1) * 0.12f),
                tip = at + new Vector3(0, high, 0) + Eye.Right * turn * 0.2f;
            Blade(made, at, tip, 0.035f, green * 0.7f, green * 1.25f);
            // Every second stalk of a lucky clump gets a brown head, which starts a little below
            // the tip so that it does not float.
            if (i % 2 == 0 && luck > 0.4f)
                Blade(made, tip - new Vector3(0, 0.05f, 0), tip + new Vector3(0, 0.26f, 0), 0.05f, Paints.Rgb(0x7A4A34) * light,
                    Paints.Rgb(0xA0694A) * light);
        }
    }

    private static void Pebble(Surface made, Land land, float x, float z, float luck)
    {
        Vector3 stone = Paints.Mix(Paints.Rgb(0xB4A6A8), Paints.Rgb(0xE0D2C4), luck) * land.Light(x, z, Vector3.UnitY),
            foot = Foot(land, x, z);
        // Squaring makes large ones rare: luck 0.5 gives 0.085, luck 1 gives 0.16.
        float size = 0.06f + 0.1f * luck * luck;
        Vector3 top = foot + new Vector3(0, size * 0.9f, 0);
        for (int i = 0; i < 5; i++)
        {
            Vector3 At(int step)
            {
                var (sin, cos) = MathF.SinCos(step * MathF.Tau / 5 + luck * 5);
                return foot + new Vector3(cos * size * 1.3f, 0, sin * size);
            }
            int first = made.Positions.Count;
            Corner(made, At(i), stone * 0.72f);
            Corner(made, top, stone * 1.08f);
            // At the last side, step 5 is a full turn and meets step 0, which closes the ring. The
            // underside stays open, as it lies in the ground.
            Corner(made, At(i + 1), stone * 0.72f);
            made.Indices.AddRange([first, first + 1, first + 2]);
        }
    }
}
