using System.Globalization;

namespace OrrinKRAE.Engine;

/// <summary>
/// Reads the marks inside a text: b, i, u, s, color=#rrggbb (or #rrggbb alone), size=n and noparse. What is no mark,
/// or a broken one, is shown as it stands.
/// </summary>
public sealed class RichText
{
    private readonly List<Letter> _letters = [];
    private readonly List<Color?> _colors = [];
    private readonly List<float> _sizes = [];

    public readonly record struct Letter(int Code, GlyphStyle Style, bool Underline, bool Strike, Color? Color, float Size);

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
            if (whole.Rich && text[at] == '<' && text.IndexOf('>', at) is > 0 and int end
                && Apply(text.AsSpan(at + 1, end - at - 1), ref literal, ref style, ref underline, ref strike))
            {
                at = end + 1;
                continue;
            }
            int code = char.IsSurrogatePair(text, at) ? char.ConvertToUtf32(text, at) : text[at];
            at += code > char.MaxValue ? 2 : 1;
            // Only letters change their case, never marks.
            if (code <= char.MaxValue && (whole.UpperCase || whole.LowerCase))
                code = whole.UpperCase ? char.ToUpperInvariant((char)code) : char.ToLowerInvariant((char)code);
            _letters.Add(new Letter(code, style, underline, strike, _colors.Count > 0 ? _colors[^1] : null,
                _sizes.Count > 0 ? _sizes[^1] : whole.Size));
        }
        return _letters;
    }

    private bool Apply(ReadOnlySpan<char> mark, ref bool literal, ref GlyphStyle style, ref bool underline, ref bool strike)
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
            && float.TryParse(mark[5..], NumberStyles.Float, CultureInfo.InvariantCulture, out float size)
            && size is > 0 and <= 400)
        {
            _sizes.Add(size);
            return true;
        }
        ReadOnlySpan<char> color = mark.StartsWith("color=") ? mark[6..] : mark;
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
