/*
 * Provides the two sides of the button tests: a player with much to lose, and a server's replies.
 * Life feeds a WorldState with messages and records as a server pushes them, and sets party, guild
 * and friend requests directly. Answer turns a question's id and body into a reply, and Services
 * holds the replies to calls by name; the constructor hooks both into the scripted server, where a
 * null from Answer goes out as an empty body. Refusing and Declining make the replies for when the
 * answer is no.
 */
using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Whose buttons they are, and what a server says that grants everything.</summary>
public sealed partial class ButtonTests
{
    /// <summary>Somebody who has everything that one can lose, and company.</summary>
    private static WorldState Life()
    {
        var life = new WorldState(() => 0) { SceneEntry = 101 };
        // The own entity goes first, for the buffs below are hung on Self.
        life.Push(MessageId.OwnEntity, new EntitySelf
        {
            Base = new EntityBase
            { Uuid = Ann, EntityTemplateID = Warden, Gender = 2, MovementInfo = new MovementInfo { Pos = Here } }
        });
        // Buff 6 carries 0 as its end. Buff 7 has a real one: 8,990,000 of 9,000,000 ms are left,
        // so 10 seconds of its 2.5 hours are over.
        foreach (int buff in (int[])[6, 7])
            life.Self!.Buffs[buff] =
                new BuffInfo
                {
                    BuffGuid = buff, ConfigId = buff == 6 ? 6001 : 6005, SourceId = Ann, PileCount = buff,
                    Duration = 9_000_000, ExpireTime = buff == 6 ? 0 : Wording.NowMs + 8_990_000, IsTotalTime = true
                };
        life.PushRecord(MessageId.SyncRole, new RoleBaseInfo
        { Id = Ann, Name = "Ann", Career = Warden, Level = 60, JobLevel = 50, Sex = 2 });
        // Each figure has a value of its own: none can stand in the place of another.
        foreach (int figure in Enumerable.Range(Attributes.Might, 6).Concat(Enumerable.Range(Attributes.MaxHp, 13)))
            life.Player.Stats[figure] = 10 + figure;
        ItemBaseInfo bound = Thing(13, 303, 9);
        (bound.ItemBindInfo, bound.IsLocked) = (new ItemBindInfo { ItemBindType = ItemBindType.EitemBindTypeIsBind }, true);
        // Each key repeats its thing's guid, and the guid's tens tell the place: 11 to 13 in pack
        // 1, 21 to 23 in pack 2, 31 and 32 in the equipment. Only 13 is bound and locked.
        life.PushRecord(MessageId.SyncItems, new DBItemsInfo
        {
            Currency = { [1] = 9999, [2] = 9999, [3] = 150 },
            PackInfo = { [1] = new DBPackInfo { Items = { [11] = Thing(11, 301, 5), [12] = Thing(12, 302, 7), [13] = bound } },
                [2] = new DBPackInfo { Items = { [21] = Thing(21, 401, 1), [22] = Thing(22, PierBoots, 1),
                    [23] = Thing(23, Blade, 1) } } },
        });
        // The grid holds guids, not item ids, and they must be found among Items. The same blade
        // and boots also lie in the pack as 23 and 22, so only the guid tells worn from carried.
        life.PushRecord(MessageId.SyncEquipment, new DBEquipInfo
        {
            CurrentEquipPlan = 1, Items = { [31] = Thing(31, Blade, 1), [32] = Thing(32, PierBoots, 1) },
            EquipPlans = { [1] = new DBEquipPlan { ItemsEquipGrid = { [1] = 31, [5] = 32 } } }
        });
        life.PushRecord(MessageId.SyncStats, new BaseAttrInfo
        {
            CurPlanIndex = 2, AllPlanBaseProperty = { [2] = new PlanBaseProperty { AttrPoints = 20, BaseProperty = { [1] = 8 } } }
        });
        // The plan at place 1 of the list is filled and the one at 0 is blank, so a reader that
        // takes the wrong one finds no points. StoutHeart is in the skill list but on no pad.
        life.PushRecord(MessageId.SyncSkills, new DBSkillData
        {
            SkillList = { Whack, PebbleToss, StoutHeart },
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
        // Two are finished and three are running, so a test can mean one that isn't the first of
        // its kind. 106 is made without Quest and so lacks Follow.
        life.PushRecord(MessageId.SyncTasks, new DBTaskInfo
        {
            Infos = { [101] = Quest(101, TaskState.CanAccept), [5] = Quest(5, TaskState.Finish),
                [103] = Quest(103, TaskState.Finish),
                [104] = Quest(104, TaskState.Running), [16] = Quest(16, TaskState.Running),
                [106] = new TaskInfo { TaskId = 106, Status = TaskState.Running } }
        });
        // MountIds names mounts by MountId, not by their key in Mounts: its entry 1 is the mount
        // kept under 3, the one that runs out.
        life.PushRecord(MessageId.SyncMounts, new DBMountsInfo
        {
            Mounts = { [1] = Mount(Cloudram), [2] = Mount(Cloudram + 1), [3] = Mount(Cloudram + 2, hours: 30) },
            MountIds = { [1] = new MountInfo { MountId = Cloudram + 2 }, [2] = new MountInfo { MountId = Cloudram + 1 } },
        });
        var song = new PlayerActivitySeasonEve
        {
            ClaimedReward = { [1] = true }, ChapterInfo = { [2] = new PlayerSeasonEveChapterInfo { Notes = { Tune } } }
        };
        life.PushRecord(MessageId.SyncActivities, new DBNewActivityInfo
        {
            ActivityInfo = { [117] = new PlayerActivityInfo { ActivityParam = new PlayerActivityParam { SeasonEve = song } } }
        });
        // Wardrobe is set to false outright: one closed function among open ones.
        life.PushRecord(MessageId.SyncFunctions, new FunctionOpenInfo
        {
            FunctionOpenInfos =
            {
                [Functions.CommonMount] = true, [Functions.Bag] = true, [Functions.MailNew] = true, [Wardrobe] = false,
                [Functions.AutoBattle] = true, [Functions.Trade] = true, [Functions.Auction] = true
            }
        });
        life.PushRecord(MessageId.SyncTrade, new DBUserTradeInfo { StallsNum = 3 });
        life.PushRecord(MessageId.SyncLottery, new DBLotteryData
        {
            LotteryPool = { [201] = new LotteryPoolData { DailyCount = 30 } },
            PityRecords = { [201] = new LotteryPityRecord { PityCount = 20 } }
        });
        // Ben has MapId 102 while the scene is 101, and Emil is offline. Both have TeamIndex 2, so
        // that number can't tell them apart; the Guid does.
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
        // The resources run from 11 to 15 and Gero's figures are 21 and 22, so one that is shown
        // in another's place is noticed.
        life.Social.Guild = new GuildFullInfoNtf
        {
            Guid = Gulls, Name = "Gulls", Level = 6, ShortUid = 70007, Announce = "Fish on Fridays", MaxMemberCount = 33,
            IconInfo = Emblem(Gulls),
            Resource = new GuildResource { Money = 11, Contribute = 12, Materials = 13, AuctionMaterials = 14, Reputation = 15 },
            MemberInfo =
            {
                new GuildMemberInfo
                {
                    // OfflineTime is a moment, not a span: 7300 seconds back is 2 hours and 100
                    // seconds.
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
        life.Social.FriendRequests.Add(Dora);
        return life;
    }

    private static TaskInfo Quest(int id, TaskState state) => new() { TaskId = id, Status = state, Follow = true };

    /// <summary>
    /// No hours are stored as 0, not as the present moment. 30 hours become 108,000,000 ms from now
    /// and 30 seconds more, so that hours rounded down still read 30 when a test looks a little
    /// later.
    /// </summary>
    private static DBMount Mount(int id, double hours = 0) =>
        new() { MountId = id, OverdueTimeMs = hours == 0 ? 0 : Wording.NowMs + (long)(hours * 3600000) + 30000 };

    private static ItemBaseInfo Thing(long guid, int item, int count) =>
        new() { ItemGuid = guid, ItemEntry = item, Stack = count };

    /// <summary>
    /// A pad names a skill by group * 10 + 1, so group 12 gives 121. Skill, below, keeps the bare
    /// group and has the level beside it.
    /// </summary>
    private static SkillWheelSlot OnPad(int group) => new() { SkillConfigId = group * 10 + 1, Enable = true };

    private static SkillData Skill(int group, int level = 1) => new() { SkillId = group, SkillLevel = level };

    /// <summary>
    /// The time is in seconds: Answer passes 1, long gone by, for chapter 2 and a day from now for
    /// chapter 3.
    /// </summary>
    private static SeasonEveGlobalChapterInfo Opening(long time) => new() { OpenTime = time };

    private static IMessage? Answer(ScriptedServer.Heard question)
    {
        // These hold unless listings are asked for. The booth's goods are made from them, as the
        // body of its question isn't read.
        var (item, page) = ($"{Moss}", 1);
        if (question.Id == MessageId.TradeListings)
        {
            var asked = SQueryProductByParamRequest.Parser.ParseFrom(question.Body);
            (item, page) = (asked.ItemId, asked.PageNo);
        }
        // The price decides the currency: 30 is in Zeze, anything else in TradeZeze. The number
        // goes into both ids, so 5 makes 85 and 95.
        CCommodityInfo Goods(int number, int price) => new()
        {
            ItemId = item, SpuId = $"8{number}", SkuId = $"9{number}", Quantity = 3, ItemPrice = price,
            CurrencyType = price == 30 ? SharedRules.Zeze : SharedRules.TradeZeze,
            SuspensionTime = Wording.NowSeconds + 1000
        };
        // Numbers don't repeat from page to page: page 1 has 1 and 2, page 3 has 5 and 6. The
        // total of 40 leaves more pages to turn to.
        CQueryProductByParamWithPage goods = new()
        { TotalCount = 40, DataList = { Goods(page * 2 - 1, 30), Goods(page * 2, 40) } };
        // Each house has its own, on each of its pages.
        var house = question.Id is MessageId.Auctions or MessageId.OwnAuctions
            ? QueryAuctionReq.Parser.ParseFrom(question.Body) : new();
        // House and page go into the id: type 2 gives 20 at the start, so Lot 4 is 24, and 124
        // with a StartIndex above 1. Lot numbers must stay below 10, or two houses could share an
        // id.
        int first = (int)house.AuctionType * 10 + (house.StartIndex > 1 ? 100 : 0);
        // The leader goes into OwnerId, 0 when none is given. ItemPrice is half the bid: 50 for
        // 100.
        BiddingAuctionItem Lot(int id, int price, int leader = 0) =>
            new()
            {
                AuctionId = first + id, ItemId = id == 4 ? HarbourStone : Moss, ItemPrice = price / 2, BiddingPrice = price,
                OwnerId = leader, IsCanBidding = true, EndTime = Wording.NowSeconds + 1000
            };
        // An id without an arm gives null, and so does an activity that neither condition lets
        // through. Stock is reported for Moss and HarbourStone alone. 301 and 302 are recommended
        // at 20 and anything else at 90, so a price kept from another thing shows. Cleo comes
        // without a name among the candidates. Lot 3 is led by Ann, and Lot 6 is only among the
        // own auctions.
        return question.Id switch
        {
            MessageId.PartyCandidates => new TeamInviteListResp
            {
                List = { new TeamInvitePlayerInfo { Guid = Cleo, Job = Stormwarden, Level = 9 },
                    new TeamInvitePlayerInfo
                    { Guid = Dora, Name = "Dora", Job = Lampwright, Level = 8, IsRecentlySameTeam = true },
                    new TeamInvitePlayerInfo { Guid = Emil, Name = "Emil" } }
            },
            MessageId.BrowseGuilds => new GuildRecommendListResp
            { Guilds = { CrewsLike(GuildRecommendListReq.Parser.ParseFrom(question.Body).SearchName) } },
            MessageId.TradeStock => new ItemInventoryInfoByItemIdResponse
            {
                Data = new ItemInventoryInfoByItemId
                {
                    ItemInventoryInfos =
                    {
                        QueryItemInventoryInfoByItemIdRequest.Parser.ParseFrom(question.Body).ItemIds
                            .Where(id => id == $"{Moss}" || id == $"{HarbourStone}")
                            .Select(id => new ItemInventoryInfo { ItemId = id, InventoryQuantity = 6, MinPrice = 30 })
                    }
                }
            },
            MessageId.TradeListings => new CQueryProductByParamWithPageResp { Data = goods },
            MessageId.TradeBooth => new CQueryPlayerBoothInfoResp { Data = goods },
            MessageId.TradePrice => new FindItemPriceResponse
            {
                Data = new FindItemPrice
                {
                    MinPrice = 1, MaxPrice = 99,
                    RecommendedPrice = FindItemPriceRequest.Parser.ParseFrom(question.Body).ItemId is "301" or "302" ? 20 : 90
                }
            },
            MessageId.Activity when CommonActivityReq.Parser.ParseFrom(question.Body).SeasonEveGetInfo is not null =>
                new CommonActivityRes
                {
                    SeasonEveGetInfo = new()
                    {
                        Progress = SharedRules.SongRewards[2],
                        ChapterInfo = { [2] = Opening(1), [3] = Opening(Wording.NowSeconds + 86400),
                            [4] = Opening(Wording.NowSeconds + 3 * 86400 + 600) }
                    }
                },
            MessageId.Activity when CommonActivityReq.Parser.ParseFrom(question.Body).SeasonEveFindClue is { ClueId: 201 } =>
                new CommonActivityRes { SeasonEveFindClue = new SeasonEveFindClueResp { Index = 5, NoteId = 1 } },
            MessageId.SaplingData => new GetSaplingDataRes
            { SaplingDataList = { new AdventureGroupSaplingData { Name = "Rain", WateringCount = 30 } } },
            MessageId.Lottery => new LotteryResp
            {
                Type = LotteryReq.Parser.ParseFrom(question.Body).Type,
                ItemList = { new LotteryItemData { ItemId = Moss, ItemCount = 3 },
                    new LotteryItemData { ItemId = Starlight, ItemCount = 14 } }
            },
            MessageId.Auctions => new QueryAuctionRes
            { TotalNum = 12, Auctions = { Lot(3, 100, Ann), Lot(4, 100), Lot(5, 200) } },
            MessageId.OwnAuctions => new QuerySelfAuctionRes { SelfAuctions = { Lot(6, 300) } },
            _ => null,
        };
    }

    /// <summary>Whoever comes into a chat is let in. Why there is no music nobody knows.</summary>
    private static byte[] Refusing(uint id) => id switch
    {
        MessageId.JoinChat => [],
        MessageId.Activity => [0x08, 5],
        _ => [0x08, Impossible],
    };

    /// <summary>What others say stands before it.</summary>
    private static IMessage? Declining(uint id) => id switch
    {
        MessageId.ApplyToGuild => new GuildEnterApplyResp { ApplyResult = { By(Gulls, TooFar), By(Terns, Impossible) } },
        MessageId.InviteToGuild => new GuildInviteResp { InviteResult = { Of(Dora, TooFar), Of(Cleo, Impossible) } },
        _ => null,
    };

    /// <summary>
    /// Declining puts two of these into one reply, each with another reason, so a mix-up between
    /// guilds shows.
    /// </summary>
    private static GuildEnterApplyResp.Types.ApplyResult By(int guild, int why) => new() { GuildId = guild, Result = why };

    private static GuildInviteResp.Types.InviteResult Of(int who, int why) => new() { TargetPlayerId = who, Result = why };

    /// <summary>
    /// The search takes any part of a name and minds capitals: "s" finds Gulls, Rams and Terns, "G"
    /// only Gulls.
    /// </summary>
    private static IEnumerable<GuildSnapInfo> CrewsLike(string name) => new[]
    { Joinable(Gulls, "Gulls"), Joinable(Rams, "Rams"), Joinable(Terns, "Terns"), Joinable(9, "Full", members: 9) }
        .Where(crew => crew.Name.Contains(name, StringComparison.Ordinal));

    /// <summary>
    /// More than one member marks the exception: Full, with 9 of 9, accepts by itself and has no
    /// icon. Other figures come from the guild's id: 9 gives level 11, activity 54000 and
    /// reputation 900.
    /// </summary>
    private static GuildSnapInfo Joinable(int guild, string name, int members = 1) =>
        new()
        {
            Guid = guild, Name = name, Level = 20 - guild, MemberCount = members, TotalMemberCount = 9, JoinLevelLimit = 20,
            LeaderName = $"King of {name}", Announce = $"Come to the {name}!", Activity = guild * 6000, Reputation = guild * 100,
            IsApplyed = guild == Rams, AutoAcceptApply = members > 1, Icon = members > 1 ? null : Emblem(guild)
        };

    /// <summary>Each has a ground and a sign that no other one has.</summary>
    private static GuildHeadIcon Emblem(int guild) =>
        new() { BackgroundType = 11 + guild % 4, IconType = 1 + guild % 4, Star = guild % 4 };

    /// <summary>
    /// Made anew at each reading. Each of the Deeds is answered with true and an empty text; the
    /// entries below are set by index, so one whose name is also in Deeds replaces that answer
    /// instead of throwing.
    /// </summary>
    private static Dictionary<string, object?> Services => new(Deeds.Keys.Select(deed =>
        KeyValuePair.Create(deed, (object?)ScriptedServer.Map(("Ret", new object[] { true, "" })))))
    {
        // This gives Cleo whatever name is sent; Listen checks that it was hers. Friends come with
        // Emil first but their data with Ben first, so only the Uid joins them. Of the letters
        // with gifts, 302 and 301 are still to be taken, and 303 has been received.
        ["NameService.getUidByName"] = ScriptedServer.Map(("Uid", Cleo)),
        ["UserDataService.getAttributeBatchByVersion"] = ScriptedServer.Map(("Results", new object[]
        {
            ScriptedServer.Map(("Uid", Ben), ("Data", ScriptedServer.Map(("Name", "Ben"), ("Level", 12), ("Online", true)))),
            ScriptedServer.Map(("Uid", Emil), ("Data", ScriptedServer.Map(("Name", "Emil"), ("Level", 31)))),
        })),
        ["FriendService.fetchFriendsInfo"] = ScriptedServer.Map(("Friends", new object[] { Emil, Ben })),
        ["FriendService.fetchApplicants"] = ScriptedServer.Map(("Applicants", new object[] { Cleo, Dora })),
        ["MailService.getUserMailList"] = ScriptedServer.Map(("MailList", new object[]
        {
            Letter("read too", "Older", ("haveRead", true)), Letter("read", "Old", ("haveRead", true)),
            Letter("new", "News", ("cfg_id", 1)),
            Letter("full too", "Basket", Gift(302)), Letter("full", "Parcel", Gift(301)),
            Letter("empty", "Box", Gift(303), ("giftReceived", true)),
        })),
    };

    /// <summary>
    /// The things travel as protobuf bytes inside the letter's map, so a reader has to parse them
    /// on their own.
    /// </summary>
    private static (string, object?) Gift(int item) =>
        ("items", new MailItemList { Items = { Thing(1, item, 6) } }.ToByteArray());

    private static object Letter(string id, string title, params (string, object?)[] about) =>
        ScriptedServer.Map(("MailId", id), ("Title", title), ("Params", ScriptedServer.Map(about)));
}
