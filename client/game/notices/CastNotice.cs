/*
 * Holds the start of one skill as init-only values; the target is given both as an id and as three
 * coordinates, which default to zero.
 */
namespace Vantor.Client.Game;

/// <summary>Somebody begins a skill.</summary>
public sealed class CastNotice : WorldNotice
{
    public long SourceId { get; init; }
    public int SkillId { get; init; }
    public long TargetId { get; init; }
    public float TargetX { get; init; }
    public float TargetY { get; init; }
    public float TargetZ { get; init; }
    public int ChantMs { get; init; }
    public int SkillMs { get; init; }
    public float Face { get; init; }
}
