namespace Vantor.Client.Game;

/// <summary>How somebody looks. It is another one whenever something is told of that, be it the same once more.</summary>
public readonly record struct Look(long Template, int Gender, long Rider, IReadOnlyDictionary<int, int> Appearances,
    IReadOnlyList<long> Equip)
{
    /// <summary>The same things, be they told anew.</summary>
    public bool IsLike(Look other) => (Template, Gender, Rider) == (other.Template, other.Gender, other.Rider)
        && Equip.SequenceEqual(other.Equip) && SamePairs(Appearances, other.Appearances);

    public static bool SamePairs(IReadOnlyDictionary<int, int> a, IReadOnlyDictionary<int, int> b) =>
        a.Count == b.Count && a.All(pair => b.TryGetValue(pair.Key, out int value) && value == pair.Value);
}
