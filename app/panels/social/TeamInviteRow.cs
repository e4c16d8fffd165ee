namespace OrrinKRAE.Mobile;

/// <summary>Where the player looks for company.</summary>
public enum InvitePage
{
    Recommended,
    Friends,
    Guild,
}

/// <summary>Somebody who could be invited to the party.</summary>
/// <param name="Power">His strength; -1 when it is not known.</param>
/// <param name="Office">His place in the guild, the highest first.</param>
public sealed record TeamInviteRow(long Guid, string Name, int Job, long Level, bool Online, long Power = -1, long Office = 0)
{
    /// <summary>He was in a party with the player not long ago.</summary>
    public bool Recent { get; init; }
    public bool Friend { get; init; }
    public bool Guild { get; init; }
}
