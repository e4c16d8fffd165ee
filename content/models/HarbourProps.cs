/*
 * Makes the props of the harbour as coloured surfaces, looked up by name in All and built anew
 * whenever an entry is called. Each builder joins boxes, lathed shapes, ellipsoids and quads, or
 * builds a sculpture and adds details to it, with y = 0 as the ground for most of them. Pole,
 * Basket, Line and Wheel are the pieces that builders share. Irregular sizes and shades come from
 * Noise.Spot fed with loop indices, with a different last number for each property that varies.
 */
using System.Numerics;
using static OrrinKRAE.Content.Paints;
using static OrrinKRAE.Content.Solids;

namespace OrrinKRAE.Content;

/// <summary>What stands about where people live.</summary>
public static class HarbourProps
{
    /// <summary>
    /// The values are functions, not surfaces, so filling the table builds nothing and a caller may
    /// alter what it gets without touching a shared copy. Names are matched with exact case.
    /// </summary>
    public static IReadOnlyDictionary<string, Func<Surface>> All { get; } = new Dictionary<string, Func<Surface>>
    {
        ["laundry"] = () => Pole(-1.6f, 2.1f).Add(Pole(1.6f, 2.1f)).Add(Line(new(-1.6f, 2, 0), new(1.6f, 2, 0), 0.16f))
            .Add(Basket(0.9f, 0.5f)),
        ["cart"] = Cart,
        ["planter"] = Planter,
        ["pole"] = () => Pole(0, 3.3f).Add(Ellipsoid(new(0, 3.36f, 0), new(0.1f), Gold, 7, 5)),
        ["bunting"] = Bunting,
        ["woodpile"] = Woodpile,
        ["cabbages"] = Cabbages,
        ["hedge"] = Hedge,
        ["drywall"] = DryWall,
        ["table"] = Table,
        ["ship"] = Boats.Sailing,
        ["signpost"] = SignPost,
        ["terracewall"] = TerraceWall,
        ["well"] = Well,
        ["stairs"] = Stairs,
        ["cat"] = Cat,
    };

    /// <summary>
    /// The profile pairs are radius and height. It starts at -0.2 so that the foot is sunk in the
    /// ground, and ends at radius 0 to close the top.
    /// </summary>
    public static Surface Pole(float x, float height) =>
        Lathe(new(x, 0, 0), DarkWood, 6, true, new(0.08f, -0.2f), new(0.055f, height), new(0, height + 0.03f));

    /// <summary>
    /// The profile climbs the outside, crosses the rim and goes down inside to 0.18, where the
    /// cream heap hides that there is no floor.
    /// </summary>
    private static Surface Basket(float x, float z) =>
        Lathe(new(x, 0, z), Rgb(0xD2A468), 9, true, new(0.24f, 0), new(0.31f, 0.26f), new(0.26f, 0.26f), new(0.24f, 0.18f))
            .Add(Ellipsoid(new(x, 0.22f, z), new(0.25f, 0.1f, 0.25f), Cream, 8, 4));

    /// <summary>A rope that hangs through a little.</summary>
    public static Surface Line(Vector3 from, Vector3 to, float sag, int parts = 8)
    {
        // With parts at zero or below the loop doesn't run and the surface stays empty.
        var line = new Surface();
        Vector3 At(int i)
        {
            // The cast keeps this from being a whole-number division, which would give 0 until the
            // last point.
            float way = i / (float)parts;
            // A parabola that is 0 at both ends and exactly sag in the middle: at way 0.5, 4 * sag
            // * 0.25 = sag, so the laundry rope drops from 2 to 1.84.
            return Vector3.Lerp(from, to, way) - new Vector3(0, 4 * sag * way * (1 - way), 0);
        }
        for (int i = 0; i < parts; i++)
        {
            // Two crossed strips, one upright and one flat, keep the rope visible from the side
            // and from above. The flat one gets its width along z, which suits ropes running along
            // x, as the laundry and the bunting do.
            foreach (Vector3 side in (ReadOnlySpan<Vector3>)[new(0, 0.018f, 0), new(0, 0, 0.018f)])
            {
                Quad(line, At(i) - side, At(i) + side, At(i + 1) + side, At(i + 1) - side, Rope);
                // The same strip with its corners in reverse order, to be seen from behind.
                Quad(line, At(i + 1) - side, At(i + 1) + side, At(i) + side, At(i) - side, Rope);
            }
        }
        return line;
    }

