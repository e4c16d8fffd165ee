using System.Globalization;
using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>
/// What a tap on a quest does, whichever screen it is on: the player goes to whom or to what the quest wants next, and
/// whoever he goes to speaks to him. When that is in another place, he is brought there first and then goes on.
/// </summary>
public sealed class QuestActions(UiContext game)
{
    private const double Patience = 3, Journey = 20;
    private const float There = 1;

    private readonly PlayerActions _hand = game.Get<PlayerActions>();
    private int _wish;

    public void Go(TaskInfo info, TaskRow row)
    {
        switch ((int)info.Status)
        {
            case QuestDriver.Finished when row.DeliverMode == QuestLog.FromTheList:
                HandIn(row);
                break;
            case QuestDriver.Finished when row is { DeliverMode: QuestLog.AtSomebody, Deliver: [_, var npc, var scene, var point, ..] }:
                GoTo(row, scene, point, npc);
                break;
            case QuestDriver.Running:
                GoOn(info, row);
                break;
            default:
                game.OpenByName("UI_Sys_TaskPanel");
                break;
        }
    }

    public void HandIn(TaskRow row) => game.Do(game.Client.DeliverTaskAsync(row.Id, 0), null, () => game.Announce("Quest complete!"));

    /// <summary>To where the first goal is that is not reached.</summary>
    private void GoOn(TaskInfo info, TaskRow row)
    {
        int next = 0;
        while (next < row.Targets.Count && QuestDriver.Done(info, next) >= QuestDriver.Required(row.Targets[next]))
            next++;
        if (next >= row.Targets.Count || next >= row.Track.Count || row.Track[next] is not [_, var where, var at, ..] || Number(where) is not { } scene || Number(at) is not { } point)
        {
            game.Client.TrackTeleport(row.Id);
            return;
        }
        GoTo(row, scene, point, row.Targets[next] is [QuestDriver.TalkObjective or QuestDriver.InteractObjective, var wanted, ..] ? wanted : point);
    }

    private void GoTo(TaskRow row, long scene, long point, long npc)
    {
        int wish = ++_wish;
        if (scene == game.World.SceneEntry)
            _ = MeetAsync(wish, point, npc);
        else
            _ = TravelAsync(wish, row, () => MeetAsync(wish, point, npc));
    }

    /// <summary>Walks up to somebody, or to where he should be until he is seen. Whatever the player does meanwhile ends it.</summary>
    private async Task MeetAsync(int wish, long point, long npc)
    {
        if (Find(point, npc) is { } seen)
        {
            _hand.Approach(seen.Uid);
            return;
        }
        if (game.Rules.PlaceOf(game.World.SceneEntry)?.TryFind(point, out Vector3 place) != true)
            return;
        game.Player.MoveTo(place);
        int order = game.Player.Orders;
        double patience = game.Clock.Real + Patience;
        while (wish == _wish && order == game.Player.Orders && game.Clock.Real < patience)
        {
            await Task.Yield();
            if (Find(point, npc) is { } found)
            {
                _hand.Approach(found.Uid);
                return;
            }
            if (game.Player.OnHisWay)
                patience = game.Clock.Real + Patience;
            else if (Vector2.Distance(new(place.X, place.Z), new(game.Player.Position.X, game.Player.Position.Z)) > There)
                return;
        }
    }

    /// <summary>The server brings him to where the quest goes on.</summary>
    private async Task TravelAsync(int wish, TaskRow row, Func<Task> then)
    {
        int placed = game.World.SelfPlacedVersion;
        double late = game.Clock.Real + Journey;
        game.Client.TrackTeleport(row.Id);
        while (game.World.SelfPlacedVersion == placed || game.World.Self is null || game.Player.Nav is null)
        {
            await Task.Yield();
            if (wish != _wish || game.Clock.Real > late)
                return;
        }
        await then();
    }

    /// <summary>The nearest of those who are meant: by their kind, or by the quest's own point where only this player sees them.</summary>
    private WorldEntity? Find(long point, long npc)
    {
        WorldEntity? nearest = null;
        float best = float.MaxValue;
        foreach (WorldEntity entity in game.World.Entities.Values)
        {
            if (entity.Kind != WorldEntity.Npc || (entity.TemplateId != npc && !(entity.IsLocal && (-entity.Uid == point || -entity.Uid == npc))))
                continue;
            float distance = Vector2.DistanceSquared(new(entity.X, entity.Z), new(game.Player.Position.X, game.Player.Position.Z));
            if (distance < best)
                (best, nearest) = (distance, entity);
        }
        return nearest;
    }

    private static long? Number(string text) => long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out long number) ? number : null;
}
