using System.Numerics;

namespace OrrinKRAE.Content;

/// <summary>Colours as 0xRRGGBB and their mixtures.</summary>
public static class Paints
{
    /// <summary>What most things that stand about are made of.</summary>
    public static readonly Vector3 Timber = Rgb(0xA9744A), Plank = Rgb(0x9A6A44), DarkWood = Rgb(0x6B4733), Grey = Rgb(0xB9B2C4),
        Stone = Rgb(0xC6B4B4), Cream = Rgb(0xFFF1DA), Coral = Rgb(0xE2664E), Blue = Rgb(0x4C7FB8), Gold = Rgb(0xF0B84A),
        Rope = Rgb(0xDCC295);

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
