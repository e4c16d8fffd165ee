/*
 * Draws the selling side of the exchange: the player's listings in their stalls, and the goods
 * from his bag that he can offer. Bind watches the stall, the clock and the bag, and redraws the
 * list concerned when one of them changes. A tap on goods leads through Sell to a question for the
 * price; a tap on a listed stall takes the listing back.
 */
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The player's stalls, and what he could put there.</summary>
public sealed class TradeSell(UiContext game) : UiPart<ExchangeView.SellingView>
{
    private const int MinBagCells = 24, LockedShown = 1;
    private const string Locked = "Locked", Pending = "Pending Listing";
    private const string ChooseItem = "Select your offer item from the list on the right";
    private const string NothingToSell = "Nothing in your bag can be sold here (bound items cannot).";

    private readonly Market _market = game.Get<Market>();
    private readonly Stall _stall = game.Get<Stall>();

    protected override void Bind(ExchangeView.SellingView view)
    {
        // Their times go on without a word from the server.
        When(() => (_stall.Version, _stall.Slots, Wording.NowSeconds), () =>
        {
            view.Used.Say(_stall.Mine.Known ? $"({_stall.Mine.Count}/{_stall.Slots})" : "");
            // Listings come first, then free stalls, then one locked stall as the last. With 3
            // listings and 8 slots, 6 empty entries are added, which makes 9 cells; index 8 is the
            // locked one. Until the listings are known, no stall is drawn at all.
            CCommodityInfo?[] stalls = !_stall.Mine.Known
                ? [] : [.. _stall.Mine, .. new CCommodityInfo?[_stall.Slots + LockedShown - _stall.Mine.Count]];
            view.Stalls.Show(stalls, ShowStall);
        });
        When(() => game.Me.Bag.Changes, () =>
        {
            List<ItemBaseInfo> goods = _stall.Goods;
            // Fills the grid up to 24 cells: 10 goods get 14 empty cells, 30 goods get none. Max
            // keeps the array length from going below zero.
            ItemBaseInfo?[] cells = [.. goods, .. new ItemBaseInfo?[Math.Max(0, MinBagCells - goods.Count)]];
            view.Bag.Show(cells, ShowGoods);
        });
    }

    protected override void Shown()
    {
        _stall.Load();
        if (_stall.Goods.Count == 0)
            game.Toast(NothingToSell);
    }

    private void ShowGoods(ItemView cell, ItemBaseInfo? item)
    {
        if (item is null)
            cell.Thing.Empty();
        else
            cell.Thing.Show(game.Rules.Item(item.ItemEntry), item.Stack, item.IsLocked);
        cell.Thing.OnTap(item is null ? null : () => Sell(item));
    }

    private void Sell(ItemBaseInfo item)
    {
        string money = _market.CurrencyName(_market.CurrencyOf(item.ItemEntry));
        // The stall answers through this callback with the price limits, the usual price and the
        // action that takes the chosen number; AskNumber gets them as they come.
        _stall.Sell(item, (least, most, usual, ok) =>
        {
            // The server takes its time to say what is usual, and he may have left.
            if (Seen)
                game.AskNumber($"Price per {game.Rules.NameOf(item.ItemEntry)} ({money})", least, most, usual, ok);
        });
    }

    private void ShowStall(StallView cell, CCommodityInfo? listing, int index)
    {
        long left = listing is null ? 0 : Wording.SecondsUntil(listing.SuspensionTime);
        // Locked depends on the position alone, expired on the listing. A SuspensionTime of 0
        // counts as no end set, so such a listing isn't shown as expired although no seconds are
        // left.
        bool free = listing is null, locked = index >= _stall.Slots, expired = left < 1 && listing?.SuspensionTime > 0;
        cell.Free.Show(free);
        cell.FreeGround.Show(free);
        cell.Locked.Show(locked);
        cell.Plus.Show(free && !locked);
        cell.Listed.Show(!free);
        cell.Pattern.Show(!free);
        cell.Running.Show(!free && !expired);
        cell.Expired.Show(expired);
        cell.Shade.Show(locked || expired);
        cell.ExpiredShade.Show(expired);
        cell.Hint.Show(free);
        if (listing is null)
        {
            cell.Hint.Say(locked ? Locked : Pending);
            // An empty stall only explains itself, since a sale starts from the bag's cells.
            cell.TakeBack.OnTap(() => game.Toast(locked ? Locked : ChooseItem));
            return;
        }
        int item = Market.ItemOf(listing);
        cell.Name.Say(game.Rules.NameOf(item));
        cell.Price.Say(Wording.Number((long)listing.ItemPrice));
        cell.Coin.Picture(game.Rules.IconOf(listing.CurrencyType));
        cell.Item.Show(game.Rules.Item(item), listing.Quantity);
        cell.Time.Say(expired ? "" : TimeOf(Wording.SecondsUntil(listing.PublicityTime), left));
        cell.TakeBack.OnTap(() => _stall.TakeBack(listing));
    }

    /// <summary>
    /// The public waiting time goes before the time on sale: wait 30 and left 3600 show the 30
    /// seconds, wait 0 and left 3600 show the 3600, and with both at 0 the text is empty.
    /// </summary>
    private static string TimeOf(long wait, long left) =>
        wait > 0 ? $"Public Listings: {Durations.Single(wait)}" : left < 1 ? "" : $"For Sale: {Durations.Single(left)}";
}
