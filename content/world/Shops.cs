using static OrrinKRAE.Content.Items;

namespace OrrinKRAE.Content;

/// <summary>A shop, its keeper, and the things on its shelves. What they cost, and how many one may have, they know.</summary>
public sealed record Shop(int Id, string Name, int Keeper, params (int Id, string Name, int[] Wares)[] Shelves)
{
    /// <summary>One may buy there without a word. Other keepers are asked for their things while they talk.</summary>
    public bool IsCounter { get; init; }
}

public static class Shops
{
    /// <summary>Shelves.</summary>
    public const int Weapons = 11, Clothes = 12, Remedies = 21, Oddments = 22, Papers = 31;

    /// <summary>But for the first sword, quests give nothing of this: nobody wants to earn what he has just bought.</summary>
    public static IReadOnlyList<Shop> All { get; } =
    [
        new(1, "Anvil's Corner", People.Tobb,
            (Weapons, "Weapons", [DriftwoodSword, LampPole, PotLid, OldOar, HarbourBlade, AnvilsPride, WicksSpare, TideDoor,
                FirstLight, MorningStar]),
            (Clothes, "Clothes", [StrawHat, SailorsCoat, PierBoots, ReadingGlasses, ShellCharm, RainHat, OilskinCoat,
                CaptainsHat, FestivalClothes]))
            { IsCounter = true },
        new(2, "Fennel's Kitchen", People.Fennel,
            (Remedies, "Remedies", [AppleSlice, LampOilLemonade, HoneycloverTea, BraveBun, WhispercapSoup, LongTableCake]),
            (Oddments, "Odds and ends",
                [PostcardHome, TravellersParcel, HogWhistle, PaperBoat, WoodenWhistle, MapOfTheMoon, VeryOldKey, HogSaddle])),
        new(3, "The Guild House", People.Holm, (Papers, "Papers", [FoundersSeal])),
    ];

    /// <summary>Where that shelf stands.</summary>
    public static Shop With(int shelf) => All.First(shop => shop.Shelves.Any(own => own.Id == shelf));

    /// <summary>All that is sold, each thing with a number of its own.</summary>
    public static IEnumerable<(int Id, Item Item, int Shelf, Shop Shop)> Wares =>
        All.SelectMany(shop => shop.Shelves.SelectMany(shelf => shelf.Wares.Select((ware, i) =>
            (shelf.Id * 100 + i, Items.Of(ware), shelf.Id, shop))));
}
