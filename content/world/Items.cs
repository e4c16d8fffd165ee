namespace OrrinKRAE.Content;

/// <summary>One kind of thing that a bag can hold.</summary>
/// <param name="Icon">A symbol and its colour; the picture is drawn from this name.</param>
/// <param name="Desc">What people say about it. What it does is told from its numbers; see <see cref="Facts"/>.</param>
public sealed record Item(int Id, string Name, string Icon, string Desc)
{
    public int Type { get; init; } = Items.Material;
    public int SubType { get; init; }
    public int Quality { get; init; } = 1;
    public int Stack { get; init; } = 99;
    public int Price { get; init; }

    /// <summary>The lowest level that may use or wear it.</summary>
    public int Level { get; init; }

    /// <summary>
    /// Where it is worn: 1 one hand, 2 both hands, 3 the other hand, 4 body, 5 back, 6 feet, 7 small things, 8 tools.
    /// </summary>
    public int Part { get; init; }

    /// <summary>What it is worth when worn: attributes by their ids.</summary>
    public (int Attr, int Value)[] Worn { get; init; } = [];

    /// <summary>What happens when it is used.</summary>
    public int HealHp { get; init; }
    public int HealSp { get; init; }
    public int Buff { get; init; }
    public long ToScene { get; init; }
    public (int Item, int Count)[] Holds { get; init; } = [];

    /// <summary>A mount that it lends, and for how long.</summary>
    public int Mount { get; init; }
    public int MountHours { get; init; }

    /// <summary>The models in the left and the right hand.</summary>
    public (string Left, string Right) Models { get; init; } = ("", "");

    /// <summary>What one sees of it on whoever wears it: one of the looks, or 0.</summary>
    public int Look { get; init; }

    /// <summary>Where players trade it: 1 on the exchange, 2 only at auctions, 0 nowhere.</summary>
    public int Trade { get; init; }

    /// <summary>It makes the weapon in one's hand better.</summary>
    public bool Refines { get; init; }

    public bool Usable => HealHp + HealSp + Buff + ToScene + Mount > 0 || Holds.Length > 0 || Refines;
}

/// <summary>Everything that can be owned.</summary>
public static class Items
{
    /// <summary>Types of things. The exchange lists 2, 4, 5, 7 and 9.</summary>
    public const int Money = 1, Remedy = 2, Curio = 3, Card = 4, Equipment = 5, Totem = 7, Toy = 8, Material = 9;
    private const int Sword = 1, Staff = 2, Shield = 3, Hat = 4, Coat = 5, Cape = 6, Boots = 7, Charm = 8, Glasses = 9, Tool = 10;

    public static IReadOnlyList<Item> All { get; } =
        [.. Purse(), .. Finds(), .. Remedies(), .. Weapons(), .. Clothes(), .. Toys(), .. Collection.All, .. Raffle.Things];

    private static IEnumerable<Item> Purse() =>
    [
        new(1, "Zeze", "coin_gold", "Round, warm, and accepted everywhere. Nobody remembers who Zeze was.") { Type = Money,
            Stack = 999999999 },
        new(2, "Zeze", "coin_white", "Silver, cool, and struck for the exchange and the auctions. Sell there to earn some.") {
            Type = Money, Stack = 999999999 },
        new(3, "Sun Penny", "coin_orange", $"Still warm from the mint. Lotte takes {Raffle.Price} of them for a raffle ticket.") {
            Type = Money, Stack = 999999999, Quality = 4 },
        new(100, "Experience", "star_gold", "What is left of an adventure when the bruises are gone.") { Type = Money,
            Stack = 999999999 },
        new(101, "Job Experience", "star_blue", "Practice. There is no other word for it.") { Type = Money, Stack = 999999999 },
        new(104, "Guild Funds", "coin_violet", "What a guild has in its biscuit tin.") { Type = Money, Stack = 999999999,
            Quality = 2 },
        new(107, "Contribution", "hand_green", "Everybody in the guild knows what you did. Thank you.") { Type = Money,
            Stack = 999999999, Quality = 2 },
        new(126, "Guild Supplies", "crate_brown", "Planks, nails and one mysterious spring.") { Type = Money, Stack = 999999999,
            Quality = 2 },
        new(129, "Auction Goods", "hammer_violet", "Going once.") { Type = Money, Stack = 999999999, Quality = 3 },
        new(1250714, "Founder's Seal", "flag_red", "Proof that at least one person thinks a guild is a good idea.") { Type =
            Curio, Quality = 4, Price = 500 },
    ];

