using System.Numerics;
using SharpGLTF.Schema2;

namespace OrrinKRAE.Engine;

/// <summary>
/// Reads a model from a glTF file into a template of objects: nodes with their meshes, clips, particles and lines.
/// glTF is right-handed; x is mirrored here and nowhere else. What can't be shown is left out and logged, by itself.
/// May run on any thread.
/// </summary>
public sealed class ModelFile
{
    /// <summary>
    /// Hangs on whatever is shown larger or smaller than it was made, as the bones of a figure that was drawn in centimetres:
    /// there things of their own size can hang.
    /// </summary>
    public const string OwnSize = "own size";

    /// <summary>Whoever walks through the tree goes down by calls; no figure needs so many joints in a row.</summary>
    private const int Deepest = 128;

    private readonly string _name;
    private readonly ModelRoot _file;
    private readonly SceneObject _root;
    private readonly SceneObject?[] _made;
    private readonly ModelSurfaces _surfaces;
    private readonly Dictionary<(MeshPrimitive, bool), ModelPiece> _pieces = [];
    private bool _shows;
    private InvalidDataException? _fault;

    private ModelFile(ModelRoot file, string name)
    {
        (_file, _name, _root, _surfaces) = (file, name, new SceneObject(name), new ModelSurfaces(name));
        _made = new SceneObject?[file.LogicalNodes.Count];
    }

    /// <summary>The template: a root without a place of its own, above the file's nodes. Throws on a broken file.</summary>
    public static SceneObject Read(byte[] file, string name)
    {
        try
        {
            return new ModelFile(GltfFile.Open(file), name).Build();
        }
        catch (Exception exception) when (exception is not InvalidDataException)
        {
            throw new InvalidDataException("the model is broken: " + exception.Message, exception);
        }
    }

    private SceneObject Build()
    {
        // A file without a scene shows whatever hangs on nothing.
        IEnumerable<Node> tops = _file.DefaultScene?.VisualChildren
            ?? _file.LogicalNodes.Except(_file.LogicalNodes.SelectMany(node => node.VisualChildren));
        foreach (Node node in tops)
            Hang(node, _root, 1, 0);
        for (int i = 0; i < _made.Length; i++)
        {
            if (_made[i] is { } made)
                Fill(made, _file.LogicalNodes[i]);
        }
        if (!_shows && _fault is not null)
            throw _fault;
        var clips = new List<AnimationClip>();
        foreach (Animation animation in _file.LogicalAnimations)
            Try($"the clip '{animation.Name}'", () => clips.Add(ModelClip.Read(animation,
                node => _made[node.LogicalIndex] is { } made ? PathOf(made) : null)));
        if (clips.Count > 0)
            _root.Add(new ModelAnimations { Clips = [.. clips] });
        return _root;
    }

    /// <summary>One thing that can't be shown costs nothing but itself.</summary>
    private void Try(string what, Action step)
    {
        try
        {
            step();
        }
        catch (Exception exception)
        {
            _fault ??= new InvalidDataException($"{what} can't be shown: {exception.Message}", exception);
            Log.Warn($"{_name}: {what} is left out: {exception.Message}");
        }
    }

    private void Hang(Node node, SceneObject parent, float size, int depth)
    {
        if (_made[node.LogicalIndex] is not null)
            throw new InvalidDataException("the model's nodes are no tree");
        if (depth > Deepest)
            throw new InvalidDataException($"more than {Deepest} of the model's nodes hang in a row");
        SceneObject made = _made[node.LogicalIndex] = new SceneObject((node.Name ?? "").Replace('/', '-'), parent);
        Try($"the place of '{made.Name}'", () =>
        {
            var (scale, rotation, position) = node.LocalTransform is { IsSRT: true } place
                ? (place.Scale, place.Rotation, place.Translation) : Split(node.LocalMatrix);
            made.Placement.SetLocal(Mirror(position), Mirror(rotation), scale);
        });
        Try($"the skin of '{made.Name}'", () =>
        {
            // By its name a bone is found by clothes, clips and effects: a mesh that is called like one gives way.
            if (node.Skin?.Joints.Any(joint => joint.Name == node.Name) == true)
                made.Name += " " + node.LogicalIndex;
        });
        Vector3 own = made.Placement.LocalScale;
        size *= MathF.Cbrt(MathF.Abs(own.X * own.Y * own.Z));
        foreach (Node child in node.VisualChildren)
            Hang(child, made, size, depth + 1);
        if (node.Mesh is null && size > 0 && MathF.Abs(size - 1) > 0.01f)
            new SceneObject(OwnSize, made).Placement.LocalScale = new Vector3(1 / size);
    }

