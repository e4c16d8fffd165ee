using System.Text.Json;
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>The world's rules and places, as the content maker wrote them down for the server.</summary>
public sealed class Rules
{
    private static readonly JsonSerializerOptions Options = new() { PropertyNameCaseInsensitive = true };

    public List<SceneRule> Scenes { get; init; } = [];
    public List<CreatureRule> Creatures { get; init; } = [];
    public List<ItemRule> Items { get; init; } = [];
    public List<SkillRule> Skills { get; init; } = [];
    public List<BuffRule> Buffs { get; init; } = [];
    public List<JobRule> Jobs { get; init; } = [];

    /// <summary>Who teaches the jobs, and where.</summary>
    public string JobTeacher { get; init; } = "Somebody";
    public List<QuestRule> Quests { get; init; } = [];
    public List<WareRule> Wares { get; init; } = [];
    public List<SupplyRule> Supplies { get; init; } = [];
    public List<LotRule> Lots { get; init; } = [];
    public List<GuildRule> Guilds { get; init; } = [];
    public List<MountRule> Mounts { get; init; } = [];
    public List<HairRule> Hairs { get; init; } = [];

    /// <summary>What waits in the letterbox of a new character.</summary>
    public List<LetterRule> Letters { get; init; } = [];
    public required RaffleRule Raffle { get; init; }
    public required SongRule Song { get; init; }
    public List<StoneRule> Stones { get; init; } = [];
    public List<SaplingRule> Saplings { get; init; } = [];
    public List<NeighbourRule> Neighbours { get; init; } = [];

    public required TalkRule Talk { get; init; }

    /// <summary>What it takes to leave each level, from the first on.</summary>
    public int[] Experience { get; init; } = [];
    public int[][] JobExperience { get; init; } = [];

    /// <summary>Percent that each level of the healer adds to what heals.</summary>
    public int HealPerLevel { get; init; }

    /// <summary>The points for each value of an attribute, from 0 on.</summary>
    public int[] StatCosts { get; init; } = [];

    public List<GainRule> PerPoint { get; init; } = [];

    /// <summary>Mount slots that a scene forbids.</summary>
    public Dictionary<long, KraeRiderType[]> NoRiding { get; init; } = [];

    public static Rules Read(string contentFolder) => Open(contentFolder, "server.json", file =>
    {
        Rules rules = JsonSerializer.Deserialize<Rules>(new MemoryStream(file), Options)
            ?? throw new InvalidDataException("it is empty");
        return rules.WhatLacks() is { } lacks ? throw new InvalidDataException(lacks) : rules;
    });

    public static NavGrid ReadGround(string contentFolder, SceneRule scene) =>
        Open(contentFolder, Path.Combine("nav", scene.Nav), file => new NavGrid(file));

    /// <exception cref="InvalidDataException">The file is broken.</exception>
    private static T Open<T>(string contentFolder, string name, Func<byte[], T> read)
    {
        string path = Path.Combine(contentFolder, "data", name);
        byte[] file = File.ReadAllBytes(path);
        try
        {
            return read(file);
        }
        catch (Exception exception)
        {
            throw new InvalidDataException($"{path} is broken ({exception.Message})", exception);
        }
    }

    /// <summary>What the world can't begin without, in words for whoever wrote the file; nothing when all is there.</summary>
    private string? WhatLacks()
    {
        if (Scenes.Count == 0 || Jobs.Count == 0)
            return "it needs a scene and a job";
        foreach (SceneRule scene in Scenes)
        {
            if (scene.Start is not [_, _])
                return $"scene {scene.Entry} has no start";
            if (scene.Spawns.Find(spawn => !Creatures.Exists(kind => kind.Id == spawn.Creature)) is { } spawn)
                return $"scene {scene.Entry} wants the creature {spawn.Creature}, which isn't there";
            if (scene.Portals.Find(gate => !Scenes.Exists(target => target.Entry == gate.Scene)) is { } gate)
                return $"scene {scene.Entry} has a gate into scene {gate.Scene}, which isn't there";
        }
        if (Goods().FirstOrDefault(thing => Item(thing.Item) is null) is { From: not null } lost)
            return $"{lost.From} has the item {lost.Item}, which isn't there";
        if (Guilds.Find(guild => guild.Members.Length == 0) is { } guild)
            return $"the guild '{guild.Name}' has no members";
        return Neighbours.GroupBy(neighbour => neighbour.Id).FirstOrDefault(same => same.Count() > 1) is { } twice
            ? $"two neighbours have the number {twice.Key}" : null;
    }

