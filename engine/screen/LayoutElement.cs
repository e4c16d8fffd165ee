using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>What an element wishes of the group around it. Below 0 it has no wish of its own.</summary>
public sealed class LayoutElement : Component
{
    public bool Ignore { get; set => Wish(ref field, value); }

    public Vector2 Least { get; set => Wish(ref field, value); } = new(-1);

    public Vector2 Preferred { get; set => Wish(ref field, value); } = new(-1);

    public Vector2 Flexible { get; set => Wish(ref field, value); } = new(-1);

    private void Wish<T>(ref T now, T value)
    {
        if (EqualityComparer<T>.Default.Equals(now, value))
            return;
        now = value;
        Object?.Rect?.Unsettle();
    }
}
