/*
 * Gives beasts their skeletons and their movements. FourLegs, Hopper and Flyer each build a rig,
 * and Walks, Hops and Flies add the clips that suit it, with the same five clip names for all
 * three, so that a beast can be played without knowing its kind. The clips find bones by name, so
 * rig and clips must be changed together. Leg and Eyes help to shape the mesh on such a rig. In
 * the clips, t is the share of the clip that has passed, and the turns are in degrees.
 */
using System.Numerics;
using static OrrinKRAE.Content.ClipDraft;

namespace OrrinKRAE.Content;

/// <summary>How beasts are built and move: on four legs, hopping, or in the air.</summary>
public static class Beasts
{
    /// <summary>
    /// Heights are measured from the ground and not from the parent bone: DBody has the same height
    /// as Body, its parent. DSeat is added only for beasts that are ridden.
    /// </summary>
    public static Rig FourLegs(float height, float length, float width, float headHeight, float headForward, bool seat = false)
    {
        Rig rig = new Rig().Add("Body", null, 0, height, 0).Add("Head", "Body", 0, headHeight, headForward);
        // L lies at negative x and R at positive x, F ahead and B behind. Leg and the walking clip
        // rely on these names.
        foreach (var (name, x, z) in (ReadOnlySpan<(string, float, float)>)[("LegFL", -1, 1), ("LegFR", 1, 1), ("LegBL", -1, -1),
            ("LegBR", 1, -1)])
            rig.Add(name, "Body", x * width, height * 0.75f, z * length);
        rig.Add("Tail", "Body", 0, height * 1.1f, -length * 1.5f);
        rig.Add("DHeadPoint", "Head", 0, headHeight + 0.1f, headForward).Add("DBody", "Body", 0, height, 0);
        if (seat)
            rig.Add("DSeat", "Body", 0, height * 1.05f, -0.02f);
        return rig;
    }

    /// <summary>One leg of a pair, moved by its own bone. The place is the right one's; the left one is its mirror.</summary>
    public static Sculpture Leg(this Sculpture beast, Rig rig, string pair, float side, Vector3 hip, Vector3 foot, float thick,
        float thin)
    {
        // The side must be 1 or -1, since it both picks the bone and scales x: "LegF" with 1 gives
        // LegFR, and with -1 LegFL with hip and foot mirrored.
        var mirror = new Vector3(side, 1, 1);
        return beast.On(rig[pair + (side > 0 ? "R" : "L")]).Limb(hip * mirror, foot * mirror, thick, thin);
    }

    /// <summary>
    /// The body bone sits on the ground, not at the middle of the beast as in the other two rigs.
    /// There are no legs or tail, and Hops turns only Body and Head.
    /// </summary>
    public static Rig Hopper(float height) => new Rig().Add("Body", null, 0, 0, 0).Add("Head", "Body", 0, height, 0)
        .Add("DHeadPoint", "Head", 0, height * 1.4f, 0).Add("DBody", "Body", 0, height, 0);

    public static Rig Flyer(float height, float span) =>
        new Rig().Add("Body", null, 0, height, 0).Add("Head", "Body", 0, height + 0.05f, 0.15f)
            .Add("WingL", "Body", -span * 0.15f, height + 0.08f, 0).Add("WingR", "Body", span * 0.15f, height + 0.08f, 0)
            .Add("DHeadPoint", "Head", 0, height + 0.15f, 0.15f).Add("DBody", "Body", 0, height, 0);

