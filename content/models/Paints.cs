using System.Numerics;

namespace OrrinKRAE.Content;

/// <summary>Colours as 0xRRGGBB and their mixtures.</summary>
public static class Paints
{
    public static Vector3 Rgb(uint hex) => new((hex >> 16 & 255) / 255f, (hex >> 8 & 255) / 255f, (hex & 255) / 255f);

    /// <summary>The colour of something that gives light itself, whatever falls on it.</summary>
    public static Vector3 Shining(uint hex) => Rgb(hex) * 1.2f;

    public static Vector3 Mix(Vector3 a, Vector3 b, float way) => Vector3.Lerp(a, b, Math.Clamp(way, 0, 1));

    public static uint Pack(Vector3 color, float alpha = 1)
    {
        static uint Byte(float part) => (uint)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
        return Byte(color.X) | Byte(color.Y) << 8 | Byte(color.Z) << 16 | Byte(alpha) << 24;
    }
}
