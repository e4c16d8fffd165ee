/*
 * Turns the tables of creatures, people, neighbours, guilds, items, jobs, skills, quests and
 * places into Topics: words to notice, with ready sentences to answer with. Each row goes through
 * the overload of Of for its type, and these share Names for the words, Listed for enumerations,
 * and SpotOf and Spot for directions. OfSelf makes its two topics directly, from the neighbour who
 * speaks. No Topic is kept: Things builds its whole list at each read, and Places works while it
 * is enumerated, so a caller that needs them often should hold on to the result.
 */
using System.Numerics;

namespace OrrinKRAE.Content;

/// <summary>Something that one can be asked about.</summary>
/// <param name="Words">The names by which it is noticed: words, or some words in a row.</param>
/// <param name="What">What it is, or what it is good for.</param>
/// <param name="Where">Where it is, or how one comes by it.</param>
/// <param name="Sale">Who takes it from one.</param>
/// <param name="More">What there is to say when somebody asks again.</param>
public sealed record Topic(string[] Words, string What, string Where = "", string Sale = "", string More = "");

/// <summary>What everybody in the harbour can tell about whatever has a name. It is read off the country itself.</summary>
public static class Lore
{
    /// <summary>Whoever stands farther from every landmark is found by the points of the compass.</summary>
    private const float NearLandmark = 8;

    /// <summary>Other names that players use.</summary>
    private static readonly Dictionary<int, string[]> Nicknames = new()
    {
        [Creatures.MossHog] = ["hog"], [Creatures.LanternBeetle] = ["beetle"],
        [Creatures.Cloudram] = ["cloud ram", "ram", "sheep"],
        [Creatures.Thornfox] = ["thorn fox", "fox", "foxes", "thornfoxes"], [Creatures.Cobblesnail] = ["cobble snail", "snail"],
        [Creatures.PaperCrane] = ["crane"], [Creatures.OldGrumblestump] = ["grumblestump", "stump", "boss"],
        [People.Marla] = ["marla"], [People.Tobb] = ["tobb"], [People.Fennel] = ["fennel", "granny"], [People.Odo] = ["odo"],
        [People.Brindle] = ["brindle", "captain"], [People.Sorrel] = ["sorrel", "ranger"], [People.Juno] = ["juno", "vezoz"],
        [People.Holm] = ["holm"], [People.Bell] = ["bell", "shepherd"], [People.Finn] = ["finn"],
        [People.Stranger] = ["stranger"], [Neighbours.BosunHake] = ["hake"],
        [Items.SunPenny] = ["sun pennies", "pennies"], [Items.Whispercap] = ["mushroom"], [Items.Honeyclover] = ["clover"],
        [Items.HogWhistle] = ["great moss hog", "whistle"],
        [(int)Harbour.Entry] = ["harbour", "harbor", "town"], [(int)Meadow.Entry] = ["meadow"],
        [(int)Wood.Entry] = ["wood", "forest"], [(int)Cellar.Entry] = ["cellar", "lamp cellar"],
    };

    /// <summary>What people are known for, if not just for what they sell.</summary>
    private static readonly Dictionary<int, string> Trades = new()
    {
        [People.Brindle] = "ties up the boats, and knows what there is to do",
        [People.Marla] = "keeps everybody's letters", [People.Tobb] = "sells weapons and clothes",
        [People.Fennel] = "cooks, and sells what is good for bruises", [People.Odo] = "gives people their jobs",
        [People.Pim] = "collects cards of creatures, and is small", [People.Wick] = "lights the lamps in the wood",
        [People.Sorrel] = "looks after the meadow", [People.Juno] = "flies you about the country with her balloon",
        [People.Dusty] = "sweeps the cellar and tells stories", [People.Holm] = "has the list of all guilds",
        [People.Bell] = "keeps the rams, when they let her", [People.Stranger] = "lives in a tent, and is very good at sitting",
        [People.Lotte] = "has the raffle", [People.Finn] = "plays the fiddle", [People.Tansy] = "collects the notes of our song",
    };

