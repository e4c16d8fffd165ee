using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>A tune to play after, note by note. A wrong one begins it anew; who hesitates is shown the way.</summary>
public sealed class MusicGameHud(UiContext game, long id, Action<bool> end) : UiPart("ui_sys_season_movementplayhudwidget")
{
    private const int MaxSeconds = 180, IdleHintSeconds = 5;
    private const float CellStep = 91, KeyStep = 144, HintPulse = 0.06f, HintPulseSpeed = 6;
    private const string LitSuffix = "_s";

    private static readonly Color HintTint = new(1, 0.85f, 0.45f);

    private LayoutRect? _keyRow;
    private List<long> _keys = [], _tune = [];
    private int _progress, _idle, _elapsed, _hinted = -1;
    private double _second;
    private bool _running;

    /// <summary>Keys are the smaller the more there are: nobody can play on one that he doesn't see.</summary>
    private float _keySize = 1;

    public bool Start()
    {
        if (game.Data.Minigames.Row("MusicGameConfig", id) is not { } row)
            return false;
        (_keys, _tune) = (MinigameData.Ints(row, "_kNotes"), MinigameData.Ints(row, "_kNotesPlay"));
        (_elapsed, _second, _running) = (0, game.Clock.Game, true);
        Show(true);
        Reset();
        return true;
    }

    protected override void Bind(UiView view)
    {
        view.Button(0).OnTap(() => End(false));
        LayoutRect tune = Row(view, 0);
        _keyRow = Row(view, 1);
        When(() => _elapsed, seconds => view.Text(0).Say(Left(seconds)));
        LayoutRect? window = Window(view, 0), keys = Window(view, 1);
        When(() => (_progress, _tune), () => tune.Show("ui_sys_season_movementplayhudcellwidget", _tune, (cell, note, i) =>
        {
            cell.RootRect.Position = new Vector2(CellStep / 2 + (i - Gone(window)) * CellStep, 0);
            (cell.RootRect.AnchorMin, cell.RootRect.AnchorMax, cell.RootRect.Pivot) = (new(0, 0.5f), new(0, 0.5f), new(0.5f));
            cell.Image(0).Picture(PictureOf(note, lit: i < _progress));
        }));
        When(() => (_hinted, _keys), () =>
        {
            _keySize = keys is { Width: > 0 and var room } ? Math.Min(1, room / (_keys.Count * KeyStep)) : 1;
            _keyRow.Show("ui_sys_season_movementplayhud_performwidget", _keys, ShowKey);
        });
    }

    /// <summary>How many notes have made room: a tune that is too long for its window moves along as one plays.</summary>
    private int Gone(LayoutRect? window)
    {
        int fit = window is null ? _tune.Count : Math.Max(1, (int)(window.Width / CellStep));
        return Math.Clamp(_progress - fit / 2, 0, Math.Max(0, _tune.Count - fit));
    }

    protected override void Hidden() => _running = false;

    protected override void Update()
    {
        for (; _running && game.Clock.Game - _second >= 1; _second++)
            PassSecond();
        if (_hinted >= 0 && Key(_hinted) is { } key)
            key.Scale = new Vector2(
                _keySize * (1 + HintPulse * MathF.Sin(HintPulseSpeed * (float)(game.Clock.Game % MaxSeconds))));
    }

    private void ShowKey(UiView key, long note, int i)
    {
        (key.RootRect.AnchorMin, key.RootRect.AnchorMax, key.RootRect.Pivot) = (new(0.5f), new(0.5f), new(0.5f));
        key.RootRect.Position = new Vector2((i - (_keys.Count - 1) / 2f) * KeyStep * _keySize, 0);
        key.RootRect.Scale = new Vector2(_keySize);
        key.Image(0).Picture(PictureOf(note, lit: true));
        key.GraphicSwitch(0).State(i == _hinted ? 1 : 0);
        if (key.Find<Picture>("Pic_PlayPerformBg") is { } ground)
            ground.Color = i == _hinted ? HintTint : Color.White;
        key.Button(0).OnTap(() => Play(note));
    }

    /// <summary>The same as to tap a key, counted from the left.</summary>
    public void Press(int key)
    {
        if (key <= _keys.Count)
            Play(_keys[key - 1]);
    }

    private void Play(long note)
    {
        if (!_running)
            return;
        game.Sound.Play(MinigameData.Str(game.Data.Minigames.Row("MusicButtonConfig", note), "_kSound"));
        if (note != _tune.ElementAtOrDefault(_progress))
        {
            Reset();
            return;
        }
        (_idle, _hinted) = (0, -1);
        if (++_progress < _tune.Count)
            return;
        game.Sound.Play(MinigameData.Str(game.Data.Minigames.Row("MusicGameConfig", id), "_kMusic"));
        End(true);
    }

    private void PassSecond()
    {
        if (++_idle >= IdleHintSeconds)
            (_idle, _hinted) = (0, _keys.IndexOf(_tune.ElementAtOrDefault(_progress)));
        if (++_elapsed >= MaxSeconds)
            End(false);
    }

    private void Reset() => (_progress, _idle, _hinted) = (0, 0, -1);

    private void End(bool won)
    {
        if (!_running)
            return;
        _running = false;
        end(won);
    }

    private LayoutRect? Key(int i) => _keyRow?.Object.Get<WidgetList>()?.Cells.ElementAtOrDefault(i)?.RootRect;

    /// <summary>What is seen of a row; nothing where a screen hides none of it.</summary>
    private static LayoutRect? Window(UiView view, int i) =>
        view.Scroll(i)?.Object.Collect<Clip>().FirstOrDefault()?.Object.Rect;

    /// <summary>Nobody drags them. Where a screen has no place for them they lie right in it.</summary>
    private static LayoutRect Row(UiView view, int i)
    {
        ScrollView? scroll = view.Scroll(i);
        scroll?.Enabled = false;
        return scroll?.Content ?? scroll?.Object.Rect ?? LayoutRect.Make("Row", view.Root).Stretch();
    }

    private static string Left(int seconds) =>
        seconds == 0 ? "" : $"{(MaxSeconds - seconds) / 60:00}:{(MaxSeconds - seconds) % 60:00}";

    private static string PictureOf(long note, bool lit) => note % 10 is >= 1 and <= 7 and var digit
        ? $"season_movement_img_note_0{digit}{(lit ? LitSuffix : "")}"
        : "season_movement_img_note_01";
}
