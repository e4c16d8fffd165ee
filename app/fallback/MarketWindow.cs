/*
 * Lets the player buy, sell and watch his own listings on three tabs, working on two services:
 * Market has the goods, the picked item and its listings, and Stall has what he can sell and what
 * he has listed. Draw picks the tab's method, which reads the services anew in each pass, so an
 * answer that arrives later simply shows up. On the buying tab the left grid sets the market's
 * item, and DrawListings shows its sellers at the right. On the selling tab the picked bag item
 * goes to Sell, which asks for a price once Stall calls back.
 */
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>What players sell to each other.</summary>
public sealed class MarketWindow : Window
{
    /// <summary>
    /// Tab numbers are indexes into TabNames; the selling tab, 1, has no constant because Draw
    /// reaches it as the remaining case. The list numbers tell the lists apart for Ui. Each kind of
    /// goods takes FirstGoodsList plus its index, so that number must stay the highest or a kind
    /// would share a number with another list.
    /// </summary>
    private const int BuyTab = 0, OwnTab = 2, ListingList = 1, BagList = 2, OwnList = 3, FirstGoodsList = 4, LongestSearch = 30;

    private const string Coins = "coins";

    /// <summary>
    /// KindNames follows the order of Market.Kinds, so _kind, the index of the chosen tab, also
    /// finds the kind's Type in DrawBuy.
    /// </summary>
    private static readonly string[] TabNames = ["Buy", "Sell", "My listings"],
        KindNames = [.. Market.Kinds.Select(kind => kind.Name)];

    private int _tab, _kind;
    private string _search = "";
    /// <summary>
    /// The guid of the bag item picked for sale. A guid still means the same item when the bag's
    /// order changes, which an index would not.
    /// </summary>
    private long _selling;

    public override string Title => "Exchange";

    public override System.Numerics.Vector2 Size => new(1100, 640);

    /// <summary>What others sell and buy meanwhile is asked for again.</summary>
    public override void OnOpen(UiContext game)
    {
        Market market = game.Get<Market>();
        // The selling tab asks for nothing here, and the buying tab only when an item is picked,
        // since there are no listings to renew without one.
        if (_tab == OwnTab)
            game.Get<Stall>().Load();
        else if (_tab == BuyTab && market.Item != 0)
            market.Refresh();
    }

    public override void Draw(GuiRect area, Ui ui, UiContext game)
    {
        int tab = ui.Tabs(new GuiRect(area.X, area.Y, 520, 50), TabNames, _tab);
        // Only a change of tab loads again, not each pass. _tab has to be set first, because
        // OnOpen reads it to decide what to load.
        if (tab != _tab)
        {
            _tab = tab;
            OnOpen(game);
        }
        var page = new GuiRect(area.X, area.Y + 60, area.Width, area.Height - 60);
        if (_tab == BuyTab)
            DrawBuy(page, ui, game);
        else if (_tab == OwnTab)
            DrawOwn(page, ui, game);
        else
            DrawSell(page, ui, game);
    }

    private void DrawBuy(GuiRect area, Ui ui, UiContext game)
    {
        Market market = game.Get<Market>();
        float width = area.Width * 0.48f;
        _kind = ui.Tabs(area with { Width = width, Height = 46 }, KindNames, _kind);
        _search = ui.Field(new GuiRect(area.X, area.Y + 54, width, 50), _search, LongestSearch, "Item name");
        ItemRow[] goods = [.. market.Goods(Market.Kinds[_kind].Type, _search)];
        var grid = new GuiRect(area.X, area.Y + 112, width, area.Height - 112);
        ui.Grid(FirstGoodsList + _kind, grid, goods.Length, 88, (i, cell) =>
        {
            if (ui.Item(cell, goods[i], selected: goods[i].Id == market.Item))
            {
                // All items share the one listing list, so it goes back to its top for the newly
                // picked item.
                market.OpenItem(goods[i].Id);
                ui.ShowTop(ListingList);
            }
        });
        DrawListings(new GuiRect(area.X + area.Width * 0.5f, area.Y, area.Width * 0.5f, area.Height), ui, game, market);
    }

    private static void DrawListings(GuiRect area, Ui ui, UiContext game, Market market)
    {
        ui.Gui.Box(area, ui.Skin.Panel);
        area = area.Shrink(12);
        // An item of 0 means that none has been picked yet.
        if (market.Item == 0)
        {
            ui.Gui.Label(area, "Pick an item to see who sells it.", ui.Skin.Small);
            return;
        }
        ui.Gui.Label(area with { Height = 40 }, game.Rules.NameOf(market.Item), ui.Skin.Heading);
        Listed<CCommodityInfo> listings = market.Listings;
        var list = new GuiRect(area.X, area.Y + 46, area.Width, area.Height - 46);
        if (listings.None)
            ui.Gui.Label(list, "Nobody sells this right now.", ui.Skin.Small);
        ui.List(ListingList, list, listings.Count, 74, (i, row) =>
        {
            CCommodityInfo listing = listings[i];
            // The text ends at row.Right - 150, which leaves 6 before the button at row.Right -
            // 144.
            ui.Gui.Label(new GuiRect(row.X + 6, row.Y + 12, row.Width - 156, 56),
                $"{Price(market, listing)}\nx{listing.Quantity}", ui.Skin.Small);
            if (ui.Button(new GuiRect(row.Right - 144, row.Y + 8, 132, 58), "Buy"))
                market.Buy(listing, Coins);
        });
    }

