using Proxa;

namespace Vantor.Client.Game;

/// <summary>
/// A monster, a person or a player, as far as the client knows. The world model writes it; everybody else reads, but whoever
/// steers the player's own one notes where he has gone.
/// </summary>
public sealed class WorldEntity
{
    public const int Monster = 1;
    public const int Npc = 2;
    public const int Player = 3;

    /// <summary>Among the appearances.</summary>
    public const int HairSlot = 7;

    /// <summary>The server's id, or the negative id of its place for a person that the client put there itself.</summary>
    public long Uid { get; set; }
    public int Kind { get; set; }
    public long TemplateId { get; set; }
    public string Name { get; set; } = "";
    public int Gender { get; set; }
    public IReadOnlyDictionary<int, int> Appearances { get; set; } = new Dictionary<int, int>();
    public IReadOnlyList<long> Equip { get; set; } = [];

    /// <summary>Moves when the entity must be dressed anew.</summary>
    public int LookVersion { get; set; }

    /// <summary>The mount it rides; 0 on foot.</summary>
    public long Rider { get; set; }
    public bool Dead { get; set; }

    /// <summary>Put there by the client.</summary>
    public bool IsLocal { get; set; }
    public Dictionary<long, BuffInfo> Buffs { get; } = [];
    public bool IsGathering { get; set; }
    public long Hp { get; set; }
    public long MaxHp { get; set; }
    public long Sp { get; set; }
    public long MaxSp { get; set; }
    public int Level { get; set; }
    public long MoveSpeed { get; set; }

    /// <summary>Where it stood when the walk began; <see cref="PositionAt"/> tells where it is.</summary>
    public float X { get; set; }
    public float Y { get; set; }
    public float Z { get; set; }
    public float Face { get; set; }
    public float VelX { get; set; }
    public float VelZ { get; set; }
    public double WalkStartedAt { get; set; }
    public double WalkEndsAt { get; set; }

    public (float X, float Y, float Z) PositionAt(double now)
    {
        float walked = (float)Math.Max(0, Math.Min(now, WalkEndsAt) - WalkStartedAt);
        return (X + VelX * walked, Y, Z + VelZ * walked);
    }
}
