/*
 * Holds the cast of the country as data: each Person joins an id to a look, a talk and the numbers
 * of what he offers. People.All is built once, from entries written out here, one entry for each
 * portal of the places, and the lists of LanternSong, SingingStones and Saplings. The id ties it
 * all together: talks name their speaker by it, portals bring their own, and Of finds a person by
 * it. Things picks out of the same list those who have neither clothes nor the model of a
 * creature, so what an entry leaves unset matters as much as what it sets.
 */
using static OrrinKRAE.Content.Talks;

namespace OrrinKRAE.Content;

/// <summary>Somebody to talk to, or a thing to use.</summary>
/// <param name="Model">Its model's name; people have a body of their own instead.</param>
public sealed record Person(int Id, string Name, string Model = "")
{
    /// <summary>
    /// Null marks somebody without a dressed body, and Things goes by that: an entry without
    /// clothes counts as a thing unless a creature has the same Model. A portal's entry has no
    /// clothes and the model "portal_gate", so it passes the first test and is then held against
    /// the creatures. Giving clothes to a letterbox or a sapling would take it out of Things.
    /// </summary>
    public Figures.Clothes? Clothes { get; init; }
    public bool Woman { get; init; }
    /// <summary>
    /// Works for dressed people and for models alike: Pim is a child-sized 0.74, and Old
    /// Grumblestump, who has only a model, is 0.55. Whoever leaves it out keeps the full size of 1.
    /// </summary>
    public float Scale { get; init; } = 1;
    /// <summary>
    /// Carries its own hair colour, apart from the one in Hair, and the entries with a beard set it
    /// beside the beard. The two may differ: Tobb has 0x3F3340 in Hair and 0x2F2530 here. To
    /// recolour somebody with a beard, look at both places.
    /// </summary>
    public Figures.Features Face { get; init; } = new();

    /// <summary>A person's hair: style 1 or 2, and its colour.</summary>
    public (int Style, uint Color)? Hair { get; init; }
    /// <summary>
    /// Names a model, as Glasses, Left and Right do, and doesn't replace Hair: Brindle, Juno, Bell
    /// and Finn wear a hat and have a hair style as well.
    /// </summary>
    public string Hat { get; init; } = "";
    public string Glasses { get; init; } = "";

    /// <summary>What he is always busy with: a movement of <see cref="Work.Moves"/>, and what he holds for it.</summary>
    public string Work { get; init; } = "";
    /// <summary>
    /// Left and Right are chosen to suit the movement in Work: Marla's "write" has the letter on
    /// the left and the quill on the right, Finn's "fiddle" the fiddle left and the bow right.
    /// Change Work and these together. A name needn't begin with "tool_"; Wick leans with
    /// "weapon_lampstaff" on his right.
    /// </summary>
    public string Left { get; init; } = "";
    public string Right { get; init; } = "";

    /// <summary>What he says when nothing special is the matter.</summary>
    public Line[] Talk { get; init; } = [];

    /// <summary>The sign beside him on the map: what one comes to him for.</summary>
    public string Sign { get; init; } = "people";

    /// <summary>Talks to which his answers lead.</summary>
    public (int Id, Line[] Lines)[] More { get; init; } = [];

    /// <summary>What he calls out to whoever comes by: each line floats over him for a moment.</summary>
    public string[] Calls { get; init; } = [];

    /// <summary>What one picks there.</summary>
    public int Gives { get; init; }

    /// <summary>The numbers of what he offers: a talk or something to pick comes first, what he calls out last.</summary>
    public int[] Interactions { get; init; } = [];
}

