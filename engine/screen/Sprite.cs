using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>A picture, or a part of one, for the screen: with the borders that keep their size when it is stretched.</summary>
public sealed class Sprite
{
    public required Texture Texture { get; init; }

    /// <summary>Left, top, right and bottom in the texture, from 0 to 1, its first row on top.</summary>
    public Vector4 Uv { get; init; } = new(0, 0, 1, 1);

    /// <summary>In pixels.</summary>
    public Vector2 Size { get; init; }

    /// <summary>Left, bottom, right and top, in pixels.</summary>
    public Vector4 Border { get; init; }

    /// <summary>How many of its pixels make a hundred units of the screen.</summary>
    public float PixelsPerUnit { get; init; } = 100;

    /// <summary>A whole texture.</summary>
    public static Sprite Of(Texture texture, Vector4 border = default, float pixelsPerUnit = 100) => new()
    {
        Texture = texture,
        Size = new Vector2(texture.Width, texture.Height),
        Uv = texture.Uv(new Vector4(0, 0, 1, 1)),
        Border = border,
        PixelsPerUnit = pixelsPerUnit,
    };
}
