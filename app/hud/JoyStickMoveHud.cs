/*
 * Turns touches on one rectangle of the widget into the walking direction in UiContext.Stick, a
 * vector between zero and length 1. Bind looks up the elements and hangs a JoyStickTouch on the
 * touch zone, which narrows the touches to one finger and calls back into Down, Drag and Release.
 * Down and Drag both end in Move, which places the thumb and sets the stick. Release puts
 * everything back to rest, when the finger goes or when Tick finds the player dead. Bind has to
 * come before Tick, which reads what it stored.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>The stick for walking. Its ring comes to the finger, and the thumb follows it.</summary>
public sealed class JoyStickMoveHud : IHudWidget
{
    /// <summary>
    /// Taken off the computed angle, so that the arrow is unturned when the stick points up: 90 -
    /// 90 = 0. To the right it is 0 - 90 = -90.
    /// </summary>
    private const float ArrowTextureAngle = 90;

    private UiContext _ctx = null!;
    private SceneObject _root = null!;
    private LayoutRect? _area;
    private LayoutRect? _ring;
    private LayoutRect? _thumb;
    private LayoutRect? _arrow;
    private Graphic? _ringImage;
    private Vector2 _rest;
    private float _radius = 1;

    public string Prefab => "ui_sys_main_joystickmovewidget";

    public void Bind(UiWidget widget, UiContext context)
    {
        _ctx = context;
        _root = widget.View.Group(0)?.Object ?? widget.Root;
        (_ring, _thumb, _arrow) = (HudNodes.Rect(widget.Root, "TImage"), HudNodes.Rect(widget.Root, "Thumb"), HudNodes.Rect(widget.Root, "ThumbArrow"));
        (_area, _ringImage) = (_ring?.Object.Parent?.Rect, _ring?.Object.Get<RawPicture>());
        if (_ring is not null)
            (_rest, _radius) = (_ring.Position, _ring.Width / 2);
        HudNodes.Show(widget.View.Image(0), false);
        if (widget.View.Rect(1) is { } zone)
            zone.Object.Add(new JoyStickTouch { Down = Down, Drag = Drag, Up = Release });
        Release();
    }

    public void Tick()
    {
        bool dead = _ctx.World.Self?.Dead == true;
        // The root is still active only on the tick that first sees the death, so the stick is let
        // go once and not again while hidden.
        if (_root.Active && dead)
            Release();
        _root.Active = !dead;
    }

    private void Release()
    {
        if (_ring is not null)
            _ring.Position = _rest;
        ShowRing(0);
        if (_thumb is not null)
            _thumb.Position = Vector2.Zero;
        HudNodes.Show(_arrow, false);
        _ctx.Stick = Vector2.Zero;
    }

    private void ShowRing(float alpha)
    {
        if (_ringImage is not null)
            _ringImage.Color = _ringImage.Color with { A = alpha };
    }

    private void Down(PointerEvent e)
    {
        if (_ring is null || _area is null)
            return;
        // The ring moves first, because Drag measures from its position. The stick therefore
        // starts at zero, wherever the finger lands.
        _ring.Position = FromCenter(e);
        ShowRing(1);
        Move(Vector2.Zero);
    }

    private void Drag(PointerEvent e)
    {
        if (_ring is not null && _area is not null)
            Move(FromCenter(e) - _ring.Position);
    }

    /// <summary>
    /// Moves the origin from the area's pivot to its centre. With the pivot at (0, 0) and a size of
    /// 200 by 100, (100, 50) is taken off. Callers check _area for null beforehand.
    /// </summary>
    private Vector2 FromCenter(PointerEvent e) => _area!.ToLocal(e.Position) - (new Vector2(0.5f) - _area.Pivot) * _area.Size;

    private void Move(Vector2 way)
    {
        // Beyond the ring only the direction counts: with radius 50, (80, 60) is cut to (40, 30),
        // which gives the stick (0.8, 0.6).
        if (way.Length() > _radius)
            way = Vector2.Normalize(way) * _radius;
        if (_thumb is not null)
            _thumb.Position = way;
        Vector2 stick = _ctx.Stick = _radius > 0 ? way / _radius : Vector2.Zero;
        if (_arrow is null)
            return;
        // A stick at zero has no direction to point in, so the arrow is hidden then.
        _arrow.Object.Active = stick != Vector2.Zero;
        _arrow.Rotation = MathF.Atan2(stick.Y, stick.X) * 180 / MathF.PI - ArrowTextureAngle;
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

    /// <summary>
    /// An element switched off under the finger ends the press here, so the stick does not stay
    /// pushed while waiting for a release.
    /// </summary>
    protected override void OnDisabled()
    {
        if (_pointer is not null)
            End();
    }

    private void End()
    {
        // Cleared before the call, so that if Up leads to OnDisabled, the press is not ended a
        // second time.
        _pointer = null;
        Up();
    }
}
