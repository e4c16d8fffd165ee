using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Selling on the exchange: what lies in the player's own stalls, and what he could put there.</summary>
public sealed class Stall(UiContext game)
{
    private const long MaxPrice = 99_999_999;
    private const string Listed = "Listed.", TakenBack = "Taken back: check your mail.", HowMany = "How many?";
    private const string AskTakeBack = "Take this listing back? The item returns by mail.";

    private static readonly int[] SellPacks = [1, 2, 3, 4];

    private readonly Loader _loader = new(game);
    private int _asked;

    /// <summary>Moves with every change of what one sees.</summary>
    public int Version { get; private set; }

    public Listed<CCommodityInfo> Mine { get; private set; } = new();

    /// <summary>How many stalls can be used. Whoever had more keeps what is in them.</summary>
    public int Slots => Math.Max(game.Me.Trade.Value.StallsNum, Mine.Count);

    /// <summary>What of the player's things can be sold here: bound ones can't.</summary>
    public List<ItemBaseInfo> Goods => [.. SellPacks.SelectMany(game.Me.Pack)
        .Where(item =>
            game.Rules.Tradable(item.ItemEntry, out _, out _)
                && (item.ItemBindInfo is null || item.ItemBindInfo.ItemBindType == 0))];

    public void Load() => _loader.Load(game.Client.TradeMyListingsAsync(), reply =>
    {
        Mine = [.. reply.Data?.DataList ?? []];
        Version++;
    });

    /// <summary>How a face asks for a price: between which ones, what is usual, and what happens then.</summary>
    public delegate void PriceQuestion(long least, long most, long usual, Action<long> ok);

    /// <summary>Asks for a price, which the server helps with, and for a number.</summary>
    public async void Sell(ItemBaseInfo item, PriceQuestion ask)
    {
        int asked = ++_asked;
        long least = 1, most = MaxPrice, usual = 0;
        try
        {
            if ((await game.Client.TradePriceAsync(item.ItemEntry)).Reply?.Data is { } guide)
            {
                least = Math.Max(1, (long)guide.MinPrice);
                most = Math.Max(least, (long)guide.MaxPrice);
                usual = (long)guide.RecommendedPrice;
            }
        }
        catch (Exception exception)
        {
            Log.Warn("Nobody knows a price", exception);
        }
        if (asked != _asked)
            return;
        ask(least, most, usual < 1 ? least : Math.Clamp(usual, least, most), price => AskAmount(item, (int)price));
    }

    public void TakeBack(CCommodityInfo listing) =>
        game.Confirm(AskTakeBack, () => game.Do(game.Client.TradeDelistAsync(listing), TakenBack, Load));

    private void AskAmount(ItemBaseInfo item, int price)
    {
        int currency = game.Get<Market>().CurrencyOf(item.ItemEntry);
        void Put(long count) => game.Do(game.Client.TradeSellAsync(item.ItemGuid, price, currency, (int)count), Listed, Load);
        if (item.Stack < 2)
            Put(1);
        else
            game.AskNumber(HowMany, 1, item.Stack, item.Stack, Put);
    }
}