    /// <summary>What players buy, earn and find, and where they have it from.</summary>
    private IEnumerable<(string From, int Item)> Goods() =>
    [
        .. Wares.Select(ware => ($"ware {ware.Id}", ware.Item)),
        .. Quests.SelectMany(quest => quest.Award.Select(gift => ($"quest {quest.Id}", gift.Item))),
        .. Creatures.SelectMany(creature => creature.Drops.Select(drop => ($"creature {creature.Id}", drop.Item))),
        .. Items.SelectMany(item => item.Holds.Select(gift => ($"item {item.Id}", gift.Item))),
        .. Supplies.Select(supply => ("the exchange", supply.Item)),
        .. Letters.SelectMany(letter => letter.Gifts.Select(gift => ($"the letter '{letter.Title}'", gift.Item))),
        .. Raffle.Groups.SelectMany(group => group.Prizes.Select(prize => ($"raffle group {group.Id}", prize.Item))),
        .. Stones.SelectMany(stone => stone.Gifts.Select(gift => ($"stone {stone.Id}", gift.Item))),
    ];

    public SceneRule Scene(long entry) => Scenes.Find(scene => scene.Entry == entry) ?? Scenes[0];

    public ItemRule? Item(long id) => Items.Find(item => item.Id == id);

    public SkillRule? Skill(int group) => Skills.Find(skill => skill.Group == group);

    public MountRule? Mount(int id) => Mounts.Find(mount => mount.Id == id);

    public JobRule Job(int id) => Jobs.Find(job => job.Id == id) ?? Jobs[0];

    /// <summary>A job is, or was on the way to it, another one.</summary>
    public bool HasBeen(int job, int other) =>
        job == other || (Jobs.Find(rule => rule.Id == job) is { Parent: not 0 } rule && HasBeen(rule.Parent, other));

    public QuestRule? Quest(long id) => Quests.Find(quest => quest.Id == id);

    /// <summary>The thing at which an event happens, or 0.</summary>
    public long ThingOf(long happening) => Quests.SelectMany(quest => quest.Goals)
        .FirstOrDefault(goal => goal.Kind == GoalKind.Event && goal.Target[1] == happening)?.Point ?? 0;

    /// <summary>What it costs to raise an attribute: for each step the price of the value that it reaches.</summary>
    public int StatCost(int from, int to) => StatCosts.Take(to + 1).Skip(from + 1).Sum();

    public bool MayRide(long scene, KraeRiderType slot) => NoRiding.GetValueOrDefault(scene)?.Contains(slot) != true;
}

public sealed record SceneRule(long Entry, string Nav, float[] Start)
{
    public List<StandRule> Stands { get; init; } = [];
    public List<SpawnRule> Spawns { get; init; } = [];
    public List<PortalRule> Portals { get; init; } = [];
    public List<PointRule> Points { get; init; } = [];
    public List<RegionRule> Regions { get; init; } = [];

    /// <summary>Where something can float: x, height, z.</summary>
    public float[][] Water { get; init; } = [];
}

/// <param name="Gives">What one picks there; 0 for people.</param>
public sealed record StandRule(int Npc, float X, float Z, float Yaw, int Gives)
{
    /// <summary>The interactions that one may ask of him.</summary>
    public int[] Offers { get; init; } = [];
}

public sealed record SpawnRule(int Creature, float X, float Z, float Radius, int Count);
public sealed record PortalRule(int Npc, float X, float Z, long Scene, float ToX, float ToZ);
public sealed record PointRule(long Id, float X, float Z);
public sealed record RegionRule(long Id, float X, float Z, float Size);

public sealed record CreatureRule(int Id, int Level, int Hp, int Attack, int Defence, int Experience, int JobExperience,
    float Speed, float Reach, bool Magic, bool Fierce, int Respawn)
{
    public string Name { get; init; } = "";

    /// <summary>Where it lives, in words.</summary>
    public string Home { get; init; } = "";
    public Drop[] Drops { get; init; } = [];
}

