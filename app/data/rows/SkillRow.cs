/*
 * Holds the config of one skill at one level, so a skill with ten levels needs ten rows that share
 * a Group. The values are read once at construction; the id and the prerequisites come from the
 * caller, because they are not parsed here. NeedsTarget, OnGround and RangeMetres are worked out
 * from the stored numbers.
 */
using static OrrinKRAE.Mobile.GameRules;

namespace OrrinKRAE.Mobile;

/// <summary>One level of a skill. All levels share a group.</summary>
public sealed class SkillRow(int id, object? row, List<(int Group, int Level)> prerequisites)
{
    public int Id { get; } = id;
    public int Group { get; } = Int(row, "g");
    public int Level { get; } = Int(row, "l");
    public int Mode { get; } = Int(row, "m");
    public int MaxLevel { get; } = Int(row, "ml");
    public int Release { get; } = Int(row, "rel");
    public int RangeCm { get; } = Int(row, "dmax");
    public int RangeType { get; } = Int(row, "rt");
    public int Cd { get; } = Int(row, "cd");
    public int Sp { get; } = Int(row, "sp");
    public int SpRatio { get; } = Int(row, "spr");
    public int ChantMs { get; } = Int(row, "ch");
    public int InitialLevel { get; } = Int(row, "init");
    public int ActivateLevel { get; } = Int(row, "act");
    public int Advanced { get; } = Int(row, "adv");
    public int Job { get; } = Int(row, "j");
    public int Show { get; } = Int(row, "sh");
    public string Name { get; } = Str(row, "n");
    public string Desc { get; } = Str(row, "d");
    public string Icon { get; } = Str(row, "i");
    public bool Active { get; } = Int(row, "bt") == 1;
    /// <summary>
    /// Keeps the caller's list itself, not a copy, so later changes to that list show here.
    /// </summary>
    public IReadOnlyList<(int Group, int Level)> Prerequisites { get; } = prerequisites;

    public bool NeedsTarget => Release == 1;
    public bool OnGround => Release is 7 or 8;
    /// <summary>
    /// The float divisor keeps the fraction: 550 becomes 5.5, where whole-number division would
    /// give 5.
    /// </summary>
    public float RangeMetres => RangeCm / 100f;
}
