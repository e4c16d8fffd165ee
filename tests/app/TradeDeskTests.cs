/*
 * Runs market, stall, auction house and guild search against a ScriptedServer, whose Reply decides
 * what comes back for a request: a body, an empty one, an error, or null for no answer at all. A
 * test usually enters with a GameClient, builds a Desk around it and takes the objects under test
 * from the game with Get, which are the same ones the panels work on. Answers come in while the
 * desk runs, so expectations are awaited with Until or Wait. Where the requests themselves matter,
 * server.Take hands them over in the order they were heard.
 */
using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What exchange and auctions show of what the server says, and what they let a player ask for.</summary>
public sealed class TradeDeskTests
{
    /// <summary>
    /// OnPage has to equal the page size the market works with, as the scripted server cuts its
    /// pages by it.
    /// </summary>
    private const int Moss = 201, Drop = 202, OnPage = 30;

    [Fact]
    public async Task Offers_belong_to_the_item_that_was_asked_for_last_and_no_page_lies_behind_the_last()
    {
        // 61 offers make two full pages and a third with a single one. The reply below reads this
        // variable anew for each request, so lowering it later changes what the server says.
        int offers = 2 * OnPage + 1;
        using var server = new ScriptedServer
        {
            Reply = heard =>
            {
                var asked = SQueryProductByParamRequest.Parser.ParseFrom(heard.Body);
                // Page 1 gets 61 cut to 30, page 3 gets 61 - 60 = 1, and a page behind the last
                // gets 0 instead of a negative count.
                int count = Math.Clamp(offers - (asked.PageNo - 1) * OnPage, 0, OnPage);
                var page = new CQueryProductByParamWithPage { TotalCount = offers };
                page.DataList.AddRange(Enumerable.Repeat(new CCommodityInfo { ItemId = asked.ItemId }, count));
                return (heard.Id, new CQueryProductByParamWithPageResp { Data = page }.ToByteArray());
            },
        };
        using GameClient client = await server.EnterAsync();
        using var desk = new Desk();
        var market = desk.Game(client: client).Get<Market>();
        // Both items are asked for without waiting in between, so the answer for Moss may come
        // when Drop is already open. The server puts the requested ItemId into the offers, which
        // is how a wrong list gives itself away.
        market.OpenItem(Moss);
        market.OpenItem(Drop);
        desk.Until(() =>
        {
            // Checked on every look and not only at the end, so that a list of Moss shown for just
            // a moment fails too.
            Assert.All(market.Listings, listing => Assert.Equal(Drop, Market.ItemOf(listing)));
            return market.Listings.Count == OnPage;
        });
        Assert.Equal((1, 3), (market.Page, market.Pages));
        // The second turn does not wait for the page of the first and must still count, from 1 to
        // 3.
        market.Turn(1);
        market.Turn(1);
        desk.Until(() => market is { Page: 3, Listings.Count: 1 });

        // Now 60 offers fill exactly two pages, and page 3, where the market stands, comes back
        // empty. It has to step back to page 2 by itself.
        offers--;
        market.Load();
        desk.Until(() => market is { Page: 2, Pages: 2, Listings.Count: OnPage });
    }

