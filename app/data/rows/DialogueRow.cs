using static OrrinKRAE.Mobile.GameRules;

namespace OrrinKRAE.Mobile;

/// <summary>One line of a dialogue, or one answer to choose.</summary>
public sealed class DialogueRow(object? row)
{
    public string Text { get; } = Str(row, "t");
    public int TextType { get; } = Int(row, "tt");
    public int TalkNpc { get; } = Int(row, "n");
    public IReadOnlyList<string[]> Actions { get; } = GameRules.Actions(MiniJson.Path(row, "a"));

    public bool IsOption => TextType == 2;
}
