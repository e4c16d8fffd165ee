using System.Diagnostics;

namespace OrrinKRAE.Server.Tests;

/// <summary>What creatures do when they were drawn away from their place.</summary>
public sealed class CreatureTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("krae-creatures").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Whoever_was_lured_round_a_corner_finds_home()
    {
        using var store = new Store(_folder);
        using var world = new World(
            Rules.Read(ServerFixture.Content), new Accounts(store, _folder), store, ServerFixture.Content);
        Creature[] sootlings = [.. world.SceneOf(104).Units.Values.OfType<Creature>()];
        // The cellar's entrance lies behind the walls on both sides of the way in.
        foreach (Creature lured in sootlings)
            (lured.X, lured.Z) = (lured.Home.X < 24 ? 22 : 26, 7);
        bool Astray(Creature creature) => creature.DistanceTo(creature.Home.X, creature.Home.Z) > creature.Home.Radius + 1;
        Assert.All(sootlings, lured => Assert.True(Astray(lured)));
        for (var waited = Stopwatch.StartNew(); sootlings.Any(Astray); Thread.Sleep(20))
        {
            Assert.True(waited.Elapsed < Visitor.Patience, "they stand behind the corner for ever");
            foreach (Creature lured in sootlings)
                lured.Think();
        }
    }
}
