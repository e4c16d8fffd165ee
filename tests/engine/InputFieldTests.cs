using System.Numerics;

namespace OrrinKRAE.Engine.Tests;

public class InputFieldTests
{
    private static readonly TextStyle Style =
        new() { Font = new FontFace([FontFiles.Find("Quicksand-Medium.ttf", "DejaVuSans.ttf")], []), Size = 20 };

    [Fact]
    public void A_long_line_follows_the_caret_and_comes_back_when_it_is_short_again()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        SynchronizationContext.SetSynchronizationContext(null);
        LayoutRect place = LayoutRect.Make("field", host.Screen.AddLayer("layer", 1).Object);
        place.SizeDelta = new Vector2(200, 40);
        LayoutRect text = LayoutRect.Make("text", place.Object).Stretch();
        InputField field =
            place.Object.Add(new InputField { TextLabel = text.Object.Add(new Label { Style = Style }), Viewport = place });
        field.Focus();
        void Do(Action<Input> what)
        {
            what(host.Input);
            host.Frame(0.016);
        }

        Do(input => input.Type("a line that is far longer than this field"));
        Assert.InRange(text.Position.X, -1000, -50);
        Do(input => input.KeyDown(Key.Home));
        Do(input => input.KeyDown(Key.Right));
        Do(input => input.KeyDown(Key.End, shift: true));
        Do(input => input.KeyDown(Key.Backspace));
        Assert.Equal(("a", 0), (field.Text, text.Position.X));
    }

    [Fact]
    public void A_double_click_takes_the_word_that_it_meets()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        SynchronizationContext.SetSynchronizationContext(null);
        LayoutRect place = LayoutRect.Make("field", host.Screen.AddLayer("layer", 1).Object);
        place.SizeDelta = new Vector2(400, 40);
        place.Object.Add<TouchArea>();
        InputField field = place.Object.Add(new InputField
        {
            TextLabel = LayoutRect.Make("text", place.Object).Stretch().Object
                .Add(new Label { Style = Style with { AlignX = AlignX.Center }, CatchesHits = false }),
        });
        field.Text = "one 346 two";
        void Click()
        {
            host.Input.Press(0, host.Input.ScreenSize / 2);
            host.Frame(0.016);
            host.Input.Release(0, host.Input.ScreenSize / 2);
            host.Frame(0.016);
        }
        Click();
        Click();
        host.Input.Type("900");
        host.Frame(0.016);
        Assert.Equal("one 900 two", field.Text);
        host.Frame(PointerRouter.DoubleTapSeconds);
        Click();
        host.Input.Type("1");
        host.Frame(0.016);
        Assert.Equal(12, field.Text.Length);
    }

    [Fact]
    public void A_field_that_comes_with_a_tap_keeps_the_cursor_when_it_was_a_double_tap()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        SynchronizationContext.SetSynchronizationContext(null);
        LayoutRect layer = host.Screen.AddLayer("layer", 1), button = LayoutRect.Make("button", layer.Object).Stretch();
        button.Object.Add<TouchArea>();
        var field = new InputField
        {
            TextLabel = LayoutRect.Make("text", layer.Object).Object.Add(new Label { Style = Style, CatchesHits = false }),
        };
        button.Object.Add<Button>().OnClick(() =>
        {
            LayoutRect.Make("window", layer.Object).Stretch().Object.Add<TouchArea>().Object.Add<Button>();
            LayoutRect place = LayoutRect.Make("field", layer.Object);
            (place.Position, place.SizeDelta) = (new Vector2(200, 0), new Vector2(100, 40));
            place.Object.Add(field).Focus();
        });
        void Tap()
        {
            host.Input.Press(0, host.Input.ScreenSize / 2);
            host.Frame(0.016);
            host.Input.Release(0, host.Input.ScreenSize / 2);
            host.Frame(0.016);
        }
        Tap();
        Tap();
        Assert.True(field.Focused);
        host.Frame(PointerRouter.DoubleTapSeconds);
        Tap();
        Assert.False(field.Focused);
    }

    [Fact]
    public void A_letter_of_many_lines_is_written_where_the_caret_stands()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        SynchronizationContext.SetSynchronizationContext(null);
        host.Input.ScreenSize = new Vector2(1920, 1080);
        LayoutRect place = LayoutRect.Make("field", host.Screen.AddLayer("layer", 1).Object);
        (place.AnchorMin, place.AnchorMax, place.Pivot, place.SizeDelta) =
            (Vector2.Zero, Vector2.Zero, Vector2.Zero, new Vector2(300, 100));
        place.Object.Add<TouchArea>();
        LayoutRect text = LayoutRect.Make("text", place.Object).Stretch();
        InputField field = place.Object.Add(new InputField
        {
            TextLabel = text.Object.Add(new Label { Style = Style }), Viewport = place, Wraps = true, NewLines = true
        });
        host.Frame(0.016);
        float line = Style.Font.LineHeight * 20;
        void Tap(float x, float y)
        {
            host.Input.Press(0, new Vector2(x, 100 - y));
            host.Frame(0.016);
            host.Input.Release(0, new Vector2(x, 100 - y));
            host.Frame(0.016);
        }
        void Write(string what)
        {
            host.Input.Type(what);
            host.Frame(0.016);
        }

        Tap(1, 1);
        Write("Dear");
        host.Input.KeyDown(Key.Enter);
        host.Input.KeyUp(Key.Enter);
        host.Frame(0.016);
        Assert.Equal(-line, Caret().Y, 0.1f);
        Write("how are you");
        Tap(290, line / 2);
        Write(" Ann");
        Tap(1, line * 1.5f);
        Write("So ");
        Assert.Equal("Dear Ann\nSo how are you", field.Text);
        Assert.Equal(-line, Caret().Y, 0.1f);

        // More lines than there is room for: the last one is seen.
        host.Input.KeyDown(Key.End);
        Write(string.Concat(Enumerable.Repeat(" and on", 30)));
        Assert.InRange(text.Position.Y, line, 1000);
        Assert.InRange(Caret().Y + text.Position.Y, -100, -line);

        Vector2 Caret() => text.Object.FindNamed("caret")!.Rect!.Position;
    }
}
