using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>
/// What fingers, mouse and keyboard do in this frame. The window tells it what happened, or a test does; a frame
/// begins with <see cref="BeginFrame"/>. However quick a tap is, its beginning and its end fall into different frames.
/// </summary>
public sealed class Input(Clock clock)
{
    /// <summary>A second press so soon after the first, at the same place, is half of a double click.</summary>
    public const double DoubleClickSeconds = 0.35;

    private const float DoubleClickPixels = 30;

    private readonly List<News> _news = [];
    private readonly List<Touch> _touches = [];
    private readonly HashSet<int> _shared = [];
    private readonly List<TextEdit> _edits = [];
    private readonly HashSet<Key> _held = [];
    private readonly HashSet<Key> _down = [];
    private (Vector2 At, double Time) _first = (default, double.NegativeInfinity);
    private float _nextWheel;
    private object? _textFocus;
    private bool _begun;

    /// <summary>The window's size in pixels.</summary>
    public Vector2 ScreenSize { get; set; } = new(1280, 720);

    /// <summary>Fingers that touch the glass, and the mouse while its button is down.</summary>
    public IReadOnlyList<Touch> Touches => _touches;

    /// <summary>One of them, also in the frame in which it ends.</summary>
    public Touch? Find(int id)
    {
        for (int i = 0; i < _touches.Count; i++)
        {
            if (_touches[i].Id == id)
                return _touches[i];
        }
        return null;
    }

    /// <summary>
    /// Whoever took a press wants only its movement: one that ends where it began is a tap on what lies behind.
    /// </summary>
    public void ShareTap(int id) => _shared.Add(id);

    public bool IsTapShared(int id) => _shared.Contains(id);

    /// <summary>What was clicked last counts each half of a double click.</summary>
    public bool CountsEach { get; private set; }

    /// <summary>
    /// A press has ended where it began: is it a click? The second half of a double click is none, unless both halves met what
    /// counts each.
    /// </summary>
    public bool Clicks(bool second, bool each)
    {
        if (!second)
            CountsEach = each;
        return !second || (each && CountsEach);
    }

    /// <summary>Where the mouse is, pressed or not.</summary>
    public Vector2 MousePosition { get; private set; }

    /// <summary>Steps of the wheel; away from the player is positive.</summary>
    public float Wheel { get; private set; }

    /// <summary>The text field that is being written in. While there is one, the game's own keys are silent.</summary>
    public object? TextFocus
    {
        get => _textFocus;
        set
        {
            if (_textFocus != value)
                Composition = "";
            (_textFocus, _begun) = (value, false);
        }
    }

    /// <summary>Where the next letter will stand, in pixels: an input method shows its choices there.</summary>
    public Vector2 Caret { get; set; }

    /// <summary>A text that an input method is still composing.</summary>
    public string Composition { get; private set; } = "";

    public Func<string> ReadClipboard { get; set; } = () => "";

    public Action<string> WriteClipboard { get; set; } = _ => { };

    public bool Held(Key key) => TextFocus is null && _held.Contains(key);

    /// <summary>Went down in this frame.</summary>
    public bool Down(Key key) => _down.Contains(key);

    /// <summary>Its time is that of the game when it comes: a slow frame must not part the halves of a double click.</summary>
    public void Press(int id, Vector2 position)
    {
        bool second = clock.Game - _first.Time < DoubleClickSeconds && IsNear(position);
        if (!second)
            _first = (position, clock.Game);
        _news.Add(new News(id, position, TouchPhase.Began, Second: second));
    }

    public void Move(int id, Vector2 position) => _news.Add(new News(id, position, TouchPhase.Moved));

    public void Release(int id, Vector2 position)
    {
        // A pull is no click, and what follows it no second one.
        if (!IsNear(position))
            _first.Time = double.NegativeInfinity;
        _news.Add(new News(id, position, TouchPhase.Ended));
    }

    /// <summary>The system took the finger away: nothing was clicked.</summary>
    public void Cancel(int id, Vector2 position) => _news.Add(new News(id, position, TouchPhase.Canceled));

    public void Turn(float steps) => _nextWheel += steps;

    /// <summary>Whoever scrolled with the wheel keeps it from all that come later in this frame.</summary>
    public void TakeWheel() => Wheel = 0;

    /// <summary>The same for a key that went down.</summary>
    public void TakeKey(Key key) => _down.Remove(key);

    /// <summary>
    /// The next step of what was typed, for whoever has the focus now: nobody else sees it. Letters of a key that is held since
    /// before he had it are for nobody.
    /// </summary>
    public bool TryTakeEdit(out TextEdit edit)
    {
        while (_edits.Count > 0)
        {
            edit = _edits[0];
            _edits.RemoveAt(0);
            _begun |= edit is { Text: not null, Repeated: false };
            if (_begun || edit.Text is null)
                return true;
        }
        edit = default;
        return false;
    }

