/*
 * Describes short lights and particle clouds as model drafts that hold data for the game to play.
 * Dots is the heart of it: it adds a node whose Extras carry the particle settings as JSON, and
 * Star, Ring and Trail are only Dots with chosen figures. Glowing adds a mesh with the glow finish
 * instead, for which Arc and Bolt make two of the shapes. The helpers all return the model, so an
 * effect in the list is a chain of them, and nothing is kept between effects.
 */
using System.Numerics;
using System.Text.Json.Nodes;

namespace OrrinKRAE.Content;

/// <summary>Short bright things: clouds of dots, glowing shapes and lines.</summary>
public static class Effects
{
    /// <summary>
    /// Colours stay plain numbers here because Dots takes them so; Rgba splits them into parts only
    /// when the JSON is written.
    /// </summary>
    private const uint Gold = 0xFFD257, Orange = 0xFF9A3D, Blue = 0x62C4FF, Water = 0x7AD7FF, Green = 0x9BE870, White = 0xFFFFFF,
        Violet = 0xB79BFF;

    /// <summary>
    /// Each entry builds its draft only when Make is called. Effects that pass once give a burst
    /// and leave loop off, so Dots writes a duration of 0.25; lasting ones give a rate with loop on
    /// and get a duration of 1. Ring makes that choice itself: 40 dots as a burst, or a rate of 40
    /// when it loops. Its life is 0.7 of the seconds given, so the usual half second gives 0.35.
    /// The beam alone writes its own Extras, a line with width and colour in place of a mesh.
    /// </summary>
    public static IEnumerable<(string Name, Func<ModelDraft> Make)> All =>
    [
        ("fx_hit", () => new ModelDraft().Star(Gold, 0.55f).Dots(White, Orange, burst: 14, speed: 3.2f, life: 0.3f, size: 0.16f)),
        ("fx_lighthit",
            () => new ModelDraft().Star(Gold, 0.5f).Dots(White, Gold, burst: 22, speed: 2.6f, life: 0.5f, size: 0.2f)),
        ("fx_waterhit", () => new ModelDraft().Dots(White, Water, burst: 18, speed: 3, life: 0.5f, size: 0.14f, gravity: 8)),
        ("fx_stormhit",
            () => new ModelDraft().Star(Blue, 0.7f).Dots(White, Violet, burst: 20, speed: 4, life: 0.3f, size: 0.15f)),
        ("fx_slash", () => new ModelDraft().Glowing(Arc(), 0, 0.05f, 0.25f)
            .Dots(White, Blue, burst: 10, speed: 2, life: 0.28f, size: 0.1f, spread: 50)),
        ("fx_pebble", () => new ModelDraft()
            .Add("Pebble", Solids.Ellipsoid(Vector3.Zero, new(0.09f, 0.075f, 0.1f), Paints.Rgb(0xB4A8C4), 8, 5))
            .Trail(White, 0x9A8FB0, 0.08f)),
        ("fx_lampbolt", () => new ModelDraft().Glowing(Solids.Ellipsoid(Vector3.Zero, new(0.13f), Paints.Rgb(0xFFF1B0), 10, 6))
            .Trail(Gold, Orange, 0.26f)),
        ("fx_firefly", () => new ModelDraft().Glowing(Solids.Ellipsoid(Vector3.Zero, new(0.07f), Paints.Rgb(0xFFF1B0), 8, 5))
            .Trail(Orange, Gold, 0.16f)),
        ("fx_splash",
            () => new ModelDraft().Ring(Water, 1.6f).Dots(White, Water, burst: 46, speed: 4.2f, life: 0.8f, size: 0.18f,
                gravity: 9, radius: 1, spread: 35)),
        ("fx_thump", () => new ModelDraft().Ring(0xE9C79A, 2.2f)
            .Dots(0xF3E2C4, 0xB99C7C, burst: 44, speed: 3, life: 0.7f, size: 0.34f, gravity: 2, radius: 1.6f, spread: 70,
                adds: false)),
        ("fx_sunspill",
            () => new ModelDraft().Ring(Gold, 2.2f).Dots(White, Orange, burst: 50, speed: 2.4f, life: 1, size: 0.24f,
                gravity: -1.5f, radius: 1.9f, spread: 10)),
        ("fx_thunder", () => new ModelDraft().Ring(Blue, 2.4f).Glowing(Bolt(), 0.02f, 0, 0)
            .Dots(White, Violet, burst: 44, speed: 5, life: 0.5f, size: 0.2f, radius: 1.2f)),
        ("fx_heal", () => new ModelDraft().Ring(Green, 0.9f)
            .Dots(White, Green, burst: 20, speed: 1.4f, life: 1, size: 0.16f, gravity: -0.6f, radius: 0.55f, spread: 5)),
        ("fx_bless", () => new ModelDraft().Ring(Gold, 0.9f)
            .Dots(White, Gold, burst: 24, speed: 2, life: 0.9f, size: 0.15f, gravity: -0.5f, radius: 0.5f, spread: 8)),
        ("fx_chant", () => new ModelDraft().Ring(Gold, 0.8f, 1.4f, loop: true)
            .Dots(Gold, Orange, rate: 22, speed: 1, life: 0.7f, size: 0.12f, radius: 0.75f, spread: 5, loop: true)),
        ("fx_levelup",
            () => new ModelDraft().Ring(Gold, 1.5f).Dots(White, Gold, burst: 60, speed: 3.2f, life: 1.5f, size: 0.2f,
                gravity: 1.5f, radius: 0.5f, spread: 18)),
        ("fx_pick", () =>
            new ModelDraft().Dots(White, Green, burst: 14, speed: 1.8f, life: 0.7f, size: 0.15f, gravity: 1, radius: 0.3f)),
        ("fx_snow", () => new ModelDraft().Dots(White, 0x8FB8EE, rate: 380, speed: 0.4f, life: 3, size: 0.34f, gravity: 2.1f,
            radius: 4.6f, loop: true, adds: false, world: true, at: new(0, 3.4f, 0))),
        ("fx_whistle", () => new ModelDraft().Ring(White, 0.7f).Dots(Gold, White, burst: 10, speed: 2.4f, life: 0.8f, size: 0.14f,
            gravity: -0.8f, radius: 0.2f, spread: 60)),
        ("fx_stack", () => new ModelDraft().Dots(White, Gold, burst: 12, speed: 1.6f, life: 0.6f, size: 0.14f, radius: 0.3f)),
        ("fx_mount_common_updown",
            () => new ModelDraft().Dots(White, 0xDDE6F5, burst: 34, speed: 2.4f, life: 0.7f, size: 0.5f, radius: 0.6f, spread: 75,
                adds: false)),
        ("fx_keep_fed",
            () => new ModelDraft().Dots(Orange, Gold, rate: 5, speed: 0.5f, life: 1.1f, size: 0.1f, radius: 0.35f, loop: true)),
        ("fx_keep_damp",
            () => new ModelDraft().Dots(White, Water, rate: 9, speed: 0.3f, life: 0.8f, size: 0.09f, gravity: 4, radius: 0.3f,
                loop: true)),
        ("fx_keep_glow",
            () => new ModelDraft().Dots(Gold, Orange, rate: 12, speed: 0.6f, life: 1, size: 0.15f, gravity: -0.3f, radius: 0.4f,
                loop: true)),
        ("fx_keep_storm", () => new ModelDraft().Ring(Blue, 0.7f, 1.2f, loop: true)
            .Dots(White, Blue, rate: 12, speed: 1.2f, life: 0.5f, size: 0.1f, radius: 0.6f, loop: true)),
        ("fx_keep_feet",
            () => new ModelDraft().Dots(White, Blue, rate: 12, speed: 0.2f, life: 0.5f, size: 0.16f, radius: 0.2f, loop: true,
                world: true)),
        ("fx_keep_guard",
            () => new ModelDraft().Dots(Gold, Orange, rate: 16, speed: 0.1f, life: 0.8f, size: 0.11f, radius: 0.6f, loop: true)),
        ("fx_beam", () => new ModelDraft().Add(new ModelDraft.Node("Line", -1, Vector3.Zero)
            { Extras = new JsonObject { ["line"] = new JsonObject { ["width"] = 0.26, ["color"] = Rgba(Gold, 0.95f) } } })
            .Dots(White, Gold, rate: 40, speed: 1.2f, life: 0.4f, size: 0.14f)),
    ];

