using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>What graphics draw with: places in their own rectangle become places in the window.</summary>
public sealed class ScreenPainter(Painter painter, TextPainter text)
{
    public Painter Flat => painter;

    /// <summary>A piece of a picture on a part of a rectangle, in units from its lower left corner.</summary>
    public void Draw(LayoutRect rect, Texture? picture, in Box part, Vector4 uv, uint color)
    {
        Matrix3x2 world = rect.World;
        if (world.M12 == 0 && world.M21 == 0 && world.M11 > 0)
        {
            Vector2 low = Vector2.Transform(new Vector2(part.Left, part.Bottom), world),
                high = Vector2.Transform(new Vector2(part.Right, part.Top), world);
            painter.Draw(picture, new Box(low.X, low.Y, high.X, high.Y), uv, color);
            return;
        }
        painter.Draw(picture, rect.CornersOf(part), uv, color);
    }

    /// <summary>A triangle of a picture, its corners given as fractions of a part.</summary>
    public void DrawTriangle(LayoutRect rect, Texture? picture, in Box part, Vector4 uv, Vector2 a, Vector2 b, Vector2 c,
        uint color)
    {
        Matrix3x2 world = rect.World;
        var corner = new Vector2(part.Left, part.Bottom);
        var size = new Vector2(part.Width, part.Height);
        painter.DrawTriangle(picture, Vector2.Transform(corner + a * size, world), Vector2.Transform(corner + b * size, world),
            Vector2.Transform(corner + c * size, world), At(uv, a), At(uv, b), At(uv, c), color);
    }

    public void DrawText(LayoutRect rect, TextLayout layout, FontFace font, Vector2 upperLeft, Color color)
    {
        Matrix3x2 world = rect.World;
        text.Draw(layout, font, Vector2.Transform(upperLeft, world), new Vector2(world.M11, world.M12),
            new Vector2(world.M21, world.M22), color);
    }

    private static Vector2 At(Vector4 uv, Vector2 fraction) =>
        new(uv.X + (uv.Z - uv.X) * fraction.X, uv.W + (uv.Y - uv.W) * fraction.Y);
}
