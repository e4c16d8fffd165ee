/*
 * Shows a switch and, while it is on, selects a near monster for the player whenever nothing else
 * holds him. Bind must come first: it keeps the context and view that Tick and Click use, and
 * starts switched off. A tap flips the state through SetState, and Tick then looks for a target at
 * most once per interval.
 */
namespace OrrinKRAE.Mobile;

/// <summary>The switch for fighting on by oneself: one creature after the other, as long as one is near.</summary>
public sealed class AutoFightHud : IHudWidget
{
    private const int AutomaticRect = 1, ManualImage = 0, NameText = 0;
    private const float NameMinSize = 13, Range = 20;
    private const double SearchInterval = 0.5;

    private UiContext _ctx = null!;
    private UiView _view = null!;
    private bool _on;
    private double _nextSearch;

    public string Prefab => "ui_sys_main_autofightwidget";

    /// <summary>
    /// Also true for a selected target that is no monster, so such a choice is not replaced. No
    /// target, a dead monster or one gone from the world lets the search go on.
    /// </summary>
    private bool HasLiveMonsterTarget => _ctx.Player.Target is not 0 and var uid && _ctx.World.Entities.TryGetValue(uid, out WorldEntity? target) && !(target.Kind == WorldEntity.Monster && target.Dead);

    public void Bind(UiWidget widget, UiContext context)
    {
        (_ctx, _view) = (context, widget.View);
        if (_view.Text(NameText) is { } name)
        {
            name.AutoSize = (NameMinSize, name.Style.Size);
            name.Style = name.Style with { Wrap = false };
        }
        HudNodes.Tap(_view.Find("AutoFight_ClickEvent"), Click);
        SetState(false);
    }

    public void Tick()
    {
        double now = _ctx.Clock.Real;
        if (!_on || now < _nextSearch)
            return;
        // Set before the conditions below, so a search that finds nothing also waits out the half
        // second.
        _nextSearch = now + SearchInterval;
        // Whoever is sent somewhere arrives there first.
        if (_ctx.World.Self is { Dead: false } && !_ctx.Player.OnHisWay && !HasLiveMonsterTarget && _ctx.Player.NearestMonster(Range) is not 0 and var monster)
            _ctx.Player.Select(monster);
    }

    /// <summary>
    /// Zero as the next time lets the first Tick after switching on search at once.
    /// </summary>
    private void SetState(bool on)
    {
        (_on, _nextSearch) = (on, 0);
        HudNodes.Show(_view.Rect(AutomaticRect), on);
        HudNodes.Show(_view.Image(ManualImage), !on);
        HudNodes.SetText(_view.Text(NameText), on ? TopHudWords.AutoBattle : TopHudWords.ManualCombat);
    }

    private void Click()
    {
        if (!_ctx.Me.FunctionOpen(TopHudFunctions.AutoBattle))
        {
            _ctx.Toast(TopHudWords.NotUnlocked(TopHudWords.AutoBattle));
            return;
        }
        SetState(!_on);
        if (!_on)
            _ctx.Toast(TopHudWords.AutoStopped);
    }
}