    /// <summary>
    /// The wheel stands in the YZ plane with its axle along x; at is the hub, so its height must
    /// equal the radius for the rim to touch the ground.
    /// </summary>
    private static Surface Wheel(Vector3 at, float radius)
    {
        var wheel = new Surface();
        for (int i = 0; i < 10; i++)
        {
            Vector3 On(int step, float r)
            {
                // Step 10 is a full turn and meets step 0 again, which closes the ring.
                var (sin, cos) = MathF.SinCos(step * MathF.Tau / 10);
                return at + new Vector3(0, sin * r, cos * r);
            }
            foreach (float x in (ReadOnlySpan<float>)[-0.04f, 0.04f])
            {
                Vector3 off = new(x, 0, 0), a = On(i, radius) + off, b = On(i + 1, radius) + off,
                    c = On(i + 1, radius * 0.8f) + off, d = On(i, radius * 0.8f) + off;
                // The corner order is turned round for the inner x, so that the two flat faces of
                // the rim look away from each other.
                if (x < 0)
                    Quad(wheel, a, d, c, b, DarkWood);
                else
                    Quad(wheel, a, b, c, d, DarkWood);
            }
            Vector3 side = new(0.04f, 0, 0);
            Quad(wheel, On(i, radius) - side, On(i + 1, radius) - side, On(i + 1, radius) + side, On(i, radius) + side,
                DarkWood * 1.1f);
        }
        // Each bar runs through the hub from rim to rim, so three bars 60 degrees apart make six
        // spokes. They are turned about the origin first and moved to the hub after; the other
        // order would swing them away from it.
        for (int i = 0; i < 3; i++)
            wheel.Add(Box(Vector3.Zero, new(0.025f, radius * 0.85f, 0.03f), Timber),
                Matrix4x4.CreateRotationX(i * MathF.PI / 3) * Matrix4x4.CreateTranslation(at));
        return wheel;
    }

    private static Surface Cart()
    {
        Surface cart = Box(new(0, 0.62f, 0), new(0.55f, 0.05f, 0.85f), Timber).Add(Wheel(new(-0.66f, 0.42f, -0.1f), 0.42f))
            .Add(Wheel(new(0.66f, 0.42f, -0.1f), 0.42f));
        // One side board and one shaft for each side; the shaft is drawn in to 0.85 of x and
        // reaches from z 0.75 to 1.75.
        foreach (float x in (ReadOnlySpan<float>)[-0.53f, 0.53f])
            cart.Add(Box(new(x, 0.8f, 0), new(0.03f, 0.16f, 0.85f), Rgb(0x4FA3A0)))
                .Add(Box(new(x * 0.85f, 0.6f, 1.25f), new(0.035f, 0.035f, 0.5f), DarkWood));
        // The end boards close the box, and the post from the ground to 0.6 props up the shaft
        // end.
        cart.Add(Box(new(0, 0.8f, -0.83f), new(0.53f, 0.16f, 0.03f), Rgb(0x4FA3A0)))
            .Add(Box(new(0, 0.8f, 0.83f), new(0.53f, 0.16f, 0.03f), Rgb(0x4FA3A0)))
            .Add(Box(new(0.3f, 0.3f, 0.9f), new(0.04f, 0.3f, 0.04f), DarkWood));
        // Rows of four by whole-number division: i = 21 lands in column 1 of row 5, the last row,
        // which has two. Multiplying by 7 before taking the rest by 5 scatters the colours (i = 1
        // gives 2, i = 2 gives 4), so neighbours along and across the rows differ.
        for (int i = 0; i < 22; i++)
            cart.Add(Ellipsoid(new(-0.36f + i % 4 * 0.24f, 0.93f + Noise.Spot(i, 3) * 0.14f, -0.66f + i / 4 * 0.26f),
                new(0.15f, 0.12f, 0.15f), (i * 7 % 5) switch
                {
                    0 => Coral,
                    1 => Rgb(0xFF9DBB),
                    2 => Gold,
                    3 => Rgb(0x7FB35A),
                    _ => Cream
                }, 6, 4));
        return cart;
    }

