using OrrinKRAE.Server.Tests;
using Proxa;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Screens that others drew, seen by somebody who has friends, letters, company, a guild and things to trade.</summary>
public sealed class PlainCompanyTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    private const long Tilda = 901, Hake = 902, Stranger = 903;

    [Fact]
    public async Task Friends_and_letters()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Sociable");
        await desk.Visitor.UntilFriendsAsync(Tilda, Hake);
        SocialState social = desk.Game.World.Social;
        social.AddWhisper(Stranger, false, "Who are you?");
        social.AddWhisper(Tilda, true, "Good morning!");
        social.AddWhisper(Tilda, false, "Soup?");
        UiPanel friends = Open(desk, "UI_Sys_FriendPanel");
        FriendsPageView sections = SocialWindowView.Of(friends.View).FriendsPage;
        sections.Friends!.On = true;
        desk.Look();
        Assert.False(sections.Recent!.On);
        var people = (UiLoopList)sections.FriendChat.People.List!;
        desk.Desk.Until(() => people.Count > 1);
        PersonView.Of(people.Cells[0]).Choose!.Click();
        desk.Look();
        // Nobody at all has a row of his own.
        desk.Game.Get<Friends>().All.Clear();
        social.Version++;
        social.AddWhisper(Stranger, false, "Hello?");
        desk.Look();

        social.FriendRequests.Add(Stranger);
        Open(desk, "UI_Sys_Friend_AddFriendPanel");
        desk.Game.Get<Friends>().Search("Tilda Reed");
        desk.Look();
        social.FriendRequests.Clear();
        social.MailNotices++;
        Open(desk, "UI_Sys_MailPanel");
        desk.Game.Get<Mailbox>().ClaimAll();
        desk.Look();
        desk.Game.Get<Mailbox>().ShowKind(Mailbox.Guild);
        desk.Look();
        desk.End();
    }

    [Fact]
    public async Task A_party()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Leader");
        var party = new TeamTotalDetailInfo();
        for (int i = 0; i < 4; i++)
            party.MemberList[i] = new TeamMemberDetailInfo
            {
                Guid = i == 0 ? desk.Game.World.SelfId : i, TeamIndex = i + 1,
                Name = $"Member {i}", Title = (TeamTitleType)(i == 0 ? 2 : 1), Job = 1000, Gender = 1,
                MapId = (int)desk.Game.World.SceneEntry, OnlineState = (TeamMemberOnlineState)i
            };
        desk.Game.World.Social.Party = party;
        Open(desk, "UI_Sys_TeamPanel");
        Open(desk, "UI_Sys_InviteFriendPanel");
        desk.Game.Get<PartyDesk>().Invite(Tilda);
        desk.Look();
        desk.End();
    }

    [Fact]
    public async Task A_guild()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Founder");
        UiPanel guilds = Open(desk, "UI_Sys_GuildPanel");
        Choose(1);
        desk.Game.Get<GuildSearch>().SortBy(GuildSearch.Column.Level);
        Choose(0);
        desk.Game.World.Social.Guild = new GuildFullInfoNtf
        {
            Guid = 1, Name = "Gulls", IconInfo = new GuildHeadIcon { BackgroundType = 1, IconType = 1, Star = 3 },
            MemberInfo = { new GuildMemberInfo { Name = "Ann", Official = 1, Career = 1000, Level = 9, OfflineTime = -1 },
                new GuildMemberInfo { Name = "Ben", Official = 20, Career = 1000, Level = 3 } },
        };
        desk.Look();
        Choose(1);
        desk.End();

        void Choose(int page)
        {
            var tabs = (UiLoopList)GuildWindowView.Of(guilds.View).TitleBar.Tabs.List!;
            GuildTabView.Of(tabs.Cells[page]).Choose!.Click();
            desk.Look();
        }
    }

    [Fact]
    public async Task Goods_and_lots()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Trader");
        UiPanel trade = Open(desk, "UI_Sys_TradePanel");
        Market market = desk.Game.Get<Market>();
        desk.Desk.Until(() => market.Items.Any(item => market.Count(item) > 0));
        market.OpenItem(market.Items.First(item => market.Count(item) > 0));
        desk.Look();
        Stall stall = desk.Game.Get<Stall>();
        new ColumnTabView(TabsOf(trade)[1]).Choose!.Click();
        // What is put there before the server has answered goes with its answer.
        desk.Desk.Until(() => stall.Version > 0);
        stall.Mine.Add(new CCommodityInfo { ItemId = "201", ItemPrice = 5, Quantity = 2 });
        stall.Mine.Add(new CCommodityInfo { ItemId = "201", ItemPrice = 5, SuspensionTime = 1 });
        long now = Wording.NowSeconds;
        desk.Desk.Until(() => Wording.NowSeconds > now);
        desk.Look();
        // Where nothing lay before, a tap asked for something to sell.
        trade.View!.Root.Collect<UiLoopList>().First(list => list.Running && list.Count > 1).Cells[0]
            .Root.Collect<Button>()[0].Click();
        Assert.NotNull(desk.Desk.Ui.Find<SocialConfirm>());

        Open(desk, "UI_Sys_AuctionPanel");
        AuctionHouse house = desk.Game.Get<AuctionHouse>();
        house.Choose(AuctionType.World, onlyMine: false, perPage: 9);
        house.Load();
        desk.Desk.Until(() => house.Lots.Count > 0);
        desk.Look();
        desk.End();

        static IReadOnlyList<UiView> TabsOf(UiPanel trade) => trade.View!.Root.Collect<WidgetList>()
            .First(list => list.Cells.Count == 2 && list.Cells[0].Prefab == "ui_com_maxtab_typelistwidget").Cells;
    }

    private static UiPanel Open(PlainDesk desk, string name)
    {
        UiPanel panel = UiRegistry.CreatePanel(name, desk.Game)!;
        desk.Open(panel);
        return panel;
    }
}
