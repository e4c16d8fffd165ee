using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>
/// What the player does about a quest, whichever screen it is on. In this place he goes to what it wants next; to other places
/// the server brings him, and there he decides.
/// </summary>
public sealed class QuestActions(UiContext game)
{
    public const string Complete = "Quest complete!";

    private readonly QuestLog _log = game.Get<QuestLog>();
    private readonly Errand _errand = new(game);

    /// <summary>A tap on a quest.</summary>
    public void Go(TaskInfo info, TaskRow row)
    {
        switch (info.Status)
        {
            case TaskState.Finish when row.DeliverMode is QuestLog.FromTheList or QuestLog.AtSomebody:
                HandIn(row, () => game.Client.TrackTeleport(row.Id));
                break;
            case TaskState.Running:
                GoOn(info, row, causes: false);
                break;
            default:
                game.OpenByName("UI_Sys_TaskPanel");
                break;
        }
    }

    /// <summary>To the first goal that is not reached. Where the way isn't known, the server brings him there.</summary>
    /// <param name="causes">An event that the goal waits for is to happen here and now, and not at its place.</param>
    public void GoOn(TaskInfo info, TaskRow row, bool causes)
    {
        int next = QuestDriver.NextGoal(info, row);
        long[] goal = next < 0 ? [] : row.Targets[next];
        string[] track = next >= 0 && next < row.Track.Count ? row.Track[next] : [];
        if (game.Get<MinigameActions>().TryRun(track))
            return;
        if (causes && goal is [GoalKind.Event, _, ..])
            Cause(goal);
        else if (!(goal is [GoalKind.Talk, var who, var home, ..] && GoTo(npc => QuestDriver.KeyOf(npc) == who, home, who))
            && !(track is [_, var scene, var point, ..] && GoToPoint(scene.AsLong() ?? -1, point.AsLong() ?? 0)))
            game.Client.TrackTeleport(row.Id);
    }

    public void Accept(TaskRow row)
    {
        if (row.AcceptMode == QuestLog.FromTheList)
            Take(row);
        else if (row.AcceptMode == QuestLog.AtSomebody && !GoTo(row.Accept))
            Tell(row.Accept);
    }

    /// <summary>Asks for a quest where one stands, whoever gives it.</summary>
    public void Take(TaskRow row) => _errand.Do(row, () => game.Client.AcceptTaskAsync(row.Id, 0), "Quest accepted.");

    /// <param name="far">What is done when whoever takes it in is elsewhere; otherwise one reads where.</param>
    public void HandIn(TaskRow row, Action? far = null)
    {
        if (row.DeliverMode == QuestLog.FromTheList)
            _errand.Do(row, () => game.Client.DeliverTaskAsync(row.Id, 0), Complete);
        else if (row.DeliverMode == QuestLog.AtSomebody && !GoTo(row.Deliver))
            (far ?? (() => Tell(row.Deliver)))();
    }

    public void GiveUp(TaskRow row) => _errand.Do(row, () => game.Client.GiveUpTaskAsync(row.Id), "Quest abandoned.");

    /// <summary>True when the server keeps it so.</summary>
    public Task<bool> FollowAsync(TaskInfo info) =>
        game.DoAsync(game.Client.RequestAsync(MessageId.FollowTask,
            new TaskFollowReq { Id = info.TaskId, Follow = !info.Follow }));

    /// <summary>Makes an event happen that a goal asks for, here and now.</summary>
    public void Cause(long[] goal) =>
        _errand.Do(goal, () => game.Client.TriggerTaskEventAsync((int)goal[1], (int)QuestDriver.Required(goal)));

    /// <summary>To a point; where it is a person's, up to him.</summary>
    private bool GoToPoint(long scene, long point) => game.Rules.PlaceOf(game.World.SceneEntry)?.IsPerson(point) == true
        ? GoTo(npc => npc.TemplateId == point, scene, point) : WalkTo(scene, point);

    private void Tell(long[] at) => game.Toast($"Find {_log.Whereabouts(at)}.");

    /// <summary>To somebody who gives quests or takes them in: mode, person, and perhaps place and point.</summary>
    private bool GoTo(long[] at)
    {
        long who = at.ElementAtOrDefault(1), point = at.ElementAtOrDefault(3);
        return GoTo(npc => npc.TemplateId == who || npc.Uid == -point, at.ElementAtOrDefault(2), point, who);
    }

    /// <summary>Up to somebody, or to where he should be. False when neither is known in this place.</summary>
    private bool GoTo(Func<WorldEntity, bool> isMeant, long scene, params ReadOnlySpan<long> points)
    {
        if (IsHere(scene) && TryApproach(isMeant))
            return true;
        if (!WalkTo(scene, points))
            return false;
        _ = MeetAsync(isMeant);
        return true;
    }

    /// <summary>To the first of the points that is known.</summary>
    private bool WalkTo(long scene, params ReadOnlySpan<long> points)
    {
        foreach (long point in points)
        {
            if (!IsHere(scene) || game.Rules.PlaceOf(game.World.SceneEntry)?.TryFind(point, out Vector3 at) != true)
                continue;
            game.Player.MoveTo(at);
            return true;
        }
        return false;
    }

    private bool IsHere(long scene) => scene == 0 || scene == game.World.SceneEntry;

    /// <summary>Whom one walks to is spoken to when he comes into sight, unless one goes elsewhere meanwhile.</summary>
    private async Task MeetAsync(Func<WorldEntity, bool> isMeant)
    {
        Vector3? goal = game.Player.Goal;
        while (!game.Over && game.Player.Goal is { } now && now == goal && !TryApproach(isMeant))
            await Task.Yield();
    }

    private bool TryApproach(Func<WorldEntity, bool> isMeant)
    {
        if (game.World.Entities.Values.FirstOrDefault(entity => entity.Kind == WorldEntity.Npc && isMeant(entity)) is not { } npc)
            return false;
        game.Get<PlayerActions>().Approach(npc.Uid);
        return true;
    }
}
