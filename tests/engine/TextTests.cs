/*
 * Checks how text is broken into lines, marked up, ordered from left to right or right to left,
 * and finally drawn. Most tests fill a TextLayout through Set and then read its Letters, Lines and
 * Shapes, or ask PenAt and UnitAt to translate between places in the string and on the screen. Set
 * starts afresh, so one layout can serve several texts in turn. The later tests build a Host, some
 * with a Window, step it and examine the pixels read back. Widths are measured with the same font
 * through WidthOf, so that expectations do not depend on fixed font numbers.
 */
using System.Numerics;
using SkiaSharp;

namespace OrrinKRAE.Engine.Tests;

/// <summary>
/// xUnit runs tests of one collection one after another, so the windows opened here do not overlap
/// in time with those of other tests in it.
/// </summary>
[Collection(WindowTests.OneAtATime)]
public class TextTests
{
    private static readonly FontFace Font = new("DejaVu Sans", "DejaVu Sans");

    [Fact]
    public void No_line_is_wider_than_its_box_even_after_a_word_moved_down()
    {
        var text = new TextLayout();
        // Four letters fit behind the short start, but not a fifth one without it.
        text.Set("i-mmmmm", new TextStyle { Font = Font, Size = 1 }, new Vector2(WidthOf("mmmm") * 1.175f, 10));
        // The box is 4.7 m wide. "i-mmmm" fits and the fifth m does not, so the word moves down
        // behind the hyphen. There five m are still too wide, and the line has to be measured
        // anew: "i-", "mmmm", "m".
        Assert.Equal([2, 4, 1], text.Lines.Select(line => line.Count));
    }

    [Fact]
    public void Letters_that_would_become_one_shape_stay_on_their_lines()
    {
        var text = new TextLayout();
        text.Set("f\ni", new TextStyle { Font = Font }, new Vector2(500, 100));
        // The line break counts as a letter of the line it ends, hence 2 and 1. If f and i were
        // joined across it, a letter would be missing.
        Assert.Equal([2, 1], text.Lines.Select(line => line.Count));
    }

    [Theory]
    [InlineData("<color=red>a</color>", 10, 0xffff0000)]
    [InlineData("<color=\"#00ff00\">a", 10, 0xff00ff00)]
    [InlineData("<#0000ff80>a", 10, 0x800000ff)]
    [InlineData("<size=50%>a", 5, 0)]
    public void Marks_give_letters_their_colour_and_size(string text, float size, uint color)
    {
        var layout = new TextLayout();
        layout.Set(text, new TextStyle { Font = Font, Size = 10, LetterSpacing = 0.5f }, new Vector2(500, 20));
        Letter letter = Assert.Single(layout.Letters);
        Assert.Equal(('a', size), ((char)letter.Code, letter.Size));
        // The test packs colours with the opacity first, while the mark writes it last:
        // "#0000ff80" becomes 0x800000ff, which is blue with an opacity of 128 / 255. Zero stands
        // for no colour of its own.
        Assert.Equal(color == 0 ? null : Color.Hex(color & 0xffffff, (color >> 24) / 255f), letter.Color);
        // The space between letters grows with them.
        Assert.Equal((WidthOf("a") + 0.5f) * size, letter.Width, 0.001f);
        // A mark that nobody has closed ends with its text.
        layout.Set("a", new TextStyle { Font = Font, Size = 10 }, new Vector2(500, 20));
        Assert.Equal((10, null), (layout.Letters[0].Size, layout.Letters[0].Color));
    }

    [Fact]
    public void A_mark_changes_its_own_letters_alone()
    {
        var text = new TextLayout();
        foreach (string mark in (string[])["b", "i", "u", "s", "color=red", "#00ff00", "size=5"])
        {
            // The closing mark carries the bare name: "color=red" ends with "color", and so does
            // the short form "#00ff00".
            string end = mark[0] == '#' ? "color" : mark.Split('=')[0];
            text.Set($"x<{mark}>x</{end}>x", new TextStyle { Font = Font }, new Vector2(500, 100));
            var looks = text.Letters
                .Select(letter => (letter.Style, letter.Underline, letter.Strike, letter.Color, letter.Size)).ToArray();
            // Three letters prove that the marks themselves take no place. The third must look
            // like the first, or the mark went on after its end.
            Assert.Equal((3, looks[0]), (looks.Length, looks[2]));
            Assert.NotEqual(looks[0], looks[1]);
        }
    }

