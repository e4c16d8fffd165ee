using System.Globalization;
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>What plain windows are made with: lists, tabs, slots, questions, and the one window that is open.</summary>
public sealed class Ui(Gui gui, Skin skin, Icons icons, SoundPlayer sound) : IQuestions
{
    private const float DragSlop = 14, WheelStep = 20, PromptWidth = 600;

    private readonly Dictionary<int, float> _scrolls = [];
    private int _dragList = -1;
    private float _dragTravel;
    private Window? _window;
    private (string Text, Action Yes, string YesText, string? NoText, Action? No)? _question;
    private string _amountText = "";
    private long _amountMin = 1;
    private long _amountMax = 1;
    private string _amountField = "1";
    private Action<long>? _amountOk;
    private string _textAsk = "";
    private string _textField = "";
    private int _textLimit;
    private Action<string>? _textOk;

    public Gui Gui { get; } = gui;
    public Skin Skin { get; } = skin;
    public Icons Icons { get; } = icons;

    /// <summary>The present stay in the world; none before it.</summary>
    public UiContext? Game { get; set; }

    public GameClient? Client => Game?.Client;

    public WorldState? World => Game?.World;

    public GameDataStore? Data => Game?.Data;

    public PlayerState? Player => Game?.Me;

    public GameRules? Rules => Game?.Rules;

    public bool Asking => _question is not null || _amountOk is not null || _textOk is not null;

    /// <summary>Something lies over the world: it gets neither taps nor steps.</summary>
    public bool Covers => _window is not null || Asking;

    public bool Shows(Window window) => _window == window;

    public void Open(Window? window)
    {
        sound.Play(window is null ? SoundPlayer.Close : SoundPlayer.Click);
        _window = window;
        window?.OnOpen(this);
    }

    /// <summary>One press of the back key closes one thing. False when there was none.</summary>
    public bool Back()
    {
        if (Asking)
            ForgetQuestions();
        else if (_window is not null)
            _window = null;
        else
            return false;
        return true;
    }

    /// <summary>Nothing of the last visit may be answered in the next one.</summary>
    public void Forget()
    {
        ForgetQuestions();
        _window = null;
    }

    public void Toast(string text) => Game?.Toast(text);

    public void Do(Task<Answer> request, string? done = null, Action? then = null) => Game?.Do(request, done, then);

    public void Ask(string text, Action yes) => Confirm(text, yes, "", "Yes", "No", null);

    public void AskAmount(string text, long most, Action<long> ok, long start = 1) => AskNumber(text, 1, most, start, ok);

    public void Confirm(string text, Action yes, string title, string yesText, string? noText, Action? no) => _question = (text, yes, yesText, noText, no);

    public void AskText(string title, string placeholder, int most, Action<string> ok, string start) => (_textAsk, _textLimit, _textOk, _textField) = (title, most, ok, start);

    public void AskNumber(string title, long least, long most, long start, Action<long> ok)
    {
        (_amountMin, _amountMax) = (least, Math.Max(least, most));
        (_amountText, _amountOk, _amountField) = (title, ok, Digits(Math.Clamp(start, _amountMin, _amountMax)));
    }

    /// <summary>The open window, and before it what is being asked.</summary>
    public void DrawInFront(List<GuiRect> hud)
    {
        Gui.Covered = Asking;
        DrawWindow(hud);
        Gui.Covered = false;
        DrawQuestion(hud);
    }

    private void ForgetQuestions() => (_question, _amountOk, _textOk) = (null, null, null);

    /// <summary>The frame around the open window.</summary>
    private void DrawWindow(List<GuiRect> hud)
    {
        if (_window is not { } window)
            return;
        var canvas = new GuiRect(0, 0, Gui.Width, Skin.VirtualHeight);
        hud.Add(canvas);
        Gui.Fill(canvas, Color.Black.Fade(0.45f));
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
            close = Gui.Button(new GuiRect(frame.Right - 110, frame.Y + 8, 100, 50), "Close", Skin.Button);
        if (close)
            _window = null;
        else
            window.Draw(new GuiRect(frame.X + 16, frame.Y + 66, frame.Width - 32, frame.Height - 80), this);
        Gui.Block();
    }