    /// <summary>Everything but the places themselves.</summary>
    public static IEnumerable<Topic> Things =>
    [
        new(["warden or lampwright", "warden or a lampwright", "lampwright or warden", "lampwright or a warden", "which job",
            "which class", "best job", "best class"],
            "Wardens stand in front with a blade and a shield. Lampwrights fight from afar, with light, and heal better. Both "
                + "get home for supper, so take what you like. Master Odo explains the rest."),
        .. Creatures.All.Select(Of), .. People.All.Where(person => person.Clothes is not null).Select(Of),
        .. Neighbours.All.Select(Of), .. Guilds.All.Select(Of),
        .. Items.All.Where(item => item.Type != Items.Money || item.Id == Items.SunPenny).Select(Of),
        .. Jobs.All.Where(job => job.Open).Select(Of), .. Jobs.Skills.Where(skill => skill.Job != 0).Select(Of),
        .. Quests.All.Select(Of),
    ];

    /// <summary>
    /// A lazy query: the sentences are made anew each time somebody enumerates it, not when the
    /// property is read.
    /// </summary>
    public static IEnumerable<Topic> Places => Country.Places.Select(Of);

    /// <summary>Where a kind of creature lives.</summary>
    public static string HomeOf(Creature creature) => string.Join(", and ",
        Country.Places.Select(place => (Place: place, Spawns: place.Spawns.FindAll(spawn => spawn.Creature == creature.Id)))
            .Where(home => home.Spawns.Count > 0).Select(home => home.Spawns is [var only]
                ? Spot(home.Place, new(only.X, only.Z)) : $"all over {home.Place.Name}"));

    /// <summary>What everybody can tell of himself.</summary>
    public static IEnumerable<Topic> OfSelf(Neighbour self) =>
    [
        new(["where are you", "where you are", "where you at"], $"I'm {Spot(Country.Places[0], self.At ?? default)}."),
        new(["your level", "your job", "your class", "level are you", "class are you", "job are you"],
            $"I'm a {Jobs.Of(self.Job).Name}, level {self.Level}."),
    ];

    private static Topic Of(Creature creature)
    {
        // Cards are left out of the spoil, so a creature that drops them doesn't give it away
        // here.
        string[] leaves = [.. creature.Drops.Where(drop => Items.Of(drop.Item).Type != Items.Card)
            .Select(drop => Items.Of(drop.Item).Name)];
        // The phrase brings both of its commas along, so the sentence reads well with it (\"is
        // level 5, doesn't wait for you to begin, and lives\") and without it (\"is level 5 and
        // lives\").
        string temper = creature.Fierce ? ", doesn't wait for you to begin," : "";
        return new(Names(creature.Name, creature.Id),
            $"{Named(creature, "The")} is level {creature.Level}{temper} and lives {HomeOf(creature)}. "
                + $"Left behind after a fight: {Listed(leaves, "or")}.",
            $"{Named(creature, "The")} lives {HomeOf(creature)}.");
    }

    /// <summary>There are many of each kind, but only one who has a name of his own.</summary>
    private static string Named(Creature creature, string article) =>
        creature.Id == Creatures.OldGrumblestump ? creature.Name : $"{article} {creature.Name}";

    /// <summary>
    /// SpotOf throws for an id that is placed nowhere, so whoever passes the clothes filter in
    /// Things needs a stand or a task point in some place, or reading Things fails.
    /// </summary>
    private static Topic Of(Person person)
    {
        string[] sells = [.. Shops.All.Where(shop => shop.Keeper == person.Id).SelectMany(shop => shop.Shelves)
            .Select(shelf => shelf.Name.ToLowerInvariant())];
        // An entry in Trades wins over the wares. Without one, the shelves of the person's shops
        // are listed, and somebody with neither is \"one of us\".
        string known = Trades.GetValueOrDefault(person.Id, sells.Length == 0 ? "is one of us" : $"sells {Listed(sells, "and")}");
        // Some only come when somebody has to see them.
        bool stays = Country.Places.Any(place => place.Stands.Exists(stand => stand.Npc == person.Id));
        // Only stands count for staying, while SpotOf also looks at task points. Somebody who has
        // just a task point is therefore still found, but with \"Sometimes you find\".
        return new(Names(person.Name, person.Id), $"{person.Name} {known}. "
            + $"{(stays ? "You" : "Sometimes you")} find {(person.Woman ? "her" : "him")} {SpotOf(person.Id)}.");
    }

