/*
 * Follows bids and the money behind them: a bid takes its price at once, and whoever is outbid
 * gets it back. Most tests work on the harbour's world, calling the auctions directly or sending a
 * player's requests; one goes through connected visitors and a restart of the server. FreeLot
 * gives them a lot without a player's bid and bidders with known money, and Won settles a lot that
 * is already over. The second class lets time run to see what the collector does.
 */
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;
using static OrrinKRAE.Server.Tests.Wishes;

namespace OrrinKRAE.Server.Tests;

/// <summary>What goes to whoever bids most.</summary>
public sealed class AuctionTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    /// <summary>
    /// More is what FreeLot gives a bidder above the starting price, so bids in these tests must
    /// stay within it to be paid.
    /// </summary>
    private const int Own = 1, More = 20;

    [Fact]
    public void Whoever_is_outbid_has_his_money_back_and_the_last_bid_wins()
    {
        Player first = Bring(), second = Bring();
        Lot lot = FreeLot(first, second);
        int start = lot.Start, all = start + More;
        Why Bid(Player player, int price)
        {
            Store.Commit();
            return World.Auctions.Bid(player, lot.Id, price);
        }
        // Both have start + 20. The first may not raise his own bid, the second must offer more
        // than start, start + 21 is beyond his money, and start + 20 takes all of it.
        Assert.Equal<Why>([0, Refusal.HighestBid, Refusal.BidTooLow, Refusal.TooDear, 0],
            [Bid(first, start), Bid(first, start + 1), Bid(second, start), Bid(second, all + 1), Bid(second, all)]);
        Assert.Equal((all, 0),
            (first.Character.Money[SharedRules.TradeZeze], second.Character.Money[SharedRules.TradeZeze]));
        AssertKnown(first, second);
        Ask(first, MessageId.OwnAuctions, new QuerySelfAuctionReq { AuctionType = AuctionType.World });
        // The lot stays on the first player's list after he is outbid: no longer leading, but free
        // to bid again.
        Assert.Equal((lot.Id, false, true), Told<QuerySelfAuctionRes>(first, MessageId.OwnAuctions).SelfAuctions
            .Select(own => (own.AuctionId, own.IsBidding, own.IsCanBidding)).Single());
        AssertKept([lot], Store.Read<Lot>(Lot.Kind).Where(kept => kept.Id == lot.Id));
    }

    [Fact]
    public void What_was_won_comes_once() => Assert.Equal([new Gift(Apple, 1)], Won(Apple, price: 90));

    /// <summary>After an update of the content.</summary>
    [Fact]
    public void Whoever_has_won_what_is_no_more_has_his_money_back_once() =>
        Assert.Equal([new Gift(SharedRules.TradeZeze, 90)], Won(NoMore, price: 90));

    /// <summary>
    /// Returns the gifts from all letters the winner has after settling twice; a prize handed out
    /// twice would show as a second gift.
    /// </summary>
    private Gift[] Won(int item, int price)
    {
        Player winner = Bring();
        // The lot ended just before now and has a leader, so it is due as soon as auctions are set
        // up.
        Store.Keep(new Lot { Id = Store.NextId(), Item = item, Leader = winner.Id, Price = price, Ends = World.Date - 1 });
        for (int i = 0; i < 2; i++)
        {
            Store.Commit();
            // Creating the auctions is what settles lots that are over. The commit before it lets
            // the second round find what the first one did.
            _ = new Auctions(World);
        }
        return [.. winner.Character.Letters.SelectMany(letter => letter.Gifts)];
    }

    [Fact]
    public void Whoever_is_outbid_hears_of_it_and_has_his_money_also_when_he_is_away()
    {
        Player away = Bring(), here = Bring();
        Lot lot = FreeLot(away, here);
        Ask(away, Bid(lot.Id, lot.Start));
        Ask(here, Bid(lot.Id, lot.Start + 1));
        AssertTold(away, "offers more for");
        // He can bid start + 2 only because his first bid came back.
        Ask(away, Bid(lot.Id, lot.Start + 2));
        World.Part(away.Link);
        Ask(here, Bid(lot.Id, lot.Start + 3));
        // He has left, so his money is read from the store. It must be the full start + 20 after
        // two bids and two refunds.
        Assert.Equal(lot.Start + More, Store.Read<Character>(Character.Kind).Single(character => character.Id == away.Id)
            .Money[SharedRules.TradeZeze]);
    }

    [Fact]
    public void What_one_reads_of_auctions_is_how_it_is()
    {
        Player reader = Bring();
        // The range has to reach past the last running lot, since the reply is compared with the
        // whole list.
        Ask(reader, MessageId.Auctions,
            new QueryAuctionReq { AuctionType = AuctionType.World, StartIndex = 1, EndIndex = 99 });
        Assert.Equal(World.Auctions.Running(reader, AuctionType.World)
                .Select(lot => (lot.Id, lot.Item, lot.Price, lot.Start, lot.Ends)),
            Told<QueryAuctionRes>(reader, MessageId.Auctions).Auctions
                .Select(lot => (lot.AuctionId, (int)lot.ItemId, (long)lot.BiddingPrice,
                    (int)lot.ItemPrice, (long)lot.EndTime)));
    }

    [Fact]
    public void Only_members_bid_for_what_guilds_auction_and_what_ends_next_comes_first()
    {
        Player member = Bring(), stranger = Bring();
        Unite(member);
        Assert.Empty(World.Auctions.Running(stranger, AuctionType.Guild));
        List<Lot> lots = World.Auctions.Running(member, AuctionType.Guild);
        Assert.Equal([209, 423, 403], lots.Select(lot => lot.Item));
        Assert.All(lots, lot => Assert.InRange(lot.Ends - World.Date, 1, Week));
        Lot lot = lots.First(lot => lot.Leader == 0);
        // Both can pay, so the stranger's bid cannot fail for want of money. The member's first
        // bid is one too low, which leaves the lot without a leader.
        foreach (Player player in (Player[])[member, stranger])
            player.Character.Money[SharedRules.TradeZeze] = lot.Start + 5;
        Ask(stranger, Bid(lot.Id, lot.Start));
        Ask(member, Bid(lot.Id, lot.Start - 1));
        Assert.Equal(0, lot.Leader);
        Ask(member, Bid(lot.Id, lot.Start));
        Assert.Equal((member.Id, lot.Start, 5), (lot.Leader, lot.Price, member.Character.Money[SharedRules.TradeZeze]));
    }

    [Fact]
    public async Task A_lot_goes_to_the_highest_bid_and_everybody_else_has_his_money()
    {
        int start = Rules.Lots.Find(lot => lot.Item == Splinter)!.Price, silver = start + More;
        server.Register(["Xan", "Yda"], silver);
        Visitor xan = await Visitor.ComeAsync(server.Address, "Xan"), yda = await Visitor.ComeAsync(server.Address, "Yda");
        BiddingAuctionItem lot = (await xan.Client.AuctionsAsync(AuctionType.World, 1, 100)).Reply!.Auctions
            .Single(lot => lot.ItemId == Splinter);
        Assert.Equal<Why>(0, (await xan.Client.BidAsync(lot.AuctionId, start, false)).Code);
        Assert.Equal<Why>(Refusal.HighestBid, (await xan.Client.BidAsync(lot.AuctionId, start + 5, false)).Code);
        Assert.Equal<Why>(Refusal.BidTooLow, (await yda.Client.BidAsync(lot.AuctionId, start, false)).Code);
        Assert.Equal<Why>(0, (await yda.Client.BidAsync(lot.AuctionId, start + 1, false)).Code);
        // The refund reaches his world apart from the answer to the other's bid, so it is awaited.
        await xan.UntilAsync(world => Silver(world) == silver, "his money is gone");
        Assert.True((await xan.Client.MyAuctionsAsync(AuctionType.World)).Reply!.SelfAuctions
            .Single() is { IsBidded: true, IsBidding: false, IsCanBidding: true });
        xan.Dispose();
        yda.Dispose();

        // Moves the end of this one lot far into the past while the server is down, so that it is
        // settled when the server starts again.
        server.Restart<Lot>(Lot.Kind, record => (long)record["Id"]! == lot.AuctionId, record => record["Ends"] = 1);
        using Visitor winner = await Visitor.ComeAsync(server.Address, "Yda");
        // Yda won at start + 1 out of start + 20, which leaves 19.
        Assert.Equal(silver - start - 1, Silver(winner.World));
        Assert.Equal(Splinter,
            (await winner.Client.MailAsync(Own)).Single(letter => letter.Sender == "The Auction House").Items.Single().ItemEntry);
        // The same item is on offer again, as a new lot with its own id.
        Assert.NotEqual(lot.AuctionId, (await winner.Client.AuctionsAsync(AuctionType.World, 1, 100)).Reply!.Auctions
            .Single(lot => lot.ItemId == Splinter).AuctionId);
    }

    /// <summary>One that runs for long, and for which no player has bid. The harbour's collector does so when he likes.</summary>
    /// <param name="bidders">They can pay a little more than where it starts.</param>
    private Lot FreeLot(params Player[] bidders)
    {
        // Running lists what ends next first, so the last match runs longest. A player's id in
        // Leader is above zero; anything else is wiped to 0 here, along with the price. At least
        // one bidder is needed, and his money is overwritten, not added to.
        Lot lot = World.Auctions.Running(bidders[0], AuctionType.World).Last(lot => lot.Leader <= 0);
        (lot.Leader, lot.Price) = (0, 0);
        foreach (Player bidder in bidders)
            bidder.Character.Money[SharedRules.TradeZeze] = lot.Start + More;
        return lot;
    }

    private static long Silver(WorldState world) => world.Player.Currency(SharedRules.TradeZeze);
}