/// <summary>All people, and what one can use as one talks to people. Where they stand is told with the places.</summary>
public static class People
{
    /// <summary>
    /// These ids must stay unique in All, the ids of portals and of the three joined lists
    /// included, because Of stops at the first match and a second holder of a number would never be
    /// found. Inside an entry the same constant also names the speaker of each Say, so an entry
    /// copied for a new person needs its id changed in the talk too. The numbers of follow-up
    /// talks, such as 2101, are no persons and belong to More.
    /// </summary>
    public const int Brindle = 2001, Marla = 2002, Tobb = 2003, Fennel = 2004, Odo = 2005, Pim = 2006, Wick = 2007, Sorrel = 2008,
        Juno = 2009, Dusty = 2010, Holm = 2011, Bell = 2012, Stranger = 2013, Lotte = 2014, Finn = 2015, Tansy = 2016;

    /// <summary>Old Grumblestump, once somebody has listened to him.</summary>
    public const int Stump = 2017;

    /// <summary>
    /// Things rather than people: their entries have a model and no clothes. The two patches set
    /// Gives, the item one picks there, along with one interaction; the letterbox has an
    /// interaction but gives nothing, and the boat has neither and keeps the default sign.
    /// </summary>
    public const int CloverPatch = 5001, WhispercapPatch = 5002, FirstLetterbox = 5003, SailingBoat = 5004;

    /// <summary>
    /// Skin tones for the Face of the people written out below. Each of them picks one of the four,
    /// so changing a value here recolours several at once: Dark, for example, is shared by Juno and
    /// Tansy, and Brown by Tobb, Wick and Bell.
    /// </summary>
    private const uint Fair = 0xFAD7B8, Tanned = 0xE3A878, Brown = 0xB9784E, Dark = 0x8A5638;

