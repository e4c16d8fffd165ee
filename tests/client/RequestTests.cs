/*
 * Drives a GameClient against a scripted server and checks both directions: the message that a
 * call sends, and what the caller gets from the reply, a refusal or silence. Most cases are rows
 * of tables, each pairing a call with the id and text of its message; AssertSent takes the next
 * message the server heard and compares it with that text. Server.Reply decides what comes back to
 * a game message, and Server.Services what a named service returns. Messages are taken in the
 * order they were sent, so a test that skips one would compare the next check with the wrong
 * message. The later tests script silence and late answers to pin down which waiting request an
 * answer belongs to.
 */
using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using Google.Protobuf;
using Proxa;

namespace Vantor.Client.Tests;

/// <summary>Every typed request: what leaves under which id, and what becomes of the reply, or of silence.</summary>
public sealed partial class RequestTests : IAsyncLifetime
{
    /// <summary>
    /// The blanks around the id and the fraction in the price are there on purpose: the requests
    /// must carry 42 and 99.
    /// </summary>
    private static readonly CCommodityInfo Listing = new() { ItemId = " 42 ", SpuId = "P", SkuId = "K", ItemPrice = 99.9 };

    /// <summary>
    /// The request used where the kind doesn't matter; its number is also what a refusal must name
    /// in OriginMsgId to reach it.
    /// </summary>
    private const uint RemoveBuff = 31332;

    /// <summary>
    /// xUnit makes a new instance of this class for each case, so every case has its own server and
    /// client and finds no messages left over from another.
    /// </summary>
    private readonly ScriptedWorld _world = new();

    private ScriptedServer Server => _world.Server;
    private GameClient Client => _world.Client;

    /// <summary>
    /// The client exists only after this has run; xUnit awaits it between the constructor and the
    /// test.
    /// </summary>
    public Task InitializeAsync() => _world.InitializeAsync();

    public Task DisposeAsync() => _world.DisposeAsync();

