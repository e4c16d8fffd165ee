using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Grant;
using static OrrinKRAE.Mobile.Tests.Life;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// Buttons that are tapped after others: what was chosen, written, counted, granted or refused before has no part in what they
/// say.
/// </summary>
public sealed partial class ButtonTests
{
    private const string Chat = "UI_Sys_ChatPanel", Song = "UI_Sys_Season_EvePlayPanel";

    /// <summary>Whatever is wished is refused.</summary>
    private const string Refused = ", refused";

    /// <summary>It may be wished, but those whom it is about say no.</summary>
    private const string Declined = ", declined";

    /// <summary>Two have whispered with the player, Cleo as the last one. Dora and Ben have greeted everybody.</summary>
    private const string Whispered = ", whispered to";

    /// <summary>On the mount for battles.</summary>
    private const string Charging = ", charging";

    /// <summary>Meanwhile Cleo has invited, too.</summary>
    private const string OfCleo = ", and Cleo's";

    /// <summary>Among taps: what was asked for until here has its answer.</summary>
    private const string Answered = "...";

    public static TheoryData<string, string, uint, IMessage?> LaterButtons => new()
    {
        { Chat + Whispered, "Whisper > Nearby > Chat_TInputField > 'Soup!' > Send", MessageId.ChatSend,
            Line(2, "4_101001", "Soup!") },
        { Chat + Whispered, "Whisper > Guild > Chat_TInputField > 'Soup!' > Send", MessageId.ChatSend,
            Line(2, $"2_{Gulls}", "Soup!") },
        { Chat + Whispered, "Guild > Whisper > Chat_TInputField > 'Soup?' > Send", MessageId.ChatSend,
            Line(1, $"{Cleo}", "Soup?") },
        { Chat + Whispered, "Whisper > Emil > Chat_TInputField > 'Soup?' > Send", MessageId.ChatSend,
            Line(1, $"{Emil}", "Soup?") },
        { Chat, "Guild > Chat_TInputField > 'Soup!' > Send > ... > Nearby > Chat_TInputField > 'Tea!' > Send_Btn",
            MessageId.ChatSend, Line(2, "4_101001", "Tea!") },
        { Chat, "Nearby > Chat_TInputField > 'Soup!' > Send > ... > 'Tea!' > Send_Btn > Guild > Send_Btn", MessageId.ChatSend,
            Line(2, $"2_{Gulls}", "Tea!") },
        { Chat, "Guild > Chat_TInputField > '  ' > Send", 0, null },
        { Chat + Alone, "Nearby > Chat_TInputField > 'Soup!' > Send", MessageId.ChatSend, Line(2, "4_101001", "Soup!") },
        { Friends + Whispered, "Write something nice > 'Soup?' > Send", MessageId.ChatSend, Line(1, $"{Cleo}", "Soup?") },
        { Friends + Whispered, "1003? > Friends > Row_Btn > Write something nice > 'Soup?' > Send", MessageId.ChatSend,
            Line(1, $"{Emil}", "Soup?") },
        { Chat + Whispered, "Whisper > Chat_TInputField > 'Soup?' > Send > ... > 'Tea?' > Send", MessageId.ChatSend,
            Line(1, $"{Cleo}", "Tea?") },
        { Chat + Whispered, "Whisper > Nearby > Avatar_Btn #2 > Chat_TInputField > 'Soup?' > Send", MessageId.ChatSend,
            Line(1, $"{Dora}", "Soup?") },
        { Friends, "Friends > Avatar_Btn > Cancel", 0, null },

        { GuildInvitation + OfCleo, "Confirm", MessageId.AnswerGuildInvite,
            new GuildInviteAckReq { GuildID = Gulls, Token = 3, Accept = true } },

        { Guild + Alone, "Terns > Apply > ... > Gulls > Apply", MessageId.ApplyToGuild,
            new GuildEnterApplyReq { GuildIds = { Gulls } } },
        { Guild + Alone + Refused, "Terns > Apply > ... > Apply", MessageId.ApplyToGuild,
            new GuildEnterApplyReq { GuildIds = { Terns } } },
        { Guild + Alone, "Terns > SearchTip_TInputField > 'Gull' > Search_Btn > no Terns? > Apply", MessageId.ApplyToGuild,
            new GuildEnterApplyReq { GuildIds = { Gulls } } },
        { Guild, "Guild Member > Invite > 'Cleo' > Confirm > ... > Invite > 'Cleo' > Confirm", MessageId.InviteToGuild,
            new GuildInviteReq { TarPlayerID = { Cleo } } },

        { Quests, "[Favour] A Garden With Feet > Accept > ... > [Favour] The Man in the Tent > Hand in", MessageId.DeliverTask,
            HandedIn(103, to: 0) },
        { Main, "[Favour]  A Garden With Feet > [Favour] A Garden With Feet > Accept", MessageId.AcceptTask,
            new TaskAcceptReq { Id = 101 } },
        { Quests + Refused, "[Favour] A Garden With Feet > Accept > ... > Accept", MessageId.AcceptTask,
            new TaskAcceptReq { Id = 101 } },
        { Quests, "[Favour] Soup for the Lamplighter > [Favour] Soup Waits for Nobody > Give up", MessageId.GiveUpTask,
            new TaskGiveUpReq { Id = 106 } },
        { Quests, "[Favour] Soup for the Lamplighter > [Favour] Soup Waits for Nobody > Check", MessageId.FollowTask,
            new TaskFollowReq { Id = 106, Follow = true } },
        { "a quest's letter" + Refused, "I've read it > ... > I've read it", MessageId.TriggerTaskEvent,
            new TriggerTaskEventReq { TaskId = 12, GoalCount = 1 } },
        { "a song" + Refused, "Normal_ClickEvent > Note_ClickEvent > Play > ... > Play", MessageId.Activity,
            new CommonActivityReq { ActivityId = 117,
                SeasonEvePlayChapter = new SeasonEvePlayChapterReq { ChapterId = 2, NoteIds = { Tune, { 7, 4 } } } } },

        { Job + Novice, "Lampwright > Change job > Warden > Change job", 0, null },
        { Job + Refused, "Change job > Change job > ... > Change job", 0, null },
        { Stats, "Stats > Plus > Plus > Confirm > ... > Plus > Confirm", MessageId.AllocateStats,
            new AllocateAttrPointReq { PlanIndex = 2, Points = { [6] = 2 } } },
        { Stats, "Stats > Plus > Plus > Cancel > Plus > Confirm", MessageId.AllocateStats,
            new AllocateAttrPointReq { PlanIndex = 2, Points = { [6] = 2 } } },
        { Stats, "Stats > Plus > Plus #2 > Plus #2 > Minus #2 > Confirm", MessageId.AllocateStats,
            new AllocateAttrPointReq { PlanIndex = 2, Points = { [6] = 2, [2] = 2 } } },
        { Stats, "Stats > Plus > Close_Btn > Close_Btn > Stats > Plus > Confirm", MessageId.AllocateStats,
            new AllocateAttrPointReq { PlanIndex = 2, Points = { [6] = 2 } } },
        { Stats + Refused, "Stats > Plus > Confirm > ... > Plus > Confirm", MessageId.AllocateStats,
            new AllocateAttrPointReq { PlanIndex = 2, Points = { [6] = 3 } } },
        { Skills, "Settings > Whack > Pebble Toss > Slot3", MessageId.LoadSkill,
            new SkillLoadReq { OpType = SkillLoadOperation.SkillLoadOpLoad, IsManual = true, SocketNum = 2,
                Info = Skill(PebbleToss) } },
        { Skills, "Settings > Pebble Toss > Slot2", MessageId.LoadSkill,
            new SkillLoadReq { OpType = SkillLoadOperation.SkillLoadOpReplace, IsManual = true, SocketNum = 1,
                Info = Skill(PebbleToss), ReplaceInfo = Skill(DeepBreath) } },
        { Skills, "Settings > Whack > Slot3 > ... > Slot2", 0, null },
        { Skills, "Settings > Whack > Whack > Slot3", 0, null },
        { Skills, "sign_plus > sign_plus > sign_minus > Confirm", MessageId.SkillPlan,
            new SkillGrowthSkillPlanUpdateReq { Plan = 1, LevelUpList = { [StoutHeart] = Skill(StoutHeart) } } },
        { Skills, "sign_plus > Settings > Settings > Skills > sign_plus > Confirm", MessageId.SkillPlan,
            new SkillGrowthSkillPlanUpdateReq { Plan = 1, LevelUpList = { [StoutHeart] = Skill(StoutHeart) } } },
        { Skills + Refused, "sign_plus > Confirm > ... > Confirm", MessageId.SkillPlan,
            new SkillGrowthSkillPlanUpdateReq { Plan = 1, LevelUpList = { [StoutHeart] = Skill(StoutHeart) } } },

        { Bag, "7 > Use in Bulk > Plus > Use > ... > 5 > Use in Bulk > Use", MessageId.UseItem,
            new ItemUseReq { ItemGuid = 11, ItemCount = 1 } },
        { Bag, "7 > Dismantle > Plus > Use in Bulk > Use", MessageId.UseItem, new ItemUseReq { ItemGuid = 12, ItemCount = 1 } },
        { Bag, "ItemSelect_DragBtn #1 > Remove > ... > ItemSelect_DragBtn #2 > Remove", MessageId.EquipItem,
            Worn(32, EquipItemOprType.EquipOprTypeUnEquip) },
        { Bag, "Equip > Organize > ... > Tab0 > Organize", MessageId.ArrangePack,
            new ArrangeItemReq { PackType = PackType.Item } },
        { Bag, "ItemSelect_DragBtn #1 > Remove > ... > Equip > ItemSelect_DragBtn #4 > Equip", MessageId.EquipItem,
            Worn(22, EquipItemOprType.EquipOprTypeEquip) },
        { Bag + Refused, "5 > Use > ... > Use", MessageId.UseItem, new ItemUseReq { ItemGuid = 11, ItemCount = 1 } },
        { Bag, "Equip > Organize > ... > Organize", 0, null },
        { Boots + Refused, "Equip > ... > Equip", MessageId.EquipItem, Worn(22, EquipItemOprType.EquipOprTypeEquip) },

        { "a merchant", "Shop > Harbour Blade > Max > Driftwood Sword > Buy", MessageId.BuyCommodity,
            new BuyCommodityReq { CommodityId = 1100, Count = 1, Price = 30, NpcId = Merchant } },
        { "a merchant" + Poor, "Shop > Harbour Blade > Max > Buy", MessageId.BuyCommodity,
            new BuyCommodityReq { CommodityId = 1104, Count = 1, Price = 320, NpcId = Merchant } },
        { "a merchant", "Shop > Harbour Blade > Clothes > Pier Boots > Buy", MessageId.BuyCommodity,
            new BuyCommodityReq { CommodityId = 1202, Count = 1, Price = 55, NpcId = Merchant } },
        { "a merchant", "Shop > Harbour Blade > Max > Clothes > Buy", MessageId.BuyCommodity,
            new BuyCommodityReq { CommodityId = 1200, Count = 1, Price = 60, NpcId = Merchant } },
        { "a merchant" + Refused, "Shop > Harbour Blade > Buy > ... > Buy", MessageId.BuyCommodity,
            new BuyCommodityReq { CommodityId = 1104, Count = 1, Price = 320, NpcId = Merchant } },
        { Trade, "Materials > Moss Tuft > Buy_Btn > '2' > Confirm > ... > Buy_Btn #1 > Confirm", MessageId.TradeBuyGoods,
            new TradeBuyNormalItemsReq { ItemId = Moss, SpuId = "81", TotalQuantity = 1, Price = 30, TotalPrice = 30 } },
        { Trade, "Materials > Moss Tuft > 1/2? > Right_Btn > 2/2? > Buy_Btn > Confirm", MessageId.TradeBuyGoods,
            new TradeBuyNormalItemsReq { ItemId = Moss, SpuId = "84", TotalQuantity = 1, Price = 40, TotalPrice = 40 } },
        { Trade, "Materials > Moss Tuft > 1/2? > Right_Btn > 2/2? > Return_Btn > Moss Tuft > Buy_Btn > Confirm",
            MessageId.TradeBuyGoods,
            new TradeBuyNormalItemsReq { ItemId = Moss, SpuId = "82", TotalQuantity = 1, Price = 40, TotalPrice = 40 } },
        { Trade, "Materials > Item name > 'Moss' > Confirm > Gear > Harbour Blade > Buy_Btn > Confirm", MessageId.TradeBuyOffer,
            new TradeBuyItemsReq
                { ItemId = Blade, SpuId = "82", SkuId = "92", TotalQuantity = 1, Price = 40, TotalPrice = 40 } },
        { Trade, "Sell > 7 > Price per? > '25' > Confirm > '2' > Confirm > ... > 5 > Price per? > Confirm > Confirm",
            MessageId.TradeSell, ForSale(11, count: 5, price: 20) },
        { Trade + Refused, "Sell > Moss Tuft > Confirm > ... > Moss Tuft > Confirm", MessageId.TradeDelist,
            new TradePutOffItemReq { ItemId = Moss, SpuId = "82", SkuId = "92" } },
        { Auctions, "World Auction > Bid > '250' > Confirm > ... > Bid > Confirm", MessageId.Bid,
            new BiddingAuctionReq { AuctionId = 25, Price = 210, OpType = BiddingType.Manual } },
        { Auctions, "World Auction > Bid? > Event Auction > Bid > Confirm", MessageId.Bid,
            new BiddingAuctionReq { AuctionId = 35, Price = 210, OpType = BiddingType.Manual } },
        { Auctions, "World Auction > 1/2? > Right_Btn > 2/2? > Bid > Confirm", MessageId.Bid,
            new BiddingAuctionReq { AuctionId = 125, Price = 210, OpType = BiddingType.Manual } },
        { Auctions, "World Auction > 1/2? > Right_Btn > 2/2? > Event Auction > Bid > Confirm", MessageId.Bid,
            new BiddingAuctionReq { AuctionId = 35, Price = 210, OpType = BiddingType.Manual } },
        { Auctions, "World Auction > Mine_Tog > 300? > Bid > Confirm", MessageId.Bid,
            new BiddingAuctionReq { AuctionId = 26, Price = 315, OpType = BiddingType.Manual } },
        { Raffle, "Auto Buy > Auto Buy > Draw 10 Times", 0, null },
        { Raffle + Refused, "Auto Buy > Draw 10 Times > ... > Draw 10 Times", MessageId.Lottery,
            new LotteryReq { PoolId = 201, Type = ELotteryPoolType.GachaCountMid } },
        { Song + Poor, "75%? > Claim", 0, null },
        { Mail, "Mail > Parcel > Claim > ... > Basket > Claim", MessageId.ClaimMail,
            new ClaimMailReq { MailUid = { "full too" } } },
        { Mail + Refused, "Mail > Parcel > Claim > ... > Claim", MessageId.ClaimMail, new ClaimMailReq { MailUid = { "full" } } },

        { Mounts + Poor, "Mount_Btn #3 > Use Mount", MessageId.SetMount,
            new PlayerMountsSetCfgReq { Tp = KraeRiderType.Battle, MountId = Cloudram + 1 } },
        { Mounts + Poor, "Mount_Btn #3 > Close_Btn", 0, null },
        { Mounts, "Mount_Btn #2 > Mount", MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OnBattle } },
        { Mounts + Refused, "Mount > ... > Mount", MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OnSystem } },
        { Main + Charging, "MountJob", MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OffBattle } },
        { Main + Charging + Riding, "MountJob", MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OffSystem } },
        { Main + Refused, "BuffSelect_DragBtn > Delete_Btn > ... > Delete_Btn", MessageId.RemoveBuff,
            new ClientRemoveBuffReq { BuffGuid = 7 } },

        { Plain + Main, "Ben: Hello! > 'Soup!' > Send > ... > Map #1 > 'Tea!' > Send", MessageId.ChatSend,
            Line(2, $"2_{Gulls}", "Tea!") },
        { Plain + Main, "Ben: Hello! > Map #1 > 'Soup!' > Send", MessageId.ChatSend, Line(2, $"2_{Gulls}", "Soup!") },
        { Plain + Main, "Ben: Hello! > Map #1 > Guild #1 > 'Soup!' > Send", MessageId.ChatSend, Line(2, "4_101001", "Soup!") },
        { Plain + Friends, "Chat #2 > Chat #1 > 'Soup?' > Send", MessageId.ChatSend, Line(1, $"{Ben}", "Soup?") },
        { Plain + Bag, "Honeyclover Tea > Apple Slice > Use", MessageId.UseItem,
            new ItemUseReq { ItemGuid = 11, ItemCount = 1 } },
        { Plain + Bag, "Equipment > Pier Boots > Driftwood Sword > Equip", MessageId.EquipItem,
            Worn(21, EquipItemOprType.EquipOprTypeEquip, EquipGridType.MainHand) },
        { Plain + Skills, "+ > Undo > + > Learn", MessageId.SkillPlan,
            new SkillGrowthSkillPlanUpdateReq { Plan = 1, LevelUpList = { [StoutHeart] = Skill(StoutHeart) } } },
        { Plain + Skills, "Pebble Toss #2 > Whack #2 > 1", MessageId.LoadSkill,
            new SkillLoadReq { OpType = SkillLoadOperation.SkillLoadOpUnload, IsManual = true, Info = Skill(Whack, 2) } },
        { Plain + Guild + Alone, "Guild name > 'Gull' > Search > no Terns? > Apply", MessageId.ApplyToGuild,
            new GuildEnterApplyReq { GuildIds = { Gulls } } },
        { Plain + Trade, "Materials > Moss Tuft > x3? > Gear > Harbour Blade > x3? > Buy > Yes",
            MessageId.TradeBuyOffer, new TradeBuyItemsReq
            { ItemId = Blade, SpuId = "82", SkuId = "92", TotalQuantity = 1, Price = 40, TotalPrice = 40 } },
        { Plain + Trade, "Sell > Honeyclover Tea > Apple Slice > Sell... > Price per? > '25' > OK > '2' > OK",
            MessageId.TradeSell, ForSale(11, count: 2, price: 25) },
        { Plain + Stats, "Shoes > Main hand > Take off", MessageId.EquipItem,
            Worn(31, EquipItemOprType.EquipOprTypeUnEquip, EquipGridType.MainHand) },
        { Plain + Stats, "Stats > + > + > - > Apply", MessageId.AllocateStats,
            new AllocateAttrPointReq { PlanIndex = 2, Points = { [6] = 2 } } },
        { Plain + Quests, "Soup for the Lamplighter > Soup Waits for Nobody > Give up > Yes", MessageId.GiveUpTask,
            new TaskGiveUpReq { Id = 106 } },
        { Plain + "a merchant", "Shop > Clothes > Pier Boots > Buy #3 > '3' > OK", MessageId.BuyCommodity,
            new BuyCommodityReq { CommodityId = 1202, Count = 3, Price = 55, NpcId = Merchant } },
        { Plain + "a merchant" + Poor, "Shop > Harbour Blade > Buy > '3' > OK", MessageId.BuyCommodity,
            new BuyCommodityReq { CommodityId = 1104, Count = 1, Price = 320, NpcId = Merchant } },
        { Plain + Auctions, "Guild > Bid > '250' > OK", MessageId.Bid,
            new BiddingAuctionReq { AuctionId = 15, Price = 250, OpType = BiddingType.Manual } },
        { Plain + Auctions, "Mine > 300? > World > 200? > Bid > '250' > OK", MessageId.Bid,
            new BiddingAuctionReq { AuctionId = 25, Price = 250, OpType = BiddingType.Manual } },
        { Plain + Mail, "Basket > Parcel > Claim > ... > Basket > Claim", MessageId.ClaimMail,
            new ClaimMailReq { MailUid = { "full too" } } },
    };

    /// <inheritdoc cref="Saying"/>
    public sealed class SayingLater(ScriptedWorld world) : IClassFixture<ScriptedWorld>
    {
        [Theory]
        [MemberData(nameof(LaterButtons), MemberType = typeof(ButtonTests))]
        public Task What_was_before_has_no_part_in_it(string where, string taps, uint id, IMessage? said) =>
            new ButtonTests(world).HearAsync(where, taps, said is null ? null : $"{id} {said}", id, said);
    }

    /// <summary>What was asked for last is answered by now, whichever way it went.</summary>
    private void AwaitAnswer(Desk desk)
    {
        desk.Until(() =>
        {
            Listen(0, null);
            return _heard.Count > 0;
        }, "The server hears nothing.");
        AwaitAll(desk);
        Listen(0, null);
        _heard.Clear();
    }

    /// <summary>Answers come one after the other.</summary>
    private void AwaitAll(Desk desk)
    {
        desk.Await(Task.WhenAll(_world.Client.FriendsAsync(), _world.Client.AuctionsAsync(AuctionType.World, 1, 1)));
        desk.Frame();
    }

    [Fact]
    public async Task Whoever_has_left_a_party_can_leave_the_next_one()
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        SocialState social = Open(desk, data, Main).World.Social;
        var next = social.Party;
        Tap(desk, "Party > Leave_Btn > ...", last: _ => { });
        social.Party = null;
        desk.Frame();
        social.Party = next;
        desk.Frame();
        Assert.DoesNotContain("Create Party", desk.Texts, StringComparison.Ordinal);
        Tap(desk, "Leave_Btn", last: what => desk.Touch(what));
        desk.Until(() =>
        {
            Listen(MessageId.LeaveParty, new LeaveTeamReq());
            return _heard.Count == 1;
        }, "He stays for ever.");
    }
}
