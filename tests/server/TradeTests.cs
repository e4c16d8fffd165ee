using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>Nothing is sold twice, paid twice or lost.</summary>
public sealed class TradeTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    private const int Apple = 301, Moss = 201, Own = 1, Dear = 80, StartMoney = 100;

    [Fact]
    public async Task A_hundred_buyers_at_once_share_ten_offers()
    {
        const int Buyers = 100, Sellers = 2, Each = 5;
        server.Register([.. Enumerable.Range(0, Buyers).Select(i => $"Buyer {i}")], StartMoney);
        for (int i = 0; i < Sellers; i++)
        {
            using Visitor seller = await RichInApplesAsync($"Seller {i}");
            for (int offer = 0; offer < Each; offer++)
                Assert.Equal(0, (await SellApplesAsync(seller, 1)).Code);
        }
        Visitor[] buyers = await Task
            .WhenAll(Enumerable.Range(0, Buyers).Select(i => Visitor.ComeAsync(server.Address, $"Buyer {i}")));
        CCommodityInfo[] offers = [.. (await buyers[0].Client.TradeListingsAsync(Apple, 1)).Reply!.Data.DataList
            .Where(offer => offer.ItemPrice == Dear)];
        Assert.Equal(Sellers * Each, offers.Length);

        Answer[] answers = await Task
            .WhenAll(buyers.Select((buyer, i) => buyer.Client.TradeBuyAsync(offers[i % offers.Length], 1, false)));

        Assert.Equal(offers.Length, answers.Count(answer => answer.Ok));
        Assert.Equal(Buyers - offers.Length, answers.Count(answer => answer.Code == Refusal.Gone));
        for (int i = 0; i < Buyers; i++)
        {
            int bought = answers[i].Ok ? 1 : 0;
            await buyers[i].UntilAsync(world => Purse(world) == StartMoney - bought * Dear, "he paid something else");
            Assert.Equal(bought, (await buyers[i].Client.MailAsync(Own)).Count(letter => letter.Sender == "The Exchange"));
            buyers[i].Dispose();
        }
        for (int i = 0; i < Sellers; i++)
        {
            using Visitor seller = await Visitor.ComeAsync(server.Address, $"Seller {i}");
            MailEntry[] paid = [.. (await seller.Client.MailAsync(Own)).Where(letter => letter.Title == "Sold!")];
            Assert.Equal(0, (await seller.Client.ClaimMailAsync(paid.Select(letter => letter.Id))).Code);
            await seller.UntilAsync(world => Purse(world) == Each * Dear, "the money does not add up");
        }
    }

    [Fact]
    public async Task A_server_that_dies_in_the_middle_of_business_loses_nothing()
    {
        string folder = Directory.CreateTempSubdirectory("krae-trade").FullName;
        int told = 0;
        ServerFixture.Register(folder, [.. Enumerable.Range(0, 5).Select(i => $"Buyer {i}")], StartMoney);
        using (var process = new ServerProcess(folder))
        {
            using Visitor seller = await RichInApplesAsync("Seller", process.Address);
            Assert.Equal(0, (await SellApplesAsync(seller, 5)).Code);
            Visitor[] buyers = await Task
                .WhenAll(Enumerable.Range(0, 5).Select(i => Visitor.ComeAsync(process.Address, $"Buyer {i}")));
            CCommodityInfo offer = (await buyers[0].Client.TradeListingsAsync(Apple, 1)).Reply!.Data.DataList
                .Single(offer => offer.ItemPrice == Dear);
            Task<Answer>[] business = [.. buyers.Select(buyer => buyer.Client.TradeBuyAsync(offer, 1, false))];
            await Task.WhenAny(business);
            process.Dispose();
            await Task.WhenAll(business.Select(deal => deal.ContinueWith(_ => { }, TaskScheduler.Default)));
            told = business.Count(deal => deal is { IsCompletedSuccessfully: true, Result.Ok: true });
            foreach (Visitor buyer in buyers)
                buyer.Dispose();
        }
        using (var store = new Store(folder))
        {
            List<Character> everybody = store.Read<Character>(Character.Kind).FindAll(character => character.Account.Length > 0);
            Gift[] gifts = [.. everybody.SelectMany(character => character.Letters)
                .Where(letter => letter.HoldsGifts && letter.From == "The Exchange").SelectMany(letter => letter.Gifts)];
            int bought = gifts.Where(gift => gift.Item == Apple).Sum(gift => gift.Count),
                offered = store.Read<Offer>(Offer.Kind).Sum(offer => offer.Count);
            Assert.InRange(bought, Math.Max(1, told), 5);
            Assert.Equal(5, bought + offered);
            Assert.Equal(bought * Dear, gifts.Where(gift => gift.Item == SharedRules.TradeZeze).Sum(gift => gift.Count));
            Assert.Equal(5 * StartMoney,
                everybody.Sum(character => character.Money[SharedRules.TradeZeze]) + bought * Dear);
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task What_nobody_buys_comes_back_and_what_is_wrong_is_refused()
    {
        using Visitor una = await RichInApplesAsync("Una");
        ItemBaseInfo apples = una.World.Player.Pack(PackType.Item).Single(item => item.ItemEntry == Apple);
        Assert.Equal(Refusal.WrongPrice,
            (await una.Client.TradeSellAsync(apples.ItemGuid, 99_999_999, SharedRules.TradeZeze, 1)).Code);
        Assert.Equal(Refusal.NotOwned, (await una.Client.TradeSellAsync(apples.ItemGuid, Dear, SharedRules.TradeZeze, 6)).Code);
        Assert.Equal(0, (await SellApplesAsync(una, 3)).Code);
        await una.UntilAsync(world => world.Player.CountOf(Apple) == 2, "the apples are still in the bag");
        CCommodityInfo mine = Assert.Single((await una.Client.TradeMyListingsAsync()).Reply!.Data.DataList);
        Assert.Equal(Refusal.OwnOffer, (await una.Client.TradeBuyAsync(mine, 1, false)).Code);

        using Visitor vic = await Visitor.ComeAsync(server.Address, "Vic");
        Assert.Equal(Refusal.TooFew, (await vic.Client.TradeBuyAsync(mine, 4, false)).Code);
        Assert.Equal(Refusal.TooDear, (await vic.Client.TradeBuyAsync(mine, 2, false)).Code);
        Assert.Equal(Refusal.Gone, (await vic.Client.TradeDelistAsync(mine)).Code);
        mine.ItemPrice = 1;
        Assert.Equal(Refusal.Gone, (await vic.Client.TradeBuyAsync(mine, 1, false)).Code);

        Assert.Equal(0, (await una.Client.TradeDelistAsync(mine)).Code);
        Assert.Equal(Refusal.Gone, (await una.Client.TradeDelistAsync(mine)).Code);
        Assert.Equal(3, (await una.Client.MailAsync(Own)).Single(letter => letter.Sender == "The Exchange").Items.Single().Stack);
    }

    [Fact]
    public async Task Merchants_fill_more_than_one_page()
    {
        using Visitor wim = await Visitor.ComeAsync(server.Address, "Wim");
        CQueryProductByParamWithPage first = (await wim.Client.TradeListingsAsync(Moss, 1)).Reply!.Data,
            second = (await wim.Client.TradeListingsAsync(Moss, 2)).Reply!.Data;
        Assert.Equal((30, first.TotalCount - 30), (first.DataList.Count, second.DataList.Count));
        Assert.True(first.DataList[^1].ItemPrice <= second.DataList[0].ItemPrice);
        ItemInventoryInfo stock = (await wim.Client.TradeStockAsync([Moss])).Reply!.Data.ItemInventoryInfos.Single();
        Assert.Equal((first.DataList.Concat(second.DataList).Sum(offer => offer.Quantity), first.DataList[0].ItemPrice),
            (stock.InventoryQuantity, stock.MinPrice));
    }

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
        Assert.Equal(Refusal.BidTooLow, (await yda.Client.BidAsync(lot.AuctionId, 90, false)).Code);
        Assert.Equal(0, (await yda.Client.BidAsync(lot.AuctionId, 91, false)).Code);
        await xan.UntilAsync(world => Purse(world) == StartMoney, "his money is gone");
        Assert.True((await xan.Client.MyAuctionsAsync(AuctionType.World)).Reply!.SelfAuctions
            .Single() is { IsBidded: true, IsBidding: false, IsCanBidding: true });
        xan.Dispose();
        yda.Dispose();

        server.Restart<Lot>(Lot.Kind, record => (long)record["Id"]! == lot.AuctionId, record => record["Ends"] = 1);
        using Visitor winner = await Visitor.ComeAsync(server.Address, "Yda");
        Assert.Equal(StartMoney - 91, Purse(winner.World));
        Assert.Equal(Splinter,
            (await winner.Client.MailAsync(Own)).Single(letter => letter.Sender == "The Auction House").Items.Single().ItemEntry);
        Assert.NotEqual(lot.AuctionId, (await winner.Client.AuctionsAsync(AuctionType.World, 1, 100)).Reply!.Auctions
            .Single(lot => lot.ItemId == Splinter).AuctionId);
    }

    /// <summary>After an update of the content whoever has bid for it has his money, and whoever sells it his stall.</summary>
    [Fact]
    public async Task What_is_no_more_is_neither_sold_nor_paid()
    {
        const int NoMore = 99_999, Bid = 90;
        long zoe;
        using (Visitor seller = await RichInApplesAsync("Zoe"))
        {
            zoe = seller.World.SelfId;
            Assert.Equal(0, (await SellApplesAsync(seller, 1)).Code);
        }
        server.Restart<Offer>(Offer.Kind, offer => (long)offer["Seller"]! == zoe, offer => offer["Item"] = NoMore);
        server.Restart<Lot>(Lot.Kind, _ => true, lot =>
            (lot["Item"], lot["Leader"], lot["Price"], lot["Ends"]) = (NoMore, zoe, Bid, 1));
        using Visitor again = await Visitor.ComeAsync(server.Address, "Zoe");
        Assert.Empty((await again.Client.TradeMyListingsAsync()).Reply!.Data.DataList);
        Assert.Equal(0, (await again.Client.TradeStockAsync([NoMore])).Reply!.Data.ItemInventoryInfos.Single().InventoryQuantity);
        MailEntry back = (await again.Client.MailAsync(Own)).Single(letter => letter.Sender == "The Auction House");
        Assert.Equal(0, (await again.Client.ClaimMailAsync([back.Id])).Code);
        await again.UntilAsync(world => Purse(world) == Bid, "his bid is lost");
    }

    private static long Purse(WorldState world) => world.Player.Currency(SharedRules.TradeZeze);

    private Task<Visitor> RichInApplesAsync(string name) => RichInApplesAsync(name, server.Address);

    private static async Task<Visitor> RichInApplesAsync(string name, string address)
    {
        Visitor visitor = await Visitor.ComeAsync(address, name);
        await visitor.Client.ClaimMailAsync([(await visitor.Client.MailAsync(Own)).Single(letter => letter.TemplateId == 1).Id]);
        await visitor.UntilAsync(world => world.Player.CountOf(Apple) == 5, "the apples did not come");
        return visitor;
    }

    /// <summary>For more than any merchant pays.</summary>
    private static Task<Answer> SellApplesAsync(Visitor who, int count) =>
        who.Client.TradeSellAsync(who.World.Player.Pack(PackType.Item).Single(item => item.ItemEntry == Apple).ItemGuid, Dear,
            SharedRules.TradeZeze, count);
}
