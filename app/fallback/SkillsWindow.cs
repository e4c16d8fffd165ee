/*
 * Shows the player's skills with their planned levels, and details of the selected one with the
 * slots of the skill bar. The "+" and "-" buttons change a plan held by Growth, which "Learn"
 * takes and "Undo" drops. Levels from Growth are the planned ones, while those from game.Me are
 * learned, and much of the drawing rests on the difference. A press in the list also selects the
 * skill, which DrawDetails then shows in the same frame.
 */
using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>What the player can do, what he would like to learn next, and what lies on his skill bar.</summary>
public sealed class SkillsWindow : Window
{
    private const int SkillList = 1, TextList = 2;

    private static readonly Color Unlearned = new(0.6f, 0.6f, 0.65f);

    /// <summary>
    /// A skill group, not a single level's id. As long as the rules know no skill for it, the
    /// details show a hint.
    /// </summary>
    private int _selected;

    public override string Title => "Skills";

    /// <summary>
    /// Drops levels planned earlier but not taken, so the window opens without a leftover plan.
    /// </summary>
    public override void OnOpen(UiContext game) => game.Get<Growth>().DropLevels();

    public override void Draw(GuiRect area, Ui ui, UiContext game)
    {
        Growth growth = game.Get<Growth>();
        // Groups without a first level in the rules are left out. The "!" on the lookup in the
        // list below relies on this.
        int[] groups = [.. game.Me.Skills.Value.SkillList.Where(group => game.Rules.Skill(group, 1) is not null)];
        float width = area.Width * 0.55f;
        ui.Gui.Label(new GuiRect(area.X, area.Y, width, 36), $"Points: {Points(game)}", ui.Skin.Heading);
        ui.List(SkillList, new GuiRect(area.X, area.Y + 44, width, area.Height - 120), groups.Length, 84, (i, row) =>
            DrawSkill(row, ui, growth, game.Rules.Skill(groups[i], 1)!, game.Me.SkillLevel(groups[i])));
        if (ui.Button(new GuiRect(area.X, area.Bottom - 60, 240, 60), "Learn", growth.HasLevels))
            growth.TakeLevels();
        if (ui.Button(new GuiRect(area.X + 256, area.Bottom - 60, 200, 60), "Undo", growth.HasLevels))
            growth.DropLevels();

        var details = new GuiRect(area.X + area.Width * 0.57f, area.Y, area.Width * 0.43f, area.Height);
        ui.Gui.Box(details, ui.Skin.Panel);
        if (game.Rules.Skill(_selected, 1) is { } first)
            DrawDetails(details.Shrink(16), ui, game, growth, first);
        else
            ui.Gui.Label(details.Shrink(16), "Tap a skill.", ui.Skin.Small);
    }

    /// <summary>
    /// Points are kept by rank and shown in rank order: 3 for rank 1 and 5 for rank 2 give "Novice
    /// 3   1st job 5". Without a plan or any entry it is "0".
    /// </summary>
    private static string Points(UiContext game) => game.Me.CurrentSkillPlan is { SkillPoints.Count: > 0 } plan
        ? string.Join("   ", plan.SkillPoints.OrderBy(free => free.Key).Select(free => $"{RankName(free.Key)} {free.Value}"))
        : "0";

    private static string RankName(int rank) =>
        rank switch { 1 => "Novice", 2 => "1st job", 3 => "2nd job", 4 => "3rd job", _ => $"Rank {rank}" };

    private void DrawSkill(GuiRect row, Ui ui, Growth growth, SkillRow skill, int learned)
    {
        int group = skill.Group, level = growth.LevelOf(group);
        if (ui.Slot(new GuiRect(row.X + 4, row.Y + 4, 74, 74), skill.Icon, skill.Name, selected: group == _selected))
            Select(ui, group);
        var text = new GuiRect(row.X + 90, row.Y + 6, row.Width - 270, 34);
        // The tint applies to what is drawn after it, so it is set back to white right after the
        // name.
        ui.Gui.Tint = level < 1 ? Unlearned : Color.White;
        ui.Gui.Label(text, skill.Active ? skill.Name : $"{skill.Name}  (passive)", ui.Skin.Line);
        ui.Gui.Tint = Color.White;
        // The star marks a level that is planned but not learned. Learned 3 and planned 5 of 10
        // reads "Lv 5 / 10  *".
        ui.Gui.Label(text with { Y = row.Y + 44, Height = 30 }, $"Lv {level} / {skill.MaxLevel}{(level == learned ? "" : "  *")}",
            ui.Skin.Small);
        var button = new GuiRect(row.Right - 172, row.Y + 14, 74, 56);
        // Goes down no further than the learned level, so planned levels can be taken back here
        // but learned ones can't.
        if (ui.Button(button, "-", level > learned, each: true))
        {
            Select(ui, group);
            growth.LearnLess(group);
        }
        if (ui.Button(button with { X = button.X + 80 }, "+", level < skill.MaxLevel, each: true))
        {
            Select(ui, group);
            growth.LearnMore(group);
        }
    }

