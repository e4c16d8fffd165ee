using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;
using OrrinKRAE.Server.Tests;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// Screens without a window, a server or a world to see. It must be put away before the test ends: until then this thread
/// belongs to it.
/// </summary>
public sealed class Desk : IDisposable
{
    /// <summary>What hasn't come after so many frames and seconds never will.</summary>
    private const int FramesOfPatience = 2000, SecondsOfPatience = 8;
    private const double AFrame = 0.01, Moment = 0.0001;

    private readonly (Painter Painter, TextPainter Text) _paper = MakePaper();
    private Messages? _messages;
    private string _told = "";

    /// <param name="data">Downloaded files, which come before the shipped ones.</param>
    /// <param name="content">The shipped ones, when they aren't the game's own.</param>
    public Desk(string data = "none", string? content = null)
    {
        Host = new Host(new ContentFiles(content ?? ServerFixture.Content, data), new Settings(null));
        Host.Input.ScreenSize = new Vector2(1920, 1080);
        Ui = new GameUi(Host);
        Until(() => Ui.Assets.HasUi);
    }

    /// <summary>With screens that somebody else drew, all alike.</summary>
    public static Desk With(string drawn, params string[] screens)
    {
        string folder = Directory.CreateTempSubdirectory("krae-drawn").FullName;
        string place = Directory.CreateDirectory(Path.Combine(folder, "ui", "prefabs")).FullName;
        foreach (string screen in screens)
            File.WriteAllText(Path.Combine(place, screen + ".json"), drawn);
        var desk = new Desk(folder);
        Directory.Delete(folder, recursive: true);
        return desk;
    }

    public Host Host { get; }

    public GameUi Ui { get; }

    /// <summary>What would be heard.</summary>
    public Mixer Mixer { get; } = new();

    public SceneObject Layer => Ui.LayerRoot(UiLayer.Popup);

    /// <summary>How the player has left the world.</summary>
    public string Left { get; private set; } = "";

    /// <summary>What was opened last by its name.</summary>
    public string Opened { get; private set; } = "";

    public void Dispose() => Host.Dispose();

    public UiContext Game(GameDataStore? data = null, GameClient? client = null, IQuestions? questions = null,
        WorldState? world = null)
    {
        world ??= new WorldState(() => 0);
        // Nobody answers it.
        client ??= new GameClient("http://localhost", ScriptedServer.Pem);
        return new UiContext
        {
            Ui = Ui, Data = data!, Clock = Host.Clock, World = world, Settings = Host.Settings,
            Messages = _messages = new Messages(Host.Clock), Questions = questions ?? new Dialogs(Ui),
            Client = client, Player = new PlayerController(client, world, Host.Clock),
            View = null!, Maps = null!, QuestDriver = null!, Sound = null!,
        };
    }

    /// <summary>What the game knows from its own content.</summary>
    public static Task<GameDataStore> OwnAsync() => GameDataStore.LoadAsync(new ContentFiles(ServerFixture.Content, "none"));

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

    /// <param name="mute">Whatever would be heard fails.</param>
    public UiContext Game(GameClient client, WorldState world, GameDataStore data, bool mute = false)
    {
        UiContext game = null!;
        return game = new UiContext
        {
            Ui = Ui, Data = data, Clock = Host.Clock, World = world, Settings = Host.Settings,
            Messages = _messages = new Messages(Host.Clock), Questions = new Dialogs(Ui), Client = client,
            Player = new PlayerController(client, world, Host.Clock),
            View = new WorldView(Host), Maps = new Icons(Host.Files, "minimap"),
            Sound = mute ? null! : new SoundPlayer(Host, Mixer),
            QuestDriver = new QuestDriver(client, world, data.Rules, Host.Clock),
            OpenByName = name => Ui.Open(UiRegistry.CreatePanel(Opened = name, game)!),
            SwitchCharacter = () => Left = "for another character", LogOut = () => Left = "for good",
        };
    }

    /// <summary>A stay in the harbour, whose server says whatever a test wants.</summary>
    public Visit Begin(ScriptedWorld world, GameDataStore data, float x = 0, bool mute = false)
    {
        var state = new WorldState(() => Host.Clock.Real) { SceneEntry = 101 };
        state.Place(1001, x, 0);
        while (world.Client.Inbox.TryDequeue(out _))
        {
        }
        return new Visit(Game(world.Client, state, data, mute));
    }

    /// <summary>Where no window is.</summary>
    public const string Beside = "beside it";

    /// <summary>Before a name: something may lie over it.</summary>
    public const string Behind = "behind: ";

