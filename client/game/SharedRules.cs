namespace Vantor.Client.Game;

/// <summary>Rules by which the server judges and which the game shows before it asks.</summary>
public static class SharedRules
{
    /// <summary>The money of the country, and the one in which exchange and auctions reckon, among the items.</summary>
    public const int Zeze = 1, TradeZeze = 2;

    /// <summary>What one learns as a person and in one's job, among the items.</summary>
    public const int Experience = 100, JobExperience = 101;

    /// <summary>
    /// A line from which nothing comes is given up after so long. Meanwhile a game says three times that it is there, and the
    /// server waits for two of these words more: else it would send home whom the line still holds. So long lives a line on
    /// which nobody speaks, too.
    /// </summary>
    public const int SilenceMs = 30_000, HeartbeatMs = SilenceMs / 3, AbsenceMs = SilenceMs + HeartbeatMs * 2;

    /// <summary>The plain attack that everybody has. Some jobs have another one, with a higher number.</summary>
    public const int PlainAttack = 1000001;

    /// <summary>With an <see cref="Attributes.Speed"/> of 100 one makes so many metres a second.</summary>
    public const float SpeedFactor = 0.95f;

    /// <summary>Dismantled, a thing is worth its price divided by this.</summary>
    public const int Scrap = 4;

    /// <summary>The most who can be in a party.</summary>
    public const int PartySize = 5;

    /// <summary>How long a question to come along waits for its answer, before the same player can be asked again.</summary>
    public const int InviteAgainMs = 30_000;

    /// <summary>How much more everybody in a party learns for each who comes along, in percent.</summary>
    public const int PartyBonus = 25;

    /// <summary>What a level gained and a thing picked look like, among the effects.</summary>
    public const int LevelUpEffect = 99001, PickedEffect = 99002;

    /// <summary>Skills on the bar.</summary>
    public const int BarSlots = 6;

    /// <summary>Where an attribute begins, and how far points can raise it.</summary>
    public const int FirstStat = 1, HighestStat = 100;

    /// <summary>Points come that many levels at a time: nobody likes to spend two every other minute.</summary>
    public const int PointsEvery = 5;

    /// <summary>The result of a search for guilds that found none.</summary>
    public const int NoGuildFound = 464;

    /// <summary>The thing that founding a guild takes.</summary>
    public const int FoundersSeal = 1250714;

    /// <summary>What a guild owns, among the items.</summary>
    public const int GuildFunds = 104, GuildContribution = 107, GuildSupplies = 126, GuildAuctionGoods = 129;

    public const int GuildNameMin = 2, GuildNameMax = 7, GuildTextMax = 80;

    /// <summary>The song of the festival among the activities, and the energy that all together can give it.</summary>
    public const int Song = 117, SongEnergy = 1_000_000;

    /// <summary>The energy that each reward of the song needs; the first is number 1.</summary>
    public static ReadOnlySpan<long> SongRewards => [250_000, 500_000, 750_000, SongEnergy];

    /// <summary>The characters of an account, and the length of their names.</summary>
    public const int MostRoles = 6, RoleNameMin = 3, RoleNameMax = 14;

    /// <summary>Wide letters count twice.</summary>
    public static int LengthOfName(string? name) => name?.Sum(letter => letter <= 127 ? 1 : 2) ?? 0;

    /// <summary>The base level and the job level that it takes to come to a job of a rank.</summary>
    public static (int Base, int Job) LevelsForJob(int rank) => rank switch
    {
        2 => (10, 10),
        3 => (30, 40),
        4 => (40, 40),
        _ => (50, 40),
    };
}