    [Fact]
    public void Behind_an_inner_mark_the_outer_one_goes_on()
    {
        var text = new TextLayout();
        text.Set("<color=red><size=5>a<color=blue><size=9>b</size></color>c", new TextStyle { Font = Font }, new(500, 100));
        // At c the inner marks are closed, so blue falls back to red and 9 to 5, not to the plain
        // style.
        Assert.Equal((Color.Hex(0xff0000), 5), (text.Letters[2].Color, text.Letters[2].Size));
    }

    /// <summary>There is room for two lines, but not when they stand apart.</summary>
    [Theory]
    [InlineData(TextOverflow.Run, 0, "a / b / c")]
    [InlineData(TextOverflow.Cut, 0, "a / b")]
    [InlineData(TextOverflow.Ellipsis, 0, "a / b…")]
    [InlineData(TextOverflow.Cut, 0.5f, "a")]
    [InlineData(TextOverflow.Ellipsis, 0.5f, "a…")]
    public void What_finds_no_room_is_left_out_unless_it_may_run_on(TextOverflow overflow, float apart, string seen)
    {
        var text = new TextLayout();
        // Two lines of size 10 need 20 line heights, which leaves one unit to spare. The gap of
        // the last two cases takes more than that, so only "a" remains.
        text.Set("a\nb\nc", new TextStyle { Font = Font, Size = 10, Overflow = overflow, LineSpacing = apart },
            new Vector2(100, Font.LineHeight * 20 + 1));
        // Line breaks are letters too and are dropped here. Letters with equal Y make up one line,
        // which shows whether the dots stand on the last visible line or on one of their own.
        Assert.Equal(seen, string.Join(" / ", text.Letters.Where(letter => letter.Code != '\n').GroupBy(letter => letter.Y)
            .Select(line => string.Concat(line.Select(letter => (char)letter.Code)))));
        // Each stands beside the one before it.
        for (int i = 1; i < text.Letters.Count; i++)
            Assert.Equal(text.Letters[i].Y == text.Letters[i - 1].Y ? text.Letters[i - 1].X + text.Letters[i - 1].Width : 0,
                text.Letters[i].X, 0.01f);
    }

    /// <summary>There is room for some letters, and for none.</summary>
    [Theory]
    [InlineData(30, true)]
    [InlineData(1, false)]
    public void A_line_that_is_cut_ends_with_its_dots_where_its_place_ends(float wide, bool begins)
    {
        var text = new TextLayout();
        TextStyle style = new() { Font = Font, Size = 10, Wrap = false, AlignX = AlignX.Right };
        text.Set("abcdef", style, new Vector2(wide, 20));
        // The uncut text is laid out first, only to learn the height of the line, which the dots
        // must not change.
        float line = text.Letters[0].Y;
        text.Set("abcdef", style with { Overflow = TextOverflow.Ellipsis }, new Vector2(wide, 20));
        // In a width of 30 some letters stay in front of the dots. In a width of 1 not even the
        // dots fit, yet they are kept, so they are both the first and the last letter.
        Assert.Equal((begins ? 'a' : '…', '…'), ((char)text.Letters[0].Code, (char)text.Letters[^1].Code));
        // Walks from the last letter to the first: each must end where the one after it begins,
        // and the last at the right edge. Text too wide for its place thus sticks out on the left.
        float end = wide;
        foreach (Letter letter in text.Letters.Reverse())
        {
            Assert.Equal(end, letter.X + letter.Width, 0.01f);
            Assert.Equal(line, letter.Y);
            end = letter.X;
        }
    }

