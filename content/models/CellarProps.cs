/*
 * Builds still furnishings as coloured surfaces out of boxes, turned profiles and ellipsoids. All
 * ties each name to a factory, so nothing is built until a caller runs it, and each run fills a
 * new Surface. The shapes are piled up through Add, which hands the surface back so that calls can
 * be chained.
 */
using System.Numerics;
using static OrrinKRAE.Content.Paints;
using static OrrinKRAE.Content.Solids;

namespace OrrinKRAE.Content;

/// <summary>What people keep under the ground.</summary>
public static class CellarProps
{
    public static IReadOnlyDictionary<string, Func<Surface>> All { get; } = new Dictionary<string, Func<Surface>>
    {
        ["cask"] = Cask,
        ["rug"] = Rug,
        ["cellarwall"] = CellarWall,
        ["books"] = () => Enumerable.Range(0, 6).Aggregate(new Surface(), (all, i) => all.Add(
            Box(new(Noise.Spot(i, 2) * 0.1f, 0.06f + i * 0.11f, 0), new(0.26f - i * 0.015f, 0.05f, 0.2f),
                (i % 4) switch { 0 => Coral, 1 => Blue, 2 => Gold, _ => Rgb(0x5FA37A) }))),
    };

    private static Surface Cask()
    {
        Surface cask = Lathe(default, Timber, 12, true, new(0.62f, -0.85f), new(0.8f, -0.3f), new(0.8f, 0.3f), new(0.62f, 0.85f))
            .Add(Lathe(new(0, 0.85f, 0), Rgb(0xC99A64), 12, false, new(0.62f, 0), new(0, 0.02f)));
        // The hoops are wider than the staves beneath them: at height -0.45 the wood reaches about
        // 0.75 from the axis, the hoop 0.77.
        foreach (float y in (ReadOnlySpan<float>)[-0.55f, 0.5f])
            cask.Add(Lathe(default, Rgb(0x5B5870), 12, true, new(0.76f, y), new(0.77f, y + 0.1f)));
        // Turning comes before lifting, so the barrel lies down around its own middle. Up becomes
        // forward, which brings the lid from height 0.85 to z 0.85, just where the gold tap
        // begins.
        return new Surface().Add(cask, Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, 0.95f, 0))
            .Add(Box(new(0, 0.16f, 0.5f), new(0.75f, 0.18f, 0.09f), DarkWood))
            .Add(Box(new(0, 0.16f, -0.5f), new(0.75f, 0.18f, 0.09f), DarkWood))
            .Add(Box(new(0, 0.62f, 0.95f), new(0.04f, 0.05f, 0.1f), Gold));
    }

    private static Surface Rug()
    {
        var rug = new Surface();
        // Each smaller layer ends 0.008 above the one before (0.014, 0.022, 0.03, 0.038), so that
        // no two faces share a plane and flicker.
        foreach (var (x, z, height, color) in (ReadOnlySpan<(float, float, float, uint)>)[(2.4f, 1.5f, 0.012f, 0xA9403F),
            (2.15f, 1.25f, 0.02f, 0xF0B84A), (2.0f, 1.1f, 0.028f, 0x7A3A5C), (1.1f, 0.6f, 0.036f, 0xD9765A)])
            rug.Add(Box(new(0, height - 0.01f, 0), new(x, 0.012f, z), Rgb(color)));
        for (int i = 0; i < 12; i++)
        {
            foreach (float side in (ReadOnlySpan<float>)[-1, 1])
                rug.Add(Box(new(side * 2.5f, 0.01f, -1.38f + i * 0.25f), new(0.12f, 0.008f, 0.03f), Cream));
        }
        return rug;
    }

    /// <summary>Four metres of brickwork with a niche, in which a light stands.</summary>
    private static Surface CellarWall()
    {
        Surface wall = Box(new(0, 1.7f, -0.3f), new(2, 1.75f, 0.2f), Rgb(0x6E5870))
            .Add(Box(new(0, 0.19f, -0.1f), new(2, 0.2f, 0.07f), Rgb(0x6E5870)));
        for (int row = 0; row < 8; row++)
        {
            for (int i = 0; i < 5; i++)
            {
                // Odd rows shift by half a brick. Their fifth brick would sit at x 2.0, beyond the
                // wall's end, and is left out below.
                float x = -1.6f + i * 0.8f + (row % 2 == 0 ? 0 : 0.4f), y = 0.22f + row * 0.42f;
                // The niche takes rows 2 to 5, at heights 1.06 to 2.32: one brick from even rows,
                // two from odd ones.
                if (x > 1.7f || (MathF.Abs(x) < 0.5f && y is > 1 and < 2.4f))
                    continue;
                wall.Add(Box(new(x, y, -0.06f), new(0.375f, 0.185f, 0.08f + 0.03f * Noise.Spot(i, row, 99)),
                    Paints.Mix(Rgb(0xB58A92), Rgb(0x8E7290), Noise.Spot(i, row, 98)) * (0.9f + 0.2f * Noise.Spot(i, row, 97))));
            }
        }
        wall.Add(Box(new(0, 3.5f, -0.1f), new(2, 0.12f, 0.35f), Rgb(0xA08498)))
            .Add(Box(new(0, 1.7f, -0.08f), new(0.42f, 0.7f, 0.02f), Rgb(0x5A3F50)));
        return wall.Add(Lathe(new(0, 1.05f, 0.06f), Cream, 7, true, new(0.09f, 0), new(0.08f, 0.3f)))
            .Add(Ellipsoid(new(0, 1.47f, 0.06f), new(0.06f, 0.13f, 0.06f), Paints.Shining(0xFFD257), 6, 5));
    }
}
