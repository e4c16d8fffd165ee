namespace OrrinKRAE.Content;

/// <summary>Somebody to talk to, or a thing to use.</summary>
/// <param name="Model">Its model's name, or the body of a person.</param>
public sealed record Person(int Id, string Name, string Model)
{
    /// <summary>A person's hair (style 1 or 2, colour) and hat and glasses.</summary>
    public (int Style, uint Color)? Hair { get; init; }
    public People.Clothes? Clothes { get; init; }
    public bool Woman { get; init; }
    public string Hat { get; init; } = "";
    public string Face { get; init; } = "";
    public string Right { get; init; } = "";
    public int[] Interactions { get; init; } = [];
    public float Scale { get; init; } = 1;
    public bool Gathered { get; init; }
}

/// <summary>A creature, and what the world knows of it.</summary>
public sealed record Creature(int Id, string Name, string Model, int Level, int Hp, int Attack, int Defence, int Experience, int JobExperience)
{
    public float Scale { get; init; } = 1;
    public float Speed { get; init; } = 2.2f;
    public float Reach { get; init; } = 1.6f;
    public bool Fierce { get; init; }

    /// <summary>Never interrupted by a hit.</summary>
    public bool Heavy { get; init; }
    public int RespawnSeconds { get; init; } = 12;

    /// <summary>Item, chance in a thousand, most at once.</summary>
    public (int Item, int Chance, int Most)[] Drops { get; init; } = [];
}

public static class Folk
{
    public static IReadOnlyList<Person> People { get; } =
    [
        new(2001, "Captain Brindle", "") { Clothes = new(0x2F4A86, 0xE9B44C, 0xEFE6D8, 0x4A3A46) { Skirt = 0.2f }, Hair = (2, 0xB9B4C4), Hat = "hat_captain", Interactions = [101] },
        new(2002, "Marla Quill", "") { Clothes = new(0x9C4F7C, 0xF4D9A8, 0x6B5B73, 0x7A4E35) { Skirt = 0.22f }, Woman = true, Hair = (1, 0x8A5A3B), Face = "face_glasses", Interactions = [102, 110] },
        new(2003, "Tobb Anvil", "") { Clothes = new(0x7D5A44, 0xC9453F, 0x4B4456, 0x4A3A33) { Apron = true, LongSleeves = false }, Hair = (1, 0x3F3340), Interactions = [103, 111] },
        new(2004, "Granny Fennel", "") { Clothes = new(0x5E9E6E, 0xF4EAD6, 0x8F7BA8, 0x7A4E35) { Skirt = 0.26f, Scarf = true, Apron = true }, Woman = true, Hair = (2, 0xE6E2EC), Interactions = [104, 112] },
        new(2005, "Master Odo", "") { Clothes = new(0x6B5AA8, 0xF2C75C, 0x4B4456, 0x4A3A46) { Skirt = 0.28f, Cape = true }, Hair = (2, 0xF4F1F8), Face = "face_glasses", Interactions = [105, 113] },
        new(2006, "Pim", "") { Clothes = new(0xE8574F, 0xFFF3D9, 0x4F86C6, 0x7A4E35) { LongSleeves = false }, Hair = (1, 0xE7C46A), Scale = 0.74f, Interactions = [106] },
        new(2007, "Wick", "") { Clothes = new(0x3F4A66, 0xFFD257, 0x39415A, 0x3A2A38) { Scarf = true, Cape = true }, Hair = (1, 0x5B4636), Right = "weapon_lampstaff", Interactions = [107] },
        new(2008, "Ranger Sorrel", "") { Clothes = new(0x557A3F, 0xC98B4A, 0x6B5B45, 0x5B4030) { Skirt = 0.16f, Cape = true }, Woman = true, Hair = (2, 0xC9653F), Interactions = [108] },
        new(2009, "Juno", "") { Clothes = new(0xD98B3A, 0x4F86C6, 0xF0E3D0, 0x5B4636) { Scarf = true }, Woman = true, Hair = (1, 0x4B3A52), Hat = "hat_straw", Interactions = [9] },
        new(2010, "Dusty", "") { Clothes = new(0x6E6478, 0xB8AEC4, 0x554C60, 0x3A2A38) { Apron = true }, Hair = (2, 0x8C8494), Interactions = [109] },
        new(2011, "Keeper Holm", "") { Clothes = new(0x3F7A86, 0xF2C75C, 0x39415A, 0x4A3A46) { Plates = true }, Hair = (1, 0x6A4A34), Interactions = [114] },
        new(2012, "Bell the Shepherd", "") { Clothes = new(0xE9DCC4, 0x8FBB5A, 0x7A5B45, 0x5B4030) { Skirt = 0.2f }, Woman = true, Hair = (1, 0xD9A85A), Hat = "hat_straw", Interactions = [115] },
        new(2013, "The Stranger", "") { Clothes = new(0x8A3F4F, 0xE9B44C, 0x4B4456, 0x3A2A38) { Skirt = 0.18f, Scarf = true }, Hair = (2, 0x3F3340) },
        new(4001, "To Clover Meadow", "portal_gate"), new(4002, "To Pebble Harbour", "portal_gate"), new(4003, "To Whisper Wood", "portal_gate"),
        new(4004, "Down to the Cellar", "portal_gate"), new(4005, "To Clover Meadow", "portal_gate"), new(4006, "Up to the Harbour", "portal_gate"),
        new(5001, "Honeyclover", "gather_honeyclover") { Gathered = true, Interactions = [120] },
        new(5002, "Whispercap", "gather_whispercap") { Gathered = true, Interactions = [121] },
    ];

