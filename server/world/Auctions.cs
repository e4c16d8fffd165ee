/*
 * Keeps the running auctions in memory and in the store, and settles them when their time is over.
 * Saved lots are read back on start; from then on a round every second ends what is overdue, mails
 * the prize or the money, and opens a lot wherever a rule has none. Bids of players and of the
 * collector meet in Lead, which pays back the leader before. Lead charges nobody: Bid takes the
 * price from the purse first, and the collector pays nothing.
 */
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>
/// Things under the hammer. A bid leaves the purse at once, and comes back in the moment in which somebody offers more:
/// whoever leads at the end has paid already.
/// </summary>
public sealed class Auctions
{
    public const string Sender = "The Auction House";

    /// <summary>A collector of the harbour, who bids for the fun of it.</summary>
    private const int Collector = -1;
    private const int RoundMs = 1000;

    private readonly World _world;
    private readonly Dictionary<long, Lot> _lots;
    private readonly Random _luck = new();

    public Auctions(World world)
    {
        _world = world;
        _lots = world.Store.Read<Lot>(Lot.Kind).ToDictionary(lot => lot.Id);
        // The clock may have been ahead when they began.
        foreach (Lot lot in _lots.Values)
        {
            // No lot may last longer from now than its rule allows: with 60 minutes, an end 5000
            // seconds away is cut to 3600. A lot without a rule keeps its end.
            if (world.Rules.Lots.Find(rule => rule.Type == lot.Type && rule.Item == lot.Item) is not { } rule
                || lot.Ends <= World.Date + rule.Minutes * 60)
                continue;
            lot.Ends = World.Date + rule.Minutes * 60;
            world.Store.Keep(lot);
        }
        // Settles at once what ran out in the meantime, so the world's store, rules and accounts
        // must be ready before this object is made.
        Renew();
        world.After(RoundMs, Round);
    }

    public IEnumerable<long> Bidders => _lots.Values.SelectMany(lot => lot.Bidders);

    /// <summary>The lots that a player may bid for. What ends next comes first.</summary>
    public List<Lot> Running(Player player, AuctionType type) =>
        [.. _lots.Values.Where(lot => lot.Type == type && lot.Ends > World.Date && MayBid(player, lot))
            .OrderBy(lot => lot.Ends).ThenBy(lot => lot.Id)];

    public int Bid(Player player, long id, int price)
    {
        if (_lots.GetValueOrDefault(id) is not { } lot || lot.Ends <= World.Date || !MayBid(player, lot))
            return Refusal.Gone;
        if (lot.Leader == player.Id)
            return Refusal.HighestBid;
        if (price < lot.Start || price <= lot.Price)
            return Refusal.BidTooLow;
        if (player.Character.Money.GetValueOrDefault(SharedRules.TradeZeze) < price)
            return Refusal.TooDear;
        player.Character.Money[SharedRules.TradeZeze] -= price;
        Lead(lot, player.Id, price);
        player.BagChanged();
        return 0;
    }

    private bool MayBid(Player player, Lot lot) => lot.Type != AuctionType.Guild || _world.Guilds.Of(player.Id) is not null;

    private void Lead(Lot lot, long bidder, long price)
    {
        // This must come while the lot still holds the old leader and price, as that price is what
        // goes back. Somebody offline gets his money too, only without the message.
        if (_world.Accounts.Find(lot.Leader) is { } before)
        {
            before.Money[SharedRules.TradeZeze] = before.Money.GetValueOrDefault(SharedRules.TradeZeze) + lot.Price;
            _world.Store.Keep(before);
            if (_world.PlayerOf(before.Id) is { } online)
            {
                online.BagChanged();
                ChatRequests.Tell(online, $"Somebody offers more for {NameOf(lot)}. Your silver Zeze are back in your purse.");
            }
        }
        (lot.Leader, lot.Price) = (bidder, price);
        lot.Bidders.Add(bidder);
        _world.Store.Keep(lot);
    }

    private string NameOf(Lot lot) => _world.Rules.Item(lot.Item)?.Name ?? "a lot";

    private void Round()
    {
        _world.After(RoundMs, Round);
        Renew();
        if (_luck.Next(60) == 0)
            Collect();
    }

    /// <summary>Ends what is over, and brings the next.</summary>
    private void Renew()
    {
        // The copy lets the loop remove lots as it goes. Ending comes before opening, so that a
        // rule whose lot has just ended gets a new one in the same pass.
        foreach (Lot lot in _lots.Values.Where(lot => lot.Ends <= World.Date).ToArray())
        {
            _lots.Remove(lot.Id);
            _world.Store.Drop(lot);
            if (_world.Accounts.Find(lot.Leader) is not { } winner)
                continue;
            if (_world.Rules.Item(lot.Item) is { } item)
                _world.Write(winner, Sender, "Going, going, gone!", $"Your bid for {item.Name} was the highest. Here it is.",
                    new Gift(lot.Item, 1));
            else
                _world.Write(winner, Sender, "Gone before the hammer fell",
                    "What you bid for is nowhere to be found. Your silver Zeze are enclosed.",
                    new Gift(SharedRules.TradeZeze, (int)lot.Price));
        }
        // Each rule is checked only when its turn comes, after earlier lots were added, so two
        // rules for the same type and item still give one lot.
        foreach (LotRule rule in _world.Rules.Lots
            .Where(rule => !_lots.Values.Any(lot => lot.Type == rule.Type && lot.Item == rule.Item)))
        {
            var lot = new Lot
            {
                Id = _world.Store.NextId(), Type = rule.Type, Item = rule.Item, Start = rule.Price,
                Ends = World.Date + rule.Minutes * 60,
            };
            _lots[lot.Id] = lot;
            _world.Store.Keep(lot);
        }
    }

    /// <summary>Now and then the collector bids, too.</summary>
    private void Collect()
    {
        // The collector stays away once a lot stands a quarter above its start. With a start of
        // 100 he opens at 100; at 120, still below 125, he offers 126.
        Lot[] cheap = [.. _lots.Values.Where(lot => lot.Leader != Collector && lot.Price < lot.Start * 5L / 4)];
        if (cheap.Length == 0)
            return;
        Lot wanted = cheap[_luck.Next(cheap.Length)];
        Lead(wanted, Collector, Math.Max(wanted.Start, wanted.Price + Math.Max(1, wanted.Price / 20)));
    }
}
