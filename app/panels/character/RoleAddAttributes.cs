/*
 * Lets the player plan stat points and then confirm or drop them. The plan itself lives in Growth:
 * the buttons call it, and watchers on its version redraw the rows, the remaining points and the
 * answer buttons. Leaving goes through TryHide, which asks for a second tap while steps are
 * planned and finally calls the owner's hidden action.
 */
namespace OrrinKRAE.Mobile;

/// <summary>Spends stat points, step by step; nothing counts before it is confirmed.</summary>
/// <param name="hidden">When the player has enough of it.</param>
public sealed class RoleAddAttributes(UiContext game, Action hidden) : UiPart<StatPointsView>
{
    private readonly Growth _growth = game.Get<Growth>();

    /// <summary>About the plan that would be lost.</summary>
    private readonly SecondTap _leaves = new(game);

    public void TryHide()
    {
        // The warning is tied to the version of the plan it was given for.
        if (_growth.HasSteps)
            _leaves.Do(_growth.Version, "No stat points have been allocated. Exit anyway?", Hide);
        else
            hidden();

        void Hide()
        {
            // Growth outlives this part, so steps not dropped here would still be planned after it
            // is hidden.
            _growth.DropSteps();
            hidden();
        }
    }

    protected override void Bind(StatPointsView view)
    {
        view.Close.OnTap(TryHide);
        view.Return.OnTap(TryHide);
        view.Reset.OnTap(Reset);
        view.Cancel.OnTap(_growth.DropSteps);
        view.Confirm.OnTap(_growth.TakeSteps);
        for (int i = 0; i < Growth.Stats.Length; i++)
        {
            // Declared inside the loop so that the handlers below keep their own stat and row.
            int stat = Growth.Stats[i];
            StatPointsView.StatsView row = view.Stats[i];
            row.Name.Say(game.Rules.AttrName(stat));
            row.Icon.Picture($"character_icon_shuxing_00{stat}");
            row.Less.OnTap(() => _growth.StepDown(stat), each: true);
            row.More.OnTap(() => _growth.StepUp(stat), each: true);
            // The stat's value is watched too, since the bonus can change without any point being
            // planned or spent.
            When(() => (_growth.Version, game.Me.StatPlans.Changes, game.Me.Stat(stat)), () => ShowStat(row, stat));
        }
        When(() => (_growth.Version, game.Me.StatPlans.Changes), () =>
        {
            view.Remaining.Say($"Points remaining: <color=#63a22b>{Math.Max(0, _growth.PointsLeft)}</color>");
            view.Answers.Reveal(_growth.HasSteps);
        });
    }

    private void Reset()
    {
        // Points already spent come first; a mere plan is dropped only when no stat stands above
        // its starting value.
        if (Growth.Stats.Any(stat => _growth.Allocated(stat) > SharedRules.FirstStat))
            _growth.ResetStats("Reset succeeded");
        else if (_growth.HasSteps)
            _growth.DropSteps();
        else
            game.Toast("No points have been allocated. Unable to reset.");
    }

    private void ShowStat(StatPointsView.StatsView row, int stat)
    {
        int allocated = _growth.Allocated(stat), steps = _growth.StepsOf(stat);
        // With 12 allocated and 3 planned this reads 12 +3, the second part in green.
        row.Allocated.Say(steps == 0 ? $"{allocated}" : $"{allocated} <color=#63a22b>+{steps}</color>");
        // What comes from other things than points.
        row.Bonus.Say($"{Math.Max(0, game.Me.Stat(stat) - allocated)}");
        row.Cost.Say($"{_growth.NextCost(stat)}");
        row.Less.Dim(steps == 0);
        row.More.Dim(!_growth.CanStep(stat));
    }
}
