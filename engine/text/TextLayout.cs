using System.Globalization;
using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>
/// Places the letters of a text in a box: lines broken between words, or between any two Chinese characters, aligned
/// and cut as the style says. Places go from the box's upper left corner, y down, so that a text grows from its top.
/// </summary>
public sealed partial class TextLayout
{
    /// <summary>
    /// Can't be seen. What stands before it stays there, and each side goes its own way. A text that begins with it goes forward.
    /// </summary>
    public const char Apart = '\u200E';

    private const int Space = ' ';
    private const int NewLine = '\n';

    private readonly RichText _reader = new();
    private readonly List<Letter> _letters = [];
    private readonly List<Line> _lines = [];

    public readonly record struct Line(int First, int Count, float Top, float Height, float Width);

    public IReadOnlyList<Letter> Letters => _letters;

    public IReadOnlyList<Line> Lines => _lines;

    /// <summary>What is selected, in UTF-16 units of a plain text. In two directions it may be seen in two places.</summary>
    public (int From, int To) Marked { get; set; }

    /// <summary>The space that the text takes.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>
    /// Where the pen was before a UTF-16 unit of a plain text, on its base line. None on a last line without letters.
    /// </summary>
    public Vector2? PenAt(int unit)
    {
        int at = _letters.Count - 1;
        while (at > 0 && _letters[at].Start > unit)
            at--;
        return at < 0 || (_letters[at].Code == NewLine && unit > _letters[at].Start)
            ? null : new Vector2(_letters[at].PenAt(unit), _letters[at].Y);
    }

    /// <summary>The UTF-16 unit of a plain text before which a point lies.</summary>
    public int UnitAt(float x, float y = 0)
    {
        int at = Math.Max(0, _lines.FindLastIndex(line => line.Top <= y));
        Line line = _lines[at];
        // The place behind the last letter of a line is on the next one.
        int count = line.Count - (at < _lines.Count - 1 ? 1 : 0);
        if (count == 0)
            return line.First == 0 ? 0 : _letters[line.First - 1].End;
        int inside = _letters.FindIndex(line.First, count, letter => x >= letter.X && x < letter.X + letter.Width);
        Letter first = _letters[inside < 0 ? line.First : inside], last = _letters[inside < 0 ? line.First + count - 1 : inside];
        return MathF.Abs(x - first.PenAt(first.Start)) < MathF.Abs(x - last.PenAt(last.End)) ? first.Start : last.End;
    }

