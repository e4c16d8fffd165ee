namespace OrrinKRAE.Mobile;

/// <summary>One visit to somebody's shop: the shelf one looks at, what is chosen there, and how much of it.</summary>
public sealed class ShopDesk
{
    /// <summary>What one can have of something that never runs out, and the most that is sold at once.</summary>
    private const int Unlimited = 999;

    private readonly UiContext _game;
    private readonly long _keeper;
    private readonly Errand _errand;
    private int _count;

    /// <param name="tab">The class of the goods to begin with.</param>
    public ShopDesk(UiContext game, int shop, int tab, long keeper)
    {
        (_game, _keeper, _errand) = (game, keeper, new Errand(game));
        (Title, Tabs) = game.Rules.Shop(shop);
        Turn(Math.Max(0, Tabs.FindIndex(other => other.ClassId == tab)));
    }

    public string Title { get; }
    public List<ShopTab> Tabs { get; }
    public int Tab { get; private set; }
    public List<Goods> Wares { get; private set; } = [];
    public Goods? Chosen { get; private set; }

    /// <summary>How many of it one is about to buy: never more than are left.</summary>
    public int Count => Chosen is { } ware && Left(ware) is > 0 and var left ? Math.Min(_count, left) : _count;

    /// <summary>Moves with whatever one does here.</summary>
    public int Version { get; private set; }

    public void Turn(int tab)
    {
        Tab = tab;
        Wares = tab < Tabs.Count ? _game.Rules.GoodsOf(Tabs[tab].ClassId) : [];
        Choose(Wares.FirstOrDefault());
    }

    public void Choose(Goods? ware)
    {
        Chosen = ware;
        Take(ware is null ? 0 : Math.Max(1, Math.Min(Left(ware), Step(ware))));
    }

    /// <summary>How many of it one can still have.</summary>
    public int Left(Goods ware) => ware.Limit < 1
        ? Unlimited : Math.Max(0, ware.Limit - _game.Me.Shop.Value.CommodityBuyTimes.GetValueOrDefault(ware.Commodity));

    /// <summary>What the player has of something to pay with, be it counted or carried.</summary>
    public long Have(int id) => Math.Max(_game.Me.Currency(id), _game.Me.CountOf(id));

    public bool CanAdd(int steps) => Chosen is { } ware && Count + steps * Step(ware) is > 0 and var count && count <= Left(ware);

    public void Add(int steps)
    {
        if (CanAdd(steps))
            Take(Count + steps * Step(Chosen!));
    }

    /// <summary>As many as there are and as the player can pay, but at least one step.</summary>
    public void TakeMost()
    {
        if (Chosen is not { } ware)
            return;
        int step = Step(ware);
        long most = Math.Min(Left(ware), Math.Max(step, Affordable(ware)));
        Take((int)Math.Min(Left(ware), Math.Max(step, most / step * step)));
    }

    private long Affordable(Goods ware) => ware.Price < 1 ? Unlimited : Have(ware.PriceItem) / ware.Price;

    /// <summary>How many times he can take what is sold together.</summary>
    public long MostPacks(Goods ware) => Math.Min(Math.Min(Left(ware), Unlimited), Affordable(ware)) / Step(ware);

    /// <summary>Asks how many he wants, and buys them.</summary>
    public void AskPacks(Goods ware)
    {
        int step = Step(ware);
        string name = _game.Rules.NameOf(ware.Item), price = Wording.Number((long)ware.Price * step);
        string question = step == 1
            ? $"Buy how many {name}? ({price} each)" : $"Buy how many times {step} {name}? ({price} each time)";
        _game.AskNumber(question, 1, MostPacks(ware), 1, packs => Buy(ware, (int)packs * step));
    }

    public void Buy()
    {
        if (Chosen is { } ware && Count > 0)
            Buy(ware, Count);
    }

    public void Buy(Goods ware, int count) => _errand.Run(ware, async () =>
    {
        if (Have(ware.PriceItem) < (long)ware.Price * count)
            _game.Toast("Insufficient Currency");
        else
            await _game.DoAsync(_game.Client.BuyAsync(ware.Commodity, count, ware.Price, _keeper), "Bought.");
    });

    /// <summary>So many of it are sold together.</summary>
    private static int Step(Goods ware) => Math.Max(1, ware.PerBuy);

    private void Take(int count) => (_count, Version) = (count, Version + 1);
}
