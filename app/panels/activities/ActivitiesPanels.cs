using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>What can be opened by its name, and what talks and people can set going.</summary>
public static class ActivitiesPanels
{
    public static readonly PanelEntry[] All =
    [
        new("UI_Sys_LotteryPanel", game => new LotteryPanel(game), ByAction: true),
        new("UI_Sys_Season_EvePlayPanel", game => new SeasonEvePlayPanel(game), ByAction: true),
        new("UI_Sys_AdventureGroup_TreePanel", game => new AdventureTreePanel(game), ByAction: true),
        new("UI_Sys_Season_EvePlayShowPanel", game => new SeasonEveShowPanel(game, 1)),
        // By their names alone these have nothing to show.
        new("UI_Sys_LotteryGetPanel", game => new LotteryGetPanel(game, new LotteryResp())),
        new("UI_Sys_Season_EvePlay_ClueNotePanel", _ => new SeasonEveClueNotePanel(1, 1, null)),
        new("UI_Sys_Season_EvePlay_performSuccessPanel", game => new SeasonEveSuccessPanel(game)),
        new("UI_Sys_Season_MovementPlayHudPanel", game => new MusicGamePanel(game, 0, 0, 0)),
    ];

    /// <summary>What goes on by itself.</summary>
    public static readonly Action<UiContext>[] Lives = [game => game.Get<SeasonEveClues>().Tick()];

    public static readonly ActionEntry[] Actions =
    [
        new(ContentAction.WaterSapling, (game, _, caller) => AdventureTree.Water(game, caller)),
        new(ContentAction.HangUpSign, (game, _, caller) => AdventureTree.Hang(game, caller)),
        new(ContentAction.PlayStone, MusicGamePanel.Enter),
        new(ContentAction.SearchClue, (game, _, caller) => game.Get<SeasonEveClues>().Search(caller.NpcUid)),
        // Closes the talk after a failed performance, and nothing else.
        new(ContentAction.EndPerformance, (_, _, _) => true),
        new(ContentAction.HintForFailed, (game, _, _) => game.Get<SeasonEveClues>().HintForFailed()),
    ];
}
