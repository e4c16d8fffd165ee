/*
 * Feeds presses, moves, keys and wheel turns into Input and checks what TouchInput makes of them:
 * stick, tap or zoom. Most tests post their events first and then call Frame, which moves the
 * clock, begins the input frame and updates the touch, so a result belongs to the frame just run.
 * Input counts y upwards from the lower edge, while GuiRect and StickCenterVirtual count it
 * downwards from the upper one. The wheel test alone runs a whole Player and watches its camera.
 */
using System.Numerics;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What fingers, mouse and keys mean to the world. The screen is as high as the canvas: 720 units.</summary>
public sealed class TouchTests
{
    /// <summary>
    /// Lies outside the corner of the stick. Counted from the top it is (900, 320), which the
    /// rectangle in Only_a_short_touch_of_the_world_is_a_tap relies on to cover it.
    /// </summary>
    private static readonly Vector2 Free = new(900, 400);

    private readonly Clock _clock = new();
    private readonly Input _input;
    private readonly TouchInput _touch;

    public TouchTests()
    {
        // With 720 pixels of height one pixel is one canvas unit, so the distances in these tests
        // need no conversion.
        _input = new Input(_clock) { ScreenSize = new Vector2(1280, 720) };
        _touch = new TouchInput(_input, _clock);
    }

    [Fact]
    public void The_wheel_brings_the_world_closer()
    {
        using var server = new ScriptedServer { Reply = heard => (heard.Id, []) };
        using var player = new Player(server.Address);
        player.Enter();
        float height = 0;
        Placement eye = player.Host.Scene.Cameras.Single(camera => camera.Target is null).Object.Placement;
        // The old height is read before the assignment in the brackets replaces it, so a call
        // returns the change since the call before. It is therefore not free of effects: an
        // additional call would swallow a movement.
        float Rises() => -height + (height = eye.Position.Y);
        // The eye must rest first, or its own settling would be taken for the work of the wheel.
        player.Until(() => MathF.Abs(Rises()) < 0.0001f, "the eye never rests");
        player.Host.Input.Move(Touch.Mouse, player.Host.Input.ScreenSize / 2);
        player.Host.Input.Turn(1);
        player.Until(() => Rises() is < -0.001f or > 0.001f, "the wheel does nothing");
        Assert.True(Rises() < 0, "the world goes away");
    }

    [Fact]
    public void A_finger_at_the_lower_left_becomes_the_stick()
    {
        // At a height of 440 the finger is just too high for the stick, at 420 below it is low
        // enough.
        _input.Press(1, new Vector2(100, 440));
        Frame();
        _input.Move(1, new Vector2(320, 440));
        Assert.Equal(Vector2.Zero, Frame().Stick);
        _input.Release(1, new Vector2(320, 440));
        Frame();

        _input.Press(1, new Vector2(100, 420));
        // The centre is where the finger went down, counted from the top: 720 - 420 = 300.
        Assert.Equal(new Vector2(100, 300), Frame().StickCenterVirtual);
        _input.Move(1, new Vector2(320, 420));
        // 220 units to the right are cut to a full 1, while the 55 units upwards below give 0.5.
        Assert.Equal(new Vector2(1, 0), Frame().Stick);
        _input.Move(1, new Vector2(100, 475));
        Assert.Equal(new Vector2(0, 0.5f), Frame().Stick);
        _input.Release(1, new Vector2(100, 475));
        // The tuple is evaluated from left to right, so Frame has run before Tap is read. A stick
        // that was pulled leaves no tap behind.
        Assert.Equal((Vector2.Zero, null), (Frame().Stick, _touch.Tap));

        _input.KeyDown(Key.W);
        _input.KeyDown(Key.Right);
        // Two keys from different sets add up to a diagonal, which is brought back to length 1: 1
        // / √2 = 0.7071 on both axes.
        Assert.Equal(0.7071f, Frame().Stick.X, 0.0001f);
        Assert.Equal(0.7071f, _touch.Stick.Y, 0.0001f);
    }

    [Fact]
    public void A_finger_on_a_piece_in_front_of_the_world_becomes_no_stick()
    {
        // The finger at (100, 420) is at (100, 300) from the top, in the middle of this piece.
        // Without the piece the same movement gives a full stick, as the test above shows.
        var piece = new GuiRect(50, 250, 100, 100);
        _input.Press(1, new Vector2(100, 420));
        Frame(piece);
        _input.Move(1, new Vector2(320, 420));
        Assert.Equal(Vector2.Zero, Frame(piece).Stick);
    }

