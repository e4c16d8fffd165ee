using System.Net;

namespace OrrinKRAE.Server;

/// <summary>The whole server: the web door, the two gates, and the world behind them.</summary>
public sealed class GameServer : IDisposable
{
    public const int WebPort = 7000, MostPlayers = 200;

    private readonly Store _store;
    private readonly World _world;
    private readonly ServiceGate _services;
    private readonly GameGate _game;
    private readonly WebDoor _web;

    /// <summary>Doors with port 0 take any free one.</summary>
    public GameServer(
        string contentFolder, string dataFolder, string host, int webPort, int servicePort, int gamePort,
        int mostPlayers = MostPlayers)
    {
        IPAddress address = IPAddress.Parse(host);
        _store = new Store(dataFolder);
        var accounts = new Accounts(_store, dataFolder);
        var sessions = new Sessions();
        _world = new World(Rules.Read(contentFolder), accounts, _store, contentFolder);
        _services = new ServiceGate(address, servicePort, sessions, _world);
        var requests = new RequestTable(_world, sessions);
        _game = new GameGate(address, gamePort, sessions, _world, requests, mostPlayers);
        new Neighbours(_world, requests, _services).MoveIn();
        PublicName = host;
        _web = new WebDoor(address, webPort, accounts, contentFolder,
            () => ($"{PublicName}:{_services.Port}", $"{PublicName}:{_game.Port}"));
        _world.Start();
        Address = $"http://{host}:{_web.Port}";
    }

    public string Address { get; }

    /// <summary>By this players find the gates. It may be another one than the address at which they listen.</summary>
    public string PublicName { get; set; }

    /// <summary>New characters start with enough of everything to look at every panel.</summary>
    public bool GivesPlenty { set => _world.GivesPlenty = value; }

    /// <inheritdoc cref="World.Today"/>
    public Func<long> Today { set => _world.Today = value; }

    public void Dispose()
    {
        _web.Dispose();
        _services.Dispose();
        _game.Dispose();
        _world.Dispose();
        _store.Dispose();
    }
}
