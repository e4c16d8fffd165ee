/*
 * Tells how much ground each kind of prop takes up, and whether a given point lies on it. The
 * table maps the kind's name to a PropShape; Of reads it, with an empty shape for unknown names,
 * and Covers turns and scales that shape to fit one Prop. Place.Scatter uses Of as well, but only
 * the Radius, to keep new things at a distance from those already there.
 */
namespace OrrinKRAE.Content;

/// <summary>What a kind of thing covers on the ground: nobody walks there, and it throws a shadow.</summary>
/// <param name="Radius">Of a round thing.</param>
/// <param name="HalfX">Half the width and depth of a square one; 0 for round things.</param>
/// <param name="Shines">How far its light falls in the evening; a house shines out of its front.</param>
/// <param name="Leans">It is long and low, and lies as the ground does.</param>
public sealed record PropShape(float Radius, float HalfX = 0, float HalfZ = 0, bool Blocks = true, float Shines = 0,
    bool Floats = false, bool Leans = false);

public static class PropShapes
{
    /// <summary>
    /// Keys must match Prop.Kind exactly, capitals included. The first number is the radius, then
    /// come half the width and half the depth. Square kinds need a radius too, since Scatter
    /// measures its gap from it: a cart tests as 0.75 by 1.1 in Covers but keeps others away by 1.1
    /// all round. A kind entered twice raises no error; the later entry replaces the earlier one.
    /// </summary>
    private static readonly Dictionary<string, PropShape> Known = new()
    {
        ["gate"] = new(1.9f, 1.75f, 0.4f, Shines: 4),
        ["lighthouse"] = new(2.3f, Shines: 8),
        ["laundry"] = new(1.7f, 1.65f, 0.12f),
        ["nets"] = new(1.4f, 1.35f, 0.2f),
        ["trestleboat"] = new(2, 1, 1.8f),
        ["cart"] = new(1.1f, 0.75f, 1.1f),
        ["planter"] = new(0.7f, 0.65f, 0.28f, Leans: true),
        ["pole"] = new(0.15f),
        ["bunting"] = new(0.1f, Blocks: false),
        ["woodpile"] = new(1, 1, 0.5f, Leans: true),
        ["cabbages"] = new(1.6f, 1.5f, 1, Leans: true),
        ["hedge"] = new(1.2f, 1.15f, 0.4f, Leans: true),
        ["drywall"] = new(1.2f, 1.15f, 0.3f, Leans: true),
        ["table"] = new(1.1f, 1.1f, 0.6f),
        ["ship"] = new(2, 1.3f, 3.5f, Floats: true),
        ["bollard"] = new(0.2f),
        ["quay"] = new(0.5f, Blocks: false),
        ["pierside"] = new(0.5f, Blocks: false),
        ["crabpots"] = new(0.9f, 0.9f, 0.5f),
        ["signpost"] = new(0.25f),
        ["terracewall"] = new(1, 1, 0.5f),
        ["stairs"] = new(4, 4.25f, 4, Blocks: false),
        ["anchor"] = new(0.55f),
        ["cat"] = new(0.2f, Blocks: false),
        ["gull"] = new(0.2f, Blocks: false),
        ["gulls"] = new(0.1f, Blocks: false),
        ["butterflies"] = new(0.1f, Blocks: false),
        ["fireflies"] = new(0.1f, Blocks: false),
        ["leaffall"] = new(0.1f, Blocks: false),
        ["windmill"] = new(2.4f, Shines: 5),
        ["beehives"] = new(1.5f, 1.45f, 0.4f, Leans: true),
        ["haybale"] = new(0.8f, 0.7f, 0.6f),
        ["scarecrow"] = new(0.3f),
        ["wheat"] = new(0.5f, Blocks: false),
        ["sunflowers"] = new(0.8f, 0.8f, 0.3f, Leans: true),
        ["lupins"] = new(0.5f, Blocks: false),
        ["poppies"] = new(0.5f, Blocks: false),
        ["picnic"] = new(1.1f, Blocks: false, Leans: true),
        ["lilies"] = new(0.5f, Blocks: false, Floats: true),
        ["jetty"] = new(0.5f, 0.95f, 2.1f, Blocks: false),
        ["fallentree"] = new(2.5f, 2.4f, 0.45f, Leans: true),
        ["bigshroom"] = new(0.9f),
        ["glowshroom"] = new(0.9f, Shines: 3.5f),
        ["lantern"] = new(0.25f, Shines: 4.5f),
        ["runestone"] = new(0.6f, 0.55f, 0.3f),
        ["treehouse"] = new(1.9f, Shines: 5),
        ["birch"] = new(0.4f),
        ["oak"] = new(0.6f),
        ["blossom"] = new(0.5f),
        ["mossrock"] = new(0.9f),
        ["cask"] = new(1.1f, 0.85f, 0.95f),
        ["rug"] = new(0.5f, Blocks: false),
        ["cellarwall"] = new(2, 2, 0.5f, Shines: 3),
        ["books"] = new(0.35f),
        ["house_a"] = new(4.2f, 3.4f, 2.9f, Shines: 3.6f),
        ["house_b"] = new(3.8f, 3.0f, 2.7f, Shines: 3.4f),
        ["house_c"] = new(5.2f, 4.4f, 3.3f, Shines: 4.5f),
        ["kitchenstall"] = new(1.9f, 1.5f, 0.8f),
        ["weaponstall"] = new(1.9f, 1.5f, 0.8f),
        ["tree"] = new(0.55f),
        ["pine"] = new(0.5f),
        ["oldtree"] = new(1.0f),
        ["bush"] = new(0.7f),
        ["rock"] = new(0.9f),
        ["mushrooms"] = new(0.4f, Blocks: false),
        ["lamp"] = new(0.3f, Shines: 4.5f),
        ["barrel"] = new(0.45f),
        ["crate"] = new(0.6f, 0.5f, 0.5f),
        ["well"] = new(1.0f),
        ["fountain"] = new(2.6f),
        ["bench"] = new(0.9f, 0.9f, 0.35f, Leans: true),
        ["fence"] = new(1.1f, 1.05f, 0.15f, Leans: true),
        ["board"] = new(0.9f, 0.85f, 0.2f),
        ["letterbox"] = new(0.5f),
        ["boat"] = new(1.8f, 0.9f, 1.9f, Floats: true),
        ["column"] = new(0.6f),
        ["stump"] = new(0.6f),
        ["log"] = new(1.2f, 1.1f, 0.3f, Leans: true),
        ["ruinwall"] = new(2.1f, 2f, 0.45f),
        ["postwall"] = new(2.1f, 2f, 0.45f),
        ["counter"] = new(1.4f, 1.3f, 0.4f),
        ["tent"] = new(1.8f, 1.5f, 1.5f),
        ["campfire"] = new(0.7f, Shines: 4.5f),
        ["shelf"] = new(1.1f, 1f, 0.35f),
        ["candles"] = new(0.35f, Shines: 3.5f),
        ["balloon"] = new(1.2f),
    };