    /// <summary>
    /// Fields at their default value are missing from the texts, because the protobuf formatter
    /// leaves them out: riding with 0 and true gives tp 1, Battle alone 2, both 3, and neither an
    /// empty message. Of two entries for one item the last counts, so 7 with 1 and then 3 is sent
    /// as 3, not 4. A trade price is cut to a whole number before it is multiplied: 99.9 becomes 99
    /// and three cost 297, where cutting afterwards would give 299.
    /// </summary>
    public static readonly Rows<(Func<GameClient, Task<Answer>> Ask, uint Id, string Message)> Requests = new()
    {
        (c => c.UseItemAsync(7, 2), 31323, "ItemUseReq { itemGuid: 7, itemCount: 2 }"),
        (c => c.EquipAsync(7, 3), 31400, "EquipItemOprReq { pos: 3, itemGUID: 7 }"),
        (c => c.UnequipAsync(7, 3), 31400, "EquipItemOprReq { opr: 1, pos: 3, itemGUID: 7 }"),
        (c => c.ArrangeAsync(PackType.Equip), 31301, "ArrangeItemReq { packType: 2 }"),
        (c => c.DecomposeAsync([new(7, 1), new(8, 2), new(7, 3)]), 31327, "ItemDecomposeReq { decomposeItem: { 7: 3, 8: 2 } }"),
        (c => c.DecomposeAsync([]), 31327, "ItemDecomposeReq { }"),
        (c => c.AllocateStatsAsync(1, [new(4, 5)]), 31500, "AllocateAttrPointReq { planIndex: 1, points: { 4: 5 } }"),
        (c => c.ResetStatsAsync(1), 31501, "ResetAttrPointReq { planIndex: 1 }"),
        (c => c.SetSkillLevelsAsync(1, [new(30, 4)]), 31151,
            "SkillGrowthSkillPlanUpdateReq { plan: 1, levelUpList: { 30: { skillId: 30, skillLevel: 4 } } }"),
        (c => c.LoadSkillAsync(5, 30, 4), 31153,
            "SkillLoadReq { opType: 1, isManual: true, socketNum: 5, info: { skillId: 30, skillLevel: 4 } }"),
        (c => c.LoadSkillAsync(5, 30, 4, new SkillData { SkillId = 9 }), 31153,
            "SkillLoadReq { opType: 3, isManual: true, socketNum: 5, info: { skillId: 30, skillLevel: 4 }, replaceInfo: { "
                + "skillId: 9 } }"),
        (c => c.UnloadSkillAsync(5, 30, 4), 31153,
            "SkillLoadReq { opType: 2, isManual: true, socketNum: 5, info: { skillId: 30, skillLevel: 4 } }"),
        (c => c.ChangeJobAsync(1100), 31176, "PlayerTransformJobReq { jobId: 1100 }"),
        (c => c.SetMountAsync(12, KraeRiderType.Battle), 32743, "PlayerMountsSetCfgReq { tp: 2, mountId: 12 }"),
        (c => c.RideAsync(KraeRiderType.Battle, true), 32745, "PlayerRiderMountReq { tp: 3 }"),
        (c => c.RideAsync(KraeRiderType.Battle, false), 32745, "PlayerRiderMountReq { tp: 2 }"),
        (c => c.RideAsync(0, true), 32745, "PlayerRiderMountReq { tp: 1 }"),
        (c => c.RideAsync(KraeRiderType.System, false), 32745, "PlayerRiderMountReq { }"),
        (c => c.RemoveBuffAsync(77), 31332, "ClientRemoveBuffReq { buffGuid: 77 }"),
        (c => c.InteractAsync(7, 9, 1, 2, 3, 102), 32700,
            "NpcInteractionReq { npc_uid: 7, interaction_id: 9, pos: { x: 1, y: 2, z: 3 }, "
                + "timestamp: now, scene_config_id: 101, target_scene_entry: 102 }"),
        (c => c.TriggerTaskEventAsync(6, 1), 31214, "TriggerTaskEventReq { taskId: 6, goalCount: 1 }"),
        (c => c.AcceptTaskAsync(3, 2001), 31202, "TaskAcceptReq { id: 3, npcId: 2001 }"),
        (c => c.DeliverTaskAsync(3, 2001), 31205, "TaskDeliveryReq { req: [ { id: 3, npcId: 2001 } ] }"),
        (c => c.GiveUpTaskAsync(3), 31203, "TaskGiveUpReq { id: 3 }"),
        (c => c.BuyAsync(2100, 2, 8, 2001), 82332, "BuyCommodityReq { commodityId: 2100, count: 2, price: 8, npcId: 2001 }"),
        (c => c.TradeBuyAsync(Listing, 3, true), 32612,
            "TradeBuyItemsReq { spuId: P, totalQuantity: 3, price: 99, totalPrice: 297, itemId: 42, skuId: K }"),
        (c => c.TradeBuyAsync(Listing, 3, false), 32619,
            "TradeBuyNormalItemsReq { spuId: P, totalQuantity: 3, price: 99, totalPrice: 297, itemId: 42 }"),
        (c => c.TradeSellAsync(7, 50, 1, 2), 32613,
            "TradePutOnItemReq { item_Guid: 7, item_price: 50, currency_type: 1, quantity: 2 }"),
        (c => c.TradeDelistAsync(Listing), 32615, "TradePutOffItemReq { itemId: 42, spuId: P, skuId: K }"),
        (c => c.BidAsync(9, 500, true), 82001, "BiddingAuctionReq { auctionId: 9, price: 500, opType: 1 }"),
        (c => c.BidAsync(9, 500, false), 82001, "BiddingAuctionReq { auctionId: 9, price: 500, opType: 2 }"),
        (c => c.CreatePartyAsync(), 42000, "TeamCreateReq { teamType: 1 }"),
        (c => c.InviteToPartyAsync(8), 42004, "InviteIntoTeamReq { guid: 8 }"),
        (c => c.AnswerPartyInviteAsync(42, 7, true), 42006, "InviteeResp { teamId: 42, isAgree: true, inviteGuid: 7 }"),
        (c => c.LeavePartyAsync(), 42001, "LeaveTeamReq { }"),
        (c => c.PartyOperateAsync(TeamOperationType.TeamOperTypeChangeLeader, 8), 42007,
            "TeamOperateReq { oper: 2, targetGuid: 8 }"),
        (c => c.RefreshGuildAsync(), 32323, "SyncGuildDataOnceReq { }"),
        (c => c.ApplyToGuildAsync(7), 32223, "GuildEnterApplyReq { guildIds: [ 7 ] }"),
        (c => c.LeaveGuildAsync(), 32234, "GuildMemberLeaveReq { }"),
        (c => c.AnswerGuildInviteAsync(7, 99, true), 32239, "GuildInviteAckReq { guildID: 7, accept: true, token: 99 }"),
        (c => c.AnswerGuildInviteAsync(7, 99, false), 32239, "GuildInviteAckReq { guildID: 7, token: 99, reject: true }"),
        (c => c.InviteToGuildAsync(8), 32237, "GuildInviteReq { tarPlayerID: [ 8 ] }"),
        (c => c.CreateGuildAsync("Lamps", null), 32210, "GuildCreateReq { name: Lamps }"),
        (c => c.ClaimMailAsync(["a", "b"]), 31602, "ClaimMailReq { mail_uid: [ a, b ] }"),
    };

