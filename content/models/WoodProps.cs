/*
 * Builds the models of the wood by name: All maps a name to a function that puts together a
 * Surface when it is called. Rounded parts come from a Sculpture of limbs, balls or blocks that
 * Build turns into a mesh; sharp parts come from Solids and are merged with Add. Add and Paint
 * change the surface they are called on and return it, so the order of a chain matters: Paint
 * colours what is there already, and parts added later keep their own colour. Positions are
 * written by hand, and many of them rest on the size of a neighbouring part.
 */
using System.Numerics;
using static OrrinKRAE.Content.Paints;
using static OrrinKRAE.Content.Solids;

namespace OrrinKRAE.Content;

/// <summary>What grows and stands in the wood, and the trees of the whole country.</summary>
public static class WoodProps
{
    private static readonly Vector3 Bark = Rgb(0x7A5644);

    /// <summary>
    /// Holds functions, not finished surfaces, so nothing is built until a model is asked for. The
    /// entries for mossrock and postwall change what Props.Make returns, so that surface must not
    /// be shared.
    /// </summary>
    public static IReadOnlyDictionary<string, Func<Surface>> All { get; } = new Dictionary<string, Func<Surface>>
    {
        ["fallentree"] = FallenTree,
        ["stump"] = Stump,
        ["bigshroom"] = () => BigShroom(0x8F6AD0, 0xC9A8FF),
        ["glowshroom"] = () => BigShroom(0x3FA3A0, 0xA8F5E0),
        ["lantern"] = Lantern,
        ["runestone"] = RuneStone,
        ["postwall"] = PostWall,
        ["counter"] = Counter,
        ["treehouse"] = TreeHouse,
        ["birch"] = Birch,
        ["oak"] = () => Crowned(Bark, 0.26f, 2.0f, 0x3E7452, 0x8FB25A, 1.12f),
        ["blossom"] = () => Crowned(Rgb(0x7A5048), 0.18f, 1.7f, 0xD9769A, 0xFFD3DC, 0.98f),
        ["mossrock"] = () => Props.Make("rock")
            .Paint((at, normal, color) => Paints.Mix(color, Rgb(0x6FA04C), (normal.Y - 0.35f) * 2.2f)),
    };

    private static Surface FallenTree()
    {
        // The moss is painted before the mushrooms are added, so they stay clean. Its share grows
        // with how far a face looks up: none at a normal.Y of 0.45, half at 0.7.
        Surface made = new Sculpture { Blend = 0.12f }.Limb(new(-2.1f, 0.45f, 0), new(2.1f, 0.32f, 0.2f), 0.46f, 0.3f)
            .Limb(new(-2.1f, 0.45f, 0), new(-2.6f, 1.1f, 0.4f), 0.2f, 0.05f)
            .Limb(new(-2.1f, 0.45f, 0), new(-2.7f, 0.6f, -0.5f), 0.2f, 0.05f)
            .Limb(new(-2.1f, 0.5f, 0), new(-2.4f, 1.2f, -0.3f), 0.17f, 0.04f)
            .Limb(new(0.9f, 0.4f, 0.1f), new(1.5f, 1.15f, -0.3f), 0.13f, 0.05f).Build(0.16f, 420, Bark)
            .Paint((at, normal, color) => Paints.Mix(color, Rgb(0x6FA04C), (normal.Y - 0.45f) * 2));
        for (int i = 0; i < 7; i++)
        {
            float x = -1.5f + i * 0.5f, size = 0.1f + 0.09f * Noise.Spot(i, 95);
            // Stem and cap call Spot with the same numbers, so they land on the same place. The
            // cap begins at 0.8 of the stem's height and hides its open top.
            made.Add(Lathe(new(x, 0.62f + 0.1f * Noise.Spot(i, 96), -0.3f + 0.08f * (i % 3)), Cream, 6, true,
                new(size * 0.4f, 0), new(size * 0.35f, size)))
                .Add(Lathe(new(x, 0.62f + 0.1f * Noise.Spot(i, 96) + size * 0.8f, -0.3f + 0.08f * (i % 3)),
                    i % 2 == 0 ? Coral : Rgb(0xF2A35A), 8, true,
                    new(size, 0), new(size * 0.7f, size * 0.5f), new(0, size * 0.65f)));
        }
        return made;
    }