    public GuiRect FrameOf(Window window)
    {
        Vector2 size = Vector2.Min(window.Size, new Vector2(Gui.Width - 20, Skin.VirtualHeight - 20));
        return new GuiRect((Gui.Width - size.X) / 2, (Skin.VirtualHeight - size.Y) / 2, size.X, size.Y);
    }

    public bool OverWindow(Vector2 at) => _window is { } window && FrameOf(window).Contains(at);

    private void DrawQuestion(List<GuiRect> hud)
    {
        if (!Asking)
            return;
        var canvas = new GuiRect(0, 0, Skin.Width, Skin.VirtualHeight);
        hud.Add(canvas);
        Gui.Fill(canvas, Color.Black.Fade(0.55f));
        float x = Skin.Width / 2 - PromptWidth / 2;
        Skin.Frame(new GuiRect(x, 220, PromptWidth, 280));
        GuiRect yes = new(x + 40, 410, 240, 66), no = new(x + 320, 410, 240, 66);
        if (_question is { } question)
        {
            Gui.Label(new GuiRect(x + 24, 244, 552, 150), question.Text, Skin.RichLabel);
            if (Gui.Button(yes, question.YesText, Skin.Button))
            {
                _question = null;
                question.Yes();
            }
            else if (question.NoText is { } refuse && Gui.Button(no, refuse, Skin.Button))
            {
                _question = null;
                question.No?.Invoke();
            }
        }
        else if (_textOk is { } take)
        {
            Gui.Label(new GuiRect(x + 24, 240, 552, 60), _textAsk, Skin.Label);
            _textField = Gui.TextField(new GuiRect(x + 40, 316, 520, 64), _textField, _textLimit, Skin.Field);
            if (Gui.Button(yes, "OK", Skin.Button) && _textField.Trim() is { Length: > 0 } text)
            {
                _textOk = null;
                take(text);
            }
            else if (Gui.Button(no, "Cancel", Skin.Button))
                _textOk = null;
        }
        else if (_amountOk is { } amount)
            DrawAmount(x, yes, no, amount);
        Gui.Block();
    }

    private void DrawAmount(float x, GuiRect yes, GuiRect no, Action<long> ok)
    {
        Gui.Label(new GuiRect(x + 24, 240, 552, 60), _amountText, Skin.Label);
        long value = Number(_amountField);
        if (Gui.Button(new GuiRect(x + 40, 320, 80, 64), "-", Skin.Button))
            value--;
        value = Math.Clamp(value, _amountMin, _amountMax);
        _amountField = Gui.TextField(new GuiRect(x + 130, 320, 200, 64), Digits(value), 11, Skin.Field, replace: true);
        if (Gui.Button(new GuiRect(x + 340, 320, 80, 64), "+", Skin.Button))
            _amountField = Digits(Math.Min(_amountMax, value + 1));
        if (Gui.Button(new GuiRect(x + 430, 320, 130, 64), "Max", Skin.Button))
            _amountField = Digits(_amountMax);
        if (Gui.Button(yes, "OK", Skin.Button))
        {
            _amountOk = null;
            ok(Math.Clamp(Number(_amountField), _amountMin, _amountMax));
        }
        else if (Gui.Button(no, "Cancel", Skin.Button))
            _amountOk = null;
    }

    private static string Digits(long value) => value.ToString(CultureInfo.InvariantCulture);

