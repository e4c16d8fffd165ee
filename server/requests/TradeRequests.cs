/*
 * Turns messages about the exchange and the auctions into calls on the world's Market and
 * Auctions, and what these hold into the game's own message types. No state is kept here, so each
 * request reads the market as it is at that moment. Questions are registered with On and send
 * their own answer; deeds go through Ask, which turns the returned code into an empty answer or a
 * refusal. Numbers that arrive as text and can't be read count as 0.
 */
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Looking round, selling and buying on the exchange, and bidding at auctions.</summary>
public sealed class TradeRequests(World world)
{
    /// <summary>
    /// The game chooses how much it asks for, so these bound the answers: the items in one question
    /// about stock, and the rows in one page of offers or lots.
    /// </summary>
    private const int MostItems = 300, LongestPage = 100;

    private Market Market => world.Market;

    private Auctions Auctions => world.Auctions;

    public void Offer(RequestTable table)
    {
        table.On<SQueryProductByParamRequest>(MessageId.TradeListings, ListOffers);
        table.On<QueryItemInventoryInfoByItemIdRequest>(MessageId.TradeStock, TellStock);
        table.On<FindItemPriceRequest>(MessageId.TradePrice, (player, request) =>
        {
            var (least, most, usual) = Market.PriceOf(request.ItemId.AsInt() ?? 0);
            player.Link.Send(MessageId.TradePrice, new FindItemPriceResponse
            {
                Data = new FindItemPrice { ItemId = request.ItemId, MinPrice = least, MaxPrice = most, RecommendedPrice = usual },
            });
        });
        table.On<QueryPlayerBoothInfoRequest>(MessageId.TradeBooth, (player, _) =>
            player.Link.Send(MessageId.TradeBooth, new CQueryPlayerBoothInfoResp
            {
                Data = new CQueryProductByParamWithPage { DataList = { Market.StallsOf(player).Select(Describe) } },
            }));
        table.Ask<TradePutOnItemReq>(MessageId.TradeSell,
            (player, request) =>
                Market.Sell(player, request.ItemGuid, request.Quantity, request.ItemPrice, request.CurrencyType));
        table.Ask<TradePutOffItemReq>(MessageId.TradeDelist,
            (player, request) => Market.TakeBack(player, request.SpuId.AsLong() ?? 0));
        // This way of buying and the next end in the same Market.Buy. They differ in the field
        // that carries the offer's number, and Describe writes the same number into both.
        table.Ask<TradeBuyItemsReq>(MessageId.TradeBuyOffer,
            (player, request) =>
                Market.Buy(player, request.SkuId.AsLong() ?? 0, request.ItemId, request.TotalQuantity, request.Price));
        table.Ask<TradeBuyNormalItemsReq>(MessageId.TradeBuyGoods,
            (player, request) =>
                Market.Buy(player, request.SpuId.AsLong() ?? 0, request.ItemId, request.TotalQuantity, request.Price));

        table.On<QueryAuctionReq>(MessageId.Auctions, ListLots);
        // These are the lots that have the player among their bidders. The index counts from 1
        // within this filtered list, not within all running lots.
        table.On<QuerySelfAuctionReq>(MessageId.OwnAuctions, (player, request) =>
        {
            var own = Auctions.Running(player, request.AuctionType).Where(lot => lot.Bidders.Contains(player.Id));
            player.Link.Send(MessageId.OwnAuctions, new QuerySelfAuctionRes
            {
                AuctionType = request.AuctionType, SelfAuctions = { own.Select((lot, i) => Describe(player, lot, i + 1)) },
            });
        });
        // Only a manual bid that is meant in earnest reaches the auctions; a mere check or another
        // kind of bid is refused.
        table.Ask<BiddingAuctionReq>(MessageId.Bid, (player, request) =>
            request.OpType == BiddingType.Manual && !request.CheckOnly
                ? Auctions.Bid(player, request.AuctionId, request.Price)
                : Refusal.Unknown);
    }

