/*
 * Gives the extra nodes that bring a thing to life: particle clouds, glowing meshes, and baked
 * meshes with a rhythm of their own. Of picks them by kind and builds them anew, while RhythmOf
 * moves the thing as a whole. Clouds carry no mesh, only settings in the node's extras; halos and
 * beams are coloured fans that fade to black. Nodes name their parent by its index in the list, so
 * the order within a flock matters.
 */
using System.Numerics;
using System.Text.Json.Nodes;

namespace OrrinKRAE.Content;

/// <summary>What moves, smokes and glows about the things of a place, each piece around the foot of its thing.</summary>
public static class LiveParts
{
    /// <summary>
    /// A fixed direction from the ground to the eye. Halos are built flat against it and do not
    /// turn later, so they fit only this one view.
    /// </summary>
    private static readonly Vector3 ToEye = Vector3.Normalize(new Vector3(-0.353f, 0.788f, -0.504f));

    /// <summary>
    /// A kind that is not listed gets no nodes. The second flock of butterflies is handed the list
    /// of the first, since parents are indices into the list that is returned: three flyers of four
    /// nodes fill 0 to 11, so the next flock starts at 12.
    /// </summary>
    public static IEnumerable<ModelDraft.Node> Of(string kind) => kind switch
    {
        "house_a" => [Smoke(1.6f, 6.3f, -0.84f)],
        "house_b" => [Smoke(1.38f, 5.9f, -0.77f)],
        "house_c" => [Smoke(2.15f, 7.3f, -0.98f)],
        "lamp" => [Halo(0, 2.45f, 0, 0.95f, 0xFFB45A)],
        "lantern" => [Halo(0.95f, 1.5f, 0, 1.0f, 0xFFB45A)],
        "candles" => [Halo(0, 0.65f, 0, 0.8f, 0xFFA03C)],
        "cellarwall" => [Halo(0, 1.5f, 0.2f, 0.8f, 0xFFA03C)],
        "glowshroom" => [Halo(0, 1.1f, 0, 1.3f, 0x3FA890)],
        "bigshroom" => [Halo(0, 1.1f, 0, 1.2f, 0x7A5AC0)],
        "runestone" => [Halo(0, 1.2f, 0.3f, 1.1f, 0x5A9AD0)],
        "campfire" => [Halo(0, 0.5f, 0, 1.5f, 0xFF8A3C),
            Cloud(0, 0.5f, 0, 0xFFD257, 0xFF6A2C, rate: 9, life: 1.1f, speed: 1.2f, size: 0.1f, end: 0.02f, radius: 0.25f),
            Smoke(0, 1.2f, 0)],
        "lighthouse" => [Halo(0, 8.5f, 0, 2.4f, 0xFFC870), Beam()],
        "windmill" => [new ModelDraft.Node("sails", -1, new(0, 5.9f, 2.15f))
        {
            // The sails are built around the origin, so the node's own place is the point they
            // turn about. It must stay in line with the axle in MeadowProps.Windmill.
            Mesh = MeadowProps.Sails(), Finish = Finish.Baked, Rhythm = Rhythm.Round(Vector3.UnitZ, 24)
        }],
        "laundry" => Enumerable.Range(0, 4).Select(Washing),
        "fountain" =>
        [
            Cloud(0, 2.4f, 0, 0xFFFFFF, 0x9ADCF5, rate: 26, life: 0.9f, speed: 1.9f, size: 0.13f, end: 0.06f, gravity: 5,
                spread: 0.35f),
            Cloud(0, 0.5f, 0, 0xDFF6FF, 0x9ADCF5, rate: 7, life: 0.7f, speed: 0.5f, size: 0.12f, end: 0.02f, radius: 1.7f)
        ],
        "beehives" => [Cloud(0, 0.9f, 0.5f, 0xFFD257, 0x6B4733, rate: 6, life: 1.6f, speed: 0.5f, size: 0.07f, end: 0.05f,
            radius: 0.9f, spread: 1, adds: false)],
        "gulls" => Flock([], 3, 7, 3, 14, ShoreProps.Gull(folded: false), 0.3f, 0xFFFFFF, 0.9f),
        "butterflies" => Flock(Flock([], 3, 1.1f, 0.75f, 46, null, 0.16f, 0xFFB24A, 0.22f), 2, 0.7f, 1.0f, -60, null, 0.14f,
            0xB9A2FF, 0.18f),
        "fireflies" => [Cloud(0, 0.8f, 0, 0xFFE98A, 0xB8E060, rate: 2.4f, life: 4.5f, speed: 0.25f, size: 0.14f, end: 0.04f,
            radius: 4, spread: 1)],
        "leaffall" => [Cloud(0, 4.2f, 0, 0xF0A84A, 0xD0703A, rate: 1.1f, life: 5, speed: 0.35f, size: 0.13f, end: 0.13f,
            radius: 2.4f, gravity: 0.9f, spread: 1, adds: false)],
        _ => [],
    };

