using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>
/// The client's part in quests: people who are there only for those who have business with them, areas one walks into,
/// and stories that the client does not play. It also answers what lists and panels ask about quests.
/// </summary>
public sealed class QuestDriver(GameClient client, WorldState world, GameRules rules, Clock clock)
{
    private const float Interval = 0.5f;
    private const double Resend = 4;

    private readonly Dictionary<(long Kind, long Id), double> _sent = [];
    private List<(TaskInfo Info, TaskRow Row)> _quests = [];
    private DBTaskInfo? _listed;
    private HashSet<long> _placed = [];
    private HashSet<long> _wanted = [];
    private float _timer;

    /// <summary>What the player has to do, the main story first. The same list as long as nothing changed.</summary>
    public List<(TaskInfo Info, TaskRow Row)> Quests()
    {
        DBTaskInfo tasks = world.Player.Tasks.Value;
        if (ReferenceEquals(tasks, _listed))
            return _quests;
        var quests = new List<(TaskInfo Info, TaskRow Row)>();
        foreach (TaskInfo info in tasks.Infos.Values)
        {
            if (IsOpen(info) && rules.Task(info.TaskId) is { Name.Length: > 0 } row)
                quests.Add((info, row));
        }
        quests.Sort((a, b) => a.Row.IsMain != b.Row.IsMain ? (a.Row.IsMain ? -1 : 1) : a.Info.TaskId.CompareTo(b.Info.TaskId));
        (_listed, _quests) = (tasks, quests);
        return quests;
    }

    public static long Required(long[] target) => target.Length < 2 ? 1 : target[0] switch
    {
        GoalKind.Talk or GoalKind.Visit => 1,
        GoalKind.Watch => target[1],
        _ => target[^1],
    };

    /// <summary>Has it a count to show? To talk, to go somewhere and to listen is told by the quest's own words.</summary>
    public static bool Counts(long[] goal) => goal is [not (GoalKind.Talk or GoalKind.Visit or GoalKind.Watch), ..];

    /// <summary>The first goal that is not reached, or -1. An empty one asks for nothing.</summary>
    public static int NextGoal(TaskInfo info, TaskRow row)
    {
        int next = 0;
        while (next < row.Targets.Count && (row.Targets[next].Length == 0 || Done(info, next) >= Required(row.Targets[next])))
            next++;
        return next < row.Targets.Count ? next : -1;
    }

    public static long Done(TaskInfo info, int index) => index < info.CompleteNum.Count ? info.CompleteNum[index] : 0;

    public void Tick(float step, Vector3 position)
    {
        _timer -= step;
        // In between two scenes the old position says nothing about the new one.
        if (_timer > 0 || world.Self is null)
            return;
        _timer = Interval;
        Place? place = rules.PlaceOf(world.SceneEntry);
        PlaceTaskNpcs(place);
        foreach (var (info, row) in Quests())
        {
            if (info.Status != TaskState.Running)
                continue;
            for (int i = 0; i < row.Targets.Count; i++)
            {
                long[] target = row.Targets[i];
                if (target.Length == 0 || Done(info, i) >= Required(target))
                    continue;
                if (target is [GoalKind.Visit, var scene, var area, ..])
                {
                    if (scene == world.SceneEntry && place?.Regions.GetValueOrDefault(area)?.Contains(position) == true
                        && Due(GoalKind.Visit, area))
                        client.EnterArea(area);
                }
                else if (target is [GoalKind.Watch, var plot, ..] && Due(GoalKind.Watch, plot))
                    client.SkipPlot(plot);
            }
        }
    }

    /// <summary>By which number a quest speaks of somebody with whom it wants a talk.</summary>
    public static long KeyOf(WorldEntity npc) => npc.IsLocal ? -npc.Uid : npc.TemplateId;

    /// <summary>The talk that a quest wants with somebody here, or 0.</summary>
    public int TalkDialogue(WorldEntity npc, out long task)
    {
        long key = KeyOf(npc);
        foreach (var (info, row) in Quests())
        {
            for (int i = 0; info.Status == TaskState.Running && i < row.Targets.Count; i++)
            {
                if (row.Targets[i] is [GoalKind.Talk, var about, var scene, var dialogue, ..] && Done(info, i) < 1
                    && scene == world.SceneEntry && about == key)
                {
                    task = info.TaskId;
                    return unchecked((int)dialogue);
                }
            }
        }
        task = 0;
        return 0;
    }

    /// <summary>Where in this scene the first quest goes on that has something to do here.</summary>
    public Vector3? TrackedPoint()
    {
        foreach (var (info, row) in Quests())
        {
            if (info.Status == TaskState.Running && NextPlace(info, row) is { } place)
                return rules.PlaceOf(world.SceneEntry)?.TryFind(place, out Vector3 at) == true ? at : null;
        }
        return null;
    }

    /// <summary>What somebody takes in again.</summary>
    public List<TaskRow> HandInsAt(WorldEntity npc) => [.. Quests().Where(quest => quest.Info.Status == TaskState.Finish
        && quest.Row.Deliver is [QuestLog.AtSomebody, var who, ..] && who == npc.TemplateId).Select(quest => quest.Row)];

    private long? NextPlace(TaskInfo info, TaskRow row) =>
        NextGoal(info, row) is >= 0 and var next && next < row.Track.Count
            && row.Track[next] is [_, var scene, var place, ..] && scene.AsLong() == world.SceneEntry ? place.AsLong() : null;

    private void PlaceTaskNpcs(Place? place)
    {
        _wanted.Clear();
        if (place is not null)
        {
            foreach (Place.TaskPoint point in place.TaskPoints.Values)
            {
                if (point.Npc == 0 || !IsForAny(point.Tasks))
                    continue;
                _wanted.Add(point.Id);
                if (!world.Entities.ContainsKey(-point.Id))
                    world.SetLocalNpc(point.Id, point.Npc, point.Pos.X, point.Pos.Y, point.Pos.Z, point.Yaw);
            }
        }
        foreach (long gone in _placed)
        {
            if (!_wanted.Contains(gone))
                world.RemoveLocalNpc(gone);
        }
        (_placed, _wanted) = (_wanted, _placed);
    }

    private static bool IsOpen(TaskInfo info) => info.Status is TaskState.CanAccept or TaskState.Running or TaskState.Finish;

    /// <summary>The player is at one of these quests, or could be.</summary>
    private bool IsForAny(HashSet<long> quests)
    {
        foreach (long quest in quests)
        {
            if (world.Player.Tasks.Value.Infos.TryGetValue(quest, out TaskInfo? info) && IsOpen(info))
                return true;
        }
        return false;
    }

    private bool Due(long kind, long id)
    {
        if (_sent.TryGetValue((kind, id), out double last) && clock.Game - last < Resend)
            return false;
        _sent[(kind, id)] = clock.Game;
        return true;
    }
}
