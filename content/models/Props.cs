/*
 * Builds the meshes of scenery from code, looked up by a kind's name. A table maps each name to a
 * recipe, Has asks whether there is one, and Make runs it. The recipes join simple solids and
 * blended sculptures; Add changes the surface it is called on and returns a surface for chaining,
 * which is why many loops below ignore its result. In the profiles given to Lathe, x is the radius
 * and y the height above the given place.
 */
using System.Numerics;
using static OrrinKRAE.Content.Paints;

namespace OrrinKRAE.Content;

/// <summary>The things that stand about: each around its own foot, its front toward +z.</summary>
public static class Props
{
    /// <summary>
    /// Holds recipes, not meshes, so nothing is built until Make asks for it. The lists of the
    /// other classes are joined at the end, and ToDictionary throws on a name that occurs twice
    /// among them, which makes the first use of this class fail. Within the braces a repeated name
    /// would silently replace the earlier one. The kinds with an empty Surface are known to Has but
    /// bring no triangles of their own.
    /// </summary>
    private static readonly Dictionary<string, Func<Surface>> All = new Dictionary<string, Func<Surface>>
    {
        ["house_a"] = () => Houses.Make(2.9f, 2.4f, 2.5f, 0xE2664E, Cream, 0x4F86C6),
        ["house_b"] = () => Houses.Make(2.5f, 2.2f, 2.4f, 0x4C7FB8, Rgb(0xFBE6C8), 0xE2664E),
        ["house_c"] = () => Houses.Make(3.9f, 2.8f, 3.2f, 0x5FA37A, Cream, 0xF0B84A, tower: true),
        ["kitchenstall"] = () => Stall().Add(Fruit()),
        ["weaponstall"] = () => Stall().Add(Blades()),
        ["tree"] = () => WoodProps.Crowned(Rgb(0x8A6242), 0.2f, 1.75f, 0x4E8A48, 0xA9CC58, 1),
        ["oldtree"] = OldTree,
        ["pine"] = Pine,
        ["bush"] = Bush,
        ["rock"] = () => new Sculpture { Blend = 0.08f }
            .Block(new(0, 0.25f, 0), new(0.6f, 0.4f, 0.5f), 0.22f, Quaternion.CreateFromYawPitchRoll(0.5f, 0.2f, 0.3f))
            .Block(new(0.4f, 0.15f, 0.25f), new(0.35f, 0.28f, 0.3f), 0.14f, Quaternion.CreateFromYawPitchRoll(1.1f, 0.3f, 0))
            .Build(0.14f, 110, Grey)
            .Paint((at, normal, color) => Mix(Rgb(0x8F879E), Rgb(0xD3CCD8), normal.Y * 0.6f + 0.4f)),
        ["flowers"] = Flowers,
        ["mushrooms"] = Mushrooms,
        ["lamp"] = Lamp,
        ["barrel"] = Barrel,
        ["crate"] = Crate,
        ["fountain"] = Fountain,
        ["bench"] = () => Solids.Box(new(0, 0.42f, 0), new(0.85f, 0.05f, 0.26f), Plank)
            .Add(Solids.Box(new(0, 0.66f, -0.24f), new(0.85f, 0.2f, 0.04f), Plank))
            .Add(Solids.Box(new(-0.65f, 0.2f, 0), new(0.07f, 0.2f, 0.22f), DarkWood))
            .Add(Solids.Box(new(0.65f, 0.2f, 0), new(0.07f, 0.2f, 0.22f), DarkWood)),
        ["fence"] = Fence,
        ["board"] = Board,
        ["letterbox"] = Letterbox,
        ["firstletterbox"] = FirstLetterbox,
        ["boat"] = Boats.Rowing,
        ["gate"] = Gates.Frame,
        ["gulls"] = () => new Surface(),
        ["butterflies"] = () => new Surface(),
        ["fireflies"] = () => new Surface(),
        ["leaffall"] = () => new Surface(),
        ["column"] = Column,
        ["log"] = () => new Surface().Add(Solids.Lathe(default, Rgb(0x8A6242), 8, false, new(0, 0), new(0.28f, 0.01f),
            new(0.26f, 2.1f), new(0, 2.12f)),
            Matrix4x4.CreateRotationZ(-MathF.PI / 2) * Matrix4x4.CreateTranslation(-1.05f, 0.26f, 0)),
        ["ruinwall"] = RuinWall,
        ["tent"] = Tent,
        ["campfire"] = Campfire,
        ["shelf"] = Shelf,
        ["candles"] = Candles,
        ["balloon"] = Balloon,
    }.Concat(HarbourProps.All).Concat(ShoreProps.All).Concat(MeadowProps.All).Concat(WoodProps.All).Concat(CellarProps.All)
        .ToDictionary();

