/*
 * Defines what an item is and lists the items of the world. An Item row states a few facts, above
 * all its Kind, and the record works out the rest from them when asked: type, stack size, where it
 * is worn, which job it suits, its picture and whether it can be used. Items holds the ids as
 * constants and gathers the rows of its private lists, together with those of Collection and
 * Raffle, into All, where Of finds them. Facts reads the same properties to tell players what a
 * thing does, so a changed number changes its text as well.
 */
using static Vantor.Client.Game.Attributes;

namespace OrrinKRAE.Content;

/// <summary>What happens when one plays with something.</summary>
/// <param name="Told">What all who stand near are told: one of these lines.</param>
public sealed record Play(params string[] Told)
{
    /// <summary>What they see: one of the <see cref="Shows"/>.</summary>
    public int Effect { get; init; } = Shows.Picked;

    /// <summary>The creature that comes running, and what is told when none is near.</summary>
    public (int Creature, string Unheard) Calls { get; init; } = (0, "");

    /// <summary>What floats on the water then. Everything else stays in the bag.</summary>
    public int Floats { get; init; }
}

/// <summary>One kind of thing that a bag can hold.</summary>
/// <param name="Icon">A symbol and its colour; the picture is drawn from this name.</param>
/// <param name="Desc">What people say about it. What it does is told from its numbers; see <see cref="Facts"/>.</param>
public sealed record Item(int Id, string Name, string Icon, string Desc)
{
    /// <summary>
    /// A type that is stated wins. Otherwise anything with a Kind is Equipment and the rest is
    /// Material: Harbour Blade, a Sword, gets 5, and Moss Tuft gets 9. It is worked out on reading,
    /// so the order in which a row sets Type and Kind doesn't matter. A stated 0 counts as not
    /// stated.
    /// </summary>
    public int Type { get => field != 0 ? field : Kind != 0 ? Items.Equipment : Items.Material; init; }

    /// <summary>What sort of thing to wear it is; 0 for all else.</summary>
    public int Kind { get; init; }
    /// <summary>
    /// Rows that say nothing are of quality 1; the lists below go up to 6, as with First Light.
    /// </summary>
    public int Quality { get; init; } = 1;

    /// <summary>How many lie in one place of a bag.</summary>
    public int Stack
    {
        // Uses the worked-out Type, so a sword stacks to 1 without its row saying so, while Moss
        // Tuft gets 99 and money 999,999,999. A row states its own number to differ, as the Hog
        // Whistle does with 10. A stated 0 means the default, not an item that can't be held.
        get => field != 0 ? field : Type switch { Items.Money => 999_999_999, Items.Equipment => 1, _ => 99 };
        init;
    }
    /// <summary>
    /// 0 unless stated. Facts divides it by SharedRules.Scrap to tell what dismantling gives, and
    /// says nothing of it when the price is below Scrap.
    /// </summary>
    public int Price { get; init; }

    /// <summary>How many of it a shop sells one a day; 0 for any number.</summary>
    public int ADay { get; init; }

    /// <summary>The lowest level that may use or wear it.</summary>
    public int Level { get; init; }

    /// <summary>
    /// Where it is worn: 1 one hand, 2 both hands, 3 the other hand, 4 body, 5 back, 6 feet, 7 small things, 8 tools.
    /// </summary>
    public int Part => Kind switch
    {
        Items.Sword => 1,
        Items.Staff => 2,
        Items.Shield => 3,
        Items.Coat => 4,
        Items.Cape => 5,
        Items.Boots => 6,
        Items.Hat or Items.Charm or Items.Glasses => 7,
        Items.Tool => 8,
        _ => 0,
    };

    /// <summary>The job that fights best with it; 0 for all.</summary>
    public int Job => Kind switch { Items.Sword or Items.Shield => Jobs.Warden, Items.Staff => Jobs.Lampwright, _ => 0 };

    /// <summary>What it is worth when worn: attributes by their ids.</summary>
    public (int Attr, int Value)[] Worn { get; init; } = [];

