/*
 * Builds the meshes for the things of the shore, looked up by name in All, which holds functions
 * and so makes a shape only when one is called. The pieces are put together from boxes, lathed
 * profiles and ellipsoids, and the lighthouse rocks and the anchor start as a Sculpture to which
 * plain solids are added. Sizes are metres with y upwards, and most shapes stand around the origin
 * at height 0. Box and Ellipsoid take half sizes, and Lathe takes pairs of radius and height
 * counted from its own place.
 */
using System.Numerics;
using static OrrinKRAE.Content.Paints;
using static OrrinKRAE.Content.Solids;

namespace OrrinKRAE.Content;

/// <summary>What stands and lies where the land meets the sea.</summary>
public static class ShoreProps
{
    public static IReadOnlyDictionary<string, Func<Surface>> All { get; } = new Dictionary<string, Func<Surface>>
    {
        ["lighthouse"] = Lighthouse,
        ["nets"] = Nets,
        ["trestleboat"] = TrestleBoat,
        ["bollard"] = () => Lathe(default, DarkWood, 8, true, new(0.17f, -0.3f), new(0.16f, 0.62f), new(0.2f, 0.68f),
            new(0.17f, 0.78f), new(0, 0.8f))
            .Add(Lathe(new(0, 0.3f, 0), Rope, 8, true, new(0.17f, 0), new(0.23f, 0.06f), new(0.17f, 0.14f))),
        ["quay"] = Quay,
        ["pierside"] = PierSide,
        ["crabpots"] = CrabPots,
        ["anchor"] = Anchor,
        ["gull"] = () => Gull(folded: true),
    };

