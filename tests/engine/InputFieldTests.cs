/*
 * Tests text entry on the scene's screen: InputField with its label and caret, and below it
 * TextEditor and TextLayout on their own. Most tests build a field from layout rectangles, post
 * text, keys and touches to the host's input and run a frame, which works them off in the order
 * they came. They then compare the field's text, the label's layout and the caret. No window is
 * opened; where the tests need pixel positions they set the screen size themselves. Positions have
 * y up here.
 */
using System.Numerics;

namespace OrrinKRAE.Engine.Tests;

public sealed class InputFieldTests : IDisposable
{
    /// <summary>
    /// Shared by the tests; one that needs another alignment takes a changed copy with a "with"
    /// expression.
    /// </summary>
    private static readonly TextStyle Style =
        new() { Font = new FontFace("Quicksand Medium", "Quicksand"), Size = 20 };

    private readonly Host _host = new(new ContentFiles("none", "none"), new Settings(null));

    /// <summary>
    /// Read from the input at each use, since some tests change the screen's size. A rectangle made
    /// without anchors or a position lies around this point.
    /// </summary>
    private Vector2 Middle => _host.Input.ScreenSize / 2;

    // Nothing is awaited here, and the test runner needs its thread.
    public InputFieldTests() => SynchronizationContext.SetSynchronizationContext(null);

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Writing_knows_its_keys_its_limit_and_its_end()
    {
        string sent = "", told = "", clipboard = "";
        (_host.Input.ReadClipboard, _host.Input.WriteClipboard) = (() => clipboard, text => clipboard = text);
        // Lies at the screen's lower left corner, so the tap at (200, 30) hits its middle.
        LayoutRect place = ScreenTests.Add(Page(), 0, 0, 400, 60);
        place.Object.Add(new Picture());
        Label label =
            LayoutRect.Make("text", place.Object).Stretch().Object.Add(new Label { Style = Style });
        InputField field = place.Object.Add(new InputField { TextLabel = label, Limit = 12 }).OnSubmit(text => sent = text)
            .OnChange(text => told = text);

        Tap(new Vector2(200, 30));
        _host.Input.Type("Ann <b>x");
        Press(Key.Backspace);
        // Backspace left "Ann <b>", 7 letters. The limit of 12 has room for "ster " and drops the
        // rest; the tag is kept as plain text.
        _host.Input.Type("ster and more");
        _host.Frame(0.016);
        Assert.Equal(("Ann <b>ster ", "Ann <b>ster ", "Ann <b>ster "), (field.Text, label.Text, told));
        // Cutting everything reports the empty text to OnChange and fills the clipboard, from
        // which the next step brings it back.
        Press(Key.A, control: true);
        Press(Key.X, control: true);
        Assert.Equal(("", "", "Ann <b>ster "), (field.Text, told, clipboard));
        Press(Key.V, control: true);
        Assert.False(_host.Input.Held(Key.V));
        // Enter hands the text to OnSubmit and gives up the focus, so what is typed afterwards
        // changes nothing.
        Press(Key.Enter);
        Assert.Equal(("Ann <b>ster ", false), (sent, field.Focused));
        _host.Input.Type("lost");
        _host.Frame(0.016);
        Assert.Equal("Ann <b>ster ", field.Text);

        // Copied with the ends of its lines.
        clipboard = "two\r\nlines\n";
        field.Focus();
        Press(Key.A, control: true);
        Press(Key.V, control: true);
        // The line end of two characters in the middle becomes one space, and the one at the end
        // goes: a field of one line holds no breaks.
        Assert.Equal("two lines", field.Text);

        // An input method shows what it makes of the keys before it is written.
        Press(Key.Home);
        // At the start of the line after Home. The label shows the composition there while Text
        // stays as it was, and the letter typed next takes its place.
        _host.Input.Compose("ni");
        _host.Frame(0.016);
        Assert.Equal(("two lines", "nitwo lines"), (field.Text, label.Text));
        _host.Input.Type("\u4f60");
        _host.Frame(0.016);
        Assert.Equal(("\u4f60two lines", "\u4f60two lines"), (field.Text, label.Text));
    }

