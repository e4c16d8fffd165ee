using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>
/// Brings presses, drags and the wheel to the elements of a screen. A pressed element keeps its pointer until the end;
/// a drag that begins on a button inside a list moves the list and doesn't press the button.
/// </summary>
public sealed class PointerRouter(Screen screen)
{
    /// <summary>In units of the screen.</summary>
    private const float DragThreshold = 12;

    private readonly Dictionary<int, Press> _presses = [];
    private readonly HashSet<int> _over = [];
    private readonly Predicate<int> _hasGone = id => screen.Input.Find(id) is null;

    /// <summary>Did this pointer begin on the screen? Any negative id asks for the mouse or any finger.</summary>
    public bool IsOver(int id) => id >= 0 ? _over.Contains(id) : _over.Count > 0 || MouseOver;

    /// <summary>The mouse is over an element, pressed or not.</summary>
    public bool MouseOver { get; private set; }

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
        // In a slow frame the press before this one may have ended only now.
        _over.Remove(touch.Id);
        if (target is null)
            return;
        _over.Add(touch.Id);
        var press = new Press(
            new PointerEvent { Position = touch.Position, PressPosition = touch.Position, Second = touch.Second },
            Find<IPressHandler>(target), Find<IClickHandler>(target), Find<IDragHandler>(target));
        _presses[touch.Id] = press;
        Call(press.Presser, press.Event, static (handler, e) => handler.Pressed(e));
        Call(press.List, press.Event, static (handler, e) => handler.Pressed(e));
        if (!press.Event.UseThreshold)
            screen.Input.ShareTap(touch.Id);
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
            return;
        _presses.Remove(touch.Id);
        Call(press.Presser, e, static (handler, e) => handler.Released(e));
        Call(press.List, e, static (handler, e) => handler.Released(e));
        if (e.Dragging)
            Call(press.Dragger, e, static (handler, e) => handler.DragEnded(e));
        bool ownDrag = e.Dragging && !ReferenceEquals(press.Dragger, press.Clicker);
        if (touch.Phase == TouchPhase.Ended && !ownDrag && IsOnIt(press)
            && screen.Input.Clicks(touch.Second, press.Clicker is Button { CountsEach: true }))
            Call(press.Clicker, e, static (handler, e) => handler.Clicked(e));
    }

    /// <summary>It is still where it began.</summary>
    private bool IsOnIt(Press press) => press.Clicker is Component { Alive: true } clicker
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

    private sealed record Press(PointerEvent Event, IPressHandler? Presser, IClickHandler? Clicker, IDragHandler? Dragger)
    {
        /// <summary>A list feels the finger, too, when it lands on something else in it.</summary>
        public IPressHandler? List { get; } = ReferenceEquals(Dragger, Presser) ? null : Dragger as ScrollView;
    }
}