    /// <summary>
    /// Legs swing in diagonal pairs: front left goes with back right, and the other two go against
    /// them. The pace is the length of the walking clip in seconds, and the stride is the greatest
    /// swing of a leg in degrees.
    /// </summary>
    public static ModelDraft Walks(this ModelDraft model, float pace, float stride = 32) => model
        .Clip("Beast_Idle", 2.2f, (p, t) => p.Squash(1 + 0.02f * Wave(t)).Turn("Head", 3 * Wave(t, 0.2f), 8 * Wave(t))
            .Turn("Tail", 0, 14 * Wave(t * 2)))
        .Clip("Beast_Walking", pace, (p, t) => p.Move("Body", 0, 0.025f * MathF.Abs(Wave(t)), 0)
            .Turn("Body", 2 * Wave(t * 2), 0, 2.5f * Wave(t)).Turn("Head", -3 * Wave(t * 2))
            .Turn("LegFL", stride * Wave(t)).Turn("LegBR", stride * Wave(t)).Turn("LegFR", -stride * Wave(t))
            .Turn("LegBL", -stride * Wave(t)).Turn("Tail", 0, 18 * Wave(t)))
        .Clip("Beast_Attacking1", 0.6f, (p, t) =>
        {
            // First a drawing back, then the blow. At full back the body tips by -14 degrees and
            // moves to z -0.10; at full hit it tips by 12 and lunges to 0.26. The two overlap
            // between 0.34 and 0.48, so the one flows into the other.
            float back = Bump(t, 0, 0.3f, 0.32f, 0.48f), hit = Bump(t, 0.34f, 0.48f, 0.58f, 1);
            p.Turn("Body", -14 * back + 12 * hit).Move("Body", 0, 0.06f * back, -0.10f * back + 0.26f * hit)
                .Turn("Head", -16 * back + 22 * hit)
                .Turn("LegFL", -35 * back + 30 * hit).Turn("LegFR", -35 * back + 30 * hit);
        })
        .Clip("Beast_Receiving1", 0.35f, Flinch)
        .Clip("Beast_Die", 0.9f, (p, t) =>
        {
            // At the end the beast lies on its side, rolled by 88 degrees and 0.10 lower. The 0.12
            // is a small jump on the way that is over by 0.6.
            float fall = Ease(t, 0.05f, 0.6f);
            p.Turn("Body", 0, 0, 88 * fall).Move("Body", 0.05f * fall, -0.10f * fall + 0.12f * Bump(t, 0, 0.2f, 0.25f, 0.6f), 0)
                .Turn("LegFL", 30 * fall).Turn("LegFR", -20 * fall).Turn("LegBL", -30 * fall).Turn("LegBR", 20 * fall);
        });

    public static ModelDraft Hops(this ModelDraft model, float height = 0.22f) => model
        .Clip("Beast_Idle", 1.6f, (p, t) => p.Squash(1 + 0.06f * Wave(t)).Turn("Head", 0, 6 * Wave(t)))
        .Clip("Beast_Walking", 0.7f, (p, t) =>
        {
            float air = Bump(t, 0.15f, 0.45f, 0.5f, 0.8f);
            // Pressed flat before the jump, stretched by 0.16 in the air and pressed again on
            // landing. The height only moves the body; the stretching stays the same for high and
            // low hops.
            p.Move("Body", 0, height * air, 0)
                .Squash(1 - 0.22f * Bump(t, 0, 0.08f, 0.1f, 0.2f) + 0.16f * air - 0.2f * Bump(t, 0.76f, 0.84f, 0.88f, 1));
        })
        .Clip("Beast_Attacking1", 0.6f, (p, t) =>
        {
            float back = Bump(t, 0, 0.25f, 0.3f, 0.42f), hit = Bump(t, 0.32f, 0.5f, 0.55f, 1);
            p.Squash(1 - 0.3f * back + 0.2f * hit).Move("Body", 0, 0.25f * hit, -0.05f * back + 0.3f * hit)
                .Turn("Body", -10 * back + 28 * hit);
        })
        .Clip("Beast_Receiving1", 0.35f, (p, t) => p.Squash(1 - 0.25f * Bump(t, 0, 0.3f, 0.4f, 1)))
        .Clip("Beast_Die", 0.8f,
            (p, t) => p.Squash(1 + 0.2f * Bump(t, 0, 0.2f, 0.2f, 0.4f) - 0.82f * Ease(t, 0.2f, 0.8f)));

