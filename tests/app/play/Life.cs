/*
 * Builds the world in which tests begin, with the numbers by which they name people, things and
 * skills. Begin makes a fresh WorldState, pushes Ann's own entity and then her records as
 * messages, and sets buffs, stats, party, guild and friend requests directly. The small makers at
 * the end give single entries, and Grant uses some of them for its replies, so both speak of the
 * same things. Times are reckoned from the clock when Begin is called.
 */
using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Ann's, in the middle of everything: whom she knows, what she has, and what she is about.</summary>
public static class Life
{
    /// <summary>
    /// Emblem takes a guild's remainder by 4, and these three leave 3, 0 and 2. A new guild 11
    /// would get the same emblem as Gulls.
    /// </summary>
    public const int Ann = 1001, Ben = 1002, Cleo = 1003, Dora = 1004, Emil = 1005, Gero = 1007, Hilda = 1008;
    public const int Gulls = 7, Rams = 8, Terns = 10;

    /// <summary>Whom she meets has this number, whoever it is.</summary>
    public const int Near = 77;

    /// <summary>
    /// Kinds of things, not single ones: SpareBlade and WornBlade are two things of the one kind
    /// Blade.
    /// </summary>
    public const int Moss = 201, HarbourStone = 212, Blade = 402, PierBoots = 461, Starlight = 1250718;

    /// <summary>What she carries, and what she wears, each by its own number.</summary>
    public const int Apples = 11, Teas = 12, Lemonades = 13, Sword = 21, Boots = 22, SpareBlade = 23,
        WornBlade = 31, WornBoots = 32;

    /// <summary>
    /// Numbers count only within their own sort: 1001 is Ann, the job Warden and the skill Whack
    /// alike, so a mix-up of sorts can go unnoticed with these.
    /// </summary>
    public const int Warden = 1001, Lampwright = 1002, Stormwarden = 1003;
    public const int Whack = 1001, PebbleToss = 1002, DeepBreath = 1004, StoutHeart = 1190, Spark = 1000002;
    public const int Cloudram = 801, Wardrobe = 32;

    /// <summary>All notes but the last of the festival's second movement, by their places.</summary>
    public static readonly Dictionary<long, long> Tune = new()
    { [1] = 1, [2] = 3, [3] = 2, [4] = 4, [5] = 1, [6] = 2 };

    /// <summary>
    /// Made anew at each read, so moving one position leaves the others where they are.
    /// </summary>
    public static Vec3 Here => new() { X = 3, Z = 4 };

