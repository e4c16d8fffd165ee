/*
 * Makes up the replies of a game server for tests, with the people and things of Life in them.
 * Answer reads the body of a question according to its message id and gives a typed reply, or null
 * where it has none; Services does the same for calls that go by name. Refusing and Declining hold
 * the opposite, as raw bytes and as typed messages, while Questions and Deeds tell what merely
 * asks from what acts. Replies follow from the question, the constants and the clock, so no order
 * of calls is needed.
 */
using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What a server says that grants everything.</summary>
public static class Grant
{
    /// <summary>
    /// Refusing writes Impossible as one byte behind 0x08, the Protobuf tag for a varint in field
    /// 1. That works only below 128, since a larger number takes more than one byte.
    /// </summary>
    public const byte Impossible = 101, TooFar = 102;

    /// <summary>What only asks, and changes nothing.</summary>
    public static readonly HashSet<uint> Questions =
    [
        MessageId.Auctions, MessageId.OwnAuctions, MessageId.TradeListings, MessageId.TradeStock, MessageId.TradePrice,
        MessageId.TradeBooth, MessageId.PartyCandidates, MessageId.BrowseGuilds, MessageId.RefreshGuild,
        MessageId.NpcInteraction, MessageId.Walk, MessageId.LockEnemy, MessageId.JoinChat,
        MessageId.SceneLoaded, MessageId.SaplingData,
    ];

    /// <summary>What services do, and to whom or what. Otherwise they only tell.</summary>
    public static readonly Dictionary<string, string> Deeds = new()
    {
        ["MailService.deleteMail"] = "MailIds", ["FriendService.apply"] = "Target", ["FriendService.remove"] = "Target",
        ["FriendService.accept"] = "Applicant", ["FriendService.refuse"] = "Applicant",
    };

    /// <summary>
    /// Counted in seconds. Answer gives chapter 2 the time 1, which is long past, chapter 3 a time
    /// one day ahead (86400), and chapter 4 one three days and ten minutes ahead (259200 + 600), so
    /// that three whole days are still left while a test runs.
    /// </summary>
    private static SeasonEveGlobalChapterInfo Opening(long time) => new() { OpenTime = time };

