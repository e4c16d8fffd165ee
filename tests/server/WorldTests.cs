using System.Diagnostics;
using Google.Protobuf;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>The world by itself: its creatures, and players at whose other end nobody plays.</summary>
public sealed class WorldTests : IDisposable
{
    private const long Meadow = 102, Wood = 103, Cellar = 104;

    private readonly Harbour _harbour = new();
    private readonly World _world;

    public WorldTests() => _world = _harbour.World;

    public void Dispose() => _harbour.Dispose();

    [Fact]
    public void Whoever_was_lured_round_a_corner_finds_home()
    {
        const int Snail = 3006;
        // The cellar's entrance lies behind the walls on both sides of the way in, this spot of the wood behind rocks.
        Creature[] astray = [.. CreaturesOf(Cellar), .. CreaturesOf(Wood).Where(creature => creature.Template == Snail)];
        foreach (Creature lured in astray)
        {
            (lured.X, lured.Z) = lured.Template == Snail ? (70.5f, 44.5f) : (lured.Home.X < 24 ? 22 : 26, 7);
            lured.Y = lured.Scene.HeightAt(lured.X, lured.Z);
        }
        bool Astray(Creature creature) => creature.DistanceTo(creature.Home.X, creature.Home.Z) > creature.Home.Radius + 1;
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
        Scene meadow = _world.SceneOf(Meadow);
        Creature creature = CreaturesOf(Meadow).First();
        StandRule person = meadow.Rule.Stands.Where(stand => stand.Gives == 0)
            .MinBy(stand => creature.DistanceTo(stand.X, stand.Z))!;
        Player fighter = _world.Bring(meadow, person.X + 1, person.Z);
        (creature.X, creature.Z, creature.Y) = (person.X + 2, person.Z, fighter.Y);
        while (creature.Hp == creature.Rule.Hp)
            Fights.Hit(fighter, creature, _world.Rules.Skill(SharedRules.PlainAttack)!, 1, 1);
        _world.Start();
        // He fights on.
        for (var waited = Stopwatch.StartNew(); fighter.LastHurt == 0; fighter.LastBlow = World.Now, Thread.Sleep(20))
            Assert.True(waited.Elapsed < Visitor.Patience, "it only stands there");
        Assert.True(creature.Hp < creature.Rule.Hp, "it was healed");
    }

    [Fact]
    public void Everybody_who_was_there_is_paid_once()
    {
        Scene meadow = _world.SceneOf(Meadow);
        Creature hog = CreaturesOf(Meadow).First();
        Player leader = _world.Bring(meadow, hog.X, hog.Z), fallen = _world.Bring(meadow, hog.X, hog.Z),
            far = _world.Bring(meadow, 95, 95),
            loner = _world.Bring(meadow, hog.X, hog.Z), idler = _world.Bring(meadow, hog.X, hog.Z);
        leader.Party = new Party(1, leader);
        leader.Party.Join(fallen);
        leader.Party.Join(far);
        fallen.Die();
        while (!hog.Dead)
        {
            foreach (Player fighter in (Player[])[leader, loner])
                Fights.Hit(fighter, hog, _world.Rules.Skill(SharedRules.PlainAttack)!, 1, 1);
        }
        // Two sides share, and company adds a quarter for each further member.
        int shared = hog.Rule.Experience * 8 / 10, together = hog.Rule.Experience * 12 / 10;
        Assert.Equal([together, together, 0, shared, 0],
            new[] { leader, fallen, far, loner, idler }.Select(player => (int)player.Character.Experience));
        Assert.Single(new[] { leader, fallen, loner }, player => player.Character.Money.Count > 0);
    }

    [Fact]
    public void Whoever_learns_while_he_lies_there_does_not_get_up()
    {
        Player fallen = _world.Bring(_world.SceneOf(Meadow), 20, 40);
        fallen.Hp = 0;
        fallen.Die();
        fallen.Give([new(SharedRules.Experience, 10_000)]);
        Assert.True(fallen.Level > 1);
        Assert.Equal(0, fallen.Hp);
    }

    [Fact]
    public void What_one_has_eaten_still_works_when_one_comes_again()
    {
        const int Feast = 6001;
        var character = new Character();
        var link = new Deaf(_world);
        _world.Enter(link, character);
        long before = link.Player!.Attribute(Attributes.Attack);
        Fights.AddBuff(link.Player, Feast, 0);
        _world.Part(link);
        _world.Enter(link, character);
        _world.Arrive(link.Player);
        Assert.Equal(before * 110 / 100, link.Player.Attribute(Attributes.Attack));
        character.Buffs[0].Until = World.Now;
        _world.Enter(link, character);
        Assert.Equal(before, link.Player.Attribute(Attributes.Attack));
    }

    private IEnumerable<Creature> CreaturesOf(long scene) => _world.SceneOf(scene).Units.Values.OfType<Creature>();
}