    /// <summary>How a whole thing moves, if it does.</summary>
    public static Rhythm? RhythmOf(string kind) => kind switch
    {
        "boat" or "ship" => Rhythm.Swing(3.6f, new(1.5f, 0, 3), rise: 0.05f),
        "balloon" => Rhythm.Swing(5, new(1.5f, 0, 2), rise: 0.12f),
        _ => null,
    };

    /// <summary>
    /// Puffs grow from 0.35 to 1.5 while their colour thins out, and adds is off so that they cover
    /// what lies behind instead of lighting it up.
    /// </summary>
    private static ModelDraft.Node Smoke(float x, float y, float z) =>
        Cloud(x, y, z, 0xF3E6EA, 0xC9B4CC, rate: 1.3f, life: 4.2f, speed: 0.7f, size: 0.35f, end: 1.5f, gravity: -0.1f,
            spread: 0.12f, adds: false, alpha: 0.5f);

    /// <summary>
    /// An empty node whose extras hold the settings under "particles"; the key names are what the
    /// reader looks for. The end colour has alpha 0 whatever alpha is given, so particles fade out
    /// instead of vanishing at once. Duration, loop, drag and inWorld are the same for all clouds.
    /// </summary>
    private static ModelDraft.Node Cloud(float x, float y, float z, uint from, uint to, float rate, float life, float speed,
        float size, float end, float radius = 0.05f, float gravity = 0, float spread = 0.2f, bool adds = true, float alpha = 1) =>
        new("cloud", -1, new(x, y, z))
        {
            Extras = new JsonObject
            {
                ["particles"] = new JsonObject
                {
                    ["duration"] = 1, ["lifetime"] = life, ["loop"] = true, ["rate"] = rate, ["speed"] = speed,
                    ["radius"] = radius, ["spread"] = spread, ["gravity"] = gravity, ["drag"] = 0.4, ["startSize"] = size,
                    ["endSize"] = end,
                    ["startColor"] = Effects.Rgba(from, alpha), ["endColor"] = Effects.Rgba(to, 0), ["adds"] = adds,
                    ["inWorld"] = false,
                },
            },
        };

    /// <summary>A soft light that always faces the eye.</summary>
    private static ModelDraft.Node Halo(float x, float y, float z, float size, uint color)
    {
        var light = new Surface();
        // Up is square to both the view and Eye.Right, so the two span a disc that faces the eye.
        // The cross product may point down, depending on the order of its factors, and is then
        // turned over.
        Vector3 up = Vector3.Cross(ToEye, Eye.Right), warm = Paints.Rgb(color);
        up = up.Y < 0 ? -up : up;
        const int Parts = 12;
        for (int i = 0; i < Parts; i++)
        {
            Vector3 Rim(int step, float far)
            {
                var (sin, cos) = MathF.SinCos(step * MathF.Tau / Parts);
                // The whole disc is moved 0.35 towards the eye, so that the lamp or flame in its
                // middle does not cut through it.
                return (Eye.Right * cos + up * sin) * size * far + ToEye * 0.35f;
            }
            // Two rings make the falloff: 0.62 of the colour in the middle, 0.24 at 0.35 of the
            // size, and black at the rim, where a glow adds nothing. In the inner ring the first
            // and last corner are the same point, so one of the strip's two triangles is empty.
            Strip(light, Rim(i, 0), Rim(i, 0.35f), Rim(i + 1, 0.35f), Rim(i + 1, 0), warm * 0.62f, warm * 0.24f);
            Strip(light, Rim(i, 0.35f), Rim(i, 1), Rim(i + 1, 1), Rim(i + 1, 0.35f), warm * 0.24f, Vector3.Zero);
        }
        return new ModelDraft.Node("halo", -1, new(x, y, z)) { Mesh = light, Finish = Finish.Glow };
    }