    /// <summary>
    /// The only way here to tell a missing kind from a known one, because Of answers with a shape
    /// in both cases.
    /// </summary>
    public static bool Has(string kind) => Known.ContainsKey(kind);

    /// <summary>Places are made before anybody can tell that a kind is missing; <see cref="NameCheck"/> does.</summary>
    public static PropShape Of(string kind) => Known.GetValueOrDefault(kind) ?? new PropShape(0);

    /// <summary>Does a thing cover a point, with a little room around it?</summary>
    public static bool Covers(Prop prop, float x, float z, float room)
    {
        // Blocks is not looked at: a "bunting" covers its small circle although it blocks nobody.
        // Callers who care about walking have to ask for Blocks themselves. An unknown kind has
        // radius 0 and so covers just the points nearer than room.
        PropShape shape = Of(prop.Kind);
        float dx = x - prop.X, dz = z - prop.Z;
        // HalfX alone decides between round and square, so a square kind must have it above 0. Yaw
        // doesn't matter for a circle.
        if (shape.HalfX == 0)
            return MathF.Sqrt(dx * dx + dz * dz) < shape.Radius * prop.Scale + room;
        // Turns the offset back by the prop's yaw, so that the box can be tested along its own
        // axes. A hedge at yaw 90 with a point at dx 0, dz 1 gives across -1 and along 0: within
        // 1.15 and 0.4, so covered. With dx 1, dz 0 along becomes 1, and the point is outside.
        var (sin, cos) = MathF.SinCos(prop.Yaw * MathF.PI / 180);
        float across = dx * cos - dz * sin, along = dx * sin + dz * cos;
        // Room is added after scaling, so it stays the same distance for large and small props: a
        // crate of scale 2 with room 0.3 reaches 0.5 * 2 + 0.3 = 1.3 to each side. A point exactly
        // on the edge is outside.
        return MathF.Abs(across) < shape.HalfX * prop.Scale + room && MathF.Abs(along) < shape.HalfZ * prop.Scale + room;
    }
}
