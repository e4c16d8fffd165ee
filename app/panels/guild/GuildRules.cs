/*
 * Turns the raw numbers of guilds into words, icons and sort orders, without any state that
 * changes. ActivityWord and ActivityIcon build on Rate, whose result starts at 1, so both subtract
 * 1 to index ActivityRates.
 */
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>What guilds measure and how they call it.</summary>
public static class GuildRules
{
    public const int SearchLimit = 14;

    public const int MasterPosition = 1;

    private const int New = 14 * Durations.Day, NewRate = 2;
    /// <summary>
    /// As seconds this is over 3,000 years, as milliseconds about 3, so present-day timestamps fall
    /// clearly on either side.
    /// </summary>
    private const long MillisThreshold = 100_000_000_000;

    /// <summary>
    /// Must run from the highest threshold down, because Rate takes the first step that is reached.
    /// </summary>
    private static readonly (long Threshold, string Word, string Icon)[] ActivityRates =
    [
        (96000, "Very Active", "guild_icon_activity_s"), (54000, "Moderately Active", "guild_icon_activity_a"),
        (12000, "Active", "guild_icon_activity_b"), (0, "Very Inactive", "guild_icon_activity_c"),
    ];

    private static readonly Dictionary<long, (string Name, int Sort)> Positions = new()
    {
        [1] = ("Guild Master", 1), [2] = ("Leader", 2), [3] = ("Vice Guild Master", 3), [4] = ("Commander", 4),
        [10] = ("Charisma Baby", 5),
        [11] = ("Elder", 6), [6] = ("Management", 7), [20] = ("Member", 10), [21] = ("Temporary Member", 11),
    };

    /// <summary>From 1, the most active, to 4.</summary>
    public static int Rate(long activity)
    {
        // An activity of 60000 misses 96000 but reaches 54000: index 1, rate 2.
        int rate = Array.FindIndex(ActivityRates, step => activity >= step.Threshold);
        // A negative activity reaches no step and gets the last rate, 4.
        return rate < 0 ? ActivityRates.Length : rate + 1;
    }

    public static string ActivityWord(long activity) => ActivityRates[Rate(activity) - 1].Word;

    /// <summary>A new guild has the second badge, whatever its people do.</summary>
    public static string ActivityIcon(GuildFullInfoNtf guild)
    {
        // A creation time of 0 counts as unknown, not as young. Exactly 14 days still counts as
        // new.
        bool young = guild.CreateTime > 0 && Wording.NowSeconds - Seconds(guild.CreateTime) <= New;
        return ActivityRates[(young ? NewRate : Rate(guild.ActivityInfo?.LastWeekActivity ?? 0)) - 1].Icon;
    }

    public static string JoiningWord(bool open) => open ? "No Approval Required" : "Approval Required";

    public static string PositionName(long position) => Positions.TryGetValue(position, out var known) ? known.Name : "Member";

    /// <summary>
    /// Unknown positions sort behind all known ones, though PositionName calls them "Member".
    /// </summary>
    public static int PositionSort(long position) => Positions.TryGetValue(position, out var known) ? known.Sort : int.MaxValue;

    /// <summary>Records of guilds carry times in seconds or in milliseconds.</summary>
    public static long Seconds(long time) => time > MillisThreshold ? time / 1000 : time;
}
