/*
 * Joins the buying and selling parts and switches between their areas by tab. Each kind under
 * "Buy" makes Market load its goods before the buying area shows; "Sell" brings up the stalls.
 */
namespace OrrinKRAE.Mobile;

/// <summary>The exchange: buying by kinds, and selling.</summary>
public sealed class TradeExchange(UiContext game) : UiPart<ExchangeView>
{
    private readonly Market _market = game.Get<Market>();

    protected override void Bind(ExchangeView view)
    {
        Join(new TradeBuy(game), view.Buying);
        TradeSell selling = Join(new TradeSell(game), view.Selling);
        void Sell(bool on)
        {
            view.BuyArea.Show(!on);
            view.SellArea.Show(on);
        }
        new TabColumn(view.Kinds,
        [
            new ColumnTab("Buy", () => { }, [.. Market.Kinds.Select(kind => new ColumnTab(kind.Name, () =>
            {
                _market.ShowKind(kind.Type);
                Sell(false);
            }))]),
            new ColumnTab("Sell", () =>
            {
                // Whoever is there already may have sold something meanwhile.
                if (selling.Seen)
                    game.Get<Stall>().Load();
                // Switched after the test of Seen, so that the test tells whether the player was
                // on this side before the tap.
                Sell(true);
            }),
        ]).Select(0);
    }
}
