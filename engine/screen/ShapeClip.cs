namespace OrrinKRAE.Engine;

/// <summary>Cuts along the shape of the object's own picture; without one, along the rectangle.</summary>
public sealed class ShapeClip : Clip
{
    /// <summary>The shape itself is drawn too.</summary>
    public bool Show { get; set; } = true;
}
