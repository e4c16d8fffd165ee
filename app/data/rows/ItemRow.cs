/*
 * Holds one item's config, read from its row at construction, while the id is handed in
 * separately. Derived members work from those values on each call: LevelText gives an empty string
 * for a LevelNeed of 1 or less, and for 20 it puts the number right after the given words.
 */
using static OrrinKRAE.Mobile.GameRules;

namespace OrrinKRAE.Mobile;

public sealed class ItemRow(int id, object? row)
{
    public int Id { get; } = id;
    public string Name { get; } = Str(row, "n");
    public string Desc { get; } = Str(row, "d");
    public string Icon { get; } = Str(row, "i");
    public int Type { get; } = Int(row, "t");
    public int SubType { get; } = Int(row, "s");
    public int Quality { get; } = Int(row, "q");
    public int BagTab { get; } = Int(row, "b");
    public int Usable { get; } = Int(row, "u");
    public int GroupUse { get; } = Int(row, "g");
    public int Cd { get; } = Int(row, "cd");
    public int LevelNeed { get; } = Int(row, "lv");
    public int EquipPart { get; } = Int(row, "ep");
    public int StackLimit { get; } = Int(row, "st");
    public int Sort { get; } = Int(row, "so");

    /// <summary>Items of one group cool down together.</summary>
    public int CdGroup { get; } = IntAt(Elements(MiniJson.Path(row, "cg")), 0);
    /// <summary>
    /// The row keeps both cooldown group values in one array "cg": the group at index 0, its
    /// milliseconds at index 1.
    /// </summary>
    public int CdGroupMs { get; } = IntAt(Elements(MiniJson.Path(row, "cg")), 1);

    /// <summary>The level that it takes, with these words before it; nothing where everybody has it.</summary>
    public string LevelText(string words) => LevelNeed > 1 ? $"{words}{LevelNeed}" : "";

    /// <summary>
    /// Part 0 means that the item is not worn.
    /// </summary>
    public bool IsEquipment => EquipPart != 0;
}