    private static Surface Planter()
    {
        Surface made = Box(new(0, 0.22f, 0), new(0.62f, 0.22f, 0.26f), Rgb(0xB9785A), 1.08f)
            .Add(Box(new(0, 0.43f, 0), new(0.6f, 0.03f, 0.24f), Rgb(0x5A4236)));
        for (int i = 0; i < 13; i++)
        {
            // Seven plants in the first row and six in the second: i = 7 starts again at x -0.52
            // with z going from -0.1 to 0.1.
            float x = -0.52f + i % 7 * 0.175f, z = i / 7 * 0.2f - 0.1f;
            made.Add(Ellipsoid(new(x, 0.53f, z), new(0.12f, 0.11f, 0.12f), Rgb(0x6FA04C), 6, 4))
                .Add(Ellipsoid(new(x + 0.03f, 0.66f + i % 2 * 0.05f, z), new(0.08f, 0.06f, 0.08f),
                    (i % 3) switch { 0 => Rgb(0xFF8FB0), 1 => Cream, _ => Gold }, 6, 4));
        }
        return made;
    }

    /// <summary>Pennants on a rope between two poles that stand eight metres apart.</summary>
    private static Surface Bunting()
    {
        Surface made = Line(new(-4, 3.2f, 0), new(4, 3.2f, 0), 0.55f, 14);
        for (int i = 0; i < 15; i++)
        {
            // Must follow the rope above: 2.2 is 4 times its sag of 0.55. Change one and the
            // pennants leave the rope. The middle one, i = 7, hangs at 3.2 - 2.2 * 0.25 = 2.65.
            float way = (i + 0.5f) / 15, x = -4 + way * 8, y = 3.2f - 2.2f * way * (1 - way);
            Vector3 color = (i % 4) switch { 0 => Coral, 1 => Cream, 2 => Blue, _ => Gold }, a = new(x - 0.17f, y, 0),
                b = new(x + 0.17f, y, 0), c = new(x, y - 0.42f, 0.05f);
            // Giving c twice folds the quad into a triangle; the second one, in reverse order and
            // darker, is the back.
            Quad(made, a, b, c, c, color);
            Quad(made, b, a, c, c, color * 0.9f);
        }
        return made;
    }

    private static Surface Woodpile()
    {
        var made = new Surface();
        for (int i = 0; i < 15; i++)
        {
            // Rows of six, five and four logs: i = 6 starts the second row and i = 11 the third. A
            // different number of logs needs these limits changed too.
            int row = i < 6 ? 0 : i < 11 ? 1 : 2, column = row == 0 ? i : row == 1 ? i - 6 : i - 11;
            // Each row moves along by half the spacing of 0.3 and up by 0.25, so logs of radius
            // 0.15 settle into the gaps of the row below.
            var at = new Vector3(-0.75f + column * 0.3f + row * 0.15f, 0.15f + row * 0.25f, 0);
            // A log is lathed upright, then laid along z by the quarter turn before it is moved
            // into place. The pale disc at its top end thereby comes to face +Z.
            made.Add(
                Lathe(default, Rgb(0x8A6242) * (0.85f + 0.3f * Noise.Spot(i, 9)), 7, true, new(0.15f, -0.45f), new(0.15f, 0.45f))
                    .Add(Lathe(new(0, 0.45f, 0), Rgb(0xE2C08A), 7, false, new(0.15f, 0), new(0, 0.01f))),
                Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateTranslation(at));
        }
        return made.Add(Box(new(1.15f, 0.2f, 0.5f), new(0.04f, 0.3f, 0.04f), Timber))
            .Add(Box(new(1.15f, 0.48f, 0.44f), new(0.05f, 0.07f, 0.14f), Rgb(0xB8C0D0)));
    }