    /// <summary>What happens when it is used.</summary>
    public int HealHp { get; init; }
    /// <summary>
    /// Like HealHp, 0 for none. Usable adds these amounts and ids together, so none of them may be
    /// negative, or it could cancel out another effect.
    /// </summary>
    public int HealSp { get; init; }
    /// <summary>
    /// A buff's id, or 0 for none. Facts looks it up in Buffs when it describes the item, so an id
    /// without a row there makes the description throw.
    /// </summary>
    public int Buff { get; init; }
    /// <summary>
    /// The Entry of the place one is brought to, or 0 for none. It has to belong to one of
    /// Country.Places, because Facts looks up the name there.
    /// </summary>
    public long ToScene { get; init; }
    /// <summary>
    /// Items by id and how many of each. The ids have to be known to Items.Of, which Facts calls to
    /// name the contents. One entry is enough to make the thing usable, whatever its other numbers
    /// are.
    /// </summary>
    public (int Item, int Count)[] Holds { get; init; } = [];

    /// <summary>A mount that it lends, and for how long; 0 for good.</summary>
    public int Mount { get; init; }
    /// <summary>
    /// Has a meaning only beside a Mount, and Usable doesn't count it. The Hog Whistle's 24 is told
    /// as 24 hours; the saddle lends the same mount and leaves this at 0, which is told as good.
    /// </summary>
    public int MountHours { get; init; }

    /// <summary>
    /// Null when there is nothing to play. Having one makes the item usable, even when all its
    /// numbers are 0.
    /// </summary>
    public Play? Play { get; init; }

    /// <summary>What it is there for, when no number tells it.</summary>
    public string Use { get; init; } = "";

    /// <summary>How it looks in the hand.</summary>
    public string Model { get; init; } = "";

    /// <summary>What one sees of it on whoever wears it: one of the looks, or 0.</summary>
    public int Look { get; init; }

    /// <summary>Its picture shows the thing itself, and no symbol.</summary>
    public bool HasLikeness => Kind is Items.Hat or Items.Coat or Items.Glasses;

    /// <summary>
    /// Straw Hat gives thing_431 although its row has an Icon too, and Cloud Cape, which has no
    /// likeness, gives cape_white. For hats, coats and glasses the name contains the id, so a new
    /// id also asks for a picture of a new name.
    /// </summary>
    public string Picture => HasLikeness ? $"thing_{Id}" : Icon;

    /// <summary>Where players trade it: 1 on the exchange, 2 only at auctions, 0 nowhere.</summary>
    public int Trade { get; init; }

    /// <summary>It makes the weapon in one's hand better.</summary>
    public bool Refines { get; init; }

    /// <summary>
    /// True when at least one effect is there: Apple Slice through HealHp, Harbour Stone through
    /// Refines, the Very Old Key through Play. The Use text doesn't count, so Lamp Wick and Sealed
    /// Letter aren't usable although they have one. Being worn doesn't count either. Facts reads
    /// this to decide whether to mention the exchange.
    /// </summary>
    public bool Usable => HealHp + HealSp + Buff + ToScene + Mount > 0 || Holds.Length > 0 || Refines || Play is not null;
}

/// <summary>Everything that can be owned.</summary>
public static class Items
{
    /// <summary>Types of things. The exchange lists 2, 4, 5, 7 and 9.</summary>
    public const int Money = 1, Remedy = 2, Curio = 3, Card = 4, Equipment = 5, Totem = 7, Toy = 8, Material = 9;

    /// <summary>Kinds of things to wear.</summary>
    public const int Sword = 1, Staff = 2, Shield = 3, Hat = 4, Coat = 5, Cape = 6, Boots = 7, Charm = 8, Glasses = 9, Tool = 10;

    /// <summary>
    /// Built once, when the class is first needed. Until then All is null, so the lists that feed
    /// it, here and in Collection and Raffle, must not read All or call Of while they are being
    /// built; the id constants can be used at any time. A row that is in none of these lists can't
    /// be found by Of.
    /// </summary>
    public static IReadOnlyList<Item> All { get; } =
        [.. Purse(), .. Finds(), .. Remedies(), .. Weapons(), .. Clothes(), .. Toys(), .. Collection.All, .. Raffle.Things];

    /// <summary>
    /// Searches from the front. An unknown id throws, and if two rows had the same id the one from
    /// the earlier list would win without a word, so ids have to be unique across all the lists.
    /// </summary>
    public static Item Of(int id) => All.First(item => item.Id == id);

