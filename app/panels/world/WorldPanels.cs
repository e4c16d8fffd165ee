/*
 * Holds the tables that tie the world's panels to the rest of the client: names to panel
 * factories, work to be done on each tick, and content actions to what they open. The entries are
 * functions of the context, so nothing is built until one of them is called.
 */
namespace OrrinKRAE.Mobile;

/// <summary>What the world opens by name, and what its content can do.</summary>
public static class WorldPanels
{
    /// <summary>
    /// The names match those the panels are given when they are opened directly elsewhere, as in
    /// WorldFaces and TaskNotesPanel.Open.
    /// </summary>
    public static readonly PanelEntry[] All =
    [
        new("UI_Sys_MainFunctionMenuPanel", game => new MainFunctionMenuPanel(game)),
        new("UI_Sys_SetupPanel", game => new SetupPanel(game)),
        new("UI_Sys_DeathPanel", game => new DeathPanel(game)),
        new("UI_Sys_TaskPanel", game => new TaskPanel(game)),
        new("UI_Sys_TaskEnvelopePanel", game => new TaskEnvelopePanel(game)),
        new("UI_Sys_BigMapPanel", game => new BigMapPanel(game)),
        new("UI_Sys_RozodMapPanel", game => new RozodMapPanel(game, null)),
        new("UI_Sys_NpcDialog_Mail_EnvelopePanel", game => new MailEnvelopePanel(game), ByAction: true),
        // By their names alone these have nothing to show.
        new("UI_Sys_NpcDialogPanel", game => new NpcDialogPanel(game, new DialogueRun(game, null, 0, 0))),
        new("UI_Sys_ShopNpcPanel", game => new ShopNpcPanel(game, new ShopDesk(game, 0, 0, 0))),
        new("UI_Sys_TaskNotesPanel", game => new TaskNotesPanel(game, 0)),
        new("UI_Sys_TaskNotesOpenPanel", game => new TaskNotesOpenPanel(game, 0)),
        new("UI_Sys_NpcDialog_TypewriterPanel", game => new TypewriterPanel(game, 0)),
    ];

    /// <summary>What goes on by itself.</summary>
    public static readonly Action<UiContext>[] Lives =
        [game => game.Get<MinigameTaskWatcher>().Tick(), game => game.Get<NpcBubbles>().Tick()];

    /// <summary>
    /// Each handler returns whether it did something. For a page or a diary, argument 1 is its id;
    /// 0 makes the pattern fail, so the handler returns false and opens nothing.
    /// </summary>
    public static readonly ActionEntry[] Actions =
    [
        new(ContentAction.OpenPage, (game, action, _) => MinigameActions.Arg(action, 1) is not 0 and var page
            && TypewriterPanel.Show(game, (int)page)),
        new(ContentAction.OpenDiary, (game, action, _) => MinigameActions.Arg(action, 1) is not 0 and var note
            && TaskNotesPanel.Open(game, (int)note)),
        new(ContentAction.CallOut, (game, action, caller) => game.Get<NpcBubbles>().Run(action, caller)),
    ];
}
