using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>A surface of triangles, clockwise when seen from their front. All lists but the positions may be absent.</summary>
public sealed class Mesh : IDisposable
{
    public string Name { get; init; } = "";

    public required Vector3[] Positions { get; init; }

    public Vector3[]? Normals { get; set; }

    /// <summary>Red in the lowest byte, not multiplied with alpha.</summary>
    public uint[]? Colors { get; init; }

    public Vector2[]? Uvs { get; init; }

    /// <summary>For each vertex the two bones that move it most; the first one's share is the weight, in 255ths.</summary>
    public (byte First, byte Second, byte Weight)[]? Skin { get; init; }

    /// <summary>Two more bones for each vertex and their shares of the whole, in 255ths; absent where two are enough.</summary>
    public (byte Third, byte Fourth, byte ThirdShare, byte FourthShare)[]? FineSkin { get; init; }

    public required int[] Indices { get; init; }

    public Bounds Bounds { get; private set; }

    internal uint Handle { get; set; }

    internal uint[] Buffers { get; set; } = [];

    internal bool ShortIndices => Positions.Length <= ushort.MaxValue + 1;

    internal Gpu? Gpu { get; set; }

    public Mesh Measure()
    {
        if (Positions.Length > 0)
            Bounds = new Bounds(Positions.Aggregate(Vector3.Min), Positions.Aggregate(Vector3.Max));
        return this;
    }

    /// <summary>Normals that point out of the front of each triangle, shared by the triangles around a vertex.</summary>
    public Mesh ComputeNormals()
    {
        var normals = new Vector3[Positions.Length];
        for (int i = 0; i < Indices.Length; i += 3)
        {
            int a = Indices[i], b = Indices[i + 1], c = Indices[i + 2];
            Vector3 normal = Vector3.Cross(Positions[b] - Positions[a], Positions[c] - Positions[a]);
            normals[a] += normal;
            normals[b] += normal;
            normals[c] += normal;
        }
        for (int i = 0; i < normals.Length; i++)
            normals[i] = Unit(normals[i]);
        Normals = normals;
        return this;
    }

    /// <summary>A normal one long, as the graphics card needs it: of a longer one it would see the other side.</summary>
    internal static Vector3 Unit(Vector3 normal) =>
        normal.LengthSquared() > 1e-12f ? Vector3.Normalize(normal) : Vector3.UnitY;

    public void Dispose() => Gpu?.Forget(this);
}
