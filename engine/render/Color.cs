using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>Red, green, blue and alpha from 0 to 1.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    public Vector4 Vector => new(R, G, B, A);

    /// <summary>Four bytes for a vertex, the alpha already multiplied in.</summary>
    public uint Premultiplied
    {
        get
        {
            float a = Math.Clamp(A, 0, 1);
            return Byte(R * a) | Byte(G * a) << 8 | Byte(B * a) << 16 | Byte(a) << 24;
        }
    }

    /// <summary>Four bytes for a vertex, as they are.</summary>
    public uint Packed => Byte(R) | Byte(G) << 8 | Byte(B) << 16 | Byte(A) << 24;

    public static Color Hex(uint rgb, float alpha = 1) =>
        new((rgb >> 16 & 255) / 255f, (rgb >> 8 & 255) / 255f, (rgb & 255) / 255f, alpha);

    /// <summary>From strengths of light, as models count them, to the steps of a screen, which look alike.</summary>
    public static Color FromLight(Vector4 light)
    {
        static float Step(float part) => part <= 0.0031308f ? part * 12.92f : 1.055f * MathF.Pow(part, 1 / 2.4f) - 0.055f;
        return new Color(Step(light.X), Step(light.Y), Step(light.Z), light.W);
    }

    public static Color Mix(Color a, Color b, float way) =>
        new(a.R + (b.R - a.R) * way, a.G + (b.G - a.G) * way, a.B + (b.B - a.B) * way, a.A + (b.A - a.A) * way);

    public Color Fade(float alpha) => this with { A = A * alpha };

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    private static uint Byte(float part) => (uint)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
}
