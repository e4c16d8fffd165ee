using System.Globalization;

namespace OrrinKRAE.Engine;

/// <summary>
/// Reads the marks inside a text: b, i, u, s, color=#rrggbb (or #rrggbb alone, or color=red), size=n (or n%) and noparse.
/// What is no mark, or a broken one, is shown as it stands.
/// </summary>
public sealed class RichText
{
    /// <summary>Longer than any mark. A stranger may open a million and close none.</summary>
    private const int MarkLength = 40;

    private readonly List<Letter> _letters = [];
    private readonly List<Color?> _colors = [];
    private readonly List<float> _sizes = [];

    /// <summary>Reads a text. The list is valid until the next call.</summary>
    public List<Letter> Read(string text, TextStyle whole)
    {
        _letters.Clear();
        _colors.Clear();
        _sizes.Clear();
        bool literal = !whole.Rich, underline = whole.Underline, strike = whole.Strike;
        GlyphStyle style = whole.Style;
        for (int at = 0; at < text.Length;)
        {
            if (whole.Rich && text[at] == '<' && text.IndexOf('>', at, Math.Min(MarkLength, text.Length - at)) is > 0 and int end
                && Apply(text.AsSpan(at + 1, end - at - 1), whole.Size, ref literal, ref style, ref underline, ref strike))
            {
                at = end + 1;
                continue;
            }
            // The end of a line is a letter of its own, also behind a carriage return.
            int length = text[at] == '\r' ? 1 : StringInfo.GetNextTextElementLength(text, at);
            int code = char.IsSurrogatePair(text, at) ? char.ConvertToUtf32(text, at) : text[at];
            _letters.Add(new Letter(code, at, length, style, underline, strike, _colors.Count > 0 ? _colors[^1] : null,
                _sizes.Count > 0 ? _sizes[^1] : whole.Size));
            at += length;
        }
        return _letters;
    }

    private static Color? Named(ReadOnlySpan<char> color) => color switch
    {
        "black" => Color.Black,
        "white" => Color.White,
        "red" => Color.Hex(0xff0000),
        "green" => Color.Hex(0x00ff00),
        "blue" => Color.Hex(0x0000ff),
        "yellow" => Color.Hex(0xffeb04),
        "orange" => Color.Hex(0xff8000),
        "purple" => Color.Hex(0xa020f0),
        _ => null,
    };

    /// <param name="usual">The size of the text where no mark gives another.</param>
    private bool Apply(ReadOnlySpan<char> mark, float usual, ref bool literal, ref GlyphStyle style, ref bool underline,
        ref bool strike)
    {
        if (mark is "/noparse")
        {
            bool was = literal;
            literal = false;
            return was;
        }
        if (literal)
            return false;
        switch (mark)
        {
            case "noparse": literal = true; return true;
            case "b": style |= GlyphStyle.Bold; return true;
            case "/b": style &= ~GlyphStyle.Bold; return true;
            case "i": style |= GlyphStyle.Italic; return true;
            case "/i": style &= ~GlyphStyle.Italic; return true;
            case "u": underline = true; return true;
            case "/u": underline = false; return true;
            case "s": strike = true; return true;
            case "/s": strike = false; return true;
            case "/color": return Pop(_colors);
            case "/size": return Pop(_sizes);
        }
        if (mark.StartsWith("size=")
            && float.TryParse(mark[5..].TrimEnd('%'), NumberStyles.Float, CultureInfo.InvariantCulture, out float size)
            && (mark[^1] == '%' ? size * usual / 100 : size) is > 0 and <= 400 and var wanted)
        {
            _sizes.Add(wanted);
            return true;
        }
        ReadOnlySpan<char> color = mark.StartsWith("color=") ? mark[6..].Trim('"') : mark;
        if (mark.Length > color.Length && Named(color) is { } named)
        {
            _colors.Add(named);
            return true;
        }
        if (color.Length is 7 or 9 && color[0] == '#'
            && uint.TryParse(color[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint rgb))
        {
            _colors.Add(color.Length == 7 ? Color.Hex(rgb) : Color.Hex(rgb >> 8, (rgb & 255) / 255f));
            return true;
        }
        return false;
    }

    private static bool Pop<T>(List<T> stack)
    {
        if (stack.Count == 0)
            return false;
        stack.RemoveAt(stack.Count - 1);
        return true;
    }
}
