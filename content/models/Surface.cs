using System.Numerics;

namespace OrrinKRAE.Content;

/// <summary>
/// Triangles with normals, colours and bones, in the game's space: x right, y up, z forward, clockwise from the front.
/// </summary>
public sealed class Surface
{
    public List<Vector3> Positions { get; } = [];
    public List<Vector3> Normals { get; } = [];
    public List<Vector3> Colors { get; } = [];
    public List<Vector2> Uvs { get; } = [];

    /// <summary>For each vertex two bones and the first one's share.</summary>
    public List<(int First, int Second, float Share)> Skin { get; } = [];
    public List<int> Indices { get; } = [];

    public int Triangles => Indices.Count / 3;

    /// <summary>One corner more. It hangs on no bone but the first.</summary>
    public void Corner(Vector3 at, Vector3 normal, Vector3 color)
    {
        Positions.Add(at);
        Normals.Add(normal);
        Colors.Add(color);
        Skin.Add((0, 0, 1));
    }

    /// <summary>Takes in another surface, moved by a matrix.</summary>
    public Surface Add(Surface other, Matrix4x4? place = null, int? bone = null)
    {
        Matrix4x4 matrix = place ?? Matrix4x4.Identity;
        int first = Positions.Count;
        Positions.AddRange(other.Positions.Select(at => Vector3.Transform(at, matrix)));
        Normals.AddRange(other.Normals.Select(normal => Vector3.Normalize(Vector3.TransformNormal(normal, matrix))));
        Colors.AddRange(other.Colors);
        Uvs.AddRange(other.Uvs);
        Skin.AddRange(bone is { } only ? other.Positions.Select(_ => (only, only, 1f)) : other.Skin);
        bool mirrored = matrix.GetDeterminant() < 0;
        for (int i = 0; i < other.Indices.Count; i += 3)
        {
            Indices.Add(first + other.Indices[i]);
            Indices.Add(first + other.Indices[i + (mirrored ? 2 : 1)]);
            Indices.Add(first + other.Indices[i + (mirrored ? 1 : 2)]);
        }
        return this;
    }

    public Surface Paint(Func<Vector3, Vector3, Vector3, Vector3> color)
    {
        for (int i = 0; i < Colors.Count; i++)
            Colors[i] = color(Positions[i], Normals[i], Colors[i]);
        return this;
    }
}