    private static IEnumerable<Item> Finds() =>
    [
        new(201, "Moss Tuft", "leaf_green", "Soft, green, and slightly ticklish.") { Price = 4, Trade = 1 },
        new(202, "Puddle Drop", "drop_blue", "It wobbles when you think of rain.") { Price = 5, Trade = 1 },
        new(203, "Lantern Glow", "lamp_gold", "Keeps shining for a while. Don't shake it.") { Price = 8, Quality = 2, Trade = 1 },
        new(204, "Cloud Wool", "cloud_white", "Lighter than it has any right to be.") { Price = 10, Quality = 2, Trade = 1 },
        new(205, "Thorn Whisker", "thorn_orange", "Handle with gloves, or with an apology.") { Price = 12, Trade = 1 },
        new(206, "Cobble Chip", "stone_violet", "A snail paved its own house with this.") { Price = 12, Trade = 1 },
        new(207, "Soot Button", "button_black", "Sootlings don't wear coats. Nobody knows why they need buttons.") { Price = 14,
            Trade = 1 },
        new(208, "Paper Feather", "feather_white", "Covered in very small handwriting.") { Price = 20, Quality = 3, Trade = 1 },
        new(209, "Grumbling Splinter", "wood_brown", "If you hold it to your ear it complains about the weather.") { Price = 80,
            Quality = 4, Trade = 2 },
        new(210, "Honeyclover", "flower_pink", "Four leaves, five petals, one bee.") { Price = 6, Trade = 1 },
        new(211, "Whispercap", "mushroom_red", "A mushroom that knows secrets and keeps them.") { Price = 9, Quality = 2,
            Trade = 1 },
        new(212, "Harbour Stone", "gem_blue", "Rub it along the edge and look as if you knew how.") { Price = 60, Quality = 3,
            Trade = 1, Refines = true },
        new(213, "Sealed Letter", "letter_white", "Addressed to somebody who is not you.") { Type = Curio, Stack = 1 },
        new(214, "Lamp Wick", "wick_gold", "Wick needs these. He insists that it isn't funny.") { Type = Curio, Stack = 20 },
    ];

    private static IEnumerable<Item> Remedies() =>
    [
        new(301, "Apple Slice", "apple_red", "Granny cuts them thin, but with love.") { Type = Remedy, HealHp = 60, Price = 8,
            Trade = 1 },
        new(302, "Honeyclover Tea", "potion_orange", "Four leaves in a cup, and a bee who looks after it.") { Type = Remedy,
            HealHp = 180, Price = 26, Quality = 2, Trade = 1 },
        new(303, "Lamp Oil Lemonade", "potion_blue", "There is no lamp oil in it. Probably.") { Type = Remedy, HealSp = 60,
            Price = 14, Trade = 1 },
        new(304, "Brave Bun", "bun_gold", "You are well fed. Your hands are warm.") { Type = Remedy, Buff = 6001, Price = 40,
            Quality = 2, Trade = 1 },
        new(305, "Whispercap Soup", "bowl_violet", "Your feet are faster than your head.") { Type = Remedy, Buff = 6005,
            Price = 55, Quality = 3, Trade = 1 },
        new(306, "Postcard Home", "letter_blue", "Read it, think of the harbour, be there.") { Type = Remedy, ToScene = 101,
            Price = 30, Quality = 2, Trade = 1 },
        new(308, "Hog Whistle", "whistle_green", "Blow it in a meadow and wait for the ground to tremble.") { Type = Remedy,
            Mount = 803, MountHours = 24, Price = 450, Quality = 4, Level = 8, Stack = 10 },
        new(307, "Traveller's Parcel", "crate_gold", "Tied with string. The string is also good.") { Type = Remedy,
            Holds = [(301, 3), (303, 2), (304, 1)], Price = 90, Quality = 2, Stack = 10, Trade = 1 },
    ];

