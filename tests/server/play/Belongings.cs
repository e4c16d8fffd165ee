/*
 * Takes down a player's state as plain numbers and texts, so that two moments can be compared
 * after he has changed. Amounts are subtracted from each other, places are only compared, and
 * Since turns both into sorted lines such as "Zeze -26". AtHarbour.Try joins these lines and
 * compares them with the change that a deal promises. LeaveJustEnough reads the same promise
 * beforehand, so its words must be those that the constructor uses.
 */
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>All that somebody could win or lose, at some moment.</summary>
public sealed class Belongings
{
    /// <summary>
    /// A place that is missing and one that holds this word count as the same, so whoever leaves
    /// his guild gets "guild: nothing".
    /// </summary>
    private const string Nothing = "nothing";

    /// <summary>
    /// Every public field of Attributes has to be a constant int with a value of its own. Another
    /// kind of field, or a value used twice, would fail here before any test runs.
    /// </summary>
    public static readonly IReadOnlyDictionary<int, string> Stats = typeof(Attributes).GetFields()
        .ToDictionary(field => (int)field.GetRawConstantValue()!, field => field.Name);

    /// <summary>How much there is of each.</summary>
    private readonly Dictionary<string, long> _amounts;

    /// <summary>What lies at each place.</summary>
    private readonly Dictionary<string, string> _places;

    /// <summary>
    /// Times are made coarse, so that the moments between two snapshots seldom show. Hours of a
    /// mount go to the nearest: 23 h 59 min counts as 24. Waits go up to full seconds: 1 ms left
    /// counts as 1, and one that is over as 0.
    /// </summary>
    public Belongings(Player player)
    {
        Character own = player.Character;
        // Amounts with the same name are added up, so stacks of 5 and 3 are 8, and dividing them
        // anew is no change. Bound and worn things have names of their own: putting on a sword
        // from the bag takes one from its name and adds one to "worn" and its name.
        _amounts = own.Money.Select(money => (Name(money.Key), money.Value))
            .Concat(own.Bag.Select(stack => ((stack.Bound ? "bound " : "") + Name(stack.Item), (long)stack.Count)))
            .Concat(own.Worn.Values.Select(stack => ("worn " + Name(stack.Item), (long)stack.Count)))
            .Concat([("spirit", player.Sp), ("letters", own.Letters.Count),
                ("followed", own.Quests.Values.Count(quest => quest.Followed)), ("skill points", own.RankPoints.Values.Sum()),
                ("stat points", own.StatPoints), ("refined", own.Refined.Values.Sum()),
                ("life", player.Hp), ("level", own.Level), ("job level", own.JobLevel),
                ("experience", own.Experience), ("practice", own.JobExperience),
                ("hours of a mount", (own.LentMounts.GetValueOrDefault(803) - World.Time + 1_800_000) / 3_600_000),
                ("applications", Harbour.Rules.Guilds.Count(crew =>
                    player.Scene.World.Guilds.Find(crew.Name)!.Applicants.ContainsKey(player.Id))),
                ("bought today", own.Bought.Values.Sum()), ("draws", own.Pastimes.DrawsToday), ("chosen", own.Chosen.Count),
                ("watered", own.Pastimes.Watered.Count), ("notes", own.Pastimes.Found.Count),
                ("songs", own.Pastimes.Played.Count + own.Pastimes.PlayedToday.Count),
                // In seconds.
                ("resting", own.Cooldowns.Values.Append(own.ItemsReadyAt)
                    .Sum(until => Math.Max(0, until - World.Now + 999) / 1000)),
                ("draws in vain", own.Pastimes.DrawsSince)])
            .Concat(player.Buffs.Select(buff => ($"buff {buff.Rule.Id}", (long)buff.Count)))
            .Concat(own.Skills.Select(skill => ($"skill {skill.Key}", (long)skill.Value)))
            .Concat(own.Stats.Select(stat => (Stats[stat.Key], (long)stat.Value - SharedRules.FirstStat)))
            .GroupBy(thing => thing.Item1, thing => thing.Item2).ToDictionary(kind => kind.Key, kind => kind.Sum());
        // Keys must differ, or building the dictionary fails. Since knows quests by the beginning
        // of their key, so no other place may begin with "quest".
        _places = own.Wheel.Select(place => ($"pad {place.Key}", $"{place.Value}"))
            .Concat(own.Mounts.Select(mount => ($"{(KraeRiderType)mount.Key} mount", $"{mount.Value}")))
            .Concat(own.Quests.Select(quest => ($"quest {quest.Key}", $"{quest.Value.Status}")))
            .Concat([("scene", player.Scene.Rule.Nav), ("job", $"{own.Job}"),
                ("riding", player.Stable.Riding == 0 ? Nothing : $"{player.Stable.Riding}"),
                ("guild", player.Scene.World.Guilds.Of(player.Id)?.Name ?? Nothing)])
            .ToDictionary();
    }

    /// <summary>
    /// What has become more or less, and what lies somewhere now. Of quests those count that he had: which come next is the
    /// content's affair.
    /// </summary>
    public IEnumerable<string> Since(Belongings before) => _amounts.Keys.Union(before._amounts.Keys)
        .Select(thing => (thing, More: _amounts.GetValueOrDefault(thing) - before._amounts.GetValueOrDefault(thing)))
        .Where(change => change.More != 0).Select(change => $"{change.thing} {change.More:+0;-0}")
        .Concat(_places.Keys.Union(before._places.Keys)
            .Where(place => !place.StartsWith("quest", StringComparison.Ordinal) || before._places.ContainsKey(place))
            .Select(place => (place, Now: _places.GetValueOrDefault(place, Nothing)))
            .Where(change => change.Now != before._places.GetValueOrDefault(change.place, Nothing))
            .Select(change => $"{change.place}: {change.Now}"))
        .Order(StringComparer.Ordinal);

    /// <summary>He has what a change will take, and no more of it.</summary>
    public static void LeaveJustEnough(Player player, string change)
    {
        // Only losses fall into two parts at " -": of "Zeze -26, level +1" the first gives "Zeze"
        // and "26", the second stays whole and is passed over.
        foreach (string[] cost in change.Split(", ").Select(part => part.Split(" -")).Where(part => part.Length == 2))
        {
            // The amount is set, not lowered, so he may also gain by it. Other costs, such as
            // things from the bag, stay as they are and are for the deal's First to provide.
            if (cost[0] == "Zeze")
                player.Character.Money[SharedRules.Zeze] = int.Parse(cost[1]);
            else if (cost[0] == "spirit")
                player.Sp = int.Parse(cost[1]);
            else if (cost[0] == "stat points")
                player.Character.StatPoints = int.Parse(cost[1]);
        }
    }

    /// <summary>
    /// Coins other than these two are looked up among the items, like things. An id that the rules
    /// don't know fails here.
    /// </summary>
    private static string Name(int item) => item switch
    {
        SharedRules.Zeze => "Zeze",
        SharedRules.TradeZeze => "silver",
        _ => Harbour.Rules.Item(item)!.Name,
    };
}