    /// <summary>With roots, a little moss, and a ring for every few years.</summary>
    private static Surface Stump()
    {
        var roots = new Sculpture { Blend = 0.08f };
        for (int i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5 + 0.5f * Noise.Spot(i, 97));
            roots.Limb(new(cos * 0.34f, 0.16f, sin * 0.34f), new(cos * 0.8f, -0.02f, sin * 0.8f), 0.15f, 0.06f);
        }
        // The trunk is added before Paint, so the moss runs over roots and trunk alike; the sine
        // makes its border uneven.
        Surface made = roots.Build(0.1f, 170, Bark)
            .Add(Lathe(default, Bark, 11, true, new(0.53f, -0.1f), new(0.46f, 0.18f), new(0.43f, 0.5f), new(0.4f, 0.56f)))
            .Paint((at, normal, color) => Paints.Mix(color, Rgb(0x6FA04C),
                (normal.Y - 0.3f + 0.25f * MathF.Sin(at.X * 7)) * 1.6f));
        // The trunk's outline ends open at radius 0.4 and height 0.56. The rings close it: each
        // starts at the radius and height where the one before ended, and the fifth runs from 0.08
        // to the middle. They share the trunk's 11 sides, so the edges meet.
        for (int ring = 0; ring < 5; ring++)
            made.Add(Lathe(new(0, 0.56f + ring * 0.004f, 0), ring % 2 == 0 ? Rgb(0xD0A878) : Rgb(0xA97F56), 11, false,
                new(0.4f - ring * 0.08f, 0), new(0.32f - ring * 0.08f, 0.004f)));
        return made;
    }

    private static Surface BigShroom(uint cap, uint shine)
    {
        var made = new Surface();
        foreach (var (x, z, size) in (ReadOnlySpan<(float, float, float)>)[(0, 0, 1), (0.85f, 0.35f, 0.55f),
            (-0.6f, 0.6f, 0.42f), (-0.7f, -0.5f, 0.3f)])
        {
            made.Add(Lathe(new(x, 0, z), Rgb(0xF4E6E0), 9, true, new(0.24f * size, -0.1f), new(0.15f * size, 0.5f * size),
                new(0.17f * size, 1.35f * size)));
            // The outline runs from the stem outwards and slightly down, so its normals point down
            // and it forms the glowing underside. At size 1 its rim lies at 1.28 - 0.04 = 1.24,
            // where the cap begins.
            made.Add(Lathe(new(x, 1.28f * size, z), Paints.Shining(0xFFE6C0), 11, true,
                new(0.15f * size, 0.04f), new(0.88f * size, -0.04f)))
                .Add(Lathe(new(x, 1.24f * size, z), Rgb(cap), 11, true,
                    new(0.9f * size, 0), new(0.86f * size, 0.2f * size), new(0.5f * size, 0.52f * size), new(0, 0.64f * size)));
            for (int i = 0; i < 6; i++)
            {
                var (sin, cos) = MathF.SinCos(i * 2.4f);
                float away = (0.2f + i * 0.1f) * size;
                // The spots follow the cap along a parabola: at size 1 and 0.7 from the middle,
                // the height is 1.88 - 0.35 = 1.53, just inside the cap, so that only the top of
                // the spot looks out. Dividing by size keeps the curve in proportion for the small
                // ones.
                made.Add(Ellipsoid(
                    new(x + cos * away, 1.24f * size + 0.64f * size - away * away / size * 0.72f, z + sin * away),
                    new(0.12f * size, 0.05f * size, 0.12f * size), Rgb(shine) + new Vector3(0.45f, 0.1f, 0.1f), 6, 3));
            }
        }
        return made;
    }

    /// <summary>
    /// The parts hang from the arm's end at x 0.95: the rod spans 1.69 to 2.01, the glowing body
    /// 1.36 to 1.69, and the roof starts at 1.66 to cover the body's open top. Move one and the
    /// others must follow.
    /// </summary>
    private static Surface Lantern() => new Sculpture { Blend = 0.06f }.Limb(new(0, -0.2f, 0), new(0.08f, 1.6f, 0), 0.1f, 0.07f)
        .Limb(new(0.08f, 1.6f, 0), new(0.55f, 2.15f, 0), 0.07f, 0.05f)
        .Limb(new(0.55f, 2.15f, 0), new(0.95f, 2.05f, 0), 0.05f, 0.05f).Build(0.09f, 190, Bark)
        .Add(Box(new(0.95f, 1.85f, 0), new(0.012f, 0.16f, 0.012f), DarkWood))
        .Add(Lathe(new(0.95f, 1.36f, 0), Paints.Shining(0xFFD98A), 8, true,
            new(0.13f, 0), new(0.19f, 0.16f), new(0.13f, 0.33f)))
        .Add(Lathe(new(0.95f, 1.66f, 0), Coral, 8, true, new(0.2f, 0), new(0, 0.14f)));

    private static Surface RuneStone()
    {
        Surface made = new Sculpture { Blend = 0.06f }
            .Block(new(0, 0.95f, 0), new(0.55f, 1.15f, 0.26f), 0.14f, Quaternion.CreateFromYawPitchRoll(0, 0.06f, 0.05f))
            .Build(0.15f, 190, Rgb(0xA9A6BC))
            .Paint((at, normal, color) => Paints.Mix(color, Rgb(0x6FA04C), (normal.Y - 0.4f) * 1.8f) * (0.85f + 0.1f * at.Y));
        Vector3 rune = new(1.15f, 1.12f, 0.98f);
        // The depth follows the stone's tilt: 0.06 per metre of height, the same as the pitch of
        // 0.06 radians given to Block. A rune at 1.45 lies at 0.323, one at 0.45 at 0.263. Change
        // both together, or the runes sink in or float.
        foreach (var (x, y, wide, high) in (ReadOnlySpan<(float, float, float, float)>)[(0, 1.45f, 0.03f, 0.22f),
            (0.1f, 1.5f, 0.12f, 0.03f), (0, 0.95f, 0.2f, 0.03f), (-0.16f, 0.82f, 0.03f, 0.15f), (0.16f, 0.82f, 0.03f, 0.15f),
            (0, 0.45f, 0.1f, 0.1f)])
            made.Add(Box(new(x, y, 0.29f - (y - 0.9f) * -0.06f), new(wide, high, 0.03f), rune));
        return made;
    }

    /// <summary>Somebody has put letters in here once: the brass is worn below the slot.</summary>
    private static Surface PostWall() => Props.Make("ruinwall")
        .Add(Box(new(-0.34f, 1.3f, 0.46f), new(0.62f, 0.3f, 0.08f), Rgb(0xD8D3E2)))
        .Add(Box(new(-0.34f, 1.3f, 0.55f), new(0.5f, 0.17f, 0.03f), Gold))
        .Add(Box(new(-0.34f, 1.33f, 0.585f), new(0.38f, 0.05f, 0.012f), Rgb(0x2A2030)));

    /// <summary>Nobody has stood behind it for two hundred years. The bell still works.</summary>
    private static Surface Counter() => Box(new(-0.3f, 0.45f, 0), new(0.95f, 0.45f, 0.34f), Rgb(0xA9A6BC))
        .Add(Box(new(0.98f, 0.36f, 0.04f), new(0.3f, 0.36f, 0.32f), Rgb(0x9C98B0)))
        .Add(Box(new(-0.3f, 0.96f, 0), new(1.08f, 0.07f, 0.46f), Rgb(0xD8D3E2)))
        .Add(Ellipsoid(new(-1.05f, 1.02f, -0.1f), new(0.36f, 0.07f, 0.38f), Rgb(0x6FAE4B), 8, 4))
        .Add(Lathe(new(0.2f, 1.03f, 0.12f), Gold, 8, true, new(0.16f, 0), new(0.13f, 0.1f), new(0, 0.16f)))
        .Add(Ellipsoid(new(0.2f, 1.21f, 0.12f), new(0.035f), Gold, 6, 4));

    /// <summary>Somebody lives in the oldest tree: a door, round windows, a lamp.</summary>
    private static Surface TreeHouse()
    {
        // The noise runs fast around the trunk and slowly along its height, which draws the bark
        // into upright streaks.
        Surface made = new Sculpture { Blend = 0.35f }.Limb(new(0, -0.3f, 0), new(0, 4.2f, 0), 1.5f, 0.9f)
            .Limb(new(0.9f, 0.2f, 0.6f), new(2.2f, -0.3f, 1.2f), 0.5f, 0.2f)
            .Limb(new(-0.9f, 0.2f, 0.5f), new(-2.3f, -0.3f, 0.8f), 0.5f, 0.2f)
            .Limb(new(0, 0.2f, -0.9f), new(0.5f, -0.3f, -2.2f), 0.5f, 0.2f)
            .Limb(new(0.4f, 3.9f, 0), new(2.0f, 5.4f, 0.3f), 0.5f, 0.25f)
            .Limb(new(-0.4f, 3.9f, 0), new(-1.9f, 5.3f, 0.4f), 0.5f, 0.25f).Build(0.34f, 520, Bark)
            .Paint((at, normal, color) => color * (0.88f + 0.2f * Noise.At(MathF.Atan2(at.Z, at.X) * 5, at.Y * 0.6f, 8)));
        var crown = new Sculpture { Blend = 0.3f };
        // The balls climb in a spiral that narrows from 2.5 to 0.68, which gives a rounded crown
        // without a visible pattern.
        for (int i = 0; i < 14; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            float away = 2.5f - i * 0.14f;
            crown.Ball(new(cos * away, 5.5f + i * 0.2f, sin * away), 1.25f + 0.15f * (i % 3));
        }
        // Painted and made leafy before it joins the trunk, so that the bark is left alone. The
        // colour goes from dark at height 4.4 to light at 8.8, shifted by normal and noise.
        made.Add(crown.Build(0.45f, 620, Rgb(0x3E7452)).Paint((at, normal, color) => Paints.Mix(Rgb(0x2F6350), Rgb(0x9DBE58),
            (at.Y - 4.4f) / 4.4f + normal.Y * 0.15f + (Noise.At(at.X * 1.8f + at.Y, at.Z * 1.8f, 9) - 0.5f) * 0.4f)).Leafy(0.6f));
        // Lathe turns around the upright axis, so the disc is tipped to look along z and only then
        // moved; the other way round, the move would be turned too. The coral door is 0.2 deep
        // against the frame's 0.16 and so stands out in front.
        made.Add(Lathe(default, Timber, 12, false, new(0.62f, 0), new(0.62f, 0.16f), new(0, 0.16f)),
            Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, 0.95f, 1.38f))
            .Add(Lathe(default, Coral, 12, false, new(0.5f, 0), new(0.5f, 0.2f), new(0, 0.2f)),
                Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, 0.95f, 1.38f));
        made.Add(Ellipsoid(new(0.25f, 0.95f, 1.6f), new(0.05f), Gold, 6, 4));
        // The pane is smaller than its frame but reaches 0.05 further forward, so a ring of timber
        // remains around the light.
        foreach (var (x, y, z) in (ReadOnlySpan<(float, float, float)>)[(0.55f, 2.5f, 1.05f), (-0.5f, 3.2f, 0.95f)])
            made.Add(Ellipsoid(new(x, y, z), new(0.34f, 0.34f, 0.14f), Timber, 10, 5))
                .Add(Ellipsoid(new(x, y, z + 0.06f), new(0.25f, 0.25f, 0.13f), Paints.Shining(0xFFD98A), 10, 5));
        return made.Add(Box(new(0, 0.1f, 1.9f), new(0.7f, 0.1f, 0.35f), Stone));
    }

    private static Surface Birch()
    {
        Surface tree = Crowned(Rgb(0xF2E8E0), 0.13f, 2.3f, 0xC98A3A, 0xFFD870, 0.86f);
        // The dark marks reach to z -0.15, just past the trunk's widest 0.143 at their height, so
        // they show on that side only.
        for (int i = 0; i < 6; i++)
            tree.Add(Box(new(Noise.Spot(i, 61) * 0.14f - 0.07f, 0.4f + i * 0.32f, -0.1f), new(0.055f, 0.022f, 0.05f),
                Rgb(0x4A4048)));
        return tree;
    }

    /// <summary>A tree with a crown of single tufts, light above and dark below.</summary>
    public static Surface Crowned(Vector3 bark, float trunk, float height, uint low, uint high, float size)
    {
        var crown = new Sculpture { Blend = 0.14f };
        for (int i = 0; i < 11; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            // Follows a circle's outline, widest at up 0.3. At up 1 the term is 1 - 1.1025, below
            // zero, and Max keeps the root from giving NaN.
            float up = i / 10f, flat = MathF.Sqrt(MathF.Max(0, 1 - (up * 1.5f - 0.45f) * (up * 1.5f - 0.45f)));
            crown.Ball(new(cos * flat * 0.85f * size, height + 0.15f + up * 1.5f * size, sin * flat * 0.85f * size),
                (0.62f - 0.1f * up + 0.08f * (i % 3)) * size);
        }
        // For height 2 and size 1 the blend runs from 0 at 1.8 to 1 at 3.7, before normal and
        // noise shift it.
        Surface leaves = crown.Build(0.24f * size, 330, Rgb(low))
            .Paint((at, normal, color) => Paints.Mix(Rgb(low) * 0.8f, Rgb(high),
                (at.Y - height + 0.2f) / (1.9f * size) + normal.Y * 0.2f
                    + (Noise.At(at.X * 4 + at.Y * 3, at.Z * 4, 7) - 0.5f) * 0.35f))
            .Leafy(0.42f * size);
        // The trunk starts 0.25 below the ground, for slopes, and ends 0.3 above height among the
        // leaves, which hide its open top.
        return Lathe(default, bark, 7, true, new(trunk * 1.9f, -0.25f), new(trunk * 1.1f, 0.3f),
            new(trunk * 0.75f, height + 0.3f)).Add(leaves);
    }
}
