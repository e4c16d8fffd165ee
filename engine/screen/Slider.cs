/*
 * Turns a value between two ends into anchors for a filling and a handle, and turns presses and
 * drags back into that value. A pointer event goes through Follow to Part, and from there to
 * Value, whose setter rounds, limits and redraws. Setting the ends, the direction, the filling or
 * the handle redraws nothing, so set those before Value.
 */
using System.Numerics;

namespace OrrinKRAE.Engine;

public enum SliderDirection
{
    LeftToRight = 0,
    RightToLeft = 1,
    BottomToTop = 2,
    TopToBottom = 3,
}

/// <summary>A value between two ends, shown by how far its filling reaches and where its handle stands.</summary>
public sealed class Slider : Component, IPressHandler, IDragHandler
{
    private float _value;

    public LayoutRect? Fill { get; set; }

    public LayoutRect? Handle { get; set; }

    public SliderDirection Direction { get; set; }

    public float Least { get; set; }

    public float Most { get; set; } = 1;

    public bool WholeNumbers { get; set; }

    public bool Interactable { get; set; } = true;

    public float Value
    {
        get => _value;
        set
        {
            // Rounds first and limits afterwards, so an end that is no whole number can still be
            // the result: with Least 0.5, 0.2 becomes 0 and then 0.5. The inner Max keeps Clamp
            // from throwing when Most lies below Least.
            _value = Math.Clamp(WholeNumbers ? MathF.Round(value) : value, Least, MathF.Max(Least, Most));
            Show();
        }
    }

    /// <summary>The value as a part of its way.</summary>
    public float Part
    {
        get => Most > Least ? (_value - Least) / (Most - Least) : 0;
        set => Value = Least + (Most - Least) * value;
    }

    private int Axis => Direction is SliderDirection.LeftToRight or SliderDirection.RightToLeft ? 0 : 1;

    private bool Backward => Direction is SliderDirection.RightToLeft or SliderDirection.TopToBottom;

    private void Show()
    {
        float part = Part;
        if (Fill is not null)
        {
            Vector2 min = Vector2.Zero, max = Vector2.One;
            // A ring, say, is filled and not pressed flat.
            if (Fill.Graphic is Picture { Kind: PictureKind.Filled } picture)
                picture.FillAmount = part;
            else if (Backward)
                min[Axis] = 1 - part;
            else
                max[Axis] = part;
            (Fill.AnchorMin, Fill.AnchorMax) = (min, max);
        }
        if (Handle is not null)
        {
            Vector2 min = Vector2.Zero, max = Vector2.One;
            // Both anchors get the same place along the axis, so the handle stands at a point
            // while it spans the track across.
            min[Axis] = max[Axis] = Backward ? 1 - part : part;
            (Handle.AnchorMin, Handle.AnchorMax) = (min, max);
        }
    }

    void IPressHandler.Pressed(PointerEvent e) => Follow(e);

    void IPressHandler.Released(PointerEvent e) { }

    void IDragHandler.DragBegan(PointerEvent e) { }

    void IDragHandler.Dragged(PointerEvent e) => Follow(e);

    void IDragHandler.DragEnded(PointerEvent e) { }

    private void Follow(PointerEvent e)
    {
        if (!Interactable || !AlphaGroup.Lets(Object))
            return;
        LayoutRect track = (Handle ?? Fill)?.Object.Parent?.Rect ?? Object.Rect!;
        // Moves the origin from the track's pivot to its corner, so that 0 is the left or lower
        // end.
        Vector2 at = track.ToLocal(e.Position) + track.Pivot * track.Size;
        float part = at[Axis] / MathF.Max(1, track.Size[Axis]);
        // From right to left on a track 200 wide, a press at 50 gives 0.25 and so a part of 0.75.
        Part = Math.Clamp(Backward ? 1 - part : part, 0, 1);
    }
}
