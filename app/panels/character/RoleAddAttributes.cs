namespace OrrinKRAE.Mobile;

/// <summary>Spends stat points, step by step; nothing counts before it is confirmed.</summary>
/// <param name="hidden">When the player has enough of it.</param>
public sealed class RoleAddAttributes(UiContext game, Action hidden) : UiPart("ui_sys_roleaddattributeswidget")
{
    private readonly Growth _growth = game.Get<Growth>();

    /// <summary>About the plan that would be lost.</summary>
    private readonly SecondTap _leaves = new(game.Clock);

    public void TryHide()
    {
        if (_growth.HasSteps && !_leaves.Confirms(_growth.Version))
        {
            game.Toast("No stat points have been allocated. Exit anyway?");
            return;
        }
        _growth.DropSteps();
        hidden();
    }

    protected override void Bind(UiView view)
    {
        view.Button(0).OnTap(TryHide);
        view.Button(7).OnTap(TryHide);
        view.Button(2).OnTap(() => _growth.ResetStats("Reset succeeded"));
        view.Button(5).OnTap(_growth.DropSteps);
        view.Button(6).OnTap(_growth.TakeSteps);
        for (int i = 0; i < Growth.Stats.Length; i++)
        {
            int stat = Growth.Stats[i];
            if (view.Nested(view.Rect(2 + i)) is not { } row)
                continue;
            row.Text(3).Say(game.Rules.AttrName(stat));
            row.Image(0).Picture($"character_icon_shuxing_00{stat}");
            row.Image(1).OnHold(() => _growth.StepDown(stat));
            row.Image(2).OnHold(() => _growth.StepUp(stat));
            When(() => (_growth.Version, game.Me.StatPlans.Changes, game.Me.Stat(stat)), () => ShowStat(row, stat));
        }
        When(() => (_growth.Version, game.Me.StatPlans.Changes), () =>
        {
            view.Text(0).Say($"Points remaining: <color=#63a22b>{Math.Max(0, _growth.PointsLeft)}</color>");
            view.Group(0).Reveal(_growth.HasSteps);
        });
    }

    private void ShowStat(UiView row, int stat)
    {
        int allocated = _growth.Allocated(stat), steps = _growth.StepsOf(stat);
        row.Text(0).Say(steps == 0 ? $"{allocated}" : $"{allocated} <color=#63a22b>+{steps}</color>");
        // What comes from other things than points.
        row.Text(1).Say($"{Math.Max(0, game.Me.Stat(stat) - allocated)}");
        row.Text(2).Say(_growth.IsHighest(stat) ? "MAX" : $"{_growth.NextCost(stat)}");
        row.Image(1).Dim(steps == 0);
        row.Image(2).Dim(!_growth.CanStep(stat));
    }
}
