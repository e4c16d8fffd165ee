namespace Vantor.Client.Game;

/// <summary>The player died, or lives again.</summary>
public sealed class SelfDeathNotice : WorldNotice
{
    public bool Dead { get; init; }

    /// <summary>From when on he may get up.</summary>
    public DateTimeOffset ReviveAt { get; init; }
}
