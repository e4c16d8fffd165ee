using System.Diagnostics;

namespace OrrinKRAE.Server.Tests;

/// <summary>What a server keeps when it dies without a word.</summary>
public sealed class StoreTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("krae-store").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Money_changes_hands_wholly_or_not_at_all()
    {
        const int Page = 4096 + 24;
        string file = Path.Combine(_folder, "records.db"), log = file + "-wal";
        Purse seller = new() { Owner = "a" }, buyer = new() { Owner = "b", Money = 100 },
            offer = new() { Owner = "offer", Money = 1 };
        int before;
        byte[] all, rest;
        using (var store = new Store(_folder))
        {
            store.Keep(seller);
            store.Keep(buyer);
            store.Keep(offer);
            store.Commit();
            before = (int)new FileInfo(log).Length;
            (seller.Money, buyer.Money) = (100, 0);
            store.Keep(seller);
            store.Keep(buyer);
            store.Drop(offer);
            store.Commit();
            (all, rest) = (File.ReadAllBytes(log), File.ReadAllBytes(file));
        }
        Assert.True(all.Length > before);
        for (int length = before; length <= all.Length; length += Page / 40)
        {
            File.WriteAllBytes(file, rest);
            File.WriteAllBytes(log, all[..length]);
            using var store = new Store(_folder);
            Dictionary<string, int> money = store.Read<Purse>("purse/").ToDictionary(purse => purse.Owner, purse => purse.Money);
            Assert.Equal(length == all.Length ? (100, 0, false) : (0, 100, true),
                (money["a"], money["b"], money.ContainsKey("offer")));
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(40)]
    public void Nobody_plays_on_what_is_left_of_a_damaged_file(int page)
    {
        const int Page = 4096;
        string file = Path.Combine(_folder, "records.db");
        using (var store = new Store(_folder))
        {
            for (int i = 0; i < 1000; i++)
                store.Keep(new Purse { Owner = $"{i}{new string('x', 500)}" });
            store.Commit();
        }
        byte[] damaged = File.ReadAllBytes(file);
        damaged.AsSpan(page * Page, Page).Clear();
        File.WriteAllBytes(file, damaged);
        Assert.Contains(file, Assert.Throws<IOException>(() => new Store(_folder)).Message);
        // Somebody may want the rest.
        Assert.Equal(damaged, File.ReadAllBytes(file));
    }

    [Fact]
    public void Nobody_else_reads_or_writes()
    {
        using var store = new Store(_folder);
        Assert.Throws<IOException>(() => new Store(_folder));
        if (OperatingSystem.IsWindows())
            return;
        foreach (string file in Directory.GetFiles(_folder))
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
    }

    [Fact]
    public void Lines_of_an_earlier_server_are_taken_over_once()
    {
        string file = Path.Combine(_folder, "records.jsonl");
        File.WriteAllText(file, """
            {"purse/a":{"Owner":"a","Money":5},"purse/b":{"Owner":"b","Money":1},"last":4000}
            rubbish
            {"purse/a":{"Owner":"a","Money":7},"purse/b":null,"purse/c":{"Owner":"c","Money":"much"},"last":4001}
            {"purse/a":{"Owner":"a","Mon
            """);
        for (int start = 0; start < 2; start++)
        {
            using var store = new Store(_folder);
            Purse purse = store.Read<Purse>("purse/").Single();
            Assert.Equal(7 + start, purse.Money++);
            Assert.True(store.NextId() > 4001);
            store.Write(purse);
        }
        Assert.False(File.Exists(file));
        // A record that nobody understands stays where it is.
        Assert.Contains("much", File.ReadAllText(Path.Combine(_folder, "records.db")));
    }

    [Theory]
    [InlineData("--data=elsewhere")]
    [InlineData("--data")]
    public async Task No_server_keeps_its_accounts_where_nobody_meant(string misspelt)
    {
        string program = Path.Combine(AppContext.BaseDirectory, "Vantor.Server.dll");
        using Process server = Process.Start(new ProcessStartInfo("dotnet", [program, "--port", "0", misspelt])
        {
            RedirectStandardError = true, Environment = { ["XDG_DATA_HOME"] = _folder },
        })!;
        try
        {
            Assert.Contains(misspelt, await server.StandardError.ReadLineAsync().WaitAsync(Visitor.Patience));
        }
        finally
        {
            server.Kill();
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
