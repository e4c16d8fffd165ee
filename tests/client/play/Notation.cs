/*
 * Turns a value into text by its run-time type, so that values are compared by content.
 */
using System.Collections;
using System.Globalization;

namespace Vantor.Client.Tests;

/// <summary>Loosely typed values as one readable line.</summary>
internal static class Notation
{
    /// <summary>
    /// A byte array is an IList too, so its case comes first and gives hex.
    /// </summary>
    public static string Show(object? value) => value switch
    {
        null => "null",
        byte[] bytes => Convert.ToHexString(bytes),
        IDictionary map => "{" + string.Join(", ", map.Keys.Cast<object>().Select(key => $"{key}: {Show(map[key])}")) + "}",
        IList list => "[" + string.Join(", ", list.Cast<object?>().Select(Show)) + "]",
        _ => Convert.ToString(value, CultureInfo.InvariantCulture)!,
    };
}