    /// <summary>
    /// Built when the class is first initialised, and it reads Country.Places and the lists of
    /// LanternSong, SingingStones and Saplings on the way. Their own initialisers may use the id
    /// constants above, which are fixed at compile time, but if one of them read All during this
    /// build it would get null. Portals are sorted by Npc, so their order here doesn't hang on the
    /// order of the places. A portal's entry takes over only number and name; sign, talk and
    /// interactions keep their defaults.
    /// </summary>
    public static IReadOnlyList<Person> All { get; } =
    [
        new(Brindle, "Captain Brindle")
        {
            // The fullest entry, good as a pattern. Talk opens with what he says, followed by the
            // answers one can give. Lead(2101) goes with the entry of More that has the number
            // 2101, so both must be changed together; End closes the talk. Interactions follow the
            // order told at that property: 101 is his talk, 134 his calls. One number stands for
            // all calls together: Pim has two lines in Calls but only 131 for them. Juno has no
            // Talk, so Fly comes first and 135 last.
            Sign = "anchor",
            Clothes = new(0x2F4A86, 0xE9B44C, 0xEFE6D8, 0x4A3A46) { Skirt = 0.2f }, Hair = (2, 0xB9B4C4), Hat = "hat_captain",
            Face = new() { Skin = Tanned, Beard = Beard.Full, Hair = 0xE6E2EC, Eyes = 0x4C8FC0 }, Work = "watch",
            Talk = [Say(Brindle, "Welcome ashore! The harbour is small, but the horizon is the usual size."),
                Ask("What should I do here?", Lead(2101)), Ask("And when my list is empty?", Lead(2102)),
                Ask("Fair winds, Captain.", End)],
            More =
            [
                (2101, [Say(Brindle, "Meet people. Help where you can. Hit what bites. "
                    + "If you don't know where to go, tap your list: it knows the way."), Ask("Thank you.", End)]),
                (2102, [Say(Brindle, "Then the day is yours! Each morning the saplings are thirsty again and the singing stones "
                    + "want to play. Or count the gulls with me. They won't stand still."),
                    Say(Brindle, "If your purse is heavy: Tobb forges one thing a year that is worth it, "
                        + "and Granny Fennel knows a hog who would carry you for good."), Ask("Aye, Captain.", End)]),
            ],
            Calls = ["Mind the third plank. It minds you."], Interactions = [101, 134],
        },
        new(Marla, "Marla Quill")
        {
            Sign = "letter",
            Clothes = new(0x9C4F7C, 0xF4D9A8, 0x6B5B73, 0x7A4E35) { Skirt = 0.22f }, Woman = true, Hair = (1, 0x8A5A3B),
            Face = new() { Skin = Fair, Eyes = 0x6B8A4A, Freckles = true }, Glasses = "face_glasses",
            Work = "write", Left = "tool_letter", Right = "tool_quill", Interactions = [102],
            Talk = [Say(Marla, "Letters, parcels, the odd postcard. If somebody thinks of you, it comes through here."),
                Ask("Is there anything for me?", Serve("UI_Sys_MailPanel")), Ask("I'll look into my letters later.", End)],
        },
        new(Tobb, "Tobb Anvil")
        {
            Sign = "hammer",
            Clothes = new(0x7D5A44, 0xC9453F, 0x4B4456, 0x4A3A33) { Apron = true, LongSleeves = false }, Hair = (1, 0x3F3340),
            Face = new() { Skin = Brown, Beard = Beard.Short, Hair = 0x2F2530, Eyes = 0x4A3428, Brows = 1.5f },
            Work = "hammer", Right = "tool_hammer", Interactions = [103],
            Talk = [Say(Tobb, "If it's sharp, I made it. If it's blunt, you did that."),
                Ask("Show me your weapons.", Shop(Shops.Weapons)), Ask("Show me your clothes.", Shop(Shops.Clothes)),
                Ask("Another time.", End)],
        },
        new(Fennel, "Granny Fennel")
        {
            Sign = "bowl",
            Clothes = new(0x5E9E6E, 0xF4EAD6, 0x8F7BA8, 0x7A4E35) { Skirt = 0.26f, Scarf = true, Apron = true }, Woman = true,
            Hair = (2, 0xE6E2EC), Face = new() { Skin = Fair, Eyes = 0x7A9AC0, Rosy = true, Hair = 0xD8D2DE },
            Work = "stir", Right = "tool_ladle", Interactions = [104],
            Talk = [Say(Fennel, "Sit down, dear. Something is always on the stove, and most of it is for you."),
                Ask("What do you have for bruises?", Shop(Shops.Remedies)), Ask("I'm fine, Granny.", End)],
        },
        new(Odo, "Master Odo")
        {
            Sign = "book",
            Clothes = new(0x6B5AA8, 0xF2C75C, 0x4B4456, 0x4A3A46) { Skirt = 0.28f, Cape = true }, Hair = (2, 0xF4F1F8),
            Face = new() { Skin = Fair, Beard = Beard.Long, Hair = 0xF4F1F8, Eyes = 0x7C5BC2, Brows = 1.6f },
            Glasses = "face_glasses", Work = "read", Left = "tool_book", Interactions = [105],
            Talk = [Say(Odo, "Everybody becomes something. The trick is to notice when."),
                Ask("What could I become?", Serve("UI_Sys_ChangeJobPanel")), Ask("I'll keep an eye on it.", End)],
        },
        new(Pim, "Pim")
        {
            Sign = "kite",
            Clothes = new(0xE8574F, 0xFFF3D9, 0x4F86C6, 0x7A4E35) { LongSleeves = false }, Hair = (1, 0xE7C46A), Scale = 0.74f,
            Face = new() { Skin = Tanned, Freckles = true, Eyes = 0x4FA36A, Rosy = true }, Work = "play",
            Talk = [Say(Pim, "There are hogs with gardens on their backs. Whole gardens! And who saw them first? Me!"),
                Say(Pim, "And I collect cards! There are nine: hog, puddling, lantern beetle, cloudram, sootling, thornfox, "
                    + "cobblesnail, paper crane and a grumpy stump. When you have all of them, I want to see yours."),
                Ask("Well seen, Pim.", End)],
            Calls = ["A garden! With feet!", "I'm not making it up. I made up the dragon. That was Tuesday."],
            Interactions = [106, 131],
        },
        new(Wick, "Wick")
        {
            Sign = "lamp",
            Clothes = new(0x3F4A66, 0xFFD257, 0x39415A, 0x3A2A38) { Scarf = true, Cape = true }, Hair = (1, 0x5B4636),
            Face = new() { Skin = Brown, Eyes = 0xC98A2F, Beard = Beard.Chin, Hair = 0x3F2F28 },
            Work = "lean", Right = "weapon_lampstaff", Interactions = [107],
            Talk = [Say(Wick, "The wood whispers. Mostly it whispers 'Wick, you forgot your hat'."), Ask("Keep warm.", End)],
        },
        new(Sorrel, "Ranger Sorrel")
        {
            Sign = "pinetree",
            Clothes = new(0x557A3F, 0xC98B4A, 0x6B5B45, 0x5B4030) { Skirt = 0.16f, Cape = true }, Woman = true,
            Hair = (2, 0xC9653F), Face = new() { Skin = Tanned, Eyes = 0x4F8A4A, Freckles = true }, Work = "watch",
            Talk = [Say(Sorrel, "Walk softly. Everything here has just sat down."), Ask("I will.", End)], Interactions = [108],
        },
        new(Juno, "Vezoz Juno")
        {
            Sign = "airballoon",
            Clothes = new(0xD98B3A, 0x4F86C6, 0xF0E3D0, 0x5B4636) { Scarf = true }, Woman = true, Hair = (1, 0x4B3A52),
            Hat = "hat_straw", Face = new() { Skin = Dark, Eyes = 0x5A3A28, Rosy = true }, Work = "wave",
            Calls = ["Who flies the balloon? The Vezoz does. That's me! It goes wherever you've a mind to."],
            Interactions = [Fly, 135],
        },
        new(Dusty, "Dusty")
        {
            Sign = "broom",
            Clothes = new(0x6E6478, 0xB8AEC4, 0x554C60, 0x3A2A38) { Apron = true }, Hair = (2, 0x8C8494),
            Face = new() { Skin = Fair, Beard = Beard.Moustache, Hair = 0x8C8494, Eyes = 0x6A6A7A, Brows = 1.5f },
            Work = "sweep", Right = "tool_broom", Interactions = [109, 132],
            Talk = [Say(Dusty, "It's not dirty down here. It's seasoned."), Ask("If you say so.", End)],
            Calls = ["Who's there? If it's the wind: wipe your feet."],
        },
        new(Holm, "Keeper Holm")
        {
            Sign = "shield",
            Clothes = new(0x3F7A86, 0xF2C75C, 0x39415A, 0x4A3A46) { Plates = true }, Hair = (1, 0x6A4A34),
            Face = new() { Skin = Tanned, Beard = Beard.Moustache, Hair = 0x6A4A34, Eyes = 0x4C7FB8, Brows = 1.3f },
            Work = "lean", Right = "tool_spear", Interactions = [114],
            Talk = [Say(Holm, "A guild is a group of people who share a biscuit tin. The rest is paperwork."),
                Ask("Which guilds are there?", Serve("UI_Sys_GuildPanel")), Ask("I want to found one.", Shop(Shops.Papers)),
                Ask("I'll think about it.", End)],
        },
        new(Bell, "Bell the Shepherd")
        {
            Sign = "cloud",
            Clothes = new(0xE9DCC4, 0x8FBB5A, 0x7A5B45, 0x5B4030) { Skirt = 0.2f }, Woman = true, Hair = (1, 0xD9A85A),
            Hat = "hat_straw", Face = new() { Skin = Brown, Eyes = 0x5B4030, Freckles = true },
            Work = "lean", Right = "tool_crook", Interactions = [115, 133],
            Talk = [Say(Bell, "My rams have floated off again. They only let go of their wool when somebody knocks. "
                + "South of here, if you feel like knocking."), Ask("I'll see.", End)],
            Calls = ["Down, Nimbus! ... No. Down. DOWN.", "He's a very good ram. He's just up there."],
        },
        new(Stranger, "The Stranger")
        {
            Clothes = new(0x8A3F4F, 0xE9B44C, 0x4B4456, 0x3A2A38) { Skirt = 0.18f, Scarf = true }, Hair = (2, 0x3F3340),
            Face = new() { Skin = Fair, Beard = Beard.Chin, Hair = 0x3F3340, Eyes = 0xA9403F, Brows = 1.4f }, Work = "guard",
        },
        new(Lotte, "Lotte")
        {
            Sign = "ticket",
            Clothes = new(0xD9534F, 0xFFD257, 0x6B5AA8, 0x7A4E35) { Skirt = 0.24f, Apron = true }, Woman = true,
            Hair = (2, 0x8A3F4F), Face = new() { Skin = Fair, Rosy = true, Eyes = 0x8A5A3B }, Work = "stir", Right = "tool_ladle",
            Talk = [Say(Lotte, "One ticket, one wish! Everybody wins something. Sometimes it's a paper boat."),
                Ask("Let me try my luck.", Open("UI_Sys_LotteryPanel"), End), Ask("No, thank you. I have a boat.", End)],
            Interactions = [116],
        },
        new(Finn, "Finn Fiddle")
        {
            Sign = "violin",
            Clothes = new(0x2F7F86, 0xF4D9A8, 0x4B4456, 0x5B4030) { Scarf = true }, Hair = (1, 0xC9653F), Hat = "hat_straw",
            Face = new() { Skin = Tanned, Beard = Beard.Short, Hair = 0xC9653F, Freckles = true, Eyes = 0x3F8A86 },
            Work = "fiddle", Left = "tool_fiddle", Right = "tool_bow", Interactions = [117],
            Talk = [Say(Finn, "I know seven notes, and a secret: harbour songs read the same from both ends."),
                Ask("Play on.", End)],
        },
        new(Tansy, "Tansy")
        {
            Sign = "musicnote",
            Clothes = new(0xF2A33C, 0x5AA9FA, 0x7A5B8A, 0x7A4E35) { Skirt = 0.22f, Scarf = true }, Woman = true,
            Hair = (1, 0x3F3340), Face = new() { Skin = Dark, Eyes = 0x6B4A2C }, Work = "wave", Interactions = [118],
            Talk = [Say(Tansy, "When the lamps go up, the harbour sings. We only have to find out what."),
                Ask("What is the plan?", Open("UI_Sys_Season_EvePlayPanel"), End), Ask("I'll hum along.", End)],
        },
        new(Stump, "Old Grumblestump", "creature_grumblestump") { Scale = 0.55f },
        .. Country.Places.SelectMany(place => place.Portals).OrderBy(portal => portal.Npc)
            .Select(portal => new Person(portal.Npc, portal.Name, "portal_gate")),
        new(CloverPatch, "Honeyclover", "gather_honeyclover")
        {
            Sign = "flower", Gives = Items.Honeyclover, Interactions = [120],
        },
        new(WhispercapPatch, "Whispercap", "gather_whispercap")
        {
            Sign = "mushroom", Gives = Items.Whispercap, Interactions = [121],
        },
        new(FirstLetterbox, "The First Letterbox", "gather_letterbox") { Sign = "mailbox", Interactions = [122] },
        new(SailingBoat, "Paper Boat", "paper_boat"),
        .. LanternSong.People, .. SingingStones.People, .. Saplings.People,
    ];

    /// <summary>Who is neither dressed nor a creature: letterboxes, saplings, gates.</summary>
    public static IEnumerable<Person> Things => All.Where(person => person.Clothes is null
        && Creatures.All.All(creature => creature.Model != person.Model));

    /// <summary>
    /// Searches from the front at each call and throws InvalidOperationException when nobody has
    /// the id, so it suits only ids known to be in All. It never returns null. The parameter is
    /// long while Person.Id is int; the id is widened for the comparison, so a number beyond the
    /// range of int simply finds nobody.
    /// </summary>
    public static Person Of(long id) => All.First(person => person.Id == id);
}
