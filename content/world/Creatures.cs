/*
 * Holds the fighting values and the loot of all creatures as plain data: the record Creature and
 * the table All. What each entry must state is a constructor parameter; the rest has defaults,
 * which an entry overrides where it differs. Drops name their items by constants from Items and
 * Collection, and the ids defined here are used in turn by Collection for its cards and by Cellar
 * for its spawns.
 */
using static OrrinKRAE.Content.Collection;
using static OrrinKRAE.Content.Items;

namespace OrrinKRAE.Content;

/// <summary>A creature: how strong it is, how it fights, and what it leaves.</summary>
/// <param name="Experience">What whoever beats it learns.</param>
public sealed record Creature(int Id, string Name, string Model, int Level, int Hp, int Attack, int Defence, int Experience,
    int JobExperience)
{
    /// <summary>
    /// The defaults hold for whatever an entry leaves out. Moss Hog sets only its drops, so it has
    /// scale 1, speed 2.2 and reach 1.6 and is back after 12 seconds.
    /// </summary>
    public float Scale { get; init; } = 1;
    public float Speed { get; init; } = 2.2f;
    public float Reach { get; init; } = 1.6f;
    public bool Fierce { get; init; }

    /// <summary>It fights with spells: coats don't help, resistance does.</summary>
    public bool Magic { get; init; }

    /// <summary>Never interrupted by a hit.</summary>
    public bool Heavy { get; init; }
    /// <summary>
    /// Only Old Grumblestump differs, with 45 seconds.
    /// </summary>
    public int RespawnSeconds { get; init; } = 12;

    /// <summary>Item, chance in a thousand, most at once.</summary>
    public (int Item, int Chance, int Most)[] Drops { get; init; } = [];
}

/// <summary>All creatures. Where they live stands with the places, how they look in <see cref="CreatureModels"/>.</summary>
public static class Creatures
{
    /// <summary>
    /// The numbers follow the order of the table, not the level: Sootling, 3007, is level 6 and
    /// comes after Cobblesnail at level 11.
    /// </summary>
    public const int MossHog = 3001, Puddling = 3002, LanternBeetle = 3003, Cloudram = 3004, Thornfox = 3005, Cobblesnail = 3006,
        Sootling = 3007, PaperCrane = 3008, OldGrumblestump = 3009;

    /// <summary>
    /// Each drop has a chance of its own and they need not add up to 1000: the Lantern Beetle's
    /// make 1122, with its glow certain at 1000, the lemonade at 10 percent and the card at 2.2.
    /// The values follow no formula by level. Attack lies between 7 and 14 for six creatures, but
    /// at 80 to 190 for Cobblesnail, Paper Crane and Old Grumblestump, which also have 800 Hp or
    /// more. JobExperience stays between 60 and 68 percent of Experience throughout.
    /// </summary>
    public static IReadOnlyList<Creature> All { get; } =
    [
        new(MossHog, "Moss Hog", "creature_mosshog",
            Level: 1, Hp: 70, Attack: 7, Defence: 1, Experience: 16, JobExperience: 10)
            { Drops = [(MossTuft, 850, 1), (AppleSlice, 120, 1), (MossHogCard, 25, 1)] },
        new(Puddling, "Puddling", "creature_puddling",
            Level: 3, Hp: 115, Attack: 11, Defence: 2, Experience: 26, JobExperience: 17)
            { Speed = 2, Drops = [(PuddleDrop, 550, 2), (LampOilLemonade, 90, 1), (PuddlingCard, 25, 1)] },
        new(LanternBeetle, "Lantern Beetle", "creature_lanternbeetle",
            Level: 5, Hp: 135, Attack: 10, Defence: 3, Experience: 40, JobExperience: 27)
        {
            Speed = 2.8f, Magic = true, Drops = [(LanternGlow, 1000, 1), (LampOilLemonade, 100, 1), (LanternBeetleCard, 22, 1)],
        },
        new(Cloudram, "Cloudram", "creature_cloudram",
            Level: 7, Hp: 220, Attack: 14, Defence: 5, Experience: 58, JobExperience: 38)
            { Scale = 0.9f, Drops = [(CloudWool, 850, 1), (HoneycloverTea, 90, 1), (CloudramCard, 22, 1)] },
        new(Thornfox, "Thornfox", "creature_thornfox",
            Level: 9, Hp: 180, Attack: 12, Defence: 5, Experience: 78, JobExperience: 52)
            { Speed = 3.3f, Drops = [(ThornWhisker, 550, 2), (HoneycloverTea, 110, 1), (ThornfoxCard, 18, 1)] },
        new(Cobblesnail, "Cobblesnail", "creature_cobblesnail",
            Level: 11, Hp: 800, Attack: 100, Defence: 11, Experience: 180, JobExperience: 120)
            { Speed = 1.3f, Heavy = true, Drops = [(CobbleChip, 850, 2), (HarbourStone, 120, 1), (CobblesnailCard, 18, 1)] },
        new(Sootling, "Sootling", "creature_sootling",
            Level: 6, Hp: 120, Attack: 8, Defence: 3, Experience: 48, JobExperience: 32)
            { Speed = 3, Fierce = true, Drops = [(SootButton, 500, 1), (LampWick, 700, 1), (SootlingCard, 20, 1)] },
        new(PaperCrane, "Paper Crane", "creature_papercrane",
            Level: 12, Hp: 1050, Attack: 80, Defence: 7, Experience: 340, JobExperience: 230)
            { Speed = 3.2f, Magic = true, Drops = [(PaperFeather, 800, 1), (PostcardHome, 100, 1), (PaperCraneCard, 14, 1)] },
        new(OldGrumblestump, "Old Grumblestump", "creature_grumblestump",
            Level: 15, Hp: 8200, Attack: 190, Defence: 11, Experience: 1500, JobExperience: 900)
        {
            Speed = 1.8f, Scale = 1.1f, Reach = 7, Fierce = true, Heavy = true, RespawnSeconds = 45,
            Drops = [(GrumblingSplinter, 1000, 3), (GrumblestumpCrown, 60, 1), (SnowGlobe, 150, 1), (GullFeather, 120, 1),
                (OldGrumblestumpCard, 400, 1)],
        },
    ];
}
