namespace OrrinKRAE.Mobile;

/// <summary>
/// What talks, quests and people of the content can set going: each action is a number and its arguments. Whatever isn't known
/// here is left to whoever asked.
/// </summary>
public sealed class MinigameActions(UiContext game)
{
    private readonly List<Func<WorldEntity, bool>> _meetings = [];

    private static int? Id(string[]? action) => action is [var id, ..] ? id.AsInt() : null;

    public static long Arg(string[]? action, int index) =>
        (action is not null && index < action.Length ? action[index].AsLong() : null) ?? 0;

    public static bool Handles(string[]? action) =>
        Id(action) is { } id && (UiRegistry.ActionOf(id) is not null || Screen(id, action!).Panel is not null);

    public static bool HandlesAny(IEnumerable<string[]>? actions) => actions?.Any(Handles) == true;

    public bool TryRun(string[]? action, MinigameCaller? caller = null)
    {
        if (Id(action) is not { } id)
            return false;
        caller ??= MinigameCaller.None;
        if (UiRegistry.ActionOf(id) is { } known)
            return known.Run(game, action!, caller);
        var (panel, jump) = Screen(id, action!);
        if (panel is null || UiRegistry.CreatePanel(panel.Name, game) is not { } made)
            return false;
        (made as IActionPanel)?.TakeJump(jump, caller);
        return game.Ui.Open(made);
    }

    /// <summary>One after the other. What nobody knows is passed over.</summary>
    public void RunList(IEnumerable<string[]> actions, MinigameCaller caller)
    {
        foreach (string[] action in actions)
            TryRun(action, caller);
    }

    /// <summary>From now on this is asked first when the player has walked up to somebody.</summary>
    public void OnReached(Func<WorldEntity, bool> meeting) => _meetings.Add(meeting);

    /// <summary>Somebody was reached who belongs to an activity, and has nothing else to say.</summary>
    public bool Reached(WorldEntity npc) => _meetings.Exists(meeting => meeting(npc));

    private static (PanelEntry? Panel, string[] Jump) Screen(int id, string[] action)
    {
        // Its name stands at one place or the next.
        int at = id switch { ContentAction.OpenUi => 2, ContentAction.OpenFunctionUi => 3, _ => int.MaxValue };
        return at < action.Length && UiRegistry.Entry(action[at]) is { ByAction: true } panel
            ? (panel, action[(at + 1)..]) : (null, []);
    }
}
