namespace OrrinKRAE.Content;

/// <summary>What the harbour's own merchants sell on the exchange, and what comes under the hammer.</summary>
public static class Trade
{
    /// <param name="Offers">How many merchants have it at a time.</param>
    /// <param name="Most">What the best of them has of it.</param>
    public sealed record Supply(int Item, int Offers, int Most);

    /// <summary>Some things no merchant has: whoever finds one can name a price.</summary>
    public static IReadOnlyList<Supply> Supplies { get; } =
    [
        new(201, 34, 20), new(202, 12, 20), new(203, 8, 15), new(204, 6, 12), new(205, 5, 10), new(206, 4, 10), new(207, 4, 8),
        new(210, 9, 30), new(211, 5, 12), new(212, 2, 3),
        new(301, 14, 40), new(302, 6, 20), new(303, 8, 30), new(304, 3, 6), new(306, 2, 5), new(307, 1, 3),
        new(402, 4, 1), new(412, 2, 1), new(422, 2, 1), new(432, 3, 1), new(442, 2, 1), new(471, 5, 1),
        new(601, 5, 2), new(602, 4, 2), new(603, 3, 2), new(604, 2, 1), new(605, 2, 1), new(606, 1, 1), new(607, 1, 1),
        new(621, 6, 3), new(622, 3, 2), new(623, 3, 1), new(624, 1, 1),
    ];

    /// <param name="Type">Who may bid: 1 members of guilds, 2 the whole world.</param>
    /// <param name="Minutes">How long the bidding lasts. Then the next one comes under the hammer.</param>
    public sealed record Lot(int Type, int Item, int Price, int Minutes);

    public static IReadOnlyList<Lot> Lots { get; } =
    [
        new(2, 209, 60, 4), new(2, 503, 180, 12), new(2, 451, 700, 45), new(2, 403, 4800, 90), new(2, 482, 4000, 240),
        new(2, 609, 1200, 60),
        new(2, 625, 500, 30), new(2, 212, 48, 20), new(2, 608, 330, 25), new(2, 307, 70, 35), new(2, 305, 45, 40),
        new(2, 624, 210, 50),
        new(2, 607, 190, 55), new(2, 412, 700, 75),
        new(1, 209, 60, 15), new(1, 403, 4200, 60), new(1, 422, 500, 30),
    ];
}
