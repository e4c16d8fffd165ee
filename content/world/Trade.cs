using static OrrinKRAE.Content.Collection;
using static OrrinKRAE.Content.Items;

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
        new(MossTuft, 34, 20), new(PuddleDrop, 12, 20), new(LanternGlow, 8, 15), new(CloudWool, 6, 12), new(ThornWhisker, 5, 10),
        new(CobbleChip, 4, 10), new(SootButton, 4, 8), new(Honeyclover, 9, 30), new(Whispercap, 5, 12), new(HarbourStone, 2, 3),
        new(AppleSlice, 14, 40), new(HoneycloverTea, 6, 20), new(LampOilLemonade, 8, 30), new(BraveBun, 3, 6),
        new(PostcardHome, 2, 5), new(TravellersParcel, 1, 3), new(AnvilsPride, 2, 1), new(WicksSpare, 2, 1),
        new(OilskinCoat, 3, 1), new(HarbourBlade, 4, 1), new(ShellCharm, 5, 1), new(MossHogCard, 5, 2),
        new(PuddlingCard, 4, 2), new(LanternBeetleCard, 3, 2), new(CloudramCard, 2, 1), new(SootlingCard, 2, 1),
        new(ThornfoxCard, 1, 1), new(CobblesnailCard, 1, 1), new(GullTotem, 6, 3), new(HogTotem, 3, 2), new(LampTotem, 3, 1),
        new(RamTotem, 1, 1),
    ];

    /// <param name="Type">Who may bid: 1 members of guilds, 2 the whole world.</param>
    /// <param name="Minutes">How long the bidding lasts. Then the next one comes under the hammer.</param>
    public sealed record Lot(int Type, int Item, int Price, int Minutes);

    public static IReadOnlyList<Lot> Lots { get; } =
    [
        new(2, GrumblingSplinter, 60, 4), new(2, SnowGlobe, 180, 12), new(2, CloudCape, 700, 45), new(2, Stormkeeper, 4800, 90),
        new(2, GrumblestumpCrown, 4000, 240), new(2, OldGrumblestumpCard, 1200, 60), new(2, StumpTotem, 500, 30),
        new(2, HarbourStone, 48, 20), new(2, PaperCraneCard, 330, 25), new(2, TravellersParcel, 70, 35),
        new(2, WhispercapSoup, 45, 40), new(2, RamTotem, 210, 50), new(2, CobblesnailCard, 190, 55), new(2, WicksSpare, 1500, 75),
        new(1, GrumblingSplinter, 60, 15), new(1, Stormkeeper, 4200, 60), new(1, TideDoor, 3900, 30),
    ];
}
