using System.Globalization;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The quests that one follows, each with what it still wants. A tap goes on with it.</summary>
public sealed class TeamUpTaskTab(UiContext game) : UiPart("ui_sys_main_teamup_taskwidget")
{
    private const string QuestCell = "ui_sys_main_teamup_task_listwidget", GoalCell = "ui_sys_main_teamup_task_listcellwidget", TitleGap = "  ";

    private static readonly List<(TaskInfo Info, TaskRow Row)> None = [];

    protected override void Bind(UiView view) => When(() => game.Quests.Driver?.Quests() ?? None, quests =>
    {
        view.Image(0).Show(quests.Count == 0);
        view.Rect(2).Show(QuestCell, quests, (cell, quest) => Fill(cell, quest.Info, quest.Row));
    });

    public void Fill(UiView cell, TaskInfo info, TaskRow row)
    {
        cell.Text(0).Say(row.Tag + TitleGap + row.Name);
        cell.Rect(3).Show((int)info.Status == QuestDriver.Finished);
        int[] counted = [.. Enumerable.Range(0, row.Targets.Count).Where(i => QuestDriver.Counts(row.Targets[i]))];
        cell.Rect(1).Show(counted.Length > 0);
        cell.Text(3).Show(counted.Length == 0);
        cell.Text(3).Say(row.TargetDesc.Length > 0 ? row.TargetDesc : row.Desc);
        cell.Rect(1).Show(GoalCell, counted, (line, goal) =>
        {
            long needed = QuestDriver.Required(row.Targets[goal]), done = Math.Min(needed, QuestDriver.Done(info, goal));
            line.Text(0).Say(QuestDriver.Describe(row.Targets[goal], game.Data));
            line.Text(1).Say(done.ToString(CultureInfo.InvariantCulture));
            line.Text(2).Say(string.Create(CultureInfo.InvariantCulture, $"/{needed}"));
            line.Image(0).Show(done >= needed);
        });
        cell.Find("Frame_ClickEvent").Clicked(() => QuestActions.Go(game, info, row));
    }
}
