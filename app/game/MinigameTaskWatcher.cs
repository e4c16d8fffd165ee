using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Sets going what the content wants when a quest begins its next step, or is done.</summary>
public sealed class MinigameTaskWatcher(UiContext game)
{
    private const string Table = "TaskActions";

    private readonly MinigameActions _actions = game.Get<MinigameActions>();
    private Dictionary<long, TaskState> _known = [];
    private int _seen = -1;

    public void Tick()
    {
        if (game.Me.Tasks.Changes == _seen)
            return;
        // What he has when he comes has begun before. Whose list comes late, and has done something, isn't new either.
        bool comes = _seen < 0
            || (_known.Count == 0 && game.Me.Tasks.Value.Infos.Values.Any(task => task.Status == TaskState.Delivery));
        _seen = game.Me.Tasks.Changes;
        // What was given up may be gone from the list, and begins anew when it is taken again.
        Dictionary<long, TaskState> before = _known;
        _known = [];
        foreach (var (id, task) in game.Me.Tasks.Value.Infos)
        {
            // What the list names first when it is done was done before.
            bool news = before.TryGetValue(id, out TaskState last)
                ? last != task.Status : !comes && task.Status != TaskState.Delivery;
            _known[id] = task.Status;
            if (!news || game.Data.Minigames.Row(Table, id) is not { } row)
                continue;
            if (task.Status == TaskState.Delivery)
                _actions.RunList(MinigameData.Tuples(row, "_kEXECAction"), MinigameCaller.None);
            // Each step has its place in the list, also one that sets nothing going.
            else if (task.Status == TaskState.Running && Step(id, task) is > 0 and var step)
                _actions.TryRun(MinigameData.Tuple(MinigameData.Items(row, "_kAcceptAction").ElementAtOrDefault(step - 1)));
        }
    }

    /// <summary>The first goal that is not exactly reached, from 1; 0 when all are.</summary>
    private int Step(long id, TaskInfo task)
    {
        if (game.Rules.Task(id) is not { } row)
            return 1;
        for (int i = 0; i < row.Targets.Count; i++)
        {
            if (QuestDriver.Done(task, i) != QuestDriver.Required(row.Targets[i]))
                return i + 1;
        }
        return 0;
    }
}
