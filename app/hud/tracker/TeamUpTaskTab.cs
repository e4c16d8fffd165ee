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
        When(() => (Quests: game.Quests.Driver?.Quests() ?? None, game.World.SceneEntry), now =>
        {
            // Where somebody is to be found depends on where one is.
            var quests = now.Quests;
            view.Image(0).Show(quests.Count == 0);
            view.Rect(2).Show(QuestCell, quests, (cell, quest) => Fill(cell, quest.Info, quest.Row));
        });
        if (view.Rect(2) is { } rows && view.Scroll(0)?.Object.Rect is { } window)
            When(() => (rows.Height, view.RootRect.Height), () => Fit(view, rows, window));
        view.Button(0).Clicked(() => game.OpenByName("UI_Sys_TaskPanel"));
    }

    /// <summary>No quest is cut: the list is as high as those that fit, and below it stands how many more there are.</summary>
    private static void Fit(UiView view, LayoutRect rows, LayoutRect window)
    {
        float height = 0;
        int more = 0;
        foreach (SceneObject row in rows.Object.Children)
        {
            if (!row.Active)
                continue;
            if (more > 0 || height + row.Rect!.Height > view.RootRect.Height)
                more++;
            else
                height += row.Rect.Height + Gap;
        }
        window.SizeDelta = window.SizeDelta with { Y = height };
        view.Button(0).Show(more > 0);
        view.Text(0).Say($"{more} more");
    }

    public void Fill(UiView cell, TaskInfo info, TaskRow row)
    {
        List<QuestLog.Goal> open = _log.Open(info, row);
        cell.Text(0).Say(row.Tag + TitleGap + row.Name);
        cell.Rect(3).Show((int)info.Status == QuestDriver.Finished);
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
