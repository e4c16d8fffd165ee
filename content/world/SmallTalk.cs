/*
 * Holds the phrases that sort what a player writes, and the answers that go with them; it does no
 * matching itself. Questions, Same, Taste, Sale and Where mark kinds of question, Manners pairs
 * each Manner with its phrases, and Wishes and Advice pair words with answers. Those answers are
 * built once, when the class initialises, from rules, places and prices of other classes, so a
 * failure there surfaces here. Braces in a plain string, such as {next}, stay in the text for the
 * server, while a string marked with $ fills them in at once. Phrases are lower case without
 * apostrophes, like "whats".
 */
namespace OrrinKRAE.Content;

/// <summary>What somebody can say that is no question about the country.</summary>
public enum Manner
{
    /// <summary>
    /// The first member, so its value is 0, and a Manner that nobody has set reads as Hello:
    /// whoever finds no manner has to say so in another way. Its "anybody here" also holds
    /// "anybody" from Questions.
    /// </summary>
    Hello,
    /// <summary>
    /// Its phrases overlap with wider lists: "how are you" holds "how" from Questions, and "are you
    /// ok" holds "are you" from Opinion. Going by those shorter ones alone would miss that this is
    /// a greeting.
    /// </summary>
    HowAreYou,
    /// <summary>
    /// "no thanks" and "no thank you" stand under No, although they hold phrases of this manner.
    /// Whoever looks for "thanks" alone would take a refusal for gratitude.
    /// </summary>
    Thanks,
    /// <summary>
    /// "have to go" may be only the beginning of something else: "i have to go to the pier" also
    /// holds "go to" from Where and "pier" from Advice.
    /// </summary>
    Bye,
    /// <summary>
    /// "you are funny" belongs here, "thats funny" to Laughter, and "something funny" asks for the
    /// joke in Advice. So "funny" by itself decides nothing, and must not be added as a single
    /// word.
    /// </summary>
    Praise,
    /// <summary>
    /// "excuse me" often opens a question: "excuse me, where is the pier" also holds "where" from
    /// Questions and "pier" from Advice, and the apology is then the least of it.
    /// </summary>
    Sorry,
    /// <summary>
    /// "ha" makes sense only as a whole word: compared letter by letter, it would also be found in
    /// "what" and "hat". The same goes for short ones elsewhere, such as "hi" in "this".
    /// </summary>
    Laughter,
    /// <summary>
    /// Some of these are only beginnings, such as "i found a" and "i got a", and the thing comes
    /// after them. "i got a new hat" therefore also holds "hat", which has a topic of its own in
    /// Advice.
    /// </summary>
    Joy,
    /// <summary>
    /// Some of the sorrow here has practical advice, too: "i died" holds "died" from the topic on
    /// healing, and "i lost" holds "lost", which is in Questions and in the last topic of Advice.
    /// </summary>
    Woe,
    /// <summary>
    /// The most entangled of them: "are you sure" also holds "are you" from Opinion and "sure" from
    /// Yes, and "not really" under No holds "really" from here. The longer phrase carries the
    /// meaning each time.
    /// </summary>
    Doubt,
    /// <summary>
    /// Mostly openings, with the matter itself still to follow. They are wide: "are you real"
    /// begins with "are you" but has its own topic in Advice, and "do you like" is in Taste as
    /// well.
    /// </summary>
    Opinion,
    /// <summary>
    /// Short words that turn up inside other phrases: "ok" is in "are you ok" of HowAreYou, and
    /// "sure" in "are you sure" of Doubt. Neither of those agrees to anything.
    /// </summary>
    Yes,
    /// <summary>
    /// "no" is also part of "oh no", which is under Woe, and its two letters are in "know" and
    /// "now". It has to stand as a word, and by itself, to be a refusal.
    /// </summary>
    No,
}

