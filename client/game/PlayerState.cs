using Proxa;

namespace Vantor.Client.Game;

/// <summary>
/// What the server tells the player of himself: his records, his figures and his cool-downs. Readers look again when
/// <see cref="Version"/> has moved.
/// </summary>
public sealed partial class PlayerState
{
    private readonly Dictionary<uint, Action<byte[]>> _syncs;

    public PlayerState() => _syncs = new Dictionary<uint, Action<byte[]>>
    {
        [MessageId.SyncRole] = Role.Apply,
        [MessageId.SyncStats] = StatPlans.Apply,
        [MessageId.SyncItems] = Bag.Apply,
        [MessageId.SyncEquipment] = Equipment.Apply,
        [MessageId.SyncSkills] = Skills.Apply,
        [MessageId.SyncTasks] = Tasks.Apply,
        [MessageId.SyncShop] = Shop.Apply,
        [MessageId.SyncFunctions] = Functions.Apply,
        [MessageId.SyncGuild] = Guild.Apply,
        [MessageId.SyncTrade] = Trade.Apply,
        [MessageId.SyncMounts] = Mounts.Apply,
        [MessageId.SyncLottery] = Lottery.Apply,
        [MessageId.SyncActivities] = Activities.Apply,
    };

    public AutoSyncMirror<RoleBaseInfo> Role { get; } = new(RoleBaseInfo.Parser);
    public AutoSyncMirror<BaseAttrInfo> StatPlans { get; } = new(BaseAttrInfo.Parser);
    public AutoSyncMirror<DBItemsInfo> Bag { get; } = new(DBItemsInfo.Parser);
    public AutoSyncMirror<DBEquipInfo> Equipment { get; } = new(DBEquipInfo.Parser);
    public AutoSyncMirror<DBSkillData> Skills { get; } = new(DBSkillData.Parser);
    public AutoSyncMirror<DBTaskInfo> Tasks { get; } = new(DBTaskInfo.Parser);
    public AutoSyncMirror<DBShopInfo> Shop { get; } = new(DBShopInfo.Parser);
    public AutoSyncMirror<FunctionOpenInfo> Functions { get; } = new(FunctionOpenInfo.Parser);
    public AutoSyncMirror<DBRoleGuildInfo> Guild { get; } = new(DBRoleGuildInfo.Parser);
    public AutoSyncMirror<DBUserTradeInfo> Trade { get; } = new(DBUserTradeInfo.Parser);
    public AutoSyncMirror<DBMountsInfo> Mounts { get; } = new(DBMountsInfo.Parser);
    public AutoSyncMirror<DBLotteryData> Lottery { get; } = new(DBLotteryData.Parser);
    public AutoSyncMirror<DBNewActivityInfo> Activities { get; } = new(DBNewActivityInfo.Parser);

    /// <summary>The last value of each figure, by its id.</summary>
    public Dictionary<long, long> Stats { get; } = [];

    /// <summary>When each skill group is ready again, in milliseconds since 1970 by <see cref="ServerClock"/>.</summary>
    public Dictionary<long, long> SkillCooldowns { get; } = [];

    public int Version { get; set; }

    /// <summary>Takes an event about the player's records. True when nobody else needs it.</summary>
    public bool Apply(ClientEvent e, long self)
    {
        if (e.Kind != ClientEventKind.Game)
            return false;
        if (_syncs.TryGetValue(e.MsgId, out Action<byte[]>? apply))
        {
            apply(e.Body);
            Version++;
            return true;
        }
        switch (e.MsgId)
        {
            case MessageId.ItemCooldown:
                Version++;
                return true;
            case MessageId.SkillCooldown:
                TakeCooldowns(Proto.Decode<SkillCdNotify>(e.Body), self);
                return true;
            case MessageId.PropertyChange:
                TakeOwnProperties(Proto.Decode<OnePropertyChange>(e.Body).Property, self);
                return false;
            default:
                return false;
        }
    }

    public void TakeProperties(IEnumerable<AoIProperty> properties)
    {
        foreach (AoIProperty property in properties)
            Stats[property.Idx] = property.Data;
        Version++;
    }

    /// <summary>Until the player's own figure has come nobody knows its number, and the server speaks of nobody else.</summary>
    private void TakeOwnProperties(AllProperty? change, long self)
    {
        if (change is null || (change.EntityID != 0 && self != 0 && change.EntityID != self))
            return;
        foreach (Property property in change.Propertys)
            Stats[property.PropertyId] = property.Data;
        Version++;
    }

    /// <summary>Only the length counts: what the server told is as old as its way was long.</summary>
    private void TakeCooldowns(SkillCdNotify cooldowns, long self)
    {
        if (cooldowns.Uuid != 0 && cooldowns.Uuid != self)
            return;
        long now = ServerClock.Now.ToUnixTimeMilliseconds();
        foreach (SkillCdInfo info in cooldowns.Infos)
            SkillCooldowns[info.SkillId] = now + Math.Max(0, info.CdEndTimestampMs - info.CdStartTimestampMs);
        Version++;
    }
}
