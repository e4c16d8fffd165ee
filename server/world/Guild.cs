namespace OrrinKRAE.Server;

/// <summary>A guild, as it is kept from one day to the next.</summary>
public sealed class Guild : IRecord
{
    public const string Kind = "guild/";

    public long Id { get; init; }
    public string Name { get; init; } = "";
    public string Announce { get; init; } = "";
    public string Notice { get; init; } = "";
    public int Level { get; init; } = 1;
    public int Ground { get; init; }
    public int Sign { get; init; }
    public int Stars { get; init; }

    /// <summary>Whoever comes is in. Else its people think about it for a while.</summary>
    public bool Open { get => field && !Invites; init; } = true;
    public int LevelNeeded { get; init; } = 1;
    public int Room { get; init; } = 30;
    public int Activity { get; init; }
    public long Founded { get; init; }

    public List<GuildMember> Members { get; init; } = [];

    /// <summary>Who would like to join, and since when.</summary>
    public Dictionary<long, long> Applicants { get; init; } = [];

    public GuildMember Master => Members.MinBy(member => member.Position)!;

    /// <summary>A player has founded it: its members invite whom they want, also of those who have applied.</summary>
    public bool Invites => Master.Id > 0;

    string IRecord.Key => Kind + Id;
}

/// <summary>A member: a character, or one of the harbour's own people, who has a name, a level and a job here.</summary>
public sealed class GuildMember
{
    public const int Master = 1, Elder = 11, Plain = 20;

    public long Id { get; init; }
    public int Position { get; set; } = Plain;
    public long Since { get; init; }

    /// <summary>Seconds since 1970 when he was last here; 0 for whoever has never been seen.</summary>
    public long Seen { get; set; }
    public string Name { get; init; } = "";
    public int Level { get; init; }
    public int Job { get; set; }

    /// <summary>How strong he was when he was last here.</summary>
    public long Power { get; set; }
}