/// <summary>
/// The words by which the neighbours understand what is meant, and the advice that all of them give. Some of it is about whoever
/// asks: what stands in braces the server fills in.
/// </summary>
public static class SmallTalk
{
    /// <summary>One of these words, or a question mark, makes a question.</summary>
    public static string[] Questions { get; } =
    [
        "what", "where", "who", "how", "which", "when", "why", "whats", "wheres", "need", "looking for", "want", "help", "im new",
        "i am new", "new here", "stuck", "lost", "tell me", "anyone", "anybody", "shall", "should", "bored", "is there",
        "are there", "cant find", "cannot find", "is it", "can i", "can we", "can you", "do you", "does",
    ];

    /// <summary>Asks once more about what was just told.</summary>
    public static string[] Same { get; } =
    [
        "get it", "find it", "get them", "find them", "find him", "find her", "get one", "find one", "buy it", "buy one",
        "buy them", "where is it", "where is that", "where are they", "where is he", "where is she", "what is it", "what is that",
        "it good for", "it for", "them for", "with it", "with them", "use it", "use them", "does it", "do they", "sell it",
        "sell them", "get there", "where exactly",
    ];

    /// <summary>Asks what nobody wants to hear facts about.</summary>
    public static string[] Taste { get; } =
    [
        "do you like", "do you love", "do you want a", "do you have a", "whats your favourite", "what is your favourite",
        "which is your favourite",
    ];

    /// <summary>Asks how to get rid of something.</summary>
    public static string[] Sale { get; } =
        ["i sell", "we sell", "to sell", "can sell", "sell my", "get rid", "who buys", "who wants"];

    /// <summary>Asks where something is, or how to come by it.</summary>
    public static string[] Where { get; } =
    [
        "where", "wheres", "find", "get", "buy", "sells", "who has", "who drops", "what drops", "cost", "price", "how much",
        "become", "way to", "go to", "looking for", "need", "come by", "farm", "earn", "win",
    ];

    /// <summary>
    /// Every Manner has its entry here; for a new one without an entry, the indexer would throw
    /// KeyNotFoundException. Entries are set by index, so a manner written twice would not fail:
    /// the later phrases would silently replace the earlier ones. Phrases overlap between manners,
    /// and a Dictionary promises no order when it is enumerated, so the order written here is no
    /// way to rank two matches.
    /// </summary>
    public static IReadOnlyDictionary<Manner, string[]> Manners { get; } = new Dictionary<Manner, string[]>
    {
        [Manner.Hello] = ["hello", "hi", "hey", "hiya", "heya", "yo", "good morning", "good evening", "good day",
            "good afternoon", "morning", "evening", "greetings", "ahoy", "anybody here", "anyone here", "is anybody here",
            "is anyone here", "anybody there", "is anybody there", "is anyone there", "hello there", "hi there",
            "hello everybody", "hi all", "hello all", "hi everyone", "hello everyone", "hi everybody"],
        [Manner.HowAreYou] = ["how are you", "how are you doing", "how do you do", "hows it going", "how is it going", "whats up",
            "how are things", "are you well", "are you ok", "you ok", "how was your day", "how is your day", "how r u", "sup"],
        [Manner.Thanks] = ["thanks", "thank you", "thx", "ty", "cheers", "many thanks", "thanks a lot", "thank you very much"],
        [Manner.Bye] = ["bye", "goodbye", "good bye", "bye bye", "see you", "see you later", "see ya", "good night", "have to go",
            "got to go", "gotta go", "cya", "farewell", "until tomorrow"],
        [Manner.Praise] = ["you are nice", "youre nice", "you are great", "youre great", "you are funny", "youre funny",
            "you are sweet", "i like you", "i love you", "you are the best", "youre the best", "well done", "good job", "nice",
            "great", "cool", "awesome", "wow"],
        [Manner.Sorry] = ["sorry", "im sorry", "excuse me", "my mistake", "oops"],
        [Manner.Laughter] = ["lol", "haha", "hahaha", "hehe", "ha", "xd", "rofl", "lmao", "thats funny"],
        [Manner.Joy] = ["i finished", "i did it", "i made it", "i won", "we won", "we did it", "yay", "woohoo", "hurray",
            "i found a", "i got a", "i have a new", "i reached", "i beat", "we beat"],
        [Manner.Woe] = ["i died", "i just died", "died again", "im dead", "im sad", "im tired", "im so tired", "too hard",
            "so hard", "not fair", "unfair", "i lost", "ouch", "oh no", "damn"],
        [Manner.Doubt] = ["really", "seriously", "are you sure", "is that true", "is that so", "true"],
        [Manner.Opinion] = ["do you like", "do you love", "do you think", "do you have", "do you want", "do you believe",
            "what do you think", "whats your favourite", "what is your favourite", "how do you like", "would you", "will you",
            "are you", "can you", "did you", "have you"],
        [Manner.Yes] = ["yes", "yeah", "yep", "yes please", "sure", "ok", "okay", "of course", "alright", "all right",
            "with pleasure"],
        [Manner.No] = ["no", "nope", "nah", "no thanks", "no thank you", "not now", "not really", "never"],
    };