    /// <summary>
    /// Apart from SunPenny these numbers come from SharedRules, so they are changed there and not
    /// here. SunPenny's 3 must stay different from all of them.
    /// </summary>
    public const int Zeze = SharedRules.Zeze, SilverZeze = SharedRules.TradeZeze, SunPenny = 3,
        Experience = SharedRules.Experience, JobExperience = SharedRules.JobExperience, GuildFunds = SharedRules.GuildFunds,
        Contribution = SharedRules.GuildContribution, GuildSupplies = SharedRules.GuildSupplies,
        AuctionGoods = SharedRules.GuildAuctionGoods, FoundersSeal = SharedRules.FoundersSeal;

    /// <summary>
    /// Money has to state its Type, because without a Kind it would count as Material and stack to
    /// 99. It has neither Price nor Trade. The last row, the Founder's Seal, isn't money but a
    /// Curio that costs 500 and is sold once a day, and as a Curio it stacks to 99. The Sun
    /// Pennies' text takes the ticket's price from Raffle, so it stays true when that changes.
    /// </summary>
    private static IEnumerable<Item> Purse() =>
    [
        new(Zeze, "Gold Zeze", "coin_gold", "Round, warm, and accepted everywhere. Nobody remembers who Zeze was.")
            { Type = Money },
        new(SilverZeze, "Zeze", "coin_white",
            "Silver, cool, and struck for the exchange and the auctions. Sell there to earn some.") { Type = Money },
        new(SunPenny, "Sun Pennies", "coin_orange",
            $"Still warm from the mint. Lotte takes {Raffle.Price} of them for a raffle ticket.") { Type = Money, Quality = 4 },
        new(Experience, "Experience", "star_gold", "What is left of an adventure when the bruises are gone.") { Type = Money },
        new(JobExperience, "Job Experience", "star_blue", "Practice. There is no other word for it.") { Type = Money },
        new(GuildFunds, "Guild Funds", "coin_violet", "What a guild has in its biscuit tin.") { Type = Money, Quality = 2 },
        new(Contribution, "Contribution", "hand_green", "Everybody in the guild knows what you did. Thank you.")
            { Type = Money, Quality = 2 },
        new(GuildSupplies, "Guild Supplies", "crate_brown", "Planks, nails and one mysterious spring.")
            { Type = Money, Quality = 2 },
        new(AuctionGoods, "Auction Goods", "hammer_violet", "Going once.") { Type = Money, Quality = 3 },
        new(FoundersSeal, "Founder's Seal", "flag_red",
            "Proof that one person thinks a guild is a good idea. The form wants three more. Nobody has ever read it.")
            { Type = Curio, Quality = 4, Price = 500, ADay = 1, Use = "Founds a guild: tap Menu, then Guild" },
    ];

    /// <summary>
    /// Folk writes these ids as bare numbers in its drops and gathering points: 201 for Moss Hog's
    /// tuft, 210 for what the Honeyclover at 5001 gives. The compiler won't notice when a number
    /// here no longer fits there, so change both.
    /// </summary>
    public const int MossTuft = 201, PuddleDrop = 202, LanternGlow = 203, CloudWool = 204, ThornWhisker = 205, CobbleChip = 206,
        SootButton = 207, PaperFeather = 208, GrumblingSplinter = 209, Honeyclover = 210, Whispercap = 211, HarbourStone = 212,
        SealedLetter = 213, LampWick = 214;

