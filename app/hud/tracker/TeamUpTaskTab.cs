/*
 * Lists the quests given by the QuestDriver and fills one cell for each. Fill takes the counted
 * goals from QuestLog and shows them as lines; a quest without such goals shows its description
 * instead. Tapping a cell hands its quest to QuestActions.
 */
using System.Globalization;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The quests that one follows, each with what it still wants. A tap goes on with it.</summary>
public sealed class TeamUpTaskTab(UiContext game) : UiPart<SideQuestsView>
{
    private readonly QuestLog _log = game.Get<QuestLog>();

    protected override void Bind(SideQuestsView view) =>
        When(() => game.QuestDriver.Quests(), quests =>
        {
            view.Empty.Show(quests.Count == 0);
            view.Quests.Show(quests, (cell, quest) => Fill(cell, quest.Info, quest.Row));
        });

    public void Fill(SideQuestView cell, TaskInfo info, TaskRow row)
    {
        List<QuestLog.Goal> goals = _log.Counted(info, row);
        // A quest without a tag would begin with the two spaces, so they are cut off.
        cell.Name.Say($"{row.Tag}  {row.Name}".TrimStart());
        cell.Done.Show(info.Status == TaskState.Finish);
        cell.Description.Show(goals.Count == 0);
        cell.Description.Say(QuestLog.Wish(row));
        cell.Goals.Show(goals.Count > 0);
        cell.Goals.Show(goals, (line, goal) =>
        {
            line.Text.Say(goal.Text);
            line.Count.Say(goal.Done.ToString(CultureInfo.InvariantCulture));
            // The slash belongs to this label: 2 of 5 appears as "2" and "/5".
            line.Needed.Say(string.Create(CultureInfo.InvariantCulture, $"/{goal.Need}"));
            // Also what wants none of something is done.
            line.Done.Show(goal.Done >= goal.Need);
        });
        cell.Go.Clicked(() => game.Get<QuestActions>().Go(info, row));
    }
}
