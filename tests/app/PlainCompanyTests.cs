/*
 * Opens the trade and the auction panel on one desk and looks at them while there are goods and
 * lots to show. Market, Stall and AuctionHouse are taken from the desk's game, which the panels
 * are created with as well. The order matters: Until waits for the server's answers first, then
 * the test adds its own goods and looks again.
 */
using OrrinKRAE.Server.Tests;
using Proxa;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Screens that others drew, seen by somebody who has things to trade.</summary>
public sealed class PlainCompanyTests(ServerFixture server) : IClassFixture<ServerFixture>
{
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
        // The same item lies there twice, once with a quantity and once with a suspension time, so
        // that both kinds of entry are shown.
        stall.Mine.Add(new CCommodityInfo { ItemId = "201", ItemPrice = 5, Quantity = 2 });
        stall.Mine.Add(new CCommodityInfo { ItemId = "201", ItemPrice = 5, SuspensionTime = 1 });
        // Waits until the clock has passed into another second: begun at 100, it goes on at 101.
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

        // The tabs are known by being two and by the prefab of the first. First throws if no list
        // fits.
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
