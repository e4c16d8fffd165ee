namespace OrrinKRAE.Server;

/// <summary>What a character has done for fun.</summary>
public sealed class Pastimes
{
    /// <summary>The day, in days since 1970, of which the counts below speak.</summary>
    public long Day { get; set; }
    public int DrawsToday { get; set; }

    /// <summary>The stones that he has played today.</summary>
    public HashSet<int> PlayedToday { get; init; } = [];

    /// <summary>The saplings that have had water from him today.</summary>
    public HashSet<int> Watered { get; init; } = [];

    public int Draws { get; set; }

    /// <summary>Draws since the last best prize.</summary>
    public int DrawsSince { get; set; }

    /// <summary>Movements of the song that he has played.</summary>
    public HashSet<int> Played { get; init; } = [];

    /// <summary>Hidden notes that he has found.</summary>
    public HashSet<int> Found { get; init; } = [];

    /// <summary>What he took for the song of all.</summary>
    public HashSet<int> Claimed { get; init; } = [];

    /// <summary>A new day begins with empty counts. Says whether it is one.</summary>
    public bool BeginDay(long day)
    {
        if (Day == day)
            return false;
        (Day, DrawsToday) = (day, 0);
        PlayedToday.Clear();
        Watered.Clear();
        return true;
    }
}
