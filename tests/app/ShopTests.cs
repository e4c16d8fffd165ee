/*
 * Buys, counts and looks around in two shops, and checks the request that goes out or the text and
 * pictures shown. The tables hold scripts that start at a merchant and run against the shared
 * ScriptedWorld; At and Plainly start the two kinds of windows, whose taps differ. Two tests bring
 * their own game data to reach purses and packs that the tables don't, and the last one walks
 * through the wares on the fixture's server. Expected prices and limits are taken from Ware and
 * Price, so most rows follow the data.
 */
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;
using static OrrinKRAE.Mobile.Tests.Wares;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Tobb sells weapons and clothes, and Granny Fennel what is good for bruises.</summary>
public sealed class ShopTests(ScriptedWorld world, ServerFixture harbour)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    /// <summary>
    /// A count belongs to the chosen ware: after "Max", choosing another ware or tab starts again
    /// at one, and so does coming back to the shop. A new tab chooses its first ware, here the
    /// Straw Hat. After a refusal the same "Buy" must work again.
    /// </summary>
    public static readonly Rows<Row> Buying = new()
    {
        At(Merchant).Tap("Shop", "Harbour Blade", "Max", "Driftwood Sword", "Buy").Says(Buy("Driftwood Sword")),
        At(Merchant).Tap("Shop", "Harbour Blade", "Clothes", "Pier Boots", "Buy").Says(Buy("Pier Boots")),
        At(Merchant).Tap("Shop", "Harbour Blade", "Max", "Clothes", "Buy").Says(Buy("Straw Hat")),
        At(Merchant, Hunting).Tap("Shop", "Harbour Blade", "Buy").Says(Buy("Harbour Blade")),
        At(Merchant, Refused).Tap("Shop", "Harbour Blade", "Buy").Answered().Tap("Buy").Says(Buy("Harbour Blade")),
        At(Merchant).Tap("Shop", "Harbour Blade", "Max", "Close_Btn").Then(ComesBack).Tap("Shop", "Harbour Blade", "Buy")
            .Says(Buy("Harbour Blade")),
        Plainly(Merchant).Tap("Shop", "Harbour Blade", "Buy").Write("3").Tap("OK").Says(Buy("Harbour Blade", 3)),
        Plainly(Merchant).Tap("Shop", "Clothes", "Pier Boots", "Buy #3").Write("3").Tap("OK").Says(Buy("Pier Boots", 3)),
    };

    /// <summary>
    /// With money for one blade, "Max" gives one, but plus goes to two and then "Buy" sends
    /// nothing. A written 3 is cut to the one that can be paid. Money is looked at again when
    /// buying, so what was spent in between stops the request. The Brave Bun starts at one, and
    /// five taps on plus would make 6, but its limit holds it at 5.
    /// </summary>
    public static readonly Rows<Row> Affording = new()
    {
        At(Merchant).Tap("Shop", "Harbour Blade", "Max", "MinusBtn_ClickEvent", "Buy")
            .Says(Buy("Harbour Blade", (int)Begin().Player.Currency(1) / Ware("Harbour Blade").Price - 1)),
        At(Merchant, HasEnoughForOneBlade).Tap("Shop", "Harbour Blade", "Max", "Buy").Says(Buy("Harbour Blade")),
        At(Merchant, HasEnoughForOneBlade).Tap("Shop", "Harbour Blade", "AddBtn_ClickEvent", "Buy").SaysNothing(),
        At(Merchant).Tap("Shop", "Harbour Blade", "Max").Then(MoneyIsSpent).Tap("Buy").SaysNothing(),
        At(Cook).Tap("First something for bruises.", "Brave Bun").Tap(PlusAsOftenAs("Brave Bun"))
            .Reads($"| Quantity | {Ware("Brave Bun").Limit} |"),
        Plainly(Merchant, HasEnoughForOneBlade).Tap("Shop", "Harbour Blade", "Buy").Write("3").Tap("OK")
            .Says(Buy("Harbour Blade")),
        Plainly(Merchant).Tap("Shop", "Harbour Blade", "Buy").Write("3").Then(MoneyIsSpent).Tap("OK").SaysNothing(),

        At(Merchant).Tap("Shop", "Harbour Blade", "AddBtn_ClickEvent")
            .Reads($"| Harbour Blade | Owned: 1 | {Price("Harbour Blade")} | ... Harbour Blade\n ... Level Req: 5 | ... "
                + $"Quantity | 2 | ... | {Price("Harbour Blade", 2)} | Buy"),
        At(Merchant).Tap("Shop", "Harbour Blade").TapTwice("AddBtn_ClickEvent").Reads($"| {Price("Harbour Blade", 3)} |"),
        At(Merchant).Tap("Shop", "Harbour Blade").Then(MoneyIsSpent).Reads("| Anvil's Corner | 5 |"),
        At(Merchant).Tap("Shop", "Tide Door", "Max").Becomes(clear: "MinusBtn_ClickEvent"),
        At(Cook).Tap("First something for bruises.", "Brave Bun", "Max")
            .Becomes(faint: "AddBtn_ClickEvent", clear: "MinusBtn_ClickEvent"),
        Plainly(Merchant).Tap("Shop", "Harbour Blade", "Buy")
            .Reads($"Buy how many Harbour Blade? ({Price("Harbour Blade")} each)"),
    };

    /// <summary>
    /// Reads compares texts only, while Sees has the names of pictures among them. The LooksLike
    /// rows compare a detour with the direct way to the same ware, so whatever "Max" left behind
    /// would show.
    /// </summary>
    public static readonly Rows<Row> Looking = new()
    {
        At(Merchant).Tap("Shop", "Tide Door")
            .Sees($"| coin_gold | 9,999 | ... | Harbour Blade | green | sword_blue | Owned: 1 | coin_gold "
                + $"| {Price("Harbour Blade")} | Anvil's Pride | blue | sword_green | coin_gold | {Price("Anvil's Pride")} "
                + $"| Wick's Spare | purple | staff_green | coin_gold | {Price("Wick's Spare")} "
                + $"| Tide Door | yellow | shield_violet | coin_gold | {Price("Tide Door")} "
                + $"| First Light | red | sword_orange | ... | Total Price | coin_gold | {Price("Tide Door")} |"),
        At(Merchant).Tap("Shop", "Harbour Blade").Then(TheSwordIsGone).Reads($"| Driftwood Sword | {Price("Driftwood Sword")} |"),
        At(Merchant).Tap("Shop", "Tide Door").SeesChosen("Weapons, Tide Door"),
        At(Merchant).Tap("Shop", "Clothes").SeesChosen("Clothes, Straw Hat"),
        At(Merchant).Tap("Shop", "Harbour Blade", "Max", "Driftwood Sword")
            .LooksLike(At(Merchant).Tap("Shop", "Driftwood Sword")),
        At(Merchant).Tap("Shop", "Harbour Blade", "Max", "Clothes").LooksLike(At(Merchant).Tap("Shop", "Clothes")),
        At(Cook).Tap("First something for bruises.").Reads($"| Brave Bun | Remaining: 5 | {Price("Brave Bun")} |"),
        At(Cook).Tap("First something for bruises.", "Brave Bun")
            .Reads($"| Whispercap Soup | {Price("Whispercap Soup")} | ... | Brave Bun\n ... | Daily Purchase Limit | 5 "
                + "| Quantity | 1 |"),
        Plainly(Merchant).Tap("Shop")
            .Reads("| Anvil's Corner | Close | Weapons | Clothes | Driftwood Sword | Driftwood Sword "
                + $"| {Price("Driftwood Sword")} Gold Zeze | Buy | ... | You have 9,999 Gold Zeze |"),
    };

    public static readonly Rows<Row> Talking = new()
    {
        At(Merchant).Tap("Talk").Says(MessageId.NpcInteraction, Asked(103)),
        At(Merchant, Hunting).Tap("Talk").Says(MessageId.NpcInteraction, Beside(103)),
    };

    [Theory, MemberData(nameof(Buying))]
    public Task One_buys_what_one_has_chosen(Words row) => Buying[row].TryAsync(world);

    [Theory, MemberData(nameof(Affording))]
    public Task One_buys_as_much_as_one_can_pay(Words row) => Affording[row].TryAsync(world);

    [Theory, MemberData(nameof(Looking))]
    public Task One_sees_what_there_is_and_what_it_costs(Words row) => Looking[row].TryAsync(world);

    [Theory, MemberData(nameof(Talking))]
    public Task A_merchant_also_talks(Words row) => Talking[row].TryAsync(world);

    /// <summary>Tokens lie in the bag, and silver in the purse.</summary>
    [Fact]
    public async Task A_shop_counts_what_it_is_paid_with_wherever_that_lies()
    {
        // The shop's two tabs are paid with different things, 9 and 5, and only those two may be
        // counted in its window.
        GameDataStore data = await Desk.ForeignAsync("""
            { "items": { "5": { "n": "Silver" }, "9": { "n": "Token" } },
              "shops": { "1": { "tabs": [[1, "For tokens", 9], [2, "For silver", 5]] } } }
            """);
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        // The tokens are a stack of 12 in the bag, the silver an entry of 30 among the currencies.
        // A count that looked in only one of the two places would miss the other.
        game.World.PushRecord(MessageId.SyncItems, new DBItemsInfo
        {
            Currency = { [5] = 30 }, PackInfo = { [1] = new DBPackInfo { Items = { [7] = Thing(7, item: 9, count: 12) } } }
        });
        var shop = new ShopNpcPanel(game, new ShopDesk(game, 1, 1, 2001));
        desk.Ui.Open(shop);
        desk.Frame();
        // The order is that of the tabs, tokens first. Only running labels count, so that hidden
        // ones don't add texts nobody sees.
        Assert.Equal(["12", "30"], new ShopWindowView(shop.View).Coins.View!.Root.Collect<Label>()
            .Where(label => label.Running).Select(label => label.Text));
    }

    /// <summary>Of four wares one is sold by the ten, one both so and rarely, one for nothing, and one without end.</summary>
    [Theory]
    [InlineData(0, 99, 10)]
    [InlineData(1, 2, 10)]
    [InlineData(2, 999, 1)]
    [InlineData(3, 999, 1)]
    public async Task What_is_sold_by_the_ten_is_bought_so(int ware, int most, int bought)
    {
        // The expected numbers come from three bounds. Ware 0 goes by tens, and 99 packs are the
        // most that fit into 999 pieces. Ware 1 may be bought 25 times, which makes 2 full packs.
        // Ware 2 costs nothing and has a pack size of 0, so neither may be divided by, and one
        // piece is sold. Ware 3 would allow 5000 and is held at 999.
        GameDataStore data = await Desk.ForeignAsync("""
            { "shops": { "1": { "n": "Bread", "tabs": [[1, "Loaves", 1]] } },
              "goods": { "1": [[7, 301, 1, 5, 10, 0, 0, 0], [8, 302, 1, 5, 10, 25, 1, 0], [9, 303, 1, 0, 0, 0, 0, 0],
                [10, 304, 1, 1, 1, 5000, 1, 0]] } }
            """);
        using var desk = new Desk();
        var questions = new NotedQuestions();
        UiContext game = desk.Game(data, world.Client, questions);
        // There is money enough for each of the expected counts, so the purse never decides here.
        game.World.PushRecord(MessageId.SyncItems, new DBItemsInfo { Currency = { [1] = 1_000_000 } });
        var shop = new ShopDesk(game, 1, 1, 2001);
        // Nobody buys with the tap that leads to the shop.
        desk.Host.Frame(1);
        Assert.Equal(most, shop.MostPacks(shop.Wares[ware]));
        // AskPacks only puts the question; the request goes out when it is answered. No number is
        // written, so one pack is bought, and the request counts its pieces: 10, not 1.
        shop.AskPacks(shop.Wares[ware]);
        questions.Answer();
        // The scripted world is shared with the other tests and may have heard purchases before,
        // so only the last one counts.
        ScriptedServer.Heard heard = world.Heard().Last(heard => heard.Id == MessageId.BuyCommodity);
        Assert.Equal(bought, Proto.Decode<BuyCommodityReq>(heard.Body).Count);
    }

    [Fact]
    public async Task A_shop_keeps_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(harbour, "Buyer");
        var shop = new ShopDesk(desk.Game, 1, 11, Tobb);
        desk.Open(new ShopNpcPanel(desk.Game, shop));
        // Each ware is chosen before the desk looks, since a window shows the details of one ware
        // at a time.
        foreach (Goods ware in shop.Wares)
        {
            shop.Choose(ware);
            desk.Look();
        }
        desk.End();
    }

    private static Start Merchant => Meeting(Tobb);

    private static Start Cook => Meeting(Granny);

    /// <summary>There are no more of it. One has been chosen already.</summary>
    private static string[] PlusAsOftenAs(string ware) => [.. Enumerable.Repeat("AddBtn_ClickEvent", Ware(ware).Limit)];

    /// <summary>
    /// Sets the purse to exactly one blade's price, the edge at which one can be paid and two
    /// can't. It changes the game's own state and sends nothing.
    /// </summary>
    private static Turn HasEnoughForOneBlade => now => now.Game.Me.Bag.Value.Currency[1] = Ware("Harbour Blade").Price;

    /// <summary>
    /// Price is that of one piece, whatever the count: three blades are asked for with Count 3 and
    /// the single price. The seller is fixed to Tobb, so this fits only wares bought from him.
    /// </summary>
    private static Wish Buy(string name, int count = 1) => new(MessageId.BuyCommodity, new BuyCommodityReq
    { CommodityId = Ware(name).Commodity, Count = count, Price = Ware(name).Price, NpcId = Tobb });
}
