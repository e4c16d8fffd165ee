/*
 * Shows the raffle table and starts draws from it. A tap goes to LotteryGetPanel.Draw, which has
 * LotteryState check limits and tickets before anything is sent. Prices, limits, coins and
 * switches are drawn again whenever LotteryState.Version moves, so they follow the bag and the
 * server's data.
 */
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The raffle's table: three sizes of draws, and what they cost.</summary>
public sealed class LotteryPanel(UiContext game) : UiPanel<RaffleWindowView>
{
    private const string Unavailable = "That is not in the mobile client yet.";

    private readonly LotteryState _lottery = game.Get<LotteryState>();

    protected override void Bind(RaffleWindowView view)
    {
        view.Close.OnTap(Close);
        view.Return.OnTap(Close);
        RaffleWindowView.RaffleView table = view.Raffle;
        table.Shop.OnTap(() => game.Toast(Unavailable));
        table.PrizePool.OnTap(() => game.Toast(Unavailable));
        for (int i = 0; i < table.Draws.Count; i++)
        {
            // Places count from 0 and draw sizes from 1: the third place, i = 2, asks for size 3,
            // the large draw. ShowPrice counts the same way.
            var size = (ELotteryPoolType)(i + 1);
            table.Draws[i].OnTap(() => LotteryGetPanel.Draw(game, size));
        }
        When(() => _lottery.Version, () =>
        {
            LotteryParts.Switches(table.SkipAnimation, table.AutoBuy, _lottery);
            for (int i = 0; i < table.Draws.Count; i++)
                ShowPrice(table, i);
            LotteryParts.Counts(table.Promise, table.Limit, _lottery);
            LotteryParts.Coins(view.Coins, _lottery, game);
            // Without pool data the comparison is false, and the large draw stays hidden.
            table.LargeDraw.Show(_lottery.Pool?.MaxDrawTypeOpen == true);
        });
    }

    private void ShowPrice(RaffleWindowView.RaffleView table, int i)
    {
        // A size without a configured price leaves its place as it is.
        if (_lottery.Mode((ELotteryPoolType)(i + 1)) is not var (item, count))
            return;
        table.DrawTexts[i].Say($"Draw {count} Times");
        table.Prices[i].Say($"x{count}");
        table.PriceCoins[i].Portrait(game.Rules.Item(item)?.Icon);
        table.PriceStates[i].State(_lottery.Count(item) < count ? 1 : 0);
    }
}
