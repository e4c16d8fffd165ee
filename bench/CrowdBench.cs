/*
 * Measures how fast the server answers while a hundred clients walk about in it. Run makes the
 * accounts, starts the server and lets one LiveAsync per player run at the same time; they share
 * only the bag of reply times. From the sorted times it prints the median and the 99th percentile.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using OrrinKRAE.Server;

namespace OrrinKRAE.Bench;

/// <summary>The local server with a crowd: everybody walks about in one scene, and now and then asks for something.</summary>
public static class CrowdBench
{
    /// <summary>
    /// A step each 250 ms and a question each 4 steps make one question a second, so about 20 for
    /// each player and 2,000 in all.
    /// </summary>
    private const int Players = 100, Seconds = 20, StepMs = 250, StepsToAsk = 4, NoSuchThing = 1;
    private const float Step = 1.1f;
    private const string Password = "secret";

    public static void Run(string content)
    {
        string data = Directory.CreateTempSubdirectory("krae-crowd").FullName;
        try
        {
            // Whom the server knows may come at any time, but of newcomers it takes only some a minute.
            using (var store = new Store(data))
            {
                // This store is closed at the end of the block, before the server opens the same
                // folder.
                var accounts = new Accounts(store, data);
                Parallel.For(0, Players, i => accounts.LogIn($"walker {i}", Password));
            }
            using var server = new GameServer(content, data, "127.0.0.1", 0, 0, 0);
            var replies = new ConcurrentBag<double>();
            // Blocks until all players are done; if one of them failed, its exception comes out
            // here and nothing is printed.
            int[] known = Task.WhenAll(Enumerable.Range(0, Players)
                .Select(i => Task.Run(() => LiveAsync(server.Address, i, replies)))).GetAwaiter().GetResult();
            // Sorted so that an index is a percentile: of 2,000 replies, the median is at 1000 and
            // the 99th percentile at 1980.
            double[] sorted = [.. replies.Order()];
            Console.WriteLine(
                $"{$"{sorted.Length} replies to {Players} walking players",-44}{sorted[sorted.Length / 2],8:F2} ms, "
                    + $"{sorted[sorted.Length * 99 / 100]:F2} ms at the 99th percentile; each knows {known.Average():F0} others");
        }
        finally
        {
            // The server was declared inside the try, so it is disposed before its folder is
            // deleted.
            Directory.Delete(data, recursive: true);
        }
    }

    /// <summary>Comes, walks for a while, and tells how many others he knew at the end.</summary>
    private static async Task<int> LiveAsync(string address, int number, ConcurrentBag<double> replies)
    {
        var clock = Stopwatch.StartNew();
        var world = new WorldState(() => clock.Elapsed.TotalSeconds);
        using var client = new GameClient(address, await GameClient.FetchGateKeyAsync(address));
        await client.LoginAsync($"walker {number}", Password);
        await client.EnterGateAsync();
        await client.CreateRoleAsync($"Walker {number}", 1000, 1 + number % 2, 0);
        await client.EnterWorldAsync(client.Roles[0].Id);
        // Takes in what came while entering, because the loop needs world.Self.
        Apply();

        var random = new Random(number);
        float face = random.Next(360);
        Task asking = Task.CompletedTask;
        // The time for logging in doesn't count. The world reads the same clock, so its time
        // starts again, too.
        clock.Restart();
        // The first step differs by player, so that only a quarter of them ask in the same beat.
        for (int step = number % StepsToAsk; clock.Elapsed.TotalSeconds < Seconds; step++)
        {
            await Task.Delay(StepMs);
            // Noted before the news is applied, to see whether the server has moved the player in
            // the meantime.
            int placed = world.SelfPlacedVersion;
            Apply();
            // Whoever ran into a wall was put back, and turns.
            if (world.SelfPlacedVersion != placed || random.Next(10) == 0)
                face = random.Next(360);
            // A face of 0 leads along Z and one of 90 along X.
            var (sin, cos) = MathF.SinCos(face * MathF.PI / 180);
            WorldEntity self = world.Self!;
            (self.X, self.Z) = (self.X + sin * Step, self.Z + cos * Step);
            client.Walk(self.X, self.Y, self.Z, face, stop: false);
            // A player has one question open at most; a slow reply makes him skip a beat.
            if (step % StepsToAsk == 0 && asking.IsCompleted)
                asking = AskAsync();
        }
        // The last reply is counted, too, and the client isn't disposed while it waits for one.
        await asking;
        // The player himself is among the entities.
        return world.Entities.Count - 1;

        void Apply()
        {
            while (client.Inbox.TryDequeue(out ClientEvent? news))
                world.Apply(news);
        }

        async Task AskAsync()
        {
            long start = Stopwatch.GetTimestamp();
            await client.UseItemAsync(NoSuchThing, 1);
            replies.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
    }
}
