using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>
/// Brings presses, drags and the wheel to the elements of a screen. A pressed element keeps its pointer until the end;
/// a drag that begins on a button inside a list moves the list and doesn't press the button.
/// </summary>
public sealed class PointerRouter(Screen screen)
{
    /// <summary>A second tap so soon after the first, at the same place, means what lay there at the first one.</summary>
    public const double DoubleTapSeconds = 0.35;

    /// <summary>A held press begins to repeat itself after the first. Its pauses get shorter from then on.</summary>
    private const double HeldSeconds = 0.5, FirstPause = 0.1, LeastPause = 0.04, Shorter = 0.9;

    /// <summary>In units of the screen.</summary>
    private const float DragThreshold = 12, SamePlace = 24, SameHand = 200;

    private readonly Dictionary<int, Press> _presses = [];
    private readonly HashSet<int> _over = [];
    private readonly Predicate<int> _hasGone = id => screen.Input.Find(id) is null;
    private (IClickHandler? Clicker, object? About, Vector2 At, double Time) _first =
        (null, null, default, double.NegativeInfinity);
    private int? _echo;
    private Vector2? _tapped;

    /// <summary>Did this pointer begin on the screen? Any negative id asks for the mouse or any finger.</summary>
    public bool IsOver(int id) => id >= 0 ? _over.Contains(id) : _over.Count > 0 || MouseOver;

    /// <summary>
    /// It taps nothing: the second half of a double tap, say, that meets what came or went with the first one.
    /// </summary>
    public bool IsEcho(int id) => _echo == id;

    /// <summary>The mouse is over an element, pressed or not.</summary>
    public bool MouseOver { get; private set; }

    /// <summary>
    /// Where it says so, a press may move things but taps nothing: it was meant for what has just gone, or isn't meant yet for
    /// what has just come.
    /// </summary>
    public Predicate<Vector2> TapsNothing { get; set; } = _ => false;

    /// <summary>Was the last tap near there?</summary>
    public bool TappedNear(Vector2 at) => Vector2.Distance(at, _first.At) < SameHand * screen.Scale;

    /// <summary>For whoever closes something at a tap beside it: the same tap counts for what lay under it.</summary>
    public void TapBelow()
    {
        if (_tapped is { } at)
            Call(Find<IClickHandler>(screen.Hit(at)), new PointerEvent { Position = at, PressPosition = at },
                static (handler, e) => handler.Clicked(e));
    }

    /// <summary>Handles this frame's pointers but those that somebody in front already took.</summary>
    public void Route(Input input, Func<int, bool> taken)
    {
        MouseOver = !taken(Touch.Mouse) && screen.Hit(input.MousePosition) is not null;
        _over.RemoveWhere(_hasGone);
        for (int i = 0; i < input.Touches.Count; i++)
        {
            Touch touch = input.Touches[i];
            if (touch.Phase == TouchPhase.Began && !taken(touch.Id))
                Begin(touch);
            else if (_presses.TryGetValue(touch.Id, out Press? press))
                Go(press, touch);
        }
        if (input.Wheel != 0 && !taken(Touch.Mouse) && Find<IWheelHandler>(screen.Hit(input.MousePosition)) is { } under)
        {
            Call(under, input.Wheel, static (handler, steps) => handler.Turned(steps));
            // What scrolls keeps the wheel from the world behind it.
            input.TakeWheel();
        }
    }

    private void Begin(Touch touch)
    {
        SceneObject? target = screen.Hit(touch.Position);
        IClickHandler? clicker = Find<IClickHandler>(target);
        bool echo = TapsNothing(touch.Position) || Echoes(touch.Position, clicker);
        _echo = echo ? touch.Id : null;
        // In a slow frame the press before this one may have ended only now.
        _over.Remove(touch.Id);
        if (target is not null || echo)
            _over.Add(touch.Id);
        if (target is null)
            return;
        var press = new Press(new PointerEvent { Position = touch.Position, PressPosition = touch.Position },
            Find<IPressHandler>(target), echo ? null : clicker, clicker?.About, Find<IDragHandler>(target))
        { Next = screen.Scene.Clock.Game + HeldSeconds };
        _presses[touch.Id] = press;
        Call(press.Presser, press.Event, static (handler, e) => handler.Pressed(e));
        Call(press.List, press.Event, static (handler, e) => handler.Pressed(e));
        if (!press.Event.UseThreshold && !echo)
            screen.Input.ShareTap(touch.Id);
    }

