using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>What there is of a kind, or everybody who sells one thing.</summary>
public sealed class TradeBuy(UiContext game) : UiPart
{
    private const int StockShownMax = 99;
    private const string NoStock = "<color=#B75949>0</color>", SearchHint = "Item name";
    private const string NobodySells = "Nobody sells this right now.", NoItems = "There are no items here.";

    private readonly Market _market = game.Get<Market>();

    protected override void Bind(UiView view)
    {
        view.Button(2).OnTap(_market.BackToItems);
        view.Button(3).OnTap(_market.Load);
        view.Button(5).OnTap(_market.AskSearch);
        view.Button(6).OnTap(_market.AskPage);
        view.Button(7).OnTap(() => _market.Turn(1));
        view.Button(8).OnTap(() => _market.Turn(-1));
        _market.Forget();
        view.Toggle(0)?.SetQuietly(false);
        view.Toggle(0).Changed(_market.ShowOnlyForSale);
        When(() => _market.Version, () => Render(view));
        When(() => (_market.Item, _market.Page), about => view.Loop(1)?.ShowTopOf(about));
        // They wait without a word from the server.
        When(() => Wording.NowSeconds, () => view.Loop(1)?.Refresh());
    }

    protected override void Shown() => _market.Refresh();

    private void Render(UiView view)
    {
        bool sellers = _market.Item != 0;
        int rows = sellers ? _market.Listings.Count : _market.Items.Count;
        view.After(21).Show(!sellers);
        view.After(34).Show(sellers);
        view.Toggle(0).Show(!sellers);
        view.Extra<Label>("Sought").Say(_market.Search.Length > 0 ? Wording.Plain(_market.Search) : SearchHint);
        view.Extra<Label>("Ware").Say(sellers ? game.Rules.NameOf(_market.Item) : "");
        view.Loop(0).Show(!sellers);
        view.Loop(1).Show(sellers);
        if (sellers)
            view.Loop(1).Show("ui_sys_tradecellreturnlist_comwidget", _market.Listings, ShowListing);
        else
            view.Loop(0).Show("ui_sys_tradecellfolderlist_comwidget", _market.Items, ShowItem);
        view.Rect(1).Show(sellers ? _market.Listings.None : _market.Items.None);
        view.Text(1).Say(sellers ? NobodySells : NoItems);
        view.Rect(7).Show(rows > 0);
        view.Text(8).Say(_market.PageText);
    }

    private void ShowItem(UiView cell, int item)
    {
        int count = _market.Count(item);
        cell.Text(2).Say(game.Rules.NameOf(item));
        ItemCell.In(cell, cell.WidgetSlot(0), ItemCell.Small).Show(game.Rules.Item(item));
        cell.Text(3).Say($"For Sale: {(count < 1 ? NoStock : count > StockShownMax ? $"{StockShownMax}+" : count)}");
        cell.Rect(1).Show(count > 0);
        cell.Text(1).Show(count == 0);
        cell.Text(0).Say(Wording.Number(_market.LowestPrice(item)));
        cell.Image(1).Picture(game.Rules.IconOf(_market.CurrencyOf(item)));
        cell.Button(0).OnTap(() => _market.OpenItem(item));
    }

    private void ShowListing(UiView row, CCommodityInfo listing)
    {
        int item = Market.ItemOf(listing);
        long wait = listing.PublicityTime < 1 ? 0 : Wording.SecondsUntil(listing.PublicityTime);
        row.Text(0).Say(game.Rules.NameOf(item));
        ItemCell ware = ItemCell.In(row, row.WidgetSlot(0), ItemCell.Small);
        ware.Show(game.Rules.Item(item), listing.Quantity);
        ware.Explain(game, game.Rules.Item(item));
        row.Text(1).Say(Wording.Number((long)listing.ItemPrice));
        row.Image(1).Picture(game.Rules.IconOf(listing.CurrencyType));
        row.Image(3).Show(wait > 0);
        // The last minute is one, too.
        row.Text(2).Say(Durations.HourMinute(wait > 0 ? wait + 59 : 0));
        row.Button(0).OnTap(() => _market.Buy(listing));
    }
}
