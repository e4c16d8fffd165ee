/*
 * Tries the picking of a plant from three sides. Two players in one harbour ask for the same plant
 * one after the other, a network client with a full bag asks a running server, and a meadow whose
 * clock the test moves shows the plant vanish and return. In the last, each step of time needs a
 * turn of the world before the plant is looked at.
 */
using System.Text.Json.Nodes;
using static OrrinKRAE.Server.Tests.Situations;
using static OrrinKRAE.Server.Tests.Wishes;

namespace OrrinKRAE.Server.Tests;

/// <summary>What grows, and who picks it.</summary>
public sealed class PlantTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    [Fact]
    public void A_plant_is_for_who_picks_it_first()
    {
        const int Plant = 5001;
        Player first = Bring(), second = Bring();
        // Both ask in turn for the same plant. The second comes while the first is still busy, so
        // his BusyUntil has to stay 0.
        foreach (Player player in (Player[])[first, second])
        {
            (In(Meadow) + Beside(Plant))(player);
            Ask(player, Interact(Plant, 120));
        }
        Assert.Equal((true, 0), (first.BusyUntil > 0, second.BusyUntil));
        Assert.True(Picture(first).Entities.Values.First(thing => thing.TemplateId == Plant).IsGathering,
            "Nobody sees that it is picked.");
        AssertComes(() => first.Bag.CountOf(Clover) == 1, "He never has it.");
    }

    [Fact]
    public async Task Nothing_is_picked_into_a_full_bag()
    {
        const int Clover = 5001, Pick = 120, Letter = 213;
        await server.PrepareAsync("Greedy", character =>
        {
            (character["Scene"], character["X"], character["Z"]) = (102, 36, 72);
            // One stack for each of the Bag.Size places, so that nothing is left for the plant's
            // yield.
            character["Bag"] = new JsonArray([.. Enumerable.Range(1, Bag.Size)
                .Select(i => new JsonObject { ["Guid"] = i, ["Item"] = Letter, ["Count"] = 1 })]);
        });
        using Visitor greedy = await Visitor.ComeAsync(server.Address, "Greedy");
        Assert.Equal<Why>(Refusal.BagFull,
            (await greedy.Client.InteractAsync(greedy.Nearest(WorldEntity.Npc, Clover).Uid, Pick, 0, 0, 0, 0)).Code);
    }
}

[Collection(Alone.Name)]
public sealed class PlantTimeTests : InTime
{
    [Fact]
    public void What_was_picked_grows_again()
    {
        const int Plant = 5001;
        Scene meadow = World.SceneOf(Meadow);
        Player player = World.Bring(meadow, 32, 24);
        Person plant = meadow.Units.Values.OfType<Person>().First(thing => thing.Template == Plant);
        Assert.Equal<Why>(0, Things.Pick(player, plant));
        bool StandsAfter(int time)
        {
            Now += time;
            World.Turn();
            return plant.Present;
        }
        // Gone after one second, back after fifteen more.
        Assert.Equal((false, true), (StandsAfter(Second), StandsAfter(Minute / 4)));
        // Whoever leaves before he has it leaves it to others.
        Player hasty = World.Bring(meadow, 32, 24);
        // The pick of hasty begins (0) and keeps player out (NotYet). He parts before a turn can
        // finish it, which frees the plant.
        Assert.Equal<(Why, Why)>((0, Refusal.NotYet), (Things.Pick(hasty, plant), Things.Pick(player, plant)));
        World.Part(hasty.Link);
        StandsAfter(Second);
        Assert.Equal<Why>(0, Things.Pick(player, plant));
    }
}
