namespace OrrinKRAE.Mobile;

/// <summary>What both screens of the raffle show alike.</summary>
public static class LotteryParts
{
    private const string Guarantee = "Draw <color=#63a22b><size=30>${1}</size></color> more times to guarantee a Starlight Stone";

    public static void Switches(UiView view, LotteryState lottery)
    {
        Bind(view, 0, "Skip Animation", lottery.SkipAnimation, on => lottery.SkipAnimation = on);
        Bind(view, 1, "Auto Buy", lottery.AutoBuy, on => lottery.AutoBuy = on);
        view.Extra<Label>("TicketPrice").Say(lottery.TicketPrice);
    }

    public static void Counts(Label? guarantee, Label? limit, LotteryState lottery)
    {
        guarantee.Say(Wording.Fill(Guarantee, lottery.UntilGuaranteed));
        limit.Say(lottery.Limit);
        limit.Show(lottery.Limit is not null);
    }

    public static void Coins(LayoutRect? place, LotteryState lottery, UiContext game) =>
        place.Stacked(0).Show("ui_com_coinitemwidget", lottery.Coins, (coin, item) =>
    {
        coin.Image(0).Picture(game.Rules.Item(item)?.Icon);
        coin.Text(0).Say(Wording.Number(lottery.Count(item)));
    });

    private static void Bind(UiView view, int at, string words, bool on, Action<bool> changed)
    {
        if (view.Toggle(at) is not { } toggle)
            return;
        toggle.SetQuietly(on);
        toggle.Changed(changed);
        foreach (Label label in toggle.Object.Collect<Label>())
            label.Say(words);
        UiView? looks = view.Nested(toggle);
        looks?.Find("Checkmark").Show(on);
        looks?.Find("Background").Show(!on);
    }
}