    /// <summary>
    /// Wishes and Advice both answer with this, and static initialisers run from top to bottom, so
    /// it has to stay above them: further down, they would be given null. The doubled braces leave
    /// a literal {party} in the text for the server, while PartySize and PartyBonus are filled in
    /// here. Each piece of the sum needs its own $ for that.
    /// </summary>
    private static string Party { get; } =
        $"{{party}} Up to {SharedRules.PartySize} fit into one, and each who comes along teaches the others "
            + $"{SharedRules.PartyBonus}% more from every fight. Open one, under Party, and invite me: I stay here, "
            + "but it counts.";

    /// <summary>What is meant by these words, whatever else is named beside them.</summary>
    public static IReadOnlyList<Topic> Wishes { get; } =
    [
        new(["join me", "join us", "join my party", "come along", "with me", "with us", "together", "help me fight",
            "want to come", "wanna come", "come and fight", "come fight"], Party),
        new(["are we friends", "are we friends now", "are you my friend", "we are friends"],
            "Of course! Write to me whenever you like: the people at the top of the screen are your friends."),
        new(["who wrote the letter", "who wrote it", "who wrote me", "who wrote that", "who sent the letter", "who sent it"],
            "No stamp, no sender, and it smells of bark. That's all the harbour knows. The story on your list knows more."),
        new(["who is g", "whos g", "signed g", "letter from g"],
            "G? Somebody with a lot of patience. The story on your list leads to him."),
    ];

