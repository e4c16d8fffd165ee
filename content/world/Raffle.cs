using static OrrinKRAE.Content.Items;

namespace OrrinKRAE.Content;

/// <summary>Lotte's raffle by the square: tickets, prizes, and how likely each of them is.</summary>
public static class Raffle
{
    public const int Ticket = 701, Stone = 1250718;

    /// <summary>What a ticket costs in Sun Pennies.</summary>
    public const int Price = 15;
    private const int Pool = 201, Small = 20101, Fine = 20102, Top = 20103, OfAll = 10_000;

    /// <summary>After how many draws the best prize comes at last, how many one may make a day, and how many at once.</summary>
    private static readonly (int Guarantee, int Most, int[] Draws) Rules = (60, 120, [2, 10, 20]);

    /// <summary>How many times in ten thousand a draw comes from a group, and how the prizes of a group share it.</summary>
    private static readonly (int Group, int Chance, (int Weight, int Item, int Count)[] Prizes)[] Groups =
    [
        (Small, 8500,
        [
            (12, Collection.MossHogCard, 1), (10, Collection.PuddlingCard, 1), (8, Collection.LanternBeetleCard, 1),
            (6, Collection.CloudramCard, 1), (6, Collection.ThornfoxCard, 1), (10, PaperBoat, 1), (2, WoodenWhistle, 1),
            (8, AppleSlice, 5), (8, LampOilLemonade, 3), (6, BraveBun, 2), (8, Zeze, 60), (6, PostcardHome, 1),
            (5, TravellersParcel, 1), (5, SunPenny, 5),
        ]),
        (Fine, 1350,
        [
            (30, HarbourStone, 2), (12, Collection.CobblesnailCard, 1), (8, Collection.PaperCraneCard, 1), (2, SnowGlobe, 1),
            (16, WhispercapSoup, 3), (12, HogWhistle, 1), (10, SunPenny, 60), (6, GullFeather, 1), (4, CloudCape, 1),
        ]),
        (Top, 150, [(1, Stone, 1)]),
    ];

    public static IReadOnlyList<Item> Things { get; } =
    [
        new(Ticket, "Raffle Ticket", "ticket_gold",
            "One ticket, one wish. Lotte tears them very straight.") { Type = Curio, Quality = 2, Stack = 999 },
        new(Stone, "Starlight Stone", "starfourpoints_violet",
            "It fell a long way to get here. Break it, and it takes you along.")
        {
            Type = Remedy, Quality = 6, Stack = 10, Mount = Wardrobe.GreatMossHog, MountHours = 24 * 30,
            Holds = [(SunPenny, 200), (Ticket, 6)],
        },
    ];

    public static bool Holds(int item) => Groups.Any(group => group.Prizes.Any(prize => prize.Item == item));

    /// <summary>What a draw costs, what can be won, and when the best prize comes at last.</summary>
    public static IEnumerable<(string Table, Dictionary<int, object> Rows)> Tables()
    {
        yield return ("DrawConfig", new()
        {
            [1] = new
            {
                _iFunctionID = Functions.Raffle, _iID = Pool, _iType = 1, _iGuaranteedCnt = Rules.Guarantee,
                _kMaxCnt = new[] { 1, Rules.Most },
                _kMinRoll = new[] { Ticket, Rules.Draws[0] }, _kMidRoll = new[] { Ticket, Rules.Draws[1] },
                _kMaxRoll = new[] { Ticket, Rules.Draws[2] },
                _kRollItem = new[] { SunPenny, Price }, _kGuaranteedBanner = new[] { Top },
            },
        });
        yield return ("DrawPoolConfig", Groups.ToDictionary(group => group.Group, group => (object)new
        {
            _iGroupID = group.Group, _iChance = group.Chance,
            _kItem = group.Prizes.Select(prize => new[] { prize.Weight, prize.Item, prize.Count }),
        }));
    }

    public static object ForServer() => new
    {
        pool = Pool, ticket = Ticket, money = SunPenny, price = Price, draws = Rules.Draws, most = Rules.Most,
        guarantee = Rules.Guarantee, of = OfAll, top = Top,
        groups = Groups.Select(group => new
        {
            id = group.Group, chance = group.Chance,
            prizes = group.Prizes.Select(prize => new[] { prize.Weight, prize.Item, prize.Count }),
        }),
    };
}