    /// <summary>Some fonts have letters without a line in them, and those are taken from others.</summary>
    [Theory]
    [InlineData("DejaVu Sans", "a\tb \r\nc", 3)]
    [InlineData("Quicksand Medium", "\u00b5 \u012e I\u0328", 3)]
    public void All_letters_are_seen_and_nothing_else(string name, string written, int seen)
    {
        var font = new FontFace(name, name);
        var painter = new Painter(null);
        painter.Begin(new Vector2(200, 100));
        var text = new TextLayout();
        text.Set(written, new TextStyle { Font = font }, new Vector2(200, 100));
        new TextPainter(painter, new GlyphCache()).Draw(text, font, new Vector2(0, 100), Vector2.UnitX, Vector2.UnitY,
            Color.White);
        Assert.Equal(seen, painter.Quads);
    }

    [Fact]
    public void A_letter_keeps_its_size_rim_and_slant_beside_others_of_its_kind()
    {
        var text = new TextLayout();
        text.Set("a", new TextStyle { Font = Font }, new Vector2(200, 100));
        var glyphs = new GlyphCache();
        // Two sizes, two shifts and three styles make 12 combinations of the same letter.
        Glyph[] Draw() => [.. from size in (int[])[80, 81] from shift in (int[])[0, 2]
            from style in (GlyphStyle[])[GlyphStyle.Plain, GlyphStyle.Italic, GlyphStyle.Outlined]
            select glyphs.Get(text.Shapes[0].Face, text.Shapes[0].Glyph, size, shift, style)];
        Glyph[] drawn = Draw();
        // Twelve different glyphs show that no combination is mistaken for another. The second
        // round must return equal ones, so a repeated request finds what the first one stored.
        Assert.Equal(12, drawn.Distinct().Count());
        Assert.Equal(drawn, Draw());
    }

    [Fact]
    public void Hebrew_goes_from_right_to_left_and_is_written_where_one_points()
    {
        var text = new TextLayout();
        const string Mixed = "a \u05d0\u05d1 \u05d2! b";
        text.Set(Mixed, new TextStyle { Font = Font, Size = 10, Wrap = false }, new Vector2(500, 20));
        // Sorting by X gives the order in which the eye meets the letters. The two Hebrew words
        // swap places and run backwards, while "!" and "b" stay on the right.
        Assert.Equal("a \u05d2 \u05d1\u05d0! b",
            string.Concat(text.Letters.OrderBy(letter => letter.X).Select(letter => (char)letter.Code)));
        foreach (int unit in Enumerable.Range(0, Mixed.Length))
        {
            Letter letter = text.Letters[unit];
            // A backward letter starts at its right side, so pointing at nine tenths of its width
            // is near its start. Pointing near the start must give the letter's own index and not
            // the next.
            float near = letter.Backward ? 0.9f : 0.1f;
            Assert.Equal(unit, text.UnitAt(letter.X + letter.Width * near));
        }
        // Behind the last letter one writes at the end of the string, here 9.
        Assert.Equal(Mixed.Length, text.UnitAt(400));
    }

    /// <summary>Also behind a space, before the end of a line, and where a line was broken.</summary>
    [Fact]
    public void A_Hebrew_sentence_is_written_from_right_to_left_on_each_line()
    {
        var text = new TextLayout();
        text.Set("\u05d0 \u05d0 \u05d0\n\u05d0 ", new TextStyle { Font = Font, Size = 10 },
            new Vector2(WidthOf("\u05d0 \u05d0") * 10, 50));
        // Each entry holds a line and its first and last place to write. The box fits two letters
        // and a space, so the first line breaks behind the space at 3, the second holds the letter
        // at 4 and the line break at 5, and the third ends at 8, the length of the text.
        foreach (var (line, first, last) in new[] { (0, 0, 3), (1, 4, 5), (2, 6, 8) })
        {
            float[] pens = [.. Enumerable.Range(first, last - first + 1).Select(unit => text.PenAt(unit)!.Value.X)];
            // Each further place lies strictly to the left of the one before. Distinct catches two
            // places that fall together, as could happen at a trailing space.
            Assert.Equal(pens.Distinct().OrderDescending(), pens);
            Assert.Equal(line == 1 ? text.Size.X - text.Lines[1].Width : 0, pens[^1], 0.01f);
            Assert.Equal(last, text.UnitAt(0, text.Lines[line].Top));
        }
    }

