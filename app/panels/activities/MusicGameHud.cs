/*
 * Runs a game in which the player repeats a row of notes on a row of keys within three minutes.
 * Start loads keys and tune and sets the clock going; taps and Press both end in Play, which moves
 * _progress on or resets it. Update counts seconds, which bring hints and in the end a loss. End
 * reports the outcome through the callback, and the rows are redrawn from the fields watched in
 * Bind.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>A tune to play after, note by note. A wrong one begins it anew; who hesitates is shown the way.</summary>
public sealed class MusicGameHud(UiContext game, long id, Action<bool> end) : UiPart<MusicGameView>
{
    private const int MaxSeconds = 180, IdleHintSeconds = 5;
    private const float CellStep = 91, KeyStep = 144, HintPulse = 0.06f, HintPulseSpeed = 6;
    private const string LitSuffix = "_s";

    private static readonly Color HintTint = new(1, 0.85f, 0.45f);

    private WidgetList? _keyRow;
    private List<long> _keys = [], _tune = [];
    /// <summary>
    /// A _hinted of -1 means that no key is pointed out; otherwise it is an index into _keys.
    /// </summary>
    private int _progress, _idle, _elapsed, _hinted = -1;
    private double _second;
    private bool _running;

    /// <summary>
    /// False when the id has no config row; nothing is shown or started then.
    /// </summary>
    public bool Start()
    {
        if (game.Data.Minigames.Row("MusicGameConfig", id) is not { } row)
            return false;
        (_keys, _tune) = (MinigameData.Ints(row, "_kNotes"), MinigameData.Ints(row, "_kNotesPlay"));
        (_elapsed, _second, _running) = (0, 0, true);
        Show(true);
        Reset();
        return true;
    }

    protected override void Bind(MusicGameView view)
    {
        view.GiveUp.OnTap(() => End(false));
        var tune = new Cells<TuneNoteView>(Row(view.Tune), TuneNoteView.Prefab);
        _keyRow = Row(view.Keys);
        var keys = new Cells<TuneKeyView>(_keyRow, TuneKeyView.Prefab);
        When(() => _elapsed, seconds => view.TimeLeft.Say(Left(seconds)));
        When(() => (_progress, _tune), () => tune.Show(_tune, (cell, note, i) =>
        {
            LayoutRect place = cell.View!.RootRect;
            // Places the middle of each note from the left edge: 45.5, 136.5, 227.5 and so on.
            place.Position = new Vector2(CellStep / 2 + i * CellStep, 0);
            (place.AnchorMin, place.AnchorMax, place.Pivot) = (new(0, 0.5f), new(0, 0.5f), new(0.5f));
            cell.Picture.Picture(PictureOf(note, lit: i < _progress));
        }));
        When(() => (_hinted, _keys), () => keys.Show(_keys, ShowKey));
    }

    /// <summary>
    /// Whole seconds are taken out of _second and the rest is kept: 0.7 plus a step of 0.6 passes
    /// one second and leaves 0.3. The check of _running stops the loop once a second has ended the
    /// game.
    /// </summary>
    protected override void Update()
    {
        // While something lies over it the tune waits.
        for (_second += game.Clock.GameStep; _running && _second >= 1; _second--)
            PassSecond();
        // The hinted key swells and shrinks between 0.94 and 1.06 of its size. The clock is
        // wrapped before the cast to float, so that it stays small enough to be precise.
        if (_hinted >= 0 && Key(_hinted) is { } key)
            key.Scale = new Vector2(1 + HintPulse * MathF.Sin(HintPulseSpeed * (float)(game.Clock.Game % MaxSeconds)));
    }

    private void ShowKey(TuneKeyView key, long note, int i)
    {
        LayoutRect place = key.View!.RootRect;
        (place.AnchorMin, place.AnchorMax, place.Pivot) = (new(0.5f), new(0.5f), new(0.5f));
        // Centres the row: three keys lie at -144, 0 and 144, four at -216, -72, 72 and 216.
        place.Position = new Vector2((i - (_keys.Count - 1) / 2f) * KeyStep, 0);
        // Undoes the pulse on a key that was hinted until now; a change of _hinted draws the keys
        // again.
        place.Scale = Vector2.One;
        key.Picture.Picture(PictureOf(note, lit: true));
        key.State.State(i == _hinted ? 1 : 0);
        key.Ground?.Color = i == _hinted ? HintTint : Color.White;
        key.Play.OnTap(() => Play(note), each: true);
    }

    /// <summary>The same as to tap a key, counted from the left.</summary>
    public void Press(int key)
    {
        // Keys count from 1, so 2 plays _keys[1]. A number past the last key does nothing.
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
            // The wrong note does not count as the start of a new try. In a tune of 1, 2, 3,
            // playing 1 and 1 again leads back to 0, and 1 must be played once more.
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
        // After five seconds without a right note the key of the next note is pointed out, and
        // stays so until a note is played. IndexOf gives -1 when no key has that note, which means
        // no hint.
        if (++_idle >= IdleHintSeconds)
            (_idle, _hinted) = (0, _keys.IndexOf(_tune.ElementAtOrDefault(_progress)));
        if (++_elapsed >= MaxSeconds)
            End(false);
    }

    private void Reset() => (_progress, _idle, _hinted) = (0, 0, -1);

    private void End(bool won)
    {
        // Lets only the first ending of a game through, whether it is won, given up or out of
        // time, so the callback hears of it once.
        if (!_running)
            return;
        _running = false;
        end(won);
    }

    private LayoutRect? Key(int i) => _keyRow?.Cells.ElementAtOrDefault(i)?.RootRect;

    /// <summary>Nobody drags them. Where a screen has no place for them they lie right in it.</summary>
    private WidgetList Row(ScrollView? row)
    {
        row?.Enabled = false;
        return (row?.Content ?? row?.Object.Rect ?? LayoutRect.Make("Row", View!.Root).Stretch()).List()!;
    }

    /// <summary>
    /// Nothing is shown before the first second has passed; after 60 seconds it reads 02:00, after
    /// 175 it reads 00:05.
    /// </summary>
    private static string Left(int seconds) =>
        seconds == 0 ? "" : $"{(MaxSeconds - seconds) / 60:00}:{(MaxSeconds - seconds) % 60:00}";

    /// <summary>
    /// The last digit of the note picks the picture, so 13 gives 03. Digits 0, 8 and 9 get the
    /// unlit picture 01, whatever lit says.
    /// </summary>
    private static string PictureOf(long note, bool lit) => note % 10 is >= 1 and <= 7 and var digit
        ? $"season_movement_img_note_0{digit}{(lit ? LitSuffix : "")}"
        : "season_movement_img_note_01";
}
