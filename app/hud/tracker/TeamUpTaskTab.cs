using System.Globalization;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The quests that one follows, each with what it still wants. A tap goes on with it.</summary>
public sealed class TeamUpTaskTab(UiContext game) : UiPart("ui_sys_main_teamup_taskwidget")
{
    private const string QuestCell = "ui_sys_main_teamup_task_listwidget", GoalCell = "ui_sys_main_teamup_task_listcellwidget",
        TitleGap = "  ";

    private const float Gap = 8;

    private static readonly List<(TaskInfo Info, TaskRow Row)> None = [];

    private readonly QuestLog _log = game.Get<QuestLog>();

    protected override void Bind(UiView view)
    {
        LayoutRect? window = view.Extra("Quests")?.Rect;
        List<(TaskInfo Info, TaskRow Row)> quests = None;
        When(() => (Quests: game.Quests.Driver?.Quests() ?? None, game.World.SceneEntry), now =>
        {
            // Where somebody is to be found depends on where one is.
            quests = window is null ? now.Quests : DoneFirst(now.Quests);
            view.Image(0).Show(quests.Count == 0);
            view.Rect(2).Show(QuestCell, quests, (cell, quest) => Fill(cell, quest.Info, quest.Row));
        });
        if (view.Rect(2) is not { } rows || window is null)
            return;
        SceneObject? more = view.Extra("More_Btn");
        more.Clicked(() => game.OpenByName("UI_Sys_TaskPanel"));
        When(() => (rows.Height, Room: view.RootRect.Height, Quests: game.Quests.Driver?.Quests() ?? None),
            now => Fit(rows, window, now.Room, quests, more));
    }

    /// <summary>Where not all fit, one sees behind the story what only wants to be handed in.</summary>
    private static List<(TaskInfo Info, TaskRow Row)> DoneFirst(List<(TaskInfo Info, TaskRow Row)> quests) =>
        [.. quests.OrderBy(quest => quest.Row.IsMain ? 0 : quest.Info.Status == TaskState.Finish ? 1 : 2)];

    /// <summary>
    /// No quest is cut: the list is as high as those that fit, and below it stands how many more there are, and how many of
    /// them only want to be handed in.
    /// </summary>
    private static void Fit(LayoutRect rows, LayoutRect window, float room, List<(TaskInfo Info, TaskRow Row)> quests,
        SceneObject? note)
    {
        float height = 0;
        int more = 0;
        foreach (SceneObject row in rows.Object.Children)
        {
            if (!row.Active)
                continue;
            if (more > 0 || height + row.Rect!.Height > room)
                more++;
            else
                height += row.Rect.Height + Gap;
        }
        window.SizeDelta = window.SizeDelta with { Y = height };
        note.Show(more > 0);
        int done = quests.TakeLast(more).Count(quest => quest.Info.Status == TaskState.Finish);
        note?.Collect<Label>().FirstOrDefault().Say(done > 0 ? $"{more} more, {done} done" : $"{more} more");
    }

    public void Fill(UiView cell, TaskInfo info, TaskRow row)
    {
        List<QuestLog.Goal> open = _log.Open(info, row);
        cell.Text(0).Say(row.Tag + TitleGap + row.Name);
        cell.Rect(3).Show(info.Status == TaskState.Finish);
        cell.Rect(1).Show(open.Count > 0);
        cell.Text(3).Show(open.Count == 0);
        cell.Text(3).Say(_log.Next(info, row));
        cell.Rect(1).Show(GoalCell, open, (line, goal) =>
        {
            line.Text(0).Say(goal.Text);
            line.Text(1).Say(goal.Done.ToString(CultureInfo.InvariantCulture));
            line.Text(2).Say(string.Create(CultureInfo.InvariantCulture, $"/{goal.Need}"));
            line.Image(0).Show(goal.Reached);
        });
        cell.Find("Frame_ClickEvent").Clicked(() => game.Get<QuestActions>().Go(info, row));
    }
}
