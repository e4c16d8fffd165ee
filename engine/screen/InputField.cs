/*
 * Joins a TextEditor, which holds text, caret and selection, to the label that shows them. Presses
 * and drags place the caret; while the field has focus, Frame takes typed edits from the screen's
 * Input, and changes to what is shown go through Show, which also places the caret and scrolls the
 * label. Focus is kept twice, here in Focused and in Input.TextFocus. A field that loses the
 * latter to another notices in its next Frame and unfocuses itself.
 */
using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>A field to write in, made of a label for the text, one for the hint, and the rectangle that clips them.</summary>
public sealed class InputField : Component, IClickHandler, IPressHandler, IDragHandler, IFrame
{
    private readonly TextEditor _editor = new();
    private Action<string>? _changed;
    private Action<string>? _submitted;
    private Picture? _caret;
    /// <summary>
    /// Real time at which the caret's blinking last started anew; typing and focusing reset it, so
    /// the caret is visible right after them.
    /// </summary>
    private double _shownSince;
    private long _focusedIn;
    /// <summary>
    /// Set by a press and cleared only by Unfocus, so it doesn't tell whether a finger is still
    /// down.
    /// </summary>
    private bool _pressed;
    private string _composition = "";

    public LayoutRect? Viewport { get; set; }

    public required Label TextLabel { get; init; }

    /// <summary>Seen while the field is empty.</summary>
    public Graphic? Placeholder { get; set; }

    public bool Interactable { get; set; } = true;

    /// <summary>Long lines go on below.</summary>
    public bool Wraps { get; set; }

    /// <summary>Return ends a line instead of submitting.</summary>
    public bool NewLines { get => _editor.Multiline; set => _editor.Multiline = value; }

    public InputKind Kind
    {
        get => _editor.Kind;
        set
        {
            _editor.Kind = value;
            Show();
        }
    }

    /// <summary>In UTF-16 units; 0 for no limit.</summary>
    public int Limit { get => _editor.Limit; set => _editor.Limit = value; }

    public bool Focused { get; private set; }

    /// <summary>Nothing else can be written in meanwhile: neither a press elsewhere nor a key takes the cursor away.</summary>
    public bool Keeps { get; set; }

    /// <summary>
    /// Setting the same text again tells no listener, so a listener may write back the value it was
    /// given without going round in circles.
    /// </summary>
    public string Text
    {
        get => _editor.Text;
        set
        {
            if (_editor.Text == value)
                return;
            SetQuietly(value);
            _changed?.Invoke(_editor.Text);
        }
    }

    public void SetQuietly(string text)
    {
        _editor.Text = text;
        Show();
    }

    public InputField OnChange(Action<string> listener)
    {
        _changed += listener;
        return this;
    }

    public InputField OnSubmit(Action<string> listener)
    {
        _submitted += listener;
        return this;
    }

    /// <summary>
    /// Usable includes Running, which guarantees a scene. The field that had the cursor isn't told
    /// here; it finds TextFocus changed in its own Frame.
    /// </summary>
    public void Focus()
    {
        if (!Usable)
            return;
        Screen screen = Object.Scene!.Screen!;
        screen.Input.TextFocus = this;
        Focused = true;
        (_shownSince, _focusedIn) = (Object.Scene.Clock.Real, Object.Scene.Clock.Frame);
        _editor.Place(_editor.Text.Length, false);
        Show();
    }

    /// <summary>What is typed next takes the place of all that is there.</summary>
    public void SelectAll()
    {
        _editor.SelectAll();
        Show();
    }

    public void Unfocus()
    {
        if (!Focused)
            return;
        (Focused, _pressed, _composition) = (false, false, "");
        // Another field may have taken the focus already; its claim must not be wiped out.
        if (Object.Scene?.Screen is { } screen && screen.Input.TextFocus == this)
            screen.Input.TextFocus = null;
        Show();
    }

    void IPressHandler.Pressed(PointerEvent e)
    {
        // It has only just come under the finger: what is marked in it stays so.
        if (e.Second && !_pressed)
            return;
        if (!Focused)
            Focus();
        _pressed = true;
        // This follows Focus, which puts the caret at the end of the text; the other way round,
        // the pressed place would be lost. SelectWord in turn starts from the caret set here.
        _editor.Place(CaretAt(e.Position), false);
        if (e.Second)
            _editor.SelectWord();
        Show();
    }

    void IPressHandler.Released(PointerEvent e) { }

    void IClickHandler.Clicked(PointerEvent e) { }

    void IDragHandler.DragBegan(PointerEvent e) { }

    void IDragHandler.Dragged(PointerEvent e)
    {
        _editor.Place(CaretAt(e.Position), true);
        Show();
    }

