/*
 * Plays the auction through taps and through AuctionHouse itself, checking which requests leave
 * for the server and what is then shown. The rows in Bidding and Looking start from an opened
 * panel, walk through taps and changes of the world, and end in an expected message or text; two
 * theories run them against the shared ScriptedWorld. The facts build their own Desk, some with a
 * ScriptedServer whose Reply decides the answers, and wait with Until, since answers arrive while
 * frames run. The last fact opens the panel against the shared ServerFixture instead.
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
/// Each house has three lots on each page, at 100, 100 and 200, the first of which Ann leads, and one at 300 for which she has
/// bid. Their numbers begin with the house: 1 of her guild, 2 of the world, 3 of an event.
/// </summary>
public sealed class AuctionTests(ScriptedWorld world, ServerFixture harbour)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    private const string Guild = "UI_Sys_GuildPanel", Auctions = "UI_Sys_AuctionPanel";

    /// <summary>
    /// A plain "Bid" lands on the lot at 200, number 25 of the world, since the one Ann leads shows
    /// "Highest Bid" in its place. The offered price is the present one and 5 percent: 200 gives
    /// 210, and 300 gives 315. A written price is held to ten times the present one, so 9999
    /// becomes 2000. Whatever was written or paged to must be forgotten after an answer, a change
    /// of house or a reopening, or the next bid would carry an old price or lot.
    /// </summary>
    public static readonly Rows<Row> Bidding = new()
    {
        At(Auctions).Tap("World Auction", "Bid", "Confirm").Says(Bid(25, 210)),
        At(Auctions).Tap("World Auction", "Bid").Write("250").Tap("Confirm").Says(Bid(25, 250)),
        At(Auctions).Tap("World Auction", "Bid").Write("9999").Tap("Confirm").Says(Bid(25, 2000)),
        At(Auctions).Tap("World Auction", "Bid").Write("250").Tap("Confirm").Answered().Tap("Bid", "Confirm").Says(Bid(25, 210)),
        At(Auctions).Tap("World Auction", "Bid").IsOffered("Confirm").Tap("Cancel", "Highest Bid").IsNotOffered("Confirm"),
        At(Auctions).Tap("World Auction").Reads("Bid").Tap("Event Auction", "Bid", "Confirm").Says(Bid(35, 210)),
        At(Auctions).Tap("World Auction").Reads("1/2").Tap("Right_Btn").Reads("2/2").Tap("Bid", "Confirm").Says(Bid(125, 210)),
        At(Auctions).Tap("World Auction", "1/2").Write("2").Tap("Confirm").Reads("2/2").Tap("Bid", "Confirm").Says(Bid(125, 210)),
        At(Auctions).Tap("World Auction").Reads("1/2").Tap("Right_Btn").Reads("2/2").Tap("Event Auction", "Bid", "Confirm")
            .Says(Bid(35, 210)),
        At(Auctions).Tap("World Auction", "Mine_Tog").Reads("300").Tap("Bid", "Confirm").Says(Bid(26, 315)),
        At(Auctions).Tap("World Auction", "Mine_Tog").Reads("300").Tap("Close_Btn").Then(ComesBack)
            .Tap("World Auction", "Bid", "Confirm").Says(Bid(25, 210)),
        Plainly(Auctions).Tap("Bid").Write("250").Tap("OK").Says(Bid(25, 250)),
        Plainly(Auctions).Tap("Bid #1").Write("250").Tap("OK").Says(Bid(23, 250)),
        Plainly(Auctions).Tap("Guild", "Bid").Write("250").Tap("OK").Says(Bid(15, 250)),
        Plainly(Auctions).Tap("Mine").Reads("300").Tap("World").Reads("200").Tap("Bid").Write("250").Tap("OK").Says(Bid(25, 250)),
        Plainly(Auctions).Tap("Mine").Reads("300").Then(ComesBack).Reads("200").Tap("Bid").Write("250").Tap("OK")
            .Says(Bid(25, 250)),

        At(Auctions).Tap("World Auction", "Bid").Then(AllIsGone).Tap("Confirm").Reads("no World Auctions ... Bid Placed"),
        At(Auctions, Refused).Tap("World Auction", "Bid").Then(AllIsGone).Tap("Confirm")
            .Reads("no World Auctions ... That isn't possible here."),
    };

    /// <summary>
    /// Leaving the second page for her own bids must start again at 1/1, and a second page that has
    /// sold out must lead back to the first. With Alone there is no guild, so the guild's auction
    /// asks her to join one and its button opens the guild panel.
    /// </summary>
    public static readonly Rows<Row> Looking = new()
    {
        At(Auctions).Tap("World Auction", "Bid")
            .Reads("| Moss Tuft | 00:16: ... | 50 | Now | 100 | Highest Bid | ... | 100 | Now | 200 | Bid |"
                + " ... Your bid for Moss Tuft: | 210 | 3/4 |"),
        At(Auctions).Tap("World Auction")
            .Sees("| ash | leaf_green | Bid Placed | Moss Tuft | ... | coin_white | 50 | Now | coin_white | 100 | Highest Bid "
                + "| blue | gem_blue | Harbour Stone | ... | coin_white | 50 | Now | coin_white | 100 | Bid "
                + "| ash | leaf_green |"),
        At(Auctions).Tap("World Auction").SeesChosen("Auction, World Auction"),
        Plainly(Auctions).Tap("World").Reads("Harbour Stone")
            .Reads("| World | Guild | Mine | Moss Tuft | Moss Tuft   (your bid leads)\n100   0h 16m left "
                + "| Bid | Harbour Stone |"),

        At(Auctions).Tap("World Auction").Reads("1/2").Tap("Right_Btn").Reads("2/2").Tap("Left_Btn").Reads("| 1/2 |"),
        At(Auctions).Tap("World Auction").Reads("1/2").Tap("Right_Btn").Reads("2/2").Tap("Mine_Tog").Reads("| 300 | ... | 1/1 |"),
        At(Auctions).Tap("World Auction").Reads("1/2").Tap("Right_Btn").Reads("2/2").Then(TheLastPageIsSold).Tap("Bid", "Confirm")
            .Reads("Moss Tuft ... | 1/2 |"),

        At(Auctions, Alone).Tap("World Auction").Reads("Bid").Tap("Guild Auction").Reads("Join a guild"),
        At(Auctions, Alone).Tap("Join_Btn").Opens(Guild),
    };

    /// <summary>
    /// MemberData hands over the row's words, and the table gives back the row that belongs to
    /// them.
    /// </summary>
    [Theory, MemberData(nameof(Bidding))]
    public Task One_bids_for_the_lot_that_one_sees(Words row) => Bidding[row].TryAsync(world);

    [Theory, MemberData(nameof(Looking))]
    public Task One_sees_what_is_under_the_hammer(Words row) => Looking[row].TryAsync(world);

    /// <summary>
    /// Two openings must cost two requests and nothing else: neither the pushed money nor the
    /// closing may ask again.
    /// </summary>
    [Fact]
    public async Task Lots_are_asked_for_once_whenever_they_come_into_sight()
    {
        // An empty body is a valid protobuf message with default values, so the lots become known
        // although there are none.
        using var server = new ScriptedServer { Reply = heard => (heard.Id, []) };
        using GameClient client = await server.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        // Makes the player a member of guild 7, since whoever has no guild is asked to join one
        // instead of seeing its lots.
        game.World.PushRecord(MessageId.SyncGuild, new DBRoleGuildInfo { GuildId = 7 });
        AuctionHouse house = game.Get<AuctionHouse>();
        void Look(TradePanel panel)
        {
            Assert.True(desk.Ui.Open(panel));
            desk.Until(() => house.Lots.Known);
        }
        var panel = new TradePanel(game) { Section = TradePanel.Auction };
        Look(panel);
        // Money comes and goes for many reasons.
        game.World.PushRecord(MessageId.SyncItems, new DBItemsInfo { Currency = { [1] = 5 } });
        // Gives the panel a frame in which it could react to the money, so that a needless request
        // would be sent by now.
        desk.Frame();
        panel.Close();
        Look(new TradePanel(game) { Section = TradePanel.Auction });
        // Serves as an end mark: messages are taken in the order they came, so a surplus request
        // for lots would stand before this one and spoil the comparison.
        client.Revive();

        Assert.Equal([MessageId.Auctions, MessageId.Auctions, MessageId.Revive],
            [server.Take().Id, server.Take().Id, server.Take().Id]);
    }

    [Fact]
    public Task On_rows_that_others_drew_each_word_stands_where_it_belongs() => ExchangeTests.ReadDrawnRowAsync("Auction",
        "7: Moss Tuft | 8: Ended | 9: 60 | 10: 80 | 11: Increase Bid | 12: Outbid");

    [Fact]
    public async Task Whoever_is_refused_reads_why_and_finds_no_lots()
    {
        // Refuses whatever is asked with error 7, the same number whose wording is expected below.
        using var server = new ScriptedServer
        {
            Reply = heard => ScriptedServer.Refuse(heard, 7),
        };
        using GameClient client = await server.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        AuctionHouse house = game.Get<AuctionHouse>();
        // Choose settles house, filter and page size, and Load then asks for them, so the order
        // matters.
        house.Choose(AuctionType.World, onlyMine: false, perPage: 9);
        house.Load();
        // Both must hold at the same moment: the answer counts as having no lots, and the message
        // shows the reason.
        desk.Until(() => house.Lots.None && game.Messages.Now == game.Rules.Error(7));
    }

    /// <summary>
    /// In the first case ten times 2,000,000,000 is beyond an int, so the limit stops at
    /// int.MaxValue, while 5 percent more, 2,100,000,000, still fits. In the second nobody has bid
    /// yet, so the price of 10 counts: the limit is 100, and 10.5 becomes 11.
    /// </summary>
    [Theory]
    [InlineData(5, 2_000_000_000, int.MaxValue, 2_100_000_000)]
    [InlineData(10, 0, 100, 11)]
    public async Task Nobody_can_bid_more_than_a_number_holds(int price, int highest, long most, long usual)
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        // Takes the question about the price and keeps its bounds as least, most and proposed, so
        // no answer is needed to compare them.
        var questions = new NotedQuestions();
        desk.Game(data, questions: questions).Get<AuctionHouse>()
            .Bid(new BiddingAuctionItem { ItemId = Moss, ItemPrice = price, BiddingPrice = highest }, "");
        Assert.Equal((1, most, usual), questions.Bounds);
    }

    [Fact]
    public async Task An_auction_keeps_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(harbour, "Bidder");
        desk.Open(UiRegistry.CreatePanel(Auctions, desk.Game)!);
        AuctionHouse house = desk.Game.Get<AuctionHouse>();
        house.Choose(AuctionType.World, onlyMine: false, perPage: 9);
        house.Load();
        // Waits for real lots, because looking earlier would examine an empty list.
        desk.Desk.Until(() => house.Lots.Count > 0);
        desk.Look();
        desk.End();
    }

    /// <summary>
    /// Answers a query that starts beyond the first lot with a total of 3 and no items, as if the
    /// second page had been sold meanwhile. The former Reply is kept in a local first and still
    /// answers everything else; reading the property inside the new function would make it call
    /// itself without end.
    /// </summary>
    private static Turn TheLastPageIsSold => now =>
    {
        var before = now.Server.Reply;
        now.Server.Reply = heard => heard.Id == MessageId.Auctions
            && QueryAuctionReq.Parser.ParseFrom(heard.Body).StartIndex > 1
            ? (heard.Id, new QueryAuctionRes { TotalNum = 3 }.ToByteArray()) : before(heard);
    };

    /// <summary>
    /// The message a bid by hand must send. Its price is the whole new bid and not the raise, so
    /// 210 for a lot at 200.
    /// </summary>
    private static Wish Bid(long lot, int price) => new(MessageId.Bid, new BiddingAuctionReq
    { AuctionId = lot, Price = price, OpType = BiddingType.Manual });
}
