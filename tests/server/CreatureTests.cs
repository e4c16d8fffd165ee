/*
 * Tries out whom creatures fight, how they walk and when they go home. CreatureTests shares one
 * Harbour among its tests, so a creature that one test moves can stay moved for the next; its
 * tests call Think themselves or start the World and wait in real time. CreatureTimeTests moves
 * the clock by hand: Now is raised first, and then Think or World.Turn works out what has happened
 * since. Anger sets a creature on somebody, Think chooses and walks, and a bite begun there lands
 * in a later Turn.
 */
using System.Diagnostics;
using static OrrinKRAE.Server.Tests.Situations;

namespace OrrinKRAE.Server.Tests;

/// <summary>Creatures by themselves: where they live, and whom they fight.</summary>
public sealed class CreatureTests(Harbour harbour) : AtHarbour(harbour)
{
    /// <summary>Somebody stands so far from its home, and it so far on the other side.</summary>
    [Theory]
    [InlineData(true, 4, 0, 1, false, true)]
    [InlineData(false, 4, 0, 1, false, false)]
    [InlineData(true, 9, 0, 1, false, false)]
    [InlineData(true, 4, 0, 40, false, false)]
    [InlineData(true, 4, 0, 1, true, false)]
    [InlineData(false, 4, 0, 1, false, true, true)]
    [InlineData(false, 4, 0, 1, true, false, true)]
    [InlineData(false, 4, 30, 1, false, false, true)]
    public void A_creature_fights_who_troubles_it_and_a_fierce_one_who_comes_near_but_not_for_ever(bool fierce, float far,
        float lured, int level, bool dead, bool fights, bool troubled = false)
    {
        SceneRule place = Rules.Scene(Wood);
        // The first spawn whose kind is as fierce as the row wants; far and lured are then
        // measured from its home.
        SpawnRule home = place.Spawns.First(spawn => Rules.Creatures.Find(kind => kind.Id == spawn.Creature)!.Fierce == fierce);
        Player player = Bring();
        (In(Wood) + Levelled(level))(player);
        (player.X, player.Z, player.Dead) = (home.X + far, home.Z, dead);
        // Player and creature stand on opposite sides of the home, so they are far + lured apart:
        // 34 in the last row. With 1 Hp, any healing shows.
        var creature = new Creature
        {
            Id = World.NextUnit(), Scene = player.Scene, Rule = Rules.Creatures.Find(kind => kind.Id == home.Creature)!,
            Home = home, X = home.X - lured, Z = home.Z, Hp = 1,
        };
        if (troubled)
            creature.Anger(player, 1);
        creature.Think();
        // One that was troubled but doesn't fight has given up and must have healed above 1 Hp.
        // One that was never troubled must neither heal nor, unless it is fierce, attack.
        Assert.Equal((fights, troubled && !fights), (creature.Target == player, creature.Hp > 1));
    }

    [Fact]
    public void Creatures_stand_on_the_ground()
    {
        // A new harbour, because other tests here put creatures of the shared one in odd places.
        using var untouched = new Harbour();
        foreach (SceneRule scene in Rules.Scenes)
        {
            NavGrid ground = Rules.ReadGround(ServerFixture.Content, scene);
            Assert.All(untouched.World.SceneOf(scene.Entry).Units.Values.OfType<Creature>(),
                one => Assert.Equal(ground.WalkHeight(one.X, one.Z, one.Y) ?? one.Y, one.Y));
        }
    }

    [Fact]
    public void Whoever_was_lured_round_a_corner_finds_home()
    {
        const int Snail = 3006;
        // The cellar's entrance lies behind the walls on both sides of the way in, this spot of the wood behind rocks.
        Creature[] astray = [.. CreaturesOf(Cellar), .. CreaturesOf(Wood).Where(creature => creature.Template == Snail)];
        foreach (Creature lured in astray)
        {
            (lured.X, lured.Z) = lured.Template == Snail ? (70.5f, 44.5f) : (lured.Home.X < 24 ? 22 : 26, 7);
            // The height is read only after x and z are set, since it depends on them.
            lured.Y = lured.Scene.HeightAt(lured.X, lured.Z);
        }
        bool Astray(Creature creature) => creature.DistanceTo(creature.Home.X, creature.Home.Z) > creature.Home.Radius + 1;
        // Makes sure that each creature really starts away from home; otherwise the loop below
        // would end at once and prove nothing.
        Assert.All(astray, lured => Assert.True(Astray(lured)));
        for (var waited = Stopwatch.StartNew(); astray.Any(Astray); Thread.Sleep(20))
        {
            Assert.True(waited.Elapsed < Visitor.Patience, "they stand behind the corner for ever");
            foreach (Creature lured in astray)
                lured.Think();
        }
    }

