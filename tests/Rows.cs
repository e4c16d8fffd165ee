using System.Collections;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Xunit.Abstractions;

namespace OrrinKRAE.Tests;

/// <summary>What is tried, each known by its own words: so one of them can be run alone.</summary>
public sealed partial class Rows<T> : IEnumerable<object[]>
{
    private readonly Dictionary<string, T> _all = [];

    public T this[Words row] => _all[row.ToString()];

    public void Add(T row, [CallerArgumentExpression(nameof(row))] string words = "") => _all.Add(Gap().Replace(words, " "), row);

    public IEnumerator<object[]> GetEnumerator() => _all.Keys.Select(words => new object[] { new Words(words) }).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    [GeneratedRegex(@"\s+")]
    private static partial Regex Gap();
}

/// <summary>A test's name holds them in full, which it doesn't do with a string.</summary>
public sealed class Words(string all) : IXunitSerializable
{
    private string _all = all;

    public Words() : this("")
    {
    }

    public void Deserialize(IXunitSerializationInfo info) => _all = info.GetValue<string>("words");

    public void Serialize(IXunitSerializationInfo info) => info.AddValue("words", _all);

    public override string ToString() => _all;
}
