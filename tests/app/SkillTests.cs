using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

public sealed class SkillTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const string Skills = "UI_Sys_SkillPanel";

    public static readonly Rows<Row> Orders = new()
    {
        At(Skills).Tap("Settings", "Whack").Then(Grows).Tap("Slot3")
            .Says(MessageId.LoadSkill, new SkillLoadReq { OpType = SkillLoadOperation.SkillLoadOpLoad, IsManual = true,
                SocketNum = 2, Info = Skill(Whack, 2) }),
        Plainly(Skills).Tap("+").Then(ComesBack).Tap("Learn").SaysNothing(),
        At(Skills).Tap("sign_plus", "Confirm")
            .Says(MessageId.SkillPlan, new SkillGrowthSkillPlanUpdateReq { Plan = 1,
                LevelUpList = { [StoutHeart] = Skill(StoutHeart) } }),
        At(Skills).Tap("Settings", "Whack", "Slot3")
            .Says(MessageId.LoadSkill, new SkillLoadReq { OpType = SkillLoadOperation.SkillLoadOpLoad, IsManual = true,
                SocketNum = 2, Info = Skill(Whack, 2) }),
        At(Skills).Tap("Settings", "Pebble Toss", "Slot1")
            .Says(MessageId.LoadSkill, new SkillLoadReq { OpType = SkillLoadOperation.SkillLoadOpReplace, IsManual = true,
                Info = Skill(PebbleToss), ReplaceInfo = Skill(Whack, 2) }),
        At(Skills).Tap("Settings", "Whack", "Slot1")
            .Says(MessageId.LoadSkill, new SkillLoadReq { OpType = SkillLoadOperation.SkillLoadOpUnload, IsManual = true,
                Info = Skill(Whack, 2) }),
        Plainly(Skills).Tap("+", "Learn")
            .Says(MessageId.SkillPlan, new SkillGrowthSkillPlanUpdateReq { Plan = 1,
                LevelUpList = { [StoutHeart] = Skill(StoutHeart) } }),
        Plainly(Skills).Tap("Pebble Toss #2", "3")
            .Says(MessageId.LoadSkill, new SkillLoadReq { OpType = SkillLoadOperation.SkillLoadOpLoad, IsManual = true,
                SocketNum = 2, Info = Skill(PebbleToss) }),
        At(Skills).Tap("Settings", "Whack", "Pebble Toss", "Slot3")
            .Says(MessageId.LoadSkill, new SkillLoadReq { OpType = SkillLoadOperation.SkillLoadOpLoad, IsManual = true,
                SocketNum = 2, Info = Skill(PebbleToss) }),
        At(Skills).Tap("Settings", "Pebble Toss", "Slot2")
            .Says(MessageId.LoadSkill, new SkillLoadReq { OpType = SkillLoadOperation.SkillLoadOpReplace, IsManual = true,
                SocketNum = 1, Info = Skill(PebbleToss), ReplaceInfo = Skill(DeepBreath) }),
        At(Skills).Tap("Settings", "Whack", "Slot3").Answered().Tap("Slot2").SaysNothing(),
        At(Skills).Tap("Settings", "Whack", "Whack", "Slot3").SaysNothing(),
        At(Skills).Tap("sign_plus", "sign_plus", "sign_minus", "Confirm")
            .Says(MessageId.SkillPlan, new SkillGrowthSkillPlanUpdateReq { Plan = 1,
                LevelUpList = { [StoutHeart] = Skill(StoutHeart) } }),
        At(Skills).Tap("sign_plus", "Settings", "Settings", "Skills", "sign_plus", "Confirm")
            .Says(MessageId.SkillPlan, new SkillGrowthSkillPlanUpdateReq { Plan = 1,
                LevelUpList = { [StoutHeart] = Skill(StoutHeart) } }),
        At(Skills, Refused).Tap("sign_plus", "Confirm").Answered().Tap("Confirm")
            .Says(MessageId.SkillPlan, new SkillGrowthSkillPlanUpdateReq { Plan = 1,
                LevelUpList = { [StoutHeart] = Skill(StoutHeart) } }),
        Plainly(Skills).Tap("+", "Undo", "+", "Learn")
            .Says(MessageId.SkillPlan, new SkillGrowthSkillPlanUpdateReq { Plan = 1,
                LevelUpList = { [StoutHeart] = Skill(StoutHeart) } }),
        Plainly(Skills).Tap("Pebble Toss #2", "Whack #2", "1")
            .Says(MessageId.LoadSkill, new SkillLoadReq { OpType = SkillLoadOperation.SkillLoadOpUnload, IsManual = true,
                Info = Skill(Whack, 2) }),
    };

    public static readonly Rows<Row> Words = new()
    {
        At(Skills).Tap("sign_plus", "Close_Btn", "Close_Btn").Then(ComesBack).Reads("| Points | 3 |"),
        At(Skills).Tap("Skill_Btn", "Full level").Reads("Lv.5").Tap(Desk.Beside, "Skill_Btn").Reads("| Thick Skin | Lv.1 |"),
        At(Skills).Tap("Settings").Then(Learns).Reads("| Whack | Lv.3 |"),
        At(Skills).Tap("sign_plus", "sign_plus", "sign_plus").Reads("| Points | 0 | ... | Thick Skin | 3/5 |"),
        At(Skills).Tap("General").Reads("| Novice | Points | 0 | Whack | 2/5 | Pebble Toss | 1/5 |"),
        At(Skills).Tap("sign_plus", "Confirm").Reads("| Points | 3 | ... learned"),
        At(Skills).Tap("Settings", "Whack").Reads("put Whack there"),
        At(Skills).Tap("Settings").Reads("Whack")
            .Reads("| Novice | Whack | Lv.2 | Pebble Toss | Lv.1 | ... | 1 | Lv.2 | 2 | Lv.1 | 3 | 4 |"),
        At(Skills).Tap("Skill_Btn").Reads("| Thick Skin | Lv.1 | ... Next Level"),
        At(Skills).Tap("Skill_Btn", "Full level").Reads("| Thick Skin | Lv.5 |"),
        At(Skills).Tap("Skill_Btn #4")
            .Reads("| Warden | Points | ... Gives back 160 health. ... | Cooldown: 20s | Cost: SP*20 "
                + "| Next Level | ... Gives back 192 " + "... Prerequisite Skill: Stand Fast LV.1 |"),
        At(Skills).Tap("Settings", "Slot1").Reads("| Whack | Lv.2 | Equipped |"),
        At(Skills).TapTwice("sign_plus").Reads("| Thick Skin | 2/5 |"),
        Plainly(Skills).TapTwice("+").Reads("Lv 2"),
        Plainly(Skills).Tap("Pebble Toss #2")
            .Reads("| Skills | Close | Points: 1st job 3 | Whack | Whack | Lv 2 / 5 | - | + | Pebble Toss " + "| Pebble Toss "
                + "| Lv 1 / 5 | - | + | Thick Skin | Thick Skin  (passive) | Lv 0 / 5 | - | + | Learn | Undo "
                + "| Pebble Toss  Lv 1 | Active   Range 9 m   SP 6   CD 3 s | Throws a ... " + "| Put on the skill bar: | 1 "
                + "| 2 | 3 | 4 | 5 | 6 |"),
        Plainly(Skills).Tap("+", "-")
            .Reads("| Thick Skin  (passive) | Lv 0 / 5 | - | + | Learn | Undo | Thick Skin  Lv 1 | Passive "),
    };

    public static readonly Rows<Row> Looks = new()
    {
        At(Skills).Tap("Settings", "Whack", "Whack", "Skills").LooksLike(At(Skills)),
        At(Skills).Reads("General").Tap("I")
            .Sees("| job_warden | Warden | ... | sword_blue | Crescent Cut | ... | shield_gold "
                + "| Stand Fast | ... | shield_blue "
                + "| Shield Bump | ... | heart_red | Harbour Heart | ... | boots_blue | Long Stride | ... " + "| stone_brown "
                + "| Ground Thump | ... | coat_brown | Thick Skin |"),
        At(Skills).Tap("General").Sees("| job_novice | Novice | ... | stick_orange | Whack | ... | stone_violet | Pebble Toss |"),
        At(Skills).Tap("Settings")
            .Sees("| stick_orange | Whack | Lv.2 | sign_check | stone_violet | Pebble Toss | Lv.1 "
                + "| Skill bar | 1 | stick_orange " + "| Lv.2 | 2 | wind_green | Lv.1 | 3 | 4 |"),
        At(Skills).Tap("General").SeesChosen("Skills, General"),
        At(Skills).Tap("Settings", "Whack").SeesChosen("Settings, Whack"),
        At(Skills).SeesWaiting("I"),
    };

    public static readonly Rows<Row> Offers = new()
    {
        At(Skills).Reads("Thick Skin").IsNotOffered("sign_minus"),
        At(Skills).Tap("Skill_Btn").Reads("Next Level").Tap(Desk.Beside).IsNotOffered("This level"),
        At(Skills, Poor).Reads("Thick Skin").IsNotOffered("sign_plus"),
        At(Skills).Tap("sign_plus").Then(IsALampwright).IsNotOffered("Confirm"),
    };

    [Theory, MemberData(nameof(Orders))]
    public Task The_server_hears_what_one_says(Words row) => Orders[row].TryAsync(world);

    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);

    [Theory, MemberData(nameof(Looks))]
    public Task One_sees_how_it_is(Words row) => Looks[row].TryAsync(world);

    [Theory, MemberData(nameof(Offers))]
    public Task What_cannot_be_is_not_offered(Words row) => Offers[row].TryAsync(world);

    private static Turn IsALampwright => now =>
        now.Sync(MessageId.SyncRole, now.Game.Me.Role, role => role.Career = Lampwright);

    private static Turn Learns => now => now.Sync(MessageId.SyncSkills, now.Game.Me.Skills,
        skills => skills.SkillAssignPlans[1].SkillAssigns[Whack].SkillLevel = 3);
}