    [Theory, MemberData(nameof(Requests))]
    public async Task A_request_is_sent_and_its_result_comes_back(Words row)
    {
        // The row only names its case; the delegate, which is no plain data, is looked up in the
        // table by it.
        var (ask, id, message) = Requests[row];
        Answer answer = await ask(Client);

        AssertSent(id, message);
        // No reply is scripted here, so the 5 is the server's usual one. Any result but zero has
        // to make Ok false.
        Assert.Equal((5, false), (answer.Code, answer.Ok));
    }

    /// <summary>
    /// Each query has a reply type of its own, so Loose brings them to one signature that a single
    /// table can hold.
    /// </summary>
    public static readonly Rows<(Func<GameClient, Task<(Answer, IMessage?)>> Ask, uint Id, string Message)> Queries = new()
    {
        (c => Loose(c.TradeListingsAsync(5001, 2)), 32602,
            "SQueryProductByParamRequest { item_id: 5001, page_no: 2, page_size: 30, sort_filed: { item_price: Asc } }"),
        (c => Loose(c.TradeStockAsync([5001, 5002])), 32603,
            "QueryItemInventoryInfoByItemIdRequest { item_ids: [ 5001, 5002 ] }"),
        (c => Loose(c.TradePriceAsync(5001)), 32604, "FindItemPriceRequest { item_id: 5001 }"),
        (c => Loose(c.TradeMyListingsAsync()), 32607, "QueryPlayerBoothInfoRequest { }"),
        (c => Loose(c.AuctionsAsync(AuctionType.Guild, 0, 20)), 82000, "QueryAuctionReq { auctionType: 1, endIndex: 20 }"),
        (c => Loose(c.MyAuctionsAsync(AuctionType.Guild)), 82005, "QuerySelfAuctionReq { auctionType: 1 }"),
        (c => Loose(c.PartyCandidatesAsync()), 42017, "TeamInviteListReq { }"),
        (c => Loose(c.BrowseGuildsAsync(null)), 32211, "GuildRecommendListReq { count: 30 }"),
    };

    /// <summary>A query's result stands inside its reply, and is the caller's to read.</summary>
    [Theory, MemberData(nameof(Queries))]
    public async Task A_query_gives_the_whole_reply(Words row)
    {
        var (ask, id, message) = Queries[row];
        var (answer, reply) = await ask(Client);

        AssertSent(id, message);
        // The reply carries the same 5 that makes a plain request fail. A query still counts as
        // answered, and the caller has to look at the number himself.
        Assert.True(answer.Ok);
        // Writing the reply out again shows that nothing was dropped or changed on the way to the
        // caller.
        Assert.Equal("0805", Convert.ToHexString(reply.ToByteArray()));
    }

