/*
 * Builds the fixed list of quests and the goals that the server counts. Story and Favours write
 * the quests down, small helpers such as Talk and Kill pack a goal into a row of numbers with its
 * kind first, and the Quest record adds the number of its talk to goals of the kind Talk. All
 * joins both lists once, when Quests is first used, and is shared from then on. QuestTalks meets
 * this data through numbers alone: it files its talks under Quest.TalkOf, and makes the thanks
 * from All under ThanksTalk.
 */
using static OrrinKRAE.Content.Collection;
using static OrrinKRAE.Content.Creatures;
using static OrrinKRAE.Content.Items;
using static OrrinKRAE.Content.People;

namespace OrrinKRAE.Content;

/// <summary>One thing that a quest asks for.</summary>
/// <param name="Target">Its kind, then what that kind needs.</param>
/// <param name="Spot">
/// Where it is done: at somebody, or at a named point. That of a herd lies on the eye's side of it: whoever comes there has the
/// creatures before him, and not under the buttons. 0 where the server brings one to whatever is missing.
/// </param>
public sealed record Goal(long[] Target, string Text, long Spot)
{
    /// <summary>
    /// Looked up anew at each reading, from the place that Country.With finds for the spot. The
    /// test for 0 keeps a goal without a place, such as the nine cards of quest 115, from being
    /// looked up at all. Talk and Visit put the same entry into their Target as well, so a spot
    /// that moves to another scene changes both together.
    /// </summary>
    public long Scene => Spot == 0 ? 0 : Country.With(Spot).Entry;
}

/// <summary>A quest. When it comes, counts and is done for good is decided by the server's QuestBook.</summary>
/// <param name="Giver">Who takes it in again; 0 when it is handed in from the list.</param>
public sealed record Quest(int Id, string Name, int Giver, string Desc, params Goal[] Goals)
{
    /// <summary>Whoever only wants to talk does it with the quest's own words; see <see cref="QuestTalks"/>.</summary>
    public Goal[] Goals { get; } =
        [.. Goals.Select(goal => goal.Target[0] == GoalKind.Talk ? goal with { Target = [.. goal.Target, TalkOf(Id)] } : goal)];

    /// <summary>The story's quests are numbered first, and come one after the other.</summary>
    public bool Main => Id <= 100;
    /// <summary>
    /// A quest that leaves this out has 1, so the numbers need not rise along the story: quest 7
    /// has 4, quest 8 has 1 and quest 9 has 6. What comes before what is said by After, not by
    /// this. It is also apart from a goal of the kind Level: quest 114 asks for a level in its
    /// goals and still has 1 here.
    /// </summary>
    public int Level { get; init; } = 1;

    /// <summary>What must be done before.</summary>
    public int[] After { get; init; } = Id is > 1 and <= 100 ? [Id - 1] : [];

    /// <summary>It waits on the list until he takes it on. Others begin as soon as they are due.</summary>
    public bool Offered { get; init; }

    /// <summary>What one hears when its goals are reached, if not just to whom one returns.</summary>
    public string Reached { get; init; } = "";

    /// <summary>What is done stays so as long as this effect lasts. What one hears when it is over.</summary>
    public (int Buff, string Ends) Holds { get; init; } = (0, "");
    /// <summary>
    /// Set by all quests of both lists. One that forgot it would give 0 without any complaint,
    /// because nothing here is marked as required.
    /// </summary>
    public int Experience { get; init; }
    /// <summary>
    /// Counted apart from Experience, and 0 unless it is set. Quest 114, whose last goal is to
    /// choose the next job, is the one that leaves it out.
    /// </summary>
    public int JobExperience { get; init; }
    /// <summary>
    /// Stays 0 where a quest pays in things alone: quests 107 to 110 give raffle tickets and no
    /// money.
    /// </summary>
    public int Money { get; init; }
    /// <summary>
    /// Pairs of an item and how many of it, so (AppleSlice, 5) is one entry and not five. It is an
    /// empty array when unset, never null by itself, so that a reader can go through it without a
    /// test. Some gifts are needed later: quest 17 gives the SealedLetter that quest 19 names in
    /// Takes, so neither can be changed alone.
    /// </summary>
    public (int Item, int Count)[] Gifts { get; init; } = [];