    /// <summary>
    /// Rows without a Type become Material and stack to 99. Grumbling Splinter and Harbour Stone
    /// are materials too, but Refines makes them usable, so Facts tells of the weapon and leaves
    /// out the exchange. Sealed Letter states Curio and a stack of 1; it has no Price and no Trade,
    /// which leaves quests as its use.
    /// </summary>
    private static IEnumerable<Item> Finds() =>
    [
        new(MossTuft, "Moss Tuft", "leaf_green", "Soft, green, and slightly ticklish.") { Price = 4, Trade = 1 },
        new(PuddleDrop, "Puddle Drop", "drop_blue", "It wobbles when you think of rain.") { Price = 5, Trade = 1 },
        new(LanternGlow, "Lantern Glow", "lamp_gold", "Keeps shining for a while. Don't shake it.")
            { Price = 8, Quality = 2, Trade = 1 },
        new(CloudWool, "Cloud Wool", "cloud_white", "Lighter than it has any right to be.")
            { Price = 10, Quality = 2, Trade = 1 },
        new(ThornWhisker, "Thorn Whisker", "thorn_orange", "Handle with gloves, or with an apology.") { Price = 12, Trade = 1 },
        new(CobbleChip, "Cobble Chip", "stone_violet", "A snail paved its own house with this.") { Price = 12, Trade = 1 },
        new(SootButton, "Soot Button", "button_black", "Sootlings don't wear coats. Nobody knows why they need buttons.")
            { Price = 14, Trade = 1 },
        new(PaperFeather, "Paper Feather", "feather_white", "Covered in very small handwriting.")
            { Price = 20, Quality = 3, Trade = 1 },
        new(GrumblingSplinter, "Grumbling Splinter", "wood_brown", "If you hold it to your ear it complains about the weather.")
            { Price = 80, Quality = 4, Trade = 2, Refines = true },
        new(Honeyclover, "Honeyclover", "flower_pink", "Four leaves, five petals, one bee.") { Price = 6, Trade = 1 },
        new(Whispercap, "Whispercap", "mushroom_red", "A mushroom that knows secrets and keeps them.")
            { Price = 9, Quality = 2, Trade = 1 },
        new(HarbourStone, "Harbour Stone", "gem_blue", "Rub it along the edge and look as if you knew how.")
            { Price = 60, Quality = 3, Trade = 1, Refines = true },
        new(SealedLetter, "Sealed Letter", "letter_white", "Addressed to somebody who is not you.")
            { Type = Curio, Stack = 1, Use = "To be delivered: see your quests" },
        new(LampWick, "Lamp Wick", "wick_gold", "The whole harbour thinks it's funny. Wick doesn't.")
            { Price = 9, Trade = 1, Use = "For Wick, when he asks" },
    ];

    /// <summary>
    /// The numbers 301 to 310 are all taken, though 307 and 308 stand in the other order. Folk
    /// repeats 301, 302, 303 and 306 in its drops.
    /// </summary>
    public const int AppleSlice = 301, HoneycloverTea = 302, LampOilLemonade = 303, BraveBun = 304, WhispercapSoup = 305,
        PostcardHome = 306, HogWhistle = 308, TravellersParcel = 307, HogSaddle = 309, LongTableCake = 310;

    /// <summary>
    /// Each row states Remedy, since without a Kind it would become Material. What a remedy does
    /// lies in one property: healing, a buff, a place, a mount or its contents. Traveller's Parcel
    /// costs 90, while its contents priced singly come to 3 × 8 + 2 × 14 + 40 = 92, so a change to
    /// one of those prices, or to the parcel's, also changes whether the parcel is a bargain.
    /// </summary>
    private static IEnumerable<Item> Remedies() =>
    [
        new(AppleSlice, "Apple Slice", "apple_red", "Granny cuts them thin, but with love.")
            { Type = Remedy, HealHp = 60, Price = 8, Trade = 1 },
        new(HoneycloverTea, "Honeyclover Tea", "potion_orange", "Four leaves in a cup, and a bee who looks after it.")
            { Type = Remedy, HealHp = 180, Price = 26, Quality = 2, Trade = 1 },
        new(LampOilLemonade, "Lamp Oil Lemonade", "potion_blue", "There is no lamp oil in it. Probably.")
            { Type = Remedy, HealSp = 60, Price = 14, Trade = 1 },
        new(BraveBun, "Brave Bun", "bun_gold", "You are well fed. Your hands are warm.")
            { Type = Remedy, Buff = Buffs.WellFed, Price = 40, ADay = 5, Quality = 2, Trade = 1 },
        new(WhispercapSoup, "Whispercap Soup", "bowl_violet", "Your feet are faster than your head.")
            { Type = Remedy, Buff = Buffs.QuickFeet, Price = 55, Quality = 3, Trade = 1 },
        new(PostcardHome, "Postcard Home", "letter_blue", "Read it, think of the harbour, be there.")
            { Type = Remedy, ToScene = Harbour.Entry, Price = 30, Quality = 2, Trade = 1 },
        new(HogWhistle, "Hog Whistle", "whistle_green", "Blow it in a meadow and wait for the ground to tremble.")
            { Type = Remedy, Mount = Wardrobe.GreatMossHog, MountHours = 24, Price = 450, Quality = 4, Level = 8, Stack = 10 },
        new(HogSaddle, "Great Hog's Saddle", "paw_green", "He has chosen it himself. It has a flower bed.")
            { Type = Remedy, Mount = Wardrobe.GreatMossHog, Price = 12000, Quality = 6, Level = 12, Stack = 1 },
        new(LongTableCake, "Long Table Cake", "cakevariant_pink", "Granny bakes it by the metre. One slice lasts an evening.")
            { Type = Remedy, Buff = Buffs.Feast, Price = 350, Quality = 5, Level = 12 },
        new(TravellersParcel, "Traveller's Parcel", "crate_gold", "Tied with string. The string is also good.")
        {
            Type = Remedy, Holds = [(AppleSlice, 3), (LampOilLemonade, 2), (BraveBun, 1)], Price = 90, ADay = 3, Quality = 2,
            Stack = 10, Trade = 1,
        },
    ];