    private static Topic Of(Neighbour neighbour)
    {
        string who = $"{neighbour.Name} is a {Jobs.Of(neighbour.Job).Name}, level {neighbour.Level}";
        // The first name is one more word to be noticed by. A position is read as lying in the
        // first of Country.Places, so that entry has to stay the place where neighbours stand; no
        // position means that the neighbour is away.
        return new([.. Names(neighbour.Name, neighbour.Id), neighbour.FirstName], neighbour.At is { } at
            ? $"{who}, and stands {Spot(Country.Places[0], at)}." : $"{who}, and away at the moment.");
    }

    /// <summary>
    /// The word \"guild\" is part of both phrases, before or after, so the bare name of a guild
    /// isn't among the words.
    /// </summary>
    private static Topic Of(Guilds.Guild guild) => new([$"{guild.Name} guild", $"guild {guild.Name}"],
        $"The {guild.Name}? They say: \"{guild.Announce}\" Keeper Holm has them on his list.");

    private static Topic Of(Item item)
    {
        string[] deeds = [.. Facts.Deeds(item)];
        // What it is there for tells already who wants it.
        string wanted = item.Use.Length > 0 ? "" : string.Join(" ", Quests.All.Where(quest => quest.Giver != 0
                && quest.Goals.Any(goal => goal.Target[0] is GoalKind.Collect or GoalKind.Give && goal.Target[1] == item.Id))
            .Take(1).Select(quest => $"{People.Of(quest.Giver).Name} asks for some."));
        // 1 and 2 name the two markets, and any other value falls through to the answer that
        // nobody buys it.
        string sale = item.Trade switch
        {
            1 => $"The exchange takes {It(item)}: see Trade in your menu.",
            2 => $"Only the auctions take {It(item)}: see your menu.",
            _ => $"Nobody buys {It(item)} from you. I'd keep {It(item)}.",
        };
        // The deeds come without a full stop and get one here. The wish of a quest giver comes
        // last and is often empty, which would leave a blank at the end: Trim takes it off.
        string what = string.Join(" ", deeds.Select(deed => $"{deed}.").Append(item.Desc).Append(wanted)).Trim();
        return new(Names(item.Name, item.Id), $"{item.Name}? {what}", $"{item.Name}? {Sources(item)}", $"{item.Name}? {sale}");
    }

    /// <summary>Boots, glasses and pennies are several.</summary>
    private static string It(Item item) =>
        item.Name.EndsWith('s') && !item.Name.EndsWith("ss", StringComparison.Ordinal) ? "them" : "it";

