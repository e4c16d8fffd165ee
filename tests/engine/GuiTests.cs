/*
 * Tests the buttons, toggles, text fields, clips and drawing of the immediate-mode Gui by feeding
 * input to a Host and comparing what comes back. A test puts its controls into Gui.Tell; the
 * helpers at the end post a press, a release, text or a key and then run a frame, in which that
 * delegate runs. What the controls return gathers in captured locals, which the asserts read.
 * xUnit makes a new instance for each test, so host, input state and gui start afresh. Two tests
 * also open a window to read pixels back.
 */
using System.Numerics;

namespace OrrinKRAE.Engine.Tests;

/// <summary>The immediate-mode kit, mostly without a window. One unit of its canvas is one pixel there, y down.</summary>
[Collection(WindowTests.OneAtATime)]
public sealed class GuiTests : IDisposable
{
    private static readonly FontFace Font = new("Quicksand Medium", "Quicksand");
    /// <summary>
    /// Text starts 10 units in from a control's edge, and WidthOf includes the padding of both
    /// sides, so a letter's own width is WidthOf less 20. Positions in the tests below rest on
    /// this.
    /// </summary>
    private static readonly GuiStyle Style = new() { Size = 20, Padding = new Vector2(10, 5) };

    private readonly Host _host = new(new ContentFiles("none", "none"), new Settings(null));
    private readonly Gui _gui;

    public GuiTests()
    {
        // Field initialisers run before this body, so the host is already made and no context set
        // until now stays on the test runner's thread.
        SynchronizationContext.SetSynchronizationContext(null);
        // The helpers subtract y from the same 720 to turn it around, so the two must change
        // together.
        _host.Input.ScreenSize = new Vector2(1280, 720);
        _gui = new Gui(_host, Font);
    }

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_button_answers_once_whatever_else_comes_and_goes_meanwhile()
    {
        // The button "new" adds 1 to others and "two" adds 10, so the sum tells which of them
        // answered.
        int clicks = 0, others = 0;
        bool news = false;
        _gui.Tell = () =>
        {
            // Stands before the others, so its coming shifts the order of calls between the press
            // and the release of "one". A button known only by its place in that order would lose
            // its press here.
            if (news && _gui.Button(new GuiRect(500, 0, 50, 50), "new"))
                others++;
            if (_gui.Button(new GuiRect(0, 0, 100, 40), "one", Style))
                clicks++;
            if (_gui.Button(new GuiRect(0, 50, 100, 40), "two", Style))
                others += 10;
        };
        Press(0, 50, 20);
        news = true;
        Release(0, 60, 30);
        Assert.Equal((1, 0), (clicks, others));

        // Two fingers at once, and one that slides onto the other button.
        Press(0, 50, 20);
        // Finger 1 presses and releases on "two", which adds 10. Finger 0 went down on "one" and
        // comes up on "two", which counts for neither.
        Press(1, 50, 70);
        Release(1, 50, 70);
        Release(0, 50, 70);
        Assert.Equal((1, 10), (clicks, others));

        // The window loses the finger.
        Press(0, 50, 20);
        // The press ends without a release, so the frame after it must not yield a click.
        _host.Input.LoseFocus();
        Frame();
        Assert.Equal((1, 10), (clicks, others));
    }

    [Fact]
    public void A_double_click_on_a_button_is_one_click_unless_each_of_them_counts()
    {
        int orders = 0, steps = 0;
        _gui.Tell = () =>
        {
            if (_gui.Button(new GuiRect(0, 0, 100, 40), "Buy"))
                orders++;
            if (_gui.Button(new GuiRect(0, 50, 100, 40), "+", each: true))
                steps++;
        };
        // Two taps on each button. The presses of a pair are three frames of 0.016 seconds apart,
        // close enough for a double click: "Buy" takes the pair as one, "+" counts both.
        foreach (int y in (int[])[20, 20, 70, 70])
            Tap(50, y);
        Assert.Equal("1 order, 2 steps", $"{orders} order, {steps} steps");
    }

