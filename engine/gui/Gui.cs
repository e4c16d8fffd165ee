using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>
/// A user interface that is told anew in every pass: one pass for each thing that the player does, and one to draw. A
/// control answers in the pass in which it was used. Lengths are units of a canvas of fixed height, y down.
/// </summary>
public sealed partial class Gui
{
    /// <summary>The canvas is this many units high.</summary>
    public const float Height = 720;

    private readonly Host _host;
    private readonly FontFace _font;
    private readonly Stack<(GuiRect Clip, Vector2 Origin)> _clips = new();
    private readonly HashSet<int> _pointers = [];
    private readonly Predicate<int> _hasGone;
    private Vector2 _origin;
    private GuiEvent _event;

    public Gui(Host host, FontFace font)
    {
        (_host, _font) = (host, font);
        _hasGone = id => host.Input.Find(id) is null;
        host.TakenInFront = id => id >= 0 || id == Touch.Mouse ? _pointers.Contains(id) : _pointers.Count > 0;
        host.BeforePointers = Listen;
        host.DrawOver = Paint;
    }

    /// <summary>Tells the whole interface. Called in every pass.</summary>
    public Action? Tell { get; set; }

    public float Scale => _host.Input.ScreenSize.Y / Height;

    public float Width => _host.Input.ScreenSize.X / Scale;

    /// <summary>What this pass is about, for whoever it can reach.</summary>
    public GuiEvent Event => Covered && _event.Kind != GuiEventKind.Repaint ? _event with { Kind = GuiEventKind.Used } : _event;

    /// <summary>What is told now lies beneath something else: it is seen, and nothing reaches it.</summary>
    public bool Covered { get; set; }

    /// <summary>What of the canvas isn't cut off now.</summary>
    internal GuiRect Clip { get; private set; }

    /// <summary>Multiplies every picture and text until it is set back to white.</summary>
    public Color Tint { get; set; } = Color.White;

    /// <summary>Controls react; otherwise they are only seen, half faint.</summary>
    public bool Enabled { get; set; } = true;

    public bool Repainting => Event.Kind == GuiEventKind.Repaint;

    /// <summary>Nobody else reacts to this event.</summary>
    public void Use()
    {
        Block();
        _event = _event with { Kind = GuiEventKind.Used };
    }

    /// <summary>A press or a turn of the wheel goes to nobody behind this interface.</summary>
    public void Block()
    {
        if (Event.Kind == GuiEventKind.Press)
            _pointers.Add(_event.Pointer);
        else if (Event.Kind == GuiEventKind.Wheel)
            _host.Input.TakeWheel();
    }

    /// <summary>What follows is cut to a rectangle, and counts its places from there.</summary>
    public void BeginClip(GuiRect rect)
    {
        _clips.Push((Clip, _origin));
        GuiRect place = Place(rect);
        float left = MathF.Max(place.X, Clip.X), top = MathF.Max(place.Y, Clip.Y);
        Clip = new GuiRect(left, top, MathF.Max(0, MathF.Min(place.Right, Clip.Right) - left),
            MathF.Max(0, MathF.Min(place.Bottom, Clip.Bottom) - top));
        _origin = new Vector2(place.X, place.Y);
        ApplyClip();
    }

    public void EndClip()
    {
        (Clip, _origin) = _clips.Pop();
        ApplyClip();
    }

    /// <summary>Did it happen in this rectangle, as far as one sees that?</summary>
    public bool EventIn(GuiRect rect) => Inside(Event.Position, rect);

    private bool Inside(Vector2 canvas, GuiRect rect) => Clip.Contains(canvas) && rect.Contains(canvas - _origin);

    /// <summary>Where a rectangle stands on the canvas.</summary>
    private GuiRect Place(GuiRect rect) => rect with { X = rect.X + _origin.X, Y = rect.Y + _origin.Y };

    private Vector2 ToCanvas(Vector2 pixel) => new(pixel.X / Scale, (_host.Input.ScreenSize.Y - pixel.Y) / Scale);

    /// <summary>The passes of everything that happened since the last frame.</summary>
    private void Listen()
    {
        Input input = _host.Input;
        _pointers.RemoveWhere(_hasGone);
        for (int i = 0; i < input.Touches.Count; i++)
        {
            Touch touch = input.Touches[i];
            var way = new Vector2(touch.Delta.X, -touch.Delta.Y) / Scale;
            if (touch.Phase == TouchPhase.Began)
                Pass(new GuiEvent(GuiEventKind.Press, touch.Id, ToCanvas(touch.Position), Second: touch.Second));
            else if (way != Vector2.Zero)
                Pass(new GuiEvent(GuiEventKind.Drag, touch.Id, ToCanvas(touch.Position), way));
            if (!touch.Over)
                continue;
            if (touch.Phase == TouchPhase.Canceled)
                LetGo(touch.Id);
            Pass(new GuiEvent(GuiEventKind.Release, touch.Id, ToCanvas(touch.Position), Second: touch.Second));
            // Whoever consumed the release has also let go of the control that was pressed.
            LetGo(touch.Id);
        }
        if (input.Wheel != 0)
            Pass(new GuiEvent(GuiEventKind.Wheel, Touch.Mouse, ToCanvas(input.MousePosition), new Vector2(0, -input.Wheel)));
        while (input.TextFocus == this && input.TryTakeEdit(out TextEdit edit))
            Pass(new GuiEvent(GuiEventKind.Key, Edit: edit));
    }

    private void Paint(Painter painter, TextPainter text)
    {
        (_painter, _textPainter) = (painter, text);
        Pass(new GuiEvent(GuiEventKind.Repaint));
        ForgetOldTexts();
        (_painter, _textPainter) = (null, null);
    }

    private void Pass(in GuiEvent e)
    {
        _event = e;
        _clips.Clear();
        _origin = default;
        Clip = new GuiRect(0, 0, Width, Height);
        (Tint, Enabled, Covered) = (Color.White, true, false);
        ApplyClip();
        BeginFields();
        Log.Guard("The interface failed", Tell);
        EndFields();
    }
}