/// <summary>
/// Lets an hour pass in steps of a second and checks which bids the collector beats. The bidder
/// leads on all lots at first, at the starting price on one and at double on the others, and the
/// lots themselves then show who leads.
/// </summary>
[Collection(Alone.Name)]
public sealed class AuctionTimeTests : InTime
{
    [Fact]
    public void The_collector_outbids_who_offers_little_and_nobody_else()
    {
        Player bidder = Come("bidder", 41, 46);
        // So much that none of the bids below can fail for want of money.
        bidder.Character.Money[SharedRules.TradeZeze] = int.MaxValue;
        List<Lot> lots = World.Auctions.Running(bidder, AuctionType.World);
        Lot cheap = lots[^1];
        foreach (Lot lot in lots)
            Assert.Equal<Why>(0, World.Auctions.Bid(bidder, lot.Id, lot == cheap ? lot.Start : lot.Start * 2));
        for (long late = Now + Hour; Now < late; Now += Second)
            World.Turn();
        Assert.Equal([cheap.Id], lots.Where(lot => lot.Leader != bidder.Id).Select(lot => lot.Id));
        // The collector goes no higher than one and a half times the start: for a start of 100 the
        // price ends between 101 and 150, so a bid of 200 is out of his reach.
        Assert.InRange(cheap.Price, cheap.Start + 1, cheap.Start * 3 / 2);
    }
}