    /// <summary>
    /// Idling lasts two beats and flaps with t * 2, so the wings beat as fast as in flight: with a
    /// beat of 0.5 the idle clip takes one second for two beats.
    /// </summary>
    public static ModelDraft Flies(this ModelDraft model, float beat, float wing) => model
        .Clip("Beast_Idle", beat * 2, (p, t) => Flap(p, t * 2, wing).Move("Body", 0, 0.06f * Wave(t), 0))
        .Clip("Beast_Walking", beat, (p, t) => Flap(p, t, wing).Turn("Body", 14))
        .Clip("Beast_Attacking1", 0.6f, (p, t) =>
        {
            float back = Bump(t, 0, 0.3f, 0.32f, 0.46f), hit = Bump(t, 0.34f, 0.5f, 0.56f, 1);
            Flap(p, t * 2, wing).Turn("Body", -30 * back + 40 * hit)
                .Move("Body", 0, 0.2f * back - 0.18f * hit, -0.1f * back + 0.35f * hit);
        })
        .Clip("Beast_Receiving1", 0.35f, (p, t) => Flap(p, t, wing).Turn("Body", -24 * Bump(t, 0, 0.3f, 0.4f, 1)))
        .Clip("Beast_Die", 0.9f, (p, t) =>
        {
            // Bones[0] is Body, the first bone that Flyer adds. Falling by its height less 0.12
            // leaves it just above the ground: from 1.2 it sinks by 1.08. The rig is read when the
            // pose is worked out, so the model must have one by then.
            float fall = Ease(t, 0.05f, 0.6f);
            p.Turn("Body", 10 * fall, 60 * fall, 160 * fall).Turn("WingL", 0, 0, 50 * fall).Turn("WingR", 0, 0, -50 * fall)
                .Move("Body", 0, -(model.Rig!.Bones[0].Place.Y - 0.12f) * fall, 0);
        });

    /// <summary>
    /// The wings turn by opposite angles, which makes them mirror each other. The 8 degrees shift
    /// the middle of the beat: with a wing of 40 the right one goes from -32 to 48.
    /// </summary>
    private static Pose Flap(Pose p, float t, float wing) =>
        p.Turn("WingL", 0, 0, -wing * Wave(t) - 8).Turn("WingR", 0, 0, wing * Wave(t) + 8);

    private static void Flinch(Pose p, float t)
    {
        float hit = Bump(t, 0, 0.3f, 0.4f, 1);
        p.Turn("Body", -12 * hit).Move("Body", 0, 0.02f * hit, -0.10f * hit).Turn("Head", 18 * hit);
    }

    /// <summary>Two friendly eyes with a light in them.</summary>
    public static void Eyes(Surface into, int bone, Vector3 middle, float apart, float size, float turn = 25)
    {
        // Each eye is turned outwards by the same angle, to the right for 1 and to the left for
        // -1.
        foreach (float side in (ReadOnlySpan<float>)[1, -1])
        {
            Quaternion bend = Quaternion.CreateFromAxisAngle(Vector3.UnitY, turn * side * MathF.PI / 180);
            // The shape is turned first and moved afterwards. The offset is turned by the same
            // angle, so the light stays on the front of the dark eye instead of sliding off it.
            void Spot(Vector3 at, Vector3 radii, Vector3 paint) => into.Add(Solids.Ellipsoid(Vector3.Zero, radii, paint, 10, 5),
                Matrix4x4.CreateFromQuaternion(bend) * Matrix4x4.CreateTranslation(middle + new Vector3(apart * side, 0, 0)
                    + Vector3.Transform(at, bend)), bone);
            Spot(default, new(size, size * 1.25f, size * 0.45f), Paints.Rgb(0x2A2030));
            // The light isn't mirrored: it lies towards negative x in both eyes, as if from one
            // lamp. Its front reaches 0.34 + 0.2 = 0.54 of the size, past the 0.45 of the dark
            // part, so it isn't buried.
            Spot(new(-size * 0.25f, size * 0.45f, size * 0.34f), new(size * 0.34f, size * 0.4f, size * 0.2f), Vector3.One);
        }
    }
}
