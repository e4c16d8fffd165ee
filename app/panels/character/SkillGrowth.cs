namespace OrrinKRAE.Mobile;

/// <summary>The skill tree of each job that the player has had, and what he would like to learn next.</summary>
public sealed class SkillGrowth(UiContext game) : UiPart("ui_sys_skill_upgrade_content_widget")
{
    private const int Columns = 7, FirstColumn = 3;
    private const float Unlearned = 0.5f;

    private readonly Growth _growth = game.Get<Growth>();
    private readonly List<(UiView Cell, int Group)> _places = [];
    private List<int> _jobs = [];
    private int _job, _selected;

    protected override void Bind(UiView view)
    {
        if (view.Nested(view.Rect(1)) is not { } tree)
            return;
        tree.Button(1).OnTap(_growth.DropLevels);
        tree.Button(2).OnTap(_growth.TakeLevels);
        When(() => game.Me.Career, career =>
        {
            // Only come into sight again.
            if (career == _jobs.LastOrDefault())
                return;
            _growth.DropLevels();
            _jobs = game.Rules.CareerChain(career);
            _job = _jobs.LastOrDefault();
        });
        When(() => _job, () => Plant(tree));
        When(() => (_job, _selected, _growth.Version, game.Me.Skills.Changes), () =>
        {
            view.Loop(0).Show("ui_sys_skill_upgrade_contenttabwidget", _jobs, ShowJob);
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

    private void ShowJob(UiView tab, int job)
    {
        int rank = _growth.RankOf(job);
        tab.Text(0).Say(RankName(rank));
        tab.Extra<Label>("JobName").Say(game.Rules.Job(job)?.Name);
        tab.Find("Pic_Select").Show(job == _job);
        tab.RedDot(0)?.Show(_growth.SkillPoints(rank) > 0);
        tab.Button(0).OnTap(() => _job = job);
    }

    /// <summary>Every row has a place in every column: the empty ones keep the others level.</summary>
    private void Plant(UiView tree)
    {
        foreach (var (cell, _) in _places)
            cell.Root.Destroy();
        _places.Clear();
        int[][] rows = [.. game.Rules.Tree.Where(row => row.Job == _job).OrderBy(row => row.Y).Select(row => row.Groups)];
        for (int row = 0; row < rows.Length; row++)
        {
            for (int column = 0; column < Columns; column++)
            {
                int group = game.Rules.Skill(rows[row].ElementAtOrDefault(column), 1)?.Group ?? 0;
                if (tree.Add(tree.Rect(FirstColumn + column).Stacked(),
                    group == 0 ? "ui_sys_skill_setitemnullwidget" : "ui_sys_skill_setitemwidget") is not { } cell)
                    continue;
                // What the screen itself has in a column stands below.
                cell.Root.SiblingIndex = row;
                _places.Add((cell, group));
            }
        }
    }

    private void ShowTree(UiView tree)
    {
        JobRow? job = game.Rules.Job(_job);
        string icon = game.Rules.JobTreeIcon(_job);
        tree.Image(0).Picture(icon.Length > 0 ? icon : job?.Icon);
        tree.Text(0).Say(job?.Name);
        tree.Text(1).Say($"{Math.Max(0, _growth.SkillPoints(_growth.RankOf(_job)))}");
        tree.Group(0).Show(_growth.HasLevels);
        foreach (var (cell, group) in _places)
            ShowSkill(cell, group);
    }

    private void ShowSkill(UiView cell, int group)
    {
        if (game.Rules.Skill(group, 1) is not { } first)
            return;
        int learned = game.Me.SkillLevel(group), level = _growth.LevelOf(group);
        SkillRow row = game.Rules.Skill(group, Math.Max(1, level)) ?? first;
        cell.Text(0).Say(row.Name);
        cell.Text(2).Say($"{level}/{first.MaxLevel}");
        cell.Image(0).Show(first.Active);
        cell.Image(1).Show(!first.Active);
        cell.Image(2).Picture(row.Icon);
        cell.Image(2)?.Color = new Color(1, 1, 1, level < 1 ? Unlearned : 1);
        cell.Image(3).Show(first.Advanced == 1);
        cell.Image(4).Show(first.Active && group == _selected);
        cell.Image(5).Show(!first.Active && group == _selected);
        cell.Button(0).OnTap(() =>
        {
            _selected = group;
            game.Get<SkillTipsPanel>().Show(group, level);
        });
        cell.Group(0).Reveal(learned < level);
        cell.Group(0).OnHold(() => Plan(group, _growth.LearnLess));
        cell.Group(1).Reveal(_growth.CanLearn(group));
        cell.Group(1).OnHold(() => Plan(group, _growth.LearnMore));
    }

    private void Plan(int group, Action<int> change)
    {
        _selected = group;
        change(group);
    }
}
