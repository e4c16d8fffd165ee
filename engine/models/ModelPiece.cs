/*
 * Turns one primitive of a glTF model into a Mesh ready for drawing. The constructor does it all:
 * it reads the vertex lists, throws InvalidDataException when they don't fit together, and mirrors
 * the result along x. For a skinned piece, Bind packs joints and weights into bytes and fills
 * Joints on the way through PlaceOf. The bone numbers in the mesh are therefore places in Joints,
 * not joint numbers of the skin, and the order of that list must stay.
 */
using System.Numerics;
using SharpGLTF.Schema2;

namespace OrrinKRAE.Engine;

/// <summary>The mesh of one piece of a model, and those joints of its skin that move it.</summary>
internal sealed class ModelPiece
{
    /// <summary>The share of a third joint, in 255ths, that nobody misses.</summary>
    private const int Little = 6;

    public ModelPiece(string name, MeshPrimitive piece, bool skinned)
    {
        Accessor? Find(string list) => piece.GetVertexAccessor(list);
        Accessor Need(string list) => Find(list) ?? throw new InvalidDataException("it has no " + list);
        Vector3[] positions = GltfFile.Vectors(Need("POSITION"));
        int[] corners = GltfFile.Corners(piece);
        // The cast to uint turns a negative corner into a huge number, so one comparison catches
        // both ends of the range.
        if (corners.Length == 0 || corners.Length % 3 != 0 || Array.Exists(corners, corner => (uint)corner >= positions.Length))
            throw new InvalidDataException("it has no triangles, or false ones");
        bool lit = piece.Material is not { Unlit: true };
        // Without normals every triangle is flat, and shares its corners with no other.
        int[]? apart = lit && Find("NORMAL") is null ? corners : null;
        // Lengths are compared before corners are spread out: afterwards a list has one value per
        // corner, not per position.
        T[]? Check<T>(T[]? values) => values is null ? null
            : values.Length != positions.Length ? throw new InvalidDataException("it has lists of different lengths")
            : apart is null ? values : Array.ConvertAll(apart, corner => values[corner]);

        var (uvs, turn) = ModelSurfaces.Place(piece.Material);
        Vector2[]? places = Find(uvs) is { } list ? GltfFile.Pairs(list) : null;
        for (int i = 0; !turn.IsIdentity && i < places?.Length; i++)
            places[i] = Vector2.Transform(places[i], turn);
        uint[]? colors = Find("COLOR_0") is { } painted ? GltfFile.Colors(painted) : null;
        // The top byte is alpha; an opaque piece must not become translucent through its vertex
        // colors.
        for (int i = 0; piece.Material is null or { Alpha: AlphaMode.OPAQUE } && i < colors?.Length; i++)
            colors[i] |= 0xFF000000;
        var (skin, fine) = skinned ? Bind(Need("JOINTS_0"), Need("WEIGHTS_0")) : default;
        // Mirroring x turns each triangle inside out, so Turn swaps two of its corners to face it
        // outward again.
        Mesh = new Mesh
        {
            Name = name,
            Normals = lit && apart is null ? Mirror(Check(Array.ConvertAll(GltfFile.Vectors(Need("NORMAL")), Mesh.Unit))!) : null,
            Colors = Check(colors),
            Uvs = Check(places),
            Skin = Check(skin),
            FineSkin = Check(fine),
            Positions = Mirror(Check(positions)!),
            Indices = Turn(apart is null ? corners : [.. Enumerable.Range(0, corners.Length)]),
        }.Measure();
        if (apart is not null)
            Mesh.ComputeNormals();
        // NaN and infinity fail here, and so do sizes whose square overflows a float, such as
        // 1e20.
        if (!float.IsFinite(Mesh.Bounds.Size.LengthSquared()))
            throw new InvalidDataException("it has no end");
    }

    public Mesh Mesh { get; }

    /// <summary>Their numbers in the skin.</summary>
    public List<int> Joints { get; } = [];

    /// <summary>Sorts the joints of each corner by how much they matter, and keeps none that matters to no corner.</summary>
    private ((byte, byte, byte)[] Skin, (byte, byte, byte Share, byte)[]? Fine) Bind(Accessor joints, Accessor weights)
    {
        Vector4[] numbers = GltfFile.Fours(joints), shares = GltfFile.Fours(weights);
        var skin = new (byte, byte, byte)[numbers.Length];
        var fine = new (byte, byte, byte Share, byte)[numbers.Length];
        var four = new (float Share, float Joint)[4];
        // A joint without a share is replaced by the heaviest one, so that it takes no place in
        // Joints.
        byte Hold(int place) => PlaceOf((int)four[four[place].Share > 0 ? place : 0].Joint);
        static byte Part(float share) => (byte)(share * byte.MaxValue + 0.5f);
        for (int i = 0; i < numbers.Length; i++)
        {
            for (int k = 0; k < 4; k++)
                four[k] = (shares[i][k], numbers[i][k]);
            four.AsSpan().Sort(static (a, b) => b.Share.CompareTo(a.Share));
            // Shares 0.5, 0.3, 0.15 and 0.05 give two = 0.8 and all = 1: skin stores 0.5 / 0.8 as
            // 159, fine stores 38 and 13.
            float two = four[0].Share + four[1].Share, all = two + four[2].Share + four[3].Share;
            skin[i] = (Hold(0), Hold(1), Part(four[0].Share / two));
            fine[i] = (Hold(2), Hold(3), Part(four[2].Share / all), Part(four[3].Share / all));
        }
        // The first weight is a share of the first two joints alone, so skin still adds up when
        // fine is dropped.
        return (skin, Array.Exists(fine, corner => corner.Share > Little) ? fine : null);
    }

    /// <summary>
    /// Joints are numbered as they first appear: 7, 3, 7 give 0, 1, 0.
    /// </summary>
    private byte PlaceOf(int joint)
    {
        int place = Joints.IndexOf(joint);
        if (place < 0)
        {
            place = Joints.Count;
            Joints.Add(joint);
        }
        return place < SkinnedRenderer.MostBones
            ? (byte)place : throw new InvalidDataException($"it hangs on more than {SkinnedRenderer.MostBones} bones");
    }

    /// <summary>
    /// Changes the given array itself and returns it.
    /// </summary>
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
