namespace OrrinKRAE.Mobile;

public sealed class AttrRow
{
    internal AttrRow(object? row)
    {
        Name = GameRules.Str(row, "n");
        Panel = GameRules.Int(row, "p");
        Sort = GameRules.Int(row, "so");
        DataType = GameRules.Int(row, "dt");
    }

    public string Name { get; }
    public int Panel { get; }
    public int Sort { get; }
    public int DataType { get; }
}