public sealed record ItemRule(int Id, int Type, int Part, int Stack, int Level, int Price, int Hp, int Sp, int Buff, long Scene,
    int Mount, int MountHours, bool Refines)
{
    /// <summary>Everything that can be used shares this cooldown.</summary>
    public const int Cooldown = 1;
    private const int Money = 1, Card = 4, Totem = 7;

    public string Name { get; init; } = "";

    /// <summary>What one sees of it on whoever wears it.</summary>
    public Dictionary<int, int> Looks { get; init; } = [];

    /// <summary>The place where it is worn.</summary>
    public int Grid => Part is >= 3 and <= 7 ? Part - 1 : 1;

    public const int BothHands = 2, ShieldGrid = (int)EquipGridType.ViceHand;

    /// <summary>Small things are worn left or right.</summary>
    public const int LeftGrid = (int)EquipGridType.LeftAccessory, RightGrid = (int)EquipGridType.RightAccessory;

    /// <summary>The job that fights best with it; 0 for all.</summary>
    public int Job { get; init; }

    /// <summary>The part of a bag where it lies. Each has its own room.</summary>
    public PackType Pack => Part > 0
        ? PackType.Equip : Type switch { Card => PackType.Card, Totem => PackType.Totem, _ => PackType.Item };

    /// <summary>Where players trade it: 1 on the exchange, 2 only at auctions, 0 nowhere.</summary>
    public int Trade { get; init; }
    public Gift[] Holds { get; init; } = [];
    public Change[] Worn { get; init; } = [];
    public ToyRule? Toy { get; init; }

    /// <summary>It is still there when it has been used.</summary>
    public bool Stays => Toy is { Floats: 0 };

    /// <summary>Counted, not carried.</summary>
    public bool IsCurrency => Type == Money;
    public bool Usable => Hp + Sp + Buff + Scene + Mount > 0 || Holds.Length > 0 || Refines || Toy is not null;
}

/// <summary>Something to play with.</summary>
/// <param name="Told">What those who stand near are told: one of these lines.</param>
/// <param name="Effect">What they see.</param>
/// <param name="Calls">The creatures that come running.</param>
/// <param name="Unheard">What is told instead when none is near.</param>
/// <param name="Floats">What one sees of it on the water.</param>
public sealed record ToyRule(string[] Told, int Effect, int Calls, string Unheard, int Floats);

public sealed record SkillRule(int Group, int Job, int Levels, int Aim, int Range, int Cooldown, int Chant, int Cast, int Sp,
    int Power, int Heal, int Radius, int Hits, int Buff, bool Magic, int Raises, bool Given, int Hit)
{
    public bool IsPlain => Group >= SharedRules.PlainAttack;

    /// <summary>It raises an attribute for as long as one knows it, and isn't cast.</summary>
    public bool Passive => Raises != 0;

    /// <summary>Other skills, and how well one must know them to grow in this one.</summary>
    public Need[] Needs { get; init; } = [];

    /// <summary>What a cast costs: a little more with each level.</summary>
    public int SpAt(int level) => Sp == 0 ? 0 : Sp + (level - 1) * 2;

    public int Row(int level) => IsPlain ? Group : Group * 10 + level;

    public static float At(int level, int value) => value * (4 + level) / 5f;
}

public sealed record BuffRule(int Id, int Seconds, int Most, bool Good)
{
    public Change[] Change { get; init; } = [];
}

/// <summary>What each point in one attribute adds to another.</summary>
public sealed record GainRule(int Stat, int Raises, int By);

/// <param name="Clothes">What whoever takes it up gets to wear; 0 for nothing.</param>
public sealed record JobRule(int Id, int Parent, int Rank, bool Open, int Hp, int Sp, int HpLevel, int SpLevel, int Attack,
    int Clothes);

/// <param name="ByItself">It begins when it is due; others are offered on the list first.</param>
/// <param name="Seconds">How long it stays done until it is handed in; 0 for as long as one likes.</param>
public sealed record QuestRule(int Id, int Level, bool Main, int Giver, bool ByItself, int Seconds)
{
    public string Name { get; init; } = "";

    /// <summary>What it is about.</summary>
    public string About { get; init; } = "";
    public string GiverName { get; init; } = "";

    /// <summary>The effect that counts these seconds down for the player to see.</summary>
    public int Clock { get; init; }

    /// <summary>What is said when its goals are reached, and when its time is over.</summary>
    public string Reached { get; init; } = "";
    public string Ends { get; init; } = "";
    public int[] After { get; init; } = [];
    public Gift[] Award { get; init; } = [];

