using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>What an element wishes of the group around it. Below 0 it has no wish of its own.</summary>
public sealed class LayoutElement : Component
{
    public bool Ignore { get; set; }

    public Vector2 Least { get; set; } = new(-1);

    public Vector2 Preferred { get; set; } = new(-1);

    public Vector2 Flexible { get; set; } = new(-1);
}