    /// <summary>
    /// Lays a four-sided patch from a round to d, with the inner colour on a and d and the outer on
    /// b and c. Callers pass the same point for a and d to get a single triangle. The normal is
    /// just up, as these patches glow and are not shaded by their slope.
    /// </summary>
    private static void Strip(Surface into, Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 inner, Vector3 outer)
    {
        int first = into.Positions.Count;
        foreach (var (at, color) in (ReadOnlySpan<(Vector3, Vector3)>)[(a, inner), (b, outer), (c, outer), (d, inner)])
            into.Corner(at, Vector3.UnitY, color);
        into.Indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
    }

    /// <summary>Two long rays that go round.</summary>
    private static ModelDraft.Node Beam()
    {
        var rays = new Surface();
        Vector3 light = Paints.Rgb(0xFFDC9A) * 0.42f;
        foreach (float side in (ReadOnlySpan<float>)[-1, 1])
        {
            // Bright in the middle near the lamp, and nothing at the rims.
            Vector3 lamp = new(side * 0.5f, 0, 0), far = new(side * 17, -1, 0);
            // Each half of a ray is a fan from the lamp, the only bright corner. The first
            // triangle starts 0.288 beside the lamp, so the ray has some width at its root; the
            // second fills in towards the middle line. The far end lies 1 lower than the lamp.
            foreach (float wide in (ReadOnlySpan<float>)[-2.4f, 2.4f])
            {
                Vector3 rim = far + new Vector3(0, 0, wide);
                Strip(rays, lamp, lamp + new Vector3(0, 0, wide * 0.12f), rim, lamp, light, Vector3.Zero);
                Strip(rays, lamp, rim, far, lamp, light, Vector3.Zero);
            }
        }
        return new ModelDraft.Node("beam", -1, new(0, 8.5f, 0))
        {
            Mesh = rays, Finish = Finish.Glow, Rhythm = Rhythm.Round(Vector3.UnitY, 22)
        };
    }

    /// <summary>Shirts, a sheet and a sock.</summary>
    private static ModelDraft.Node Washing(int i)
    {
        var cloth = new Surface();
        Vector3 color = Paints.Rgb((i % 4) switch { 0 => 0xFFF6E6u, 1 => 0xE8705Au, 2 => 0x6FA8D0u, _ => 0xFFD98Au });
        // The first piece is the sheet, 0.84 wide and 0.85 long; the others are 0.5 wide and 0.6
        // long.
        float half = i == 0 ? 0.42f : 0.25f, low = i == 0 ? -0.85f : -0.6f;
        Solids.Quad(cloth, new(half, 0, 0), new(-half, 0, 0), new(-half * 0.94f, low, 0.06f), new(half * 0.94f, low, 0.06f),
            color);
        foreach (float side in (ReadOnlySpan<float>)[-1, 1])
        {
            // Only pieces 1 and 3 get sleeves. The left one is a mirror image and so wound the
            // other way round, which is one reason the node is double-sided.
            if (i % 2 == 1)
                Solids.Quad(cloth, new(half * side, 0, 0), new(half * side * 1.8f, -0.26f, 0),
                    new(half * side * 1.5f, -0.36f, 0), new(half * side, -0.2f, 0), color * 0.92f);
        }
        // The cloth hangs down from y = 0, so the node sits on the line and the swing pivots
        // there. The two middle pieces hang 0.05 lower, as a line sags.
        return new ModelDraft.Node("washing", -1, new(-1.05f + i * 0.68f, 1.9f - (i is 1 or 2 ? 0.05f : 0), 0))
        {
            Mesh = cloth, Finish = Finish.Baked, DoubleSided = true,
            Rhythm = Rhythm.Swing(2.6f, new(13, 3, 0), phase: i * 0.13f)
        };
    }

