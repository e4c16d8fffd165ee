/*
 * Builds the materials and simple meshes once, so that units can share them instead of making
 * their own. The instance members belong to one Palette, while the shadow and the basic shapes are
 * static and common to all. Three helpers set up the materials: Make for plain colours, OnTop for
 * life bars and Glow for blended effects on or near the ground. Since the objects are shared,
 * changing one changes it for everything that uses it.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>The materials and shapes that all units share: plain bodies, life bars, rings and shadows.</summary>
public sealed class Palette
{
    private const float ShadowAlpha = 0.5f;
    private const int OnTopQueue = 3600;

    public Material Self { get; } = Make(0.35f, 0.75f, 1);
    public Material Player { get; } = Make(0.45f, 0.55f, 0.95f);
    public Material Monster { get; } = Make(0.95f, 0.42f, 0.38f);
    public Material Npc { get; } = Make(0.98f, 0.82f, 0.4f);
    public Material Gather { get; } = Make(0.5f, 0.9f, 0.55f);
    public Material Portal { get; } = Glow(new Color(0.6f, 0.8f, 1, 0.45f), Blend.One);
    public Material Dead { get; } = Make(0.4f, 0.4f, 0.42f);
    public Material Nose { get; } = Make(0.15f, 0.15f, 0.2f);
    public Material HpBack { get; } = OnTop(new Color(0.106f, 0.137f, 0.25f, 0.9f), OnTopQueue);
    /// <summary>
    /// One queue after the backing: without a depth test, distance can't keep the fill in front of
    /// it.
    /// </summary>
    public Material HpFill { get; } = OnTop(new Color(0.5f, 0.9f, 0.48f), OnTopQueue + 1);
    public Material HpEnemy { get; } = OnTop(new Color(1, 0.44f, 0.32f), OnTopQueue + 1);
    public Mesh BarMesh { get; } = Quad();
    public Material EnemyRing { get; } = Glow(new Color(1, 0.4f, 0.27f), Blend.OneMinusSourceAlpha);
    public Material FriendRing { get; } = Glow(new Color(1, 0.8f, 0.36f), Blend.OneMinusSourceAlpha);
    public Mesh RingMesh { get; } = Ring(64);

    public static Material ShadowMaterial { get; } = Glow(new Color(0.13f, 0.08f, 0.24f, ShadowAlpha), Blend.OneMinusSourceAlpha);
    public static Mesh ShadowDisc { get; } = Disc(32);

    public static Mesh Sphere { get; } = Shapes.Sphere();
    public static Mesh Capsule { get; } = Shapes.Capsule();
    public static Mesh Cylinder { get; } = Shapes.Cylinder();
    public static Mesh Cube { get; } = Shapes.Cube();

    private static Material Make(float r, float g, float b) => new() { Color = new Color(r, g, b) };

    /// <summary>
    /// No depth test, so that walls and bodies don't hide a bar.
    /// </summary>
    private static Material OnTop(Color color, int queue) => new()
    {
        Shading = Shading.Particle, Color = color, Blend = (Blend.SourceAlpha, Blend.OneMinusSourceAlpha),
        DepthTest = false, DoubleSided = true, Queue = queue,
    };

    /// <summary>
    /// The target factor decides the look: One adds the colour to what is behind, as for portals,
    /// while OneMinusSourceAlpha covers it, which a dark shadow needs.
    /// </summary>
    private static Material Glow(Color color, Blend target) => new()
    {
        Shading = Shading.Particle, Color = color, Blend = (Blend.SourceAlpha, target), DoubleSided = true,
        Queue = Material.Transparent,
    };

    /// <summary>
    /// One unit wide and high around its centre, so a bar's scale is its size. NamePlate relies on
    /// this: at half life a bar of 1.4 becomes 0.7 wide and moves by -0.35, which leaves its left
    /// end at -0.7.
    /// </summary>
    private static Mesh Quad() => new Mesh
    {
        Name = "hud bar",
        Positions = [new(-0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0), new(0.5f, -0.5f, 0)],
        Colors = [uint.MaxValue, uint.MaxValue, uint.MaxValue, uint.MaxValue],
        Indices = [0, 1, 2, 0, 2, 3],
    }.ComputeNormals().Measure();

    /// <summary>Four arcs on the ground with a dark rim, so that one sees them on sand as well as on moss.</summary>
    private static Mesh Ring(int segments)
    {
        // The rims run from the inside out, and the first and last have alpha 0, so both edges
        // fade away.
        Color light = Color.White, dark = new(0.25f, 0.12f, 0.3f);
        (float Radius, Color Color)[] rims =
        [
            (0.58f, light with { A = 0 }), (0.68f, light with { A = 0.22f }), (0.7f, light),
            (0.77f, light), (0.785f, dark with { A = 0.55f }), (0.86f, dark with { A = 0 }),
        ];
        var positions = new Vector3[segments * rims.Length];
        uint[] colors = new uint[positions.Length];
        var indices = new List<int>();
        for (int i = 0; i < positions.Length; i++)
        {
            int side = i / rims.Length, rim = i % rims.Length;
            // The doubled angle gives four bright stretches per turn. At 0 degrees the sine is 0
            // and -0.5 is raised to 0.12, a faint gap; at 45 degrees 2.5 is cut to 1. Full
            // strength lasts from 15 to 75 degrees in each quarter.
            float turn = side * MathF.Tau / segments, arc = Math.Clamp(MathF.Abs(MathF.Sin(turn * 2)) * 3 - 0.5f, 0.12f, 1);
            positions[i] = new Vector3(rims[rim].Radius * MathF.Cos(turn), 0, rims[rim].Radius * MathF.Sin(turn));
            colors[i] = (rims[rim].Color with { A = rims[rim].Color.A * arc }).Packed;
            // The same rim on the next side, wrapping at the end: with 64 sides and 6 rims, vertex
            // 380 is side 63, rim 2, and its neighbour is vertex 2.
            int next = (side + 1) % segments * rims.Length + rim;
            // The outermost rim has nothing beyond it; i + 1 would already be the next side's
            // innermost vertex.
            if (rim + 1 < rims.Length)
                indices.AddRange([i, i + 1, next + 1, i, next + 1, next]);
        }
        return new Mesh { Name = "target ring", Positions = positions, Colors = colors, Indices = [.. indices] }.ComputeNormals()
            .Measure();
    }

    /// <summary>A flat disc of radius 1 with a soft edge.</summary>
    private static Mesh Disc(int segments)
    {
        // Vertex 0 is the centre, followed by an inner and an outer vertex for each segment: 65
        // for 32 segments.
        var positions = new Vector3[segments * 2 + 1];
        uint[] colors = new uint[positions.Length];
        colors[0] = Color.White.Packed;
        var indices = new List<int>();
        for (int i = 0; i < segments; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / segments);
            // The last segment closes the circle: for i = 31 inner is 63 and outer 64, while the
            // next pair is 1 and 2 again.
            int inner = i * 2 + 1, outer = inner + 1, nextInner = (i + 1) % segments * 2 + 1, nextOuter = nextInner + 1;
            positions[inner] = new Vector3(0.6f * cos, 0, 0.6f * sin);
            positions[outer] = new Vector3(cos, 0, sin);
            colors[inner] = new Color(1, 1, 1, 0.85f).Packed;
            colors[outer] = new Color(1, 1, 1, 0).Packed;
            // One triangle from the centre to the inner circle, then two for the band in which the
            // alpha falls from 0.85 to 0.
            indices.AddRange([0, nextInner, inner, inner, nextInner, nextOuter, inner, nextOuter, outer]);
        }
        return new Mesh { Name = "blob shadow", Positions = positions, Colors = colors, Indices = [.. indices] }.ComputeNormals()
            .Measure();
    }
}
