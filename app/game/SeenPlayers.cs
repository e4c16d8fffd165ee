namespace OrrinKRAE.Mobile;

/// <summary>
/// How players look whom one finds in lists. The server tells it only of those nearby: others are as they last were.
/// </summary>
public sealed class SeenPlayers(UiContext game)
{
    private readonly Dictionary<long, WorldEntity> _seen = [];

    /// <summary>Moves when somebody comes, goes, or is dressed anew.</summary>
    public (int Here, int? Own) Version => (game.World.Entities.Count, game.World.Self?.LookVersion);

    public WorldEntity? Of(long uid)
    {
        if (game.World.Entities.TryGetValue(uid, out WorldEntity? here) && here.Kind == WorldEntity.Player)
            _seen[uid] = here;
        return _seen.GetValueOrDefault(uid);
    }
}
