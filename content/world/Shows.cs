namespace OrrinKRAE.Content;

/// <summary>How skills, hits and lasting effects look and sound: rows for the game's effect player.</summary>
public static class Shows
{
    /// <summary>Looks of skills.</summary>
    public const int Strike = 901, Blow = 902, Pebble = 903, Splash = 904, Heal = 905, Cuts = 906, Thump = 907, Bless = 908,
        Bolt = 909, Fireflies = 910, Sunspill = 911, Beam = 912, Thunder = 913, Spark = 914;

    /// <summary>What the world itself orders: a level gained, a thing picked, snow from a globe, a whistle.</summary>
    public const int LevelUp = 99001, Picked = 99002, Snowing = 99003, Whistled = 99004;

    private const int AnyMount = 1000000, Step = 100000;

    private const int Animation = 1, Effect = 2, Sound = 3, Shake = 4;

    private const int Self = 1, Target = 2, Spot = 3;

    private static readonly Dictionary<int, object> Rows = [];
    private static readonly Dictionary<int, object> Skills = Make();

    /// <summary>The effect row that a skill's hits show.</summary>
    public static int HitOf(int show) => show * 100 + 90;

    public static object SkillRows => Skills;

    public static object EffectRows => Rows;

    private static Dictionary<int, object> Make()
    {
        const int Swings = Strike * 100;
        const string Whoosh = "sfx_swing", Knock = "sfx_skill_common_attackinghit", Spell = "sfx_cast", Plop = "sfx_splash",
            Bell = "sfx_bless", Rumble = "sfx_thunder";
        var shows = new Dictionary<int, object>
        {
            // The plain attack changes its swing from one blow to the next.
            [Strike] = new
            {
                ms = 3, it = 0.5, st = Times(0, 0.55),
                k = new Dictionary<int, object[]>
                {
                    [AnyMount + Step] = [Cue(0, Animation, Swings + 1), Cue(0.16, Effect, Swings + 4),
                        Cue(0.12, Sound, Swings + 5)],
                    [AnyMount + 2 * Step] = [Cue(0, Animation, Swings + 2), Cue(0.12, Sound, Swings + 5)],
                    [AnyMount + 3 * Step] = [Cue(0, Animation, Swings + 3), Cue(0.16, Effect, Swings + 4),
                        Cue(0.12, Sound, Swings + 5)],
                },
            },
            [Blow] = Swing(Blow, "Attacking1", "fx_slash", Whoosh),
            [Pebble] = Thrown(Pebble, "Release", "", Whoosh),
            [Splash] = Cast(Splash, "Release", "fx_splash", Spot, Plop),
            [Heal] = Cast(Heal, "Release", "fx_heal", Self, Bell),
            [Cuts] = Swing(Cuts, "Slash", "fx_slash", Whoosh),
            [Thump] = Cast(Thump, "Thrust", "fx_thump", Self, Rumble, shake: true),
            [Bless] = Cast(Bless, "Release", "fx_bless", Self, Bell),
            [Bolt] = Thrown(Bolt, "Release", "fx_chant", Spell),
            [Spark] = Thrown(Spark, "Release", "", Whoosh),
            [Fireflies] = Thrown(Fireflies, "Release", "fx_chant", Spell, 3),
            [Sunspill] = Cast(Sunspill, "Release", "fx_sunspill", Spot, Spell, chant: true),
            [Beam] = Cast(Beam, "Release", "fx_beam", Target, Spell),
            [Thunder] = Cast(Thunder, "Thrust", "fx_thunder", Spot, Rumble, shake: true),
        };
        Rows[Swings + 1] = new { a = Move("Attacking1", 0.55) };
        Rows[Swings + 2] = new { a = Move("Slash", 0.55) };
        Rows[Swings + 3] = new { a = Move("Thrust", 0.55) };
        Rows[Swings + 4] = new { g = new[] { Model("fx_slash", Self, "DBody", 0.4) } };
        Rows[Swings + 5] = new { s = new[] { Whoosh } };
        foreach (int show in shows.Keys)
        {
            string spark = show switch
            {
                Bolt or Spark or Fireflies or Sunspill or Beam => "fx_lighthit",
                Splash => "fx_waterhit",
                Thunder => "fx_stormhit",
                _ => "fx_hit",
            };
            bool many = show is Cuts or Fireflies;
            Rows[HitOf(show)] = new
            {
                h = new
                {
                    a = "Receiving1", m = many ? 1 : 0, tt = many ? 0.45 : 0,
                    k = show is Thump or Thunder ? new object[] { 0.25, 0, 400, 2 } : null,
                    g = new[] { Model(spark, Target, "DBody", 0.6) }, s = new[] { Knock }
                },
            };
        }
        // Bullets: a straight pebble and spark, a light that follows, and fireflies that fly in arcs.
        foreach (var (show, model) in (ReadOnlySpan<(int, string)>)[(Pebble, "fx_pebble"), (Spark, "fx_firefly")])
            Rows[show * 100 + 80] = new { b = new { n = model, t = 0, c = 1, v = 16, ts = "DBody", p = new { sb = "DGripR" } } };
        Rows[Bolt * 100 + 80] = new
        {
            b = new
            {
                n = "fx_lampbolt", t = 0, c = 1, v = 13, ft = 1, ts = "DBody", p = new { sb = "DGripR" },
                s = new[] { "sfx_light" }
            }
        };
        Rows[Fireflies * 100 + 80] = new
        {
            b = new
            {
                n = "fx_firefly", t = 5, c = 0, l = 550, hi = 130, ft = 1, ts = "DBody", p = new { sb = "DGripR" },
                s = new[] { "sfx_light" },
                ar = new[] { new double[] { 60, 45, 35 }, [-60, 45, 35], [0, 50, 45] },
            },
        };
        Rows[Beam * 100 + 3] = new
        {
            g = new[]
            {
                new { n = "fx_beam", w = Target, b = "DGripR", t = 3, l = 0.5, f = 2 | 8, lb = "DBody", am = 0.5, @as = 0.12 },
            },
        };
        Rows[LevelUp] = new { g = new[] { Model("fx_levelup", Self, "", 2.5) }, s = new[] { "ui_common_levelup" } };
        Rows[Picked] = new { g = new[] { Model("fx_pick", Self, "", 1.2) }, s = new[] { "sfx_pick" } };
        Rows[Snowing] = new { g = new[] { Model("fx_snow", Self, "", 40) }, s = new[] { Bell } };
        Rows[Whistled] = new { g = new[] { Model("fx_whistle", Self, "DHeadPoint", 1.5) }, s = new[] { "sfx_whistle" } };
        return shows;
    }

