using static OrrinKRAE.Mobile.GameRules;

namespace OrrinKRAE.Mobile;

/// <summary>One thing that an NPC offers: a button and what it does.</summary>
public sealed class Interaction(int id, object? row)
{
    public const int Teleport = 9;

    public int Id { get; } = id;
    public int Priority { get; } = Int(row, "p");
    public string Button { get; } = Str(row, "b");
    public IReadOnlyList<string[]> Actions { get; } = GameRules.Actions(MiniJson.Path(row, "a"));

    /// <summary>The server carries it out; the client only asks.</summary>
    public bool ServerRun { get; } = Int(row, "h") == 1;
    public IReadOnlyList<int> Modes { get; } = [.. Elements(MiniJson.Path(row, "m")).OfType<double>().Select(mode => (int)mode)];

    public int FirstAction => Actions.Count > 0 ? Actions[0][0].AsInt() ?? 0 : 0;

    /// <summary>The dialogue that it begins, or 0.</summary>
    public int Dialogue => Actions.Where(action => action.Length >= 2 && action[0].AsInt() == ContentAction.ShowDialogue)
        .Select(action => action[1].AsInt()).FirstOrDefault(dialogue => dialogue is not null) ?? 0;

    /// <summary>A journey, by its own number or by what it does.</summary>
    public bool IsTeleport => Id == Teleport || FirstAction == ContentAction.RozodTeleport;
}