    /// <summary>Quiet sparks around a thing that is worth a look.</summary>
    public static ModelDraft Sparkling(uint from, uint to, float radius, Vector3 at) =>
        new ModelDraft().Dots(from, to, rate: 8, speed: 0.7f, life: 1.3f, size: 0.12f, gravity: -0.2f, radius: radius, spread: 20,
            loop: true, at: at);

    /// <summary>
    /// Gives red, green, blue and alpha as four numbers. Dots calls it with alpha 1 for the start
    /// and 0 for the end, so the dots fade out. Each call makes a new array, and it has to: a
    /// JsonNode can have only one parent, and putting one array under two keys would throw.
    /// </summary>
    public static JsonArray Rgba(uint color, float alpha)
    {
        Vector3 c = Paints.Rgb(color);
        return [c.X, c.Y, c.Z, alpha];
    }

    /// <param name="spread">From straight up (0) to all sides (180).</param>
    public static ModelDraft Dots(this ModelDraft model, uint from, uint to, int burst = 0, float rate = 0, float speed = 1,
        float life = 0.5f, float size = 0.15f, float gravity = 0, float radius = 0.05f,
        float spread = 180, bool loop = false, bool adds = true, bool world = false, bool ring = false, Vector3 at = default) =>
        model.Add(new ModelDraft.Node("Dots", -1, at)
        {
            Extras = new JsonObject
            {
                ["particles"] = new JsonObject
                {
                    ["duration"] = loop ? 1 : 0.25, ["lifetime"] = life, ["loop"] = loop, ["rate"] = rate, ["burst"] = burst,
                    ["speed"] = speed, ["radius"] = radius, ["spread"] = spread / 180, ["ring"] = ring, ["gravity"] = gravity,
                    ["drag"] = 1.5, ["startSize"] = size, ["endSize"] = size * 0.2f, ["startColor"] = Rgba(from, 1),
                    ["endColor"] = Rgba(to, 0), ["adds"] = adds, ["inWorld"] = world,
                },
            },
        });

