using System.Numerics;

namespace OrrinKRAE.Content;

/// <summary>A thing that stands in a place: its kind decides how it looks and what it blocks.</summary>
/// <param name="Yaw">Where its front looks, in degrees: 0 toward +z, 180 toward the player's eye.</param>
public sealed record Prop(string Kind, float X, float Z, float Yaw = 180, float Scale = 1);

/// <summary>Somebody to talk to, or something to use, who always stands at the same spot.</summary>
public sealed record Stand(int Npc, float X, float Z, float Yaw = 180);

/// <summary>Where creatures live: so many within a circle.</summary>
public sealed record Spawn(int Creature, float X, float Z, float Radius, int Count);

/// <summary>A way to another place.</summary>
/// <param name="Name">What stands over it.</param>
public sealed record Portal(int Npc, string Name, float X, float Z, long Scene, float ToX, float ToZ)
{
    private const float EyeYaw = 215, Behind = 1.3f;

    /// <summary>The arch behind the spot where one steps through, turned to the player's eye.</summary>
    public Prop Gate
    {
        get
        {
            var (sin, cos) = MathF.SinCos(EyeYaw * MathF.PI / 180);
            return new Prop("gate", X - sin * Behind, Z - cos * Behind, EyeYaw);
        }
    }
}

/// <summary>A second floor above the ground: a bridge.</summary>
public sealed record Deck(float MinX, float MinZ, float MaxX, float MaxZ, float Height)
{
    public bool Covers(float x, float z) => x >= MinX && x < MaxX && z >= MinZ && z < MaxZ;
}

public enum Ground
{
    Grass,
    Path,
    Cobble,
    Sand,
    Water,
    Rock,
    Planks,
    Moss,
    Stone,
}

/// <summary>One scene of the country.</summary>
public sealed class Place
{
    public required long Entry { get; init; }
    public required string Name { get; init; }

    /// <summary>Names its files: the model of the scene, the walk grid, the map.</summary>
    public required string File { get; init; }
    public int Size { get; init; } = 96;

    /// <summary>The map of the country shows it, and one can travel there.</summary>
    public bool HasMap { get; init; } = true;

    /// <summary>Where it lies on the map of the country, in 18 rows of 20 cells counted from 1, and how it looks there.</summary>
    public (int Cell, string Picture) OnMap { get; init; }
    public string Music { get; init; } = "bgm_harbour";

    /// <summary>The kinds of mounts that must stay outside.</summary>
    public int[] NoRiding { get; init; } = [];

    /// <summary>Where one arrives without having come through a portal.</summary>
    public required Vector2 Start { get; init; }

    public required Func<float, float, float> Height { get; init; }

    /// <summary>What lies on the ground at a point.</summary>
    public required Func<float, float, Ground> Cover { get; init; }
    public List<Prop> Props { get; } = [];

    /// <summary>All that stands there, the gates too.</summary>
    public IEnumerable<Prop> Standing => Props.Concat(Portals.Select(portal => portal.Gate));
    public List<Deck> Decks { get; } = [];
    public List<Stand> Stands { get; } = [];
    public List<Spawn> Spawns { get; } = [];
    public List<Portal> Portals { get; } = [];

    /// <summary>Named points and areas that quests speak of.</summary>
    public Dictionary<long, Vector2> Points { get; } = [];
    public Dictionary<long, (Vector2 Center, float Width, float Length, bool Round)> Regions { get; } = [];

    /// <summary>What people name when they tell where somebody stands.</summary>
    public (float X, float Z, string Words)[] Landmarks { get; init; } = [];

    /// <summary>People who are only there for somebody with certain quests.</summary>
    public Dictionary<long, (int Npc, Vector2 At, float Yaw, long[] Tasks)> TaskPoints { get; } = [];

    /// <summary>The colours of its ground and its air.</summary>
    public Mood Mood { get; init; } = new();

    /// <summary>How high one stands at a point: on the bridge, where there is one.</summary>
    public float Floor(Vector2 at) => Decks.Find(deck => deck.Covers(at.X, at.Y))?.Height ?? Height(at.X, at.Y);

