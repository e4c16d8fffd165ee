/*
 * Holds the movements people make while idle and builds the meshes of the tools for them. Moves
 * gives a length in seconds and a delegate for a name; Tools gives a file name and a delegate that
 * models the tool only when it is called. A movement starts from Stand and chains its turns on the
 * same Pose, so its result is whatever those calls leave there. The class itself ties no movement
 * to a tool, and "wave", for one, has none of its own name.
 */
using System.Numerics;
using static OrrinKRAE.Content.ClipDraft;

namespace OrrinKRAE.Content;

/// <summary>What people do while they wait for somebody to talk to: a movement each, and the tool for it.</summary>
public static class Work
{
    /// <summary>
    /// Built once and then shared, so the delegates keep no state and work only from the Pose and
    /// the t they get. Entries are set through the indexer: a repeated key would silently replace
    /// the earlier movement instead of throwing.
    /// </summary>
    public static IReadOnlyDictionary<string, (float Seconds, Action<Pose, float> Move)> Moves { get; } =
        new Dictionary<string, (float, Action<Pose, float>)>
        {
            ["hammer"] = (1.3f, (p, t) =>
            {
                // The last two numbers of up, 0.5 and 0.62, are also the first two of hit, so the
                // lift hands over to the blow. Change them together.
                float up = Bump(t, 0, 0.45f, 0.5f, 0.62f), hit = Bump(t, 0.5f, 0.62f, 0.7f, 0.95f);
                // Angles are a rest value plus a share of each bump. At rest ArmR is -45 and ForeR
                // -55; with only up at 1 they are -120 and -80, with only hit at 1 they are -35
                // and -25, so the blow swings beyond the rest position.
                Stand(p).Turn("Chest", 10 - 8 * up + 8 * hit).Turn("ArmR", -45 - 75 * up + 10 * hit, 0, -8)
                    .Turn("ForeR", -55 - 25 * up + 30 * hit).Turn("ArmL", -42, 0, 6).Turn("ForeL", -48).Turn("Head", 14);
            }
            ),
            ["stir"] = (1.8f, (p, t) => Stand(p).Turn("Chest", 8, 4 * Wave(t))
                .Turn("ArmR", -48 + 9 * Wave(t), 0, -4 + 9 * Wave(t, 0.25f)).Turn("ForeR", -42).Turn("ArmL", -12, 0, -24)
                .Turn("ForeL", -62).Turn("Head", 12, 4 * Wave(t))),
            ["write"] = (3.2f, (p, t) => Stand(p).Turn("Chest", 4).Turn("ArmL", -42, 0, 12).Turn("ForeL", -72)
                .Turn("ArmR", -44, 0, -14 + 4 * Wave(t)).Turn("ForeR", -74 + 3 * Wave(t * 7)).Turn("Head", 18, -4 + 5 * Wave(t))),
            ["read"] = (4, (p, t) => Stand(p).Turn("ArmL", -44, 0, 8).Turn("ForeL", -78)
                .Turn("ArmR", -44, 0, -8).Turn("ForeR", -78)
                .Turn("Head", 16 - 10 * Bump(t, 0.6f, 0.68f, 0.8f, 0.9f), 7 * Wave(t)).Turn("Chest", 2 * Wave(t))),
            ["watch"] = (5, (p, t) => Stand(p).Turn("Chest", -3, 16 * Wave(t)).Turn("ArmR", -112, 0, -16).Turn("ForeR", -88)
                .Turn("ArmL", 6, 0, -32).Turn("ForeL", -64).Turn("Head", -4, 12 * Wave(t))),
            ["sweep"] = (1.5f, (p, t) => Stand(p).Turn("Hips", 4, 10 * Wave(t)).Turn("Chest", 12, 14 * Wave(t))
                .Turn("ArmR", -44, 0, -14).Turn("ForeR", -38).Turn("ArmL", -34, 0, 16).Turn("ForeL", -52)
                .Turn("Head", 8, -12 * Wave(t))),
            ["fiddle"] = (1.2f, (p, t) => Stand(p).Turn("Hips", 0, 5 * Wave(t / 2), 3 * Wave(t)).Turn("ArmL", -72, 0, 10)
                .Turn("ForeL", -62).Turn("ArmR", -58 + 12 * Wave(t), 0, -16).Turn("ForeR", -82 - 14 * Wave(t))
                .Turn("Head", 8, 14, 8).Move("Hips", 0, 0.012f * Wave(t), 0)),
            ["guard"] = (3.6f, (p, t) => Stand(p).Turn("Chest", -4 + 1.5f * Wave(t)).Turn("ArmL", -32, 0, 18)
                .Turn("ForeL", -86, 0, 30).Turn("ArmR", -36, 0, -18).Turn("ForeR", -86, 0, -30).Turn("Head", -2, 16 * Wave(t))),
            ["lean"] = (4.2f, (p, t) => Stand(p).Turn("Hips", 0, 0, 3).Turn("ArmR", -38, 0, 6).Turn("ForeR", -34)
                .Turn("ArmL", 4, 0, -26).Turn("ForeL", -58).Turn("Head", 2, 10 * Wave(t)).Move("Hips", 0.01f * Wave(t), 0, 0)),
            ["wave"] = (3, (p, t) => Stand(p).Turn("ArmR", -20, 0, 128 * Bump(t, 0, 0.1f, 0.55f, 0.7f))
                .Turn("ForeR", 0, 0, 24 * Wave(t * 5) * Bump(t, 0.05f, 0.12f, 0.5f, 0.6f)).Turn("ArmL", 0, 0, -14)
                .Turn("Head", -4, 6 * Wave(t), -4)),
            ["play"] = (1.1f, (p, t) =>
            {
                // Negative values are cut to 0, which leaves a pause on the ground between jumps.
                // With up at 0 the hips are moved by -0.02 and the arms turned by -10 and 10; with
                // up at 1 it is 0.11, -80 and 80.
                float up = MathF.Max(0, Wave(t));
                Stand(p).Move("Hips", 0, 0.13f * up - 0.02f, 0).Turn("ArmL", -20, 0, -70 * up - 10)
                    .Turn("ArmR", -20, 0, 70 * up + 10).Turn("ShinL", 34 * up).Turn("ShinR", 34 * up).Turn("LegL", -16 * up)
                    .Turn("LegR", -16 * up).Turn("Head", -10 * up);
            }
            ),
        };