    /// <summary>
    /// A skill cast at target 0 leaves out both targetId and the targetsId list, instead of sending
    /// a list with a zero in it. EnterPortal shares id 32700 with InteractAsync and differs by its
    /// fixed interaction 8 and the absent target scene.
    /// </summary>
    public static readonly Rows<(Action<GameClient> Say, uint Id, string Message)> Orders = new()
    {
        (c => c.Walk(1, 2, 3, 90, true), 31082,
            "WalkReq { pos: { x: 1, y: 2, z: 3 }, dir: 90, bStop: true, face: 90, speedRate: 1 }"),
        (c => c.LockEnemy(77), 31029, "LockEnemyReq { enemyId: 77 }"),
        (c => c.CastSkill(1000001, 77, 1, 2, 3, 45), 31102,
            "CastSkillReq { skillId: 1000001, targetId: 77, targetPos: { x: 1, y: 2, z: 3 }, face: 45, targetsId: [ 77 ] }"),
        (c => c.CastSkill(1000001, 0, 1, 2, 3, 45), 31102,
            "CastSkillReq { skillId: 1000001, targetPos: { x: 1, y: 2, z: 3 }, face: 45 }"),
        (c => c.Revive(), 31013, "EntityReliveReq { }"),
        (c => c.EnterPortal(7, 1, 2, 3), 32700,
            "NpcInteractionReq { npc_uid: 7, interaction_id: 8, pos: { x: 1, y: 2, z: 3 }, "
                + "timestamp: now, scene_config_id: 101 }"),
        (c => c.FinishDialogue(3001, 7, 8, 9), 31208,
            "ClientNpcInteractReq { npcUid: 7, dialogID: 3001, areapointid: 8, sortId: 9 }"),
        (c => c.EnterArea(5), 31209, "ClientEnterAreaReq { areaId: 5 }"),
        (c => c.TrackTeleport(3), 30016, "TaskTrackTeleportReq { taskId: 3 }"),
        (c => c.SkipPlot(4), 32709, "ExitCutSceneStateReq { }"),
    };

    [Theory, MemberData(nameof(Orders))]
    public void What_needs_no_answer_is_only_sent(Words row)
    {
        var (say, id, message) = Orders[row];
        say(Client);

        AssertSent(id, message);
        // Skipping a plot sends two messages, and the row has room for one. The second is taken
        // here, which also fixes their order.
        if (id == 32709)
            AssertSent(84011, "PlotActingEndReq { plotId: 4 }");
    }

    /// <summary>
    /// Applied names guild 9 with 4, then guild 7 with 0 and again with 12. Applying to 7 therefore
    /// gives 12, as a zero entry doesn't end the search; applying to 8 gives 0, as no entry is
    /// about it. A result for the whole reply, 6, comes before the entries. When taking back, the
    /// guild is not compared, so the first refusal, 4, is the answer. For quests and guild
    /// invitations the inner result is left to the caller and the code stays 0.
    /// </summary>
    public static readonly Rows<(string What, Func<GameClient, Task<Answer>> Ask, IMessage Reply, int Code)> Refusals = new()
    {
        ("what is said of the quest itself", c => c.DeliverTaskAsync(3, 2001),
            new TaskDeliveryResp { Data = { new TaskDeliverySingleResp { Result = 6 } } }, 0),
        ("this guild's own refusal", c => c.ApplyToGuildAsync(7), Applied(0), 12),
        ("another guild's", c => c.ApplyToGuildAsync(8), Applied(0), 0),
        ("a refusal of everything", c => c.ApplyToGuildAsync(8), Applied(6), 6),
        ("a refusal to take back, whichever guild it names", c => c.ApplyToGuildsAsync([8], cancel: true, batch: false),
            Applied(0), 4),
        ("what is said of the invited player", c => c.InviteToGuildAsync(8),
            new GuildInviteResp { InviteResult = { new GuildInviteResp.Types.InviteResult { TargetPlayerId = 8, Result = 4 } } },
            0),
    };

