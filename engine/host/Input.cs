using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>
/// What fingers, mouse and keyboard do in this frame. The window tells it what happened, or a test does; a frame
/// begins with <see cref="BeginFrame"/>. However quick a tap is, its beginning and its end fall into different frames.
/// </summary>
public sealed class Input
{
    private readonly Queue<(int Id, Vector2 Position, TouchPhase Phase)> _news = new();
    private readonly List<Touch> _touches = [];
    private readonly List<TextEdit> _edits = [];
    private readonly List<TextEdit> _nextEdits = [];
    private readonly HashSet<Key> _held = [];
    private readonly HashSet<Key> _down = [];
    private readonly HashSet<Key> _nextDown = [];
    private float _nextWheel;

    /// <summary>The window's size in pixels.</summary>
    public Vector2 ScreenSize { get; set; } = new(1280, 720);

    /// <summary>Pixels an inch where fingers touch the glass; 0 for a monitor, which doesn't tell.</summary>
    public float Dpi { get; set; }

    /// <summary>Fingers that touch the glass, and the mouse while its button is down.</summary>
    public IReadOnlyList<Touch> Touches => _touches;

    /// <summary>Where the mouse is, pressed or not.</summary>
    public Vector2 MousePosition { get; private set; }

    /// <summary>Steps of the wheel; away from the player is positive.</summary>
    public float Wheel { get; private set; }

    /// <summary>What was typed, in order.</summary>
    public IReadOnlyList<TextEdit> Edits => _edits;

    /// <summary>The text field that is being written in. While there is one, the game's own keys are silent.</summary>
    public object? TextFocus { get; set; }

    /// <summary>A text that an input method is still composing.</summary>
    public string Composition { get; private set; } = "";

    public Func<string> ReadClipboard { get; set; } = () => "";

    public Action<string> WriteClipboard { get; set; } = _ => { };

    public bool Held(Key key) => TextFocus is null && _held.Contains(key);

    /// <summary>Went down in this frame.</summary>
    public bool Down(Key key) => _down.Contains(key);

    public void Press(int id, Vector2 position) => _news.Enqueue((id, position, TouchPhase.Began));

    public void Move(int id, Vector2 position) => _news.Enqueue((id, position, TouchPhase.Moved));

    public void Release(int id, Vector2 position) => _news.Enqueue((id, position, TouchPhase.Ended));

    public void Turn(float steps) => _nextWheel += steps;

    public void Type(string text)
    {
        Composition = "";
        _nextEdits.Add(new TextEdit(text, Key.None, false, false));
    }

    public void Compose(string text) => Composition = text;

    public void KeyDown(Key key, bool control = false, bool shift = false)
    {
        if (_held.Add(key))
            _nextDown.Add(key);
        _nextEdits.Add(new TextEdit(null, key, control, shift));
    }

    public void KeyUp(Key key) => _held.Remove(key);

    /// <summary>The window is no longer in front: every press ends, and no key stays down.</summary>
    public void LoseFocus()
    {
        _held.Clear();
        foreach (Touch touch in _touches)
        {
            if (!touch.Over)
                _news.Enqueue((touch.Id, touch.Position, TouchPhase.Canceled));
        }
    }

    public void BeginFrame()
    {
        Wheel = _nextWheel;
        _nextWheel = 0;
        _edits.Clear();
        _edits.AddRange(_nextEdits);
        _nextEdits.Clear();
        _down.Clear();
        foreach (Key key in _nextDown)
            _down.Add(key);
        _nextDown.Clear();

        _touches.RemoveAll(touch => touch.Over);
        for (int i = 0; i < _touches.Count; i++)
            _touches[i] = _touches[i] with { Phase = TouchPhase.Stationary, Delta = default };
        while (_news.TryPeek(out var news) && Take(news.Id, news.Position, news.Phase))
            _news.Dequeue();
    }

    /// <summary>False when this belongs to the next frame, since its pointer already began or ended in this one.</summary>
    private bool Take(int id, Vector2 position, TouchPhase phase)
    {
        if (id == Touch.Mouse)
            MousePosition = position;
        int place = _touches.FindIndex(touch => touch.Id == id);
        if (phase == TouchPhase.Began)
        {
            if (place >= 0)
                return _touches[place].Over ? false : Drop(place);
            _touches.Add(new Touch(id, position, default, phase));
            return true;
        }
        if (place < 0)
            return true;
        Touch now = _touches[place];
        if (now.Over || (now.Phase == TouchPhase.Began && phase != TouchPhase.Moved))
            return false;
        Vector2 delta = now.Delta + position - now.Position;
        _touches[place] = now with
        {
            Position = position,
            Delta = delta,
            Phase = now.Phase == TouchPhase.Began ? TouchPhase.Began : phase,
        };
        return true;
    }

    /// <summary>A second press without an end between them: the first one's end was lost.</summary>
    private bool Drop(int place)
    {
        _touches[place] = _touches[place] with { Phase = TouchPhase.Canceled };
        return false;
    }
}
