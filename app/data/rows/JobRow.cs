namespace OrrinKRAE.Mobile;

public sealed class JobRow
{
    internal JobRow(int id, object? row, List<(int Old, int New)> replace, List<int> sexes)
    {
        Id = id;
        Parent = GameRules.Int(row, "p");
        Rank = GameRules.Int(row, "r");
        Name = GameRules.Str(row, "n");
        Icon = GameRules.Str(row, "i");
        CanTransformInto = GameRules.Int(row, "nt") == 1;
        Replace = replace;
        Sexes = sexes;
    }

    public int Id { get; }

    /// <summary>The job that leads to this one; 0 for a first job.</summary>
    public int Parent { get; }
    public int Rank { get; }
    public string Name { get; }
    public string Icon { get; }
    public bool CanTransformInto { get; }

    /// <summary>Skill groups that the change to this job exchanges.</summary>
    public IReadOnlyList<(int Old, int New)> Replace { get; }

    /// <summary>Who may take it; 3 stands for both, and an empty list for everybody.</summary>
    public IReadOnlyList<int> Sexes { get; }
}
