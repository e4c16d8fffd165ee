namespace Vantor.Client.Game;

/// <summary>What talks, people, quests and pages can set going, by the numbers of the game's data.</summary>
public static class ContentAction
{
    // Screens, talks and quests.
    public const int OpenUi = 1, StartDialogue = 7, CloseUi = 8, NpcDialogue = 9, DeliverTask = 13, FinishDialogue = 17,
        OpenFunctionUi = 25, RozodTeleport = 39, OpenPage = 40, OpenDialogueImage = 42, CloseDialogueImage = 43,
        ShowDialogue = 53, OpenDiary = 344;

    // Things in the world.
    public const int PickUp = 30, Gather = 60, CallOut = 4001;

    // Activities.
    public const int WaterSapling = 119, HangUpSign = 123, PlayStone = 350, SearchClue = 501, EndPerformance = 502,
        HintForFailed = 503;
}