    /// <summary>What he has given away when it is done.</summary>
    public (int Item, int Count)[] Takes { get; init; } = [];

    /// <summary>What the giver says when it is done.</summary>
    public string Thanks { get; init; } = "";

    /// <summary>What one answers to that.</summary>
    public string Reply { get; init; } = "You're welcome.";
    /// <summary>
    /// A quest without thanks has 0, and QuestTalks.Everything leaves it out by just that number.
    /// Otherwise the number is made from the Id: quest 3 has 4003, and there the giver speaks
    /// Thanks and one answers with Reply. In both lists, quests whose Giver is 0 have no Thanks,
    /// since there would be nobody to speak them. These numbers stay clear of those of TalkOf as
    /// long as an Id is below 1000.
    /// </summary>
    public int ThanksTalk => Thanks.Length == 0 ? 0 : 4000 + Id;

    /// <summary>
    /// The one place where a quest's number becomes that of its talk, used both by Goals, which
    /// hands it to the server, and by QuestTalks, which files the lines under it. Quest 12 gives
    /// 3012 on both sides. A new quest with a Talk goal therefore needs an entry under its Id in
    /// QuestTalks, or its goal names a talk that was not made there. Two Talk goals in one quest
    /// would share one talk.
    /// </summary>
    public static int TalkOf(int quest) => 3000 + quest;
}

/// <summary>
/// The story of the country: somebody writes letters without a stamp, and nobody has answered him for two hundred years.
/// It begins on the pier and ends at a long table. Beside it there are favours that people ask for.
/// </summary>
public static class Quests
{
    /// <summary>What the game itself tells the server: a letter was read.</summary>
    public const int LetterRead = 7001;

    /// <summary>
    /// Quest 114 takes both the numbers in its Targets and those in its texts from here, so what
    /// the player reads can't differ from what is asked. It is worked out at each reading and not
    /// kept in a field. All is filled by a static initialiser that runs Favours, and a field set
    /// after All would still be (0, 0) at that moment.
    /// </summary>
    private static (int Base, int Job) NextJob => SharedRules.LevelsForJob(3);

    /// <summary>
    /// Makes three numbers: kind, spot and the entry of the spot's scene. Quest then adds the talk
    /// as the fourth, so quest 1 ends with [Talk, Brindle, entry, 3001], and the order must stay as
    /// it is. The spot need not be a person: quest 19 uses Wood.Fire and quest 103 Meadow.Tent. If
    /// the quest's Giver is 0, its talk must also deliver it, which Done in QuestTalks does when it
    /// is given the quest's number.
    /// </summary>
    private static Goal Talk(long spot, string text) => new([GoalKind.Talk, spot, Country.With(spot).Entry], text, spot);
    /// <summary>
    /// Only the creature and the count go into Target; the spot merely shows where to go. Quest 3
    /// becomes [Kill, MossHog, 5] with Meadow.Hogs beside it. The text names the count once more in
    /// its own words, "Calm 5 Moss Hogs", so a new count must be written in both places.
    /// </summary>
    private static Goal Kill(int creature, int count, string text, long spot) =>
        new([GoalKind.Kill, creature, count], text, spot);
    /// <summary>
    /// The spot is where the item is found, not where it is brought: a patch for Honeyclover, a
    /// herd for LanternGlow. Who takes it in is the quest's Giver. As with Kill, the count stands
    /// in the text a second time.
    /// </summary>
    private static Goal Collect(int item, int count, string text, long spot) => new([GoalKind.Collect, item, count], text, spot);
    /// <summary>
    /// Has the same form as Collect and differs by its kind, for which Progress shows "Bring"
    /// instead of "Collect". Quest 9 uses it, and its spot is still the source, the sootlings in
    /// the cellar, and not Wick. Its count of 2 is also spoken by Dusty in the talk of quest 8,
    /// "keep two", so the two belong together.
    /// </summary>
    private static Goal Give(int item, int count, string text, long spot) => new([GoalKind.Give, item, count], text, spot);
    /// <summary>
    /// The thing is what is asked for and also the spot, so its number must be one that
    /// Country.With can find, or Scene fails. Quest 109 becomes [Water, Saplings.Hopeful, 1] with
    /// the sapling as its spot. Where the two numbers differ, the goal is written out in full, as
    /// in quest 16: it counts LetterRead but leads to FirstLetterbox.
    /// </summary>
    private static Goal Once(int kind, int thing, string text) => new([kind, thing, 1], text, thing);
    /// <summary>
    /// Here the scene's entry comes before the region, while Talk has its spot first and the entry
    /// after it. The region is what must be entered, and the spot is where one is led: quest 4 has
    /// Meadow.OnBridge for the one and Meadow.Bridge for the other. The entry is taken from the
    /// spot alone, so both must lie in the same scene. There is no count.
    /// </summary>
    private static Goal Visit(long region, string text, long spot) =>
        new([GoalKind.Visit, Country.With(spot).Entry, region], text, spot);
    /// <summary>
    /// Carries no text of its own. In quest 8 it stands before a Talk goal with the same Dusty, and
    /// that one has the words. It has no count either, and Quest adds no talk number to it, since
    /// its kind is not Talk.
    /// </summary>
    private static Goal Watch(long plot, long spot) => new([GoalKind.Watch, plot], "", spot);

