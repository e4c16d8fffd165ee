/*
 * Tests that the store keeps all of a commit or nothing, and that it refuses damaged files instead
 * of starting anew. Most tests follow one pattern: a store is filled and closed, its file is
 * harmed by bytes or through Damage, and then a store, Accounts or a whole server is opened on the
 * same folder. Closing comes first because an open store lets nobody else in.
 */
using System.Diagnostics;
using Microsoft.Data.Sqlite;

namespace OrrinKRAE.Server.Tests;

/// <summary>What a server keeps when it dies without a word.</summary>
public sealed class StoreTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("krae-store").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Money_changes_hands_wholly_or_not_at_all()
    {
        // A frame of SQLite's write-ahead log: one page and its header of 24 bytes.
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
            // The first commit is complete up to here; what follows in the log belongs to the
            // second.
            before = (int)new FileInfo(log).Length;
            (seller.Money, buyer.Money) = (100, 0);
            store.Keep(seller);
            store.Keep(buyer);
            store.Drop(offer);
            // Both files are read while the store is still open, since SQLite clears the log away
            // when the last connection closes.
            store.Commit();
            (all, rest) = (File.ReadAllBytes(log), File.ReadAllBytes(file));
        }
        Assert.True(all.Length > before);
        // A step is 4120 / 40 = 103 bytes, so each frame is cut at 40 places. The log grows by
        // whole frames, therefore the last round meets its full length exactly.
        for (int length = before; length <= all.Length; length += Page / 40)
        {
            // Opening a store changes the files, so each round puts both back.
            File.WriteAllBytes(file, rest);
            File.WriteAllBytes(log, all[..length]);
            using var store = new Store(_folder);
            Dictionary<string, int> money = store.Read<Purse>("purse/").ToDictionary(purse => purse.Owner, purse => purse.Money);
            // Only the whole log may show the sale. Any shorter one must give the state before it,
            // with the offer still there.
            Assert.Equal(length == all.Length ? (100, 0, false) : (0, 100, true),
                (money["a"], money["b"], money.ContainsKey("offer")));
        }
    }

    /// <summary>
    /// Page 0 holds the header of the database. Page 40 lies well inside: 1000 records of over 500
    /// bytes fill more than 120 pages.
    /// </summary>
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

    /// <summary>All names would be free.</summary>
    [Fact]
    public void An_empty_file_is_no_new_server()
    {
        // SQLite itself takes an empty file for an empty database, so the store has to notice this
        // on its own.
        string file = Path.Combine(_folder, "records.db");
        File.Create(file).Dispose();
        Assert.Contains("Put the last copy in its place", Assert.Throws<IOException>(() => new Store(_folder)).Message);
        File.Delete(file);
        // So far came a first start that was broken off.
        File.Create(file + ".new").Dispose();
        new Store(_folder).Dispose();
    }

    [Fact]
    public async Task What_others_records_speak_of_and_is_no_more_is_named()
    {
        using (var store = new Store(_folder))
        {
            // No characters are stored at all, yet only 7 and 9 are to be named: the negative
            // member -8 is no complaint.
            store.Keep(new Guild { Id = 1, Members = { new GuildMember { Id = 7 }, new GuildMember { Id = -8 } } });
            store.Keep(new Offer { Id = 2, Item = 301, Count = 1, Seller = 9 });
            store.Commit();
        }
        using var server = new ServerProcess(_folder);
        // Ends with the first complaint or when patience runs out; the assertion then tells which.
        for (var waited = Stopwatch.StartNew(); server.Complaints.IsEmpty && waited.Elapsed < Visitor.Patience;)
            await Task.Delay(10);
        Assert.EndsWith(": character/7, character/9.", Assert.Single(server.Complaints));
    }

    /// <summary>
    /// In turn the account is gone, bears another name, has a different salt, or is no longer JSON.
    /// </summary>
    [Theory]
    [InlineData("DELETE FROM records WHERE key = 'account/ann'")]
    [InlineData("UPDATE records SET value = replace(value, 'ann', 'bob') WHERE key = 'account/ann'")]
    [InlineData("UPDATE records SET value = replace(value, 'Salt\":\"', 'Salt\":\"?') WHERE key = 'account/ann'")]
    [InlineData("UPDATE records SET value = replace(value, '}', ']') WHERE key = 'account/ann'")]
    public void An_account_that_is_lost_opens_to_nobody(string damage)
    {
        using (var store = new Store(_folder))
        {
            var accounts = new Accounts(store, _folder);
            accounts.LogIn("Ann", "secret");
            accounts.LogIn("Bob", "other");
            // This character still names the account, which is how its loss can be noticed even
            // when the record is gone.
            accounts.Add(new Character { Id = store.NextId(), Account = "ann" });
            store.Commit();
        }
        Damage(damage);
        using var again = new Store(_folder);
        var left = new Accounts(again, _folder);
        // Another password than before: she must be neither let in nor registered anew.
        Assert.Throws<InvalidDataException>(() => left.LogIn("Ann", "other"));
        Assert.NotNull(left.LogIn("Bob", "other").Ticket);
    }

    [Theory]
    [InlineData("Pem", "Pen")]
    [InlineData("}", "]")]
    public void A_damaged_key_is_not_replaced_by_a_new_one(string letters, string wrong)
    {
        // Making Accounts is enough to store the key; Damage below fails if there is no such
        // record.
        using (var store = new Store(_folder))
            _ = new Accounts(store, _folder);
        Damage($"UPDATE records SET value = replace(value, '{letters}', '{wrong}') WHERE key = 'gate'");
        using var again = new Store(_folder);
        Assert.Throws<InvalidDataException>(() => new Accounts(again, _folder));
    }

    [Fact]
    public void No_number_is_given_twice_whichever_letter_of_the_last_one_is_damaged()
    {
        // Each place of the stored number is overwritten in turn. SQL counts from 1: for place 3
        // the first two letters are kept, then the wrong one, then all from the fourth on. Each
        // round goes on with the folder the last one left.
        const int Letters = 9;
        for (int at = 1; at <= Letters; at++)
        {
            foreach (char wrong in "0x ")
            {
                using var before = new Store(_folder);
                before.Keep(new Purse());
                long last = before.NextId();
                before.Commit();
                // Closed by hand, as the using would do so only at the end of the round, after
                // Damage.
                before.Dispose();
                Damage($"UPDATE records SET value = substr(value, 1, {at - 1}) || '{wrong}' || substr(value, {at + 1}) "
                    + "WHERE key = 'last'");
                using var after = new Store(_folder);
                Assert.True(after.NextId() > last, "The last number is given once more.");
            }
        }
    }

    [Fact]
    public void Nobody_else_reads_or_writes()
    {
        using var store = new Store(_folder);
        Assert.Throws<IOException>(() => new Store(_folder));
        if (OperatingSystem.IsWindows())
            return;
        // On other systems each file in the folder, not only the database, is open to its owner
        // alone.
        foreach (string file in Directory.GetFiles(_folder))
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
    }

    [Fact]
    public void Lines_of_an_earlier_server_are_taken_over_once()
    {
        string file = Path.Combine(_folder, "records.jsonl");
        // Later lines win: a has 7, b is removed by null. The line of rubbish and the one broken
        // off are passed over, and c can't be read as a purse because its money is a word.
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
            // The first start finds 7 and stores 8. If the second took the old lines over again,
            // it would find 7 once more.
            Assert.Equal(7 + start, purse.Money++);
            Assert.True(store.NextId() > 4001, "Numbers begin anew.");
            store.Write(purse);
        }
        Assert.False(File.Exists(file), "The old file is still there.");
        // A record that nobody understands stays where it is.
        Assert.Contains("much", File.ReadAllText(Path.Combine(_folder, "records.db")));
    }

    [Fact]
    public async Task Whoever_was_told_that_he_has_a_character_has_one_after_a_crash()
    {
        const int Many = 12;
        // All come at once, and the server ends with this block; the second one has only the
        // folder to go by.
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

    /// <summary>
    /// Changes the database behind the back of the store, which must be closed. Exactly one record
    /// has to match, so a wrong key fails here and not later.
    /// </summary>
    private void Damage(string statement)
    {
        using SqliteConnection file = Ledger.Connect(_folder);
        using SqliteCommand command = file.CreateCommand();
        command.CommandText = statement;
        Assert.Equal(1, command.ExecuteNonQuery());
    }

    /// <summary>
    /// A small record for these tests. Owner can't be set after creation, so the key stays the same
    /// while Money changes; Read&lt;Purse&gt;("purse/") finds them by the beginning of the key.
    /// </summary>
    private sealed class Purse : IRecord
    {
        public string Owner { get; init; } = "";
        public int Money { get; set; }

        string IRecord.Key => "purse/" + Owner;
    }
}
