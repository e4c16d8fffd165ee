using System.Collections.Concurrent;

namespace OrrinKRAE.Server;

/// <summary>Allows so many things within a time for each name.</summary>
public sealed class RateLimit(int most, TimeSpan within)
{
    private readonly ConcurrentDictionary<string, (DateTime Start, int Count)> _counts = new();

    /// <param name="more">0 only looks.</param>
    public bool Allows(string name, int more = 1)
    {
        DateTime now = DateTime.UtcNow;
        if (_counts.Count > 10000)
            _counts.Clear();
        return _counts.AddOrUpdate(name, (now, more), (_, old) => now - old.Start > within
            ? (now, more) : (old.Start, old.Count + more)).Count <= most;
    }
}