    [Theory]
    [InlineData("\u597d\u597d\uff0c", 1)]
    [InlineData("\u597d1\uff0c", 1)]
    [InlineData("\uff01\uff01\uff01", 2)]
    public void No_line_begins_with_a_Chinese_comma_unless_one_is_full_of_them(string written, int second)
    {
        var text = new TextLayout();
        text.Set(written, new TextStyle { Font = Font, Size = 10 }, new Vector2(WidthOf(written[..2]) * 10, 50));
        // The box is as wide as the first two letters, so the third must move down. A comma takes
        // the letter before it along, and the second line begins at 1. With three exclamation
        // marks each break would put one in front, so the line breaks where it is full, at 2.
        Assert.Equal([0, second], text.Lines.Select(line => line.First));
    }

    /// <summary>No font has these as one shape.</summary>
    [Fact]
    public void A_mark_lies_on_its_letter_however_tall_that_is()
    {
        var text = new TextLayout();
        float High(string letter)
        {
            text.Set(letter, new TextStyle { Font = Font, Size = 10 }, new Vector2(500, 20));
            // One letter made of two shapes, the base and its mark. Were they a single shape,
            // there would be no offset of the mark to measure.
            Assert.Equal((1, 2), (text.Letters.Count, text.Shapes.Count));
            return text.Shapes[1].Offset.Y;
        }
        // A capital X is taller than a small x, so its accent has to lie higher. A mark at one
        // fixed height would give a difference of 0.
        Assert.InRange(High("X\u0301") - High("x\u0301"), 0.1f, 0.4f);
    }

    /// <summary>Chinese fonts have accents and Arabic letters, too, and place them badly.</summary>
    [Theory]
    [InlineData("\u0437\u0430\u043c\u043e\u0301\u043a")]
    [InlineData("\u0628\u0628\u0644\u0627 \u03b1\u0301")]
    public void A_line_looks_the_same_whatever_one_has_read_before(string line)
    {
        IEnumerable<(string, ushort, Vector2)> Read(params string[] lines)
        {
            // Each reading gets a font and a layout of its own, so the order of the lines read
            // within it is the only difference between the two.
            var style = new TextStyle { Font = new FontFace("Quicksand Medium", "Quicksand"), Size = 10 };
            var text = new TextLayout();
            // Only the last line is still in the layout at the end. The earlier ones matter for
            // what they make the font look up.
            Array.ForEach(lines, read => text.Set(read, style, new Vector2(500, 20)));
            return text.Shapes.Select(shape => (shape.Face.FamilyName, shape.Glyph, shape.Offset));
        }
        // After the Chinese line a font that has Chinese letters is already in use. The next line
        // must still get the same fonts, shapes and offsets as without it.
        Assert.Equal(Read(line), Read("\u6f22\u5b57", line));
    }

    /// <summary>Also where they come from another font.</summary>
    [Theory]
    [InlineData("DejaVu Sans")]
    [InlineData("Quicksand Medium")]
    public void Arabic_letters_join_and_one_writes_between_them(string font)
    {
        var text = new TextLayout();
        // Two that are alike, and two that become one shape.
        text.Set("\u0628\u0628\u0644\u0627", new TextStyle { Font = new FontFace(font, font), Size = 10 },
            new Vector2(500, 20));
        // The last two characters merge into one shape and form one letter that covers two units
        // of the string.
        Assert.Equal([1, 1, 2], text.Letters.Select(letter => letter.Length));
        // The first two are the same character, but one begins the word and the other stands
        // within it, so joining gives them different shapes.
        Assert.NotEqual(text.Shapes[0].Glyph, text.Shapes[1].Glyph);
        float[] pens = [.. Enumerable.Range(0, 5).Select(unit => text.PenAt(unit)!.Value.X)];
        // Four units have five places to write, from the right edge at 0 to the left edge at 4.
        // Place 3 falls inside the merged shape, which ends at 0, and is put at half its width.
        Assert.Equal([text.Size.X, pens[2] / 2, 0], [pens[0], pens[3], pens[4]]);
        Assert.InRange(pens[1], pens[2] + 1, pens[0] - 1);
    }

