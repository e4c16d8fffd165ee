/*
 * Builds meshes for fields and shores out of boxes, turned profiles, ellipsoids and flat quads,
 * around a foot at the origin. All maps each kind to its builder. Add changes the surface it is
 * called on and also returns it, so chained and separate calls fill the same mesh. Box takes a
 * middle and half sizes; the points of Lathe are a radius and a height above its foot. Sails is
 * not in All, because LiveParts hangs it on the mill as a piece that turns.
 */
using System.Numerics;
using static OrrinKRAE.Content.Paints;
using static OrrinKRAE.Content.Solids;

namespace OrrinKRAE.Content;

/// <summary>What stands about in fields and meadows.</summary>
public static class MeadowProps
{
    private static readonly Vector3 Straw = Rgb(0xEBC466);

    /// <summary>
    /// Holds builders and not finished meshes, so nothing is built until asked for, and each call
    /// gives a new surface that the caller may change. The hay bale is turned standing up, then
    /// laid on its side and lifted by 0.72; with a radius of 0.75 it sinks 3 cm into the ground.
    /// Its two bands have a radius of 0.765 so that they show on the straw.
    /// </summary>
    public static IReadOnlyDictionary<string, Func<Surface>> All { get; } = new Dictionary<string, Func<Surface>>
    {
        ["windmill"] = Windmill,
        ["beehives"] = Beehives,
        ["haybale"] = () => new Surface()
            .Add(Lathe(default, Straw, 12, true, new(0, -0.62f), new(0.75f, -0.6f), new(0.75f, 0.6f))
                .Add(Lathe(new(0, 0.6f, 0), Rgb(0xD9A94E), 12, false, new(0.75f, 0), new(0.4f, 0.03f), new(0, 0.02f)))
                .Add(Lathe(default, Rgb(0xB98A44), 12, true, new(0.765f, -0.32f), new(0.765f, -0.26f)))
                .Add(Lathe(default, Rgb(0xB98A44), 12, true, new(0.765f, 0.26f), new(0.765f, 0.32f))),
                Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, 0.72f, 0)),
        ["scarecrow"] = Scarecrow,
        ["wheat"] = Wheat,
        ["sunflowers"] = Sunflowers,
        ["lupins"] = () => Spikes(0xA884F0, 0xFFA8CC),
        ["poppies"] = () => Spikes(0xFF6A50, 0xFFC05A),
        ["picnic"] = Picnic,
        ["lilies"] = Lilies,
        ["jetty"] = Jetty,
    };

    private static Surface Windmill()
    {
        // The stone foot starts 0.3 below the ground, so no gap opens where the land slopes.
        Surface made = Lathe(default, Stone, 12, true, new(2.2f, -0.3f), new(2.1f, 1))
            .Add(Lathe(new(0, 1, 0), Cream, 12, true, new(2.0f, 0), new(1.35f, 4.6f)));
        // The cap starts 0.1 below the top of the wall and is wider than it, which hides the open
        // edge.
        made.Add(Lathe(new(0, 5.5f, 0), Coral, 12, true, new(1.7f, 0), new(1.25f, 0.75f), new(0.3f, 1.5f), new(0, 1.6f)))
            .Add(Lathe(new(0, 3, 0), Timber, 12, true, new(1.78f, 0), new(2.15f, 0.05f), new(2.15f, 0.15f), new(1.72f, 0.16f)));
        made.Add(Box(new(0, 0.95f, 2.05f), new(0.55f, 0.95f, 0.16f), Timber))
            .Add(Box(new(0, 0.9f, 2.18f), new(0.44f, 0.85f, 0.08f), Blue));
        // The windows follow the wall, which narrows from 2.0 to 1.35 on its way up: at height 3.9
        // its radius is 1.59, and at 2.1 it is 1.85, which is also the distance of (1.3, 1.32)
        // from the middle. If the tower's profile changes, these must move too. The pane stands
        // 0.05 further out than its frame, or it would be hidden inside.
        foreach (var (x, y, z) in (ReadOnlySpan<(float, float, float)>)[(0, 3.9f, 1.58f), (-1.3f, 2.1f, 1.32f),
            (1.3f, 2.1f, 1.32f)])
            made.Add(Box(new(x, y, z), new(0.28f, 0.34f, 0.14f), Rgb(0xFFF8EC)))
                .Add(Box(new(x, y, z + 0.05f), new(0.2f, 0.26f, 0.14f), Paints.Shining(0xFFD98A)));
        // The axle reaches from z = 0.9 inside the cap to 2.1, just short of the sails that
        // LiveParts places at (0, 5.9, 2.15).
        made.Add(Box(new(0, 5.9f, 1.5f), new(0.12f, 0.12f, 0.6f), DarkWood));
        return made.Add(Ellipsoid(new(2.4f, 0.3f, 1.1f), new(0.36f, 0.34f, 0.28f), Rgb(0xE6D2AA), 8, 5))
            .Add(Ellipsoid(new(2.75f, 0.26f, 0.6f), new(0.33f, 0.28f, 0.3f), Rgb(0xDCC69A), 8, 5));
    }

    /// <summary>The four wings of the mill, around their axle.</summary>
    public static Surface Sails()
    {
        var made = new Surface();
        for (int i = 0; i < 4; i++)
        {
            // The spar runs from the axle at 0 out to 4, as Box takes half sizes.
            Surface arm = Box(new(0, 2, 0), new(0.07f, 2, 0.06f), DarkWood);
            for (int k = 0; k < 5; k++)
            {
                // Five cloths, each 0.58 long and set 0.62 apart, leave gaps of 0.04 and end at
                // 3.86, before the tip of the spar. The outer edge lies 0.06 further forward,
                // which gives the sail a slant.
                Vector3 color = k % 2 == 0 ? Cream : Rgb(0xF6CFA4), a = new(0.08f, 0.8f + k * 0.62f, 0.05f),
                    b = a + new Vector3(0, 0.58f, 0), c = b + new Vector3(0.78f, 0, 0.06f), d = a + new Vector3(0.78f, 0, 0.06f);
                Quad(arm, a, b, c, d, color);
                // The same cloth wound the other way, so that it is seen from behind too; the node
                // of the sails is not double-sided.
                Quad(arm, d, c, b, a, color);
            }
            made.Add(arm, Matrix4x4.CreateRotationZ(i * MathF.PI / 2));
        }
        return made.Add(Ellipsoid(Vector3.Zero, new(0.24f), Gold, 8, 5));
    }

    private static Surface Beehives()
    {
        var made = new Surface();
        foreach (var (x, z, color) in (ReadOnlySpan<(float, float, uint)>)[(-0.95f, 0, 0xFFD98A), (0.1f, 0.15f, 0x9AC7E0),
            (1.1f, -0.1f, 0xF0A0A8)])
        {
            made.Add(Box(new(x, 0.2f, z), new(0.36f, 0.04f, 0.34f), DarkWood))
                .Add(Box(new(x, 0.42f, z), new(0.33f, 0.2f, 0.31f), Rgb(color)))
                .Add(Box(new(x, 0.8f, z), new(0.31f, 0.17f, 0.29f), Rgb(color) * 0.93f));
            // The lid is wider than the boxes below it. The dark slot reaches 0.03 out from the
            // front of the lower box, on the side where LiveParts lets the bees swarm.
            made.Add(Box(new(x, 1.01f, z), new(0.4f, 0.05f, 0.38f), Cream))
                .Add(Box(new(x, 0.32f, z + 0.32f), new(0.14f, 0.025f, 0.02f), DarkWood * 0.5f));
            foreach (float leg in (ReadOnlySpan<float>)[-0.26f, 0.26f])
                made.Add(Box(new(x + leg, 0.08f, z), new(0.04f, 0.12f, 0.24f), DarkWood));
        }
        return made;
    }

    /// <summary>
    /// The coat is one blended shape with its sleeves along the crossbar, and the straw hands stick
    /// out at their ends. The eyes lie at +Z, which makes that the front. The dark shape at x =
    /// 0.42 rests on the sleeve: its underside and the sleeve's top are both at 1.38.
    /// </summary>
    private static Surface Scarecrow() => Lathe(default, DarkWood, 6, true, new(0.06f, -0.2f), new(0.05f, 1.5f))
        .Add(Box(new(0, 1.3f, 0), new(0.72f, 0.04f, 0.04f), DarkWood))
        .Add(new Sculpture { Blend = 0.08f }.Bell(new(0, 0.72f, 0), 0.62f, 0.32f, 0.2f, 0.05f)
            .Limb(new(-0.62f, 1.28f, 0), new(0.62f, 1.28f, 0), 0.1f, 0.1f).Build(0.09f, 240, Blue))
        .Add(Ellipsoid(new(0, 1.62f, 0), new(0.2f, 0.21f, 0.19f), Rgb(0xE9C58A), 9, 6))
        .Add(Lathe(new(0, 1.72f, 0), Straw, 10, true, new(0.42f, 0), new(0.2f, 0.05f), new(0.16f, 0.26f), new(0, 0.3f)))
        .Add(Ellipsoid(new(0.07f, 1.64f, 0.18f), new(0.028f), DarkWood * 0.5f, 5, 3))
        .Add(Ellipsoid(new(-0.07f, 1.64f, 0.18f), new(0.028f), DarkWood * 0.5f, 5, 3))
        .Add(Ellipsoid(new(-0.66f, 1.26f, 0), new(0.1f, 0.05f, 0.05f), Straw, 6, 3))
        .Add(Ellipsoid(new(0.66f, 1.26f, 0), new(0.1f, 0.05f, 0.05f), Straw, 6, 3))
        .Add(Ellipsoid(new(0.42f, 1.46f, 0), new(0.07f, 0.08f, 0.12f), Rgb(0x3A3350), 6, 4));

    /// <summary>Two metres of a field: one walks through it.</summary>
    private static Surface Wheat()
    {
        var made = new Surface();
        for (int i = 0; i < 90; i++)
        {
            // Ten columns and nine rows, each stalk pushed a little by noise: i = 37 is column 7
            // and row 3, so it starts from x = 0.56 and z = -0.27. The whole-number division i /
            // 10 gives the row.
            float x = -1.05f + i % 10 * 0.23f + Noise.Spot(i, 71) * 0.14f,
                z = -1.05f + i / 10 * 0.26f + Noise.Spot(i, 72) * 0.14f, high = 0.62f + 0.2f * Noise.Spot(i, 73);
            Vector3 foot = new(x, -0.05f, z), tip = new(x + 0.1f, high, z + 0.03f),
                side = Eye.Right * 0.035f;
            // A flat blade spread along Eye.Right shows its width to the viewer, so one quad does
            // for a stalk. It widens from 0.042 at the foot to 0.098 at the ear.
            Quad(made, foot - side * 0.6f, tip - side * 1.4f, tip + side * 1.4f, foot + side * 0.6f,
                Paints.Mix(Rgb(0xD9A94E), Rgb(0xF9DC86), Noise.Spot(i, 74)));
        }
        // All blades get one normal, nearly straight up, so the field takes the light as a whole
        // and not blade by blade.
        for (int i = 0; i < made.Normals.Count; i++)
            made.Normals[i] = Vector3.Normalize(new Vector3(-0.3f, 1, 0));
        // Darkens the stalks towards the foot: about 0.59 of the colour at -0.05, and 1.07 at a
        // height of 0.82.
        return made.Paint((at, normal, color) => color * (0.62f + 0.55f * at.Y));
    }

    private static Surface Sunflowers()
    {
        var made = new Surface();
        for (int i = 0; i < 5; i++)
        {
            // The plants stand in a zigzag, with z at -0.2 and 0.2 by turns.
            float x = -0.7f + i * 0.36f, z = (i % 2 - 0.5f) * 0.4f, high = 1.15f + 0.4f * Noise.Spot(i, 75);
            made.Add(Box(new(x, high / 2, z), new(0.025f, high / 2, 0.025f), Rgb(0x5E8A3E)))
                .Add(Ellipsoid(new(x + 0.13f, high * 0.5f, z), new(0.16f, 0.02f, 0.09f), Rgb(0x74A64A), 6, 3))
                .Add(Ellipsoid(new(x - 0.13f, high * 0.36f, z), new(0.16f, 0.02f, 0.09f), Rgb(0x74A64A), 6, 3));
            // They look up to the evening sun, and so to the one who looks down.
            Matrix4x4 face = Matrix4x4.CreateRotationX(0.75f) * Matrix4x4.CreateTranslation(x, high, z);
            // The head is built flat around the origin, and face first tilts it by 0.75 radians,
            // about 43 degrees, and then moves it to the top of the stem. The other way round it
            // would swing away from the stem.
            made.Add(Lathe(default, Rgb(0xFFC63C), 11, false, new(0.27f, 0), new(0.12f, 0.06f)), face)
                .Add(Ellipsoid(new(0, 0.05f, 0), new(0.135f, 0.05f, 0.135f), Rgb(0x6B4228), 8, 4), face);
        }
        return made;
    }

    /// <summary>Tall flowers in two colours that stand close together.</summary>
    private static Surface Spikes(uint first, uint second)
    {
        var made = new Surface();
        for (int i = 0; i < 11; i++)
        {
            // Steps of 2.4 radians, close to the golden angle, with a growing distance spread the
            // flowers evenly without rows. Every third one, four of the eleven, takes the second
            // colour.
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            float away = 0.1f + i * 0.055f, high = 0.5f + 0.28f * Noise.Spot(i, 76), size = 0.075f;
            Vector3 foot = new(cos * away, 0, sin * away), color = Rgb(i % 3 == 0 ? second : first);
            made.Add(Lathe(foot, Rgb(0x5E8A48), 4, true, new(0.07f, 0), new(0.02f, high * 0.5f)))
                .Add(Lathe(foot + new Vector3(0, high * 0.42f, 0), color, 5, true, new(size * 0.5f, 0), new(size, 0.08f),
                    new(size * 0.7f, high * 0.4f), new(0, high * 0.62f)));
        }
        return made.Paint((at, normal, color) => color * (0.9f + 0.3f * at.Y));
    }

    private static Surface Picnic()
    {
        var made = new Surface();
        // A cloth of five by five squares. As 5 is odd, the colours change along a row and from
        // row to row: i = 7 is column 2 of row 1 and cream, with coral on all four sides. The
        // cream ones lie 2 mm higher.
        for (int i = 0; i < 25; i++)
            made.Add(Box(new(-0.88f + i % 5 * 0.44f, 0.012f + i % 2 * 0.002f, -0.72f + i / 5 * 0.36f),
                new(0.22f, 0.012f, 0.18f), i % 2 == 0 ? Coral : Cream));
        made.Add(Box(new(-0.5f, 0.18f, 0.35f), new(0.26f, 0.16f, 0.18f), Rgb(0xC9925A), 1.1f))
            .Add(Box(new(-0.5f, 0.36f, 0.35f), new(0.3f, 0.025f, 0.21f), Timber))
            .Add(Lathe(new(0.35f, 0.03f, 0.1f), Cream, 9, false, new(0.2f, 0), new(0.22f, 0.03f), new(0, 0.02f)));
        return made.Add(Ellipsoid(new(0.35f, 0.1f, 0.1f), new(0.11f, 0.07f, 0.11f), Gold, 7, 4))
            .Add(Lathe(new(0.62f, 0.02f, -0.35f), Rgb(0x5FA37A), 7, true,
                new(0.07f, 0), new(0.07f, 0.22f), new(0.03f, 0.3f), new(0.03f, 0.38f)))
            .Add(Ellipsoid(new(-0.1f, 0.08f, -0.3f), new(0.08f), Coral, 6, 4));
    }

    private static Surface Lilies()
    {
        var made = new Surface();
        for (int i = 0; i < 7; i++)
        {
            // The pads wind outward from 0.25 to 1.21. They lie just above y = 0, so the thing has
            // to be placed at the height of the water.
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            float away = 0.25f + i * 0.16f, size = 0.2f + 0.09f * Noise.Spot(i, 81);
            made.Add(Lathe(new(cos * away, 0.015f, sin * away), Paints.Mix(Rgb(0x5E9A58), Rgb(0x9DC862), Noise.Spot(i, 82)), 9,
                false, new(size, 0), new(0, 0.012f)));
            // Pads 0, 3 and 6 bear a flower.
            if (i % 3 == 0)
                made.Add(Ellipsoid(new(cos * away, 0.07f, sin * away), new(0.1f, 0.06f, 0.1f), Rgb(0xFFB8D0), 7, 4))
                    .Add(Ellipsoid(new(cos * away, 0.12f, sin * away), new(0.045f), Rgb(0xFFE08A), 5, 4));
        }
        return made;
    }

    private static Surface Jetty()
    {
        var made = new Surface();
        // Planks 0.4 wide at steps of 0.45 leave gaps of 5 cm; their tops lie at 0.1.
        for (int i = 0; i < 9; i++)
            made.Add(Box(new(0, 0.05f, -1.8f + i * 0.45f), new(0.75f, 0.05f, 0.2f),
                Rgb(0xC99A64) * (0.88f + 0.22f * Noise.Spot(i, 91))));
        foreach (float x in (ReadOnlySpan<float>)[-0.75f, 0.75f])
        {
            // The posts reach from 0.8 below the foot up to 0.38, so they stand in the water and
            // rise above the planks along both edges.
            foreach (float z in (ReadOnlySpan<float>)[-1.7f, 0.1f, 1.8f])
                made.Add(Lathe(new(x, -0.8f, z), DarkWood, 6, true, new(0.08f, 0), new(0.08f, 1.15f), new(0, 1.18f)));
        }
        return made;
    }
}