    [Theory, MemberData(nameof(Refusals))]
    public async Task Only_an_application_is_refused_inside_the_reply(Words row)
    {
        var (_, ask, reply, code) = Refusals[row];
        // The reply goes out under the id of the request, which is how the client matches the two.
        Server.Reply = heard => (heard.Id, reply.ToByteArray());
        Assert.Equal(code, (await ask(Client)).Code);
    }

    /// <summary>
    /// Results are compared as text, so a null result reads as an empty string. Replies of an
    /// unexpected shape must not throw: no map at all means role 0 or no cards, a 7 in place of a
    /// mail list means no mail, and a Ret of 1 is not true. Role 8, asked for twice, stands once in
    /// the argument.
    /// </summary>
    public static readonly Rows<(string Service, Func<GameClient, Task<object?>> Ask, object? Reply, string Result,
        string Argument)> Services = new()
    {
        ("FriendService.apply", async c => await c.FriendOperationAsync("apply", 8), Ret(true, ""), "",
            "{Uid: 1001, Target: 8}"),
        ("FriendService.refuse", async c => await c.FriendOperationAsync("refuse", 8), Ret(false, "full"), "full",
            "{Uid: 1001, Applicant: 8}"),
        ("FriendService.remove", async c => await c.FriendOperationAsync("remove", 8), Ret(false), "refused",
            "{Uid: 1001, Target: 8}"),
        ("NameService.getUidByName", async c => await c.FindRoleAsync("Bo"), ScriptedServer.Map(("Uid", "8")), "8",
            "{Type: Area0, Name: Bo}"),
        ("NameService.getUidByName", async c => await c.FindRoleAsync("Bo"), null, "0", "{Type: Area0, Name: Bo}"),
        ("UserDataService.getAttributeBatchByVersion", async c => (await c.RoleCardsAsync([8, 9, 8])).Count, null, "0",
            "{UidFieldVersions: {8: {Base: 0, Name: 0, Level: 0, Online: 0}, 9: {Base: 0, Name: 0, Level: 0, Online: 0}}}"),
        ("MailService.getUserMailList", async c => (await c.MailAsync(1)).Count, 7, "0",
            "{Uid: 1001, MailType: 1, Start: 0, Limit: 150}"),
        ("MailService.deleteMail", async c => await c.DeleteMailAsync(["a", "b"]), Ret(true), "True",
            "{Uid: 1001, MailIds: [a, b]}"),
        ("MailService.deleteMail", async c => await c.DeleteMailAsync([]), Ret(1), "False", "{Uid: 1001, MailIds: []}"),
        ("MailService.setMailHaveRead", async c => { await c.MarkMailReadAsync("a"); return null; }, Ret(false), "",
            "[1001, a]"),
    };

    [Theory, MemberData(nameof(Services))]
    public async Task A_service_is_asked_and_its_reply_understood(Words row)
    {
        var (service, ask, reply, expected, argument) = Services[row];
        // The reply must be in place before the call, since the server looks it up by the
        // service's name.
        Server.Services[service] = reply;

        Assert.Equal(expected, $"{await ask(Client)}");
        var (called, asked) = Server.Calls.Last();
        // The argument is unpacked and written as text, so the order of its keys is compared as
        // well.
        Assert.Equal((service, argument), (called, Notation.Show(MiniPack.Deserialize(asked))));
    }

