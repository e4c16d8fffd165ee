/*
 * Lists whom and what players meet: people and things as Person rows, creatures as Creature rows,
 * and what gathering points give. The rows are fixed data, built once, and refer to each other and
 * to other tables by bare numbers, so an id changed here has to be changed wherever it is
 * repeated. Things is worked out from both lists whenever it is read: it takes the people without
 * clothes and leaves out those whose model belongs to a creature.
 */
namespace OrrinKRAE.Content;

/// <summary>Somebody to talk to, or a thing to use.</summary>
/// <param name="Model">Its model's name, or the body of a person.</param>
public sealed record Person(int Id, string Name, string Model)
{
    /// <summary>A person's hair (style 1 or 2, colour) and hat and glasses.</summary>
    public (int Style, uint Color)? Hair { get; init; }
    /// <summary>
    /// Null for whatever isn't a dressed person, and Things relies on that. The type can be named
    /// like this here, but inside Folk the plain name People means the list.
    /// </summary>
    public People.Clothes? Clothes { get; init; }
    public bool Woman { get; init; }
    /// <summary>
    /// A model's name; empty for those who wear none.
    /// </summary>
    public string Hat { get; init; } = "";
    /// <summary>
    /// Like Hat, a model's name or empty, as with the glasses of Marla Quill and Master Odo.
    /// </summary>
    public string Face { get; init; } = "";
    /// <summary>
    /// A model from the weapons: Wick holds weapon_lampstaff, which is also the Model of the Lamp
    /// Pole in Items.
    /// </summary>
    public string Right { get; init; } = "";
    /// <summary>
    /// Ids of what can be done here, in a list that may be empty: the Stranger and the gates have
    /// none.
    /// </summary>
    public int[] Interactions { get; init; } = [];
    /// <summary>
    /// Relative to the model's own size, 1: Pim is 0.74, and the Old Grumblestump one can talk to
    /// is 0.55, half the 1.1 of the one in Creatures.
    /// </summary>
    public float Scale { get; init; } = 1;
    /// <summary>
    /// Set for 5001 and 5002, the same ids that are the keys of Gathers. A new gathering point
    /// needs both.
    /// </summary>
    public bool Gathered { get; init; }
}

/// <summary>A creature, and what the world knows of it.</summary>
public sealed record Creature(int Id, string Name, string Model, int Level, int Hp, int Attack, int Defence, int Experience,
    int JobExperience)
{
    public float Scale { get; init; } = 1;
    /// <summary>
    /// A middling pace. Rows that leave it out, such as Moss Hog and Cloudram, get 2.2; the others
    /// run from 1.3 for Cobblesnail to 3.3 for Thornfox.
    /// </summary>
    public float Speed { get; init; } = 2.2f;
    /// <summary>
    /// Old Grumblestump is the one row that changes it, to 3.
    /// </summary>
    public float Reach { get; init; } = 1.6f;
    public bool Fierce { get; init; }

    /// <summary>It fights with spells: coats don't help, resistance does.</summary>
    public bool Magic { get; init; }

    /// <summary>Never interrupted by a hit.</summary>
    public bool Heavy { get; init; }
    /// <summary>
    /// Old Grumblestump waits 90 seconds; the other rows keep these 12.
    /// </summary>
    public int RespawnSeconds { get; init; } = 12;

    /// <summary>Item, chance in a thousand, most at once.</summary>
    public (int Item, int Chance, int Most)[] Drops { get; init; } = [];
}