    /// <summary>
    /// Letters are judged one by one by kind and place: Integer and Decimal take the minus at the
    /// start and drop the later one, while Decimal takes both points. Email leaves out only the
    /// space, the control character and the line end.
    /// </summary>
    [Theory]
    [InlineData(InputKind.Standard, "-1.5 a-b@c.d")]
    [InlineData(InputKind.Integer, "-15")]
    [InlineData(InputKind.Decimal, "-1.5.")]
    [InlineData(InputKind.Pin, "15")]
    [InlineData(InputKind.Alphanumeric, "15abcd")]
    [InlineData(InputKind.Email, "-1.5a-b@c.d")]
    public void A_field_takes_only_letters_of_its_kind(InputKind kind, string taken)
    {
        var editor = new TextEditor { Kind = kind };
        // Holds a control character and a line end, which no kind lets through.
        editor.Insert("-1.5 a\u0007-b@c.d\n");
        Assert.Equal(taken, editor.Text);
    }

    /// <summary>
    /// Each is one letter to the eye but several UTF-16 units: a family joined from three people 8,
    /// a flag 4, a hand with a skin tone 4, a Thai consonant with two marks 3.
    /// </summary>
    [Theory]
    [InlineData("\U0001f468\u200d\U0001f469\u200d\U0001f467")]
    [InlineData("\U0001f1eb\U0001f1f7")]
    [InlineData("\U0001f44b\U0001f3fd")]
    [InlineData("\u0e17\u0e35\u0e48")]
    public void What_is_seen_as_one_letter_is_never_cut_in_two(string letter)
    {
        // One unit too few for "a" and two such letters. For the family the limit is 16 and the
        // text has 17, so the second one is dropped whole and 9 units remain.
        var editor = new TextEditor { Limit = letter.Length * 2 };
        editor.Insert("a" + letter + letter);
        Assert.Equal("a" + letter, editor.Text);
        // One step goes over the whole letter, back to 1 behind the "a", and Delete then removes
        // all its units at once.
        editor.Apply(new TextEdit(null, Key.Left, false, false), new Input(new Clock()));
        Assert.Equal(1, editor.Caret);
        editor.Apply(new TextEdit(null, Key.Delete, false, false), new Input(new Clock()));
        Assert.Equal("a", editor.Text);
    }

    /// <summary>
    /// Caret counts in the order of the text, not across the screen. From right to left the next
    /// letter stands further left, so Left leads onwards; 1 is between the two letters.
    /// </summary>
    [Fact]
    public void In_a_Hebrew_text_the_left_arrow_leads_to_the_next_letter()
    {
        var editor = new TextEditor { Text = "\u05d0\u05d1" };
        editor.Apply(new TextEdit(null, Key.Left, false, false), new Input(new Clock()));
        Assert.Equal(1, editor.Caret);
    }

    [Fact]
    public void A_page_of_fields_is_filled_in_with_the_keyboard_alone()
    {
        var sent = new List<string>();
        // Larger y is higher up: server 300, account 200, password 100, hidden 0, which is the
        // order in which Tab visits them.
        InputField Field(float y, LayoutRect page)
        {
            LayoutRect place = ScreenTests.Add(page, 0, y, 400, 60);
            place.Object.Add(new Picture());
            Label text = LayoutRect.Make("text", place.Object)
                .Stretch().Object.Add(new Label { Style = Style });
            return place.Object.Add(new InputField { TextLabel = text });
        }
        LayoutRect all = Page(), front = ScreenTests.Add(all, 0, 0, 400, 400);
        InputField server = Field(300, front), account = Field(200, front), password = Field(100, front);
        // Lies behind a picture.
        InputField hidden = Field(0, front);
        // Added after the fields and as large as the lowest one, so it covers that field, and Tab
        // must pass it by.
        ScreenTests.Add(all, 0, 0, 400, 60).Object.Add(new Picture());
        server.Text = "home";
        // Runs while later input of the same frame still waits. Emptying and focusing the field
        // here sends "again" into it and not after "secret".
        password.OnSubmit(text =>
        {
            sent.Add(text);
            password.Text = "";
            password.Focus();
        });

        account.Focus();
        // All posted before a single frame, so focus changes must take effect between one entry
        // and the next.
        _host.Input.Type("Ann");
        _host.Input.KeyDown(Key.Tab);
        _host.Input.Type("secret");
        _host.Input.KeyDown(Key.Enter);
        _host.Input.Type("again");
        _host.Frame(0.016);
        Assert.Equal(("home", "Ann", "again", ""), (server.Text, account.Text, password.Text, hidden.Text));
        Assert.Equal(["secret"], sent);
        _host.Input.KeyUp(Key.Tab);
        // The password is the last field that can be reached, so Tab goes past the covered one and
        // around to the first.
        Press(Key.Tab);
        Assert.True(server.Focused);

        // Typed before the click, and after it, all within one frame.
        _host.Input.Type("!");
        // At the right end of the account, behind its text, so the caret goes to the end. "!" came
        // before the press and belongs to the server, "a" after it to the account.
        _host.Input.Press(0, new Vector2(399, 230));
        _host.Input.Release(0, new Vector2(399, 230));
        _host.Input.Type("a");
        for (int i = 0; i < 3; i++)
            _host.Frame(0.016);
        Assert.Equal(("home!", "Anna", "again"), (server.Text, account.Text, password.Text));
    }

