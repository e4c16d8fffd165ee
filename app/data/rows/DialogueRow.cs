namespace OrrinKRAE.Mobile;

/// <summary>One line of a dialogue, or one answer to choose.</summary>
public sealed class DialogueRow
{
    internal DialogueRow(object? row)
    {
        Text = GameRules.Str(row, "t");
        TextType = GameRules.Int(row, "tt");
        TalkNpc = GameRules.Int(row, "n");
        Actions = GameRules.Actions(MiniJson.Path(row, "a"));
    }

    public string Text { get; }
    public int TextType { get; }
    public int TalkNpc { get; }
    public IReadOnlyList<string[]> Actions { get; }

    public bool IsOption => TextType == 2;
}
