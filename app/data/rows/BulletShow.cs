/*
 * Holds the flight and launch settings of one bullet, parsed from its row when it is built and not
 * changed afterwards. Track and Control are plain numbers to compare with the Track and Control
 * constants; a number without a constant is kept as it is. The start points are nested BulletAttr
 * objects, and the launch effects are GfxEntry lists.
 */
using System.Numerics;
using static OrrinKRAE.Mobile.GameRules;

namespace OrrinKRAE.Mobile;

/// <summary>How a bullet looks and flies.</summary>
public sealed class BulletShow(object? row)
{
    public const int TrackNone = 0;
    public const int TrackHang = 1;
    public const int TrackSag = 2;
    public const int TrackCircle = 4;
    public const int TrackArc = 5;
    public const int ControlTime = 0;
    public const int ControlSpeed = 1;

    public string Name { get; } = Str(row, "n");
    public int Track { get; } = Whole(row, "t");
    public int Control { get; } = Whole(row, "c");
    public float Speed { get; } = Real(row, "v");
    public float LifeMs { get; } = Real(row, "l");
    public float HatchMs { get; } = Real(row, "hi");
    public bool Follow { get; } = Flag(row, "ft");
    public float RandomOffset { get; } = Real(row, "ro");
    public string TargetSocket { get; } = Str(row, "ts");
    public bool RandomArc { get; } = Flag(row, "rr");

    /// <summary>Where it starts from a caster on foot, and from one who rides, if that differs.</summary>
    public BulletAttr Player { get; } = new BulletAttr(MiniJson.Path(row, "p"));
    /// <summary>
    /// Null when the row has no "pm", so a caller can tell that riders have no start of their own;
    /// Player is built even when "p" is missing.
    /// </summary>
    public BulletAttr? Mount { get; } = MiniJson.Path(row, "pm") is { } mounted ? new BulletAttr(mounted) : null;
    public IReadOnlyList<Vector3> Arcs { get; } = ParseList(MiniJson.Path(row, "ar"), arc => Vec(arc));
    public IReadOnlyList<GfxEntry> LaunchGfx { get; } = ParseGfx(MiniJson.Path(row, "g"));
    public IReadOnlyList<string> LaunchSounds { get; } = Strings(MiniJson.Path(row, "s"));
}
