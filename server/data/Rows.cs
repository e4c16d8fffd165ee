using System.Text.Json;
using System.Text.Json.Serialization;

namespace OrrinKRAE.Server;

/// <summary>Small records that rules and stored letters keep as rows of numbers.</summary>
public abstract class RowConverter<T>(Func<int[], T> read, Func<T, int[]> write) : JsonConverter<T>
{
    public override T Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        int[] row = JsonSerializer.Deserialize<int[]>(ref reader) ?? [];
        try
        {
            return read(row);
        }
        catch (IndexOutOfRangeException exception)
        {
            throw new JsonException($"a {typeof(T).Name} is incomplete", exception);
        }
    }

    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
        JsonSerializer.Serialize(writer, write(value));
}

/// <summary>So many of an item, of a kind of money, or of what one learns.</summary>
[JsonConverter(typeof(Row))]
public readonly record struct Gift(int Item, int Count)
{
    public sealed class Row() : RowConverter<Gift>(row => new(row[0], row[1]), gift => [gift.Item, gift.Count]);
}

/// <summary>What a creature leaves behind: in so many of a thousand cases up to so many of an item.</summary>
[JsonConverter(typeof(Row))]
public readonly record struct Drop(int Item, int Chance, int Most)
{
    public sealed class Row() : RowConverter<Drop>(row => new(row[0], row[1], row[2]),
        drop => [drop.Item, drop.Chance, drop.Most]);
}

/// <summary>One of a group's prizes. The heavier it weighs among them, the more often it comes.</summary>
[JsonConverter(typeof(Row))]
public readonly record struct Prize(int Weight, int Item, int Count)
{
    public sealed class Row() : RowConverter<Prize>(row => new(row[0], row[1], row[2]),
        prize => [prize.Weight, prize.Item, prize.Count]);
}

/// <summary>What a thing or an effect does to an attribute: points, or hundredths.</summary>
[JsonConverter(typeof(Row))]
public readonly record struct Change(int Attribute, int By)
{
    public sealed class Row() : RowConverter<Change>(row => new(row[0], row[1]), change => [change.Attribute, change.By]);
}

/// <summary>A skill that one must know so well to grow in another.</summary>
[JsonConverter(typeof(Row))]
public sealed record Need(int Skill, int Level)
{
    public sealed class Row() : RowConverter<Need>(row => new(row[0], row[1]), need => [need.Skill, need.Level]);
}
