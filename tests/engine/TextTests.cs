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

    [Theory]
    [InlineData("<color=red>a</color>", 10, 0xffff0000)]
    [InlineData("<color=\"#00ff00\">a", 10, 0xff00ff00)]
    [InlineData("<size=50%>a", 5, 0)]
    public void Marks_give_letters_their_colour_and_size(string text, float size, uint color)
    {
        var layout = new TextLayout();
        layout.Set(text, new TextStyle { Font = Font, Size = 10, LetterSpacing = 0.5f }, new Vector2(500, 20));
        TextLayout.Placed letter = Assert.Single(layout.Letters);
        Assert.Equal(('a', size), ((char)letter.Code, letter.Size));
        Assert.Equal(color == 0 ? null : Color.Hex(color & 0xffffff), letter.Color);
        // The space between letters grows with them.
        Assert.Equal((Font.Advance('a', false) + 0.5f) * size, letter.Width, 0.001f);
    }

    [Fact]
    public void Only_letters_are_seen()
    {
        var painter = new Painter(null);
        painter.Begin(new Vector2(200, 100));
        var text = new TextLayout();
        text.Set("a\tb \r\nc", new TextStyle { Font = Font }, new Vector2(200, 100));
        new TextPainter(painter, new GlyphCache()).Draw(text, Font, new Vector2(0, 100), Vector2.UnitX, Vector2.UnitY,
            Color.White);
        Assert.Equal(3, painter.Quads);
    }

    [Fact]
    public void Hebrew_goes_from_right_to_left_and_is_written_where_one_points()
    {
        var text = new TextLayout();
        const string Mixed = "a \u05d0\u05d1 \u05d2! b";
        text.Set(Mixed, new TextStyle { Font = Font, Size = 10, Wrap = false }, new Vector2(500, 20));
        Assert.Equal("a \u05d2 \u05d1\u05d0! b",
            string.Concat(text.Letters.OrderBy(letter => letter.X).Select(letter => (char)letter.Code)));
        foreach (int unit in Enumerable.Range(0, Mixed.Length))
        {
            TextLayout.Placed letter = text.Letters[unit];
            float near = letter.Backward ? 0.9f : 0.1f;
            Assert.Equal(unit, text.UnitAt(letter.X + letter.Width * near));
        }
        Assert.Equal(Mixed.Length, text.UnitAt(400));
    }
}