    /// <summary>What all of them can tell, whoever is asked.</summary>
    public static IReadOnlyList<Topic> Advice { get; } =
    [
        new(["level", "levels", "level up", "levelling", "leveling", "experience", "exp", "xp", "train", "hunt", "grind", "farm",
            "fight", "stronger", "what level am i", "my level"],
            "You're level {level}, and {experience} experience short of the next one. Practise on the {prey}. Quests teach "
                + "even more."),
        new(["job", "jobs", "class", "classes", "job level", "next job", "profession", "what can i become", "change job",
            "change my job"],
            $"Master Odo gives you a job, {Lore.SpotOf(People.Odo)}: the first at {Levels(2)}, the next at {Levels(3)}. "
                + "You're level {level}, with job level {jobLevel}."),
        new(["skill", "skills", "skill point", "skill points", "spell", "spells", "magic"],
            $"Job levels bring points for your skills: one each up to level {SharedRules.PointsEvery}, and "
                + $"{SharedRules.PointsEvery} at once at level {Facts.PointLevels} and so on, until you know them all. "
                + "Tap Skills and spend them. You have {points} left."),
        new(["stat", "stats", "attribute", "attributes", "might", "vigour", "attribute points"],
            $"Points to grow with come at level {Facts.PointLevels} and so on. You can spend them as soon as you have your "
                + "first job."),
        new(["party", "parties", "team", "group", "invite"], Party),
        new(["guild", "guilds", "clan", "join a guild", "found a guild"],
            "{guild} Members share a chat, and bid in auctions of their own. "
                + $"Keeper Holm has the list of all guilds, {Lore.SpotOf(People.Holm)}. Some of them let everybody in."),
        new(["money", "gold", "silver", "zeze", "coin", "coins", "rich", "earn", "poor", "gold zeze", "silver zeze"],
            "You have {gold} gold and {silver} silver Zeze. Creatures and quests bring gold, for the shops. "
                + "Silver you earn on the exchange: it is in your menu, under Trade, and takes what you find."),
        new(["exchange", "trade", "market", "sell", "stall", "merchant"],
            "The exchange is in your menu, under Trade. There you sell what you find, for silver, and buy from others."),
        new(["auction", "auctions", "hammer", "bid"],
            "The auctions are in your menu, with the exchange. Bid with silver, and look again before it ends."),
        new(["mount", "mounts", "ride", "riding", "horse", "faster", "gallop"],
            $"Everybody has {Given(Mount.ForTheRoad)} for the road and {Given(Mount.ForTheFight)} for fights: see your mounts. "
                + $"A {Items.Of(Items.HogWhistle).Name} lends you a bigger one."),
        new(["song", "songs", "note", "notes", "lost note", "lost notes", "music", "festival", "lantern festival", "sing",
            "tune"],
            $"Tansy writes down our song, {Lore.SpotOf(People.Tansy)}. {LanternSong.Notes} notes of it hide all over "
                + "the country; she has a hint for each. And our songs read the same from both ends."),
        new(["singing stone", "singing stones", "stone that hums", "humming stone", "play after"],
            $"One Singing Stone is {Lore.SpotOf(SingingStones.Terrace)}, the other {Lore.SpotOf(SingingStones.Camp)}. "
                + "Play after them, note for note, and they thank you."),
        new(["sapling", "saplings", "tree", "trees", "water", "watering", "watering can", "hopeful sapling"],
            $"There are {Saplings.People.Count} saplings in the country. The Hopeful one is {Lore.SpotOf(Saplings.Hopeful)}. "
                + "Walk up to it and water it. Each of them likes that once a day."),
        new(["letter", "letters", "mail", "post", "parcel", "parcels"],
            $"Marla has your letters, {Lore.SpotOf(People.Marla)}. Look inside: some have presents in them."),
        new(["raffle", "ticket", "tickets", "lottery", "prize"],
            $"Lotte has the raffle, {Lore.SpotOf(People.Lotte)}. A ticket costs {Raffle.Price} Sun Pennies, "
                + "and everybody wins something."),
        new(["card", "cards", "collect", "collection"],
            "There are nine cards, one for each creature. They drop one now and then. "
                + "The exchange and Lotte's raffle have some, too."),
        new(["totem", "totems", "divine totem", "divine totems"],
            "Use a totem from your bag, and it lends you a hand for a while, as often as you like. They look good on a shelf, "
                + "too.",
            "Merchants have totems on the exchange: see Trade in your menu.",
            "The exchange takes totems: see Trade in your menu."),
        new(["weapon", "weapons", "sword", "staff", "shield", "armour", "armor", "clothes", "coat", "hat", "boots", "gear",
            "equipment", "blade"],
            $"Tobb sells weapons and clothes, {Lore.SpotOf(People.Tobb)}. A Harbour Stone makes the weapon in your hand better."),
        new(["upgrade", "refine", "better weapon", "improve"],
            "Use a Harbour Stone from your bag, and the weapon in your hand gets a tenth better."),
        new(["heal", "health", "healing", "potion", "potions", "die", "died", "dead", "dying", "food", "eat", "hungry", "hp",
            "soup", "tea", "bruises"],
            $"Granny Fennel has what is good for bruises, {Lore.SpotOf(People.Fennel)}. Eat an apple slice before you fall over. "
                + "And standing still for a moment helps."),
        new(["balloon", "travel", "fly", "teleport", "quick way", "map", "too far"],
            $"Juno flies you with her balloon, {Lore.SpotOf(People.Juno)}. A Postcard Home brings you back."),
        new(["friend", "friends", "make friends", "add friend"],
            "Open your list of friends: there you can add one by the name. I always say yes. "
                + "Then you can write to each other wherever you are."),
        new(["out of the cellar", "leave the cellar", "way out", "out of here"],
            "The gate out of the cellar is in its south, and leads up to the harbour. A Postcard Home works, too."),
        new(["ruin", "old letterbox", "letterbox", "first letterbox"],
            "The ruin is in the east of Whisper Wood. Follow the path."),
        new(["bridge"], "The bridge is in the middle of Clover Meadow, over the sunken lane. It stays where it is. Mostly."),
        new(["pier", "boat", "boats", "ship"], "The pier is at the south end of Pebble Harbour, and so are the boats."),
        new(["fountain", "square"], "The fountain is in the middle of the square, and the square in the middle of the harbour."),
        new(["joke", "joke please", "something funny"],
            "Why did the cobblesnail cross the road? It hasn't yet. Ask again in spring."),
        new(["bot", "a bot", "npc", "ai", "robot", "are you real", "real person", "real player", "human"],
            "I belong to the harbour. I know the country and your list of quests, and not much else. But I do listen."),
        new(["this place", "where am i", "where are we"], "The map in the corner tells you the name of the place. {next}"),
        new(["fighting", "how to fight", "attack", "do i fight"],
            "Walk up to a creature and tap the biggest button. Your skills lie beside it, as soon as you have some."),
        new(["leave the party", "leave my party", "leave a party"], "Look at your party: there you can leave it."),
        new(["chat", "to whisper", "i whisper", "write to"], "Choose somebody in your list of friends and write a line."),
        new(["what now", "new here", "im new", "i am new", "what next", "do now", "do next", "do today", "do tonight",
            "do here", "tonight", "bored", "what to do", "should i do", "should we do", "shall i do", "shall we do",
            "can i do", "can we do", "next step", "quest", "quests", "story", "mission", "task", "help", "stuck", "lost",
            "plan", "where to go", "should i go", "do i go", "shall we go", "go next", "go now", "favour", "adventure",
            "to do", "up to", "we do", "i do"], "{next}"),
    ];

