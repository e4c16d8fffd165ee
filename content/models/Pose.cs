using System.Numerics;

namespace OrrinKRAE.Content;

/// <summary>How the bones are turned and moved away from the pose in which the figure was made.</summary>
public sealed class Pose(Rig rig)
{
    private readonly Dictionary<int, (Quaternion Turn, Vector3 Move, Vector3 Scale)> _bones = [];

    public IReadOnlyDictionary<int, (Quaternion Turn, Vector3 Move, Vector3 Scale)> Bones => _bones;

    /// <summary>In degrees: x bends forward, y turns right, z leans left.</summary>
    public Pose Turn(string bone, float x, float y = 0, float z = 0)
    {
        var (turn, move, scale) = Get(bone);
        const float rad = MathF.PI / 180;
        Quaternion more = Quaternion.CreateFromAxisAngle(Vector3.UnitY, y * rad)
            * Quaternion.CreateFromAxisAngle(Vector3.UnitX, x * rad) * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, z * rad);
        _bones[rig[bone]] = (turn * more, move, scale);
        return this;
    }

    public Pose Move(string bone, float x, float y, float z)
    {
        var (turn, move, scale) = Get(bone);
        _bones[rig[bone]] = (turn, move + new Vector3(x, y, z), scale);
        return this;
    }

    /// <summary>The body flatter and wider, or taller and thinner: its volume stays.</summary>
    public Pose Squash(float height)
    {
        const string Body = "Body";
        var (turn, move, scale) = Get(Body);
        float width = 1 / MathF.Sqrt(height);
        _bones[rig[Body]] = (turn, move, scale * new Vector3(width, height, width));
        return this;
    }

    private (Quaternion, Vector3, Vector3) Get(string bone) =>
        _bones.TryGetValue(rig[bone], out var known) ? known : (Quaternion.Identity, Vector3.Zero, Vector3.One);
}
