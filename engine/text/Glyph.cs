using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>
/// A glyph as it stands on a page of the atlas. Offsets go from the pen on the base line, in pixels, y up. One with colours of
/// its own takes no other.
/// </summary>
public readonly record struct Glyph(Texture? Texture, Vector4 Uv, Vector2 LowerLeft, Vector2 Size, bool Colored);
