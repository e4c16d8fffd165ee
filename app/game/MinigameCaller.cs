namespace OrrinKRAE.Mobile;

/// <summary>Who in the world an action belongs to; nobody where a quest or a page wants it done.</summary>
public sealed record MinigameCaller
{
    public static readonly MinigameCaller None = new();

    public long NpcUid { get; init; }
    public long NpcId { get; init; }
}
