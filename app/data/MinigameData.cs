using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>
/// Tables of the activities: letters, notes, prizes, tunes. A table, a row or a field that is missing reads as nothing, and a
/// field of another kind as what can be made of it.
/// </summary>
public sealed class MinigameData
{
    private const string File = "data/minigames.json";

    private static readonly Dictionary<long, object?> NoRows = [];

    private readonly Dictionary<string, Dictionary<long, object?>> _tables = new(StringComparer.Ordinal);
    private readonly Dictionary<long, string> _texts = [];

    /// <summary>
    /// Downloaded before shipped. One that can't be read is passed over: the activities then show without their texts.
    /// </summary>
    public static async Task<MinigameData> LoadAsync(ContentFiles files)
    {
        string? downloaded = files.DataPath(File);
        if (downloaded is not null && System.IO.File.Exists(downloaded)
            && await TryAsync(() => System.IO.File.ReadAllTextAsync(downloaded)) is { } own)
            return own;
        return await TryAsync(() => files.ReadShippedTextAsync(File)) ?? new MinigameData();
    }

    public static MinigameData Parse(string json)
    {
        var data = new MinigameData();
        object? root = MiniJson.Parse(json);
        foreach (var (name, table) in Members(MiniJson.Path(root, "tables")))
            data._tables[name] = Numbered(table);
        foreach (var (id, text) in Numbered(MiniJson.Path(root, "texts")))
        {
            if (text is string words)
                data._texts[id] = words;
        }
        return data;
    }

    public object? Row(string table, long id) => _tables.GetValueOrDefault(table, NoRows).GetValueOrDefault(id);

    /// <summary>All rows, as they stand in the file.</summary>
    public IEnumerable<KeyValuePair<long, object?>> Rows(string table) => _tables.GetValueOrDefault(table, NoRows);

    public string Text(long id) => id == 0 ? "" : _texts.GetValueOrDefault(id, "");

    public string TextOf(object? row, string field) => Text(Int(row, field));

    public static long Int(object? row, string field) => ToLong(MiniJson.Path(row, field));

    public static string Str(object? row, string field) => MiniJson.Path(row, field) as string ?? "";

    public static List<object?> Items(object? row, string field) => MiniJson.Path(row, field) as List<object?> ?? [];

    public static List<long> Ints(object? row, string field) => [.. Items(row, field).Select(ToLong)];

    /// <summary>Actions: each a number that says what, and its arguments.</summary>
    public static List<string[]> Tuples(object? row, string field) =>
        [.. Items(row, field).Select(Tuple).Where(action => action.Length > 0)];

    /// <summary>One of them; empty for what is none.</summary>
    public static string[] Tuple(object? action) =>
        action is List<object?> words && words.Select(ToText).ToArray() is [{ Length: > 0 }, ..] tuple ? tuple : [];

    /// <summary>A list counts as what it begins with.</summary>
    public static long ToLong(object? value) => value switch
    {
        double number => (long)number,
        string text => text.AsLong() ?? 0,
        List<object?> { Count: > 0 } list => ToLong(list[0]),
        _ => 0,
    };

    private static string ToText(object? value) => value switch
    {
        double number => ((long)number).ToString(CultureInfo.InvariantCulture),
        string text => text,
        _ => "",
    };

    private static Dictionary<string, object?> Members(object? node) => node as Dictionary<string, object?> ?? [];

    /// <summary>The members whose names are numbers; of two that are equal the later one counts.</summary>
    private static Dictionary<long, object?> Numbered(object? node)
    {
        var rows = new Dictionary<long, object?>();
        foreach (var (name, row) in Members(node))
        {
            if (name.AsLong() is { } id)
                rows[id] = row;
        }
        return rows;
    }

    private static async Task<MinigameData?> TryAsync(Func<Task<string>> read)
    {
        try
        {
            string json = await read();
            return await Task.Run(() => Parse(json));
        }
        catch (Exception exception)
        {
            Log.Warn($"no {File} ({exception.Message}); minigames show without their texts");
            return null;
        }
    }
}
