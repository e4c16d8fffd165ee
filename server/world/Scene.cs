using System.Numerics;
using Google.Protobuf;
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>One place with everything in it. Each player sees what is near him, and is told of nothing else.</summary>
public sealed class Scene
{
    private const int LookEvery = 250, MostCells = 400;

    /// <summary>What came into sight stays a little longer, so that nobody flickers at the edge.</summary>
    private const float Sight = 45, SightEnd = 50;

    /// <summary>As near as one talks, and a little more.</summary>
    private const float Company = 5;

    private readonly NavGrid _ground;
    private readonly List<Creature> _due = [];
    private long _nextLook;

    public Scene(World world, SceneRule rule, NavGrid ground)
    {
        (World, Rule, _ground) = (world, rule, ground);
        foreach (StandRule stand in rule.Stands)
            Add(Stand(stand));
        foreach (PortalRule portal in rule.Portals)
            Add(Stand(new StandRule(portal.Npc, portal.X, portal.Z, 180, 0), portal));
        foreach (SpawnRule spawn in rule.Spawns)
        {
            CreatureRule kind = world.Rules.Creatures.First(creature => creature.Id == spawn.Creature);
            for (int i = 0; i < spawn.Count; i++)
                Raise(kind, spawn);
        }
    }

    public World World { get; }
    public SceneRule Rule { get; }
    public Dictionary<long, Unit> Units { get; } = [];
    public List<Player> Players { get; } = [];

    /// <summary>Whoever hears what is said aloud, also the neighbours: for them alone no place needs to live on.</summary>
    public IEnumerable<Player> Hearers => Players.Union(Units.Values.OfType<Player>());

    /// <summary>The number of this copy of the place.</summary>
    public long Instance => Rule.Entry * 1000 + 1;

    private Person Stand(StandRule rule, PortalRule? portal = null) => new()
    {
        Id = World.NextUnit(), Scene = this, Rule = rule, Portal = portal, X = rule.X, Y = HeightAt(rule.X, rule.Z), Z = rule.Z,
        Face = rule.Yaw,
    };

    public void Add(Unit unit) => Units[unit.Id] = unit;

    private void Raise(CreatureRule kind, SpawnRule home)
    {
        var creature = new Creature { Id = World.NextUnit(), Scene = this, Rule = kind, Home = home };
        creature.Return();
        Add(creature);
    }

    public void Tick()
    {
        foreach (Unit unit in Units.Values)
        {
            if (unit is not Creature creature)
                continue;
            if (!creature.Dead)
                creature.Think();
            else if (creature.GoneAt != 0 && World.Now >= creature.GoneAt)
                creature.Vanish();
            else if (World.Now >= creature.BackAt)
                _due.Add(creature);
        }
        foreach (Creature fallen in _due)
        {
            // By its old number whoever killed it still means it.
            fallen.Vanish();
            Units.Remove(fallen.Id);
            Raise(fallen.Rule, fallen.Home);
        }
        _due.Clear();
        if (World.Now < _nextLook)
            return;
        _nextLook = World.Now + LookEvery;
        LookRound();
    }

    /// <summary>Everybody here looks who is about.</summary>
    public void LookRound()
    {
        foreach (Player player in Players)
            Look(player);
    }

    /// <summary>Tells a player who has come into his sight and who has left it.</summary>
    public void Look(Player player)
    {
        var change = new AoIViewChangeData();
        player.Sees.RemoveWhere(unit =>
        {
            if (CanSee(player, unit, SightEnd))
                return false;
            change.LeaveAoi.Add((ulong)unit.Id);
            return true;
        });
        foreach (Unit unit in Units.Values)
        {
            if (unit != player && CanSee(player, unit, Sight) && player.Sees.Add(unit))
                change.Bases.Add(unit.Describe());
        }
        if (change.Bases.Count + change.LeaveAoi.Count > 0)
            player.Link.Send(MessageId.ViewChange, change);
    }

    /// <summary>Ways out are known in the whole place: maps show them.</summary>
    private bool CanSee(Player player, Unit unit, float sight) =>
        unit.IsIn(this) && (unit is Person { Portal: not null } || unit.DistanceTo(player) <= sight);

