namespace OrrinKRAE.Content;

/// <summary>What quests may ask for.</summary>
public static class GoalKind
{
    public const int Talk = 104001, Kill = 104002, Visit = 104003, Become = 104020, Water = 104031, Play = 104032,
        Event = 103046, Collect = 103050, Give = 103051, Watch = 309002;
}

/// <summary>One thing that a quest asks for.</summary>
/// <param name="Target">Its kind, then what that kind needs.</param>
/// <param name="Scene">Where it is done, and at which named point.</param>
public sealed record Goal(long[] Target, string Text, long Scene, long Point);

/// <summary>A quest.</summary>
/// <param name="Giver">Who takes it in again; 0 when it is handed in from the list.</param>
public sealed record Quest(int Id, string Name, string Desc, int Giver, params Goal[] Goals)
{
    public bool Main { get; init; } = true;
    public int Level { get; init; } = 1;

    /// <summary>Comes by itself after these; a side quest without any is offered from the start.</summary>
    public int[] After { get; init; } = [];

    /// <summary>It begins as soon as it is due. Favours are offered first.</summary>
    public bool ByItself { get => field || Main; init; }

    /// <summary>What is done doesn't stay so for ever: how long it may wait for its giver, and what one hears then.</summary>
    public (int Minutes, string Begins, string Ends) Holds { get; init; } = (0, "", "");
    public int Experience { get; init; }
    public int JobExperience { get; init; }
    public int Money { get; init; }
    public (int Item, int Count)[] Gifts { get; init; } = [];

    /// <summary>What he has given away when it is done.</summary>
    public (int Item, int Count)[] Takes { get; init; } = [];

    /// <summary>What the giver says when it is done.</summary>
    public string Thanks { get; init; } = "";
    public int ThanksTalk => Thanks.Length == 0 ? 0 : 4000 + Id;
}

/// <summary>
/// The story of the country: somebody writes letters without a stamp, and nobody has answered him for two hundred years.
/// It begins on the pier and ends at a long table. Beside it there are favours that people ask for.
/// </summary>
public static class Quests
{
    /// <summary>What the game itself tells the server: a letter was read.</summary>
    public const int LetterRead = 7001;

    private const long Town = 101, Fields = 102, Forest = 103, Below = 104;

    private static Goal Talk(int npc, long scene, int dialogue, string text) =>
        new([GoalKind.Talk, npc, scene, dialogue], text, scene, npc);
    private static Goal Kill(int creature, int count, string text, long scene, long point) =>
        new([GoalKind.Kill, creature, count], text, scene, point);
    private static Goal Collect(int item, int count, string text, long scene, long point) =>
        new([GoalKind.Collect, item, count], text, scene, point);
    private static Goal Give(int item, int count, string text, long scene, long point) =>
        new([GoalKind.Give, item, count], text, scene, point);
    private static Goal Once(int kind, int thing, string text, long scene) => new([kind, thing, 1], text, scene, thing);
    private static Goal Visit(long region, string text, long scene, long point) =>
        new([GoalKind.Visit, scene, region], text, scene, point);
    private static Goal Watch(long plot, string text, long scene, long point) => new([GoalKind.Watch, plot], text, scene, point);

    public static IReadOnlyList<Quest> All { get; } = [.. Story(), .. Favours()];

