using static OrrinKRAE.Mobile.GameRules;

namespace OrrinKRAE.Mobile;

public sealed class JobRow(int id, object? row, List<(int Old, int New)> replace, List<int> sexes)
{
    public int Id { get; } = id;

    /// <summary>The job that leads to this one; 0 for a first job.</summary>
    public int Parent { get; } = Int(row, "p");
    public int Rank { get; } = Int(row, "r");
    public string Name { get; } = Str(row, "n");
    public string Icon { get; } = Str(row, "i");
    public bool CanTransformInto { get; } = Int(row, "nt") == 1;

    /// <summary>Skill groups that the change to this job exchanges.</summary>
    public IReadOnlyList<(int Old, int New)> Replace { get; } = replace;

    /// <summary>Who may take it; 3 stands for both, and an empty list for everybody.</summary>
    public IReadOnlyList<int> Sexes { get; } = sexes;
}
