using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

public sealed class StatTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const string Stats = "UI_Sys_RolePanel";

    public static readonly Rows<Row> Words = new()
    {
        At(Main, Hunting)
            .Then(Hears(MessageId.SyncRole, new RoleBaseInfo { Id = Ann, Career = Warden, Level = 61, JobLevel = 50, Sex = 2 }))
            .Reads("Base level up! Lv.61"),
        At(Main, Hunting)
            .Then(Hears(MessageId.SyncRole, new RoleBaseInfo { Id = Ann, Career = Warden, Level = 60, JobLevel = 51, Sex = 2 }))
            .Reads("Job level up! Job Lv.51"),
        At(Main).Tap("BASE:100%").Reads("/MAX"),
        At(Main, Young).Tap("BASE:0%").Reads("Base EXP: 0 /"),
        At(Main, Young).Tap("0%:JOB").Reads("JOB EXP: 0 /"),
        At(Stats).Tap("Stats").Then(IsStronger, BenIsStronger).Reads("Base Stats | Might | 40 | Quickness | 12 |"),
        At(Stats).Tap("Stats", "Plus").Then(Grows).Reads("remaining: 30 | ... | 1 +1 |"),
        At(Stats).Tap("Stats", "Plus #1", "Plus #1")
            .Reads("Base Stats | Might | +2 | 11 | ... remaining: 18 | Cost | ... | Bonus | 3 | 8 +2 | 1 "
                + "| Quickness | Bonus | 11 " + "| 1 | 1 |"),
        At(Stats).Tap("Stats", "Plus", "Confirm").Reads("remaining: 20 ... raised"),
        At(Stats).Tap("Stats", "Plus").Then(PressesTheBackKey).Reads("No stat points have been allocated. Exit anyway?"),
        At(Stats, Refused).Tap("Stats", "Plus", "Confirm").Reads("remaining: 19 ... | 1 +1 | ... That isn't possible here."),
        At(Stats).Tap("Stats", "Plus", "Reset").Reads("remaining: 20 ... Reset succeeded"),
        At(Stats, Poor).Tap("Stats", "Reset").Reads("No points"),
        At(Stats).Tap("Stats", "Plus", "Close_Btn #1").Reads("Exit"),
        At(Stats).Tap("Stats")
            .Reads("| Ann | Warden | Base level | 60 | MAX | Job level | 50 | MAX | ID | 1001 | ... "
                + "| Base Stats | Might | 11 | Quickness | 12 | Vigour | 13 | Wit | 14 | Aim | 15 | Luck | 16 "
                + "| General Stats | Health | 111 | Spirit | 112 | Attack | 113 | Magic | 114 | Defence | 115 "
                + "| Resistance | 116 "
                + "| Special | Accuracy | 117 | Dodge | 118 | Critical | 1.19% | Haste | 120 | Speed | 1.23 |"),
        At(Stats, Young).Reads("| Base level | 1 | 0/60 | Job level | 1 | 0/24 |"),
        At(Stats).Reads("| Might |").Tap("Fold_Btn #1").IsNotOffered("| Might |").Tap("Fold_Btn #1")
            .Reads("| Base Stats | Might |"),
        At(Stats).Tap("Stats").TapTwice("Plus").Reads("remaining: 18"),
        Plainly(Stats).Tap("Stats").TapTwice("+").Reads("(+2)"),
        Plainly(Stats).Tap("Shoes")
            .Reads("| Main hand | Harbour Blade | Armor | Armor | Shoes | Pier Boots | Accessory | ... " + "| Pier Boots "
                + "| Dodge +3\n ... | Take off |"),
        Plainly(Stats).Tap("Stats")
            .Reads("| Stat points: 20 | STR | 11 | - | + | cost 1 | AGI | 12 | ... | Apply | Reset points " + "| Main | Details "
                + "| Health | 111 | Spirit | 112 |"),
    };

    public static readonly Rows<Row> Orders = new()
    {
        At(Stats).Tap("Stats", "Plus").Then(Grows).Tap("Confirm")
            .Says(MessageId.AllocateStats, new AllocateAttrPointReq { PlanIndex = 2, Points = { [6] = 2 } }),
        Plainly(Stats).Tap("Stats", "+").Then(ComesBack).Tap("Apply").SaysNothing(),
        At(Stats).Tap("Stats", "Plus", "Plus", "Confirm")
            .Says(MessageId.AllocateStats, new AllocateAttrPointReq { PlanIndex = 2, Points = { [6] = 3 } }),
        At(Stats).Tap("Stats", "Reset").Says(MessageId.ResetStats, new ResetAttrPointReq { PlanIndex = 2 }),
        At(Stats, Poor).Tap("Stats", "Reset").SaysNothing(),
        Plainly(Stats).Tap("Shoes", "Take off").Says(MessageId.EquipItem, Worn(32, EquipItemOprType.EquipOprTypeUnEquip)),
        Plainly(Stats).Tap("Stats", "+", "+", "Apply")
            .Says(MessageId.AllocateStats, new AllocateAttrPointReq { PlanIndex = 2, Points = { [6] = 3 } }),
        Plainly(Stats).Tap("Stats", "Reset points", "Yes").Says(MessageId.ResetStats, new ResetAttrPointReq { PlanIndex = 2 }),
        At(Stats).Tap("Stats", "Plus", "Plus", "Confirm").Answered().Tap("Plus", "Confirm")
            .Says(MessageId.AllocateStats, new AllocateAttrPointReq { PlanIndex = 2, Points = { [6] = 2 } }),
        At(Stats).Tap("Stats", "Plus", "Plus", "Cancel", "Plus", "Confirm")
            .Says(MessageId.AllocateStats, new AllocateAttrPointReq { PlanIndex = 2, Points = { [6] = 2 } }),
        At(Stats).Tap("Stats", "Plus", "Plus #2", "Plus #2", "Minus #2", "Confirm")
            .Says(MessageId.AllocateStats, new AllocateAttrPointReq { PlanIndex = 2, Points = { [6] = 2, [2] = 2 } }),
        At(Stats).Tap("Stats", "Plus", "Close_Btn", "Close_Btn", "Stats", "Plus", "Confirm")
            .Says(MessageId.AllocateStats, new AllocateAttrPointReq { PlanIndex = 2, Points = { [6] = 2 } }),
        At(Stats, Refused).Tap("Stats", "Plus", "Confirm").Answered().Tap("Plus", "Confirm")
            .Says(MessageId.AllocateStats, new AllocateAttrPointReq { PlanIndex = 2, Points = { [6] = 3 } }),
        Plainly(Stats).Tap("Shoes", "Main hand", "Take off")
            .Says(MessageId.EquipItem, Worn(31, EquipItemOprType.EquipOprTypeUnEquip, EquipGridType.MainHand)),
        Plainly(Stats).Tap("Stats", "+", "+", "-", "Apply")
            .Says(MessageId.AllocateStats, new AllocateAttrPointReq { PlanIndex = 2, Points = { [6] = 2 } }),
    };

    public static readonly Rows<Row> Looks = new()
    {
        At(Stats).Tap("Stats", "Plus", "Plus", "Cancel").LooksLike(At(Stats).Tap("Stats")),
        At(Stats).Tap("Stats").Sees("| job_warden | Ann | Warden | ... | character_icon_shuxing_002 | Quickness |"),
        At(Stats).SeesWaiting("Stats"),
        At(Stats).Tap("Stats", "Plus").Becomes(clear: "Minus"),
        At(Stats).Tap("Stats", "Plus", "Minus").Becomes(faint: "Minus"),
        At(Stats).Tap("Stats").SeesArrows("down, down, down"),
        At(Stats).Tap("Stats", "Fold_Btn #1").SeesArrows("right, down, down"),
    };

    public static readonly Rows<Row> Offers = new()
    {
        At(Stats).Tap("Stats").Reads("Cost").Tap("Close_Btn").IsNotOffered("Cost"),
        At(Stats).Tap("Stats").Reads("Cost").Tap("Stats").IsNotOffered("Cost"),
    };

    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);

    [Theory, MemberData(nameof(Orders))]
    public Task The_server_hears_what_one_says(Words row) => Orders[row].TryAsync(world);

    [Theory, MemberData(nameof(Looks))]
    public Task One_sees_how_it_is(Words row) => Looks[row].TryAsync(world);

    [Theory, MemberData(nameof(Offers))]
    public Task What_cannot_be_is_not_offered(Words row) => Offers[row].TryAsync(world);

    private static Turn IsStronger => Might(Ann, 40);

    private static Turn BenIsStronger => Might(Ben, 99);

    private static Turn PressesTheBackKey => now => now.Desk.Ui.CloseTop();

    private static Turn Might(int who, int now) => Told(MessageId.PropertyChange, new OnePropertyChange
    { Property = new AllProperty { EntityID = who, Propertys = { new Property { PropertyId = 1, Data = now } } } });
}