    private static Surface Cabbages()
    {
        Surface made = Box(new(0, 0.05f, 0), new(1.5f, 0.12f, 1), Rgb(0x7A5A44), 0.95f);
        for (int i = 0; i < 15; i++)
        {
            // Five columns and three rows: i = 7 is column 2 of row 1, which is the centre of the
            // bed.
            float x = -1.2f + i % 5 * 0.6f, z = -0.6f + i / 5 * 0.6f;
            // The middle row gets an orange ball with a leaf beside it, the outer rows a pale head
            // on a flat spread of leaves.
            if (i / 5 == 1)
                made.Add(Ellipsoid(new(x, 0.28f, z), new(0.16f, 0.14f, 0.16f), Rgb(0xE8823C), 8, 5))
                    .Add(Ellipsoid(new(x + 0.15f, 0.2f, z + 0.1f), new(0.16f, 0.03f, 0.12f), Rgb(0x5E9A48), 6, 3));
            else
                made.Add(Ellipsoid(new(x, 0.2f, z), new(0.24f, 0.1f, 0.24f), Rgb(0x5E9A48), 7, 4))
                    .Add(Ellipsoid(new(x, 0.28f, z), new(0.14f, 0.13f, 0.14f), Rgb(0xA9D27A), 7, 5));
        }
        return made;
    }

    /// <summary>Trimmed once a year: tufts in two rows, dark in between, with blossoms on the sunny side.</summary>
    private static Surface Hedge()
    {
        const int Tufts = 14;
        var made = new Sculpture { Blend = 0.05f }.Block(new(0, 0.3f, 0), new(1.16f, 0.36f, 0.3f), 0.1f);
        for (int i = 0; i < Tufts; i++)
        {
            // Tufts come in pairs: i / 2 picks one of seven places along x, from -1.08 to 1.08,
            // and the odd or even i picks side 1 or -1. Changing Tufts alone lengthens the row
            // beyond the block it grows from.
            float x = -1.08f + i / 2 * 0.36f, side = i % 2 * 2 - 1;
            made.Ball(new(x + 0.09f * side, 0.58f + 0.16f * Noise.Spot(i, 5), side * (0.17f + 0.06f * Noise.Spot(i, 6))),
                0.23f + 0.06f * Noise.Spot(i, 7));
        }
        // The green given to Build is replaced, since the colour passed in is not used. Height
        // alone gives 0 at y 0.2 and 1 at y 1, and the noise breaks up the border between dark and
        // light.
        Surface hedge = made.Build(0.13f, 300, Rgb(0x5E9A48)).Paint((at, normal, color) =>
            Paints.Mix(Rgb(0x2F6440), Rgb(0xA4C65A),
                at.Y * 1.25f - 0.25f + (Noise.At(at.X * 6, at.Z * 6 + at.Y * 5, 3) - 0.5f) * 0.7f));
        for (int i = 0; i < 9; i++)
        {
            // Runs through -1, 0 and 1, so blossoms sit at the back, on top and in front; those at
            // the sides start 0.16 lower. They are added after Paint and so keep their own
            // colours.
            float side = i % 3 - 1;
            hedge.Add(Ellipsoid(new(-1 + i * 0.25f, 0.84f - 0.16f * MathF.Abs(side) + 0.06f * Noise.Spot(i, 12), side * 0.3f),
                new(0.055f), i % 2 == 0 ? Cream : Rgb(0xFF9DBB), 5, 3));
        }
        return hedge;
    }

