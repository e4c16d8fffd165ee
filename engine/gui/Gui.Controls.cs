using System.Numerics;

namespace OrrinKRAE.Engine;

public sealed partial class Gui
{
    private static readonly GuiStyle Bare = new() { Normal = new GuiState(null, Color.Clear) };

    private readonly TextEditor _editor = new();
    private int _focus = -1;
    private bool _focusSeen;

    public void Box(GuiRect rect, GuiStyle style, string text = "") => Show(rect, text, style, style.Normal);

    public void Label(GuiRect rect, string text, GuiStyle style) => Show(rect, text, style, style.Normal);

    /// <summary>True in the pass in which a press on it ended on it.</summary>
    public bool Button(GuiRect rect, string text, GuiStyle? style = null)
    {
        style ??= Bare;
        bool clicked = Press(rect, out bool pressed);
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
                : pressed ? Or(style.OnPressed, style.On) : Hovered(rect) ? Or(style.OnHover, style.On) : style.On;
            Show(rect, text, style, state);
        }
        return on;
    }

    /// <summary>Gives the text as it is after this pass.</summary>
    public string TextField(GuiRect rect, string text, int limit, GuiStyle style, bool secret = false)
    {
        int id = _controls++;
        if (Event.Kind == GuiEventKind.Press && EventIn(rect) && Enabled)
        {
            _focus = id;
            _editor.Limit = limit;
            _editor.Kind = secret ? InputKind.Password : InputKind.Standard;
            _editor.Text = text;
            _editor.Place(text.Length, false);
            Use();
            _host.Input.TextFocus = this;
        }
        bool focused = _focus == id;
        if (focused)
        {
            _focusSeen = true;
            if (_editor.Text != text)
                _editor.Text = text;
            if (Event.Kind == GuiEventKind.Key)
            {
                if (Event.Edit.Key is Key.Enter or Key.Escape)
                    LeaveField();
                else
                    _editor.Apply(Event.Edit, _host.Input);
                text = _editor.Text;
                Use();
            }
        }
        if (Repainting)
        {
            string shown = secret ? new string('*', text.Length) : text;
            if (focused && _host.Input.Composition is { Length: > 0 } composed)
                shown = shown.Insert(Math.Min(_editor.Caret, shown.Length), composed);
            Show(rect, shown, style, focused ? Or(style.Focused, style.Normal) : style.Normal, literal: true);
            if (focused && _host.Clock.Real % 1 < 0.6)
                ShowCaret(rect, shown, style);
        }
        return text;
    }

    /// <summary>Ends the writing, wherever it is.</summary>
    public void LeaveField()
    {
        _focus = -1;
        if (_host.Input.TextFocus == this)
            _host.Input.TextFocus = null;
    }

    private void EndFields()
    {
        // A press elsewhere ends the writing, and so does a page without the field.
        if (_focus >= 0 && (!_focusSeen || _event.Kind == GuiEventKind.Press || _host.Input.TextFocus != this))
            LeaveField();
        _focusSeen = false;
    }

    private bool Press(GuiRect rect, out bool pressed)
    {
        int id = _controls++;
        pressed = _hot == id && Inside(ToCanvas(PointerPlace()), rect);
        if (!Enabled)
            return false;
        switch (Event.Kind)
        {
            case GuiEventKind.Press when EventIn(rect):
                (_hot, _hotPointer) = (id, Event.Pointer);
                Use();
                return false;
            case GuiEventKind.Release when _hot == id && Event.Pointer == _hotPointer:
                _hot = -1;
                bool inside = EventIn(rect);
                Use();
                return inside;
            default:
                return false;
        }
    }

    private Vector2 PointerPlace()
    {
        foreach (Touch touch in _host.Input.Touches)
        {
            if (touch.Id == _hotPointer)
                return touch.Position;
        }
        return _host.Input.MousePosition;
    }

    private static GuiState Pick(GuiStyle style, bool pressed, bool hovered) =>
        pressed ? Or(style.Pressed, style.Normal) : hovered ? Or(style.Hover, style.Normal) : style.Normal;

    /// <summary>A state that says nothing looks like the other one.</summary>
    private static GuiState Or(GuiState state, GuiState other) =>
        state.Background is null && state.Text.A == 0 ? other : new GuiState(state.Background ?? other.Background, state.Text.A == 0 ? other.Text : state.Text);
}
