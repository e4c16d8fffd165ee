using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>
/// How players look whom one finds in lists. The server tells it only of those nearby: others are as they last were.
/// </summary>
public sealed class SeenPlayers(UiContext game)
{
    private readonly RoleLooks _looks = new(game.Settings);

    /// <summary>Moves when somebody comes, goes, or is dressed anew.</summary>
    public (int Here, int Met, int Looks) Version
    {
        get
        {
            int looks = 0;
            foreach (WorldEntity entity in game.World.Entities.Values)
                looks += entity.Kind == WorldEntity.Player ? entity.Look.GetHashCode() : 0;
            return (game.World.Entities.Count, game.World.Met.Count, looks);
        }
    }

    public WorldEntity? Of(long uid) => game.World.Met.GetValueOrDefault(uid);

    /// <summary>
    /// What a member of the party looks like. Whoever is here is what one sees, whatever the party's list tells of him; what
    /// others wear is known if they were ever met.
    /// </summary>
    public (long Job, int Gender, IReadOnlyDictionary<int, int> Appearances, IReadOnlyList<long> Equip) LookOf(
        TeamMemberDetailInfo member)
    {
        var (appearances, equip) = Of(member.Guid) is { } seen ? (seen.Appearances, seen.Equip) : _looks.Of(member.Guid);
        return game.World.Entities.GetValueOrDefault(member.Guid) is { Kind: WorldEntity.Player } here
            ? (here.TemplateId, here.Gender, appearances, equip) : (member.Job, member.Gender, appearances, equip);
    }
}
