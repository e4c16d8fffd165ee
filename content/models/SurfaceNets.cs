/*
 * Samples a field that is negative inside the body on a regular grid and joins the cells with both
 * signs into a mesh. Make fills values first, then places one vertex per mixed cell through
 * Crossing and Settle, and last has Face lay quads across the grid edges whose ends differ in
 * sign. The vertices array links the last two steps: it keeps a cell's vertex number under its
 * lowest corner. Only Positions and Indices are filled, so normals, colours and bones are left to
 * the caller.
 */
using System.Numerics;

namespace OrrinKRAE.Content;

/// <summary>Turns a distance field into triangles: one vertex in each cell of a grid that the surface passes through.</summary>
public static class SurfaceNets
{
    public static Surface Make(Func<Vector3, float> field, Vector3 min, Vector3 max, float cell)
    {
        // These count points, not cells: 1 metre at a cell of 0.25 gives 5 points and 4 cells.
        int nx = (int)MathF.Ceiling((max.X - min.X) / cell) + 1, ny = (int)MathF.Ceiling((max.Y - min.Y) / cell) + 1,
            nz = (int)MathF.Ceiling((max.Z - min.Z) / cell) + 1;
        float[] values = new float[nx * ny * nz];
        // Layers write to separate parts of values, so no lock is needed, but field must bear
        // calls from several threads at once.
        Parallel.For(0, nz, z =>
        {
            for (int y = 0; y < ny; y++)
            {
                for (int x = 0; x < nx; x++)
                    values[(z * ny + y) * nx + x] = field(min + new Vector3(x, y, z) * cell);
            }
        });

        int At(int x, int y, int z) => (z * ny + y) * nx + x;
        var surface = new Surface();
        int[] vertices = new int[values.Length];
        Array.Fill(vertices, -1);
        for (int z = 0; z + 1 < nz; z++)
        {
            for (int y = 0; y + 1 < ny; y++)
            {
                for (int x = 0; x + 1 < nx; x++)
                {
                    if (Crossing(values, At, x, y, z) is not { } place)
                        continue;
                    vertices[At(x, y, z)] = surface.Positions.Count;
                    surface.Positions.Add(Settle(field, min + (new Vector3(x, y, z) + place) * cell, cell));
                }
            }
        }

        // Starts at 1 because a quad also needs the cells before it. The body must keep clear of
        // the first two layers of points on the low sides and the last on the high sides, or it
        // stays open there.
        for (int z = 1; z + 1 < nz; z++)
        {
            for (int y = 1; y + 1 < ny; y++)
            {
                for (int x = 1; x + 1 < nx; x++)
                {
                    bool inside = values[At(x, y, z)] < 0;
                    if (inside != values[At(x + 1, y, z)] < 0)
                        Face(surface, inside, vertices[At(x, y - 1, z - 1)], vertices[At(x, y, z - 1)], vertices[At(x, y, z)],
                            vertices[At(x, y - 1, z)]);
                    if (inside != values[At(x, y + 1, z)] < 0)
                        Face(surface, inside, vertices[At(x - 1, y, z - 1)], vertices[At(x - 1, y, z)], vertices[At(x, y, z)],
                            vertices[At(x, y, z - 1)]);
                    if (inside != values[At(x, y, z + 1)] < 0)
                        Face(surface, inside, vertices[At(x - 1, y - 1, z)], vertices[At(x, y - 1, z)], vertices[At(x, y, z)],
                            vertices[At(x - 1, y, z)]);
                }
            }
        }
        return surface;
    }

    /// <summary>The middle of the points where the surface cuts the cell's edges.</summary>
    private static Vector3? Crossing(float[] values, Func<int, int, int, int> at, int x, int y, int z)
    {
        Span<float> corners = stackalloc float[8];
        int signs = 0;
        for (int i = 0; i < 8; i++)
        {
            corners[i] = values[at(x + (i & 1), y + (i >> 1 & 1), z + (i >> 2))];
            signs |= corners[i] < 0 ? 1 << i : 0;
        }
        if (signs is 0 or 255)
            return null;
        Vector3 sum = default;
        int count = 0;
        for (int i = 0; i < 8; i++)
        {
            for (int axis = 1; axis <= 4; axis <<= 1)
            {
                // A bit that is already set changes nothing, so the cube's twelve edges are met
                // once, from their lower end.
                int other = i | axis;
                if (other == i || corners[i] < 0 == corners[other] < 0)
                    continue;
                // The share of the way to zero: -1 and 3 give 0.25. The signs differ, so the
                // divisor is not zero.
                float way = corners[i] / (corners[i] - corners[other]);
                sum += Vector3.Lerp(Corner(i), Corner(other), way);
                count++;
            }
        }
        return sum / count;
    }

    private static Vector3 Corner(int i) => new(i & 1, i >> 1 & 1, i >> 2);

    /// <summary>Moves a vertex onto the surface itself.</summary>
    private static Vector3 Settle(Func<Vector3, float> field, Vector3 point, float cell)
    {
        float step = cell * 0.25f;
        for (int i = 0; i < 2; i++)
        {
            float here = field(point);
            var slope = new Vector3(
                field(point + new Vector3(step, 0, 0)) - here,
                field(point + new Vector3(0, step, 0)) - here,
                field(point + new Vector3(0, 0, step)) - here) / step;
            float steep = slope.LengthSquared();
            if (steep < 1e-6f)
                break;
            // A Newton step: value 0.2 at steepness 2 moves the point 0.1. It is capped at one
            // cell, since a nearly flat field would throw the vertex far away.
            Vector3 move = slope * (here / steep);
            point -= move.Length() > cell ? Vector3.Normalize(move) * cell : move;
        }
        return point;
    }

    private static void Face(Surface surface, bool inside, int a, int b, int c, int d)
    {
        if (Math.Min(Math.Min(a, b), Math.Min(c, d)) < 0)
            return;
        // The order turns with the sign, so the front looks from inside to outside.
        surface.Indices.AddRange(inside ? [a, b, c, a, c, d] : [a, c, b, a, d, c]);
    }
}
