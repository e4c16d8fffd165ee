namespace OrrinKRAE.Mobile;

/// <summary>
/// Things known by name, each loaded when it is first asked for, and only once, even when that fails. Who asks meanwhile
/// waits for the same load, in his turn.
/// </summary>
/// <param name="kind">What the log calls such a thing.</param>
public sealed class LoadOnce<T>(string kind, Func<string, Task<T>> load) where T : class
{
    private readonly Dictionary<string, T?> _known = new(StringComparer.Ordinal);
    private readonly Dictionary<string, List<(Action<T> Use, Action? Missing)>> _waiting = new(StringComparer.Ordinal);

    internal bool Idle => _waiting.Count == 0;

    public bool Loading(string name) => _waiting.ContainsKey(name);

    /// <summary>Runs one of the two: at once when it is known how the load ended, else when it ends.</summary>
    public void Get(string name, Action<T> use, Action? missing = null)
    {
        if (_known.TryGetValue(name, out T? known))
            Answer(known, use, missing);
        else if (_waiting.TryGetValue(name, out var waiting))
            waiting.Add((use, missing));
        else
        {
            _waiting[name] = [(use, missing)];
            _ = LoadAsync(name);
        }
    }

    private async Task LoadAsync(string name)
    {
        T? loaded = null;
        try
        {
            loaded = await load(name);
        }
        catch (Exception exception)
        {
            Log.Warn($"{kind} {name} did not load", exception);
        }
        _known[name] = loaded;
        _waiting.Remove(name, out var waiting);
        foreach (var (use, missing) in waiting!)
            Log.Guard($"The {kind} {name} could not be used", () => Answer(loaded, use, missing));
    }

    private static void Answer(T? loaded, Action<T> use, Action? missing)
    {
        if (loaded is not null)
            use(loaded);
        else
            missing?.Invoke();
    }
}
