/*
 * Makes the meshes of simple bodies in code. The round ones are outlines of (distance from the
 * axis, height) that Turned sweeps around the upright axis, with normals computed from the
 * triangles. The cube is built face by face with its own normals. Each call makes a new mesh,
 * already measured.
 */
using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>
/// The plain bodies: a ball and a box one metre across, a capsule and a cylinder one wide and two tall, each around its middle.
/// </summary>
public static class Shapes
{
    private const int Sides = 20;

    public static Mesh Sphere() => Turned(Arc(0, -90, 90, 10));

    /// <summary>
    /// The lower arc ends at height -0.5 and the upper begins at 0.5; the triangles between them
    /// are the straight wall.
    /// </summary>
    public static Mesh Capsule() => Turned([.. Arc(-0.5f, -90, 0, 6), .. Arc(0.5f, 0, 90, 6)]);

    public static Mesh Cylinder() => Turned([new(0, -1), new(0.5f, -1), new(0.5f, -1), new(0.5f, 1), new(0.5f, 1), new(0, 1)]);

    public static Mesh Cube()
    {
        var positions = new List<Vector3>();
        var normals = new List<Vector3>();
        var indices = new List<int>();
        foreach (Vector3 normal in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY,
            Vector3.UnitZ, -Vector3.UnitZ])
        {
            // Top and bottom need another up, as the cross product of parallel vectors is zero.
            Vector3 up = normal.Y == 0 ? Vector3.UnitY : Vector3.UnitZ, right = Vector3.Cross(up, normal);
            int first = positions.Count;
            positions.AddRange([(normal - right - up) / 2, (normal - right + up) / 2, (normal + right + up) / 2,
                (normal + right - up) / 2]);
            normals.AddRange([normal, normal, normal, normal]);
            // Four vertices for each face alone keep the edges sharp. The order makes the cross
            // product of the edges point outward, as in ComputeNormals.
            indices.AddRange([first, first + 2, first + 1, first, first + 3, first + 2]);
        }
        return new Mesh { Positions = [.. positions], Normals = [.. normals], Indices = [.. indices] }.Measure();
    }

    private static Vector2[] Arc(float height, float from, float to, int steps) =>
        [.. Enumerable.Range(0, steps + 1).Select(i =>
        {
            // From -90 to 90 in 10 steps, step 0 is the bottom (0, -0.5) and step 5 the widest
            // point (0.5, 0).
            var (sin, cos) = MathF.SinCos((from + (to - from) * i / steps) * MathF.PI / 180);
            return new Vector2(cos, sin) / 2 + new Vector2(0, height);
        })];

    /// <summary>Turns an outline, given from bottom to top, around the upright axis. Doubled points make sharp edges.</summary>
    private static Mesh Turned(Vector2[] outline)
    {
        var positions = new List<Vector3>();
        var indices = new List<int>();
        // One column more than sides: the last lies on the first, so the indices below need no
        // wrapping around.
        for (int side = 0; side <= Sides; side++)
        {
            var (sin, cos) = MathF.SinCos(side * MathF.Tau / Sides);
            positions.AddRange(outline.Select(point => new Vector3(point.X * cos, point.Y, point.X * sin)));
        }
        for (int side = 0; side < Sides; side++)
        {
            for (int i = 0; i + 1 < outline.Length; i++)
            {
                // The same point in this column and the next: with 11 points, side 2 and point 3
                // give 25 and 36. Between doubled points the triangles have no area and add
                // nothing to the normals, so each twin keeps its own face's.
                int a = side * outline.Length + i, b = a + outline.Length;
                indices.AddRange([a, a + 1, b + 1, a, b + 1, b]);
            }
        }
        return new Mesh { Positions = [.. positions], Indices = [.. indices] }.ComputeNormals().Measure();
    }
}