    [Fact]
    public async Task A_purchase_that_no_message_can_hold_is_not_sent()
    {
        // The unit price of 2e9 still fits a signed 32-bit number, but two of them make 4e9,
        // beyond 2,147,483,647. The sum must fail rather than wrap round to a wrong price.
        await Assert.ThrowsAsync<OverflowException>(() =>
            Client.TradeBuyAsync(new CCommodityInfo { ItemId = "42", ItemPrice = 2e9 }, 2, false));
        // Assert.Throws without await holds only if the call itself throws, before it hands out a
        // task.
        Assert.Throws<FormatException>(() => { _ = Client.TradeBuyAsync(new CCommodityInfo { ItemId = "4x" }, 1, false); });
        // This serves as a marker: had either purchase gone out, AssertSent would take that
        // message first and fail.
        Client.Revive();
        AssertSent(31013, "EntityReliveReq { }");
    }

    /// <summary>
    /// In protobuf 08 is the tag of field 1 as a varint, so 0805 gives 5. An empty reply, or one
    /// with only another field, gives 0, which fits a format that omits zeros. Other fields ahead
    /// of the result are passed over, as in the row that ends in 0807 and gives 7. Numbers wider
    /// than 32 bits are cut to their low half.
    /// </summary>
    [Theory]
    [InlineData("0805", 5)]
    [InlineData("", 0)]
    [InlineData("1005", 0)]
    [InlineData("0A01780D0000803F10090807", 7)]
    [InlineData("08FFFFFFFFFFFFFFFFFF01", -1)]
    [InlineData("088580808010", 5)]
    public void The_first_number_of_a_reply_is_its_result(string hex, int code) =>
        Assert.Equal(code, GameClient.ResultField(Convert.FromHexString(hex)));

    [Theory]
    [InlineData(1234, 1234)]
    [InlineData(0, -1)]
    public async Task A_refusal_names_its_request_and_its_reasons(int code, int expected)
    {
        // A refusal without a code must not look like success, so 0 is turned into -1. The
        // parameters come in two groups and are flattened in order to a, b, c.
        var refusal = new APIErrorMsg
        {
            ErrorCode = code, OriginMsgId = RemoveBuff,
            ErrorParams = { new ErrorParam { ParamValue = { "a", "b" } }, new ErrorParam { ParamValue = { "c" } } }
        };
        Server.Reply = _ =>
        {
            // Another request's refusal, and one that nobody can read, are no answer to this one.
            Server.Push(99999, new APIErrorMsg { ErrorCode = 1, OriginMsgId = 31333 }.ToByteArray());
            // A tag with no value after it is cut short, so parsing fails; the client has to go on
            // reading afterwards.
            Server.Push(99999, 0x08);
            return (99999, refusal.ToByteArray());
        };

        Answer answer = await Client.RemoveBuffAsync(1);

        Assert.Equal((expected, null, "a b c"), (answer.Code, answer.Body, string.Join(' ', answer.ErrorParams)));
        // All three refusals also reach the news, including the one that answered the request.
        Assert.Equal(["game 99999", "game 99999", "game 99999"], _world.News(3));
    }

    [Fact]
    public async Task Requests_leave_at_once_and_have_their_answers_in_their_order()
    {
        // A null reply means silence, so the test alone decides when and in what order answers
        // come.
        Server.Reply = _ => null;
        Task<Answer>[] asked = [.. Enumerable.Range(0, 3).Select(_ => Client.RemoveBuffAsync(1))];
        Task<Answer> mount = Client.SetMountAsync(1, KraeRiderType.System);
        // All four are taken before anything is answered, which proves that no request waits for
        // the one before it, even of the same kind.
        Assert.Equal([RemoveBuff, RemoveBuff, RemoveBuff, 32743u],
            [Server.Take().Id, Server.Take().Id, Server.Take().Id, Server.Take().Id]);

        // Answers under one id go to the longest waiting request. The refusal in the middle has
        // another id, but names RemoveBuff and so uses up the second place; otherwise the 3 would
        // land on the second request.
        Server.Push(RemoveBuff, 0x08, 1);
        Server.Push(99999, new APIErrorMsg { ErrorCode = 2, OriginMsgId = RemoveBuff }.ToByteArray());
        Server.Push(RemoveBuff, 0x08, 3);
        Assert.Equal([1, 2, 3], (await Task.WhenAll(asked)).Select(answer => answer.Code));
        // An empty body counts as result 0, and so as success. It comes last although other
        // answers came before it, as another kind has its own line of waiting requests.
        Server.Push(32743);
        Assert.True((await mount).Ok);
    }

