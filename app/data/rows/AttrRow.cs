/*
 * Reads one attribute row at construction; a missing name becomes empty text, a missing number 0.
 */
using static OrrinKRAE.Mobile.GameRules;

namespace OrrinKRAE.Mobile;

public sealed class AttrRow(object? row)
{
    public string Name { get; } = Str(row, "n");
    public int Panel { get; } = Int(row, "p");
    public int Sort { get; } = Int(row, "so");
    public int DataType { get; } = Int(row, "dt");
}
