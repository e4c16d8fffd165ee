/*
 * Builds coloured triangle bodies as Surface objects: ellipsoids, tapered boxes and shapes turned
 * around an upright axis. Box and the flat walls of Lathe go through Quad, which works out one
 * normal per face and drops faces without area, while Ellipsoid and smooth Lathe walls write their
 * own normals. Quad counts its indices from the present size of Positions, so it can append to a
 * filled Surface; Ellipsoid counts from zero and needs its fresh one.
 */
using System.Numerics;

namespace OrrinKRAE.Content;

/// <summary>Plain bodies with sharp outlines, made of few triangles: eyes, buttons, planks, blades.</summary>
public static class Solids
{
    public static Surface Ellipsoid(Vector3 center, Vector3 radii, Vector3 color, int around = 10, int up = 7)
    {
        var made = new Surface();
        for (int row = 0; row <= up; row++)
        {
            var (sinUp, cosUp) = MathF.SinCos(MathF.PI * row / up - MathF.PI / 2);
            for (int side = 0; side <= around; side++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * side / around);
                var on = new Vector3(cos * cosUp, sinUp, sin * cosUp);
                // Dividing by the radii once more gives the direction of the ellipsoid's slope, so
                // flattened bodies are shaded correctly. No radius may be zero.
                made.Corner(center + on * radii, Vector3.Normalize(on / radii), color);
            }
        }
        for (int row = 0; row < up; row++)
        {
            for (int side = 0; side < around; side++)
            {
                // b lies straight above a in the next row. Rows hold around + 1 corners because
                // the seam is doubled: with around 10, side 3 of row 2 gives a = 25 and b = 36.
                int a = row * (around + 1) + side, b = a + around + 1;
                // In the bottom row a and a + 1 meet at the pole, in the top row b and b + 1 do,
                // so the triangle without area is left out.
                if (row > 0)
                    made.Indices.AddRange([a, b, a + 1]);
                if (row < up - 1)
                    made.Indices.AddRange([a + 1, b, b + 1]);
            }
        }
        return made;
    }

    public static Surface Box(Vector3 center, Vector3 half, Vector3 color, float taper = 1)
    {
        var made = new Surface();
        foreach (Vector3 normal in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY,
            Vector3.UnitZ, -Vector3.UnitZ])
        {
            Vector3 up = normal.Y == 0 ? Vector3.UnitY : Vector3.UnitZ, right = Vector3.Cross(up, normal);
            Vector3[] corners = [normal - right - up, normal - right + up, normal + right + up, normal + right - up];
            for (int i = 0; i < 4; i++)
            {
                // The top may be smaller than the bottom.
                float narrow = corners[i].Y > 0 ? taper : 1;
                corners[i] = center + corners[i] * half * new Vector3(narrow, 1, narrow);
            }
            // The reversed order makes Quad's cross product point outwards along normal. With a
            // taper of 0 the top shrinks to a point and Quad drops it, leaving a pyramid.
            Quad(made, corners[0], corners[3], corners[2], corners[1], color);
        }
        return made;
    }

    /// <summary>Turned around an upright axis from an outline of (radius, height), from bottom to top.</summary>
    public static Surface Lathe(Vector3 foot, Vector3 color, int sides, bool smooth, params Vector2[] outline)
    {
        var made = new Surface();
        for (int i = 0; i + 1 < outline.Length; i++)
        {
            Vector2 a = outline[i], b = outline[i + 1];
            for (int side = 0; side < sides; side++)
            {
                Vector3 At(Vector2 point, int turn)
                {
                    var (sin, cos) = MathF.SinCos(MathF.Tau * turn / sides);
                    return foot + new Vector3(cos * point.X, point.Y, sin * point.X);
                }
                if (!smooth)
                {
                    Quad(made, At(a, side), At(b, side), At(b, side + 1), At(a, side + 1), color);
                    continue;
                }
                // The outline's direction turned by a quarter: (1, 0) to (1, 2) gives (1, 0),
                // straight outwards, and an outline running outwards at one height faces down.
                Vector2 slope = Vector2.Normalize(new Vector2(b.Y - a.Y, a.X - b.X));
                int first = made.Positions.Count;
                foreach (var (point, turn) in (ReadOnlySpan<(Vector2, int)>)[(a, side), (b, side), (b, side + 1), (a, side + 1)])
                {
                    var (sin, cos) = MathF.SinCos(MathF.Tau * turn / sides);
                    made.Corner(At(point, turn), new Vector3(cos * slope.X, slope.Y, sin * slope.X), color);
                }
                made.Indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
            }
        }
        return made;
    }

    /// <summary>A flat face, clockwise from its front.</summary>
    public static void Quad(Surface into, Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 color)
    {
        Vector3 normal = Vector3.Cross(b - a, c - a);
        // Where b and c coincide, as at the tip of a lathe, the first three corners span nothing,
        // so the other triangle gives the normal.
        if (normal.LengthSquared() < 1e-14f)
            normal = Vector3.Cross(c - a, d - a);
        if (normal.LengthSquared() < 1e-14f)
            return;
        normal = Vector3.Normalize(normal);
        int first = into.Positions.Count;
        foreach (Vector3 corner in (ReadOnlySpan<Vector3>)[a, b, c, d])
            into.Corner(corner, normal, color);
        into.Indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
    }
}