    [Theory]
    [InlineData("\u05d0 (\u05d1) 12:30 \u05d2! b", "b !\u05d2 12:30 (\u05d1) \u05d0")]
    [InlineData("\u05d0 :) \u05d1 (a) \u05d2 50", "50 \u05d2 (a) \u05d1 (: \u05d0")]
    [InlineData("a [\u05d0] 5 [\u05d1 b]", "a [\u05d0] 5 [\u05d1 b]")]
    [InlineData("\u05d0\u05d1 a (b) 12, \u05d2?", "?\u05d2 ,a (b) 12 \u05d1\u05d0")]
    [InlineData("\u05d0\u05d1 has come.", "\u05d1\u05d0 has come.")]
    [InlineData("a \u05d0\u05d1?", "a \u05d1\u05d0?")]
    [InlineData("\u05d0\u05d1\u200e: \u200e\u05d2 5.", "\u05d1\u05d0: .5 \u05d2")]
    [InlineData("\u200e\u05d0\u05d1 left \u05d2.", "\u05d1\u05d0 left \u05d2.")]
    [InlineData("\u05d0 \u05d1 Cccc Dddd?", "?Cccc Dddd \u05d1 \u05d0")]
    [InlineData("50% \u05d0 $5 \u05d1 #1", "#1 \u05d1 $5 \u05d0 50%")]
    [InlineData("\u062f 50%", "%50 \u062f")]
    [InlineData("\u0665\u0660", "\u0665\u0660")]
    [InlineData("\u06f1\u066c\u06f2\u066b\u06f3", "\u06f1\u066c\u06f2\u066b\u06f3")]
    public void Brackets_and_numbers_among_Hebrew_letters_are_seen_as_one_reads_them(string written, string seen)
    {
        var text = new TextLayout();
        ushort[] Shapes(string shown)
        {
            text.Set(shown, new TextStyle { Font = Font, Size = 10, Wrap = false }, new Vector2(500, 20));
            // Letters without width, such as the direction mark U+200E, are not seen and left out.
            // The result is an array because the next call fills the same layout again.
            return [.. text.Letters.Where(letter => letter.Width > 0).OrderBy(letter => letter.X)
                .Select(letter => text.Shapes[letter.FirstShape].Glyph)];
        }
        // Shapes are compared instead of characters, since a bracket among Hebrew letters is drawn
        // mirrored: a written ")" must show the shape of "(". The expected shapes come from laying
        // out each character of the seen text alone.
        Assert.Equal(seen.SelectMany(letter => Shapes($"{letter}")), Shapes(written));
    }

    /// <summary>
    /// The first is a private code point, the second half of a surrogate pair without its partner.
    /// </summary>
    [Theory]
    [InlineData('\ue000')]
    [InlineData('\ud83d')]
    public void A_letter_that_no_font_has_still_takes_its_place(char letter)
    {
        var text = new TextLayout();
        text.Set($"a{letter}b", new TextStyle { Font = Font, Size = 10 }, new Vector2(500, 20));
        // Each unit keeps its own letter, so places behind the unknown one do not shift.
        Assert.Equal([0, 1, 2], text.Letters.Select(seen => seen.Start));
        Assert.True(text.Letters[1].Width > 1);
    }

    [Fact]
    public void A_machine_without_fonts_still_shows_a_screen()
    {
        // Neither folder nor settings file is needed here. The frame has to get through layout and
        // drawing with a typeface that has no glyphs at all.
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        var none = new FontFace(SKTypeface.Empty, SKTypeface.Empty);
        Label label = host.Screen.AddLayer("layer", 1).Object.Add(new Label { Style = new TextStyle { Font = none } });
        label.Text = "Hello";
        host.Frame(0.016);
        Assert.Single(label.Layout.Lines);
    }