    [Fact]
    public void Whoever_fights_beside_people_gets_a_fight()
    {
        Scene meadow = World.SceneOf(Meadow);
        Creature creature = CreaturesOf(Meadow).First();
        // The nearest person with Gives at 0. Fighter and creature are then placed 1 and 2 beside
        // him, so the fight happens right next to him.
        StandRule person = meadow.Rule.Stands.Where(stand => stand.Gives == 0)
            .MinBy(stand => creature.DistanceTo(stand.X, stand.Z))!;
        Player fighter = World.Bring(meadow, person.X + 1, person.Z);
        (creature.X, creature.Z, creature.Y) = (person.X + 2, person.Z, fighter.Y);
        // Repeated until a blow takes some Hp, as a single one need not.
        while (creature.Hp == creature.Rule.Hp)
            Fights.Hit(fighter, creature, World.Rules.Skill(SharedRules.PlainAttack)!, 1, 1);
        // Started only now that both stand in place; from here on the World itself makes the
        // creature think.
        World.Start();
        // He fights on.
        for (var waited = Stopwatch.StartNew(); fighter.LastHurt == 0; fighter.LastBlow = World.Now, Thread.Sleep(20))
            Assert.True(waited.Elapsed < Visitor.Patience, "it only stands there");
        // A creature that gives up gets its Hp back, so staying below the full number shows that
        // it kept to the fight.
        Assert.True(creature.Hp < creature.Rule.Hp, "it was healed");
    }

    private IEnumerable<Creature> CreaturesOf(long scene) => World.SceneOf(scene).Units.Values.OfType<Creature>();
}

[Collection(Alone.Name)]
public sealed class CreatureTimeTests : InTime
{
    [Fact]
    public void Creatures_stroll_about_their_home_run_up_to_bite_and_are_always_where_one_sees_them()
    {
        // 1200 turns of 50 ms make one minute: 30 seconds of strolling, then 30 of fighting once
        // the hog is angered.
        const int Turn = 50, Bites = 600;
        Scene meadow = World.SceneOf(Meadow);
        Creature hog = meadow.Units.Values.OfType<Creature>().First();
        // A game's view of the world, fed only with what the link hears. It reckons in seconds, so
        // Now is divided by 1000.
        var seen = new WorldState(() => Now / 1000.0);
        var link = new Ear(World) { Hears = seen.Apply };
        World.Enter(link, new Character { Id = 1, Name = "Watcher", Scene = 102, X = hog.Home.X, Z = hog.Home.Z });
        Player watcher = link.Player!;
        World.Arrive(watcher);
        var strolled = new HashSet<Creature>();
        for (int i = 0; i < 2 * Bites; i++)
        {
            if (i == Bites)
                hog.Anger(watcher, 1);
            Now += Turn;
            World.Turn();
            foreach (WorldEntity one in seen.Entities.Values.Where(one => one.Kind == WorldEntity.Monster))
            {
                var creature = (Creature)meadow.Units[one.Uid];
                var (x, _, z) = one.PositionAt(Now / 1000.0);
                // The place that the game works out between messages may differ from the true one
                // by 0.1 at most, also while the hog runs.
                Assert.InRange(creature.DistanceTo(x, z), 0, 0.1f);
                // This holds in the fight too, because the watcher stands at the hog's home.
                Assert.InRange(creature.DistanceTo(creature.Home.X, creature.Home.Z), 0, creature.Home.Radius + 1);
                if (one.VelX != 0 && i < Bites)
                    strolled.Add(creature);
            }
        }
        Assert.True(strolled.Count > 3 && watcher.LastHurt > 0, "They only stand there, or never bite.");
    }

    [Fact]
    public void A_creature_runs_as_fast_as_its_kind()
    {
        // After 100 ms, a kind with a speed of 4 should be 0.4 from home, and 0.4 times 10 gives 4
        // again. The player is 5 away, so the run isn't over by then.
        const int While = 100;
        Creature hog = World.SceneOf(Meadow).Units.Values.OfType<Creature>().First();
        (hog.X, hog.Z) = (hog.Home.X, hog.Home.Z);
        hog.Anger(World.Bring(hog.Scene, hog.X + 5, hog.Z), 1);
        // The minute before the first Think must not count as running time, or the hog would be
        // much further from home than 100 ms allow.
        Now += Minute;
        hog.Think();
        Now += While;
        hog.Think();
        Assert.Equal(hog.Rule.Speed, hog.DistanceTo(hog.Home.X, hog.Home.Z) * Second / While, 0.1f);
    }

    [Fact]
    public void Rams_come_to_their_shepherd_when_one_whistles_and_go_home_again()
    {
        const int Ram = 3004, Bell = 2012, Whistle = 502;
        using var arena = new Arena(Warden, 5, favours: false, luck: 1);
        // The same whistle is measured after 15 and after 60 seconds. The ranges leave a gap
        // between 4 and 6, so one result can't satisfy both.
        Assert.InRange(arena.Whistle(Ram, Bell, Whistle, seconds: 15), 0, 4);
        Assert.InRange(arena.Whistle(Ram, Bell, Whistle, seconds: 60), 6, 99);
    }

    [Theory]
    [InlineData(0, false, true)]
    [InlineData(8, false, false)]
    [InlineData(0, true, false)]
    public void A_bite_meets_only_who_is_still_there_and_comes_from_nobody_who_fell(float runs, bool falls, bool hurts)
    {
        Scene meadow = World.SceneOf(Meadow);
        Creature hog = meadow.Units.Values.OfType<Creature>().First();
        Player player = World.Bring(meadow, hog.X + 1, hog.Z);
        hog.Anger(player, 1);
        Now += Minute / 10;
        // This Think begins the bite and the Turn 500 ms later settles it. Running away or falling
        // has to come between the two: a player who runs 8 is then 9 from where the hog stood and
        // stays unhurt.
        hog.Think();
        player.X += runs;
        if (falls)
            hog.Die();
        Now += 500;
        World.Turn();
        Assert.Equal(hurts, player.LastHurt > 0);
    }
}
