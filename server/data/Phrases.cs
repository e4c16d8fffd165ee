using System.Text.Json;
using System.Text.Json.Serialization;

namespace OrrinKRAE.Server;

/// <summary>Names for the same thing, and whether one of them was said. Each is a word or some words in a row.</summary>
[JsonConverter(typeof(Reader))]
public sealed class Phrases(IEnumerable<string> names)
{
    private const int TooShortToMisspell = 5;

    private readonly string[][] _phrases = [.. names.Select(WordsOf)];

    /// <summary>The words without what differs from one way of writing to another: capitals, apostrophes, plurals.</summary>
    public static string[] WordsOf(string text)
    {
        string plain = text.ToLowerInvariant().Replace("'", "", StringComparison.Ordinal)
            .Replace("’", "", StringComparison.Ordinal);
        return [.. new string([.. plain.Select(sign => char.IsLetterOrDigit(sign) ? sign : ' ')])
            .Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(word => word is [.., _, _, _, 's'] ? word[..^1] : word)];
    }

    /// <summary>The letters of the longest one that was said, or 0.</summary>
    /// <param name="misspelled">A letter of a word may be missing, or one too many.</param>
    public int In(string[] said, bool misspelled = false) => _phrases.Where(phrase =>
            Enumerable.Range(0, Math.Max(0, said.Length - phrase.Length + 1)).Any(from => IsAt(from, phrase, said, misspelled)))
        .Max(phrase => (int?)phrase.Sum(word => word.Length)) ?? 0;

    /// <summary>The number of words in the longest one with which it begins.</summary>
    public int Begin(string[] said) => _phrases.Where(phrase => phrase.Length <= said.Length && IsAt(0, phrase, said))
        .Max(phrase => (int?)phrase.Length) ?? 0;

    /// <summary>The number of words in the longest one with which it ends.</summary>
    public int End(string[] said) => _phrases
        .Where(phrase => phrase.Length <= said.Length && IsAt(said.Length - phrase.Length, phrase, said))
        .Max(phrase => (int?)phrase.Length) ?? 0;

    /// <summary>Asked so often that a query would keep the world waiting.</summary>
    private static bool IsAt(int from, string[] phrase, string[] said, bool misspelled = false)
    {
        int i = 0;
        while (i < phrase.Length && (said[from + i] == phrase[i] || (misspelled && IsNearly(said[from + i], phrase[i]))))
            i++;
        return i == phrase.Length;
    }

    private static bool IsNearly(string said, string word)
    {
        var (less, more) = said.Length < word.Length ? (said, word) : (word, said);
        return word.Length >= TooShortToMisspell && more.Length == less.Length + 1
            && Enumerable.Range(0, more.Length).Any(i => more.Remove(i, 1) == less);
    }

    private sealed class Reader : JsonConverter<Phrases>
    {
        public override Phrases Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            new(JsonSerializer.Deserialize<string[]>(ref reader, options) ?? []);

        public override void Write(Utf8JsonWriter writer, Phrases value, JsonSerializerOptions options) =>
            JsonSerializer.Serialize(writer, value._phrases.Select(phrase => string.Join(' ', phrase)), options);
    }
}