    /// <summary>
    /// A colour kept as a vector, so a tool can darken it by multiplying: the hammer's head takes
    /// four fifths of each channel.
    /// </summary>
    private static readonly Vector3 Steel = Paints.Rgb(0xC9D3E6);

    /// <summary>
    /// Every read makes a new list of delegates. For the broom, the crook and the spear the parts
    /// are joined first and the whole is then shifted down, so that shaft and head move together:
    /// the spear's tip, set at 1.48, ends up at 0.88 after the shift of -0.6. A part added outside
    /// that inner Add would miss the shift.
    /// </summary>
    public static IEnumerable<(string Name, Func<ModelDraft> Make)> Tools =>
    [
        ("tool_hammer", () => Gear.Held(Gear.Shaft(0.42f, 0.026f, 0x9A6A44)
            .Add(Solids.Box(new(0, 0.42f, 0), new(0.07f, 0.065f, 0.13f), Steel * 0.8f)))),
        ("tool_ladle", () => Gear.Held(Gear.Shaft(0.5f, 0.02f, 0xC99A64)
            .Add(Solids.Ellipsoid(new(0, 0.52f, 0.03f), new(0.075f, 0.05f, 0.075f), Steel, 8, 5)))),
        ("tool_quill", () => Gear.Held(Solids.Ellipsoid(new(0, 0.2f, 0), new(0.05f, 0.19f, 0.012f), Paints.Cream, 8, 6)
            .Add(Gear.Shaft(0.16f, 0.01f, 0x3A2A38)))),
        ("tool_letter", () => Gear.Held(Solids.Box(new(0.02f, 0.06f, 0.06f), new(0.15f, 0.012f, 0.11f), Paints.Cream)
            .Add(Solids.Ellipsoid(new(0.02f, 0.075f, 0.06f), new(0.03f, 0.012f, 0.03f), Paints.Rgb(0xE2664E), 7, 3)))),
        ("tool_book", () => Gear.Held(Solids.Box(new(0.12f, 0.05f, 0.05f), new(0.2f, 0.025f, 0.13f), Paints.Rgb(0x7C5BC2))
            .Add(Solids.Box(new(0.12f, 0.085f, 0.05f), new(0.185f, 0.015f, 0.115f), Paints.Cream)))),
        ("tool_broom", () => Gear.Held(new Surface().Add(
            Gear.Shaft(1.05f, 0.024f, 0x9A6A44).Add(Solids.Lathe(new(0, -0.3f, 0), Paints.Rgb(0xEBC466), 8, true,
                new(0.15f, 0), new(0.09f, 0.22f), new(0.03f, 0.34f))),
            Matrix4x4.CreateTranslation(0, -0.42f, 0)))),
        ("tool_crook", () => Gear.Held(new Surface().Add(
            Gear.Shaft(1.2f, 0.026f, 0x8A5A3B).Add(new Sculpture { Blend = 0.02f }
                .Limb(new(0, 1.18f, 0), new(0, 1.36f, 0.06f), 0.028f, 0.026f)
                .Limb(new(0, 1.36f, 0.06f), new(0, 1.38f, 0.2f), 0.026f, 0.024f)
                .Limb(new(0, 1.38f, 0.2f), new(0, 1.26f, 0.24f), 0.024f, 0.02f).Build(0.03f, 120, Paints.Plank)),
            Matrix4x4.CreateTranslation(0, -0.5f, 0)), upright: true)),
        ("tool_fiddle", () => Gear.Held(new Sculpture { Blend = 0.04f }.Ellipsoid(new(0, 0.02f, 0.08f), new(0.12f, 0.1f, 0.045f))
            .Ellipsoid(new(0, 0.19f, 0.08f), new(0.09f, 0.09f, 0.04f))
            .Limb(new(0, 0.25f, 0.08f), new(0, 0.52f, 0.08f), 0.022f, 0.018f).Build(0.035f, 260, Paints.Rgb(0xB8612F)))),
        ("tool_bow", () => Gear.Held(Gear.Shaft(0.6f, 0.012f, 0x6B4733))),
        ("tool_spear", () => Gear.Held(new Surface().Add(
            Gear.Shaft(1.5f, 0.026f, 0x9A6A44)
                .Add(Solids.Lathe(new(0, 1.48f, 0), Steel, 6, false, new(0.03f, 0), new(0.07f, 0.09f), new(0, 0.32f)))
                .Add(Solids.Box(new(0, 1.44f, 0), new(0.05f, 0.03f, 0.05f), Paints.Rgb(0xE2664E))),
            Matrix4x4.CreateTranslation(0, -0.6f, 0)), upright: true)),
    ];

    /// <summary>
    /// Sets the legs slightly apart, with opposite signs for left and right, and returns the Pose
    /// so that the caller can go on chaining.
    /// </summary>
    private static Pose Stand(Pose p) => p.Turn("LegL", 0, 0, -3).Turn("LegR", 0, 0, 3);
}