    [Fact]
    public void Whoever_uses_an_event_first_keeps_it_from_the_others()
    {
        int clicks = 0, under = 0, behind = 0;
        bool scrolls = false;
        // A button of the scene's own screen, which gets only what the gui leaves over.
        LayoutRect screen = _host.Screen.AddLayer("layer", 1);
        screen.Object.Add(new TouchArea());
        screen.Object.Add<Button>().OnClick(() => behind++);
        _gui.Tell = () =>
        {
            // Runs before the buttons are told, so a release or a turn of the wheel is used up
            // before they can see it.
            if (scrolls && _gui.Event.Kind is GuiEventKind.Release or GuiEventKind.Wheel)
                _gui.Use();
            if (_gui.Button(new GuiRect(0, 0, 100, 40), "one"))
                clicks++;
            if (_gui.Button(new GuiRect(0, 0, 300, 80), "under it"))
                under++;
        };
        Tap(50, 20);
        // Outside both gui buttons, so this tap alone reaches the button behind. The first one
        // stops at "one", told before the larger button that covers the same place.
        Tap(500, 500);
        Assert.Equal((1, 0, 1), (clicks, under, behind));

        scrolls = true;
        Tap(50, 20);
        scrolls = false;
        // The press ended with the release that the button never saw.
        Release(0, 50, 20);
        // Clicks is still 1: the tap lost its release to Use, and the second release finds no
        // press to complete.
        Assert.Equal((1, 1), (clicks, behind));

        // Unused, the turn can still be read from the input after the frame; used by the gui, it
        // reads as 0.
        _host.Input.Turn(1);
        Frame();
        Assert.Equal(1, _host.Input.Wheel);
        scrolls = true;
        _host.Input.Turn(1);
        Frame();
        Assert.Equal(0, _host.Input.Wheel);
    }

    [Fact]
    public void A_clip_counts_from_its_corner_and_cuts_what_can_be_pressed()
    {
        int clicks = 0;
        _gui.Tell = () =>
        {
            // The outer clip spans x 100 to 300 and y 100 to 150. The inner one starts 50 further
            // right, at x 150, and cannot reach beyond the outer, so of the button x 150 to 300
            // and y 100 to 150 remain.
            _gui.BeginClip(new GuiRect(100, 100, 200, 50));
            _gui.BeginClip(new GuiRect(50, 0, 500, 500));
            if (_gui.Button(new GuiRect(0, 0, 300, 300), "large"))
                clicks++;
            _gui.EndClip();
            _gui.EndClip();
        };
        // One unit outside each of the four edges: left, right, above and below.
        foreach (var (x, y) in new[] { (149, 120), (301, 120), (200, 99), (200, 151) })
            Tap(x, y);
        Assert.Equal(0, clicks);
        Tap(151, 101);
        Tap(299, 149);
        Assert.Equal(2, clicks);
    }

