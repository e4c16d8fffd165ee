namespace OrrinKRAE.Content;

/// <summary>Something on a shelf.</summary>
/// <param name="Limit">How many one may have a day; 0 for any number.</param>
public sealed record Ware(int Item, int Price, int Limit = 0);

/// <summary>A shop, its keeper, and its shelves.</summary>
public sealed record Shop(int Id, string Name, int Keeper, params (int Class, string Name, Ware[] Wares)[] Tabs);

public static class Shops
{
    public static IReadOnlyList<Shop> All { get; } =
    [
        new(1, "Anvil's Corner", 2003,
            (11, "Weapons", [new(401, 30), new(411, 30), new(421, 40), new(415, 70), new(402, 320),
                new(422, 760), new(412, 900)]),
            (12, "Clothes", [new(431, 60), new(441, 80), new(461, 55), new(481, 120), new(471, 260), new(432, 420),
                new(442, 640)])),
        new(2, "Fennel's Kitchen", 2004,
            (21, "Remedies", [new(301, 8), new(303, 14), new(302, 26), new(304, 40, 5), new(305, 55)]),
            (22, "Odds and ends", [new(306, 30), new(307, 90, 3), new(308, 450), new(501, 12), new(502, 25), new(504, 66, 1),
                new(505, 44)])),
        new(3, "The Guild House", 2011, (31, "Papers", [new(1250714, 500, 1)])),
    ];
}
