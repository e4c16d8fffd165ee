/*
 * Runs a game server on a temporary folder and a client with a window against it, both in this
 * process, for benches that need a real world. The constructor returns only when the role has
 * entered the world and the interface has its assets. After that nothing moves by itself: Steps
 * and Wait drive the frames, and Listen brings the server's news into the world.
 */
using OrrinKRAE.Server;

namespace OrrinKRAE.Bench;

/// <summary>Somebody who owns plenty, in the world of a server of his own, and the game as he sees it.</summary>
public sealed class BenchWorld : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("krae-bench").FullName;
    private readonly GameServer _server;

    public BenchWorld(string content, string title)
    {
        _server = new GameServer(content, _folder, "127.0.0.1", 0, 0, 0) { GivesPlenty = true };
        Host = new Host(new ContentFiles(content, "none"), new Settings(null));
        Window = new Window(Host, title, 1280, 720);
        // The server, Host and Window must exist by now: ComeAsync uses the first two, and Wait
        // steps the window while it runs.
        Game = Wait(ComeAsync());
        Wait(() => Game.Ui.Assets.HasUi);
        Host.WorldFont = Game.Ui.Assets.Font;
    }

    public Host Host { get; }

    public Window Window { get; }

    public UiContext Game { get; }

    public void Steps(int frames)
    {
        for (int i = 0; i < frames; i++)
            Window.Step(0.016);
    }

    /// <summary>
    /// There is no time limit, so the condition must come true through the frames or through work
    /// done elsewhere.
    /// </summary>
    public void Wait(Func<bool> done)
    {
        while (!done())
            Window.Step(0.016);
    }

    public T Wait<T>(Task<T> task)
    {
        Wait(() => task.IsCompleted);
        // The task is complete, so this doesn't block; if it failed, its own exception is thrown
        // and not an AggregateException.
        return task.GetAwaiter().GetResult();
    }

    /// <summary>Takes in what the server has told since.</summary>
    public void Listen()
    {
        while (Game.Client.Inbox.TryDequeue(out ClientEvent? news))
            Game.World.Apply(news);
    }

    public void Dispose()
    {
        Game.Dispose();
        Game.Client.Dispose();
        Window.Dispose();
        Host.Dispose();
        // The server goes after its client and before its folder, where its data lies.
        _server.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    private async Task<UiContext> ComeAsync()
    {
        GameDataStore data = await GameDataStore.LoadAsync(Host.Files);
        var world = new WorldState(() => Host.Clock.Real);
        var client = new GameClient(_server.Address, await GameClient.FetchGateKeyAsync(_server.Address));
        await client.LoginAsync("owner", "secret");
        await client.EnterGateAsync();
        await client.CreateRoleAsync("Owner", 1000, 1, 701);
        // The folder was new, so the role made just above is the only one.
        await client.EnterWorldAsync(client.Roles[0].Id);
        var ui = new GameUi(Host);
        return new UiContext
        {
            Ui = ui, Client = client, World = world, Data = data, Player = new PlayerController(client, world, Host.Clock),
            View = new WorldView(Host), Maps = new Icons(Host.Files, "minimap"), Sound = new SoundPlayer(Host, new Mixer()),
            QuestDriver = new QuestDriver(client, world, data.Rules, Host.Clock),
            Clock = Host.Clock, Settings = Host.Settings, Messages = new Messages(Host.Clock), Questions = new Dialogs(ui),
        };
    }
}