    void IDragHandler.DragEnded(PointerEvent e) { }

    void IFrame.Frame()
    {
        if (!Focused)
            return;
        // A focused field has a scene, because OnDisabled takes the focus away whenever the
        // component stops.
        Scene scene = Object.Scene!;
        Input input = scene.Screen!.Input;
        if (input.TextFocus != this || (!Keeps && IsLeft(input)))
        {
            Unfocus();
            return;
        }
        Write(input);
        // Write may have ended the focus through Tab, Return or a listener; going on would show
        // the caret again in a field that was left.
        if (!Focused)
            return;
        if (_composition != input.Composition)
        {
            _composition = input.Composition;
            _shownSince = scene.Clock.Real;
            Show();
        }
        // Visible for the first 0.6 of each second: 2.3 seconds after the start it shows, after
        // 2.7 it doesn't.
        if (_caret is not null)
            _caret.Enabled = (scene.Clock.Real - _shownSince) % 1 < 0.6;
    }

    protected internal override void OnDisabled() => Unfocus();

    private bool Usable => Interactable && Running && AlphaGroup.Lets(Object);

    /// <summary>Somebody pressed elsewhere, and not just before this field got the cursor.</summary>
    private bool IsLeft(Input input)
    {
        // In the frame in which the field got the cursor the loop doesn't run at all: the press on
        // a button that called Focus lies outside the field and would end the focus at once.
        for (int i = 0; i < input.Touches.Count && Object.Scene!.Clock.Frame > _focusedIn; i++)
        {
            Touch touch = input.Touches[i];
            if (touch is { Phase: TouchPhase.Began, Second: false } && !Object.Rect!.Contains(touch.Position))
                return true;
        }
        return false;
    }

    /// <summary>Takes what was typed. What follows a key that leaves the field is for the one that has the cursor then.</summary>
    private void Write(Input input)
    {
        bool changed = false, moved = false;
        Key last = Key.None;
        while (last == Key.None && input.TryTakeEdit(out TextEdit edit))
        {
            moved = true;
            // A held Return must not submit again and again, and Tab doesn't leave a field that
            // keeps the cursor. Both are taken from the queue and dropped.
            if ((edit is { Key: Key.Enter, Repeated: true } && !_editor.Multiline) || (Keeps && edit.Key == Key.Tab))
                continue;
            if (edit.Key == Key.Tab || (edit.Key == Key.Enter && !_editor.Multiline))
                last = edit.Key;
            else
                changed |= _editor.Apply(edit, input);
        }
        if (moved)
        {
            _shownSince = Object.Scene!.Clock.Real;
            Show();
        }
        // Listeners hear once of all edits taken here, and before the submit, so they know the
        // final text by then.
        if (changed)
            _changed?.Invoke(_editor.Text);
        if (last == Key.None)
            return;
        // Comes before the submit listeners, so that one which calls Focus again really keeps the
        // cursor.
        Unfocus();
        if (last == Key.Tab)
            Next()?.Focus();
        else
            _submitted?.Invoke(_editor.Text);
        // The loop stopped at the key that left, so the rest is still queued: of "ab", Tab, "cd"
        // this field takes "ab" and the next one "cd" in the same frame.
        if (input.TextFocus is InputField next)
            next.Write(input);
    }

    /// <summary>The field that follows, among those that a finger can reach.</summary>
    private InputField? Next()
    {
        List<InputField> fields = Object.Scene!.Root.Collect<InputField>();
        // This field stays in the list even if it can't be used, so the list isn't empty and
        // IndexOf has something to find. After the last field the remainder leads back to the
        // first.
        fields.RemoveAll(field => field != this && !(field.Usable && field.IsReachable()));
        return fields[(fields.IndexOf(this) + 1) % fields.Count];
    }

    /// <summary>
    /// Asks what a press on the field's middle would hit. That may be a part of the field, such as
    /// its label, so the search goes up through the parents.
    /// </summary>
    private bool IsReachable()
    {
        Quad corners = Object.Rect!.Corners;
        for (SceneObject? at = Object.Scene!.Screen!.Hit((corners.A + corners.C) / 2); at is not null; at = at.Parent)
        {
            if (at == Object)
                return true;
        }
        return false;
    }