    /// <summary>
    /// Filled once, the story first and then the favours. All goals are made at that moment, so a
    /// spot that can't be looked up in Talk or Visit makes the first use of this list fail, not the
    /// quest in question. Nothing here notices an Id that is used twice; both quests would then
    /// share their talk numbers. The Target arrays are the same for all readers and can be written
    /// to, so treat them as read-only.
    /// </summary>
    public static IReadOnlyList<Quest> All { get; } = [.. Story(), .. Favours()];

    /// <summary>
    /// The Ids run from 1 to 20 without a gap, and the order of the story hangs on that: no quest
    /// here sets After, so quest 9 waits for 8 because 9 - 1 is 8. To put one in between, either
    /// number the later ones anew or set After by hand. New numbers must then also go into the keys
    /// and Done calls of QuestTalks and into After in Favours, where quest 105 names 13 and quest
    /// 111 names 20.
    /// </summary>
    private static IEnumerable<Quest> Story() =>
    [
        new(1, "New in Town", 0,
            "Captain Brindle has tied your boat to the pier and would like a word.",
            Talk(Brindle, "Talk to Captain Brindle at the pier"))
            { Experience = 30, JobExperience = 10, Money = 50, Gifts = [(AppleSlice, 5)] },
        new(2, "A Letter Without a Stamp", 0,
            "Marla Quill keeps the letters of the whole harbour. One of them is for you, and it smells of bark.",
            Talk(Marla, "Talk to Marla Quill by the letter pillar"))
            { Experience = 40, JobExperience = 20, Money = 60, Gifts = [(DriftwoodSword, 1)] },
        new(3, "Gardens on Legs", Sorrel,
            "'Begin with the hogs,' says the letter. In Clover Meadow the moss has grown feet. Thin it out a little.",
            Kill(MossHog, 5, "Calm 5 Moss Hogs in Clover Meadow", Meadow.Hogs))
        {
            Experience = 120, JobExperience = 70, Money = 90,
            Gifts = [(SilverZeze, 100), (SorrelsHat, 1), (LampOilLemonade, 3)],
            Thanks = "Much better. I can see my boots again. Wear this hat: the sun here has opinions. Two more things! The "
                + "bridge over there moves at night, I swear. Stand on it. And Granny Fennel, who cooks for the harbour, is "
                + "out of honeyclover. Pick her some.",
            Reply = "First the bridge, then the clover.",
        },
        new(4, "The Bridge That Stayed", Sorrel,
            "Sorrel swears that the bridge over the sunken lane moves at night. Stand on it and find out.",
            Visit(Meadow.OnBridge, "Stand on the bridge in Clover Meadow", Meadow.Bridge))
        {
            Experience = 90, JobExperience = 50, Money = 70, Gifts = [(BraveBun, 1)],
            Thanks = "And? ... It stayed? With you on it? Then it knows that we know. Have a bun, and look as if nothing were "
                + "the matter. Tired arms? Where it says Manual Combat, one tap lets them fight on alone, and another ends it.",
            Reply = "What bridge?",
        },
        new(5, "Something for the Kettle", Fennel,
            "Granny Fennel cooks for the whole harbour, and needs honeyclover for her tea. It grows in the meadow, where the "
                + "bees are polite.",
            Collect(Honeyclover, 3, "Pick 3 Honeyclovers in the meadow", CloverPatch))
        {
            Experience = 160, JobExperience = 90, Money = 120, Gifts = [(AppleSlice, 10), (HoneycloverTea, 4)],
            Thanks = "Honeyclover! My kettle has been asking for it since breakfast. The first tea is yours, dear, and so are "
                + "these apple slices: in a fight you eat them without thinking. And could you find Marla some light? The lamps "
                + "are going out, and she reads with her nose.",
            Reply = "I'll look for some light.",
        },
        new(6, "Bottled Light", Marla,
            "The harbour's lamps are going out, and Marla can't read her letters. Lantern beetles carry light enough, and they "
                + "like to be asked twice. Tired feet? Vezoz Juno, by the square, flies you to the meadow.",
            Collect(LanternGlow, 4, "Collect 4 Lantern Glows from beetles in the meadow", Meadow.Beetles))
        {
            Level = 3, Experience = 260, JobExperience = 160, Money = 160, Gifts = [(CarriersCoat, 1)],
            Thanks = "Beetle light! Now I can read the small print again. Take this coat: it has three pockets, and one of "
                + "them is dry. ... Did you hear that? It's in the lamp cellar, under our feet. Dusty, who sweeps it, says it "
                + "is the wind. In a cellar!",
            Reply = "I'll go and ask the wind.",
        },
        new(7, "Under the Harbour", Dusty,
            "There are noises in the old lamp cellar. Dusty, who sweeps it, says it is the wind. There is no wind in a cellar.",
            Kill(Sootling, 6, "Chase away 6 Sootlings in the cellar", Cellar.Sootlings))
        {
            Level = 4, Experience = 420, JobExperience = 260, Money = 220, Gifts = [(CellarBoots, 1), (LampOilLemonade, 5)],
            Thanks = "So it wasn't the wind. I owe the wind an apology. And you a pair of boots.",
            Reply = "They fit. Thank you, Dusty.",
        },
        new(8, "A Story by Lamplight", 0,
            "Dusty knows a story about the wood. He tells it whether you sit down or not.",
            Watch(1, Dusty), Talk(Dusty, "Talk to Dusty about his story"))
            { Experience = 150, JobExperience = 90, Money = 60, Gifts = [(StorySword, 1)] },
        new(9, "Wicks for Wick", Wick,
            "The lamplighter of Whisper Wood is called Wick, and hasn't a single one. Yes, he knows. "
                + "The sootlings in the cellar carry some.",
            Give(LampWick, 2, "Fetch 2 Lamp Wicks from the Sootlings for Wick", Cellar.Sootlings))
        {
            Level = 6, Experience = 800, JobExperience = 330, Money = 260, Gifts = [(LampCape, 1), (HoneycloverTea, 5)],
            Thanks = "Wicks! For me! A lamplighter without a single one: I have heard every joke about it, so please have my "
                + "spare cape instead. Now that I can see: there is a ruin between the trees, and nobody remembers it. Do you? "
                + "And thornfoxes sit on my path.",
            Reply = "I'll go and see.",
        },
        new(10, "The Ruin Nobody Remembers", Wick,
            "Between the trees stands a circle of stone. Walk in and see whether you remember it.",
            Visit(Wood.InRuin, "Find the ruin in Whisper Wood", Wood.RuinGate))
        {
            Level = 7, Experience = 800, JobExperience = 280, Money = 180, Gifts = [(BraveBun, 2)],
            Thanks = "A round hall, a counter and a slot in the wall? And you don't remember it either. Good. I thought it was "
                + "only me. Now, about those thornfoxes.",
            Reply = "I'll have a word with them.",
        },
        new(11, "Teeth in the Bushes", Wick,
            "The thornfoxes have taken Wick's path. They did not ask.",
            Kill(Thornfox, 8, "Drive off 8 Thornfoxes in Whisper Wood", Wood.Foxes))
        {
            Level = 8, Experience = 2200, JobExperience = 900, Money = 340, Gifts = [(MossCap, 1), (RangersCoat, 1)],
            Thanks = "The path is a path again. Somebody left a coat on it, and it looks like your size. You fight "
                + "better than your papers say! Go and see Master Odo, on the terrace above the harbour. He tells people what "
                + "they could become. He told me 'cold'. A long way? Not for a ram!",
            Reply = "I'll ask him what I could be.",
        },
        new(12, "What Will You Be?", 0,
            "Master Odo teaches the jobs, and waits on the terrace above the harbour. He has known for a while what you will be; "
                + "he would like to hear it from you.",
            Talk(Odo, "Talk to Master Odo on the terrace"))
            { Level = 10, Experience = 600, JobExperience = 600, Money = 500, Gifts = [(TravellersParcel, 2)] },
        new(13, "Something With a Name", Odo,
            "You have a certificate. Now you need something to certify. Choose a job with Master Odo.",
            new Goal([GoalKind.Become, 0, 1], "Talk to Master Odo and choose a job", Odo))
        {
            Level = 10, Experience = 700, JobExperience = 300, Money = 200,
            Gifts = [(HarbourShield, 1), (GlowStaff, 1), (HoneycloverTea, 8)],
            Thanks = "No! Really? I would never have guessed. ... I practised that face for a week. Wardens get a shield from "
                + "me, lampwrights a staff. Now practise! The cobblesnails at the ruin keep Wick awake. They carry their own "
                + "walls, so you may knock.",
            Reply = "I'll knock politely.",
        },
        new(14, "Practice Makes Less Painful", Wick,
            "New skills, old snails. The ones by the ruin keep Wick awake. They have walls, so you may knock. "
                + "Tired feet? Vezoz Juno, by the square, flies you to the wood.",
            Kill(Cobblesnail, 4, "Defeat 4 Cobblesnails at the ruin", Wood.Snails))
        {
            Level = 10, Experience = 1700, JobExperience = 700, Money = 380, Gifts = [(HarbourStone, 2)],
            Thanks = "I heard the knocking. Very polite. Two harbour stones for you: use one from your bag, and the weapon in "
                + "your hand gets better. By the way: a paper bird flew past me and it was reading itself. I'd like to read "
                + "along. Bring me some feathers!",
            Reply = "I'll ask the birds.",
        },
        new(15, "Very Small Handwriting", Wick,
            "Paper cranes live deep in Whisper Wood, and every feather is written on. Wick has light now, and wants to read it.",
            Collect(PaperFeather, 3, "Collect 3 Paper Feathers from the Paper Cranes", Wood.Cranes))
        {
            Level = 11, Experience = 1900, JobExperience = 800, Money = 420, Gifts = [(WhispercapSoup, 3)],
            Thanks = "It says: 'Is anybody there? I have asked before.' And then: 'Try the old letterbox.' You know that hand? "
                + "From a letter without a stamp? ... A counter, a slot in the wall, and that box I dry my socks on. My "
                + "ruin was a post office! Go and look!",
            Reply = "I'm on my way.",
        },
        new(16, "The First Letterbox", Marla,
            "In the ruin stands a letterbox that is older than letters. Something in it has been waiting for you.",
            new Goal([GoalKind.Event, LetterRead, 1], "Tap the letterbox in the ruin and read its letter", FirstLetterbox))
        {
            Level = 11, Experience = 1600, JobExperience = 700, Money = 300, Gifts = [(PostcardHome, 2)],
            Thanks = "'G., formerly the Post.' That's Old Grumblestump, the tree in Dusty's story! One letter a month, for "
                + "two hundred years, and nobody wrote back? I am ashamed of this harbour. Everybody shall write him a line. "
                + "Fetch pens! Fetch Granny Fennel!",
            Reply = "Granny first, then the pens.",
        },
        new(17, "Everybody Writes a Line", Marla,
            "An answer is better when it has many hands. Begin with Granny Fennel: she has the loudest voice in the harbour.",
            Talk(Fennel, "Talk to Granny Fennel, who has a line to add"))
        {
            Level = 11, Experience = 1700, JobExperience = 700, Money = 300, Gifts = [(SealedLetter, 1), (HoneycloverTea, 10)],
            Thanks = "Three lines with mine, one dragon, and quite a lot of jam. It's perfect. Sealed! Now somebody has to "
                + "take it to Old Grumblestump, deep in the wood. He bites, I'm told.",
            Reply = "Somebody. I see.",
        },
        new(18, "The Old Stump Grumbles", Wick,
            "Old Grumblestump won't hear a word, not even a written one. Stand your ground until he is out of breath.",
            Kill(OldGrumblestump, 1, "Face Old Grumblestump in Whisper Wood", Wood.Grumblestump))
        {
            Level = 12, Experience = 3000, JobExperience = 1600, Money = 900, Gifts = [(WhispercapSoup, 2)],
            Reached = "Old Grumblestump: 'ENOUGH. I need a fire. Not that I'm cold.' He shuffles off towards Wick.",
            Thanks = "You stood your ground until he was out of breath? That explains who sits at my fire and pretends that he "
                + "doesn't. Go on, you still have his letter.",
            Reply = "I'll take it to him.",
        },
        new(19, "Post for a Stump", 0,
            "Old Grumblestump has followed you out of his clearing, sits by Wick's fire and pretends that he didn't. "
                + "You still have his letter.",
            Talk(Wood.Fire, "Talk to Old Grumblestump at Wick's fire"))
        {
            Level = 12, Experience = 1500, JobExperience = 900, Money = 300, Takes = [(SealedLetter, 1)],
            Gifts = [(CloudCape, 1), (OldGrumblestumpCard, 1)],
        },
        new(20, "The Longest Table", 0,
            "Captain Brindle has put all tables of the harbour into one row. Nobody is to sit alone today. Not even stumps.",
            Talk(Brindle, "Talk to Captain Brindle at the pier"))
        {
            Level = 12, Experience = 4000, JobExperience = 2500, Money = 2000,
            Gifts = [(Stormkeeper, 1), (Stormlantern, 1), (SnowGlobe, 1), (SunPenny, 60)],
        },
    ];

