using System.Globalization;
using System.Text;
using SkiaSharp;

namespace OrrinKRAE.Engine;

/// <summary>
/// A font in two weights. What it lacks comes from the font that the system names for it, emoji from a coloured one if there is
/// any. Measures are for a size of 1; they do not depend on the size at which the letters are drawn later.
/// </summary>
public sealed class FontFace
{
    private const float MeasureSize = 256;

    /// <summary>More than anybody reads. A stranger may write all there are.</summary>
    private const int KeepLetters = 20000;

    /// <summary>From here on scripts have thousands of letters.</summary>
    private const int Many = 0x2E80;

    private readonly List<SystemFont> _plain;
    private readonly List<SystemFont> _bold;
    private readonly int _own;
    private readonly Dictionary<(int Letter, bool Bold), SystemFont> _letters = [];

    /// <summary>Takes fonts by their names. The system's own font stands in for a missing one.</summary>
    public FontFace(string plain, string bold) : this(Named(plain, SKFontStyle.Normal), Named(bold, SKFontStyle.Bold)) { }

    internal FontFace(SKTypeface plain, SKTypeface bold)
    {
        (_plain, _bold) = (WithEmoji(plain), WithEmoji(bold));
        _own = _plain.Count;
        using var font = new SKFont(plain, MeasureSize);
        SKFontMetrics metrics = font.Metrics;
        Ascent = -metrics.Ascent / MeasureSize;
        Descent = metrics.Descent / MeasureSize;
        CapHeight = metrics.CapHeight / MeasureSize;
    }

    public float Ascent { get; }

    public float Descent { get; }

    public float CapHeight { get; }

    public float LineHeight => Ascent + Descent;

    /// <summary>The font for what is seen as one letter: that of its first part which this face lacks.</summary>
    internal SystemFont FontOf(ReadOnlySpan<char> letter, bool bold)
    {
        SystemFont own = (bold ? _bold : _plain)[0];
        foreach (Rune part in letter.EnumerateRunes())
        {
            if (IsSeen(part) && FontOf(part.Value, bold) is var font && font != own)
                return font;
        }
        return own;
    }

    private SystemFont FontOf(int letter, bool bold)
    {
        if (_letters.TryGetValue((letter, bold), out SystemFont? known))
            return known;
        if (_letters.Count == KeepLetters)
            _letters.Clear();
        List<SystemFont> fonts = bold ? _bold : _plain;
        // To ask the system takes long, so where letters are many those are asked first who have helped before. Where they are
        // few they have accents, which one font places well and another one badly.
        int found = fonts.FindIndex(0, letter < Many ? _own : fonts.Count, font => font.Draws(letter));
        return _letters[(letter, bold)] = found < 0 ? Helper(letter, fonts) : fonts[found];
    }

    /// <summary>The font that the system names for a letter. There is one of each: letters join only within it.</summary>
    private static SystemFont Helper(int letter, List<SystemFont> fonts)
    {
        if (SKFontManager.Default.MatchCharacter(null, fonts[0].Face.FontStyle, null, letter) is not { } face)
            return fonts[0];
        if (fonts.Find(font => font.Face == face) is not { } helper)
            fonts.Add(helper = new SystemFont(face));
        return helper;
    }

    /// <summary>Some parts only say how others look: joined, coloured, or from right to left.</summary>
    private static bool IsSeen(Rune part) => part.Value is not (>= 0xFE00 and <= 0xFE0F)
        && Rune.GetUnicodeCategory(part) is not (UnicodeCategory.Control or UnicodeCategory.Format);

    private static SKTypeface Named(string name, SKFontStyle style) =>
        SKFontManager.Default.MatchCharacter(name, style, null, 'a') ?? SKTypeface.Default;

    private static List<SystemFont> WithEmoji(SKTypeface face) =>
        SKFontManager.Default.MatchFamily("emoji") is { } emoji ? [new(face), new(emoji)] : [new(face)];
}
