namespace OrrinKRAE.Content;

/// <summary>What quests may ask for.</summary>
public static class GoalKind
{
    public const int Talk = 104001, Kill = 104002, Visit = 104003, Gather = 103046, Collect = 103050, Give = 103051, Watch = 309002;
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
    public int Experience { get; init; }
    public int JobExperience { get; init; }
    public int Money { get; init; }
    public (int Item, int Count)[] Gifts { get; init; } = [];
}

/// <summary>The story of the country, from the pier to the old stump, and what people ask for on the way.</summary>
public static class Quests
{
    private const long Town = 101, Fields = 102, Forest = 103, Below = 104;

    private static Goal Talk(int npc, long scene, int dialogue, string text) => new([GoalKind.Talk, npc, scene, dialogue], text, scene, npc);
    private static Goal Kill(int creature, int count, string text, long scene, long point) => new([GoalKind.Kill, creature, count], text, scene, point);
    private static Goal Collect(int item, int count, string text, long scene, long point) => new([GoalKind.Collect, item, count], text, scene, point);
    private static Goal Give(int item, int count, string text, long scene, long point) => new([GoalKind.Give, item, count], text, scene, point);
    private static Goal Gather(int thing, int count, string text, long scene, long point) => new([GoalKind.Gather, thing, count], text, scene, point);
    private static Goal Visit(long region, string text, long scene, long point) => new([GoalKind.Visit, scene, region], text, scene, point);
    private static Goal Watch(long plot, string text, long scene, long point) => new([GoalKind.Watch, plot], text, scene, point);

    public static IReadOnlyList<Quest> All { get; } =
    [
        new(1, "New in Town", "Captain Brindle has tied your boat to the pier and would like a word.", 0,
            Talk(2001, Town, 3001, "Talk to Captain Brindle on the pier")) { Experience = 30, JobExperience = 10, Money = 50, Gifts = [(301, 5)] },
        new(2, "A Letter Without a Stamp", "Marla Quill keeps the letters of the whole harbour. One of them may be for you.", 0,
            Talk(2002, Town, 3002, "Talk to Marla Quill by the letter pillar")) { After = [1], Experience = 40, JobExperience = 20, Money = 60, Gifts = [(401, 1)] },
        new(3, "Gardens on Legs", "Pim was right: in Clover Meadow the moss has grown feet. Thin it out a little.", 2008,
            Kill(3001, 5, "Calm 5 Moss Hogs in Clover Meadow", Fields, 10201)) { After = [2], Experience = 120, JobExperience = 70, Money = 90, Gifts = [(431, 1), (303, 3)] },
        new(4, "The Bridge That Stayed", "Sorrel swears that the bridge over the sunken lane moves at night. Stand on it and find out.", 0,
            Visit(10250, "Stand on the bridge in Clover Meadow", Fields, 10203)) { After = [3], Experience = 90, JobExperience = 50, Money = 70, Gifts = [(304, 1)] },
        new(5, "Something for the Kettle", "Granny Fennel needs honeyclover for her tea. It grows where the bees are polite.", 2004,
            Gather(5001, 3, "Pick Honeyclover 3 times in the meadow", Fields, 10206)) { After = [4], Experience = 160, JobExperience = 90, Money = 120, Gifts = [(302, 4)] },
        new(6, "Bottled Light", "Wick's lamps are going out. Lantern beetles lose their glow when they are tired, and they are always tired.", 2002,
            Collect(203, 4, "Collect 4 Lantern Glows", Fields, 10204)) { After = [5], Level = 3, Experience = 260, JobExperience = 160, Money = 160, Gifts = [(441, 1)] },
        new(7, "Under the Harbour", "There are noises in the old lamp cellar. Dusty says it is the wind. There is no wind in a cellar.", 2010,
            Kill(3007, 6, "Chase away 6 Sootlings in the cellar", Below, 10401)) { After = [6], Level = 4, Experience = 420, JobExperience = 260, Money = 220, Gifts = [(461, 1), (303, 5)] },
        new(8, "A Story by Lamplight", "Dusty knows a story about the wood. He tells it whether you sit down or not.", 0,
            Watch(1, "Listen to Dusty's story", Below, 2010)) { After = [7], Experience = 150, JobExperience = 90, Money = 60 },
        new(9, "Wicks for Wick", "The lamplighter waits in Whisper Wood without a single wick. Yes, he knows. The sootlings in the cellar carry some.", 2007,
            Give(214, 2, "Bring 2 Lamp Wicks to Wick in Whisper Wood", Below, 10401)) { After = [8], Level = 6, Experience = 800, JobExperience = 330, Money = 260, Gifts = [(471, 1), (302, 5)] },
        new(10, "The Ruin Nobody Remembers", "Between the trees stands a circle of stone. Walk in and see whether you remember it.", 0,
            Visit(10350, "Find the ruin in Whisper Wood", Forest, 10302)) { After = [9], Level = 7, Experience = 800, JobExperience = 280, Money = 180, Gifts = [(304, 2)] },
        new(11, "Teeth in the Bushes", "The thornfoxes have taken the path. They did not ask.", 2007,
            Kill(3005, 8, "Drive off 8 Thornfoxes", Forest, 10301)) { After = [10], Level = 8, Experience = 2200, JobExperience = 900, Money = 340, Gifts = [(432, 1)] },
        new(12, "What Will You Be?", "Master Odo waits on the terrace above the harbour. He has known for a while; he would like to hear it from you.", 0,
            Talk(2005, Town, 3012, "Talk to Master Odo on the terrace")) { After = [11], Level = 10, Experience = 600, JobExperience = 600, Money = 500, Gifts = [(307, 2)] },
        new(13, "The Old Stump Grumbles", "In the clearing stands a stump that has been in a bad mood for two hundred years. Bring friends, or bring soup.", 2001,
            Kill(3009, 1, "Face Old Grumblestump", Forest, 10303)) { After = [12], Level = 12, Experience = 4000, JobExperience = 2600, Money = 1500, Gifts = [(503, 1), (3, 20)] },

        new(101, "Pim's Garden", "Pim wants a garden hog of his own. A little moss would do.", 2006,
            Collect(201, 6, "Collect 6 Moss Tufts", Fields, 10201)) { Main = false, After = [2], Experience = 130, JobExperience = 80, Money = 80, Gifts = [(501, 1)] },
        new(102, "Floating Sheep", "Bell's rams have drifted off. Their wool comes down on its own; her pride does not.", 2012,
            Collect(204, 5, "Collect 5 tufts of Cloud Wool", Fields, 10205)) { Main = false, After = [5], Level = 6, Experience = 460, JobExperience = 300, Money = 240, Gifts = [(502, 1)] },
        new(103, "The Man in the Tent", "Somebody has put up a tent by the meadow gate. He says he is a shadow of his former self, and that it is comfortable.", 0,
            new Goal([GoalKind.Talk, 10260, Fields, 3103], "Talk to the stranger by the tent", Fields, 10260)) { Main = false, After = [3], Experience = 120, JobExperience = 60, Money = 100, Gifts = [(305, 1)] },
        new(104, "Soup for the Lamplighter", "Wick is cold. Granny's soup is warm. The mushrooms are in between.", 2007,
            Gather(5002, 4, "Pick Whispercaps 4 times in the wood", Forest, 10304)) { Main = false, After = [9], Level = 6, Experience = 480, JobExperience = 320, Money = 210, Gifts = [(305, 2)] },
        new(105, "House Bricks", "Tobb would like to know what cobblesnails build with. Ask them firmly.", 2003,
            Collect(206, 8, "Collect 8 Cobble Chips", Forest, 10302)) { Main = false, After = [10], Level = 10, Experience = 1200, JobExperience = 800, Money = 420, Gifts = [(212, 2)] },
    ];