    /// <summary>Somebody who has everything that one can lose, and company.</summary>
    public static WorldState Begin()
    {
        // The own entity has to be pushed first, because the buffs below are written into
        // life.Self, which must not be null by then.
        var life = new WorldState(() => 0) { SceneEntry = 101 };
        life.Push(MessageId.OwnEntity, new EntitySelf
        {
            Base = new EntityBase
            { Uuid = Ann, EntityTemplateID = Warden, Gender = 2, MovementInfo = new MovementInfo { Pos = Here } }
        });
        // Buff 6 has the expiry time 0. Buff 7 ends 8,990,000 ms from now out of 9,000,000, so ten
        // seconds of it have passed. The pile count equals the buff's number, which tells the two
        // apart.
        foreach (int buff in (int[])[6, 7])
            life.Self!.Buffs[buff] =
                new BuffInfo
                {
                    BuffGuid = buff, ConfigId = buff == 6 ? 6001 : 6005, SourceId = Ann, PileCount = buff,
                    Duration = 9_000_000, ExpireTime = buff == 6 ? 0 : Wording.NowMs + 8_990_000, IsTotalTime = true
                };
        // Job and sex agree with the entity above and with Ann's entry in the party below; whoever
        // changes one has to change all three.
        life.PushRecord(MessageId.SyncRole, new RoleBaseInfo
        { Id = Ann, Name = "Ann", Career = Warden, Level = 60, JobLevel = 50, Sex = 2 });
        // Each figure has a value of its own: none can stand in the place of another.
        foreach (int figure in Enumerable.Range(Attributes.Might, 6).Concat(Enumerable.Range(Attributes.MaxHp, 13)))
            life.Player.Stats[figure] = 10 + figure;
        // Made apart from the others because Thing sets neither binding nor lock.
        ItemBaseInfo bound = Thing(Lemonades, 303, 9);
        (bound.ItemBindInfo, bound.IsLocked) = (new ItemBindInfo { ItemBindType = ItemBindType.EitemBindTypeIsBind }, true);
        // The key in a pack repeats the thing's own number, and both have to stay equal. Pack 1
        // holds what is used up, pack 2 the gear; what Ann wears is in neither, but comes with the
        // equipment.
        life.PushRecord(MessageId.SyncItems, new DBItemsInfo
        {
            Currency = { [1] = 9999, [2] = 9999, [3] = 150 },
            PackInfo = { [1] = new DBPackInfo { Items =
                { [Apples] = Thing(Apples, 301, 5), [Teas] = Thing(Teas, 302, 7), [Lemonades] = bound } },
                [2] = new DBPackInfo { Items = { [Sword] = Thing(Sword, 401, 1), [Boots] = Thing(Boots, PierBoots, 1),
                    [SpareBlade] = Thing(SpareBlade, Blade, 1) } } },
        });
        // The grid leads from a place to a thing's own number, and Items from that number to the
        // thing, so a worn thing needs both entries. CurrentEquipPlan must be a key of EquipPlans.
        life.PushRecord(MessageId.SyncEquipment, new DBEquipInfo
        {
            CurrentEquipPlan = 1,
            Items = { [WornBlade] = Thing(WornBlade, Blade, 1), [WornBoots] = Thing(WornBoots, PierBoots, 1) },
            EquipPlans = { [1] = new DBEquipPlan { ItemsEquipGrid = { [1] = WornBlade, [5] = WornBoots } } }
        });
        // The current index 2 is the key of the only plan, not its position.
        life.PushRecord(MessageId.SyncStats, new BaseAttrInfo
        {
            CurPlanIndex = 2, AllPlanBaseProperty = { [2] = new PlanBaseProperty { AttrPoints = 20, BaseProperty = { [1] = 8 } } }
        });
        // The empty plan takes position 0, so that the filled one stands at 1, the number in
        // CurrentPlanIndex. The lists differ: DeepBreath is on the pad but not in SkillList, and
        // StoutHeart is in SkillList but not on the pad.
        life.PushRecord(MessageId.SyncSkills, new DBSkillData
        {
            SkillList = { Whack, PebbleToss, StoutHeart },
            // What is on the pad goes before it.
            CurrentAtkSkillId = Whack * 10 + 1,
            SkillWheel = new SkillWheel
            {
                AtkSkillId = Spark,
                WhellSkills = { [1] = OnPad(Whack), [2] = OnPad(DeepBreath), [3] = OnPad(PebbleToss) }
            },
            CurrentPlanIndex = 1,
            SkillAssignPlans = { new SkillPlan(), new SkillPlan
            {
                SkillPoints = { [2] = 3 }, ManualLoadSkill = { Skill(Whack, 2), Skill(DeepBreath) },
                SkillAssigns = { [Whack] = Skill(Whack, 2), [PebbleToss] = Skill(PebbleToss) }
            } }
        });
        // Task 106 is made without Quest, so it is running like 104 and 16 but has no Follow.
        life.PushRecord(MessageId.SyncTasks, new DBTaskInfo
        {
            Infos = { [101] = Quest(101, TaskState.CanAccept), [5] = Quest(5, TaskState.Finish),
                [103] = Quest(103, TaskState.Finish),
                [104] = Quest(104, TaskState.Running), [16] = Quest(16, TaskState.Running),
                [106] = new TaskInfo { TaskId = 106, Status = TaskState.Running } }
        });
        // Of three mounts two are chosen, the one with a time limit first. The keys in both maps
        // are places; the mount's number stands in the value.
        life.PushRecord(MessageId.SyncMounts, new DBMountsInfo
        {
            Mounts = { [1] = Mount(Cloudram), [2] = Mount(Cloudram + 1), [3] = Mount(Cloudram + 2, hours: 30) },
            MountIds = { [1] = new MountInfo { MountId = Cloudram + 2 }, [2] = new MountInfo { MountId = Cloudram + 1 } },
        });
        // The initializer adds the entries of Tune to the song's own map, so notes found later do
        // not change the shared Tune.
        var song = new PlayerActivitySeasonEve
        {
            ClaimedReward = { [1] = true }, ChapterInfo = { [2] = new PlayerSeasonEveChapterInfo { Notes = { Tune } } }
        };
        life.PushRecord(MessageId.SyncActivities, new DBNewActivityInfo
        {
            ActivityInfo = { [117] = new PlayerActivityInfo { ActivityParam = new PlayerActivityParam { SeasonEve = song } } }
        });
        // Wardrobe is listed as false, which differs from a function that isn't listed at all.
        life.PushRecord(MessageId.SyncFunctions, new FunctionOpenInfo
        {
            FunctionOpenInfos =
            {
                [Functions.CommonMount] = true, [Functions.Bag] = true, [Functions.MailNew] = true, [Wardrobe] = false,
                [Functions.AutoBattle] = true, [Functions.Trade] = true, [Functions.Auction] = true
            }
        });
        life.PushRecord(MessageId.SyncTrade, new DBUserTradeInfo { StallsNum = 3 });
        // Both counts stand under the pool's number 201 and differ, 30 and 20, so one can't pass
        // for the other.
        life.PushRecord(MessageId.SyncLottery, new DBLotteryData
        {
            LotteryPool = { [201] = new LotteryPoolData { DailyCount = 30 } },
            PityRecords = { [201] = new LotteryPityRecord { PityCount = 20 } }
        });
        // Each member shows another case: Ann leads, Ben is on map 102 while Ann's scene is 101,
        // and Emil is offline.
        life.Social.Party = new TeamTotalDetailInfo
        {
            MemberList =
            {
                [Ann] = new TeamMemberDetailInfo
                { Guid = Ann, Name = "Ann", Job = Warden, Gender = 2, TeamIndex = 1, Title = TeamTitleType.Leader },
                [Ben] = new TeamMemberDetailInfo
                { Guid = Ben, Name = "Ben", Job = Lampwright, Gender = 1, TeamIndex = 2, MapId = 102 },
                [Emil] = new TeamMemberDetailInfo
                {
                    Guid = Emil, Name = "Emil", Job = Stormwarden, Gender = 1, Level = 31, TeamIndex = 2,
                    OnlineState = TeamMemberOnlineState.Offline
                },
            }
        };
        // The five resources run from 11 to 15, so a value shown in the wrong place is noticed.
        life.Social.Guild = new GuildFullInfoNtf
        {
            Guid = Gulls, Name = "Gulls", Level = 6, ShortUid = 70007, Announce = "Fish on Fridays", MaxMemberCount = 33,
            IconInfo = Emblem(Gulls),
            Resource = new GuildResource { Money = 11, Contribute = 12, Materials = 13, AuctionMaterials = 14, Reputation = 15 },
            MemberInfo =
            {
                new GuildMemberInfo
                {
                    // The same number as the constant Hilda. 7300 seconds are two hours and 100
                    // seconds, so her absence is still two whole hours after rounding down.
                    PlayerID = 1008, Name = "Hilda", Level = 9, Career = Lampwright, Official = GuildRules.MasterPosition,
                    OfflineTime = Wording.NowSeconds - 7300
                },
                new GuildMemberInfo
                {
                    PlayerID = Gero, Name = "Gero", Level = 4, Career = Stormwarden, OfflineTime = -1, BaseActivity = 21,
                    HistoryContribute = 22
                },
            }
        };
        // Dora is also among the applicants in Grant.Services, so both sources agree on her.
        life.Social.FriendRequests.Add(Dora);
        return life;
    }