    /// <summary>Some that fly in circles, with wings that beat.</summary>
    private static List<ModelDraft.Node> Flock(List<ModelDraft.Node> all, int count, float away, float high, float speed,
        Surface? body, float half, uint color, float beat)
    {
        for (int i = 0; i < count; i++)
        {
            // Adding away to the angle keeps two flocks of different width from starting in the
            // same directions.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / count + away);
            // Only x is shortened, by 0.7 for the first flyer and less for the later ones, so they
            // do not all keep to one circle.
            Vector3 at = new(sin * away * (0.7f + 0.3f * i / count), 0, cos * away);
            // Atan2 gives the direction outward from the middle; a quarter turn with the sign of
            // speed makes it the direction of flight. A flyer at (0, 0, r) with a positive speed
            // looks along +X, with a negative one along -X.
            Quaternion along = Quaternion.CreateFromAxisAngle(Vector3.UnitY,
                MathF.Atan2(at.X, at.Z) + MathF.CopySign(MathF.PI / 2, speed));
            int first = all.Count;
            // The first of three levels: this node turns at the middle, the flyer hangs on it at a
            // distance, and the wings hang on the flyer. Each flyer is 13 % slower than the one
            // before. The factor stays above 0 up to i = 7; beyond that a flyer would go round
            // against the way it faces.
            all.Add(new ModelDraft.Node("round", -1, new(0, high + i * 0.25f * high / 4, 0))
            {
                Rhythm = Rhythm.Round(Vector3.UnitY, speed * (1 - 0.13f * i))
            });
            // Butterflies have no body, so this node then only carries the wings.
            all.Add(new ModelDraft.Node("flyer", first, at)
            {
                Mesh = body, Finish = Finish.Baked, Turn = along, Rhythm = Rhythm.Swing(3 + i, rise: 0.12f * away)
            });
            foreach (float side in (ReadOnlySpan<float>)[-1, 1])
            {
                Surface wing = Wing(side, half, Paints.Rgb(color), butterfly: body is null);
                // The parent is the flyer just added after the round node, so nothing may be put
                // between the two. The sign of side makes both wings rise together.
                all.Add(new ModelDraft.Node("wing", first + 1, default)
                {
                    Mesh = wing, Finish = Finish.Baked, DoubleSided = true,
                    Rhythm = Rhythm.Swing(beat, new(0, 0, side * 38), phase: i * 0.3f)
                });
            }
        }
        return all;
    }

    /// <summary>A bird's wing in one piece, or a butterfly's in two with a dark rim.</summary>
    private static Surface Wing(float side, float half, Vector3 color, bool butterfly)
    {
        var wing = new Surface();
        void Part(Vector3 color, params ReadOnlySpan<(float Out, float Up, float Along)> corners)
        {
            Vector3 At((float Out, float Up, float Along) corner) =>
                new Vector3(side * corner.Out, corner.Up, corner.Along) * half;
            // Both look up, into the light.
            var (second, last) = side > 0 ? (1, 3) : (3, 1);
            Solids.Quad(wing, At(corners[0]), At(corners[second]), At(corners[2]), At(corners[last]), color);
        }
        if (!butterfly)
        {
            Part(color, (0, 0.44f, 0.5f), (1, 0.3f, 0.55f), (1.5f, 0.3f, -0.3f), (0, 0.44f, -0.45f));
            return wing;
        }
        Vector3 dark = color * 0.3f;
        // Each coloured patch lies 0.06 of half above a larger dark one, about 1 cm at half 0.16,
        // so the dark shows as a rim and the two do not flicker. The hind wing lies a little lower
        // than the fore wing for the same reason.
        Part(dark, (0.05f, 0.4f, 0.25f), (1.25f, 0.4f, 1.2f), (1.6f, 0.4f, 0.2f), (0.05f, 0.4f, -0.05f));
        Part(color, (0.1f, 0.46f, 0.22f), (1.12f, 0.46f, 0.98f), (1.36f, 0.46f, 0.26f), (0.1f, 0.46f, 0));
        Part(dark, (0.05f, 0.38f, -0.05f), (1.3f, 0.38f, -0.05f), (0.95f, 0.38f, -1.05f), (0.05f, 0.38f, -0.45f));
        Part(Vector3.Lerp(color, Vector3.One, 0.3f), (0.1f, 0.44f, -0.1f), (1.1f, 0.44f, -0.14f), (0.85f, 0.44f, -0.84f),
            (0.1f, 0.44f, -0.4f));
        return wing;
    }
}