    /// <summary>
    /// Swords are 401 to 406, staves 411 to 414 and 416, shields 421 to 423, and 415 is the Old
    /// Oar, a tool. That is a habit of numbering and no more: the code goes by Kind, not by the id.
    /// </summary>
    public const int DriftwoodSword = 401, HarbourBlade = 402, Stormkeeper = 403, LampPole = 411, GlowStaff = 412,
        Stormlantern = 413, OldOar = 415, PotLid = 421, HarbourShield = 422, FirstLight = 404, MorningStar = 414, TideDoor = 423,
        StorySword = 405, AnvilsPride = 406, WicksSpare = 416;

    /// <summary>
    /// Kind does most of the work here. Harbour Blade states Sword and so becomes Equipment with a
    /// stack of 1, worn in one hand and best for a Warden; a Staff takes both hands and suits a
    /// Lampwright; the Old Oar is a Tool, goes to part 8 and suits every job. Worn is told in the
    /// order in which it is written. Rows without Trade, such as First Light, can't be traded
    /// between players.
    /// </summary>
    private static IEnumerable<Item> Weapons() =>
    [
        new(DriftwoodSword, "Driftwood Sword", "sword_brown", "The sea returned it with a note: try again.")
            { Kind = Sword, Price = 30, Worn = [(Attack, 6)], Model = "weapon_driftsword" },
        new(StorySword, "Story Sword", "sword_white", "Somebody left it behind after one of Dusty's stories. Or during.")
        {
            Kind = Sword, Quality = 2, Level = 4, Price = 340, Worn = [(Attack, 18), (Accuracy, 4)], Trade = 1,
            Model = "weapon_storysword",
        },
        new(HarbourBlade, "Harbour Blade", "sword_blue", "Tobb made it on a good day.")
        {
            Kind = Sword, Quality = 2, Level = 5, Price = 320, Worn = [(Attack, 16), (Accuracy, 4)], Trade = 1,
            Model = "weapon_sword",
        },
        new(AnvilsPride, "Anvil's Pride", "sword_green", "Tobb made it on a better day, and put his name on it.")
        {
            Kind = Sword, Quality = 3, Level = 9, Price = 1200, Worn = [(Attack, 26), (Accuracy, 6)], Trade = 1,
            Model = "weapon_anvilspride",
        },
        new(Stormkeeper, "Stormkeeper", "sword_gold", "It hums before rain, and hums along with spells.")
        {
            Kind = Sword, Quality = 5, Level = 10, Price = 6000, Trade = 2,
            Worn = [(Attack, 38), (Magic, 38), (Critical, 600), (Accuracy, 8)], Model = "weapon_stormblade",
        },
        new(LampPole, "Lamp Pole", "staff_brown", "Officially for lamps.")
            { Kind = Staff, Price = 30, Worn = [(Magic, 6)], Model = "weapon_lampstaff" },
        new(GlowStaff, "Glow Staff", "staff_gold", "The beetle inside doesn't mind. It has a window.")
        {
            Kind = Staff, Quality = 3, Level = 8, Price = 900, Worn = [(Magic, 26), (MaxSp, 30)], Trade = 1,
            Model = "weapon_moonstaff",
        },
        new(WicksSpare, "Wick's Spare", "staff_green", "It went out once, and is still sorry.")
        {
            Kind = Staff, Quality = 4, Level = 12, Price = 1900, Worn = [(Magic, 34), (MaxSp, 45)], Trade = 1,
            Model = "weapon_wicksspare",
        },
        new(Stormlantern, "Stormlantern", "staff_blue", "The flame leans into the wind, and the wind gives in.")
        {
            Kind = Staff, Quality = 5, Level = 10, Price = 6000, Trade = 2,
            Worn = [(Magic, 44), (MaxSp, 60), (Critical, 600)], Model = "weapon_stormstaff",
        },
        new(OldOar, "Old Oar", "stick_brown", "Rows, stirs, and settles arguments.")
            { Kind = Tool, Price = 70, Worn = [(Attack, 9)], Model = "weapon_oar" },
        new(PotLid, "Pot Lid", "shield_brown", "Granny Fennel wants it back.")
            { Kind = Shield, Price = 40, Worn = [(Defence, 4)], Model = "weapon_potlid" },
        new(HarbourShield, "Harbour Shield", "shield_blue", "As blue as the sea, and dented by it.")
        {
            Kind = Shield, Quality = 3, Level = 8, Price = 760, Worn = [(Defence, 14), (MaxHp, 80)], Trade = 1,
            Model = "weapon_shield",
        },
        new(FirstLight, "First Light", "sword_orange", "Tobb worked on it through the night, and then he saw why.")
        {
            Kind = Sword, Quality = 6, Level = 18, Price = 15000,
            Worn = [(Attack, 54), (Magic, 54), (Critical, 900), (Accuracy, 14)], Model = "weapon_firstlight",
        },
        new(MorningStar, "Morning Star", "staff_orange", "It is up before everybody else, and mentions it.")
        {
            Kind = Staff, Quality = 6, Level = 18, Price = 15000, Worn = [(Magic, 62), (MaxSp, 100), (Critical, 900)],
            Model = "weapon_morningstar",
        },
        new(TideDoor, "Tide Door", "shield_violet", "It was a door once. The sea still knocks.")
        {
            Kind = Shield, Quality = 5, Level = 15, Price = 4800, Worn = [(Defence, 24), (MaxHp, 180)],
            Model = "weapon_tidedoor",
        },
    ];

