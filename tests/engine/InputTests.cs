/*
 * Tests an Input in two ways. The first tests report presses, keys and letters to it by hand, and
 * time moves only as they step its clock. The last two push SDL events for a real Host and Window,
 * whose ReadEvents turns them into the same kind of input. What is reported shows in Touches, Down
 * and the edits once a frame begins, so a test reports first, begins a frame and then looks. xUnit
 * makes a new instance for each test, so no press or time is carried over in the fields.
 */
using System.Numerics;
using SDL;
using static OrrinKRAE.Engine.Tests.WindowTests;

namespace OrrinKRAE.Engine.Tests;

/// <summary>
/// Tests of one xUnit collection run one after another. SDL's event queue and its switches for
/// kinds of events belong to the whole process, so window tests running side by side would read
/// each other's events.
/// </summary>
[Collection(WindowTests.OneAtATime)]
public class InputTests
{
    /// <summary>
    /// The last row of the double click test rests on this limit: its single step of 5 seconds
    /// counts as 0.25, which is less than the 0.3 that still makes a double click.
    /// </summary>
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

        // All of finger 3's tap came before any frame, yet this one shows just the press at (10,
        // 10). The next carries the move and the release together, so its way is 95 - 10 = 85.
        _input.BeginFrame();
        Assert.Equal([new Touch(3, new(10, 10), default, TouchPhase.Began), new Touch(4, new(50, 50), default, TouchPhase.Began)],
            _input.Touches);
        _input.BeginFrame();
        Assert.Equal(
            [new Touch(3, new(95, 10), new(85, 0), TouchPhase.Ended), new Touch(4, new(50, 50), default, TouchPhase.Stationary)],
            _input.Touches);
        // A touch that has ended is listed for one frame only. Finger 4, which never came up,
        // remains.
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
        // The wait is cut into frames, 0.3 seconds into ten of 0.03, so that each step stays below
        // the clock's limit.
        for (int i = 0; i < frames; i++)
            Frame(later / frames);
        _input.Press(1, new Vector2(away, 0));
        Frame(0.01);
        // After a single frame the first touch is only now ending and still in the list, so the
        // new one is taken from the end.
        Assert.Equal(second, _input.Touches[^1].Second);
    }

    /// <summary>Where a frame takes so long, the last release still waits when the next press comes.</summary>
    [Theory]
    [InlineData(100)]
    [InlineData(250)]
    public void Each_of_many_quick_taps_counts_where_it_should_however_slow_the_frames_are(int frameMs)
    {
        int clicks = 0;
        // Eight presses come, at 0, 150 and so on up to 1050 ms, each with a release 50 ms later.
        // The loop runs on to 4000 so that those still waiting get their turn: frames of 250 ms
        // make 16, two for each tap.
        for (int ms = 0; ms < 4000; ms += 10)
        {
            if (ms < 1200 && ms % 150 == 0)
                _input.Press(0, Vector2.Zero);
            if (ms < 1200 && ms % 150 == 50)
                _input.Release(0, Vector2.Zero);
            // Time moves on every 10 ms even where no frame begins, so a press has its own time
            // and not that of a frame.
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

        // The mouse had been seen, so it is cancelled in the first frame. Finger 0 had not, so it
        // begins in that frame and is cancelled in the second. The third adds nothing.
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
        // The first frame shows the new press as begun. Had the late release been kept for it,
        // this second one would show it ended.
        _input.BeginFrame();
        Assert.Equal(TouchPhase.Stationary, Assert.Single(_input.Touches).Phase);
    }

    [Fact]
    public void A_key_writes_on_only_where_it_has_begun()
    {
        // Types the letters, begins a frame and joins the text of all edits that it yields. Taking
        // them until none is left also keeps them out of the next call.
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
        // The two of "w" are repeats of a key that went down before there was a field, so they are
        // dropped. "a" begins here, so its repeats count.
        Assert.Equal("aaa", Write(("w", true), ("w", true), ("a", false), ("a", true), ("a", true)));
        // The same keeper of fields, and another field.
        _input.TextFocus = this;
        // Setting the focus forgets which keys have begun, even when the object is the same: "a"
        // began before, but its repeat writes nothing now.
        Assert.Equal("", Write(("a", true)));
    }

    [Fact]
    public void Keys_go_down_once_repeat_for_writing_and_are_silent_for_the_game_meanwhile()
    {
        _input.KeyDown(Key.A, control: true, written: Key.Q);
        _input.KeyDown(Key.A, control: true, written: Key.Q);
        _input.BeginFrame();
        // Down and Held go by the place of the key, here A, while the edits below go by the letter
        // written on it, Q. The second report makes a second edit but no second press.
        Assert.True(_input.Down(Key.A) && _input.Held(Key.A));
        _input.TryTakeEdit(out TextEdit first);
        _input.TryTakeEdit(out TextEdit again);
        Assert.Equal((Key.Q, Key.Q), (first.Key, again.Key));
        _input.TextFocus = this;
        Assert.False(_input.Held(Key.A));

        _input.KeyUp(Key.A);
        // The focus is given up first, so that the silence below comes from the key being up and
        // not from the writing.
        _input.TextFocus = null;
        _input.BeginFrame();
        Assert.False(_input.Down(Key.A) || _input.Held(Key.A));
        Assert.False(_input.TryTakeEdit(out _));
    }

    private void Frame(double seconds)
    {
        // The clock goes first, so that the frame already sees the new time.
        _clock.Step(seconds);
        _input.BeginFrame();
    }

    [Fact]
    public unsafe void What_the_system_tells_becomes_input()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        Input input = host.Input;
        // SDL gives fingers as shares of the window, counted from the top left.
        void Finger(SDL_EventType type, float x, float y) =>
            Push(new SDL_Event { tfinger = new SDL_TouchFingerEvent { type = type, fingerID = (SDL_FingerID)7, x = x, y = y } });
        void Press(SDL_Scancode place, SDL_Keycode letter, SDL_Keymod with) =>
            Push(new SDL_Event
            {
                key = new SDL_KeyboardEvent
                {
                    type = SDL_EventType.SDL_EVENT_KEY_DOWN, scancode = place, key = letter, mod = with
                },
            });

        // A French keyboard, once with the key that writes third letters on others.
        Press(SDL_Scancode.SDL_SCANCODE_Q, SDL_Keycode.SDLK_A, SDL_Keymod.SDL_KMOD_LCTRL);
        // Right Alt together with control is how that key arrives, so this one must not count as a
        // control shortcut. As the key is already down, it is also a repeat, though the event does
        // not say so.
        Press(SDL_Scancode.SDL_SCANCODE_Q, SDL_Keycode.SDLK_A, SDL_Keymod.SDL_KMOD_LCTRL | SDL_Keymod.SDL_KMOD_RALT);
        Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 0.25f, 0.25f);
        Finger(SDL_EventType.SDL_EVENT_FINGER_CANCELED, 0.5f, 0.25f);
        Push(new SDL_Event
        {
            button = new SDL_MouseButtonEvent { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, button = 1, x = 10, y = 20 }
        });
        Push(new SDL_Event { wheel = new SDL_MouseWheelEvent { type = SDL_EventType.SDL_EVENT_MOUSE_WHEEL, y = 1 } });
        // The focus goes last but in the same batch. All that came before still has to show for
        // one frame, and only then be cancelled.
        Push(new SDL_Event { window = new SDL_WindowEvent { type = SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST } });
        window.ReadEvents();
        input.BeginFrame();
        Assert.Equal(1, input.Wheel);

        input.TryTakeEdit(out TextEdit first);
        input.TryTakeEdit(out TextEdit again);
        Assert.Equal((new TextEdit(null, Key.A, true, false), new TextEdit(null, Key.A, false, false, Repeated: true)),
            (first, again));
        // The key went down and was let go by the lost focus before the frame began, so it counts
        // as pressed but not as held.
        Assert.Equal((true, false), (input.Down(Key.Q), input.Held(Key.Q)));
        // Input counts upwards from the bottom: the finger is at 0.25 × 960 = 240 and 0.75 × 540 =
        // 405, the mouse at 540 - 20 = 520. The finger's cancelling at 0.5 has not moved it yet.
        Assert.Equal([(7, new Vector2(240, 405)), (Touch.Mouse, new Vector2(10, 520))],
            input.Touches.Select(touch => (touch.Id, touch.Position)));
        input.BeginFrame();
        Assert.All(input.Touches, touch => Assert.Equal(TouchPhase.Canceled, touch.Phase));

        // Somebody who runs gets the cursor.
        input.TextFocus = this;
        void Write(bool repeats, ReadOnlySpan<byte> letter)
        {
            // A text event does not tell whether it is a repeat. The window has to know that from
            // the key event before it, so the order of these two matters.
            Push(new SDL_Event { key = new SDL_KeyboardEvent { type = SDL_EventType.SDL_EVENT_KEY_DOWN, repeat = repeats } });
            fixed (byte* text = letter)
            {
                Push(new SDL_Event { text = new SDL_TextInputEvent { type = SDL_EventType.SDL_EVENT_TEXT_INPUT, text = text } });
                // The event holds only a pointer to the letters, so it must be read while they are
                // still pinned.
                window.ReadEvents();
            }
        }
        Write(repeats: true, "w\0"u8);
        Write(repeats: false, "a\0"u8);
        input.BeginFrame();
        var written = new List<string?>();
        while (input.TryTakeEdit(out TextEdit edit))
            written.Add(edit.Text);
        // Each key event gives an edit without text. "w" is a repeat that never began in this
        // field and leaves nothing, so just "a" follows.
        Assert.Equal([null, null, "a"], written);
        Push(new SDL_Event { quit = new SDL_QuitEvent { type = SDL_EventType.SDL_EVENT_QUIT } });
        window.ReadEvents();
        Assert.True(host.Ended);
    }

    [Fact]
    public unsafe void One_taps_pulls_and_writes_in_a_window()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        // Other windows may come and go on the same screen.
        SDL3.SDL_SetEventEnabled((uint)SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST, false);
        Input input = host.Input;
        LayoutRect layer = host.Screen.AddLayer("hud", 1);
        // Twice as many units as pixels.
        LayoutRect Add(LayoutRect parent, float x, float width)
        {
            // Places go from the lower left corner, 100 units or 50 pixels high, so the finger at
            // 0.95 (27 pixels up) and the mouse at 520 (20 up) both hit them.
            LayoutRect place = LayoutRect.Make("place", parent.Object);
            place.AnchorMin = place.AnchorMax = place.Pivot = Vector2.Zero;
            (place.Position, place.SizeDelta) = (new Vector2(x, 0), new Vector2(width, 100));
            place.Object.Add<TouchArea>();
            return place;
        }
        int taps = 0;
        var sent = new List<string>();
        Add(layer, 0, 200).Object.Add<Button>().OnClick(() => taps++);
        LayoutRect view = Add(layer, 400, 200), list = Add(view, 0, 800);
        view.Object.Add(new ScrollView { Content = list, Horizontal = true, Movement = ScrollMovement.Free });
        LayoutRect line = Add(layer, 1000, 600);
        Label text = LayoutRect.Make("text", line.Object).Stretch().Object.Add(new Label
        {
            CatchesHits = false, Style = new TextStyle { Font = new FontFace("Quicksand Medium", "Quicksand"), Size = 50 }
        });
        InputField field = line.Object.Add(new InputField { TextLabel = text }).OnSubmit(sent.Add);

        void Happens(SDL_Event e)
        {
            // Each event gets a frame of its own, so a press and its release are never in the same
            // one.
            Push(e);
            window.ReadEvents();
            window.Step(0.016);
        }
        void Finger(SDL_EventType type, float x) => Happens(new SDL_Event
        {
            tfinger = new SDL_TouchFingerEvent { type = type, fingerID = (SDL_FingerID)7, x = x / 960, y = 0.95f }
        });
        void Mouse(SDL_EventType type, float x) => Happens(new SDL_Event
        {
            button = new SDL_MouseButtonEvent { type = type, button = 1, x = x, y = 520 }
        });
        void Press(SDL_Scancode place, SDL_Keycode letter = 0, SDL_Keymod with = 0, bool repeat = false)
        {
            foreach (SDL_EventType type in new[] { SDL_EventType.SDL_EVENT_KEY_DOWN, SDL_EventType.SDL_EVENT_KEY_UP })
                Happens(new SDL_Event
                {
                    key = new SDL_KeyboardEvent { type = type, scancode = place, key = letter, mod = with, repeat = repeat }
                });
        }
        void Write(ReadOnlySpan<byte> letters)
        {
            fixed (byte* text = letters)
                Happens(new SDL_Event
                {
                    text = new SDL_TextInputEvent { type = SDL_EventType.SDL_EVENT_TEXT_INPUT, text = text }
                });
        }
        void Compose(ReadOnlySpan<byte> letters)
        {
            fixed (byte* text = letters)
                Happens(new SDL_Event
                {
                    edit = new SDL_TextEditingEvent { type = SDL_EventType.SDL_EVENT_TEXT_EDITING, text = text }
                });
        }

        Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 50);
        Finger(SDL_EventType.SDL_EVENT_FINGER_UP, 50);
        Mouse(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, 80);
        Mouse(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, 80);
        Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 50);
        Finger(SDL_EventType.SDL_EVENT_FINGER_CANCELED, 50);
        // The cancelled finger is still listed in the frame that cancels it, and gone after one
        // more. It must not count as a third tap.
        window.Step(0.016);
        Assert.Equal((2, 0), (taps, input.Touches.Count));
        Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 210);
        Finger(SDL_EventType.SDL_EVENT_FINGER_MOTION, 230);
        Finger(SDL_EventType.SDL_EVENT_FINGER_MOTION, 270);
        // The first 20 pixels only start the pull. The 40 from 230 to 270 move the list, and they
        // are 80 units.
        Assert.Equal(80, list.Position.X, 0.1f);
        Finger(SDL_EventType.SDL_EVENT_FINGER_UP, 270);

        // Runs, stands still, and writes on the glass.
        Press(SDL_Scancode.SDL_SCANCODE_W, repeat: true);
        SDL_Window* shown = SDL3.SDL_GL_GetCurrentWindow();
        Assert.False(SDL3.SDL_TextInputActive(shown));
        Mouse(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, 790);
        Mouse(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, 790);
        Assert.True(SDL3.SDL_TextInputActive(shown));
        Write("abcd\0"u8);
        Compose("ni\0"u8);
        Assert.Equal("abcdni", text.Text);
        // An input method shows its choices beside the letters.
        SDL_Rect area;
        SDL3.SDL_GetTextInputArea(shown, &area, null);
        // The line starts at 1000 units, which is 500 pixels, and the width of its letters is
        // halved likewise. The area thus lies at their end, "ni" included.
        Assert.Equal(500 + text.Layout.Size.X / 2, area.x, 2f);
        Assert.InRange(area.y, 490, 540);
        // An empty composition takes "ni" away again, so the field goes on from "abcd".
        Compose("\0"u8);
        foreach (var (place, letter, seen) in new[]
        {
            (SDL_Scancode.SDL_SCANCODE_LEFT, "1\0", "abc1d"), (SDL_Scancode.SDL_SCANCODE_RIGHT, "2\0", "abc1d2"),
            (SDL_Scancode.SDL_SCANCODE_UP, "3\0", "3abc1d2"), (SDL_Scancode.SDL_SCANCODE_DOWN, "4\0", "3abc1d24"),
        })
        {
            // Each letter shows where the key before it left the cursor: one to the left, one to
            // the right, at the start, at the end. The rows build on each other and cannot change
            // places.
            Press(place);
            Write(System.Text.Encoding.ASCII.GetBytes(letter));
            Assert.Equal(seen, field.Text);
        }
        // Selects all, cuts it and pastes it twice, so what is sent below is "3abc1d24" two times
        // over.
        foreach (var (place, letter) in new[] { (SDL_Scancode.SDL_SCANCODE_A, SDL_Keycode.SDLK_A),
            (SDL_Scancode.SDL_SCANCODE_X, SDL_Keycode.SDLK_X), (SDL_Scancode.SDL_SCANCODE_V, SDL_Keycode.SDLK_V),
            (SDL_Scancode.SDL_SCANCODE_V, SDL_Keycode.SDLK_V) })
            Press(place, letter, SDL_Keymod.SDL_KMOD_LCTRL);
        Press(SDL_Scancode.SDL_SCANCODE_RETURN);
        Assert.Equal(["3abc1d243abc1d24"], sent);
        Assert.False(SDL3.SDL_TextInputActive(shown) || input.Held(Key.Left));

        Happens(new SDL_Event
        {
            key = new SDL_KeyboardEvent { type = SDL_EventType.SDL_EVENT_KEY_DOWN, scancode = SDL_Scancode.SDL_SCANCODE_3 }
        });
        Assert.True(input.Down(Key.One + 2));
        // The switch holds for SDL as a whole, and the test before this one needs the event.
        SDL3.SDL_SetEventEnabled((uint)SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST, true);
    }
}