    [Fact]
    public void A_long_line_stays_in_its_field()
    {
        int drawn = 0;
        // Keeps the number of quads that the drawing has come to.
        _host.DrawOver = (painter, _) => drawn = painter.Quads;
        LayoutRect place = ScreenTests.Add(Page(), 500, 0, 200, 60);
        place.Object.Add(new TouchArea());
        Label label =
            LayoutRect.Make("text", place.Object).Stretch().Object.Add(new Label { Style = Style });
        InputField field = place.Object.Add(new InputField { TextLabel = label, Viewport = place });
        field.Text = new string('m', 60);
        _host.Draw();
        // Sixty letters would be sixty quads. So few mean that only those within the viewport's
        // 200 pixels were drawn.
        Assert.InRange(drawn, 5, 12);
    }

    /// <summary>
    /// The text's rectangle moves while the viewport stands still: to the left as the caret passes
    /// the right edge, and back to 0 when the line fits again.
    /// </summary>
    [Fact]
    public void A_long_line_follows_the_caret_and_comes_back_when_it_is_short_again()
    {
        LayoutRect place = LayoutRect.Make("field", _host.Screen.AddLayer("layer", 1).Object);
        place.SizeDelta = new Vector2(200, 40);
        LayoutRect text = LayoutRect.Make("text", place.Object).Stretch();
        InputField field =
            place.Object.Add(new InputField { TextLabel = text.Object.Add(new Label { Style = Style }), Viewport = place });
        field.Focus();
        void Do(Action<Input> what)
        {
            what(_host.Input);
            _host.Frame(0.016);
        }

        Do(input => input.Type("a line that is far longer than this field"));
        Assert.InRange(text.Position.X, -1000, -50);
        // Home, one step right, Shift with End and Backspace: this marks all but the first letter
        // and deletes it, which leaves "a".
        Do(input => input.KeyDown(Key.Home));
        Do(input => input.KeyDown(Key.Right));
        Do(input => input.KeyDown(Key.End, shift: true));
        Do(input => input.KeyDown(Key.Backspace));
        Assert.Equal(("a", 0), (field.Text, text.Position.X));
    }

    [Fact]
    public void A_double_click_takes_the_word_that_it_meets()
    {
        LayoutRect place = LayoutRect.Make("field", _host.Screen.AddLayer("layer", 1).Object);
        place.SizeDelta = new Vector2(400, 40);
        place.Object.Add<TouchArea>();
        InputField field = place.Object.Add(new InputField
        {
            TextLabel = LayoutRect.Make("text", place.Object).Stretch().Object
                .Add(new Label { Style = Style with { AlignX = AlignX.Center }, CatchesHits = false }),
        });
        field.Text = "one 346 two";
        // The line is centred, so the middle of the screen lies on "346". The second tap follows
        // within the double-click time and marks that word, which "900" then replaces.
        Tap(Middle);
        Tap(Middle);
        _host.Input.Type("900");
        _host.Frame(0.016);
        Assert.Equal("one 900 two", field.Text);
        // Lets the double-click time run out, so the next tap only sets the caret. "1" is then
        // inserted and replaces nothing: 11 letters become 12.
        _host.Frame(Input.DoubleClickSeconds);
        Tap(Middle);
        _host.Input.Type("1");
        _host.Frame(0.016);
        Assert.Equal(12, field.Text.Length);
    }

