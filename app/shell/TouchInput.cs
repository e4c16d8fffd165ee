using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>
/// Makes the world's three inputs of fingers, mouse and keys: a stick, a tap and a zoom. Fingers that begin on the
/// interface stay there. A finger that steers taps, too, when it leaves at once where it came.
/// </summary>
public sealed class TouchInput(Input input, Clock clock)
{
    public const float StickRadius = 110;

    private const float TapSeconds = 0.35f, TapSlopPixels = 30, StickSlop = 6, StickZoneTop = 288, StickZoneWidth = 0.4f,
        PinchFactor = 0.03f, WheelFactor = 1.5f;
    private const int NoFinger = int.MinValue;

    private static readonly Vector2 RestingStick = new(200, 520);

    private readonly Dictionary<int, (Vector2 At, double Time)> _taps = [];
    private readonly HashSet<int> _onUi = [];
    private readonly List<Vector2> _free = [];
    private int _stickFinger = NoFinger;
    private Vector2 _stickCenter;
    private float _pinchDistance;

    public Vector2 Stick { get; private set; }
    public Vector2? Tap { get; private set; }

    /// <summary>A finger made the tap, which covers what it means; the mouse points at it.</summary>
    public bool ByFinger { get; private set; }

    /// <summary>Metres closer.</summary>
    public float Zoom { get; private set; }

    /// <summary>Is a finger over the interface?</summary>
    public Func<int, bool> OverUi { get; set; } = _ => false;

    /// <summary>May a finger become the stick here? Not while the screen has a stick of its own.</summary>
    public bool OwnStick { get; set; } = true;

    public Vector2 StickCenterVirtual => _stickFinger == NoFinger ? RestingStick : _stickCenter;

    /// <param name="hud">What is drawn in front: x, y of the upper left corner, width and height, in units of which the screen is
    /// 720 high.</param>
    public void Update(IReadOnlyList<GuiRect> hud, float scale)
    {
        Tap = null;
        Zoom = 0;
        _free.Clear();
        Vector2 stick = default;
        for (int i = 0; i < input.Touches.Count; i++)
        {
            Touch touch = input.Touches[i];
            bool began = touch.Phase == TouchPhase.Began;
            if (began && OverUi(touch.Id))
                _onUi.Add(touch.Id);
            if (_onUi.Contains(touch.Id))
            {
                TrackTap(touch, !input.IsTapShared(touch.Id), scale);
                if (touch.Over)
                    _onUi.Remove(touch.Id);
                continue;
            }
            var at = new Vector2(touch.Position.X / scale, (input.ScreenSize.Y - touch.Position.Y) / scale);
            bool onHud = began && OnHud(hud, at);
            if (began && OwnStick && _stickFinger == NoFinger && at.Y > StickZoneTop
                && at.X < StickZoneWidth * input.ScreenSize.X / scale && !onHud)
                (_stickFinger, _stickCenter) = (touch.Id, at);
            TrackTap(touch, onHud, scale);
            if (touch.Id == _stickFinger)
            {
                if (touch.Over)
                    _stickFinger = NoFinger;
                else
                    stick = Limit(new Vector2(at.X - _stickCenter.X, _stickCenter.Y - at.Y) / StickRadius);
                continue;
            }
            _free.Add(touch.Position);
        }
        Stick = stick.LengthSquared() < 1e-10f ? Keys() : stick;
        Pinch();
        if (input.Wheel != 0)
            Zoom = input.Wheel * WheelFactor;
    }

    private static bool OnHud(IReadOnlyList<GuiRect> hud, Vector2 at)
    {
        for (int i = 0; i < hud.Count; i++)
        {
            if (hud[i].Contains(at))
                return true;
        }
        return false;
    }

    private void TrackTap(Touch touch, bool elsewhere, float scale)
    {
        if (touch.Phase == TouchPhase.Began && !elsewhere && !touch.Second)
            _taps[touch.Id] = (touch.Position, clock.Game);
        else if (_taps.TryGetValue(touch.Id, out var start))
        {
            // On the interface only a stick shares its taps, and a pull as short as this moves nobody.
            bool steers = touch.Id == _stickFinger || _onUi.Contains(touch.Id),
                near = Vector2.Distance(touch.Position, start.At) < (steers ? StickSlop * scale : TapSlopPixels);
            if (touch.Phase == TouchPhase.Ended && near && clock.Game - start.Time < TapSeconds)
                (Tap, ByFinger) = (touch.Position, touch.Id != Touch.Mouse);
            if (touch.Over || !near)
                _taps.Remove(touch.Id);
        }
    }

    private void Pinch()
    {
        if (_free.Count < 2)
        {
            _pinchDistance = 0;
            return;
        }
        float distance = Vector2.Distance(_free[0], _free[1]);
        if (_pinchDistance > 0)
            Zoom = (distance - _pinchDistance) * PinchFactor;
        _pinchDistance = distance;
        _taps.Clear();
    }

    private Vector2 Keys()
    {
        float Pair(Key up, Key up2, Key down, Key down2) =>
            (input.Held(up) || input.Held(up2) ? 1 : 0) - (input.Held(down) || input.Held(down2) ? 1 : 0);
        return Limit(new Vector2(Pair(Key.D, Key.Right, Key.A, Key.Left), Pair(Key.W, Key.Up, Key.S, Key.Down)));
    }

    private static Vector2 Limit(Vector2 stick) => stick.LengthSquared() > 1 ? Vector2.Normalize(stick) : stick;
}
