/*
 * Tests who appears in a player's picture, who leaves it and what is told about those in it.
 * Harbour tests place units by hand and call LookRound, which brings the picture up to date; the
 * tests with visitors walk on a running server and wait for its news. SightTimeTests turns the
 * clock itself, to compare a creature's foretold way with its real one.
 */
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;

namespace OrrinKRAE.Server.Tests;

/// <summary>Whom one sees.</summary>
public sealed class SightTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    /// <summary>
    /// Coming into sight and going out of it have different limits. At 40 one appears, at 48 one no
    /// longer appears but stays if already seen, and at 55 one is gone.
    /// </summary>
    [Theory]
    [InlineData(40, true, true)]
    [InlineData(48, false, true)]
    [InlineData(55, false, false)]
    public void Who_is_near_is_seen_and_who_goes_is_gone(float far, bool comes, bool stays)
    {
        Player player = Bring(), other = Bring();
        bool Sees(float distance)
        {
            other.X = player.X + distance;
            player.Scene.LookRound();
            return Picture(player).Entities.ContainsKey(other.Id);
        }
        // The four looks run from left to right and build on each other: 90 clears the sight, far
        // tries to enter it, 5 enters for certain, and far tries to stay.
        Assert.Equal((false, comes, true, stays), (Sees(90), Sees(far), Sees(5), Sees(far)));
    }

    [Fact]
    public void Of_who_is_out_of_sight_one_is_told_nothing()
    {
        Player player = Bring(), other = Bring();
        int ToldAt(float distance)
        {
            other.X = player.X + distance;
            // Looking round may itself send news, so it comes before the list is cleared, and only
            // what TellFigures sends is counted.
            player.Scene.LookRound();
            ((Ear)player.Link).Told.Clear();
            player.Scene.TellFigures(other, Attributes.Hp);
            return ((Ear)player.Link).Told.Count;
        }
        Assert.Equal((1, 0), (ToldAt(5), ToldAt(90)));
    }

    [Fact]
    public void Of_others_one_sees_their_life_and_level()
    {
        Player player = Bring();
        (Levelled(3) + Hurt(50))(player);
        AssertSeen(player, Bring(player));
    }

    [Fact]
    public void People_are_seen_as_people_and_creatures_as_creatures()
    {
        Player player = Bring();
        In(Meadow)(player);
        ICollection<Unit> units = player.Scene.Units.Values;
        Unit[] others = [units.OfType<Person>().First(), units.OfType<Creature>().First()];
        // Runs while Assert.Equal reads it, one unit after the other. The player is set on each
        // unit's place first, because only what is near gets into his picture.
        Assert.Equal([WorldEntity.Npc, WorldEntity.Monster], others.Select(other =>
        {
            (player.X, player.Z) = (other.X, other.Z);
            player.Scene.LookRound();
            return Picture(player).Entities[other.Id].Kind;
        }));
    }

    [Fact]
    public void Whoever_has_gone_keeps_nobody_in_memory()
    {
        Scene meadow = World.SceneOf(Meadow);
        Player gone = World.Bring(meadow, 20, 40), other = World.Bring(meadow, 21, 40);
        meadow.LookRound();
        // Without this check the empty list at the end would prove nothing.
        Assert.Contains(other.Id, gone.Sees.Select(one => one.Id));
        World.Part(gone.Link);
        Assert.Empty(gone.Sees.Select(one => one.Id));
    }

    [Fact]
    public async Task Players_see_each_other_come_walk_and_go()
    {
        using Visitor cleo = await Visitor.ComeAsync(server.Address, "Cleo");
        using Visitor dan = await Visitor.ComeAsync(server.Address, "Dan");
        // Kept in a variable, because it is still needed after Dan has been disposed of.
        long danId = dan.World.SelfId;
        await cleo.UntilAsync(world => world.Entities.ContainsKey(danId), "Dan can't be seen");

        WorldEntity self = dan.World.Self!;
        dan.Client.Walk(self.X + 0.5f, self.Y, self.Z, 90, stop: false);
        await cleo.UntilAsync(world => world.Entities[danId].VelX > 1, "Dan does not walk");
        // The using disposes of him again at the end, so a Visitor must bear being disposed of
        // twice.
        dan.Dispose();
        await cleo.UntilAsync(world => !world.Entities.ContainsKey(danId), "Dan stays behind");
    }

    [Fact]
    public async Task A_player_is_told_only_of_what_is_near()
    {
        const long Far = 2005, WayOut = 4004;
        using Visitor fay = await Visitor.ComeAsync(server.Address, "Fay");
        WorldEntity self = fay.World.Self!;
        bool Sees(WorldState world) => world.Entities.Values.Any(entity => entity.TemplateId == Far);
        Assert.False(Sees(fay.World), "she sees what is far away");
        // Maps show ways out, however far they are.
        Assert.Contains(fay.World.Entities.Values, entity => entity.TemplateId == WayOut);

        // Each step is as far as legs carry in half a second: up the pier, and back.
        float z = self.Z;
        // Five steps of 4.2 lead 21 away. The pause comes before each step, so that the time for
        // it has passed when it is asked for, and z is shared by both calls, so the way back
        // begins where the first one ended.
        async Task WalkAsync(float step)
        {
            for (int i = 0; i < 5; i++)
            {
                await Task.Delay(500);
                fay.Client.Walk(self.X, self.Y, z += step, step > 0 ? 0 : 180, stop: true);
            }
        }
        await WalkAsync(4.2f);
        await fay.UntilAsync(Sees, "nothing came into sight");
        await WalkAsync(-4.2f);
        await fay.UntilAsync(world => !Sees(world), "it is still in sight");
    }
}

[Collection(Alone.Name)]
public sealed class SightTimeTests : InTime
{
    [Fact]
    public void Who_comes_later_sees_creatures_on_their_way()
    {
        Scene meadow = World.SceneOf(Meadow);
        Creature? walker = null;
        // At most 1000 ticks of a tenth of a second, which is 100 seconds on the test's clock and
        // no real waiting. A move of more than two seconds leaves room for the one second played
        // below.
        for (int i = 0; i < 1000 && walker is null; i++)
        {
            Now += Second / 10;
            meadow.Tick();
            walker = meadow.Units.Values.OfType<Creature>()
                .FirstOrDefault(creature => creature.Describe().MovementInfo.MoveDuration > 2 * Second);
        }
        Assert.NotNull(walker);
        var late = new Ear(World);
        // Enters at the walker's own place, so that it is within sight at once.
        World.Enter(late, new Character { Id = 1, Name = "Late", Scene = 102, X = walker.X, Y = walker.Y, Z = walker.Z });
        World.Arrive(late.Player!);
        WorldEntity seen = late.Picture().Entities[walker.Id];
        Now += Second;
        walker.Think();
        // Makes sure the creature has moved at all, or a picture that stands still would pass too.
        Assert.NotEqual((seen.X, seen.Z), (walker.X, walker.Z));
        // From what the latecomer was told on arrival alone, the place one second later must come
        // out within 0.1 of the real one.
        var (x, _, z) = seen.PositionAt(1);
        Assert.InRange(walker.DistanceTo(x, z), 0, 0.1f);
    }
}
