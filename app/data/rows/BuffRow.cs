namespace OrrinKRAE.Mobile;

public sealed class BuffRow
{
    internal BuffRow(object? row)
    {
        Name = GameRules.Str(row, "n");
        Icon = GameRules.Str(row, "i");
        Desc = GameRules.Str(row, "d");
        Shown = GameRules.Int(row, "show") != 0;
        HandRemove = GameRules.Int(row, "hr") != 0;
    }

    public string Name { get; }
    public string Icon { get; }
    public string Desc { get; }
    public bool Shown { get; }

    /// <summary>The player may end it himself.</summary>
    public bool HandRemove { get; }
}
