/*
 * Checks how a WorldState turns pushed records into the PlayerState that is read from it. The
 * tests hand it bytes or typed messages under numeric ids, by Push or PushRecord, and then compare
 * the player's properties; no server takes part. xUnit builds the class anew for each case, so a
 * case starts from an empty world and must push whatever it relies on.
 */
using OrrinKRAE.Server;
using Proxa;

namespace Vantor.Client.Tests;

/// <summary>The records of what the player has and can.</summary>
public class PlayerStateTests
{
    private const int Self = 7, Other = 8;

    private readonly WorldState _world = new(() => 0);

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
    public void Each_record_has_a_number_of_its_own()
    {
        // The id is 5000 plus the number, so 7 travels as 5007 and has to turn up in Equipment.
        // The order must stay that of the properties below. All are under 128 and so fit the
        // single byte after 0x08, the protobuf tag of a varint in field 1.
        long[] versions = [7, 9, 11, 12, 13, 24, 25, 27, 33, 47, 56, 66, 67];
        foreach (int version in versions)
            _world.Push(5000 + (uint)version, [0x08, (byte)version]);
        Assert.Equal(versions, new[]
        {
            Player.Equipment.Version, Player.Bag.Version, Player.Lottery.Version, Player.Mounts.Version,
            Player.Activities.Version, Player.Shop.Version, Player.Skills.Version, Player.Tasks.Version, Player.Trade.Version,
            Player.Guild.Version, Player.Functions.Version, Player.Role.Version, Player.StatPlans.Version,
        });
    }

    /// <summary>Before he is there, whatever the server tells is about him.</summary>
    [Theory]
    [InlineData(0, Other, 34)]
    [InlineData(Self, Self, 34)]
    [InlineData(Self, 0, 34)]
    [InlineData(Self, Other, 0)]
    public void What_changes_of_somebody_else_is_not_ones_own(int self, int whose, int might)
    {
        // This has to be set before the push, which is judged by it: 7 against 8 leaves Might at
        // 0, while a zero on either side lets the 34 through.
        _world.SelfId = self;
        _world.Push(MessageId.PropertyChange, new OnePropertyChange
        {
            Property = new AllProperty
            { EntityID = whose, Propertys = { new Property { PropertyId = Attributes.Might, Data = 34 } } }
        });
        Assert.Equal(might, Player.Stat(Attributes.Might));
    }

    [Fact]
    public void What_has_not_come_reads_as_nothing()
    {
        Assert.Equal((0, 0, 0L), (Player.Pack(PackType.Item).Count, Player.PackCapacity(PackType.Item), Player.CountOf(301)));
        Assert.Equal((0, 0, 0L), (Player.Worn.Count, Player.RefineOf(1), Player.ItemCooldownEnd(301, 4)));
        Assert.Equal((0, 0, 0), (Player.SkillBar.Count, Player.NormalAttack, Player.SkillLevel(5)));
        Assert.Equal((null, (0L, false)), (Player.CurrentStatPlan, Player.MountSlot(KraeRiderType.Battle)));
        // Nor is there a plan behind the last.
        foreach (int plan in (int[])[0, 1, -1])
        {
            // The list holds one plan, so index 0 finds it, while 1 and -1 must read as null
            // instead of throwing.
            _world.PushRecord(5025, new DBSkillData { CurrentPlanIndex = plan, SkillAssignPlans = { new SkillPlan() } });
            Assert.Equal(plan == 0, Player.CurrentSkillPlan is not null);
        }
    }
}
