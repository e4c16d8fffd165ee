using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>How long something takes, lasts or is ago, in the words of each place that tells it.</summary>
public static class Durations
{
    public const int Minute = 60, Hour = 3600, Day = 86400;
    private const int Month = 30 * Day, Year = 365 * Day, ShownAsMinutes = 120, ShownExactly = 3;

    /// <summary>In two units where there is little room: 2d5h, 3h7m, 59s.</summary>
    public static string Tight(long seconds) => seconds switch
    {
        >= Day => $"{seconds / Day}d{seconds % Day / Hour}h",
        >= Hour => $"{seconds / Hour}h{seconds % Hour / Minute}m",
        >= Minute => $"{seconds / Minute}m{seconds % Minute}s",
        _ => $"{Math.Max(0, seconds)}s",
    };

    /// <summary>In the largest unit alone: 2d, 3h, 7m, 59s.</summary>
    public static string Single(long seconds) => seconds >= Minute ? Largest(seconds, "d", "h", "m") : $"{seconds}s";

    /// <summary>Until something opens: 2 d, 3 h, and at least 1 min.</summary>
    public static string Until(long seconds) => Largest(Math.Max(Minute, seconds), " d", " h", " min");

    /// <summary>Since when somebody is away.</summary>
    public static string Ago(long seconds) => seconds switch
    {
        >= Year => $"{seconds / Year} years ago",
        >= Month => $"{seconds / Month} months ago",
        >= Minute => Largest(seconds, " days ago", " hours ago", " minutes ago"),
        _ => "Less than 1 minute ago",
    };

    /// <summary>How long a letter stays. A whole day is told in hours, and a whole hour in minutes.</summary>
    public static string Expiry(long seconds) => seconds switch
    {
        > Day => $"Expires in {seconds / Day} days",
        > Hour => $"Expires in {seconds / Hour} hr.",
        _ => $"Expires in {Math.Max(1, seconds / Minute)} min.",
    };

    /// <summary>How long a skill rests: to a tenth near the end.</summary>
    public static string Rest(float seconds) => seconds switch
    {
        >= ShownAsMinutes => Largest((long)seconds, "d", "h", "m"),
        < ShownExactly => seconds.ToString("0.0", CultureInfo.InvariantCulture) + "s",
        _ => seconds.ToString("0", CultureInfo.InvariantCulture) + "s",
    };

    /// <summary>Hours and minutes: 00:05, 123:19.</summary>
    public static string HourMinute(long seconds) =>
        $"{Math.Max(0, seconds) / Hour:00}:{Math.Max(0, seconds) % Hour / Minute:00}";

    /// <summary>Hours, minutes and seconds: 01:01:05.</summary>
    public static string Clock(long seconds) =>
        $"{HourMinute(seconds)}:{Math.Max(0, seconds) % Minute:00}";

    private static string Largest(long seconds, string days, string hours, string minutes) =>
        seconds >= Day ? $"{seconds / Day}{days}" : seconds >= Hour ? $"{seconds / Hour}{hours}" : $"{seconds / Minute}{minutes}";
}
