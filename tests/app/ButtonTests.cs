/*
 * Taps the game's buttons by their words and checks what reaches a scripted server. Life builds a
 * player's state, Open brings up the place that a row names, and Tap carries out its steps. The
 * server answers through Answer and Services, which hold the counterparts of the rows' expected
 * numbers. Since all tests of the class share one World, the constructor first clears out what the
 * previous test left. The order is thus: constructor, Desk, Open, Tap, and then waiting for what
 * is heard.
 */
using System.Numerics;
using Google.Protobuf;
using OrrinKRAE.Server.Tests;
using Proxa;
using Sarvo.IM;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// Buttons that can't be undone, or without which one is stuck. A finger taps where their words stand, and the server hears what
/// they say and nothing else.
/// </summary>
public sealed class ButtonTests : IClassFixture<World>
{
    /// <summary>
    /// Ids of different kinds may share a number: Ann, the job Warden and the skill Whack are all
    /// 1001. Which is meant depends on the field it is put into.
    /// </summary>
    private const int Ann = 1001, Ben = 1002, Cleo = 1003, Near = 77, Gulls = 7, Rams = 8, Moss = 201, Blade = 402;
    private const int Marla = 2002, Merchant = 2003, Granny = 2004, Sapling = 200032;
    private const int Warden = 1001, Lampwright = 1002, Stormwarden = 1003, Whack = 1001, StoutHeart = 1190, Cloudram = 801;

    /// <summary>With neither a party nor a guild.</summary>
    private const string Alone = " alone";
    /// <summary>
    /// Names that begin with "UI_" are passed to the UiRegistry as they are. The others are places
    /// that Open knows by itself, and they have to match its cases letter by letter.
    /// </summary>
    private const string Party = "UI_Sys_TeamPanel", Guild = "UI_Sys_GuildPanel", Quests = "UI_Sys_TaskPanel",
        Trade = "UI_Sys_TradePanel", Auctions = "UI_Sys_AuctionPanel", Raffle = "UI_Sys_LotteryPanel", Mail = "UI_Sys_MailPanel",
        Job = "UI_Sys_ChangeJobPanel", Stats = "UI_Sys_RolePanel", Skills = "UI_Sys_SkillPanel", Bag = "UI_Sys_BagPanel",
        Mounts = "UI_Sys_WardrobePanel", Friends = "UI_Sys_FriendPanel", Strangers = "UI_Sys_Friend_AddFriendPanel",
        Main = "the main screen", PartyInvitation = "a party's invitation", GuildInvitation = "a guild's invitation",
        InTheSaddle = "the wardrobe in the saddle", Prize = "a prize";

    /// <summary>All notes of the festival's first movement, by their places.</summary>
    private static readonly Dictionary<long, long> Tune = new()
    { [1] = 1, [2] = 3, [3] = 2, [4] = 4, [5] = 1, [6] = 2, [7] = 3 };

    /// <summary>What only asks, and changes nothing.</summary>
    private static readonly HashSet<uint> Questions =
    [
        MessageId.Auctions, MessageId.OwnAuctions, MessageId.TradeListings, MessageId.TradeStock, MessageId.TradePrice,
        MessageId.TradeBooth, MessageId.PartyCandidates, MessageId.BrowseGuilds, MessageId.RefreshGuild,
        MessageId.NpcInteraction,
    ];

    /// <summary>
    /// Shared by all tests of the class, with its client, its server and whatever is still waiting
    /// in there.
    /// </summary>
    private readonly World _world;

    public ButtonTests(World world)
    {
        _world = world;
        // The answer goes out under the id of the question. Where Answer has nothing to say the
        // body is empty, so a question isn't left without a reply.
        world.Server.Reply = heard => (heard.Id, Answer(heard)?.ToByteArray() ?? []);
        foreach (var (service, reply) in Services)
            world.Server.Services[service] = reply;
        // What the last test has asked for is nothing that this one says.
        world.Client.LockEnemy(0);
        // LockEnemy serves as a mark. What the server takes before it was sent by an earlier test
        // and is thrown away; what comes after it belongs to this one.
        while (world.Server.Take().Id != MessageId.LockEnemy)
        {
        }
    }

