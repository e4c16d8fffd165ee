namespace OrrinKRAE.Content;

/// <summary>What a caster does: he swings what he holds, lets something fly, or makes something appear.</summary>
public enum Way
{
    Swing,
    Throw,
    Cast,
}

/// <summary>How a skill looks and sounds.</summary>
/// <param name="Model">What one sees beside the caster himself.</param>
/// <param name="Moves">How he moves. Of several he takes one after the other, from one cast to the next.</param>
public sealed record Show(int Id, Way Way, string Model, string Sound, params string[] Moves)
{
    /// <summary>Where the model appears.</summary>
    public int At { get; init; } = Shows.Self;

    /// <summary>What whoever is hit shows.</summary>
    public string Hit { get; init; } = "fx_hit";

    /// <summary>How many times it hits.</summary>
    public int Times { get; init; } = 1;

    /// <summary>Light gathers before it. What he throws then finds its way.</summary>
    public bool Chants { get; init; }

    /// <summary>The ground shakes.</summary>
    public bool Shakes { get; init; }
}

/// <summary>What the world itself orders.</summary>
public sealed record Sight(int Id, string Model, string Sound, double Seconds, string Bone = "");

/// <summary>What a lasting effect shows, and when.</summary>
public sealed record Lasting(int Buff, params (int When, string Model, string Bone)[] Looks)
{
    /// <summary>What stays gets larger with each more of it, by so many percent.</summary>
    public int Swells { get; init; }
}

/// <summary>How skills, hits and lasting effects look and sound.</summary>
public static class Shows
{
    public const int Strike = 901, Blow = 902, Pebble = 903, Splash = 904, Heal = 905, Cuts = 906, Thump = 907, Bless = 908,
        Bolt = 909, Fireflies = 910, Sunspill = 911, Beam = 912, Thunder = 913, Spark = 914;

    /// <summary>A level gained, a thing picked, snow from a globe, a whistle.</summary>
    public const int LevelUp = SharedRules.LevelUpEffect, Picked = SharedRules.PickedEffect, Snowing = 99003, Whistled = 99004;

    public const int Self = 1, Target = 2, Spot = 3;

    private const int Comes = 1, Stays = 2, Goes = 3, Grows = 4, Hits = 6;

    private const string Body = "DBody", Head = "DHeadPoint", Whoosh = "sfx_swing", Spell = "sfx_cast", Bell = "sfx_bless",
        Rumble = "sfx_thunder", Light = "fx_lighthit";

    public static IReadOnlyList<Show> All { get; } =
    [
        new(Strike, Way.Swing, "fx_slash", Whoosh, "Attacking1", "Slash", "Thrust"),
        new(Blow, Way.Swing, "fx_slash", Whoosh, "Attacking1"),
        new(Cuts, Way.Swing, "fx_slash", Whoosh, "Slash") { Times = 3 },
        new(Pebble, Way.Throw, "fx_pebble", Whoosh, "Release"),
        new(Spark, Way.Throw, "fx_firefly", Whoosh, "Release") { Hit = Light },
        new(Bolt, Way.Throw, "fx_lampbolt", Spell, "Release") { Hit = Light, Chants = true },
        new(Fireflies, Way.Throw, "fx_firefly", Spell, "Release") { Hit = Light, Chants = true, Times = 3 },
        new(Splash, Way.Cast, "fx_splash", "sfx_splash", "Release") { At = Spot, Hit = "fx_waterhit" },
        new(Sunspill, Way.Cast, "fx_sunspill", Spell, "Release") { At = Spot, Hit = Light, Chants = true },
        new(Beam, Way.Cast, "fx_beam", Spell, "Release") { At = Target, Hit = Light },
        new(Thunder, Way.Cast, "fx_thunder", Rumble, "Thrust") { At = Spot, Hit = "fx_stormhit", Shakes = true },
        new(Thump, Way.Cast, "fx_thump", Rumble, "Thrust") { Shakes = true },
        new(Heal, Way.Cast, "fx_heal", Bell, "Release"),
        new(Bless, Way.Cast, "fx_bless", Bell, "Release"),
    ];

    public static IReadOnlyList<Sight> Sights { get; } =
    [
        new(LevelUp, "fx_levelup", "ui_common_levelup", 2.5), new(Picked, "fx_pick", "sfx_pick", 1.2),
        new(Snowing, "fx_snow", Bell, 40), new(Whistled, "fx_whistle", "sfx_whistle", 1.5, Head),
    ];

    public static IReadOnlyList<Lasting> OfBuffs { get; } =
    [
        new(Buffs.WellFed, (Comes, "fx_heal", ""), (Stays, "fx_keep_fed", Body), (Grows, "fx_stack", "")) { Swells = 12 },
        new(Buffs.Damp, (Stays, "fx_keep_damp", Head), (Grows, "fx_waterhit", Body)),
        new(Buffs.Afterglow, (Comes, "fx_bless", ""), (Stays, "fx_keep_glow", Body)),
        new(Buffs.StormWard, (Comes, "fx_bless", ""), (Stays, "fx_keep_storm", ""), (Hits, "fx_stormhit", Body)),
        new(Buffs.QuickFeet, (Comes, "fx_bless", ""), (Stays, "fx_keep_feet", "")),
        new(Buffs.StandingFast, (Comes, "fx_bless", ""), (Stays, "fx_keep_guard", Body), (Goes, "fx_stack", Body)),
    ];
}