    private static Surface DryWall()
    {
        var wall = new Surface();
        for (int row = 0; row < 3; row++)
        {
            for (int i = 0; i < 5; i++)
            {
                // Odd rows move 0.12 along, and the 0.06 taken off below centres the two
                // positions, so that joints don't line up from row to row.
                float shift = row % 2 * 0.12f, size = 0.2f + 0.035f * Noise.Spot(i, row, 31);
                wall.Add(Box(new(-0.92f + i * 0.46f + shift - 0.06f, 0.13f + row * 0.25f,
                    (Noise.Spot(i, row, 32) - 0.5f) * 0.08f), new(size, 0.125f, 0.24f),
                    Paints.Mix(Stone, Rgb(0xA89AA6), Noise.Spot(i, row, 33)) * (0.9f + 0.2f * Noise.Spot(i, row, 34)), 0.92f));
            }
        }
        // Growth in green: one flat patch along the top, which lies at about 0.755, and one on the
        // +Z face.
        return wall.Add(Ellipsoid(new(-0.5f, 0.77f, 0.05f), new(0.35f, 0.07f, 0.22f), Rgb(0x7FA04C), 7, 3))
            .Add(Ellipsoid(new(0.7f, 0.6f, 0.22f), new(0.2f, 0.22f, 0.08f), Rgb(0x7FA04C), 6, 4));
    }

    private static Surface Table()
    {
        // The second lathe is both foot and parasol pole: it widens at the ground and runs through
        // the table top up to 2.46, just under the tip of the canopy.
        Surface made = Lathe(new(0, 0.68f, 0), Cream, 12, false, new(0.62f, 0), new(0.62f, 0.06f), new(0, 0.065f))
            .Add(Lathe(default, DarkWood, 6, true, new(0.3f, 0), new(0.05f, 0.1f), new(0.05f, 2.46f)));
        // Eight triangles from the rim at height 2 to the tip at 2.5, each drawn again in reverse
        // order and darker for the underside.
        for (int i = 0; i < 8; i++)
        {
            Vector3 Rim(int step)
            {
                var (sin, cos) = MathF.SinCos(step * MathF.Tau / 8);
                return new Vector3(cos * 1.35f, 2.0f, sin * 1.35f);
            }
            Vector3 top = new(0, 2.5f, 0), color = i % 2 == 0 ? Coral : Cream;
            Quad(made, Rim(i), top, top, Rim(i + 1), color);
            Quad(made, Rim(i + 1), top, top, Rim(i), color * 0.7f);
        }
        // For each side a stool on the ground and a small blue vessel, whose foot is at 0.74 to
        // stand on the table top.
        foreach (float x in (ReadOnlySpan<float>)[-1, 1])
        {
            made.Add(Lathe(new(x * 0.98f, 0, 0.1f), Timber, 8, false, new(0.18f, 0), new(0.14f, 0.4f), new(0.24f, 0.42f),
                new(0.24f, 0.47f), new(0, 0.48f)));
            made.Add(Lathe(new(x * 0.25f, 0.74f, 0.15f), Blue, 7, true, new(0.05f, 0), new(0.07f, 0.1f), new(0.055f, 0.09f)));
        }
        return made.Add(Ellipsoid(new(0.05f, 0.79f, -0.2f), new(0.13f, 0.07f, 0.09f), Rgb(0xD99A58), 8, 4));
    }

    private static Surface SignPost()
    {
        Surface made = Pole(0, 2.2f);
        // Height, turn about the post in radians, and colour of each board. The pointed end is a
        // small square, brought to the origin, turned by 45 degrees and set at 0.86. Its half
        // diagonal, 0.085 * 1.414 = 0.12, equals the half height of the board, so the edges meet.
        // Only then is the whole board turned and lifted.
        foreach (var (y, turn, color) in (ReadOnlySpan<(float, float, uint)>)[(1.95f, 0.3f, 0xE9C58A), (1.6f, 2.7f, 0xDDB380),
            (1.25f, -0.5f, 0xE9C58A)])
            made.Add(
                Box(new(0.42f, 0, 0), new(0.42f, 0.12f, 0.03f), Rgb(color)).Add(
                    Box(new(0.88f, 0, 0), new(0.085f, 0.085f, 0.028f), Rgb(color)),
                    Matrix4x4.CreateTranslation(-0.88f, 0, 0) * Matrix4x4.CreateRotationZ(MathF.PI / 4)
                        * Matrix4x4.CreateTranslation(0.86f, 0, 0)),
                Matrix4x4.CreateRotationY(turn) * Matrix4x4.CreateTranslation(0, y, 0));
        return made.Add(Ellipsoid(new(0.1f, 0.05f, 0.1f), new(0.3f, 0.14f, 0.26f), Stone, 7, 4));
    }

