using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

public sealed class MainScreenTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const string Party = "UI_Sys_TeamPanel", Guild = "UI_Sys_GuildPanel", Quests = "UI_Sys_TaskPanel",
        Trade = "UI_Sys_TradePanel", Mail = "UI_Sys_MailPanel", Stats = "UI_Sys_RolePanel", Skills = "UI_Sys_SkillPanel",
        Bag = "UI_Sys_BagPanel", Mounts = "UI_Sys_WardrobePanel", Friends = "UI_Sys_FriendPanel",
        Menu = "UI_Sys_MainFunctionMenuPanel", Chat = "UI_Sys_ChatPanel";

    public static readonly Rows<Row> Words = new()
    {
        At(Main).Then(IsElsewhere).Reads("| Clover Meadow |"),
        At(Main).Then(Grows).Reads("| Lv. | 61 | Job | 51 |"),
        At(Main, Hunting)
            .Then(Hears(MessageId.Reward, new GetRewardNotify { Rewards = { Thing(1, 100, 30), Thing(1, 101, 10) } }))
            .Reads("+30 Base EXP   +10 Job EXP"),
        Plainly(Main).Reads("Emil"),
        Plainly(Main).Tap("Menu", "Music: on").Reads("Music: off"),
        Plainly(Main).Tap("Menu", "Mail").Reads("Parcel"),
        At(Main).Reads("Get Whispercap"),
        At(Menu).Tap("Wardrobe").Reads("Wardrobe is not unlocked"),
        At(Main).Reads("| Manual Combat | ... | Pebble Harbour | 3,4 | Ch. 3 |"),
        Plainly(Main).Tap("4").Reads("| Skills | Close | Points: 1st job 3 |"),
        Plainly(Menu).Reads("Music")
            .Reads("| Menu | Close | Music: on | Sounds: on | Bag | Hero | Skills | Quests | Party  (3) "
                + "| Guild | Friends  (1) " + "| Mail | "),
    };

    public static readonly Rows<Row> Offers = new()
    {
        Plainly(Main).Tap("Bag", "Close").IsNotOffered("Apple Slice"),
        At(Main).Reads("Trade").Then(IsABeginner).IsNotOffered("Trade"),
        At(Main).Reads("Backpack").Then(IsABeginner).IsNotOffered("Backpack"),
    };

    public static readonly Rows<Row> Doors = new()
    {
        At(Menu).Tap("Backpack").Opens(Bag),
        At(Menu).Tap("Character").Opens(Stats),
        At(Menu).Tap("Skills").Opens(Skills),
        At(Menu).Tap("Quests").Opens(Quests),
        At(Menu).Tap("Party").Opens(Party),
        At(Menu).Tap("Guild").Opens(Guild),
        At(Menu).Tap("Friends").Opens(Friends),
        At(Menu).Tap("Mail").Opens(Mail),
        At(Menu).Tap("Trade").Opens(Trade),
        At(Menu).Tap("Auction").Opens("UI_Sys_SelfAuctionPanel"),
        At(Menu).Tap("Mount").Opens(Mounts),
        At(Menu).Tap("Set_Btn").Opens("UI_Sys_SetupPanel"),
        At(Main).Tap("Main_ClickEvent").Opens(Menu),
        At(Main).Tap("Bag_ClickEvent").Opens(Bag),
        At(Main).Tap("Open #1").Opens(Quests),
        At(Main).Tap("Trade").Opens(Trade),
        At(Main).Tap("Open #2").Opens(Stats),
        At(Main).Tap("Open #3").Opens("UI_Sys_BigMapPanel"),
        At(Main).Tap("ChatBox").Opens(Chat),
        At(Main).Tap("People").Opens(Mail),
    };

    public static readonly Rows<Row> Looks = new()
    {
        At(Menu)
            .Sees("| main_icon_bag_01 | Backpack | main_icon_job_011 | Character | main_btn_menu_skill "
                + "| Skills | main_icon_task_01 "
                + "| Quests | main_icon_team_01 | Party | main_btn_menu_guild | Guild | main_icon_friend_00 " + "| Friends | ... "
                + "| main_icon_trade | Trade | main_icon_auction_01 | Auction | main_btn_menu_exterior " + "| Wardrobe |"),
        At(Main).Tap("Party").SeesChosen("Party"),
        At(Main).SeesWaiting("Menu, 1"),
        At(Main, Poor).Then(NobodyAsksAnyMore).SeesWaiting(""),
        At(Main).SeesArrows("left"),
        At(Main).Tap("Fold").SeesArrows("right"),
    };

    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);

    [Theory, MemberData(nameof(Offers))]
    public Task What_cannot_be_is_not_offered(Words row) => Offers[row].TryAsync(world);

    [Theory, MemberData(nameof(Doors))]
    public Task One_comes_there(Words row) => Doors[row].TryAsync(world);

    [Theory, MemberData(nameof(Looks))]
    public Task One_sees_how_it_is(Words row) => Looks[row].TryAsync(world);

    private static Turn NobodyAsksAnyMore => now =>
    {
        now.Game.World.Social.FriendRequests.Clear();
        now.Server.Services["FriendService.fetchApplicants"] = null;
        now.Game.Get<Friends>().Load();
    };
}
