using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>Puts a laid out text on the screen, each letter at its own size in pixels.</summary>
public sealed class TextPainter(Painter painter, GlyphCache glyphs)
{
    /// <summary>In quarters of a pixel: large letters need no places between the pixels.</summary>
    private const int SharpBelow = 40 * 4;

    /// <param name="corner">The upper left corner of the text's box, in pixels.</param>
    /// <param name="right">One unit to the right, in pixels; its length is the scale.</param>
    /// <param name="up">One unit up.</param>
    public void Draw(TextLayout text, FontFace font, Vector2 corner, Vector2 right, Vector2 up, Color color,
        GlyphStyle extra = GlyphStyle.Plain)
    {
        float scale = up.Length();
        if (scale <= 0 || color.A <= 0)
            return;
        bool upright = right.Y == 0 && up.X == 0 && right.X > 0;
        uint plain = color.Premultiplied;
        for (int i = 0; i < text.Letters.Count; i++)
        {
            TextLayout.Placed letter = text.Letters[i];
            // Tabs and line ends have no shape: a font would show them as empty boxes.
            if (letter.Code < ' ')
                continue;
            uint tint = letter.Color is { } own ? (own with { A = own.A * color.A }).Premultiplied : plain;
            Vector2 pen = corner + right * letter.X - up * letter.Y;
            if (letter.Underline)
                DrawLine(pen, right, up, letter, -0.12f, tint);
            if (letter.Strike)
                DrawLine(pen, right, up, letter, font.CapHeight * 0.45f, tint);

            int size = (int)MathF.Round(letter.Size * scale * 4);
            if (size < 4)
                continue;
            if (upright)
            {
                float whole = MathF.Floor(pen.X);
                int shift = size < SharpBelow ? (int)((pen.X - whole) * 4) : 0;
                Glyph glyph = glyphs.Get(font, letter.Code, size, shift, letter.Style | extra);
                Vector2 at = new Vector2(whole, MathF.Round(pen.Y)) + glyph.LowerLeft;
                painter.DrawGlyph(glyph,
                    new Quad(at, at + new Vector2(0, glyph.Size.Y), at + glyph.Size, at + new Vector2(glyph.Size.X, 0)), tint);
            }
            else
            {
                Glyph glyph = glyphs.Get(font, letter.Code, size, 0, letter.Style | extra);
                Vector2 x = right / scale, y = up / scale;
                Vector2 at = pen + x * glyph.LowerLeft.X + y * glyph.LowerLeft.Y;
                painter.DrawGlyph(glyph,
                    new Quad(at, at + y * glyph.Size.Y, at + y * glyph.Size.Y + x * glyph.Size.X, at + x * glyph.Size.X), tint);
            }
        }
    }

    private void DrawLine(Vector2 pen, Vector2 right, Vector2 up, in TextLayout.Placed letter, float height, uint tint)
    {
        Vector2 at = pen + up * (height * letter.Size), along = right * letter.Width, thick = up * (letter.Size * 0.06f);
        painter.Draw(null, new Quad(at, at + thick, at + thick + along, at + along), default, tint);
    }
}