    /// <summary>
    /// Null means that there is no reply for this id, or for this kind of activity: the guards on
    /// Activity let through only a request for the season's info and the finding of clue 201.
    /// </summary>
    internal static IMessage? Answer(ScriptedServer.Heard question)
    {
        // These hold for TradeBooth, which shares the goods below but names neither item nor page.
        // Only the body of TradeListings is read as a listing request, as other ids carry other
        // messages.
        var (item, page) = ($"{Moss}", 1);
        if (question.Id == MessageId.TradeListings)
        {
            var asked = SQueryProductByParamRequest.Parser.ParseFrom(question.Body);
            (item, page) = (asked.ItemId, asked.PageNo);
        }
        // The price picks the currency: 30 is paid in Zeze, another price in TradeZeze, so each
        // page shows both.
        CCommodityInfo Goods(int number, int price) => new()
        {
            ItemId = item, SpuId = $"8{number}", SkuId = $"9{number}", Quantity = 3, ItemPrice = price,
            CurrencyType = price == 30 ? SharedRules.Zeze : SharedRules.TradeZeze,
            SuspensionTime = Wording.NowSeconds + 1000
        };
        // Page 1 holds the numbers 1 and 2, page 2 holds 3 and 4, with ids such as "83" and "93",
        // so no two pages share goods. The total stays 40 on each page.
        CQueryProductByParamWithPage goods = new()
        { TotalCount = 40, DataList = { Goods(page * 2 - 1, 30), Goods(page * 2, 40) } };
        // Each house has its own, on each of its pages.
        var house = question.Id is MessageId.Auctions or MessageId.OwnAuctions
            ? QueryAuctionReq.Parser.ParseFrom(question.Body) : new();
        // A house of type 2 numbers its lots from 20 on its first page, so lot 3 is 23; with a
        // StartIndex above 1 it becomes 123. Further pages are not told apart from the second.
        int first = (int)house.AuctionType * 10 + (house.StartIndex > 1 ? 100 : 0);
        // Lot 4 is a HarbourStone and the others are Moss. The leader is 0 unless given; of the
        // lots in Answer only number 3 has Ann.
        BiddingAuctionItem Lot(int id, int price, int leader = 0) =>
            new()
            {
                AuctionId = first + id, ItemId = id == 4 ? HarbourStone : Moss, ItemPrice = price / 2, BiddingPrice = price,
                OwnerId = leader, IsCanBidding = true, EndTime = Wording.NowSeconds + 1000
            };
        // Where the request matters, its body is parsed again in the branch itself: stock comes
        // only for those asked items that are Moss or HarbourStone, and the recommended price is
        // 20 for items 301 and 302 but 90 for others, both within 1 to 99.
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
    internal static byte[] Refusing(uint id) => id switch
    {
        MessageId.JoinChat => [],
        MessageId.Activity => [0x08, 5],
        _ => [0x08, Impossible],
    };

    /// <summary>What others say stands before it.</summary>
    internal static IMessage? Declining(uint id) => id switch
    {
        MessageId.ApplyToGuild => new GuildEnterApplyResp { ApplyResult = { By(Gulls, TooFar), By(Terns, Impossible) } },
        MessageId.InviteToGuild => new GuildInviteResp { Result = Impossible },
        _ => null,
    };

    /// <summary>
    /// One result for each guild, so a single application can fail for different reasons.
    /// </summary>
    private static GuildEnterApplyResp.Types.ApplyResult By(int guild, int why) => new() { GuildId = guild, Result = why };

    /// <summary>
    /// An empty search finds all four crews, since each name contains the empty string. Case
    /// counts: "r" finds Terns but not Rams.
    /// </summary>
    private static IEnumerable<GuildSnapInfo> CrewsLike(string name) => new[]
    { Joinable(Gulls, "Gulls"), Joinable(Rams, "Rams"), Joinable(Terns, "Terns"), Joinable(9, "Full", members: 9) }
        .Where(crew => crew.Name.Contains(name, StringComparison.Ordinal));

    /// <summary>
    /// Most figures come from the guild's number, so crews can be told apart: Gulls (7) have level
    /// 13, activity 42000 and reputation 700. More than one member also means automatic acceptance
    /// and no icon, which here is the crew called Full with 9 of 9. Rams count as already applied
    /// to.
    /// </summary>
    private static GuildSnapInfo Joinable(int guild, string name, int members = 1) =>
        new()
        {
            Guid = guild, Name = name, Level = 20 - guild, MemberCount = members, TotalMemberCount = 9, JoinLevelLimit = 20,
            LeaderName = $"King of {name}", Announce = $"Come to the {name}!", Activity = guild * 6000, Reputation = guild * 100,
            IsApplyed = guild == Rams, AutoAcceptApply = members > 1, Icon = members > 1 ? null : Emblem(guild)
        };

    /// <summary>
    /// Built anew at each read, so a change to one dictionary does not reach the next. Each deed
    /// succeeds with true and an empty text; the entries below are set by key and would replace a
    /// deed of the same name.
    /// </summary>
    public static Dictionary<string, object?> Services => new(Deeds.Keys.Select(deed =>
        KeyValuePair.Create(deed, (object?)ScriptedServer.Map(("Ret", new object[] { true, "" })))))
    {
        // What is asked plays no part in these: each name leads to Cleo, and attributes come for
        // Ben and Emil, the two friends, but not for the applicants. Emil's have no entry for
        // Online.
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
    /// The things travel as a serialised Protobuf list within the letter's parameters, so a reader
    /// has to parse the bytes again. It is six of one item.
    /// </summary>
    private static (string, object?) Gift(int item) =>
        ("items", new MailItemList { Items = { Thing(1, item, 6) } }.ToByteArray());

    /// <summary>
    /// The pairs in about become the Params map, and what isn't given is missing there rather than
    /// false: the letter "new" has no haveRead at all.
    /// </summary>
    public static object Letter(string id, string title, params (string, object?)[] about) =>
        ScriptedServer.Map(("MailId", id), ("Title", title), ("Params", ScriptedServer.Map(about)));
}
