namespace OrrinKRAE.Mobile;

/// <summary>
/// The player fights on by himself. It goes on where he walks by hand, and ends when he has something else in mind: when a quest
/// or a map leads him away from a fight, when he meets somebody, and when he comes to another place, unless a quest brings him
/// there to fight. The next quest that leads him to a fight begins it again.
/// </summary>
public sealed class AutoBattle(UiContext game)
{
    private bool _on;
    private bool _rests;

    public bool On
    {
        get => _on;
        set => (_on, _rests) = (value, false);
    }

    /// <param name="rests">It may begin again by itself.</param>
    public void End(bool rests = true)
    {
        if (!On)
            return;
        (_on, _rests) = (false, rests);
        game.Messages.Remark(TopHudWords.AutoStopped);
    }

    public void GoOn()
    {
        if (!_rests)
            return;
        On = true;
        game.Messages.Remark("Auto-Battle goes on.");
    }
}
