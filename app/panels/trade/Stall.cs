using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Selling on the exchange: what lies in the player's own stalls, and what he could put there.</summary>
public sealed class Stall(UiContext game)
{
    private const long MaxPrice = 99_999_999;

    /// <summary>More can't be shown, whatever a server allows.</summary>
    private const int MostSlots = 999;

    private const string Listed = "Listed.", TakenBack = "Taken back: check your mail.", HowMany = "How many?";
    private const string AskTakeBack = "Take this listing back? The item returns by mail.";

    private static readonly PackType[] SellPacks = [PackType.Item, PackType.Equip, PackType.Card, PackType.Totem];

    private readonly Loader _loader = new(game), _prices = new(game);
    private readonly Errand _errand = new(game);

    /// <summary>Moves with every change of what one sees.</summary>
    public int Version { get; private set; }

    public Listed<CCommodityInfo> Mine { get; private set; } = new();

    /// <summary>How many stalls can be used. Whoever had more keeps what is in them.</summary>
    public int Slots => Math.Max(Math.Min(game.Me.Trade.Value.StallsNum, MostSlots), Mine.Count);

    /// <summary>What of the player's things can be sold here: bound ones can't.</summary>
    public List<ItemBaseInfo> Goods => [.. SellPacks.SelectMany(game.Me.Pack)
        .Where(item => game.Rules.Tradable(item.ItemEntry, out _, out _)
            && (item.ItemBindInfo is null || item.ItemBindInfo.ItemBindType == 0))];

    public void Load() => _loader.Load(game.Client.TradeMyListingsAsync(), reply =>
    {
        Mine = [.. reply.Data?.DataList ?? []];
        Version++;
    });

    /// <summary>How a face asks for a price: between which ones, what is usual, and what happens then.</summary>
    public delegate void PriceQuestion(long least, long most, long usual, Action<long> ok);

    /// <summary>Asks for a price, which the server helps with, and for a number.</summary>
    public void Sell(ItemBaseInfo item, PriceQuestion ask) => _prices.Fetch(PriceAsync(item.ItemEntry), price =>
        ask(price.Least, price.Most, price.Usual, chosen => AskAmount(item, (int)chosen)));

    /// <summary>When nobody knows a price, any is allowed.</summary>
    private async Task<(long Least, long Most, long Usual)> PriceAsync(int item)
    {
        try
        {
            var (_, reply) = await game.Client.TradePriceAsync(item);
            if (reply?.Data is { } guide)
            {
                // An offer has no room for a larger price.
                long least = Math.Clamp((long)guide.MinPrice, 1, int.MaxValue),
                    most = Math.Clamp((long)guide.MaxPrice, least, int.MaxValue);
                return (least, most, guide.RecommendedPrice < 1 ? least : Math.Clamp((long)guide.RecommendedPrice, least, most));
            }
        }
        catch (Exception exception)
        {
            Log.Warn("Nobody knows a price", exception);
        }
        return (1, MaxPrice, 1);
    }

    public void TakeBack(CCommodityInfo listing) =>
        game.Confirm(AskTakeBack, () => _ = TakeBackAsync(listing));

    /// <summary>Whoever can't have it back has most times just sold it: the stalls are old either way.</summary>
    private async Task TakeBackAsync(CCommodityInfo listing)
    {
        await game.DoAsync(() => game.Client.TradeDelistAsync(listing), TakenBack);
        Load();
    }

    private void AskAmount(ItemBaseInfo item, int price)
    {
        int currency = game.Get<Market>().CurrencyOf(item.ItemEntry);
        void Put(long count) => _errand.Do(item.ItemGuid,
            () => game.Client.TradeSellAsync(item.ItemGuid, price, currency, (int)count), Listed, Load);
        // He may have used some while he thought about the price.
        int most = game.Get<Bag>().Find(item.ItemGuid, 0)?.Stack ?? item.Stack;
        if (most < 2)
            Put(1);
        else
            game.AskNumber(HowMany, 1, most, most, Put);
    }
}
