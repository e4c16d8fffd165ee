using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>
/// What the player does about a quest, whichever screen it is on. He goes to whom or to what it wants next, and whoever he goes
/// to speaks to him. When that is in another place, he is brought there first and then goes on.
/// </summary>
public sealed class QuestActions(UiContext game) : IDisposable
{
    private const double Patience = 3, Journey = 20;
    private const float There = 1;

    private readonly QuestLog _log = game.Get<QuestLog>();
    private readonly Errand _errand = new(game);
    private int _wish;

    /// <summary>Whoever leaves the world is on his way to nobody.</summary>
    public void Dispose() => _wish++;

    /// <summary>A tap on a quest.</summary>
    public void Go(TaskInfo info, TaskRow row)
    {
        switch ((int)info.Status)
        {
            case QuestDriver.Finished when row.DeliverMode is QuestLog.FromTheList or QuestLog.AtSomebody:
                HandIn(row);
                break;
            case QuestDriver.Running:
                GoOn(info, row);
                break;
            default:
                _log.Asked = row.Id;
                game.OpenByName("UI_Sys_TaskPanel");
                break;
        }
    }

    public void Accept(TaskRow row)
    {
        if (row.AcceptMode == QuestLog.AtSomebody)
            Visit(row, row.Accept);
        else if (row.AcceptMode == QuestLog.FromTheList)
            _errand.Do(row, () => game.Client.AcceptTaskAsync(row.Id, 0), "Quest accepted.");
    }

    public void HandIn(TaskRow row)
    {
        if (row.DeliverMode == QuestLog.AtSomebody)
            Visit(row, row.Deliver);
        else if (row.DeliverMode == QuestLog.FromTheList)
            _errand.Do(row, () => game.Client.DeliverTaskAsync(row.Id, 0), null, () => game.Announce("Quest complete!"));
    }

    public void GiveUp(TaskRow row) => _errand.Do(row, () => game.Client.GiveUpTaskAsync(row.Id), "Quest abandoned.");

    /// <summary>True when the server keeps it so.</summary>
    public Task<bool> FollowAsync(TaskInfo info) =>
        game.DoAsync(game.Client.RequestAsync(MessageId.FollowTask,
        new TaskFollowReq { Id = info.TaskId, Follow = !info.Follow }));

    /// <summary>To the first goal that is not reached.</summary>
    private void GoOn(TaskInfo info, TaskRow row)
    {
        int next = 0;
        while (next < row.Targets.Count && QuestDriver.Done(info, next) >= QuestDriver.Required(row.Targets[next]))
            next++;
        string[] track = next < Math.Min(row.Targets.Count, row.Track.Count) ? row.Track[next] : [];
        if (game.Get<MinigameActions>().TryRun(track, new MinigameCaller { TaskId = row.Id }))
            return;
        if (track is [_, var where, var at, ..] && where.AsLong() is { } scene && at.AsLong() is { } point)
            _ = ReachAsync(++_wish, row, next, scene, point);
        else if (next == row.Targets.Count || !TryHere(row.Targets[next]))
            game.Client.TrackTeleport(row.Id);
    }

    /// <summary>A goal for which no place is named: whoever is meant may stand here, and a thing is used where one is.</summary>
    private bool TryHere(long[] target)
    {
        if (target is [QuestDriver.InteractObjective, var thing, ..])
            game.Do(game.Client.TriggerTaskEventAsync((int)thing, (int)QuestDriver.Required(target)));
        else if (target is [QuestDriver.TalkObjective, var who, var scene, ..] && scene == game.World.SceneEntry
            && Find(who, who, 0) is not 0 and var seen)
            Approach(seen);
        else
            return false;
        return true;
    }