    [Fact]
    public void A_field_is_written_in_until_a_press_elsewhere_or_a_key_ends_it()
    {
        string name = "Ann", secret = "", clipboard = "";
        var said = new HashSet<string>();
        // Collects the texts the gui reports, to prove at the end that the password is among them
        // only as asterisks.
        _gui.Said = (text, _) => said.Add(text);
        bool news = false;
        (_host.Input.ReadClipboard, _host.Input.WriteClipboard) = (() => clipboard, text => clipboard = text);
        _gui.Tell = () =>
        {
            // Told before the other two from the second writing on. The field being written in
            // must keep its focus and its caret although it is no longer the first.
            if (news)
                _gui.TextField(new GuiRect(500, 0, 100, 40), "", 0, Style);
            name = _gui.TextField(new GuiRect(0, 0, 200, 40), name, 8, Style);
            secret = _gui.TextField(new GuiRect(0, 50, 200, 40), secret, 0, Style, secret: true);
        };
        // Right of the text but inside the field, which sets the caret behind the last letter.
        Tap(190, 20);
        Write("e");
        news = true;
        // The limit is 8: "Anne" and " <b>" fill it, and "more" is dropped. The tag counts as
        // plain letters.
        Write(" <b>more");
        Assert.Equal("Anne <b>", name);
        // Before the first letter.
        Tap(11, 20);
        // The tap at x 11 is one unit into the text, left of the middle of "A", so the caret
        // stands at 0 and Delete takes the "A".
        Key(Engine.Key.Delete);
        Write("J");
        Assert.Equal("Jnne <b>", name);
        // Marked with the finger, from the second letter to the end.
        Press(0, (int)_gui.WidthOf("J", Style) - 9, 20);
        // The press landed one unit behind the "J": 10 of padding, the letter's width and 1. This
        // position is given straight to the input, y up, so 700 is the gui's 20; far to the right
        // of the field it marks up to the end.
        _host.Input.Move(0, new Vector2(1000, 700));
        Frame();
        Release(0, 1000, 20);
        Key(Engine.Key.X, control: true);
        Assert.Equal(("J", "nne <b>"), (name, clipboard));

        Tap(100, 70);
        Write("pass");
        // Marking and copying work on the secret field too, but the clipboard must still hold what
        // was cut from the name.
        Key(Engine.Key.A, control: true);
        Key(Engine.Key.C, control: true);
        Assert.Equal(("J", "pass", "nne <b>"), (name, secret, clipboard));

        // The field uses Escape itself: it gives up the focus, and the key no longer counts as
        // down for whoever asks next.
        _host.Input.KeyDown(Engine.Key.Escape);
        Frame();
        Assert.Equal((false, null), (_host.Input.Down(Engine.Key.Escape), _host.Input.TextFocus));
        Write("lost");
        Tap(100, 70);
        // A press outside both fields ends the writing, so the second "lost" reaches neither.
        Tap(900, 500);
        Write("lost");
        Assert.Equal(("J", "pass"), (name, secret));
        // Wherever the cursor is, nobody reads a password.
        Assert.Equal((true, false), (said.Contains("****"), said.Any(text => text.Contains('s'))));
    }

    /// <summary>
    /// Ten letters are ten quads. With nine tenths of the room all ten stay, only smaller; with
    /// half of it shrinking is not enough, and fewer quads show that letters were dropped.
    /// </summary>
    [Theory]
    [InlineData(0.9f, 10, 10)]
    [InlineData(0.5f, 5, 9)]
    public void A_line_gets_a_little_smaller_before_it_is_cut(float room, int least, int most)
    {
        int drawn = 0;
        // The gui's drawing hangs on DrawOver, so it is wrapped and not replaced: it draws first,
        // and the count is read after it.
        Action<Painter, TextPainter> draw = _host.DrawOver!;
        _host.DrawOver = (painter, text) =>
        {
            draw(painter, text);
            drawn = painter.Quads;
        };
        var style = new GuiStyle { Overflow = TextOverflow.Ellipsis };
        _gui.Tell = () => _gui.Label(new GuiRect(0, 0, _gui.WidthOf("mmmmmmmmmm", style) * room, 40), "mmmmmmmmmm", style);
        Frame();
        Assert.InRange(drawn, least, most);
    }

    /// <summary>One letter, a wide gap, and three more.</summary>
    [Fact]
    public void Of_a_line_longer_than_its_field_one_sees_where_one_writes_and_writes_where_one_points()
    {
        // The gap is wider than the 180 units of text room, so both ends cannot be seen together,
        // and spaces add no quad.
        string line = "m" + new string(' ', 80) + "mmm";
        var style = new GuiStyle { Size = 20, Padding = new Vector2(10, 5), Clips = true };
        int drawn = 0;
        Action<Painter, TextPainter> draw = _host.DrawOver!;
        _host.DrawOver = (painter, text) =>
        {
            draw(painter, text);
            drawn = painter.Quads;
        };
        _gui.Tell = () => line = _gui.TextField(new GuiRect(100, 0, 200, 40), line, 0, style);
        // Home shows the first letter and the caret, 2 quads; End shows the last three and the
        // caret, 4. The tuple is evaluated from left to right, so the line is left scrolled to its
        // end for the tap below.
        int SeenAt(Key end)
        {
            Key(end);
            return drawn;
        }
        Tap(110, 20);
        // The caret is drawn, too.
        Assert.Equal((2, 4), (SeenAt(Engine.Key.Home), SeenAt(Engine.Key.End)));
        // Between the last two, which stand at the field's right end.
        Tap(290 - (_gui.WidthOf("m", style) - 20), 20);
        // The room for text ends at 290, so one letter's width left of it is the border before the
        // last "m", and the "x" goes there.
        Write("x");
        Assert.EndsWith(" mmxm", line);
    }

