namespace OrrinKRAE.Mobile;

/// <summary>
/// The player fights on by himself. It goes on where he walks by hand, and ends when he has something else in mind: when a quest
/// or a map leads him away from a fight, when he meets somebody, and when he comes to another place, unless a quest brings him
/// there to fight.
/// </summary>
public sealed class AutoBattle(UiContext game)
{
    public bool On { get; set; }

    public void End()
    {
        if (!On)
            return;
        On = false;
        game.Messages.Remark(TopHudWords.AutoStopped);
    }
}