    /// <summary>Dots that stay behind something that flies.</summary>
    private static ModelDraft Trail(this ModelDraft model, uint from, uint to, float size) =>
        model.Dots(from, to, rate: 60, speed: 0.15f, life: 0.35f, size: size, loop: true, world: true);

    /// <summary>
    /// The mesh keeps its own middle at the origin, and x, y and z place the node. The slash, for
    /// one, is set 0.05 up and 0.25 forward this way.
    /// </summary>
    private static ModelDraft Glowing(this ModelDraft model, Surface mesh, float x = 0, float y = 0, float z = 0) =>
        model.Add(new ModelDraft.Node("Glow", -1, new(x, y, z)) { Mesh = mesh, Finish = Finish.Glow });

    /// <summary>One large dot that flashes.</summary>
    private static ModelDraft Star(this ModelDraft model, uint color, float size) =>
        model.Dots(color, White, burst: 1, speed: 0, life: 0.16f, size: size * 2, radius: 0);

    /// <summary>Dots on the ground that run outward in a circle.</summary>
    private static ModelDraft Ring(this ModelDraft model, uint color, float radius, float seconds = 0.5f, bool loop = false) =>
        model.Dots(White, color, burst: loop ? 0 : 40, rate: loop ? 40 : 0, speed: 0.4f, life: seconds * 0.7f, size: 0.2f,
            radius: radius, spread: 180, loop: loop, ring: true);

    /// <summary>
    /// A flat sickle for the slash, open towards the back and made of 14 quads between an outer
    /// edge at radius 1.05 and an inner edge that closes in on it at both ends.
    /// </summary>
    private static Surface Arc()
    {
        var arc = new Surface();
        const int Parts = 14;
        Vector3 Point(int i, float radius)
        {
            // Turns from -75 to 75 degrees. The f in 150f matters: with whole numbers the division
            // would cut off the fractions and the steps would be uneven.
            float turn = (-75 + 150f * i / Parts) * MathF.PI / 180;
            // The height depends on the turn alone and not on the radius, so both edges rise
            // together, from about -0.24 at one end to 0.24 at the other.
            return new Vector3(MathF.Sin(turn) * radius, MathF.Sin(turn) * 0.25f, MathF.Cos(turn) * radius);
        }
        for (int i = 0; i < Parts; i++)
        {
            // The width is 0.32 times a half wave: nothing at the ends, all of it at i 7, where
            // the inner edge comes to 0.73. The next width of one part is the first width of the
            // part after it, so the quads meet without gaps.
            float thin = MathF.Sin(MathF.PI * i / Parts), next = MathF.Sin(MathF.PI * (i + 1) / Parts);
            Solids.Quad(arc, Point(i, 1.05f), Point(i + 1, 1.05f), Point(i + 1, 1.05f - 0.32f * next),
                Point(i, 1.05f - 0.32f * thin), Paints.Rgb(0xBFE6FF));
        }
        return arc;
    }

    /// <summary>
    /// A zigzag from a height of 6 down to the origin, so the node's own place is the spot that is
    /// struck.
    /// </summary>
    private static Surface Bolt()
    {
        var bolt = new Surface();
        Vector3[] way = [new(0.2f, 6, 0), new(-0.25f, 4.4f, 0.1f), new(0.3f, 3, -0.1f), new(-0.15f, 1.6f, 0.1f), new(0, 0, 0)];
        // Five points make four pieces, so the loop stops one short of the last point.
        for (int i = 0; i + 1 < way.Length; i++)
        {
            // Each piece gets two ribbons that cross at a right angle, one wide along x and one
            // along z. With a single ribbon the bolt would shrink to a line when seen from its
            // edge.
            foreach (Vector3 side in (ReadOnlySpan<Vector3>)[new(0.11f, 0, 0), new(0, 0, 0.11f)])
                Solids.Quad(bolt, way[i] - side, way[i] + side, way[i + 1] + side * 0.9f, way[i + 1] - side * 0.9f,
                    Paints.Rgb(0xCFE8FF));
        }
        return bolt;
    }
}