    /// <summary>The two best ways to come by something.</summary>
    private static string Sources(Item item)
    {
        string it = It(item);
        // These queries run only when they are spread into the array of ways below, and Take(1)
        // there stops after the first shop.
        var shops = Shops.Wares.Where(ware => ware.Item == item)
            .Select(ware => $"{People.Of(ware.Shop.Keeper).Name} sells {it} for {item.Price:N0} gold, "
                + $"{SpotOf(ware.Shop.Keeper)}.");
        var grows = People.All.Where(person => person.Gives == item.Id)
            .Select(person => $"You can pick {it} {SpotOf(person.Id)}.");
        // The creature with the best chance comes first, and it is the one that gets named. On
        // equal chances the order of Creatures.All decides, because the sort is stable.
        var drops = Creatures.All.Where(creature => creature.Drops.Any(drop => drop.Item == item.Id))
            .OrderByDescending(creature => creature.Drops.First(drop => drop.Item == item.Id).Chance)
            .Select(creature => $"{Named(creature, "The")} leaves {it}{Seldom(creature, item)}, {HomeOf(creature)}.");
        // Take(1) makes each market count once, however many supplies or lots have the item. With
        // both, Listed gives \"on the exchange and at the auctions\"; with none, the sentence is
        // dropped.
        string[] markets = [.. Trade.Supplies.Where(supply => supply.Item == item.Id).Take(1).Select(_ => "on the exchange"),
            .. Trade.Lots.Where(lot => lot.Item == item.Id).Take(1).Select(_ => "at the auctions")];
        string[] trade = markets.Length == 0 ? [] : [$"Look for {it} {Listed(markets, "and")}: see Trade in your menu."];
        var clothes = Jobs.All.Where(job => job.Clothes == item.Id)
            .Select(job => $"Master Odo gives {it} to whoever becomes a {job.Name}.");
        string[] prizes = Raffle.Holds(item.Id) ? [$"You can win {it} in Lotte's raffle."] : [];
        var thanks = Quests.All.Where(quest => quest.Gifts.Any(gift => gift.Item == item.Id))
            .Select(quest => $"You get {it} for \"{quest.Name}\".");
        // Two items have ways that can't be read off the tables, so their sentences are written
        // out here, and they stand first in the list below.
        string[] thanked = item.Id switch
        {
            Raffle.Ticket => [$"Lotte gives you one for {Raffle.Price} Sun Pennies."],
            Items.SunPenny => ["Each movement of our song brings you some, and so do the Singing Stones."],
            _ => [],
        };
        // The order is the ranking, since just the first two sentences are told. An item that is
        // sold in a shop, left by a creature and won in the raffle is explained by the shop and
        // the creature; the raffle goes unsaid. To make a way more likely to be heard, move it
        // forward.
        string[] ways = [.. thanked, .. shops.Take(1), .. clothes, .. grows, .. drops.Take(1), .. trade, .. prizes,
            .. thanks.Take(1)];
        return ways.Length == 0 ? $"Nobody here sells {it}." : string.Join(" ", ways.Take(2));
    }

    /// <summary>
    /// Expects a creature that drops the item, as First throws otherwise; Sources has filtered for
    /// that. A chance of 199 adds the words, 200 doesn't. The leading blank belongs to them, so
    /// that nothing is left over without them.
    /// </summary>
    private static string Seldom(Creature creature, Item item) =>
        creature.Drops.First(drop => drop.Item == item.Id).Chance < 200 ? " now and then" : "";

    private static Topic Of(Job job)
    {
        var (level, jobLevel) = SharedRules.LevelsForJob(job.Rank);
        // A job that follows directly on Novice needs no hint; any other names the job that one
        // must have before it.
        string before = job.Parent == Jobs.Novice ? "" : $" {Jobs.Of(job.Parent).Name}s only.";
        return new([job.Name], job.Desc, $"Ask Master Odo, {SpotOf(People.Odo)}. He makes you a {job.Name} at level {level}, "
            + $"with job level {jobLevel}.{before}");
    }

    /// <summary>
    /// The facts can run over several lines, and an answer is one line, so line breaks become
    /// blanks.
    /// </summary>
    private static Topic Of(Skill skill) => new([skill.Name], $"{skill.Name}? {Facts.Of(skill, 1)}".Replace('\n', ' '),
        $"{skill.Name} is for {Jobs.Of(skill.Job).Name}s. They find it under Skills.");

    /// <summary>
    /// A name that ends in a question mark already doesn't get a second one.
    /// </summary>
    private static Topic Of(Quest quest) => new([quest.Name],
        $"\"{quest.Name}\"{(quest.Name.EndsWith('?') ? "" : "?")} {quest.Desc}");