    private static Folk.Line End(string text) => Folk.Ask(text, ["17", "0"], ["8"]);

    /// <summary>The talks that quests open.</summary>
    public static IReadOnlyDictionary<int, Folk.Line[]> Talks { get; } = new Dictionary<int, Folk.Line[]>
    {
        [3001] = [Folk.Say(2001, "There you are! You slept through a storm, two seagulls and my singing. Welcome to Pebble Harbour."),
            Folk.Say(2001, "Stretch your legs. Then see Marla at the letter pillar: she has been asking for you since before you arrived."), End("Aye, Captain.")],
        [3002] = [Folk.Say(2002, "A letter with no stamp, no sender and your name on it. It says: 'Begin with the hogs.' That is all."),
            Folk.Say(2002, "The meadow is through the arch in the east. Take this sword, dear. Tobb calls it a stick. Be kinder than Tobb."), End("I'll begin with the hogs.")],
        [3012] = [Folk.Say(2005, "You came up the stairs without stopping. That is either a warden or somebody with good lamps."),
            Folk.Say(2005, "Think it over. When you know, tell me, and I shall pretend to be surprised."), End("I will.")],
        [3103] = [Folk.Say(2013, "I used to be a pirate. Then I sat down. It has been a very good decision."), End("Sit well.")],
    };

    /// <summary>What the list shows for each kind of goal.</summary>
    public static IReadOnlyDictionary<int, string> Progress { get; } = new Dictionary<int, string>
    {
        [GoalKind.Talk] = "Talk", [GoalKind.Kill] = "Defeat", [GoalKind.Visit] = "Go there", [104014] = "Help to defeat", [GoalKind.Gather] = "Pick plants", [GoalKind.Collect] = "Collect", [GoalKind.Give] = "Bring", [GoalKind.Watch] = "Listen",
    };
}
