using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Grant;
using static OrrinKRAE.Mobile.Tests.Life;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// Buttons that can't be undone, or without which one is stuck. A finger taps where their words stand, and the server hears what
/// they say and nothing else: not before the last tap, and once, although every tap is a double one. Where there are several
/// of a kind, the last or a named one is meant, never the first.
/// </summary>
public sealed partial class ButtonTests : IClassFixture<ScriptedWorld>
{
    private const int Merchant = 2003, Granny = 2004, Sapling = 200032;

    /// <summary>How it stands with the player, or with what he looks at.</summary>
    private const string Alone = ", alone", Poor = ", with little", Led = ", led by Ben", Young = ", young",
        Novice = ", a novice", Riding = ", riding", JustNow = ", just now", Plain = "plain ";
    private const string Party = "UI_Sys_TeamPanel", Guild = "UI_Sys_GuildPanel", Quests = "UI_Sys_TaskPanel",
        Trade = "UI_Sys_TradePanel", Auctions = "UI_Sys_AuctionPanel", Raffle = "UI_Sys_LotteryPanel", Mail = "UI_Sys_MailPanel",
        Job = "UI_Sys_ChangeJobPanel", Stats = "UI_Sys_RolePanel", Skills = "UI_Sys_SkillPanel", Bag = "UI_Sys_BagPanel",
        Mounts = "UI_Sys_WardrobePanel", Friends = "UI_Sys_FriendPanel", Strangers = "UI_Sys_Friend_AddFriendPanel",
        Main = "the main screen", PartyInvitation = "a party's invitation", GuildInvitation = "a guild's invitation",
        Menu = "UI_Sys_MainFunctionMenuPanel", Prize = "a prize", Boots = "boots", WornBoots = "boots on the feet";

    /// <summary>The tune of a stone, note by note. Its last one comes twice.</summary>
    private const string Played = PlayedOnce + " > Pic_PlayPerformBg #1", PlayedOnce =
        "Pic_PlayPerformBg #1 > Pic_PlayPerformBg #3 > Pic_PlayPerformBg #5 > Pic_PlayPerformBg #3 > "
        + "Pic_PlayPerformBg #4 > Pic_PlayPerformBg #2 > Pic_PlayPerformBg #1";

    private static readonly Task<GameDataStore> Content = Desk.OwnAsync();

    private readonly ScriptedWorld _world;
    private readonly List<string> _heard = [];

    public ButtonTests(ScriptedWorld world)
    {
        _world = world;
        world.Server.Speaks.Set();
        world.Server.Reply = heard => (heard.Id, Answer(heard)?.ToByteArray() ?? []);
        foreach (var (service, reply) in Services)
            world.Server.Services[service] = reply;
        // What the last test has asked for is nothing that this one says.
        Listen(0, null);
        _heard.Clear();
    }