    [Fact]
    public void A_page_of_fields_is_filled_in_with_the_keyboard_alone()
    {
        string account = "", password = "";
        var sent = new List<string>();
        bool page = true;
        _gui.Tell = () =>
        {
            if (!page)
                return;
            // Already filled, so FocusEmptyField passes it by and goes to the account.
            _gui.TextField(new GuiRect(0, 0, 200, 40), "home", 0, Style);
            account = _gui.TextField(new GuiRect(0, 50, 200, 40), account, 0, Style);
            password = _gui.TextField(new GuiRect(0, 100, 200, 40), password, 0, Style, secret: true);
            // Asked after the fields, when account and password already hold what was typed before
            // Enter.
            if (!_gui.Submitted)
                return;
            sent.Add($"{account} {password}");
            password = "";
            // The password was just emptied, so the focus goes back to it and what is typed next
            // lands there.
            _gui.FocusEmptyField();
        };
        _gui.FocusEmptyField();
        // Text and keys are all posted before one frame. They must be worked off in order: "wrong"
        // is sent by Enter, and only then does "right" go into the emptied field.
        _host.Input.Type("Ann");
        _host.Input.KeyDown(Engine.Key.Tab);
        _host.Input.Type("wrong");
        _host.Input.KeyDown(Engine.Key.Enter);
        Write("right");
        Assert.Equal(("Ann", "right"), (account, password));
        // Enter is still down from the frame before and has to come up to be pressed anew.
        _host.Input.KeyUp(Engine.Key.Enter);
        Key(Engine.Key.Enter);
        Assert.Equal(["Ann wrong", "Ann right"], sent);

        // From the last to the first, and on.
        _host.Input.KeyUp(Engine.Key.Tab);
        // From the password, the last field, to "home", the first; the next Tab leads to the
        // account, where "a" goes behind "Ann".
        Key(Engine.Key.Tab);
        _host.Input.KeyDown(Engine.Key.Tab);
        Write("a");
        Assert.Equal("Anna", account);
        page = false;
        Frame();
        Assert.Null(_host.Input.TextFocus);
        // A page without fields keeps nothing from the game.
        _gui.FocusEmptyField();
        Frame();
        Assert.Null(_host.Input.TextFocus);
    }

    [Fact]
    public void A_number_kept_within_limits_can_be_typed()
    {
        int amount = 1;
        // The number goes into the field and comes back through the parser in each call. Text that
        // is no number becomes 1, the rest is held between 1 and 50.
        _gui.Tell = () => amount =
            int.TryParse(_gui.TextField(new GuiRect(0, 0, 200, 40), $"{amount}", 0, Style, replace: true), out int typed)
                ? Math.Clamp(typed, 1, 50) : 1;
        Tap(100, 20);
        Write("3");
        Assert.Equal(3, amount);
        // The emptied field parses as nothing, so amount falls back to 1. The next letter replaces
        // that 1, giving 4 and not 14, while "2" is added to what was typed: 42.
        Key(Engine.Key.Backspace);
        Write("4");
        Write("2");
        Assert.Equal(42, amount);
        // 420 is cut to 50, a text nobody typed, so the "7" replaces it. Added to it, the 7 would
        // make 507 and be cut to 50 again.
        Write("0");
        Write("7");
        Assert.Equal(7, amount);
    }

