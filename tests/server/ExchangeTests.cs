/*
 * Tests the exchange, where players sell goods from stalls, on three levels. The first class calls
 * the market inside the test's own world, the second goes through real clients and a server
 * process, and the third turns the world by hand to see what merchants do as time passes.
 * Throughout, goods and money do not go straight from hand to hand: what is bought, earned or
 * taken back arrives as a gift in a letter. A purchase names the offer, the count and the price
 * the buyer has seen, and a refusal comes back as a code, with 0 for success.
 */
using Google.Protobuf;
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;
using static OrrinKRAE.Server.Tests.Wishes;

namespace OrrinKRAE.Server.Tests;

/// <summary>What players sell each other.</summary>
public sealed class ExchangeTests(Harbour harbour) : AtHarbour(harbour)
{
    /// <summary>
    /// Each row has a name, what is done to the player beforehand, what he asks for, and what must
    /// come of it: a change in his goods or the name of a refusal. The rows for the price stand on
    /// both sides of each limit: half the price and ten times the price are allowed, one coin
    /// beyond either is not.
    /// </summary>
    public static readonly Rows<Deal> Selling = new()
    {
        { "three slices for sale", Nothing, Sell(Slices, 3, Price(Apple)), "Apple Slice -3" },
        { "slices for the least", Nothing, Sell(Slices, 3, Price(Apple) / 2), "Apple Slice -3" },
        { "slices for the most", Nothing, Sell(Slices, 3, Price(Apple) * 10), "Apple Slice -3" },
        { "slices for next to nothing", Nothing, Sell(Slices, 3, Price(Apple) / 2 - 1), "WrongPrice" },
        { "slices for a fortune", Nothing, Sell(Slices, 3, Price(Apple) * 10 + 1), "WrongPrice" },
        { "slices for another coin", Nothing, Sell(Slices, 3, Price(Apple), coin: 1), "NotForSale" },
        { "more slices for sale than there are", Nothing, Sell(Slices, 6, Price(Apple)), "NotOwned" },
        { "moss that is locked", Nothing, Sell(Locked, 1, Price(Moss)), "Locked" },
        { "slices that belong to him", player => player.Character.Bag[0].Bound = true, Sell(Slices, 3, Price(Apple)),
            "NotForSale" },
        { "a sword that nobody trades", Nothing, Sell(Weapon, 1, Price(Sword)), "NotForSale" },
        { "a globe that only auctions have", Given(Globe, 2), Sell(Latest, 1, Price(Globe)), "NotForSale" },
        { "a ninth stall", Given(Apple, 20) + EightStalls, Sell(Slices, 1, Price(Apple)), "StallsTaken" },
    };

    [Theory, MemberData(nameof(Selling))]
    public void A_stall_takes_what_may_be_sold_for_what_it_may_cost(Words row) => Try(Selling[row]);

    [Fact]
    public void A_stall_sells_at_once_and_for_what_it_says()
    {
        Player seller = Bring(), buyer = Bring();
        Ask(seller, Sell(Slices, 4, Price(Apple)));
        Ask(seller, Sell(Heavy, 1, Price(Blade)));
        // One coin short of everything on offer: after the blade and three slices he cannot pay
        // for the fourth.
        buyer.Character.Money[SharedRules.TradeZeze] = Price(Apple, 4) + Price(Blade) - 1;
        // Copied while both stalls are open, in the order of selling: 0 holds the slices, 1 the
        // blade. A stall that is sold out leaves the market's list, and the places would shift.
        Offer[] offers = [.. World.Market.StallsOf(seller)];
        Ask(buyer, Take(offers[1], 1));
        Ask(buyer, Take(offers[0], 3));
        Ask(buyer, Take(offers[0], 1));
        Assert.Equal(["TooDear"], WhyNot(buyer, MessageId.TradeBuyGoods));
        Assert.Equal([new Gift(Blade, 1), new Gift(Apple, 3)], buyer.Character.Letters.SelectMany(letter => letter.Gifts));
        // Three of the four slices are sold, so one comes back. That letter follows the two
        // payments, and the order of the gifts below depends on it.
        Ask(seller, MessageId.TradeDelist, new TradePutOffItemReq { SpuId = $"{offers[0].Id}" });
        Assert.Equal([new Gift(SharedRules.TradeZeze, Price(Blade)), new Gift(SharedRules.TradeZeze, Price(Apple, 3)),
            new Gift(Apple, 1)], seller.Character.Letters.SelectMany(letter => letter.Gifts));
        Assert.Empty(World.Market.StallsOf(seller));
        AssertKnown(seller);
    }

