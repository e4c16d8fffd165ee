using System.Text;
using HarfBuzzSharp;
using SkiaSharp;

namespace OrrinKRAE.Engine;

/// <summary>A font of the system. HarfBuzz chooses and places its glyphs, Skia draws them.</summary>
internal sealed class SystemFont
{
    /// <summary>The size for which HarfBuzz tells lengths.</summary>
    public const int Em = 1 << 16;

    public SystemFont(SKTypeface face)
    {
        Face = face;
        // Both read the same memory: some fonts are large.
        Shaper = new Font(face.OpenStream(out int index) is { } file
            ? new Face(new Blob(file.GetMemoryBase(), file.Length, MemoryMode.ReadOnly, file.Dispose), index)
            : HarfBuzzSharp.Face.Empty);
        Shaper.SetScale(Em, Em);
    }

    public SKTypeface Face { get; }

    public Font Shaper { get; }

    /// <summary>Some fonts have letters without a line in them. Only spaces are meant to have none.</summary>
    public bool Draws(int letter) => Shaper.TryGetNominalGlyph((uint)letter, out uint glyph)
        && (Rune.IsWhiteSpace(new Rune(letter)) || !Shaper.TryGetGlyphExtents(glyph, out GlyphExtents box) || box.Width != 0);
}
