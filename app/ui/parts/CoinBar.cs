namespace OrrinKRAE.Mobile;

/// <summary>How much the player has of some kinds of money, each by itself.</summary>
public sealed class CoinBar(UiContext game, params int[] currencies) : UiPart<CoinsView>
{
    /// <summary>How much there is of one. A shop may be paid with things from the bag, too.</summary>
    public Func<int, long> Have { get; init; } = currency => game.Me.Currency(currency);

    protected override void Bind(CoinsView view)
    {
        When(() => game.Me.Version, () => view.Counters.Show(currencies, (counter, currency) =>
        {
            counter.Coin.Picture(game.Rules.Item(currency)?.Icon);
            counter.Amount.Say(Wording.Short(Have(currency)));
        }));
    }
}
