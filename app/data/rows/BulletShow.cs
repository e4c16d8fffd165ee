using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>How a bullet looks and flies.</summary>
public sealed class BulletShow
{
    public const int TrackNone = 0;
    public const int TrackHang = 1;
    public const int TrackSag = 2;
    public const int TrackCircle = 4;
    public const int TrackArc = 5;
    public const int ControlTime = 0;
    public const int ControlSpeed = 1;

    internal BulletShow(object? row)
    {
        Name = GameRules.Str(row, "n");
        Track = GameRules.Whole(row, "t");
        Control = GameRules.Whole(row, "c");
        Speed = GameRules.Real(row, "v");
        LifeMs = GameRules.Real(row, "l");
        HatchMs = GameRules.Real(row, "hi");
        Follow = GameRules.Flag(row, "ft");
        RandomOffset = GameRules.Real(row, "ro");
        TargetSocket = GameRules.Str(row, "ts");
        RandomArc = GameRules.Flag(row, "rr");
        Player = new BulletAttr(MiniJson.Path(row, "p"));
        Mount = MiniJson.Path(row, "pm") is { } mounted ? new BulletAttr(mounted) : null;
        Arcs = GameRules.ParseList(MiniJson.Path(row, "ar"), arc => GameRules.Vec(arc));
        LaunchGfx = GameRules.ParseGfx(MiniJson.Path(row, "g"));
        LaunchSounds = GameRules.Strings(MiniJson.Path(row, "s"));
    }

    public string Name { get; }
    public int Track { get; }
    public int Control { get; }
    public float Speed { get; }
    public float LifeMs { get; }
    public float HatchMs { get; }
    public bool Follow { get; }
    public float RandomOffset { get; }
    public string TargetSocket { get; }
    public bool RandomArc { get; }

    /// <summary>Where it starts from a caster on foot, and from one who rides, if that differs.</summary>
    public BulletAttr Player { get; }
    public BulletAttr? Mount { get; }
    public IReadOnlyList<Vector3> Arcs { get; }
    public IReadOnlyList<GfxEntry> LaunchGfx { get; }
    public IReadOnlyList<string> LaunchSounds { get; }
}
