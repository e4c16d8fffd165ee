using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>Tells of one skill: what it does at its level, and at the next or the last one.</summary>
public sealed class SkillTipsPanel(UiContext game) : UiPanel("ui_com_skill_popuppanel", UiLayer.Popup)
{
    private readonly Growth _growth = game.Get<Growth>();
    private int _group, _level = 1;
    private bool _full;

    public void Show(int group, int level)
    {
        (_group, _level, _full) = (group, Math.Max(1, level), false);
        game.Open(this);
    }

    protected override void Bind(UiView view)
    {
        view.Button(0).OnTap(() => CloseForNext(() => (_group, _level)));
        view.Toggle(0).Changed(on => _full = !on && _full);
        view.Toggle(1).Changed(on => _full = on || _full);
        When(() => (_group, _level, _full, game.Me.Skills.Changes), () => ShowSkill(view));
    }

    private void ShowSkill(UiView view)
    {
        if (game.Rules.Skill(_group, 1) is not { } first)
        {
            Close();
            return;
        }
        int most = Math.Max(1, first.MaxLevel), level = _full ? most : Math.Min(_level, most);
        SkillRow row = game.Rules.Skill(_group, level) ?? first;
        view.Text(0).Say(row.Name);
        view.Text(1).Say($"Lv.{level}");
        view.Image(7).Show(_growth.IsOnBar(_group));
        view.Image(8).Show(_level < most);
        view.ChooseTab(_full ? 1 : 0, 2);
        view.Text(9).Show(first.Active);
        view.Text(10).Show(_level >= most);

        List<SkillRow> levels = [row];
        if (!_full && level < most && game.Rules.Skill(_group, level + 1) is { } next)
            levels.Add(next);
        view.Rect(5).Stacked().Show("ui_com_skill_popupitemwidget", levels, ShowLevel);

        SkillRow wished = game.Rules.Skill(_group, Math.Min(_level + 1, row.MaxLevel)) ?? row;
        string[] needs = [.. wished.Prerequisites.Where(need => need.Level > 0)
            .Select(need => $"{game.Rules.SkillName(need.Group)} LV.{need.Level}")];
        view.Text(5).Show(needs.Length > 0);
        view.Text(5).Say($"Prerequisite Skill: <color=#c27b47>{string.Join(", ", needs)}</color>");
    }

    private static void ShowLevel(UiView block, SkillRow row, int position)
    {
        block.Text(0).Show(position > 0);
        block.Text(1).Say(row.Desc);
        block.Find("chant").Show(row.ChantMs > 0);
        block.Text(2).Say($"CT: {Seconds(row.ChantMs)}s");
        block.Find("CoolDown").Show(row.Cd > 0);
        block.Text(3).Say($"Cooldown: {Seconds(row.Cd)}s");
        block.Find("Cost").Show(row.Sp > 0);
        block.Text(6).Say($"Cost: SP*{row.Sp}");
    }

    private static string Seconds(int milliseconds) => (milliseconds / 1000f).ToString("0.##", CultureInfo.InvariantCulture);
}