    /// <summary>What gathering points give.</summary>
    public static IReadOnlyDictionary<int, int> Gathers { get; } = new Dictionary<int, int> { [5001] = 210, [5002] = 211 };

    public static IReadOnlyList<Creature> Creatures { get; } =
    [
        new(3001, "Moss Hog", "creature_mosshog", 1, 70, 7, 1, 16, 10) { Drops = [(201, 550, 2), (301, 120, 1), (601, 25, 1)] },
        new(3002, "Puddling", "creature_puddling", 3, 115, 11, 2, 26, 17) { Speed = 2, Drops = [(202, 550, 2), (303, 90, 1), (602, 25, 1)] },
        new(3003, "Lantern Beetle", "creature_lanternbeetle", 5, 170, 16, 3, 40, 27) { Speed = 2.8f, Drops = [(203, 500, 1), (303, 100, 1), (603, 22, 1)] },
        new(3004, "Cloudram", "creature_cloudram", 7, 260, 22, 6, 58, 38) { Scale = 0.9f, Drops = [(204, 550, 2), (302, 90, 1), (604, 22, 1)] },
        new(3005, "Thornfox", "creature_thornfox", 9, 240, 20, 7, 78, 52) { Speed = 3.3f, Fierce = true, Drops = [(205, 550, 2), (302, 110, 1), (606, 18, 1)] },
        new(3006, "Cobblesnail", "creature_cobblesnail", 11, 520, 34, 16, 104, 70) { Speed = 1.3f, Heavy = true, Drops = [(206, 600, 3), (212, 120, 1), (607, 18, 1)] },
        new(3007, "Sootling", "creature_sootling", 6, 150, 13, 3, 48, 32) { Speed = 3, Fierce = true, Drops = [(207, 500, 1), (214, 350, 1), (605, 20, 1)] },
        new(3008, "Paper Crane", "creature_papercrane", 13, 480, 44, 8, 130, 88) { Speed = 3.2f, Drops = [(208, 500, 1), (306, 100, 1), (608, 14, 1)] },
        new(3009, "Old Grumblestump", "creature_grumblestump", 15, 4200, 58, 18, 1500, 900) { Scale = 1.1f, Speed = 1.8f, Reach = 3, Fierce = true, Heavy = true, RespawnSeconds = 90, Drops = [(209, 1000, 3), (482, 60, 1), (503, 150, 1), (451, 120, 1), (609, 80, 1)] },
    ];

    public sealed record Offer(int Id, string Button, int Priority, string[][] Actions, bool Server = false);