    /// <param name="repeated">By a key that is being held.</param>
    public void Type(string text, bool repeated = false)
    {
        Composition = "";
        _news.Add(new News(new TextEdit(text, Key.None, false, false, repeated), Key.None));
    }

    public void Compose(string text) => Composition = text;

    /// <param name="key">The key by its place on the keyboard.</param>
    /// <param name="written">What is written on it, where that is something else.</param>
    public void KeyDown(Key key, bool control = false, bool shift = false, Key? written = null)
    {
        bool repeated = !_held.Add(key);
        _news.Add(new News(new TextEdit(null, written ?? key, control, shift, repeated), repeated ? Key.None : key));
    }

    public void KeyUp(Key key) => _held.Remove(key);

    /// <summary>The window is no longer in front: every press ends, and no key stays down.</summary>
    public void LoseFocus()
    {
        _held.Clear();
        Composition = "";
        // Those that have only just begun wait among the news.
        for (int i = _news.Count - 1; i >= 0; i--)
        {
            if (_news[i] is { Edit: null, Phase: TouchPhase.Began })
                Cancel(_news[i].Id, _news[i].Position);
        }
        foreach (Touch touch in _touches)
            Cancel(touch.Id, touch.Position);
    }

    public void BeginFrame()
    {
        Wheel = _nextWheel;
        _nextWheel = 0;
        _edits.Clear();
        _down.Clear();
        _touches.RemoveAll(touch => touch.Over);
        for (int i = 0; i < _touches.Count; i++)
            _touches[i] = _touches[i] with { Phase = TouchPhase.Stationary, Delta = default };
        int later = 0, next = 0;
        // A press can change who is written to. What was typed before it comes in an earlier frame, what follows not before it.
        for (bool pressWaits = false; next < _news.Count; next++)
        {
            News news = _news[next];
            if (news.Edit is { } edit)
            {
                if (pressWaits)
                    break;
                _edits.Add(edit);
                if (news.Down != Key.None)
                    _down.Add(news.Down);
                continue;
            }
            if (news.Phase == TouchPhase.Began && _edits.Count > 0 && TextFocus is not null)
                break;
            if (Take(news.Id, news.Position, news.Phase, news.Second))
                continue;
            _news[later++] = news;
            pressWaits |= news.Phase == TouchPhase.Began;
        }
        _news.RemoveRange(later, next - later);
    }

    /// <summary>Nobody hears of this frame's news. Presses end, and those that have only just begun never were.</summary>
    public void HoldBack()
    {
        Wheel = 0;
        _edits.Clear();
        _down.Clear();
        _touches.RemoveAll(touch => touch.Phase == TouchPhase.Began);
        for (int i = 0; i < _touches.Count; i++)
            _touches[i] = _touches[i] with { Phase = TouchPhase.Canceled };
    }

    private bool IsNear(Vector2 position) => Vector2.Distance(position, _first.At) < DoubleClickPixels;

    /// <summary>
    /// False when this belongs to the next frame: a pointer that began or ended stays so for a frame, where it did.
    /// </summary>
    private bool Take(int id, Vector2 position, TouchPhase phase, bool second)
    {
        int place = 0;
        while (place < _touches.Count && _touches[place].Id != id)
            place++;
        if (place == _touches.Count)
        {
            if (phase == TouchPhase.Began)
            {
                _touches.Add(new Touch(id, position, default, phase, second));
                _shared.Remove(id);
                CountsEach &= second;
            }
            if (id == Touch.Mouse)
                MousePosition = position;
            return true;
        }
        Touch now = _touches[place];
        if (now.Over || now.Phase == TouchPhase.Began)
            return false;
        if (phase == TouchPhase.Began)
        {
            // A second press without an end between them: the first one's end was lost.
            _touches[place] = now with { Phase = TouchPhase.Canceled };
            return false;
        }
        if (id == Touch.Mouse)
            MousePosition = position;
        _touches[place] = now with { Position = position, Delta = now.Delta + position - now.Position, Phase = phase };
        return true;
    }

    /// <summary>What happened since the last frame: something with a finger, or something typed.</summary>
    private readonly record struct News(int Id, Vector2 Position, TouchPhase Phase, TextEdit? Edit = null, Key Down = Key.None,
        bool Second = false)
    {
        /// <param name="down">The key that went down with it.</param>
        public News(TextEdit edit, Key down) : this(0, default, TouchPhase.Stationary, edit, down) { }
    }
}
