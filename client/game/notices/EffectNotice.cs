/*
 * Describes one effect to show as init-only values; its position is nullable, so that no position
 * differs from a point at the origin.
 */
using System.Numerics;

namespace Vantor.Client.Game;

/// <summary>The server wants an effect shown.</summary>
public sealed class EffectNotice : WorldNotice
{
    public long SourceId { get; init; }
    public long TargetId { get; init; }
    public long MasterId { get; init; }
    public int EffectId { get; init; }
    public int EffectType { get; init; }
    public float Angle { get; init; }
    public long SkillId { get; init; }
    public Vector3? TargetPos { get; init; }
}
