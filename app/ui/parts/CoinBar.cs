namespace OrrinKRAE.Mobile;

/// <summary>How much the player has of some kinds of money, each by itself.</summary>
public sealed class CoinBar(UiContext game, params int[] currencies) : UiPart
{
    private const string Counter = "ui_com_topcoinitemwidget";

    /// <summary>How much there is of one. A shop may be paid with things from the bag, too.</summary>
    public Func<int, long> Have { get; init; } = currency => game.Me.Currency(currency);

    protected override void Bind(UiView view)
    {
        // Panels serve without it, too.
        if (view.Assets.Tree(Counter) is null)
            return;
        When(() => game.Me.Version, () => view.Rect(1).Stacked(0).Show(Counter, currencies, (counter, currency) =>
        {
            counter.Image(0).Picture(game.Rules.Item(currency)?.Icon);
            counter.Text(0).Say(Wording.Short(Have(currency)));
        }));
    }
}