public static class Folk
{
    /// <summary>
    /// In the rows written out here, 2001 to 2017 are people, 4001 to 4006 gates and 5001 to 5003
    /// things that stand about. Places put them on the map by id: Harbour repeats 4001 and 4004,
    /// with their names, among its portals. Old Grumblestump, 2017, has no clothes but shares his
    /// model with creature 3009, and that keeps him out of Things. Static initializers run from top
    /// to bottom, so Creatures is still null while this list is built; a row here must not read it.
    /// </summary>
    public static IReadOnlyList<Person> People { get; } =
    [
        new(2001, "Captain Brindle", "") { Clothes = new(0x2F4A86, 0xE9B44C, 0xEFE6D8, 0x4A3A46) { Skirt = 0.2f },
            Hair = (2, 0xB9B4C4), Hat = "hat_captain", Interactions = [101, 134] },
        new(2002, "Marla Quill", "") { Clothes = new(0x9C4F7C, 0xF4D9A8, 0x6B5B73, 0x7A4E35) { Skirt = 0.22f }, Woman = true,
            Hair = (1, 0x8A5A3B), Face = "face_glasses", Interactions = [102] },
        new(2003, "Tobb Anvil", "") { Clothes = new(0x7D5A44, 0xC9453F, 0x4B4456, 0x4A3A33) { Apron = true, LongSleeves = false },
            Hair = (1, 0x3F3340), Interactions = [103] },
        new(2004, "Granny Fennel",
            "") { Clothes = new(0x5E9E6E, 0xF4EAD6, 0x8F7BA8, 0x7A4E35) { Skirt = 0.26f, Scarf = true, Apron = true },
                Woman = true, Hair = (2, 0xE6E2EC), Interactions = [104] },
        new(2005, "Master Odo", "") { Clothes = new(0x6B5AA8, 0xF2C75C, 0x4B4456, 0x4A3A46) { Skirt = 0.28f, Cape = true },
            Hair = (2, 0xF4F1F8), Face = "face_glasses", Interactions = [105] },
        new(2006, "Pim", "") { Clothes = new(0xE8574F, 0xFFF3D9, 0x4F86C6, 0x7A4E35) { LongSleeves = false },
            Hair = (1, 0xE7C46A), Scale = 0.74f, Interactions = [106, 131] },
        new(2007, "Wick", "") { Clothes = new(0x3F4A66, 0xFFD257, 0x39415A, 0x3A2A38) { Scarf = true, Cape = true },
            Hair = (1, 0x5B4636), Right = "weapon_lampstaff", Interactions = [107] },
        new(2008, "Ranger Sorrel", "") { Clothes = new(0x557A3F, 0xC98B4A, 0x6B5B45, 0x5B4030) { Skirt = 0.16f, Cape = true },
            Woman = true, Hair = (2, 0xC9653F), Interactions = [108] },
        new(2009, "Vezoz Juno", "") { Clothes = new(0xD98B3A, 0x4F86C6, 0xF0E3D0, 0x5B4636) { Scarf = true }, Woman = true,
            Hair = (1, 0x4B3A52), Hat = "hat_straw", Interactions = [9, 135] },
        new(2010, "Dusty", "") { Clothes = new(0x6E6478, 0xB8AEC4, 0x554C60, 0x3A2A38) { Apron = true }, Hair = (2, 0x8C8494),
            Interactions = [109, 132] },
        new(2011, "Keeper Holm", "") { Clothes = new(0x3F7A86, 0xF2C75C, 0x39415A, 0x4A3A46) { Plates = true },
            Hair = (1, 0x6A4A34), Interactions = [114] },
        new(2012, "Bell the Shepherd", "") { Clothes = new(0xE9DCC4, 0x8FBB5A, 0x7A5B45, 0x5B4030) { Skirt = 0.2f }, Woman = true,
            Hair = (1, 0xD9A85A), Hat = "hat_straw", Interactions = [115, 133] },
        new(2013, "The Stranger", "") { Clothes = new(0x8A3F4F, 0xE9B44C, 0x4B4456, 0x3A2A38) { Skirt = 0.18f, Scarf = true },
            Hair = (2, 0x3F3340) },
        new(2014, "Lotte", "") { Clothes = new(0xD9534F, 0xFFD257, 0x6B5AA8, 0x7A4E35) { Skirt = 0.24f, Apron = true },
            Woman = true, Hair = (2, 0x8A3F4F), Interactions = [116] },
        new(2015, "Finn Fiddle", "") { Clothes = new(0x2F7F86, 0xF4D9A8, 0x4B4456, 0x5B4030) { Scarf = true },
            Hair = (1, 0xC9653F), Hat = "hat_straw", Interactions = [117] },
        new(2016, "Tansy", "") { Clothes = new(0xF2A33C, 0x5AA9FA, 0x7A5B8A, 0x7A4E35) { Skirt = 0.22f, Scarf = true },
            Woman = true, Hair = (1, 0x3F3340), Interactions = [118] },
        new(2017, "Old Grumblestump", "creature_grumblestump") { Scale = 0.55f },
        new(4001, "To Clover Meadow", "portal_gate"), new(4002, "To Pebble Harbour", "portal_gate"),
        new(4003, "To Whisper Wood", "portal_gate"),
        new(4004, "Down to the Cellar", "portal_gate"), new(4005, "To Clover Meadow", "portal_gate"),
        new(4006, "Up to the Harbour", "portal_gate"),
        new(5001, "Honeyclover", "gather_honeyclover") { Gathered = true, Interactions = [120] },
        new(5002, "Whispercap", "gather_whispercap") { Gathered = true, Interactions = [121] },
        new(5003, "The First Letterbox", "gather_letterbox") { Interactions = [122] },
        .. LanternSong.People, .. SingingStones.People, .. Saplings.People,
    ];

