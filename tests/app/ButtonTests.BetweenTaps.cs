using System.Globalization;
using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using SyncIncrement = OrrinKRAE.Server.SyncIncrement;
using static OrrinKRAE.Mobile.Tests.Grant;
using static OrrinKRAE.Mobile.Tests.Life;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// What happens between two taps: the answer is still about what one saw, and what one reads is so now. Whoever comes back finds
/// nothing of what he began before.
/// </summary>
public sealed partial class ButtonTests
{
    private UiContext _game = null!;
    private Action _goBack = () => { };

    public static TheoryData<string, string, uint, IMessage?> MeanwhileButtons => new()
    {
        { Chat + Whispered, "Whisper > Emil > Chat_TInputField > 'Soup?' > (Cleo whispers) > Send", MessageId.ChatSend,
            Line(1, $"{Emil}", "Soup?") },
        { Friends + Whispered, "Emil > Write something nice > 'Soup?' > (Cleo whispers) > Send", MessageId.ChatSend,
            Line(1, $"{Emil}", "Soup?") },
        { Plain + Friends + Whispered, "Chat > 'Soup?' > (Cleo whispers) > Send", MessageId.ChatSend,
            Line(1, $"{Emil}", "Soup?") },
        { Chat, "Guild > Chat_TInputField > 'Soup!' > (the guild ends) > Return", 0, null },
        { Plain + Main, "Ben: Hello! > Map #1 > 'Soup!' > (the guild ends) > Send", 0, null },
        { Chat, "Guild > Close_Btn > (he comes back) > Chat_TInputField > 'Soup!' > Send", MessageId.ChatSend,
            Line(2, $"2_{Gulls}", "Soup!") },
        { Chat, "Guild > Chat_TInputField > 'Soup!' > (somebody speaks) > Skip > Exit > Send", MessageId.ChatSend,
            Line(2, $"2_{Gulls}", "Soup!") },

        { Plain + Guild, "Invite by name > 'Dora' > Cancel > Invite by name > 'Cleo' > OK", MessageId.InviteToGuild,
            new GuildInviteReq { TarPlayerID = { Cleo } } },
        { Guild + Alone, "Terns > SearchTip_TInputField > 'Gull' > Search_Btn > no Terns? > Close_Btn > (he comes back) > Terns"
            + " > Apply", MessageId.ApplyToGuild, new GuildEnterApplyReq { GuildIds = { Terns } } },
        { Guild + Alone + Young, "Rams? > (he grows) > Apply to all of them", MessageId.ApplyToGuild,
            new GuildEnterApplyReq { GuildIds = { Gulls, Terns }, BatchApply = true } },

        { Quests, "[Favour] Soup for the Lamplighter > (another quest is over) > Give up", MessageId.GiveUpTask,
            new TaskGiveUpReq { Id = 104 } },
        { Plain + Quests, "Soup for the Lamplighter > Give up > (another quest is over) > Yes", MessageId.GiveUpTask,
            new TaskGiveUpReq { Id = 104 } },
        { "a song", "Normal_ClickEvent > Note_ClickEvent > (the last note is found) > Play", MessageId.Activity,
            new CommonActivityReq { ActivityId = 117,
                SeasonEvePlayChapter = new SeasonEvePlayChapterReq { ChapterId = 2, NoteIds = { Tune, { 7, 3 } } } } },

        { Job + Novice, "Lampwright > Change job > (he is a Warden) > Change job", 0, null },
        { Job, "Change job > Close_Btn > (he comes back) > Change job", 0, null },
        { Job + Young, "Change job > (he grows) > Change job > Change job", MessageId.ChangeJob,
            new PlayerTransformJobReq { JobId = Stormwarden } },
        { Stats, "Stats > Plus > (he grows) > Confirm", MessageId.AllocateStats,
            new AllocateAttrPointReq { PlanIndex = 2, Points = { [6] = 2 } } },
        { Skills, "Settings > Whack > (he grows) > Slot3", MessageId.LoadSkill,
            new SkillLoadReq { OpType = SkillLoadOperation.SkillLoadOpLoad, IsManual = true, SocketNum = 2,
                Info = Skill(Whack, 2) } },
        { Mounts, "Mount_Btn > (somebody speaks) > Skip > Exit > Close_Btn", MessageId.SetMount,
            new PlayerMountsSetCfgReq { Tp = KraeRiderType.System, MountId = Cloudram } },
        { Main, "BuffSelect_DragBtn > (another effect ends) > Delete_Btn", MessageId.RemoveBuff,
            new ClientRemoveBuffReq { BuffGuid = 7 } },
        { Plain + Main, "7 > (another effect ends) > Yes", MessageId.RemoveBuff, new ClientRemoveBuffReq { BuffGuid = 7 } },

        { Bag, "7 > Use in Bulk > Max > (two teas are drunk) > Use", MessageId.UseItem,
            new ItemUseReq { ItemGuid = 12, ItemCount = 5 } },
        { Bag, "7 > Dismantle > Plus > (the apples are gone) > Btn", MessageId.DecomposeItem,
            new ItemDecomposeReq { DecomposeItem = { [12] = 2 } } },
        { Boots, "Dismantle > (the sword is gone) > Confirm", MessageId.DecomposeItem,
            new ItemDecomposeReq { DecomposeItem = { [22] = 1 } } },
        { Bag, "ItemSelect_DragBtn #1 > Remove? > " + Desk.Beside + " > (his hand is empty) > ItemSelect_DragBtn #1 > Remove",
            MessageId.EquipItem, Worn(32, EquipItemOprType.EquipOprTypeUnEquip) },
        { Bag, "(he wears his other things) > ItemSelect_DragBtn #1 > Remove", MessageId.EquipItem,
            Worn(32, EquipItemOprType.EquipOprTypeUnEquip) },
        { Boots, "Dismantle > " + Desk.Beside + " > (he comes back) > Dismantle", 0, null },
        { Plain + Bag, "Honeyclover Tea > Dismantle > '3' > (the apples are gone) > OK", MessageId.DecomposeItem,
            new ItemDecomposeReq { DecomposeItem = { [12] = 3 } } },
        { Plain + Bag, "Honeyclover Tea > (the apples are gone) > Use", MessageId.UseItem,
            new ItemUseReq { ItemGuid = 12, ItemCount = 1 } },
        { Plain + Bag, "Equipment > Pier Boots > Dismantle > (the sword is gone) > Yes", MessageId.DecomposeItem,
            new ItemDecomposeReq { DecomposeItem = { [22] = 1 } } },

        { "a merchant", "Shop > Harbour Blade > Max > (the money is spent) > Buy", 0, null },
        { "a merchant", "Shop > Harbour Blade > Max > Close_Btn > (he comes back) > Shop > Harbour Blade > Buy",
            MessageId.BuyCommodity, new BuyCommodityReq { CommodityId = 1104, Count = 1, Price = 320, NpcId = Merchant } },
        { Plain + "a merchant", "Shop > Harbour Blade > Buy > '3' > (the money is spent) > OK", 0, null },
        { Trade, "Sell > 7 > Price per? > (two teas are drunk) > Confirm > Confirm", MessageId.TradeSell,
            ForSale(12, count: 5, price: 20) },
        { Trade, "Sell > 7 > Price per? > (the apples are gone) > Confirm > Confirm", MessageId.TradeSell,
            ForSale(12, count: 7, price: 20) },
        { Plain + Trade, "Sell > Honeyclover Tea > (the apples are gone) > Sell... > Price per? > OK > '2' > OK",
            MessageId.TradeSell, ForSale(12, count: 2, price: 20) },
        { Plain + Auctions, "Mine > 300? > (he comes back) > 200? > Bid > '250' > OK", MessageId.Bid,
            new BiddingAuctionReq { AuctionId = 25, Price = 250, OpType = BiddingType.Manual } },
        { Plain + Trade, "Sell > Honeyclover Tea > Sell... > Price per? > '25' > Cancel > Sell... > Price per? > OK > OK",
            MessageId.TradeSell, ForSale(12, count: 7, price: 20) },
        { Auctions, "World Auction > Mine_Tog > 300? > Close_Btn > (he comes back) > World Auction > Bid > Confirm",
            MessageId.Bid, new BiddingAuctionReq { AuctionId = 25, Price = 210, OpType = BiddingType.Manual } },
        { Raffle, "Auto Buy > (the money is spent) > Draw 10 Times", 0, null },
        { Plain + Skills, "+ > (he comes back) > Learn", 0, null },
        { Plain + Stats, "Stats > + > (he comes back) > Apply", 0, null },

        { Mail, "Mail > Parcel > (a letter comes) > Claim", MessageId.ClaimMail, new ClaimMailReq { MailUid = { "full" } } },
        { Plain + Mail, "Parcel > (a letter comes) > Claim", MessageId.ClaimMail, new ClaimMailReq { MailUid = { "full" } } },
        { Plain + Mail, "Old > Delete > (the letter is over) > Yes", 0, null },
        { Plain + Main + Hunting, "ATTACK > ... > (the hog falls) > ATTACK", MessageId.CastSkill, Blow(Spark, Hog + 1, away: 8) },
        { Main + Hunting, "PeaceItem_ClickEvent > ... > (he falls) > Revive", MessageId.Revive, new EntityReliveReq() },
        { Main, "(he reads a letter) > (he falls) > Revive", MessageId.Revive, new EntityReliveReq() },
        { Plain + Main + Hunting, "(the window gets narrower) > Whack", MessageId.CastSkill, Blow(Whack * 10 + 1) },
    };

