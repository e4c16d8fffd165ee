using System.Numerics;

namespace OrrinKRAE.Content;

/// <summary>How one looks at the world: always from the same side, so that what is flat can be turned to the eye.</summary>
public static class Eye
{
    /// <summary>Along the ground, to the right of the screen.</summary>
    public static readonly Vector3 Right = new(0.819f, 0, -0.574f);

    /// <summary>How far to the right a point lies on the screen.</summary>
    public static float Across(float x, float z) => x * Right.X + z * Right.Z;

    /// <summary>How far it lies from the eye.</summary>
    public static float Along(float x, float z) => z * Right.X - x * Right.Z;
}