    /// <summary>Where the line begins, where the first letter comes to stand.</summary>
    [Theory]
    [InlineData(AlignX.Left)]
    [InlineData(AlignX.Center)]
    [InlineData(AlignX.Right)]
    public void One_sees_where_one_will_write_and_what_one_has_marked(AlignX align)
    {
        LayoutRect place = LayoutRect.Make("field", _host.Screen.AddLayer("layer", 1).Object);
        place.SizeDelta = new Vector2(400, 40);
        place.Object.Add<TouchArea>();
        // The label lets touches through to the touch area of the field.
        Label text = LayoutRect.Make("text", place.Object).Stretch().Object
            .Add(new Label { Style = Style with { AlignX = align }, CatchesHits = false });
        InputField field = place.Object.Add(new InputField { TextLabel = text });
        field.Focus();
        Picture caret = text.Object.FindNamed("caret")!.Get<Picture>()!;
        // Kept while the field is empty, to compare it with the place of the first letter
        // afterwards. Depending on the alignment that is the letter's left edge, its middle or its
        // right edge, so anything between the edges will do.
        float empty = caret.Object.Rect!.Position.X;
        field.Text = "i";
        Assert.InRange(empty, text.Layout.Letters[0].X - 0.1f, text.Layout.Letters[0].X + text.Layout.Letters[0].Width + 0.1f);

        field.Text = "one two three";
        field.SelectAll();
        Assert.Equal((0, 13), text.Layout.Marked);
        // With a finger, from behind the first letter to the end.
        Quad corners = text.Object.Rect!.Corners;
        float scale = _host.Screen.Scale, y = (corners.A.Y + corners.B.Y) / 2;
        // One pixel behind the left edge of the second letter, which puts the start at 1. The
        // layout counts in canvas units, so its x is scaled to pixels first.
        _host.Input.Press(0, new Vector2(corners.A.X + text.Layout.Letters[1].X * scale + 1, y));
        _host.Frame(0.016);
        _host.Input.Move(0, new Vector2(corners.D.X, y));
        _host.Frame(0.016);
        Assert.Equal((1, 13), text.Layout.Marked);
        _host.Input.Release(0, new Vector2(corners.D.X, y));
        // Letters 1 to 13 are marked before the arrow comes. Left goes to the start of the marked
        // part and Right to its end, without a further step to 0 or 12, and the marking is gone.
        foreach (var (key, letter) in new[] { (Key.Left, 1), (Key.Right, 13) })
        {
            _host.Input.KeyDown(Key.Home);
            _host.Input.KeyDown(Key.Right);
            _host.Input.KeyDown(Key.End, shift: true);
            _host.Input.KeyDown(key);
            _host.Frame(0.016);
            Assert.Equal(text.Layout.PenAt(letter)!.Value.X, caret.Object.Rect.Position.X, 0.01f);
            Assert.Equal(text.Layout.Marked.From, text.Layout.Marked.To);
        }
        // It blinks, and is there again as soon as one writes.
        _host.Frame(0.7);
        // After 0.7 seconds without input the caret is in its dark phase. Typing brings it back at
        // once, and losing the focus hides it.
        Assert.False(caret.Enabled);
        _host.Input.Type("x");
        _host.Frame(0.016);
        Assert.True(caret.Enabled);
        field.Unfocus();
        Assert.False(caret.Enabled);
    }

    /// <summary>
    /// On the screen the two Hebrew letters stand in reverse, so marking the first two letters of
    /// the text gives two separate pieces, with the second Hebrew letter unmarked between them.
    /// </summary>
    [Fact]
    public void Of_a_line_in_two_directions_only_what_is_selected_is_marked()
    {
        var font = new FontFace("DejaVu Sans", "DejaVu Sans");
        var text = new TextLayout();
        text.Set("a\u05d0\u05d1b", new TextStyle { Font = font }, new Vector2(500, 50));
        var painter = new Painter(null);
        // Draws the line through a strip one unit wide in the middle of a letter, so only what
        // lies there adds quads: the letter and, if it is marked, the area behind it.
        int QuadsAt(Letter letter, (int From, int To) marked)
        {
            painter.Begin(new Vector2(500, 50));
            float middle = letter.X + letter.Width / 2;
            painter.Clip = new Box(middle, 0, middle + 1, 50);
            text.Marked = marked;
            new TextPainter(painter, new GlyphCache()).Draw(text, font, new Vector2(0, 50), Vector2.UnitX, Vector2.UnitY,
                Color.White);
            return painter.Quads;
        }
        // The empty range (2, 2) marks nothing, so the difference is the marking alone. Letters
        // come in the order of the text: the "a" and the first Hebrew letter are marked, the other
        // two are not.
        Assert.Equal([1, 1, 0, 0], text.Letters.Select(letter => QuadsAt(letter, (0, 2)) - QuadsAt(letter, (2, 2))));
    }

