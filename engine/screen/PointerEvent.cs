using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>A finger or the mouse on its way over a screen. One object serves from press to release.</summary>
public sealed class PointerEvent
{
    /// <summary>In pixels from the lower left corner.</summary>
    public Vector2 Position { get; internal set; }

    public Vector2 PressPosition { get; internal init; }

    /// <summary>How far it went since the last frame.</summary>
    public Vector2 Delta { get; internal set; }

    public bool Dragging { get; internal set; }

    /// <inheritdoc cref="Touch"/>
    public bool Second { get; internal init; }

    /// <summary>
    /// Cleared by a drag handler that steers with the finger: it moves with the first pixel, and a short press without
    /// movement goes to the world behind it.
    /// </summary>
    public bool UseThreshold { get; set; } = true;
}
