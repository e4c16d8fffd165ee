/*
 * Plays a person at a window: SDL events are pushed into the queue, the window reads them, and the
 * tests look at what the clock, the controls and the input make of them. The first test lets Run
 * drive the frames and acts from Tick; the second calls ReadEvents and Step itself, one event for
 * each frame. Its steps build on one another, since the text, the cursor and the focus carry over
 * from line to line.
 */
using System.Diagnostics;
using System.Numerics;
using SDL;

namespace OrrinKRAE.Engine.Tests;

// What one does at a window, and how time passes there.
public partial class WindowTests
{
    [Fact]
    public void A_game_keeps_time_with_the_clock_until_its_window_is_closed()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 640, 360);
        // Set far in the past, so the check near the end passes only if running the window sets it
        // anew.
        host.Clock.UtcNow = default;
        var watch = new Stopwatch();
        double passed = 0;
        host.Tick = () =>
        {
            // Measuring starts at frame 2, leaving the start-up out. Subtracting Real here and
            // adding it at frame 12 gives the time of ten frames, to compare with the stopwatch.
            if (host.Clock.Frame == 2)
                (passed, watch) = (-host.Clock.Real, Stopwatch.StartNew());
            if (host.Clock.Frame == 12)
            {
                passed += host.Clock.Real;
                watch.Stop();
                Push(new SDL_Event { quit = new SDL_QuitEvent { type = SDL_EventType.SDL_EVENT_QUIT } });
            }
            // A way out if the quit event has no effect; the test then fails on the frame count
            // instead of running forever.
            host.Ended |= host.Clock.Frame == 100;
        };
        window.Run();
        // Quit is pushed during frame 12, and the loop ends with the count at 13.
        Assert.Equal(13, host.Clock.Frame);
        // A picture of the display for each.
        Assert.True(watch.Elapsed.TotalSeconds > 0.13, $"{watch.Elapsed}");
        // Wide bounds, as a busy machine may stretch single frames.
        Assert.InRange(passed / watch.Elapsed.TotalSeconds, 0.3, 3);
        Assert.InRange((DateTimeOffset.UtcNow - host.Clock.UtcNow).TotalSeconds, -1, 10);
        // Whoever comes back after a while isn't thrown far ahead.
        double before = host.Clock.Game;
        // A step of a whole minute may move the game by one second at most.
        window.Step(60);
        Assert.InRange(host.Clock.Game - before, 0.1, 1);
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
            // With anchors and pivot at zero, a place is measured from its parent's lower left
            // corner. The button thus covers pixels 0 to 100, the view 200 to 300 and the field
            // 500 to 800, all in the lowest 50 rows.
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
        // The label lies over the field, so it must let hits through for the click to reach the
        // field.
        Label text = LayoutRect.Make("text", line.Object).Stretch().Object.Add(new Label
        {
            CatchesHits = false, Style = new TextStyle { Font = new FontFace("Quicksand Medium", "Quicksand"), Size = 50 }
        });
        InputField field = line.Object.Add(new InputField { TextLabel = text }).OnSubmit(sent.Add);

        void Happens(SDL_Event e)
        {
            // Event, reading and frame happen in one call, so two events never fall into the same
            // frame, and a pointer inside an event is read before the caller lets go of it.
            Push(e);
            window.ReadEvents();
            window.Step(0.016);
        }
        // SDL gives fingers as fractions of the window and the mouse in pixels. 0.95 of 540 is row
        // 513 from the top, within the lowest 50.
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
            // The bytes stay pinned until Happens has read the event. SDL expects text that ends
            // in a zero, hence the \0 in what is passed.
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
        // The canceled finger adds no tap and must not stay in Touches: one tap by finger and one
        // by mouse make two.
        window.Step(0.016);
        Assert.Equal((2, 0), (taps, input.Touches.Count));
        Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 210);
        Finger(SDL_EventType.SDL_EVENT_FINGER_MOTION, 230);
        Finger(SDL_EventType.SDL_EVENT_FINGER_MOTION, 270);
        // The 40 pixels from 230 to 270 make 80 units. The first 20, from 210 to 230, are not in
        // the result.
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
        // Letters being composed show in the label behind the written ones.
        Assert.Equal("abcdni", text.Text);
        // An input method shows its choices beside the letters.
        SDL_Rect area;
        SDL3.SDL_GetTextInputArea(shown, &area, null);
        // The field begins at pixel 500 and the text is measured in units, so half its width leads
        // to the end of the last letter.
        Assert.Equal(500 + text.Layout.Size.X / 2, area.x, 2f);
        Assert.InRange(area.y, 490, 540);
        // An empty composition takes "ni" back, so the following steps start from "abcd".
        Compose("\0"u8);
        // Left goes before the d and right behind it again; up leads to the beginning and down to
        // the end.
        foreach (var (place, letter, seen) in new[]
        {
            (SDL_Scancode.SDL_SCANCODE_LEFT, "1\0", "abc1d"), (SDL_Scancode.SDL_SCANCODE_RIGHT, "2\0", "abc1d2"),
            (SDL_Scancode.SDL_SCANCODE_UP, "3\0", "3abc1d2"), (SDL_Scancode.SDL_SCANCODE_DOWN, "4\0", "3abc1d24"),
        })
        {
            Press(place);
            Write(System.Text.Encoding.ASCII.GetBytes(letter));
            Assert.Equal(seen, field.Text);
        }
        // Selects all, cuts it and pastes it twice, which gives "3abc1d24" two times in a row.
        foreach (var (place, letter) in new[] { (SDL_Scancode.SDL_SCANCODE_A, SDL_Keycode.SDLK_A),
            (SDL_Scancode.SDL_SCANCODE_X, SDL_Keycode.SDLK_X), (SDL_Scancode.SDL_SCANCODE_V, SDL_Keycode.SDLK_V),
            (SDL_Scancode.SDL_SCANCODE_V, SDL_Keycode.SDLK_V) })
            Press(place, letter, SDL_Keymod.SDL_KMOD_LCTRL);
        Press(SDL_Scancode.SDL_SCANCODE_RETURN);
        Assert.Equal(["3abc1d243abc1d24"], sent);
        Assert.False(SDL3.SDL_TextInputActive(shown) || input.Held(Key.Left));

        // Only the place on the keyboard is given, no letter; the digits must follow each other in
        // Key for One + 2 to be the 3.
        Happens(new SDL_Event
        {
            key = new SDL_KeyboardEvent { type = SDL_EventType.SDL_EVENT_KEY_DOWN, scancode = SDL_Scancode.SDL_SCANCODE_3 }
        });
        Assert.True(input.Down(Key.One + 2));
        SDL3.SDL_SetEventEnabled((uint)SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST, true);
    }
}