    [Fact]
    public void Whoever_buys_some_of_an_offer_pays_for_those_and_its_owner_is_paid_as_much()
    {
        const int Bought = 3;
        int cost = Price(Apple);
        Player seller = Bring(), buyer = Bring();
        buyer.Character.Money[SharedRules.TradeZeze] = Bought * cost;
        seller.Character.Bag.Add(new Stack { Guid = 1, Item = Apple, Count = 5 });
        // The guid is that of the stack put into the bag above; all five go on sale, so the bag
        // keeps none of them.
        Assert.Equal<Why>(0, World.Market.Sell(seller, 1, 5, cost, SharedRules.TradeZeze));
        Offer offer = World.Market.StallsOf(seller).Single();
        Assert.InRange(offer.Until - World.Date, Hour, Week);
        // The parameter less makes the buyer name a lower price than the offer has, as if he had
        // read an outdated list.
        Why Buy(Player who, int count, int less = 0)
        {
            Store.Commit();
            return World.Market.Buy(who, offer.Id, Apple, count, cost - less);
        }
        // The calls run in this order on one offer. The three refusals must leave it untouched, or
        // the fourth could not leave 5 - 3 = 2 behind and a purse of exactly 0.
        Assert.Equal<Why>([Refusal.OwnOffer, Refusal.TooFew, Refusal.Gone, 0],
            [Buy(seller, 1), Buy(buyer, 6), Buy(buyer, Bought, less: 1), Buy(buyer, Bought)]);
        Assert.Equal((2, 0), (offer.Count, buyer.Character.Money[SharedRules.TradeZeze]));
        Assert.Equal(new Gift(Apple, Bought), buyer.Character.Letters.Single().Gifts.Single());
        Assert.Equal(new Gift(SharedRules.TradeZeze, Bought * cost), seller.Character.Letters.Single().Gifts.Single());
        // A stranger gets the same answer as someone who asks for an offer that no longer exists.
        // The seller succeeds once; his second try finds nothing.
        Assert.Equal<Why>([Refusal.Gone, 0, Refusal.Gone],
            [.. new[] { buyer, seller, seller }.Select(who => World.Market.TakeBack(who, offer.Id))]);
        Assert.Equal(new Gift(Apple, 2), seller.Character.Letters[^1].Gifts.Single());
        AssertKnown(seller, buyer);
    }

    [Fact]
    public void What_comes_back_from_the_exchange_waits_there_until_the_letterbox_has_room()
    {
        Player player = Bring();
        // Leaves room for exactly one more letter. Each of these holds a gift, so that claiming
        // the first can make room later.
        player.Character.Letters.AddRange(Enumerable.Range(1, Character.MostLetters - 1)
            .Select(i => new Letter { Id = $"{i}", Gifts = [new Gift(Apple, 1)] }));
        for (int i = 0; i < 2; i++)
            Ask(player, Sell(Slices, 1, Price(Apple)));
        // ToArray is needed because TakeBack removes offers from the very list that is being
        // walked through.
        Why[] TakeBack() =>
            [.. World.Market.StallsOf(player).ToArray().Select(offer => World.Market.TakeBack(player, offer.Id))];
        // The first offer takes the last place in the letterbox. The second is refused and must
        // stay in its stall, which the last line proves by taking it back after all.
        Assert.Equal<Why>([0, Refusal.LettersFull], TakeBack());
        Assert.Equal(Character.MostLetters, player.Character.Letters.Count);
        Ask(player, Claim("1"));
        Assert.Equal<Why>([0], TakeBack());
    }

