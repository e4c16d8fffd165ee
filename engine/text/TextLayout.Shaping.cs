using System.Numerics;
using System.Text;
using HarfBuzzSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace OrrinKRAE.Engine;

// What letters look like side by side: Arabic ones join, marks sit on theirs, two halves make a flag.
public sealed partial class TextLayout
{
    private const int NoSpace = '\u200B';

    private readonly List<LetterShape> _shapes = [];

    internal IReadOnlyList<LetterShape> Shapes => _shapes;

    /// <summary>Puts a text behind the letters that are there. Its own have no places yet.</summary>
    private void Write(string text, TextStyle style)
    {
        int first = _letters.Count;
        _letters.AddRange(_reader.Read(text, style));
        TextDirections.Find(_letters);
        for (int from = first, to; from < _letters.Count; from = to)
        {
            SystemFont font = FontOf(text, from, style);
            // Nothing joins across the end of a line.
            for (to = from + 1; to < _letters.Count && _letters[to].Code != NewLine; to++)
            {
                if (_letters[to].Direction != _letters[from].Direction || FontOf(text, to, style) != font)
                    break;
            }
            Form(text, from, to, style, font);
        }
        // Letters that became one shape are one from now on.
        for (int i = _letters.Count - 1; i > first; i--)
        {
            if (_letters[i].ShapeCount == 0)
                _letters[i - 1] = _letters[i - 1] with { Length = _letters[i].End - _letters[i - 1].Start };
        }
        _letters.RemoveAll(static letter => letter.ShapeCount == 0);
    }

    private SystemFont FontOf(string text, int letter, TextStyle style) => style.Font.FontOf(
        text.AsSpan(_letters[letter].Start, _letters[letter].Length), _letters[letter].Style.HasFlag(GlyphStyle.Bold));

    /// <summary>Gives letters of one font and direction their shapes and widths.</summary>
    private void Form(string text, int from, int to, TextStyle style, SystemFont font)
    {
        using var buffer = new Buffer { ContentType = ContentType.Unicode };
        for (int i = from; i < to; i++)
        {
            foreach (Rune part in text.AsSpan(_letters[i].Start, _letters[i].Length).EnumerateRunes())
                buffer.Add(Drawn(part, style), i);
        }
        buffer.GuessSegmentProperties();
        buffer.Direction = _letters[from].Backward ? Direction.RightToLeft : Direction.LeftToRight;
        font.Shaper.Shape(buffer);

        ReadOnlySpan<GlyphInfo> glyphs = buffer.GetGlyphInfoSpan();
        ReadOnlySpan<GlyphPosition> places = buffer.GetGlyphPositionSpan();
        float pen = 0;
        for (int i = 0; i < glyphs.Length; i++)
        {
            int at = (int)glyphs[i].Cluster;
            Letter letter = _letters[at];
            if (letter.ShapeCount == 0)
                (pen, letter) = (0, letter with { FirstShape = _shapes.Count });
            _shapes.Add(new LetterShape(font.Face, (ushort)glyphs[i].Codepoint,
                new Vector2(pen + places[i].XOffset, places[i].YOffset) / SystemFont.Em));
            pen += places[i].XAdvance;
            _letters[at] = letter with
            {
                Width = (pen / SystemFont.Em + style.LetterSpacing) * letter.Size,
                ShapeCount = letter.ShapeCount + 1
            };
        }
    }

    /// <summary>Tabs are spaces, and the end of a line takes no room.</summary>
    private static int Drawn(Rune part, TextStyle style) => part.Value switch
    {
        '\t' => Space,
        < Space => NoSpace,
        _ when style.UpperCase => Rune.ToUpperInvariant(part).Value,
        _ when style.LowerCase => Rune.ToLowerInvariant(part).Value,
        _ => part.Value,
    };
}
