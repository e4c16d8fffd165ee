/*
 * Runs lists, texts and questions on a host without a real window, with made-up touches and keys.
 * A test sets Tell to the code that draws the interface; each Draw runs it, and Said and Drawn
 * report what was put where. The helpers below turn a gesture into input followed by a frame, so
 * state changes between steps as it would in play. Input and reported places count y upwards,
 * hence the many 720 - y.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What all plain windows are made with. One unit of their canvas is one pixel here, y down.</summary>
public sealed class PlainWindowTests : IDisposable
{
    private readonly Host _host = new(new ContentFiles("none", "none"), new Settings(null));
    private readonly Mixer _mixer = new();
    private readonly Gui _gui;
    private readonly Ui _ui;

    public PlainWindowTests()
    {
        _host.Input.ScreenSize = new Vector2(1280, 720);
        _gui = new Gui(_host, new FontFace("Quicksand Medium", "Quicksand"));
        _ui = new Ui(_gui, new Skin(_gui), new Icons(_host.Files, "icons"), new SoundPlayer(_host, _mixer));
        // Nothing is awaited here, and the test runner needs its thread.
        SynchronizationContext.SetSynchronizationContext(null);
    }

    public void Dispose()
    {
        _mixer.Dispose();
        _host.Dispose();
    }

    [Fact]
    public void What_lies_beyond_a_lists_edge_can_be_pulled_up_and_pressed()
    {
        // Ten rows of 50 make 500, of which 200 are in sight, so 300 can be pulled. The last tap
        // at 190 then meets 190 + 300 = 490, which is row 9. The drag begins on row 3, and that
        // must not count as a press.
        var pressed = new List<int>();
        _gui.Tell = () => _ui.List(1, new GuiRect(0, 0, 400, 200), 10, 50, (i, row) =>
        {
            if (_ui.Button(row, $"{i}"))
                pressed.Add(i);
        });
        Tap(100, 25);
        Press(100, 180);
        for (int y = 160; y >= -200; y -= 20)
            Move(100, y);
        Release(100, -200);
        Tap(100, 190);
        // Pulled up by 380, of which 300 were there.
        Assert.Equal([0, 9], pressed);
    }

    [Fact]
    public void The_newest_line_is_in_sight_until_one_pulls_older_ones_down()
    {
        const int Top = 100, Bottom = 400;
        string talk = string.Join('\n', Enumerable.Range(1, 21));
        (float Top, float Bottom) seen = default;
        _gui.Said = (_, place) => seen = (720 - place.Top, 720 - place.Bottom);
        _gui.Tell = () => _ui.Text(1, new GuiRect(0, Top, 400, Bottom - Top), talk, _ui.Skin.Small, fromEnd: true);
        // The second round draws with one line more, and the end has to stay at the lower edge all
        // the same.
        for (int line = 0; line < 2; line++)
        {
            _host.Draw();
            Assert.Equal(Bottom, seen.Bottom, 0.01f);
            Assert.True(seen.Top < Top);
            talk += "\nmore";
        }
        // Pulled down by 40, the text's end moves from 400 to 440. At 600 the pull is 450, more
        // than there is to show, so the first line stops at the upper edge.
        Press(100, 150);
        Move(100, 190);
        _host.Draw();
        Assert.Equal(Bottom + 40, seen.Bottom, 0.01f);
        Move(100, 600);
        Release(100, 600);
        _host.Draw();
        Assert.Equal(Top, seen.Top, 0.01f);
    }

    [Theory]
    [InlineData("80", 80)]
    [InlineData("600", 500)]
    [InlineData("6007", 7)]
    [InlineData("none", 1)]
    [InlineData("", 1)]
    public void A_number_is_typed_over_the_one_that_stands_there_and_what_one_reads_is_sent(string typed, long number)
    {
        long answer = 0;
        string behind = "";
        List<string> shown = [];
        _gui.Said = (text, _) => shown.Add(text);
        _gui.Tell = () =>
        {
            // This field lies behind the question and has to stay empty: no key typed for the
            // question may reach it.
            behind = _ui.Field(new GuiRect(0, 0, 200, 40), behind, 9, "");
            _ui.DrawInFront([]);
        };
        _ui.Questions.AskNumber("Price", 1, 500, 120, value => answer = value);
        Frame();
        // A tap near the lower edge must neither end the question nor take the typing away from
        // it.
        Tap(640, 700);
        // 600 is cut to 500. With 6007 the cut comes before the last digit, and 7 then begins a
        // new number. Without any digit the lower bound, 1, is left.
        Write(typed);
        _host.Draw();
        Assert.Contains($"{number}", shown);
        Key(Engine.Key.Enter);
        Assert.Equal((number, false), (answer, _ui.Questions.Asking));

        // What was too little is asked once more.
        _ui.Questions.AskNumber("Price", 1000, 20000, 1200, value => answer = value);
        Frame();
        // 5 is below 1000, so the first Enter sends nothing and the old answer stands. The second
        // Enter sends 1000.
        Write("5");
        Key(Engine.Key.Enter);
        Assert.Equal((number, true), (answer, _ui.Questions.Asking));
        Key(Engine.Key.Enter);
        Assert.Equal((1000, false), (answer, _ui.Questions.Asking));

        string name = "";
        _ui.Questions.AskText("Name", "", 9, text => name = text, "Apple");
        Frame();
        // ApplePear would just fit into the 9 letters, so Pear alone proves that the old text was
        // replaced.
        Write("Pear");
        Key(Engine.Key.Enter);
        Assert.Equal("Pear", name);
        // If Escape sent an answer, name would be emptied here.
        _ui.Questions.AskText("Name", "", 9, _ => name = "", "");
        Frame();
        Key(Engine.Key.Escape);
        Assert.Equal(("Pear", false, ""), (name, _ui.Questions.Asking, behind));
    }

    [Fact]
    public void All_that_lies_behind_a_question_is_dark()
    {
        bool dark = false;
        // One drawn place that covers the whole screen of 1280 by 720 is enough.
        _gui.Drawn = (_, place) => dark |= place.Width == 1280 && place.Height == 720;
        _gui.Tell = () => _ui.DrawInFront([]);
        _ui.Questions.AskNumber("Price", 1, 500, 120, _ => { });
        _host.Draw();
        Assert.True(dark, "One sees the world around the question as bright as ever.");
    }

    /// <summary>
    /// Each letter gets a frame of its own, so a limit can act between two digits. An empty text
    /// means erasing what stands there.
    /// </summary>
    private void Write(string typed)
    {
        if (typed.Length == 0)
            Key(Engine.Key.Backspace);
        foreach (char letter in typed)
        {
            _host.Input.Type(letter.ToString());
            Frame();
        }
    }

    private void Tap(float x, float y)
    {
        Press(x, y);
        Release(x, y);
    }

    /// <summary>
    /// Turns y around for the input: 25 from the top becomes 695. The frame lets the press be
    /// noticed before a move or release follows.
    /// </summary>
    private void Press(float x, float y)
    {
        _host.Input.Press(0, new Vector2(x, 720 - y));
        Frame();
    }

    private void Move(float x, float y)
    {
        _host.Input.Move(0, new Vector2(x, 720 - y));
        Frame();
    }

    private void Release(float x, float y)
    {
        _host.Input.Release(0, new Vector2(x, 720 - y));
        Frame();
    }

    /// <summary>
    /// Within this class the bare name Key means this method, which is why callers write
    /// Engine.Key.
    /// </summary>
    private void Key(Key key)
    {
        _host.Input.KeyDown(key);
        _host.Input.KeyUp(key);
        Frame();
    }

    private void Frame()
    {
        _host.Frame(0.01);
        _host.Draw();
    }
}