    [Fact]
    public void A_text_in_the_world_stands_on_its_point_or_around_it()
    {
        var scene = new Scene(new Clock());
        Camera eye = new SceneObject("eye", scene.Root).Add(new Camera { Mask = 1, Far = 100 });
        WorldText name = new SceneObject("name", scene.Root).Add(new WorldText { Text = "Ann", StandsOnPoint = true }),
            hit = new SceneObject("hit", scene.Root).Add(new WorldText { Text = "Ann" });
        float height = 0;
        foreach (float away in (float[])[5, 10])
        {
            name.Object.Placement.Position = hit.Object.Placement.Position = new Vector3(1, 2, away);
            Vector3 point = eye.ToScreen(new Vector3(1, 2, away));
            Box above = name.Place(eye, Font)!.Value, around = hit.Place(eye, Font)!.Value;
            // Standing on the point means that the lower edge touches it and the text rises from
            // there. Without that the box is centred on the point in both directions.
            Assert.Equal((point.X, point.Y), (above.Center.X, above.Bottom));
            Assert.Equal((point.X, point.Y), (around.Center.X, around.Center.Y));
            // A letter is three tenths of a metre high.
            Assert.Equal(0.3f * Font.LineHeight * eye.PixelsPerMetre(away), above.Height, 1f);
            // Arguments are evaluated from left to right, so the height of the round before is
            // compared with the new one, which is then kept. A text twice as far away must not
            // keep its size.
            Assert.NotEqual(height, height = above.Height);
        }
        // Behind the camera and beyond its far limit of 100 there is no place. At 99 there is none
        // either, although that still lies within the limit.
        foreach (float away in (float[])[-5, 99, 101])
        {
            name.Object.Placement.Position = new Vector3(1, 2, away);
            Assert.Null(name.Place(eye, Font));
        }
        // This text still stands 10 away, where it had a place before, so only the layer can hide
        // it. Mask 1 lets just layer 0 through.
        hit.Object.Layer = 1;
        Assert.Null(hit.Place(eye, Font));
    }

