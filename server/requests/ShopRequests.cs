/*
 * Sells a ware for money: every check comes before the payment, and the purchase is counted only
 * for wares that have a limit.
 */
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Buying from people's shelves.</summary>
public sealed class ShopRequests(World world)
{
    private const int Most = 999;

    public void Offer(RequestTable table) => table.Ask<BuyCommodityReq>(MessageId.BuyCommodity, Buy);

    private (int, string[]) Buy(Player player, BuyCommodityReq request)
    {
        if (world.Rules.Wares.Find(ware => ware.Id == request.CommodityId) is not { } ware || request.Count is < 1 or > Most)
            return (Refusal.Gone, []);
        if (!player.IsBeside(ware.Npc, 10))
            return (Refusal.TooFar, []);
        Character character = player.Character;
        player.BeginDay();
        // A limit of 0 means none. With a limit of 5 and 3 bought, 2 more pass and 3 are refused.
        if (ware.Limit > 0 && character.Bought.GetValueOrDefault(ware.Id) + request.Count > ware.Limit)
            return (Refusal.SoldOut, []);
        // As an int, 999 pieces at 3,000,000 each would overflow.
        long price = (long)ware.Price * request.Count;
        if (character.Money.GetValueOrDefault(SharedRules.Zeze) < price)
            return (Refusal.NeedMore, [$"{SharedRules.Zeze}"]);
        // The last check is also the first change, so nothing after it may refuse, or the goods
        // would stay unpaid.
        if (!player.Bag.TryPut(ware.Item, request.Count))
            return (Refusal.BagFull, []);
        character.Money[SharedRules.Zeze] -= price;
        if (ware.Limit > 0)
            character.Bought[ware.Id] = character.Bought.GetValueOrDefault(ware.Id) + request.Count;
        player.BagChanged();
        player.Records.Send(MessageId.SyncShop);
        return (0, []);
    }
}
