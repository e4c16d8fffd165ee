using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace OrrinKRAE.Server.Tests;

/// <summary>Adds up all money and goods in a server's records, after each change: the server could have died at any.</summary>
internal static class Ledger
{
    /// <summary>Has the server's file write down all that it goes through. The last number ends each change.</summary>
    public static void Open(string folder)
    {
        new Store(folder).Dispose();
        using SqliteConnection file = Connect(folder);
        using SqliteCommand command = file.CreateCommand();
        command.CommandText = """
            CREATE TABLE history (number INTEGER PRIMARY KEY, key TEXT, value TEXT);
            CREATE TRIGGER made AFTER INSERT ON records BEGIN INSERT INTO history VALUES (NULL, new.key, new.value); END;
            CREATE TRIGGER changed AFTER UPDATE ON records BEGIN INSERT INTO history VALUES (NULL, new.key, new.value); END;
            CREATE TRIGGER dropped AFTER DELETE ON records BEGIN INSERT INTO history VALUES (NULL, old.key, 'null'); END;
            CREATE TRIGGER ended BEFORE INSERT ON records WHEN new.key = 'last'
                BEGIN INSERT INTO history VALUES (NULL, 'end', 'null'); END;
            """;
        command.ExecuteNonQuery();
    }

    /// <summary>Checks that there is what the characters have brought, and counts changes and characters.</summary>
    public static (int Changes, int Characters) Check(string folder, int each)
    {
        var worth = new Dictionary<string, long>();
        long sum = 0;
        int changes = 0, characters = 0;
        using SqliteConnection file = Connect(folder);
        using SqliteCommand command = file.CreateCommand();
        command.CommandText = "SELECT key, value FROM history ORDER BY number";
        using SqliteDataReader row = command.ExecuteReader();
        while (row.Read())
        {
            string key = row.GetString(0);
            if (key == "end")
            {
                changes++;
                Assert.True(sum == (long)each * characters, $"{sum - (long)each * characters} too many after change {changes}");
                continue;
            }
            using JsonDocument record = JsonDocument.Parse(row.GetString(1));
            long now = WorthOf(key, record.RootElement);
            sum += now - worth.GetValueOrDefault(key);
            characters += key.StartsWith(Character.Kind) && !worth.ContainsKey(key) ? 1 : 0;
            worth[key] = now;
        }
        Assert.Equal((long)each * characters, sum);
        return (changes, characters);
    }

    public static SqliteConnection Connect(string folder)
    {
        var file = new SqliteConnection($"Data Source={Path.Combine(folder, "records.db")};Pooling=False");
        file.Open();
        return file;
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
