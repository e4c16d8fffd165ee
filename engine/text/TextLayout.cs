using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>
/// Places the letters of a text in a box: lines broken between words, or between any two Chinese characters, aligned
/// and cut as the style says. Places go from the box's upper left corner, y down, so that a text grows from its top.
/// </summary>
public sealed class TextLayout
{
    private const int Space = ' ';
    private const int NewLine = '\n';
    private const int Dots = '…';

    private readonly RichText _reader = new();
    private readonly List<Placed> _placed = [];
    private readonly List<Line> _lines = [];

    /// <summary>A letter with its pen point on the base line.</summary>
    public readonly record struct Placed(int Code, float X, float Y, float Width, float Size, GlyphStyle Style, Color? Color,
        bool Underline, bool Strike)
    {
        /// <summary>The next one stands on its left.</summary>
        public bool Backward { get; init; }

        /// <summary>Where one writes before it, and behind it.</summary>
        internal float Begin => Backward ? X + Width : X;

        internal float End => Backward ? X : X + Width;
    }

    public readonly record struct Line(int First, int Count, float Top, float Height, float Width);

    public IReadOnlyList<Placed> Letters => _placed;

    public IReadOnlyList<Line> Lines => _lines;

    /// <summary>The space that the text takes.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>
    /// Where the pen was before a UTF-16 unit of a plain text, on its base line. None on a last line without letters.
    /// </summary>
    public Vector2? PenAt(int unit)
    {
        int units = 0;
        Placed last = default;
        foreach (Placed letter in _placed)
        {
            if (units >= unit)
                return new Vector2(letter.Begin, letter.Y);
            units += Units(letter);
            last = letter;
        }
        return last.Code is not (0 or NewLine) ? new Vector2(last.End, last.Y) : null;
    }

    /// <summary>The UTF-16 unit of a plain text before which a point lies.</summary>
    public int UnitAt(float x, float y = 0)
    {
        int at = Math.Max(0, _lines.FindLastIndex(line => line.Top <= y)), units = 0;
        Line line = _lines[at];
        for (int i = 0; i < line.First; i++)
            units += Units(_placed[i]);
        // The place behind the last letter of a line is on the next one.
        int end = line.First + line.Count - (at < _lines.Count - 1 ? 1 : 0), start = units;
        for (int i = line.First; i < end; i++)
        {
            Placed letter = _placed[i];
            if (x >= letter.X && x < letter.X + letter.Width)
                return MathF.Abs(x - letter.Begin) < MathF.Abs(x - letter.End) ? units : units + Units(letter);
            units += Units(letter);
        }
        return end > line.First && MathF.Abs(x - _placed[line.First].Begin) < MathF.Abs(x - _placed[end - 1].End) ? start : units;
    }

    private static int Units(in Placed letter) => letter.Code > char.MaxValue ? 2 : 1;

    public void Set(string text, TextStyle style, Vector2 box)
    {
        _placed.Clear();
        _lines.Clear();
        List<RichText.Letter> letters = _reader.Read(text, style);
        Break(letters, style, style.Wrap ? box.X : float.MaxValue);
        if (style.Overflow != TextOverflow.Run)
            Shorten(style, box);
        float width = 0, height = 0;
        foreach (Line line in _lines)
        {
            width = MathF.Max(width, line.Width);
            height = MathF.Max(height, line.Top + line.Height);
        }
        Size = new Vector2(width, height);
        foreach (Line line in _lines)
            Turn(line);
        Align(style, box);
    }

    /// <summary>Fills the lines, each letter at its place from the line's left end.</summary>
    private void Break(List<RichText.Letter> letters, TextStyle style, float limit)
    {
        int first = 0;
        float x = 0;
        int breakAt = -1;
        foreach (RichText.Letter letter in letters)
        {
            if (letter.Code == NewLine)
            {
                // It takes no room, but somebody may write before it.
                _placed.Add(new Placed(NewLine, x, 0, 0, letter.Size, letter.Style, letter.Color, false, false));
                EndLine(first, style);
                (first, x, breakAt) = (_placed.Count, 0, -1);
                continue;
            }
            float width = letter.Code == '\r'
                ? 0
                : (style.Font.Advance(letter.Code, letter.Style.HasFlag(GlyphStyle.Bold)) + style.LetterSpacing) * letter.Size;
            while (x + width > limit + 0.01f && letter.Code != Space && _placed.Count > first)
            {
                // The word goes to the next line; one that is longer than a line is broken where it ends.
                int start = breakAt > first ? breakAt : _placed.Count;
                int moved = _placed.Count - start;
                var rest = moved > 0 ? _placed.GetRange(start, moved) : [];
                _placed.RemoveRange(start, moved);
                EndLine(first, style);
                (first, x, breakAt) = (_placed.Count, 0, -1);
                foreach (Placed back in rest)
                {
                    _placed.Add(back with { X = x });
                    x += back.Width;
                }
            }
            if (IsWide(letter.Code) && _placed.Count > first)
                breakAt = _placed.Count;
            _placed.Add(new Placed(letter.Code, x, 0, width, letter.Size, letter.Style, letter.Color, letter.Underline,
                letter.Strike));
            x += width;
            if (letter.Code is Space or '-' || IsWide(letter.Code))
                breakAt = _placed.Count;
        }
        EndLine(first, style);
    }

