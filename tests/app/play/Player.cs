using System.Diagnostics;
using System.Numerics;
using Google.Protobuf;
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Sits before the whole game, which runs without a window, and uses it by what can be seen on its screens.</summary>
public sealed class Player : IDisposable
{
    private readonly Stopwatch _clock = Stopwatch.StartNew();
    private readonly Mixer _mixer = new();
    private readonly App _app;
    private readonly Gui _plain;
    private readonly string? _ownData;
    private double _last;
    private (Vector2 At, double Time) _tapped = (default, double.NegativeInfinity);

    /// <param name="data">What his machine keeps, if somebody looks at it later.</param>
    /// <param name="phone">He sits before one, which fetches what the game lacks.</param>
    public Player(string server, string? data = null, string? content = null, bool phone = false)
    {
        data ??= _ownData = Directory.CreateTempSubdirectory("krae-player").FullName;
        Host = new Host(new ContentFiles(content ?? ServerFixture.Content, Path.Combine(data, "content")),
            new Settings(Path.Combine(data, "settings.json")));
        Host.Input.ScreenSize = new Vector2(1920, 1080);
        _app = new App(Host, _mixer, server, phone);
        _plain = (Gui)Host.DrawOver!.Target!;
    }

    public Host Host { get; }

    public App.Page Page => _app.Now;

    /// <summary>Every text on the screens, as far as it is shown.</summary>
    public IEnumerable<string> Texts =>
        Host.Scene.Root.Collect<Label>().Where(label => label is { Running: true, Text.Length: > 0 } && !Clear(label.Object))
            .Select(label => label.Text);

    /// <summary>What the plain pages and windows say, and where.</summary>
    public IReadOnlyList<(string Text, Vector2 Middle)> Plain
    {
        get
        {
            var said = new List<(string, Vector2)>();
            _plain.Said = (text, place) => said.Add((text, place.Center));
            Host.Draw();
            _plain.Said = null;
            return said;
        }
    }

    public void Dispose()
    {
        _app.Dispose();
        _mixer.Dispose();
        Host.Dispose();
        if (_ownData is not null)
            Directory.Delete(_ownData, recursive: true);
    }

    /// <summary>Where Ann will come into the world.</summary>
    internal static void StandAt(ScriptedServer server, float x, float y, float z) =>
        server.Instead[$"{MessageId.OwnEntity}"] = ScriptedServer.Message(MessageId.OwnEntity, new EntitySelf
        {
            Base = new EntityBase { Uuid = 1001, MovementInfo = new MovementInfo { Pos = new Vec3 { X = x, Y = y, Z = z } } }
        }.ToByteArray());

    public void Frame()
    {
        double now = _clock.Elapsed.TotalSeconds;
        Host.Frame(now - _last);
        _last = now;
        Thread.Sleep(2);
    }

    public void Until(Func<bool> condition, string otherwise)
    {
        for (TimeSpan end = _clock.Elapsed + Visitor.Patience; !condition(); Frame())
        {
            if (_clock.Elapsed > end)
                Assert.Fail($"{otherwise}. One reads: {string.Join(" | ", Texts.Concat(Plain.Select(said => said.Text)))}");
        }
        Frame();
    }

    /// <summary>The game goes on while somebody else is on his way.</summary>
    public T Await<T>(Task<T> other)
    {
        Until(() => other.IsCompleted, "the other did not come");
        return other.GetAwaiter().GetResult();
    }

    public void Await(App.Page page) => Until(() => Page == page, $"{page} does not show");

    public void Read(string text) =>
        Until(() => Texts.Any(shown => shown.Contains(text, StringComparison.Ordinal)), $"'{text}' does not show");

    /// <summary>Taps an element by its name; the last of several, which lies in front.</summary>
    public void Tap(string name) => Tap($"there is no {name}", () =>
        Host.Scene.Root.Collect<LayoutRect>().LastOrDefault(rect => rect.Running && rect.Object.Name == name)?.Object);

