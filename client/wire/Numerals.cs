using System.Globalization;

namespace Vantor.Client.Wire;

/// <summary>Whole numbers that come as text: nothing when it is something else.</summary>
public static class Numerals
{
    public static int? AsInt(this string? text) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : null;

    public static long? AsLong(this string? text) =>
        long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out long number) ? number : null;
}
