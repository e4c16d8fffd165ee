/*
 * Explains one skill in a popup. Show stores the skill and its level and opens the panel; the
 * watcher in Bind then calls ShowSkill, which picks the levels to describe and leaves each block
 * to ShowLevel. The first tab shows the present level with the next one below it, the second only
 * the highest.
 */
using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>Tells of one skill: what it does at its level, and at the next or the last one.</summary>
public sealed class SkillTipsPanel(UiContext game) : UiPanel<SkillTipsWindowView>(UiLayer.Popup)
{
    private readonly Growth _growth = game.Get<Growth>();
    private int _group, _level = 1;
    private bool _full;

    public void Show(int group, int level)
    {
        (_group, _level, _full) = (group, Math.Max(1, level), false);
        game.Ui.Open(this);
    }

    protected override void Bind(SkillTipsWindowView view)
    {
        view.Close.OnTap(Close);
        // A tab changes _full only when it is switched on; switched off, it leaves the value as it
        // is. So it doesn't matter which of the two tabs reports first.
        view.Tabs[0].Changed(on => _full = !on && _full);
        view.Tabs[1].Changed(on => _full = on || _full);
        When(() => (_group, _level, _full, game.Me.Skills.Changes), () => ShowSkill(view));
    }

    private void ShowSkill(SkillTipsWindowView view)
    {
        if (game.Rules.Skill(_group, 1) is not { } first)
        {
            Close();
            return;
        }
        // With a highest level of 10 and the skill at 3, this is 3 on the first tab and 10 on the
        // second. A level above the highest is cut down to it.
        int most = Math.Max(1, first.MaxLevel), level = _full ? most : Math.Min(_level, most);
        SkillRow row = game.Rules.Skill(_group, level) ?? first;
        view.Name.Say(row.Name);
        view.Level.Say($"Lv.{level}");
        view.Equipped.Show(_growth.IsOnBar(_group));
        view.TabsGround.Show(_level < most);
        view.Tabs[0].Choose(!_full);
        view.Tabs[1].Choose(_full);
        view.ActiveHint.Show(first.Active);
        view.MaxLevel.Show(_level >= most);

        List<SkillRow> levels = [row];
        if (!_full && level < most && game.Rules.Skill(_group, level + 1) is { } next)
            levels.Add(next);
        view.Levels.Show(levels, ShowLevel);

        // Prerequisites are those of the level to be learned next, whichever tab is open: at level
        // 3 those of level 4. At the top it stays with the last level.
        SkillRow wished = game.Rules.Skill(_group, Math.Min(_level + 1, row.MaxLevel)) ?? row;
        string[] needs = [.. wished.Prerequisites.Where(need => need.Level > 0)
            .Select(need => $"{game.Rules.SkillName(need.Group)} LV.{need.Level}")];
        view.Prerequisites.Show(needs.Length > 0);
        view.Prerequisites.Say($"Prerequisite Skill: <color=#c27b47>{string.Join(", ", needs)}</color>");
    }

    private static void ShowLevel(SkillLevelView block, SkillRow row, int position)
    {
        // The first block goes without a title; only the one for the next level has it.
        block.Title.Show(position > 0);
        block.Description.Say(row.Desc);
        block.CastTime.Show(row.ChantMs > 0);
        block.CastTimeText.Say($"CT: {Seconds(row.ChantMs)}s");
        block.Cooldown.Show(row.Cd > 0);
        block.CooldownText.Say($"Cooldown: {Seconds(row.Cd)}s");
        block.Cost.Show(row.Sp > 0);
        block.CostText.Say($"Cost: SP*{row.Sp}");
    }

    /// <summary>
    /// 1500 becomes 1.5 and 2000 becomes 2. The invariant culture keeps the decimal point whatever
    /// the device's language.
    /// </summary>
    private static string Seconds(int milliseconds) => (milliseconds / 1000f).ToString("0.##", CultureInfo.InvariantCulture);
}