    /// <summary>Somebody stands beside him, or something to read.</summary>
    public bool IsAtStand(Player player, float within = Company) =>
        Rule.Stands.Exists(stand => stand.Gives == 0 && player.DistanceTo(stand.X, stand.Z) < within);

    public float HeightAt(float x, float z, float hint = 0) => _ground.WalkHeight(x, z, hint) ?? hint;

    public bool CanWalk(Unit unit, float x, float z) => _ground.CanWalk(unit.X, unit.Y, unit.Z, x, z, out _);

    /// <summary>
    /// How far it is on foot, and how high one then stands; none when there is no such way. Whoever was not heard for a
    /// moment may have gone round a corner, but never through a wall.
    /// </summary>
    public (float Far, float Height)? WayTo(Unit unit, float x, float z)
    {
        if (_ground.CanWalk(unit.X, unit.Y, unit.Z, x, z, out float height))
            return (unit.DistanceTo(x, z), height);
        var at = new Vector3(unit.X, unit.Y, unit.Z);
        float far = 0;
        foreach (Vector3 corner in PathFinder.Find(_ground, at, new Vector3(x, unit.Y, z), MostCells, slips: true) ?? [])
        {
            far += Vector2.Distance(new Vector2(at.X, at.Z), new Vector2(corner.X, corner.Z));
            // The way itself is sure; a straight line only tells on which level it ends.
            if (!_ground.CanWalk(at.X, at.Y, at.Z, corner.X, corner.Z, out height))
                height = HeightAt(corner.X, corner.Z, at.Y);
            at = corner with { Y = height };
        }
        return at.X == x && at.Z == z ? (far, height) : null;
    }

    /// <summary>The first corner on the way to a point.</summary>
    public (float X, float Z) CornerToward(Unit unit, float x, float z)
    {
        Vector3 from = new(unit.X, unit.Y, unit.Z), to = new(x, unit.Y, z);
        return PathFinder.Find(_ground, from, to, slips: true) is [var corner, ..] ? (corner.X, corner.Z) : (x, z);
    }

    public bool IsGround(float x, float z, float hint) => _ground.WalkHeight(x, z, hint) is not null;

    public (float X, float Z) SpotNear(float x, float z, float radius)
    {
        for (int i = 0; i < 20; i++)
        {
            var (sin, cos) = MathF.SinCos(World.Luck.NextSingle() * MathF.Tau);
            float far = MathF.Sqrt(World.Luck.NextSingle()) * radius, atX = x + sin * far, atZ = z + cos * far;
            if (IsGround(atX, atZ, HeightAt(x, z)) && _ground.CanWalk(x, HeightAt(x, z), z, atX, atZ, out _))
                return (atX, atZ);
        }
        // Nobody is put into a wall: the nearest ground around it will do.
        for (float far = 0; far < 6; far += 0.5f)
        {
            for (int i = 0; i < 16; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 16);
                if (IsGround(x + sin * far, z + cos * far, 0))
                    return (x + sin * far, z + cos * far);
            }
        }
        return (x, z);
    }

    /// <summary>Tells something about a unit to all who see it, and to itself when it is a player.</summary>
    public void Tell(Unit about, uint id, IMessage message, bool himself = true)
    {
        byte[]? frame = null;
        foreach (Player player in Players)
        {
            if (player.Ready && (player == about ? himself : player.Sees.Contains(about)))
                player.Link.Send(GateFrame.EntityMessageIn, frame ??= GameMessages.Pack(id, message.ToByteArray()));
        }
    }

    public void TellFigures(Unit unit, params ReadOnlySpan<int> ids)
    {
        var change = new AOIAttrChange { EntityUuid = (ulong)unit.Id };
        foreach (int id in ids)
            change.Property.Add(unit.Figure(id));
        Tell(unit, MessageId.AttributeChange, change);
    }

    public void TellWalk(Unit unit, float speed, int milliseconds, bool himself = true) =>
        Tell(unit, MessageId.Movement,
            new MovementChangeNtf { Uid = unit.Id, MovementInfo = unit.Moving(speed, milliseconds) }, himself);
}
