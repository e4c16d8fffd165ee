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
public sealed record Portal(int Npc, float X, float Z, long Scene, float ToX, float ToZ);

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
    public bool HasMap { get; init; } = true;

    /// <summary>Where it lies on the map of the country, in 18 rows of 20 cells counted from 1, and how it looks there.</summary>
    public (int Cell, string Picture) OnMap { get; init; }
    public string Music { get; init; } = "bgm_harbour";

    /// <summary>Where one arrives without having come through a portal.</summary>
    public required Vector2 Start { get; init; }

    public required Func<float, float, float> Height { get; init; }

    /// <summary>What lies on the ground at a point.</summary>
    public required Func<float, float, Ground> Cover { get; init; }
    public List<Prop> Props { get; } = [];
    public List<Deck> Decks { get; } = [];
    public List<Stand> Stands { get; } = [];
    public List<Spawn> Spawns { get; } = [];
    public List<Portal> Portals { get; } = [];

    /// <summary>Named points and areas that quests speak of.</summary>
    public Dictionary<long, Vector2> Points { get; } = [];
    public Dictionary<long, (Vector2 Center, float Width, float Length, bool Round)> Regions { get; } = [];

    /// <summary>People who are only there for somebody with certain quests.</summary>
    public Dictionary<long, (int Npc, Vector2 At, float Yaw, long[] Tasks)> TaskPoints { get; } = [];

    /// <summary>The colours of its ground and its air.</summary>
    public Mood Mood { get; init; } = new();

    /// <summary>Scatters things where they fit: on the wished ground, away from each other and from everything else.</summary>
    public Place Scatter(string kind, int count, int seed, float gap, Func<float, float, bool> where, float scale = 1, float vary = 0.25f)
    {
        var random = new Random(seed);
        for (int tries = 0; tries < count * 30 && count > 0; tries++)
        {
            float x = 2 + random.NextSingle() * (Size - 4), z = 2 + random.NextSingle() * (Size - 4);
            float size = scale * (1 + (random.NextSingle() * 2 - 1) * vary);
            if (!where(x, z) || Props.Exists(prop => Vector2.Distance(new(prop.X, prop.Z), new(x, z)) < gap + PropShapes.Of(prop.Kind).Radius * prop.Scale)
                || Stands.Exists(stand => Vector2.Distance(new(stand.X, stand.Z), new(x, z)) < gap + 1.5f)
                || Portals.Exists(portal => Vector2.Distance(new(portal.X, portal.Z), new(x, z)) < gap + 3))
            {
                continue;
            }
            Props.Add(new Prop(kind, x, z, 180, size));
            count--;
        }
        return this;
    }
}

/// <summary>How a place feels.</summary>
public sealed record Mood
{
    public uint Grass { get; init; } = 0x7DBB4E;
    public uint GrassDark { get; init; } = 0x4F9144;
    public uint Path { get; init; } = 0xD9B884;
    public uint Rock { get; init; } = 0x9B92A6;
    public uint Stone { get; init; } = 0xC8BCB4;
    public uint Water { get; init; } = 0x3E9AC9;
}
