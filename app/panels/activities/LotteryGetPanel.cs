/*
 * Shows the prizes of one draw and offers to draw again. Draw hands LotteryState two callbacks:
 * one closes the open window just before the request goes out, the other opens a new window with
 * the prizes. ShowPrizes parts the guaranteed items from the rest, ShowAward hides each of the
 * best cards and queues it in _reveal, and Update shows the cards when their time comes.
 */
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>What was won. The best prizes turn up one after the other.</summary>
public sealed class LotteryGetPanel(UiContext game, LotteryResp won) : UiPanel<WonWindowView>(UiLayer.Popup)
{
    private const int MaxPoolId = 20103, Both = 0, PremiumOnly = 1, GeneralOnly = 2;
    private const double CardDelay = 0.35, CardStep = 0.034;

    /// <summary>Pictures for cards that are larger than the thing's own.</summary>
    private static readonly Dictionary<int, string> BigPictures = new() { [1250718] = "lottery_icon_02" };

    private readonly LotteryState _lottery = game.Get<LotteryState>();
    private readonly List<(SceneObject Card, double At)> _reveal = [];
    /// <summary>
    /// Taken once when the panel is made; the reveal times of the cards count from here.
    /// </summary>
    private readonly double _openedAt = game.Clock.Real;

    /// <summary>Draws, and shows what comes in place of what came before.</summary>
    public static void Draw(UiContext game, ELotteryPoolType size) => game.Get<LotteryState>().Draw(size,
        () => game.Ui.Find<LotteryGetPanel>()?.Close(),
        prizes => game.Ui.Open(new LotteryGetPanel(game, prizes) { Name = "UI_Sys_LotteryGetPanel" }));

    protected override void Bind(WonWindowView view)
    {
        view.Close.OnTap(Close);
        WonWindowView.WonView box = view.Won;
        box.Accept.OnTap(Close);
        box.Close.OnTap(Close);
        box.Outside.OnTap(Close);
        box.Again.OnTap(() => Draw(game, won.Type));
        // Without a configured price the window falls back to item 0 and a count of 1.
        var (item, count) = _lottery.Mode(won.Type) ?? (0, 1);
        box.AgainText.Say($"Draw {count} More Times");
        box.Price.Say($"x{count}");
        box.Coin.Portrait(game.Rules.Item(item)?.Icon);
        // Runs again when the bag, the lottery data or a switch changes. The prizes are drawn
        // outside it, or each change would hide the best cards and queue them anew.
        When(() => _lottery.Version, () =>
        {
            LotteryParts.Switches(box.SkipAnimation, box.AutoBuy, _lottery);
            LotteryParts.Counts(box.Promise, box.Limit, _lottery);
            LotteryParts.Coins(box.Coins, _lottery, game);
            box.PriceState.State(_lottery.Count(item) < count ? 1 : 0);
        });
        ShowPrizes(box);
    }

    protected override void Update()
    {
        // Goes backwards so that RemoveAt does not shift entries still to be looked at.
        for (int i = _reveal.Count - 1; i >= 0; i--)
        {
            if (_reveal[i].At > game.Clock.Real)
                continue;
            _reveal[i].Card.Show(true);
            _reveal.RemoveAt(i);
        }
    }

    private void ShowPrizes(WonWindowView.WonView box)
    {
        HashSet<long> best = _lottery.GuaranteedItems;
        // A lookup gives an empty sequence for a missing key, so a draw with only one kind of
        // prize needs no check of its own.
        ILookup<bool, LotteryItemData> prizes = won.ItemList.ToLookup(prize => best.Contains(prize.ItemId));
        LotteryItemData[] special = [.. prizes[true]], general = [.. prizes[false]];
        box.Beside.Show(special.Length > 0 && general.Length > 0);
        // Without best prizes the general ones also move from the side list to the main one.
        box.State.State(special.Length == 0 ? GeneralOnly : general.Length == 0 ? PremiumOnly : Both);
        (special.Length == 0 ? box.Prizes : box.Others).Show(general,
            (cell, prize) => cell.Thing.Show(game.Rules.Item(prize.ItemId), prize.ItemCount));
        box.Best.Show(special, ShowAward);
    }

    private void ShowAward(BestPrizeView card, LotteryItemData prize, int index)
    {
        bool shines = prize.PoolId == MaxPoolId;
        card.Card.Show(!shines);
        card.GlowingCard.Show(shines);
        card.Count.Say($"{prize.ItemCount}");
        // A picture listed in BigPictures goes before the item's own icon.
        card.Picture.Picture(BigPictures.GetValueOrDefault(prize.ItemId) ?? game.Rules.Item(prize.ItemId)?.Icon);
        SceneObject whole = card.View!.Root;
        whole.Show(false);
        // The first card appears after 0.35 seconds and each next one 0.034 later, so the card at
        // index 2 comes at 0.418.
        _reveal.Add((whole, _openedAt + CardDelay + index * CardStep));
    }
}
