/*
 * Turns actions in the world into protocol messages. Methods that return nothing use SendGame and
 * leave the caller without an answer; the others return an Answer through RequestAsync or
 * OrderAsync. Positions are packed by At, and everything done to a person or portal starts from
 * Interaction, which adds the server time and the current scene.
 */
using Proxa;

namespace Vantor.Client.Game;

/// <summary>What the player does in the world: walking, fighting, people, quests and shops.</summary>
public sealed partial class GameClient
{
    public const int PortalInteraction = 8;

    /// <summary>
    /// One direction fills both Dir and Face, so the player looks where he walks. The stop flag
    /// marks the end of a walk, still with a position.
    /// </summary>
    public void Walk(float x, float y, float z, float direction, bool stop) => SendGame(MessageId.Walk, new WalkReq
    {
        Pos = At(x, y, z),
        BStop = stop,
        Dir = direction,
        Face = direction,
        SpeedRate = 1,
    });

    public void LockEnemy(long enemy) => SendGame(MessageId.LockEnemy, new LockEnemyReq { EnemyId = enemy });

    public void CastSkill(int skill, long target, float x, float y, float z, float face)
    {
        var request = new CastSkillReq { SkillId = skill, TargetId = target, TargetPos = At(x, y, z), Face = face };
        // Target 0 means none: the list then stays empty and only the position and face say where
        // the skill goes. Any other target stands both in TargetId and in the list.
        if (target != 0)
            request.TargetsId.Add(target);
        SendGame(MessageId.CastSkill, request);
    }

    public void Revive() => SendGame(MessageId.Revive, new EntityReliveReq());

    /// <summary>
    /// Sends the same message as InteractAsync, but sets no destination and waits for no answer.
    /// </summary>
    public void EnterPortal(long npc, float x, float y, float z) =>
        SendGame(MessageId.NpcInteraction, Interaction(npc, PortalInteraction, x, y, z));

    public Task<Answer> InteractAsync(long npc, int interaction, float x, float y, float z, long destination)
    {
        NpcInteractionReq request = Interaction(npc, interaction, x, y, z);
        // The shared builder knows no destination, so it is added here before sending.
        request.TargetSceneEntry = destination;
        return RequestAsync(MessageId.NpcInteraction, request);
    }

    public void FinishDialogue(int dialogue, long npc, long taskPoint, long sortId) =>
        SendGame(MessageId.FinishDialogue, new ClientNpcInteractReq
        {
            NpcUid = npc,
            DialogID = dialogue,
            Areapointid = taskPoint,
            SortId = sortId,
        });

    public void EnterArea(long area) => SendGame(MessageId.EnterArea, new ClientEnterAreaReq { AreaId = area });

    /// <summary>
    /// The interaction number travels in the TaskId field.
    /// </summary>
    public Task<Answer> TriggerTaskEventAsync(int interaction, int goalCount) =>
        RequestAsync(MessageId.TriggerTaskEvent, new TriggerTaskEventReq { TaskId = interaction, GoalCount = goalCount });

    /// <summary>Ends a story scene for the server, which otherwise waits for it to be played.</summary>
    public void SkipPlot(long plot)
    {
        // Two messages in this order: the first leaves the scene state and names no plot, the
        // second ends the given one.
        SendGame(MessageId.ExitCutScene, new ExitCutSceneStateReq());
        SendGame(MessageId.PlotEnd, new PlotActingEndReq { PlotId = plot });
    }

    public Task<Answer> AcceptTaskAsync(long task, long npc) =>
        RequestAsync(MessageId.AcceptTask, new TaskAcceptReq { Id = task, NpcId = npc });

    /// <summary>
    /// The message holds a list of deliveries; this sends a list of one.
    /// </summary>
    public Task<Answer> DeliverTaskAsync(long task, long npc) =>
        OrderAsync(MessageId.DeliverTask, new TaskDeliveryReq { Req = { new TaskDeliverySingleReq { Id = task, NpcId = npc } } });

    public Task<Answer> GiveUpTaskAsync(long task) => RequestAsync(MessageId.GiveUpTask, new TaskGiveUpReq { Id = task });

    public void TrackTeleport(long task) => SendGame(MessageId.TrackTeleport, new TaskTrackTeleportReq { TaskId = task });

    /// <summary>
    /// The price goes along as the caller quotes it; nothing here looks it up or compares it.
    /// </summary>
    public Task<Answer> BuyAsync(int commodity, int count, int quotedPrice, long npc) =>
        OrderAsync(MessageId.BuyCommodity, new BuyCommodityReq
        {
            CommodityId = commodity,
            Count = count,
            Price = quotedPrice,
            NpcId = npc,
        });

    /// <summary>
    /// Builds a new request each time, so InteractAsync may change its own. The time is the server
    /// clock's in Unix milliseconds, not the device's, and the scene is 0 while none is known.
    /// </summary>
    private NpcInteractionReq Interaction(long npc, int interaction, float x, float y, float z) => new()
    {
        NpcUid = npc,
        InteractionId = interaction,
        Pos = At(x, y, z),
        Timestamp = ServerClock.Now.ToUnixTimeMilliseconds(),
        SceneConfigId = Scene?.SceneEntry ?? 0,
    };

    private static Vec3 At(float x, float y, float z) => new() { X = x, Y = y, Z = z };
}