    public void Set(string text, TextStyle style, Vector2 box)
    {
        _letters.Clear();
        _shapes.Clear();
        _lines.Clear();
        Write(text, style);
        Break(style, style.Wrap ? box.X : float.MaxValue);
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
    private void Break(TextStyle style, float limit)
    {
        int first = 0, breakAt = 0;
        float x = 0;
        for (int i = 0; i < _letters.Count; i++)
        {
            // A comma or the like stays with what it ends.
            if (i > first && (IsWide(_letters[i].Code) || IsWide(_letters[i - 1].Code)) && !Ends(_letters[i].Code))
                breakAt = i;
            if (x + _letters[i].Width > limit + 0.01f && _letters[i].Code is not (Space or NewLine) && i > first)
            {
                // The word goes to the next line; one that is longer than a line is broken where it ends.
                i = breakAt > first ? breakAt : i;
                EndLine(first, i, style);
                (first, x) = (i, 0);
            }
            Letter letter = _letters[i];
            _letters[i] = letter with { X = x };
            x += letter.Width;
            if (letter.Code is Space or '-')
                breakAt = i + 1;
            if (letter.Code != NewLine)
                continue;
            EndLine(first, i + 1, style);
            (first, x) = (i + 1, 0);
        }
        EndLine(first, _letters.Count, style);
    }

    /// <summary>Characters that need no spaces between them.</summary>
    private static bool IsWide(int code) =>
        code is >= 0x2E80 and <= 0x9FFF or >= 0xF900 and <= 0xFAFF or >= 0xFF00 and <= 0xFFEF or >= 0x20000;

    private static bool Ends(int code) => CharUnicodeInfo.GetUnicodeCategory(code)
        is UnicodeCategory.OtherPunctuation or UnicodeCategory.ClosePunctuation or UnicodeCategory.FinalQuotePunctuation;

    private void EndLine(int first, int end, TextStyle style)
    {
        float top = _lines.Count == 0 ? 0 : _lines[^1].Top + _lines[^1].Height + style.LineSpacing * style.Size;
        float size = end > first ? 0 : style.Size, width = 0;
        for (int i = first; i < end; i++)
        {
            size = MathF.Max(size, _letters[i].Size);
            if (_letters[i].Code is not (Space or NewLine))
                width = _letters[i].X + _letters[i].Width - style.LetterSpacing * _letters[i].Size;
        }
        for (int i = first; i < end; i++)
            _letters[i] = _letters[i] with { Y = top + style.Font.Ascent * size };
        _lines.Add(new Line(first, end - first, top, style.Font.LineHeight * size, width));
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
            _letters.RemoveRange(_lines[keep].First, _letters.Count - _lines[keep].First);
            _lines.RemoveRange(keep, _lines.Count - keep);
        }
        Line last = _lines[^1];
        if (!shortened && last.Width <= box.X + 0.5f)
            return;
        Letter dots = default;
        if (style.Overflow == TextOverflow.Ellipsis)
        {
            Write("…", style);
            dots = _letters[^1];
            _letters.RemoveAt(_letters.Count - 1);
        }
        while (_letters.Count > last.First && _letters[^1].X + _letters[^1].Width + dots.Width > box.X + 0.5f)
            _letters.RemoveAt(_letters.Count - 1);
        Letter before = _letters.Count > last.First
            ? _letters[^1] : new Letter { Y = last.Top + style.Font.Ascent * style.Size };
        float end = before.X + before.Width;
        if (dots.Width > 0)
            _letters.Add(dots with { X = end, Y = before.Y, Color = before.Color });
        _lines[^1] = last with { Count = _letters.Count - last.First, Width = end + dots.Width };
    }

    /// <summary>What goes backward changes places, and then the numbers in it change back.</summary>
    private void Turn(in Line line)
    {
        int end = line.First + line.Count;
        // The space at which a line was broken takes no room on it.
        for (int i = end - 1; end < _letters.Count && i >= line.First && _letters[i].Code == Space; i--)
            _letters[i] = _letters[i] with { X = line.Width, Width = 0 };
        Turn(line.First, end, TextDirection.Backward);
        Turn(line.First, end, TextDirection.Number);
    }

    private void Turn(int first, int end, TextDirection least)
    {
        for (; first < end; first++)
        {
            if (_letters[first].Direction < least)
                continue;
            int last = first;
            while (last + 1 < end && _letters[last + 1].Direction >= least)
                last++;
            Letter one = _letters[first], other = _letters[last];
            float both = MathF.Min(one.X, other.X) + MathF.Max(one.X + one.Width, other.X + other.Width);
            for (; first <= last; first++)
                _letters[first] = _letters[first] with { X = both - _letters[first].X - _letters[first].Width };
        }
    }

    private void Align(TextStyle style, Vector2 box)
    {
        float down = style.AlignY switch
        {
            AlignY.Middle => (box.Y - Size.Y) / 2,
            AlignY.Bottom => box.Y - Size.Y,
            _ => 0,
        };
        bool follows = false;
        for (int i = 0; i < _lines.Count; i++)
        {
            Line line = _lines[i];
            int first = follows ? line.First - 1 : line.First, end = line.First + line.Count;
            bool goesOn = i < _lines.Count - 1 && _letters[end - 1].Code != NewLine;
            // The rows of a Hebrew or Arabic sentence begin below each other, too.
            bool backward = (follows || goesOn)
                && _letters.FindIndex(first, end - first, static letter => letter.Direction == TextDirection.Forward) < 0;
            float right = style.AlignX switch
            {
                AlignX.Center => (box.X - line.Width) / 2,
                AlignX.Right => box.X - line.Width,
                _ => backward ? Size.X - line.Width : 0,
            };
            follows = goesOn;
            for (int k = line.First; k < end; k++)
                _letters[k] = _letters[k] with { X = _letters[k].X + right, Y = _letters[k].Y + down };
            _lines[i] = line with { Top = line.Top + down };
        }
    }
}