    [Fact]
    public void The_cheapest_offer_comes_first()
    {
        Player seller = Bring();
        // The prices come in neither rising nor falling order, so a list that only appended or
        // prepended new offers would fail.
        foreach (int price in (int[])[Price(Apple) * 9, Price(Apple) / 2, Price(Apple) * 10])
            Ask(seller, Sell(Slices, 1, price));
        int[] prices = [.. World.Market.Open[Apple].Select(offer => offer.Price)];
        Assert.Equal(prices.Order(), prices);
    }

    [Fact]
    public void Whoever_is_away_is_paid_too()
    {
        Player away = Bring(), here = Bring();
        Ask(away, Sell(Slices, 2, Price(Apple)));
        Offer offer = World.Market.StallsOf(away).Single();
        // From here on the seller is out of the world, so his payment is looked up in the store
        // and not in the player object.
        World.Part(away.Link);
        Ask(here, Take(offer, 2));
        Assert.Empty(World.Market.StallsOf(away));
        // An offer that is sold out must go from the store as well, or it would be for sale again
        // after a restart.
        Assert.DoesNotContain(Store.Read<Offer>(Offer.Kind), kept => kept.Seller == away.Id);
        Assert.Equal(new Gift(SharedRules.TradeZeze, Price(Apple, 2)),
            Store.Read<Character>(Character.Kind).Single(character => character.Id == away.Id).Letters.Single().Gifts.Single());
    }

    [Fact]
    public void What_one_reads_of_goods_is_how_it_is()
    {
        Player seller = Bring(), reader = Bring();
        var (least, most, usual) = World.Market.PriceOf(Apple);
        // The lowest prices allowed, so these offers head the list and least must turn up as the
        // lowest price in stock.
        foreach (int cheap in (int[])[least, least + 1])
            Ask(seller, Sell(Slices, 2, cheap));
        // The yardstick for every answer below. It is taken after the sales and nothing is bought
        // afterwards, so it stays true.
        Offer[] open = [.. World.Market.Open[Apple]];
        // Sends the question for the reader and picks the answer of the same message id from what
        // he was told.
        T Read<T>(uint id, IMessage question) where T : IMessage<T>, new()
        {
            Ask(reader, id, question);
            return Told<T>(reader, id);
        }
        Assert.Equal(open.Select(offer => ($"{offer.Id}", $"{Apple}", offer.Count, offer.Price)),
            Read<CQueryProductByParamWithPageResp>(MessageId.TradeListings,
                new SQueryProductByParamRequest { ItemId = $"{Apple}", PageNo = 1, PageSize = 100 }).Data.DataList
                .Select(offer => (offer.SpuId, offer.ItemId, (int)offer.Quantity, (int)offer.ItemPrice)));
        // Pages count from 1, so page 2 with one offer each holds open[1]. The total must still
        // count all offers, not those on the page.
        CQueryProductByParamWithPage second = Read<CQueryProductByParamWithPageResp>(MessageId.TradeListings,
            new SQueryProductByParamRequest { ItemId = $"{Apple}", PageNo = 2, PageSize = 1 }).Data;
        Assert.Equal((open.Length, $"{open[1].Id}"), ((int)second.TotalCount, second.DataList.Single().SpuId));
        Ask(seller, MessageId.TradeBooth, new QueryPlayerBoothInfoRequest());
        Assert.Equal(World.Market.StallsOf(seller).Select(offer => ($"{offer.Id}", offer.Until)),
            Told<CQueryPlayerBoothInfoResp>(seller, MessageId.TradeBooth).Data.DataList
                .Select(offer => (offer.SpuId, offer.SuspensionTime)));
        ItemInventoryInfo stock = Read<ItemInventoryInfoByItemIdResponse>(MessageId.TradeStock,
            new QueryItemInventoryInfoByItemIdRequest { ItemIds = { $"{Apple}" } }).Data.ItemInventoryInfos.Single();
        // The list is sorted by price, so its last offer has the highest one.
        Assert.Equal((open.Sum(offer => offer.Count), least, open[^1].Price),
            (stock.InventoryQuantity, (int)stock.MinPrice, (int)stock.MaxPrice));
        FindItemPrice price = Read<FindItemPriceResponse>(MessageId.TradePrice,
            new FindItemPriceRequest { ItemId = $"{Apple}" }).Data;
        Assert.Equal((least, most, usual), ((int)price.MinPrice, (int)price.MaxPrice, (int)price.RecommendedPrice));
    }