    /// <summary>Two metres of the wall that holds the terrace, with what grows out of its joints.</summary>
    private static Surface TerraceWall()
    {
        var wall = new Surface();
        for (int row = 0; row < 6; row++)
        {
            // Stones are 0.66 wide at a spacing of 0.68, which leaves narrow joints; odd rows are
            // shifted by 0.1 to break the upright ones.
            for (int i = 0; i < 3; i++)
                wall.Add(Box(new(-0.68f + i * 0.68f + row % 2 * 0.1f - 0.05f, 0.26f + row * 0.52f,
                    0.08f * Noise.Spot(i, row, 62)), new(0.33f, 0.25f, 0.42f),
                    Paints.Mix(Rgb(0xD6C0B4), Rgb(0xAE9CA4), Noise.Spot(i, row, 63)) * (0.92f + 0.14f * Noise.Spot(i, row, 64))));
        }
        // Multiplying by i % 2 leaves the even tufts at the top edge, 3.12, and lowers the odd
        // ones by a varying amount.
        for (int i = 0; i < 7; i++)
            wall.Add(Ellipsoid(new(-0.9f + i * 0.3f, 3.12f - 0.9f * Noise.Spot(i, 65) * (i % 2), 0.42f), new(0.2f, 0.2f, 0.13f),
                Paints.Mix(Rgb(0x5E9A48), Rgb(0xA8C85A), Noise.Spot(i, 66)), 6, 4));
        // The coping starts at 3.1, just inside the top row that ends at 3.11, and is deeper than
        // the stones below.
        for (int i = 0; i < 3; i++)
            wall.Add(Box(new(-0.68f + i * 0.68f, 3.2f, 0.05f), new(0.325f, 0.1f, 0.48f),
                Paints.Mix(Rgb(0xC2AEA6), Rgb(0x9E8E98), Noise.Spot(i, 68)), 0.96f));
        return wall;
    }

    private static Surface Well()
    {
        var well = new Surface();
        for (int i = 0; i < 18; i++)
        {
            // Two rings of nine stones. The upper one is turned by half a stone to cover the
            // joints: i = 9 gives 0.5 / 9 of a turn, or 20 degrees.
            float turn = (i % 9 + i / 9 * 0.5f) * MathF.Tau / 9;
            // Here the move outwards comes before the turn, so that each stone swings round the
            // middle and keeps facing it.
            well.Add(Box(Vector3.Zero, new(0.31f, 0.19f, 0.14f), Paints.Mix(Stone, Rgb(0xA89AA6), Noise.Spot(i, 67))),
                Matrix4x4.CreateTranslation(0, 0.2f + i / 9 * 0.38f, 0.82f) * Matrix4x4.CreateRotationY(turn));
        }
        // The water reaches to radius 0.72, a little under the stones, whose inner faces are at
        // 0.68, so no gap shows.
        well.Add(Lathe(new(0, 0.5f, 0), Rgb(0x3E6FA0), 10, false, new(0.72f, 0), new(0, 0.01f)))
            .Add(Box(new(0.82f, 1.45f, 0), new(0.07f, 1.05f, 0.07f), Timber))
            .Add(Box(new(-0.82f, 1.45f, 0), new(0.07f, 1.05f, 0.07f), Timber))
            .Add(Box(new(0, 1.6f, 0), new(0.8f, 0.06f, 0.06f), DarkWood))
            .Add(Box(new(0.2f, 1.4f, 0.05f), new(0.015f, 0.2f, 0.015f), Rope));
        foreach (float z in (ReadOnlySpan<float>)[-1, 1])
        {
            Vector3 a = new(-1.1f, 2.55f, 0), b = new(1.1f, 2.55f, 0), c = new(1.1f, 1.9f, z * 0.8f),
                d = new(-1.1f, 1.9f, z * 0.8f);
            // Swapping the corners by the sign of z keeps coral on the upper side of both slopes
            // and dark wood underneath.
            Quad(well, z > 0 ? b : a, z > 0 ? a : b, z > 0 ? d : c, z > 0 ? c : d, Coral);
            Quad(well, z > 0 ? a : b, z > 0 ? b : a, z > 0 ? c : d, z > 0 ? d : c, DarkWood);
        }
        return well.Add(Lathe(new(0.2f, 1.0f, 0.1f), Timber, 8, true, new(0.14f, 0), new(0.18f, 0.26f), new(0.15f, 0.26f)));
    }

