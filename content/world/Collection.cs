/*
 * Makes the items people collect: nine cards, each showing a creature, and five totems, each tied
 * to a luck from Buffs. Cards and Totems list what differs from item to item, while Card and Totem
 * add what is common to the kind, such as stack size, trade and the line played on use. All joins
 * both lists once, when the class is initialised.
 */
namespace OrrinKRAE.Content;

/// <summary>What people collect and trade for its own sake: a card for each creature, and little carved totems.</summary>
public static class Collection
{
    /// <summary>
    /// Creatures names these ids in its drops, and the cards here name the ids of Creatures. As
    /// both are constants, neither class has to be initialised before the other.
    /// </summary>
    public const int MossHogCard = 601, PuddlingCard = 602, LanternBeetleCard = 603, CloudramCard = 604, SootlingCard = 605,
        ThornfoxCard = 606, CobblesnailCard = 607, PaperCraneCard = 608, OldGrumblestumpCard = 609;
    public const int GullTotem = 621, HogTotem = 622, LampTotem = 623, RamTotem = 624, StumpTotem = 625;

    public static IReadOnlyList<Item> All { get; } = [.. Cards(), .. Totems()];

    /// <summary>
    /// Quality and price climb together down the list, from 1 and 45 to 5 and 1500. How often a
    /// card falls stands with the drops in Creatures, so a rarer card has to be changed there as
    /// well.
    /// </summary>
    private static IEnumerable<Item> Cards() =>
    [
        Card(MossHogCard, "Moss Hog", Creatures.MossHog, 1, 45, "Printed on real moss. Keep it out of the sun.",
            "'Weeds itself. Bites only gardeners.'"),
        Card(PuddlingCard, "Puddling", Creatures.Puddling, 1, 60, "The picture is blurred. So was the model.",
            "'Two thirds water, one third surprise.'"),
        Card(LanternBeetleCard, "Lantern Beetle", Creatures.LanternBeetle, 2, 90,
            "Glows a little, so that you can find it again.",
            "'Carries a lamp to see where it left its lamp.'"),
        Card(CloudramCard, "Cloudram", Creatures.Cloudram, 2, 120, "It floats off the table if nobody looks.",
            "'Comes down for a whistle. Never for Bell.'"),
        Card(SootlingCard, "Sootling", Creatures.Sootling, 2, 130, "There are four fingerprints on it. None is yours.",
            "'Not dirty. Seasoned.' Somebody has added: 'Dusty was here.'"),
        Card(ThornfoxCard, "Thornfox", Creatures.Thornfox, 3, 180,
            "The fox looks away. It has been offended since the photograph.",
            "'Answers to an apology.'"),
        Card(CobblesnailCard, "Cobblesnail", Creatures.Cobblesnail, 3, 240, "The heaviest card of the set.",
            "'Has never been late: it brings its home.'"),
        Card(PaperCraneCard, "Paper Crane", Creatures.PaperCrane, 4, 420, "Folds itself when it is bored.",
            "'Is anybody there?' And below, in fresh ink: 'Yes.'"),
        Card(OldGrumblestumpCard, "Old Grumblestump", Creatures.OldGrumblestump, 5, 1500,
            "It says something under its breath when you shuffle.",
            "'I am not on this card. I was going the same way.'"),
    ];

    /// <summary>
    /// Creature is the name in the texts, shown the creature's id for the picture; the two must be
    /// kept in step by hand. The number nine is written out in two texts here, so a tenth card
    /// changes both. PlayerName has no braces and stays in the line as that very word.
    /// </summary>
    private static Item Card(int id, string creature, int shown, int quality, int price, string desc, string back) =>
        new(id, $"{creature} Card", Pictures.HeadOf(shown), $"One of nine. {desc}")
        {
            Type = Items.Card, Quality = quality, Stack = 20, Price = price, Trade = 1,
            Use = "Pim rewards whoever has all nine. Use it to read out what is on its back",
            Play = new($"PlayerName reads out the back of the {creature} Card: {back}"),
        };

    private static IEnumerable<Item> Totems() =>
    [
        Totem(GullTotem, "Gull Totem", "white", 1, 70, Buffs.GullLuck, "Watches the sea, and your sandwich."),
        Totem(HogTotem, "Hog Totem", "green", 2, 110, Buffs.HogLuck,
            "Carved by somebody who had never seen a hog, but had been told."),
        Totem(LampTotem, "Lamp Totem", "gold", 2, 140, Buffs.LampLuck, "Lampwrights put one under the pillow and sleep badly."),
        Totem(RamTotem, "Ram Totem", "blue", 3, 260, Buffs.RamLuck, "Good for the weather, says Bell. She doesn't say which."),
        Totem(StumpTotem, "Stump Totem", "brown", 4, 680, Buffs.StumpLuck,
            "Made from a piece that fell off by itself. Honestly."),
    ];

    /// <summary>
    /// The color completes the picture's name, white giving totem_white, which is also the icon of
    /// the matching luck in Buffs. The strength and length of the luck are set there; here only its
    /// id is kept.
    /// </summary>
    private static Item Totem(int id, string name, string color, int quality, int price, int luck, string desc) =>
        new(id, name, $"totem_{color}", desc)
        {
            Type = Items.Totem, Quality = quality, Stack = 20, Price = price, Trade = 1, Buff = luck,
            Play = new($"PlayerName puts down the {name} and bows a little. It is only wood. It looks pleased."),
        };
}
