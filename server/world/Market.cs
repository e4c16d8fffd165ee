namespace OrrinKRAE.Server;

/// <summary>
/// The exchange. What is offered has left its owner's bag, and what is sold leaves the exchange, in the same moment in
/// which the other side gets something for it: by letter, whether they are here or not.
/// </summary>
public sealed class Market
{
    public const int Stalls = 8;
    public const string Sender = "The Exchange";

    private const int MostMoney = 999_999_999, OpenSeconds = 3 * 86400, RoundMs = 5000, PatienceSeconds = 20,
        FriendsSeconds = 900;

    private readonly World _world;
    private readonly Dictionary<long, Offer> _offers;
    private readonly Random _luck = new();

    public Market(World world)
    {
        _world = world;
        // What the content has no more is not for sale, but stays written down: it may come back.
        _offers = world.Store.Read<Offer>(Offer.Kind).Where(offer => world.Rules.Item(offer.Item) is not null)
            .ToDictionary(offer => offer.Id);
        // The clock may have been ahead when they began.
        foreach (Offer offer in _offers.Values.Where(offer => offer.From > World.Date))
        {
            (offer.From, offer.Until) = (World.Date, World.Date + OpenSeconds);
            world.Store.Keep(offer);
        }
        foreach (SupplyRule supply in world.Rules.Supplies)
        {
            for (int i = 0; i < supply.Offers; i++)
                Supply(supply);
        }
        world.After(RoundMs, Round);
    }

    /// <summary>By item, the cheapest first. What has waited too long for a buyer is only in its owner's stall.</summary>
    public ILookup<int, Offer> Open => _offers.Values.Where(offer => offer.Until > World.Date)
        .OrderBy(offer => offer.Price).ThenBy(offer => offer.Id).ToLookup(offer => offer.Item);

    public IEnumerable<long> Sellers => _offers.Values.Select(offer => offer.Seller);

    public IEnumerable<Offer> StallsOf(Player player) =>
        _offers.Values.Where(offer => offer.Seller == player.Id).OrderBy(offer => offer.Id);

    /// <summary>What one may ask for an item, and what is usual.</summary>
    public (int Least, int Most, int Usual) PriceOf(int item)
    {
        int usual = Math.Max(1, _world.Rules.Item(item)?.Price ?? 1);
        return (Math.Max(1, usual / 2), usual * 10, usual);
    }

    public int Sell(Player player, long guid, int count, int price, int currency)
    {
        if (player.Character.Bag.Find(stack => stack.Guid == guid) is not { } stack || count < 1 || count > stack.Count)
            return Refusal.NotOwned;
        if (stack.Bound || _world.Rules.Item(stack.Item) is not { Trade: 1 } || currency != SharedRules.TradeZeze)
            return Refusal.NotForSale;
        if (stack.Locked)
            return Refusal.Locked;
        var (least, most, _) = PriceOf(stack.Item);
        if (price < least || price > most || (long)price * count > MostMoney)
            return Refusal.WrongPrice;
        if (StallsOf(player).Count() >= Stalls)
            return Refusal.StallsTaken;
        player.Bag.Take(stack, count);
        var offer = new Offer
        {
            Id = _world.Store.NextId(), Seller = player.Id, Item = stack.Item, Count = count, Price = price,
            From = World.Date, Until = World.Date + OpenSeconds,
        };
        _offers[offer.Id] = offer;
        _world.Store.Keep(offer);
        player.BagChanged();
        return 0;
    }

    public int Buy(Player player, long id, int item, int count, int price)
    {
        if (_offers.GetValueOrDefault(id) is not { } offer || offer.Item != item || offer.Price != price
            || offer.Until <= World.Date)
            return Refusal.Gone;
        if (offer.Seller == player.Id)
            return Refusal.OwnOffer;
        if (count < 1 || count > offer.Count)
            return Refusal.TooFew;
        long total = (long)price * count;
        if (player.Character.Money.GetValueOrDefault(SharedRules.TradeZeze) < total)
            return Refusal.TooDear;
        if (!player.Character.HasRoomForLetter())
            return Refusal.LettersFull;
        player.Character.Money[SharedRules.TradeZeze] -= total;
        Hand(offer, count, player.Name);
        _world.Write(player.Character, Sender, "Bought on the exchange",
            "The exchange packed it well and only looked at it once.", new Gift(item, count));
        player.BagChanged();
        return 0;
    }

    public int TakeBack(Player player, long id)
    {
        if (_offers.GetValueOrDefault(id) is not { } offer || offer.Seller != player.Id)
            return Refusal.Gone;
        if (!player.Character.HasRoomForLetter())
            return Refusal.LettersFull;
        Remove(offer);
        _world.Write(player.Character, Sender, "Back from the exchange",
            "Here it is again. The shelf misses it already.", new Gift(offer.Item, offer.Count));
        return 0;
    }

    /// <summary>Takes so many from the offer, and pays for them.</summary>
    private void Hand(Offer offer, int count, string buyer)
    {
        offer.Count -= count;
        if (offer.Count == 0)
            Remove(offer);
        else if (offer.Seller != 0)
            _world.Store.Keep(offer);
        if (_world.Accounts.Find(offer.Seller) is { } seller)
        {
            string goods = $"{_world.Rules.Item(offer.Item)?.Name} x{count}";
            _world.Write(seller, Sender, "Sold!", $"{buyer} bought {goods} from your stall. Your silver Zeze are enclosed.",
                new Gift(SharedRules.TradeZeze, offer.Price * count));
        }
    }

    private void Remove(Offer offer)
    {
        _offers.Remove(offer.Id);
        if (offer.Seller != 0)
            _world.Store.Drop(offer);
    }

    /// <summary>A merchant puts something out, always for more than merchants pay. All set up anew with the server.</summary>
    private void Supply(SupplyRule supply)
    {
        int usual = PriceOf(supply.Item).Usual;
        var offer = new Offer
        {
            Id = _world.Store.NextId(), Item = supply.Item, Count = _luck.Next(1, supply.Most + 1),
            Price = usual + 1 + _luck.Next(usual / 5 + 2), Until = long.MaxValue,
        };
        _offers[offer.Id] = offer;
    }

    /// <summary>
    /// Now and then a merchant brings something new, and one buys what players offer for a usual price. Where others play, too,
    /// they come first: it may be meant for a friend.
    /// </summary>
    private void Round()
    {
        _world.After(RoundMs, Round);
        foreach (SupplyRule supply in _world.Rules.Supplies)
        {
            if (_luck.Next(6) == 0
                && _offers.Values.Count(offer => offer.Seller == 0 && offer.Item == supply.Item) < supply.Offers)
                Supply(supply);
        }
        int patience = _world.Players.Count(player => player.Link is not Neighbour) > 1 ? FriendsSeconds : PatienceSeconds;
        Offer[] fair = [.. _offers.Values.Where(offer => offer.Seller != 0 && offer.From + patience < World.Date
            && offer.Until > World.Date && offer.Price <= PriceOf(offer.Item).Usual)];
        if (fair.Length > 0 && _luck.Next(4) == 0)
        {
            Offer chosen = fair[_luck.Next(fair.Length)];
            Hand(chosen, chosen.Count, "A merchant from upriver");
        }
    }
}
