namespace OrrinKRAE.Mobile;

/// <summary>How much the player has of some kinds of money. Zeze go by two numbers, and show once.</summary>
public sealed class CoinBar(UiContext game, params int[] currencies) : UiPart("")
{
    private readonly int[] _kinds = [.. currencies.DistinctBy(currency => game.Rules.NameOf(currency))];

    protected override void Bind(UiView view) => When(() => game.Me.Version, () =>
        view.Rect(1).Show("ui_com_topcoinitemwidget", _kinds, (counter, currency) =>
        {
            counter.Image(0).Picture(game.Rules.Item(currency)?.Icon);
            counter.Text(0).Say(Wording.Short(game.Me.Currency(currency)));
        }));
}