    public static bool Has(string kind) => All.ContainsKey(kind);

    /// <summary>
    /// Runs the recipe at every call and keeps no result, so callers that need a mesh often should
    /// hold on to it. An unknown kind throws KeyNotFoundException; ask Has first where the name may
    /// be missing.
    /// </summary>
    public static Surface Make(string kind) => All[kind]();

    /// <summary>
    /// The bare stall, shared by the kinds that sell different goods. It is built anew each time,
    /// so adding goods to one does not alter another.
    /// </summary>
    private static Surface Stall()
    {
        var stall = Solids.Box(new(0, 0.48f, 0.2f), new(1.4f, 0.48f, 0.42f), Plank)
            .Add(Solids.Box(new(0, 0.99f, 0.2f), new(1.5f, 0.05f, 0.52f), Rgb(0xE9C58A)));
        // The posts behind are taller than those in front, since the roof climbs from 2.25 at the
        // front to 2.75 at the back.
        foreach (float x in (ReadOnlySpan<float>)[-1, 1])
            stall.Add(Solids.Box(new(x * 1.4f, 1.16f, 0.55f), new(0.06f, 1.16f, 0.06f), DarkWood))
                .Add(Solids.Box(new(x * 1.4f, 1.33f, -0.6f), new(0.06f, 1.33f, 0.06f), DarkWood));
        // Seven strips of 0.457 run from -1.6 to about 1.6. The count is odd, so both outer strips
        // are red.
        for (int i = 0; i < 7; i++)
        {
            float x = -1.6f + i * 0.457f;
            Vector3 color = i % 2 == 0 ? Rgb(0xE8574F) : Rgb(0xFFF8EC);
            Solids.Quad(stall, new(x, 2.25f, 0.95f), new(x + 0.457f, 2.25f, 0.95f), new(x + 0.457f, 2.75f, -0.75f),
                new(x, 2.75f, -0.75f), color);
            // The flap hanging from the front edge of the roof, from 2.25 down to 2.02 and a shade
            // darker than it.
            Solids.Quad(stall, new(x, 2.02f, 0.98f), new(x + 0.457f, 2.02f, 0.98f), new(x + 0.457f, 2.25f, 0.95f),
                new(x, 2.25f, 0.95f), color * 0.92f);
            // The underside: the same strip with its corners in the opposite order, so that it
            // faces down, and darkened as if in shade. It lies 0.02 lower to keep clear of the
            // upper face.
            Solids.Quad(stall, new(x + 0.457f, 2.23f, 0.95f), new(x, 2.23f, 0.95f), new(x, 2.73f, -0.75f),
                new(x + 0.457f, 2.73f, -0.75f), color * 0.6f);
        }
        return stall;
    }

    private static Surface Fruit()
    {
        var fruit = new Surface();
        // The remainders by 2, 3 and 4 vary height, depth and colour at different rates, so no two
        // of the eight pieces share all three.
        for (int i = 0; i < 8; i++)
            fruit.Add(Solids.Ellipsoid(new(-1.1f + i * 0.31f, 1.12f + i % 2 * 0.04f, 0.2f + i % 3 * 0.1f), new(0.12f),
                Rgb((i % 4) switch { 0 => 0xE8574Fu, 1 => 0x7CC45Au, 2 => 0xFFB53Cu, _ => 0x7C5BC2u }), 7, 5));
        return fruit;
    }

    private static Surface Blades()
    {
        var blades = new Surface();
        // Order matters: each sword is enlarged, then laid down so that its upward axis points to
        // the back, then moved to its place. Moved earlier, the place itself would be scaled and
        // turned. Five of them run from -1.1 to 1.1.
        for (int i = 0; i < 5; i++)
            blades.Add(Gear.Sword(0.6f, 0xDDE6F5, i % 2 == 0 ? 0xF0B84Au : 0x4FA36Au), Matrix4x4.CreateScale(1.2f)
                * Matrix4x4.CreateRotationX(-MathF.PI / 2) * Matrix4x4.CreateTranslation(-1.1f + i * 0.55f, 1.08f, 0.68f));
        return blades;
    }