    /// <summary>
    /// Brings label, hint and caret in line with the editor. Setting Wraps doesn't call it, so a
    /// new value shows only from the next call on.
    /// </summary>
    private void Show()
    {
        // When the tree is destroyed, children go first: the field's own OnDisabled can get here
        // after its label has ended.
        if (!TextLabel.Alive)
            return;
        // A player's text is never read for marks.
        if (TextLabel.Style.Rich || TextLabel.Style.Wrap != Wraps || TextLabel.Style.Overflow != TextOverflow.Run)
            TextLabel.Style = TextLabel.Style with { Rich = false, Wrap = Wraps, Overflow = TextOverflow.Run };
        TextLabel.Text = _editor.Shown(_composition);
        TextLabel.Window = Viewport;
        // Goes by the shown text, not the editor's, so the hint gives way as soon as something is
        // being composed.
        if (Placeholder is not null)
            Placeholder.Enabled = TextLabel.Text.Length == 0;
        ShowCaret();
    }

    private void ShowCaret()
    {
        if (!Focused)
        {
            if (_caret is not null)
                (_caret.Enabled, TextLabel.Layout.Marked) = (false, default);
            return;
        }
        if (_caret is not { Alive: true })
            _caret = MakeCaret();
        TextLabel.Layout.Marked = _editor.Selection;
        // The caret stands behind the text being composed: caret 3 with 2 composed units gives
        // place 5.
        Vector2 caret = PlaceOf(_editor.Caret + _composition.Length);
        float line = TextLabel.Style.Font.LineHeight * TextLabel.Style.Size;
        LayoutRect rect = _caret.Object.Rect!;
        (rect.Position, rect.SizeDelta) = (new Vector2(caret.X, -caret.Y), new Vector2(3, line));
        _caret.Enabled = true;
        KeepInView(caret, Wraps ? line : 4);
        // Read only after KeepInView, which may move the label and the caret below it.
        Object.Scene!.Screen!.Input.Caret = rect.Corners.A;
    }

    private Picture MakeCaret()
    {
        LayoutRect rect = LayoutRect.Make("caret", TextLabel.Object);
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (new Vector2(0, 1), new Vector2(0, 1), new Vector2(0, 1));
        return rect.Object.Add(new Picture { Color = TextLabel.Color, CatchesHits = false });
    }

    /// <summary>A long text moves so that the caret stays inside the field, and back as far as it has become shorter.</summary>
    private void KeepInView(Vector2 caret, float size)
    {
        if (Viewport is null)
            return;
        LayoutRect text = TextLabel.Object.Rect!;
        int axis = Wraps ? 1 : 0;
        // From the field's left or upper edge.
        float In(Vector2 place)
        {
            Vector2 at = Viewport.ToLocal(Vector2.Transform(new Vector2(place.X, text.Height - place.Y), text.World))
                + Viewport.Pivot * Viewport.Size;
            return axis == 0 ? at.X : Viewport.Height - at.Y;
        }
        // In a field 200 wide the room is 196: a caret at 230 shifts the text by -34, one at -10
        // by 10.
        float at = In(caret), room = Viewport.Size[axis] - size;
        float shift = at > room ? room - at : at < 0 ? -at : 0;
        // How much text is still cut off at the start, and how much room is left after the end,
        // once shifted. With the start at -50 and the end at 150 these are 50 and 46, so the text
        // comes back by 46.
        float hidden = -In(PlaceOf(0)) - shift, free = room - In(PlaceOf(int.MaxValue)) - shift;
        if (hidden > 0 && free > 0)
            shift += MathF.Min(hidden, free);
        if (shift != 0)
            text.Position += axis == 0 ? new Vector2(shift, 0) : new Vector2(0, -shift);
    }

    /// <summary>The upper left corner of the place before a character, from the text's upper left corner.</summary>
    private Vector2 PlaceOf(int index)
    {
        TextLayout layout = TextLabel.Layout;
        // The pen stands on the baseline; taking off the ascent gives the line's top.
        if (layout.PenAt(index) is { } pen)
            return pen with { Y = pen.Y - TextLabel.Style.Font.Ascent * TextLabel.Style.Size };
        return layout.Lines.Count > 0 ? new Vector2(EmptyStart(), layout.Lines[^1].Top) : Vector2.Zero;
    }

    /// <summary>
    /// Without a pen there is no character to go by, so the alignment alone decides where the caret
    /// stands.
    /// </summary>
    private float EmptyStart() => TextLabel.Style.AlignX switch
    {
        AlignX.Center => TextLabel.Object.Rect!.Width / 2,
        AlignX.Right => TextLabel.Object.Rect!.Width,
        _ => 0,
    };

    private int CaretAt(Vector2 pixel)
    {
        LayoutRect rect = TextLabel.Object.Rect!;
        // From the pivot to the lower left corner, then y is turned to count from the top: height
        // 40, pivot at the top and local y -10 give 30 from below, 10 from above.
        Vector2 at = rect.ToLocal(pixel) + rect.Pivot * rect.Size;
        return TextLabel.Layout.UnitAt(at.X, rect.Height - at.Y);
    }
}
