namespace OrrinKRAE.Engine;

/// <summary>Cuts along the rectangle.</summary>
public sealed class RectClip : Clip;
