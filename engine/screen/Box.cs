/*
 * Keeps a rectangle as four edges and derives size, overlap and intersection from them; nothing
 * checks that the edges are in order.
 */
using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>An upright rectangle; y goes up.</summary>
public readonly record struct Box(float Left, float Bottom, float Right, float Top)
{
    public float Width => Right - Left;

    public float Height => Top - Bottom;

    public Vector2 Center => new((Left + Right) / 2, (Bottom + Top) / 2);

    public bool Meets(in Box other) => Left < other.Right && other.Left < Right && Bottom < other.Top && other.Bottom < Top;

    public bool Contains(Vector2 point) => Left <= point.X && point.X < Right && Bottom <= point.Y && point.Y < Top;

    /// <summary>
    /// Boxes that lie apart give crossed edges: 0 to 2 cut with 5 to 8 has Left 5, Right 2 and
    /// Width -3.
    /// </summary>
    public Box Cut(in Box other) =>
        new(MathF.Max(Left, other.Left), MathF.Max(Bottom, other.Bottom), MathF.Min(Right, other.Right),
            MathF.Min(Top, other.Top));

    public static Box Of(Vector2 corner, Vector2 size) => new(corner.X, corner.Y, corner.X + size.X, corner.Y + size.Y);
}
