/*
 * Builds the requests of the player market and of the auctions. Whatever only reads goes through
 * QueryAsync and may be repeated freely; buying, selling, delisting and bidding go through
 * OrderAsync, which holds back a second order of the same message id while a timed-out one may
 * still be carried out. Listings carry their item id as text, and Number turns it back into the
 * integer that the orders need.
 */
using Proxa;

namespace Vantor.Client.Game;

/// <summary>The market between players, and auctions.</summary>
public sealed partial class GameClient
{
    private const int PageSize = 30;

    /// <summary>
    /// Asks for the cheapest first. The page number goes out as the caller gives it.
    /// </summary>
    public Task<(Answer Answer, CQueryProductByParamWithPageResp? Reply)> TradeListingsAsync(int item, int page) =>
        QueryAsync<CQueryProductByParamWithPageResp>(MessageId.TradeListings, new SQueryProductByParamRequest
        {
            ItemId = $"{item}",
            SortFiled = { ["item_price"] = "Asc" },
            PageNo = page,
            PageSize = PageSize,
        });

    public Task<(Answer Answer, ItemInventoryInfoByItemIdResponse? Reply)> TradeStockAsync(IEnumerable<int> items) =>
        QueryAsync<ItemInventoryInfoByItemIdResponse>(MessageId.TradeStock,
            new QueryItemInventoryInfoByItemIdRequest { ItemIds = { items.Select(item => $"{item}") } });

    public Task<(Answer Answer, FindItemPriceResponse? Reply)> TradePriceAsync(int item) =>
        QueryAsync<FindItemPriceResponse>(MessageId.TradePrice, new FindItemPriceRequest { ItemId = $"{item}" });

    /// <summary>Buys from a listing; an individual piece by its own number, plain goods by their kind.</summary>
    public Task<Answer> TradeBuyAsync(CCommodityInfo listing, int quantity, bool individual)
    {
        // This method isn't async: an item id that is no number throws from the call itself, while
        // the overflow below comes through the returned task.
        int item = Number(listing.ItemId);
        int unit = (int)listing.ItemPrice;
        // The fraction goes before multiplying, so that the total agrees with the unit price sent:
        // 12.9 for 3 pieces gives 12 and 36, not 38. Counting in double keeps a large product from
        // wrapping around as an int would.
        double total = Math.Truncate(listing.ItemPrice) * quantity;
        // Written as a negated range so that NaN is refused too. A price of 1,000,000 for 3,000
        // pieces makes 3,000,000,000, above the 2,147,483,647 that an int holds, and nothing is
        // sent.
        if (total is not (>= 0 and <= int.MaxValue))
            return Task.FromException<Answer>(new OverflowException("That is more than one purchase can hold."));
        // Only the individual offer names a SkuId. The two kinds have different message ids, so a
        // late order of one doesn't block the other.
        return individual
            ? OrderAsync(MessageId.TradeBuyOffer, new TradeBuyItemsReq
            {
                ItemId = item,
                SpuId = listing.SpuId,
                SkuId = listing.SkuId,
                TotalQuantity = quantity,
                Price = unit,
                TotalPrice = (int)total,
            })
            : OrderAsync(MessageId.TradeBuyGoods, new TradeBuyNormalItemsReq
            {
                ItemId = item,
                SpuId = listing.SpuId,
                TotalQuantity = quantity,
                Price = unit,
                TotalPrice = (int)total,
            });
    }

    /// <summary>
    /// The price is per piece, and no total is worked out or checked here.
    /// </summary>
    public Task<Answer> TradeSellAsync(long itemGuid, int unitPrice, int currency, int quantity) =>
        OrderAsync(MessageId.TradeSell, new TradePutOnItemReq
        {
            ItemGuid = itemGuid,
            ItemPrice = unitPrice,
            CurrencyType = currency,
            Quantity = quantity,
        });

    public Task<(Answer Answer, CQueryPlayerBoothInfoResp? Reply)> TradeMyListingsAsync() =>
        QueryAsync<CQueryPlayerBoothInfoResp>(MessageId.TradeBooth, new QueryPlayerBoothInfoRequest());

    public Task<Answer> TradeDelistAsync(CCommodityInfo listing) =>
        OrderAsync(MessageId.TradeDelist, new TradePutOffItemReq
        {
            ItemId = Number(listing.ItemId),
            SpuId = listing.SpuId,
            SkuId = listing.SkuId,
        });

    public Task<(Answer Answer, QueryAuctionRes? Reply)> AuctionsAsync(AuctionType type, int start, int end) =>
        QueryAsync<QueryAuctionRes>(MessageId.Auctions,
            new QueryAuctionReq { AuctionType = type, StartIndex = start, EndIndex = end });

    public Task<(Answer Answer, QuerySelfAuctionRes? Reply)> MyAuctionsAsync(AuctionType type) =>
        QueryAsync<QuerySelfAuctionRes>(MessageId.OwnAuctions,
            new QuerySelfAuctionReq { AuctionType = type });

    /// <summary>
    /// The price is sent in both cases; buyOut only changes the kind of bid.
    /// </summary>
    public Task<Answer> BidAsync(long auction, int price, bool buyOut) =>
        OrderAsync(MessageId.Bid, new BiddingAuctionReq
        {
            AuctionId = auction,
            Price = price,
            OpType = buyOut ? BiddingType.Fixed : BiddingType.Manual,
        });

    /// <summary>
    /// Throws while the request is still being built, so no order goes out for an unreadable id.
    /// </summary>
    private static int Number(string item) => item.AsInt() ?? throw new FormatException("The listing names no item.");
}