    private bool Echoes(Vector2 at, IClickHandler? clicker)
    {
        // The time of the game: a slow frame must not part the two halves.
        double now = screen.Scene.Clock.Game;
        bool same = clicker == _first.Clicker && Equals(clicker?.About, _first.About);
        if (!same && now - _first.Time < DoubleTapSeconds && Vector2.Distance(at, _first.At) < SamePlace * screen.Scale)
            return true;
        _first = (clicker, clicker?.About, at, now);
        return false;
    }

    private void Go(Press press, Touch touch)
    {
        PointerEvent e = press.Event;
        e.Delta = touch.Position - e.Position;
        e.Position = touch.Position;
        if (!e.Dragging && press.Dragger is not null
            && (!e.UseThreshold || Vector2.Distance(e.Position, e.PressPosition) > DragThreshold * screen.Scale))
        {
            e.Dragging = true;
            Call(press.Dragger, e, static (handler, e) => handler.DragBegan(e));
        }
        if (e.Dragging && e.Delta != Vector2.Zero)
            Call(press.Dragger, e, static (handler, e) => handler.Dragged(e));
        if (!touch.Over)
        {
            Repeat(press);
            return;
        }
        _presses.Remove(touch.Id);
        Call(press.Presser, e, static (handler, e) => handler.Released(e));
        Call(press.List, e, static (handler, e) => handler.Released(e));
        if (e.Dragging)
            Call(press.Dragger, e, static (handler, e) => handler.DragEnded(e));
        bool ownDrag = e.Dragging && !ReferenceEquals(press.Dragger, press.Clicker);
        if (touch.Phase != TouchPhase.Ended || ownDrag || press.Repeated || !IsOnIt(press))
            return;
        _tapped = e.Position;
        Call(press.Clicker, e, static (handler, e) => handler.Clicked(e));
        _tapped = null;
    }

    private void Repeat(Press press)
    {
        double now = screen.Scene.Clock.Game;
        if (press.Clicker is not Button { Repeats: true } || press.Event.Dragging || !IsOnIt(press))
            (press.Next, press.Pause) = (now + HeldSeconds, FirstPause);
        else if (now >= press.Next)
        {
            (press.Next, press.Repeated) = (now + press.Pause, true);
            press.Pause = Math.Max(LeastPause, press.Pause * Shorter);
            Call(press.Clicker, press.Event, static (handler, e) => handler.Clicked(e));
        }
    }

    /// <summary>It is still where it began, and what lies there is still about the same.</summary>
    private bool IsOnIt(Press press) => press.Clicker is Component { Alive: true } clicker
        && Equals(press.About, press.Clicker.About)
        && screen.Hit(press.Event.Position) is { } under && ReferenceEquals(Find<IClickHandler>(under), clicker);

    /// <summary>The nearest enabled component of a kind, from an object upward.</summary>
    private static T? Find<T>(SceneObject? from) where T : class
    {
        for (SceneObject? at = from; at is not null; at = at.Parent)
        {
            for (int i = 0; i < at.Components.Count; i++)
            {
                if (at.Components[i] is T handler && at.Components[i].Enabled)
                    return handler;
            }
        }
        return null;
    }

    private static void Call<T, TWhat>(T? handler, TWhat what, Action<T, TWhat> call) where T : class
    {
        if (handler is not Component { Alive: true } component)
            return;
        try
        {
            call(handler, what);
        }
        catch (Exception exception)
        {
            Log.Warn($"{component.GetType().Name} on '{component.Object.Name}' failed", exception);
        }
    }

    private sealed record Press(PointerEvent Event, IPressHandler? Presser, IClickHandler? Clicker, object? About,
        IDragHandler? Dragger)
    {
        /// <summary>A list feels the finger, too, when it lands on something else in it.</summary>
        public IPressHandler? List { get; } = ReferenceEquals(Dragger, Presser) ? null : Dragger as ScrollView;

        /// <summary>When it counts again, as long as it is held.</summary>
        public double Next { get; set; }

        /// <summary>Until it counts once more: less and less.</summary>
        public double Pause { get; set; } = FirstPause;

        /// <summary>Its end counts no more.</summary>
        public bool Repeated { get; set; }
    }
}
