using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>
/// The finger of whoever plays with the keyboard. Tab brings it to the next thing that can be pressed, and before a panel the
/// arrows lead it on; a frame shows where it is. It is gone as soon as a real finger or the mouse is there.
/// </summary>
public sealed class KeyFinger(Host host, GameUi ui)
{
    private const float Margin = 6, Sideways = 2.5f;

    private static readonly (Key Key, Vector2 Way)[] Ways =
        [(Key.Left, -Vector2.UnitX), (Key.Right, Vector2.UnitX), (Key.Up, Vector2.UnitY), (Key.Down, -Vector2.UnitY)];

    private Component? _before;
    private InputField? _written;
    private bool _leaves;
    private UiView? _frame;

    public Component? On { get; private set; }

    /// <summary>The arrows are for the panel now, and nobody walks by them.</summary>
    public bool Leads => On is not null && ui.Covers;

    public void Tick()
    {
        Input input = host.Input;
        // It goes on from the field that had the cursor.
        if (input.TextFocus is InputField field)
            (On, _written, _leaves) = (null, field, input.Down(Key.Tab));
        else if (input.Touches.Count > 0)
            On = _before = null;
        else if (On is not null && !host.Screen.Pointers.Reaches(On))
        {
            // What something covers is there again afterwards.
            if (_before is not { Alive: true })
                _before = On;
            On = null;
        }
        else if (On is null && _before is not null && host.Screen.Pointers.Reaches(_before))
            (On, _before) = (_before, null);
        if (input.TextFocus is null)
        {
            if (input.Down(Key.Tab) || _leaves)
                On = Next(Reachable());
            _leaves = false;
            foreach (var (key, way) in Ways)
            {
                if (Leads && input.Down(key))
                    Go(way);
            }
        }
        ShowFrame(On is not null);
    }

    /// <summary>Presses what it is on; false when it is nowhere.</summary>
    public bool Press()
    {
        if (On is null)
            return false;
        // A field that opens now hears nothing of the key.
        while (host.Input.TryTakeEdit(out _))
        {
        }
        PointerRouter.Press(On.Object);
        return true;
    }

    private List<Component> Reachable()
    {
        List<IClickHandler> all = host.Scene.Root.Collect<IClickHandler>();
        return [.. all.OfType<Component>().Where(thing => thing is { Running: true } and not Button { Interactable: false }
            && host.Screen.Pointers.Reaches(thing))];
    }

    private Component? Next(List<Component> all) =>
        all.Count == 0 ? null : all[(all.IndexOf(On ?? (Component?)_written ?? all[^1]) + 1) % all.Count];

    /// <summary>To the nearest one in a direction. What lies aside counts as farther away, or not at all.</summary>
    private void Go(Vector2 way)
    {
        Vector2 from = Middle(On!);
        float Far(Component thing)
        {
            Vector2 there = Middle(thing) - from;
            float along = Vector2.Dot(there, way), aside = (there - along * way).Length();
            return along < 1 || aside > Sideways * along ? float.MaxValue : along + Sideways * aside;
        }
        if (Reachable().MinBy(Far) is { } next && Far(next) < float.MaxValue)
            On = next;
    }

    private static Vector2 Middle(Component thing)
    {
        Quad corners = thing.Object.Rect!.Corners;
        return (corners.A + corners.C) / 2;
    }

    private void ShowFrame(bool shown)
    {
        if (shown)
            _frame ??= ui.Assets.Build("ui_com_keyframewidget", ui.LayerRoot(UiLayer.SystemTip));
        if (_frame is not { } frame)
            return;
        frame.Root.Active = shown;
        if (!shown)
            return;
        Quad corners = On!.Object.Rect!.Corners;
        LayoutRect place = frame.RootRect;
        (place.AnchorMin, place.AnchorMax, place.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        place.Position = corners.A / host.Screen.Scale - new Vector2(Margin);
        place.SizeDelta = (corners.C - corners.A) / host.Screen.Scale + new Vector2(2 * Margin);
    }
}
