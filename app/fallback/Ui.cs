using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>The plain windows, of which one is open at a time, and what they are made with.</summary>
public sealed partial class Ui
{
    private readonly Icons _icons;
    private readonly SoundPlayer _sound;
    private Window? _window;

    public Ui(Gui gui, Skin skin, Icons icons, SoundPlayer sound)
    {
        (Gui, Skin, _icons, _sound) = (gui, skin, icons, sound);
        Questions = new PlainQuestions(this);
    }

    public Gui Gui { get; }

    public Skin Skin { get; }

    public PlainQuestions Questions { get; }

    /// <summary>The present stay in the world; none before it.</summary>
    public UiContext? Game { get; set; }

    /// <summary>Something lies over the world: it gets neither taps nor steps.</summary>
    public bool Covers => _window is not null || Questions.Asking;

    public bool Shows(Window window) => _window == window;

    public void Open(Window? window)
    {
        _sound.Play(window is null ? SoundPlayer.Close : SoundPlayer.Click);
        _window = window;
        if (Game is not null)
            window?.OnOpen(Game);
    }

    /// <summary>One press of the back key closes one thing. False when there was none.</summary>
    public bool Back()
    {
        if (Questions.Asking)
            Questions.Forget();
        else if (_window is not null)
            _window = null;
        else
            return false;
        return true;
    }

    /// <summary>Nothing of the last visit may be answered in the next one.</summary>
    public void Forget()
    {
        Questions.Forget();
        _window = null;
    }

    /// <summary>The open window, and before it what is being asked.</summary>
    public void DrawInFront(List<GuiRect> hud)
    {
        Gui.Covered = Questions.Asking;
        if (_window is { } window && Game is { } game)
            DrawWindow(hud, window, game);
        Gui.Covered = false;
        if (Questions.Asking)
        {
            Cover(hud, 0.55f);
            Questions.Draw();
            Gui.Block();
        }
    }

    /// <summary>Says something in passing: above the player or, while he reads, at the lower edge, which is free.</summary>
    public void Tell(string text, bool reads)
    {
        const float edge = 24, top = 126, least = 8;
        float widest = reads ? MathF.Min(1100, Gui.Width - least * 2) : 680,
            width = MathF.Min(widest, Gui.WidthOf(text, Skin.Message) + edge * 2 + 12),
            height = Gui.HeightOf(text, Skin.Message, width - edge * 2) + 16;
        var place = new GuiRect((Gui.Width - width) / 2, reads ? Skin.VirtualHeight - height : top, width, height);
        Skin.Frame(place);
        Gui.Label(place with { X = place.X + edge, Width = width - edge * 2 }, text, Skin.Message);
    }

    public bool OverWindow(Vector2 at) => _window is { } window && FrameOf(window).Contains(at);

    private GuiRect FrameOf(Window window)
    {
        Vector2 size = Vector2.Min(window.Size, new Vector2(Gui.Width - 20, Skin.VirtualHeight - 20));
        return new GuiRect((Gui.Width - size.X) / 2, (Skin.VirtualHeight - size.Y) / 2, size.X, size.Y);
    }

    private void Cover(List<GuiRect> hud, float shade)
    {
        var canvas = new GuiRect(0, 0, Gui.Width, Skin.VirtualHeight);
        hud.Add(canvas);
        Gui.Fill(canvas, Color.Black.Fade(shade));
    }

    private void DrawWindow(List<GuiRect> hud, Window window, UiContext game)
    {
        Cover(hud, 0.45f);
        GuiRect frame = FrameOf(window);
        Skin.Frame(frame);
        Gui.Label(new GuiRect(frame.X + 20, frame.Y + 10, frame.Width - 140, 44), window.Title, Skin.Heading);
        bool close;
        if (Skin.CloseIcon is { } icon)
        {
            var place = new GuiRect(frame.Right - 64, frame.Y + 6, 56, 56);
            Gui.Picture(place, icon, keepAspect: true);
            close = Gui.Button(place, "");
        }
        else
            close = Button(new GuiRect(frame.Right - 110, frame.Y + 8, 100, 50), "Close");
        if (close)
            _window = null;
        else
            window.Draw(new GuiRect(frame.X + 16, frame.Y + 66, frame.Width - 32, frame.Height - 80), this, game);
        Gui.Block();
    }
}