    private static Topic Of(Place place)
    {
        // The ways in are found from the other side: every portal, in whichever place, whose Scene
        // is this Entry. Each part ends with its own full stop, hence the capital in \" Or \". The
        // gate at (3, 48) in the meadow is 7.8 from the notice board, so the harbour is reached
        // \"through the gate by the notice board in Clover Meadow.\"
        string ways = string.Join(" Or ", Country.Places.SelectMany(from => from.Portals.Where(gate => gate.Scene == place.Entry)
            .Select(gate => $"through the gate {Spot(from, new(gate.X, gate.Z))}.")));
        string flight = place.HasMap ? " Juno flies you there, too: she has the balloon." : "";
        // A kind may have several spawns in one place but is named once, weakest first. A spawn
        // whose creature is missing from Creatures.All makes First throw.
        string[] creatures = [.. place.Spawns.Select(spawn => Creatures.All.First(creature => creature.Id == spawn.Creature))
            .DistinctBy(creature => creature.Id).OrderBy(creature => creature.Level)
            .Select(creature => $"{Named(creature, "the")} (level {creature.Level})")];
        string lives = creatures.Length == 0 ? "Nothing there bites." : $"There you meet {Listed(creatures, "and")}.";
        return new(Names(place.Name, (int)place.Entry), $"{place.Name}? {lives}", $"{place.Name} is {ways}{flight}");
    }

    /// <summary>
    /// \"Clover Meadow\" gives \"Clover Meadow\", \"CloverMeadow\" and the nickname \"meadow\".
    /// Creatures, people, items and places look up the same dictionary, so their ids must not
    /// overlap, or one would answer to the nicknames of another.
    /// </summary>
    private static string[] Names(string name, int id) =>
        [name, name.Replace(" ", "", StringComparison.Ordinal), .. Nicknames.GetValueOrDefault(id, [])];

    /// <summary>
    /// No names give an empty text, one name stands alone, and three give \"a, b or c\" with \"or\"
    /// as the last word.
    /// </summary>
    public static string Listed(string[] names, string last) =>
        names.Length < 2 ? string.Join("", names) : $"{string.Join(", ", names[..^1])} {last} {names[^1]}";

    /// <summary>Where somebody stands, or the middle of where something grows.</summary>
    public static string SpotOf(int npc)
    {
        // The first place in the order of Country.Places that has the id wins, and later ones
        // aren't looked at. Several spots there are averaged: the five clover patches of the
        // meadow have their middle at (50.6, 73.4), although none of them grows at that point.
        foreach (Place place in Country.Places)
        {
            Vector2[] spots = [.. place.Stands.Where(stand => stand.Npc == npc).Select(stand => new Vector2(stand.X, stand.Z)),
                .. place.TaskPoints.Values.Where(point => point.Npc == npc).Select(point => point.At)];
            if (spots.Length > 0)
                return Spot(place, spots.Aggregate(Vector2.Add) / spots.Length);
        }
        // Stops on content that doesn't fit together, instead of telling players a wrong spot.
        throw new InvalidDataException($"{npc} stands nowhere.");
    }

    private static string Spot(Place place, Vector2 at)
    {
        // The nearest landmark wins, and one at exactly 8 is too far already. With none in reach
        // the result is null, and the compass takes over.
        var near = place.Landmarks.Where(mark => Vector2.Distance(new(mark.X, mark.Z), at) < NearLandmark)
            .OrderBy(mark => Vector2.Distance(new(mark.X, mark.Z), at)).Select(mark => mark.Words).FirstOrDefault();
        // Compass ends in \"of\", so the joined text would read \"in the north of in Clover
        // Meadow\"; the replacement takes the second \"in\" out. Dividing by the size brings the
        // position to the range from 0 to 1 that Compass expects.
        return $"{near ?? Compass(at / place.Size)} in {place.Name}".Replace("of in", "of", StringComparison.Ordinal);
    }

    /// <param name="at">From 0 to 1, from the west to the east and from the south to the north.</param>
    private static string Compass(Vector2 at)
    {
        const float Low = 0.4f, High = 0.6f;
        // In a place of size 96, (24, 24) becomes (0.25, 0.25) and gives \"south-west\". A value
        // from 0.4 to 0.6, both included, adds no word, so (48, 80) is just \"north\" and (48, 48)
        // is the middle.
        string north = at.Y < Low ? "south" : at.Y > High ? "north" : "", east = at.X < Low ? "west" : at.X > High ? "east" : "";
        string dash = north.Length > 0 && east.Length > 0 ? "-" : "";
        return north.Length + east.Length == 0 ? "in the middle of" : $"in the {north}{dash}{east} of";
    }
}