    private static Surface Lighthouse()
    {
        var made = new Sculpture { Blend = 0.3f }.Ellipsoid(new(0, -0.2f, 0), new(2.5f, 0.9f, 2.4f))
            .Ellipsoid(new(1.4f, 0, -1.2f), new(1.1f, 0.7f, 1.1f)).Ellipsoid(new(-1.6f, -0.1f, 0.8f), new(1, 0.6f, 1))
            .Build(0.3f, 260, Stone);
        // Each ring ends at the radius where the next begins, so the tower tapers without steps:
        // 1.5 to 1.38, then 1.38 to 1.26. The sixth ends at 0.4 + 6 * 1.25 = 7.9, where the
        // gallery sits; the two have to be changed together.
        for (int i = 0; i < 6; i++)
        {
            float low = 1.5f - i * 0.12f, y = 0.4f + i * 1.25f;
            made.Add(Lathe(new(0, y, 0), i % 2 == 0 ? Cream : Coral, 14, true, new(low, 0), new(low - 0.12f, 1.25f)));
        }
        made.Add(Lathe(new(0, 7.9f, 0), DarkWood, 14, true, new(0.7f, -0.25f), new(1.15f, 0), new(1.15f, 0.12f),
            new(0.6f, 0.12f)));
        // The posts reach from 8.01 to 8.55, so they start in the gallery floor and end inside the
        // rail that follows.
        for (int i = 0; i < 10; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 10);
            made.Add(Box(new(cos * 1.08f, 8.28f, sin * 1.08f), new(0.03f, 0.27f, 0.03f), Cream));
        }
        made.Add(Lathe(new(0, 8.54f, 0), Cream, 14, true, new(1.06f, 0), new(1.12f, 0.03f), new(1.06f, 0.06f)));
        made.Add(Lathe(new(0, 8, 0), Paints.Shining(0xFFE9A0), 10, true, new(0.58f, 0), new(0.58f, 1.1f)));
        made.Add(Lathe(new(0, 9.08f, 0), Blue, 12, true, new(0.5f, 0), new(0.9f, 0), new(0.62f, 0.35f), new(0.12f, 0.8f),
            new(0, 1.15f)));
        made.Add(Box(new(0, 1.3f, 1.36f), new(0.42f, 0.75f, 0.14f), Timber))
            .Add(Box(new(0, 1.25f, 1.46f), new(0.33f, 0.68f, 0.08f), Blue));
        // The wall leans inwards by 0.12 on 1.25 m, and the windows move in with it: z is 1.087 at
        // height 3.7 and 0.871 at 6.1. Either way the front stands a few centimetres out of the
        // wall.
        foreach (float y in (ReadOnlySpan<float>)[3.7f, 6.1f])
            made.Add(Box(new(0, y, 1.42f - y * 0.09f), new(0.22f, 0.32f, 0.16f), Paints.Shining(0xFFDF8F)));
        return made;
    }

    private static Surface Nets()
    {
        Surface rack = HarbourProps.Pole(-1.3f, 1.7f).Add(HarbourProps.Pole(1.3f, 1.7f))
            .Add(Box(new(0, 1.66f, 0), new(1.45f, 0.05f, 0.05f), Timber));
        Vector3 cord = Rgb(0x6FA8A0);
        // Ten upright cords run from -1.2 to 1.185, and the sine moves them between 0.07 and 0.17
        // in z so that the net does not hang flat. The five cross cords use the same loop, hence
        // the test for i below 5. Floats 0, 3, 6 and 9 are coral.
        for (int i = 0; i <= 9; i++)
        {
            float x = -1.2f + i * 0.265f;
            rack.Add(Box(new(x, 1.05f, 0.12f + 0.05f * MathF.Sin(i * 1.3f)), new(0.014f, 0.6f, 0.014f), cord));
            if (i < 5)
                rack.Add(Box(new(0, 0.52f + i * 0.27f, 0.13f), new(1.2f, 0.014f, 0.014f), cord));
            rack.Add(Ellipsoid(new(x, 0.42f, 0.16f), new(0.08f), i % 3 == 0 ? Coral : Cream, 6, 4));
        }
        return rack;
    }

    private static Surface TrestleBoat()
    {
        // Half a turn around z puts the boat keel up without exchanging its ends, and the lift
        // brings it onto the trestles. The paint below replaces the colours of the whole surface,
        // so it has to come before the trestles and the pot are added.
        var made = new Surface().Add(Props.Make("boat"),
            Matrix4x4.CreateRotationZ(MathF.PI) * Matrix4x4.CreateTranslation(0, 1.5f, 0));
        // One half has its new paint already.
        made.Paint((at, normal, color) => at.Z > 0.1f ? Rgb(0x4FA3A0) : Rgb(0xC99A74));
        foreach (float z in (ReadOnlySpan<float>)[-1.05f, 1.05f])
        {
            made.Add(Box(new(0, 0.78f, z), new(0.95f, 0.06f, 0.09f), Timber));
            foreach (float x in (ReadOnlySpan<float>)[-0.75f, 0.75f])
                made.Add(Box(new(x, 0.37f, z - 0.16f), new(0.05f, 0.37f, 0.05f), DarkWood))
                    .Add(Box(new(x, 0.37f, z + 0.16f), new(0.05f, 0.37f, 0.05f), DarkWood));
        }
        // The last point of the profile lies 2 cm under the rim and closes the pot there; the
        // paint covers it. The spill beside it has the same colour as the new half of the boat.
        made.Add(Lathe(new(1.25f, 0, 1.3f), Rgb(0x9AA0B4), 8, true, new(0.15f, 0), new(0.17f, 0.26f), new(0, 0.24f)))
            .Add(Ellipsoid(new(1.25f, 0.25f, 1.3f), new(0.15f, 0.03f, 0.15f), Rgb(0x4FA3A0), 8, 3));
        return made.Add(Ellipsoid(new(1.5f, 0.01f, 1.05f), new(0.16f, 0.015f, 0.1f), Rgb(0x4FA3A0), 7, 3));
    }

    /// <summary>Two metres of the harbour's edge: its front hides where the ground slopes into the water.</summary>
    private static Surface Quay()
    {
        // Mortar lies in the joints, also where the edge bends.
        Surface made = Box(new(0, -0.1f, 0), new(1.15f, 0.17f, 0.45f), Stone * 0.8f);
        // The stones span 2 m, from -1 to 1, while the mortar reaches 15 cm further on both sides
        // and so runs into the neighbouring piece.
        for (int i = 0; i < 3; i++)
        {
            // The top stones grow thicker by i, so their upper sides lie at 0.10, 0.115 and 0.13.
            // The shade depends only on the index, so the pieces are alike.
            made.Add(Box(new(-0.68f + i * 0.68f, -0.02f, 0), new(0.32f, 0.12f + 0.015f * i, 0.48f),
                Stone * (0.9f + 0.22f * Noise.Spot(i, 41)), 0.95f));
            // The rows are shifted by 0.2 against each other, so that joints do not stand in one
            // line. They reach beyond the 2 m on opposite sides, to -1.11 and to 1.11, and overlap
            // with the next piece.
            for (int row = 0; row < 2; row++)
                made.Add(Box(new(-0.78f + i * 0.68f + row * 0.2f, -0.32f - row * 0.34f, 0), new(0.33f, 0.16f, 0.46f),
                    Rgb(row == 0 ? 0xA090A0u : 0x6E8478) * (0.9f + 0.2f * Noise.Spot(i, row, 42))));
        }
        return made;
    }

    /// <summary>
    /// Two metres long with a pile at one end only, so that pieces set in a row get one pile every
    /// 2 m and none is doubled.
    /// </summary>
    private static Surface PierSide()
    {
        Surface made = Box(new(0, -0.06f, 0), new(1, 0.1f, 0.12f), Timber)
            .Add(Box(new(0, -0.35f, -0.04f), new(1, 0.2f, 0.06f), DarkWood * 0.7f));
        return made.Add(Lathe(new(-0.9f, -0.9f, 0.12f), DarkWood, 7, true, new(0.15f, 0), new(0.14f, 1.25f), new(0, 1.3f)))
            .Add(Lathe(new(-0.9f, 0.2f, 0.12f), Rope, 7, true, new(0.14f, 0), new(0.18f, 0.05f), new(0.14f, 0.1f)));
    }

    private static Surface CrabPots()
    {
        var made = new Surface();
        foreach (var (x, y, z, turn) in (ReadOnlySpan<(float, float, float, float)>)[(-0.4f, 0, 0, 0.1f),
            (0.45f, 0, 0.1f, -0.3f), (0, 0.42f, 0, 0.5f)])
        {
            Surface pot = Box(new(0, 0.04f, 0), new(0.38f, 0.04f, 0.28f), Timber);
            // A lathed ring stands upright on its axis; the quarter turn lays the axis along x and
            // makes a hoop. Hoops reach 0.16 + 0.25 = 0.41 high, which is why the third pot is set
            // at 0.42.
            for (int i = 0; i < 4; i++)
                pot.Add(Lathe(default, i % 2 == 0 ? Rope : Rgb(0x6FA8A0), 7, true, new(0.25f, -0.02f), new(0.25f, 0.02f)),
                    Matrix4x4.CreateRotationZ(MathF.PI / 2) * Matrix4x4.CreateTranslation(-0.34f + i * 0.225f, 0.16f, 0));
            made.Add(pot, Matrix4x4.CreateRotationY(turn) * Matrix4x4.CreateTranslation(x, y, z));
        }
        return made.Add(Ellipsoid(new(0.9f, 0.14f, 0.5f), new(0.15f), Coral, 8, 6))
            .Add(Ellipsoid(new(1.1f, 0.12f, 0.2f), new(0.13f), Gold, 8, 6));
    }

    private static Surface Anchor()
    {
        Vector3 iron = Rgb(0x5B6080);
        // The crossbar lies at z = -0.28 because the leaning shaft passes there at height 1.1. The
        // stone is added after Build, so it keeps its hard edges.
        return new Sculpture { Blend = 0.04f }.Limb(new(0, 0.25f, 0), new(0, 1.35f, -0.35f), 0.08f, 0.06f)
            .Limb(new(-0.4f, 1.1f, -0.28f), new(0.4f, 1.1f, -0.28f), 0.05f, 0.05f)
            .Limb(new(0, 0.22f, 0), new(0.55f, 0.5f, 0.05f), 0.09f, 0.05f)
            .Limb(new(0, 0.22f, 0), new(-0.55f, 0.5f, 0.05f), 0.09f, 0.05f)
            .Ball(new(0, 1.45f, -0.38f), 0.12f).Build(0.08f, 260, iron)
            .Add(Box(new(0, 0.1f, 0), new(0.5f, 0.12f, 0.4f), Stone, 0.9f));
    }

    /// <summary>
    /// It looks along +z and its feet are at height 0. Without folded there is only body, head and
    /// beak: the wings and also the legs are left out.
    /// </summary>
    public static Surface Gull(bool folded)
    {
        Surface gull = Ellipsoid(new(0, 0.2f, 0), new(0.11f, 0.1f, 0.22f), Vector3.One, 8, 5)
            .Add(Ellipsoid(new(0, 0.33f, 0.17f), new(0.075f), Vector3.One, 7, 5))
            .Add(Ellipsoid(new(0, 0.32f, 0.27f), new(0.022f, 0.02f, 0.06f), Gold, 5, 3));
        if (folded)
        {
            foreach (float x in (ReadOnlySpan<float>)[-0.09f, 0.09f])
                gull.Add(Ellipsoid(new(x, 0.22f, -0.05f), new(0.04f, 0.08f, 0.22f), Rgb(0xA9B4CC), 6, 4))
                    .Add(Box(new(x * 0.5f, 0.05f, 0), new(0.012f, 0.06f, 0.012f), Gold));
        }
        return gull;
    }
}
