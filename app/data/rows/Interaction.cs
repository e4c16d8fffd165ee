namespace OrrinKRAE.Mobile;

/// <summary>One thing that an NPC offers: a button and what it does.</summary>
public sealed class Interaction
{
    public const int Teleport = 9;

    internal Interaction(int id, object? row)
    {
        Id = id;
        Priority = GameRules.Int(row, "p");
        Button = GameRules.Str(row, "b");
        Actions = GameRules.Actions(MiniJson.Path(row, "a"));
        ServerRun = GameRules.Int(row, "h") == 1;
        Modes = MiniJson.Path(row, "m") is List<object?> modes ? [.. modes.OfType<double>().Select(mode => (int)mode)] : [];
        FirstAction = Actions.Count > 0 ? Actions[0][0].AsInt() ?? 0 : 0;
        Dialogue = Actions.Where(action => action.Length >= 2 && action[0].AsInt() == ContentAction.ShowDialogue)
            .Select(action => action[1].AsInt()).FirstOrDefault(dialogue => dialogue is not null) ?? 0;
    }

    public int Id { get; }
    public int Priority { get; }
    public string Button { get; }
    public IReadOnlyList<string[]> Actions { get; }

    /// <summary>The server carries it out; the client only asks.</summary>
    public bool ServerRun { get; }
    public IReadOnlyList<int> Modes { get; }

    public int FirstAction { get; }

    /// <summary>The dialogue that it begins, or 0.</summary>
    public int Dialogue { get; }

    /// <summary>A journey, by its own number or by what it does.</summary>
    public bool IsTeleport => Id == Teleport || FirstAction == ContentAction.RozodTeleport;
}
