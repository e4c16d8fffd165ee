/*
 * Runs a crowd of guests against a server process that is stopped and started anew over the same
 * data folder, and audits the folder after each stop. The ledger is opened and the guests
 * registered before the first server starts. The crowd lives in one task through all the server's
 * lives and is only told the new address. One more guest, who came and left beforehand, serves as
 * a control: his money, bag and letter are read at the very end.
 */
using System.Globalization;
using Xunit.Abstractions;

namespace OrrinKRAE.Server.Tests;

/// <summary>
/// Many at once do all that they can think of, and the server dies in between: money and goods add up, and what was
/// confirmed stays. By hand it can be a long day: KRAE_CROWD="GUESTS SECONDS DEATHS" dotnet test ...
/// </summary>
public sealed class CrowdTests(ITestOutputHelper output) : IDisposable
{
    private const int Looks = 10;
    private const string Sleeper = "Sleeper";

    private readonly string _folder = Directory.CreateTempSubdirectory("krae-crowd").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task Whatever_a_crowd_does_all_adds_up()
    {
        // Unset, this gives 12 guests, 6 seconds and 1 death, which makes two lives of 3 seconds
        // each.
        int[] day = [.. (Environment.GetEnvironmentVariable("KRAE_CROWD") ?? "12 6 1").Split(' ')
            .Select(word => int.Parse(word, CultureInfo.InvariantCulture))];
        var (guests, seconds, deaths) = (day[0], day[1], day[2]);
        string data = Path.Combine(_folder, "state");
        ClosedContent.Make(_folder);
        Ledger.Open(data);
        ServerFixture.Register(data, [.. Enumerable.Range(1, guests).Select(i => $"Guest {i}")]);
        ServerProcess server = new(data, _folder);
        try
        {
            // One has gone to bed: nobody else may touch what is his.
            long asleepId;
            using (Visitor sleeper = await Visitor.ComeAsync(server.Address, Sleeper))
                asleepId = sleeper.World.SelfId;
            var crowd = new Crowd(server.Address, guests, asleepId);
            Task living = crowd.LiveAsync();
            for (int life = 0; life <= deaths; life++)
            {
                if (life > 0)
                    crowd.MoveTo((server = new ServerProcess(data, _folder)).Address);
                // If the crowd's task ends early, nobody would ever arrive; the second condition
                // ends the wait, and the await after the loop brings its exception to light.
                while (crowd.Here < guests && !living.IsCompleted)
                    await Task.Delay(50);
                var memory = new List<long>();
                for (int look = 0; look < Looks && !living.IsCompleted; look++)
                {
                    memory.Add(server.Memory >> 20);
                    // The cast keeps the fraction: 6 / 2 / 10 is 0.3 seconds, but 0 in whole
                    // numbers.
                    await Task.Delay(TimeSpan.FromSeconds((double)seconds / (deaths + 1) / Looks));
                }
                // Set before the server goes, and true only in the last life.
                crowd.Over = life == deaths;
                server.Dispose();
                Assert.Empty(server.Complaints);
                var (changes, characters) = Ledger.Check(data, ClosedContent.Each);
                output.WriteLine($"{changes} changes add up for {characters} characters; MB: {string.Join(' ', memory)}");
            }
            await living;
            output.WriteLine(string.Join(", ", crowd.Done.OrderBy(deed => deed.Key).Select(deed => $"{deed.Value} {deed.Key}")));
            output.WriteLine(string.Join(", ", crowd.Ends.Select(end => $"{end.Value} {end.Key}")));
        }
        finally
        {
            server.Dispose();
        }
        using var store = new Store(data);
        Character asleep = store.Read<Character>(Character.Kind).Single(character => character.Name == Sleeper);
        Assert.Equal((100, 0), (asleep.Money[SharedRules.Zeze], asleep.Bag.Count));
        Assert.False(Assert.Single(asleep.Letters).Read);
    }
}