    /// <summary>What people do when one walks up to them.</summary>
    public static IReadOnlyList<Offer> Offers { get; } =
    [
        new(9, "Fly with the balloon", 1, [["39", "1"]]),
        new(101, "", 1, [["53", "2001"]]), new(102, "", 1, [["53", "2002"]]), new(103, "", 1, [["53", "2003"]]), new(104, "", 1, [["53", "2004"]]), new(105, "", 1, [["53", "2005"]]),
        new(106, "", 1, [["53", "2006"]]), new(107, "", 1, [["53", "2007"]]), new(108, "", 1, [["53", "2008"]]), new(109, "", 1, [["53", "2010"]]), new(114, "", 1, [["53", "2011"]]), new(115, "", 1, [["53", "2012"]]),
        new(110, "Send a letter", 2, [["25", "0", "0", "UI_Sys_FriendAndMailPanel"]]),
        new(111, "See the weapons", 2, [["25", "0", "0", "UI_Sys_ShopNpcPanel", "1", "11"]]),
        new(112, "See the remedies", 2, [["25", "0", "0", "UI_Sys_ShopNpcPanel", "2", "21"]]),
        new(113, "Choose a job", 2, [["25", "0", "0", "UI_Sys_ChangeJobPanel"]]),
        new(120, "Pick it", 1, [["60", "210"]], true), new(121, "Pick it", 1, [["60", "211"]], true),
    ];

    /// <summary>A line of a talk; an option carries actions.</summary>
    public sealed record Line(string Text, int Speaker = 0, string[][]? Actions = null);

    public static Line Say(int speaker, string text) => new(text, speaker);

    public static Line Ask(string text, params string[][] actions) => new(text, 0, actions);

    private static readonly string[] End = ["8"];

    /// <summary>What people say when nothing special is the matter.</summary>
    public static IReadOnlyDictionary<int, Line[]> Talks { get; } = new Dictionary<int, Line[]>
    {
        [2001] = [Say(2001, "Welcome ashore! The harbour is small, but the horizon is the usual size."), Ask("What should I do here?", ["7", "2101"]), Ask("Good wind, Captain.", End)],
        [2101] = [Say(2001, "Meet people. Help where you can. Hit what bites. If you get lost, follow the gold line on your list."), Ask("Thank you.", End)],
        [2002] = [Say(2002, "Letters, parcels, the odd postcard. If somebody thinks of you, it comes through here."), Ask("I'll look into my letters later.", End)],
        [2003] = [Say(2003, "If it's sharp, I made it. If it's blunt, you did that."), Ask("Show me your weapons.", ["25", "0", "0", "UI_Sys_ShopNpcPanel", "1", "11"]), Ask("Another time.", End)],
        [2004] = [Say(2004, "Sit down, dear. Or stand, but stand like somebody who is about to sit down."), Ask("What do you have for bruises?", ["25", "0", "0", "UI_Sys_ShopNpcPanel", "2", "21"]), Ask("I'm fine, Granny.", End)],
        [2005] = [Say(2005, "Everybody becomes something. The trick is to notice when."), Ask("I am ready to choose.", ["25", "0", "0", "UI_Sys_ChangeJobPanel"]), Ask("I'm still thinking.", End)],
        [2006] = [Say(2006, "I saw a hog with a garden on its back. A whole garden! Nobody believes me."), Ask("I believe you.", End)],
        [2007] = [Say(2007, "The wood whispers. Mostly it whispers 'Wick, you forgot your scarf'."), Ask("Keep warm.", End)],
        [2008] = [Say(2008, "Walk softly. Everything here has just sat down."), Ask("I will.", End)],
        [2010] = [Say(2010, "It's not dirty down here. It's seasoned."), Ask("If you say so.", End)],
        [2011] = [Say(2011, "A guild is a group of people who share a biscuit tin. The rest is paperwork."), Ask("I'll think about it.", End)],
        [2012] = [Say(2012, "My rams float off when it's sunny. I tie the small ones to a stone."), Ask("Good luck with the weather.", End)],
    };

    public sealed record Ware(int Item, int Price, int Limit = 0);

    /// <summary>A shop's shelves.</summary>
    public static IReadOnlyList<(int Id, string Name, int Npc, (int Class, string Name, Ware[] Wares)[] Tabs)> Shops { get; } =
    [
        (1, "Anvil's Corner", 2003, [
            (11, "Weapons", [new(401, 30), new(411, 30), new(421, 40), new(402, 320), new(422, 760), new(412, 900), new(403, 2400)]),
            (12, "Clothes", [new(431, 60), new(441, 80), new(461, 55), new(481, 120), new(471, 260), new(432, 420), new(442, 640)])]),
        (2, "Fennel's Kitchen", 2004, [
            (21, "Remedies", [new(301, 8), new(303, 14), new(302, 26), new(304, 40), new(305, 55)]),
            (22, "Odds and ends", [new(306, 30), new(307, 90, 3), new(501, 12), new(502, 25), new(504, 66), new(505, 44)])]),
    ];
}
