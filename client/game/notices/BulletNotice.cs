/*
 * Carries what is needed to show one projectile as init-only values; either position may be null,
 * so whoever reads it must handle a missing one.
 */
using System.Numerics;

namespace Vantor.Client.Game;

/// <summary>Something flies.</summary>
public sealed class BulletNotice : WorldNotice
{
    public long SourceId { get; init; }
    public long TargetId { get; init; }
    public long MasterId { get; init; }
    public int EffectId { get; init; }
    public int Split { get; init; }
    public int SkillId { get; init; }
    public long StartTimestampMs { get; init; }
    public Vector3? TargetPos { get; init; }
    public Vector3? SourcePos { get; init; }
}
