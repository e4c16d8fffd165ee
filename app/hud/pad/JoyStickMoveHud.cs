/*
 * Turns the drag of one finger into a walking direction in game.Stick, a vector no longer than 1.
 * JoyStickTouch picks the finger and calls Down, Drag and Up. Down moves the ring under the
 * finger, Drag hands the offset from the ring's centre to Move, and Up runs Release, which puts
 * the ring back and sets the stick to zero. Bind stores the rest position first and then calls
 * Release once, so the stick starts hidden and still.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>The stick for walking. Its ring comes to the finger, and the thumb follows it.</summary>
public sealed class JoyStickMoveHud(UiContext game) : UiPart<StickView>
{
    private const float ArrowTextureAngle = 90;

    private LayoutRect _area = null!;
    private LayoutRect _ring = null!;
    private LayoutRect? _thumb;
    private LayoutRect? _arrow;
    private Vector2 _rest;

    private float Radius => _ring.Width / 2;

    protected override void Bind(StickView view)
    {
        // Without a ring or a touch zone nothing is hooked up, so the methods that rely on _ring
        // and _area are not reached.
        if (view.Ring is not { } ring || view.Touch is not { } zone)
            return;
        (_ring, _area, _rest) = (ring, ring.Object.Parent!.Rect!, ring.Position);
        (_thumb, _arrow) = (view.Thumb?.Rect, view.Arrow?.Rect);
        zone.Object.Touchable();
        JoyStickTouch touch = zone.Object.Add(
            new JoyStickTouch { Down = Down, Drag = e => Move(FromCenter(e) - _ring.Position), Up = Release });
        Release();
        // Whoever lies on the ground walks nowhere, also where the zone lies beside what is hidden then.
        ShowWhile(() => game.World.Self?.Dead != true, view.Whole);
        // Switching the touch off while a finger is down ends the press through OnDisabled, so the
        // stick does not keep its last direction.
        When(() => game.World.Self?.Dead != true, alive => touch.Enabled = alive);
    }

    private void Release()
    {
        _ring.Position = _rest;
        ShowRing(0);
        Move(Vector2.Zero);
    }

    private void ShowRing(float alpha)
    {
        if (_ring.Object.Get<RawPicture>() is { } image)
            image.Color = image.Color with { A = alpha };
    }

    private void Down(PointerEvent e)
    {
        _ring.Position = FromCenter(e);
        ShowRing(1);
        Move(Vector2.Zero);
    }

    /// <summary>
    /// Measures the finger from the middle of the area, whatever its pivot. With pivot (0, 0) and
    /// size 400 by 200, (200, 100) is subtracted.
    /// </summary>
    private Vector2 FromCenter(PointerEvent e) => _area.ToLocal(e.Position) - (new Vector2(0.5f) - _area.Pivot) * _area.Size;

    private void Move(Vector2 way)
    {
        // Cuts the offset to the ring's radius but keeps its direction. With radius 100, (300,
        // 400) becomes (60, 80), and the stick (0.6, 0.8).
        if (way.Length() > Radius)
            way = Vector2.Normalize(way) * Radius;
        game.Stick = Radius > 0 ? way / Radius : Vector2.Zero;
        _thumb?.Position = way;
        if (_arrow is null)
            return;
        _arrow.Object.Active = way != Vector2.Zero;
        // Atan2 counts from the right, the texture from 90 degrees on: straight up gives 90 - 90 =
        // 0, so no turn.
        _arrow.Rotation = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI - ArrowTextureAngle;
    }
}

/// <summary>Follows the first finger on its element, from the first pixel on. Further fingers are not its business.</summary>
public sealed class JoyStickTouch : Component, IPressHandler, IDragHandler
{
    private PointerEvent? _pointer;

    public required Action<PointerEvent> Down { get; init; }

    public required Action<PointerEvent> Drag { get; init; }

    public required Action Up { get; init; }

    void IPressHandler.Pressed(PointerEvent e)
    {
        e.UseThreshold = false;
        if (_pointer is not null)
            return;
        _pointer = e;
        Down(e);
    }

    void IPressHandler.Released(PointerEvent e)
    {
        if (e == _pointer)
            End();
    }

    void IDragHandler.DragBegan(PointerEvent e) { }

    void IDragHandler.Dragged(PointerEvent e)
    {
        if (e == _pointer)
            Drag(e);
    }

    void IDragHandler.DragEnded(PointerEvent e) { }

    protected override void OnDisabled()
    {
        if (_pointer is not null)
            End();
    }

    private void End()
    {
        // Forgotten before Up is called, so that a late release or disabling does not end the same
        // press twice.
        _pointer = null;
        Up();
    }
}
