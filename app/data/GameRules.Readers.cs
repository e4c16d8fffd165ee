using System.Globalization;
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>The value readers: each takes whatever the file holds and gives a value or a default.</summary>
public sealed partial class GameRules
{
    private static readonly CultureInfo Invariant = CultureInfo.InvariantCulture;

    public static string Str(object? row, string key) => MiniJson.Path(row, key) as string ?? "";

    /// <summary>A number; numeric text doesn't count here.</summary>
    public static int Int(object? row, string key) => MiniJson.Path(row, key) is double number ? (int)number : 0;

    /// <summary>A number, or text that reads as one.</summary>
    public static double Num(object? node) => node switch
    {
        double number => number,
        string text when double.TryParse(text, NumberStyles.Float, Invariant, out double number) => number,
        _ => 0,
    };

    public static int Whole(object? row, string key) => (int)Num(MiniJson.Path(row, key));

    public static bool Flag(object? row, string key) => Whole(row, key) != 0;

    /// <summary>The fallback stands for an absent member only; a present one that is no number gives 0.</summary>
    public static float Real(object? row, string key, float fallback = 0) =>
        MiniJson.Path(row, key) is { } node ? (float)Num(node) : fallback;

    public static Vector3 Vec(object? node, Vector3 fallback = default) =>
        node is List<object?> { Count: >= 3 } list
            ? new Vector3((float)Num(list[0]), (float)Num(list[1]), (float)Num(list[2]))
            : fallback;

    public static long[] Longs(object? node) =>
        node is List<object?> list ? list.ConvertAll(entry => (long)Num(entry)).ToArray() : [];

    public static int[] Ints(object? node) => Array.ConvertAll(Longs(node), entry => unchecked((int)entry));

    public static List<string> Strings(object? node) =>
        node is List<object?> list ? [.. list.OfType<string>().Where(text => text.Length > 0)] : [];

    public static int IntAt(List<object?> list, int index) =>
        index < list.Count && list[index] is double number ? (int)number : 0;

    public static string TextAt(List<object?> list, int index) =>
        index < list.Count && list[index] is string text ? text : "";

    public static void Vectors(object? node, Dictionary<long, Vector3> into)
    {
        foreach (var (name, value) in Members(node))
        {
            if (value is List<object?> { Count: >= 3 } && name.AsLong() is { } id)
                into[id] = Vec(value);
        }
    }

    /// <summary>The rows of a section whose member names are ids; other members are passed over.</summary>
    public static IEnumerable<(int Key, object? Row)> Section(object? root, string name)
    {
        foreach (var (key, row) in Members(MiniJson.Path(root, name)))
        {
            if (key.AsInt() is { } id)
                yield return (id, row);
        }
    }

    /// <summary>For rows in which something is required. Whoever wrote one that lacks it learns which it is.</summary>
    private static void ReadRows(string section, IEnumerable<(int Key, object? Row)> rows, Action<int, object?> read)
    {
        foreach (var (key, row) in rows)
        {
            try
            {
                read(key, row);
            }
            catch (InvalidDataException exception)
            {
                throw new InvalidDataException($"{section}, row {key}: {exception.Message}", exception);
            }
        }
    }

    private static void ReadRows(object? root, string section, Action<int, object?> read) =>
        ReadRows(section, Section(root, section), read);

    /// <summary>Lists of words, the first of which names an action and the others its arguments.</summary>
    public static List<string[]> Actions(object? node) =>
        [.. Elements(node).Select(ActionOf).Where(action => action.Length > 0)];

    /// <summary>One of them; empty for what is none.</summary>
    public static string[] ActionOf(object? entry) => entry is List<object?> words && words.Select(word => word switch
    {
        double number => number.ToString("F0", Invariant),
        string text => text,
        _ => "",
    }).ToArray() is [{ Length: > 0 }, ..] action ? action : [];

    internal static List<object?> Elements(object? node) => node as List<object?> ?? [];

    private static Dictionary<string, object?> Members(object? node) => node as Dictionary<string, object?> ?? [];

    /// <summary>The elements that are arrays of at least so many entries.</summary>
    internal static IEnumerable<List<object?>> Arrays(object? node, int least) =>
        Elements(node).OfType<List<object?>>().Where(list => list.Count >= least);

    /// <summary>A number without which the file makes no sense: anything else ends the reading.</summary>
    /// <param name="field">Where it stands in its row, unless it is all of it.</param>
    private static double Required(object? node, string field = "") => node is double number ? number
        : throw new InvalidDataException(
            (field.Length > 0 ? $"'{field}': " : "") + $"a number was expected, not {Describe(node)}");

    private static string Describe(object? node) => node switch
    {
        null => "nothing",
        string text => $"'{text}'",
        _ => "a " + (node is bool ? "truth value" : node is List<object?> ? "list" : "group"),
    };
}
