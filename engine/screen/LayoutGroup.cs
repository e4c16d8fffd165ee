using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>Space inside an edge.</summary>
public readonly record struct Padding(float Left, float Right, float Top, float Bottom)
{
    public float Along(int axis) => axis == 0 ? Left + Right : Top + Bottom;

    public float Before(int axis) => axis == 0 ? Left : Top;
}

/// <summary>
/// Places the children of an object. Each axis is done on its own: widths first, since heights follow from them.
/// </summary>
public abstract class LayoutGroup : Component
{
    public Padding Padding { get; set; }

    /// <summary>Where the children stand in spare room: 0 upper left to 8 lower right, in reading order.</summary>
    public int Alignment { get; set; }

    protected float AlignmentOn(int axis) => axis == 0 ? Alignment % 3 * 0.5f : Alignment / 3 * 0.5f;

    /// <summary>What the children together need and would like on an axis.</summary>
    internal abstract (float Least, float Preferred, float Flexible) Measure(int axis);

    internal abstract void Arrange(int axis);

    protected static void Put(LayoutRect child, int axis, float place, float? size)
    {
        Vector2 min = child.AnchorMin, max = child.AnchorMax, delta = child.SizeDelta, position = child.Position;
        min[axis] = max[axis] = axis == 0 ? 0 : 1;
        float full = size ?? child.Size[axis];
        delta[axis] = full;
        position[axis] = axis == 0 ? place + full * child.Pivot.X : -place - full * (1 - child.Pivot.Y);
        (child.AnchorMin, child.AnchorMax, child.SizeDelta, child.Position) = (min, max, delta, position);
    }

    protected static bool Counts(SceneObject child) =>
        child is { Active: true, Rect: not null } && child.Get<LayoutElement>() is not { Ignore: true, Enabled: true };
}
