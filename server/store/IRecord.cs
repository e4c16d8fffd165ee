namespace OrrinKRAE.Server;

/// <summary>Something that outlives the server: a character, a guild, an offer on the market.</summary>
public interface IRecord
{
    /// <summary>Its kind and its own name or number, such as "character/1001". None if it is made anew at each start.</summary>
    string? Key { get; }
}
