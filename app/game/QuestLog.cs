using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The player's quests in words: what each still wants, and to whom one returns when it is done.</summary>
public sealed class QuestLog(UiContext game)
{
    /// <summary>How a quest is taken or handed in: at somebody, or from the list itself.</summary>
    public const int AtSomebody = 2, FromTheList = 3;

    /// <summary>One thing that a quest counts.</summary>
    public readonly record struct Goal(string Text, long Done, long Need)
    {
        public bool Reached => Done >= Need;
    }

    /// <summary>What is still to be counted. A quest that is done counts nothing any more: <see cref="Next"/> says where it ends.</summary>
    public List<Goal> Open(TaskInfo info, TaskRow row) => (int)info.Status == QuestDriver.Finished ? [] : Counted(info, row);

    /// <summary>All that a quest counts, reached or not.</summary>
    public List<Goal> Counted(TaskInfo info, TaskRow row)
    {
        var goals = new List<Goal>();
        for (int i = 0; i < row.Targets.Count; i++)
        {
            if (!QuestDriver.Counts(row.Targets[i]))
                continue;
            long need = QuestDriver.Required(row.Targets[i]);
            bool done = (int)info.Status == QuestDriver.Finished;
            goals.Add(new Goal(QuestDriver.Describe(row.Targets[i], game.Data), done ? need : Math.Min(need, QuestDriver.Done(info, i)), need));
        }
        return goals;
    }

    /// <summary>What the player does next, in a sentence.</summary>
    public string Next(TaskInfo info, TaskRow row)
    {
        if ((int)info.Status != QuestDriver.Finished)
            return row.TargetDesc.Length > 0 ? row.TargetDesc : row.Desc;
        if (row.DeliverMode != AtSomebody || row.Deliver.Length < 2)
            return "Done! Tap to hand it in.";
        string who = game.Data.Npc(row.Deliver[1]) is { Name.Length: > 0 } npc ? npc.Name : "whoever sent you";
        bool here = row.Deliver.Length < 3 || row.Deliver[2] == game.World.SceneEntry;
        return here || game.Data.Scene(row.Deliver[2]) is not { Name.Length: > 0 } scene ? $"Return to {who}" : $"Return to {who} in {scene.Name}";
    }
}
