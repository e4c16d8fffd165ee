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

    [Theory]
    [InlineData("1500", 1500)]
    [InlineData("5", 1000)]
    [InlineData("9999999", 20000)]
    [InlineData("none", 1000)]
    [InlineData("", 1000)]
    public void A_number_is_typed_over_the_one_that_was_offered_and_stays_in_its_bounds(string typed, long number)
    {
        long answer = 0;
        _gui.Tell = () => _ui.DrawInFront([]);
        _ui.Questions.AskNumber("Price", 1000, 20000, 1200, value => answer = value);
        Frame();
        if (typed.Length == 0)
            Key(Engine.Key.Backspace);
        foreach (char letter in typed)
        {
            _host.Input.Type(letter.ToString());
            Frame();
        }
        Key(Engine.Key.Enter);
        Assert.Equal((number, false), (answer, _ui.Questions.Asking));

        _ui.Questions.AskText("Name", "", 9, _ => answer = 0, "");
        Frame();
        Key(Engine.Key.Escape);
        Assert.Equal((number, false), (answer, _ui.Questions.Asking));
    }

    private void Tap(float x, float y)
    {
        Press(x, y);
        Release(x, y);
    }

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

    private void Key(Key key)
    {
        _host.Input.KeyDown(key);
        _host.Input.KeyUp(key);
        Frame();
    }

    private void Frame() => _host.Frame(0.01);
}
