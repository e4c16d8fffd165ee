namespace OrrinKRAE.Mobile;

/// <summary>The buttons that are always at hand, each from the day on which its function opens.</summary>
public sealed class MainMenuHud(UiContext game) : UiPart("ui_sys_main_mainmenuwidget")
{
    private const int Always = 0;

    private static readonly (string Name, string Panel, int Function)[] Entries =
    [
        ("Main", "UI_Sys_MainFunctionMenuPanel", Always), ("Bag", "UI_Sys_BagPanel", Functions.Bag),
        ("MustDo", "UI_Sys_ActivityPanel", Functions.DailyActivity),
        ("Property", "UI_Sys_RolePanel", Functions.PlayerInfo), ("Skill", "UI_Sys_SkillPanel", Functions.SkillGrowth),
    ];

    protected override void Bind(UiView view)
    {
        foreach (var (name, panel, _) in Entries)
            (UiRegistry.HasPanel(panel) ? view.Find(name + "_ClickEvent") : view.Extra(name + "_ClickEvent"))
                .Clicked(() => game.OpenByName(panel));
        When(() => game.Me.Functions.Changes, () =>
        {
            foreach (var (name, _, function) in Entries)
                (view.Extra(name + "_RTransform") ?? view.Extra(name + "_ClickEvent"))
                    .Show(function == Always || game.Me.FunctionOpen(function));
        });
        Growth growth = game.Get<Growth>();
        When(() => game.Me.Version, () =>
        {
            view.RedDot(0)?.Show(growth.FreePoints > 0 || growth.FreeSkillPoints > 0);
            view.Extra("PropertyWaits").Show(growth.FreePoints > 0);
            view.Extra("SkillWaits").Show(growth.FreeSkillPoints > 0);
        });
    }
}
