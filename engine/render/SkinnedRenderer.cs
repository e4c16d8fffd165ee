using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>
/// A mesh that bends with a skeleton. Its bones may belong to another model: a coat follows the body that wears it.
/// </summary>
public sealed class SkinnedRenderer : Renderer
{
    public const int MostBones = 256;

    /// <summary>Room for limbs that reach out of the pose in which the mesh was made.</summary>
    private const float Reach = 1.15f;

    private SceneObject[] _bones = [];

    public required Mesh Mesh { get; init; }

    /// <summary>From the mesh's space into each bone's.</summary>
    public required Matrix4x4[] InverseBind { get; init; }

    public SceneObject[] Bones
    {
        get => _bones;
        set => _bones = value.Length <= MostBones ? value : throw new ArgumentException($"A mesh may have {MostBones} bones.");
    }

    public SceneObject? RootBone { get; set; }

    public override Bounds WorldBounds
    {
        get
        {
            Bounds rest = AtRest;
            Vector3 half = rest.Size / 2 * Reach;
            return new Bounds(rest.Center - half, rest.Center + half);
        }
    }

    public override Bounds AtRest
    {
        get
        {
            if (_bones.Length == 0)
                return Bounds.At(Object.Placement.Position);
            int root = Math.Max(0, Array.IndexOf(_bones, RootBone));
            return Mesh.Bounds.Transform(InverseBind[root] * _bones[root].Placement.World);
        }
    }

    internal override void Draw(WorldPainter painter, Camera camera)
    {
        if (_bones.Length == 0)
            return;
        if (_bones.Length > painter.MostBones)
        {
            Log.WarnOnce($"'{Mesh.Name}' can't be shown: it bends at {_bones.Length} bones, and this graphics card knows "
                + $"{painter.MostBones} at most");
            Enabled = false;
            return;
        }
        Span<Matrix4x4> pose = painter.Pose(_bones.Length);
        for (int i = 0; i < _bones.Length; i++)
            pose[i] = InverseBind[i] * _bones[i].Placement.World;
        painter.DrawSkinned(Mesh, Material, _bones.Length);
    }

    protected internal override void OnCloned(Func<SceneObject, SceneObject> copyOf)
    {
        _bones = Array.ConvertAll(_bones, bone => copyOf(bone));
        RootBone = RootBone is null ? null : copyOf(RootBone);
    }
}
