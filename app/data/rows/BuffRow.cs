/*
 * Copies one buff's config row into read-only values at construction; for either flag any number
 * other than 0 counts as true.
 */
using static OrrinKRAE.Mobile.GameRules;

namespace OrrinKRAE.Mobile;

public sealed class BuffRow(object? row)
{
    public string Name { get; } = Str(row, "n");
    public string Icon { get; } = Str(row, "i");
    public string Desc { get; } = Str(row, "d");
    public bool Shown { get; } = Int(row, "show") != 0;

    /// <summary>The player may end it himself.</summary>
    public bool HandRemove { get; } = Int(row, "hr") != 0;
}