    /// <summary>The key: it ends what is written, or presses the main button.</summary>
    public const string Return = "Return";

    /// <summary>Plain windows in front of the screens, if there are any: they are known by what they say.</summary>
    public Gui? Plain { get; private set; }

    /// <summary>Without pictures each thing in them is called by its name.</summary>
    public Ui PlainWindows(UiContext game)
    {
        Plain = new Gui(Host, Ui.Assets.Font);
        return new Ui(Plain, new Skin(Plain), new Icons(Host.Files, "none"), game.Sound) { Game = game };
    }

    /// <summary>All parts of a kind that can be seen.</summary>
    public IEnumerable<T> Seen<T>() where T : Component => Host.Scene.Root.Collect<T>().Where(part => part.Running);

    /// <summary>Taps the last element of a name that can be seen.</summary>
    public void Tap(string name)
    {
        Button? Find() => Seen<Button>().LastOrDefault(button => button.Object.Name == name);
        Until(() => Find() is not null);
        Find()!.Click();
        Frame();
    }

    /// <summary>Every text that can be seen.</summary>
    public string Texts => string.Join(" | ", Seen<Label>().Where(label => label.Text.Length > 0)
        .Select(label => Visible(label.Text)).Concat(Said().Select(said => said.Text)));

    /// <summary>
    /// All that is to be seen, piece by piece: its words, and whether one can press it. Pictures count before they are loaded,
    /// and the cursor, which goes and comes, never.
    /// </summary>
    public string[] Sight => [.. Seen<LayoutRect>().Select(rect => rect.Object)
        .Where(part => part.Get<Graphic>() is not null && part.Name != "caret")
        .Select(part => part.Name + (part.Get<Label>() is { } label ? $" '{Visible(label.Text)}' {label.Color}" : "")
            + (part.Get<Button>() is { Interactable: false } ? " off" : ""))];

    /// <summary>And what the player was told in passing since his last tap, though it may be gone by now.</summary>
    public string Read => $"{Texts} | {_told}";

    /// <summary>
    /// A finger taps where a text stands, or what goes by that name: the last of several, which lies in front, or the one that is
    /// meant by "name #2".
    /// </summary>
    /// <param name="times">Otherwise he clicks twice, but once on what counts each.</param>
    /// <param name="before">What happens before the last of several taps.</param>
    public void Touch(string what, int times = 0, Action? before = null)
    {
        // What has no picture yet lets the finger through.
        Until(() => what == Return || PlaceOf(what) is not null, $"'{what}' can't be tapped.");
        // What has just opened grows into its place, and right after another tap this one would be half of a double tap.
        Host.Frame(1);
        _told = "";
        if (what == Return)
        {
            for (times = Math.Max(1, times); times > 0; times--)
                PressReturn();
            return;
        }
        Vector2 place = PlaceOf(what)!.Value;
        for (int i = 1; i <= Math.Max(1, times); i++)
        {
            if (i == times)
                before?.Invoke();
            TapAt(place);
        }
        if (times == 0 && !Host.Input.CountsEach)
            TapAt(place);
    }

    public void TapAt(Vector2 place)
    {
        Host.Input.Press(0, place);
        Frame();
        Host.Input.Release(0, place);
        Frame();
    }

    private void PressReturn()
    {
        if (Host.Input.TextFocus is null)
            Ui.Confirm();
        Host.Input.KeyDown(Key.Enter);
        Frame();
        Host.Input.KeyUp(Key.Enter);
        Frame();
    }

    /// <summary>A tap on it would be heard.</summary>
    public bool Offers(string what) => PlaceOf(what) is not null;

    /// <summary>Writes where the cursor is.</summary>
    public void Write(string text)
    {
        // A plain field gets it as it is drawn.
        Said();
        Host.Input.Type(text);
        Frame();
    }

    private static string Visible(string text) => text.Replace($"{TextLayout.Apart}", "");

    /// <summary>What stands in plain windows. Whatever can't be pressed is faint.</summary>
    public List<(string Text, Vector2 Middle, bool Faint)> Said()
    {
        var said = new List<(string, Vector2, bool)>();
        if (Plain is null)
            return said;
        Plain.Said = (text, place) => said.Add((Visible(text), place.Center, !Plain.Enabled));
        _paper.Painter.Begin(Host.Input.ScreenSize);
        Host.DrawOver!(_paper.Painter, _paper.Text);
        return said;
    }

