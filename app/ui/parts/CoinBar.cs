namespace OrrinKRAE.Mobile;

/// <summary>How much the player has of some kinds of money, each by itself.</summary>
public sealed class CoinBar(UiContext game, params int[] currencies) : UiPart
{
    protected override void Bind(UiView view) => When(() => game.Me.Version, () =>
        view.Rect(1).Show("ui_com_topcoinitemwidget", currencies, (counter, currency) =>
        {
            counter.Image(0).Picture(game.Rules.Item(currency)?.Icon);
            counter.Text(0).Say(Wording.Short(game.Me.Currency(currency)));
        }));
}
