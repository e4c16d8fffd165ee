using System.Numerics;

namespace OrrinKRAE.Engine.Tests;

public class InputTests
{
    private readonly Clock _clock = new() { LongestStep = 0.25 };
    private readonly Input _input;

    public InputTests() => _input = new Input(_clock);

    [Fact]
    public void A_tap_within_one_frame_begins_and_ends_in_two_where_it_was()
    {
        _input.Press(3, new Vector2(10, 10));
        _input.Move(3, new Vector2(90, 10));
        _input.Release(3, new Vector2(95, 10));
        _input.Press(4, new Vector2(50, 50));

        _input.BeginFrame();
        Assert.Equal([new Touch(3, new(10, 10), default, TouchPhase.Began), new Touch(4, new(50, 50), default, TouchPhase.Began)],
            _input.Touches);
        _input.BeginFrame();
        Assert.Equal(
            [new Touch(3, new(95, 10), new(85, 0), TouchPhase.Ended), new Touch(4, new(50, 50), default, TouchPhase.Stationary)],
            _input.Touches);
        _input.BeginFrame();
        Assert.Equal(4, Assert.Single(_input.Touches).Id);
    }

    [Theory]
    [InlineData(0.3, 5, true)]
    [InlineData(0.3, 50, false)]
    [InlineData(0.4, 5, false)]
    [InlineData(5, 5, true, 1)]
    public void A_second_press_so_soon_at_the_same_place_is_half_of_a_double_click(double later, float away, bool second,
        int frames = 10)
    {
        _input.Press(0, Vector2.Zero);
        _input.Release(0, Vector2.Zero);
        for (int i = 0; i < frames; i++)
            Frame(later / frames);
        _input.Press(1, new Vector2(away, 0));
        Frame(0.01);
        Assert.Equal(second, _input.Touches[^1].Second);
    }

    /// <summary>Where a frame takes so long, the last release still waits when the next press comes.</summary>
    [Theory]
    [InlineData(100)]
    [InlineData(250)]
    public void Each_of_many_quick_taps_counts_where_it_should_however_slow_the_frames_are(int frameMs)
    {
        int clicks = 0;
        for (int ms = 0; ms < 4000; ms += 10)
        {
            if (ms < 1200 && ms % 150 == 0)
                _input.Press(0, Vector2.Zero);
            if (ms < 1200 && ms % 150 == 50)
                _input.Release(0, Vector2.Zero);
            _clock.Step(0.01);
            if (ms % frameMs != 0)
                continue;
            _input.BeginFrame();
            clicks += _input.Touches.Count(touch => touch.Phase == TouchPhase.Ended && _input.Clicks(touch.Second, each: true));
        }
        Assert.Equal(8, clicks);
    }

    [Fact]
    public void Losing_the_focus_ends_every_press_even_one_that_no_frame_has_seen()
    {
        _input.Press(Touch.Mouse, Vector2.Zero);
        _input.KeyDown(Key.W);
        _input.BeginFrame();
        _input.Press(0, Vector2.One);
        _input.LoseFocus();

        var seen = new List<(int, TouchPhase)>();
        for (int i = 0; i < 3; i++)
        {
            _input.BeginFrame();
            seen.AddRange(_input.Touches.Select(touch => (touch.Id, touch.Phase)));
        }
        Assert.Equal([(Touch.Mouse, TouchPhase.Canceled), (0, TouchPhase.Began), (0, TouchPhase.Canceled)], seen);
        Assert.False(_input.Held(Key.W));
        // The button comes up only now, and must not end the next press.
        _input.Release(Touch.Mouse, Vector2.Zero);
        _input.Press(Touch.Mouse, Vector2.Zero);
        _input.BeginFrame();
        _input.BeginFrame();
        Assert.Equal(TouchPhase.Stationary, Assert.Single(_input.Touches).Phase);
    }

    [Fact]
    public void A_key_writes_on_only_where_it_has_begun()
    {
        string Write(params (string Text, bool Repeated)[] letters)
        {
            foreach (var (text, repeated) in letters)
                _input.Type(text, repeated);
            _input.BeginFrame();
            string written = "";
            while (_input.TryTakeEdit(out TextEdit edit))
                written += edit.Text;
            return written;
        }
        _input.TextFocus = this;
        Assert.Equal("aaa", Write(("w", true), ("w", true), ("a", false), ("a", true), ("a", true)));
        // The same keeper of fields, and another field.
        _input.TextFocus = this;
        Assert.Equal("", Write(("a", true)));
    }

    [Fact]
    public void Keys_go_down_once_repeat_for_writing_and_are_silent_for_the_game_meanwhile()
    {
        _input.KeyDown(Key.A, control: true, written: Key.Q);
        _input.KeyDown(Key.A, control: true, written: Key.Q);
        _input.BeginFrame();
        Assert.True(_input.Down(Key.A) && _input.Held(Key.A));
        _input.TryTakeEdit(out TextEdit first);
        _input.TryTakeEdit(out TextEdit again);
        Assert.Equal((Key.Q, Key.Q), (first.Key, again.Key));
        _input.TextFocus = this;
        Assert.False(_input.Held(Key.A));

        _input.KeyUp(Key.A);
        _input.TextFocus = null;
        _input.BeginFrame();
        Assert.False(_input.Down(Key.A) || _input.Held(Key.A));
        Assert.False(_input.TryTakeEdit(out _));
    }

    private void Frame(double seconds)
    {
        _clock.Step(seconds);
        _input.BeginFrame();
    }
}
