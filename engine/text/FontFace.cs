using SkiaSharp;

namespace OrrinKRAE.Engine;

/// <summary>
/// A font in two weights, and others that help out for the letters it lacks. Measures are for a size of 1; they do not
/// depend on the size at which the letters are drawn later.
/// </summary>
public sealed class FontFace
{
    private const float MeasureSize = 256;

    private readonly SKFont[] _plain;
    private readonly SKFont[] _bold;
    private readonly Dictionary<(int Letter, bool Bold), (SKTypeface Face, float Advance)> _letters = [];

    /// <param name="plain">Font files, the first one the face itself, the others its helpers. Missing ones are left out.</param>
    /// <param name="bold">The same in bold.</param>
    public FontFace(IEnumerable<string?> plain, IEnumerable<string?> bold)
    {
        _plain = Open(plain);
        _bold = Open(bold);
        if (_plain.Length == 0)
            _plain = [Measuring(SKTypeface.Default)];
        if (_bold.Length == 0)
            _bold = _plain;
        SKFontMetrics metrics = _plain[0].Metrics;
        Ascent = -metrics.Ascent / MeasureSize;
        Descent = metrics.Descent / MeasureSize;
        CapHeight = metrics.CapHeight / MeasureSize;
    }

    public float Ascent { get; }

    public float Descent { get; }

    public float CapHeight { get; }

    public float LineHeight => Ascent + Descent;

    public float Advance(int letter, bool bold) => Letter(letter, bold).Advance;

    internal SKTypeface Face(int letter, bool bold) => Letter(letter, bold).Face;

    private (SKTypeface Face, float Advance) Letter(int letter, bool bold)
    {
        if (_letters.TryGetValue((letter, bold), out var known))
            return known;
        SKFont[] fonts = bold ? _bold : _plain;
        SKFont font = Array.Find(fonts, candidate => candidate.GetGlyph(letter) != 0) ?? fonts[0];
        float advance = font.MeasureText([font.GetGlyph(letter)]) / MeasureSize;
        return _letters[(letter, bold)] = (font.Typeface, advance);
    }

    private static SKFont[] Open(IEnumerable<string?> paths) =>
        [.. paths.Select(path => path is null ? null : SKTypeface.FromFile(path)).OfType<SKTypeface>().Select(Measuring)];

    private static SKFont Measuring(SKTypeface face) =>
        new(face, MeasureSize) { LinearMetrics = true, Hinting = SKFontHinting.None };
}
