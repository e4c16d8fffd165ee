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

    /// <summary>Pictures for emblems: grounds and signs.</summary>
    public static IReadOnlyDictionary<int, string> Pictures { get; } = new Dictionary<int, string>
    {
        [1] = "guild_wave", [2] = "guild_lamp", [3] = "guild_ram", [4] = "guild_leaf",
        [11] = "guild_ground_blue", [12] = "guild_ground_gold", [13] = "guild_ground_violet", [14] = "guild_ground_green",
    };

    public static IReadOnlyList<Guild> All { get; } =
    [
        new("Wicks", 4, 12, 2, 3, true, 1, 30, 61000,
            "We carry lamps into dark places, and cake into bright ones. Everybody is welcome.",
            "Lamp oil is in the blue tin. The yellow tin is honey. Please read the tins.",
            ["Imke Wickham", "Tarn", "Old Pell", "Suse", "Bo Lantern", "Fitz", "Mirabel", "Jory"]),
        new("Tide", 7, 11, 1, 4, false, 1, 40, 98000,
            "We are calm, punctual and slightly damp. Tell us who you are, and we will think about it over tea.",
            "High water at nine. Bring boots. Bring somebody else's boots as well.",
            ["Captain Ostra", "Mads", "Hilke", "Wren", "Pip Anchor", "Dorle", "Silas", "Kelp", "Undine", "Ruben", "Marten",
                "Nock"]) { Neighbours = [905] },
        new("Rams", 5, 13, 3, 2, true, 1, 9, 30000, "There are nine clouds, and nine of us. It isn't personal.",
            "Do not feed the rams after sunset. They float.",
            ["Bell the Younger", "Ansgar", "Lotte Wool", "Humm", "Feder", "Cirrus", "Nele", "Bruno", "Wolka"]),
        new("Moss", 9, 14, 4, 5, false, 20, 25, 8000, "Come back when you have a little moss on you. Level 20 will do.",
            "The meeting about moving the meeting has been moved.",
            ["Elder Thistle", "Fern", "Bark", "Lichen", "Agaric", "Sorrel's Cousin"]),
    ];
}
