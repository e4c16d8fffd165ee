namespace OrrinKRAE.Content;

/// <summary>What somebody can become.</summary>
public sealed record Job(int Id, string Name, int Parent, int Rank, string Icon, string Desc)
{
    public bool Open { get; init; } = true;

    /// <summary>One of the <see cref="Wardrobe.Bodies"/>.</summary>
    public required string Body { get; init; }
    public float Reach { get; init; } = 3;

    /// <summary>The coat that whoever takes up the job gets with it.</summary>
    public int Clothes { get; init; }

    /// <summary>What he does without thinking: <see cref="Jobs.Strike"/> or <see cref="Jobs.Spark"/>.</summary>
    public int Attack { get; init; } = Jobs.Strike;

    /// <summary>Life and spirit at the first level, and what each further one adds.</summary>
    public int Hp { get; init; } = 120;
    public int Sp { get; init; } = 60;
    public int HpPerLevel { get; init; } = 22;
    public int SpPerLevel { get; init; } = 8;

    public string BodyOf(bool woman) => Body + (woman ? "_f" : "_m");

    /// <summary>The picture of a face in this job.</summary>
    public string Head(bool woman) => $"{BodyOf(woman)}_head";
}

public enum Aim
{
    None = 0,
    Target = 1,
    Ground = 7,
}

/// <summary>A skill with all its levels.</summary>
/// <param name="Show">How it looks; see <see cref="Shows"/>.</param>
public sealed record Skill(int Group, int Job, string Name, string Icon, Aim Aim, int Show, string Desc)
{
    /// <summary>The attribute that it raises by some percent, for as long as one knows it: such a skill isn't cast.</summary>
    public int Raises { get; init; }
    public bool Active => Raises == 0;

    /// <summary>The first row is learned with the job; the rest takes points.</summary>
    public bool Given => Tree.Row == 0 && Needs.Length == 0;
    public int Levels { get; init; } = 5;
    public int Range { get; init; } = 300;

    /// <summary>Milliseconds.</summary>
    public int Cooldown { get; init; } = 3000;
    public int Chant { get; init; }
    public int Cast { get; init; } = 600;
    public int Sp { get; init; } = 8;

    /// <summary>Damage in hundredths of the attack, at the first level; each further level adds a fifth.</summary>
    public int Power { get; init; }
    public int Heal { get; init; }
    public int Radius { get; init; }
    public int Hits { get; init; } = 1;
    public int Buff { get; init; }
    public bool Magic { get; init; }
    public (int Group, int Level)[] Needs { get; init; } = [];

    /// <summary>Where it stands in its job's tree: row, and column from 0 to 6.</summary>
    public (int Row, int Column) Tree { get; init; }

    /// <summary>What a cast costs: a little more with each level.</summary>
    public int SpAt(int level) => Sp == 0 || !Active ? 0 : Sp + (level - 1) * 2;

    public int Row(int level) => Group >= Jobs.Strike ? Group : Group * 10 + level;
}

public static class Jobs
{
    public const int Novice = 1000, Warden = 1001, Lampwright = 1002, Stormwarden = 1003, Dawnwright = 1004;

    /// <summary>The plain attacks: everybody's, and that of those who fight with light.</summary>
    public const int Strike = SharedRules.PlainAttack, Spark = Strike + 1;

    /// <summary>Skills that others build on.</summary>
    private const int PebbleToss = 1002, ShieldBump = 1102, StandFast = 1104, LampBolt = 1201, FireflyVolley = 1202;

    /// <summary>Percent that each level of the healer adds to what heals.</summary>
    public const int HealPerLevel = 12;

    /// <summary>The highest levels that anybody reaches.</summary>
    public const int MostLevel = 60, MostJobLevel = 40;

    public static IReadOnlyList<Job> All { get; } =
    [
        new(Novice, "Novice", 0, 1, "job_novice",
            "New boots, big plans. Novices learn a little of everything, mostly by falling over it.")
            { Body = "body_novice", Open = false },
        new(Warden, "Warden", Novice, 2, "job_warden",
            "Wardens stand in front of other people and stay there. You fight close by, with a blade and a shield: your attack "
                + "counts, and you can take a lot.")
            { Body = "body_warden", Clothes = Items.WardensMantle, Hp = 190, HpPerLevel = 32, SpPerLevel = 8 },
        new(Lampwright, "Lampwright", Novice, 2, "job_lampwright",
            "Lampwrights borrow light and give it back with interest. You fight from afar, best with a staff: your magic "
                + "counts, and it heals you, too.")
            { Body = "body_lampwright", Clothes = Items.LampwrightsRobe, Sp = 110, HpPerLevel = 20, SpPerLevel = 15,
                Reach = 7, Attack = Spark },
        new(Stormwarden, "Stormwarden", Warden, 3, "job_stormwarden",
            "Some wardens stand in front of the weather. Some of the weather apologises. You keep your blade and all your "
                + "skills, and call lightning on everything in a circle.")
            { Body = "body_stormwarden", Clothes = Items.StormMantle, Hp = 320, HpPerLevel = 40, SpPerLevel = 11 },
        new(Dawnwright, "Dawnwright", Lampwright, 3, "job_dawnwright",
            "Dawnwrights get up before the sun does. Somebody has to switch it on. You keep your staff and all your skills, "
                + "burn everything in a circle, and heal yourself even better.")
            { Body = "body_dawnwright", Clothes = Items.DawnRobe, Hp = 190, HpPerLevel = 26, Sp = 180, SpPerLevel = 18,
                Reach = 7, Attack = Spark },
    ];