    /// <summary>
    /// The same Latin and Hebrew letters, once in a line that begins left to right and once in one
    /// that begins right to left. The order changes, the measured width must not.
    /// </summary>
    [Fact]
    public void A_line_is_as_wide_whoever_is_named_first_in_it() =>
        Assert.Equal(_gui.WidthOf("Ann \u05d0\u05d1", Style), _gui.WidthOf("\u05d0\u05d1 Ann", Style), 0.01f);

    [Fact]
    public void A_control_shows_what_one_does_with_it()
    {
        using var window = new Window(_host, "test", 960, 540);
        new SceneObject("eye", _host.Scene.Root).Add(new Camera());
        // Each state gets a grey of its own, so one byte read back names the state that was drawn.
        GuiState Plain(byte light)
        {
            var texture = new Texture(1, 1);
            texture.Pixels.AsSpan().Fill(light);
            return new GuiState(Sprite.Of(texture), Color.White);
        }
        var style = new GuiStyle
        {
            Normal = Plain(10), Hover = Plain(20), Pressed = Plain(30), On = Plain(40), OnHover = Plain(50), OnPressed = Plain(60)
        };
        bool on = false;
        _gui.Tell = () =>
        {
            _gui.Button(new GuiRect(0, 620, 100, 100), "", style);
            on = _gui.Toggle(new GuiRect(200, 620, 100, 100), on, "", style);
        };
        // Applies one input, runs one step and compares both controls at once, so a change that
        // spills over to the other one shows.
        void Look(Action<Input> what, string ofButton, string ofToggle)
        {
            what(_host.Input);
            window.Step(0.4);
            byte[] pixels = window.ReadPixels(out int width, out _);
            // The window is three quarters of 1280 by 720, so the button covers pixels 0 to 75 and
            // the toggle 150 to 225, both in the lowest 75 rows. Row 20 with x 20 or 170 lies
            // inside them; rows count from the bottom.
            string State(int x) => pixels[(20 * width + x) * 4] switch
            {
                10 => "normal",
                20 => "hover",
                30 => "pressed",
                40 => "on",
                50 => "on, hover",
                60 => "on, pressed",
                var light => $"{light}",
            };
            Assert.Equal($"button {ofButton}, toggle {ofToggle}", $"button {State(20)}, toggle {State(170)}");
        }
        Vector2 button = new(40), toggle = new(190, 40), away = new(500);
        Look(input => input.Move(Touch.Mouse, away), "normal", "normal");
        Look(input => input.Move(Touch.Mouse, button), "hover", "normal");
        Look(input => input.Press(Touch.Mouse, button), "pressed", "normal");
        // The press belongs to the button: away from it the button looks normal, and the toggle
        // does not light up until the mouse is released.
        Look(input => input.Move(Touch.Mouse, toggle), "normal", "normal");
        Look(input => input.Release(Touch.Mouse, toggle), "normal", "hover");
        Look(input => input.Press(Touch.Mouse, toggle), "normal", "pressed");
        Look(input => input.Release(Touch.Mouse, toggle), "normal", "on, hover");
        Look(input => input.Press(Touch.Mouse, toggle), "normal", "on, pressed");
        // Leaving the toggle drops the pressed look, and a release out here does not switch it
        // off.
        Look(input => input.Move(Touch.Mouse, away), "normal", "on");
        Look(input => input.Release(Touch.Mouse, away), "normal", "on");
    }

