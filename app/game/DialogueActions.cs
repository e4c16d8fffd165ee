namespace OrrinKRAE.Mobile;

/// <summary>What lines, answers and pages can do, by the numbers of the game's data.</summary>
public sealed class DialogueActions(UiContext game)
{
    private const string ShopPanel = "Shop", RozodPanel = "Rozod", JobPanel = "ChangeJob";

    private IPeopleScreens? Screens => game.Get<Encounters>().Screens;

    public static int Int(IReadOnlyList<string> action, int i) => Arg(action, i).AsInt() ?? 0;

    public static string Arg(IReadOnlyList<string> action, int i) => i < action.Count ? action[i] : "";

    /// <summary>Opens the screen that an action names, or begins its talk. False when it does neither.</summary>
    public bool Open(string[] action, WorldEntity? npc) => Int(action, 0) switch
    {
        ContentAction.OpenUi => OpenFunction(Arg(action, 2), "", "", npc),
        ContentAction.OpenFunctionUi => OpenFunction(Arg(action, 3), Arg(action, 4), Arg(action, 5), npc),
        ContentAction.RozodTeleport => OpenFunction(RozodPanel, "", "", npc),
        ContentAction.StartDialogue or ContentAction.NpcDialogue => Talk(Int(action, 1), npc),
        _ => false,
    };

    /// <summary>Runs a list where nobody speaks. True when something opened.</summary>
    public bool RunScreens(IEnumerable<string[]> actions)
    {
        bool opened = false;
        foreach (string[] action in actions)
            opened |= game.Get<MinigameActions>().TryRun(action) || Open(action, null);
        return opened;
    }

    /// <summary>Opens the screen of a named function. False when there was nothing to open; the player is told.</summary>
    private bool OpenFunction(string function, string shop, string tab, WorldEntity? npc)
    {
        if (function.Length == 0 || Screens is not { } screens)
            return false;
        if (function.Contains(ShopPanel, StringComparison.Ordinal) && shop.AsInt() is { } id)
            screens.Shop(new ShopDesk(game, id, tab.AsInt() ?? 0, npc?.TemplateId ?? 0));
        else if (function.Contains(RozodPanel, StringComparison.Ordinal))
            screens.Travel(npc);
        else if (!screens.Open(function))
        {
            game.Toast(function.Contains(JobPanel, StringComparison.Ordinal)
                ? "The job change is not in the mobile client yet." : "That service is not in the mobile client yet.");
            return false;
        }
        return true;
    }

    private bool Talk(int dialogue, WorldEntity? npc)
    {
        if (dialogue == 0 || Screens is not { } screens)
            return false;
        screens.Talk(new DialogueRun(game, npc, dialogue, 0));
        return true;
    }
}
