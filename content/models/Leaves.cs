/*
 * Covers a surface with small four-cornered leaves, as many as its area calls for. Leafy walks the
 * triangles, picks spots by noise and blends place, normal and colour there; Hang then lays one
 * leaf on each spot. The leaves gather in a surface of their own, so that the walk does not meet
 * them, and join the crown, which is itself changed, only at the end.
 */
using System.Numerics;

namespace OrrinKRAE.Content;

/// <summary>Single leaves on a crown, each a little lighter or darker than what it lies on.</summary>
public static class Leaves
{
    /// <summary>Strews leaves that hang down over a surface, and takes them into it.</summary>
    /// <param name="length">Of one leaf, in metres.</param>
    /// <param name="close">How much of the surface they cover.</param>
    public static Surface Leafy(this Surface crown, float length, float close = 0.42f)
    {
        var leaves = new Surface();
        // The crown area that one leaf stands for: at length 0.2, wide is 0.072 and each is 0.0144
        // / 0.42 = 0.034, so a square metre gets about 29.
        float wide = length * 0.36f, each = length * wide / close, due = 0;
        for (int i = 0; i < crown.Indices.Count; i += 3)
        {
            int a = crown.Indices[i], b = crown.Indices[i + 1], c = crown.Indices[i + 2];
            Vector3 toB = crown.Positions[b] - crown.Positions[a], toC = crown.Positions[c] - crown.Positions[a];
            // The rest below 1 passes on to the next triangle, so triangles smaller than each
            // still count.
            due += Vector3.Cross(toB, toC).Length() / 2 / each;
            for (; due >= 1; due--)
            {
                int seed = leaves.Positions.Count;
                float u = Noise.Spot(seed, 1, 71), v = Noise.Spot(seed, 2, 71);
                // Folds the outer half of the parallelogram back onto the triangle: (0.8, 0.6)
                // becomes (0.2, 0.4).
                if (u + v > 1)
                    (u, v) = (1 - u, 1 - v);
                Vector3 Between(List<Vector3> of) => of[a] + (of[b] - of[a]) * u + (of[c] - of[a]) * v;
                Hang(leaves, Between(crown.Positions), Vector3.Normalize(Between(crown.Normals)), Between(crown.Colors), seed,
                    length, wide);
            }
        }
        return crown.Add(leaves);
    }

    private static void Hang(Surface leaves, Vector3 at, Vector3 outward, Vector3 color, int seed, float length, float wide)
    {
        float turn = Noise.Spot(seed, 3, 71) * MathF.Tau;
        var (sin, cos) = MathF.SinCos(turn);
        Vector3 down = new Vector3(sin, 0, cos) * 0.6f - Vector3.UnitY;
        // Without its share along outward, the leaf lies flat on the crown; only lift raises its
        // tip and sides.
        down = Vector3.Normalize(down - outward * Vector3.Dot(down, outward));
        Vector3 aside = Vector3.Cross(outward, down) * (wide / 2), half = down * (length / 2), lift = outward * (length * 0.2f);
        int first = leaves.Positions.Count;
        float light = 0.84f + 0.28f * Noise.Spot(seed, 4, 71);
        foreach (var (corner, more) in (ReadOnlySpan<(Vector3, float)>)[(at - half, 0), (at + aside + lift * 0.7f, 0),
            (at + half + lift, 0.1f), (at - aside + lift * 0.7f, 0)])
            leaves.Corner(corner, outward, Vector3.Min(color * (light + more), Vector3.One));
        // In this order both triangles turn their front outward.
        leaves.Indices.AddRange([first, first + 2, first + 1, first, first + 3, first + 2]);
    }
}