    /// <summary>Characters that need no spaces between them.</summary>
    private static bool IsWide(int code) =>
        code is >= 0x2E80 and <= 0x9FFF or >= 0xF900 and <= 0xFAFF or >= 0xFF00 and <= 0xFFEF or >= 0x20000;

    private void EndLine(int first, TextStyle style)
    {
        float top = _lines.Count == 0 ? 0 : _lines[^1].Top + _lines[^1].Height + style.LineSpacing * style.Size;
        float size = _placed.Count > first ? 0 : style.Size, width = 0;
        for (int i = first; i < _placed.Count; i++)
        {
            size = MathF.Max(size, _placed[i].Size);
            if (_placed[i].Code is not (Space or NewLine))
                width = _placed[i].X + _placed[i].Width - style.LetterSpacing * _placed[i].Size;
        }
        for (int i = first; i < _placed.Count; i++)
            _placed[i] = _placed[i] with { Y = top + style.Font.Ascent * size };
        _lines.Add(new Line(first, _placed.Count - first, top, style.Font.LineHeight * size, width));
    }

    /// <summary>Takes away the lines and letters beyond the box, and says so with three dots if the style wants them.</summary>
    private void Shorten(TextStyle style, Vector2 box)
    {
        int keep = 1;
        while (keep < _lines.Count && _lines[keep].Top + _lines[keep].Height <= box.Y + 0.5f)
            keep++;
        bool shortened = keep < _lines.Count;
        if (shortened)
        {
            _placed.RemoveRange(_lines[keep].First, _placed.Count - _lines[keep].First);
            _lines.RemoveRange(keep, _lines.Count - keep);
        }
        Line last = _lines[^1];
        if (!shortened && last.Width <= box.X + 0.5f)
            return;
        float dots = style.Overflow == TextOverflow.Ellipsis ? style.Font.Advance(Dots, false) * style.Size : 0;
        while (_placed.Count > last.First && _placed[^1].X + _placed[^1].Width + dots > box.X + 0.5f)
            _placed.RemoveAt(_placed.Count - 1);
        float end = _placed.Count > last.First ? _placed[^1].X + _placed[^1].Width : 0;
        if (dots > 0)
        {
            float y = last.Top + style.Font.Ascent * style.Size;
            Placed like = _placed.Count > last.First
                ? _placed[^1] : new Placed(0, 0, y, 0, style.Size, style.Style, null, false, false);
            _placed.Add(like with { Code = Dots, X = end, Width = dots });
            end += dots;
        }
        _lines[^1] = last with { Count = _placed.Count - last.First, Width = end };
    }

    /// <summary>Hebrew and Arabic go from right to left, and so does what stands between two of their letters.</summary>
    private void Turn(in Line line)
    {
        int end = line.First + line.Count;
        for (int first = line.First; first < end; first++)
        {
            if (!IsBackward(_placed[first].Code))
                continue;
            int last = first;
            for (int i = first + 1; i < end && (IsBackward(_placed[i].Code) || !IsForward(_placed[i].Code)); i++)
                last = IsBackward(_placed[i].Code) ? i : last;
            float both = _placed[first].X + _placed[last].X + _placed[last].Width;
            for (; first <= last; first++)
                _placed[first] = _placed[first] with { X = both - _placed[first].X - _placed[first].Width, Backward = true };
        }
    }

    private static bool IsBackward(int code) =>
        code is >= 0x590 and <= 0x8FF or >= 0xFB1D and <= 0xFDFF or >= 0xFE70 and <= 0xFEFE && !char.IsDigit((char)code);

    private static bool IsForward(int code) => code > char.MaxValue || char.IsLetterOrDigit((char)code);

    private void Align(TextStyle style, Vector2 box)
    {
        float down = style.AlignY switch
        {
            AlignY.Middle => (box.Y - Size.Y) / 2,
            AlignY.Bottom => box.Y - Size.Y,
            _ => 0,
        };
        for (int i = 0; i < _lines.Count; i++)
        {
            Line line = _lines[i];
            float right = style.AlignX switch
            {
                AlignX.Center => (box.X - line.Width) / 2,
                AlignX.Right => box.X - line.Width,
                _ => 0,
            };
            for (int k = line.First; k < line.First + line.Count; k++)
                _placed[k] = _placed[k] with { X = _placed[k].X + right, Y = _placed[k].Y + down };
            _lines[i] = line with { Top = line.Top + down };
        }
    }
}
