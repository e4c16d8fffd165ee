namespace OrrinKRAE.Mobile;

/// <summary>How much the player has of some kinds of money. It joins a bar that a description holds.</summary>
/// <param name="coins">The kinds, from left to right.</param>
public sealed class CoinBar(UiContext game, params int[] coins) : UiPart("ui_com_topcoinitemwidget")
{
    protected override void Bind(UiView view) => When(() => game.Me.Bag.Changes, () => view.Rect(1).Show(Prefab, coins, (counter, coin) =>
    {
        counter.Image(0).Picture(game.Rules.Item(coin)?.Icon);
        counter.Text(0).Say(Wording.Short(game.Me.Currency(coin)));
    }));
}