    /// <summary>
    /// Hats are numbered from 431, coats from 441, capes from 451, boots from 461, charms from 471
    /// and glasses from 481, but 482 is the Grumblestump Crown, which is a Hat. Don't tell a
    /// thing's kind from its number. Folk has 451 and 482 among Old Grumblestump's drops.
    /// </summary>
    public const int StrawHat = 431, MossCap = 432, SailorsCoat = 441, RangersCoat = 442, CloudCape = 451, PierBoots = 461,
        ShellCharm = 471, ReadingGlasses = 481, GrumblestumpCrown = 482, CaptainsHat = 433,
        FestivalClothes = 443, PaperWings = 452, RainHat = 434, SorrelsHat = 435, OilskinCoat = 444,
        CarriersCoat = 445, CellarBoots = 462, GullFeather = 472, LampCape = 453, WardensMantle = 446, LampwrightsRobe = 447,
        StormMantle = 448, DawnRobe = 449;

    /// <summary>
    /// Look links a row to what Wardrobe shows on the wearer. Hats, coats, capes and glasses have
    /// one here; boots and charms leave it at 0. Hats, charms and glasses share part 7, the small
    /// things. Job comes from Kind, and a Coat has none, so Warden's Mantle and Lampwright's Robe
    /// count as fit for every job despite their names.
    /// </summary>
    private static IEnumerable<Item> Clothes() =>
    [
        new(StrawHat, "Straw Hat", "hat_gold", "Keeps the sun out and the thoughts in.")
            { Kind = Hat, Price = 60, Worn = [(Defence, 2), (MaxHp, 20)], Look = Wardrobe.StrawHat },
        new(SorrelsHat, "Sorrel's Other Hat", "hat_green", "It knows the meadow, and turns towards the gate by itself.")
            { Kind = Hat, Price = 70, Worn = [(Defence, 3), (MaxHp, 25)], Look = Wardrobe.SorrelsHat },
        new(RainHat, "Rain Hat", "hat_orange", "Yellow, to cheer up the rain.")
            { Kind = Hat, Level = 3, Price = 160, Worn = [(Defence, 4), (MaxHp, 40)], Look = Wardrobe.RainHat },
        new(MossCap, "Moss Cap", "hat_green", "Water it on Sundays.")
        {
            Kind = Hat, Quality = 3, Level = 6, Price = 420, Worn = [(Defence, 6), (MaxHp, 60)], Trade = 1,
            Look = Wardrobe.MossCap,
        },
        new(SailorsCoat, "Sailor's Coat", "coat_blue", "Three pockets, all full of sand.")
            { Kind = Coat, Price = 80, Worn = [(Defence, 5), (MaxHp, 30)], Look = Wardrobe.SailorsCoat },
        new(CarriersCoat, "Letter Carrier's Coat", "coat_orange", "Three pockets. One of them is dry, and it changes.")
            { Kind = Coat, Price = 100, Worn = [(Defence, 7), (MaxHp, 40)], Look = Wardrobe.CarriersCoat },
        new(OilskinCoat, "Oilskin Coat", "coat_gold", "Water runs off it. So does most advice.")
        {
            Kind = Coat, Quality = 2, Level = 5, Price = 340, Worn = [(Defence, 10), (MaxHp, 60)], Trade = 1,
            Look = Wardrobe.OilskinCoat,
        },
        new(RangersCoat, "Ranger's Coat", "coat_green", "The leaves on it are real. They change in autumn.")
        {
            Kind = Coat, Quality = 3, Level = 7, Price = 640, Worn = [(Defence, 13), (MaxHp, 90)], Trade = 1,
            Look = Wardrobe.RangersCoat,
        },
        new(LampCape, "Lamplighter's Cape", "cape_gold", "It leans towards every lamp post.")
        {
            Kind = Cape, Quality = 2, Level = 4, Price = 280, Worn = [(Resistance, 8), (Dodge, 3)], Trade = 1,
            Look = Wardrobe.LampCape,
        },
        new(CloudCape, "Cloud Cape", "cape_white", "Woven from ram's weather. Spells get lost in it.")
        {
            Kind = Cape, Quality = 4, Level = 9, Price = 900, Worn = [(Resistance, 14), (Dodge, 5)], Trade = 2,
            Look = Wardrobe.Cape,
        },
        new(PierBoots, "Pier Boots", "boots_brown", "They squeak in a friendly way.")
            { Kind = Boots, Price = 55, Worn = [(Dodge, 3)] },
        new(CellarBoots, "Cellar Boots", "boots_green", "Dusty has swept them, inside as well.")
            { Kind = Boots, Price = 90, Worn = [(Dodge, 5)] },
        new(GullFeather, "Gull Feather", "feather_white", "A gull paid with it. Nobody remembers for what.")
            { Kind = Charm, Quality = 2, Level = 4, Price = 280, Worn = [(MaxSp, 30), (Critical, 250)], Trade = 1 },
        new(ShellCharm, "Shell Charm", "shell_gold", "You can hear the harbour in it.")
            { Kind = Charm, Quality = 2, Level = 4, Price = 260, Worn = [(MaxSp, 25), (Critical, 200)], Trade = 1 },
        new(ReadingGlasses, "Reading Glasses", "glasses_black", "For small print and large monsters.")
            { Kind = Glasses, Price = 120, Worn = [(Accuracy, 6)], Look = Wardrobe.Glasses },
        new(GrumblestumpCrown, "Grumblestump Crown", "crown_gold", "It grew there by itself. It is still growing.")
        {
            Kind = Hat, Quality = 6, Level = 20, Price = 5000, Worn = [(Defence, 20), (Attack, 20), (Magic, 20)], Trade = 2,
            Look = Wardrobe.Crown,
        },
        new(CaptainsHat, "Captain's Other Hat", "hat_blue", "He has two. This one has seen more, and says less.")
        {
            Kind = Hat, Quality = 5, Level = 14, Price = 3600, Worn = [(Defence, 12), (MaxHp, 130)],
            Look = Wardrobe.CaptainsHat,
        },
        new(WardensMantle, "Warden's Mantle", "coat_blue", "It has stood in front of people before you did.")
        {
            Kind = Coat, Quality = 3, Level = 10, Price = 900, Worn = [(Defence, 15), (MaxHp, 110)],
            Look = Wardrobe.WardensMantle,
        },
        new(LampwrightsRobe, "Lampwright's Robe", "coat_violet", "The burn marks are from the others.")
        {
            Kind = Coat, Quality = 3, Level = 10, Price = 900, Worn = [(Defence, 14), (MaxHp, 90), (MaxSp, 40)],
            Look = Wardrobe.LampwrightsRobe,
        },
        new(StormMantle, "Stormwarden's Mantle", "coat_blue", "The weather takes off its hat to it.")
        {
            Kind = Coat, Quality = 6, Level = 30, Price = 9000, Worn = [(Defence, 32), (MaxHp, 280)],
            Look = Wardrobe.StormMantle,
        },
        new(DawnRobe, "Dawnwright's Robe", "coat_gold", "Warm before anything else is.")
        {
            Kind = Coat, Quality = 6, Level = 30, Price = 9000, Worn = [(Defence, 28), (MaxHp, 220), (MaxSp, 120)],
            Look = Wardrobe.DawnRobe,
        },
        new(FestivalClothes, "Festival Clothes", "coat_red", "For the next long table. It won't be long.")
        {
            Kind = Coat, Quality = 5, Level = 15, Price = 6500, Worn = [(Defence, 22), (MaxHp, 190)],
            Look = Wardrobe.FestivalClothes,
        },
        new(PaperWings, "Paper Wings", "feather_gold", "The cranes folded them. They don't carry you, but they mean well.")
        {
            Kind = Cape, Quality = 6, Level = 16, Price = 9000, Worn = [(Resistance, 24), (Dodge, 12)],
            Look = Wardrobe.Wings,
        },
    ];