    /// <summary>
    /// Sends the offer's own price, so a purchase made with it cannot be refused for an outdated
    /// one.
    /// </summary>
    private static Wished Take(Offer offer, int count) => new(MessageId.TradeBuyGoods, new TradeBuyNormalItemsReq
    { SpuId = $"{offer.Id}", ItemId = offer.Item, TotalQuantity = count, Price = offer.Price });

    /// <summary>
    /// Fills every stall with a single slice each. It needs that many slices, so the row that uses
    /// it gives 20 apples first.
    /// </summary>
    private static Action<Player> EightStalls => player =>
    {
        for (int i = 0; i < Market.Stalls; i++)
            player.Scene.World.Market.Sell(player, Slices, 1, Price(Apple), SharedRules.TradeZeze);
    };
}

/// <summary>Nothing is sold twice, paid twice or lost, however many come at once.</summary>
public sealed class ExchangeOnLineTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    private const int Own = 1;

    /// <summary>As much as an apple may cost, and a little more than that.</summary>
    private static readonly int Dear = Price(Apple) * 10, StartMoney = Dear + 20;

    [Fact]
    public async Task A_hundred_buyers_at_once_share_ten_offers()
    {
        const int Buyers = 100, Sellers = 2, Each = 5;
        // The purse holds 20 more than one apple costs here, so each buyer can pay for one and not
        // for a second.
        server.Register([.. Enumerable.Range(0, Buyers).Select(i => $"Buyer {i}")], StartMoney);
        for (int i = 0; i < Sellers; i++)
        {
            using Visitor seller = await RichInApplesAsync($"Seller {i}");
            for (int offer = 0; offer < Each; offer++)
                Assert.Equal<Why>(0, (await SellApplesAsync(seller, 1)).Code);
        }
        Visitor[] buyers = await Task
            .WhenAll(Enumerable.Range(0, Buyers).Select(i => Visitor.ComeAsync(server.Address, $"Buyer {i}")));
        // Merchants sell apples too; only the players' offers cost Dear. The list starts with the
        // cheapest, so these are found only while everything before them fits on the first page.
        CCommodityInfo[] offers = [.. (await buyers[0].Client.TradeListingsAsync(Apple, 1)).Reply!.Data.DataList
            .Where(offer => offer.ItemPrice == Dear)];
        Assert.Equal(Sellers * Each, offers.Length);

        // A hundred buyers over ten offers of one apple: buyers 3, 13, 23 and so on all want offer
        // 3, and just one of them may get it.
        Answer[] answers = await Task
            .WhenAll(buyers.Select((buyer, i) => buyer.Client.TradeBuyAsync(offers[i % offers.Length], 1, false)));

        Assert.Equal(offers.Length, answers.Count(answer => answer.Ok));
        Assert.Equal(Buyers - offers.Length, answers.Count(answer => answer.Code == Refusal.Gone));
        for (int i = 0; i < Buyers; i++)
        {
            int bought = answers[i].Ok ? 1 : 0;
            // The purse is read from the visitor's own picture of the world, which can lag behind
            // the answer, hence the wait.
            await buyers[i].UntilAsync(world => Purse(world) == StartMoney - bought * Dear, "he paid something else");
            Assert.Equal(bought, (await buyers[i].Client.MailAsync(Own)).Count(letter => letter.Sender == "The Exchange"));
            buyers[i].Dispose();
        }
        for (int i = 0; i < Sellers; i++)
        {
            using Visitor seller = await Visitor.ComeAsync(server.Address, $"Seller {i}");
            MailEntry[] paid = [.. (await seller.Client.MailAsync(Own)).Where(letter => letter.Title == "Sold!")];
            // Payment lies in the letters until it is claimed. Five apples sold by each seller
            // must then make a purse of 5 * Dear, so he has to start with none of this coin.
            Assert.Equal<Why>(0, (await seller.Client.ClaimMailAsync(paid.Select(letter => letter.Id))).Code);
            await seller.UntilAsync(world => Purse(world) == Each * Dear, "the money does not add up");
        }
    }

    [Fact]
    public async Task A_server_that_dies_in_the_middle_of_business_loses_nothing()
    {
        string folder = Directory.CreateTempSubdirectory("krae-trade").FullName;
        int told = 0;
        // Written into the folder before the server starts on it.
        ServerFixture.Register(folder, [.. Enumerable.Range(0, 5).Select(i => $"Buyer {i}")], StartMoney);
        using (var process = new ServerProcess(folder))
        {
            using Visitor seller = await RichInApplesAsync("Seller", process.Address);
            Assert.Equal<Why>(0, (await SellApplesAsync(seller, 5)).Code);
            Visitor[] buyers = await Task
                .WhenAll(Enumerable.Range(0, 5).Select(i => Visitor.ComeAsync(process.Address, $"Buyer {i}")));
            CCommodityInfo offer = (await buyers[0].Client.TradeListingsAsync(Apple, 1)).Reply!.Data.DataList
                .Single(offer => offer.ItemPrice == Dear);
            Task<Answer>[] business = [.. buyers.Select(buyer => buyer.Client.TradeBuyAsync(offer, 1, false))];
            // As soon as one purchase has ended the server is stopped, while others may still be
            // under way.
            await Task.WhenAny(business);
            process.Dispose();
            // Purchases that were cut off may fail. The empty continuation takes those failures
            // in, so that WhenAll waits for all five without throwing.
            await Task.WhenAll(business.Select(deal => deal.ContinueWith(_ => { }, TaskScheduler.Default)));
            told = business.Count(deal => deal is { IsCompletedSuccessfully: true, Result.Ok: true });
            foreach (Visitor buyer in buyers)
                buyer.Dispose();
        }
        using (var store = new Store(folder))
        {
            List<Character> everybody = store.Read<Character>(Character.Kind).FindAll(character => character.Account.Length > 0);
            // Nobody has claimed anything since the trade began, so these letters hold all the
            // apples bought and all the money paid.
            Gift[] gifts = [.. everybody.SelectMany(character => character.Letters)
                .Where(letter => letter.HoldsGifts && letter.From == "The Exchange").SelectMany(letter => letter.Gifts)];
            // What is left in the stall is counted over all stored offers, which comes out right
            // only if merchants' offers are not stored.
            int bought = gifts.Where(gift => gift.Item == Apple).Sum(gift => gift.Count),
                offered = store.Read<Offer>(Offer.Kind).Sum(offer => offer.Count);
            // The server may have kept a purchase whose answer never arrived, so more than told is
            // allowed, but not fewer.
            Assert.InRange(bought, Math.Max(1, told), 5);
            Assert.Equal(5, bought + offered);
            Assert.Equal(bought * Dear, gifts.Where(gift => gift.Item == SharedRules.TradeZeze).Sum(gift => gift.Count));
            // With three apples bought, the purses lack 3 * Dear, and just that much must wait in
            // the seller's letters.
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
        // Both refusals must leave the bag as it was: afterwards three of the five apples are sold
        // and two remain.
        Assert.Equal<Why>(Refusal.WrongPrice,
            (await una.Client.TradeSellAsync(apples.ItemGuid, 99_999_999, SharedRules.TradeZeze, 1)).Code);
        Assert.Equal<Why>(Refusal.NotOwned,
            (await una.Client.TradeSellAsync(apples.ItemGuid, Dear, SharedRules.TradeZeze, 6)).Code);
        Assert.Equal<Why>(0, (await SellApplesAsync(una, 3)).Code);
        await una.UntilAsync(world => world.Player.CountOf(Apple) == 2, "the apples are still in the bag");
        CCommodityInfo mine = Assert.Single((await una.Client.TradeMyListingsAsync()).Reply!.Data.DataList);
        Assert.Equal<Why>(Refusal.OwnOffer, (await una.Client.TradeBuyAsync(mine, 1, false)).Code);

        using Visitor vic = await Visitor.ComeAsync(server.Address, "Vic");
        // Vic could not pay for four either, so this also shows that the count is checked before
        // the purse.
        Assert.Equal<Why>(Refusal.TooFew, (await vic.Client.TradeBuyAsync(mine, 4, false)).Code);
        Assert.Equal<Why>(Refusal.TooDear, (await vic.Client.TradeBuyAsync(mine, 2, false)).Code);
        Assert.Equal<Why>(Refusal.Gone, (await vic.Client.TradeDelistAsync(mine)).Code);
        // Changes only the client's copy, as if the price had been read wrongly. Una can still
        // take the offer back with it below, as its price plays no part there.
        mine.ItemPrice = 1;
        Assert.Equal<Why>(Refusal.Gone, (await vic.Client.TradeBuyAsync(mine, 1, false)).Code);

        Assert.Equal<Why>(0, (await una.Client.TradeDelistAsync(mine)).Code);
        Assert.Equal<Why>(Refusal.Gone, (await una.Client.TradeDelistAsync(mine)).Code);
        // The three apples return together, as one stack in one letter.
        Assert.Equal(3, (await una.Client.MailAsync(Own)).Single(letter => letter.Sender == "The Exchange").Items.Single().Stack);
    }

    [Fact]
    public async Task Merchants_fill_more_than_one_page()
    {
        using Visitor wim = await Visitor.ComeAsync(server.Address, "Wim");
        CQueryProductByParamWithPage first = (await wim.Client.TradeListingsAsync(Moss, 1)).Reply!.Data,
            second = (await wim.Client.TradeListingsAsync(Moss, 2)).Reply!.Data;
        // Thirty offers fill a page and the second holds all the rest, so there must be between 31
        // and 60.
        Assert.Equal((30, first.TotalCount - 30), (first.DataList.Count, second.DataList.Count));
        Assert.True(first.DataList[^1].ItemPrice <= second.DataList[0].ItemPrice, "The second page is cheaper than the first.");
        ItemInventoryInfo stock = (await wim.Client.TradeStockAsync([Moss])).Reply!.Data.ItemInventoryInfos.Single();
        Assert.Equal((first.DataList.Concat(second.DataList).Sum(offer => offer.Quantity), first.DataList[0].ItemPrice),
            (stock.InventoryQuantity, stock.MinPrice));
    }

    /// <summary>After an update of the content whoever sells it has his stall back.</summary>
    [Fact]
    public async Task What_is_no_more_is_not_for_sale()
    {
        long zoe;
        using (Visitor seller = await RichInApplesAsync("Zoe"))
        {
            zoe = seller.World.SelfId;
            Assert.Equal<Why>(0, (await SellApplesAsync(seller, 1)).Code);
        }
        // The item of her stored offer is exchanged for one that the content does not have, and
        // the server starts again on that.
        server.Restart<Offer>(Offer.Kind, offer => (long)offer["Seller"]! == zoe, offer => offer["Item"] = NoMore);
        using Visitor again = await Visitor.ComeAsync(server.Address, "Zoe");
        Assert.Empty((await again.Client.TradeMyListingsAsync()).Reply!.Data.DataList);
        Assert.Equal(0, (await again.Client.TradeStockAsync([NoMore])).Reply!.Data.ItemInventoryInfos.Single().InventoryQuantity);
    }

    private static long Purse(WorldState world) => world.Player.Currency(SharedRules.TradeZeze);

    private Task<Visitor> RichInApplesAsync(string name) => RichInApplesAsync(name, server.Address);

    /// <summary>
    /// Gets the apples by claiming the letter with template 1, then waits until they are in the
    /// bag. The count must be exactly 5, so the visitor may not have any before.
    /// </summary>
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

/// <summary>
/// Time moves only when a test adds to Now after a turn of the world. Tests in one xUnit collection
/// do not run side by side.
/// </summary>
[Collection(Alone.Name)]
public sealed class ExchangeTimeTests : InTime
{
    [Fact]
    public void What_costs_no_more_than_usual_finds_a_buyer_but_friends_come_first()
    {
        const int Round = 5000;
        int usual = Price(Apple);
        Player seller = World.Bring(World.SceneOf(Town), 41, 46), friend = World.Bring(World.SceneOf(Town), 41, 46);
        World.Accounts.Add(seller.Character);
        seller.Bag.TryPut(Apple, 2);
        // Bag[0] is looked up anew for each sale: the first leaves one apple in the stack, the
        // second takes it.
        foreach (int price in (int[])[usual, usual + 1])
            Assert.Equal<Why>(0, World.Market.Sell(seller, seller.Character.Bag[0].Guid, 1, price, SharedRules.TradeZeze));
        // Lets the world turn and returns the prices still on offer, so a price that is missing
        // has found its buyer.
        int[] PricesAfter(int rounds)
        {
            for (int i = 0; i < rounds; i++, Now += Round)
                World.Turn();
            return [.. World.Market.StallsOf(seller).Select(offer => offer.Price)];
        }
        // While another player is there, nothing is sold in a hundred rounds. Once he has left,
        // the offer at the usual price goes and the one a single coin dearer stays.
        Assert.Equal([usual, usual + 1], PricesAfter(100));
        World.Part(friend.Link);
        Assert.Equal([usual + 1], PricesAfter(200));
        Assert.Equal(new Gift(SharedRules.TradeZeze, usual), seller.Character.Letters.Single().Gifts.Single());
    }

    /// <summary>Nobody gets rich by carrying goods from one merchant to the next.</summary>
    [Fact]
    public void What_merchants_have_sold_they_bring_again_for_more_than_they_pay()
    {
        const int Round = 5000;
        Player buyer = Come("buyer", 41, 46);
        buyer.Character.Money[SharedRules.TradeZeze] = int.MaxValue;
        Offer[] All() => [.. World.Market.Open.SelectMany(kind => kind)];
        int before = All().Length;
        // All() gives a new array, so buying does not disturb the loop. Each offer is bought whole
        // and so disappears.
        foreach (Offer offer in All().Take(20))
            Assert.Equal<Why>(0, World.Market.Buy(buyer, offer.Id, offer.Item, offer.Count, offer.Price));
        Assert.Equal(before - 20, All().Length);
        for (int i = 0; i < 200; i++, Now += Round)
            World.Turn();
        Assert.Equal(before, All().Length);
        // Merchants buy at the usual price at most, as the test above shows. New offers that cost
        // more than that leave nothing to gain by selling them back.
        Assert.All(All(), offer => Assert.True(offer is { Count: > 0 } && offer.Price > World.Market.PriceOf(offer.Item).Usual));
    }
}
