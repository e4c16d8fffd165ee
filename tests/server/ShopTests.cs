/*
 * Tests buying by table rows at the harbour, where each row gives a start, a purchase and the
 * changes or refusal expected, and then once more through a visitor on a running server. Nearness,
 * money, room in the bag and the day's limit each have a row that fails on them.
 */
using static OrrinKRAE.Server.Tests.Situations;
using static OrrinKRAE.Server.Tests.Wishes;

namespace OrrinKRAE.Server.Tests;

/// <summary>What merchants take, and what they have.</summary>
public sealed class ShopTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    /// <summary>
    /// The division rounds down to as many slices as he can pay, and one more is too many: with 100
    /// and a price of 30 that is 4 slices for 120. Five buns a day are allowed, so after four a
    /// single one passes and two don't. On a new day the five are forgotten and two are bought,
    /// which shows as 2 - 5 = -3.
    /// </summary>
    public static readonly Rows<Deal> Buying = new()
    {
        { "three slices", Beside(Fennel), Buy(Apple, 3), $"Apple Slice +3, Zeze -{Price(Apple, 3)}" },
        { "slices beside some that are his for good", Beside(Fennel) + (player => player.Character.Bag[0].Bound = true),
            Buy(Apple, 3), $"Apple Slice +3, Zeze -{Price(Apple, 3)}" },
        { "slices onto his own, without room for anything else", Beside(Fennel) + HandsFullBut(2), Buy(Apple, 3),
            $"Apple Slice +3, Zeze -{Price(Apple, 3)}" },
        { "more than he can pay", Beside(Fennel), Buy(Apple, Start / Price(Apple) + 1), $"NeedMore {SharedRules.Zeze}" },
        { "from a shelf far away", Beside(Tobb), Buy(Apple, 3), "TooFar" },
        { "a hat for a bare head", Beside(Tobb), Buy(Hat, 1), $"Straw Hat +1, Zeze -{Price(Hat)}" },
        { "a sword into a full bag", Beside(Tobb) + FullBag, Buy(Sword, 1), "BagFull" },
        { "the last bun of the day", Beside(Fennel) + Bought(Bun, 4), Buy(Bun, 1),
            $"Brave Bun +1, Zeze -{Price(Bun)}, bought today +1" },
        { "a bun too many", Beside(Fennel) + Bought(Bun, 4), Buy(Bun, 2), "SoldOut" },
        { "buns on a new day", Beside(Fennel) + Bought(Bun, 5) + Yesterday, Buy(Bun, 2),
            $"Brave Bun +2, Zeze -{Price(Bun, 2)}, bought today -3" },
    };

    [Theory, MemberData(nameof(Buying))]
    public void Whoever_buys_pays_what_it_costs_and_gets_it(Words row) => Try(Buying[row]);

    [Fact]
    public async Task The_shelf_remembers_what_was_bought_today()
    {
        const int MoonMap = 504;
        int map = WareOf(MoonMap), slice = WareOf(Apple), cost = Price(MoonMap);
        // Money for two maps: one today and one tomorrow. As the second is still affordable, the
        // refusal in between can only come from the limit.
        await server.PrepareAsync("Moe", moe => moe["Money"]![$"{SharedRules.Zeze}"] = 2 * cost);
        using Visitor moe = await Visitor.ComeAsync(server.Address, "Moe");
        // Half a town away there is nothing to buy.
        Assert.Equal<Why>(Refusal.TooFar, (await moe.Client.BuyAsync(slice, 1, Price(Apple), Fennel)).Code);
        // The refusal before this came from the distance; from here on she stands at the shelf and
        // the other rules decide.
        await moe.WalkToAsync(Fennel);
        Assert.Equal<Why>(Refusal.NeedMore, (await moe.Client.BuyAsync(slice, 999, Price(Apple), Fennel)).Code);
        Assert.Equal<Why>(0, (await moe.Client.BuyAsync(map, 1, cost, Fennel)).Code);
        // Waits for count and purse together, as the visitor's picture changes only when the
        // server's news arrives.
        await moe.UntilAsync(world => world.Player.Shop.Value.CommodityBuyTimes.GetValueOrDefault(map) == 1
            && world.Player.Zeze == cost, "the purchase is not counted");
        Assert.Equal<Why>(Refusal.SoldOut, (await moe.Client.BuyAsync(map, 1, cost, Fennel)).Code);
        server.Day++;
        // The whole list of purchases must become empty, not just the map's entry fall to 0.
        await moe.UntilAsync(world => world.Player.Shop.Value.CommodityBuyTimes.Count == 0, "the shelf stays empty");
        Assert.Equal<Why>(0, (await moe.Client.BuyAsync(map, 1, cost, Fennel)).Code);
    }
}