    /// <summary>What he has given away when it is done, if he still had it.</summary>
    public Gift[] Takes { get; init; } = [];
    public List<GoalRule> Goals { get; init; } = [];
}

public sealed record GoalRule(long[] Target, long Scene, long Point)
{
    public long Kind => Target[0];

    /// <summary>What there is to do.</summary>
    public string Text { get; init; } = "";

    /// <summary>How often, or for a story how far: its own number.</summary>
    public long Needed => Kind switch { GoalKind.Talk or GoalKind.Visit => 1, _ => Target[^1] };
}

public sealed record WareRule(int Id, int Item, int Price, int Limit, int Npc);

/// <summary>What the harbour's own merchants have on the exchange.</summary>
public sealed record SupplyRule(int Item, int Offers, int Most);

/// <summary>What comes under the hammer, again and again.</summary>
public sealed record LotRule(AuctionType Type, int Item, int Price, int Minutes);

/// <summary>A guild that the harbour has by itself.</summary>
public sealed record GuildRule(string Name, int Level, int Ground, int Sign, int Stars, bool Open, int LevelNeeded, int Room,
    int Activity, string Announce, string Notice)
{
    /// <summary>Names of people who are only told of; the first one leads.</summary>
    public string[] Members { get; init; } = [];

    /// <summary>Neighbours who belong to it.</summary>
    public long[] Neighbours { get; init; } = [];
}

public sealed record MountRule(int Id, KraeRiderType Slot, int Speed, bool Given);

public sealed record HairRule(int Id, int Sex);

/// <param name="Hours">How long it stays; 0 for ever.</param>
public sealed record LetterRule(string From, string Title, string Text, int Hours, int Template)
{
    public Gift[] Gifts { get; init; } = [];
}

/// <summary>One of the harbour's own people.</summary>
/// <param name="At">Where he stands and looks; none while he is away.</param>
public sealed record NeighbourRule(int Id, string Name, int Sex, int Job, int Level, float[]? At, bool Friend, Wish Wants)
{
    public Dictionary<int, int> Looks { get; init; } = [];
    public Dictionary<int, int> Worn { get; init; } = [];

    /// <summary>Without one he hears nothing.</summary>
    public VoiceRule? Voice { get; init; }
}

/// <summary>How somebody answers.</summary>
/// <param name="Tells">Ways to tell what he knows, which stands for {0}.</param>
/// <param name="Wonders">When he doesn't know it.</param>
/// <param name="Says">Whatever he was told.</param>
/// <param name="Stays">When he is in a party, and doesn't come along.</param>
/// <param name="Own">What he knows about himself.</param>
public sealed record VoiceRule(string[] Tells, string[] Wonders, string[] Says, string Stays, TopicRule[] Own,
    Dictionary<string, string[]> Manners);

/// <summary>How the neighbours understand what is said to them, and what all of them know.</summary>
/// <param name="Questions">One of these makes a question.</param>
/// <param name="Where">One of these asks where something is.</param>
/// <param name="Sale">One of these asks who takes something.</param>
/// <param name="Same">One of these asks about what was just told.</param>
/// <param name="Taste">Who says so doesn't ask for facts.</param>
/// <param name="Manners">What is said out of politeness, each kind by its name.</param>
/// <param name="Wishes">What is heard before everything else that was named.</param>
public sealed record TalkRule(Phrases Questions, Phrases Where, Phrases Sale, Phrases Same, Phrases Taste,
    Dictionary<string, Phrases> Manners, TopicRule[] Wishes, TopicRule[] Things, TopicRule[] Advice, TopicRule[] Places,
    LeisureRule Leisure);

/// <summary>For whom nothing is left on the list.</summary>
/// <param name="Begins">Before what he hasn't done yet.</param>
/// <param name="Over">When he has done all of it.</param>
public sealed record LeisureRule(string Begins, string Songs, string Saplings, string Stones, string Over);

/// <summary>Something that one can be asked about.</summary>
/// <param name="More">What is said instead when somebody asks again.</param>
public sealed record TopicRule(Phrases Words, string What, string Where, string Sale, string More);

/// <summary>What somebody asks of those who come near.</summary>
public enum Wish
{
    Nothing,
    Friendship,
    Party,
    Guild,
}