    /// <summary>
    /// Ids start above 100, which makes Main false and leaves After empty by default, so each
    /// favour names what it waits for; without that it would wait for nothing. Some form chains of
    /// their own: 104 leads to 106, 108 to 110, 111 to 113 and 112 to 115. No story quest waits for
    /// a favour, so the story can be finished without them. Quest 106 is the one with Holds: the
    /// talk with Fennel counts only while HotSoup lasts, and its talk does not deliver it, because
    /// Wick is the Giver.
    /// </summary>
    private static IEnumerable<Quest> Favours() =>
    [
        new(101, "A Garden With Feet", Pim,
            "Pim wants a garden hog of his own. A little moss would do.",
            Collect(MossTuft, 6, "Collect 6 Moss Tufts from the Moss Hogs", Meadow.Hogs))
        {
            // Quest 3 of the story also waits for quest 2 and leads to the same hogs, so both can
            // be open at once. This one does not begin by itself, though: like quest 106, it has
            // to be taken on from the list.
            Offered = true, After = [2], Experience = 130, JobExperience = 80, Money = 80, Gifts = [(PaperBoat, 1)],
            Thanks = "It already has feet! No, those are mine. It's on my feet.",
            Reply = "It suits you.",
        },
        new(102, "Floating Sheep", Bell,
            "Bell's rams have drifted off, and they won't come down for her. A little of their wool would be a comfort.",
            Collect(CloudWool, 5, "Collect 5 tufts of Cloud Wool from the Cloudrams", Meadow.Rams))
        {
            After = [5], Level = 6, Experience = 460, JobExperience = 300, Money = 240, Gifts = [(WoodenWhistle, 1)],
            Thanks = "That's Nimbus's left side. He'll be so pleased. He'll be pleased up there.",
            Reply = "Wave to him from me.",
        },
        new(103, "The Man in the Tent", 0,
            "Somebody has put up a tent by the meadow gate. "
                + "He says he is a shadow of his former self, and that it is comfortable.",
            Talk(Meadow.Tent, "Talk to the stranger by the tent"))
            { After = [3], Experience = 120, JobExperience = 60, Money = 100, Gifts = [(WhispercapSoup, 1)] },
        new(104, "Soup for the Lamplighter", Wick,
            "Wick is cold. He has a fire, a pot, a spoon, and nothing to put into any of them. Whispercaps would do.",
            Collect(Whispercap, 4, "Pick 4 Whispercaps in the wood", WhispercapPatch))
        {
            After = [9], Level = 6, Experience = 480, JobExperience = 320, Money = 210, Gifts = [(WhispercapSoup, 2)],
            Thanks = "Soup! I can feel my toes. Hello, toes.",
            Reply = "Hello, toes.",
        },
        new(105, "House Bricks", Tobb,
            "Tobb would like to know what cobblesnails build with. Ask them firmly.",
            Collect(CobbleChip, 8, "Collect 8 Cobble Chips from the Cobblesnails", Wood.Snails))
        {
            // It leads to the same snails as the story just then.
            After = [13], Level = 10, Experience = 1200, JobExperience = 800, Money = 420, Gifts = [(HarbourStone, 2)],
            Thanks = "Stone, spit and stubbornness. I knew it. I use the same.",
            Reply = "It shows.",
        },
        new(106, "Soup Waits for Nobody", Wick,
            "Granny has heard what Wick calls soup. She would like to send him some of hers, while it is hot.",
            Talk(Fennel, "Talk to Granny Fennel, who has hot soup"))
        {
            Offered = true, After = [104], Level = 6, Experience = 420, JobExperience = 260, Money = 180,
            Gifts = [(WhispercapSoup, 3)],
            Reached = "The soup in your hands is hot for three minutes. Run to Wick yourself: tap the map, and walk through the "
                + "east gate, the meadow, and into the wood.",
            Holds = (Buffs.HotSoup, "The soup has gone cold. Granny Fennel has more."),
            Thanks = "It's still steaming! I've never had soup that was faster than me.",
            Reply = "Now my legs are soup.",
        },
        new(107, "One Ticket, One Wish", 0,
            "Lotte has torn off two tickets too many, and she never takes one back. Look for the red dress.",
            Talk(Lotte, "Talk to Lotte about her raffle"))
            { After = [2], Experience = 30, JobExperience = 10, Gifts = [(Raffle.Ticket, 2)] },
        new(108, "A Song With Holes", 0,
            "The harbour has a song for the lantern festival. Most of its notes have wandered off.",
            Talk(Tansy, "Talk to Tansy by the square"))
            { After = [5], Experience = 90, JobExperience = 50, Gifts = [(Raffle.Ticket, 2)] },
        new(109, "Somebody Planted a Tree", Holm,
            "It has one leaf and great plans. Keeper Holm has a can and a bad back.",
            Once(GoalKind.Water, Saplings.Hopeful, "Tap the Hopeful Sapling by the square and water it"))
        {
            After = [6], Experience = 120, JobExperience = 70, Gifts = [(Raffle.Ticket, 2)],
            Thanks = "It stood up straighter, did you see? There are more all over the country, and all are thirsty.",
            Reply = "I'll keep an eye on them.",
        },
        new(110, "The Stone That Hums", Finn,
            "Finn Fiddle has met somebody on the terrace who plays better than he does. It is a stone.",
            Once(GoalKind.Play, SingingStones.Terrace, "Tap the Singing Stone on the terrace and play after it"))
        {
            After = [108], Experience = 160, JobExperience = 90, Gifts = [(Raffle.Ticket, 4)],
            Thanks = "Note for note! It never sings along with me. There is another one in Whisper Wood, and that one shows off.",
            Reply = "So do I.",
        },
        new(111, "2,417 Answers", Marla,
            "Marla wants to answer every single letter of the last two hundred years. She is out of paper. The cranes are not.",
            Collect(PaperFeather, 12, "Collect 12 Paper Feathers from the Paper Cranes", Wood.Cranes))
        {
            After = [20], Experience = 3200, JobExperience = 2600, Money = 900, Gifts = [(HarbourStone, 3), (Raffle.Ticket, 4)],
            Thanks = "Only 2,405 to go. There's no hurry. He has time, and now he has post.",
            Reply = "One at a time, then.",
        },
        new(112, "Have You Seen This Puddling?", Pim,
            "Some creatures drop a card with their picture on it. Pim has eight of the nine, and would like to draw the last. "
                + "Now and then one is for sale on the exchange.",
            Collect(PuddlingCard, 1, "Find a Puddling Card: ask Puddlings, or the exchange", Meadow.Puddlings))
        {
            After = [20], Experience = 1600, JobExperience = 1300, Money = 400,
            Gifts = [(HogTotem, 1), (Raffle.Ticket, 2), (PuddlingCard, 1)],
            Thanks = "That's him! You can hardly see him! That's exactly him! I've drawn him. Here, keep yours.",
            Reply = "I'll keep him dry.",
        },
        new(113, "He Isn't Lonely", Wick,
            "Old Grumblestump says that he isn't lonely. He has said so four times today. Go and wrestle with him a little.",
            Kill(OldGrumblestump, 1, "Wrestle with Old Grumblestump", Wood.Grumblestump))
        {
            After = [111], Level = 20, Experience = 4500, JobExperience = 3600, Money = 1200, Gifts = [(GrumblestumpCrown, 1)],
            Thanks = "He asked me to give you this. He says that it fell off by itself. It didn't.",
            Reply = "Tell him it fits.",
        },
        new(114, "Another Face", Odo,
            "Master Odo has been practising another face, for the day on which you become a Stormwarden or "
                + "a Dawnwright. Creatures teach most, the deep wood's above all. In between: saplings are thirsty, "
                + "stones want to be played every day, Tansy's song has holes, and the shops have things worth saving for.",
            new Goal([GoalKind.Level, NextJob.Base], $"Reach level {NextJob.Base}: the Paper Cranes teach a lot", Wood.Cranes),
            new Goal([GoalKind.JobLevel, 2, NextJob.Job], $"Reach job level {NextJob.Job}", Wood.Cranes),
            new Goal([GoalKind.Become, 2, 1], "Talk to Master Odo and choose your next job", Odo))
        {
            After = [20], Experience = 6000, Money = 3000, Gifts = [(HarbourStone, 10), (Raffle.Ticket, 10)],
            Thanks = "No! Really? ... The face was good, wasn't it? I'll need a new one. There is no fourth job yet.",
            Reply = "It was a very good face.",
        },
        new(115, "Nine of Nine", Pim,
            "Pim has all nine cards now. He doesn't believe that anybody else has. "
                + "You needn't give them away: he only wants to look.",
            new Goal([GoalKind.Cards, 9], "Have all nine cards in your bag: from creatures, the exchange and auctions", 0))
        {
            After = [112], Experience = 8000, JobExperience = 3000, Money = 4000, Gifts = [(PaperWings, 1)],
            Thanks = "One, two, ... NINE! You need wings. All collectors have wings. I made that up, but here are some.",
            Reply = "I'll flap a little.",
        },
    ];

    /// <summary>What the list shows for each kind of goal.</summary>
    public static IReadOnlyDictionary<int, string> Progress { get; } = new Dictionary<int, string>
    {
        [GoalKind.Talk] = "Talk", [GoalKind.Kill] = "Defeat", [GoalKind.Visit] = "Go there",
        [GoalKind.HelpToKill] = "Help to defeat", [GoalKind.Become] = "Talk to Master Odo",
        [GoalKind.Event] = "Tap the letterbox", [GoalKind.Water] = "Tap the Hopeful Sapling",
        [GoalKind.Play] = "Tap the Singing Stone", [GoalKind.Collect] = "Collect",
        [GoalKind.Level] = "Level", [GoalKind.JobLevel] = "Job level", [GoalKind.Cards] = "Different cards",
        [GoalKind.Give] = "Bring", [GoalKind.Watch] = "Listen",
    };
}