    /// <summary>Taps where a text stands; the last of several.</summary>
    public void TapText(string text) => Tap($"nothing says '{text}'", () =>
        Host.Scene.Root.Collect<Label>().LastOrDefault(label => label.Running && label.Text == text)?.Object);

    private void Tap(string otherwise, Func<SceneObject?> find)
    {
        Until(() => find() is not null, otherwise);
        // Screens that have just opened are still growing into their place, and what has no picture yet can't be pressed.
        for (int i = 0; i < 25 || (i < 1000 && find() is { } there && Desk.PlaceOf(Host, there) is null); i++)
            Frame();
        Quad corners = find()!.Rect!.Corners;
        Tap((corners.A + corners.C) / 2);
    }

    /// <summary>It can be looked through, with all that it stands in.</summary>
    private static bool Clear(SceneObject? element) =>
        element is not null && (element.Get<AlphaGroup>() is { Alpha: 0 } || Clear(element.Parent));

    /// <summary>One tap after the other: two at the same place are no double tap. Whoever is on his way arrives first.</summary>
    public void Tap(Vector2 at)
    {
        Until(() => !Host.Covered(), "nobody arrives");
        while (Vector2.Distance(at, _tapped.At) < 50 && Host.Clock.Game - _tapped.Time < Errand.Pause)
            Frame();
        _tapped = (at, Host.Clock.Game);
        Host.Input.Press(0, at);
        Frame();
        Host.Input.Release(0, at);
        Frame();
        Frame();
    }

    /// <summary>Taps a place on the canvas of the plain screens, which is 720 units high and counts from above.</summary>
    public void TapPlain(float x, float y)
    {
        LookAtPage();
        Tap(new Vector2(x, 720 - y) * 1.5f);
    }

    /// <summary>Taps where a plain page says something that begins so, as soon as it does.</summary>
    public void TapPlain(string text)
    {
        Vector2[] places = [];
        Until(() => (places = [.. Plain.Where(said => said.Text.StartsWith(text, StringComparison.Ordinal))
            .Select(said => said.Middle)]).Length > 0, $"no plain page says '{text}'");
        LookAtPage();
        Tap(places[^1]);
    }

    private void LookAtPage()
    {
        if (Page != App.Page.World)
            PlainReader.Look(_plain, Host, page: true);
    }

    /// <summary>Fills in the login and sends it off.</summary>
    public void LogIn(string account)
    {
        Write("Account_Input", account);
        Write("Password_Input", "secret");
        Tap("Enter_Btn");
    }

    /// <summary>Where Ann is known.</summary>
    public void Enter()
    {
        LogIn("ann");
        Tap("Login_Btn");
        Read("Enter the world");
        Press(Key.Enter);
        Await(App.Page.World);
        Until(() => !Host.Covered(), "she never arrives");
    }

    /// <summary>The game goes on until the server has heard it.</summary>
    internal void Say(ScriptedServer server, uint id, byte[]? body = null)
    {
        Task heard = Task.Run(() =>
        {
            while (server.Take() is not { Method: null } said || said.Id != id || body?.SequenceEqual(said.Body) == false)
            {
            }
        });
        Until(() => heard.IsCompleted, $"the server hears no {Wish.NameOf(id)}");
        heard.GetAwaiter().GetResult();
    }

    public void LogInPlainly(string account)
    {
        TapPlain(640, 297);
        Type(account);
        TapPlain(640, 381);
        Type("secret");
        Until(() => Plain.Any(said => said.Text == account), "his name is gone");
        TapPlain(640, 455);
    }

    public void Write(string field, string text)
    {
        Tap(field);
        Type(text);
    }

    /// <summary>Writes where the cursor is, in place of what stands there.</summary>
    public void Type(string text)
    {
        Host.Input.KeyDown(Key.A, control: true);
        Host.Input.KeyUp(Key.A);
        Host.Input.Type(text);
        Frame();
    }

    public void Press(Key key)
    {
        Host.Input.KeyDown(key);
        Host.Input.KeyUp(key);
        Frame();
    }
}
