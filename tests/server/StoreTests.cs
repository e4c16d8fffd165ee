using System.Security.Cryptography;
using System.Text.Json;

namespace OrrinKRAE.Server.Tests;

/// <summary>What a server keeps when it dies without a word.</summary>
public sealed class StoreTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("krae-store").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Money_changes_hands_wholly_or_not_at_all()
    {
        string file = Path.Combine(_folder, "records.jsonl");
        Purse seller = new() { Owner = "a" }, buyer = new() { Owner = "b", Money = 100 },
            offer = new() { Owner = "offer", Money = 1 };
        int before;
        using (var store = new Store(_folder))
        {
            store.Keep(seller);
            store.Keep(buyer);
            store.Keep(offer);
            store.Commit();
            before = (int)new FileInfo(file).Length;
            (seller.Money, buyer.Money) = (100, 0);
            store.Keep(seller);
            store.Keep(buyer);
            store.Drop(offer);
            store.Commit();
        }
        byte[] all = File.ReadAllBytes(file);
        for (int length = before; length <= all.Length; length++)
        {
            File.WriteAllBytes(file, all[..length]);
            using var store = new Store(_folder);
            Dictionary<string, int> money = store.Read<Purse>("purse/").ToDictionary(purse => purse.Owner, purse => purse.Money);
            // All that may be missing is the line's end.
            bool done = length >= all.Length - 1;
            Assert.Equal(done ? (100, 0, false) : (0, 100, true), (money["a"], money["b"], money.ContainsKey("offer")));
        }
    }

    /// <param name="first">What the good lines around it leave in the first purse.</param>
    [Theory]
    [InlineData("rubbish", 7, 1)]
    [InlineData("\0\0\0\0", 5, 1)]
    [InlineData("{\"purse/b\":{\"Owner\":\"b\",\"Money\":\"much\"}}", 7, 0)]
    public void A_broken_line_costs_no_more_than_itself(string broken, int first, int second)
    {
        string file = Path.Combine(_folder, "records.jsonl"), lines =
            "{\"purse/a\":{\"Owner\":\"a\",\"Money\":5},\"purse/b\":{\"Owner\":\"b\",\"Money\":1}}\n" + broken
                + "\n{\"purse/a\":{\"Owner\":\"a\",\"Money\":7}}";
        File.WriteAllText(file, lines);
        for (int start = 0; start < 2; start++)
        {
            using var store = new Store(_folder);
            Dictionary<string, int> money = store.Read<Purse>("purse/").ToDictionary(purse => purse.Owner, purse => purse.Money);
            Assert.Equal((first, second), (money["a"], money.GetValueOrDefault("b")));
        }
        // What is no line at all was kept as it was; a record that nobody understands stays where it is.
        string[] aside = Directory.GetFiles(_folder, "*.broken-*");
        Assert.Equal(broken[0] != '{', aside.Length == 1 && File.ReadAllText(aside[0]) == lines);
        Assert.Equal(broken[0] == '{', File.ReadAllText(file).Contains("much"));
    }

    [Fact]
    public void Without_room_for_a_tidier_file_the_old_one_is_as_good()
    {
        Purse purse = new() { Owner = "a", Money = 1 };
        using (var store = new Store(_folder))
            store.Write(purse);
        // Nothing can be written where a folder stands.
        Directory.CreateDirectory(Path.Combine(_folder, "records.jsonl.new"));
        using (var store = new Store(_folder))
        {
            Assert.Equal(1, store.Read<Purse>("purse/").Single().Money);
            purse.Money = 2;
            store.Write(purse);
        }
        using var next = new Store(_folder);
        Assert.Equal(2, next.Read<Purse>("purse/").Single().Money);
    }

    [Fact]
    public void Whoever_played_on_an_earlier_server_goes_on()
    {
        using var key = RSA.Create(2048);
        byte[] salt = [1, 2, 3], hash = Rfc2898DeriveBytes.Pbkdf2("secret", salt, 60000, HashAlgorithmName.SHA256, 32);
        var character = new { Id = 1001, Name = "Ann", Stats = new Dictionary<int, int> { [1] = 4 } };
        var account =
            new { Salt = Convert.ToBase64String(salt), Hash = Convert.ToBase64String(hash), Characters = new[] { character } };
        string pem = key.ExportPkcs8PrivateKeyPem();
        string state = JsonSerializer.Serialize(new { GateKey = pem, LastId = 5000, Accounts = new { ann = account } });
        // Before somebody has mended the file nothing is begun anew.
        File.WriteAllText(Path.Combine(_folder, "server.json"), state.Replace("LastId", "Last"));
        using (var store = new Store(_folder))
            Assert.Throws<InvalidDataException>(() => new Accounts(store, _folder));
        File.WriteAllText(Path.Combine(_folder, "server.json"), state);
        for (int start = 0; start < 2; start++)
        {
            using var store = new Store(_folder);
            var accounts = new Accounts(store, _folder);
            Assert.Equal(key.ExportRSAPublicKeyPem(), accounts.GateKey.ExportRSAPublicKeyPem());
            Assert.NotNull(accounts.LogIn("Ann", "secret").Ticket);
            Assert.Null(accounts.LogIn("Ann", "guess").Ticket);
            Assert.Equal(5, accounts.CharactersOf("ann").Single().Stat(1));
            Assert.True(store.NextId() > 5000);
        }
    }

    [Fact]
    public async Task Whoever_was_told_that_he_has_a_character_has_one_after_a_crash()
    {
        const int Many = 12;
        using (var server = new ServerProcess(_folder))
            await Task.WhenAll(Enumerable.Range(0, Many)
                .Select(async i => (await Visitor.ComeAsync(server.Address, $"Victim {i}")).Dispose()));
        using var second = new ServerProcess(_folder);
        string again = second.Address;
        for (int i = 0; i < Many; i++)
        {
            using var client = new GameClient(again, await GameClient.FetchGateKeyAsync(again));
            await client.LoginAsync($"Victim {i}", "secret");
            Assert.Equal($"Victim {i}", Assert.Single(client.Roles).Name);
        }
    }

    private sealed class Purse : IRecord
    {
        public string Owner { get; init; } = "";
        public int Money { get; set; }

        string IRecord.Key => "purse/" + Owner;
    }
}