    /// <summary>A skewed node stands straight.</summary>
    private static (Vector3 Scale, Quaternion Rotation, Vector3 Position) Split(in Matrix4x4 matrix)
    {
        Vector3 x = matrix.X.AsVector3(), y = matrix.Y.AsVector3(), z = matrix.Z.AsVector3();
        Vector3 right = Vector3.Normalize(x), back = Vector3.Normalize(Vector3.Cross(right, y)), up = Vector3.Cross(back, right);
        var turn = new Matrix4x4(right.X, right.Y, right.Z, 0, up.X, up.Y, up.Z, 0, back.X, back.Y, back.Z, 0, 0, 0, 0, 1);
        Quaternion rotation = Quaternion.CreateFromRotationMatrix(turn);
        return (new Vector3(x.Length(), Vector3.Dot(y, up), Vector3.Dot(z, back)),
            float.IsFinite(rotation.LengthSquared()) ? rotation : Quaternion.Identity, matrix.Translation);
    }

    private void Fill(SceneObject made, Node node)
    {
        foreach (MeshPrimitive part in node.Mesh?.Primitives ?? [])
        {
            // Each piece of a mesh has a material of its own, and so an object of its own.
            SceneObject holder = part.LogicalIndex == 0 ? made : new SceneObject($"{made.Name} {part.LogicalIndex + 1}", made);
            Try($"a piece of '{made.Name}'", () => Show(holder, part, node.Skin));
        }
        ModelExtras.Add(made, node.Extras);
    }

    private void Show(SceneObject holder, MeshPrimitive part, Skin? skin)
    {
        skin = part.GetVertexAccessor("JOINTS_0") is null ? null : skin;
        if (!_pieces.TryGetValue((part, skin is null), out ModelPiece? piece))
            _pieces[(part, skin is null)] = piece = new ModelPiece(holder.Name, part, skin is not null);
        Material material = _surfaces.Of(part.Material);
        if (skin is null)
            holder.Add(new MeshRenderer { Mesh = piece.Mesh, Material = material });
        else
            Bind(holder, piece, material, skin);
        _shows = true;
    }

    private void Bind(SceneObject holder, ModelPiece piece, Material material, Skin skin)
    {
        SceneObject?[] all = [.. skin.Joints.Select(joint => _made[joint.LogicalIndex])];
        if (piece.Joints.Exists(joint => joint >= all.Length))
            throw new InvalidDataException($"it hangs on joint {piece.Joints.Max()}, but its skin has only {all.Length}");
        IReadOnlyList<Matrix4x4> inverse = skin.InverseBindMatrices;
        // The nearest bone above all those that hold a corner leads the mesh, even if it holds none.
        int top = Array.FindLastIndex(all, bone => piece.Joints.TrueForAll(joint => Hangs(all[joint], bone)));
        int[] joints = top < 0 || piece.Joints.Contains(top) ? [.. piece.Joints] : [.. piece.Joints, top];
        SceneObject[] bones = Array.ConvertAll(joints, joint => all[joint]
            ?? throw new InvalidDataException("it hangs on bones of another scene"));
        holder.Add(new SkinnedRenderer
        {
            Mesh = piece.Mesh, Material = material, Bones = bones, RootBone = top < 0 ? bones[0] : all[top],
            InverseBind = Array.ConvertAll(joints, joint => inverse.Count > 0 ? Mirror(inverse[joint]) : Matrix4x4.Identity),
        });
        holder.Add(new PartBinding
        {
            Bones = Array.ConvertAll(bones, PathOf), Root = top < 0 ? "" : PathOf(all[top]!),
            Skeleton = all.Where(bone => Hangs(bones[0], bone)).Select(bone => PathOf(bone!)).MinBy(path => path.Length)!,
        });
    }

    private static bool Hangs(SceneObject? bone, SceneObject? top)
    {
        while (bone is not null && bone != top)
            bone = bone.Parent;
        return bone is not null;
    }

    /// <summary>By its path a clip or a body finds a node, which needs a name of its own for that.</summary>
    private string PathOf(SceneObject node)
    {
        if (node.Parent!.Find(node.Name) != node)
            node.Name += " " + Array.IndexOf(_made, node);
        return node.Parent == _root ? node.Name : PathOf(node.Parent) + "/" + node.Name;
    }

    internal static Vector3 Mirror(Vector3 vector) => vector with { X = -vector.X };

    internal static Quaternion Mirror(Quaternion turn) => new(turn.X, -turn.Y, -turn.Z, turn.W);

    private static Matrix4x4 Mirror(Matrix4x4 m)
    {
        (m.M12, m.M13, m.M14) = (-m.M12, -m.M13, -m.M14);
        (m.M21, m.M31, m.M41) = (-m.M21, -m.M31, -m.M41);
        return m;
    }
}
