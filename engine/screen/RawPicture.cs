using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>A texture as it is, or a piece of it: maps, and what other cameras see.</summary>
public sealed class RawPicture : Graphic
{
    public Texture? Texture { get; set; }

    /// <summary>Left, bottom, width and height of the piece, as fractions; y goes up.</summary>
    public Vector4 Part { get; set; } = new(0, 0, 1, 1);

    internal override Texture? Shape => Texture;

    internal override int Cut(Vector2 size, Span<Piece> pieces)
    {
        pieces[0] = new Piece(new Box(0, 0, size.X, size.Y), Texture!.Uv(Part));
        return 1;
    }

    internal override void Draw(ScreenPainter painter, LayoutRect rect, float alpha)
    {
        if (Texture is null)
            return;
        Vector2 size = rect.Size;
        painter.Draw(rect, Texture, new Box(0, 0, size.X, size.Y), Texture.Uv(Part), Color.Fade(alpha).Premultiplied);
    }
}