    /// <summary>Who is neither dressed nor a creature: letterboxes, saplings, gates.</summary>
    public static IEnumerable<Person> Things => People.Where(person => person.Clothes is null
        && Creatures.All(creature => creature.Model != person.Model));

    /// <summary>What gathering points give.</summary>
    public static IReadOnlyDictionary<int, int> Gathers { get; } = new Dictionary<int, int> { [5001] = 210, [5002] = 211 };

    /// <summary>
    /// The numbers after the model are level, hit points, attack, defence, experience and job
    /// experience, all plain ints, so two that are swapped still compile: Moss Hog has level 1, 70
    /// hit points, attack 7, defence 1, and gives 16 and 10. Drops name items by number, 201 being
    /// Moss Tuft in Items. A chance of 1000 is certain and 25 is one in forty. Lantern Beetle's
    /// chances add up to 1000 + 100 + 22, so they can't be shares of a single draw.
    /// </summary>
    public static IReadOnlyList<Creature> Creatures { get; } =
    [
        new(3001, "Moss Hog", "creature_mosshog", 1, 70, 7, 1, 16, 10) { Drops = [(201, 850, 1), (301, 120, 1), (601, 25, 1)] },
        new(3002, "Puddling", "creature_puddling", 3, 115, 11, 2, 26, 17) { Speed = 2,
            Drops = [(202, 550, 2), (303, 90, 1), (602, 25, 1)] },
        new(3003, "Lantern Beetle", "creature_lanternbeetle", 5, 135, 10, 3, 40, 27) { Speed = 2.8f, Magic = true,
            Drops = [(203, 1000, 1), (303, 100, 1), (603, 22, 1)] },
        new(3004, "Cloudram", "creature_cloudram", 7, 220, 14, 5, 58, 38) { Scale = 0.9f,
            Drops = [(204, 850, 1), (302, 90, 1), (604, 22, 1)] },
        new(3005, "Thornfox", "creature_thornfox", 9, 180, 12, 5, 78, 52) { Speed = 3.3f,
            Drops = [(205, 550, 2), (302, 110, 1), (606, 18, 1)] },
        new(3006, "Cobblesnail", "creature_cobblesnail", 11, 800, 100, 11, 180, 120) { Speed = 1.3f, Heavy = true,
            Drops = [(206, 850, 2), (212, 120, 1), (607, 18, 1)] },
        new(3007, "Sootling", "creature_sootling", 6, 120, 8, 3, 48, 32) { Speed = 3, Fierce = true,
            Drops = [(207, 500, 1), (214, 700, 1), (605, 20, 1)] },
        new(3008, "Paper Crane", "creature_papercrane", 12, 1050, 80, 7, 230, 155) { Speed = 3.2f, Magic = true,
            Drops = [(208, 800, 1), (306, 100, 1), (608, 14, 1)] },
        new(3009, "Old Grumblestump", "creature_grumblestump", 15, 4800, 190, 11, 1500, 900) { Scale = 1.1f, Speed = 1.8f,
            Reach = 3, Fierce = true, Heavy = true, RespawnSeconds = 90,
            Drops = [(209, 1000, 3), (482, 60, 1), (503, 150, 1), (451, 120, 1), (609, 80, 1)] },
    ];
}
