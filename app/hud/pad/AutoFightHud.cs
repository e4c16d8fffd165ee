namespace OrrinKRAE.Mobile;

/// <summary>The switch for fighting on by oneself: one creature after the other, as long as one is near.</summary>
public sealed class AutoFightHud(UiContext game) : UiPart<AutoFightView>
{
    private const float NameMinSize = 13, Range = 20;
    private const double SearchInterval = 0.5, LooksAround = 4;

    private readonly AutoBattle _battle = game.Get<AutoBattle>();
    private double _nextSearch;
    private (long Person, long Scene) _with;

    private bool Fights => game.World.Entities.TryGetValue(game.Player.Target, out WorldEntity? target)
        && !(target.Kind == WorldEntity.Monster && target.Dead);

    protected override void Bind(AutoFightView view)
    {
        if (view.SwitchText is { } name)
        {
            name.AutoSize = (NameMinSize, name.Style.Size);
            name.Style = name.Style with { Wrap = false };
        }
        view.Switch.Clicked(Click);
        When(() => _battle.On, on =>
        {
            view.On.Show(on);
            view.Off.Show(!on);
            view.SwitchText.Say(on ? TopHudWords.AutoBattle : TopHudWords.ManualCombat);
        });
    }

    protected override void Update()
    {
        double now = game.Clock.Real;
        if (!_battle.On || now < _nextSearch)
            return;
        _nextSearch = now + SearchInterval;
        _battle.Check();
        if (!_battle.On)
            return;
        // Whoever has fallen decides himself whether he goes back to what was stronger.
        if (game.World.Self is { Dead: true })
            _battle.End();
        else if (IsNewHere())
            _nextSearch = now + LooksAround;
        // Whoever is sent somewhere arrives there first.
        else if (game.World.Self is not null && !game.Player.OnHisWay && !Fights
            && _battle.Next(Range) is not 0 and var monster)
            game.Player.Select(monster);
    }

    /// <summary>He has come to another place, or the person whom he was with has vanished.</summary>
    private bool IsNewHere()
    {
        var (person, scene) = _with;
        bool knows = game.World.Entities.TryGetValue(game.Player.Target, out WorldEntity? target);
        _with = (knows && target!.Kind != WorldEntity.Monster ? target.Uid : 0, game.World.SceneEntry);
        return scene != _with.Scene || (!knows && person != 0 && person == game.Player.Target);
    }

    private void Click()
    {
        if (!game.Me.FunctionOpen(Functions.AutoBattle))
        {
            game.Toast(TopHudWords.NotUnlocked(TopHudWords.AutoBattle));
            return;
        }
        _battle.On = !_battle.On;
        if (!_battle.On)
        {
            game.Toast(TopHudWords.AutoStopped);
            return;
        }
        // Whoever begins to fight has done with whom he stands before.
        if (game.Player.HasReached(game.Player.Target))
            game.Player.ClearTarget();
        (_nextSearch, _with) = (0, (0, game.World.SceneEntry));
        if (game.Player.NearestMonster(Range) == 0)
            game.Toast(PlayerActions.NoMonster);
    }
}
