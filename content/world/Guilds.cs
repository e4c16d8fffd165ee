/*
 * Holds the harbour's ready-made guilds and the pictures for guild emblems. Each Guild names its
 * emblem by two numbers, a ground and a sign, and Pictures turns either number into a picture's
 * name. Nothing here changes at run time.
 */
namespace OrrinKRAE.Content;

/// <summary>The guilds that the harbour has without any player's help.</summary>
public static class Guilds
{
    /// <param name="Ground">The emblem's two pictures.</param>
    /// <param name="Open">Whoever comes is in; else somebody thinks about it first.</param>
    public sealed record Guild(string Name, int Level, int Ground, int Sign, int Stars, bool Open, int LevelNeeded, int Room,
        int Activity, string Announce, string Notice, string[] Members)
    {
        /// <summary>People of the harbour who belong to it.</summary>
        public int[] Neighbours { get; init; } = [];
    }

    /// <summary>
    /// Signs and grounds share the one Pictures dictionary, so their numbers must not overlap; a
    /// number used twice would silently replace the earlier picture. They are plain ints, so a
    /// Ground and a Sign that change places in a row still compile.
    /// </summary>
    private const int Wave = 1, Lamp = 2, Ram = 3, Leaf = 4, Blue = 11, Gold = 12, Violet = 13, Green = 14;

    /// <summary>Pictures for emblems: signs and grounds.</summary>
    public static IReadOnlyDictionary<int, string> Pictures { get; } = new Dictionary<int, string>
    {
        [Wave] = "guild_wave", [Lamp] = "guild_lamp", [Ram] = "guild_ram", [Leaf] = "guild_leaf",
        [Blue] = "guild_ground_blue", [Gold] = "guild_ground_gold", [Violet] = "guild_ground_violet",
        [Green] = "guild_ground_green",
    };

    /// <summary>
    /// After the name come level, ground, sign, stars, open, level needed, room and activity. Some
    /// texts repeat the numbers beside them: Moss asks for level 20 in its LevelNeeded and again in
    /// its Announce, and Rams speaks of nine, which is both its Room and its count of Members.
    /// Change such a number together with its sentence.
    /// </summary>
    public static IReadOnlyList<Guild> All { get; } =
    [
        new("Wicks", 4, Gold, Lamp, 3, true, 1, 30, 61000,
            "We carry lamps into dark places, and cake into bright ones. Everybody is welcome.",
            "Lamp oil is in the blue tin. The yellow tin is honey. Please read the tins.",
            ["Imke Wickham", "Tarn", "Old Pell", "Suse", "Bo Lantern", "Fitz", "Mirabel", "Jory"])
                { Neighbours = [Content.Neighbours.IvyLantern, Content.Neighbours.MerleTwill] },
        new("Tide", 7, Blue, Wave, 4, false, 1, 40, 98000,
            "We are calm, punctual and slightly damp. Tell us who you are, and we will think about it over tea.",
            "High water at nine. Bring boots. Bring somebody else's boots as well.",
            ["Captain Ostra", "Mads", "Hilke", "Wren", "Pip Anchor", "Dorle", "Silas", "Kelp", "Undine", "Ruben", "Marten",
                "Nock"]) { Neighbours = [Content.Neighbours.OddHalfpenny] },
        new("Rams", 5, Violet, Ram, 2, true, 1, 9, 30000, "There are nine clouds, and nine of us. It isn't personal.",
            "Do not feed the rams after sunset. They float.",
            ["Bell the Younger", "Ansgar", "Lotte Wool", "Humm", "Feder", "Cirrus", "Nele", "Bruno", "Wolka"]),
        new("Moss", 9, Green, Leaf, 5, false, 20, 25, 8000, "Come back when you have a little moss on you. Level 20 will do.",
            "The meeting about moving the meeting has been moved.",
            ["Elder Thistle", "Fern", "Bark", "Lichen", "Agaric", "Sorrel's Cousin"]),
    ];
}
