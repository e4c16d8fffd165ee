namespace Vantor.Client.Game;

/// <summary>Somebody is hit, missed or healed.</summary>
public sealed class DamageNotice : WorldNotice
{
    public int SkillId { get; init; }
    public long SourceId { get; init; }
    public long TargetId { get; init; }
    public long Amount { get; init; }

    /// <summary>0 damage, 1 healing, 2 shared damage, 3 spell points.</summary>
    public int Type { get; init; }

    /// <summary>0 plain, 1 critical, 2 missed, 3 doubly critical.</summary>
    public int Hit { get; init; }

    /// <summary>The effect row that shows the hit.</summary>
    public int ShowPoint { get; init; }

    /// <summary>Into how many hits the damage is divided.</summary>
    public int Split { get; init; }
    public int ComboIndex { get; init; }
}