    /// <summary>They have nothing but their texts. What is found by its place in the file lies before these.</summary>
    [Theory]
    [InlineData("Materials", "0: 5 | 2: Moss Tuft | 3: For Sale: 7")]
    [InlineData("Materials > Moss Tuft", "0: Moss Tuft | 1: 6 | 2: 01:30")]
    [InlineData("Sell", "1: 6 | 2: Moss Tuft | 3: Public Listings: 1h")]
    [InlineData("Auction", "7: Moss Tuft | 8: Ended | 9: 60 | 10: 80 | 11: Increase Bid | 12: Outbid")]
    public async Task On_rows_that_others_drew_each_word_stands_where_it_belongs(string taps, string reads)
    {
        // The layout gets 13 words to write on, behind 70 nodes that only fill places.
        const int Texts = 13, Others = 70;
        // 5459 seconds are 1 hour, 30 minutes and 59 seconds. The rows expect 01:30 and 1h, and
        // the 59 seconds are the time the test may take before the minute changes.
        var offers = new CQueryProductByParamWithPage
        {
            DataList = { new CCommodityInfo { ItemId = $"{Moss}", ItemPrice = 6, PublicityTime = Wording.NowSeconds + 5459 } },
        };
        var stock = new ItemInventoryInfo { ItemId = $"{Moss}", InventoryQuantity = 7, MinPrice = 5 };
        // Its two prices differ, so the row shows which of them stands where: 60 at word 9 and 80
        // at word 10. No end is set, and the row expects Ended.
        var lot = new BiddingAuctionItem { ItemId = Moss, ItemPrice = 60, BiddingPrice = 80, OwnerId = 5, IsBidded = true };
        using var server = new ScriptedServer
        {
            Reply = heard => (heard.Id, heard.Id switch
            {
                MessageId.TradeStock =>
                    new ItemInventoryInfoByItemIdResponse { Data = new() { ItemInventoryInfos = { stock } } }.ToByteArray(),
                MessageId.TradeListings => new CQueryProductByParamWithPageResp { Data = offers }.ToByteArray(),
                MessageId.TradeBooth => new CQueryPlayerBoothInfoResp { Data = offers }.ToByteArray(),
                MessageId.Auctions => new QueryAuctionRes { Auctions = { lot } }.ToByteArray(),
                _ => [],
            }),
        };
        using GameClient client = await server.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        // These are the places of the words among the nodes. The box is node 0 and the fillers are
        // 1 to 70, so the words are 71 to 83. If the number of nodes before them changes, this
        // range must change with it.
        string texts = string.Join(", ", Enumerable.Range(1 + Others, Texts)),
            others = string.Concat(Enumerable.Repeat(""", { "p": 0 }""", Others)),
            drawn = string.Concat(Enumerable.Range(0, Texts).Select(i =>
                $$""", { "n": "word {{i}}", "p": 0, "rt": [0, 0, 1, 1, 0, 0, 0, 0, 0.5, 0.5], "c": [{ "t": "txt" }] }"""));
        using Desk desk = Desk.With($$"""{ "nodes": [{ "c": [{ "t": "box", "txt": [{{texts}}] }] }{{others}}{{drawn}}] }""",
            "ui_sys_tradecellfolderlist_comwidget", "ui_sys_tradecellreturnlist_comwidget",
            "ui_sys_tradecellmystalllist_comwidget", "ui_sys_auctionlistitemwidget");
        UiContext game = desk.Game(data, client);
        game.World.PushRecord(MessageId.SyncGuild, new DBRoleGuildInfo { GuildId = 7 });
        Assert.True(desk.Ui.Open(UiRegistry.CreatePanel("UI_Sys_TradePanel", game)!));
        foreach (string tap in taps.Split(" > "))
        {
            // The name of the item is no touch in this test. It opens the item at the market
            // directly, and the other steps are touched on the screen.
            if (tap == data.Rules.NameOf(Moss))
                game.Get<Market>().OpenItem(Moss);
            else
                desk.Touch(tap);
        }
        // Writes down the first row as number and text, taking the number from the name of the
        // node. Empty words are left out, so a row that starts with 1 also says that word 0 is
        // empty. Grouping by parent keeps words of several cells from being mixed.
        string Row() => string.Join(" | ", desk.Seen<Label>()
            .Where(label => label.Text.Length > 0 && label.Object.Name.StartsWith("word ", StringComparison.Ordinal))
            .GroupBy(word => word.Object.Parent).Take(1).SelectMany(row => row)
            .Select(word => $"{word.Object.Name.Split(' ')[1]}: {word.Text}"));
        desk.Wait(1000, () => Row() == reads);
        // Compares once more after the waiting, so that a failure shows both rows and not merely
        // that time ran out.
        Assert.Equal(reads, Row());
    }