    private void Select(Ui ui, int group)
    {
        _selected = group;
        // The text may be for another skill now, so its scroll position starts over.
        ui.ShowTop(TextList);
    }

    private static void DrawDetails(GuiRect area, Ui ui, UiContext game, Growth growth, SkillRow first)
    {
        int learned = game.Me.SkillLevel(first.Group);
        // Shows the row of the planned level, so the text follows "+" and "-". An unlearned skill
        // at 0 shows level 1, and a level without a row falls back to the first.
        SkillRow skill = game.Rules.Skill(first.Group, Math.Max(1, growth.LevelOf(first.Group))) ?? first;
        ui.Gui.Label(area with { Height = 40 }, $"{skill.Name}  Lv {skill.Level}", ui.Skin.Heading);
        ui.Gui.Label(new GuiRect(area.X, area.Y + 40, area.Width, 30), Facts(skill), ui.Skin.Small);
        ui.Text(TextList, new GuiRect(area.X, area.Y + 76, area.Width, area.Height - 274), skill.Desc, ui.Skin.RichSmall);
        // Prerequisites with level 0 ask for nothing and are left out. If none remain, no line is
        // drawn.
        string needs = string.Join(", ", skill.Prerequisites.Where(need => need.Level > 0)
            .Select(need => $"{game.Rules.SkillName(need.Group)} Lv {need.Level}"));
        if (needs.Length > 0)
            ui.Gui.Label(new GuiRect(area.X, area.Bottom - 192, area.Width, 50), $"Needs {needs}", ui.Skin.Small);

        var hint = new GuiRect(area.X, area.Bottom - 134, area.Width, 30);
        // Goes by the learned level: a skill that is merely planned can't be put on the bar until
        // it has been taken.
        if (learned == 0 || !first.Active)
        {
            ui.Gui.Label(hint, learned == 0 ? "Learn it to put it on the bar." : "Passive skills work by themselves.",
                ui.Skin.Small);
            return;
        }
        ui.Gui.Label(hint, "Put on the skill bar:", ui.Skin.Small);
        float width = area.Width / SharedRules.BarSlots;
        for (int slot = 0; slot < SharedRules.BarSlots; slot++)
        {
            // Slots are compared by group, so the skill is recognised there whatever its level.
            bool here = growth.OnSlot(slot)?.SkillId == first.Group;
            var place = new GuiRect(area.X + width * slot + 2, area.Bottom - 94, width - 4, 94);
            // Toggle returns the state after the frame, so a difference means a press. Pressing
            // the slot that already holds the skill calls Place as well.
            if (ui.Gui.Toggle(place, here, here ? $"{slot + 1}\n(here)" : $"{slot + 1}", ui.Skin.Tab) != here)
                growth.Place(first.Group, slot);
        }
    }

    /// <summary>
    /// Facts with a value of 0 are left out. The cooldown is in milliseconds, so 1500 reads "CD 1.5
    /// s", with a point in every language.
    /// </summary>
    private static string Facts(SkillRow skill)
    {
        string text = skill.Active ? "Active" : "Passive";
        if (skill.RangeCm > 0)
            text += string.Create(CultureInfo.InvariantCulture, $"   Range {skill.RangeMetres:0.#} m");
        if (skill.Sp > 0)
            text += $"   SP {skill.Sp}";
        return skill.Cd > 0 ? text + string.Create(CultureInfo.InvariantCulture, $"   CD {skill.Cd / 1000f:0.#} s") : text;
    }
}