    /// <summary>A hand may tremble, but who has moved the stick wanted to walk.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_short_press_on_a_stick_is_a_tap_on_the_world(bool screenStick)
    {
        var at = new Vector2(100, 300);
        _touch.OwnStick = !screenStick;
        _touch.OverUi = _ => screenStick;
        void Press()
        {
            _input.Press(1, at);
            _input.BeginFrame();
            // The tap must be shared after BeginFrame has taken up the press and before Update
            // looks at it.
            if (screenStick)
                _input.ShareTap(1);
            _touch.Update([], 1);
        }
        Press();
        _input.Release(1, at + new Vector2(5, 0));
        Assert.Equal(at + new Vector2(5, 0), Frame().Tap);
        Press();
        _input.Release(1, at + new Vector2(22, 0));
        Assert.Null(Frame().Tap);

        // There and back again.
        Press();
        // At the release the finger is back at its start, so the distance between both ends is 0.
        // Only the memory of the way in between can refuse the tap, which is why a frame has to
        // see the far point.
        _input.Move(1, at + new Vector2(80, 0));
        Frame();
        _input.Move(1, at);
        Frame();
        _input.Release(1, at);
        Assert.Null(Frame().Tap);
    }

    public enum Touched { Shortly, Long, Moving, OnAPanel, OnAPieceInFront, WithTwoFingers }

    [Theory]
    [InlineData(Touched.Shortly)]
    [InlineData(Touched.Long)]
    [InlineData(Touched.Moving)]
    [InlineData(Touched.OnAPanel)]
    [InlineData(Touched.OnAPieceInFront)]
    [InlineData(Touched.WithTwoFingers)]
    public void Only_a_short_touch_of_the_world_is_a_tap(Touched how)
    {
        _touch.OverUi = _ => how == Touched.OnAPanel;
        GuiRect[] hud = how == Touched.OnAPieceInFront ? [new GuiRect(850, 300, 100, 100)] : [];
        _input.Press(1, Free);
        Frame(hud);
        if (how == Touched.WithTwoFingers)
        {
            _input.Press(2, Free + new Vector2(200, 0));
            Frame(hud);
        }
        // With the frames around it the short touch lasts about 0.2 seconds and the long one about
        // 0.4. The limit has to lie between them, as that for movement lies between 10 and 35
        // units.
        _clock.Step(how == Touched.Long ? 0.38 : 0.18);
        Vector2 end = Free + new Vector2(how == Touched.Moving ? 35 : 10, 0);
        _input.Release(1, end);
        Assert.Equal(how == Touched.Shortly ? end : null, Frame(hud).Tap);
        // A tap lives for one frame, otherwise the world would answer it twice.
        Assert.Null(Frame(hud).Tap);
    }

    [Fact]
    public void A_double_click_is_one_tap_on_the_world()
    {
        int taps = 0;
        for (int i = 0; i < 2; i++)
        {
            // The clock moves 0.01 seconds per frame, so the second click follows at once and must
            // be swallowed.
            _input.Press(1, Free);
            Frame();
            _input.Release(1, Free);
            taps += Frame().Tap is null ? 0 : 1;
        }
        Assert.Equal(1, taps);
    }

    [Fact]
    public void Two_fingers_and_the_wheel_bring_the_world_closer()
    {
        _input.Press(1, Free);
        _input.Press(2, Free + new Vector2(100, 0));
        // The first frame with both fingers only notes their distance.
        Assert.Equal(0, Frame().Zoom);
        _input.Move(2, Free + new Vector2(200, 0));
        // The distance grows from 100 to 200, and 100 units at 0.03 each make 3. Below it shrinks
        // from 50 to 30, which makes -0.6.
        Assert.Equal(3, Frame().Zoom, 0.0001f);
        Assert.Equal(0, Frame().Zoom);
        // The next time they begin anew.
        _input.Release(1, Free);
        _input.Release(2, Free + new Vector2(200, 0));
        Frame();
        Assert.Equal(0, Frame().Zoom);
        _input.Press(1, Free);
        _input.Press(2, Free + new Vector2(50, 0));
        Assert.Equal(0, Frame().Zoom);
        _input.Move(1, Free + new Vector2(20, 0));
        Assert.Equal(-0.6f, Frame().Zoom, 0.0001f);
        _input.Turn(1);
        // The fingers are still down but rest, so the 1.5 comes from one notch of the wheel alone.
        Assert.Equal(1.5f, Frame().Zoom);
    }

    /// <summary>
    /// The clock goes first so that Update sees the new time, and BeginFrame goes before Update so
    /// that events posted since the last frame count in this one. The rectangles are the pieces
    /// that lie in front of the world.
    /// </summary>
    private TouchInput Frame(params GuiRect[] hud)
    {
        _clock.Step(0.01);
        _input.BeginFrame();
        _touch.Update(hud, 1);
        return _touch;
    }
}
