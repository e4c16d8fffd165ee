namespace OrrinKRAE.Mobile;

public sealed class ItemRow
{
    internal ItemRow(int id, object? row)
    {
        Id = id;
        Name = GameRules.Str(row, "n");
        Desc = GameRules.Str(row, "d");
        Icon = GameRules.Str(row, "i");
        Type = GameRules.Int(row, "t");
        SubType = GameRules.Int(row, "s");
        Quality = GameRules.Int(row, "q");
        BagTab = GameRules.Int(row, "b");
        Usable = GameRules.Int(row, "u");
        GroupUse = GameRules.Int(row, "g");
        Cd = GameRules.Int(row, "cd");
        LevelNeed = GameRules.Int(row, "lv");
        EquipPart = GameRules.Int(row, "ep");
        StackLimit = GameRules.Int(row, "st");
        Sort = GameRules.Int(row, "so");
        if (MiniJson.Path(row, "cg") is List<object?> group)
        {
            CdGroup = GameRules.IntAt(group, 0);
            CdGroupMs = GameRules.IntAt(group, 1);
        }
    }

    public int Id { get; }
    public string Name { get; }
    public string Desc { get; }
    public string Icon { get; }
    public int Type { get; }
    public int SubType { get; }
    public int Quality { get; }
    public int BagTab { get; }
    public int Usable { get; }
    public int GroupUse { get; }
    public int Cd { get; }
    public int LevelNeed { get; }
    public int EquipPart { get; }
    public int StackLimit { get; }
    public int Sort { get; }

    /// <summary>Items of one group cool down together.</summary>
    public int CdGroup { get; }
    public int CdGroupMs { get; }

    public bool IsEquipment => EquipPart != 0;
}
