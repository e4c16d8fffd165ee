using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The player's quests in words: which there are, and what each wants.</summary>
public sealed class QuestLog(UiContext game)
{
    /// <summary>How a quest is taken or handed in: at somebody, or from the list itself.</summary>
    public const int AtSomebody = 2, FromTheList = 3;

    /// <summary>One thing that a quest wants.</summary>
    /// <param name="Counted">Its numbers are worth showing.</param>
    public readonly record struct Goal(string Text, long Done, long Need, bool Counted)
    {
        public bool Reached => Need > 0 && Done >= Need;
    }

    /// <summary>What he is at: first what is done, then the story.</summary>
    public List<(TaskInfo Info, TaskRow Row)> Current => [.. Known(TaskState.Running, TaskState.Finish, TaskState.Fail)
        .OrderBy(quest => quest.Info.Status != TaskState.Finish)];

    /// <summary>What he could begin.</summary>
    public List<(TaskInfo Info, TaskRow Row)> Available => [.. Known(TaskState.CanAccept)];

    /// <summary>What it counts, reached or not.</summary>
    public List<Goal> Counted(TaskInfo info, TaskRow row) => GoalsOf(info, row, QuestDriver.Counts);

    /// <summary>What it wants, in its own words.</summary>
    public static string Wish(TaskRow row) => row.TargetDesc.Length > 0 ? row.TargetDesc : row.Desc;

    /// <summary>All that a quest wants, line by line.</summary>
    public List<Goal> All(TaskInfo info, TaskRow row)
    {
        List<Goal> goals = GoalsOf(info, row, target => target is [not GoalKind.Watch, ..]);
        // One goal is told in the quest's own words.
        if (goals.Count == 1 && row.TargetDesc.Length > 0)
            goals[0] = goals[0] with { Text = row.TargetDesc };
        else if (goals.Count == 0)
            goals.Add(new Goal(Wish(row), 0, 0, false));
        return goals;
    }

    /// <summary>Somebody and, when he is elsewhere, the place: from what a quest says of who gives it.</summary>
    public string Whereabouts(long[] at)
    {
        string who = game.Data.Npc(at.ElementAtOrDefault(1)) is { Name.Length: > 0 } npc ? npc.Name : "the NPC";
        return at.Length > 2 && at[2] != 0 && at[2] != game.World.SceneEntry
            && game.Data.Scene(at[2]) is { Name.Length: > 0 } scene ? $"{who} in {scene.Name}" : who;
    }

    private IEnumerable<(TaskInfo Info, TaskRow Row)> Known(params TaskState[] states) =>
        game.Me.Tasks.Value.Infos.Values.Where(info => states.Contains(info.Status))
            .Select(info => (Info: info, Row: game.Rules.Task(info.TaskId)!)).Where(quest => quest.Row is { Name.Length: > 0 })
            .OrderBy(quest => !quest.Row.IsMain).ThenBy(quest => quest.Info.TaskId);

    private List<Goal> GoalsOf(TaskInfo info, TaskRow row, Func<long[], bool> which)
    {
        var goals = new List<Goal>();
        for (int i = 0; i < row.Targets.Count; i++)
        {
            long[] target = row.Targets[i];
            if (!which(target))
                continue;
            long need = QuestDriver.Required(target),
                done = info.Status == TaskState.Finish ? need : Math.Min(need, QuestDriver.Done(info, i));
            goals.Add(new Goal(Describe(target), done, need, need > 1 || QuestDriver.Counts(target)));
        }
        return goals;
    }

    private string Describe(long[] goal)
    {
        long about = goal.Length > 1 ? goal[1] : 0;
        switch (goal[0])
        {
            case GoalKind.Collect or GoalKind.Give:
                return "Get " + game.Rules.NameOf(about, "items");
            case GoalKind.Kill or GoalKind.HelpToKill:
                return "Defeat " + (game.Data.Npc(about) is { Name.Length: > 0 } npc ? npc.Name : "monsters");
            default:
                string words = game.Rules.ObjectiveText(unchecked((int)goal[0]));
                return words.Length == 0 ? "Objective" : GameRules.Placeholder.Replace(words, "");
        }
    }
}
