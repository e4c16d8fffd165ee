namespace OrrinKRAE.Mobile;

/// <summary>
/// How players look whom one finds in lists. The server tells it only of those nearby: others are as they last were.
/// </summary>
public sealed class SeenPlayers(UiContext game)
{
    private readonly RoleLooks _looks = new(game.Settings);

    /// <summary>Moves when somebody comes, goes, or is dressed anew.</summary>
    public (int Here, int Met, int? Own) Version =>
        (game.World.Entities.Count, game.World.Met.Count, game.World.Self?.LookVersion);

    public WorldEntity? Of(long uid) => game.World.Met.GetValueOrDefault(uid);

    /// <summary>What a member of the party wears, though he may have been met before this visit.</summary>
    public (IReadOnlyDictionary<int, int> Appearances, IReadOnlyList<long> Equip) LookOf(long uid) =>
        Of(uid) is { } seen ? (seen.Appearances, seen.Equip) : _looks.Of(uid);
}
