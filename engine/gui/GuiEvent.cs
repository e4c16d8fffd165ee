using System.Numerics;

namespace OrrinKRAE.Engine;

public enum GuiEventKind
{
    Repaint,
    Press,
    Drag,
    Release,
    Wheel,
    Key,

    /// <summary>Somebody took it: nobody else reacts.</summary>
    Used,
}

/// <summary>What this pass is about. Places are units of the canvas.</summary>
/// <param name="Second">The pointer is the second half of a double click.</param>
public readonly record struct GuiEvent(GuiEventKind Kind, int Pointer = 0, Vector2 Position = default, Vector2 Delta = default,
    TextEdit Edit = default, bool Second = false);