    private void ListOffers(Player player, SQueryProductByParamRequest request)
    {
        Offer[] offers = [.. Market.Open[request.ItemId.AsInt() ?? 0]];
        // At least 1, because the next line divides by it.
        int size = Math.Clamp(request.PageSize, 1, LongestPage);
        // With 250 offers and a size of 100 the last page is 3 and holds 50. With 200 offers page
        // 3 can be asked for too, and is empty. Without offers page 1 remains.
        int page = Math.Clamp(request.PageNo, 1, offers.Length / size + 1);
        player.Link.Send(MessageId.TradeListings, new CQueryProductByParamWithPageResp
        {
            Data = new CQueryProductByParamWithPage
            {
                ItemId = request.ItemId.AsInt() ?? 0, PageNo = page, PageSize = size, TotalCount = offers.Length,
                DataList = { offers.Skip((page - 1) * size).Take(size).Select(Describe) },
            },
        });
    }

    /// <summary>
    /// Repeated items are dropped before the limit of 300 is applied, so they use up no room. An
    /// item that nobody offers is still answered, with a quantity and prices of 0.
    /// </summary>
    private void TellStock(Player player, QueryItemInventoryInfoByItemIdRequest request)
    {
        ILookup<int, Offer> open = Market.Open;
        player.Link.Send(MessageId.TradeStock, new ItemInventoryInfoByItemIdResponse
        {
            Data = new ItemInventoryInfoByItemId
            {
                ItemInventoryInfos =
                {
                    request.ItemIds.Distinct().Take(MostItems).Select(item => Describe(item, [.. open[item.AsInt() ?? 0]])),
                },
            },
        });
    }

    private void ListLots(Player player, QueryAuctionReq request)
    {
        List<Lot> lots = Auctions.Running(player, request.AuctionType);
        // Both ends count from 1 and are included: of 30 lots, 11 to 20 skips 10 and gives 10. The
        // start may be one past the last lot, which makes an empty answer. For no lots at all that
        // is start 1 and end 0, and the limits of the next Clamp still stand in the right order,
        // without which it would throw.
        int start = Math.Clamp(request.StartIndex, 1, lots.Count + 1);
        int end = Math.Clamp(request.EndIndex, start - 1, Math.Min(lots.Count, start - 1 + LongestPage));
        player.Link.Send(MessageId.Auctions, new QueryAuctionRes
        {
            AuctionType = request.AuctionType, StartIndex = start, EndIndex = end, TotalNum = lots.Count,
            Auctions = { lots.Take(end).Skip(start - 1).Select((lot, i) => Describe(player, lot, start + i)) },
        });
    }

    private static CCommodityInfo Describe(Offer offer)
    {
        // Plain goods are bought by the first of the two numbers, single pieces by the second: here they are one.
        string id = $"{offer.Id}";
        return new CCommodityInfo
        {
            ItemId = $"{offer.Item}", SpuId = id, SkuId = id, Quantity = offer.Count,
            ItemPrice = offer.Price,
            CurrencyType = SharedRules.TradeZeze, SuspensionTime = offer.Until,
        };
    }

    /// <summary>
    /// The lowest price is read from the first offer and the highest from the last, so the offers
    /// have to come sorted by price, cheapest first. The sum is made in long and then capped,
    /// because a sum of ints would throw when it overflows.
    /// </summary>
    private static ItemInventoryInfo Describe(string item, Offer[] offers) => new()
    {
        ItemId = item, InventoryQuantity = (int)Math.Min(int.MaxValue, offers.Sum(offer => (long)offer.Count)),
        MinPrice = offers.FirstOrDefault()?.Price ?? 0, MaxPrice = offers.LastOrDefault()?.Price ?? 0,
    };

    /// <summary>
    /// A leader of 0 stands for a lot without a bid. Whoever leads can't bid again, and who was
    /// outbid is still marked as having bid, but no longer as bidding.
    /// </summary>
    private static BiddingAuctionItem Describe(Player player, Lot lot, int index) => new()
    {
        AuctionId = lot.Id, ItemId = lot.Item, ItemPrice = lot.Start, BiddingPrice = lot.Price, EndTime = lot.Ends,
        OwnerId = lot.Leader, Index = index,
        State = lot.Leader == 0 ? AuctionState.Public : AuctionState.Bidding, IsCanBidding = lot.Leader != player.Id,
        IsBidding = lot.Leader == player.Id, IsBidded = lot.Bidders.Contains(player.Id),
    };
}
