namespace OrrinKRAE.Mobile;

/// <summary>One level of a skill. All levels share a group.</summary>
public sealed class SkillRow
{
    internal SkillRow(int id, object? row, List<(int Group, int Level)> prerequisites)
    {
        Id = id;
        Group = GameRules.Int(row, "g");
        Level = GameRules.Int(row, "l");
        Mode = GameRules.Int(row, "m");
        MaxLevel = GameRules.Int(row, "ml");
        Release = GameRules.Int(row, "rel");
        RangeCm = GameRules.Int(row, "dmax");
        RangeType = GameRules.Int(row, "rt");
        Cd = GameRules.Int(row, "cd");
        Sp = GameRules.Int(row, "sp");
        SpRatio = GameRules.Int(row, "spr");
        ChantMs = GameRules.Int(row, "ch");
        InitialLevel = GameRules.Int(row, "init");
        ActivateLevel = GameRules.Int(row, "act");
        Advanced = GameRules.Int(row, "adv");
        Job = GameRules.Int(row, "j");
        Show = GameRules.Int(row, "sh");
        Name = GameRules.Str(row, "n");
        Desc = GameRules.Str(row, "d");
        Icon = GameRules.Str(row, "i");
        Active = GameRules.Int(row, "bt") == 1;
        Prerequisites = prerequisites;
    }

    public int Id { get; }
    public int Group { get; }
    public int Level { get; }
    public int Mode { get; }
    public int MaxLevel { get; }
    public int Release { get; }
    public int RangeCm { get; }
    public int RangeType { get; }
    public int Cd { get; }
    public int Sp { get; }
    public int SpRatio { get; }
    public int ChantMs { get; }
    public int InitialLevel { get; }
    public int ActivateLevel { get; }
    public int Advanced { get; }
    public int Job { get; }
    public int Show { get; }
    public string Name { get; }
    public string Desc { get; }
    public string Icon { get; }
    public bool Active { get; }
    public IReadOnlyList<(int Group, int Level)> Prerequisites { get; }

    public bool NeedsTarget => Release == 1;
    public bool OnGround => Release is 7 or 8;
    public float RangeMetres => RangeCm / 100f;
}
