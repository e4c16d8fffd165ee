/*
 * Puts the main screen together from independent parts. PartsOf pairs each place of the view with
 * a new part, and Bind adds the pairs one by one, so a missing place costs that part alone and
 * leaves a warning in the log.
 */
namespace OrrinKRAE.Mobile;

/// <summary>The screen that stays beneath all others while one is in the world. Each of its slots holds a part.</summary>
public sealed class MainHud(UiContext game) : UiPanel<MainWindowView>(UiLayer.Background)
{
    /// <summary>
    /// Kept in a field because Counted passes its numbers to the same pad that PartsOf puts on the
    /// screen; a second instance would not be the visible one.
    /// </summary>
    private readonly JoyStickSkillHud _skills = new(game);

    protected override void Bind(MainWindowView view)
    {
        foreach (var (place, part) in PartsOf(view.Main))
        {
            if (place is null)
                Log.Warn($"HUD slot of {part.Prefab} is not in {MainView.Prefab}");
            else
                Add(place, part);
        }
    }

    protected internal override void Counted(int number) => _skills.Press(number);

    /// <summary>
    /// The buffs get a function for their owner instead of the entity itself, so they can ask for
    /// the present one each time.
    /// </summary>
    private (LayoutRect? Place, UiPart Part)[] PartsOf(MainView main) =>
    [
        (main.AutoFight, new AutoFightHud(game)), (main.OwnCharacter, new AvatarInfoHud(game)),
        (main.Buffs, new TopHudBuffs(game, () => game.World.Self)), (main.Shortcuts, new FunctionEntryHud(game)),
        (main.People, new MailHud(game)), (main.Experience, new MainBarHud(game)), (main.Menu, new MainMenuHud(game)),
        (main.MiniMap, new MiniMapHud(game)), (main.CommonMount, new MountHud(game)), (main.BattleMount, new MountJobHud(game)),
        (main.Target, new TargetAvatarInfoHud(game)), (main.ChatBox, new ChatBoxHud(game)),
        (main.Stick, new JoyStickMoveHud(game)), (main.Pad, _skills), (main.Side, new TeamUpHud(game)),
    ];
}