    [Fact]
    public async Task Silence_is_told_and_a_late_answer_is_only_news()
    {
        using GameClient client = await Server.EnterImpatientAsync(TimeSpan.FromSeconds(3));
        // Nothing answers, so the client's own patience of three seconds has to end the wait.
        Server.Reply = _ => null;
        Assert.Equal("the server did not answer in time",
            (await Assert.ThrowsAsync<TimeoutException>(() => client.RemoveBuffAsync(1))).Message);

        Server.Push(RemoveBuff);
        // Waiting for the late answer to show up as news makes sure that it has been dealt with
        // before the next request is sent. Without this the two could cross.
        Assert.True(SpinWait.SpinUntil(() => client.Inbox.TryDequeue(out _), ScriptedServer.Limit));

        // Whoever waited in vain takes nobody's answer.
        Server.Reply = heard => (heard.Id, [0x08, 5]);
        Assert.Equal(5, (await client.RemoveBuffAsync(1)).Code);
    }

    /// <summary>It may still be carried out: two would be paid, and the second would take the answer of the first.</summary>
    [Fact]
    public async Task Beside_an_order_without_an_answer_no_other_of_its_kind_goes_out()
    {
        using GameClient client = await Server.EnterImpatientAsync(TimeSpan.FromSeconds(3));
        // Only RemoveBuff is answered, with an empty success; the bid stays open beyond its
        // timeout.
        Server.Reply = heard => heard.Id == RemoveBuff ? (heard.Id, []) : null;
        Assert.Equal("the server did not answer in time",
            (await Assert.ThrowsAsync<TimeoutException>(() => client.BidAsync(9, 500, false))).Message);
        Assert.Equal("The last order has not been answered yet.",
            (await Assert.ThrowsAsync<InvalidOperationException>(() => client.BidAsync(9, 600, false))).Message);
        // The block holds for the unanswered kind alone, so another request still gets through.
        Assert.True((await client.RemoveBuffAsync(1)).Ok);
        uint bid = Server.Take().Id;
        // The message right after the first bid is RemoveBuff, so the second bid was turned down
        // before anything was sent.
        Assert.Equal(RemoveBuff, Server.Take().Id);

        Server.Reply = heard => (heard.Id, [0x08, 5]);
        // The late answer to the first bid has an empty body, result 0, while a new bid would be
        // answered with 5. The two can thus be told apart below.
        Server.Push(bid);
        // The push returns before the client has necessarily read the answer, so the bid is tried
        // until the block is lifted. A refused try sends nothing and can be repeated.
        Answer? next = null;
        while (next is null)
        {
            try
            {
                next = await client.BidAsync(9, 600, false);
            }
            catch (InvalidOperationException)
            {
                // The answer is still on its way.
            }
        }
        // A 0 here would mean that the new bid had taken the answer of the old one.
        Assert.Equal(5, next.Value.Code);
    }

