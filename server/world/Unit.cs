using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Anything that stands in a scene and that others can see.</summary>
public abstract class Unit
{
    /// <summary>How often anybody hits hard, in hundredths of a percent.</summary>
    protected const int UsualCritical = 400;

    /// <summary>What a player reads of himself.</summary>
    public static readonly int[] Figures =
    [
        Attributes.Might, Attributes.Quickness, Attributes.Vigour, Attributes.Wit, Attributes.Aim, Attributes.Luck,
        Attributes.MaxHp, Attributes.MaxSp, Attributes.Attack, Attributes.Magic, Attributes.Defence, Attributes.Resistance,
        Attributes.Accuracy, Attributes.Dodge, Attributes.Critical, Attributes.Haste, Attributes.Speed,
    ];

    public required long Id { get; init; }
    public required Scene Scene { get; set; }
    public abstract int Kind { get; }
    public abstract int Template { get; }
    public virtual string Name => "";
    public float X { get; set; }
    public float Y { get; set; }
    public float Z { get; set; }
    public float Face { get; set; }

    public long Hp { get; set; }
    public long Sp { get; set; }
    public bool Dead { get; set; }
    public virtual List<Buff> Buffs { get; } = [];

    /// <summary>It is there to be seen.</summary>
    public bool Present { get; set; } = true;

    public bool IsIn(Scene scene) => Present && Scene == scene;

    /// <summary>The value of an attribute, with everything that changes it.</summary>
    public abstract long Attribute(int id);

    public virtual int Level => 1;

    public float DistanceTo(float x, float z) => MathF.Sqrt((X - x) * (X - x) + (Z - z) * (Z - z));

    public float DistanceTo(Unit other) => DistanceTo(other.X, other.Z);

    public Vec3 At => new() { X = X, Y = Y, Z = Z };

    /// <summary>A value with the percentages of lasting effects on it.</summary>
    protected long WithBuffs(int id, long value)
    {
        int percent = 0;
        foreach (Buff buff in Buffs)
        {
            foreach (Change change in buff.Rule.Change)
            {
                if (change.Attribute == id)
                    percent += change.By * buff.Count;
            }
        }
        return Math.Max(0, value * (100 + percent) / 100);
    }

    /// <summary>All that others see of it.</summary>
    public virtual EntityBase Describe()
    {
        var seen = new EntityBase
        {
            Uuid = (ulong)Id,
            EntityTemplateID = (ulong)Template,
            EntityType = Kind,
            Name = Name,
            Face = Face,
            State = Dead ? EntityState.Dead : EntityState.Alive,
            MovementInfo = Moving(0, 0),
        };
        if (Kind != WorldEntity.Npc)
        {
            foreach (int id in (ReadOnlySpan<int>)[Attributes.MaxHp, Attributes.MaxSp, Attributes.Speed, Attributes.Hp,
                Attributes.Sp, Attributes.Level])
                seen.Property.Add(Figure(id));
        }
        if (Buffs.Count > 0)
            seen.BuffData = new AoIBuffInfo { AddBuffs = { Buffs.Select(buff => buff.Describe()) } };
        return seen;
    }

    /// <summary>Where it is, and that it goes on from there for a while; speed 0 when it stands.</summary>
    public MovementInfo Moving(float speed, int milliseconds)
    {
        var movement = new MovementInfo { Pos = At, Face = Face, MoveDuration = milliseconds, ServerTime = World.Time };
        if (speed > 0)
            (movement.MoveType, movement.MovementWalk) =
                (MovementType.MoveTypeWalk, new MovementWalk { Dir = Face, Speed = speed });
        return movement;
    }

    /// <summary>One of its numbers, as others are told of it.</summary>
    public AoIProperty Figure(int id) => new()
    {
        Idx = id,
        Data = id switch { Attributes.Hp => Hp, Attributes.Sp => Sp, Attributes.Level => Level, _ => Attribute(id) },
    };
}
