using System.Collections.Concurrent;

namespace OrrinKRAE.Server;

/// <summary>Allows so many things within a time for each name.</summary>
public sealed class RateLimit(int most, TimeSpan within)
{
    private const int FewNames = 10000;

    private readonly ConcurrentDictionary<string, (long Start, int Count)> _counts = new();
    private int _many = FewNames;

    /// <param name="more">0 only looks whether there is room for one more.</param>
    public bool Allows(string name, int more = 1)
    {
        long now = World.Now;
        bool IsOver(long start) => now - start > within.TotalMilliseconds;
        if (_counts.Count > _many)
        {
            // Nobody's count begins anew because others bring many names.
            foreach (var (old, (start, _)) in _counts)
            {
                if (IsOver(start))
                    _counts.TryRemove(old, out _);
            }
            _many = Math.Max(FewNames, _counts.Count * 2);
        }
        return _counts.AddOrUpdate(name, (now, more),
            (_, old) => IsOver(old.Start) ? (now, more) : (old.Start, old.Count + more)).Count <= most - (more == 0 ? 1 : 0);
    }
}
