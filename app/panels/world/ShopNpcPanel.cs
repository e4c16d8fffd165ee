/*
 * Draws a shop window from a ShopDesk, which holds the tab, the chosen ware and the count. Buttons
 * and cells only call the desk; they draw nothing themselves. One watch on the desk's version and
 * on the player's shop and bag counters then redraws the shelves, the chosen ware's areas, the tip
 * and the total together. The tabs have a watch of their own, set up only when there are at least
 * two.
 */
using System.Globalization;
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>Somebody's shop: his shelves, what one wants from them, and what that costs.</summary>
public sealed class ShopNpcPanel(UiContext game, ShopDesk shop) : UiPanel<ShopWindowView>
{
    private const float Faint = 0.5f, TipWidth = 440, TipSize = 24, TipLeast = 18;

    private static readonly string[] LimitWords = ["", "Daily Purchase Limit", "Weekly Purchase Limit", "Monthly Purchase Limit",
        "Lifetime Purchase Limit"];

    protected override void Bind(ShopWindowView view)
    {
        view.Title.Say(shop.Title);
        view.Close.OnTap(Close);
        view.Buy.OnTap(shop.Buy);
        view.TabArea.Show(shop.Tabs.Count > 1);
        // Tabs that share a currency get one entry between them: currencies 5, 5 and 8 give a bar
        // of two coins.
        Join(new CoinBar(game, [.. shop.Tabs.Select(tab => tab.Currency).Distinct()]) { Have = shop.Have }, view.Coins);
        Label? tip = TipIn(view.Info ?? view.Details?.Object);
        view.Amount.Most.OnTap(shop.TakeMost);
        view.Amount.Less.OnTap(() => shop.Add(-1), each: true);
        view.Amount.More.OnTap(() => shop.Add(1), each: true);
        if (shop.Tabs.Count > 1)
            When(() => shop.Tab, () => view.Tabs.Show(shop.Tabs, ShowTab));
        When(() => (shop.Version, game.Me.Shop.Changes, game.Me.Bag.Changes), () =>
        {
            view.Wares.Show(shop.Wares, ShowWare);
            ShowChosen(view, shop.Chosen);
            // With nothing chosen this looks up item 0; a null row empties the tip, so no earlier
            // ware's text stays.
            ItemRow? item = game.Rules.Item(shop.Chosen?.Item ?? 0);
            tip.Say(item is null ? "" : $"<b>{item.Name}</b>\n{item.Desc}{item.LevelText("\nLevel Req: ")}");
            // ShowChosen has already hidden the limit, amount, total and buy areas by now, so
            // their old texts may stay as they are.
            if (shop.Chosen is not { } ware)
                return;
            view.Limit.Remaining.Say(shop.Left(ware).ToString(CultureInfo.InvariantCulture));
            // The period is an index into the words: 1 is daily, 4 is lifetime. A number outside
            // the table gives null instead of throwing.
            view.Limit.Period.Say(LimitWords.ElementAtOrDefault(ware.LimitPeriod));
            view.Amount.Count.Say(shop.Count.ToString(CultureInfo.InvariantCulture));
            view.Amount.Less?.Get<Graphic>().Fade(shop.CanAdd(-1) ? 1 : Faint);
            view.Amount.More?.Get<Graphic>().Fade(shop.CanAdd(1) ? 1 : Faint);
            // The price is widened before it is multiplied, so the product is worked out in 64
            // bits: 50,000 times 50,000 is 2,500,000,000, more than an int holds.
            view.Total.Price.Say(Wording.Number((long)ware.Price * shop.Count));
            view.Total.LargeCoin.Picture(game.Rules.Item(ware.PriceItem)?.Icon);
            view.Total.Coin.Picture(game.Rules.Item(ware.PriceItem)?.Icon);
        });
    }

    /// <summary>What a thing does is told in letters of the game's own.</summary>
    private static Label? TipIn(SceneObject? place)
    {
        if (place is null)
            return null;
        SceneObject tip = LayoutRect.Make("OrrinItemTip", place).Stretch().Object;
        tip.Add(new LayoutElement { Preferred = new Vector2(TipWidth, -1) });
        return tip.Add(new Label
        {
            CatchesHits = false, AutoSize = (TipLeast, TipSize),
            Style = new TextStyle { Font = UiRoot.AssetsOf(place).Font, Size = TipSize, Overflow = TextOverflow.Ellipsis }
        });
    }

    /// <summary>Whether there is any of the chosen thing left, and may be bought.</summary>
    private void ShowChosen(ShopWindowView view, Goods? ware)
    {
        // The last two flags imply the first, which is why the null-forgiving marks hold. A ware
        // with none left shows its details and the sold-out mark but no amount, total or buy
        // button; no ware at all shows none of these.
        bool there = ware is not null, left = there && shop.Left(ware!) > 0, limited = there && ware!.Limit > 0;
        view.State.State(there && !left ? 1 : 0);
        view.LimitState.State(limited ? 1 : 0);
        view.Details.Show(there);
        view.LimitArea.Show(limited);
        view.AmountArea.Show(left);
        view.TotalArea.Show(left);
        view.BuyArea.Show(left);
        view.SoldOut.Show(there && !left);
    }

    private void ShowTab(ShopTabView cell, ShopTab tab, int index)
    {
        cell.Name.Say(tab.Name);
        cell.Chosen.Show(index == shop.Tab);
        cell.Choose.OnTap(() => shop.Turn(index));
    }

    private void ShowWare(WareView cell, Goods ware)
    {
        int left = shop.Left(ware);
        long owned = game.Me.CountOf(ware.Item);
        cell.Name.Say(game.Rules.NameOf(ware.Item));
        cell.Item.Show(game.Rules.Item(ware.Item), ware.PerBuy);
        cell.Price.Say(Wording.Number(ware.Price));
        cell.Coin.Picture(game.Rules.Item(ware.PriceItem)?.Icon);
        cell.Limited.Show(ware.Limit > 0);
        cell.Remaining.Say($"Remaining: {left}");
        cell.Owned.Show(owned > 0);
        cell.Owned.Say($"Owned: {owned}");
        cell.SoldOut.Show(left == 0);
        cell.State.State(left == 0 ? 1 : 0);
        // Compares with the desk's choice at drawing time, so a new choice shows only after the
        // watch has run again.
        cell.Chosen.Show(ware == shop.Chosen);
        cell.Choose.OnTap(() => shop.Choose(ware));
    }
}
