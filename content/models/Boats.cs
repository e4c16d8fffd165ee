/*
 * Builds the meshes of a rowing boat and a sailing ship. Both start from Hull, which works out one
 * half from a formula and mirrors it, and then add boxes, sail and gear at fixed places. Those
 * places suit the hull's measures given in the same method, so a change to the hull means moving
 * them as well. The order of a quad's corners decides which side is seen; thin things are
 * therefore drawn twice and mirrored ones in reverse.
 */
using System.Numerics;
using static OrrinKRAE.Content.Paints;
using static OrrinKRAE.Content.Solids;

namespace OrrinKRAE.Content;

/// <summary>Whatever swims: a hull of planks in stripes of colour, and what belongs on it.</summary>
public static class Boats
{
    /// <summary>
    /// The hull has 12 steps from end to end and 4 rows from keel to rim.
    /// </summary>
    private const int Along = 12, Up = 4;

    private static readonly Vector3 Floor = Rgb(0xDDB380);

    /// <summary>A boat for two and their fish.</summary>
    public static Surface Rowing()
    {
        // Width and length are given as halves: this boat is 1.7 wide and 3.8 long.
        Surface boat = Hull(0.85f, 1.9f, 0.72f, Coral, Rgb(0xC9563F));
        foreach (float z in (ReadOnlySpan<float>)[0.6f, -0.55f])
            boat.Add(Box(new(0, 0.5f, z), new(0.66f, 0.035f, 0.15f), Floor));
        return boat.Add(Box(new(0.42f, 0.62f, 0.1f), new(0.03f, 0.025f, 1.25f), Timber))
            .Add(Box(new(0.42f, 0.62f, -1.2f), new(0.09f, 0.02f, 0.24f), Cream));
    }

    public static Surface Sailing()
    {
        Surface ship = Hull(1.35f, 3.6f, 1.5f, Rgb(0xA9483A), Blue);
        ship.Add(Lathe(new(0, 0.8f, 0.5f), DarkWood, 7, true, new(0.12f, 0), new(0.07f, 5.6f), new(0, 5.7f)))
            .Add(Box(new(0, 1.9f, -0.95f), new(0.05f, 0.05f, 1.5f), DarkWood));
        const int Strips = 5;
        // Each strip is narrower by a fifth of 2.55: the lowest goes from 2.55 to 2.04, and the
        // top one from 0.51 to nothing, which makes the sail a triangle.
        for (int i = 0; i < Strips; i++)
        {
            // The sail, in strips that belly in the wind.
            float low = 2 + i * 0.74f, high = low + 0.74f, wideLow = 2.55f * (1 - i / (float)Strips),
                wideHigh = 2.55f * (1 - (i + 1) / (float)Strips);
            Vector3 color = i % 2 == 0 ? Cream : Rgb(0xF2B48A), a = new(0, low, 0.4f), b = new(0, high, 0.4f),
                c = new(0.22f, high, 0.4f - wideHigh), d = new(0.28f, low, 0.4f - wideLow);
            Quad(ship, a, b, c, d, color);
            // The same strip with its corners in reverse, for whoever looks from the other side,
            // and a little darker.
            Quad(ship, d, c, b, a, color * 0.92f);
        }
        Vector3 gold = Rgb(0xF0B84A);
        Quad(ship, new(0, 6.3f, 0.5f), new(0, 6.3f, -0.3f), new(0, 6.05f, -0.1f), new(0, 6.0f, 0.5f), gold);
        // The back of the flag, again by reversing the corners.
        Quad(ship, new(0, 6.0f, 0.5f), new(0, 6.05f, -0.1f), new(0, 6.3f, -0.3f), new(0, 6.3f, 0.5f), gold);
        ship.Add(Box(new(-0.5f, 1.05f, -1.4f), new(0.32f, 0.26f, 0.32f), Timber))
            .Add(Box(new(0.4f, 1, -1.9f), new(0.28f, 0.2f, 0.28f), Rgb(0xC99A64)))
            .Add(Ellipsoid(new(0.45f, 0.8f, -0.8f), new(0.26f, 0.2f, 0.3f), Rgb(0x6FA8A0), 8, 4));
        return ship.Add(HarbourProps.Line(new(0, 6, 0.5f), new(0, 1.7f, 3.4f), 0.05f));
    }

    /// <summary>Pointed at both ends.</summary>
    /// <param name="band">The stripe below the rim.</param>
    private static Surface Hull(float half, float length, float height, Vector3 keel, Vector3 band)
    {
        var hull = new Surface();
        // A point on the right half of the hull. A positive inside moves it inwards, for the rim
        // and the inner wall.
        Vector3 At(int step, int row, float inside)
        {
            // Runs from -1 at one end to 1 at the other; end is 0 in the middle and 1 at both
            // tips.
            float along = step * 2f / Along - 1, up = row / (float)Up, end = MathF.Abs(along);
            // The width falls to nothing at the tips and along the keel, where the sine is 0, so
            // the planks close there without a gap. Max keeps the base from going below zero, for
            // which Pow with a broken exponent gives NaN.
            float wide = half * MathF.Pow(MathF.Max(0, 1 - MathF.Pow(end, 2.3f)), 0.62f)
                * MathF.Pow(MathF.Sin(up * MathF.PI / 2), 0.55f);
            // Keel and rim both rise towards the tips. With a height of 0.72 the rim is at about
            // 0.62 in the middle and 0.81 at the ends.
            float low = height * 0.35f * end * end * end, top = height * (0.86f + 0.26f * end * end);
            return new Vector3(MathF.Max(0, wide - inside), low + (top - low) * MathF.Pow(up, 1.3f), along * (length - inside));
        }
        foreach (float turn in (ReadOnlySpan<float>)[1, -1])
        {
            void Face(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 color)
            {
                Vector3 mirror = new(turn, 1, 1);
                // Mirroring turns a face inside out, so the left half takes the corners in reverse
                // order.
                if (turn > 0)
                    Quad(hull, a, b, c, d, color);
                else
                    Quad(hull, d * mirror, c * mirror, b * mirror, a * mirror, color);
            }
            for (int i = 0; i < Along; i++)
            {
                for (int row = 0; row < Up; row++)
                    Face(At(i, row, 0), At(i, row + 1, 0), At(i + 1, row + 1, 0), At(i + 1, row, 0),
                        row switch { 0 => keel, Up - 1 => band, _ => Coral });
                // The rim, 0.11 wide, joins the outer planks to the inner wall.
                Face(At(i, Up, 0), At(i, Up, 0.11f), At(i + 1, Up, 0.11f), At(i + 1, Up, 0), Cream);
                Vector3 a = At(i, Up, 0.11f), b = At(i + 1, Up, 0.11f), c = At(i + 1, 2, 0.11f), d = At(i, 2, 0.11f);
                Face(b, a, d, c, DarkWood * 1.15f);
                // The floor lies at row 2, halfway up the rows, and reaches from the inner wall to
                // the middle line, where the mirrored half meets it. Light and dark steps look
                // like boards.
                Face(d, d with { X = 0 }, c with { X = 0 }, c, Floor * (i % 2 == 0 ? 0.95f : 0.85f));
            }
        }
        return hull;
    }
}