    /// <summary>
    /// Eight metres to the north, three metres up. Like every thing it stands at the height of the ground in its middle.
    /// </summary>
    private static Surface Stairs()
    {
        var made = new Surface();
        for (int i = 0; i < 12; i++)
        {
            // Takes off half of the rise of 3 so that the flight runs from about -1.5 to 1.5
            // around its middle. Steps are 0.67 apart and 0.72 deep, so each overlaps the next.
            float way = (i + 0.5f) / 12, y = Noise.Step(0, 1, way + 0.03f) * 3 - 1.5f;
            made.Add(Box(new(0, y - 0.17f, -4 + way * 8), new(3.7f, 0.25f, 0.36f), Stone * (0.94f + 0.1f * (i % 2))));
        }
        foreach (float x in (ReadOnlySpan<float>)[-3.95f, 3.95f])
        {
            // The side blocks follow the same curve as the steps, one per metre; their inner edge
            // at 3.67 overlaps the steps, which end at 3.7.
            for (int i = 0; i < 8; i++)
                made.Add(Box(new(x, Noise.Step(0, 1, (i + 0.5f) / 8) * 3 - 1.4f, -3.5f + i), new(0.28f, 0.5f, 0.48f),
                    Stone * (0.9f + 0.14f * Noise.Spot(i, 51))));
        }
        return made;
    }

    /// <summary>
    /// Body, head, two ears and a tail are blended into one piece before it is coloured. Stripes
    /// are tested first, so the cream chest shows only between them; sin(z * 48) repeats every 0.13
    /// or so. The eyes are added after Paint, which would otherwise recolour them.
    /// </summary>
    private static Surface Cat() => new Sculpture { Blend = 0.05f }.Ellipsoid(new(0, 0.16f, 0), new(0.13f, 0.14f, 0.2f))
        .Ball(new(0, 0.33f, 0.17f), 0.115f).Limb(new(0.05f, 0.4f, 0.16f), new(0.08f, 0.49f, 0.15f), 0.04f, 0.01f)
        .Limb(new(-0.05f, 0.4f, 0.16f), new(-0.08f, 0.49f, 0.15f), 0.04f, 0.01f)
        .Limb(new(0, 0.1f, -0.18f), new(0.22f, 0.05f, -0.1f), 0.045f, 0.03f)
        .Build(0.045f, 320, Rgb(0xE8924E))
        .Paint((at, normal, color) => MathF.Sin(at.Z * 48) > 0.55f ? color * 0.72f : at.Y < 0.2f && at.Z > 0.1f ? Cream : color)
        .Add(Ellipsoid(new(0.045f, 0.35f, 0.275f), new(0.018f), Rgb(0x2A2030), 6, 4))
        .Add(Ellipsoid(new(-0.045f, 0.35f, 0.275f), new(0.018f), Rgb(0x2A2030), 6, 4));
}