    private static IEnumerable<Quest> Story() =>
    [
        new(1, "New in Town",
            "Captain Brindle has tied your boat to the pier and would like a word.", 0,
            Talk(2001, Town, 3001, "Talk to Captain Brindle at the pier"))
        {
            Experience = 30, JobExperience = 10, Money = 50, Gifts = [(301, 5)],
        },
        new(2, "A Letter Without a Stamp",
            "Marla Quill keeps the letters of the whole harbour. One of them is for you, and it smells of bark.", 0,
            Talk(2002, Town, 3002, "Talk to Marla Quill by the letter pillar"))
        {
            After = [1], Experience = 40, JobExperience = 20, Money = 60, Gifts = [(401, 1)],
        },
        new(3, "Gardens on Legs",
            "'Begin with the hogs,' says the letter. In Clover Meadow the moss has grown feet. Thin it out a little.", 2008,
            Kill(3001, 5, "Calm 5 Moss Hogs in Clover Meadow", Fields, 10201))
        {
            After = [2], Experience = 120, JobExperience = 70, Money = 90, Gifts = [(431, 1), (303, 3)],
            Thanks = "Much better. I can see my boots again. Wear this hat: the sun here has opinions.",
        },
        new(4, "The Bridge That Stayed",
            "Sorrel swears that the bridge over the sunken lane moves at night. Stand on it and find out.", 0,
            Visit(10250, "Stand on the bridge in Clover Meadow", Fields, 10203))
        {
            After = [3], Experience = 90, JobExperience = 50, Money = 70, Gifts = [(304, 1)],
        },
        new(5, "Something for the Kettle",
            "Granny Fennel needs honeyclover for her tea. It grows where the bees are polite.", 2004,
            Collect(210, 3, "Pick 3 Honeyclovers in the meadow", Fields, 5001))
        {
            After = [4], Experience = 160, JobExperience = 90, Money = 120, Gifts = [(301, 10), (302, 4)],
            Thanks = "Tea in ten minutes, dear. Until then: food is in your bag, and it is there to be eaten. An apple slice "
                + "helps before you fall over. Not after.",
        },
        new(6, "Bottled Light",
            "The harbour's lamps are going out. Lantern beetles carry light enough for all of us, and they like to be asked "
                + "twice.", 2002,
            Collect(203, 4, "Collect 4 Lantern Glows from beetles in the meadow", Fields, 10204))
        {
            After = [5], Level = 3, Experience = 260, JobExperience = 160, Money = 160, Gifts = [(441, 1)],
            Thanks = "Oh, that is warm. Now I can read the small print again. Take this coat: it has three pockets, and one of "
                + "them is dry.",
        },
        new(7, "Under the Harbour",
            "There are noises in the old lamp cellar. Dusty says it is the wind. There is no wind in a cellar.", 2010,
            Kill(3007, 6, "Chase away 6 Sootlings in the cellar", Below, 10401))
        {
            After = [6], Level = 4, Experience = 420, JobExperience = 260, Money = 220, Gifts = [(461, 1), (303, 5)],
            Thanks = "So it wasn't the wind. I owe the wind an apology. And you a pair of boots.",
        },
        new(8, "A Story by Lamplight",
            "Dusty knows a story about the wood. He tells it whether you sit down or not.", 0,
            Watch(1, "", Below, 2010), Talk(2010, Below, 3008, "Listen to Dusty's story"))
        {
            After = [7], Experience = 150, JobExperience = 90, Money = 60, Gifts = [(402, 1)],
        },
        new(9, "Wicks for Wick",
            "The lamplighter waits in Whisper Wood without a single wick. Yes, he knows. The sootlings in the cellar carry some.",
                2007,
            Give(214, 2, "Fetch 2 Lamp Wicks from the Sootlings for Wick", Below, 10401))
        {
            After = [8], Level = 6, Experience = 800, JobExperience = 330, Money = 260, Gifts = [(471, 1), (302, 5)],
            Thanks = "Wicks! For me! I have heard every joke about it, so please have a charm instead.",
        },
        new(10, "The Ruin Nobody Remembers",
            "Between the trees stands a circle of stone. Walk in and see whether you remember it.", 0,
            Visit(10350, "Find the ruin in Whisper Wood", Forest, 10306))
        {
            After = [9], Level = 7, Experience = 800, JobExperience = 280, Money = 180, Gifts = [(304, 2)],
        },
        new(11, "Teeth in the Bushes",
            "The thornfoxes have taken the path. They did not ask.", 2007,
            Kill(3005, 8, "Drive off 8 Thornfoxes in Whisper Wood", Forest, 10301))
        {
            After = [10], Level = 8, Experience = 2200, JobExperience = 900, Money = 340, Gifts = [(432, 1), (442, 1)],
            Thanks = "The path is a path again. Somebody left a coat on it. It looks like your size, and nobody is using it.",
        },
        new(12, "What Will You Be?",
            "Master Odo waits on the terrace above the harbour. He has known for a while; he would like to hear it from you.", 0,
            Talk(2005, Town, 3012, "Talk to Master Odo on the terrace"))
        {
            After = [11], Level = 10, Experience = 600, JobExperience = 600, Money = 500, Gifts = [(307, 2)],
        },
        new(13, "Something With a Name",
            "You have a certificate. Now you need something to certify. Choose a job with Master Odo.", 2005,
            new Goal([GoalKind.Become, 0, 1], "Choose a job with Master Odo", Town, 2005))
        {
            After = [12], Level = 10, Experience = 700, JobExperience = 300, Money = 200,
                Gifts = [(422, 1), (412, 1), (302, 8)],
            Thanks = "No! Really? I would never have guessed. ... I practised that face for a week. Here: a shield for wardens, "
                + "a staff for lampwrights. The other one sells well under Trade.",
        },
        new(14, "Practice Makes Less Painful",
            "New skills, old snails. The ones by the ruin have walls, so you may knock. Tired feet? Vezoz Juno, by the square, "
                + "flies you to the wood.", 2007,
            Kill(3006, 4, "Defeat 4 Cobblesnails at the ruin", Forest, 10302))
        {
            After = [13], Level = 10, Experience = 1700, JobExperience = 700, Money = 380, Gifts = [(212, 2)],
            Thanks = "I heard the knocking. Very polite. By the way: a paper bird flew past me and it was reading itself.",
        },
        new(15, "Very Small Handwriting",
            "Paper cranes live deep in Whisper Wood, and every feather is written on. Marla would like to know by whom.", 2002,
            Collect(208, 3, "Collect 3 Paper Feathers from the Paper Cranes", Forest, 10305))
        {
            After = [14], Level = 11, Experience = 1900, JobExperience = 800, Money = 420, Gifts = [(305, 3)],
            Thanks = "It's the same hand as in your letter! It says: 'Is anybody there? I have asked before.' And then: 'Try "
                + "the old letterbox.'",
        },
        new(16, "The First Letterbox",
            "In the ruin stands a letterbox that is older than letters. Something in it has been waiting for you.", 2002,
            new Goal([GoalKind.Event, LetterRead, 1], "Read the letter in the ruin", Forest, 5003))
        {
            After = [15], Level = 11, Experience = 1600, JobExperience = 700, Money = 300, Gifts = [(306, 2)],
            Thanks = "'G., formerly the Post.' That's the old stump in the wood! One letter a month, for two hundred years, and "
                + "nobody wrote back? I am ashamed of this harbour. Fetch people. Fetch pens!",
        },
        new(17, "Everybody Writes a Line",
            "An answer is better when it has many hands. Begin with Granny Fennel: she has the loudest voice in the harbour.",
                2002,
            Talk(2004, Town, 3017, "Ask Granny Fennel for a line"))
        {
            After = [16], Level = 11, Experience = 1700, JobExperience = 700, Money = 300, Gifts = [(213, 1), (302, 10)],
            Thanks = "Three lines with mine, one dragon, and quite a lot of jam. It's perfect. Sealed! Now somebody has to "
                + "deliver it. He bites, I'm told.",
        },
        new(18, "The Old Stump Grumbles",
            "Old Grumblestump won't hear a word, not even a written one. Stand your ground until he is out of breath.", 0,
            Kill(3009, 1, "Face Old Grumblestump in Whisper Wood", Forest, 10303))
        {
            After = [17], Level = 12, Experience = 3000, JobExperience = 1600, Money = 900, Gifts = [(305, 2)],
        },
        new(19, "Post for a Stump",
            "He followed you out of his clearing, sits by Wick's fire and pretends that he didn't. You still have his letter.",
                0,
            new Goal([GoalKind.Talk, 10360, Forest, 3019], "Give Old Grumblestump his letter at Wick's fire", Forest, 10360))
        {
            After = [18], Level = 12, Experience = 1500, JobExperience = 900, Money = 300, Takes = [(213, 1)], Gifts = [(451, 1)],
        },
        new(20, "The Longest Table",
            "Captain Brindle has put all tables of the harbour into one row. Nobody is to sit alone today. Not even stumps.", 0,
            Talk(2001, Town, 3020, "Go to Captain Brindle at the pier"))
        {
            After = [19], Level = 12, Experience = 4000, JobExperience = 2500, Money = 2000,
                Gifts = [(403, 1), (503, 1), (3, 60)],
        },
    ];

