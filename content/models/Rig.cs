using System.Numerics;

namespace OrrinKRAE.Content;

/// <summary>A skeleton: bones and other named places, each where it is in the pose in which the figure is made.</summary>
public sealed class Rig
{
    private readonly List<(string Name, int Parent, Vector3 Place)> _bones = [];

    public IReadOnlyList<(string Name, int Parent, Vector3 Place)> Bones => _bones;

    public int this[string name] => _bones.FindIndex(bone => bone.Name == name) is >= 0 and int index
        ? index : throw new ArgumentException($"there is no bone {name}");

    public Rig Add(string name, string? parent, float x, float y, float z)
    {
        _bones.Add((name, parent is null ? -1 : this[parent], new Vector3(x, y, z)));
        return this;
    }
}
