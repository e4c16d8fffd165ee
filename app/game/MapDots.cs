using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>What somebody is on a map: where, in which colour, and how large beside the others.</summary>
/// <param name="Mark">
/// Its size on the large map, which shows by what one finds one's way: people, portals, friends and quests. Others have 0.
/// </param>
public readonly record struct MapDot(Vector3 At, Color Color, float Size, float Mark);

/// <summary>Everybody around, and where the quest goes on, as every map shows them.</summary>
public sealed class MapDots(UiContext game)
{
    private const double Interval = 0.2;
    private const float NpcMark = 18, FriendMark = 16, QuestMark = 28;

    private static readonly Color Quest = new(0.3f, 1, 1), Monster = new(0.95f, 0.35f, 0.3f), Npc = new(1, 0.95f, 0.55f),
        Portal = new(0.75f, 0.5f, 1), Player = new(0.5f, 0.75f, 1), Party = new(0.4f, 1, 0.5f);

    private readonly PartyDesk _party = game.Get<PartyDesk>();
    private readonly List<MapDot> _dots = [];
    private double _next;

    /// <summary>Moves when the dots have.</summary>
    public int Version { get; private set; }

    public IReadOnlyList<MapDot> All
    {
        get
        {
            if (game.Clock.Real >= _next)
                Look();
            return _dots;
        }
    }

    private void Look()
    {
        _next = game.Clock.Real + Interval;
        Version++;
        _dots.Clear();
        foreach (WorldEntity entity in game.World.Entities.Values)
        {
            if (entity.Uid == game.World.SelfId || entity.Dead)
                continue;
            var (x, y, z) = entity.PositionAt(game.Clock.Real);
            bool isFriend = entity.Kind == WorldEntity.Player && _party.Has(entity.Uid);
            _dots.Add(new MapDot(new Vector3(x, y, z), isFriend ? Party : ColorOf(entity),
                entity.Kind == WorldEntity.Monster ? 0.7f : 1,
                entity.Kind == WorldEntity.Npc ? NpcMark : isFriend ? FriendMark : 0));
        }
        if (game.QuestDriver.TrackedPoint() is { } goal)
            _dots.Add(new MapDot(goal, Quest, 1.6f, QuestMark));
    }

    private bool IsPortal(WorldEntity entity) => game.Data.Npc(entity.TemplateId)?.IsPortal == true;

    private Color ColorOf(WorldEntity entity) => entity.Kind switch
    {
        WorldEntity.Player => Player,
        WorldEntity.Npc => IsPortal(entity) ? Portal : Npc,
        WorldEntity.Monster => Monster,
        _ => Npc,
    };
}
