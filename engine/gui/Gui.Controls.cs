namespace OrrinKRAE.Engine;

public sealed partial class Gui
{
    private static readonly GuiStyle Bare = new() { Normal = new GuiState(null, Color.Clear) };

    private readonly List<(int Pointer, GuiRect Place)> _held = [];

    public void Box(GuiRect rect, GuiStyle style) => Show(rect, "", style, style.Normal);

    public void Label(GuiRect rect, string text, GuiStyle style) => Show(rect, text, style, style.Normal);

    /// <summary>True in the pass in which a press on it ended on it.</summary>
    /// <param name="each">A double click is two of them: a step, a page, a blow.</param>
    public bool Button(GuiRect rect, string text, GuiStyle? style = null, bool each = false)
    {
        style ??= Bare;
        bool clicked = Press(rect, out bool pressed, each);
        if (Repainting)
            Show(rect, text, style, Pick(style, pressed, Hovered(rect)));
        return clicked;
    }

    /// <summary>Gives the new state.</summary>
    public bool Toggle(GuiRect rect, bool on, string text, GuiStyle style)
    {
        if (Press(rect, out bool pressed))
            on = !on;
        if (Repainting)
        {
            GuiState state = !on ? Pick(style, pressed, Hovered(rect))
                : pressed ? Or(style.OnPressed, style.On)
                : Hovered(rect) ? Or(style.OnHover, style.On)
                : style.On;
            Show(rect, text, style, state);
        }
        return on;
    }

    /// <summary>True when a press on a control ended on it.</summary>
    private bool Press(GuiRect rect, out bool pressed, bool each = false)
    {
        GuiRect place = Place(rect);
        int held = Held(place);
        pressed = held >= 0 && _host.Input.Find(_held[held].Pointer) is { } touch && Inside(ToCanvas(touch.Position), rect);
        if (!Enabled)
            return false;
        if (Event.Kind == GuiEventKind.Press && EventIn(rect))
        {
            _held.Add((Event.Pointer, place));
            Use();
        }
        else if (Event.Kind == GuiEventKind.Release && held >= 0 && _held[held].Pointer == Event.Pointer)
        {
            bool clicked = EventIn(rect) && _host.Input.Clicks(Event.Second, each);
            LetGo(Event.Pointer);
            Use();
            return clicked;
        }
        return false;
    }

    /// <summary>
    /// The press on the control that stands here. What is told in between may change while it lasts, and a list may
    /// scroll: a control is the same when it is as large and about where it was.
    /// </summary>
    private int Held(GuiRect place)
    {
        for (int i = 0; i < _held.Count; i++)
        {
            if (!_held[i].Place.IsNear(place))
                continue;
            _held[i] = _held[i] with { Place = place };
            return i;
        }
        return -1;
    }

    private void LetGo(int pointer)
    {
        for (int i = _held.Count - 1; i >= 0; i--)
        {
            if (_held[i].Pointer == pointer)
                _held.RemoveAt(i);
        }
    }

    /// <summary>Is the mouse over it, with nothing pressed elsewhere?</summary>
    private bool Hovered(GuiRect rect) =>
        _held.Count == 0 && Enabled && !Covered && Inside(ToCanvas(_host.Input.MousePosition), rect);

    private static GuiState Pick(GuiStyle style, bool pressed, bool hovered) =>
        pressed ? Or(style.Pressed, style.Normal) : hovered ? Or(style.Hover, style.Normal) : style.Normal;

    /// <summary>A state that says nothing looks like the other one.</summary>
    private static GuiState Or(GuiState state, GuiState other) =>
        state.Background is null && state.Text.A == 0
            ? other : new GuiState(state.Background ?? other.Background, state.Text.A == 0 ? other.Text : state.Text);
}
