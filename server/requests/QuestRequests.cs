/*
 * Passes quest messages on to the player's own quest book, after checking on the server what the
 * game claims about places. Talks, areas and events count only if he stands near enough.
 * Accepting, following and giving up return the book's code directly, while delivery answers for
 * each quest. BringToQuest asks the book for the next goal and takes him there.
 */
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Quests: taking them, what they ask for, handing them in.</summary>
public sealed class QuestRequests(World world)
{
    private const float TalkReach = 9;

    public void Offer(RequestTable table)
    {
        table.Ask<TaskAcceptReq>(MessageId.AcceptTask, (player, request) => player.Quests.Accept(request.Id));
        table.Ask<TaskFollowReq>(MessageId.FollowTask, (player, request) => player.Quests.Follow(request.Id, request.Follow));
        table.Ask<TaskGiveUpReq>(MessageId.GiveUpTask, (player, request) => player.Quests.GiveUp(request.Id));
        table.On<TaskDeliveryReq>(MessageId.DeliverTask, (player, request) =>
        {
            var reply = new TaskDeliveryResp();
            // At most 20 are handed in, in the order of the message. Each has its own result, so
            // one refusal doesn't hold up the next.
            foreach (TaskDeliverySingleReq wish in request.Req.Take(20))
                reply.Data.Add(new TaskDeliverySingleResp
                {
                    Id = wish.Id, NpcId = wish.NpcId, Result = player.Quests.Deliver(wish.Id)
                });
            player.Link.Answer(MessageId.DeliverTask, reply, reply.Data.Select(quest => quest.Result));
        });
        table.On<ClientNpcInteractReq>(MessageId.FinishDialogue, FinishTalk);
        table.On<ClientEnterAreaReq>(MessageId.EnterArea, (player, request) =>
        {
            // Half the size plus 4: a region of size 10 counts within 9 of its middle. Being
            // outside is passed over in silence.
            if (player.Scene.Rule.Regions.Find(region => region.Id == request.AreaId) is { } region
                && player.DistanceTo(region.X, region.Z) < region.Size / 2 + 4)
                player.Quests.Visited(region);
        });
        table.On<PlotActingEndReq>(MessageId.PlotEnd, (player, request) => player.Quests.Watched(request.PlotId));
        table.On<TaskTrackTeleportReq>(MessageId.TrackTeleport, BringToQuest);
        // It counts where it happens, and once at a time whatever the message says.
        table.Ask<TriggerTaskEventReq>(MessageId.TriggerTaskEvent, (player, request) =>
        {
            if (player.Dead)
                return Refusal.WhenDead;
            // He must stand beside the thing that belongs to this task; the message alone proves
            // nothing.
            if (Things.Beside(player, world.Rules.ThingOf(request.TaskId)) is null)
                return Refusal.Elsewhere;
            // The event is noted first, so that the recount right after can see it.
            player.Character.Events.Add(request.TaskId);
            player.Quests.CountBag();
            return 0;
        });
    }

    /// <summary>
    /// A talk is either with a person, if the area point is 0, or at a point of the scene. Both
    /// must be within reach, and otherwise the message is dropped without an answer.
    /// </summary>
    private void FinishTalk(Player player, ClientNpcInteractReq request)
    {
        long about = request.Areapointid;
        if (about == 0)
        {
            if (player.Scene.Units.GetValueOrDefault(request.NpcUid) is not Person person
                || person.DistanceTo(player) > TalkReach)
                return;
            // Quests know persons by template, not by the id of the single unit.
            about = person.Template;
        }
        else if (player.Scene.Rule.Points.Find(point => point.Id == about) is not { } point
            || player.DistanceTo(point.X, point.Z) > TalkReach)
            return;
        player.Quests.Talked(about, player.Scene.Rule.Entry, request.DialogID);
    }

    /// <summary>
    /// Either he travels or he gets a refusal. One whose quest must be done on foot is refused
    /// first, and if that quest has a time limit he also gets its text in the chat.
    /// </summary>
    private void BringToQuest(Player player, TaskTrackTeleportReq request)
    {
        if (player.Quests.GoesOnFoot)
        {
            player.Link.Refuse(MessageId.TrackTeleport, Refusal.OnFoot);
            // The way is longer than a message lasts.
            if (world.Rules.Quest(request.TaskId) is { Seconds: > 0 } quest)
                ChatRequests.Tell(player, quest.Reached);
            return;
        }
        // The dead have no next goal, so they end in the same refusal as a quest without one.
        var next = player.Dead ? null : player.Quests.WhereNext(request.TaskId);
        // The pattern fails on null, so to and spot are set whenever the point is looked up.
        if (next is not var (to, spot) || world.Rules.Scene(to).Points.Find(point => point.Id == spot) is not { } point)
        {
            // Nowhere is a special answer of the book with its own refusal; null and a missing
            // point both give NotHere.
            player.Link.Refuse(MessageId.TrackTeleport, next == QuestBook.Nowhere ? Refusal.NotBack : Refusal.NotHere);
            return;
        }
        // He is set down at a spot near the point, not necessarily on it.
        var (x, z) = world.SceneOf(to).SpotNear(point.X, point.Z, 1);
        world.Travel(player, to, x, z);
    }
}
