using System.Numerics;

namespace OrrinKRAE.Engine;

public sealed partial class Gui
{
    private const float CaretWidth = 2;

    private readonly TextEditor _editor = new();

    /// <summary>Where the field stands that is being written in.</summary>
    private GuiRect? _focus;
    private bool _focusSeen;
    private int _marking;

    /// <summary>How much of a long line has gone out of the field on its left.</summary>
    private float _shift;

    /// <summary>Which field takes the cursor as soon as it is told.</summary>
    private NextField _next;
    private bool _nextIsOld;
    private bool _submitted;
    private bool _abandoned;

    private enum NextField
    {
        None,
        Empty,
        Any,
    }

    /// <summary>Return was pressed in a field that was told before: the page's main button counts as pressed.</summary>
    public bool Submitted => _submitted && Enabled && !Covered;

    /// <summary>Escape was pressed there instead.</summary>
    public bool Abandoned => _abandoned && !Covered;

    /// <summary>
    /// Puts the cursor into the first empty field that is told next: on a page that opens, or after a line was sent.
    /// </summary>
    public void FocusEmptyField() => Await(NextField.Empty);

    /// <summary>Puts the cursor into the field that is told next, whatever is written in it.</summary>
    public void FocusNextField() => Await(NextField.Any);

    /// <summary>Gives the text as it is after this pass.</summary>
    /// <param name="limit">In UTF-16 units; 0 for none.</param>
    /// <param name="replace">What is typed takes the place of a text that was given, not written.</param>
    public string TextField(GuiRect rect, string text, int limit, GuiStyle style, bool secret = false, bool replace = false)
    {
        GuiRect place = Place(rect);
        bool focused = _focus is { } focus && focus.IsNear(place), begins = false;
        bool pressed = Event is { Kind: GuiEventKind.Press, Second: false };
        if (!focused && Enabled && (pressed ? EventIn(rect) : IsNext(text)))
        {
            (focused, begins, _shift, _next) = (true, true, 0, NextField.None);
            _host.Input.TextFocus = this;
        }
        if (!focused)
        {
            Show(rect, secret ? TextEditor.Hide(text) : text, style, style.Normal, literal: true);
            return text;
        }

        (_focus, _focusSeen) = (place, true);
        _editor.Limit = limit;
        _editor.Kind = secret ? InputKind.Password : InputKind.Standard;
        if (_editor.Text != text)
        {
            _editor.Text = text;
            if (replace)
                _editor.SelectAll();
        }
        if (begins && !pressed)
        {
            _editor.Place(text.Length, select: false);
            if (replace)
                _editor.SelectAll();
        }
        switch (Event.Kind)
        {
            case GuiEventKind.Press when EventIn(rect):
                _marking = Event.Pointer;
                if (pressed)
                    _editor.Place(UnitAt(rect, style), select: false);
                if (begins && replace)
                    _editor.SelectAll();
                Use();
                break;
            case GuiEventKind.Drag when Event.Pointer == _marking:
                _editor.Place(UnitAt(rect, style), select: true);
                Use();
                break;
            case GuiEventKind.Key when Event.Edit is { Key: Key.Enter, Repeated: true }:
                Use();
                break;
            case GuiEventKind.Key when Event.Edit.Key is Key.Enter or Key.Escape:
                // The key has done its work: it closes no window as well.
                _host.Input.TakeKey(Event.Edit.Key);
                (_submitted, _abandoned) = (Event.Edit.Key == Key.Enter, Event.Edit.Key == Key.Escape);
                LeaveField();
                break;
            case GuiEventKind.Key when Event.Edit.Key == Key.Tab:
                Use();
                Await(NextField.Any);
                break;
            case GuiEventKind.Key:
                _editor.Apply(Event.Edit, _host.Input);
                Use();
                break;
            case GuiEventKind.Repaint:
                ShowWriting(rect, style);
                break;
        }
        return _editor.Text;
    }

    /// <summary>Ends the writing, wherever it is.</summary>
    public void LeaveField()
    {
        (_focus, _next) = (null, NextField.None);
        if (_host.Input.TextFocus == this)
            _host.Input.TextFocus = null;
    }

    private void Await(NextField next)
    {
        (_focus, _next, _nextIsOld) = (null, next, false);
        // What is typed meanwhile is kept for that field.
        _host.Input.TextFocus = this;
    }

    private bool IsNext(string text) => !Covered && (_next == NextField.Any || (_next == NextField.Empty && text.Length == 0));

    private void BeginFields() => (_submitted, _abandoned, _nextIsOld) = (false, false, true);

    private void EndFields()
    {
        // A press elsewhere ends the writing, and so does a page without the field.
        bool left = _focus is not null
            ? !_focusSeen || _event is { Kind: GuiEventKind.Press, Second: false } : _next != NextField.None && _nextIsOld;
        if (left || (_focus is not null && _host.Input.TextFocus != this))
            LeaveField();
        _focusSeen = false;
    }

    private string Written() => _editor.Shown(_host.Input.Composition);

    private int UnitAt(GuiRect rect, GuiStyle style) =>
        Math.Min(_editor.Text.Length, LayOut(Written(), style, rect, literal: true)
            .UnitAt(Event.Position.X - _origin.X - rect.X - style.Padding.X + _shift));

    private void ShowWriting(GuiRect rect, GuiStyle style)
    {
        string text = Written();
        TextLayout layout = LayOut(text, style, rect, literal: true);
        float At(int unit) => layout.PenAt(unit)?.X ?? style.AlignX switch
        {
            AlignX.Center => rect.Width / 2 - style.Padding.X,
            AlignX.Right => rect.Width - style.Padding.X * 2,
            _ => 0,
        };
        float caret = At(_editor.Caret + _host.Input.Composition.Length), room = rect.Width - style.Padding.X * 2 - CaretWidth;
        _shift = MathF.Max(0, Math.Clamp(MathF.Min(_shift, At(text.Length) - room), caret - room, caret));

        GuiState state = Or(style.Focused, style.Normal);
        Show(rect, "", style, state);
        GuiRect inside = BeginInside(rect, style);
        var line = new GuiRect(-_shift, inside.Y + style.Padding.Y + layout.Lines[0].Top, CaretWidth, layout.Lines[0].Height);
        GuiRect mark = line with { X = line.X + caret };
        if (_host.Clock.Real % 1 < 0.6)
            Fill(mark, state.Text);
        Box pixels = ToPixels(mark);
        _host.Input.Caret = new Vector2(pixels.Left, pixels.Bottom);
        EndClip();
        // Another field may hold the same text.
        layout.Marked = _editor.Selection;
        Show(rect, text, style, state with { Background = null }, literal: true, _shift);
        layout.Marked = default;
    }
}