    /// <summary>Where, what is tapped, and what the server must hear: nothing while one is only warned.</summary>
    public static readonly TheoryData<string, string, uint, IMessage?> Buttons = new()
    {
        { "a fall", "Revive", MessageId.Revive, new EntityReliveReq() },
        { "a fall just now", "Revive", 0, null },

        { Party + Alone, "Create Party", MessageId.CreateParty, new TeamCreateReq { TeamType = TeamType.Five } },
        { Party, "Leave > Confirm", MessageId.LeaveParty, new LeaveTeamReq() },
        { Main + Alone, "Party > Create Party", MessageId.CreateParty, new TeamCreateReq { TeamType = TeamType.Five } },
        { Main, "Party > Leave_Btn", MessageId.LeaveParty, new LeaveTeamReq() },
        { Party, "Ben > Remove from Party", MessageId.OperateParty, ToBen(TeamOperationType.TeamOperTypeKick) },
        { Party, "Ben > Transfer Leadership > Confirm", MessageId.OperateParty,
            ToBen(TeamOperationType.TeamOperTypeChangeLeader) },
        { Party, "Invite > Invite", MessageId.InviteToParty, new InviteIntoTeamReq { Guid = Cleo } },
        { PartyInvitation, "Agree", MessageId.AnswerPartyInvite,
            new InviteeResp { TeamId = 9, InviteGuid = Ben, IsAgree = true } },
        { PartyInvitation, "Reject", MessageId.AnswerPartyInvite, new InviteeResp { TeamId = 9, InviteGuid = Ben } },

        { Guild + Alone, "Create Guild > 2 to 7 letters > 'Terns' > Create Guild > Confirm", MessageId.CreateGuild,
            new GuildCreateReq { Name = "Terns", Announce = GuildBook.NoticeDefault } },
        { Guild + Alone, "Gulls > Apply", MessageId.ApplyToGuild, new GuildEnterApplyReq { GuildIds = { Gulls } } },
        { Guild + Alone, "Rams > Withdraw > Confirm", MessageId.ApplyToGuild,
            new GuildEnterApplyReq { GuildIds = { Rams }, Cancel = true } },
        { Guild + Alone, "Rams? > Apply to all of them", MessageId.ApplyToGuild,
            new GuildEnterApplyReq { GuildIds = { Gulls }, BatchApply = true } },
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
        { Quests, "[Favour] Soup for the Lamplighter > Give up", MessageId.GiveUpTask, new TaskGiveUpReq { Id = 104 } },
        { Quests, "[Favour] Soup for the Lamplighter > Check", MessageId.FollowTask, new TaskFollowReq { Id = 104 } },
        { Main, "[Favour]  The Man in the Tent", MessageId.DeliverTask, HandedIn(103, to: 0) },
        { "whoever takes a quest in", "[Story] Something for the Kettle > Skip", MessageId.DeliverTask, HandedIn(5, to: Granny) },
        { "a quest's talk", "Skip > Very lifelike.", MessageId.FinishDialogue,
            new ClientNpcInteractReq { NpcUid = Near, DialogID = 3017 } },
        { "a quest's talk", "Next_Btn > Next_Btn > Very lifelike.", MessageId.FinishDialogue,
            new ClientNpcInteractReq { NpcUid = Near, DialogID = 3017 } },
        { "a quest's letter", "I've read it", MessageId.TriggerTaskEvent,
            new TriggerTaskEventReq { TaskId = 12, GoalCount = 1 } },
        { "Marla", "I'll look into my letters later.", MessageId.NpcInteraction, Meeting(102) },
        { "a sapling", "Water it", MessageId.WaterSapling, new WateringSaplingReq { SaplingId = Sapling } },
        { "a sapling", "Hang up your sign", MessageId.SelectSapling, new SelectSaplingReq { SaplingId = Sapling } },
        { "a balloon", "Clover Meadow", MessageId.NpcInteraction, Meeting(Interaction.Teleport, to: 102) },
        { "UI_Sys_Season_EvePlayPanel", "25%? > Claim", MessageId.Activity,
            new CommonActivityReq { ActivityId = 117,
                SeasonEveClaimAward = new SeasonEveClaimAwardReq { ClaimId = { [1] = true } } } },

        { "UI_Sys_Season_EvePlayShowPanel", "Play", MessageId.Activity,
            new CommonActivityReq { ActivityId = 117,
                SeasonEvePlayChapter = new SeasonEvePlayChapterReq { ChapterId = 1, NoteIds = { Tune } } } },

        { Job, "Change job", 0, null },
        { "a novice's choice", "Lampwright > Change job > Change job", MessageId.ChangeJob,
            new PlayerTransformJobReq { JobId = Lampwright } },
        { Job, "Change job > Change job", MessageId.ChangeJob, new PlayerTransformJobReq { JobId = Stormwarden } },
        { Stats, "Stats > Plus > Confirm", MessageId.AllocateStats,
            new AllocateAttrPointReq { PlanIndex = 1, Points = { [6] = 2 } } },
        { Stats, "Stats > Reset", MessageId.ResetStats, new ResetAttrPointReq { PlanIndex = 1 } },
        { Stats, "Stats > Plus > Cancel", 0, null },
        { Skills, "sign_plus > Cancel", 0, null },
        { Skills, "sign_plus > Confirm", MessageId.SkillPlan,
            new SkillGrowthSkillPlanUpdateReq { LevelUpList = { [StoutHeart] = Skill(StoutHeart) } } },
        { Skills, "Settings > Whack > Slot3", MessageId.LoadSkill,
            new SkillLoadReq { OpType = SkillLoadOperation.SkillLoadOpLoad, IsManual = true, SocketNum = 2,
                Info = Skill(Whack) } },
        { Skills, "Settings > Whack > Slot1", MessageId.LoadSkill,
            new SkillLoadReq { OpType = SkillLoadOperation.SkillLoadOpUnload, IsManual = true, Info = Skill(Whack) } },
        { Mounts, "Mount_Btn > Use Mount", MessageId.SetMount,
            new PlayerMountsSetCfgReq { Tp = KraeRiderType.System, MountId = Cloudram } },
        { Mounts, "Mount_Btn > Close_Btn", MessageId.SetMount,
            new PlayerMountsSetCfgReq { Tp = KraeRiderType.System, MountId = Cloudram } },
        { Mounts, "Mount", MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OnSystem } },
        { InTheSaddle, "Dismount", MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OffSystem } },
        { Main, "BuffSelect_DragBtn > Delete_Btn", MessageId.RemoveBuff, new ClientRemoveBuffReq { BuffGuid = 6 } },
        { Main, "MountJob", MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OnBattle } },

        { Bag, "5 > Use", MessageId.UseItem, new ItemUseReq { ItemGuid = 11, ItemCount = 1 } },
        { Bag, "5 > Use in Bulk > Plus > Use", MessageId.UseItem, new ItemUseReq { ItemGuid = 11, ItemCount = 2 } },
        { Bag, "5 > Dismantle > Plus > Btn", MessageId.DecomposeItem, new ItemDecomposeReq { DecomposeItem = { [11] = 2 } } },
        { Bag, "Equip > Organize", MessageId.ArrangePack, new ArrangeItemReq { PackType = PackType.Equip } },
        { "a sword", "Dismantle > Confirm", MessageId.DecomposeItem, new ItemDecomposeReq { DecomposeItem = { [21] = 1 } } },
        { "a sword", "Equip", MessageId.EquipItem,
            new EquipItemOprReq { Opr = EquipItemOprType.EquipOprTypeEquip, Pos = EquipGridType.MainHand, ItemGUID = 21 } },
        { "a sword in the hand", "Remove", MessageId.EquipItem,
            new EquipItemOprReq { Opr = EquipItemOprType.EquipOprTypeUnEquip, Pos = EquipGridType.MainHand, ItemGUID = 31 } },

        { "a merchant", "Shop > Harbour Blade > Max > MinusBtn_ClickEvent > Buy", MessageId.BuyCommodity,
            new BuyCommodityReq { CommodityId = 1104, Count = 30, Price = 320, NpcId = Merchant } },
        { Trade, "Materials > Moss Tuft > Buy_Btn > '2' > Confirm", MessageId.TradeBuyGoods,
            new TradeBuyNormalItemsReq { ItemId = Moss, SpuId = "8", TotalQuantity = 2, Price = 30, TotalPrice = 60 } },
        { Trade, "Gear > Harbour Blade > Buy_Btn > Confirm", MessageId.TradeBuyOffer, new TradeBuyItemsReq
            { ItemId = Blade, SpuId = "8", SkuId = "9", TotalQuantity = 1, Price = 30, TotalPrice = 30 } },
        { Trade, "Sell > 5 > Confirm > Confirm", MessageId.TradeSell,
            new TradePutOnItemReq { ItemGuid = 11, ItemPrice = 20, CurrencyType = SharedRules.TradeZeze, Quantity = 5 } },
        { Trade, "Sell > 5 > Confirm > '2' > Confirm", MessageId.TradeSell,
            new TradePutOnItemReq { ItemGuid = 11, ItemPrice = 20, CurrencyType = SharedRules.TradeZeze, Quantity = 2 } },
        { Trade, "Sell > Moss Tuft > Confirm", MessageId.TradeDelist,
            new TradePutOffItemReq { ItemId = Moss, SpuId = "8", SkuId = "9" } },
        { Auctions, "World Auction > Bid > Confirm", MessageId.Bid,
            new BiddingAuctionReq { AuctionId = 4, Price = 105, OpType = BiddingType.Manual } },
        { Friends, "Friends > Row_Btn > Write something nice > 'Soup?' > Send", MessageId.ChatSend,
            new SendTextChatMessageRequest { ReceiveId = $"{Ben}", ChatType = 1, Content = "Soup?" } },
        { "UI_Sys_ChatPanel", "Guild > Chat_TInputField > 'Soup!' > Send", MessageId.ChatSend,
            new SendTextChatMessageRequest { ReceiveId = $"2_{Gulls}", ChatType = 2, Content = "Soup!" } },
        { Raffle, "Draw 1 Times", 0, null },
        { Raffle, "Auto Buy > Draw 1 Times", MessageId.Lottery,
            new LotteryReq { PoolId = 201, Type = ELotteryPoolType.GachaCountMin } },
        { Prize, "Auto Buy > Draw 1 More Times", MessageId.Lottery,
            new LotteryReq { PoolId = 201, Type = ELotteryPoolType.GachaCountMin } },
        { Mail, "Mail > Parcel > Claim", MessageId.ClaimMail, new ClaimMailReq { MailUid = { "full" } } },
        { Mail, "Mail > Parcel > Claim All", MessageId.ClaimMail, new ClaimMailReq { MailUid = { "full" } } },
    };

    /// <summary>
    /// A row with a message passes when the server hears exactly that message. A row without one
    /// has the id 0 and passes when nothing but mere questions is heard.
    /// </summary>
    [Theory]
    [MemberData(nameof(Buttons))]
    public async Task The_world_hears_what_a_button_says(string where, string taps, uint id, IMessage? said)
    {
        GameDataStore data = await GameDataStore.LoadAsync(new ContentFiles(ServerFixture.Content, "none"));
        using var desk = new Desk();
        Tap(desk, data, where, taps);
        var heard = new List<string>();
        // The condition does the listening itself. Each pass sends the mark, reads up to it and
        // looks whether anything was noted, so a word that comes late is caught by a later pass.
        desk.Until(() =>
        {
            // The last word is one that no button says.
            _world.Client.LockEnemy(0);
            while (_world.Server.Take() is { Id: not MessageId.LockEnemy } word)
            {
                // The expected id is looked at before the list of questions. NpcInteraction stands
                // in that list, and yet it is noted when the row is about it, as with the balloon.
                IMessage? told = word.Id == id ? Read(said!, word) : null;
                // Two kinds of words are noted: those with the expected id, unless Read finds them
                // to be mere questions, and foreign ones that aren't among the Questions. One
                // unexpected word is thus enough to fail the row.
                if (told is not null || (word.Id != id && !Questions.Contains(word.Id)))
                    heard.Add($"{word.Id} {told}");
            }
            // When nothing is expected, one pass is enough: what the taps have sent before the
            // mark has been read by then.
            return heard.Count > 0 || said is null;
        }, () => $"The server hears nothing. One reads: {desk.Texts}");
        // Messages are compared by their text, which protobuf writes as JSON with the fields that
        // are set. Comparing whole lists also rejects a word that was said twice.
        Assert.Equal(said is null ? [] : [$"{id} {said}"], heard);
    }

    /// <summary>Letters and friends have services of their own.</summary>
    [Theory]
    [InlineData(Mail, "Mail > Old > Delete", "MailService.deleteMail", "MailIds", "read")]
    [InlineData(Mail, "Mail > Old > Delete All > Confirm", "MailService.deleteMail", "MailIds", "read")]
    [InlineData(Mail, "Mail > Parcel > Delete All > Confirm", "MailService.deleteMail", "MailIds", "read")]
    [InlineData(Strangers, "Recommended Friends > A player's full name > 'Cleo' > Search_Btn > Request", "FriendService.apply",
        "Target", Cleo)]
    [InlineData(Strangers, "Requests > Accept", "FriendService.accept", "Applicant", Cleo)]
    [InlineData(Strangers, "Requests > 1003? > Accept All", "FriendService.accept", "Applicant", Cleo)]
    [InlineData(Strangers, "Requests > 1003? > Refuse All", "FriendService.refuse", "Applicant", Cleo)]
    [InlineData(Strangers, "Requests > Refuse", "FriendService.refuse", "Applicant", Cleo)]
    [InlineData(Friends, "Friends > Avatar_Btn > Unfriend", "FriendService.remove", "Target", Ben)]
    public async Task A_service_hears_what_a_button_says(string where, string taps, string service, string about, object whom)
    {
        GameDataStore data = await GameDataStore.LoadAsync(new ContentFiles(ServerFixture.Content, "none"));
        using var desk = new Desk();
        // The list of calls outlives a test, so without this the search below could find a call
        // that an earlier row has made.
        _world.Server.Calls.Clear();
        Tap(desk, data, where, taps);
        byte[] argument = [];
        // As long as no call fits, FirstOrDefault gives an empty entry whose Argument is null, and
        // the wait goes on. The message then lists the services that were called instead.
        desk.Until(() => (argument = _world.Server.Calls.FirstOrDefault(call => call.Service == service).Argument) is not null,
            () => $"It hears only {string.Join(", ", _world.Server.Calls.Select(call => call.Service))}");
        object? told = MiniPack.Get(MiniPack.Deserialize(argument), about);
        // A service takes either one value or a list, and a list must hold exactly one. Both sides
        // are compared as text, so 1003 matches whatever number type it was unpacked to.
        Assert.Equal($"{whom}", $"{(told is object?[] all ? Assert.Single(all) : told)}");
    }

    /// <summary>Panels that are about something of the moment, and go when it is read, answered or over.</summary>
    private static readonly string[] Momentary =
    [
        "UI_Sys_DeathPanel", "UI_Sys_NpcDialogPanel", "UI_Sys_NpcDialog_Mail_EnvelopePanel", "UI_Sys_TaskEnvelopePanel",
        "UI_Sys_LotteryGetPanel", "UI_Sys_Season_MovementPlayHudPanel", "UI_Sys_Season_EvePlay_ClueNotePanel",
        "UI_Com_Skill_PopupPanel", "UI_Com_ItemTipsPanel",
    ];

    /// <summary>
    /// Built from the registry, so a newly registered panel is tested without being added here. It
    /// must either close with Close_Btn or be named in Momentary. The added rows cover panels with
    /// another way out, and ways back through a second window.
    /// </summary>
    public static IEnumerable<object[]> WaysOut => UiRegistry.All.Select(panel => panel.Name).Except(Momentary)
        .Select(panel => new[] { panel, "Close_Btn" }).Concat(
        [
            ["a tune", "Give up"], [Prize, "Accept"], [Guild, "Guild Member > Invite > Cancel > Close_Btn"],
            [Trade, "Gear > Harbour Blade > Return_Btn > Harbour Blade > Close_Btn"],
        ]);

    [Theory]
    [MemberData(nameof(WaysOut))]
    public async Task Nobody_is_kept_by_a_panel(string where, string tap)
    {
        GameDataStore data = await GameDataStore.LoadAsync(new ContentFiles(ServerFixture.Content, "none"));
        using var desk = new Desk();
        Tap(desk, data, where, tap);
        // It isn't enough that something was tapped: no panel may cover the screen any more.
        desk.Until(() => !desk.Ui.Covers, () => $"One still reads: {desk.Texts}");
    }

    /// <summary>A name and a gender are for good.</summary>
    [Theory]
    [InlineData("Enter the world", "Ann plays")]
    [InlineData("Cleo > Enter the world", "Cleo plays")]
    [InlineData("New > Male > 'Dora' > Create", "Dora is made, 1")]
    [InlineData("New > Female > 'Dora' > Create", "Dora is made, 2")]
    [InlineData("New > Female_Figure > 'Dora' > Create", "Dora is made, 2")]
    [InlineData("New > Close > Enter the world", "Ann plays")]
    [InlineData("Close", "nobody plays")]
    public async Task One_comes_into_the_world_as_whom_one_has_chosen(string taps, string done)
    {
        GameDataStore data = await GameDataStore.LoadAsync(new ContentFiles(ServerFixture.Content, "none"));
        using var desk = new Desk();
        // Each callback overwrites this, so it ends up with what happened last. "New > Close >
        // Enter the world" must end with Ann, the first in the list, because no other card was
        // tapped.
        string heard = "";
        desk.Ui.Open(new ChooseRolePanel(desk.Host.Settings, data, new ModelLibrary(desk.Host.Files))
        {
            Roles = [.. new[] { "Ann", "Cleo" }.Select((name, i) => new RoleBaseInfo { Id = i + 1, Name = name, Career = 1000 })],
            Play = role => Task.FromResult(heard = $"{role.Name} plays"), Back = () => heard = "nobody plays",
            Create = (name, gender, _) =>
            {
                // The creation is noted and then refused as a name already taken. The panel thus
                // gets no new role to play, and "Dora is made, 1" isn't overwritten by Play.
                heard = $"{name} is made, {gender}";
                return Task.FromResult(new AccountLoginCreateRoleResp { Result = Refusal.NameTaken });
            },
        });
        Tap(desk, taps);
        desk.Until(() => heard.Length > 0);
        Assert.Equal(done, heard);
    }

    /// <summary>
    /// One tap on Log Out must not leave the game yet, hence the empty text in the first row; the
    /// second tap does. Pic_Switch turns off the effects and leaves the music on.
    /// </summary>
    [Theory]
    [InlineData("Log Out", "", true, true)]
    [InlineData("Log Out > Log Out", "for good", true, true)]
    [InlineData("Switch Character", "for another character", true, true)]
    [InlineData("Pic_Switch", "", true, false)]
    public async Task Settings_do_what_they_say(string taps, string left, bool music, bool effects)
    {
        GameDataStore data = await GameDataStore.LoadAsync(new ContentFiles(ServerFixture.Content, "none"));
        using var desk = new Desk();
        SoundPlayer sound = Tap(desk, data, "UI_Sys_SetupPanel", taps).Sound;
        Assert.Equal((left, music, effects), (desk.Left, sound.MusicOn, sound.EffectsOn));
    }

    [Fact]
    public async Task Only_the_talk_that_is_meant_is_forgotten()
    {
        GameDataStore data = await GameDataStore.LoadAsync(new ContentFiles(ServerFixture.Content, "none"));
        using var desk = new Desk();
        UiContext game = Tap(desk, data, Friends, "Friends > Row_Btn");
        // Both talks are added after the one with Ben was opened. Services names Ben as the only
        // friend, so the first row of the list is his.
        foreach (int other in (int[])[Ben, Cleo])
            game.World.Social.AddWhisper(other, false, "Soup?");
        Tap(desk, "Clear_Btn > Confirm");
        // Clearing has to remove Ben's line and leave Cleo's. Assert.Single would also fail if
        // nothing had been cleared, or everything.
        Assert.Equal(Cleo, Assert.Single(game.World.Social.Whispers).Other);
    }

    /// <summary>
    /// Draws the plain death screen directly, without a panel, and presses its button by position,
    /// since there are no words to touch it by.
    /// </summary>
    [Fact]
    public async Task Without_a_screen_for_it_one_stands_up_all_the_same()
    {
        GameDataStore data = await GameDataStore.LoadAsync(new ContentFiles(ServerFixture.Content, "none"));
        using var desk = new Desk();
        UiContext game = desk.Game(_world.Client, Life(), data);
        var gui = new Gui(desk.Host, desk.Ui.Assets.Font);
        var ui = new Ui(gui, new Skin(gui), new Icons(desk.Host.Files, "icons"), game.Sound) { Game = game };
        var hud = new PlainHud(ui, new PlainMenu(game.Sound), new TouchInput(desk.Host.Input, desk.Host.Clock));
        // Set before the first frame, so that the button has already been drawn once when the
        // finger comes down.
        gui.Tell = () => hud.DrawDeath([]);
        desk.Frame();
        // The large button lies a little below the middle.
        Vector2 button = desk.Host.Input.ScreenSize / 2 - new Vector2(0, 50);
        desk.Host.Input.Press(0, button);
        // The press and the release each get a frame of their own. Without the one between them
        // the screen would not be drawn while the finger is down.
        desk.Frame();
        desk.Host.Input.Release(0, button);
        desk.Frame();
        // The first word taken must be the revival. This relies on the constructor having emptied
        // the server of older words.
        Assert.Equal(MessageId.Revive, _world.Server.Take().Id);
    }

    /// <summary>
    /// Starts from a new Life for each call, so changes that one test makes to the player's state
    /// don't reach the next. The context is handed back for those who want to look at the game
    /// afterwards.
    /// </summary>
    private UiContext Tap(Desk desk, GameDataStore data, string where, string taps)
    {
        UiContext game = desk.Game(_world.Client, Life(), data);
        Open(desk, game, where);
        Tap(desk, taps);
        return game;
    }

    /// <summary>What stands in quotes is typed, and a question only waits until it can be read.</summary>
    private static void Tap(Desk desk, string taps)
    {
        // "Invite > 'Cleo' > Confirm" is a touch, a typed name and another touch. The steps are
        // cut at " > ", so a label that contains this can't be named here.
        foreach (string what in taps.Split(" > "))
        {
            if (what[0] == '\'')
                desk.Host.Input.Type(what.Trim('\''));
            else if (what[^1] == '?')
                desk.Until(() => desk.Texts.Contains(what[..^1], StringComparison.Ordinal));
            else
                desk.Touch(what);
        }
    }

    /// <summary>
    /// Brings the game into the state that a place's name stands for and then shows it. Names with
    /// a case of their own come first, and the rest share the default, where the last resort is a
    /// panel from the registry.
    /// </summary>
    private static void Open(Desk desk, UiContext game, string where)
    {
        SocialState social = game.World.Social;
        // "UI_Sys_GuildPanel alone" loses its ending and goes on as "UI_Sys_GuildPanel", with
        // party and guild removed. It has to happen before the switch, which doesn't know the
        // ending.
        if (where.EndsWith(Alone, StringComparison.Ordinal))
            (social.Party, social.Guild, where) = (null, null, where[..^Alone.Length]);
        // Puts an NPC into the world under the id Near and returns it. Being entered there
        // matters, because Meet is given just the id; the expected messages name Near as well.
        WorldEntity Somebody(int who) =>
            game.World.Entities[Near] = new WorldEntity { Uid = Near, Kind = WorldEntity.Npc, TemplateId = who };
        switch (where)
        {
            case PartyInvitation or GuildInvitation:
                if (where == PartyInvitation)
                    social.PartyInvite = new NotifyInvitee
                    {
                        InviteGuid = Ben,
                        TeamTotalSimpleInfo = new TeamTotalSimpleInfo { Info = new TeamSimpleInfo { TeamId = 9 } }
                    };
                else
                    social.GuildInvite = new GuildInviteNtf
                    {
                        PlayerId = Ben, Token = 3, Info = new GuildSnapInfo { Guid = Gulls }
                    };
                // The invitation doesn't ask by itself here. It is ticked until the question is
                // up, so that the taps that follow find its buttons.
                desk.Until(() =>
                {
                    game.Get<Invitations>().Tick();
                    return game.Questions.Asking;
                });
                break;
            case "Marla" or "a merchant" or "a sapling":
                // Has to be set before Meet, which begins the encounter at once.
                game.Get<Encounters>().Screens = new WorldFaces(game, null!);
                game.Get<Encounters>().Meet(Somebody(where switch
                { "Marla" => Marla, "a merchant" => Merchant, _ => Sapling }).Uid);
                break;
            case "a sword":
                game.Get<ItemTipsPanel>().ShowBag(game.Me.Pack(PackType.Equip)[0]);
                break;
            case "a sword in the hand":
                game.Get<ItemTipsPanel>().ShowWorn(game.Me.Worn[1], 1);
                break;
            // The letter gets its subject through the jump's arguments: the "12" is the task that
            // the row expects in TriggerTaskEvent.
            case "a quest's letter":
                var letter = new MailEnvelopePanel(game);
                letter.TakeJump(["1", "12"], MinigameCaller.None);
                game.Open(letter);
                break;
            default:
                // These four lines run for each place in the default case, and before its panel is
                // made, so that the panel finds the right state from the start. They also take
                // back what doesn't belong to the place: nobody is dead outside the two falls, and
                // nobody rides except in the saddle.
                game.World.Self!.Dead = where.StartsWith("a fall", StringComparison.Ordinal);
                game.Me.Role.Value.Career = where == "a novice's choice" ? GameRules.NoviceCareer : Warden;
                game.Me.Mounts.Value.MountIds[(int)KraeRiderType.System].IsRiding = where == InTheSaddle;
                // The conditional is of type DateTimeOffset, so default is the earliest instant
                // there is and not null. Revival is thus long allowed, whereas the farthest
                // instant in the other case keeps the button from saying anything.
                game.ReviveAt = where == "a fall just now" ? DateTimeOffset.MaxValue : default;
                game.Open(where switch
                {
                    Main => new MainHud(game),
                    "a fall" or "a fall just now" => new DeathPanel(game),
                    "whoever takes a quest in" => new NpcDialogPanel(game, new DialogueRun(game, Somebody(Granny), 0, 0)),
                    "a quest's talk" => new NpcDialogPanel(game, new DialogueRun(game, Somebody(Granny), 3017, 17)),
                    "a novice's choice" => new ChangeJobPanel(game),
                    InTheSaddle => new WardrobePanel(game),
                    "a tune" => new MusicGamePanel(game, 1, 0, 0),
                    Prize => new LotteryGetPanel(game, new LotteryResp { Type = ELotteryPoolType.GachaCountMin }),
                    "a balloon" => new RozodMapPanel(game, Somebody(2009)),
                    _ => UiRegistry.CreatePanel(where, game)!,
                });
                break;
        }
    }

    /// <summary>Nothing for what only asks.</summary>
    private static IMessage? Read(IMessage like, ScriptedServer.Heard heard)
    {
        // The body is parsed as the type of the expected message. Chat lines have eight bytes
        // ahead of the message, which must be skipped first.
        IMessage word = like.Descriptor.Parser.ParseFrom(heard.Id == MessageId.ChatSend ? heard.Body[8..] : heard.Body);
        switch (word)
        {
            // Activity carries both questions and deeds under one id, so the Questions list can't
            // tell them apart. A request for the event's state is sorted out here.
            case CommonActivityReq { SeasonEveGetInfo: not null }:
                return null;
            case NpcInteractionReq interaction:
                // The time of sending differs from run to run and the rows don't give it, so it is
                // cleared before comparing. ExtraParam below is blanked likewise.
                interaction.Timestamp = 0;
                break;
            case SendTextChatMessageRequest line:
                line.ExtraParam = "";
                break;
        }
        return word;
    }

    /// <summary>
    /// Place and scene repeat what Life sets: the origin and scene 101. A target of 0 is the
    /// field's default, so it doesn't appear in the compared text.
    /// </summary>
    private static NpcInteractionReq Meeting(int about, int to = 0) =>
        new() { NpcUid = Near, InteractionId = about, Pos = new Vec3(), SceneConfigId = 101, TargetSceneEntry = to };

    private static TeamOperateReq ToBen(TeamOperationType what) => new() { Oper = what, TargetGuid = Ben };

    /// <summary>
    /// A quest handed in without an NPC has 0 for to, as from the quest list; one given to somebody
    /// names the template, such as Granny.
    /// </summary>
    private static TaskDeliveryReq HandedIn(int quest, int to) =>
        new() { Req = { new TaskDeliverySingleReq { Id = quest, NpcId = to } } };

    /// <summary>
    /// Used both for what the player has in Life and for what the rows expect, always at level 1.
    /// </summary>
    private static SkillData Skill(int group) => new() { SkillId = group, SkillLevel = 1 };

    /// <summary>Somebody who has everything that one can lose, and company.</summary>
    private static WorldState Life()
    {
        var life = new WorldState(() => 0) { SceneEntry = 101 };
        // Comes first because it creates the player's own entity, without which Self in the next
        // step would be null. The world's clock stands still at 0.
        life.Push(MessageId.OwnEntity, new EntitySelf
        {
            Base = new EntityBase { Uuid = Ann, MovementInfo = new MovementInfo { Pos = new Vec3() } }
        });
        life.Self!.Buffs[6] = new BuffInfo { BuffGuid = 6, ConfigId = 6001, SourceId = Ann };
        life.PushRecord(MessageId.SyncRole, new RoleBaseInfo { Id = Ann, Career = Warden, Level = 60, JobLevel = 50, Sex = 1 });
        // The first pack has five pieces under guid 11, and the number 5 is the text that rows
        // such as "5 > Use" touch. The second pack has the sword, guid 21, which "a sword" shows.
        life.PushRecord(MessageId.SyncItems, new DBItemsInfo
        {
            Currency = { [1] = 9999, [2] = 9999, [3] = 9999 },
            PackInfo = { [1] = new DBPackInfo { Items = { [11] = Thing(11, 301, 5) } },
                [2] = new DBPackInfo { Items = { [21] = Thing(21, 401, 1) } } },
        });
        // Grid 1 of plan 1 points to the worn blade by its guid, 31. The guid has to stand in
        // Items too, and "a sword in the hand" reads the same grid.
        life.PushRecord(MessageId.SyncEquipment, new DBEquipInfo
        {
            CurrentEquipPlan = 1, Items = { [31] = Thing(31, Blade, 1) },
            EquipPlans = { [1] = new DBEquipPlan { ItemsEquipGrid = { [1] = 31 } } }
        });
        life.PushRecord(MessageId.SyncStats, new BaseAttrInfo
        {
            CurPlanIndex = 1, AllPlanBaseProperty = { [1] = new PlanBaseProperty { AttrPoints = 20, BaseProperty = { [1] = 5 } } }
        });
        // Whack is learned and already on the bar. The rows build on that: touching Slot1 takes it
        // off, while Slot3 puts it into socket 2, as sockets are counted from 0.
        life.PushRecord(MessageId.SyncSkills, new DBSkillData
        {
            SkillAssignPlans = { new SkillPlan { SkillPoints = { [2] = 3 },
                ManualLoadSkill = { Skill(Whack) }, SkillAssigns = { [Whack] = Skill(Whack) } } }
        });
        // The states decide which button a quest offers: 101 can be accepted, 5 and 103 can be
        // handed in, and 104 is under way and can be given up or followed.
        life.PushRecord(MessageId.SyncTasks, new DBTaskInfo
        {
            Infos = { [5] = Quest(5, TaskState.Finish),
                [101] = Quest(101, TaskState.CanAccept), [103] = Quest(103, TaskState.Finish),
                [104] = Quest(104, TaskState.Running) }
        });
        // The mount in use is Cloudram + 2, so choosing Cloudram in the wardrobe is a real change
        // that the server must hear about.
        life.PushRecord(MessageId.SyncMounts, new DBMountsInfo
        {
            Mounts = { [1] = Mount(Cloudram), [2] = Mount(Cloudram + 1), [3] = Mount(Cloudram + 2) },
            MountIds = { [1] = new MountInfo { MountId = Cloudram + 2 }, [2] = new MountInfo { MountId = Cloudram + 1 } },
        });
        // All notes are in their places already, so "Play" can be tapped at once and must send the
        // whole Tune.
        var song = new PlayerActivitySeasonEve { ChapterInfo = { [1] = new PlayerSeasonEveChapterInfo { Notes = { Tune } } } };
        life.PushRecord(MessageId.SyncActivities, new DBNewActivityInfo
        {
            ActivityInfo = { [117] = new PlayerActivityInfo { ActivityParam = new PlayerActivityParam { SeasonEve = song } } }
        });
        life.PushRecord(MessageId.SyncTrade, new DBUserTradeInfo { StallsNum = 3 });
        // Ann has to be the leader, because the rows remove Ben from the party and make him its
        // leader.
        life.Social.Party = new TeamTotalDetailInfo
        {
            MemberList = {
            [Ann] = new TeamMemberDetailInfo { Guid = Ann, Name = "Ann", TeamIndex = 1, Title = TeamTitleType.Leader },
            [Ben] = new TeamMemberDetailInfo { Guid = Ben, Name = "Ben", TeamIndex = 2 } }
        };
        life.Social.Guild = new GuildFullInfoNtf { Guid = Gulls };
        return life;
    }

    private static TaskInfo Quest(int id, TaskState state) => new() { TaskId = id, Status = state, Follow = true };

    private static DBMount Mount(int id) => new() { MountId = id };

    private static ItemBaseInfo Thing(long guid, int item, int count) =>
        new() { ItemGuid = guid, ItemEntry = item, Stack = count };

    /// <summary>
    /// Gives the body for a question, or null where none is needed; the constructor turns null into
    /// an empty body. Its numbers come back in the rows: two pieces at 30 make the total of 60, and
    /// the recommended price of 20 is what things are offered for.
    /// </summary>
    private static IMessage? Answer(ScriptedServer.Heard question)
    {
        // A listing must be about the item that was asked for, so its id is read from the
        // question. The booth has no such question and shows Moss.
        string item = question.Id == MessageId.TradeListings
            ? SQueryProductByParamRequest.Parser.ParseFrom(question.Body).ItemId : $"{Moss}";
        // One offer serves for the listings and for the player's own booth. Its end lies 1000
        // seconds ahead of now, so it hasn't run out while a test looks at it; the auction borrows
        // the same end.
        CCommodityInfo goods = new()
        {
            ItemId = item, SpuId = "8", SkuId = "9", Quantity = 3, ItemPrice = 30,
            CurrencyType = SharedRules.TradeZeze, SuspensionTime = Wording.NowSeconds + 1000
        };
        // Of the three guilds Rams has been applied to and Full has 9 of 9 members. That leaves
        // Gulls, and so applying to all of them must send this one id.
        return question.Id switch
        {
            MessageId.PartyCandidates => new TeamInviteListResp { List = { new TeamInvitePlayerInfo { Guid = Cleo } } },
            MessageId.BrowseGuilds => new GuildRecommendListResp
            { Guilds = { Joinable(Gulls, "Gulls"), Joinable(Rams, "Rams"), Joinable(9, "Full", members: 9) } },
            MessageId.TradeListings => new CQueryProductByParamWithPageResp
            { Data = new CQueryProductByParamWithPage { TotalCount = 1, DataList = { goods } } },
            MessageId.TradeBooth => new CQueryPlayerBoothInfoResp
            { Data = new CQueryProductByParamWithPage { DataList = { goods } } },
            MessageId.TradePrice => new FindItemPriceResponse
            { Data = new FindItemPrice { MinPrice = 1, MaxPrice = 99, RecommendedPrice = 20 } },
            MessageId.Activity => new CommonActivityRes
            { SeasonEveGetInfo = new() { Progress = SeasonEve.ProgressAwards[0].Needed } },
            MessageId.Auctions => new QueryAuctionRes
            {
                TotalNum = 1, Auctions =
                { new BiddingAuctionItem { AuctionId = 4, ItemId = Moss, ItemPrice = 100, EndTime = goods.SuspensionTime } }
            },
            _ => null,
        };
    }

    /// <summary>
    /// Only Rams counts as applied to, which is what makes Withdraw possible there and Apply at
    /// Gulls.
    /// </summary>
    private static GuildSnapInfo Joinable(int guild, string name, int members = 1) =>
        new() { Guid = guild, Name = name, MemberCount = members, TotalMemberCount = 9, IsApplyed = guild == Rams };

    /// <summary>
    /// Built anew each time it is read, so each test's constructor gives the server fresh answers.
    /// The letter "read" has been read and has no items, while "full" still holds one; deleting all
    /// must therefore name the first, and claiming the second. The items are packed as protobuf
    /// bytes inside the map.
    /// </summary>
    private static Dictionary<string, object?> Services => new()
    {
        ["NameService.getUidByName"] = ScriptedServer.Map(("Uid", Cleo)),
        ["FriendService.fetchFriendsInfo"] = ScriptedServer.Map(("Friends", new object[] { Ben })),
        ["FriendService.fetchApplicants"] = ScriptedServer.Map(("Applicants", new object[] { Cleo })),
        ["MailService.getUserMailList"] = ScriptedServer.Map(("MailList", new object[]
        {
            ScriptedServer.Map(("MailId", "read"), ("Title", "Old"), ("Params", ScriptedServer.Map(("haveRead", true)))),
            ScriptedServer.Map(("MailId", "full"), ("Title", "Parcel"),
                ("Params", ScriptedServer.Map(("items", new MailItemList { Items = { Thing(1, 301, 1) } }.ToByteArray())))),
        })),
    };
}
