namespace OrrinKRAE.Content;

/// <summary>What a kind of thing covers on the ground: nobody walks there, and it throws a shadow.</summary>
/// <param name="Radius">Of a round thing.</param>
/// <param name="HalfX">Half the width and depth of a square one; 0 for round things.</param>
/// <param name="Tall">How high it rises, for its shadow.</param>
public sealed record PropShape(float Radius, float HalfX = 0, float HalfZ = 0, float Tall = 1, bool Blocks = true);

public static class PropShapes
{
    private static readonly Dictionary<string, PropShape> Known = new()
    {
        ["house_a"] = new(4.2f, 3.4f, 2.9f, 5),
        ["house_b"] = new(3.8f, 3.0f, 2.7f, 5),
        ["house_c"] = new(5.2f, 4.4f, 3.3f, 6),
        ["stall"] = new(1.9f, 1.5f, 0.8f, 2.6f),
        ["tree"] = new(0.55f, Tall: 4),
        ["pine"] = new(0.5f, Tall: 4.6f),
        ["oldtree"] = new(1.0f, Tall: 6),
        ["bush"] = new(0.7f, Tall: 0.8f),
        ["rock"] = new(0.9f, Tall: 0.9f),
        ["pebble"] = new(0.25f, Tall: 0.2f, Blocks: false),
        ["flowers"] = new(0.5f, Tall: 0.1f, Blocks: false),
        ["grass"] = new(0.3f, Tall: 0.1f, Blocks: false),
        ["mushrooms"] = new(0.4f, Tall: 0.3f, Blocks: false),
        ["lamp"] = new(0.3f, Tall: 2.6f),
        ["barrel"] = new(0.45f, Tall: 0.9f),
        ["crate"] = new(0.6f, 0.5f, 0.5f, 0.9f),
        ["well"] = new(1.4f, Tall: 2),
        ["fountain"] = new(2.6f, Tall: 2.2f),
        ["bench"] = new(0.9f, 0.9f, 0.35f, 0.6f),
        ["fence"] = new(1.1f, 1.05f, 0.15f, 0.8f),
        ["board"] = new(0.9f, 0.85f, 0.2f, 1.7f),
        ["letterbox"] = new(0.5f, Tall: 1.6f),
        ["boat"] = new(1.8f, 0.9f, 1.9f, 0.8f),
        ["arch"] = new(2.2f, 2.1f, 0.5f, 3.8f, Blocks: false),
        ["column"] = new(0.6f, Tall: 3.4f),
        ["stump"] = new(0.6f, Tall: 0.6f),
        ["log"] = new(1.2f, 1.1f, 0.3f, 0.6f),
        ["ruinwall"] = new(2.1f, 2f, 0.45f, 2.4f),
        ["tent"] = new(1.8f, 1.5f, 1.5f, 2),
        ["campfire"] = new(0.7f, Tall: 0.5f),
        ["shelf"] = new(1.1f, 1f, 0.35f, 2),
        ["candles"] = new(0.35f, Tall: 0.8f),
        ["balloon"] = new(1.2f, Tall: 6),
        ["cellardoor"] = new(1.6f, Tall: 1.5f, Blocks: false),
    };

    public static PropShape Of(string kind) => Known[kind];

    /// <summary>Does a thing cover a point, with a little room around it?</summary>
    public static bool Covers(Prop prop, float x, float z, float room)
    {
        PropShape shape = Of(prop.Kind);
        float dx = x - prop.X, dz = z - prop.Z;
        if (shape.HalfX == 0)
            return MathF.Sqrt(dx * dx + dz * dz) < shape.Radius * prop.Scale + room;
        var (sin, cos) = MathF.SinCos(prop.Yaw * MathF.PI / 180);
        float across = dx * cos - dz * sin, along = dx * sin + dz * cos;
        return MathF.Abs(across) < shape.HalfX * prop.Scale + room && MathF.Abs(along) < shape.HalfZ * prop.Scale + room;
    }
}
