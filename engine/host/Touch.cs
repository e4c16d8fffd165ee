using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>A finger on the glass, or the mouse with its button down. Pixels are counted from the lower left corner.</summary>
/// <param name="Second">The second half of a double click: it presses and pulls, but clicks nothing.</param>
public readonly record struct Touch(int Id, Vector2 Position, Vector2 Delta, TouchPhase Phase, bool Second = false)
{
    /// <summary>The id of the mouse; fingers count from 0.</summary>
    public const int Mouse = -1;

    public bool Over => Phase is TouchPhase.Ended or TouchPhase.Canceled;
}
