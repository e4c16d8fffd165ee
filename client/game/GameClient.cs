using System.Security.Cryptography;
using Proxa;

namespace Vantor.Client.Game;

/// <summary>
/// One session with the game's servers, from login until the connection ends; a new login makes a new one. Its
/// operations send at once and wait at most 15 seconds. They resume on other threads: the game awaits them from its own.
/// </summary>
public sealed partial class GameClient : IDisposable
{
    private readonly HttpClient _http;
    private readonly RSAParameters _gateKey;
    private ClientChannel? _micro;
    private ClientChannel? _game;
    private Timer? _heartbeat;
    private volatile bool _avatarBound;
    private bool _disposed;

    public GameClient(string httpBaseUrl, string gatePublicKeyPem)
    {
        _gateKey = RsaPem.ReadPublic(gatePublicKeyPem);
        _http = Web(httpBaseUrl, Timeout);
    }

    public TimeSpan Timeout
    {
        get => Patience;
        init => _http.Timeout = Patience = value;
    }

    /// <summary>The same for the gates alone, at any time.</summary>
    internal TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(15);

    public TimeSpan HeartbeatEvery { get; init; } = TimeSpan.FromMilliseconds(SharedRules.HeartbeatMs);

    /// <summary>Takes what belongs into the program's log.</summary>
    public Action<string> Warn { get; init; } = Console.Error.WriteLine;

    /// <summary>All news of both gates.</summary>
    public EventInbox Inbox { get; } = new();

    /// <summary>It isn't logged in, or has lost a gate. Nobody comes in again with it.</summary>
    public bool Ended => _micro is not { IsOpen: true } || _game is { IsOpen: false };

    public string? Account { get; private set; }

    /// <summary>The account's characters. The list is refilled, never replaced.</summary>
    public List<RoleBaseInfo> Roles { get; } = [];

    public string? MicroGate { get; private set; } = "";

    public string? GameGate { get; private set; } = "";

    public byte[] EngineToken { get; private set; } = [];

    public string EngineSign { get; private set; } = "";

    /// <summary>The player's own entity, as the server sent it when the scene was loaded.</summary>
    public EntityBase? Self { get; private set; }

    /// <summary>The scene that the player is in, or that is being loaded.</summary>
    public SwitchSceneLineResp? Scene { get; private set; }

    public void Dispose()
    {
        _heartbeat?.Dispose();
        ClientChannel[] open;
        lock (_handshakes)
        {
            _disposed = true;
            open = [.. _channels];
        }
        Array.ForEach(open, channel => channel.Dispose());
        _http.Dispose();
    }
}