    /// <summary>Where, what is tapped, and what the server must hear: nothing while one is only warned.</summary>
    public static readonly TheoryData<string, string, uint, IMessage?> Buttons = new()
    {
        { "a fall", "Revive", MessageId.Revive, new EntityReliveReq() },
        { "a fall" + JustNow, "Revive", 0, null },


        { Guild + Alone, "Create Guild > 2 to 7 letters > 'Terns' > Create Guild > Confirm", MessageId.CreateGuild,
            new GuildCreateReq { Name = "Terns", Announce = GuildBook.NoticeDefault } },
        { Guild + Alone, "Terns > Apply", MessageId.ApplyToGuild, new GuildEnterApplyReq { GuildIds = { Terns } } },
        { Guild + Alone, "Rams > Withdraw > Confirm", MessageId.ApplyToGuild,
            new GuildEnterApplyReq { GuildIds = { Rams }, Cancel = true } },
        { Guild + Alone, "Rams? > Apply to all of them", MessageId.ApplyToGuild,
            new GuildEnterApplyReq { GuildIds = { Gulls, Terns }, BatchApply = true } },
        { Guild + Alone + Young, "Rams? > Apply to all of them", 0, null },
        { Guild, "Guild Member > Leave Guild > Confirm", MessageId.LeaveGuild, new GuildMemberLeaveReq() },
        { Guild, "Guild Member > Invite > 'Cleo' > Confirm", MessageId.InviteToGuild,
            new GuildInviteReq { TarPlayerID = { Cleo } } },
        { GuildInvitation, "Confirm", MessageId.AnswerGuildInvite,
            new GuildInviteAckReq { GuildID = Gulls, Token = 3, Accept = true } },
        { GuildInvitation, "Cancel", MessageId.AnswerGuildInvite,
            new GuildInviteAckReq { GuildID = Gulls, Token = 3, Reject = true } },

        { Quests, "[Favour] A Garden With Feet > Accept", MessageId.AcceptTask, new TaskAcceptReq { Id = 101 } },
        { Quests, "[Favour] The Man in the Tent > Hand in", MessageId.DeliverTask, HandedIn(103, to: 0) },
        { Quests, "[Favour] Soup for the Lamplighter > Go", MessageId.TrackTeleport, new TaskTrackTeleportReq { TaskId = 104 } },
        { Quests, "[Story] The First Letterbox > Go", MessageId.TriggerTaskEvent,
            new TriggerTaskEventReq { TaskId = 7001, GoalCount = 1 } },
        { Quests, "[Favour] Soup for the Lamplighter > Give up", MessageId.GiveUpTask, new TaskGiveUpReq { Id = 104 } },
        { Quests, "[Favour] Soup for the Lamplighter > Check", MessageId.FollowTask, new TaskFollowReq { Id = 104 } },
        { Main, "[Favour]  The Man in the Tent", MessageId.DeliverTask, HandedIn(103, to: 0) },
        { "whoever takes a quest in", "[Story] Something for the Kettle > I'll look for some light.", MessageId.DeliverTask,
            HandedIn(5, to: Granny) },
        { "whoever takes a quest in", "[Story] Something for the Kettle > Exit", 0, null },
        { "whoever takes a quest in", "Something for the Kettle? > Return", MessageId.DeliverTask, HandedIn(5, to: Granny) },
        { "a quest's talk", "Skip > Very lifelike.", MessageId.FinishDialogue,
            new ClientNpcInteractReq { NpcUid = Near, DialogID = 3017 } },
        { "a quest's talk", "Next_Btn > Next_Btn > Very lifelike.", MessageId.FinishDialogue,
            new ClientNpcInteractReq { NpcUid = Near, DialogID = 3017 } },
        { "a quest's talk", "Skip > Exit", 0, null },
        { "a talk that only a quest knows of", "Skip > Very lifelike.", MessageId.FinishDialogue,
            new ClientNpcInteractReq { DialogID = 3017, Areapointid = 10260 } },
        { "a merchant's talk", "Skip > Very lifelike.", MessageId.FinishDialogue,
            new ClientNpcInteractReq { NpcUid = Near, DialogID = 3017 } },
        { "a merchant's talk", "Skip > Exit", 0, null },
        { "a tune", PlayedOnce, MessageId.NpcInteraction, Meeting(143) },
        { "a quest's letter", "I've read it", MessageId.TriggerTaskEvent,
            new TriggerTaskEventReq { TaskId = 12, GoalCount = 1 } },
        { "a quest's letter", "I've read it? > Return", MessageId.TriggerTaskEvent,
            new TriggerTaskEventReq { TaskId = 12, GoalCount = 1 } },
        { "a merchant", "Talk", MessageId.NpcInteraction, Meeting(103) },
        { "a sapling", "Water it", MessageId.WaterSapling, new WateringSaplingReq { SaplingId = Sapling } },
        { "a sapling", "Hang up your sign", MessageId.SelectSapling, new SelectSaplingReq { SaplingId = Sapling } },
        { "a balloon", "Clover Meadow", MessageId.NpcInteraction, Meeting(Interaction.Teleport, to: 102) },
        { "a balloon", "Pebble Harbour", 0, null },
        { Song, "75%? > Claim", MessageId.Activity,
            new CommonActivityReq { ActivityId = 117,
                SeasonEveClaimAward = new SeasonEveClaimAwardReq { ClaimId = { [2] = true } } } },
        { "a song", "Play", 0, null },
        { "a song", "Normal_ClickEvent > Note_ClickEvent > Play", MessageId.Activity,
            new CommonActivityReq { ActivityId = 117,
                SeasonEvePlayChapter = new SeasonEvePlayChapterReq { ChapterId = 2, NoteIds = { Tune, { 7, 4 } } } } },

        { Job, "Change job", 0, null },
        { Job + Novice, "Lampwright > Change job > Change job", MessageId.ChangeJob,
            new PlayerTransformJobReq { JobId = Lampwright } },
        { Job, "Change job > Change job", MessageId.ChangeJob, new PlayerTransformJobReq { JobId = Stormwarden } },
        { Job + Young, "Change job > Change job", 0, null },
        { Stats, "Stats > Plus > Plus > Confirm", MessageId.AllocateStats,
            new AllocateAttrPointReq { PlanIndex = 2, Points = { [6] = 3 } } },
        { Stats, "Stats > Reset", MessageId.ResetStats, new ResetAttrPointReq { PlanIndex = 2 } },
        { Stats + Poor, "Stats > Reset", 0, null },
        { Skills, "sign_plus > Confirm", MessageId.SkillPlan,
            new SkillGrowthSkillPlanUpdateReq { Plan = 1, LevelUpList = { [StoutHeart] = Skill(StoutHeart) } } },
        { Skills, "Settings > Whack > Slot3", MessageId.LoadSkill,
            new SkillLoadReq { OpType = SkillLoadOperation.SkillLoadOpLoad, IsManual = true, SocketNum = 2,
                Info = Skill(Whack, 2) } },
        { Skills, "Settings > Pebble Toss > Slot1", MessageId.LoadSkill,
            new SkillLoadReq { OpType = SkillLoadOperation.SkillLoadOpReplace, IsManual = true,
                Info = Skill(PebbleToss), ReplaceInfo = Skill(Whack, 2) } },
        { Skills, "Settings > Whack > Slot1", MessageId.LoadSkill,
            new SkillLoadReq { OpType = SkillLoadOperation.SkillLoadOpUnload, IsManual = true, Info = Skill(Whack, 2) } },
        { Mounts, "Mount_Btn > Use Mount", MessageId.SetMount,
            new PlayerMountsSetCfgReq { Tp = KraeRiderType.System, MountId = Cloudram } },
        { Mounts, "Mount_Btn > Close_Btn", MessageId.SetMount,
            new PlayerMountsSetCfgReq { Tp = KraeRiderType.System, MountId = Cloudram } },
        { Mounts, "Mount", MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OnSystem } },
        { Mounts + Poor, "Mount", 0, null },
        { Mounts + Riding, "Dismount", MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OffSystem } },
        { Main, "BuffSelect_DragBtn > Delete_Btn", MessageId.RemoveBuff, new ClientRemoveBuffReq { BuffGuid = 7 } },
        { Main, "Mount", MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OnSystem } },
        { Main + Riding, "Mount", MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OffSystem } },
        { Main, "PeaceItem_ClickEvent > JoystickItem_InputBinder_DragBtn_DragTrigger #2", MessageId.CastSkill, Cast(DeepBreath) },
        { Main, "MountJob", MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OnBattle } },

        { Bag, "5 > Use", MessageId.UseItem, new ItemUseReq { ItemGuid = 11, ItemCount = 1 } },
        { Bag, "7 > Use in Bulk > Plus > Use", MessageId.UseItem, new ItemUseReq { ItemGuid = 12, ItemCount = 2 } },
        { Bag, "7 > Use in Bulk > Max > Minus > Use", MessageId.UseItem, new ItemUseReq { ItemGuid = 12, ItemCount = 6 } },
        { Bag, "7 > Dismantle > Plus > Plus > Btn", MessageId.DecomposeItem,
            new ItemDecomposeReq { DecomposeItem = { [12] = 3 } } },
        { Bag, "Equip > Organize", MessageId.ArrangePack, new ArrangeItemReq { PackType = PackType.Equip } },
        { Boots, "Dismantle", 0, null },
        { Boots, "Dismantle > Confirm", MessageId.DecomposeItem, new ItemDecomposeReq { DecomposeItem = { [22] = 1 } } },
        { Boots, "Equip", MessageId.EquipItem, Worn(22, EquipItemOprType.EquipOprTypeEquip) },
        { WornBoots, "Remove", MessageId.EquipItem, Worn(32, EquipItemOprType.EquipOprTypeUnEquip) },

        { "a merchant", "Shop > Harbour Blade > Max > MinusBtn_ClickEvent > Buy", MessageId.BuyCommodity,
            new BuyCommodityReq { CommodityId = 1104, Count = 30, Price = 320, NpcId = Merchant } },
        { "a merchant" + Poor, "Shop > Harbour Blade > AddBtn_ClickEvent > Buy", 0, null },
        { Trade, "Materials > Moss Tuft > Buy_Btn > '2' > Confirm", MessageId.TradeBuyGoods,
            new TradeBuyNormalItemsReq { ItemId = Moss, SpuId = "82", TotalQuantity = 2, Price = 40, TotalPrice = 80 } },
        { Trade, "Materials > Moss Tuft > Buy_Btn > '9' > Confirm", MessageId.TradeBuyGoods,
            new TradeBuyNormalItemsReq { ItemId = Moss, SpuId = "82", TotalQuantity = 3, Price = 40, TotalPrice = 120 } },
        { Trade, "Gear > Harbour Blade > Buy_Btn > Confirm", MessageId.TradeBuyOffer, new TradeBuyItemsReq
            { ItemId = Blade, SpuId = "82", SkuId = "92", TotalQuantity = 1, Price = 40, TotalPrice = 40 } },
        { Trade, "Sell > 7 > Confirm > Confirm", MessageId.TradeSell, ForSale(12, count: 7, price: 20) },
        { Trade, "Sell > 7 > Price per? > '25' > Confirm > '2' > Confirm", MessageId.TradeSell,
            ForSale(12, count: 2, price: 25) },
        { Trade, "Sell > 7 > Price per? > '0' > Confirm > '9' > Confirm", MessageId.TradeSell, ForSale(12, count: 7, price: 1) },
        { Trade, "Sell > 2/3)? > ItemSelect_DragBtn #5 > Price per? > '25' > Confirm", MessageId.TradeSell,
            ForSale(23, count: 1, price: 25) },
        { Trade, "Sell > 7 > Price per? > '99' > Confirm > '0' > Confirm", MessageId.TradeSell,
            ForSale(12, count: 1, price: 99) },
        { Trade, "Sell > Moss Tuft > Confirm", MessageId.TradeDelist,
            new TradePutOffItemReq { ItemId = Moss, SpuId = "82", SkuId = "92" } },
        { Auctions, "World Auction > Highest Bid", 0, null },
        { Auctions, "World Auction > Bid > Confirm", MessageId.Bid,
            new BiddingAuctionReq { AuctionId = 25, Price = 210, OpType = BiddingType.Manual } },
        { Auctions, "World Auction > Bid > '250' > Confirm", MessageId.Bid,
            new BiddingAuctionReq { AuctionId = 25, Price = 250, OpType = BiddingType.Manual } },
        { Auctions, "World Auction > Bid > '9999' > Confirm", MessageId.Bid,
            new BiddingAuctionReq { AuctionId = 25, Price = 2000, OpType = BiddingType.Manual } },
        { Friends, "Friends > Row_Btn > Write something nice > 'Soup?' > Send", MessageId.ChatSend, Line(1, $"{Emil}", "Soup?") },
        { Friends, "Friends > Row_Btn > Write something nice > 'Soup?' > Return", MessageId.ChatSend,
            Line(1, $"{Emil}", "Soup?") },
        { Friends, "Friends > Row_Btn > Row_Btn > 'Soup?' > Return", MessageId.ChatSend, Line(1, $"{Emil}", "Soup?") },
        { Chat + Whispered, "Whisper > Emil > Emil > 'Soup?' > Return", MessageId.ChatSend, Line(1, $"{Emil}", "Soup?") },
        { Chat, "Guild > Guild > 'Soup!' > Return", MessageId.ChatSend, Line(2, $"2_{Gulls}", "Soup!") },
        { Chat, "Nearby > Chat_TInputField > 'Soup!' > Return", MessageId.ChatSend, Line(2, "4_101001", "Soup!") },
        { Chat, "Guild > Chat_TInputField > 'Soup!' > Send", MessageId.ChatSend, Line(2, $"2_{Gulls}", "Soup!") },
        { Chat, "Guild > Nearby > Chat_TInputField > 'Soup!' > Send", MessageId.ChatSend, Line(2, "4_101001",
            "Soup!") },
        { Raffle, "Draw 2 Times", 0, null },
        { Raffle + Poor, "Auto Buy > Draw 2 Times", 0, null },
        { Raffle, "Auto Buy > Draw 10 Times", MessageId.Lottery,
            new LotteryReq { PoolId = 201, Type = ELotteryPoolType.GachaCountMid } },
        { Prize, "Auto Buy > Draw 10 More Times", MessageId.Lottery,
            new LotteryReq { PoolId = 201, Type = ELotteryPoolType.GachaCountMid } },
        { Mail, "Mail > Parcel > Claim", MessageId.ClaimMail, new ClaimMailReq { MailUid = { "full" } } },
        { Mail, "Mail > Parcel > Claim All", MessageId.ClaimMail, new ClaimMailReq { MailUid = { "full too", "full" } } },

        { Plain + "a fall", "Revive", MessageId.Revive, new EntityReliveReq() },
        { Plain + "a fall" + JustNow, "Revive in", 0, null },
        { Plain + Main, "7 > Yes", MessageId.RemoveBuff, new ClientRemoveBuffReq { BuffGuid = 7 } },
        { Plain + Main + OfCleo, "invites you to their party? > No > the guild Rams? > Yes", MessageId.AnswerGuildInvite,
            new GuildInviteAckReq { GuildID = Rams, Accept = true, Token = 11 } },
        { Plain + Main, "Deep Breath", MessageId.CastSkill, Cast(DeepBreath) },
        { Plain + Main, "Ben: Hello! > 'Soup!' > Send", MessageId.ChatSend, Line(2, "4_101001", "Soup!") },
        { Plain + Bag, "Honeyclover Tea > Use", MessageId.UseItem, new ItemUseReq { ItemGuid = 12, ItemCount = 1 } },
        { Plain + Bag, "Honeyclover Tea > Use many > '3' > OK", MessageId.UseItem,
            new ItemUseReq { ItemGuid = 12, ItemCount = 3 } },
        { Plain + Bag, "Honeyclover Tea > Dismantle > '3' > OK", MessageId.DecomposeItem,
            new ItemDecomposeReq { DecomposeItem = { [12] = 3 } } },
        { Plain + Bag, "Equipment > Pier Boots > Equip", MessageId.EquipItem, Worn(22, EquipItemOprType.EquipOprTypeEquip) },
        { Plain + Bag, "Equipment > Pier Boots > Dismantle > Yes", MessageId.DecomposeItem,
            new ItemDecomposeReq { DecomposeItem = { [22] = 1 } } },
        { Plain + Bag, "Equipment > Sort", MessageId.ArrangePack, new ArrangeItemReq { PackType = PackType.Equip } },
        { Plain + Stats, "Shoes > Take off", MessageId.EquipItem, Worn(32, EquipItemOprType.EquipOprTypeUnEquip) },
        { Plain + Stats, "Stats > + > + > Apply", MessageId.AllocateStats,
            new AllocateAttrPointReq { PlanIndex = 2, Points = { [6] = 3 } } },
        { Plain + Stats, "Stats > Reset points > Yes", MessageId.ResetStats, new ResetAttrPointReq { PlanIndex = 2 } },
        { Plain + Job + Novice, "Become > Yes", MessageId.ChangeJob, new PlayerTransformJobReq { JobId = Lampwright } },
        { Plain + Skills, "+ > Learn", MessageId.SkillPlan,
            new SkillGrowthSkillPlanUpdateReq { Plan = 1, LevelUpList = { [StoutHeart] = Skill(StoutHeart) } } },
        { Plain + Skills, "Pebble Toss #2 > 3", MessageId.LoadSkill,
            new SkillLoadReq { OpType = SkillLoadOperation.SkillLoadOpLoad, IsManual = true, SocketNum = 2,
                Info = Skill(PebbleToss) } },
        { Plain + Quests, "A Garden With Feet > Accept", MessageId.AcceptTask, new TaskAcceptReq { Id = 101 } },
        { Plain + Quests, "The Man in the Tent > Hand in", MessageId.DeliverTask, HandedIn(103, to: 0) },
        { Plain + Quests, "Soup for the Lamplighter > Go there", MessageId.TrackTeleport,
            new TaskTrackTeleportReq { TaskId = 104 } },
        { Plain + Quests, "Soup for the Lamplighter > Give up > Yes", MessageId.GiveUpTask, new TaskGiveUpReq { Id = 104 } },
        { Plain + Quests, "The First Letterbox > Interact", MessageId.TriggerTaskEvent,
            new TriggerTaskEventReq { TaskId = 7001, GoalCount = 1 } },
        { Plain + Guild + Alone, "Create guild > 'Terns' > OK", MessageId.CreateGuild, new GuildCreateReq { Name = "Terns" } },
        { Plain + Guild + Alone, "Apply", MessageId.ApplyToGuild, new GuildEnterApplyReq { GuildIds = { Terns } } },
        { Plain + Guild, "Invite by name > 'Cleo' > OK", MessageId.InviteToGuild, new GuildInviteReq { TarPlayerID = { Cleo } } },
        { Plain + Guild, "Leave guild > Yes", MessageId.LeaveGuild, new GuildMemberLeaveReq() },
        { Plain + Friends, "Chat > 'Soup?' > Send", MessageId.ChatSend, Line(1, $"{Emil}", "Soup?") },
        { Plain + Mail, "Parcel > Delete > Yes", 0, null },
        { Plain + Mail, "Parcel > Claim", MessageId.ClaimMail, new ClaimMailReq { MailUid = { "full" } } },
        { Plain + Mail, "Parcel? > Claim all", MessageId.ClaimMail, new ClaimMailReq { MailUid = { "full too", "full" } } },
        { Plain + Trade, "Materials > Moss Tuft > x3? > Buy > '2' > OK", MessageId.TradeBuyGoods,
            new TradeBuyNormalItemsReq { ItemId = Moss, SpuId = "82", TotalQuantity = 2, Price = 40, TotalPrice = 80 } },
        { Plain + Trade, "Sell > Honeyclover Tea > Sell... > Price per? > '25' > OK > '2' > OK", MessageId.TradeSell,
            ForSale(12, count: 2, price: 25) },
        { Plain + Trade, "My listings > Take back > Yes", MessageId.TradeDelist,
            new TradePutOffItemReq { ItemId = Moss, SpuId = "82", SkuId = "92" } },
        // The server decides who may bid.
        { Plain + Auctions, "Bid #1 > '250' > OK", MessageId.Bid,
            new BiddingAuctionReq { AuctionId = 23, Price = 250, OpType = BiddingType.Manual } },
        { Plain + Auctions, "Bid > '250' > OK", MessageId.Bid,
            new BiddingAuctionReq { AuctionId = 25, Price = 250, OpType = BiddingType.Manual } },
        { Plain + "a merchant", "Shop > Harbour Blade > Buy > '3' > OK", MessageId.BuyCommodity,
            new BuyCommodityReq { CommodityId = 1104, Count = 3, Price = 320, NpcId = Merchant } },
        { Plain + "a balloon", "Teleport > Clover Meadow", MessageId.NpcInteraction, Meeting(Interaction.Teleport, to: 102) },
        { Plain + "a talk that only a quest knows of", "Very lifelike.", MessageId.FinishDialogue,
            new ClientNpcInteractReq { DialogID = 3017, Areapointid = 10260 } },
        { Plain + "a quest's talk", "Very lifelike.", MessageId.FinishDialogue,
            new ClientNpcInteractReq { NpcUid = Near, DialogID = 3017 } },
        { Plain + "whoever takes a quest in", "Hand in: Something for the Kettle", MessageId.DeliverTask,
            HandedIn(5, to: Granny) },
    };

    /// <summary>Whoever is asked and says no has said nothing.</summary>
    public static IEnumerable<object?[]> Refusals =>
        from row in Buttons.Concat(ServiceButtons)
        let taps = (string)row[1]!
        from answer in new[] { ("Confirm", "Cancel"), ("Yes", "No"), ("OK", "Cancel") }
        where taps.EndsWith($" > {answer.Item1}", StringComparison.Ordinal) && (string)row[0]! != Boots
        select new[] { row[0], taps[..^answer.Item1.Length] + answer.Item2, 0u, null };

    /// <summary>The longest tables are tried beside each other: each has a server of its own.</summary>
    public sealed class Saying(ScriptedWorld world) : IClassFixture<ScriptedWorld>
    {
        [Theory]
        [MemberData(nameof(Buttons), MemberType = typeof(ButtonTests))]
        [MemberData(nameof(Refusals), MemberType = typeof(ButtonTests))]
        [MemberData(nameof(WorldButtons), MemberType = typeof(ButtonTests))]
        public Task The_world_hears_what_a_button_says(string where, string taps, uint id, IMessage? said) =>
            new ButtonTests(world).HearAsync(where, taps, said is null ? null : $"{id} {said}", id, said);
    }

    /// <summary>Letters and friends have services of their own.</summary>
    public static readonly TheoryData<string, string, string> ServiceButtons = new()
    {
        { Mail, "Mail > Old > Delete", "MailService.deleteMail read" },
        { Mail, "Mail > Parcel > Delete All > Confirm", "MailService.deleteMail read too, read, empty" },
        { Strangers, "Recommended Friends > A player's full name > 'Cleo' > Search_Btn > Request",
            $"FriendService.apply {Cleo}" },
        { Strangers, "Requests > Accept", $"FriendService.accept {Dora}" },
        { Strangers, "Requests > Refuse", $"FriendService.refuse {Dora}" },
        { Strangers, "Requests > 1003? > Accept All", $"FriendService.accept {Cleo} | FriendService.accept {Dora}" },
        { Strangers, "Requests > 1003? > Refuse All", $"FriendService.refuse {Cleo} | FriendService.refuse {Dora}" },
        { Friends, "Friends > Avatar_Btn > Unfriend", $"FriendService.remove {Emil}" },
        { Mail, "Mail > Old > Guild > Older? > Delete", "MailService.deleteMail read too" },
        { Mail, "Mail > Old > Delete > ... > Delete", "MailService.deleteMail read too" },
        { Strangers, "Requests > Refuse > ... > 1003? > Accept #1", $"FriendService.accept {Cleo}" },
        { Strangers, "Requests > Refuse > ... > 1004? > Refuse", $"FriendService.refuse {Dora}" },
        { Friends, $"Add_Btn > {Search} > Request > ... > Close_Btn > Add_Btn > {Search} > Request",
            $"FriendService.apply {Cleo}" },
        { Plain + Friends, "Add friend > 'Cleo' > OK", $"FriendService.apply {Cleo}" },
        { Plain + Friends, "Add friend > Return > 'Cleo' > OK", $"FriendService.apply {Cleo}" },
        { Plain + Friends, "Yes", $"FriendService.accept {Dora}" },
        { Plain + Friends, "No", $"FriendService.refuse {Dora}" },
        { Plain + Friends, "Chat > Remove > Yes", $"FriendService.remove {Emil}" },
        { Plain + Mail, "Old > Delete > Yes", "MailService.deleteMail read" },
    };

    [Theory]
    [MemberData(nameof(ServiceButtons))]
    public Task A_service_hears_what_a_button_says(string where, string taps, string said) =>
        HearAsync(where, taps, said, 0, null);

    private async Task HearAsync(string where, string taps, string? said, uint id, IMessage? like)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        Open(desk, data, where);
        Tap(desk, taps, last: what =>
        {
            Listen(id, like);
            Assert.Empty(_heard);
            // The answer may come before the last tap.
            desk.Touch(what, times: 3, before: () => AwaitAll(desk));
        });
        desk.Until(() =>
        {
            Listen(id, like);
            return _heard.Count > 0 || said is null;
        }, "The server hears nothing.");
        // What is said twice comes a moment later, and some of it only after an answer.
        desk.Wait(20);
        for (int heard = -1; heard < _heard.Count;)
        {
            heard = _heard.Count;
            AwaitAll(desk);
            Listen(id, like);
        }
        Assert.InRange(_heard.Count, 0, 3);
        Assert.Equal(said ?? "", string.Join(" | ", _heard));
    }

    /// <param name="like">What is read of the messages of an id.</param>
    private void Listen(uint id, IMessage? like)
    {
        _heard.AddRange(_world.Heard().Where(word => !Asks(word, id))
            .Select(word => $"{word.Id} {(word.Id == id ? Read(like!, word) : null)}"));
        while (_world.Server.Calls.TryDequeue(out var call))
        {
            if (call.Service == "NameService.getUidByName")
                Assert.Equal("Cleo", MiniPack.Get(MiniPack.Deserialize(call.Argument), "Name"));
            object? deed = MiniPack.Deserialize(call.Argument);
            Assert.Equal($"{Ann}", MiniPack.Get(deed, "Uid") ?? $"{Ann}");
            if (Deeds.TryGetValue(call.Service, out string? about))
                _heard.Add($"{call.Service} {Told(MiniPack.Get(deed, about))}");
        }
        static bool Asks(ScriptedServer.Heard word, uint about) => word.Id == MessageId.Activity
            ? CommonActivityReq.Parser.ParseFrom(word.Body).SeasonEveGetInfo is not null
            : word.Id != about && Questions.Contains(word.Id);
        static string Told(object? value) => value is object?[] all ? string.Join(", ", all) : $"{value}";
    }
}
