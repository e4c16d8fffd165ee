namespace OrrinKRAE.Mobile;

/// <summary>Who wants an action done: somebody in the world, a quest, or one of the things that people offer.</summary>
public sealed record MinigameCaller
{
    public static readonly MinigameCaller None = new();

    public long NpcUid { get; init; }
    public long NpcId { get; init; }
    public long TaskId { get; init; }
    public int InteractionId { get; init; }
}
