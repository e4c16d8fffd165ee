using System.Numerics;
using static OrrinKRAE.Mobile.GameRules;

namespace OrrinKRAE.Mobile;

/// <summary>Where a bullet starts: the node, the way from it, and perhaps several such starts.</summary>
public sealed class BulletAttr(object? row)
{
    public string SourceBind { get; } = Str(row, "sb");
    public Vector3 Offset { get; } = Vec(MiniJson.Path(row, "o"));
    public Vector3 Rotate { get; } = Vec(MiniJson.Path(row, "r"));
    public Vector3 Scale { get; } = Vec(MiniJson.Path(row, "s"), Vector3.One);
    public bool RandomStart { get; } = Flag(row, "rs");
    public IReadOnlyList<BulletAttr> Starts { get; } = ParseList(MiniJson.Path(row, "sl"), start => new BulletAttr(start));
}
