/*
 * Draws one job's skill tree and lets the player plan levels in it. A change of career renews the
 * job tabs and picks the newest, a change of Growth.Job makes Plant build the cells, and the last
 * watcher fills them through ShowTree. _places links the two steps: Plant writes it and ShowTree
 * reads it. Planned levels are kept in Growth until they are confirmed or dropped.
 */
namespace OrrinKRAE.Mobile;

/// <summary>The skill tree of each job that the player has had, and what he would like to learn next.</summary>
public sealed class SkillGrowth(UiContext game) : UiPart<SkillTreeView>
{
    private const float Unlearned = 0.5f;

    private readonly Growth _growth = game.Get<Growth>();
    private readonly List<(TreeSkillView Cell, int Group)> _places = [];
    /// <summary>
    /// The chain of jobs up to the present one. Its last entry also tells Bind which career was
    /// handled before.
    /// </summary>
    private List<int> _jobs = [];
    private int _selected;

    protected override void Bind(SkillTreeView view)
    {
        SkillTreeView.TreeView tree = view.Tree;
        tree.Cancel.OnTap(_growth.DropLevels);
        tree.Confirm.OnTap(_growth.TakeLevels);
        When(() => game.Me.Career, career =>
        {
            // Only come into sight again.
            if (career == _jobs.LastOrDefault())
                return;
            // Levels planned under the old career go before the new chain and its tab are set.
            _growth.DropLevels();
            _jobs = game.Rules.CareerChain(career);
            _growth.Job = _jobs.LastOrDefault();
        });
        // Stands ahead of the redraw below, which fills the cells that Plant leaves in _places.
        When(() => _growth.Job, () => Plant(tree));
        When(() => (_growth.Job, _selected, _growth.Version, game.Me.Skills.Changes), () =>
        {
            view.Jobs.Show(_jobs, ShowJob);
            ShowTree(tree);
        });
    }

    private static string RankName(int rank) => rank switch
    {
        1 => "General",
        2 => "I",
        3 => "II",
        4 => "II+",
        5 => "III",
        _ => "",
    };

    private void ShowJob(SkillJobView tab, int job)
    {
        // Skill points are counted by rank, so a tab can show its dot while another has nothing to
        // spend.
        int rank = _growth.RankOf(job);
        tab.Rank.Say(RankName(rank));
        tab.Chosen.Show(job == _growth.Job);
        tab.PointsDot?.Show(_growth.SkillPoints(rank) > 0);
        tab.Choose.OnTap(() => _growth.Job = job);
    }

    /// <summary>Every row has a place in every column: the empty ones keep the others level.</summary>
    private void Plant(SkillTreeView.TreeView tree)
    {
        foreach (var (cell, _) in _places)
            cell.View!.Root.Destroy();
        // The cells just destroyed must leave the list too, or ShowTree would go on writing to
        // them.
        _places.Clear();
        int[][] rows = [.. game.Rules.Tree.Where(row => row.Job == _growth.Job).OrderBy(row => row.Y).Select(row => row.Groups)];
        for (int row = 0; row < rows.Length; row++)
        {
            for (int column = 0; column < tree.Columns.Count; column++)
            {
                // A row may be shorter than the tree is wide: with two groups and four columns,
                // the last two places give 0 and get the empty prefab. A skill that the rules
                // don't know ends the same way.
                int group = game.Rules.Skill(rows[row].ElementAtOrDefault(column), 1)?.Group ?? 0;
                string screen = group == 0 ? NoSkillView.Prefab : TreeSkillView.Prefab;
                if (tree.Columns[column] is not { } place || Ui!.Assets.Build(screen, place.Object) is not { } cell)
                    continue;
                // What the screen itself has in a column stands below.
                cell.Root.SiblingIndex = row;
                // Empty places are noted as well, with group 0, so that the next Plant clears them
                // with the others.
                _places.Add((TreeSkillView.Of(cell), group));
            }
        }
    }

    private void ShowTree(SkillTreeView.TreeView tree)
    {
        JobRow? job = game.Rules.Job(_growth.Job);
        string icon = game.Rules.JobTreeIcon(_growth.Job);
        tree.Job.Picture(icon.Length > 0 ? icon : job?.Icon);
        tree.JobName.Say(job?.Name);
        tree.Points.Say($"{Math.Max(0, _growth.SkillPoints(_growth.RankOf(_growth.Job)))}");
        tree.Answers.Show(_growth.HasLevels);
        foreach (var (cell, group) in _places)
            ShowSkill(cell, group);
    }

    private void ShowSkill(TreeSkillView cell, int group)
    {
        if (game.Rules.Skill(group, 1) is not { } first)
            return;
        // What is learned and what is planned on top differ: with 3 learned and 5 planned, Less is
        // shown until the plan is back at 3.
        int learned = game.Me.SkillLevel(group), level = _growth.LevelOf(group);
        // A skill not yet learned is described by its first level, though its label says 0.
        SkillRow row = game.Rules.Skill(group, Math.Max(1, level)) ?? first;
        cell.Name.Say(row.Name);
        cell.Level.Say($"{level}/{first.MaxLevel}");
        cell.Active.Show(first.Active);
        cell.Passive.Show(!first.Active);
        cell.Icon.Picture(row.Icon);
        cell.Icon.Fade(level < 1 ? Unlearned : 1);
        cell.Advanced.Show(first.Advanced == 1);
        cell.ActiveChosen.Show(first.Active && group == _selected);
        cell.PassiveChosen.Show(!first.Active && group == _selected);
        cell.Choose.OnTap(() =>
        {
            _selected = group;
            game.Get<SkillTipsPanel>().Show(group, level);
        });
        cell.Less.Reveal(learned < level);
        cell.Less.OnTap(() => Plan(group, _growth.LearnLess), each: true);
        cell.More.Reveal(_growth.CanLearn(group));
        cell.More.OnTap(() =>
        {
            // Asked again at the tap, because the points may have run out since the button was
            // drawn.
            if (_growth.CanLearn(group))
                Plan(group, _growth.LearnMore);
        }, each: true);
    }

    private void Plan(int group, Action<int> change)
    {
        // The skill being changed also becomes the selected one, so the mark follows the player's
        // taps.
        _selected = group;
        change(group);
    }
}
