using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Puts what the player can cast on the slots of the skill bar: first the skill is tapped, then the slot.</summary>
public sealed class SkillBind(UiContext game) : UiPart("ui_sys_skill_bindwidget")
{
    private static readonly Color Picked = new(1, 1, 1, 0.35f), Unpicked = new(1, 1, 1, 0);

    private readonly Growth _growth = game.Get<Growth>();
    private int _picked;

    protected override void Bind(UiView view)
    {
        LayoutRect? list = view.Rect(6).Column(centred: true);
        When(() => (_picked, game.Me.Skills.Changes, game.Me.Career), () =>
        {
            List<(string Job, List<int> Skills)> known = _growth.Castable();
            view.Extra("Nothing").Show(known.Count == 0);
            list.Show("ui_sys_skill_itemgroupwidget", known, (group, taught) =>
            {
                group.Text(0).Say(taught.Job);
                group.Rect(0).Stacked().Show("ui_sys_skill_binditemwidget", taught.Skills, ShowSkill);
            });
            for (int slot = 0; slot < SharedRules.BarSlots; slot++)
                ShowSlot(view.Nested(view.Rect(slot)), slot);
        });
    }

    private void ShowSkill(UiView cell, int group)
    {
        int level = game.Me.SkillLevel(group);
        SkillRow? row = game.Rules.Skill(group, level);
        cell.Text(0).Say(row?.Name);
        cell.Text(1).Say($"Lv.{level}");
        cell.Image(1).Picture(row?.Icon);
        // Some servers keep more slots than can be seen here.
        cell.Image(2).Show(Enumerable.Range(0, SharedRules.BarSlots).Any(slot => _growth.OnSlot(slot)?.SkillId == group));
        cell.Image(3)?.Color = group == _picked ? Picked : Unpicked;
        cell.Find("Content_DragBtn").OnTap(_picked == group, () => Pick(group));
    }

    private void ShowSlot(UiView? view, int slot)
    {
        if (view is null)
            return;
        SkillData? skill = _growth.OnSlot(slot);
        SkillRow? row = skill is null ? null : game.Rules.Skill(skill.SkillId, Math.Max(1, skill.SkillLevel));
        view.Rect(0).Show(_picked != 0);
        view.Image(1).Show(row is not null);
        view.Image(1).Picture(row?.Icon);
        view.Image(2).Show(row is not null);
        view.Text(0).Say(skill is null ? "" : $"Lv.{skill.SkillLevel}");
        view.Find("Root_DragBtn").OnTap(_picked, () => Tap(slot, skill));
    }

    private void Pick(int group)
    {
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
        _picked = 0;
    }
}
