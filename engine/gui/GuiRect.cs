using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>
/// A rectangle of the immediate-mode canvas: from the upper left corner, y down. A point on its right or lower edge is outside.
/// </summary>
public readonly record struct GuiRect(float X, float Y, float Width, float Height)
{
    public float Right => X + Width;

    public float Bottom => Y + Height;

    public Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Bottom;

    /// <summary>Of the same size, and moved by less than half of it.</summary>
    public bool IsNear(GuiRect other) => Width == other.Width && Height == other.Height
        && MathF.Abs(X - other.X) < Width / 2 && MathF.Abs(Y - other.Y) < Height / 2;

    public GuiRect Shrink(float by) => new(X + by, Y + by, Width - 2 * by, Height - 2 * by);
}
