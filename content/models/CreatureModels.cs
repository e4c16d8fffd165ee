/*
 * Makes the drafts of animals and mounts, each with a skeleton, a skin and a way of moving. Each
 * builder asks Beasts for a rig, shapes the skin with Sculpture and Solids in the rig's resting
 * pose, and ties the parts to bones by the index that the rig gives for a name. The parts gather
 * in one Surface, which goes to a ModelDraft after On(rig), and a last call to Walks, Hops or
 * Flies gives the movement. Animals that can be ridden use one builder for both sizes, with k as
 * the scale. Left and right are mirrored by a side of 1 or -1 on x.
 */
using System.Numerics;
using static OrrinKRAE.Content.Paints;

namespace OrrinKRAE.Content;

/// <summary>The creatures of the country, by the names under which the game asks for them.</summary>
public static class CreatureModels
{
    /// <summary>
    /// The list is made anew at each reading, but a model is built only when its Make is called. A
    /// mount and its wild kin share a builder: creature_mosshog calls MossHog(false), mount_mosshog
    /// calls MossHog(true).
    /// </summary>
    public static IEnumerable<(string Name, Func<ModelDraft> Make)> All =>
    [
        ("creature_mosshog", () => MossHog(false)),
        ("creature_lanternbeetle", LanternBeetle),
        ("creature_papercrane", PaperCrane),
        ("creature_cloudram", () => CloudRam(false)),
        ("creature_puddling", Puddling),
        ("creature_thornfox", () => ThornFox(false)),
        ("creature_cobblesnail", CobbleSnail),
        ("creature_sootling", Sootling),
        ("creature_grumblestump", GrumbleStump),
        ("mount_cloudram", () => CloudRam(true)),
        ("mount_thornfox", () => ThornFox(true)),
        ("mount_mosshog", () => MossHog(true)),
    ];