    public static TaskInfo Quest(int id, TaskState state) => new() { TaskId = id, Status = state, Follow = true };

    /// <summary>
    /// No hours leave the time at 0. With 30 it is now plus 108,000,000 ms and another 30,000, so
    /// that 30 full hours remain during the first half minute of a test.
    /// </summary>
    public static DBMount Mount(int id, double hours = 0) =>
        new() { MountId = id, OverdueTimeMs = hours == 0 ? 0 : Wording.NowMs + (long)(hours * 3600000) + 30000 };

    /// <summary>
    /// The first number is the thing's own, the second its kind; swapped, they would still compile.
    /// </summary>
    public static ItemBaseInfo Thing(long guid, int item, int count) =>
        new() { ItemGuid = guid, ItemEntry = item, Stack = count };

    /// <summary>
    /// The pad wants the skill's number with a 1 behind it: DeepBreath, 1004, becomes 10041. Skill
    /// below takes the bare number and keeps the level apart.
    /// </summary>
    public static SkillWheelSlot OnPad(int group) => new() { SkillConfigId = group * 10 + 1, Enable = true };

    public static SkillData Skill(int group, int level = 1) => new() { SkillId = group, SkillLevel = level };

    /// <summary>Each has a ground and a sign that no other one has.</summary>
    public static GuildHeadIcon Emblem(int guild) =>
        new() { BackgroundType = 11 + guild % 4, IconType = 1 + guild % 4, Star = guild % 4 };
}