    /// <summary>
    /// Goes to what a goal is about. What has to be picked more than once is, until the player does something else.
    /// </summary>
    private async Task ReachAsync(int wish, TaskRow row, int goal, long scene, long point)
    {
        long[] target = row.Targets[goal];
        long wanted = target is [QuestDriver.TalkObjective or QuestDriver.InteractObjective, var about, ..] ? about : point;
        bool picks = target[0] is QuestDriver.InteractObjective or QuestDriver.CollectObjective or QuestDriver.SubmitObjective;
        for (long met = 0; (met = await MeetAsync(wish, row, scene, point, wanted, met)) != 0 && picks;)
        {
            long before = Done(row.Id, goal);
            while (Done(row.Id, goal) <= before)
            {
                if (wish != _wish || game.Player.Target != met)
                    return;
                await Task.Yield();
            }
            if (Done(row.Id, goal) >= QuestDriver.Required(target))
                return;
        }
    }

    private long Done(long quest, int goal) => game.Me.Tasks.Value.Infos.TryGetValue(quest, out TaskInfo? info)
        ? QuestDriver.Done(info, goal) : 0;

    /// <summary>To somebody who gives quests or takes them in: mode, person, place and point.</summary>
    private void Visit(TaskRow row, long[] at)
    {
        if (at is not [_, var npc, var scene, var point, ..])
            return;
        if (scene != 0 && scene != game.World.SceneEntry)
            game.Toast($"Find {_log.Whereabouts(at)}.");
        _ = MeetAsync(++_wish, row, scene, point, npc, 0);
    }

    /// <summary>
    /// Walks up to somebody, or to where he should be until he is seen; when that is elsewhere the server brings him there first.
    /// Whatever the player does meanwhile ends it. Gives whom he went to, or 0.
    /// </summary>
    /// <param name="but">Somebody who is not meant: a plant that was just picked.</param>
    private async Task<long> MeetAsync(int wish, TaskRow row, long scene, long point, long npc, long but)
    {
        if (scene != 0 && scene != game.World.SceneEntry && !await TravelAsync(wish, row))
            return 0;
        if (Find(point, npc, but) is not 0 and var seen)
            return Approach(seen);
        if (game.Rules.PlaceOf(game.World.SceneEntry)?.TryFind(point, out Vector3 place) != true)
            return 0;
        game.Player.MoveTo(place);
        int order = game.Player.Orders;
        for (double patience = game.Clock.Real + Patience; wish == _wish && order == game.Player.Orders
            && game.Clock.Real < patience;)
        {
            await Task.Yield();
            if (Find(point, npc, but) is not 0 and var found)
                return Approach(found);
            if (game.Player.OnHisWay)
                patience = game.Clock.Real + Patience;
            else if (Vector2.Distance(new(place.X, place.Z), new(game.Player.Position.X, game.Player.Position.Z)) > There)
                return 0;
        }
        return 0;
    }

    private long Approach(long uid)
    {
        game.Get<PlayerActions>().Approach(uid);
        return uid;
    }

    private async Task<bool> TravelAsync(int wish, TaskRow row)
    {
        int placed = game.World.SelfPlacedVersion;
        game.Client.TrackTeleport(row.Id);
        for (double late = game.Clock.Real + Journey; game.World.SelfPlacedVersion == placed || game.World.Self is null
            || game.Player.Nav is null || !game.View.Map.Ready; await Task.Yield())
        {
            if (wish != _wish || game.Clock.Real > late)
                return false;
        }
        return wish == _wish;
    }

    /// <summary>
    /// The nearest of those who are meant: by their kind, or by the quest's own point where only this player sees them.
    /// </summary>
    private long Find(long point, long npc, long but)
    {
        long nearest = 0;
        float best = float.MaxValue;
        foreach (WorldEntity entity in game.World.Entities.Values)
        {
            if (entity.Kind != WorldEntity.Npc || entity.Uid == but
                || (entity.TemplateId != npc && !(entity.IsLocal && (-entity.Uid == point || -entity.Uid == npc))))
                continue;
            float distance = Vector2.DistanceSquared(new(entity.X, entity.Z),
                new(game.Player.Position.X, game.Player.Position.Z));
            if (distance < best)
                (best, nearest) = (distance, entity.Uid);
        }
        return nearest;
    }
}
