namespace OrrinKRAE.Server;

/// <summary>How far all players together have come with the festival's song.</summary>
public sealed class Festival : IRecord
{
    public const string Kind = "festival";
    private const long AtFirst = 220_000, AMinute = 1200;

    public long Energy { get; set; } = AtFirst;

    /// <summary>Until when the harbour's own humming is counted, in seconds since 1970.</summary>
    public long CountedTo { get; set; }

    string IRecord.Key => Kind;

    /// <summary>The harbour hums along, also when nobody plays.</summary>
    public void Hum(long now)
    {
        long minutes = CountedTo == 0 ? 0 : Math.Max(0, now - CountedTo) / 60;
        CountedTo = CountedTo == 0 ? now : CountedTo + minutes * 60;
        Add(minutes * AMinute);
    }

    public void Add(long energy) => Energy = Math.Min(SharedRules.SongEnergy, Energy + energy);
}