    private static IEnumerable<Quest> Favours() =>
    [
        new(101, "A Garden With Feet",
            "Pim wants a garden hog of his own. A little moss would do.", 2006,
            Collect(201, 6, "Collect 6 Moss Tufts from the Moss Hogs", Fields, 10201))
        {
            Main = false, After = [2], Experience = 130, JobExperience = 80, Money = 80, Gifts = [(501, 1)],
            Thanks = "It already has feet! No, those are mine. It's on my feet.",
        },
        new(102, "Floating Sheep",
            "Bell's rams have drifted off, and they won't come down for her. A little of their wool would be a comfort.", 2012,
            Collect(204, 5, "Collect 5 tufts of Cloud Wool from the Cloudrams", Fields, 10205))
        {
            Main = false, After = [5], Level = 6, Experience = 460, JobExperience = 300, Money = 240, Gifts = [(502, 1)],
            Thanks = "That's Nimbus's left side. He'll be so pleased. He'll be pleased up there.",
        },
        new(103, "The Man in the Tent",
            "Somebody has put up a tent by the meadow gate. He says he is a shadow of his former self, and that it is "
                + "comfortable.", 0,
            new Goal([GoalKind.Talk, 10260, Fields, 3103], "Talk to the stranger by the tent", Fields, 10260))
        {
            Main = false, ByItself = true, After = [3], Experience = 120, JobExperience = 60, Money = 100, Gifts = [(305, 1)],
        },
        new(104, "Soup for the Lamplighter",
            "Wick is cold. He has a fire, a pot, a spoon, and nothing to put into any of them. Whispercaps would do.", 2007,
            Collect(211, 4, "Pick 4 Whispercaps in the wood", Forest, 5002))
        {
            Main = false, After = [9], Level = 6, Experience = 480, JobExperience = 320, Money = 210, Gifts = [(305, 2)],
            Thanks = "Soup! I can feel my toes. Hello, toes.",
        },
        new(105, "House Bricks",
            "Tobb would like to know what cobblesnails build with. Ask them firmly.", 2003,
            Collect(206, 8, "Collect 8 Cobble Chips from the Cobblesnails", Forest, 10302))
        {
            Main = false, After = [10], Level = 10, Experience = 1200, JobExperience = 800, Money = 420, Gifts = [(212, 2)],
            Thanks = "Stone, spit and stubbornness. I knew it. I use the same.",
        },
        new(106, "Soup Waits for Nobody",
            "Granny has heard what Wick calls soup. She would like to send him some of hers, while it is hot.", 2007,
            Talk(2004, Town, 3106, "Get a bowl of hot soup from Granny Fennel"))
        {
            Main = false, After = [104], Level = 6, Experience = 420, JobExperience = 260, Money = 180, Gifts = [(305, 3)],
            Holds = (3, "The soup in your hands is hot for 3 minutes. Run to Wick!",
                "The soup has gone cold. Granny Fennel has more."),
            Thanks = "It's still steaming! I've never had soup that was faster than me.",
        },
        new(107, "One Ticket, One Wish",
            "Lotte has torn off two tickets too many, and she never takes one back. Look for the red apron.", 0,
            Talk(2014, Town, 3107, "Talk to Lotte about her raffle"))
        {
            Main = false, ByItself = true, After = [2], Experience = 30, JobExperience = 10, Gifts = [(Raffle.Ticket, 2)],
        },
        new(108, "A Song With Holes",
            "The harbour has a song for the lantern festival. Most of its notes have wandered off.", 0,
            Talk(2016, Town, 3108, "Talk to Tansy by the square"))
        {
            Main = false, ByItself = true, After = [5], Experience = 90, JobExperience = 50, Gifts = [(Raffle.Ticket, 2)],
        },
        new(109, "Somebody Planted a Tree",
            "It has one leaf and great plans. Keeper Holm has a can and a bad back.", 2011,
            Once(GoalKind.Water, 200032, "Water the Hopeful Sapling by the square", Town))
        {
            Main = false, ByItself = true, After = [6], Experience = 120, JobExperience = 70, Gifts = [(Raffle.Ticket, 2)],
            Thanks = "It stood up straighter, did you see? There are more all over the country, and all are thirsty.",
        },
        new(110, "The Stone That Hums",
            "Finn Fiddle has met somebody on the terrace who plays better than he does. It is a stone.", 2015,
            Once(GoalKind.Play, 5010, "Play after the Singing Stone on the terrace", Town))
        {
            Main = false, ByItself = true, After = [108], Experience = 160, JobExperience = 90, Gifts = [(Raffle.Ticket, 3)],
            Thanks = "Note for note! It never hums for me. There is another one in Whisper Wood, and that one shows off.",
        },
        new(111, "2,417 Answers",
            "Marla wants to answer every single letter of the last two hundred years. She is out of paper. The cranes are not.",
                2002,
            Collect(208, 12, "Collect 12 Paper Feathers from the Paper Cranes", Forest, 10305))
        {
            Main = false, After = [20], Experience = 3200, JobExperience = 2600, Money = 900,
                Gifts = [(212, 3), (Raffle.Ticket, 3)],
            Thanks = "Only 2,405 to go. There's no hurry. He has time, and now he has post.",
        },
        new(112, "Have You Seen This Puddling?",
            "Some creatures drop a card with their picture on it. Pim has eight of the nine. Now and then one is for sale on the "
                + "exchange.", 2006,
            Collect(602, 1, "Find a Puddling Card: ask Puddlings, or the exchange", Fields, 10202))
        {
            Main = false, After = [20], Experience = 1600, JobExperience = 1300, Money = 400,
                Gifts = [(622, 1), (Raffle.Ticket, 2)],
            Thanks = "That's him! You can hardly see him! That's exactly him!",
        },
        new(113, "He Isn't Lonely",
            "Old Grumblestump says that he isn't lonely. He has said so four times today. Go and wrestle with him a little.",
                2007,
            Kill(3009, 1, "Wrestle with Old Grumblestump", Forest, 10303))
        {
            Main = false, After = [111], Level = 20, Experience = 4500, JobExperience = 3600, Money = 1200,
                Gifts = [(482, 1)],
            Thanks = "He asked me to give you this. He says that it fell off by itself. It didn't.",
        },
    ];

    /// <summary>What the list shows for each kind of goal.</summary>
    public static IReadOnlyDictionary<int, string> Progress { get; } = new Dictionary<int, string>
    {
        [GoalKind.Talk] = "Talk", [GoalKind.Kill] = "Defeat", [GoalKind.Visit] = "Go there", [104014] = "Help to defeat",
            [GoalKind.Become] = "Choose a job",
        [GoalKind.Event] = "Read the letter", [GoalKind.Water] = "Water the sapling",
        [GoalKind.Play] = "Play after the stone", [GoalKind.Collect] = "Collect", [GoalKind.Give] = "Bring",
        [GoalKind.Watch] = "Listen",
    };
}