    private static IEnumerable<Item> Weapons() =>
    [
        new(401, "Driftwood Sword", "sword_brown", "The sea returned it with a note: try again.") { Type = Equipment,
            SubType = Sword, Part = 1, Stack = 1, Price = 30, Worn = [(103, 6)], Models = ("", "weapon_stick") },
        new(402, "Harbour Blade", "sword_blue", "Tobb made it on a good day.") { Type = Equipment, SubType = Sword, Part = 1,
            Stack = 1, Quality = 2, Level = 5, Price = 320, Worn = [(103, 16), (107, 4)], Trade = 1,
            Models = ("", "weapon_sword") },
        new(403, "Stormkeeper", "sword_gold", "It hums before rain, and hums along with spells.") { Type = Equipment,
            SubType = Sword, Part = 1, Stack = 1, Quality = 5, Level = 10, Price = 6000, Trade = 2,
            Worn = [(103, 38), (104, 38), (109, 600), (107, 8)],
            Models = ("", "weapon_stormblade") },
        new(411, "Lamp Pole", "staff_brown", "Officially for lamps.") { Type = Equipment, SubType = Staff, Part = 2, Stack = 1,
            Price = 30, Worn = [(104, 6)], Models = ("", "weapon_lampstaff") },
        new(412, "Glow Staff", "staff_gold", "The beetle inside doesn't mind. It has a window.") { Type = Equipment,
            SubType = Staff, Part = 2, Stack = 1, Quality = 3, Level = 8, Price = 900, Worn = [(104, 26), (102, 30)], Trade = 1,
            Models = ("", "weapon_moonstaff") },
        new(415, "Old Oar", "stick_brown", "Rows, stirs, and settles arguments.") { Type = Equipment, SubType = Tool, Part = 8,
            Stack = 1, Price = 70, Worn = [(103, 9)], Models = ("", "weapon_stick") },
        new(421, "Pot Lid", "shield_brown", "Granny Fennel wants it back.") { Type = Equipment, SubType = Shield, Part = 3,
            Stack = 1, Price = 40, Worn = [(105, 4)], Models = ("weapon_shield", "") },
        new(422, "Harbour Shield", "shield_blue", "Painted with a wave, and dented by one.") { Type = Equipment, SubType = Shield,
            Part = 3, Stack = 1, Quality = 3, Level = 8, Price = 760, Worn = [(105, 14), (101, 80)], Trade = 1,
            Models = ("weapon_shield", "") },
    ];

    private static IEnumerable<Item> Clothes() =>
    [
        new(431, "Straw Hat", "hat_gold", "Keeps the sun out and the thoughts in.") { Type = Equipment, SubType = Hat, Part = 7,
            Stack = 1, Price = 60, Worn = [(105, 2), (101, 20)], Look = 731 },
        new(432, "Moss Cap", "hat_green", "Water it on Sundays.") { Type = Equipment, SubType = Hat, Part = 7, Stack = 1,
            Quality = 3, Level = 6, Price = 420, Worn = [(105, 6), (101, 60)], Trade = 1, Look = 733 },
        new(441, "Sailor's Coat", "coat_blue", "Three pockets, all full of sand.") { Type = Equipment, SubType = Coat, Part = 4,
            Stack = 1, Price = 80, Worn = [(105, 5), (101, 30)] },
        new(442, "Ranger's Coat", "coat_green", "The leaves on it are real. They change in autumn.") { Type = Equipment,
            SubType = Coat, Part = 4, Stack = 1, Quality = 3, Level = 7, Price = 640, Worn = [(105, 13), (101, 90)], Trade = 1 },
        new(451, "Cloud Cape", "cape_white", "Woven from ram's weather. Spells get lost in it.") { Type = Equipment,
            SubType = Cape, Part = 5, Stack = 1, Quality = 4, Level = 9, Price = 900, Trade = 2, Look = 753,
            Worn = [(106, 14), (108, 5)] },
        new(461, "Pier Boots", "boots_brown", "They squeak in a friendly way.") { Type = Equipment, SubType = Boots, Part = 6,
            Stack = 1, Price = 55, Worn = [(108, 3)] },
        new(471, "Shell Charm", "shell_gold", "You can hear the harbour in it.") { Type = Equipment, SubType = Charm, Part = 7,
            Stack = 1, Quality = 2, Level = 4, Price = 260, Worn = [(102, 25), (109, 200)], Trade = 1 },
        new(481, "Reading Glasses", "glasses_black", "For small print and large monsters.") { Type = Equipment, SubType = Glasses,
            Part = 7, Stack = 1, Price = 120, Worn = [(107, 6)], Look = 741 },
        new(482, "Grumblestump Crown", "crown_gold", "It grew there by itself. It is still growing.") { Type = Equipment,
            SubType = Hat, Part = 7, Stack = 1, Quality = 6, Level = 20, Price = 5000, Worn = [(105, 20), (103, 20), (104, 20)],
            Trade = 2, Look = 734 },
    ];

    private static IEnumerable<Item> Toys() =>
    [
        new(501, "Paper Boat", "boat_white", "Unsinkable, until it sinks.") { Type = Toy, Price = 12 },
        new(502, "Wooden Whistle", "whistle_brown", "Calls your dog, if you have one, and everybody else's.") { Type = Toy,
            Price = 25, Quality = 2 },
        new(503, "Snow Globe", "globe_blue", "It is always winter somewhere.") { Type = Toy, Price = 240, Quality = 4,
            Trade = 2 },
        new(504, "Map of the Moon", "map_gold", "Useless, for now.") { Type = Curio, Price = 66, Quality = 3 },
        new(505, "Very Old Key", "key_gold", "It fits nothing. People keep checking.") { Type = Curio, Price = 44, Quality = 2 },
    ];
}
