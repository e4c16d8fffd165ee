namespace OrrinKRAE.Mobile;

/// <summary>The description of a screen as it was read: its elements, and the slots that some of them list.</summary>
public sealed class ScreenTree
{
    /// <summary>The list of a screen whose elements some panels count.</summary>
    public const string Places = "node";

    private ScreenTree(string name, List<object?> rows)
    {
        (Name, Rows) = (name, rows);
        for (int i = 0; i < rows.Count; i++)
        {
            if (MiniJson.Path(rows[i], "rt") is { } place && (place as List<object?>)?.Count(at => at is double) is not >= 10)
                Log.Warn($"{name}/{MiniJson.Path(rows[i], "n") ?? i}: its rt hasn't ten numbers");
            if (BoxOf(rows[i]) is not { } slots)
                continue;
            Slots[i] = slots;
            foreach (var (list, entries) in slots)
            {
                if (!Agreement.Lists.Contains(list))
                    Log.Warn($"{name}: no box has a list '{list}'");
                else if (entries.Any(entry => entry >= rows.Count))
                    Log.Warn($"{name}: the list '{list}' of a box names an element that isn't there");
            }
        }
    }

    public string Name { get; }

    /// <summary>One for each element, parents before their children.</summary>
    public List<object?> Rows { get; }

    /// <summary>By the element that lists them: the positions of what stands in each named list.</summary>
    public Dictionary<int, Dictionary<string, int[]>> Slots { get; } = [];

    /// <summary>What the screen as a whole lists: the slots of the first element that has some.</summary>
    public Dictionary<string, int[]>? Own => Slots.Count == 0 ? null : Slots[Slots.Keys.Min()];

    /// <summary>Its elements that are always the same, known from the first building on.</summary>
    internal (int Element, AgreedElement What)[]? Lasting { get; set; }

    /// <summary>By the element that holds them: which elements the names of the agreement mean. -1 for what is missing.</summary>
    internal Dictionary<int, Dictionary<string, List<int>>> Names { get; } = [];

    internal void Call(int view, string name, int element)
    {
        if (!Names.TryGetValue(view, out var names))
            Names[view] = names = new(StringComparer.Ordinal);
        if (!names.TryGetValue(name, out List<int>? places))
            names[name] = places = [];
        places.Add(element);
    }

    public static ScreenTree Read(string name, string json) =>
        new(name, MiniJson.Path(MiniJson.Parse(json), "nodes") as List<object?> ?? []);

    private static Dictionary<string, int[]>? BoxOf(object? row)
    {
        foreach (object? component in MiniJson.Path(row, "c") as List<object?> ?? [])
        {
            if (MiniJson.Path(component, "t") is not "box")
                continue;
            var slots = new Dictionary<string, int[]>(StringComparer.Ordinal);
            foreach (var (list, value) in (Dictionary<string, object?>)component!)
            {
                if (value is List<object?> entries)
                    slots[list] = [.. entries.Select(entry => entry is double index ? (int)index : -1)];
            }
            return slots;
        }
        return null;
    }
}
