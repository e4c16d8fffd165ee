namespace OrrinKRAE.Mobile;

/// <summary>The exchange: buying by kinds, and selling.</summary>
public sealed class TradeExchange(UiContext game) : UiPart("ui_sys_tradecellwidget")
{
    private readonly Market _market = game.Get<Market>();

    protected override void Bind(UiView view)
    {
        Join(new TradeBuy(game), view.Nested(view.Rect(2)));
        Join(new TradeSell(game), view.Nested(view.Rect(4)));
        void Sell(bool on)
        {
            view.Rect(1).Show(!on);
            view.Rect(3).Show(on);
        }
        new TabColumn(view.Nested(view.Rect(6)),
        [
            new ColumnTab("Buy", () => { }, [.. Market.Kinds.Select(kind => new ColumnTab(kind.Name, () =>
            {
                _market.ShowKind(kind.Type);
                Sell(false);
            }))]),
            new ColumnTab("Sell", () => Sell(true)),
        ]).Select(0);
    }
}
