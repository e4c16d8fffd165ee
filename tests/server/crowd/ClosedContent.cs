using System.Text.Json.Nodes;

namespace OrrinKRAE.Server.Tests;

/// <summary>
/// The game's content with an economy that is closed: whatever is done with a thing or a Zeze, it is worth one of the other.
/// So all that there is adds up to what the characters have brought, at any moment.
/// </summary>
internal static class ClosedContent
{
    /// <summary>What each character brings: his first money, and what is in his first letter.</summary>
    public const int Each = 100 + 2 * 250 + 3 * 20 + 4;

    private const int Zeze = 1, Apple = 301, Tea = 302, Moss = 201, Sword = 401, Cap = 411, Harbourmaster = 2001;

    private const int Collect = 103050, Give = 103051;

    public static void Make(string folder)
    {
        string from = Path.Combine(ServerFixture.Content, "data"), data = Path.Combine(folder, "data");
        Directory.CreateDirectory(data);
        Directory.CreateSymbolicLink(Path.Combine(data, "nav"), Path.Combine(from, "nav"));
        JsonNode rules = JsonNode.Parse(File.ReadAllText(Path.Combine(from, "server.json")))!;
        foreach (JsonNode? item in rules["items"]!.AsArray())
        {
            if ((int?)item!["type"] == Zeze)
                continue;
            // A quarter of the price is what remains of it, and what is used up gives one back.
            item["price"] = 4;
            item["trade"] = 1;
            bool usable = item["holds"]!.AsArray().Count > 0
                || ((string[])["hp", "sp", "buff", "scene", "mount"]).Any(use => (int?)item[use] > 0);
            if (item["toy"] is { } toy)
                usable = (int?)toy["floats"] > 0;
            item["holds"] = usable ? Gifts((Zeze, 1)) : Gifts();
            item["refines"] = false;
        }
        foreach (JsonNode? ware in rules["wares"]!.AsArray())
            (ware!["price"], ware["npc"]) = (1, Harbourmaster);
        foreach (JsonNode? creature in rules["creatures"]!.AsArray())
            creature!["drops"] = Gifts();
        foreach (JsonNode? scene in rules["scenes"]!.AsArray())
        {
            foreach (JsonNode? stand in scene!["stands"]!.AsArray())
                stand!["gives"] = 0;
        }
        foreach (JsonNode? quest in rules["quests"]!.AsArray())
        {
            int paid = quest!["goals"]!.AsArray().Select(goal => goal!["target"]!.AsArray())
                .Where(target => (int)target[0]! is Collect or Give).Sum(target => (int)target[^1]!);
            quest["award"] = Gifts((100, 30), (101, 30), (Zeze, paid));
            quest["takes"] = Gifts();
        }
        JsonNode raffle = rules["raffle"]!;
        (raffle["money"], raffle["price"], raffle["most"]) = (Zeze, 1, int.MaxValue / 2);
        foreach (JsonNode? prize in raffle["groups"]!.AsArray().SelectMany(group => group!["prizes"]!.AsArray()))
            (prize![1], prize[2]) = ((int)prize[1]! < 200 ? Zeze : (int)prize[1]!, 1);
        foreach (JsonNode? gift in rules["stones"]!.AsArray().Concat(rules["song"]!["movements"]!.AsArray())
            .Concat(rules["song"]!["awards"]!.AsArray()))
            gift!["gifts"] = Gifts();
        // Nothing ends while it is looked at.
        foreach (JsonNode? lot in rules["lots"]!.AsArray())
            (lot!["minutes"], lot["price"]) = (10_000, 5);
        (rules["supplies"], rules["saplings"]) = (new JsonArray(), new JsonArray());
        JsonNode letter = rules["letters"]![0]!.DeepClone();
        letter["gifts"] = Gifts((Zeze, 250), (SharedRules.TradeZeze, 250),
            (Apple, 20), (Tea, 20), (Moss, 20), (Sword, 2), (Cap, 2));
        rules["letters"] = new JsonArray(letter);
        File.WriteAllText(Path.Combine(data, "server.json"), rules.ToJsonString());
    }

    private static JsonArray Gifts(params (int Item, int Count)[] gifts) =>
        [.. gifts.Where(gift => gift.Count > 0).Select(gift => new JsonArray(gift.Item, gift.Count))];
}