    public static readonly TheoryData<string, string, string> MeanwhileServices = new()
    {
        { Mail, "Mail > Old > (a letter comes) > Delete", "MailService.deleteMail read" },
        { Plain + Mail, "Old > Delete > (a letter comes) > Yes", "MailService.deleteMail read" },
        { Mail, "Mail > Parcel > Delete All > (a letter comes) > Confirm", "MailService.deleteMail read too, read, empty" },
        { Friends, "Friends > Avatar_Btn > (Ben is no friend any more) > Unfriend", $"FriendService.remove {Emil}" },
        { Plain + Friends, "Chat > Remove > (Ben is no friend any more) > Yes", $"FriendService.remove {Emil}" },
        { Strangers, "Requests > 1003? > (Gero asks) > Refuse #1", $"FriendService.refuse {Cleo}" },
    };

    public static readonly TheoryData<string, string, string> MeanwhileAnswers = new()
    {
        { Guild, "Guild Member > Gero? > (Gero leaves the guild)", "| 1 | / | 33 | Online | 0 | ... Hilda" },
        { Guild, "Guild Member > Gero? > (Hilda comes)", "| 2 | / | 33 | Online | 2 | ... Hilda | ... Gero" },
        { Bag, "7 > (two teas are drunk)", "| Honeyclover Tea | Owned | 5 |" },
        { Quests, "[Favour] Soup for the Lamplighter > (the soup is cooked)", "Soup for the Lamplighter ... | Hand in |" },
        { Trade, "Materials > For sale only > Close_Btn > (he comes back) > Materials", "| Puddle Drop | ... | 1/2 |" },
        { Trade, "Materials > Item name > 'Moss' > Confirm > 1/1? > Close_Btn > (he comes back) > Materials",
            "Item name ... | 1/2 |" },
        { Skills, "sign_plus > Close_Btn > Close_Btn > (he comes back)", "| Points | 3 |" },
        { Skills, "Skill_Btn > Full level > Lv.5? > " + Desk.Beside + " > Skill_Btn", "| Thick Skin | Lv.1 |" },
        { Strangers, Search + " > Cleo? > Close_Btn > (he comes back) > Recommended Friends", "No recommended friends" },
        { Strangers, "Recommended Friends", "No recommended friends" },
        { Mail, "Mail > News > (a letter comes)", "| Latest | ... 7/150 ... | News | The harbour office is glad" },
        { Plain + Mail, "Parcel? > (a letter comes)", "Latest" },
        { Plain + Mail, "Parcel?", "Tap a mail to read it." },
        { "a balloon", "Pebble Harbour", "already here" },
        { "a balloon", "Clover Meadow? > (he is elsewhere) > Clover Meadow", "already here" },
        { "a song", "(the last note is found)", "from both ends. | Play |" },
        { Stats, "Stats > (he is stronger) > (Ben is stronger)", "Base Stats | Might | 40 | Quickness | 12 |" },
        { Plain + Main, "(he casts) > (Ben casts)", "| 8" },
        { Main + Hunting, "(he casts) > PeaceItem_ClickEvent > (Ben casts)", "| 14m" },
        { Guild + Alone, "Terns? > Level > Level > Only those I can join > Close_Btn > (he comes back)",
            "| Rams | 12 | ... | Full | 11 | ... | Gulls | 13 | ... | Terns | 10 |" },
        { Guild + Alone, "Terns > Apply > ...", "Apply to all of them | Terns | Lv.10 |" },
        { Guild + Alone, "Terns? > Joining", "| Gulls | 13 | ... | Terns | 10 | ... | Full | 11 | ... | Rams | 12 |" },
        { Mail, "Mail > Old > Close_Btn > (he comes back) > Mail", "Claim All | Older |" },
        { Main, "[Favour]  A Garden With Feet > [Favour] A Garden With Feet > Accept? > Close_Btn > Open #1",
            "Harbour: Something for the Kettle ... | Hand in |" },
        { Auctions, "World Auction > 1/2? > Right_Btn > 2/2? > Mine_Tog", "| 300 | ... | 1/1 |" },
        { Trade, "Materials > Item name > 'Moss' > Confirm > 1/1? > Moss Tuft > 40? > Return_Btn",
            "| Item name | Moss Tuft | For Sale: 6 | 30 | 1/1 |" },
        { Guild, "Guild Member > Gero? > (Ida joins the guild)", "| 3 | / | 33 | Online | 2 | ... | Gero | ... | Ida |" },
        { Guild, "Fish on Fridays? > (the notice changes)", "| Cake on Mondays |" },
        { Bag, "7? > (he has sorted his things)", "| 9 | 7 | 5 |" },
        { Plain + Bag, "Honeyclover Tea > (he has sorted his things)", "x7" },
        { Chat + Whispered, "Guild", "No new messages" },
        { Plain + Friends, "Emil? > (Ben is no friend any more) > (he comes back)", "| Close | ... | Emil  Lv.31" },
        { Main, "(he is elsewhere)", "| Clover Meadow |" },
        { "a merchant", "Shop > Harbour Blade > (the sword is gone)", "| Driftwood Sword | 30 |" },
        { Stats, "Stats > Plus > (he grows)", "remaining: 30 | ... | 1 +1 |" },
        { Main, "(he grows)", "| Lv. | 61 | Job | 51 |" },
        { Quests, "[Favour] Soup for the Lamplighter > (the soup is over)",
            "Harbour: Something for the Kettle ... | Hand in |" },
        { Plain + Quests, "Soup for the Lamplighter > (the soup is over)",
            "| Something for the Kettle | ... Done: report back" },
        { Plain + Friends, "Emil  Lv.31? > (Gero asks)", "1007\nwants to be friends" },
        { Strangers, "Requests > 1003? > (Gero asks)", "| 1003 | ... | 1004 | ... | 1007 |" },
        { Trade, "Sell > 7? > (two teas are drunk)", "| 5 | 5 |" },
        { Guild, "Guild Member > Gero? > (the guild ends)", "| Join a guild | ... | Terns |" },
        { Plain + Guild, "Gero? > (the guild ends)", "| Create guild | ... | Terns " },
        { Chat, "Guild > (the guild ends)", "Join a guild to chat" },
        { Mounts, "Mount_Btn #1 > (the lent mount leaves)",
            "| Great Moss Hog | Lotte's raffle lends one, Granny Fennel's saddle wins one. | Universal Mount | Not owned |" },
        { Mounts, "", "| Wardrobe | Great Moss Hog |" },
        { "a merchant", "Shop > Harbour Blade > (the money is spent)", "| Anvil's Corner | 5 |" },
        { Skills, "Settings > (he learns)", "| Whack | Lv.3 |" },
        { Raffle, "(he draws)", "31/120" },
        { Main, "BuffSelect_DragBtn > (his feet are quicker)", "Quick Feet x9" },
        { Trade, "(nobody answers) > Sell > 7 > (all is answered)", "(2/3) ... | Price per Honeyclover Tea (Zeze) | 20 |" },
        { Strangers, "(nobody answers) > " + Search + " > (all is answered)", "| Cleo | Lv.0 | Request |" },
        { Strangers, "(nobody answers) > " + Search + " > (all is answered) > Requests", "| 1003 | ... | 1004 |" },
        { Mail, "Mail > Old? > (nobody answers) > Guild > System > (all is answered)", "| Older | ... | Parcel |" },
    };

