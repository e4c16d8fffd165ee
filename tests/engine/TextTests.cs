using System.Numerics;

namespace OrrinKRAE.Engine.Tests;

public class TextTests
{
    private static readonly FontFace Font = new([FontFiles.Find("DejaVuSans.ttf")], []);

    [Fact]
    public void No_line_is_wider_than_its_box_even_after_a_word_moved_down()
    {
        var text = new TextLayout();
        // Four letters fit behind the short start, but not a fifth one without it.
        text.Set("i-mmmmm", new TextStyle { Font = Font, Size = 1 }, new Vector2(Font.Advance('m', false) * 4.7f, 10));
        Assert.Equal([2, 4, 1], text.Lines.Select(line => line.Count));
    }
}
