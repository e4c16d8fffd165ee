/*
 * Holds the music game in a window and tells the server when it is won. Enter reads the ids from
 * the action and opens the panel, Bind joins the game to it and starts it, and Over receives the
 * outcome. Closing after a win or a failed start goes through _closeAt, which Update compares with
 * the clock.
 */
namespace OrrinKRAE.Mobile;

/// <summary>Playing after a singing stone. The world goes on around it.</summary>
/// <param name="won">What the stone is told when the tune was right; 0 for nothing.</param>
public sealed class MusicGamePanel(UiContext game, long id, long npc, int won) : UiPanel<MusicGameWindowView>
{
    private const double WinCloseDelay = 3;

    private MusicGameHud? _music;
    /// <summary>
    /// Infinity is never reached, so the window stays until a time is set.
    /// </summary>
    private double _closeAt = double.PositiveInfinity;

    /// <summary>It closes by itself.</summary>
    public override string[] WaysOn => [];

    public static bool Enter(UiContext game, string[] action, MinigameCaller caller)
    {
        // The first argument names the tune; without it no window opens and the caller gets false.
        long id = MinigameActions.Arg(action, 1);
        if (id == 0)
            return false;
        int won = (int)MinigameActions.Arg(action, 2);
        return game.Ui.Open(
            new MusicGamePanel(game, id, caller.NpcUid, won) { Name = "UI_Sys_Season_MovementPlayHudPanel" });
    }

    protected override void Bind(MusicGameWindowView view)
    {
        _music = Join(new MusicGameHud(game, id, Over), view.Game);
        if (_music.View is not null && _music.Start())
            return;
        game.Toast("This Note Pillar cannot be played yet.");
        // Any clock reading is past 0, so the next Update closes the window instead of Bind doing
        // so halfway through.
        _closeAt = 0;
    }

    protected override void Update()
    {
        if (game.Clock.Real >= _closeAt || game.World.Self?.Dead == true)
            Close();
    }

    protected internal override void Counted(int number) => _music?.Press(number);

    private void Over(bool right)
    {
        if (!right)
        {
            Close();
            return;
        }
        _music?.Show(false);
        // After a win the window stays three more seconds with the game hidden, also when there is
        // nothing to tell the stone.
        _closeAt = game.Clock.Real + WinCloseDelay;
        if (won == 0)
            return;
        var at = game.Player.Position;
        game.Do(game.Client.InteractAsync(npc, won, at.X, at.Y, at.Z, 0));
    }
}