    /// <summary>What lasting effects show: when they come, while they stay, when they go, when they grow.</summary>
    public static object BuffRows { get; } = new Dictionary<int, object>
    {
        [Buffs.WellFed] = new Dictionary<string, object>
        {
            ["ss"] = 12, ["mx"] = 3, ["1"] = Look("fx_heal"), ["2"] = Look("fx_keep_fed", "DBody"), ["4"] = Look("fx_stack")
        },
        [Buffs.Damp] = new Dictionary<string, object>
        {
            ["mx"] = 3, ["2"] = Look("fx_keep_damp", "DHeadPoint"), ["4"] = Look("fx_waterhit", "DBody")
        },
        [Buffs.Afterglow] = new Dictionary<string, object> { ["1"] = Look("fx_bless"), ["2"] = Look("fx_keep_glow", "DBody") },
        [Buffs.StormWard] = new Dictionary<string, object>
        {
            ["1"] = Look("fx_bless"), ["2"] = Look("fx_keep_storm"), ["6"] = Look("fx_stormhit", "DBody")
        },
        [Buffs.QuickFeet] = new Dictionary<string, object> { ["1"] = Look("fx_bless"), ["2"] = Look("fx_keep_feet") },
        [Buffs.StandingFast] = new Dictionary<string, object>
        {
            ["1"] = Look("fx_bless"), ["2"] = Look("fx_keep_guard", "DBody"), ["3"] = Look("fx_stack", "DBody")
        },
    };

    private static object[] Look(string model, string bind = "") => [new { n = model, b = bind, a = 1 }];

    private static double[] Times(double chant, double end) => [0, chant, end];

    private static object Cue(double time, int part, int row) => new[] { time, part, row };

    private static object[] Move(string name, double seconds) => [name, seconds, 1, 2];

    private static object Model(string name, int where, string bind, double life) =>
        new { n = name, w = where, b = bind, l = life };

    private static object Swing(int show, string move, string model, string sound)
    {
        int row = show * 100;
        Rows[row + 1] = new { a = Move(move, 0.55) };
        Rows[row + 2] = new { g = new[] { Model(model, Self, "DBody", 0.45) }, s = new[] { sound } };
        object[] cues = [Cue(0, Animation, row + 1), Cue(0.14, Effect, row + 2), Cue(0.1, Sound, row + 2)];
        return new { st = Times(0, 0.6), k = new Dictionary<int, object[]> { [AnyMount] = cues } };
    }

    private static object Thrown(int show, string move, string chant, string sound, int count = 1)
    {
        int row = show * 100;
        Rows[row + 1] = new { a = Move(move, 0.6) };
        Rows[row + 2] = new { s = new[] { sound } };
        var cues = new List<object> { Cue(0.5, Animation, row + 1), Cue(0.55, Sound, row + 2) };
        if (chant.Length > 0)
        {
            Rows[row + 3] = new { a = new object[] { "ChantLoop", 0.5, 1, 1 | 4 } };
            Rows[row + 4] = new { g = new[] { new { n = chant, w = Self, b = "", l = 1.5, f = 2 | 4 } } };
            cues.InsertRange(0, [Cue(0, Animation, row + 3), Cue(0, Effect, row + 4)]);
        }
        return new
        {
            st = Times(0.5, 1.1), k = new Dictionary<int, object[]> { [AnyMount] = [.. cues] },
            cp = new[] { new[] { 0.2, row + 80, count } }
        };
    }

    private static object Cast(int show, string move, string model, int where, string sound, bool chant = false,
        bool shake = false)
    {
        int row = show * 100;
        Rows[row + 1] = new { a = Move(move, 0.6) };
        Rows[row + 3] = new { g = new[] { Model(model, where, "", 1.8) } };
        Rows[row + 2] = new { s = new[] { sound }, k = shake ? new object[] { 0.35, 1, 500, 1 } : null };
        var cues = new List<object> { Cue(0.5, Animation, row + 1), Cue(0.7, Effect, row + 3), Cue(0.68, Sound, row + 2) };
        if (shake)
            cues.Add(Cue(0.72, Shake, row + 2));
        if (chant)
        {
            Rows[row + 4] = new
            {
                a = new object[] { "ChantLoop", 0.5, 1, 1 | 4 },
                g = new[] { new { n = "fx_chant", w = Self, b = "", l = 1.5, f = 2 | 4 } }
            };
            cues.InsertRange(0, [Cue(0, Animation, row + 4), Cue(0, Effect, row + 4)]);
        }
        return new { st = Times(0.5, 1.1), k = new Dictionary<int, object[]> { [AnyMount] = [.. cues] } };
    }
}
