using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>A picture's alpha, laid over a part of the screen.</summary>
public readonly struct ShapeMask(Texture texture, Vector4 uv, Vector2 lowerLeft, Vector2 right, Vector2 up)
{
    public Texture Texture { get; } = texture;

    /// <summary>
    /// Where on the picture's page a point of the screen falls. Beyond the edge lie other pictures: who sets a mask also clips to
    /// its box.
    /// </summary>
    public Vector2 Uv(Vector2 at)
    {
        Vector2 way = at - lowerLeft;
        float x = Vector2.Dot(way, right) / right.LengthSquared();
        float y = Vector2.Dot(way, up) / up.LengthSquared();
        return new Vector2(uv.X + (uv.Z - uv.X) * x, uv.W + (uv.Y - uv.W) * y);
    }
}
