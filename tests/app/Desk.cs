using System.Diagnostics;
using System.Numerics;
using OrrinKRAE.Server.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Screens without a window, a server or a world to see. It must be put away before the test ends: until then this
/// thread belongs to it.</summary>
public sealed class Desk : IDisposable
{
    /// <param name="data">Downloaded files, which come before the shipped ones.</param>
    /// <param name="content">The shipped ones, when they aren't the game's own.</param>
    public Desk(string data = "none", string? content = null)
    {
        Host = new Host(new ContentFiles(content ?? ServerFixture.Content, data), new Settings(null));
        Host.Input.ScreenSize = new Vector2(1920, 1080);
        Ui = new GameUi(Host);
        Until(() => Ui.Assets.HasUi);
    }

    public Host Host { get; }

    public GameUi Ui { get; }

    public SceneObject Layer => Ui.LayerRoot(UiLayer.Popup);

    public void Dispose() => Host.Dispose();

    public UiContext Game(GameDataStore? data = null, GameClient? client = null, IQuestions? questions = null,
        WorldState? world = null)
    {
        world ??= new WorldState(() => 0);
        return new UiContext
        {
            Ui = Ui, Data = data!, Clock = Host.Clock, World = world, Settings = Host.Settings,
            Messages = new Messages(Host.Clock), Questions = questions ?? new Dialogs(Ui),
            Client = client!, Player = new PlayerController(client!, world, Host.Clock),
            View = null!, Minimap = null!, Quests = null!, Sound = null!,
        };
    }

    /// <summary>What a game knows whose content somebody else has made.</summary>
    public static async Task<GameDataStore> ForeignAsync(string rules, string activities = "{}")
    {
        string content = Directory.CreateTempSubdirectory("krae-foreign").FullName;
        Directory.CreateDirectory(Path.Combine(content, "data"));
        File.WriteAllText(Path.Combine(content, "data", "gamedata.json"), rules);
        File.WriteAllText(Path.Combine(content, "data", "minigames.json"), activities);
        File.Copy(Path.Combine(ServerFixture.Content, "data", "index.json"), Path.Combine(content, "data", "index.json"));
        GameDataStore data = await GameDataStore.LoadAsync(new ContentFiles(content, "none"));
        Directory.Delete(content, recursive: true);
        return data;
    }

    /// <summary>The whole game as somebody sees it who is in the world, but for its pictures.</summary>
    public UiContext Game(Visitor visitor, GameDataStore data) => Game(visitor.Client, visitor.World, data);

    public UiContext Game(GameClient client, WorldState world, GameDataStore data)
    {
        UiContext game = null!;
        return game = new UiContext
        {
            Ui = Ui, Data = data, Clock = Host.Clock, World = world, Settings = Host.Settings,
            Messages = new Messages(Host.Clock), Questions = new Dialogs(Ui), Client = client,
            Player = new PlayerController(client, world, Host.Clock),
            View = new WorldView(Host), Minimap = new Minimap(Host.Files), Sound = new SoundPlayer(Host, new Mixer()),
            Quests = new QuestDriverHost { Driver = new QuestDriver(client, world, data.Rules, Host.Clock) },
            OpenByName = name => Ui.Open(UiRegistry.CreatePanel(name, game)!),
        };
    }

    /// <summary>Taps the last element of a name that can be seen.</summary>
    public void Tap(string name)
    {
        SceneObject? Find() => Ui.LayerRoot(UiLayer.Popup).Parent!.Collect<Button>()
            .LastOrDefault(button => button.Running && button.Object.Name == name)?.Object;
        Until(() => Find() is not null);
        Find()!.Get<Button>()!.Click();
        Frame();
    }

    public void Frame()
    {
        Host.Frame(0.01);
        Ui.Tick();
        Thread.Sleep(1);
    }

    public void Until(Func<bool> condition)
    {
        for (var waited = Stopwatch.StartNew(); !condition() && waited.Elapsed < Visitor.Patience;)
            Frame();
        Assert.True(condition());
    }
}