    /// <summary>
    /// The skin is shaped at the small size in both cases and scaled by k at the very end, unlike
    /// the ram and the fox, which multiply each measure by k as they go. New parts here must
    /// therefore be given in unscaled lengths.
    /// </summary>
    private static ModelDraft MossHog(bool saddled)
    {
        // Grandmother of all hogs: the same beast, grown for a long time.
        float k = saddled ? 2.2f : 1;
        // The rig does not pass through the final scaling of the skin, so its lengths are
        // multiplied by k here. Changing k in only one of the two places would part the bones from
        // the skin.
        Rig rig = Beasts.FourLegs((saddled ? 0.42f : 0.26f) * k, 0.15f * k, 0.12f * k, 0.27f * k, 0.27f * k, saddled);
        var all = new Surface();
        // On names the bone for the shapes that follow it. The legs move on to bones of their own,
        // so each pass of Twice ends by going back to the head; otherwise the second ear would not
        // start from there.
        all.Add(new Sculpture { Blend = 0.05f }.On(rig["Body"]).Ellipsoid(new(0, 0.25f, 0), new(0.21f, 0.18f, 0.28f))
            .On(rig["Head"]).Ellipsoid(new(0, 0.25f, 0.25f), new(0.13f, 0.12f, 0.13f))
            .Limb(new(0, 0.22f, 0.33f), new(0, 0.235f, 0.43f), 0.06f, 0.028f)
            .Twice((s, side) => s.Ball(new(0.1f * side, 0.35f, 0.23f), 0.038f)
                .Leg(rig, "LegF", side, new(0.11f, 0.14f, 0.14f), new(0.115f, 0.035f, 0.16f), 0.05f, 0.042f)
                .Leg(rig, "LegB", side, new(0.12f, 0.14f, -0.14f), new(0.125f, 0.035f, -0.13f), 0.055f, 0.045f).On(rig["Head"]))
            .Build(0.028f, 620, Rgb(0xE0B58A)));
        var moss = new Sculpture { Blend = 0.045f }.On(rig["Body"]);
        moss.Ellipsoid(new(0, 0.32f, -0.04f), new(0.225f, 0.175f, 0.27f));
        for (int i = 0; i < 16; i++)
        {
            // A step of 2.4 radians is about 137.5 degrees, close to the golden angle, so the
            // tufts spread around the back without lining up in columns.
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            // Here up is the height on a unit sphere and flat the radius of the circle at that
            // height. It runs from 0.25 to about 0.91, so only the upper back gets tufts and the
            // root stays real.
            float up = 0.25f + i / 16f * 0.7f, flat = MathF.Sqrt(1 - up * up);
            moss.Ball(new Vector3(0, 0.32f, -0.04f) + new Vector3(cos * flat * 0.215f, up * 0.175f, sin * flat * 0.255f),
                0.055f + i % 3 * 0.008f);
        }
        // The shade follows the height, from dark at 0.25 to light at 0.51. These are unscaled
        // heights, which holds only because painting happens before the scaling.
        all.Add(moss.Build(0.032f, 560, Rgb(0x3F9A86))
            .Paint((at, normal, color) => Paints.Mix(Rgb(0x1F6A6E), Rgb(0x6FD0A8), (at.Y - 0.25f) / 0.26f)));
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(0.07f, 0.02f), (-0.1f, -0.1f), (0.03f, -0.17f)])
        {
            // Flowers so large that one knows it from above.
            for (int i = 0; i < 5; i++)
            {
                // Five petals stand 72 degrees apart around the heart. Taking z * z from the
                // height lets the flowers sink with the curve of the back: at z -0.17 they lie
                // about 0.03 lower.
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
                all.Add(Solids.Ellipsoid(new(x + cos * 0.045f, 0.52f - z * z, z + sin * 0.045f), new(0.036f, 0.014f, 0.036f),
                    Rgb(0xFF9DC4), 6, 3), bone: rig["Body"]);
            }
            all.Add(Solids.Ellipsoid(new(x, 0.535f - z * z, z), new(0.028f, 0.016f, 0.028f), Rgb(0xFFD257), 6, 3),
                bone: rig["Body"]);
        }
        Beasts.Eyes(all, rig["Head"], new(0, 0.28f, 0.35f), 0.068f, 0.024f);
        all.Add(Solids.Ellipsoid(new(0, 0.245f, 0.455f), new(0.026f, 0.022f, 0.02f), Rgb(0x3A2A38), 8, 5), bone: rig["Head"]);
        // Only here does the skin grow to the size of the rig. At k 2.2 the back of the moss,
        // about 0.5 high, comes to about 1.1.
        return new ModelDraft().On(rig).Add("Body", new Surface().Add(all, Matrix4x4.CreateScale(k)))
            .Walks(saddled ? 0.7f : 0.5f);
    }

    private static ModelDraft LanternBeetle()
    {
        Rig rig = Beasts.Flyer(0.72f, 0.9f);
        int body = rig["Body"];
        var all = new Surface();
        all.Add(new Sculpture { Blend = 0.03f }.On(body).Ellipsoid(new(0, 0.74f, -0.02f), new(0.17f, 0.13f, 0.22f))
            .On(rig["Head"]).Ellipsoid(new(0, 0.74f, 0.2f), new(0.11f, 0.1f, 0.1f))
            .Build(0.03f, 420, Rgb(0x2F3F73)));
        foreach (float side in (ReadOnlySpan<float>)[1, -1])
        {
            int wing = rig[side > 0 ? "WingR" : "WingL"];
            // The wing case is shaped around the origin, tilted there and then moved to the
            // shoulder. In the other order the tilt would swing it around the world's origin. The
            // sign of side makes the outer edge hang down on both sides.
            all.Add(Solids.Ellipsoid(Vector3.Zero, new(0.13f, 0.035f, 0.24f), Rgb(0x4C6BC4), 10, 5),
                Matrix4x4.CreateRotationZ(-0.5f * side) * Matrix4x4.CreateTranslation(0.15f * side, 0.85f, -0.06f), wing);
            // The middle spot sits 0.05 further out and 0.02 lower than the other two, which
            // follows the slope of the wing case.
            for (int i = 0; i < 3; i++)
                all.Add(Solids.Ellipsoid(new((0.13f + i % 2 * 0.05f) * side, 0.885f - i % 2 * 0.02f, -0.19f + i * 0.12f),
                    new(0.038f, 0.02f, 0.038f), Rgb(0xFFD257), 6, 3), bone: wing);
            all.Add(Solids.Ellipsoid(Vector3.Zero, new(0.2f, 0.008f, 0.1f), Rgb(0xDDEBFF), 8, 3),
                Matrix4x4.CreateTranslation(0.27f * side, 0.82f, -0.06f), wing);
            // Three legs on each side, spread a little wider at the feet than at the hips. They
            // hang on the body's bone and have none of their own to move them.
            for (int i = -1; i <= 1; i++)
                all.Add(new Sculpture().On(body)
                    .Limb(new(0.1f * side, 0.65f, i * 0.1f), new(0.17f * side, 0.54f, i * 0.13f), 0.016f, 0.01f)
                    .Build(0.03f, 20, Rgb(0x22294A)));
            all.Add(new Sculpture().On(rig["Head"])
                .Limb(new(0.05f * side, 0.82f, 0.25f), new(0.11f * side, 0.93f, 0.34f), 0.012f, 0.012f)
                .Build(0.028f, 24, Rgb(0x22294A)));
        }
        Beasts.Eyes(all, rig["Head"], new(0, 0.76f, 0.285f), 0.05f, 0.028f);
        // The lamp stays out of the common surface because it needs another finish than the body.
        // The paint is brightest where the surface faces down: the share is 0 on top, 0.6 at the
        // sides and 1.2 underneath.
        Surface lamp = new Sculpture().On(body).Ellipsoid(new(0, 0.66f, -0.13f), new(0.11f, 0.11f, 0.15f))
            .Build(0.03f, 220, Rgb(0xFFE27A))
            .Paint((at, normal, color) => Paints.Mix(Rgb(0xFFB53C), Rgb(0xFFF6B8), 0.6f - normal.Y * 0.6f));
        return new ModelDraft().On(rig).Add("Body", all).Add("Lamp", lamp, Finish.Baked).Flies(0.24f, 38);
    }

    private static ModelDraft PaperCrane()
    {
        Rig rig = Beasts.Flyer(0.8f, 1.1f);
        int body = rig["Body"];
        var all = new Surface();
        Vector3 paper = Rgb(0xFFF8EC), shade = Rgb(0xE6DDF0), red = Rgb(0xE8574F);
        // Draws one triangle from both sides. A quad with its last corner repeated is a triangle,
        // and the second one runs the other way round, so the thin paper does not vanish from
        // behind. This also lets the mirrored halves keep the same order of corners.
        void Fold(int bone, Vector3 a, Vector3 b, Vector3 c, Vector3 color)
        {
            var sheet = new Surface();
            Solids.Quad(sheet, a, b, c, c, color);
            Solids.Quad(sheet, a, c, b, b, color);
            all.Add(sheet, bone: bone);
        }
        foreach (float side in (ReadOnlySpan<float>)[1, -1])
        {
            int wing = rig[side > 0 ? "WingR" : "WingL"];
            Fold(wing, new(0.02f * side, 0.86f, 0.2f), new(0.62f * side, 0.98f, 0.02f), new(0.02f * side, 0.86f, -0.2f), paper);
            // The red corner lies a little below and ahead of the white sheet's front edge, so it
            // shows as a flap instead of fighting with the white in one plane.
            Fold(wing, new(0.02f * side, 0.86f, 0.2f), new(0.62f * side, 0.98f, 0.02f), new(0.34f * side, 0.89f, 0.14f), red);
            Fold(body, new(0, 0.62f, 0), new(0.09f * side, 0.86f, 0.22f), new(0.09f * side, 0.86f, -0.22f), shade);
            Fold(body, new(0.09f * side, 0.86f, 0.2f), new(0, 0.74f, 0.1f), new(0, 1.02f, 0.36f), paper);
            Fold(rig["Head"], new(0.025f * side, 1.0f, 0.33f), new(0, 1.07f, 0.36f), new(0, 0.95f, 0.55f), red);
            Fold(body, new(0.09f * side, 0.86f, -0.18f), new(0, 0.76f, -0.12f), new(0, 1.1f, -0.5f), paper);
        }
        // This sheet closes the back between the two shoulders. It lies across the middle, so it
        // is added once, outside the mirrored loop.
        Fold(body, new(0.09f, 0.86f, 0.22f), new(-0.09f, 0.86f, 0.22f), new(0, 0.9f, -0.22f), paper);
        Beasts.Eyes(all, rig["Head"], new(0, 1.02f, 0.4f), 0.022f, 0.014f, 60);
        return new ModelDraft().On(rig).Add("Body", all).Flies(0.7f, 34);
    }

    private static ModelDraft CloudRam(bool saddled)
    {
        // Each measure shared by both sizes is multiplied by k on the spot, even the blend and the
        // cell given to Build. A forgotten k shows only on the mount, since k is 1 for the wild
        // ram.
        float k = saddled ? 1.55f : 1;
        Rig rig = Beasts.FourLegs(0.46f * k, 0.2f * k, 0.13f * k, 0.68f * k, 0.36f * k, saddled);
        var all = new Surface();
        var wool = new Sculpture { Blend = 0.06f * k }.On(rig["Body"]);
        wool.Ellipsoid(new Vector3(0, 0.52f, -0.02f) * k, new Vector3(0.24f, 0.2f, 0.32f) * k);
        for (int i = 0; i < 20; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            // Runs from -0.55 to 0.9, so the wool also covers the flanks and part of the belly.
            float up = -0.55f + i / 19f * 1.45f, flat = MathF.Sqrt(MathF.Max(0, 1 - up * up));
            // The last three tufts, i from 17 to 19, would lie where the saddle goes.
            if (saddled && up > 0.7f)
                continue;
            wool.Ball((new Vector3(0, 0.52f, -0.02f) + new Vector3(cos * flat * 0.22f, up * 0.19f, sin * flat * 0.3f)) * k,
                (0.085f + i % 3 * 0.012f) * k);
        }
        // Head and tail join the same sculpture as the body, so all the wool is built and painted
        // in one go, while each part still follows its own bone.
        wool.On(rig["Head"]).Ball(new Vector3(0, 0.83f, 0.34f) * k, 0.1f * k)
            .Ball(new Vector3(0.07f, 0.80f, 0.30f) * k, 0.07f * k).Ball(new Vector3(-0.07f, 0.80f, 0.30f) * k, 0.07f * k);
        wool.On(rig["Tail"]).Ball(new Vector3(0, 0.56f, -0.38f) * k, 0.07f * k);
        // Faces turned down take the blue shade and those turned up the cream one; a face turned
        // sideways gets a share of 0.55.
        all.Add(wool.Build(0.036f * k, 900, Rgb(0xFFFFFF))
            .Paint((at, normal, color) => Paints.Mix(Rgb(0xC9D4F2), Rgb(0xFFFDF7), normal.Y * 0.6f + 0.55f)));
        // Ears carry side in their own x, while Leg is given side apart and takes a point with
        // positive x.
        all.Add(new Sculpture { Blend = 0.03f * k }.On(rig["Head"])
            .Ellipsoid(new Vector3(0, 0.70f, 0.42f) * k, new Vector3(0.095f, 0.105f, 0.13f) * k)
            .Twice((s, side) => s.Ellipsoid(new Vector3(0.15f * side, 0.72f, 0.33f) * k, new Vector3(0.06f, 0.022f, 0.03f) * k)
                .Leg(rig, "LegF", side, new Vector3(0.13f, 0.36f, 0.19f) * k, new Vector3(0.13f, 0.05f, 0.2f) * k,
                    0.046f * k, 0.036f * k)
                .Leg(rig, "LegB", side, new Vector3(0.13f, 0.36f, -0.2f) * k, new Vector3(0.13f, 0.05f, -0.2f) * k,
                    0.05f * k, 0.038f * k).On(rig["Head"]))
            .Build(0.03f * k, 560, Rgb(0x6D5A70)));
        foreach (float side in (ReadOnlySpan<float>)[1, -1])
        {
            var horn = new Sculpture { Blend = 0.02f * k }.On(rig["Head"]);
            for (int i = 0; i < 7; i++)
            {
                // Points on a circle of radius 0.1 beside the head, which also drift outward by
                // 0.014 a step, so the horn winds like a screw. Seven limbs turn it by about 290
                // degrees.
                Vector3 At(int step)
                {
                    var (sin, cos) = MathF.SinCos(step * 0.72f + 0.4f);
                    return new Vector3((0.11f + step * 0.014f) * side, 0.74f + sin * 0.1f, 0.32f - cos * 0.1f) * k;
                }
                // Each limb ends as thick as the next one begins: the first runs from 0.042 to
                // 0.038, the second from 0.038 to 0.034. Both figures must change together, or the
                // horn gets steps.
                horn.Limb(At(i), At(i + 1), (0.042f - i * 0.004f) * k, (0.038f - i * 0.004f) * k);
            }
            all.Add(horn.Build(0.026f * k, 200, Rgb(0xF0B84A)));
        }
        Beasts.Eyes(all, rig["Head"], new Vector3(0, 0.735f, 0.515f) * k, 0.058f * k, 0.022f * k);
        if (saddled)
        {
            // The saddle exists at one size only, so its places are already those of the grown ram
            // and take no k. If the mount's k changes, they must be moved by hand.
            all.Add(new Sculpture { Blend = 0.03f }.On(rig["Body"]).Ellipsoid(new(0, 1.05f, -0.05f), new(0.24f, 0.07f, 0.26f))
                .Ellipsoid(new(0, 1.12f, -0.28f), new(0.16f, 0.09f, 0.05f))
                .Bell(new(0, 0.72f, -0.05f), 0.05f, 0.43f, 0.43f, 0.02f).Build(0.045f, 420, Rgb(0xC9453F)));
        }
        return new ModelDraft().On(rig).Add("Body", all).Walks(saddled ? 0.55f : 0.62f, 30);
    }

    private static ModelDraft Puddling()
    {
        Rig rig = Beasts.Hopper(0.24f);
        int body = rig["Body"];
        var all = new Surface();
        // A round drop with a bent tip. The paint goes by height and reaches its light end at
        // 0.42, the top of the round part, so the tip lies beyond the end of the scale.
        all.Add(new Sculpture { Blend = 0.08f }.On(body).Ellipsoid(new(0, 0.21f, 0), new(0.25f, 0.21f, 0.24f))
            .Limb(new(0, 0.34f, 0), new(0.04f, 0.52f, -0.03f), 0.1f, 0.015f)
            .Build(0.032f, 560, Rgb(0x5CB8E8))
            .Paint((at, normal, color) => Paints.Mix(Rgb(0x2F7FC4), Rgb(0xA6E6FA), at.Y / 0.42f)));
        all.Add(Solids.Ellipsoid(new(0.105f, 0.345f, 0.13f), new(0.035f, 0.05f, 0.02f), Vector3.One, 8, 5), bone: body);
        // The leaf is tilted around its own middle before it is carried to the tip of the drop.
        all.Add(Solids.Ellipsoid(Vector3.Zero, new(0.12f, 0.01f, 0.055f), Rgb(0x7CC45A), 8, 3),
            Matrix4x4.CreateRotationZ(0.35f) * Matrix4x4.CreateTranslation(0.12f, 0.54f, -0.03f), body);
        Beasts.Eyes(all, body, new(0, 0.24f, 0.225f), 0.085f, 0.034f, 20);
        all.Add(Solids.Ellipsoid(new(0, 0.165f, 0.232f), new(0.03f, 0.014f, 0.012f), Rgb(0x1F4E80), 8, 4), bone: body);
        return new ModelDraft().On(rig).Add("Body", all).Hops();
    }

    private static ModelDraft ThornFox(bool saddled)
    {
        float k = saddled ? 1.7f : 1;
        Rig rig = Beasts.FourLegs(0.4f * k, 0.2f * k, 0.09f * k, 0.56f * k, 0.33f * k, saddled);
        var all = new Surface();
        Vector3 fur = saddled ? Rgb(0x7C5BC2) : Rgb(0xE0703A), cream = Rgb(0xFFF0DC);
        // The paint goes by height first: all below 0.12 times k, which only the legs reach,
        // becomes a dark sock. Above that, faces that look down take nine tenths of cream, which
        // gives a pale belly and chin. The height needs k because this skin is shaped at its final
        // size.
        all.Add(new Sculpture { Blend = 0.05f * k }.On(rig["Body"])
            .Limb(new Vector3(0, 0.42f, 0.2f) * k, new Vector3(0, 0.4f, -0.22f) * k, 0.125f * k, 0.11f * k)
            .On(rig["Head"]).Limb(new Vector3(0, 0.45f, 0.24f) * k, new Vector3(0, 0.56f, 0.33f) * k, 0.09f * k, 0.09f * k)
            .Ellipsoid(new Vector3(0, 0.585f, 0.37f) * k, new Vector3(0.125f, 0.11f, 0.115f) * k)
            .Limb(new Vector3(0, 0.555f, 0.45f) * k, new Vector3(0, 0.54f, 0.56f) * k, 0.055f * k, 0.022f * k)
            .Twice((s, side) => s.Limb(new Vector3(0.075f * side, 0.66f, 0.34f) * k,
                new Vector3(0.11f * side, 0.80f, 0.31f) * k, 0.045f * k, 0.012f * k)
                .Leg(rig, "LegF", side, new Vector3(0.085f, 0.33f, 0.19f) * k, new Vector3(0.09f, 0.04f, 0.2f) * k,
                    0.046f * k, 0.032f * k)
                .Leg(rig, "LegB", side, new Vector3(0.085f, 0.33f, -0.2f) * k, new Vector3(0.09f, 0.04f, -0.2f) * k,
                    0.055f * k, 0.034f * k).On(rig["Head"]))
            .Build(0.031f * k, 1050, fur).Paint((at, normal, color) => at.Y < 0.12f * k
                ? Rgb(0x4A3340) : Paints.Mix(color, cream, normal.Y < -0.55f ? 0.9f : 0)));
        // Carried upright: a shadow is as wide as its figure is long.
        static Vector3 Curl(float at) => new(0, 0.44f + at * 0.08f, -0.33f - MathF.Sin(at * 0.8f) * 0.05f);
        var tail = new Sculpture { Blend = 0.05f * k }.On(rig["Tail"]);
        for (int i = 0; i < 5; i++)
            tail.Ball(Curl(i) * k, (0.075f + MathF.Sin(i * 0.75f) * 0.05f) * k);
        all.Add(tail.Build(0.036f * k, 300, Rgb(0x5B8F45)));
        for (int i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.2f);
            // The blossoms climb from 0.5 to 3.86 along the curl, within the tail's 0 to 4, and
            // stand 0.11 off its middle line.
            all.Add(Solids.Ellipsoid((Curl(0.5f + i * 0.42f) + new Vector3(cos, 0, sin) * 0.11f) * k,
                new Vector3(0.022f) * k, Rgb(i % 2 == 0 ? 0xF06BA0u : 0xFFD3E6u), 6, 4), bone: rig["Tail"]);
        }
        Beasts.Eyes(all, rig["Head"], new Vector3(0, 0.60f, 0.462f) * k, 0.062f * k, 0.022f * k);
        all.Add(Solids.Ellipsoid(new Vector3(0, 0.55f, 0.582f) * k, new Vector3(0.022f, 0.018f, 0.016f) * k,
            Rgb(0x2A2030), 6, 4), bone: rig["Head"]);
        if (saddled)
        {
            // As with the ram, these are places on the grown animal, without k.
            all.Add(new Sculpture { Blend = 0.03f }.On(rig["Body"]).Ellipsoid(new(0, 0.88f, -0.02f), new(0.19f, 0.06f, 0.24f))
                .Ellipsoid(new(0, 0.95f, -0.24f), new(0.13f, 0.08f, 0.045f))
                .Build(0.045f, 300, Rgb(0xF2C75C)));
        }
        return new ModelDraft().On(rig).Add("Body", all).Walks(saddled ? 0.45f : 0.5f, 38);
    }

    private static ModelDraft CobbleSnail()
    {
        Rig rig = Beasts.Hopper(0.3f);
        int body = rig["Body"];
        var all = new Surface();
        all.Add(new Sculpture { Blend = 0.05f }.On(body).Limb(new(0, 0.08f, -0.34f), new(0, 0.1f, 0.3f), 0.07f, 0.1f)
            .Limb(new(0, 0.12f, 0.3f), new(0, 0.36f, 0.42f), 0.09f, 0.085f)
            .Twice((s, side) => s.Limb(new(0.05f * side, 0.4f, 0.42f), new(0.085f * side, 0.56f, 0.46f), 0.025f, 0.02f))
            .Build(0.032f, 480, Rgb(0xC9A9C9)));
        // The blend is far smaller than the body's 0.05, so the stones stay apart to the eye
        // instead of melting into a smooth dome.
        var shell = new Sculpture { Blend = 0.016f }.On(body);
        for (int i = 0; i < 30; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            // Goes from -0.5 up to 1, where the circle shrinks to a point and the last stone sits
            // on top. Rounding could carry it past 1, and Max then keeps the root from giving NaN.
            float up = -0.5f + i / 29f * 1.5f, flat = MathF.Sqrt(MathF.Max(0, 1 - up * up));
            shell.Ball(new Vector3(0, 0.36f, -0.06f) + new Vector3(cos * flat * 0.2f, up * 0.23f, sin * flat * 0.25f), 0.082f);
        }
        // Adding the height to the angle around the shell's middle winds the bands into a spiral,
        // which comes round again after about 0.24 of height. The jump of Atan2 by a full turn
        // leaves no seam, since the sine repeats there. The last factor mottles the stones between
        // 0.88 and 1.
        all.Add(shell.Build(0.032f, 720, Rgb(0xD98A5A)).Paint((at, normal, color) =>
            Paints.Mix(Rgb(0xA8524A),
                MathF.Sin(MathF.Atan2(at.Z + 0.06f, at.X) + (at.Y - 0.36f) * 26) > 0.2f ? Rgb(0xFFE0A8) : Rgb(0xF0956A),
                normal.Y * 0.5f + 0.6f)
                * (0.94f + 0.06f * MathF.Sin(at.X * 40 + at.Y * 31 + at.Z * 23))));
        // The eyes sit at the ends of the stalks, which stop at 0.085 to each side, 0.56 high;
        // move both together.
        Beasts.Eyes(all, body, new(0, 0.58f, 0.475f), 0.086f, 0.024f, 10);
        return new ModelDraft().On(rig).Add("Body", all).Hops(0.02f);
    }

    private static ModelDraft Sootling()
    {
        Rig rig = Beasts.Hopper(0.26f);
        int body = rig["Body"];
        var soot = new Sculpture { Blend = 0.05f }.On(body).Ball(new(0, 0.25f, 0), 0.2f);
        for (int i = 0; i < 18; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            float up = -0.75f + i / 17f * 1.65f, flat = MathF.Sqrt(MathF.Max(0, 1 - up * up));
            // Up and flat make this a vector of length 1, so the figures below are plain distances
            // from the middle. Each spike starts at 0.15, inside the ball of 0.2, and ends at
            // 0.31.
            Vector3 way = new(cos * flat, up, sin * flat);
            soot.Limb(new Vector3(0, 0.25f, 0) + way * 0.15f, new Vector3(0, 0.25f, 0) + way * 0.31f, 0.05f, 0.01f);
        }
        // The ember colour grows with the distance from the middle: the share is about 0.2 on the
        // ball and 0.6 at the tips of the spikes.
        var all = new Surface().Add(soot.Build(0.03f, 900, Rgb(0x3A3350)).Paint((at, normal, color) =>
            Paints.Mix(Rgb(0x241F38), Rgb(0xF07A3C), (at - new Vector3(0, 0.25f, 0)).Length() * 3.6f - 0.5f)));
        foreach (float side in (ReadOnlySpan<float>)[1, -1])
        {
            all.Add(Solids.Ellipsoid(new(0.075f * side, 0.28f, 0.215f), new(0.055f, 0.065f, 0.03f), Vector3.One, 10, 6),
                bone: body);
            // The pupil stands about 0.01 out of the white, or it would be hidden inside it.
            all.Add(Solids.Ellipsoid(new(0.07f * side, 0.275f, 0.242f), new(0.022f, 0.028f, 0.012f), Rgb(0x1A1526), 8, 4),
                bone: body);
        }
        return new ModelDraft().On(rig).Add("Body", all).Hops(0.16f);
    }

    private static ModelDraft GrumbleStump()
    {
        Rig rig = Beasts.FourLegs(0.7f, 0.28f, 0.36f, 1.3f, 0.1f);
        int body = rig["Body"], head = rig["Head"];
        var all = new Surface();
        var wood = new Sculpture { Blend = 0.1f }.On(body).Bell(new(0, 0.45f, 0), 1.3f, 0.62f, 0.5f, 0.08f);
        wood.Twice((s, side) => s.Limb(new(0.45f * side, 1.25f, 0.05f), new(0.95f * side, 1.05f, 0.2f), 0.14f, 0.1f)
            .Limb(new(0.95f * side, 1.05f, 0.2f), new(1.0f * side, 0.62f, 0.42f), 0.1f, 0.14f)
            .Leg(rig, "LegF", side, new(0.36f, 0.55f, 0.26f), new(0.5f, 0.08f, 0.42f), 0.17f, 0.09f)
            .Leg(rig, "LegB", side, new(0.36f, 0.55f, -0.26f), new(0.5f, 0.08f, -0.42f), 0.17f, 0.09f).On(body));
        wood.Carve(mouth => mouth.Ellipsoid(new(0, 0.95f, 0.62f), new(0.3f, 0.1f, 0.2f)));
        // Bark in 14 ridges around the trunk. The number must stay whole, so that the pattern
        // meets itself where Atan2 jumps. The wood darkens to 0.8 at the ground and has its full
        // colour from a height of 1.
        all.Add(wood.Build(0.07f, 1500, Rgb(0x8A6242)).Paint((at, normal, color) =>
            Paints.Mix(Rgb(0x5E4030), Rgb(0xA87B52), 0.5f + 0.5f * MathF.Sin(MathF.Atan2(at.X, at.Z) * 14))
                * (0.8f + 0.2f * Math.Clamp(at.Y, 0, 1))));
        all.Add(Solids.Lathe(new(0, 1.745f, 0), Rgb(0xE2C08A), 16, false, new(0.44f, 0), new(0, 0.02f)), bone: body);
        // A raised ring on the cut face, set slightly higher than the disc below so that its crest
        // shows.
        all.Add(Solids.Lathe(new(0, 1.755f, 0), Rgb(0xB98C58), 16, false, new(0.28f, 0), new(0.24f, 0.014f), new(0.2f, 0)),
            bone: body);
        // Written out for each side because the tilt must change its sign too. The inner ends
        // point down, which makes the brows scowl.
        all.Add(new Sculpture { Blend = 0.05f }.On(body)
            .Ellipsoid(new(0.16f, 1.22f, 0.55f), new(0.2f, 0.055f, 0.08f), Quaternion.CreateFromAxisAngle(Vector3.UnitZ, 0.4f))
            .Ellipsoid(new(-0.16f, 1.22f, 0.55f), new(0.2f, 0.055f, 0.08f), Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -0.4f))
            .Build(0.05f, 200, Rgb(0x6FAE4B)));
        foreach (float side in (ReadOnlySpan<float>)[1, -1])
        {
            all.Add(Solids.Ellipsoid(new(0.2f * side, 1.12f, 0.54f), new(0.085f, 0.085f, 0.05f), Rgb(0xFFE27A), 10, 6),
                bone: body);
            all.Add(Solids.Ellipsoid(new(0.18f * side, 1.11f, 0.585f), new(0.032f, 0.045f, 0.02f), Rgb(0x2A2030), 8, 5),
                bone: body);
        }
        foreach (var (x, y, z, size) in (ReadOnlySpan<(float, float, float, float)>)[(0.42f, 1.74f, -0.05f, 0.16f),
            (0.3f, 1.74f, -0.28f, 0.11f), (-0.5f, 1.35f, -0.2f, 0.13f)])
        {
            // One size sets the whole mushroom. The stem ends at 1 times size and the cap starts
            // at 0.8, so the two overlap without a gap, and the top comes to 1.45 times size.
            all.Add(Solids.Lathe(new(x, y, z), Rgb(0xFFF0DC), 8, true, new(0.04f, 0), new(0.03f, size)), bone: body);
            all.Add(Solids.Lathe(new(x, y + size * 0.8f, z), Rgb(0xE8574F), 10, true, new(size, 0),
                new(size * 0.75f, size * 0.45f), new(0, size * 0.65f)), bone: body);
        }
        return new ModelDraft().On(rig).Add("Body", all).Walks(1.1f, 22);
    }
}