    [Fact]
    public async Task Whoever_comes_too_late_sees_that_it_is_gone()
    {
        bool sold = false;
        using var server = new ScriptedServer
        {
            Reply = heard =>
            {
                // Stays true once a purchase was heard. From then on listings come back empty, as
                // if somebody else had been faster.
                sold |= heard.Id == MessageId.TradeBuyGoods;
                if (heard.Id == MessageId.TradeBuyGoods)
                    return (MessageId.Error, new APIErrorMsg { ErrorCode = 7, OriginMsgId = heard.Id }.ToByteArray());
                var page = new CQueryProductByParamWithPage();
                if (!sold)
                    page.DataList.Add(new CCommodityInfo { ItemId = $"{Moss}", Quantity = 1, ItemPrice = 5 });
                return (heard.Id, new CQueryProductByParamWithPageResp { Data = page }.ToByteArray());
            },
        };
        using GameClient client = await server.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var questions = new NotedQuestions();
        var market = desk.Game(data, client, questions: questions).Get<Market>();
        market.OpenItem(Moss);
        desk.Until(() => market.Listings.Count == 1);
        market.Buy(market.Listings[0]);
        // Buy only puts a question, so this answer is what makes the order go out.
        questions.Answer();
        // The server sends an error for the purchase and no new list with it. The offer that was
        // there must vanish all the same.
        desk.Until(() => market.Listings.None);
    }

    [Fact]
    public async Task Lots_are_asked_for_once_whenever_they_come_into_sight()
    {
        using var server = new ScriptedServer { Reply = heard => (heard.Id, []) };
        using GameClient client = await server.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        game.World.PushRecord(MessageId.SyncGuild, new DBRoleGuildInfo { GuildId = 7 });
        AuctionHouse house = game.Get<AuctionHouse>();
        // Waits until the lots are known, which the empty answer is enough for. Without the wait
        // the panel could be closed before its request was answered.
        void Look(TradePanel panel)
        {
            Assert.True(desk.Ui.Open(panel));
            desk.Until(() => house.Lots.Known);
        }
        var panel = new TradePanel(game) { Section = TradePanel.Auction };
        Look(panel);
        // Money comes and goes for many reasons.
        game.World.PushRecord(MessageId.SyncItems, new DBItemsInfo { Currency = { [1] = 5 } });
        desk.Frame();
        panel.Close();
        Look(new TradePanel(game) { Section = TradePanel.Auction });
        // Serves as an end mark. Requests are taken in order, so a superfluous question for the
        // lots would stand before Revive and push it out of the three places compared below.
        client.Revive();

        Assert.Equal([MessageId.Auctions, MessageId.Auctions, MessageId.Revive],
            [server.Take().Id, server.Take().Id, server.Take().Id]);
    }

    [Fact]
    public async Task Filters_end_with_their_panel()
    {
        using var server = new ScriptedServer { Reply = heard => (heard.Id, []) };
        using GameClient client = await server.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        void OpenAll()
        {
            foreach (string name in (string[])["UI_Sys_TradePanel", "UI_Sys_AuctionPanel", "UI_Sys_GuildPanel"])
                Assert.True(desk.Ui.Open(UiRegistry.CreatePanel(name, game)!));
        }
        OpenAll();
        // These objects outlive the panels, as the comparison at the end reads the same ones.
        // Their filters would therefore stay if nobody reset them.
        var (market, house, guilds) = (game.Get<Market>(), game.Get<AuctionHouse>(), game.Get<GuildSearch>());
        market.ShowOnlyForSale(true);
        house.ShowOnlyMine(true);
        guilds.ShowOnlyJoinable(true);
        guilds.SortBy(GuildSearch.Column.Level);
        guilds.Search("Wicks");
        // Closes what OpenAll opened. The second opening then has to find everything unfiltered,
        // unsorted and without a search text.
        desk.Ui.CloseLayer(UiLayer.TopBar);
        OpenAll();
        Assert.Equal((false, false, false, "", default),
            (market.OnlyForSale, house.OnlyMine, guilds.OnlyJoinable, guilds.Text, guilds.Sorting));
    }

    [Fact]
    public async Task Whoever_is_refused_reads_why_and_finds_empty_stalls_instead_of_none()
    {
        using var server = new ScriptedServer
        {
            Reply = heard => (MessageId.Error, new APIErrorMsg { ErrorCode = 7, OriginMsgId = heard.Id }.ToByteArray()),
        };
        using GameClient client = await server.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        var (market, stall, house, guilds) =
            (game.Get<Market>(), game.Get<Stall>(), game.Get<AuctionHouse>(), game.Get<GuildSearch>());
        market.ShowKind(Market.Kinds[0].Type);
        // The goods of a kind appear although the server refuses every request, so they do not
        // depend on its answer. The message must be the text that the rules give for error 7.
        desk.Until(() => market.Items.Count > 0 && game.Messages.Now == game.Rules.Error(7));
        market.OpenItem(market.Items[0]);
        stall.Load();
        house.Choose(AuctionType.World, onlyMine: false, perPage: 9);
        house.Load();
        guilds.Load();
        // A refusal has to end the waiting: lists become empty ones instead of staying unknown.
        // The four are awaited together, as their answers come in any order.
        desk.Until(() => market.Listings.None && stall.Mine.None && house.Lots.None && guilds.Nobody);
    }