    [Fact]
    public void What_does_not_react_is_half_as_bright()
    {
        using var window = new Window(_host, "test", 960, 540);
        new SceneObject("eye", _host.Scene.Root).Add(new Camera());
        Texture disc = DrawingTests.Disc(64);
        var style = new GuiStyle { Size = 100, Normal = new GuiState(null, Color.White) };
        var button = new GuiStyle { Normal = new GuiState(Sprite.Of(disc), Color.White) };
        _gui.Tell = () =>
        {
            // Three rows of four controls: as they are, disabled, and tinted to a quarter. Each
            // cell is 200 units, which are 150 pixels in this window.
            for (int i = 0; i < 3; i++)
            {
                (_gui.Enabled, _gui.Tint) = (i != 1, i == 2 ? Color.White.Fade(0.25f) : Color.White);
                _gui.Label(new GuiRect(0, i * 200, 200, 200), "M", style);
                _gui.Button(new GuiRect(200, i * 200, 200, 200), "", button);
                _gui.Picture(new GuiRect(400, i * 200, 200, 200), disc);
                _gui.Fill(new GuiRect(600, i * 200, 200, 200), Color.White);
            }
        };
        window.Step(0.016);
        byte[] pixels = window.ReadPixels(out int width, out int height);
        for (int i = 0; i < 12; i++)
        {
            // i / 3 is the column and i % 3 the row: i = 7 is the disabled picture, at x 300,
            // starting 150 rows below the top. Rows are stored from the bottom, so the search goes
            // down from there.
            int left = i / 3 * 150, top = height - 1 - i % 3 * 150;
            int brightest = Enumerable.Range(0, 150 * 150).Max(at => pixels[((top - at / 150) * width + left + at % 150) * 4]);
            // Half of 255 is about 128, a quarter about 64; the ranges leave room for rounding.
            var (state, least, most) = new[] { ("ready", 250, 255), ("disabled", 120, 130), ("faint", 60, 66) }[i % 3];
            string what = new[] { "label", "button", "picture", "area" }[i / 3];
            Assert.True(brightest >= least && brightest <= most,
                $"a {state} {what} is as bright as {brightest}, not {least} to {most}");
        }
    }

    [Fact]
    public void A_steady_frame_allocates_nothing()
    {
        _host.Screen.AddLayer("layer", 1).Object.Add(new TouchArea());
        _gui.Tell = () =>
        {
            _gui.BeginClip(new GuiRect(0, 0, 400, 400));
            _gui.Button(new GuiRect(0, 0, 100, 40), "one", Style);
            _gui.TextField(new GuiRect(0, 50, 100, 40), "text", 0, Style);
            _gui.EndClip();
        };
        // Sets up the busy case: the field has the focus, one finger holds the button and another
        // is down outside the gui.
        Tap(50, 70);
        Press(1, 50, 20);
        Press(2, 600, 600);
        void Steady()
        {
            for (int i = 0; i < 100; i++)
            {
                _host.Input.Move(2, new Vector2(600 + i, 100));
                _host.Input.Move(Touch.Mouse, new Vector2(i, 600));
                Frame();
            }
        }
        // Counts this thread's allocations alone, so work elsewhere does not disturb it. One round
        // of 100 frames that allocates nothing out of five is enough to pass.
        long Taken()
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            Steady();
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
        // What is made once, or by the runtime at its leisure, is in the first rounds.
        Assert.Contains(0, Enumerable.Range(0, 5).Select(_ => Taken()));
    }

    /// <summary>
    /// Drawing belongs to it: the tests that count quads read what this Draw leaves behind.
    /// </summary>
    private void Frame()
    {
        _host.Frame(0.016);
        _host.Draw();
    }

    /// <summary>
    /// Takes y from the top, as the gui does, and turns it around for the input, which counts from
    /// the bottom: 20 becomes 700.
    /// </summary>
    private void Press(int id, float x, float y)
    {
        _host.Input.Press(id, new Vector2(x, 720 - y));
        Frame();
    }

    private void Release(int id, float x, float y)
    {
        _host.Input.Release(id, new Vector2(x, 720 - y));
        Frame();
    }

    /// <summary>
    /// Press and release each get a frame, and a last one without a new event lets the controls be
    /// told again after the click.
    /// </summary>
    private void Tap(float x, float y)
    {
        Press(0, x, y);
        Release(0, x, y);
        Frame();
    }

    private void Write(string text)
    {
        _host.Input.Type(text);
        Frame();
    }

    /// <summary>
    /// Down and up arrive within one frame and must still count as a stroke. The method hides the
    /// enum of the same name in expressions, so tests write Engine.Key for its values.
    /// </summary>
    private void Key(Key key, bool control = false)
    {
        _host.Input.KeyDown(key, control);
        _host.Input.KeyUp(key);
        Frame();
    }
}