    /// <summary>The player has read long ago that nobody answered, and the log is for what nobody has read.</summary>
    [Fact]
    public async Task An_order_that_fails_late_alarms_nobody()
    {
        // Unobserved exceptions are reported from the finalizer thread, hence a queue that can be
        // filled from there.
        var alarms = new ConcurrentQueue<string>();
        void Hear(object? sender, UnobservedTaskExceptionEventArgs failure) => alarms.Enqueue($"{failure.Exception}");
        // The client and its tasks live in a function of their own, so that no local of the test
        // keeps them alive when the garbage is collected.
        async Task OrderInVainAsync()
        {
            using GameClient client = await Server.EnterImpatientAsync(TimeSpan.FromSeconds(0.2));
            Server.Reply = heard => heard.Id == RemoveBuff ? (heard.Id, []) : null;
            await Assert.ThrowsAsync<TimeoutException>(() => client.BidAsync(9, 500, false));
            // The short patience was only for the bid; the next request needs time to be answered.
            client.Patience = ScriptedServer.Limit;
            await client.RemoveBuffAsync(1);
            // The bid is still waiting for its answer when the inbox fails, though its caller has
            // already had the timeout. Its task may therefore fail with nobody left to observe it.
            client.Inbox.Fail(new IOException("the line is gone"));
        }
        TaskScheduler.UnobservedTaskException += Hear;
        await OrderInVainAsync();
        // Alarms come when nothing holds the order any more.
        for (int sweep = 0; sweep < 50; sweep++)
        {
            // The runtime raises the event when a failed task's exception is finalized unseen, so
            // a collection alone is not enough and the finalizers must run too.
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        // The event is static and outlives the test, so the handler has to be taken off again.
        TaskScheduler.UnobservedTaskException -= Hear;
        // Other tests in the process may leave failures of their own, so only this one's message
        // is looked for.
        Assert.DoesNotContain(alarms, alarm => alarm.Contains("the line is gone"));
    }

    /// <summary>
    /// Takes one message from the server and compares it as text. The word before the first space
    /// names the type: for "ItemUseReq { itemGuid: 7 }" the bytes are parsed as Proxa.ItemUseReq. A
    /// misspelt name throws instead of passing.
    /// </summary>
    private void AssertSent(uint id, string message)
    {
        ScriptedServer.Heard heard = Server.Take();
        Assert.Equal((null, id), (heard.Method, heard.Id));
        string name = message[..message.IndexOf(' ', StringComparison.Ordinal)];
        var sent = (IMessage)Activator.CreateInstance(typeof(ItemUseReq).Assembly.GetType($"Proxa.{name}", throwOnError: true)!)!;
        sent.MergeFrom(heard.Body);
        // Protobuf's JSON puts 64-bit numbers in quotes and 32-bit ones not. All quotes are
        // removed, so a number and a string of the same digits look alike in the expected texts.
        string text = new JsonFormatter(JsonFormatter.Settings.Default.WithPreserveProtoFieldNames(true)
            .WithFormatEnumsAsIntegers(true)).Format(sent);
        Assert.Equal(message, $"{name} {Moment().Replace(text.Replace("\"", ""), "timestamp: now")}");
    }

    /// <summary>
    /// Guild 7 stands here twice, first without a refusal and then with one, and guild 9 comes
    /// before both; the rows of Refusals depend on this order.
    /// </summary>
    private static GuildEnterApplyResp Applied(int result) => new()
    {
        Result = result,
        ApplyResult =
        {
            new GuildEnterApplyResp.Types.ApplyResult { GuildId = 9, Result = 4 },
            new GuildEnterApplyResp.Types.ApplyResult { GuildId = 7 },
            new GuildEnterApplyResp.Types.ApplyResult { GuildId = 7, Result = 12 },
        },
    };

    private static Dictionary<string, object?> Ret(params object[] parts) => ScriptedServer.Map(("Ret", parts));

    /// <summary>
    /// Task is invariant, so a task of one reply type can't be passed off as a task of IMessage.
    /// Awaiting it lets the tuple inside be converted.
    /// </summary>
    private static async Task<(Answer, IMessage?)> Loose<T>(Task<(Answer Answer, T? Reply)> query) where T : class, IMessage =>
        await query;

    /// <summary>
    /// Thirteen digits are the present time in milliseconds since 1970. A time sent in seconds has
    /// ten, stays in the text and fails the comparison.
    /// </summary>
    [GeneratedRegex(@"timestamp: \d{13}\b")]
    private static partial Regex Moment();
}
