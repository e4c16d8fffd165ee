using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>
/// The platform under a game: everything it calls on, and the order of a frame. Without a window it runs the same way,
/// one <see cref="Frame"/> at a time, and draws nothing. Until it is disposed, what its thread awaits goes on only in its
/// frames: a test makes its host itself, since the runner would wait for ever for what a host of the test's class still loads.
/// </summary>
public sealed class Host : IDisposable
{
    private readonly SynchronizationContext? _before = SynchronizationContext.Current;
    private readonly Action _route;
    private readonly GlyphCache _glyphs = new();
    private Painter _painter;
    private ScreenPainter _screenPainter;
    private TextPainter _textPainter;
    private WorldPainter? _worldPainter;

    public Host(ContentFiles files, Settings settings)
    {
        Files = files;
        Settings = settings;
        Input = new Input(Clock);
        Scene = new Scene(Clock);
        Screen = new Screen(Scene, Input);
        _route = () => Screen.Pointers.Route(Input, TakenInFront);
        (_painter, _textPainter, _screenPainter) = MakePainters(null);
        SynchronizationContext.SetSynchronizationContext(MainThread);
    }

    public Clock Clock { get; } = new();

    public MainThread MainThread { get; } = new();

    public Input Input { get; }

    public Scene Scene { get; }

    public Screen Screen { get; }

    public ContentFiles Files { get; }

    public Settings Settings { get; }

    /// <summary>Small pictures for the screen, together.</summary>
    public Atlas Atlas { get; } = new();

    /// <summary>The letters of texts in the world.</summary>
    public FontFace? WorldFont { get; set; }

    /// <summary>The game's own part of a frame: after the input, before the awaited steps and the components.</summary>
    public Action? Tick { get; set; }

    /// <summary>Draws over everything else.</summary>
    public Action<Painter, TextPainter>? DrawOver { get; set; }

    /// <summary>Looks at the input before the screens do.</summary>
    public Action? BeforePointers { get; set; }

    /// <summary>Something lies before all else, so that nobody sees what he does: then it does nothing.</summary>
    public Func<bool> Covered { get; set; } = () => false;

    /// <summary>Pointers that something in front of the screens took.</summary>
    public Func<int, bool> TakenInFront { get; set; } = _ => false;

    public Gpu? Gpu { get; private set; }

    /// <summary>
    /// Frames follow one another without a pause. For moments in which the player waits, since what is awaited goes on once a
    /// frame.
    /// </summary>
    public bool Hurried { get; set; }

    /// <summary>Set to end the program after this frame.</summary>
    public bool Ended { get; set; }

    public void Frame(double seconds)
    {
        Clock.Step(seconds);
        Input.BeginFrame();
        if (Covered())
            Input.HoldBack();
        Screen.Resize();
        Log.Guard("The interface in front failed", BeforePointers);
        Log.Guard("The pointers failed", _route);
        Log.Guard("The game's frame failed", Tick);
        MainThread.Pump();
        Scene.Frame();
        Screen.Settle();
    }

    public void Dispose()
    {
        Scene.Root.Destroy();
        _worldPainter?.Dispose();
        SynchronizationContext.SetSynchronizationContext(_before);
    }

    internal void Attach(Gpu gpu)
    {
        Gpu = gpu;
        _worldPainter = new WorldPainter(gpu);
        (_painter, _textPainter, _screenPainter) = MakePainters(gpu);
    }

    /// <summary>Draws the world, what stands written in it, the screens, and what the game draws over them.</summary>
    internal void Draw()
    {
        Vector2 size = Input.ScreenSize;
        Gpu?.BeginFrame();
        _glyphs.Tidy();
        _worldPainter?.Draw(Scene, size);
        _painter.Begin(size);
        if (WorldFont is { } font)
        {
            foreach (Camera camera in Scene.Cameras)
            {
                if (camera.Target is not null)
                    continue;
                foreach (WorldText text in Scene.Texts)
                    text.Draw(_textPainter, camera, font);
            }
        }
        Screen.Draw(_screenPainter);
        DrawOver?.Invoke(_painter, _textPainter);
        _painter.End();
    }

    private (Painter, TextPainter, ScreenPainter) MakePainters(Gpu? gpu)
    {
        var painter = new Painter(gpu);
        var text = new TextPainter(painter, _glyphs);
        return (painter, text, new ScreenPainter(painter, text));
    }
}
