namespace Vantor.Client.Game;

/// <summary>What talks, people and quests of the content can set going, by its number.</summary>
public static class ActionId
{
    /// <summary>Both open a panel by its name; the second ends the talk.</summary>
    public const int OpenPanel = 1, OpenService = 25;

    public const int StartTalk = 7, CloseTalk = 8, NextTalk = 9, HandIn = 13, FinishTalk = 17, Talk = 53, CallOut = 4001;
    public const int ShowPicture = 42, HidePicture = 43, ShowPage = 40, ShowNotes = 344;
    public const int PickUp = 30, Pick = 60, Travel = 39, Water = 119, HangSign = 123, PlayMusic = 350;
    public const int FindClue = 501, CloseFailed = 502, HintForFailed = 503;
}
