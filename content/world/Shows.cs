namespace OrrinKRAE.Content;

/// <summary>How skills, hits and lasting effects look and sound: rows for the game's effect player.</summary>
public static class Shows
{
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
        const string Whoosh = "sfx_swing", Knock = "sfx_skill_common_attackinghit", Spell = "sfx_cast", Splash = "sfx_splash",
            Bell = "sfx_bless", Thunder = "sfx_thunder";
        var shows = new Dictionary<int, object>
        {
            // The plain attack changes its swing from one blow to the next.
            [901] = new
            {
                ms = 3, it = 0.5, st = Times(0, 0.55),
                k = new Dictionary<int, object[]>
                {
                    [AnyMount + Step] = [Cue(0, Animation, 90101), Cue(0.16, Effect, 90104), Cue(0.12, Sound, 90105)],
                    [AnyMount + 2 * Step] = [Cue(0, Animation, 90102), Cue(0.12, Sound, 90105)],
                    [AnyMount + 3 * Step] = [Cue(0, Animation, 90103), Cue(0.16, Effect, 90104), Cue(0.12, Sound, 90105)],
                },
            },
            [902] = Swing(902, "Attacking1", "fx_slash", Whoosh),
            [903] = Thrown(903, "Release", "", Whoosh),
            [904] = Cast(904, "Release", "fx_splash", Spot, Splash),
            [905] = Cast(905, "Release", "fx_heal", Self, Bell),
            [906] = Swing(906, "Slash", "fx_slash", Whoosh),
            [907] = Cast(907, "Thrust", "fx_thump", Self, Thunder, shake: true),
            [908] = Cast(908, "Release", "fx_bless", Self, Bell),
            [909] = Thrown(909, "Release", "fx_chant", Spell),
            [910] = Thrown(910, "Release", "fx_chant", Spell, 3),
            [911] = Cast(911, "Release", "fx_sunspill", Spot, Spell, chant: true),
            [912] = Cast(912, "Release", "fx_beam", Target, Spell),
            [913] = Cast(913, "Thrust", "fx_thunder", Spot, Thunder, shake: true),
        };
        Rows[90101] = new { a = Move("Attacking1", 0.55) };
        Rows[90102] = new { a = Move("Slash", 0.55) };
        Rows[90103] = new { a = Move("Thrust", 0.55) };
        Rows[90104] = new { g = new[] { Model("fx_slash", Self, "DBody", 0.4) } };
        Rows[90105] = new { s = new[] { Whoosh } };
        foreach (int show in shows.Keys)
        {
            string spark = show switch { 909 or 910 or 911 or 912 => "fx_lighthit", 904 => "fx_waterhit", 913 =>
                "fx_stormhit", _ => "fx_hit" };
            bool many = show is 906 or 910;
            Rows[HitOf(show)] = new
            {
                h = new { a = "Receiving1", m = many ? 1 : 0, tt = many ? 0.45 : 0, k = show is 907 or 913
                ? new object[] { 0.25, 0, 400, 2 } : null, g = new[] { Model(spark, Target, "DBody", 0.6) },
                s = new[] { Knock } },
            };
        }
        // Bullets: straight pebble, a light that follows, and fireflies that fly in arcs.
        Rows[90380] = new { b = new { n = "fx_pebble", t = 0, c = 1, v = 16, ts = "DBody", p = new { sb = "DGripR" } } };
        Rows[90980] =
            new { b = new { n = "fx_lampbolt", t = 0, c = 1, v = 13, ft = 1, ts = "DBody", p = new { sb = "DGripR" },
            s = new[] { "sfx_light" } } };
        Rows[91080] = new
        {
            b = new
            {
                n = "fx_firefly", t = 5, c = 0, l = 550, hi = 130, ft = 1, ts = "DBody", p = new { sb = "DGripR" },
                s = new[] { "sfx_light" },
                ar = new[] { new double[] { 60, 45, 35 }, [-60, 45, 35], [0, 50, 45] },
            },
        };
        Rows[91203] =
            new { g = new[] { new { n = "fx_beam", w = Target, b = "DGripR", t = 3, l = 0.5, f = 2 | 8, lb = "DBody", am = 0.5,
            @as = 0.12 } } };
        // What the world itself orders: a level gained, a thing picked.
        Rows[99001] = new { g = new[] { Model("fx_levelup", Self, "", 2.5) }, s = new[] { "ui_common_levelup" } };
        Rows[99002] = new { g = new[] { Model("fx_pick", Self, "", 1.2) }, s = new[] { "sfx_pick" } };
        return shows;
    }

    /// <summary>What lasting effects show: when they come, while they stay, when they go, when they grow.</summary>
    public static object Buffs { get; } = new Dictionary<int, object>
    {
        [6001] = new Dictionary<string, object> { ["ss"] = 12, ["mx"] = 3, ["1"] = Look("fx_heal"),
            ["2"] = Look("fx_keep_fed", "DBody"), ["4"] = Look("fx_stack") },
        [6002] = new Dictionary<string, object> { ["mx"] = 3, ["2"] = Look("fx_keep_damp", "DHeadPoint"),
            ["4"] = Look("fx_waterhit", "DBody") },
        [6003] = new Dictionary<string, object> { ["1"] = Look("fx_bless"), ["2"] = Look("fx_keep_glow", "DBody") },
        [6004] = new Dictionary<string, object> { ["1"] = Look("fx_bless"), ["2"] = Look("fx_keep_storm"),
            ["6"] = Look("fx_stormhit", "DBody") },
        [6005] = new Dictionary<string, object> { ["1"] = Look("fx_bless"), ["2"] = Look("fx_keep_feet") },
        [6006] = new Dictionary<string, object> { ["1"] = Look("fx_bless"), ["2"] = Look("fx_keep_guard", "DBody"),
            ["3"] = Look("fx_stack", "DBody") },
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
        return new { st = Times(0, 0.6),
            k = new Dictionary<int,
            object[]> { [AnyMount] = [Cue(0, Animation, row + 1), Cue(0.14, Effect, row + 2), Cue(0.1, Sound, row + 2)] } };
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
        return new { st = Times(0.5, 1.1), k = new Dictionary<int, object[]> { [AnyMount] = [.. cues] },
            cp = new[] { new[] { 0.2, row + 80, count } } };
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
            Rows[row + 4] =
                new { a = new object[] { "ChantLoop", 0.5, 1, 1 | 4 },
                g = new[] { new { n = "fx_chant", w = Self, b = "", l = 1.5, f = 2 | 4 } } };
            cues.InsertRange(0, [Cue(0, Animation, row + 4), Cue(0, Effect, row + 4)]);
        }
        return new { st = Times(0.5, 1.1), k = new Dictionary<int, object[]> { [AnyMount] = [.. cues] } };
    }
}
