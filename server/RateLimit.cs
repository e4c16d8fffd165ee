using System.Collections.Concurrent;

namespace OrrinKRAE.Server;

/// <summary>Allows so many things within a time for each name.</summary>
public sealed class RateLimit(int most, TimeSpan within)
{
    private readonly ConcurrentDictionary<string, (DateTime Start, int Count)> _counts = new();

    public bool Allows(string name)
    {
        DateTime now = DateTime.UtcNow;
        if (_counts.Count > 10000)
            _counts.Clear();
        return _counts.AddOrUpdate(name, (now, 1), (_, old) => now - old.Start > within ? (now, 1) : (old.Start, old.Count + 1)).Count <= most;
    }
}