    private static string Price(Market market, CCommodityInfo listing) =>
        $"{Wording.Number((long)listing.ItemPrice)} {market.CurrencyName(listing.CurrencyType, Coins)}";

    private void DrawSell(GuiRect area, Ui ui, UiContext game)
    {
        Stall stall = game.Get<Stall>();
        List<ItemBaseInfo> goods = stall.Goods;
        var grid = area with { Width = area.Width * 0.55f };
        ui.Grid(BagList, grid, goods.Count, 92, (i, cell) =>
        {
            if (ui.Item(cell, game.Rules.Item(goods[i].ItemEntry), goods[i].Stack, goods[i].ItemGuid == _selling))
                _selling = goods[i].ItemGuid;
        });
        if (goods.Count == 0)
            ui.Gui.Label(grid, "Nothing in your bag can be sold here\n(bound items cannot).", ui.Skin.Center);
        var details = new GuiRect(area.X + area.Width * 0.57f, area.Y, area.Width * 0.43f, area.Height);
        ui.Gui.Box(details, ui.Skin.Panel);
        details = details.Shrink(16);
        // Looked up anew in each pass: before the first pick, or once the item is no longer among
        // the goods, nothing matches and the hint stands in place of the details.
        if (goods.Find(item => item.ItemGuid == _selling) is not { } chosen)
        {
            ui.Gui.Label(details, "Pick an item to sell.", ui.Skin.Small);
            return;
        }
        ui.Gui.Label(details with { Height = 40 }, game.Rules.NameOf(chosen.ItemEntry), ui.Skin.Heading);
        const string How = "Set a price per item. A listing fee is charged at once; the money arrives by mail when it sells.";
        ui.Gui.Label(new GuiRect(details.X, details.Y + 44, details.Width, 90), How, ui.Skin.Small);
        if (ui.Button(new GuiRect(details.X, details.Bottom - 64, details.Width, 64), "Sell..."))
            Sell(ui, game, chosen);
    }

    /// <summary>
    /// Stall calls back with the lowest, highest and usual price, and with ok, which takes the
    /// price that was entered.
    /// </summary>
    private void Sell(Ui ui, UiContext game, ItemBaseInfo item) => game.Get<Stall>().Sell(item, (least, most, usual, ok) =>
    {
        // The server takes its time to say what is usual, and he may have left.
        if (!ui.Shows(this))
            return;
        string lowest = Wording.Number(least), range = $"{lowest} - {Wording.Number(most)}";
        // The question's range starts at 1 rather than at the lowest price, so a price that is too
        // low gets as far as the check below. With a lowest price of 50, an answer of 20 brings
        // the toast, ok is not called and nothing is put up for sale.
        game.AskNumber($"Price per {game.Rules.NameOf(item.ItemEntry)} ({range})", 1, most, usual, price =>
        {
            if (price < least)
                game.Toast($"At least {lowest}.");
            else
                ok(price);
        });
    });

    private static void DrawOwn(GuiRect area, Ui ui, UiContext game)
    {
        Stall stall = game.Get<Stall>();
        Market market = game.Get<Market>();
        // The 70 left free at the bottom hold the slots and the Refresh button, which is 60 high.
        var list = area with { Height = area.Height - 70 };
        if (stall.Mine.None)
            ui.Gui.Label(list, "You are not selling anything.", ui.Skin.Center);
        ui.List(OwnList, list, stall.Mine.Count, 84, (i, row) =>
        {
            CCommodityInfo listing = stall.Mine[i];
            int item = Market.ItemOf(listing);
            ui.Item(new GuiRect(row.X + 4, row.Y + 4, 76, 76), game.Rules.Item(item), listing.Quantity);
            // A time below 1 counts as no end at all, so the row then shows the price alone.
            string until = listing.SuspensionTime < 1 ? "" : $"  until {Wording.LocalTime(listing.SuspensionTime):MM-dd HH:mm}";
            ui.Gui.Label(new GuiRect(row.X + 96, row.Y + 18, row.Width - 290, 56),
                $"{game.Rules.NameOf(item)}\n{Price(market, listing)}{until}", ui.Skin.Small);
            if (ui.Button(new GuiRect(row.Right - 174, row.Y + 12, 160, 60), "Take back"))
                stall.TakeBack(listing);
        });
        ui.Gui.Label(new GuiRect(area.X, area.Bottom - 40, area.Width - 210, 40), $"Slots: {stall.Slots}", ui.Skin.Small);
        if (ui.Button(new GuiRect(area.Right - 200, area.Bottom - 60, 200, 60), "Refresh"))
            stall.Load();
    }
}
