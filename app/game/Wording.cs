using System.Globalization;
using System.Text.RegularExpressions;

namespace OrrinKRAE.Mobile;

/// <summary>Numbers, times and filled sentences as players read them.</summary>
public static partial class Wording
{
    /// <summary>Said of what is drawn already, and leads nowhere yet.</summary>
    public const string ComingSoon = "Currently unavailable. Coming soon.";

    private const long MillisThreshold = 1_000_000_000_000, Million = 1_000_000, Billion = 1_000_000_000;

    private static readonly CultureInfo Culture = CultureInfo.InvariantCulture;

    [GeneratedRegex(@"[$@]\{([1-9]\d*)\}")]
    private static partial Regex Placeholder { get; }

    [GeneratedRegex("<[^>]+>")]
    private static partial Regex Tags { get; }

    public static long NowMs => ServerClock.Now.ToUnixTimeMilliseconds();

    public static long NowSeconds => ServerClock.Now.ToUnixTimeSeconds();

    /// <summary>Puts values in the places "${1}" or "@{1}" and so on, in one pass. A place without a value stays.</summary>
    public static string Fill(string template, params object?[] values) => Placeholder.Replace(template, place =>
        int.TryParse(place.Groups[1].Value, out int number) && number <= values.Length
            ? Convert.ToString(values[number - 1], Culture) ?? ""
            : place.Value);

    /// <summary>A text that shows as it is written, whatever marks are in it.</summary>
    public static string Plain(string? text)
    {
        // There is no mark without its first letter.
        if (text?.Contains('<') != true)
            return text ?? "";
        // Taking a mark out may put another one together.
        for (string before = ""; before != text;)
            (before, text) = (text, text.Replace("</noparse>", "", StringComparison.OrdinalIgnoreCase));
        return $"<noparse>{text}</noparse>";
    }

    /// <summary>What the story says to the player, who has a name.</summary>
    public static string ToPlayer(string text, string name) =>
        name.Length == 0 ? text : text.Replace("PlayerName", name, StringComparison.Ordinal);

    /// <summary>A text without its marks.</summary>
    public static string Bare(string? text) => Tags.Replace(text ?? "", "");

    /// <summary>1,234,567</summary>
    public static string Number(long value) => value.ToString("N0", Culture);

    /// <summary>1.2M and 3B; smaller numbers as they are.</summary>
    public static string Short(long value) => value switch
    {
        >= Billion => (value / (double)Billion).ToString("0.#", Culture) + "B",
        >= Million => (value / (double)Million).ToString("0.#", Culture) + "M",
        _ => Number(value),
    };

    /// <summary>An attribute's value: a number, hundredths of a percent (1), or hundredths (2).</summary>
    public static string AttrValue(long value, int dataType) => dataType switch
    {
        1 => (value / 100.0).ToString("0.##", Culture) + "%",
        2 => (value / 100.0).ToString("0.##", Culture),
        _ => Number(value),
    };

    /// <summary>Servers tell times in seconds, or in milliseconds when the number is that large.</summary>
    private static long Seconds(long serverTime) => serverTime > MillisThreshold ? serverTime / 1000 : serverTime;

    public static long SecondsUntil(long serverTime) => Seconds(serverTime) - NowSeconds;

    public static DateTime LocalTime(long serverTime) => ServerClock.At(Seconds(serverTime) * 1000).LocalDateTime;

    /// <summary>09:05 2024-03-01; nothing for no time.</summary>
    public static string DateMinute(long serverTime) =>
        serverTime < 1 ? "" : LocalTime(serverTime).ToString("HH:mm yyyy-MM-dd", Culture);
}