    /// <summary>It comes where the mouse is, or another one does.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void The_second_half_of_a_double_click_that_brings_a_field_leaves_it_alone(int focused)
    {
        // Catches the first tap, since the window above it is not active yet.
        LayoutRect ground = LayoutRect.Make("button", _host.Screen.AddLayer("layer", 1).Object).Stretch();
        ground.Object.Add<TouchArea>();
        LayoutRect window = LayoutRect.Make("window", ground.Object).Stretch();
        InputField Field(float x)
        {
            LayoutRect place = LayoutRect.Make("field", window.Object);
            (place.Position, place.SizeDelta) = (new Vector2(x, 0), new Vector2(100, 40));
            place.Object.Add<TouchArea>();
            LayoutRect text = LayoutRect.Make("text", place.Object).Stretch();
            return place.Object.Add(new InputField
            { TextLabel = text.Object.Add(new Label { Style = Style, CatchesHits = false }), Text = "one two" });
        }
        // Both fields are made in either case. Field 0 lies under the mouse; with 1 the focus goes
        // to the one 300 to the right, and the second tap meets the other.
        InputField field = new[] { Field(0), Field(300) }[focused];
        window.Object.Active = false;
        // Runs at the first tap and brings the fields under the finger, with one focused and its
        // text marked. The second tap must not move the caret or the focus, or "25" would not
        // replace all of "one two".
        ground.Object.Add<Button>().OnClick(() =>
        {
            window.Object.Active = true;
            field.Focus();
            field.SelectAll();
        });
        Tap(Middle);
        Tap(Middle);
        _host.Input.Type("25");
        _host.Frame(0.016);
        Assert.Equal("25", field.Text);
    }

    [Fact]
    public void A_letter_of_many_lines_is_written_where_the_caret_stands()
    {
        _host.Input.ScreenSize = new Vector2(1920, 1080);
        LayoutRect place = LayoutRect.Make("field", _host.Screen.AddLayer("layer", 1).Object);
        (place.AnchorMin, place.AnchorMax, place.Pivot, place.SizeDelta) =
            (Vector2.Zero, Vector2.Zero, Vector2.Zero, new Vector2(300, 100));
        place.Object.Add<TouchArea>();
        LayoutRect text = LayoutRect.Make("text", place.Object).Stretch();
        InputField field = place.Object.Add(new InputField
        {
            TextLabel = text.Object.Add(new Label { Style = Style }), Viewport = place, Wraps = true, NewLines = true
        });
        // Applies the new size and anchors before the first tap. The field then fills the lower
        // left 300 by 100 pixels, and its first line is at the top.
        _host.Frame(0.016);
        // One line's height at the style's size of 20; the taps and the expected caret positions
        // below are counted in it.
        float line = Style.Font.LineHeight * 20;
        void Write(string what)
        {
            _host.Input.Type(what);
            _host.Frame(0.016);
        }

        Tap(new Vector2(1, 99));
        Write("Dear");
        // With NewLines set, Enter breaks the line and the field keeps the focus; the caret goes
        // one line down, which is -line.
        _host.Input.KeyDown(Key.Enter);
        _host.Input.KeyUp(Key.Enter);
        _host.Frame(0.016);
        Assert.Equal(-line, Caret().Y, 0.1f);
        Write("how are you");
        // Half a line below the top and right of the text: the end of "Dear". One and a half lines
        // down at the left edge is the start of the second line.
        Tap(new Vector2(290, 100 - line / 2));
        Write(" Ann");
        Tap(new Vector2(1, 100 - line * 1.5f));
        Write("So ");
        Assert.Equal("Dear Ann\nSo how are you", field.Text);
        Assert.Equal(-line, Caret().Y, 0.1f);

        // More lines than there is room for: the last one is seen.
        _host.Input.KeyDown(Key.End);
        Write(string.Concat(Enumerable.Repeat(" and on", 30)));
        // The text moves up by at least a line, and caret and shift together stay between the
        // field's lower edge at -100 and its second line, so the caret is in view.
        Assert.InRange(text.Position.Y, line, 1000);
        Assert.InRange(Caret().Y + text.Position.Y, -100, -line);

        Vector2 Caret() => text.Object.FindNamed("caret")!.Rect!.Position;
    }

    /// <summary>
    /// Takes two short frames, so two calls in a row at one place make a double click.
    /// </summary>
    private void Tap(Vector2 at)
    {
        _host.Input.Press(0, at);
        _host.Frame(0.016);
        _host.Input.Release(0, at);
        _host.Frame(0.016);
    }

    /// <summary>
    /// The key goes down and up before the frame, so the field has to act on the stroke itself and
    /// not on a key that is still held.
    /// </summary>
    private void Press(Key key, bool control = false)
    {
        _host.Input.KeyDown(key, control);
        _host.Input.KeyUp(key);
        _host.Frame(0.016);
    }

    /// <summary>One unit is one pixel.</summary>
    private LayoutRect Page()
    {
        _host.Input.ScreenSize = new Vector2(1920, 1080);
        LayoutRect page = _host.Screen.AddLayer("layer", 1);
        // Comes after the size and the layer are set, so the page is laid out at this size before
        // a test places anything on it.
        _host.Frame(0.016);
        return page;
    }
}
