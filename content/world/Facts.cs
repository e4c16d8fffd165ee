/*
 * Turns the numbers of items, skills, buffs and attributes into the sentences that players read.
 * An item goes through Deeds, which yields a line for each effect it finds; a skill puts its
 * strength at the given level into its own description; both leave lasting effects to OfBuff.
 * Names are looked up by id in the attribute, buff, item, place and mount tables with First, which
 * throws when no row matches, so a new id needs its row before it can be told.
 */
using System.Globalization;

namespace OrrinKRAE.Content;

/// <summary>What things and skills do, told in the numbers that the server reckons with.</summary>
public static class Facts
{
    /// <summary>What it does, and below it what is said about it, and what is left of it.</summary>
    public static string Of(Item item) => string.Join("\n", [.. Deeds(item).Select(deed => $"<b>{deed}</b>"), item.Desc,
        .. item.Price >= SharedRules.Scrap
            ? [$"Dismantled: {item.Price / SharedRules.Scrap} {Items.Of(Items.Zeze).Name}"] : Array.Empty<string>()]);

    public static string Of(Skill skill, int level)
    {
        // Desc is a format string and the strength is its {0}, so a literal brace in a description
        // has to be doubled or Format throws.
        string told = string.Format(CultureInfo.InvariantCulture, skill.Desc, Strength(skill, level));
        if (skill.Heal > 0)
            told += $" Each further level of your own adds {Jobs.HealPerLevel}%.";
        return skill.Buff == 0 ? told : $"{told}\n{OfBuff(skill.Buff, level)}.";
    }

    /// <summary>What a lasting effect changes, for as long as somebody who knows its skill so well makes it last.</summary>
    public static string OfBuff(int id, int level = 1)
    {
        var buff = Buffs.All.First(buff => buff.Id == id);
        // Level 1 leaves the buff's own time as it is, and level 6 doubles it: 60 × 10 / 5 = 120.
        int seconds = AtLevel(level, buff.Seconds);
        // Whole minutes from two upward are told as minutes: 120 gives 2 min, while 90 and 150
        // stay 90 s and 150 s.
        string time = seconds < 120 || seconds % 60 > 0 ? $"{seconds} s" : $"{seconds / 60} min";
        return $"{Changes(id)} for {time}{(buff.MaxStack > 1 ? $", up to {buff.MaxStack} at once" : "")}";
    }

    public static string Changes(int buff) => string.Join(", ",
        Buffs.All.First(row => row.Id == buff).Change.Select(change => $"{NameOf(change.Attr)} {Signed(change.Percent)}%"));

    /// <summary>What each step of an attribute is good for.</summary>
    public static string Points => string.Join("\n", AttributeRows.PerPoint.GroupBy(gain => gain.Stat).Select(gains =>
        $"<b>{NameOf(gains.Key)}</b>  "
            + string.Join(", ", gains.Select(gain => $"{NameOf(gain.Raises)} {Value(gain.Raises, gain.By)}")))
        .Prepend("Once you confirm, each step up gives").Append($"New points come at level {PointLevels} and so on."));

    /// <summary>The first levels at which points come.</summary>
    public static string PointLevels =>
        string.Join(", ", Enumerable.Range(1, 3).Select(time => 1 + time * SharedRules.PointsEvery));

    /// <summary>The first level counts whole, each further one adds a fifth.</summary>
    public static int AtLevel(int level, int value) => value * (4 + level) / 5;

    /// <summary>
    /// Heal goes before Power when a skill has both. A 50 at level 3 gives 50 × 7 / 5 = 70;
    /// fractions are cut off.
    /// </summary>
    private static int Strength(Skill skill, int level) => AtLevel(level, skill.Heal > 0 ? skill.Heal : skill.Power);

    /// <summary>
    /// The tests don't exclude each other, so one item can yield several lines, and the order of
    /// the tests is the order in which players read them.
    /// </summary>
    public static IEnumerable<string> Deeds(Item item)
    {
        if (item.Worn.Length > 0)
            yield return string.Join(", ", item.Worn.Select(gift => $"{NameOf(gift.Attr)} {Value(gift.Attr, gift.Value)}"));
        if (item.Kind is Items.Hat or Items.Charm or Items.Glasses)
            yield return "Two of these fit at once: hat, charm, glasses";
        if (item.Kind == Items.Shield)
            yield return "Not beside a staff, which takes both hands";
        if (item.HealHp > 0)
            yield return $"Gives back {item.HealHp} {NameOf(Attributes.MaxHp)}";
        if (item.HealSp > 0)
            yield return $"Gives back {item.HealSp} {NameOf(Attributes.MaxSp)}";
        if (item.Buff > 0)
            yield return OfBuff(item.Buff);
        if (item.ToScene > 0)
            yield return $"Brings you to {Country.Places.First(place => place.Entry == item.ToScene).Name}";
        if (item.Mount > 0)
        {
            // More than 48 hours are told in days, cut to whole ones: 72 gives 3 days, 60 gives 2,
            // but 48 still reads 48 hours.
            string time = item.MountHours switch
            {
                0 => "good",
                > 48 => $"{item.MountHours / 24} days",
                _ => $"{item.MountHours} hours"
            };
            yield return $"The {Wardrobe.Mounts.First(mount => mount.Id == item.Mount).Name} is yours for {time}";
        }
        if (item.Refines)
        {
            yield return "Makes the weapon in your hand a tenth better, up to +10 "
                + "(each step takes one stone more, of whatever kind)";
        }
        if (item.Holds.Length > 0)
        {
            yield return "Holds " + string.Join(", ", item.Holds.Select(held => $"{held.Count} × {Items.Of(held.Item).Name}"));
        }
        if (item.Use.Length > 0)
            yield return item.Use;
        // A Play that floats something takes the thing out of the bag, so the Paper Boat doesn't
        // get this line and the Snow Globe does.
        if (item.Play is { Floats: 0 })
            yield return "You can use it again and again";
        // Moss Tuft gets this line. Harbour Blade doesn't, because it is worn, nor does Apple
        // Slice, because it is usable without a Play.
        if (item.Trade == 1 && item.Part == 0 && (!item.Usable || item.Play is not null))
            yield return "Can be sold on the exchange";
    }

    private static string NameOf(int attribute) => AttributeRows.All.First(row => row.Id == attribute).Name;

    /// <summary>
    /// Kinds 1 and 2 are kept in hundredths: 250 reads +2.5% or +2.5, and +250 for other kinds.
    /// Dividing by 100m keeps the decimals that whole numbers would lose.
    /// </summary>
    private static string Value(int attribute, int value) => AttributeRows.All.First(row => row.Id == attribute).Kind switch
    {
        1 => $"{Signed(value / 100m)}%",
        2 => Signed(value / 100m),
        _ => Signed(value),
    };

    /// <summary>
    /// Zero takes the first half of the format and reads +0.
    /// </summary>
    private static string Signed(decimal value) => value.ToString("+0.##;-0.##", CultureInfo.InvariantCulture);
}
