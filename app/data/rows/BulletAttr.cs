using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>Where a bullet starts: the node, the way from it, and perhaps several such starts.</summary>
public sealed class BulletAttr
{
    internal BulletAttr(object? row)
    {
        SourceBind = GameRules.Str(row, "sb");
        Offset = GameRules.Vec(MiniJson.Path(row, "o"));
        Rotate = GameRules.Vec(MiniJson.Path(row, "r"));
        Scale = GameRules.Vec(MiniJson.Path(row, "s"), Vector3.One);
        RandomStart = GameRules.Flag(row, "rs");
        Starts = GameRules.ParseList(MiniJson.Path(row, "sl"), start => new BulletAttr(start));
    }

    public string SourceBind { get; }
    public Vector3 Offset { get; }
    public Vector3 Rotate { get; }
    public Vector3 Scale { get; }
    public bool RandomStart { get; }
    public IReadOnlyList<BulletAttr> Starts { get; }
}
