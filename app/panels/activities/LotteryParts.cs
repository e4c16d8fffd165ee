/*
 * Draws the switches, counts and coins for both raffle windows. Their When blocks call it on each
 * change of LotteryState.Version, so it reads everything afresh from the state and keeps nothing
 * itself.
 */
namespace OrrinKRAE.Mobile;

/// <summary>What both screens of the raffle show alike.</summary>
public static class LotteryParts
{
    private const string Guarantee = "Draw <color=#63a22b><size=30>${1}</size></color> more times to guarantee a Starlight Stone";

    public static void Switches(RaffleSwitchView skip, RaffleSwitchView buy, LotteryState lottery)
    {
        Bind(skip, "Skip Animation", lottery.SkipAnimation, on => lottery.SkipAnimation = on);
        Bind(buy, "Auto Buy", lottery.AutoBuy, on => lottery.AutoBuy = on);
    }

    public static void Counts(Label? guarantee, Label? limit, LotteryState lottery)
    {
        guarantee.Say(Wording.Fill(Guarantee, lottery.UntilGuaranteed));
        limit.Say(lottery.Limit);
        // The text is null when no limit of a known kind is configured, and the label is then
        // hidden.
        limit.Show(lottery.Limit is not null);
    }

    public static void Coins(Cells<RaffleCoinView> place, LotteryState lottery, UiContext game) =>
        place.Show(lottery.Coins, (coin, item) =>
        {
            coin.Coin.Picture(game.Rules.Item(item)?.Icon);
            coin.Amount.Say($"{lottery.Count(item)}");
        });

    private static void Bind(RaffleSwitchView view, string words, bool on, Action<bool> changed)
    {
        if (view.Switch is not { } toggle)
            return;
        toggle.SetQuietly(on);
        // The callback only stores the choice. Both choices are part of Version, so storing a new
        // one brings the caller back here to swap the On and Off marks.
        toggle.Changed(changed);
        foreach (Label label in toggle.Object.Collect<Label>())
            label.Say(words);
        view.On.Show(on);
        view.Off.Show(!on);
    }
}
