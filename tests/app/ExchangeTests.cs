/*
 * Plays trades on the exchange as rows of taps and checks the request that reaches the server, or
 * what then stands on the screen. Four tables hold these rows, and a theory for each looks its row
 * up and plays it in the shared scripted world. Other tests script a server whose answers are
 * late, refused, missing or extreme, or drive Market and Stall without a panel. The last one goes
 * through the panel with the server of the fixture. The helpers at the end build the expected
 * requests, so rows and helpers have to agree on offer numbers, prices and counts.
 */
using Google.Protobuf;
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// Everything is offered twice on each page, three at 30 Zeze each and three at 40. Ann offers moss herself, and teas usually
/// cost 20.
/// </summary>
public sealed class ExchangeTests(ScriptedWorld world, ServerFixture harbour)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    private const string Trade = "UI_Sys_TradePanel";

    /// <summary>
    /// At plays a row on the drawn panel and Plainly in the plain windows, so the same purchase is
    /// confirmed with Confirm in the one and OK in the other. A bare Buy_Btn reaches the offer at
    /// 40, and Buy_Btn #1 the one at 30. An offer holds three, so a wish for 9 is cut to 3. The
    /// second page ends in offer 4; whoever goes back and opens the item again must start at page
    /// one, with offer 2. The blade is a single piece and is confirmed without a count.
    /// </summary>
    public static readonly Rows<Row> Buying = new()
    {
        At(Trade).Tap("Materials", "Moss Tuft", "Buy_Btn").Write("2").Tap("Confirm").Says(BuyMoss(offer: 2, count: 2)),
        At(Trade).Tap("Materials", "Moss Tuft", "Buy_Btn").Write("9").Tap("Confirm").Says(BuyMoss(offer: 2, count: 3)),
        At(Trade).Tap("Materials", "Moss Tuft", "Buy_Btn").Write("2").Tap("Confirm").Answered().Tap("Buy_Btn #1", "Confirm")
            .Says(BuyMoss(offer: 1)),
        At(Trade).Tap("Materials", "Moss Tuft").Reads("1/2").Tap("Right_Btn").Reads("2/2").Tap("Buy_Btn", "Confirm")
            .Says(BuyMoss(offer: 4)),
        At(Trade).Tap("Materials", "Moss Tuft").Reads("1/2").Tap("Right_Btn").Reads("2/2")
            .Tap("Return_Btn", "Moss Tuft", "Buy_Btn", "Confirm").Says(BuyMoss(offer: 2)),
        Plainly(Trade).Tap("Materials", "Moss Tuft").Reads("x3").Tap("Buy").Write("2").Tap("OK")
            .Says(BuyMoss(offer: 2, count: 2)),

        At(Trade).Tap("Gear", "Harbour Blade", "Buy_Btn", "Confirm").Says(BuyTheBlade),
        At(Trade).Tap("Materials", "Item name").Write("Moss").Tap("Confirm", "Gear", "Harbour Blade", "Buy_Btn", "Confirm")
            .Says(BuyTheBlade),
        Plainly(Trade).Tap("Materials", "Moss Tuft").Reads("x3").Tap("Gear", "Harbour Blade").Reads("x3").Tap("Buy", "Yes")
            .Says(BuyTheBlade),

        At(Trade).Tap("Materials", "Moss Tuft", "Buy_Btn")
            .Reads("| Sell | Back | 3 | Moss Tuft | 30 | Buy | 3 | Moss Tuft | 40 ... (40 Zeze each) | 1 | 1/1 |"),
        At(Trade).Tap("Gear", "Harbour Blade", "Buy_Btn").Reads("Buy Harbour Blade for 40 Zeze?"),
        At(Trade).Tap("Materials", "Moss Tuft", "Buy_Btn").Then(AllIsGone).Tap("Confirm").Reads("Nobody sells this ... Bought"),
        At(Trade, Refused).Tap("Materials", "Moss Tuft", "Buy_Btn").Then(AllIsGone).Tap("Confirm")
            .Reads("Nobody sells this ... That isn't possible here."),
        At(Trade).Tap("Gear", "Harbour Blade", "Return_Btn", "Harbour Blade", "Close_Btn").Closes(),
    };

    /// <summary>
    /// The number tapped in the sell list is the size of a pile: 7 teas, 5 apples. The price is
    /// asked first and the count second, with 20 and the whole pile proposed. A price of 0 is
    /// raised to 1, a count of 9 is cut to 7 and a count of 0 becomes 1. Some rows change the bag
    /// between question and answer: with two teas drunk 5 are sold, and with the apples gone the
    /// teas are still meant, so the question must hold on to the thing and not to its place in the
    /// list. A single blade skips the count.
    /// </summary>
    public static readonly Rows<Row> Selling = new()
    {
        At(Trade).Tap("Sell", "7", "Confirm", "Confirm").Says(Sell(Teas, 7, price: 20)),
        At(Trade).Tap("Sell", "7").Reads("Price per").Write("25").Tap("Confirm").Write("2").Tap("Confirm")
            .Says(Sell(Teas, 2, price: 25)),
        At(Trade).Tap("Sell", "7").Reads("Price per").Write("0").Tap("Confirm").Write("9").Tap("Confirm")
            .Says(Sell(Teas, 7, price: 1)),
        At(Trade).Tap("Sell", "7").Reads("Price per").Write("99").Tap("Confirm").Write("0").Tap("Confirm")
            .Says(Sell(Teas, 1, price: 99)),
        At(Trade).Tap("Sell", "7").Reads("Price per").Then(TwoTeasAreDrunk).Tap("Confirm", "Confirm")
            .Says(Sell(Teas, 5, price: 20)),
        At(Trade).Tap("Sell", "7").Reads("Price per").Then(TheApplesAreGone).Tap("Confirm", "Confirm")
            .Says(Sell(Teas, 7, price: 20)),
        At(Trade).Tap("Sell", "7").Reads("Price per").Write("25").Tap("Confirm").Write("2").Tap("Confirm").Answered().Tap("5")
            .Reads("Price per").Tap("Confirm", "Confirm").Says(Sell(Apples, 5, price: 20)),
        At(Trade).Tap("Sell").Reads("2/3)").Tap("ItemSelect_DragBtn #5").Reads("Price per").Write("25").Tap("Confirm")
            .Says(Sell(SpareBlade, 1, price: 25)),
        Plainly(Trade).Tap("Sell", "Honeyclover Tea", "Sell...").Reads("Price per").Write("25").Tap("OK").Write("2").Tap("OK")
            .Says(Sell(Teas, 2, price: 25)),
        Plainly(Trade).Tap("Sell", "Honeyclover Tea").Then(TheApplesAreGone).Tap("Sell...").Reads("Price per").Tap("OK")
            .Write("2").Tap("OK").Says(Sell(Teas, 2, price: 20)),
        Plainly(Trade).Tap("Sell", "Honeyclover Tea", "Sell...").Reads("Price per").Write("25").Tap("Cancel", "Sell...")
            .Reads("Price per").Tap("OK", "OK").Says(Sell(Teas, 7, price: 20)),
        Plainly(Trade).Tap("Sell", "Honeyclover Tea", "Apple Slice", "Sell...").Reads("Price per").Write("25").Tap("OK")
            .Write("2").Tap("OK").Says(Sell(Apples, 2, price: 25)),

        At(Trade).Tap("Sell", "7")
            .Reads("(2/3) ... | For Sale: 16m | Choose at the right | Pending Listing | Locked | ... "
                + "| Price per Honeyclover Tea (Zeze) | 20 | 2/2 |"),
        At(Trade).Then(NobodyAnswers).Tap("Sell", "7").Then(AllIsAnswered)
            .Reads("(2/3) ... | Price per Honeyclover Tea (Zeze) | 20 |"),
        At(Trade).Tap("Sell", "7", "Confirm").Then(AllIsGone).Tap("Confirm").Reads("(0/3) ... Listed"),
        At(Trade).Tap("Sell").Reads("2/3)").Tap("Locked").Reads("Locked"),
        At(Trade).Tap("Sell").Reads("2/3)").Tap("Pending Listing").Reads("from the list on the right"),
        At(Trade).Tap("Sell").Reads("7").Then(TwoTeasAreDrunk).Reads("| 5 | 5 |"),
        At(Trade, TheLemonadesAreFree).Tap("Sell").IsOffered("9"),
        At(Trade).Tap("Sell").Reads("5").IsNotOffered("9"),
        At(Trade).Tap("Sell")
            .Sees("| ash | leaf_green | 3 | Moss Tuft | coin_gold | 30 | ... | ash | leaf_green | 3 | Moss Tuft | coin_white "
                + "| 40 | ... | sign_plus | Choose at the right | Pending Listing | sign_lock | Locked | What you could sell "
                + "| ash | apple_red | 5 | green | potion_orange | 7 | green | sword_blue |"),
        Plainly(Trade).Tap("Sell", "Honeyclover Tea")
            .Reads("| Apple Slice | 5 | Honeyclover Tea | 7 | Harbour Blade | Honeyclover Tea | Set a price per item. ... "
                + "| Sell... |"),
    };

    /// <summary>
    /// A refusal must not use up the listing: after it the same two taps have to send the same
    /// request again. Where the listing is gone before the confirmation, the panel must end at 0/3
    /// whether the server agrees or refuses, and the message alone tells the two apart.
    /// </summary>
    public static readonly Rows<Row> TakingBack = new()
    {
        At(Trade).Tap("Sell", "Moss Tuft", "Confirm").Says(TakeTheMossBack),
        At(Trade, Refused).Tap("Sell", "Moss Tuft", "Confirm").Answered().Tap("Moss Tuft", "Confirm").Says(TakeTheMossBack),
        At(Trade).Tap("Sell", "Moss Tuft").Then(AllIsGone).Tap("Confirm").Reads("(0/3) ... Taken back"),
        At(Trade, Refused).Tap("Sell", "Moss Tuft").Then(AllIsGone).Tap("Confirm").Reads("(0/3) ... That isn't possible here."),
        Plainly(Trade).Tap("My listings", "Take back", "Yes").Says(TakeTheMossBack),
        Plainly(Trade).Tap("My listings").Reads("Take back")
            .Reads("| Moss Tuft | 3 | Moss Tuft\n30 Gold Zeze  until ... | Take back | ... | Slots: 3 | Refresh |"),
    };

    /// <summary>
    /// The rows about paging rely on two pages of materials and two of moss offers. A search or the
    /// sale filter shrinks the goods to 1/1; Return_Btn keeps the search, while closing the panel
    /// and coming back drops it and gives 1/2 again. With TapTwice the second tap must already
    /// count from page 2, or it could not report the last page. LooksLike compares the screen after
    /// a detour with the one reached directly, so that anything left over from the detour shows.
    /// </summary>
    public static readonly Rows<Row> Finding = new()
    {
        At(Trade).Tap("Materials", "Item name").Write("Moss").Tap("Confirm")
            .Reads("| Item name | Moss Tuft | For Sale: 6 | 30 | 1/1 |"),
        At(Trade).Tap("Materials", "Item name").Write("Moss").Tap("Confirm").Reads("1/1").Tap("Moss Tuft").Reads("40")
            .Tap("Return_Btn").Reads("| Item name | Moss Tuft | For Sale: 6 | 30 | 1/1 |"),
        At(Trade).Tap("Materials", "Item name").Write("Moss").Tap("Confirm").Reads("1/1").Tap("Close_Btn").Then(ComesBack)
            .Tap("Materials").Reads("Item name ... | 1/2 |"),
        At(Trade).Tap("Materials", "For sale only")
            .Reads("| Moss Tuft | For Sale: 6 | 30 | Harbour Stone | For Sale: 6 | 30 | 1/1 |"),
        At(Trade).Tap("Materials", "For sale only", "Close_Btn").Then(ComesBack).Tap("Materials")
            .Reads("| Puddle Drop | ... | 1/2 |"),

        At(Trade).Tap("Materials").Reads("Moss Tuft").Tap("Right_Btn").Reads("2/2"),
        At(Trade).Tap("Materials", "1/2").Write("2").Tap("Confirm").Reads("2/2").Tap("Left_Btn")
            .Reads("| Puddle Drop | ... | 1/2 |"),
        At(Trade).Tap("Materials", "Moss Tuft").Reads("1/2").Tap("Right_Btn").Reads("2/2").Tap("Left_Btn").Reads("| 1/2 |"),
        At(Trade).Tap("Materials").Reads("1/2").Tap("Right_Btn").Reads("2/2").Tap("Right_Btn").Reads("already on the last page"),
        At(Trade).Tap("Materials").Reads("1/2").TapTwice("Right_Btn").Reads("already on the last page"),
        At(Trade).Tap("Materials").Reads("1/2").Tap("Left_Btn").Reads("already on the first page"),

        At(Trade).Tap("Materials").Reads("30").Then(AllIsGone).Tap("Free").Reads("| Moss Tuft | For Sale: 0 | No price |"),
        At(Trade).Tap("Materials", "Moss Tuft").Reads("40").Then(AllIsGone).Tap("Free").Reads("Nobody sells this right now."),
        Plainly(Trade).Tap("Materials", "Moss Tuft").Reads("x3").Then(AllIsGone).Then(ComesBack)
            .Reads("Nobody sells this right now."),
        Plainly(Trade).Tap("Materials", "Moss Tuft").Reads("x3").Tap("Sell").Then(AllIsGone).Tap("Buy")
            .Reads("Nobody sells this right now."),
        At(Trade).Tap("Auction").Reads("World Auction").Tap("Trade Exchange")
            .Reads("| Auction | 9,999 | Buy | Use | ... | 1/1 | Silver comes from what you sell here. | Free |  |"),
        At(Trade).Reads("Materials").Tap("Buy").IsNotOffered("Materials").Tap("Buy").Reads("| Buy | ... | Materials |"),
        At(Trade).Tap("Gear", "Materials")
            .Sees("| coin_white | 9,999 | ... | ash | leaf_green | Moss Tuft | For Sale: 6 | coin_white | 30 | ash | drop_blue "
                + "| Puddle Drop | ... | green | lamp_gold | Lantern Glow | ... | blue | feather_white | Paper Feather |"),
        At(Trade).Tap("Materials", "Moss Tuft")
            .Sees("| ash | leaf_green | 3 | Moss Tuft | coin_gold | 30 | Buy | ash | leaf_green | 3 "
                + "| Moss Tuft | coin_white | 40 |"),
        At(Trade).Tap("Materials").SeesChosen("Trade Exchange, Buy, Materials"),
        At(Trade).Tap("Sell").SeesChosen("Trade Exchange, Sell"),
        At(Trade).Tap("Materials").Reads("1/2").Tap("Gear").LooksLike(At(Trade).Tap("Gear")),
        At(Trade).Tap("Materials", "Moss Tuft").Reads("1/2").Tap("Return_Btn").Reads("For Sale: 6")
            .LooksLike(At(Trade).Tap("Materials").Reads("For Sale: 6")),
        Plainly(Trade).Tap("Materials", "Moss Tuft").Reads("x3")
            .Reads("| Buy | Sell | My listings | Use | Gear | Cards | Materials | Totems | Item name | Moss Tuft | Puddle Drop "
                + "| ... | Moss Tuft | 30 Gold Zeze\nx3 | Buy | 40 Zeze\nx3 | Buy |"),
    };

    /// <summary>
    /// The theory hands over just the words of a row. The table is indexed with them to get the row
    /// itself, which is then played in the shared world.
    /// </summary>
    [Theory, MemberData(nameof(Buying))]
    public Task One_buys_what_others_offer(Words row) => Buying[row].TryAsync(world);

    [Theory, MemberData(nameof(Selling))]
    public Task One_sells_ones_things_at_ones_price(Words row) => Selling[row].TryAsync(world);

    [Theory, MemberData(nameof(TakingBack))]
    public Task One_takes_back_what_nobody_has_bought(Words row) => TakingBack[row].TryAsync(world);

    [Theory, MemberData(nameof(Finding))]
    public Task One_finds_what_is_for_sale(Words row) => Finding[row].TryAsync(world);

    /// <summary>
    /// Holds two rules of the market against one scripted server: an answer for an item that is no
    /// longer open is dropped, and a page that has ceased to exist gives way to the last one there
    /// is.
    /// </summary>
    [Fact]
    public async Task Offers_belong_to_the_item_that_was_asked_for_last_and_no_page_lies_behind_the_last()
    {
        const int Drop = 202, OnPage = 30;
        // 61 offers make pages of 30, 30 and 1, so taking a single offer away removes the last
        // page.
        int offers = 2 * OnPage + 1;
        using var server = new ScriptedServer
        {
            Reply = heard =>
            {
                // The reply repeats the item of the request, which lets the check below tell whose
                // answer has arrived.
                var asked = SQueryProductByParamRequest.Parser.ParseFrom(heard.Body);
                // Page 2 has 61 - 30 = 31 offers left and gets 30 of them, page 3 gets 61 - 60 =
                // 1. A page further out would come to a negative count, which the lower bound
                // turns into 0.
                int count = Math.Clamp(offers - (asked.PageNo - 1) * OnPage, 0, OnPage);
                var page = new CQueryProductByParamWithPage { TotalCount = offers };
                page.DataList.AddRange(Enumerable.Repeat(new CCommodityInfo { ItemId = asked.ItemId }, count));
                return (heard.Id, new CQueryProductByParamWithPageResp { Data = page }.ToByteArray());
            },
        };
        using GameClient client = await server.EnterAsync();
        using var desk = new Desk();
        var market = desk.Game(client: client).Get<Market>();
        // No frame passes between the two calls, so the answer for moss can still arrive while the
        // other item is open.
        market.OpenItem(Moss);
        market.OpenItem(Drop);
        desk.Until(() =>
        {
            // Runs on each pass of the wait, so moss that shows up for a moment fails the test
            // even if the right offers follow.
            Assert.All(market.Listings, listing => Assert.Equal(Drop, Market.ItemOf(listing)));
            return market.Listings.Count == OnPage;
        });
        Assert.Equal((1, 3), (market.Page, market.Pages));
        // Neither turn waits for page 2 to load. The second has to count from the page that was
        // asked for, or the market would never reach page 3.
        market.Turn(1);
        market.Turn(1);
        desk.Until(() => market is { Page: 3, Listings.Count: 1 });

        // The reply reads this variable when it is called, so the next load finds 60 offers. Page
        // 3 would then be empty, and the market has to step back to page 2 with its full 30.
        offers--;
        market.Load();
        desk.Until(() => market is { Page: 2, Pages: 2, Listings.Count: OnPage }, "He stays behind the last page.");
    }

    /// <summary>They have nothing but their texts. What is found by its place in the file lies before these.</summary>
    [Theory]
    [InlineData("Materials", "0: 5 | 2: Moss Tuft | 3: For Sale: 7")]
    [InlineData("Materials > Moss Tuft", "0: Moss Tuft | 1: 6 | 2: 01:30")]
    [InlineData("Sell", "1: 6 | 2: Moss Tuft | 3: Public Listings: 1h")]
    public Task On_rows_that_others_drew_each_word_stands_where_it_belongs(string taps, string reads) =>
        ReadDrawnRowAsync(taps, reads);

    /// <summary>Goods and lots have their rows in one panel.</summary>
    internal static async Task ReadDrawnRowAsync(string taps, string reads)
    {
        const int Texts = 13, Others = 70;
        // 5459 seconds are 1 hour, 30 minutes and 59 seconds. The expected 01:30 and 1h therefore
        // still hold if up to 59 seconds pass between this line and the reading.
        var offers = new CQueryProductByParamWithPage
        {
            DataList = { new CCommodityInfo { ItemId = $"{Moss}", ItemPrice = 6, PublicityTime = Wording.NowSeconds + 5459 } },
        };
        // Stock and offers carry different numbers, 5 and 7 here against the price of 6 above, so
        // a word filled from the wrong message shows in the text that is read.
        var stock = new ItemInventoryInfo { ItemId = $"{Moss}", InventoryQuantity = 7, MinPrice = 5 };
        // The rows of the theory above ask for goods, offers and own listings. The lot serves a
        // caller whose taps lead to the auctions, which is also why the list item of the auction
        // is among the widgets named below.
        var lot = new BiddingAuctionItem { ItemId = Moss, ItemPrice = 60, BiddingPrice = 80, OwnerId = 5, IsBidded = true };
        // A request with any other id is answered with an empty body. That is still an answer,
        // unlike a null reply, which leaves the client waiting.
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
        // Node 0 holds the box, nodes 1 to 70 are the fillers and the 13 words follow as nodes 71
        // to 83. The box refers to its words by these numbers, so the fillers have to stand before
        // the words, and their number has to be the one the range starts from. The words are named
        // word 0 to word 12, and Row reads the number back out of the name.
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
        // The steps are parted by " > " and played in order. The name of moss opens the item
        // through the market itself, while any other step is touched on the screen.
        foreach (string tap in taps.Split(" > "))
        {
            if (tap == data.Rules.NameOf(Moss))
                game.Get<Market>().OpenItem(Moss);
            else
                desk.Touch(tap);
        }
        // Takes the labels that have a text and sit on one of the word nodes, groups them by
        // parent and keeps the first group, which is one row of the list. The number in the name
        // goes before the text, so word 2 showing Moss Tuft gives "2: Moss Tuft". Empty words are
        // left out, so the expected text also settles which words stay blank.
        string Row() => string.Join(" | ", desk.Seen<Label>()
            .Where(label => label.Text.Length > 0 && label.Object.Name.StartsWith("word ", StringComparison.Ordinal))
            .GroupBy(word => word.Object.Parent).Take(1).SelectMany(row => row)
            .Select(word => $"{word.Object.Name.Split(' ')[1]}: {word.Text}"));
        // The wait ends early once the row reads as expected. If it never does, the comparison
        // after it reports what stood there instead.
        desk.Wait(1000, () => Row() == reads);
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
                // From the first attempt to buy, queries get an empty page, as if someone else had
                // been faster. The flag is set before the refusal goes out, so a query that
                // follows the refusal already finds nothing.
                sold |= heard.Id == MessageId.TradeBuyGoods;
                if (heard.Id == MessageId.TradeBuyGoods)
                    return ScriptedServer.Refuse(heard, 7);
                var page = new CQueryProductByParamWithPage();
                if (!sold)
                    page.DataList.Add(new CCommodityInfo { ItemId = $"{Moss}", Quantity = 1, ItemPrice = 5 });
                return (heard.Id, new CQueryProductByParamWithPageResp { Data = page }.ToByteArray());
            },
        };
        using GameClient client = await server.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        // Keeps the question that Buy asks, so the test can answer it without a window.
        var questions = new NotedQuestions();
        var market = desk.Game(data, client, questions: questions).Get<Market>();
        market.OpenItem(Moss);
        desk.Until(() => market.Listings.Count == 1);
        market.Buy(market.Listings[0]);
        questions.Answer();
        // The test itself doesn't load again here. The list can become empty only if the market
        // asks anew after the refused purchase.
        desk.Until(() => market.Listings.None);
    }

    [Fact]
    public async Task Whoever_is_refused_reads_why_and_finds_empty_stalls_instead_of_none()
    {
        using var server = new ScriptedServer
        {
            Reply = heard => ScriptedServer.Refuse(heard, 7),
        };
        using GameClient client = await server.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        var (market, stall) = (game.Get<Market>(), game.Get<Stall>());
        market.ShowKind(Market.Kinds[0].Type);
        // The goods of the kind have to appear although the server refuses, so they can't hang on
        // its answer. The message has to be the text for error 7, the code that the server refuses
        // with. Items[0] below needs the list to be filled by then.
        desk.Until(() => market.Items.Count > 0 && game.Messages.Now == game.Rules.Error(7));
        market.OpenItem(market.Items[0]);
        stall.Load();
        desk.Until(() => market.Listings.None && stall.Mine.None);
    }

    [Fact]
    public async Task Where_nobody_answers_one_sees_the_goods_and_empty_stalls_all_the_same()
    {
        // A null reply sends nothing back. The client gives up after a second, so both loads have
        // to come to an end without any answer.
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

    /// <summary>
    /// The price is fetched before the question opens. Whoever leaves in between must not be asked
    /// when the answer arrives at last, neither by the drawn panel nor by the plain windows.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_price_that_comes_late_asks_nobody_who_has_left(bool plain)
    {
        const int Tufts = 7;
        // Everything but the price is answered at once with an empty body. The price is held back
        // until the test pushes it, so it arrives at a moment of the test's choosing.
        using var server = new ScriptedServer { Reply = heard => heard.Id == MessageId.TradePrice ? null : (heard.Id, []) };
        using GameClient client = await server.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(client, new WorldState(() => 0), data);
        // The size of the pile is also the text of the cell that Ask touches on the drawn panel,
        // so both use Tufts.
        game.World.PushRecord(MessageId.SyncItems, new DBItemsInfo
        {
            PackInfo = { [1] = new DBPackInfo { Items = { [1] = Thing(1, Moss, Tufts) } } },
        });
        Ui? windows = plain ? desk.PlainWindows(game) : null;
        // Leads the questions of the game to the plain windows, so that Asking below speaks for
        // whichever surface is being tested.
        if (windows is not null)
            (game.Questions, desk.Plain!.Tell) = (windows.Questions, () => windows.DrawInFront([]));
        void Ask()
        {
            windows?.Open(new MarketWindow());
            // With plain the left side is already true, so the drawn panel is not created. Without
            // it there are no windows, and the line above does nothing.
            Assert.True(plain || desk.Ui.Open(UiRegistry.CreatePanel("UI_Sys_TradePanel", game)!));
            foreach (string tap in plain ? (string[])["Sell", data.Rules.NameOf(Moss), "Sell..."] : ["Sell", $"{Tufts}"])
                desk.Touch(tap);
            // Goes on until the request for the price has reached the server. A price pushed
            // before that would meet nobody waiting, and the test would prove nothing.
            while (server.Take().Id != MessageId.TradePrice)
                desk.Frame();
        }
        Ask();
        // Leaves on either surface: this closes the drawn panel, and opening null closes the plain
        // window where there is one.
        desk.Ui.CloseLayer(UiLayer.TopBar);
        windows?.Open(null);
        server.Push(MessageId.TradePrice);
        desk.Wait(20);
        Assert.False(game.Questions.Asking);
        // The counterpart to the first round: whoever stays is asked when the very same push
        // arrives. Without it, the silence above could also come from a push that never leads to a
        // question.
        Ask();
        server.Push(MessageId.TradePrice);
        desk.Until(() => game.Questions.Asking);
    }

    [Fact]
    public async Task Whoever_taps_sell_again_sees_what_was_sold_meanwhile()
    {
        using var server = new ScriptedServer { Reply = heard => (heard.Id, []) };
        using GameClient client = await server.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        Assert.True(desk.Ui.Open(UiRegistry.CreatePanel("UI_Sys_TradePanel", desk.Game(data, client))!));
        // The second round is the point. If the list from the first tap were simply shown again,
        // no booth request would follow and the inner loop would wait for it in vain.
        for (int i = 0; i < 2; i++)
        {
            desk.Touch("Sell");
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
        // The upper bound keeps the number of cells bearable, and the lower one keeps the limit
        // from cutting a generous server down to a few stalls.
        Assert.InRange(game.Get<Stall>().Slots, 100, 1000);
    }

    /// <summary>
    /// In the first row the highest price is cut to what an int holds. In the second the lowest is
    /// itself too great and the highest, 0, lies below it, so both become int.MaxValue. In the
    /// third 50.7 loses its fraction, and the highest, 20, is lifted to the lowest, 50.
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
        // The callback takes the place of the question and notes the range and the proposed price,
        // which here has to be the lowest one allowed. Its fourth argument is left unused, so the
        // sale goes no further.
        desk.Game(client: client).Get<Stall>().Sell(new ItemBaseInfo { ItemEntry = Moss },
            (from, to, usual, _) => asked = (from, to, usual));
        desk.Until(() => asked is not null);
        Assert.Equal((least, most, least), asked);
    }

    [Fact]
    public async Task Nobody_can_ask_for_more_than_a_number_holds()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var questions = new NotedQuestions();
        UiContext game = desk.Game(data, questions: questions);
        // 21 * 99,999,999 = 2,099,999,979 still fits into an int, while 22 would make
        // 2,199,999,978, which doesn't. The count therefore ends at 21 although 50 are on offer.
        game.Get<Market>().Buy(new CCommodityInfo { ItemPrice = 99_999_999, Quantity = 50 });
        Assert.Equal((1, 21, 1), questions.Bounds);
    }

    [Fact]
    public async Task The_exchange_keeps_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(harbour, "Trader");
        UiPanel trade = UiRegistry.CreatePanel(Trade, desk.Game)!;
        desk.Open(trade);
        Market market = desk.Game.Get<Market>();
        // What the server has for sale isn't settled here, so the test waits for a count above
        // zero and takes the first item that has one.
        desk.Desk.Until(() => market.Items.Any(item => market.Count(item) > 0));
        market.OpenItem(market.Items.First(item => market.Count(item) > 0));
        desk.Look();
        Stall stall = desk.Game.Get<Stall>();
        // Finds the tabs by their shape, a list of exactly two cells of this prefab. The second of
        // them leads to the own listings.
        IReadOnlyList<UiView> tabs = trade.View!.Root.Collect<WidgetList>()
            .First(list => list.Cells.Count == 2 && list.Cells[0].Prefab == "ui_com_maxtab_typelistwidget").Cells;
        new ColumnTabView(tabs[1]).Choose!.Click();
        // What is put there before the server has answered goes with its answer.
        desk.Desk.Until(() => stall.Version > 0);
        // One listing has a suspension time and the other has none, so that both kinds are drawn.
        stall.Mine.Add(new CCommodityInfo { ItemId = $"{Moss}", ItemPrice = 5, Quantity = 2 });
        stall.Mine.Add(new CCommodityInfo { ItemId = $"{Moss}", ItemPrice = 5, SuspensionTime = 1 });
        // Lets the clock pass into its next second after the listings were added, and looks only
        // then.
        long now = Wording.NowSeconds;
        desk.Desk.Until(() => Wording.NowSeconds > now);
        desk.Look();
        // Where nothing lay before, a tap asked for something to sell.
        trade.View!.Root.Collect<UiLoopList>().First(list => list.Running && list.Count > 1).Cells[0]
            .Root.Collect<Button>()[0].Click();
        // The first cell now holds a listing, so a tap on it has to bring up a confirmation.
        Assert.NotNull(desk.Desk.Ui.Find<SocialConfirm>());
        desk.End();
    }

    /// <summary>They are locked, and bound to her.</summary>
    private static Turn TheLemonadesAreFree => now =>
    {
        // Changes the pile in the bag itself. With both marks gone the sell list offers the 9 that
        // it otherwise leaves out.
        ItemBaseInfo lemonades = now.Game.Me.Bag.Value.PackInfo[(int)PackType.Item].Items[Lemonades];
        (lemonades.ItemBindInfo, lemonades.IsLocked) = (null, false);
    };

    private static Wish BuyMoss(int offer, int count = 1)
    {
        // Even offers cost 40 and odd ones 30. BuyMoss(offer: 2, count: 3) thus expects SpuId 82,
        // a price of 40 and a total of 120.
        int price = offer % 2 == 0 ? 40 : 30;
        return new(MessageId.TradeBuyGoods, new TradeBuyNormalItemsReq
        { ItemId = Moss, SpuId = $"8{offer}", TotalQuantity = count, Price = price, TotalPrice = count * price });
    }

    /// <summary>
    /// The blade goes out under another message than moss, with a SkuId beside the SpuId and a
    /// count that is fixed at one, so price and total are the same.
    /// </summary>
    private static Wish BuyTheBlade => new(MessageId.TradeBuyOffer, new TradeBuyItemsReq
    { ItemId = Blade, SpuId = "82", SkuId = "92", TotalQuantity = 1, Price = 40, TotalPrice = 40 });

    /// <summary>
    /// The thing is the ItemGuid of one pile and not a kind of item. The price is for a single
    /// piece: two teas at 25 go out as 25, not as 50.
    /// </summary>
    private static Wish Sell(long thing, int count, int price) => new(MessageId.TradeSell, new TradePutOnItemReq
    { ItemGuid = thing, ItemPrice = price, CurrencyType = SharedRules.TradeZeze, Quantity = count });

    /// <summary>
    /// Carries no count, so a listing is taken back as a whole.
    /// </summary>
    private static Wish TakeTheMossBack =>
        new(MessageId.TradeDelist, new TradePutOffItemReq { ItemId = Moss, SpuId = "82", SkuId = "92" });
}
