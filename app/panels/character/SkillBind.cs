/*
 * Lists the castable skills by job beside the slots of the skill bar. Pick remembers a skill in
 * _picked, and Tap on a slot then hands it to Growth.Place; with nothing picked, the tap opens the
 * tips of the skill already there. The handlers only change _picked or the skills, and the watcher
 * in Bind redraws both sides.
 */
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Puts what the player can cast on the slots of the skill bar: first the skill is tapped, then the slot.</summary>
public sealed class SkillBind(UiContext game) : UiPart<SkillSettingsView>
{
    private static readonly Color Picked = new(1, 1, 1, 0.35f), Unpicked = new(1, 1, 1, 0);

    private readonly Growth _growth = game.Get<Growth>();
    /// <summary>
    /// The group of the skill waiting for a slot, or 0 for none.
    /// </summary>
    private int _picked;

    protected override void Bind(SkillSettingsView view)
    {
        view.Groups.List?.Object.Rect.Column(centred: true);
        When(() => (_picked, game.Me.Skills.Changes, game.Me.Career), () =>
        {
            List<(string Job, List<int> Skills)> known = _growth.Castable();
            view.Groups.Show(known, (group, taught) =>
            {
                group.JobName.Say(taught.Job);
                group.Skills.Show(taught.Skills, ShowSkill);
            });
            for (int slot = 0; slot < SharedRules.BarSlots; slot++)
                ShowSlot(view.Slots[slot], slot);
        });
    }

    private void ShowSkill(KnownSkillView cell, int group)
    {
        int level = game.Me.SkillLevel(group);
        SkillRow? row = game.Rules.Skill(group, level);
        cell.Name.Say(row?.Name);
        cell.Level.Say($"Lv.{level}");
        cell.Icon.Picture(row?.Icon);
        // Some servers keep more slots than can be seen here.
        cell.OnBar.Show(Enumerable.Range(0, SharedRules.BarSlots).Any(slot => _growth.OnSlot(slot)?.SkillId == group));
        cell.Chosen?.Color = group == _picked ? Picked : Unpicked;
        cell.Choose.OnTap(() => Pick(group));
    }

    private void ShowSlot(SkillSettingsView.SlotsView view, int slot)
    {
        SkillData? skill = _growth.OnSlot(slot);
        // Rules are asked for level 1 at the least, so a slot whose skill is stored with level 0
        // can still find its icon. The label below shows the stored level.
        SkillRow? row = skill is null ? null : game.Rules.Skill(skill.SkillId, Math.Max(1, skill.SkillLevel));
        // The frames mark the slots as targets, and only while a skill waits to be placed.
        view.Frame.Show(_picked != 0);
        view.Icon.Show(row is not null);
        view.Icon.Picture(row?.Icon);
        view.LevelGround.Show(row is not null);
        view.Level.Say(skill is null ? "" : $"Lv.{skill.SkillLevel}");
        view.Press.OnTap(() => Tap(slot, skill));
    }

    private void Pick(int group)
    {
        // Tapping the picked skill again lets go of it, and then no hint is given.
        _picked = _picked == group ? 0 : group;
        if (_picked != 0)
            game.Toast($"Tap a slot to put {game.Rules.Skill(group, 1)?.Name} there.");
    }

    private void Tap(int slot, SkillData? skill)
    {
        if (_picked != 0)
            _growth.Place(_picked, slot);
        else if (skill is not null)
            game.Get<SkillTipsPanel>().Show(skill.SkillId, skill.SkillLevel);
        // Cleared last, since Place needs it above. Left set, the next tap on a slot would place
        // the same skill again.
        _picked = 0;
    }
}
