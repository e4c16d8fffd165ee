namespace OrrinKRAE.Mobile;

/// <summary>The switch for fighting on by oneself: one creature after the other, as long as one is near.</summary>
public sealed class AutoFightHud(UiContext game) : UiPart<AutoFightView>
{
    private const float NameMinSize = 13, Range = 20;
    private const double SearchInterval = 0.5;

    private bool _on;
    private double _nextSearch;

    /// <summary>Whom he has chosen he keeps, also somebody to talk to.</summary>
    private bool HasTarget => game.World.Entities.TryGetValue(game.Player.Target, out WorldEntity? target)
        && !(target.Kind == WorldEntity.Monster && target.Dead);

    protected override void Bind(AutoFightView view)
    {
        if (view.SwitchText is { } name)
        {
            name.AutoSize = (NameMinSize, name.Style.Size);
            name.Style = name.Style with { Wrap = false };
        }
        view.Switch.Clicked(Click);
        When(() => _on, on =>
        {
            view.On.Show(on);
            view.Off.Show(!on);
            view.SwitchText.Say(on ? TopHudWords.AutoBattle : TopHudWords.ManualCombat);
        });
    }

    protected override void Update()
    {
        double now = game.Clock.Real;
        if (!_on || now < _nextSearch)
            return;
        _nextSearch = now + SearchInterval;
        // Whoever is sent somewhere arrives there first.
        if (game.World.Self is { Dead: false } && !game.Player.OnHisWay && !HasTarget
            && game.Player.NearestMonster(Range) is not 0 and var monster)
            game.Player.Select(monster);
    }

    private void Click()
    {
        if (!game.Me.FunctionOpen(Functions.AutoBattle))
        {
            game.Toast(TopHudWords.NotUnlocked(TopHudWords.AutoBattle));
            return;
        }
        (_on, _nextSearch) = (!_on, 0);
        if (!_on)
            game.Toast(TopHudWords.AutoStopped);
    }
}
