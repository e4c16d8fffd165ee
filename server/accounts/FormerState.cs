/*
 * Copies accounts, characters, the last id and the gates' key from one JSON file into the store,
 * unless the store already holds a key. It has to run before Accounts is built on the same store:
 * that writes a new key when there is none, and the file would then be passed over.
 */
using System.Text.Json;

namespace OrrinKRAE.Server;

/// <summary>Earlier servers kept everything in one object. Whoever has such a file goes on playing.</summary>
public static class FormerState
{
    public static void TakeOver(string file, Store store)
    {
        if (!File.Exists(file) || store.Read<ServerKey>(ServerKey.Kind).Count > 0)
            return;
        try
        {
            Read(file, store);
        }
        catch (Exception exception) when (exception is JsonException or KeyNotFoundException or InvalidOperationException
            or FormatException)
        {
            // Once the server has begun without it nobody would read it again, also when it is mended.
            throw new InvalidDataException($"{file} can't be read ({exception.Message})", exception);
        }
    }

    private static void Read(string file, Store store)
    {
        using JsonDocument state = JsonDocument.Parse(File.ReadAllBytes(file));
        foreach (JsonProperty entry in state.RootElement.GetProperty("Accounts").EnumerateObject())
        {
            // The characters lie inside the same object. The serializer skips them here as an
            // unknown property, and the loop below reads them.
            Account account = entry.Value.Deserialize<Account>()!;
            store.Keep(new Account { Name = entry.Name, Salt = account.Salt, Hash = account.Hash });
            foreach (JsonElement element in entry.Value.GetProperty("Characters").EnumerateArray())
            {
                Character character = element.Deserialize<Character>()!;
                character.Account = entry.Name;
                // The file counts only what lies above FirstStat, while Stat returns the stored
                // value as the whole: 3 becomes 3 + FirstStat.
                foreach (var (stat, raised) in character.Stats)
                    character.Stats[stat] = raised + SharedRules.FirstStat;
                store.Keep(character);
            }
        }
        store.SkipIds(state.RootElement.GetProperty("LastId").GetInt64());
        store.Keep(new ServerKey { Pem = state.RootElement.GetProperty("GateKey").GetString()! });
        // Reached only once everything was read, so a file that fails halfway is never committed.
        store.Commit();
    }
}
