using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>Four corners: lower left, upper left, upper right, lower right before any turn.</summary>
public readonly record struct Quad(Vector2 A, Vector2 B, Vector2 C, Vector2 D);
