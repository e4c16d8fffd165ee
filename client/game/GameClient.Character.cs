/*
 * Builds the requests that change the player's character and returns the server's Answer for each.
 * Nothing here changes local state. Methods that take several entries copy them into the message's
 * map first, while equipment and skill slots share the private builders EquipmentAsync and OnSlot,
 * which differ only in the operation they are given.
 */
using Proxa;

namespace Vantor.Client.Game;

/// <summary>Requests about the player's own character: items, equipment, stats, skills, job, mounts and buffs.</summary>
public sealed partial class GameClient
{
    public Task<Answer> UseItemAsync(long itemGuid, int count) =>
        RequestAsync(MessageId.UseItem, new ItemUseReq { ItemGuid = itemGuid, ItemCount = count });

    public Task<Answer> EquipAsync(long itemGuid, int grid) => EquipmentAsync(EquipItemOprType.EquipOprTypeEquip, itemGuid, grid);

    public Task<Answer> UnequipAsync(long itemGuid, int grid) =>
        EquipmentAsync(EquipItemOprType.EquipOprTypeUnEquip, itemGuid, grid);

    public Task<Answer> ArrangeAsync(PackType pack) =>
        RequestAsync(MessageId.ArrangePack, new ArrangeItemReq { PackType = pack });

    /// <summary>
    /// Maps item guid to count. Setting by index means that a guid given twice keeps its last count
    /// instead of throwing or adding up. An empty sequence still sends a request.
    /// </summary>
    public Task<Answer> DecomposeAsync(IEnumerable<KeyValuePair<long, int>> items)
    {
        var request = new ItemDecomposeReq();
        foreach (var (guid, count) in items)
            request.DecomposeItem[guid] = count;
        return OrderAsync(MessageId.DecomposeItem, request);
    }

    public Task<Answer> AllocateStatsAsync(int planIndex, IEnumerable<KeyValuePair<int, int>> points)
    {
        var request = new AllocateAttrPointReq { PlanIndex = planIndex };
        // As with items, a stat given twice keeps the later count; the counts are not summed.
        foreach (var (stat, count) in points)
            request.Points[stat] = count;
        return OrderAsync(MessageId.AllocateStats, request);
    }

    public Task<Answer> ResetStatsAsync(int planIndex) =>
        RequestAsync(MessageId.ResetStats, new ResetAttrPointReq { PlanIndex = planIndex });

    /// <summary>
    /// The skill group is both the key and the SkillId inside the entry: group 12 at level 3 gives
    /// LevelUpList[12] with SkillId 12 and SkillLevel 3.
    /// </summary>
    public Task<Answer> SetSkillLevelsAsync(int plan, IEnumerable<KeyValuePair<int, int>> levels)
    {
        var request = new SkillGrowthSkillPlanUpdateReq { Plan = plan };
        foreach (var (group, level) in levels)
            request.LevelUpList[group] = new SkillData { SkillId = group, SkillLevel = level };
        return OrderAsync(MessageId.SkillPlan, request);
    }

    /// <summary>Puts a skill on a slot of the skill pad, in place of another one if that is given.</summary>
    public Task<Answer> LoadSkillAsync(int slot, int group, int level, SkillData? replacing = null)
    {
        SkillLoadReq request = OnSlot(slot, group, level);
        // The operation follows from replacing: null loads, anything else replaces. The two fields
        // must agree, so set them together.
        request.OpType = replacing is null ? SkillLoadOperation.SkillLoadOpLoad : SkillLoadOperation.SkillLoadOpReplace;
        request.ReplaceInfo = replacing;
        return RequestAsync(MessageId.LoadSkill, request);
    }

    /// <summary>
    /// Uses the same message as loading, with the skill still named; only OpType tells the two
    /// apart.
    /// </summary>
    public Task<Answer> UnloadSkillAsync(int slot, int group, int level)
    {
        SkillLoadReq request = OnSlot(slot, group, level);
        request.OpType = SkillLoadOperation.SkillLoadOpUnload;
        return RequestAsync(MessageId.LoadSkill, request);
    }

    public Task<Answer> ChangeJobAsync(int job) =>
        OrderAsync(MessageId.ChangeJob, new PlayerTransformJobReq { JobId = job });

    public Task<Answer> SetMountAsync(int mount, KraeRiderType slot) =>
        RequestAsync(MessageId.SetMount, new PlayerMountsSetCfgReq { Tp = slot, MountId = mount });

    public Task<Answer> RideAsync(KraeRiderType slot, bool on)
    {
        // Folds slot and direction into one value. Each slot but Battle counts as a system mount,
        // so Battle with on false gives OffBattle and any other slot with on true gives OnSystem.
        // The four arms cover every pair, so a new slot type would fall under system unnoticed.
        eRiderType type = (slot == KraeRiderType.Battle, on) switch
        {
            (true, true) => eRiderType.OnBattle,
            (true, false) => eRiderType.OffBattle,
            (false, true) => eRiderType.OnSystem,
            (false, false) => eRiderType.OffSystem,
        };
        return RequestAsync(MessageId.Ride, new PlayerRiderMountReq { Tp = type });
    }

    public Task<Answer> RemoveBuffAsync(long buffGuid) =>
        RequestAsync(MessageId.RemoveBuff, new ClientRemoveBuffReq { BuffGuid = buffGuid });

    /// <summary>
    /// The grid number is cast, not checked: a number without a name in EquipGridType is sent as it
    /// is.
    /// </summary>
    private Task<Answer> EquipmentAsync(EquipItemOprType operation, long itemGuid, int grid) =>
        RequestAsync(MessageId.EquipItem,
            new EquipItemOprReq { Opr = operation, Pos = (EquipGridType)grid, ItemGUID = itemGuid });

    /// <summary>
    /// Leaves OpType unset, so each caller has to choose the operation before sending.
    /// </summary>
    private static SkillLoadReq OnSlot(int slot, int group, int level) => new()
    {
        IsManual = true,
        SocketNum = slot,
        Info = new SkillData { SkillId = group, SkillLevel = level },
    };
}