    [Fact]
    public async Task Where_nobody_answers_one_sees_the_goods_and_empty_stalls_all_the_same()
    {
        using var server = new ScriptedServer { Reply = _ => null };
        using GameClient client = await server.EnterImpatientAsync(TimeSpan.FromSeconds(1));
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        var (market, stall) = (game.Get<Market>(), game.Get<Stall>());
        market.ShowKind(Market.Kinds[0].Type);
        stall.Load();
        desk.Until(() => market.Items.Count > 0 && stall.Mine.None);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_price_that_comes_late_asks_nobody_who_has_left(bool plain)
    {
        const int Apples = 7;
        // The price alone stays unanswered, so that the test can send it at a moment of its own
        // choice.
        using var server = new ScriptedServer { Reply = heard => heard.Id == MessageId.TradePrice ? null : (heard.Id, []) };
        using GameClient client = await server.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(client, new WorldState(() => 0), data);
        // The pack holds one stack of 7. On the drawn panel the test touches it by that count, in
        // the plain windows by its name.
        game.World.PushRecord(MessageId.SyncItems, new DBItemsInfo
        {
            PackInfo = { [1] = new DBPackInfo { Items = { [1] = new() { ItemGuid = 1, ItemEntry = Moss, Stack = Apples } } } },
        });
        Ui? windows = plain ? desk.PlainWindows(game) : null;
        // Plain windows put their own questions, so the game must use those for Asking to tell the
        // truth, and they must be drawn for a touch to find its word.
        if (windows is not null)
            (game.Questions, desk.Plain!.Tell) = (windows.Questions, () => windows.DrawInFront([]));
        // Goes from opening up to the request for the price and returns with the answer still
        // owed. Requests heard before it are taken and dropped, with a frame after each so that
        // the desk goes on.
        void Ask()
        {
            windows?.Open(new MarketWindow());
            Assert.True(plain || desk.Ui.Open(UiRegistry.CreatePanel("UI_Sys_TradePanel", game)!));
            foreach (string tap in plain ? (string[])["Sell", data.Rules.NameOf(Moss), "Sell..."] : ["Sell", $"{Apples}"])
                desk.Touch(tap);
            while (server.Take().Id != MessageId.TradePrice)
                desk.Frame();
        }
        Ask();
        // One of the two ways to leave applies, depending on plain. In both cases the price is
        // still on its way.
        desk.Ui.CloseLayer(UiLayer.TopBar);
        windows?.Open(null);
        server.Push(MessageId.TradePrice);
        // That nothing happens cannot be awaited, so the late price gets some time to arrive and
        // do harm.
        desk.Wait(20);
        Assert.False(game.Questions.Asking);
        // The counter-check: whoever stays is asked after the same message. Without it the test
        // would also pass if a pushed price never led to a question.
        Ask();
        server.Push(MessageId.TradePrice);
        desk.Until(() => game.Questions.Asking);
    }

    /// <summary>It tells of what he chose before. One that names nothing counts.</summary>
    [Theory]
    [InlineData("5", 20)]
    [InlineData("", 10)]
    public async Task A_late_price_is_no_price(string named, long offered)
    {
        int answers = 0;
        using var server = new ScriptedServer
        {
            Reply = heard => (heard.Id, new FindItemPriceResponse
            {
                Data = new FindItemPrice
                { ItemId = answers++ == 0 ? named : $"{Moss}", MaxPrice = 99, RecommendedPrice = answers * 10 },
            }.ToByteArray()),
        };
        using GameClient client = await server.EnterAsync();
        using var desk = new Desk();
        // Entering may already have used up answers, and the one with the given name has to be the
        // first that the stall gets.
        answers = 0;
        long asked = 0;
        desk.Game(client: client).Get<Stall>().Sell(new ItemBaseInfo { ItemEntry = Moss }, (_, _, usual, _) => asked = usual);
        desk.Until(() => asked > 0);
        // A price for item 5 is passed over, so 20 can only come from a second answer. One without
        // a name is taken at once and gives 10.
        Assert.Equal(offered, asked);
    }

    [Fact]
    public async Task Whoever_taps_sell_again_sees_what_was_sold_meanwhile()
    {
        using var server = new ScriptedServer { Reply = heard => (heard.Id, []) };
        using GameClient client = await server.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        Assert.True(desk.Ui.Open(UiRegistry.CreatePanel("UI_Sys_TradePanel", desk.Game(data, client))!));
        for (int i = 0; i < 2; i++)
        {
            desk.Touch("Sell");
            // Takes everything up to and including the question for the booth, so the second round
            // is only content with a new one.
            while (server.Take().Id != MessageId.TradeBooth)
                desk.Frame();
        }
    }

    /// <summary>Each of them is a cell on the screen.</summary>
    [Fact]
    public void A_server_that_allows_stalls_without_end_gives_many()
    {
        using var desk = new Desk();
        UiContext game = desk.Game();
        game.World.PushRecord(MessageId.SyncTrade, new DBUserTradeInfo { StallsNum = int.MaxValue });
        // The number of the server is not taken at its word, since int.MaxValue cells could not be
        // built. The range leaves the exact limit open.
        Assert.InRange(game.Get<Stall>().Slots, 100, 1000);
    }

    /// <summary>
    /// Prices come as doubles and are asked for as whole numbers that fit an int. 1e13 is cut to
    /// int.MaxValue and 50.7 becomes 50. A highest price below the lowest is raised to it, so 50.7
    /// and 20 give 50 and 50.
    /// </summary>
    [Theory]
    [InlineData(5, 1e13, 5, int.MaxValue)]
    [InlineData(1e13, 0, int.MaxValue, int.MaxValue)]
    [InlineData(50.7, 20, 50, 50)]
    public async Task Whatever_price_a_server_allows_can_be_said(double lowest, double highest, long least, long most)
    {
        using var server = new ScriptedServer
        {
            Reply = heard => (heard.Id,
                new FindItemPriceResponse { Data = new FindItemPrice { MinPrice = lowest, MaxPrice = highest } }.ToByteArray()),
        };
        using GameClient client = await server.EnterAsync();
        using var desk = new Desk();
        (long, long, long)? asked = null;
        desk.Game(client: client).Get<Stall>().Sell(new ItemBaseInfo { ItemEntry = Moss },
            (from, to, usual, _) => asked = (from, to, usual));
        desk.Until(() => asked is not null);
        // The server recommends nothing, which reads as 0, so the usual price is expected to be
        // lifted to the lowest.
        Assert.Equal((least, most, least), asked);
    }

    [Fact]
    public async Task Nobody_can_ask_for_more_than_a_number_holds()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var questions = new NotedQuestions();
        UiContext game = desk.Game(data, questions: questions);
        game.Get<Market>().Buy(new CCommodityInfo { ItemPrice = 99_999_999, Quantity = 50 });
        // Bounds are lowest, highest and first value. 50 pieces would cost 4,999,999,950, more
        // than an int holds. 2,147,483,647 / 99,999,999 is a little over 21, so 21 is the most
        // that can be paid for.
        Assert.Equal((1, 21, 1), questions.Bounds);
        game.Get<AuctionHouse>().Bid(new BiddingAuctionItem { ItemId = Moss, ItemPrice = 5, BiddingPrice = 2_000_000_000 }, "");
        // The standing bid counts here and not the price of 5. The first value is that bid and a
        // twentieth more. Ten times the bid would be too large for an int, so the upper end stops
        // at int.MaxValue.
        Assert.Equal((1, int.MaxValue, 2_100_000_000), questions.Bounds);
        game.Get<AuctionHouse>().Bid(new BiddingAuctionItem { ItemId = Moss, ItemPrice = 10 }, "");
        // Without a bid the price of 10 is the base. A twentieth more is 10.5, for which 11 is
        // expected, and ten times the price gives 100.
        Assert.Equal((1, 100, 11), questions.Bounds);
    }
}
