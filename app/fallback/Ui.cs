using System.Globalization;
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>What plain windows are made with: lists, tabs, slots, prompts, and requests that say how they ended.</summary>
public sealed class Ui(Gui gui, Skin skin, Icons icons)
{
    private const float DragSlop = 14, WheelStep = 20, PromptWidth = 600;

    private readonly Dictionary<int, float> _scrolls = [];
    private int _dragList = -1;
    private float _dragTravel;
    private string _askText = "";
    private Action? _askYes;
    private string _amountText = "";
    private long _amountMax = 1;
    private string _amountField = "1";
    private Action<long>? _amountOk;
    private string _textAsk = "";
    private string _textField = "";
    private Action<string>? _textOk;

    public Gui Gui { get; } = gui;
    public Skin Skin { get; } = skin;
    public Icons Icons { get; } = icons;
    public GameClient? Client { get; set; }
    public WorldState? World { get; set; }
    public GameDataStore? Data { get; set; }
    public Action<string> Toast { get; set; } = _ => { };
    public Action<Window?> Open { get; set; } = _ => { };

    public PlayerState? Player => World?.Player;

    public GameRules? Rules => Data?.Rules;

    public bool Prompting => _askYes is not null || _amountOk is not null || _textOk is not null;

    public static long NowMs => TopHudKit.NowMs;

    public void Do(Task<Answer> request, string? done = null, Action? then = null) =>
        _ = Outcome.TellAsync(request, Rules ?? new GameRules(), Toast, done, then, "The server did not answer.");

    public void Ask(string text, Action yes) => (_askText, _askYes) = (text, yes);

    public void AskAmount(string text, long most, Action<long> ok, long start = 1)
    {
        _amountMax = Math.Max(1, most);
        (_amountText, _amountOk, _amountField) = (text, ok, Digits(Math.Max(1, Math.Min(_amountMax, start))));
    }

    public void AskText(string text, Action<string> ok, string start = "") => (_textAsk, _textOk, _textField) = (text, ok, start);

    /// <summary>A question of the last visit must not be answered in the next one.</summary>
    public void ForgetPrompts() => (_askYes, _amountOk, _textOk) = (null, null, null);

    public void DrawPrompt(List<GuiRect> hud)
    {
        if (!Prompting)
            return;
        var canvas = new GuiRect(0, 0, Skin.Width, Skin.VirtualHeight);
        hud.Add(canvas);
        Gui.Fill(canvas, Color.Black.Fade(0.55f));
        float x = Skin.Width / 2 - PromptWidth / 2;
        Skin.Frame(new GuiRect(x, 220, PromptWidth, 280));
        GuiRect yes = new(x + 40, 410, 240, 66), no = new(x + 320, 410, 240, 66);
        if (_askYes is { } accept)
        {
            Gui.Label(new GuiRect(x + 24, 244, 552, 150), _askText, Skin.Label);
            if (Gui.Button(yes, "Yes", Skin.Button))
            {
                _askYes = null;
                accept();
            }
            else if (Gui.Button(no, "No", Skin.Button))
                _askYes = null;
        }
        else if (_textOk is { } take)
        {
            Gui.Label(new GuiRect(x + 24, 240, 552, 60), _textAsk, Skin.Label);
            _textField = Gui.TextField(new GuiRect(x + 40, 316, 520, 64), _textField, 40, Skin.Field);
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
        value = Math.Max(1, Math.Min(_amountMax, value));
        _amountField = Gui.TextField(new GuiRect(x + 130, 320, 200, 64), Digits(value), 11, Skin.Field, replace: true);
        if (Gui.Button(new GuiRect(x + 340, 320, 80, 64), "+", Skin.Button))
            _amountField = Digits(Math.Min(_amountMax, value + 1));
        if (Gui.Button(new GuiRect(x + 430, 320, 130, 64), "Max", Skin.Button))
            _amountField = Digits(_amountMax);
        if (Gui.Button(yes, "OK", Skin.Button))
        {
            _amountOk = null;
            ok(Math.Max(1, Math.Min(_amountMax, Number(_amountField))));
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
        long left = end - NowMs;
        if (left < 1)
            return;
        float part = total < 1 ? 1 : Math.Clamp(left / (float)total, 0, 1);
        Gui.Fill(new GuiRect(rect.X, rect.Y + rect.Height * (1 - part), rect.Width, rect.Height * part), Color.Black.Fade(0.6f));
        Gui.Label(rect, Digits((left + 999) / 1000), Skin.Center);
    }
}
