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

    /// <summary>There are more than fit.</summary>
    private bool _crowded;

    protected override void Bind(UiView view)
    {
        LayoutRect? window = view.Extra("Quests")?.Rect;
        List<(TaskInfo Info, TaskRow Row)> quests = None;
        // Where somebody is to be found depends on where one is.
        When(() => (Quests: game.Quests.Driver?.Quests() ?? None, game.World.SceneEntry, _crowded), now =>
        {
            // Otherwise each keeps its place, so that nobody taps another one.
            quests = _crowded ? DoneFirst(now.Quests) : now.Quests;
            view.Image(0).Show(quests.Count == 0);
            view.Rect(2).Stacked().Show(QuestCell, quests, (cell, quest) => Fill(cell, quest.Info, quest.Row));
        });
        if (view.Rect(2) is not { } rows || window is null)
            return;
        SceneObject? note = view.Extra("More_Btn");
        note.Clicked(() => game.OpenByName("UI_Sys_TaskPanel"));
        When(() => Fitting(rows, view.RootRect.Height, quests), now =>
        {
            window.SizeDelta = window.SizeDelta with { Y = now.Height };
            _crowded = now.More > 0;
            note.Show(_crowded);
            note?.Collect<Label>().FirstOrDefault().Say(now.Done > 0 ? $"{now.More} more, {now.Done} done" : $"{now.More} more");
        });
    }

    /// <summary>Where not all fit, one sees behind the story what only wants to be handed in.</summary>
    private static List<(TaskInfo Info, TaskRow Row)> DoneFirst(List<(TaskInfo Info, TaskRow Row)> quests) =>
        [.. quests.OrderBy(quest => quest.Row.IsMain ? 0 : quest.Info.Status == TaskState.Finish ? 1 : 2)];

    /// <summary>
    /// No quest is cut: the list is as high as those that fit, and below it stands how many more there are, and how many of
    /// them only want to be handed in.
    /// </summary>
    private static (float Height, int More, int Done) Fitting(LayoutRect rows, float room,
        List<(TaskInfo Info, TaskRow Row)> quests)
    {
        float height = 0;
        int more = 0, done = 0;
        for (int i = 0; i < Math.Min(quests.Count, rows.Object.Children.Count); i++)
        {
            float row = rows.Object.Children[i].Rect!.Height;
            if (more == 0 && height + row <= room)
            {
                height += row + Gap;
                continue;
            }
            more++;
            done += quests[i].Info.Status == TaskState.Finish ? 1 : 0;
        }
        return (height, more, done);
    }

    public void Fill(UiView cell, TaskInfo info, TaskRow row)
    {
        List<QuestLog.Goal> open = _log.Open(info, row);
        cell.Text(0).Say(row.Tag + TitleGap + row.Name);
        cell.Rect(3).Show(info.Status == TaskState.Finish);
        cell.Rect(1).Show(open.Count > 0);
        cell.Text(3).Show(open.Count == 0);
        cell.Text(3).Say(_log.Next(info, row));
        cell.Rect(1).Stacked().Show(GoalCell, open, (line, goal) =>
        {
            line.Text(0).Say(goal.Text);
            line.Text(1).Say(goal.Done.ToString(CultureInfo.InvariantCulture));
            line.Text(2).Say(string.Create(CultureInfo.InvariantCulture, $"/{goal.Need}"));
            // Also what wants none of something is done.
            line.Image(0).Show(goal.Done >= goal.Need);
        });
        cell.Find("Frame_ClickEvent").Clicked(() => game.Get<QuestActions>().Go(info, row));
    }
}