    private static long Number(string text) => long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out long value) ? value : 0;

    /// <summary>Rows that scroll by drag and wheel. Where one was is remembered by the list's number.</summary>
    public void List(int id, GuiRect area, int count, float rowHeight, Action<int, GuiRect> row)
    {
        float offset = _scrolls.GetValueOrDefault(id);
        GuiEvent now = Gui.Event;
        switch (now.Kind)
        {
            case GuiEventKind.Press when Gui.EventIn(area):
                (_dragList, _dragTravel) = (id, 0);
                break;
            case GuiEventKind.Drag when _dragList == id:
                offset -= now.Delta.Y;
                _dragTravel += MathF.Abs(now.Delta.Y);
                Gui.Use();
                break;
            case GuiEventKind.Release when _dragList == id:
                _dragList = -1;
                if (_dragTravel > DragSlop)
                    Gui.Use();
                break;
            case GuiEventKind.Wheel when Gui.EventIn(area):
                offset += now.Delta.Y * WheelStep * 3;
                Gui.Use();
                break;
        }
        float height = count * rowHeight, most = MathF.Max(0, height - area.Height);
        _scrolls[id] = offset = Math.Clamp(offset, 0, most);
        Gui.BeginClip(area);
        int last = Math.Min(count - 1, (int)MathF.Floor((area.Height + offset) / rowHeight));
        for (int i = Math.Max(0, (int)MathF.Floor(offset / rowHeight)); i <= last; i++)
            row(i, new GuiRect(0, i * rowHeight - offset, area.Width, rowHeight));
        Gui.EndClip();
        if (most <= 0)
            return;
        float thumb = MathF.Max(30, area.Height * area.Height / height);
        Gui.Fill(new GuiRect(area.Right - 5, area.Y + (area.Height - thumb) * offset / most, 4, thumb), Color.White.Fade(0.25f));
    }

    public void ResetScroll(int id) => _scrolls.Remove(id);

    public void Grid(int id, GuiRect area, int count, float cell, Action<int, GuiRect> draw)
    {
        int perRow = Math.Max(1, (int)MathF.Floor(area.Width / cell));
        List(id, area, (count + perRow - 1) / perRow, cell, (row, place) =>
        {
            for (int i = 0; i < perRow && i + row * perRow < count; i++)
                draw(i + row * perRow, new GuiRect(place.X + cell * i + 3, place.Y + 3, cell - 6, cell - 6));
        });
    }

    public int Tabs(GuiRect rect, IReadOnlyList<string> names, int selected)
    {
        for (int i = 0; i < names.Count; i++)
        {
            float width = rect.Width / names.Count;
            if (Gui.Toggle(new GuiRect(rect.X + width * i + 2, rect.Y, width - 4, rect.Height), i == selected, names[i], Skin.Tab))
                selected = i;
        }
        return selected;
    }

    /// <summary>A square with a picture. True when it was tapped.</summary>
    public bool Slot(GuiRect rect, string? picture, string text, long count = 0, Color? frame = null, bool selected = false)
    {
        Gui.Fill(rect, selected ? Skin.Gold : frame ?? new Color(0.45f, 0.38f, 0.6f));
        Gui.Fill(rect.Shrink(2), new Color(0.07f, 0.05f, 0.11f));
        if (Icons.Get(picture) is { } icon)
            Gui.Picture(rect.Shrink(4), icon, keepAspect: true);
        else if (text.Length > 0)
            Gui.Label(rect.Shrink(4), text, Skin.Tiny);
        if (count > 1)
            Gui.Label(new GuiRect(rect.X, rect.Bottom - 22, rect.Width - 4, 20), Digits(count), Skin.CountLabel);
        return Gui.Button(rect, "");
    }

    public static Color QualityColor(int quality) => quality switch
    {
        2 => new Color(0.35f, 0.85f, 0.4f),
        3 => new Color(0.35f, 0.6f, 1),
        4 => new Color(0.75f, 0.45f, 1),
        5 => new Color(1, 0.6f, 0.2f),
        6 => new Color(1, 0.3f, 0.3f),
        _ => new Color(0.82f, 0.82f, 0.85f),
    };

    public void Cooldown(GuiRect rect, long end, long total)
    {
        long left = end - Wording.NowMs;
        if (left < 1)
            return;
        float part = total < 1 ? 1 : Math.Clamp(left / (float)total, 0, 1);
        Gui.Fill(new GuiRect(rect.X, rect.Y + rect.Height * (1 - part), rect.Width, rect.Height * part), Color.Black.Fade(0.6f));
        Gui.Label(rect, Digits((left + 999) / 1000), Skin.Center);
    }
}
