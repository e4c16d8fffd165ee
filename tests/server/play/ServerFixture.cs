using System.Net;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace OrrinKRAE.Server.Tests;

/// <summary>A server on the loopback address with the real content and an empty folder for its state.</summary>
public sealed class ServerFixture : IDisposable
{
    private readonly string _data = Directory.CreateTempSubdirectory("krae-server").FullName;
    private GameServer _server;

    public ServerFixture() => _server = Start();

    public string Address => _server.Address;

    /// <summary>The day on the server. It only ends when a test says so, whatever the time is.</summary>
    public long Day { get; set; } = 1;

    /// <inheritdoc cref="GameServer.GivesPlenty"/>
    public bool GivesPlenty { set => _server.GivesPlenty = value; }

    /// <summary>Ends the server and starts it again on what it saved.</summary>
    public void Restart()
    {
        _server.Dispose();
        _server = Start();
    }

    /// <summary>Makes accounts for more than may come at once from one house.</summary>
    /// <param name="silver">What each has earned already with a character of that name; none has one without it.</param>
    public void Register(string[] names, int silver = 0)
    {
        _server.Dispose();
        Register(_data, names, silver);
        _server = Start();
    }

    public static void Register(string data, string[] names, int silver = 0)
    {
        using var store = new Store(data);
        var accounts = new Accounts(store, data);
        Parallel.ForEach(names, name => accounts.LogIn(name, "secret"));
        foreach (string name in silver > 0 ? names : [])
            accounts.Add(new Character
            {
                Id = store.NextId(), Account = name.ToLowerInvariant(), Name = name, Money = { [SharedRules.TradeZeze] = silver },
            });
        store.Commit();
    }

    /// <summary>Makes somebody's character, and changes it before the server runs again.</summary>
    public async Task PrepareAsync(string name, Action<JsonNode> change)
    {
        (await Visitor.ComeAsync(Address, name)).Dispose();
        Restart(name, change);
    }

    /// <summary>Changes somebody's character while the server is away.</summary>
    public void Restart(string name, Action<JsonNode> change) =>
        Restart<Character>(Character.Kind, character => (string?)character["Name"] == name, change);

    /// <summary>Changes a record of some kind while the server is away.</summary>
    public void Restart<T>(string kind, Predicate<JsonNode> which, Action<JsonNode> change) where T : IRecord
    {
        _server.Dispose();
        using (var store = new Store(_data))
        {
            JsonNode record = store.Read<T>(kind).Select(record => JsonSerializer.SerializeToNode(record)!)
                .Last(record => which(record));
            change(record);
            store.Write(record.Deserialize<T>()!);
        }
        _server = Start();
    }

    /// <summary>A web door of its own that sends everybody to other gates.</summary>
    public WebDoor OpenDoor(string gate, out string address)
    {
        string data = Path.Combine(_data, Path.GetRandomFileName());
        var door = new WebDoor(IPAddress.Loopback, 0, new Accounts(new Store(data), data), Content, _ => (gate, gate));
        address = $"http://127.0.0.1:{door.Port}";
        return door;
    }

    public void Dispose()
    {
        _server.Dispose();
        Directory.Delete(_data, recursive: true);
    }

    /// <summary>Writes down who may not play, and why.</summary>
    public void Ban(string line) => File.WriteAllText(Path.Combine(_data, "banned.txt"), line);

    /// <summary>A second server on the same content, with room for so many.</summary>
    public GameServer OpenSmall(int players, string host = "127.0.0.1") =>
        new(Content, Directory.CreateDirectory(Path.Combine(_data, "small")).FullName, host, 0, 0, 0, players);

    /// <summary>The folder's name is written as a shell completes it.</summary>
    private GameServer Start() => new(Content + Path.DirectorySeparatorChar, _data, "127.0.0.1", 0, 0, 0) { Today = () => Day };

    public static string Content => Path.Combine(Root, "build", "content");

    private static string Root
    {
        get
        {
            string folder = AppContext.BaseDirectory;
            while (!File.Exists(Path.Combine(folder, "OrrinKRAE.slnx")))
                folder = Path.GetDirectoryName(folder)
                    ?? throw new DirectoryNotFoundException("This test runs inside the project's folder.");
            return folder;
        }
    }
}
