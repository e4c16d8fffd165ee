using System.Net;

namespace OrrinKRAE.Server.Tests;

/// <summary>A world in which nothing happens but what a test wishes: its clock stands still.</summary>
public sealed class Harbour : IDisposable
{
    private readonly string _folder;

    public Harbour() : this(Directory.CreateTempSubdirectory("krae-promise").FullName)
    {
    }

    private Harbour(string folder)
    {
        _folder = folder;
        Store = new Store(_folder);
        World = new World(Rules, new Accounts(Store, _folder), Store, ServerFixture.Content);
        var sessions = new Sessions();
        Requests = new RequestTable(World, sessions);
        Services = new ServiceGate(IPAddress.Loopback, 0, sessions, World);
    }

    public static Rules Rules { get; } = Rules.Read(ServerFixture.Content);

    public Store Store { get; }

    public World World { get; }

    public RequestTable Requests { get; }

    public ServiceGate Services { get; }

    /// <summary>Ends this world, and begins another one on what it saved.</summary>
    public Harbour BeginAnew()
    {
        End();
        return new Harbour(_folder);
    }

    /// <summary>Writes down who may not play, and why.</summary>
    public void Ban(string line) => File.WriteAllText(Path.Combine(_folder, "banned.txt"), line);

    /// <summary>Until it is closed nobody else can read who may not play.</summary>
    public FileStream HoldBans() =>
        new(Path.Combine(_folder, "banned.txt"), FileMode.Open, FileAccess.ReadWrite, FileShare.None);

    private void End()
    {
        Services.Dispose();
        World.Dispose();
        Store.Dispose();
    }

    public void Dispose()
    {
        End();
        Directory.Delete(_folder, recursive: true);
    }
}
