using System.Numerics;

namespace OrrinKRAE.Engine.Tests;

public class InputFieldTests
{
    [Fact]
    public void A_long_line_follows_the_caret_and_comes_back_when_it_is_short_again()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        SynchronizationContext.SetSynchronizationContext(null);
        LayoutRect place = LayoutRect.Make("field", host.Screen.AddLayer("layer", 1).Object);
        place.SizeDelta = new Vector2(200, 40);
        var style = new TextStyle { Font = new FontFace([FontFiles.Find("Quicksand-Medium.ttf", "DejaVuSans.ttf")], []), Size = 20 };
        LayoutRect text = LayoutRect.Make("text", place.Object).Stretch();
        InputField field = place.Object.Add(new InputField { TextLabel = text.Object.Add(new Label { Style = style }), Viewport = place });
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
}
