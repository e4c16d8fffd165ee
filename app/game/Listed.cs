using System.Runtime.CompilerServices;

namespace OrrinKRAE.Mobile;

/// <summary>
/// What the server lists. A new one is not known yet: it has no rows, but nobody may say that there are none. Whatever is put
/// together from an answer is known, be it empty or not.
/// </summary>
[CollectionBuilder(typeof(Listed), nameof(Listed.Of))]
public sealed class Listed<T> : List<T>
{
    public bool Known { get; init; }

    /// <summary>The answer is that there is nothing.</summary>
    public bool None => Known && Count == 0;
}

public static class Listed
{
    public static Listed<T> Of<T>(ReadOnlySpan<T> rows)
    {
        var known = new Listed<T> { Known = true };
        known.AddRange(rows);
        return known;
    }
}