    /// <summary>Points where something can float, so far from the shore that it doesn't run aground.</summary>
    public IEnumerable<Vector2> Water()
    {
        const int Step = 2, Berth = 5;
        for (int x = Step; x < Size; x += Step)
        {
            for (int z = Step; z < Size; z += Step)
            {
                Vector2 at = new(x, z);
                if (Enumerable.Range(0, 9).All(i => Cover(x - 1 + i % 3, z - 1 + i / 3) == Ground.Water)
                    && !Props.Exists(prop => prop.Kind is "ship" or "boat" && Vector2.Distance(new(prop.X, prop.Z), at) < Berth))
                    yield return at;
            }
        }
    }

    /// <summary>A row of pieces from one point to another: a hedge, a wall, the edge of the quay.</summary>
    public Place Row(string kind, float fromX, float fromZ, float toX, float toZ, float length = 2.2f)
    {
        Vector2 from = new(fromX, fromZ), way = new Vector2(toX, toZ) - from;
        int count = Math.Max(1, (int)MathF.Round(way.Length() / length));
        float yaw = MathF.Atan2(-way.Y, way.X) * 180 / MathF.PI;
        for (int i = 0; i < count; i++)
        {
            Vector2 at = from + way * ((i + 0.5f) / count);
            Props.Add(new Prop(kind, at.X, at.Y, yaw));
        }
        return this;
    }

    /// <summary>
    /// Shows where the land that one can walk on ends: with pieces of one kind, or of some that take turns by chance.
    /// </summary>
    public Place Border(string[] kinds, Func<float, float, bool> where)
    {
        const float Inside = 1.4f, Length = 2.2f;
        float far = Size - Inside;
        for (float at = Inside; at < far; at += Length)
        {
            foreach (var (x, z, yaw) in (ReadOnlySpan<(float, float, float)>)[(at, Inside, 0), (at, far, 180), (Inside, at, 90),
                (far, at, 270)])
            {
                int pick = (int)(Noise.Spot((int)x, (int)z, 5) * kinds.Length);
                if (where(x, z))
                    Props.Add(new Prop(kinds[pick], x, z, yaw,
                        kinds.Length == 1 ? 1 : 1.1f + 0.4f * Noise.Spot((int)x, (int)z, 6)));
            }
        }
        return this;
    }

    /// <summary>Pennants between two poles.</summary>
    public Place Festoon(float x, float z, float yaw)
    {
        const float Half = 4;
        var (sin, cos) = MathF.SinCos(yaw * MathF.PI / 180);
        Props.AddRange([new("bunting", x, z, yaw), new("pole", x + cos * Half, z - sin * Half),
            new("pole", x - cos * Half, z + sin * Half)]);
        return this;
    }

    /// <summary>Scatters things where they fit: on the wished ground, away from each other and from everything else.</summary>
    /// <param name="beyond">Behind the borders, where one only sees them.</param>
    public Place Scatter(string kind, int count, int seed, float gap, Func<float, float, bool> where, float scale = 1,
        bool beyond = false)
    {
        const float Behind = 40, Vary = 0.25f;
        var random = new Random(seed);
        float from = beyond ? -Behind : 2.5f, room = Size - 2 * from;
        for (int tries = 0; tries < count * 30 && count > 0; tries++)
        {
            float x = from + random.NextSingle() * room, z = from + random.NextSingle() * room;
            float size = scale * (1 + (random.NextSingle() * 2 - 1) * Vary);
            if ((beyond && x > -1 && z > -1 && x < Size + 1 && z < Size + 1) || !where(x, z)
                || Props.Exists(prop => Vector2.Distance(new(prop.X, prop.Z), new(x, z))
                    < gap + PropShapes.Of(prop.Kind).Radius * prop.Scale)
                || Stands.Exists(stand => Vector2.Distance(new(stand.X, stand.Z), new(x, z)) < gap + 1.5f)
                || Points.Values.Any(point => Vector2.Distance(point, new(x, z)) < gap + 1)
                || Portals.Exists(portal => Vector2.Distance(new(portal.X, portal.Z), new(x, z)) < gap + 3))
            {
                continue;
            }
            Props.Add(new Prop(kind, x, z, random.Next(6) * 60, size));
            count--;
        }
        return this;
    }
}
