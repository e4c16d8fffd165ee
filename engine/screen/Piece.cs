using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>A piece of a picture, and where it lies in a rectangle, in units from its lower left corner.</summary>
internal readonly record struct Piece(Box Place, Vector4 Uv)
{
    /// <summary>So many make one picture.</summary>
    public const int Most = 9;
}
