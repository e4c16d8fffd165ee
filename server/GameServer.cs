using System.Net;
using System.Net.Sockets;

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
    public GameServer(string contentFolder, string dataFolder, string host, int webPort, int servicePort, int gamePort,
        int mostPlayers = MostPlayers)
    {
        // Games speak no other.
        if (!IPAddress.TryParse(host, out IPAddress? address) || address.AddressFamily != AddressFamily.InterNetwork)
            throw new FormatException($"{host} is no IPv4 address, such as 127.0.0.1.");
        _store = new Store(dataFolder);
        var accounts = new Accounts(_store, dataFolder);
        var sessions = new Sessions();
        _world = new World(Rules.Read(contentFolder), accounts, _store, contentFolder);
        _services = new ServiceGate(address, servicePort, sessions, _world);
        var requests = new RequestTable(_world, sessions);
        _game = new GameGate(address, gamePort, sessions, _world, requests, mostPlayers);
        new Neighbours(_world, requests, _services).MoveIn();
        // The harbour's own people are known by now, and those without a number have no record.
        string[] lost = [.. _world.Guilds.People.Concat(_world.Market.Sellers).Concat(_world.Auctions.Bidders).Distinct()
            .Where(id => id > 0 && accounts.Find(id) is null).Select(id => $"{Character.Kind}{id}")];
        if (lost.Length > 0)
            Console.Error.WriteLine($"Guilds, offers or bids name records that are lost or damaged: {string.Join(", ", lost)}.");
        _web = new WebDoor(address, webPort, accounts, contentFolder, asked =>
        {
            // Whoever listens at all addresses is best known by the one that was asked.
            string name = PublicName ?? (address.Equals(IPAddress.Any) ? asked : host);
            return ($"{name}:{_services.Port}", $"{name}:{_game.Port}");
        })
        { IsFullFor = _services.IsFullFor };
        // The alphabets take a while to load, and the world would wait for them.
        _ = Task.Run(() => Names.AreReadable("é"));
        _world.Start();
        Address = $"http://{host}:{_web.Port}";
    }

    public string Address { get; }

    /// <summary>For its keeper, who may miss some: what is lost as a whole leaves no other trace.</summary>
    public string Holdings => $"Accounts: {_store.Count(Account.Kind)}, characters: {_store.Count(Character.Kind)}, "
        + $"guilds: {_store.Count(Guild.Kind)}, offers: {_store.Count(Offer.Kind)}.";

    /// <summary>The name by which players find the gates, when it is another one than that of the web door.</summary>
    public string? PublicName { get; set; }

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
