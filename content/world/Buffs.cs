/*
 * Defines the effects that stay on somebody as one table of records, under ids by which other
 * content refers to them, as the totems in Collection do. Each record joins what the player reads
 * with a duration, a limit for stacking and the attributes it changes.
 */
using static Vantor.Client.Game.Attributes;

namespace OrrinKRAE.Content;

/// <summary>An effect that stays for a while.</summary>
/// <param name="MaxStack">How many of it can be on somebody at once.</param>
/// <param name="Change">Attributes, and by how many percent they grow.</param>
public sealed record Buff(int Id, string Name, string Icon, string Desc, int Seconds, bool Good, int MaxStack,
    params (int Attr, int Percent)[] Change);

public static class Buffs
{
    /// <summary>
    /// The five luck ids are given to the totems by name in Collection, so a luck removed here
    /// needs its totem changed too.
    /// </summary>
    public const int WellFed = 6001, Damp = 6002, Afterglow = 6003, StormWard = 6004, QuickFeet = 6005, StandingFast = 6006,
        HotSoup = 6007, Feast = 6008, GullLuck = 6011, HogLuck = 6012, LampLuck = 6013, RamLuck = 6014, StumpLuck = 6015;

    /// <summary>How long a totem brings luck.</summary>
    private const int Lucky = 600;

    /// <summary>
    /// Percentages are signed: Damp takes 15 percent off Speed for 8 seconds, and Feast adds 15 to
    /// three attributes for half an hour. Hot Soup names no attribute, so its Change is an empty
    /// array, not null, and the entry carries only its text and its 180 seconds.
    /// </summary>
    public static IReadOnlyList<Buff> All { get; } =
    [
        new(WellFed, "Well Fed", "bun_gold", "More strength, warmer hands.", 180, true, 3, (Attack, 10), (Magic, 10)),
        new(Damp, "Damp", "drop_blue", "Wet socks. Slower feet.", 8, false, 3, (Speed, -15)),
        new(Afterglow, "Afterglow", "star_gold", "Your magic shines.", 60, true, 1, (Magic, 25)),
        new(StormWard, "Storm Ward", "bolt_blue", "Lightning looks after you.", 45, true, 1, (Attack, 20), (Defence, 20)),
        new(QuickFeet, "Quick Feet", "boots_blue", "You are almost there already.", 120, true, 1, (Speed, 30)),
        new(StandingFast, "Standing Fast", "shield_gold", "Let them come.", 20, true, 1, (Defence, 50)),
        new(HotSoup, "Hot Soup", "bowl_gold", "Not yours. Run to Wick before it is cold!", 180, true, 1),
        new(Feast, "Long Table", "cakevariant_pink", "You could feed a stump, and have.", 1800, true, 1, (Attack, 15),
            (Magic, 15), (Defence, 15)),
        new(GullLuck, "A Gull Watches", "totem_white", "And your sandwich is safe.", Lucky, true, 1, (Dodge, 10)),
        new(HogLuck, "A Hog Stands By", "totem_green", "More or less a hog.", Lucky, true, 1, (Defence, 6)),
        new(LampLuck, "A Light Under the Pillow", "totem_gold", "Who needs sleep?", Lucky, true, 1, (Magic, 5)),
        new(RamLuck, "Good Weather", "totem_blue", "Bell didn't say which.", Lucky, true, 1, (Speed, 5)),
        new(StumpLuck, "Grumbling Company", "totem_brown", "He means it well.", Lucky, true, 1, (Attack, 8), (Magic, 8)),
    ];
}
