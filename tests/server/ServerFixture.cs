using System.Text.Json.Nodes;

namespace OrrinKRAE.Server.Tests;

/// <summary>A server on the loopback address with the real content and an empty folder for its state.</summary>
public sealed class ServerFixture : IDisposable
{
    private readonly string _data = Directory.CreateTempSubdirectory("krae-server").FullName;
    private GameServer _server;

    public ServerFixture() => _server = Start();

    public string Address => _server.Address;

    /// <summary>Ends the server and starts it again on what it saved, or on what a test makes of that.</summary>
    public void Restart(Action<JsonNode>? edit = null)
    {
        _server.Dispose();
        if (edit is not null)
        {
            string file = Path.Combine(_data, "server.json");
            JsonNode state = JsonNode.Parse(File.ReadAllText(file))!;
            edit(state);
            File.WriteAllText(file, state.ToJsonString());
        }
        _server = Start();
    }

    /// <summary>A web door of its own that sends everybody to other gates.</summary>
    public WebDoor OpenDoor(string gate, out string address)
    {
        var door = new WebDoor("127.0.0.1", 0, new Accounts(Path.Combine(_data, Path.GetRandomFileName())), Content, () => (gate, gate));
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
    public GameServer OpenSmall(int players) => new(Content, Directory.CreateDirectory(Path.Combine(_data, "small")).FullName, "127.0.0.1", 0, 0, 0, players);

    private GameServer Start() => new(Content, _data, "127.0.0.1", 0, 0, 0);

    public static string Content => Path.Combine(Root, "build", "content");

    private static string Root
    {
        get
        {
            string folder = AppContext.BaseDirectory;
            while (!File.Exists(Path.Combine(folder, "OrrinKRAE.slnx")))
                folder = Path.GetDirectoryName(folder) ?? throw new DirectoryNotFoundException("This test runs inside the project's folder.");
            return folder;
        }
    }
}