    /// <inheritdoc cref="Saying"/>
    public sealed class Between(ScriptedWorld world) : IClassFixture<ScriptedWorld>
    {
        [Theory]
        [MemberData(nameof(MeanwhileButtons), MemberType = typeof(ButtonTests))]
        public Task What_happens_meanwhile_changes_nothing_that_one_says(string where, string taps, uint id, IMessage? said) =>
            new ButtonTests(world).HearAsync(where, taps, said is null ? null : $"{id} {said}", id, said);

        [Theory]
        [MemberData(nameof(MeanwhileServices), MemberType = typeof(ButtonTests))]
        public Task Nor_that_one_says_to_a_service(string where, string taps, string said) =>
            new ButtonTests(world).HearAsync(where, taps, said, 0, null);

        [Theory]
        [MemberData(nameof(MeanwhileAnswers), MemberType = typeof(ButtonTests))]
        public Task One_reads_how_it_is_by_now(string where, string taps, string told) =>
            new ButtonTests(world).ReadAsync(where, taps, told);
    }

    [Fact]
    public async Task A_double_tap_does_not_mean_the_button_that_comes_meanwhile()
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        Open(desk, data, Quests);
        Tap(desk, "[Favour] The Man in the Tent > Hand in", last: what =>
            desk.Touch(what, times: 2, before: () => Meanwhile(desk, "the man in the tent waits")));
        Assert.True(desk.Offers("Go"), desk.Texts);
    }

    private void Meanwhile(Desk desk, string what)
    {
        WorldState world = _game.World;
        PlayerState me = _game.Me;
        void Sync<T>(uint id, AutoSyncMirror<T> record, Action<T> change) where T : class, IMessage<T>, new()
        {
            T now = record.Value.Clone();
            change(now);
            world.Push(id, SyncIncrement.Between(record.Value, now, record.Version + 1));
        }
        void Goods(PackType pack, Action<IDictionary<long, ItemBaseInfo>> change) =>
            Sync(MessageId.SyncItems, me.Bag, bag => change(bag.PackInfo[(int)pack].Items));
        void Letters(Func<IEnumerable<object>, IEnumerable<object>> change)
        {
            var letters = (object[])((Dictionary<string, object?>)Services["MailService.getUserMailList"]!)["MailList"]!;
            _world.Server.Services["MailService.getUserMailList"] =
                ScriptedServer.Map(("MailList", change(letters).ToArray()));
            Service("MailService.newMailNotice", []);
        }
        void Service(string name, byte[] body) =>
            world.Apply(new ClientEvent(ClientEventKind.MicroPush) { Name = name, Body = body });
        int who = what.StartsWith("Ben", StringComparison.Ordinal) ? Ben : Ann;
        switch (what)
        {
            case "nobody answers":
                _world.Server.Speaks.Reset();
                return;
            case "all is answered":
                _world.Server.Speaks.Set();
                break;
            case "he comes back":
                _goBack();
                break;
            case "he presses the back key":
                desk.Ui.CloseTop();
                break;
            case "somebody speaks":
                _game.Get<Encounters>().Screens!.Talk(new DialogueRun(_game, null, 3017, 17));
                break;
            case "the window gets narrower":
                desk.Host.Input.ScreenSize = new(1728, 1080);
                break;
            case "he reads a letter":
                Go(desk, _game, "a quest's letter", null);
                break;
            case "he falls":
                world.Push(MessageId.ReviveInfo, new SyncClientPlayerReviveInfoNtf { BDead = true });
                _game.ReviveAt = DateTimeOffset.MinValue;
                break;
            case "he grows":
                Sync(MessageId.SyncRole, me.Role, role => (role.Level, role.JobLevel) = (61, 51));
                Sync(MessageId.SyncStats, me.StatPlans, stats => stats.AllPlanBaseProperty[2].AttrPoints = 31);
                break;
            case "he is a Warden":
                Sync(MessageId.SyncRole, me.Role, role => role.Career = Warden);
                break;
            case "he is a Lampwright":
                Sync(MessageId.SyncRole, me.Role, role => role.Career = Lampwright);
                break;
            case "he learns":
                Sync(MessageId.SyncSkills, me.Skills, skills =>
                    skills.SkillAssignPlans[1].SkillAssigns[Whack].SkillLevel = 3);
                break;
            case "he draws":
                Sync(MessageId.SyncLottery, me.Lottery, raffle => raffle.LotteryPool[201].DailyCount = 31);
                break;
            case "his feet are quicker" or "Ben's feet are quicker":
                var buff = new BuffInfo { BuffGuid = who == Ben ? 8 : 7, ConfigId = 6005, SourceId = Ann, PileCount = 9 };
                world.Push(MessageId.AttributeChange, new AOIAttrChange
                { EntityUuid = (ulong)who, BuffInfo = new AoIBuffInfo { AddBuffs = { buff } } });
                break;
            case "the lent mount leaves":
                Sync(MessageId.SyncMounts, me.Mounts, stable => stable.Mounts[3].OverdueTimeMs = Wording.NowMs - 1);
                break;
            case "he is stronger" or "Ben is stronger":
                var might = new Property { PropertyId = 1, Data = who == Ben ? 99 : 40 };
                world.Push(MessageId.PropertyChange,
                    new OnePropertyChange { Property = new AllProperty { EntityID = who, Propertys = { might } } });
                break;
            case "he casts" or "Ben casts":
                world.Push(MessageId.SkillCooldown, new SkillCdNotify
                {
                    Uuid = who,
                    Infos = { new SkillCdInfo { SkillId = DeepBreath, CdEndTimestampMs = who == Ben ? 5000 : 899_000 } }
                });
                break;
            case "his hand is empty":
                Sync(MessageId.SyncEquipment, me.Equipment, worn => worn.EquipPlans[1].ItemsEquipGrid.Remove(1));
                break;
            case "he wears his other things":
                Sync(MessageId.SyncEquipment, me.Equipment, worn => (worn.CurrentEquipPlan, worn.EquipPlans[2]) =
                    (2, new DBEquipPlan { ItemsEquipGrid = { [5] = 32 } }));
                break;
            case "he is a beginner":
                Sync(MessageId.SyncFunctions, me.Functions, open =>
                {
                    foreach (int function in (int[])[Functions.Bag, Functions.Trade, Functions.AutoBattle])
                        open.FunctionOpenInfos[function] = false;
                });
                break;
            case "the hogs leave":
                world.Push(MessageId.ViewChange, new AoIViewChangeData { LeaveAoi = { Hog - 1, Hog, Hog + 1 } });
                break;
            case "he is elsewhere":
                world.Push(MessageId.SwitchScene, new SwitchSceneLineResp { SceneEntry = 102 });
                break;
            case "the hog falls":
                world.Entities[Hog].Dead = true;
                break;
            case "another effect ends":
                world.Push(MessageId.AttributeChange,
                    new AOIAttrChange { EntityUuid = Ann, BuffInfo = new AoIBuffInfo { RemoveBuffs = { 6 } } });
                break;
            case "Cleo whispers":
                world.Social.AddWhisper(Cleo, false, "Cake?");
                break;
            case "the last page is sold":
                var before = _world.Server.Reply;
                _world.Server.Reply = heard => heard.Id == MessageId.Auctions
                    && QueryAuctionReq.Parser.ParseFrom(heard.Body).StartIndex > 1
                    ? (heard.Id, new QueryAuctionRes { TotalNum = 3 }.ToByteArray()) : before(heard);
                break;
            case "he is in a guild":
                world.Push(MessageId.GuildInfo, new GuildFullInfoNtf { Guid = Gulls });
                break;
            case "the guild ends":
                world.Push(MessageId.GuildInfo, new GuildFullInfoNtf());
                break;
            case "Gero leaves the guild":
                world.Push(MessageId.GuildMemberChange, new GuildMemberInfoChangeNtf
                {
                    Status = GuildMemberInfoChangeNtf.Types.ChangeType.Leave, Info = { new GuildMemberInfo { PlayerID = Gero } }
                });
                break;
            case "Ida joins the guild":
                world.Push(MessageId.GuildMemberChange, new GuildMemberInfoChangeNtf
                { Info = { new GuildMemberInfo { PlayerID = 1009, Name = "Ida", Level = 2, OfflineTime = -1 } } });
                break;
            case "the notice changes":
                GuildFullInfoNtf guild = world.Social.Guild!.Clone();
                guild.Announce = "Cake on Mondays";
                world.Push(MessageId.GuildInfo, guild);
                break;
            case "Hilda comes":
                world.Push(MessageId.GuildMemberChange, new GuildMemberInfoChangeNtf
                { Info = { new GuildMemberInfo { PlayerID = 1008, Name = "Hilda", Level = 9, OfflineTime = -1 } } });
                break;
            case "Ben is no friend any more":
                _world.Server.Services["FriendService.fetchFriendsInfo"] =
                    ScriptedServer.Map(("Friends", new object[] { Emil }));
                _game.Get<Friends>().Load();
                break;
            case "nobody asks any more":
                world.Social.FriendRequests.Clear();
                _world.Server.Services["FriendService.fetchApplicants"] = null;
                _game.Get<Friends>().Load();
                break;
            case "Gero asks":
                Service("FriendService.onFriendApply", MiniPack.Serialize(new object[] { Gero }));
                break;
            case "a letter comes":
                Letters(letters => letters.Prepend(Letter("newest", "Latest")));
                break;
            case var _ when what.EndsWith(" letters come", StringComparison.Ordinal):
                int more = int.Parse(what.Split(' ')[0], CultureInfo.InvariantCulture);
                Letters(letters => letters.Concat(Enumerable.Range(1, more).Select(i => Letter($"{i}", $"Letter {i}"))));
                break;
            case "the letter is over":
                Letters(letters => letters.Where(letter => !Equals(((Dictionary<string, object?>)letter)["MailId"], "read")));
                break;
            case "Emil is no friend any more":
                _world.Server.Services["FriendService.fetchFriendsInfo"] =
                    ScriptedServer.Map(("Friends", new object[] { Ben }));
                _game.Get<Friends>().Load();
                break;
            case "two teas are drunk":
                Goods(PackType.Item, things => things[12].Stack = 5);
                break;
            case "one apple is left":
                Goods(PackType.Item, things => things[11].Stack = 1);
                break;
            case "he has sorted his things":
                Sync(MessageId.SyncItems, me.Bag, bag => bag.PackInfo[(int)PackType.Item].SortedIndex.Add(
                    new Dictionary<long, long> { [13] = 1, [12] = 2, [11] = 3 }));
                break;
            case "the boots are gone":
                Goods(PackType.Equip, things => things.Remove(22));
                break;
            case "he has nothing to wear":
                Goods(PackType.Equip, things => things.Clear());
                break;
            case "the apples are gone":
                Goods(PackType.Item, things => things.Remove(11));
                break;
            case "the sword is gone":
                Goods(PackType.Equip, things => things.Remove(21));
                break;
            case "the money is spent":
                Sync(MessageId.SyncItems, me.Bag, bag => (bag.Currency[1], bag.Currency[3]) = (5, 5));
                break;
            case "another quest is over":
                Sync(MessageId.SyncTasks, me.Tasks, tasks => tasks.Infos.Remove(103));
                break;
            case "the man in the tent waits":
                Sync(MessageId.SyncTasks, me.Tasks, tasks => tasks.Infos[103].Status = TaskState.Running);
                break;
            case "the soup is over":
                Sync(MessageId.SyncTasks, me.Tasks, tasks => tasks.Infos.Remove(104));
                break;
            case "the soup is cooked":
                Sync(MessageId.SyncTasks, me.Tasks, tasks => tasks.Infos[104].Status = TaskState.Finish);
                break;
            case "the last note is found":
                Sync(MessageId.SyncActivities, me.Activities, all =>
                {
                    PlayerSeasonEveChapterInfo song = all.ActivityInfo[117].ActivityParam.SeasonEve.ChapterInfo[2];
                    song.Notes[7] = 3;
                    _game.Get<SeasonEve>().Clues(2).ForEach(clue => song.Clues[clue] = true);
                });
                break;
            default:
                Assert.Fail($"Nobody knows how '{what}' happens.");
                break;
        }
        desk.Frame();
        // Plain windows look again as they are drawn, and whoever asks for names asks twice.
        _ = desk.Texts;
        AwaitAll(desk);
        AwaitAll(desk);
    }
}
