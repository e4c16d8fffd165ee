/*
 * Draws what Market holds: the goods of a kind while its Item is 0, else the offers for that item.
 * Taps only call Market, which loads and moves Version; the watcher in Bind then runs Render,
 * which switches between the two lists and fills the right one.
 */
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>What there is of a kind, or everybody who sells one thing.</summary>
public sealed class TradeBuy(UiContext game) : UiPart<ExchangeView.BuyingView>
{
    private const int StockShownMax = 99;
    private const string NoStock = "<color=#B75949>0</color>";
    private const string NobodySells = "Nobody sells this right now.", NoItems = "There are no items here.";

    private readonly Market _market = game.Get<Market>();

    protected override void Bind(ExchangeView.BuyingView view)
    {
        view.Leave.OnTap(_market.BackToItems);
        view.Reload.OnTap(_market.Load);
        view.Search.OnTap(_market.AskSearch);
        view.Ask.OnTap(_market.AskPage);
        view.Next.OnTap(() => _market.Turn(1), each: true);
        view.Back.OnTap(() => _market.Turn(-1), each: true);
        // The filter lives in Market and not in the toggle, so both are put back together;
        // otherwise the toggle could show off while the list is still filtered.
        _market.Forget();
        view.OnlyOffered?.SetQuietly(false);
        view.OnlyOffered.Changed(_market.ShowOnlyForSale);
        When(() => _market.Version, () => Render(view));
        // Only another item or page scrolls to the top. A reload of the same page leaves the
        // player where he was.
        When(() => (_market.Item, _market.Page), about => view.Listings.ShowTopOf(about));
    }

    /// <summary>
    /// Refresh skips the load while an answer is awaited, such as one a tab has just asked for.
    /// </summary>
    protected override void Shown() => _market.Refresh();

    private void Render(ExchangeView.BuyingView view)
    {
        bool sellers = _market.Item != 0;
        int rows = sellers ? _market.Listings.Count : _market.Items.Count;
        view.GoodsHead.Show(!sellers);
        view.ListingsHead.Show(sellers);
        view.OnlyOffered.Show(!sellers);
        view.Goods.Show(!sellers);
        view.Listings.Show(sellers);
        if (sellers)
            view.Listings.Show(_market.Listings, ShowListing);
        else
            view.Goods.Show(_market.Items, ShowItem);
        view.Empty.Show(sellers ? _market.Listings.None : _market.Items.None);
        view.EmptyText.Say(sellers ? NobodySells : NoItems);
        view.Pager.Show(rows > 0);
        view.Number.Say(_market.PageText);
    }

    private void ShowItem(GoodsView cell, int item)
    {
        int count = _market.Count(item);
        cell.Name.Say(game.Rules.NameOf(item));
        cell.Item.Show(game.Rules.Item(item));
        // 0 appears in colour, 99 as it is, and 100 or more as "99+".
        cell.Stock.Say($"For Sale: {(count < 1 ? NoStock : count > StockShownMax ? $"{StockShownMax}+" : count)}");
        cell.Offer.Show(count > 0);
        cell.NoPrice.Show(count == 0);
        cell.Price.Say(Wording.Number(_market.LowestPrice(item)));
        cell.Coin.Picture(game.Rules.IconOf(_market.CurrencyOf(item)));
        cell.Open.OnTap(() => _market.OpenItem(item));
    }

    private void ShowListing(ListingView row, CCommodityInfo listing)
    {
        long wait = Wording.SecondsUntil(listing.PublicityTime);
        // The name comes from the market's item, since all offers on the page are for that one.
        row.Name.Say(game.Rules.NameOf(_market.Item));
        row.Item.Show(game.Rules.Item(_market.Item), listing.Quantity);
        row.Price.Say(Wording.Number((long)listing.ItemPrice));
        row.Coin.Picture(game.Rules.IconOf(listing.CurrencyType));
        // The notice stands only while the publicity time lies ahead; at 0 seconds it goes.
        row.Notice.Show(wait > 0);
        row.NoticeTime.Say(Durations.HourMinute(wait));
        row.Buy.OnTap(() => _market.Buy(listing));
    }
}
