using OrrinKRAE.Server;
using Proxa;

namespace Vantor.Client.Tests;

/// <summary>What the player knows of himself.</summary>
public class PlayerStateTests
{
    private const int Self = 7;
    private readonly WorldState _world = new(() => 0) { SelfId = Self };

    private PlayerState Player => _world.Player;

    [Fact]
    public void Records_come_in_these_bytes()
    {
        _world.Push(5066, Convert.FromHexString("080150E907A20103416E6EF00101C002E80790030A800503"));
        _world.Push(5009, Convert.FromHexString("0801A2060708011203088827"));
        _world.Push(5056, Convert.FromHexString("5206080A12020801"));

        Assert.Equal(new RoleBaseInfo { Id = 1001, Name = "Ann", Sex = 1, Career = 1000, Level = 10, JobLevel = 3 },
            Player.Role.Value);
        Assert.Equal((10, 3, 1000, 5000L, 0L), (Player.Level, Player.JobLevel, Player.Career, Player.Zeze, Player.Currency(2)));
        Assert.Equal((true, false, 3), (Player.FunctionOpen(10), Player.FunctionOpen(11), Player.Version));
    }

    [Fact]
    public void A_pack_shows_its_items_in_their_order()
    {
        Assert.Equal((0, 0L, 0), (Player.Pack(PackType.Item).Count, Player.CountOf(301), Player.PackCapacity(PackType.Item)));
        _world.PushRecord(5009, new DBItemsInfo
        {
            PackInfo =
            {
                [1] = new DBPackInfo { PackCapacity = 60, Items = { Items(5, 9, 4, 8) }, SortedIndex = { [9] = 0, [8] = 1 } },
                [2] = new DBPackInfo { Items = { Items(3) } },
            },
            ItemCds = new CdData { Data = { [301] = 50 } },
            ShareCds = new CdData { Data = { [0] = 99, [4] = 70, [5] = 20 } },
        });

        Assert.Equal([9, 8, 4, 5], Player.Pack(PackType.Item).Select(item => item.ItemGuid));
        Assert.Equal((60, 5 + 9 + 4 + 8 + 3L, 0L),
            (Player.PackCapacity(PackType.Item), Player.CountOf(301), Player.CountOf(302)));
        // Both the item and its group must be ready.
        Assert.Equal([50, 70, 50, 70, 0],
            new[] { (301, 0), (301, 4), (301, 5), (302, 4),
                (302, 6) }.Select(item => Player.ItemCooldownEnd(item.Item1, item.Item2)));

        static Dictionary<long, ItemBaseInfo> Items(params int[] guids) =>
            guids.ToDictionary(guid => (long)guid, guid => new ItemBaseInfo { ItemGuid = guid, ItemEntry = 301, Stack = guid });
    }

    [Fact]
    public void The_plans_in_force_tell_gear_skills_and_points()
    {
        Assert.Equal((0, null, 0, 0, 0),
            (Player.Worn.Count, Player.CurrentSkillPlan, Player.SkillBar.Count, Player.NormalAttack, Player.SkillLevel(5)));
        _world.PushRecord(5007, new DBEquipInfo
        {
            Items = { [31] = new ItemBaseInfo { ItemGuid = 31 } },
            EquipPlans = { [1] = new DBEquipPlan { ItemsEquipGrid = { [1] = 31, [2] = 32 } },
                [2] = new DBEquipPlan { ItemsEquipGrid = { [9] = 31 } } },
            CurrentEquipPlan = 1,
            ItemsRefine = { [1] = 4 },
        });
        var skills = new DBSkillData
        {
            SkillAssignPlans = { new SkillPlan(), new SkillPlan { SkillAssigns = { [5] = new SkillData { SkillLevel = 3 } } } },
            CurrentPlanIndex = 1,
            CurrentAtkSkillId = 11,
            SkillWheel = new SkillWheel { WhellSkills = { [1] = new SkillWheelSlot { SkillConfigId = 51 } } },
        };
        _world.PushRecord(5025, skills);
        _world.PushRecord(5067,
            new BaseAttrInfo { CurPlanIndex = 2, AllPlanBaseProperty = { [2] = new PlanBaseProperty { AttrPoints = 8 } } });
        _world.PushRecord(5012, new DBMountsInfo { MountIds = { [1] = new MountInfo { MountId = 6, IsRiding = true } } });

        Assert.Equal([(1, 31L)], Player.Worn.Select(worn => (worn.Key, worn.Value.ItemGuid)));
        Assert.Equal((4, 0, 3, 0, 51, 11),
            (Player.RefineOf(1), Player.RefineOf(2), Player.SkillLevel(5), Player.SkillLevel(6), Player.SkillBar[1].SkillConfigId,
                Player.NormalAttack));
        Assert.Equal((8, (6L, true), (0L, false)),
            (Player.CurrentStatPlan!.AttrPoints, Player.MountSlot(KraeRiderType.System), Player.MountSlot(KraeRiderType.Battle)));

        var changed = new DBSkillData(skills) { CurrentPlanIndex = 2 };
        changed.SkillWheel.AtkSkillId = 12;
        _world.Push(5025, SyncIncrement.Between(skills, changed, 2));
        Assert.Equal((null, 12), (Player.CurrentSkillPlan, Player.NormalAttack));
    }
}