    [Fact]
    public void A_rim_cuts_no_joined_letters_apart()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 400, 200);
        host.WorldFont = new FontFace("DejaVu Sans", "DejaVu Sans");
        // Each of them is a piece of one long line.
        const string Joined = "\u0640\u0640\u0640\u0640\u0640\u0640";
        new SceneObject("name", host.Scene.Root).Add(new WorldText { Text = Joined });
        var eye = new SceneObject("eye", host.Scene.Root);
        eye.Placement.Position = new Vector3(0, 0, -5);
        // The background has no red, so a high red value in the picture belongs to the letters.
        eye.Add(new Camera { Background = new Color(0, 0, 1) });
        for (int i = 0; i < 3; i++)
            window.Step(0.016);

        byte[] pixels = window.ReadPixels(out int width, out int height);
        int longest = 0, most = 0;
        for (int y = 0; y < height; y++)
        {
            // A pixel takes four bytes with red first, so index times 4 finds it.
            bool[] white = [.. Enumerable.Range(y * width, width).Select(at => pixels[at * 4] > 200)];
            most = Math.Max(most, white.Count(on => on));
            longest = Math.Max(longest, string.Concat(white.Select(on => on ? '1' : ' ')).Split(' ').Max(run => run.Length));
        }
        // No run can be longer than the white pixels of its row. If the longest run equals the
        // largest count, the fullest row is one piece, and a rim between two letters would have
        // split it. More than 10 rules out an empty picture.
        Assert.True(longest > 10 && longest == most, $"{longest} of {most} pixels are one line.");
    }

    /// <summary>Thai marks rise above their line. Of a text that stands on its lower end the first line has gone out.</summary>
    [Theory]
    [InlineData(0, AlignY.Top, true)]
    [InlineData(5, AlignY.Top, false)]
    [InlineData(0, AlignY.Bottom, false)]
    public void Marks_rise_above_an_edge_until_their_line_goes_under_it(float under, AlignY side, bool whole)
    {
        const int Edge = 200;
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 400, 400);
        new SceneObject("eye", host.Scene.Root).Add(new Camera { Background = new Color(0, 0, 1) });
        var font = new FontFace("Quicksand Medium", "Quicksand");
        var text = new TextLayout();
        // Heights count upwards and the text hangs from its origin. With Bottom the two lines
        // stand on the lower end of a box of 100, so the first is pushed up beyond the edge.
        text.Set("\u0e17\u0e35\u0e48\n\u0e17\u0e35\u0e48", new TextStyle { Font = font, Size = 100, AlignY = side },
            new Vector2(400, 100));
        int SeenAbove(float cut)
        {
            host.DrawOver = (painter, letters) =>
            {
                painter.Clip = painter.Clip with { Top = cut };
                letters.Draw(text, font, new Vector2(0, Edge + under), Vector2.UnitX, Vector2.UnitY, Color.White);
            };
            window.Step(0.016);
            byte[] pixels = window.ReadPixels(out int width, out int _);
            // Rows come from the bottom up, so skipping 200 of them leaves what lies above the
            // edge. The blue background has no red and is not counted.
            return pixels.Skip(Edge * width * 4).Where((red, i) => i % 4 == 0 && red > 0).Count();
        }
        // A cut at the top of the window hides nothing and gives the full count. The check for
        // more than zero makes sure that something does rise above the edge.
        int all = SeenAbove(400);
        Assert.True(all > 0);
        // At the edge itself the marks stay whole. Raised by 5, the line has begun to go under the
        // edge and its marks must vanish completely, not be sliced.
        Assert.Equal(whole ? all : 0, SeenAbove(Edge));
    }

    [Fact]
    public void A_text_looks_the_same_after_it_was_drawn_in_many_other_sizes()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        new SceneObject("eye", host.Scene.Root).Add(new Camera { Background = new Color(0, 0, 1) });
        var font = new FontFace("Quicksand Medium", "Quicksand");
        var text = new TextLayout();
        // Laid out at size 1 and enlarged only when drawn, so the lines break alike in all sizes.
        // At size 100 the box is 900 wide and fits the window.
        text.Set("ABCDEFGHKLMNOPQRSTUVWXYZ", new TextStyle { Font = font, Size = 1 }, new Vector2(9, 9));
        byte[] Draw(float size)
        {
            host.DrawOver = (_, letters) =>
                letters.Draw(text, font, new Vector2(0, 540), Vector2.UnitX * size, Vector2.UnitY * size, Color.White);
            window.Step(0.016);
            return window.ReadPixels(out int _, out int _);
        }
        // Wherever on its page a letter comes to lie, it is there from the first picture on.
        float Ink(float size) => Draw(size).Where((_, i) => i % 4 == 0).Sum(red => red / 255f) / (size * size);
        // The ink is divided by the square of the size, which makes pictures of different sizes
        // comparable. A letter missing from its first picture would cost about a twenty-fourth of
        // the ink, so the tolerance of a twentieth catches larger losses.
        float ink = Ink(100);
        for (int size = 99; size > 75; size--)
            Assert.Equal(ink, Ink(size), ink / 20);
        byte[] before = Draw(60);
        // Each fills more than a page with its letters.
        for (int size = 500; size < 550; size += 10)
            Draw(size);
        // Two empty pictures would be equal as well, so the first must hold fully red pixels. Then
        // the picture has to come back byte for byte, although the large sizes have filled the
        // pages in between.
        Assert.Contains(byte.MaxValue, before.Where((_, i) => i % 4 == 0));
        Assert.Equal(before, Draw(60));
    }

    /// <summary>
    /// Gives the width at size 1, so callers multiply it by the size they use. The box of 500 is
    /// wide enough to keep these short texts on one line.
    /// </summary>
    private static float WidthOf(string text)
    {
        var layout = new TextLayout();
        layout.Set(text, new TextStyle { Font = Font, Size = 1 }, new Vector2(500, 20));
        return layout.Size.X;
    }
}
