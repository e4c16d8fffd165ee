/*
 * Plays an auction through between two visitors on a running server, from the first bid to the
 * letter with the goods, and checks both purses on the way. Bids are answered directly, but
 * changes of money and bags reach a visitor's World by themselves, so the code waits for them with
 * UntilAsync. The end of the auction is brought about by a restart with a changed record, not by
 * waiting.
 */
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>Nothing is sold twice, paid twice or lost.</summary>
public sealed class TradeTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    private const int Apple = 301, Moss = 201, Own = 1, Dear = 80, StartMoney = 100;

    [Fact]
    public async Task A_lot_goes_to_the_highest_bid_and_everybody_else_has_his_money()
    {
        const int Splinter = 209;
        server.Register(["Xan", "Yda"], StartMoney);
        Visitor xan = await Visitor.ComeAsync(server.Address, "Xan"), yda = await Visitor.ComeAsync(server.Address, "Yda");
        BiddingAuctionItem lot = (await xan.Client.AuctionsAsync(AuctionType.World, 1, 100)).Reply!.Auctions
            .Single(lot => lot.ItemId == Splinter);
        Assert.Equal(0, (await xan.Client.BidAsync(lot.AuctionId, 90, false)).Code);
        Assert.Equal(Refusal.HighestBid, (await xan.Client.BidAsync(lot.AuctionId, 95, false)).Code);
        // Xan's 90 stands, as his own 95 was refused; Yda's equal 90 is too low and her 91 just
        // enough.
        Assert.Equal(Refusal.BidTooLow, (await yda.Client.BidAsync(lot.AuctionId, 90, false)).Code);
        Assert.Equal(0, (await yda.Client.BidAsync(lot.AuctionId, 91, false)).Code);
        // Being outbid gives Xan his 90 back, so his purse must reach 100 again while the lot is
        // still running.
        await xan.UntilAsync(world => Purse(world) == StartMoney, "his money is gone");
        Assert.True((await xan.Client.MyAuctionsAsync(AuctionType.World)).Reply!.SelfAuctions
            .Single() is { IsBidded: true, IsBidding: false, IsCanBidding: true });
        xan.Dispose();
        yda.Dispose();

        // Both visitors have left by now. Only the record of this lot is changed: with 1 as its
        // end it is long over when the server comes back, and is settled.
        server.Restart<Lot>(Lot.Kind, record => (long)record["Id"]! == lot.AuctionId, record => record["Ends"] = 1);
        using Visitor winner = await Visitor.ComeAsync(server.Address, "Yda");
        Assert.Equal(StartMoney - 91, Purse(winner.World));
        Assert.Equal(Splinter,
            (await winner.Client.MailAsync(Own)).Single(letter => letter.Sender == "The Auction House").Items.Single().ItemEntry);
        // The same ware is on offer again, but as a new lot with an Id of its own.
        Assert.NotEqual(lot.AuctionId, (await winner.Client.AuctionsAsync(AuctionType.World, 1, 100)).Reply!.Auctions
            .Single(lot => lot.ItemId == Splinter).AuctionId);
    }

    private static long Purse(WorldState world) => world.Player.Currency(SharedRules.TradeZeze);

    private Task<Visitor> RichInApplesAsync(string name) => RichInApplesAsync(name, server.Address);

    private static async Task<Visitor> RichInApplesAsync(string name, string address)
    {
        Visitor visitor = await Visitor.ComeAsync(address, name);
        await visitor.Client.ClaimMailAsync([(await visitor.Client.MailAsync(Own)).Single(letter => letter.TemplateId == 1).Id]);
        // The claim is answered before the apples need be in the visitor's picture of the world;
        // whoever uses them next relies on this wait.
        await visitor.UntilAsync(world => world.Player.CountOf(Apple) == 5, "the apples did not come");
        return visitor;
    }

    /// <summary>For more than any merchant pays.</summary>
    private static Task<Answer> SellApplesAsync(Visitor who, int count) =>
        who.Client.TradeSellAsync(who.World.Player.Pack(PackType.Item).Single(item => item.ItemEntry == Apple).ItemGuid, Dear,
            SharedRules.TradeZeze, count);
}