    private static Surface Bush()
    {
        var leaves = new Sculpture { Blend = 0.07f };
        // A turn of 2.4 radians, about 137.5 degrees, keeps successive balls from lining up. The
        // ring shrinks from 0.46 to 0.18 while the height climbs from 0.12 to 0.56, which makes a
        // dome.
        for (int i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            leaves.Ball(new(cos * (0.46f - i * 0.035f), 0.12f + i * 0.055f, sin * (0.46f - i * 0.035f)), 0.25f + 0.02f * (i % 3));
        }
        // Dark below and light above, with noise to break up the bands. Mix clamps its last
        // argument, so the noise may push it past 0 or 1.
        Surface bush = leaves.Build(0.12f, 210, Rgb(0x5FA845))
            .Paint((at, normal, color) => Mix(Rgb(0x386E40), Rgb(0x9CC454),
                at.Y / 0.8f + (Noise.At(at.X * 6, at.Z * 6 + at.Y * 5, 4) - 0.5f) * 0.5f))
            .Leafy(0.24f, 0.35f);
        // Berries come after Leafy, so that they stay smooth balls. They start one radian on from
        // the leaf balls and climb from 0.48 to 0.69; numbers 0, 3 and 6 are cream, the others
        // pink.
        for (int i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f + 1);
            bush.Add(Solids.Ellipsoid(new(cos * 0.42f, 0.48f + 0.03f * i, sin * 0.42f), new(0.055f),
                Rgb(i % 3 == 0 ? 0xFFF1DAu : 0xF0706Au), 5, 3));
        }
        return bush;
    }

    /// <summary>
    /// Starts 0.2 below the ground, so that no gap shows at the foot. The foot is 1.6 times the
    /// radius and the top 0.8 times: a radius of 0.55 gives 0.88 and 0.44.
    /// </summary>
    private static Surface Trunk(float height, float radius) =>
        Solids.Lathe(default, Rgb(0x8A6242), 7, true, new(radius * 1.6f, -0.2f), new(radius, 0.4f), new(radius * 0.8f, height));

    private static Surface OldTree()
    {
        // Many tufts, each lit from above: from the camera's height one sees little else of it.
        var crown = new Sculpture { Blend = 0.16f };
        // Nineteen balls wind up into a dome. Dividing by 18 lets up reach exactly 1 at the last,
        // where the distance is 2.35 * sqrt(0.08), about 0.66; the factor 0.92 keeps the crown
        // from closing to a point. Heights go from 3.7 to 6.3.
        for (int i = 0; i < 19; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            float up = i / 18f, away = 2.35f * MathF.Sqrt(1 - up * up * 0.92f);
            crown.Ball(new(cos * away, 3.7f + up * 2.6f, sin * away), 0.98f - 0.12f * up + 0.12f * (i % 3));
        }
        // The trunk ends at 4, inside the crown, which hides its top. Paint and Leafy are chained
        // within the first Add and so touch the crown alone, not the trunk or the two boughs.
        return Trunk(4, 0.55f)
            .Add(crown.Build(0.36f, 780, Rgb(0x6CB24A)).Paint((at, normal, color) => Mix(Rgb(0x2F7348), Rgb(0xA6D25C),
                (at.Y - 3.2f) / 5.2f + (normal.Y - 0.5f) * 0.45f + (Noise.At(at.X * 2.2f, at.Z * 2.2f + at.Y, 5) - 0.5f) * 0.4f))
                .Leafy(0.6f))
            .Add(new Sculpture { Blend = 0.1f }.Limb(new(0.3f, 2.6f, 0), new(1.4f, 3.8f, 0.3f), 0.2f, 0.12f)
                .Limb(new(-0.3f, 2.9f, 0), new(-1.3f, 3.9f, -0.3f), 0.2f, 0.12f).Build(0.2f, 90, Rgb(0x8A6242)));
    }

    private static Surface Pine()
    {
        Surface pine = Trunk(3.9f, 0.17f);
        // Each cone is 1.35 high but the next starts only 0.85 above it, so they overlap and hide
        // the trunk between them. The last begins at 3.4 and ends at 4.75, past the trunk's 3.9.
        // Higher cones are narrower and lighter.
        for (int i = 0; i < 4; i++)
        {
            float y = 0.85f + i * 0.85f, r = 1.25f - i * 0.26f;
            Vector3 color = Mix(Rgb(0x2F6B52), Rgb(0x6DB670), i / 3.4f);
            pine.Add(Solids.Lathe(new(0, y, 0), color, 9, true, new(r * 0.9f, 0.05f), new(r, 0), new(r * 0.45f, 0.65f),
                new(0, 1.35f)).Leafy(0.38f, 0.22f));
        }
        return pine;
    }

    private static Surface Flowers()
    {
        var made = new Surface();
        uint[] colors = [0xFF8FB8, 0xFFFFFF, 0xFFD257, 0xB48CFF];
        // Blossoms spiral outward from 0.12 to 0.45. Heights repeat after three and colours after
        // four, so no two of the seven match in both. The yellow heart sits 0.03 above its petals.
        for (int i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            float r = 0.12f + i * 0.055f, h = 0.16f + i % 3 * 0.05f;
            made.Add(Solids.Ellipsoid(new(cos * r, h, sin * r), new(0.075f, 0.03f, 0.075f), Rgb(colors[i % 4]), 5, 3))
                .Add(Solids.Ellipsoid(new(cos * r, h + 0.03f, sin * r), new(0.028f), Rgb(0xF0A63A), 4, 3));
        }
        return made;
    }

    private static Surface Mushrooms()
    {
        var made = new Surface();
        foreach (var (x, z, size, color) in (ReadOnlySpan<(float, float, float, uint)>)[(0, 0, 0.2f, 0xE8574F),
            (0.25f, 0.1f, 0.13f, 0xE8574F), (-0.18f, 0.2f, 0.1f, 0xB48CFF)])
        {
            // All measures hang on size, so one recipe serves three mushrooms. The cap begins at
            // 0.85 of size, a little under the stem's top, and ends at 1.55.
            made.Add(Solids.Lathe(new(x, 0, z), Rgb(0xFFF0DC), 6, true, new(size * 0.35f, 0), new(size * 0.28f, size)))
                .Add(Solids.Lathe(new(x, size * 0.85f, z), Rgb(color), 8, true, new(size, 0), new(size * 0.75f, size * 0.5f),
                    new(0, size * 0.7f)));
            // White spots, by which one knows it from above.
            for (int i = 0; i < 4; i++)
            {
                var (sin, cos) = MathF.SinCos(i * 1.7f);
                float away = size * (0.25f + i % 2 * 0.3f);
                // The spots follow the upper slope of the cap, which falls by 0.2 over a width of
                // 0.75, about 0.27. A spot at 0.25 of size from the middle thus lies at about 1.48
                // of size, and one at 0.55 at about 1.4.
                made.Add(Solids.Ellipsoid(new(x + cos * away, size * 1.55f - away * 0.27f, z + sin * away),
                    new(size * 0.17f, size * 0.06f, size * 0.17f), Rgb(0xFFF0DC), 5, 2));
            }
        }
        return made;
    }

    /// <summary>
    /// The pane is only a colour brighter than 1, from Shining; no light source is made here.
    /// </summary>
    private static Surface Lamp() =>
        Solids.Lathe(default, Rgb(0x3D3A52), 7, true, new(0.2f, 0), new(0.1f, 0.3f), new(0.07f, 0.5f), new(0.06f, 2.2f))
            .Add(Solids.Box(new(0, 2.45f, 0), new(0.17f, 0.24f, 0.17f), Shining(0xFFF6D6), 1.15f))
            .Add(Solids.Lathe(new(0, 2.68f, 0), Rgb(0x3D3A52), 6, false, new(0.32f, 0), new(0.06f, 0.22f), new(0, 0.3f)))
            .Add(Solids.Box(new(0, 2.2f, 0), new(0.2f, 0.04f, 0.2f), Rgb(0x3D3A52)));

    /// <summary>
    /// The two hoops mirror each other about the middle height of 0.45 and are slightly wider than
    /// the staves at their height, or they would vanish inside the wood.
    /// </summary>
    private static Surface Barrel() =>
        Solids.Lathe(default, Plank, 10, true, new(0.34f, 0), new(0.43f, 0.3f), new(0.43f, 0.6f), new(0.34f, 0.9f))
            .Add(Solids.Lathe(new(0, 0.9f, 0), Rgb(0xC99A64), 10, false, new(0.34f, 0), new(0, 0.01f)))
            .Add(Solids.Lathe(default, Rgb(0x5B5870), 10, false, new(0.425f, 0.2f), new(0.44f, 0.28f)))
            .Add(Solids.Lathe(default, Rgb(0x5B5870), 10, false, new(0.44f, 0.62f), new(0.425f, 0.7f)));

    private static Surface Crate()
    {
        Surface crate = Solids.Box(new(0, 0.45f, 0), new(0.44f, 0.44f, 0.44f), Rgb(0xC99A64));
        // x serves twice: as the side for the upright edges, and as below or above for the frames,
        // which come to heights 0.03 and 0.87.
        foreach (float x in (ReadOnlySpan<float>)[-1, 1])
        {
            foreach (float z in (ReadOnlySpan<float>)[-1, 1])
                crate.Add(Solids.Box(new(x * 0.42f, 0.45f, z * 0.42f), new(0.06f, 0.46f, 0.06f), Plank));
            crate.Add(Solids.Box(new(0, 0.45f + x * 0.42f, 0), new(0.47f, 0.06f, 0.47f), Plank));
        }
        return crate;
    }

    /// <summary>
    /// The profile of the basin goes up outside, over the rim and down inside to radius 2.3 at
    /// height 0.38. The water disc starts at just that radius and height, so change them together.
    /// </summary>
    private static Surface Fountain() =>
        Solids.Lathe(default, Grey, 16, false, new(2.6f, 0), new(2.6f, 0.5f), new(2.3f, 0.55f), new(2.3f, 0.38f))
            .Add(Solids.Lathe(new(0, 0.38f, 0), Rgb(0x6FC4E8), 16, false, new(2.3f, 0), new(0, 0.02f)))
            .Add(Solids.Lathe(default, Rgb(0xD3CCD8), 10, true, new(0.5f, 0.3f), new(0.28f, 0.9f), new(0.35f, 1.3f),
                new(1.05f, 1.55f), new(1.1f, 1.65f)))
            .Add(Solids.Lathe(new(0, 1.6f, 0), Rgb(0x8FD8F2), 10, false, new(1.02f, 0), new(0, 0.02f)))
            .Add(Solids.Lathe(new(0, 1.6f, 0), Rgb(0xD3CCD8), 8, true, new(0.2f, 0), new(0.14f, 0.45f)))
            .Add(Solids.Ellipsoid(new(0, 2.2f, 0), new(0.24f, 0.3f, 0.24f), Rgb(0xBFEBFA), 9, 6));

    private static Surface Fence() => Solids.Box(new(0, 0.62f, 0), new(1.15f, 0.06f, 0.04f), Rgb(0xC99A64))
        .Add(Solids.Box(new(0, 0.32f, 0), new(1.15f, 0.06f, 0.04f), Rgb(0xC99A64)))
        .Add(Solids.Box(new(-1.05f, 0.45f, 0), new(0.08f, 0.45f, 0.08f), Plank, 0.7f))
        .Add(Solids.Box(new(0, 0.45f, 0), new(0.08f, 0.45f, 0.08f), Plank, 0.7f))
        .Add(Solids.Box(new(1.05f, 0.45f, 0), new(0.08f, 0.45f, 0.08f), Plank, 0.7f));

    private static Surface Board()
    {
        Surface board = Solids.Box(new(0, 1.15f, 0), new(0.85f, 0.5f, 0.05f), Rgb(0xC99A64))
            .Add(Solids.Box(new(0, 1.72f, 0.03f), new(0.98f, 0.08f, 0.16f), Rgb(0xE2664E)))
            .Add(Solids.Box(new(-0.75f, 0.8f, 0), new(0.07f, 0.85f, 0.07f), DarkWood))
            .Add(Solids.Box(new(0.75f, 0.8f, 0), new(0.07f, 0.85f, 0.07f), DarkWood));
        // Notes lie at z 0.06, in front of the panel, and each pin at 0.08, near the note's upper
        // edge.
        foreach (var (x, y, color) in (ReadOnlySpan<(float, float, uint)>)[(-0.45f, 1.25f, 0xFFF8EC), (0.05f, 1.1f, 0xFFE9A8),
            (0.48f, 1.28f, 0xDDEBFF)])
            board.Add(Solids.Box(new(x, y, 0.06f), new(0.18f, 0.22f, 0.012f), Rgb(color)))
                .Add(Solids.Ellipsoid(new(x, y + 0.17f, 0.08f), new(0.03f), Rgb(0xE8574F), 5, 4));
        return board;
    }

    /// <summary>
    /// Slot and label are set at z 0.29, close to the body's radius of 0.3, so that they break
    /// through its round front.
    /// </summary>
    private static Surface Letterbox() =>
        Solids.Lathe(default, Rgb(0xD94F46), 10, true, new(0.36f, 0), new(0.3f, 0.12f), new(0.3f, 1.25f))
            .Add(Solids.Ellipsoid(new(0, 1.27f, 0), new(0.36f, 0.22f, 0.36f), Rgb(0xE8675C), 10, 6))
            .Add(Solids.Box(new(0, 1.05f, 0.29f), new(0.17f, 0.035f, 0.03f), Rgb(0x2A2030)))
            .Add(Solids.Box(new(0, 0.72f, 0.29f), new(0.14f, 0.1f, 0.025f), Rgb(0xFFF8EC)));

    /// <summary>Of stone, and older than letters.</summary>
    private static Surface FirstLetterbox() => Solids.Box(new(0, 0.1f, 0), new(0.5f, 0.1f, 0.46f), Rgb(0x857F98))
        .Add(Solids.Lathe(new(0, 0.2f, 0), Rgb(0x9690A8), 6, false, new(0.42f, 0), new(0.36f, 0.95f), new(0.4f, 1.05f),
            new(0.3f, 1.25f), new(0, 1.3f)))
        .Add(Solids.Box(new(0, 0.95f, 0.3f), new(0.17f, 0.04f, 0.045f), Rgb(0x2A2030)))
        .Add(Solids.Ellipsoid(new(-0.06f, 1.42f, -0.04f), new(0.34f, 0.15f, 0.32f), Rgb(0x6FAE4B), 8, 4))
        .Add(Solids.Ellipsoid(new(0.3f, 0.2f, 0.3f), new(0.2f, 0.1f, 0.16f), Rgb(0x5FA845), 7, 4));

    /// <summary>
    /// The shaft starts at 0.3, so its profile height of 2.7 ends at 3, just below the slab on top.
    /// That slab is set a little askew.
    /// </summary>
    private static Surface Column() => Solids.Box(new(0, 0.15f, 0), new(0.55f, 0.15f, 0.55f), Rgb(0xC3BED2))
        .Add(Solids.Lathe(new(0, 0.3f, 0), Rgb(0xD8D3E2), 10, true, new(0.42f, 0), new(0.36f, 1.5f), new(0.36f, 2.7f)))
        .Add(Solids.Box(new(0.03f, 3.08f, 0), new(0.5f, 0.12f, 0.5f), Rgb(0xC3BED2)))
        .Add(Solids.Ellipsoid(new(0.2f, 3.18f, 0.1f), new(0.4f, 0.1f, 0.35f), Rgb(0x6FAE4B), 7, 4));

    private static Surface RuinWall()
    {
        var wall = new Surface();
        // Three rows of six stones: the remainder by 6 is the column, the quotient the row, and
        // the middle row is shifted by 0.2 so that the joints do not line up. Stone 7 lies at x
        // -0.82 and y 0.92.
        for (int i = 0; i < 18; i++)
        {
            float x = -1.7f + i % 6 * 0.68f + i / 6 % 2 * 0.2f, y = 0.3f + i / 6 * 0.62f;
            // The gaps are all in the top row: its first stone and its last two. The moss added at
            // the end lies over the three that remain there.
            if (i is 12 or 16 or 17)
                continue;
            wall.Add(Solids.Box(new(x, y, Noise.Spot(i, 3) * 0.1f), new(0.33f, 0.3f, 0.38f),
                Rgb(0xB9B4CC) * (0.88f + 0.2f * Noise.Spot(i, 1)), 0.95f));
        }
        return wall.Add(Solids.Ellipsoid(new(-0.4f, 1.95f, 0), new(0.8f, 0.14f, 0.42f), Rgb(0x6FAE4B), 8, 4));
    }

    /// <summary>Striped cloth over a ridge, open to the front, with a bed inside.</summary>
    private static Surface Tent()
    {
        // The cloth is cut into this many stripes from front to back, each 3.1 / 7 deep, from z
        // 1.55 to -1.55.
        const int Stripes = 7;
        var tent = new Surface();
        foreach (float x in (ReadOnlySpan<float>)[-1, 1])
        {
            for (int i = 0; i < Stripes; i++)
            {
                float near = 1.55f - i * 3.1f / Stripes, far = near - 3.1f / Stripes;
                // A side bends once: from the ground at 1.5 to a shoulder at 0.62 and 1.35 high,
                // then on to the ridge at 2.05. That is why each stripe takes two quads.
                Vector3 a = new(x * 1.5f, 0, near), b = new(x * 1.5f, 0, far), c = new(x * 0.62f, 1.35f, far),
                    d = new(x * 0.62f, 1.35f, near);
                Vector3 e = new(0, 2.05f, far), f = new(0, 2.05f, near), color = Rgb(i % 2 == 0 ? 0xFFF1DAu : 0xE8805Cu);
                foreach (var (p, q, r, s) in (ReadOnlySpan<(Vector3, Vector3, Vector3, Vector3)>)[(a, b, c, d), (d, c, e, f)])
                {
                    // Mirroring a quad in x reverses the way its corners run, so the left side
                    // swaps them back and both sides face outward.
                    Solids.Quad(tent, x > 0 ? p : q, x > 0 ? q : p, x > 0 ? r : s, x > 0 ? s : r, color);
                    // The same quad in reverse order is the inside of the cloth, darker because it
                    // lies in shade.
                    Solids.Quad(tent, x > 0 ? q : p, x > 0 ? p : q, x > 0 ? s : r, x > 0 ? r : s, color * 0.55f);
                }
            }
            tent.Add(Solids.Box(new(x * 1.75f, 0.08f, 1.2f), new(0.04f, 0.12f, 0.04f), DarkWood))
                .Add(Solids.Box(new(x * 1.75f, 0.08f, -1.2f), new(0.04f, 0.12f, 0.04f), DarkWood));
        }
        tent.Add(Solids.Box(new(0, 0.1f, -0.2f), new(0.5f, 0.1f, 1), Rgb(0x4F86C6)))
            .Add(Solids.Box(new(0, 0.22f, -0.95f), new(0.42f, 0.07f, 0.2f), Rgb(0xFFF8EC)));
        return tent.Add(Solids.Box(new(0, 1.05f, 1.5f), new(0.05f, 1.05f, 0.05f), DarkWood))
            .Add(Solids.Box(new(0, 1.05f, -1.5f), new(0.05f, 1.05f, 0.05f), DarkWood))
            .Add(Solids.Ellipsoid(new(0, 2.18f, 1.5f), new(0.1f), Rgb(0xF0B84A), 6, 5));
    }

    private static Surface Campfire()
    {
        var fire = new Surface();
        for (int i = 0; i < 7; i++)
        {
            // A seventh of a full turn each, so the stones close into an even ring.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 7);
            fire.Add(Solids.Ellipsoid(new(cos * 0.6f, 0.08f, sin * 0.6f), new(0.18f, 0.14f, 0.16f), Grey, 6, 4));
        }
        // A flame starts at 0.7 of its width, is widest at a quarter of its height and then
        // narrows to a tip. The largest has radius 0.21 at its foot, 0.3 at 0.21 up and its tip at
        // 0.85.
        foreach (var (height, width, color) in (ReadOnlySpan<(float, float, uint)>)[(0.85f, 0.3f, 0xFF8A3C),
            (0.6f, 0.2f, 0xFFC24A), (0.4f, 0.12f, 0xFFF2B0)])
            fire.Add(Solids.Lathe(new(0, 0.05f, 0.001f * height), Shining(color), 7, true, new(width * 0.7f, 0),
                new(width, height * 0.25f), new(width * 0.4f, height * 0.65f), new(0, height)));
        return fire.Add(new Sculpture().Limb(new(-0.4f, 0.08f, -0.2f), new(0.4f, 0.12f, 0.2f), 0.08f, 0.08f)
            .Limb(new(-0.4f, 0.08f, 0.2f), new(0.4f, 0.12f, -0.2f), 0.08f, 0.08f).Build(0.1f, 60, DarkWood));
    }

    private static Surface Shelf()
    {
        Surface shelf = Solids.Box(new(0, 1, -0.28f), new(1, 1, 0.04f), DarkWood)
            .Add(Solids.Box(new(-1, 1, 0), new(0.06f, 1, 0.32f), Plank))
            .Add(Solids.Box(new(1, 1, 0), new(0.06f, 1, 0.32f), Plank));
        for (int row = 0; row < 4; row++)
        {
            shelf.Add(Solids.Box(new(0, 0.08f + row * 0.62f, 0), new(1, 0.04f, 0.32f), Plank));
            // The test of row stands in the loop's condition, so the fourth board, the top, gets
            // no bottles.
            for (int i = 0; row < 3 && i < 6; i++)
            {
                // Adding the row moves the colours on by one per board, so a bottle never has the
                // colour of the one right above or below it.
                uint color = ((i + row) % 5) switch { 0 => 0xE8574F, 1 => 0x4F86C6, 2 => 0xF0B84A, 3 => 0x7CC45A, _ => 0xB48CFF };
                shelf.Add(Solids.Lathe(new(-0.8f + i * 0.32f, 0.12f + row * 0.62f, 0.05f), Rgb(color), 6, true, new(0.1f, 0),
                    new(0.11f, 0.16f), new(0.04f, 0.26f), new(0.05f, 0.34f)));
            }
        }
        return shelf;
    }

    private static Surface Candles()
    {
        Surface made = Solids.Lathe(default, Rgb(0x5B5870), 8, false, new(0.34f, 0), new(0.34f, 0.05f), new(0, 0.06f));
        // The candle stands on the plate at 0.05, so its top is at h + 0.05 and the middle of the
        // flame 0.09 above that.
        foreach (var (x, z, h) in (ReadOnlySpan<(float, float, float)>)[(0, 0, 0.55f), (0.17f, 0.08f, 0.35f),
            (-0.14f, 0.12f, 0.42f)])
            made.Add(Solids.Lathe(new(x, 0.05f, z), Rgb(0xFFF0DC), 6, true, new(0.07f, 0), new(0.06f, h)))
                .Add(Solids.Ellipsoid(new(x, h + 0.14f, z), new(0.04f, 0.085f, 0.04f), Shining(0xFFD257), 6, 5));
        return made;
    }

    private static Surface Balloon()
    {
        // Each face has one colour, so that the stripes are sharp.
        Surface round = Solids.Ellipsoid(new(0, 5.1f, 0), new(1.7f, 1.9f, 1.7f), Vector3.One, 16, 9);
        var balloon = new Surface();
        // The white ellipsoid is only a source of shape. Its triangles are copied with corners of
        // their own, as a shared corner could hold just one of the two colours.
        foreach (int[] face in round.Indices.Chunk(3))
        {
            Vector3 middle = (round.Positions[face[0]] + round.Positions[face[1]] + round.Positions[face[2]]) / 3;
            // The middle of the face is measured, since its corners may lie right on the border of
            // two stripes. Atan2 over Tau gives -0.5 to 0.5; adding 1 keeps the number positive,
            // and so its remainder too. At a quarter turn it is 1.25 * 16 = 20, which is even and
            // so red.
            int stripe = (int)MathF.Floor((MathF.Atan2(middle.Z, middle.X) / MathF.Tau + 1) * 16);
            foreach (int corner in face)
            {
                Vector3 at = round.Positions[corner];
                // Zero from the middle upward and 1 at the lowest point. Its square pulls the
                // lower half down into a pear shape without a crease at the middle: the bottom
                // goes from 3.2 to 2.5, while a point at 4.15 sinks by only 0.175.
                float low = Math.Clamp((5.1f - at.Y) / 1.9f, 0, 1);
                // Taken before Corner adds the point, while the count is still the number that
                // point will get.
                balloon.Indices.Add(balloon.Positions.Count);
                balloon.Corner(at with { Y = at.Y - 0.7f * low * low }, round.Normals[corner],
                    Rgb(stripe % 2 == 0 ? 0xE8675Cu : 0xFFF1DA));
            }
        }
        // An open basket with a thick rim.
        balloon.Add(Solids.Box(new(0, 0.5f, 0), new(0.62f, 0.42f, 0.62f), Rgb(0xC99A64), 1.12f))
            .Add(Solids.Box(new(0, 0.9f, 0), new(0.6f, 0.03f, 0.6f), Rgb(0x5A3C30)));
        // side serves for front and back as well as for left and right, so two passes close the
        // rim. The inner loop adds a rope at each of the four corners, leaning slightly outward as
        // it rises to 3.7.
        foreach (float side in (ReadOnlySpan<float>)[-1, 1])
        {
            balloon.Add(Solids.Box(new(0, 0.95f, side * 0.68f), new(0.76f, 0.08f, 0.08f), Plank))
                .Add(Solids.Box(new(side * 0.68f, 0.95f, 0), new(0.08f, 0.08f, 0.6f), Plank));
            foreach (float z in (ReadOnlySpan<float>)[-1, 1])
                balloon.Add(new Sculpture().Limb(new(side * 0.62f, 0.95f, z * 0.62f), new(side * 0.72f, 3.7f, z * 0.72f), 0.035f,
                    0.035f).Build(0.04f, 24, DarkWood));
        }
        return balloon;
    }
}
