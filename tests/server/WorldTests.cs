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
