/*
 * Answers questions from the records that the rest of the class holds, working each answer out
 * anew when asked, so nothing here can go stale or needs refreshing. Lookups go through
 * TryGetValue or a bounds check, so a missing key doesn't throw. The two current plans are the
 * exception to plain defaults: they are null when missing. Lists and dictionaries built here are
 * new, but the items in them are the records' own objects.
 */
using Google.Protobuf.Collections;
using Proxa;

namespace Vantor.Client.Game;

/// <summary>The questions that panels and the HUD ask. What is missing reads as 0, false or empty.</summary>
public sealed partial class PlayerState
{
    /// <summary>
    /// One instance shared by every PlayerState without a skill wheel. It can be changed, so
    /// callers of SkillBar must only read: a slot added here would show up for all of them.
    /// </summary>
    private static readonly MapField<int, SkillWheelSlot> EmptyBar = [];

    public int Level => Role.Value.Level;

    public int JobLevel => Role.Value.JobLevel;

    public int Career => Role.Value.Career;

    /// <summary>The money of the country.</summary>
    public long Zeze => Currency(SharedRules.Zeze);

    public long Currency(int id) => Bag.Value.Currency.TryGetValue(id, out long amount) ? amount : 0;

    /// <summary>A pack's items in the order in which the player sees them.</summary>
    public List<ItemBaseInfo> Pack(PackType type)
    {
        if (!Bag.Value.PackInfo.TryGetValue((int)type, out DBPackInfo? pack))
            return [];
        // Items without a place get the largest one and so come last, by guid. With places A=2,
        // B=1 and none for C, the order is B, A, C.
        return [.. pack.Items.Values
            .OrderBy(item => pack.SortedIndex.TryGetValue(item.ItemGuid, out long place) ? place : long.MaxValue)
            .ThenBy(item => item.ItemGuid)];
    }

    public int PackCapacity(PackType type) =>
        Bag.Value.PackInfo.TryGetValue((int)type, out DBPackInfo? pack) ? pack.PackCapacity : 0;

    /// <summary>
    /// Adds up stacks over all packs of the bag, so stacks of 20 and 5 in two packs give 25.
    /// Equipment's items are not looked at.
    /// </summary>
    public long CountOf(int itemEntry)
    {
        long count = 0;
        foreach (DBPackInfo pack in Bag.Value.PackInfo.Values)
        {
            foreach (ItemBaseInfo item in pack.Items.Values)
            {
                if (item.ItemEntry == itemEntry)
                    count += item.Stack;
            }
        }
        return count;
    }

    /// <summary>What the player wears, by place.</summary>
    public Dictionary<int, ItemBaseInfo> Worn
    {
        get
        {
            var worn = new Dictionary<int, ItemBaseInfo>();
            DBEquipInfo equipment = Equipment.Value;
            if (equipment.EquipPlans.TryGetValue(equipment.CurrentEquipPlan, out DBEquipPlan? plan))
            {
                foreach (var (grid, guid) in plan.ItemsEquipGrid)
                {
                    // A guid without its item leaves the place out altogether, so test for the
                    // key.
                    if (equipment.Items.TryGetValue(guid, out ItemBaseInfo? item))
                        worn[grid] = item;
                }
            }
            return worn;
        }
    }

    public int RefineOf(int grid) => Equipment.Value.ItemsRefine.TryGetValue(grid, out int refine) ? refine : 0;

    /// <summary>When an item may be used again: both it and its group must be ready.</summary>
    public long ItemCooldownEnd(int itemEntry, int group) =>
        Math.Max(EndOf(Bag.Value.ItemCds, itemEntry), group == 0 ? 0 : EndOf(Bag.Value.ShareCds, group));

    public SkillPlan? CurrentSkillPlan
    {
        get
        {
            DBSkillData skills = Skills.Value;
            int index = skills.CurrentPlanIndex;
            // The index is a position from the data and may lie outside the list: with two plans,
            // 2 gives null.
            return index >= 0 && index < skills.SkillAssignPlans.Count ? skills.SkillAssignPlans[index] : null;
        }
    }

    public int SkillLevel(int group) =>
        CurrentSkillPlan is { } plan && plan.SkillAssigns.TryGetValue(group, out SkillData? skill) ? skill.SkillLevel : 0;

    /// <summary>The skill pad, by slot.</summary>
    public MapField<int, SkillWheelSlot> SkillBar => Skills.Value.SkillWheel?.WhellSkills ?? EmptyBar;

    /// <summary>
    /// The wheel's attack counts only if there is a wheel and its id isn't 0; otherwise the id kept
    /// beside the wheel is used.
    /// </summary>
    public int NormalAttack =>
        Skills.Value.SkillWheel?.AtkSkillId is not (null or 0) and int skill ? skill : Skills.Value.CurrentAtkSkillId;

    public bool FunctionOpen(long function) => Functions.Value.FunctionOpenInfos.TryGetValue(function, out bool open) && open;

    public (long MountId, bool Riding) MountSlot(KraeRiderType slot) =>
        Mounts.Value.MountIds.TryGetValue((int)slot, out MountInfo? mount) ? (mount.MountId, mount.IsRiding) : default;

    /// <summary>
    /// Here the index is a map key, not a position as in CurrentSkillPlan, so it needs no range
    /// check.
    /// </summary>
    public PlanBaseProperty? CurrentStatPlan =>
        StatPlans.Value.AllPlanBaseProperty.TryGetValue(StatPlans.Value.CurPlanIndex, out PlanBaseProperty? plan) ? plan : null;

    public long Stat(long id) => Stats.GetValueOrDefault(id);

    /// <summary>
    /// No record and no entry both give 0, which lets ItemCooldownEnd take the later end: 5000 for
    /// the item and 8000 for its group make 8000.
    /// </summary>
    private static long EndOf(CdData? cooldowns, long key) =>
        cooldowns is not null && cooldowns.Data.TryGetValue(key, out long end) ? end : 0;
}
