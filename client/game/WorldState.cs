namespace Vantor.Client.Game;

/// <summary>
/// The world around the player, as the server's pushes tell it: who is there, what just happened, the player's own
/// records and his company. The server's news come in through <see cref="Apply"/>; the game itself adds who is there for
/// this player alone.
/// </summary>
public sealed partial class WorldState
{
    private readonly Func<double> _clock;
    private readonly Dictionary<uint, Action<ClientEvent>> _handlers;

    /// <param name="clock">Seconds of real time; movement is measured by it.</param>
    public WorldState(Func<double> clock)
    {
        _clock = clock;
        _handlers = [];
        HandleEntities();
        HandleCombat();
        HandleScene();
    }

    public Dictionary<long, WorldEntity> Entities { get; } = [];

    public Queue<WorldNotice> Notices { get; } = new();

    /// <summary>0 until the player's own entity has come.</summary>
    public long SelfId { get; set; }

    public WorldEntity? Self => Entities.GetValueOrDefault(SelfId);

    public long SceneEntry { get; set; }

    public PlayerState Player { get; } = new();

    public SocialState Social { get; } = new();

    /// <summary>The player's guild, or 0. All about it comes a moment after one belongs to it.</summary>
    public long GuildId => Social.Guild?.Guid ?? Player.Guild.Value.GuildId;

    /// <summary>The player's name, also while his figure is nowhere or has none.</summary>
    public string OwnName => Self is { Name.Length: > 0 } self ? self.Name : Player.Role.Value.Name;

    /// <summary>Moves when the server puts the player somewhere; whoever steers him begins there again.</summary>
    public int SelfPlacedVersion { get; set; }

    public void Apply(ClientEvent e)
    {
        if (Social.Apply(e, SelfId) || e.Kind != ClientEventKind.Game || Player.Apply(e, SelfId))
            return;
        if (_handlers.TryGetValue(e.MsgId, out Action<ClientEvent>? handle))
            handle(e);
    }

    private void On<T>(uint msgId, Action<T> handle) where T : Google.Protobuf.IMessage, new() =>
        _handlers[msgId] = e => handle(Proto.Decode<T>(e.Body));
}
