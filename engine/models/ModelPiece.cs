using System.Numerics;
using SharpGLTF.Schema2;

namespace OrrinKRAE.Engine;

/// <summary>The mesh of one piece of a model, and those joints of its skin that move it.</summary>
internal sealed class ModelPiece
{
    public ModelPiece(string name, MeshPrimitive piece, bool skinned)
    {
        Accessor? Find(string list) => piece.GetVertexAccessor(list);
        Vector3[] positions = GltfFile.Vectors(Find("POSITION") ?? throw new InvalidDataException("it has no corners"));
        int[] corners = GltfFile.Corners(piece);
        if (corners.Length == 0 || corners.Length % 3 != 0 || Array.Exists(corners, corner => (uint)corner >= positions.Length))
            throw new InvalidDataException("it has no triangles, or false ones");
        bool lit = piece.Material is not { Unlit: true };
        // Without normals every triangle is flat, and shares its corners with no other.
        int[]? apart = lit && Find("NORMAL") is null ? corners : null;
        T[]? Check<T>(T[]? values) => values is null ? null
            : values.Length != positions.Length ? throw new InvalidDataException("it has lists of different lengths")
            : apart is null ? values : Array.ConvertAll(apart, corner => values[corner]);

        var (uvs, turn) = ModelSurfaces.Place(piece.Material);
        Vector2[]? places = Find(uvs) is { } list ? GltfFile.Pairs(list) : null;
        for (int i = 0; !turn.IsIdentity && i < places?.Length; i++)
            places[i] = Vector2.Transform(places[i], turn);
        uint[]? colors = Find("COLOR_0") is { } painted ? GltfFile.Colors(painted) : null;
        for (int i = 0; piece.Material is null or { Alpha: AlphaMode.OPAQUE } && i < colors?.Length; i++)
            colors[i] |= 0xFF000000;
        Mesh = new Mesh
        {
            Name = name,
            Normals = lit && apart is null ? Mirror(Check(GltfFile.Vectors(Find("NORMAL")!))!) : null,
            Colors = Check(colors),
            Uvs = Check(places),
            Skin = skinned ? Check(Bind(Find("JOINTS_0")!, Find("WEIGHTS_0")!)) : null,
            Positions = Mirror(Check(positions)!),
            Indices = Turn(apart is null ? corners : [.. Enumerable.Range(0, corners.Length)]),
        }.Measure();
        if (apart is not null)
            Mesh.ComputeNormals();
        if (!float.IsFinite(Mesh.Bounds.Size.LengthSquared()))
            throw new InvalidDataException("it has no end");
    }

    public Mesh Mesh { get; }

    /// <summary>Their numbers in the skin.</summary>
    public List<int> Joints { get; } = [];

    /// <summary>Keeps the two joints that matter most for each corner, and no joint that matters to none.</summary>
    private (byte, byte, byte)[] Bind(Accessor joints, Accessor weights)
    {
        Vector4[] numbers = GltfFile.Fours(joints), shares = GltfFile.Fours(weights);
        byte Keep(float joint)
        {
            int place = Joints.IndexOf((int)joint);
            if (place < 0)
            {
                place = Joints.Count;
                Joints.Add((int)joint);
            }
            return place < SkinnedRenderer.MostBones ? (byte)place
                : throw new InvalidDataException($"it hangs on more than {SkinnedRenderer.MostBones} bones");
        }
        var skinned = new (byte, byte, byte)[numbers.Length];
        for (int i = 0; i < numbers.Length; i++)
        {
            Vector4 four = shares[i];
            int first = 0, second = -1;
            for (int k = 1; k < 4; k++)
            {
                if (four[k] > four[first])
                    (first, second) = (k, first);
                else if (second < 0 || four[k] > four[second])
                    second = k;
            }
            float a = four[first], b = four[second];
            byte strong = Keep(numbers[i][first]);
            skinned[i] = b > 0 ? (strong, Keep(numbers[i][second]), (byte)(a * 255 / (a + b))) : (strong, strong, byte.MaxValue);
        }
        return skinned;
    }

    private static Vector3[] Mirror(Vector3[] vectors)
    {
        for (int i = 0; i < vectors.Length; i++)
            vectors[i].X = -vectors[i].X;
        return vectors;
    }

    private static int[] Turn(int[] corners)
    {
        for (int i = 0; i < corners.Length; i += 3)
            (corners[i + 1], corners[i + 2]) = (corners[i + 2], corners[i + 1]);
        return corners;
    }
}