    /// <summary>
    /// Old Grumblestump's drops in Folk repeat 503, the Snow Globe.
    /// </summary>
    public const int PaperBoat = 501, WoodenWhistle = 502, SnowGlobe = 503, MapOfTheMoon = 504, VeryOldKey = 505;

    /// <summary>
    /// Each row has a Play, and that alone makes it usable, since the other effects stay at 0. Its
    /// lines contain the word PlayerName literally, and a new line needs it spelt the same way.
    /// Paper Boat, map and key keep the default Effect, Shows.Picked; the whistle and the globe
    /// state their own. Map of the Moon and Very Old Key are of type Curio, not Toy, although they
    /// stand in this list.
    /// </summary>
    private static IEnumerable<Item> Toys() =>
    [
        new(PaperBoat, "Paper Boat", "boat_white", "Unsinkable, until it sinks.")
        {
            // The boat is the one toy here with Floats, so it leaves the bag when played with, and
            // Facts doesn't promise that it can be used again.
            Type = Toy, Price = 12, Use = "Set it on the water: at the meadow's pond, or by the sea",
            Play = new("PlayerName puts a paper boat on the water. It salutes, and sails.",
                "PlayerName launches a paper boat. Somewhere a very small captain shouts.",
                "PlayerName's paper boat leaves for the other shore. It has packed sandwiches.") { Floats = People.SailingBoat },
        },
        new(WoodenWhistle, "Wooden Whistle", "whistle_brown", "Calls your dog, if you have one, and everybody else's.")
        {
            Type = Toy, Price = 25, Quality = 2, Use = "Blow it near Bell's rams in the meadow, and they come running",
            Play = new("PlayerName blows the whistle. The rams come running! Bell puts a hand over her eyes.",
                "PlayerName blows the whistle. That was the rams' song, and they all know it.")
            {
                Effect = Shows.Whistled,
                Calls = (Creatures.Cloudram, "PlayerName blows the whistle. Far away, in the meadow, a ram looks up."),
            },
        },
        new(SnowGlobe, "Snow Globe", "globe_blue", "It is always winter somewhere.")
        {
            Type = Toy, Price = 240, Quality = 4, Trade = 2, Use = "Shake it, and it snows where you stand",
            Play = new("PlayerName shakes the snow globe. It snows!",
                "PlayerName shakes the snow globe. For a moment it is winter here, and summer in there.")
                { Effect = Shows.Snowing },
        },
        new(MapOfTheMoon, "Map of the Moon", "map_gold", "Useless, for now.")
        {
            Type = Curio, Price = 66, ADay = 1, Quality = 3, Use = "Look for yourself on it",
            Play = new("PlayerName studies the map of the moon. 'You are here' isn't on it.",
                "PlayerName turns the map of the moon round. It was upside down. It is still the moon."),
        },
        new(VeryOldKey, "Very Old Key", "key_gold", "It fits nothing. People keep checking.")
        {
            Type = Curio, Price = 44, Quality = 2, Use = "Try it on whatever is near",
            Play = new("PlayerName tries the very old key. It doesn't fit, but it enjoyed the outing.",
                "PlayerName tries the very old key. Something clicks! It was PlayerName's knee."),
        },
    ];
}
