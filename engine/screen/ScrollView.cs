/*
 * Moves Content within View by drags, by the wheel and by its own speed after release. A drag
 * remembers where it began, and Dragged works out the position from there; LateFrame measures the
 * speed meanwhile and spends it once the drag is over. Shift does the moving, and Beyond tells how
 * far the leading edge lies outside Range, from which Movement decides whether it springs back,
 * stops or runs on.
 */
using System.Numerics;

namespace OrrinKRAE.Engine;

public enum ScrollMovement
{
    Free = 0,

    /// <summary>May be pulled beyond its end and comes back.</summary>
    Elastic = 1,
    Clamped = 2,
}

/// <summary>
/// A view over content that is larger than itself: moved by dragging and by the wheel, and gliding on when let go.
/// </summary>
public sealed class ScrollView : Component, IDragHandler, IPressHandler, IWheelHandler, ILateFrame
{
    private const float WheelStep = 60;
    private const float Elasticity = 0.1f;
    /// <summary>
    /// The share of speed left after one whole unit of clock time; half a unit leaves √0.135, about
    /// 0.37.
    /// </summary>
    private const float Slowing = 0.135f;

    private Vector2 _speed;
    /// <summary>
    /// Content's position at the end of the last LateFrame, against which the drag speed is
    /// measured.
    /// </summary>
    private Vector2 _last;
    private Vector2 _grab;
    private Vector2 _start;
    private bool _dragging;

    public LayoutRect? Content { get; set; }

    public LayoutRect? Viewport { get; set; }

    public bool Horizontal { get; set; }

    public bool Vertical { get; set; } = true;

    public ScrollMovement Movement { get; set; } = ScrollMovement.Elastic;

    /// <summary>Somebody has a finger on it.</summary>
    public bool Held { get; private set; }

    public void ShowBottom()
    {
        Stop();
        // With content 1000 high in a view of 400, Most is 600, so from the top it moves up by
        // 600. Content shorter than the view stays at the top.
        Shift(1, Range(1).Most - Corner(1));
    }

    public void ShowTop()
    {
        Stop();
        Shift(1, -Corner(1));
    }

    private void Stop() => _speed = Vector2.Zero;

    private LayoutRect View => Viewport ?? Object.Rect!;

    void IPressHandler.Pressed(PointerEvent e)
    {
        Stop();
        Held = true;
    }

    void IPressHandler.Released(PointerEvent e) => Held = false;

    void IDragHandler.DragBegan(PointerEvent e)
    {
        if (Content is null)
            return;
        _dragging = true;
        _grab = View.ToLocal(e.Position);
        _start = Content.Position;
    }

    void IDragHandler.Dragged(PointerEvent e)
    {
        if (Content is null || !_dragging)
            return;
        // Reckoned from the start of the drag, not from the last position, so the damping below
        // doesn't add up from event to event.
        Vector2 wish = _start + View.ToLocal(e.Position) - _grab;
        for (int axis = 0; axis < 2; axis++)
        {
            if (!Moves(axis))
                continue;
            Shift(axis, wish[axis] - Content.Position[axis]);
            float beyond = Beyond(axis);
            if (beyond == 0 || Movement == ScrollMovement.Free)
                continue;
            float size = View.Size[axis];
            // The further it is pulled, the less it follows.
            float held = Movement == ScrollMovement.Clamped
                ? 0 : (1 - 1 / (MathF.Abs(beyond) * 0.55f / MathF.Max(1, size) + 1)) * size * MathF.Sign(beyond);
            // Takes back the overshoot except for the part held: 100 beyond in a view of 400
            // leaves about 48, and however far the pull, it stays below 400.
            Shift(axis, held - beyond);
        }
    }

    void IDragHandler.DragEnded(PointerEvent e) => _dragging = false;

    void IWheelHandler.Turned(float steps)
    {
        int axis = Vertical ? 1 : 0;
        if (Content is null || !Moves(axis))
            return;
        Stop();
        // Positive steps move the content down, towards its top. The next line stops it at the
        // ends at once, whatever Movement says.
        Shift(axis, (axis == 1 ? -steps : steps) * WheelStep);
        Shift(axis, -Beyond(axis));
    }

    void ILateFrame.LateFrame()
    {
        if (Content is not { Alive: true })
            return;
        float step = Object.Scene!.Clock.RealStep;
        // A standing clock would make the speed below a division by zero.
        if (step <= 0)
            return;
        for (int axis = 0; axis < 2; axis++)
        {
            if (!Moves(axis))
                continue;
            if (_dragging)
            {
                float now = (Content.Position[axis] - _last[axis]) / step;
                // Smoothed, so one jerky frame doesn't set the glide: a step of 1/60 takes over a
                // sixth of the difference, 0.1 or more all of it. A finger that rests before
                // letting go lets the speed fade.
                _speed[axis] += (now - _speed[axis]) * MathF.Min(1, step * 10);
                continue;
            }
            float beyond = Beyond(axis);
            if (beyond != 0 && Movement == ScrollMovement.Elastic)
            {
                _speed[axis] = 0;
                // Closes about 63% of the gap in 0.1 of clock time at any frame rate, and jumps
                // the last half unit, which would otherwise never quite end.
                Shift(axis, MathF.Abs(beyond) < 0.5f ? -beyond : -beyond * (1 - MathF.Exp(-step / Elasticity)));
            }
            else if (_speed[axis] != 0)
            {
                _speed[axis] *= MathF.Pow(Slowing, step);
                if (MathF.Abs(_speed[axis]) < 1)
                    _speed[axis] = 0;
                Shift(axis, _speed[axis] * step);
            }
            // Glided too far, or the content has become shorter.
            if (Movement == ScrollMovement.Clamped && Beyond(axis) is not 0 and var over)
            {
                Shift(axis, -over);
                _speed[axis] = 0;
            }
        }
        // Kept up without a drag, too, so a new drag doesn't count earlier movement as speed.
        _last = Content.Position;
    }

    private bool Moves(int axis) => axis == 0 ? Horizontal : Vertical;

    private void Shift(int axis, float by)
    {
        if (by == 0 || Content is null)
            return;
        Vector2 position = Content.Position;
        position[axis] += by;
        Content.Position = position;
    }

    /// <summary>Where the content's leading edge is: its top, or its left side, seen from the view's.</summary>
    private float Corner(int axis)
    {
        if (Content is null)
            return 0;
        LayoutRect view = View;
        Quad corners = Content.Corners;
        // Adding the pivot's share measures from the view's lower left corner. The result is 0
        // when the leading edges meet, and grows as the content moves up or right.
        Vector2 at = view.ToLocal(corners.B) + view.Pivot * view.Size;
        return axis == 1 ? at.Y - view.Size.Y : at.X;
    }

    /// <summary>The least and the most that the leading edge may be moved.</summary>
    private (float Least, float Most) Range(int axis)
    {
        if (Content is null)
            return default;
        // For 1000 in a view of 400 this gives 0 to 600 vertically and -600 to 0 horizontally;
        // smaller content has no room and is held at its leading edge.
        float room = MathF.Max(0, Content.Size[axis] * Content.Scale[axis] - View.Size[axis]);
        return axis == 1 ? (0, room) : (-room, 0);
    }

    private float Beyond(int axis)
    {
        var (least, most) = Range(axis);
        float at = Corner(axis);
        // Signed, so shifting by its negative lands exactly on the end: with most at 600, an edge
        // at 650 gives 50.
        return at < least ? at - least : at > most ? at - most : 0;
    }
}