    /// <summary>
    /// Both numbers come from SharedRules, so the advice follows when the rules change. Advice asks
    /// for rank 2 as the first job and rank 3 as the next, so the rank is one more than the number
    /// of jobs Odo has given.
    /// </summary>
    private static string Levels(int rank) =>
        $"level {SharedRules.LevelsForJob(rank).Base} with job level {SharedRules.LevelsForJob(rank).Job}";

    /// <summary>
    /// Takes the first mount that is given and belongs to the slot; among several, the order in
    /// Wardrobe.Mounts decides. With none, First throws, and because Advice calls this while the
    /// class initialises, all of SmallTalk would then fail with TypeInitializationException. The
    /// article is fixed, so the name has to be one that goes with "a".
    /// </summary>
    private static string Given(int slot) => $"a {Wardrobe.Mounts.First(mount => mount.Given && mount.Slot == slot).Name}";

    /// <summary>For whom nothing is left on the list: what he hasn't done yet, or that he has done it all.</summary>
    public static object Leisure => new
    {
        begins = "Your list is empty, so the day is yours: ", songs = "find notes for Tansy's song",
        saplings = "water the saplings", stones = "play after the singing stones",
        over = "You have done all that the harbour could think of! Tomorrow the saplings are thirsty again, and the stones "
            + "want to play. Until then, enjoy the view.",
    };
}