    public static Job Of(int id) => All.First(job => job.Id == id);

    public static IReadOnlyList<Skill> Skills { get; } =
    [
        new(Strike, 0, "Strike", "fist_orange", Aim.Target, Shows.Strike,
            "The oldest trick there is, with your attack or your magic: whichever is greater.")
            { Levels = 1, Cooldown = 900, Cast = 500, Sp = 0, Power = 100 },
        new(Spark, 0, "Spark", "spark_gold", Aim.Target, Shows.Spark,
            "What falls off a lamp when one shakes it: {0}% of your magic.")
            { Levels = 1, Cooldown = 900, Cast = 500, Sp = 0, Power = 100, Range = 700, Magic = true },

        new(1001, Novice, "Whack", "stick_orange", Aim.Target, Shows.Blow,
            "Hits one creature for {0}% of your attack. Swing first, think later.")
            { Power = 150, Cooldown = 2500, Sp = 5, Tree = (0, 0) },
        new(PebbleToss, Novice, "Pebble Toss", "stone_violet", Aim.Target, Shows.Pebble,
            "Throws a pebble for {0}% of your attack. There is always another pebble.")
            { Power = 130, Range = 900, Cooldown = 3000, Sp = 6, Tree = (0, 2) },
        new(1003, Novice, "Puddle Splash", "drop_blue", Aim.Ground, Shows.Splash,
            "Splashes everything in a circle for {0}% of your attack and leaves it damp.")
        {
            Power = 110, Range = 600, Radius = 300, Cooldown = 7000, Sp = 12, Buff = Buffs.Damp, Tree = (0, 4),
            Needs = [(PebbleToss, 1)],
        },
        new(1004, Novice, "Deep Breath", "wind_green", Aim.None, Shows.Heal, "In. Out. Gives back {0} health.")
            { Heal = 45, Cooldown = 12000, Sp = 10, Tree = (0, 6) },
        new(1090, Novice, "Sturdy Boots", "boots_brown", Aim.None, 0, "You fall over less often. Your health is {0}% higher.")
            { Raises = Attributes.MaxHp, Power = 5, Tree = (1, 3) },

        new(1101, Warden, "Crescent Cut", "sword_blue", Aim.Target, Shows.Cuts, "Three quick cuts, together {0}% of your attack.")
            { Power = 210, Hits = 3, Cooldown = 3500, Sp = 9, Tree = (0, 1) },
        new(ShieldBump, Warden, "Shield Bump", "shield_blue", Aim.Target, Shows.Blow, "Firm but polite: {0}% of your attack.")
            { Power = 170, Cooldown = 5000, Sp = 8, Tree = (0, 3) },
        new(1103, Warden, "Ground Thump", "stone_brown", Aim.None, Shows.Thump,
            "Everything near you gets {0}% of your attack and thinks about its life.")
            { Power = 220, Radius = 450, Cooldown = 8000, Sp = 10, Tree = (0, 5), Needs = [(ShieldBump, 1)] },
        new(StandFast, Warden, "Stand Fast", "shield_gold", Aim.None, Shows.Bless, "Nothing moves you. Not even jokes.")
            { Buff = Buffs.StandingFast, Cooldown = 25000, Sp = 14, Tree = (1, 2) },
        new(1105, Warden, "Long Stride", "boots_blue", Aim.None, Shows.Bless, "You arrive earlier than expected.")
            { Buff = Buffs.QuickFeet, Cooldown = 30000, Sp = 12, Tree = (1, 4) },
        new(1106, Warden, "Harbour Heart", "heart_red", Aim.None, Shows.Heal, "Remember why you started. Gives back {0} health.")
            { Heal = 160, Cooldown = 20000, Sp = 20, Tree = (2, 3), Needs = [(StandFast, 1)] },
        new(1190, Warden, "Thick Skin", "coat_brown", Aim.None, 0, "Your defence is {0}% higher.")
            { Raises = Attributes.Defence, Power = 10, Tree = (2, 5) },

        new(LampBolt, Lampwright, "Lamp Bolt", "lamp_gold", Aim.Target, Shows.Bolt,
            "A ball of borrowed light for {0}% of your magic.")
            { Power = 190, Range = 1000, Chant = 500, Cooldown = 2000, Sp = 9, Magic = true, Tree = (0, 1) },
        new(FireflyVolley, Lampwright, "Firefly Volley", "spark_orange", Aim.Target, Shows.Fireflies,
            "Three fireflies, in a hurry: {0}% of your magic.")
            { Power = 240, Hits = 3, Range = 1000, Cooldown = 6000, Sp = 16, Magic = true, Tree = (0, 3) },
        new(1203, Lampwright, "Sunspill", "sun_gold", Aim.Ground, Shows.Sunspill,
            "Spills a little noon on the ground: {0}% of your magic to all in it.")
        {
            Power = 210, Range = 900, Radius = 400, Chant = 900, Cooldown = 9000, Sp = 24, Magic = true, Tree = (0, 5),
            Needs = [(LampBolt, 2)],
        },
        new(1204, Lampwright, "Warm Window", "lamp_orange", Aim.None, Shows.Heal,
            "Somebody left the light on for you. Gives back {0} health.")
            { Heal = 190, Chant = 600, Cooldown = 9000, Sp = 18, Magic = true, Tree = (1, 2) },
        new(1205, Lampwright, "Afterglow", "star_gold", Aim.None, Shows.Bless, "You shine, and your magic with you.")
            { Buff = Buffs.Afterglow, Cooldown = 30000, Sp = 16, Tree = (1, 4) },
        new(1206, Lampwright, "Thread of Light", "bolt_gold", Aim.Target, Shows.Beam,
            "Ties a creature to the sun for a moment: {0}% of your magic.")
            { Power = 280, Range = 900, Cooldown = 12000, Sp = 26, Magic = true, Tree = (2, 3), Needs = [(FireflyVolley, 1)] },
        new(1290, Lampwright, "Good Reader", "book_blue", Aim.None, 0, "Your spirit is {0}% higher.")
            { Raises = Attributes.MaxSp, Power = 10, Tree = (2, 5) },

        new(1301, Stormwarden, "Thunderclap", "bolt_blue", Aim.Ground, Shows.Thunder,
            "Lightning with good manners: {0}% of your attack to all in a circle.")
            { Power = 400, Range = 800, Radius = 450, Cooldown = 9000, Sp = 28, Tree = (0, 3) },
        new(1302, Stormwarden, "Eye of the Storm", "eye_blue", Aim.None, Shows.Bless, "It is very quiet where you stand.")
            { Buff = Buffs.StormWard, Cooldown = 40000, Sp = 24, Tree = (1, 3) },

        new(1401, Dawnwright, "Sunrise", "sun_orange", Aim.Ground, Shows.Sunspill,
            "All of it at once, and early: {0}% of your magic to all in a circle.")
            { Power = 400, Range = 900, Radius = 450, Chant = 900, Cooldown = 9000, Sp = 34, Magic = true, Tree = (0, 3) },
        new(1402, Dawnwright, "Good Morning", "heart_gold", Aim.None, Shows.Heal,
            "Say it as if you meant it. Gives back {0} health.")
            { Heal = 360, Cooldown = 15000, Sp = 30, Magic = true, Tree = (1, 3) },
    ];

    /// <summary>
    /// The points that it takes to bring an attribute from the value before to this one: always the same, so that nothing is left
    /// over that can't be spent.
    /// </summary>
    public static IReadOnlyList<int> StatCosts { get; } = [.. Enumerable.Repeat(1, 101)];

    /// <summary>
    /// Each level takes longer than the last: a little until the story and its favours are over, and more and more for those who
    /// go on hunting. They come to the third job, at level 30, in an evening.
    /// </summary>
    public static int ExperienceTo(int level)
    {
        int further = Math.Max(0, level - 12);
        return (int)((36 * Math.Pow(level - further, 1.7) + 24) * (1 + 0.008 * further * further));
    }

    /// <summary>
    /// The story alone brings a novice to job level 10, where he may choose; whoever has come to level 30 has had time for the
    /// second job's 40 levels.
    /// </summary>
    public static int JobExperienceTo(int rank, int level) =>
        (int)((rank < 3 ? 14 : 22) * Math.Pow(Math.Min(level, 16), 1.6)) + 10;
}
