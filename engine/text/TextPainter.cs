using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>Puts a laid out text on the screen, each letter at its own size in pixels.</summary>
public sealed class TextPainter(Painter painter, GlyphCache glyphs)
{
    /// <summary>In quarters of a pixel: large letters need no places between the pixels.</summary>
    private const int SharpBelow = 40 * 4;

    private const float Thin = 0.06f;

    /// <summary>How far marks may rise above a line. A stranger may heap up a hundred.</summary>
    private const float Rise = 0.25f;

    /// <param name="corner">The upper left corner of the text's box, in pixels.</param>
    /// <param name="right">One unit to the right, in pixels; its length is the scale.</param>
    /// <param name="up">One unit up.</param>
    public void Draw(TextLayout text, FontFace font, Vector2 corner, Vector2 right, Vector2 up, Color color)
    {
        if (up == Vector2.Zero || color.A <= 0 || text.Letters.Count == 0)
            return;
        // Thai marks rise above their line. Until the first one goes under the upper edge of what scrolls, they are seen, too.
        Box clip = painter.Clip;
        if (corner.Y - up.Y * text.Lines[0].Top < clip.Top + 1)
            painter.Clip = clip with { Top = clip.Top + up.Y * text.Letters[0].Size * Rise };
        // Rims lie below all letters, or they would cut joined ones apart.
        for (int i = 0; i < text.Letters.Count; i++)
        {
            Letter letter = text.Letters[i];
            // HasFlag would leave something behind for each letter until the runtime has compiled this for good.
            if ((letter.Style & GlyphStyle.Outlined) != 0)
                DrawShapes(text, letter, letter.Style, corner, right, up, TintOf(letter, color));
        }
        for (int i = 0; i < text.Letters.Count; i++)
        {
            Letter letter = text.Letters[i];
            uint tint = TintOf(letter, color);
            Vector2 pen = corner + right * letter.X - up * letter.Y;
            Vector2 along = right * letter.Width, high = up * letter.Size;
            // Of letters that became one shape a part may be selected.
            int from = Math.Max(letter.Start, text.Marked.From), to = Math.Min(letter.End, text.Marked.To);
            if (from < to)
                Fill(pen + right * (letter.PenAt(from) - letter.X) - high * font.Descent,
                    right * (letter.PenAt(to) - letter.PenAt(from)), high * font.LineHeight, TextEditor.Mark.Premultiplied);
            if (letter.Underline)
                Fill(pen - high * 0.12f, along, high * Thin, tint);
            if (letter.Strike)
                Fill(pen + high * (font.CapHeight * 0.45f), along, high * Thin, tint);
            DrawShapes(text, letter, letter.Style & ~GlyphStyle.Outlined, corner, right, up, tint);
        }
        painter.Clip = clip;
    }

    private static uint TintOf(in Letter letter, Color color) =>
        (letter.Color is { } own ? own with { A = own.A * color.A } : color).Premultiplied;

    /// <param name="style">Of an outlined letter only the rim is drawn.</param>
    private void DrawShapes(TextLayout text, in Letter letter, GlyphStyle style, Vector2 corner, Vector2 right, Vector2 up,
        uint tint)
    {
        float scale = up.Length();
        int size = (int)MathF.Round(letter.Size * scale * 4);
        if (size < 4)
            return;
        bool upright = right.Y == 0 && up.X == 0 && right.X > 0;
        Vector2 x = upright ? Vector2.UnitX : right / scale, y = upright ? Vector2.UnitY : up / scale;
        Vector2 pen = corner + right * letter.X - up * letter.Y;
        for (int k = letter.FirstShape; k < letter.FirstShape + letter.ShapeCount; k++)
        {
            LetterShape shape = text.Shapes[k];
            Vector2 at = pen + (right * shape.Offset.X + up * shape.Offset.Y) * letter.Size;
            int shift = 0;
            if (upright)
            {
                float whole = MathF.Floor(at.X);
                shift = size < SharpBelow ? (int)((at.X - whole) * 4) : 0;
                at = new Vector2(whole, MathF.Round(at.Y));
            }
            Glyph glyph = glyphs.Get(shape.Face, shape.Glyph, size, shift, style);
            at += x * glyph.LowerLeft.X + y * glyph.LowerLeft.Y;
            Vector2 along = x * glyph.Size.X, high = y * glyph.Size.Y;
            painter.DrawGlyph(glyph, new Quad(at, at + high, at + high + along, at + along),
                glyph.Colored ? (tint >> 24) * 0x01010101 : tint);
        }
    }

    private void Fill(Vector2 at, Vector2 along, Vector2 high, uint tint) =>
        painter.Draw(null, new Quad(at, at + high, at + high + along, at + along), default, tint);
}
