using System.Text.Json;

namespace OrrinKRAE.Server.Tests;

/// <summary>Adds up all money and goods in a server's records, after each line: the server could have died at any.</summary>
internal static class Ledger
{
    /// <summary>Checks that there is what the characters have brought, and counts lines and characters.</summary>
    public static (int Lines, int Characters) Check(string file, int each)
    {
        var worth = new Dictionary<string, long>();
        long sum = 0;
        int lines = 0, characters = 0;
        foreach (string line in File.ReadLines(file))
        {
            // The killed server may have been about to write it.
            if (!line.EndsWith('}'))
                break;
            using JsonDocument change = JsonDocument.Parse(line);
            JsonProperty[] records = [.. change.RootElement.EnumerateObject()];
            foreach (JsonProperty record in records)
            {
                long now = WorthOf(record.Name, record.Value);
                sum += now - worth.GetValueOrDefault(record.Name);
                characters += record.Name.StartsWith(Character.Kind) && !worth.ContainsKey(record.Name) ? 1 : 0;
                worth[record.Name] = now;
            }
            lines++;
            // At its beginning the file lists one record after another.
            if (records.Length > 1)
                Assert.True(sum == (long)each * characters,
                    $"{sum - (long)each * characters} too many after line {lines}: {line[..Math.Min(line.Length, 3000)]}");
        }
        Assert.Equal((long)each * characters, sum);
        return (lines, characters);
    }

    private static long WorthOf(string key, JsonElement record)
    {
        if (record.ValueKind == JsonValueKind.Null)
            return 0;
        if (key.StartsWith(Offer.Kind))
            return record.Deserialize<Offer>()!.Count;
        if (key.StartsWith(Lot.Kind))
            return record.Deserialize<Lot>() is { Leader: > 0 } lot ? lot.Price : 0;
        if (!key.StartsWith(Character.Kind))
            return 0;
        Character character = record.Deserialize<Character>()!;
        return character.Money.GetValueOrDefault(SharedRules.Zeze) + character.Money.GetValueOrDefault(SharedRules.TradeZeze)
            + character.Bag.Concat(character.Worn.Values).Sum(stack => Counted(stack.Count))
            + character.Letters.Where(letter => letter.HoldsGifts).Sum(letter => letter.Gifts.Sum(gift => Counted(gift.Count)));

        static long Counted(int count)
        {
            Assert.InRange(count, 1, int.MaxValue);
            return count;
        }
    }
}