    private Vector2? PlaceOf(string what)
    {
        if (what == Beside)
            return new Vector2(8, 8);
        int number = 0;
        if (what.Split(" #") is [var name, var count])
            (what, number) = (name, int.Parse(count, CultureInfo.InvariantCulture));
        if (what.StartsWith(Behind, StringComparison.Ordinal))
        {
            Quad corners = Seen<LayoutRect>().Where(rect => rect.Object.Name == what[Behind.Length..])
                .ElementAt(Math.Max(0, number - 1)).Corners;
            return (corners.A + corners.C) / 2;
        }
        if (Said() is { Count: > 0 } said)
        {
            Vector2[] places = [.. said.Where(one => one.Text == what).Select(one => one.Middle)];
            if (places.Length == 0)
                places = [.. said.Where(one => one.Text.Contains(what, StringComparison.Ordinal)).Select(one => one.Middle)];
            return places.Length == 0 ? null : places[number == 0 ? ^1 : number - 1];
        }
        SceneObject[] all = [.. Seen<Label>().Where(label => label.Text == what).Select(label => label.Object)];
        if (all.Length == 0)
            all = [.. Seen<LayoutRect>().Select(rect => rect.Object).Where(element => element.Name == what)];
        if (number > 0)
            all = [.. all.Skip(number - 1).Take(1)];
        // While the last button has no picture yet, nobody means one that lies behind it.
        return Array.FindLast(all, element => ButtonAt(element) is not null && AlphaGroup.Lets(element)) is { } button
            ? PlaceOf(Host, button)
            : all.Reverse().Select(element => PlaceOf(Host, element)).FirstOrDefault(place => place is not null);
    }

    /// <summary>Its middle, if a tap there means it.</summary>
    public static Vector2? PlaceOf(Host host, SceneObject element)
    {
        Quad corners = element.Rect!.Corners;
        Vector2 middle = (corners.A + corners.C) / 2;
        SceneObject? own = ButtonAt(element), met = ButtonAt(host.Screen.Hit(middle));
        if (met is null || own is not null)
            return met is not null && met == own ? middle : null;
        // A button may lie over the texts of its cell, but the ground of a whole window is none.
        Vector2 size = met.Rect!.Corners.C - met.Rect.Corners.A, half = host.Input.ScreenSize / 2;
        return IsIn(met, element) || ((size.X < half.X || size.Y < half.Y) && IsIn(element, met.Parent!)) ? middle : null;
    }

    /// <summary>What hears a tap on an element: itself, or what it lies in.</summary>
    private static SceneObject? ButtonAt(SceneObject? element) =>
        element is null || element.Get<IClickHandler>() is not null ? element : ButtonAt(element.Parent);

    private static bool IsIn(SceneObject? inner, SceneObject outer) =>
        inner is not null && (inner == outer || IsIn(inner.Parent, outer));

    private static (Painter, TextPainter) MakePaper()
    {
        var painter = new Painter(null);
        return (painter, new TextPainter(painter, new GlyphCache()));
    }

    public void Frame(double seconds = AFrame)
    {
        Host.Frame(seconds);
        Ui.Tick();
        if (_messages?.Now is { Length: > 0 } told)
            _told = told;
        Thread.Sleep(1);
    }

    /// <summary>Whoever waits in vain says for what, and what one reads then.</summary>
    public void Until(Func<bool> condition, string? otherwise = null,
        [CallerArgumentExpression(nameof(condition))] string awaited = "")
    {
        Wait(FramesOfPatience, condition);
        if (!condition())
            Assert.Fail($"{otherwise ?? $"This never comes: {awaited}."} One reads: {Read}");
    }

    /// <summary>Meanwhile the game's clock all but stands still: nobody strikes again, and nothing runs out.</summary>
    public void Await(Task answers)
    {
        for (var waited = Stopwatch.StartNew(); !answers.IsCompleted; Frame(Moment))
            Assert.True(waited.Elapsed < Visitor.Patience, "The server does not answer.");
    }

    /// <summary>
    /// Only frames count in which all pictures are there and somebody else could work, too: on a busy machine files and answers
    /// wait for a thread. The game's clock waits with them.
    /// </summary>
    public void Wait(int frames, Func<bool>? until = null)
    {
        Task others = Task.CompletedTask;
        var waited = Stopwatch.StartNew();
        while (until?.Invoke() != true && waited.Elapsed < Visitor.Patience
            && (frames > 0 || (until is not null && waited.Elapsed.TotalSeconds < SecondsOfPatience)))
        {
            bool counts = others.IsCompleted && Ui.Assets.HasPictures;
            if (counts)
                (frames, others) = (frames - 1, Task.Run(() => { }));
            Frame(counts ? AFrame : Moment);
        }
    }
}
