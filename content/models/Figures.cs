/*
 * Builds people as model drafts from simple shapes hung on one shared skeleton. Body sculpts the
 * layers of clothing one after another, darkens the whole with Shade and adds the clips through
 * Move. Head makes a separate draft on the same Rig, without clips of its own. Shapes are placed
 * in the coordinates of the standing skeleton, with L at negative x, R at positive x and the face
 * towards positive z. Whoever moves a joint in Rig therefore has to move the shapes around it too.
 */
using System.Numerics;
using static OrrinKRAE.Content.ClipDraft;

namespace OrrinKRAE.Content;

/// <summary>People: one skeleton for all, bodies by the clothes they wear, heads, and how everybody moves.</summary>
public static class Figures
{
    private static readonly Vector3 Dark = Paints.Rgb(0x3A2A38);

    /// <summary>The middle of the head; hats, faces and hair are made around it.</summary>
    public static readonly Vector3 HeadPoint = new(0, 1.17f, 0);

    /// <summary>
    /// Static initialisers run from top to bottom and this one reads HeadPoint, so HeadPoint has to
    /// stay above it. Positions count from the model's origin and not from the parent: ForeR at
    /// (0.245, 0.70) is the very point where Body ends the upper sleeve. Shapes and clips look
    /// bones up by these names, so a new name must be changed there too.
    /// </summary>
    public static Rig Rig { get; } = new Rig()
        .Add("Hips", null, 0, 0.50f, 0)
        .Add("Chest", "Hips", 0, 0.66f, 0)
        .Add("Head", "Chest", 0, 0.93f, 0)
        .Add("ArmL", "Chest", -0.15f, 0.85f, 0).Add("ForeL", "ArmL", -0.245f, 0.70f, 0)
        .Add("HandL", "ForeL", -0.325f, 0.57f, 0.01f)
        .Add("ArmR", "Chest", 0.15f, 0.85f, 0).Add("ForeR", "ArmR", 0.245f, 0.70f, 0).Add("HandR", "ForeR", 0.325f, 0.57f, 0.01f)
        .Add("LegL", "Hips", -0.095f, 0.47f, 0).Add("ShinL", "LegL", -0.10f, 0.26f, 0)
        .Add("LegR", "Hips", 0.095f, 0.47f, 0).Add("ShinR", "LegR", 0.10f, 0.26f, 0)
        .Add("DHeadPoint", "Head", HeadPoint.X, HeadPoint.Y, HeadPoint.Z)
        .Add("DBack", "Chest", 0, 0.76f, -0.13f)
        .Add("DBody", "Chest", 0, 0.72f, 0)
        .Add("DGripL", "HandL", -0.345f, 0.535f, 0.03f)
        .Add("DGripR", "HandR", 0.345f, 0.535f, 0.03f);

    /// <summary>What somebody wears below the head.</summary>
    public sealed record Clothes(uint Top, uint Trim, uint Legs, uint Boots)
    {
        /// <summary>How far the coat or skirt reaches down, from the hips.</summary>
        public float Skirt { get; init; } = 0.10f;
        /// <summary>
        /// If false, Body leaves out the lower sleeves and the cuffs and makes forearms in the
        /// colour of the skin.
        /// </summary>
        public bool LongSleeves { get; init; } = true;
        public bool Scarf { get; init; }
        public bool Apron { get; init; }
        public bool Plates { get; init; }
        public bool Cape { get; init; }

        /// <summary>Small lanterns all around the hem.</summary>
        public bool Lanterns { get; init; }
    }

    /// <summary>What makes a face its own.</summary>
    public sealed record Features
    {
        /// <summary>
        /// Colours the head only. Body takes its skin as an argument, and both need the same value
        /// if the hands are to match the face.
        /// </summary>
        public uint Skin { get; init; } = 0xF6C9A4;

        /// <summary>0 for the usual colour.</summary>
        public uint Eyes { get; init; }
        public Beard Beard { get; init; }

        /// <summary>The colour of beard and brows.</summary>
        public uint Hair { get; init; } = 0x6B4A3C;

        /// <summary>How thick the brows are.</summary>
        public float Brows { get; init; } = 1;
        public bool Freckles { get; init; }
        public bool Rosy { get; init; }
    }

    /// <summary>
    /// Build gives a sculpture one colour, so a part in another colour needs a sculpture of its
    /// own. Layers reach into each other instead of meeting edge to edge, so that no gap opens when
    /// a joint bends.
    /// </summary>
    public static ModelDraft Body(Clothes clothes, bool woman, uint skin = 0xF6C9A4)
    {
        Vector3 bare = Paints.Rgb(skin);
        float slim = woman ? 0.9f : 1;
        Vector3 top = Paints.Rgb(clothes.Top), trim = Paints.Rgb(clothes.Trim), legs = Paints.Rgb(clothes.Legs),
            boots = Paints.Rgb(clothes.Boots);
        var body = new Surface();

        body.Add(new Sculpture { Blend = 0.02f }
            .On(Rig["Chest"]).Limb(new(0, 0.84f, 0), new(0, 0.98f, 0), 0.06f, 0.065f)
            .Twice((s, side) => s.On("Hand", side).Ellipsoid(new(0.34f * side, 0.55f, 0.015f), new(0.05f, 0.06f, 0.05f))
                .Limb(new(0.315f * side, 0.575f, 0.04f), new(0.30f * side, 0.55f, 0.06f), 0.02f, 0.018f))
            .Build(0.024f, 260, bare));

        // The trouser legs end at a height of 0.14, inside the boots that start at 0.18. The bone
        // changes at 0.27, next to the Shin joint at 0.26, so that the knee bends in the right
        // place.
        body.Add(new Sculpture { Blend = 0.05f }
            .On(Rig["Hips"]).Ellipsoid(new(0, 0.50f, 0), new(0.15f * slim, 0.10f, 0.115f))
            .Twice((s, side) => s.On("Leg", side)
                .Limb(new(0.08f * side, 0.46f, 0), new(0.10f * side, 0.27f, 0), 0.088f * slim, 0.075f)
                .On("Shin", side).Limb(new(0.10f * side, 0.27f, 0), new(0.105f * side, 0.14f, 0), 0.074f, 0.065f))
            .Build(0.03f, 420, legs));

        // The skeleton has no bone for the foot, so the whole boot follows the shin.
        body.Add(new Sculpture { Blend = 0.035f }
            .Twice((s, side) => s.On("Shin", side)
                .Limb(new(0.105f * side, 0.18f, 0), new(0.105f * side, 0.07f, 0), 0.078f, 0.07f)
                .Ellipsoid(new(0.108f * side, 0.052f, 0.035f), new(0.072f, 0.055f, 0.115f)))
            .Build(0.026f, 380, boots));
        body.Add(new Sculpture { Blend = 0.01f }
            .Twice((s, side) => s.On("Shin", side).Bell(new(0.104f * side, 0.165f, 0), 0.045f, 0.088f, 0.092f, 0.015f))
            .Build(0.024f, 160, Paints.Mix(boots, Vector3.One, 0.25f)));

        var coat = new Sculpture { Blend = 0.06f };
        coat.On(Rig["Chest"]).Ellipsoid(new(0, 0.74f, 0), new(0.165f * slim, 0.16f, 0.125f))
            .Ellipsoid(new(0, 0.83f, -0.005f), new(0.155f * slim, 0.075f, 0.105f));
        if (woman)
            coat.Ellipsoid(new(0, 0.765f, 0.05f), new(0.13f, 0.06f, 0.09f));
        // Skirt lowers the centre and adds as much to the size after it, so that their sum stays
        // 0.65: 0.39 + 0.26 for a Skirt of 0.10, 0.19 + 0.46 for 0.30. The two terms have to
        // change together.
        coat.On(Rig["Hips"]).Bell(new(0, 0.49f - clothes.Skirt, 0), 0.16f + clothes.Skirt, 0.165f + clothes.Skirt * 0.55f,
            0.135f * slim, 0.03f);
        coat.Twice((s, side) =>
        {
            s.Blend = 0.04f;
            s.On("Arm", side).Limb(new(0.13f * side, 0.85f, 0), new(0.245f * side, 0.70f, 0), 0.066f, 0.062f);
            if (clothes.LongSleeves)
                s.On("Fore", side)
                    .Limb(new(0.245f * side, 0.70f, 0), new(0.315f * side, 0.60f, 0.008f), 0.062f, 0.07f);
        });
        body.Add(coat.Build(0.03f, 1150, top));
        if (!clothes.LongSleeves)
        {
            // Starts a little above the elbow and is thinner than the upper sleeve, 0.046 against
            // 0.062, so that the arm comes out of the sleeve without a gap.
            body.Add(new Sculpture { Blend = 0.03f }
                .Twice((s, side) => s.On("Fore", side)
                    .Limb(new(0.225f * side, 0.73f, 0), new(0.325f * side, 0.58f, 0.01f), 0.046f, 0.04f))
                .Build(0.028f, 160, bare));
        }

        body.Add(new Sculpture { Blend = 0.02f }
            .On(Rig["Hips"]).Bell(new(0, 0.565f, 0), 0.05f, 0.178f, 0.17f, 0.022f)
            .Build(0.026f, 150, trim));
        // A solid brings no bone with it, unlike a sculpture with On, so the bone is named when it
        // is added.
        body.Add(Solids.Box(new(0, 0.59f, 0.172f), new(0.034f, 0.028f, 0.012f), Paints.Rgb(0xF2C75C)), bone: Rig["Hips"]);
        if (clothes.LongSleeves)
        {
            // Wider than the sleeve, 0.088 against 0.07, or it would vanish inside it.
            body.Add(new Sculpture { Blend = 0.01f }
                .Twice((s, side) => s.On("Fore", side)
                    .Limb(new(0.298f * side, 0.625f, 0.006f), new(0.318f * side, 0.595f, 0.008f), 0.088f, 0.086f))
                .Build(0.026f, 140, trim));
        }
        if (clothes.Scarf)
        {
            body.Add(new Sculpture { Blend = 0.03f }.On(Rig["Chest"])
                .Bell(new(0, 0.865f, 0), 0.075f, 0.125f, 0.105f, 0.035f)
                .Limb(new(0.06f, 0.87f, 0.10f), new(0.10f, 0.73f, 0.135f), 0.035f, 0.03f)
                .Build(0.027f, 240, trim));
        }
        if (clothes.Apron)
        {
            // The lower piece moves forwards by 0.3 of Skirt because the coat widens with it: a
            // Skirt of 0.10 puts it at 0.205. The tilt brings its lower edge further out than its
            // upper one.
            body.Add(new Sculpture { Blend = 0.02f }
                .On(Rig["Chest"]).Ellipsoid(new(0, 0.70f, 0.05f), new(0.12f, 0.13f, 0.125f))
                .On(Rig["Hips"]).Block(new(0, 0.46f, 0.175f + clothes.Skirt * 0.3f), new(0.12f, 0.13f, 0.022f), 0.02f,
                    Quaternion.CreateFromAxisAngle(Vector3.UnitX, -0.35f))
                .Build(0.028f, 220, Paints.Rgb(0xF4EAD6)));
        }
        if (clothes.Plates)
        {
            Vector3 steel = Paints.Rgb(0xC9D3E6);
            body.Add(new Sculpture { Blend = 0.03f }
                .On(Rig["Chest"]).Ellipsoid(new(0, 0.765f, 0.012f), new(0.188f * slim, 0.125f, 0.158f))
                .Build(0.028f, 260, steel));
            body.Add(new Sculpture { Blend = 0.02f }
                .Twice((s, side) => s.On("Arm", side)
                    .Ellipsoid(new(0.175f * side, 0.865f, 0), new(0.095f, 0.07f, 0.09f),
                        Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -0.5f * side)))
                .Build(0.028f, 240, steel));
            body.Add(Solids.Ellipsoid(new(0, 0.79f, 0.168f), new(0.035f, 0.04f, 0.015f), trim), bone: Rig["Chest"]);
        }
        if (clothes.Cape)
        {
            // Two pieces on two bones, so that the upper one turns with the chest while the lower
            // one stays with the hips.
            body.Add(new Sculpture { Blend = 0.04f }
                .On(Rig["Chest"]).Block(new(0, 0.72f, -0.155f), new(0.15f, 0.15f, 0.018f), 0.018f,
                    Quaternion.CreateFromAxisAngle(Vector3.UnitX, 0.12f))
                .On(Rig["Hips"]).Block(new(0, 0.42f, -0.205f), new(0.19f, 0.19f, 0.018f), 0.018f,
                    Quaternion.CreateFromAxisAngle(Vector3.UnitX, 0.16f))
                .Build(0.03f, 260, trim));
        }
        if (clothes.Lanterns)
            Hang(body, clothes.Skirt, trim);
        // Shade comes after the layers are joined, so that light and dark run evenly over all of
        // them. Move then adds the clips to this same draft.
        var model = new ModelDraft().On(Rig).Add("Body", Shade(body));
        Move(model);
        return model;
    }

    private static void Hang(Surface body, float skirt, Vector3 cord)
    {
        const int Count = 12;
        float high = 0.55f - skirt, wide = 0.165f + skirt * 0.5f;
        body.Add(new Sculpture { Blend = 0.01f }
            .On(Rig["Hips"]).Bell(new(0, high, 0), 0.045f, wide + 0.01f, wide, 0.015f)
            .Build(0.022f, 200, cord));
        ReadOnlySpan<uint> lights = [0xFFD257, 0x62C4FF, 0xFFF3D9];
        for (int i = 0; i < Count; i++)
        {
            // Starts at the front and goes round by 30 degrees a lantern. Count is a multiple of
            // the three colours, so each comes four times and the ring closes without two alike
            // side by side.
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / Count);
            body.Add(Solids.Ellipsoid(new(sin * (wide + 0.03f), high - 0.02f, cos * (wide + 0.03f)), new(0.028f, 0.036f, 0.028f),
                Paints.Rgb(lights[i % lights.Length])), bone: Rig["Hips"]);
        }
    }

    public static ModelDraft Head(bool woman, Features? own = null)
    {
        Features face = own ?? new Features();
        Vector3 skin = Paints.Rgb(face.Skin), hair = Paints.Rgb(face.Hair);
        int head = Rig["Head"];
        Vector3 p = HeadPoint;
        var all = new Surface();
        all.Add(new Sculpture { Blend = 0.05f }.On(head)
            .Ellipsoid(p + new Vector3(0, 0.025f, -0.01f), new(0.235f, 0.225f, 0.225f))
            .Ellipsoid(p + new Vector3(0, -0.075f, 0.035f), new(woman ? 0.165f : 0.18f, 0.125f, 0.165f))
            .Twice((s, side) => s.Ellipsoid(p + new Vector3(0.232f * side, -0.02f, -0.01f), new(0.03f, 0.05f, 0.035f)))
            .Ellipsoid(p + new Vector3(0, -0.055f, 0.215f), new(0.014f, 0.012f, 0.014f))
            .Build(0.026f, 760, skin));

        // 0 counts as no choice, and the usual colour then depends on woman.
        Vector3 iris = Paints.Rgb(face.Eyes != 0 ? face.Eyes : woman ? 0x4C7FB8u : 0x5A8F5Au);
        foreach (float side in (ReadOnlySpan<float>)[1, -1])
        {
            Vector3 eye = p + new Vector3(0.093f * side, -0.02f, 0.2f);
            // Turns each eye outwards by 0.36 radians, about 21 degrees, so that it lies along the
            // round of the head.
            Quaternion bend = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 0.36f * side);
            // Makes the spot around the origin, turns it and only then moves it to the eye; the
            // other way round the turn would swing it about the origin. The offset is turned too,
            // so its z points straight out of the eye.
            void Spot(Vector3 at, Vector3 radii, Vector3 color, int around = 12, int up = 6) =>
                all.Add(Solids.Ellipsoid(Vector3.Zero, radii, color, around, up),
                    Matrix4x4.CreateFromQuaternion(bend) * Matrix4x4.CreateTranslation(eye + Vector3.Transform(at, bend)), head);
            // Each spot has to stand out beyond the one under it, or it would be hidden: z plus
            // depth is 0.014 here, 0.018 for the iris and 0.019 for the two highlights.
            Spot(new(0, 0, 0), new(0.044f, 0.064f, 0.014f), Dark);
            Spot(new(0, -0.018f, 0.006f), new(0.031f, 0.036f, 0.012f), iris);
            // The x is not multiplied by side, so both eyes catch the light from the same side,
            // while the lash further down is mirrored.
            Spot(new(-0.012f, 0.026f, 0.011f), new(0.014f, 0.017f, 0.008f), Vector3.One, 8, 4);
            Spot(new(0.012f, -0.03f, 0.013f), new(0.008f, 0.008f, 0.006f), Vector3.One, 6, 4);
            Spot(new(0, 0.098f, 0.002f), new(0.042f, 0.008f * face.Brows, 0.012f), hair, 8, 4);
            if (woman)
                Spot(new(0.038f * side, 0.045f, 0.002f), new(0.02f, 0.01f, 0.012f), Dark, 6, 4);
            all.Add(Solids.Ellipsoid(p + new Vector3(0.142f * side, -0.092f, 0.168f),
                new Vector3(0.036f, 0.02f, 0.014f) * (face.Rosy ? 1.35f : 1),
                Paints.Mix(skin, Paints.Rgb(0xF07F72), face.Rosy ? 0.75f : 0.5f), 8, 4), bone: head);
            // The middle freckle sits 0.018 lower, and z goes back from 0.214 to 0.182 to follow
            // the cheek.
            for (int i = 0; face.Freckles && i < 3; i++)
                all.Add(Solids.Ellipsoid(
                    p + new Vector3((0.075f + i * 0.032f) * side, -0.066f - i % 2 * 0.018f, 0.214f - i * 0.016f),
                    new(0.008f), skin * 0.7f, 5, 3), bone: head);
        }
        all.Add(Solids.Ellipsoid(p + new Vector3(0, -0.108f, 0.196f), new(0.024f, 0.009f, 0.012f), Paints.Rgb(0xB4554E), 8, 4),
            bone: head);
        if (face.Beard != Beard.None)
            all.Add(Grow(face.Beard).Build(0.03f, 300, hair));
        return new ModelDraft().On(Rig).Add("Head", Shade(all));
    }

    private static Sculpture Grow(Beard beard)
    {
        Vector3 p = HeadPoint;
        Sculpture hair = new Sculpture { Blend = 0.035f }.On(Rig["Head"]);
        if (beard is Beard.Moustache or Beard.Full or Beard.Long)
            hair.Twice((s, side) => s.Limb(p + new Vector3(0.012f * side, -0.083f, 0.215f),
                p + new Vector3(0.088f * side, -0.108f, 0.185f), 0.024f, 0.012f));
        if (beard == Beard.Chin)
            hair.Ellipsoid(p + new Vector3(0, -0.165f, 0.155f), new(0.062f, 0.05f, 0.045f));
        if (beard is Beard.Short or Beard.Full or Beard.Long)
        {
            // Half of low goes to the centre and half to the radius, so the upper edge stays at
            // -0.12 from HeadPoint and the beard only grows downwards: to -0.23 for Short, -0.28
            // for Full and -0.43 for Long.
            float low = beard switch { Beard.Short => 0, Beard.Full => 0.05f, _ => 0.2f };
            hair.Twice((s, side) => s.Limb(p + new Vector3(0.2f * side, -0.06f, 0.04f),
                p + new Vector3(0.1f * side, -0.165f, 0.12f), 0.032f, 0.045f))
                .Ellipsoid(p + new Vector3(0, -0.175f - low / 2, 0.135f), new(0.11f, 0.055f + low / 2, 0.06f));
        }
        return hair;
    }

    /// <summary>
    /// Adds the letter of the side: "Arm" with 1 gives ArmR, with -1 ArmL. The same side multiplies
    /// x in the shapes, which keeps shape and bone together.
    /// </summary>
    private static Sculpture On(this Sculpture sculpture, string bone, float side) =>
        sculpture.On(Rig[bone + (side > 0 ? "R" : "L")]);

    /// <summary>A little darker below and between the legs, as under an open sky.</summary>
    public static Surface Shade(Surface surface) => surface.Paint((at, normal, color) =>
        color * (0.82f + 0.18f * Math.Clamp(at.Y / 0.7f, 0, 1)) * (0.93f + 0.07f * normal.Y));

    /// <summary>
    /// Angles are in degrees. A first angle below 0 tips the trunk backwards but swings arms and
    /// legs forwards, as these hang down from their joints; knees bend with values above 0, elbows
    /// with values below.
    /// </summary>
    private static void Move(ModelDraft model) => model
        .Clip("Person_Idle", 2.4f, (p, t) => Stand(p).Turn("Chest", 1.5f * Wave(t)).Move("Hips", 0, 0.006f * Wave(t, 0.1f), 0)
            .Turn("ArmL", 2 * Wave(t, 0.1f), 0, 4).Turn("ArmR", -2 * Wave(t, 0.1f), 0, -4)
            .Turn("Head", -1.5f * Wave(t, 0.15f), 5 * Wave(t / 2)))
        .Clip("Person_Walking", 0.62f, (p, t) =>
        {
            // One wave drives the walk: the legs take opposite signs, each arm goes against the
            // leg on its side, and the chest turns against the hips.
            float step = Wave(t);
            // Abs lifts the hips in both halves of the wave, once for each step. The offsets of
            // the knees, 0.30 and 0.80, lie half a cycle apart so that they bend in turn, and 18
            // degrees of bend always remain.
            p.Move("Hips", 0, 0.03f * MathF.Abs(Wave(t, 0.12f)) - 0.01f, 0).Turn("Hips", 6, 7 * step)
                .Turn("Chest", 2, -10 * step).Turn("Head", -5, 3 * step)
                .Turn("LegL", -42 * step).Turn("ShinL", 18 + 34 * MathF.Max(0, Wave(t, 0.30f)))
                .Turn("LegR", 42 * step).Turn("ShinR", 18 + 34 * MathF.Max(0, Wave(t, 0.80f)))
                .Turn("ArmL", 40 * step, 0, 6).Turn("ForeL", -35).Turn("ArmR", -40 * step, 0, -6).Turn("ForeR", -35);
        })
        .Clip("Person_Attacking1", 0.55f, (p, t) => Swing(p, t, 1))
        .Clip("Person_Slash", 0.6f, (p, t) => Swing(p, t, -1))
        .Clip("Person_Thrust", 0.55f, (p, t) =>
        {
            // The two overlap from 0.3 to 0.42, so that drawing back passes into the thrust
            // without a stop.
            float back = Bump(t, 0, 0.25f, 0.3f, 0.42f), hit = Bump(t, 0.3f, 0.42f, 0.6f, 1);
            Stand(p).Turn("Hips", 8 * hit, 30 * back - 25 * hit).Turn("Chest", 4, 25 * back - 30 * hit)
                .Turn("ArmR", -30 * back - 95 * hit, 0, -10)
                .Turn("ForeR", -70 * back).Turn("LegL", -30 * hit).Turn("LegR", 25 * hit)
                .Move("Hips", 0, -0.04f * hit, 0.14f * hit).Turn("Head", 0, 20 * hit - 20 * back);
        })
        .Clip("Person_CastingSpell", 1.0f, (p, t) =>
        {
            // Nothing brings this down again, so the clip ends with the arms still raised.
            float up = Ease(t, 0, 0.25f);
            Stand(p).Turn("Chest", -6 * up + 2 * Wave(t * 2)).Turn("ArmL", -115 * up + 5 * Wave(t * 2), 0, -18 * up)
                .Turn("ArmR", -115 * up - 5 * Wave(t * 2), 0, 18 * up)
                .Turn("ForeL", -30 * up).Turn("ForeR", -30 * up).Turn("Head", -8 * up).Move("Hips", 0, 0.02f * up, 0);
        })
        .Clip("Person_Release", 0.6f, (p, t) =>
        {
            float hit = Bump(t, 0, 0.3f, 0.55f, 1);
            Stand(p).Turn("Chest", 16 * hit).Turn("Hips", 4 * hit).Turn("ArmL", -95 * hit, 0, -10 * hit)
                .Turn("ArmR", -95 * hit, 0, 10 * hit).Move("Hips", 0, -0.03f * hit, 0.06f * hit)
                .Turn("LegL", -18 * hit).Turn("LegR", 16 * hit);
        })
        .Clip("Person_Receiving1", 0.35f, (p, t) =>
        {
            float hit = Bump(t, 0, 0.3f, 0.4f, 1);
            Stand(p).Turn("Chest", -16 * hit).Turn("Head", 14 * hit).Move("Hips", 0, -0.02f * hit, -0.07f * hit)
                .Turn("ArmL", -25 * hit, 0, 15 * hit).Turn("ArmR", -25 * hit, 0, -15 * hit);
        })
        .Clip("Person_Die", 0.9f, (p, t) =>
        {
            float fall = Ease(t, 0.1f, 0.7f), bounce = Bump(t, 0.66f, 0.76f, 0.76f, 0.9f);
            // The other bones all descend from Hips, so turning these lays the whole body on its
            // back, and the clip ends there. The hips sink from 0.50 to 0.14, with the bounce
            // lifting them briefly once they are nearly down.
            Stand(p).Turn("Hips", -84 * fall).Move("Hips", 0, -0.36f * fall + 0.05f * bounce, -0.12f * fall)
                .Turn("LegL", 20 * fall, 0, -8 * fall).Turn("LegR", 4 * fall, 0, 8 * fall)
                .Turn("ArmL", -50 * fall, 0, -60 * fall).Turn("ArmR", -40 * fall, 0, 60 * fall)
                .Turn("Head", -8 * fall, 20 * fall);
        });

    /// <summary>Arms a little bent, feet apart.</summary>
    private static Pose Stand(Pose p) => p.Turn("ForeL", -14).Turn("ForeR", -14).Turn("LegL", 0, 0, -2).Turn("LegR", 0, 0, 2);

    /// <summary>
    /// Only the sideways turns are mirrored by side; ArmR strikes in both cases. With side 1 the
    /// hips go from 26 to -30 degrees, with -1 from -26 to 30.
    /// </summary>
    private static void Swing(Pose p, float t, float side)
    {
        float back = Bump(t, 0, 0.28f, 0.3f, 0.5f), hit = Bump(t, 0.3f, 0.5f, 0.65f, 1);
        // The head turns against the trunk to keep the face nearer to the front: drawn back, hips
        // and chest add up to 56 degrees and the head takes back 20.
        Stand(p).Turn("Hips", 4 + 6 * hit, side * (26 * back - 30 * hit)).Turn("Chest", 6 * hit, side * (30 * back - 42 * hit))
            .Turn("ArmR", -150 * back - 60 * hit, 0, 20 * back * side).Turn("ForeR", -40 * back)
            .Turn("ArmL", 25 * hit, 0, -25 * hit)
            .Turn("LegL", -24 * hit).Turn("LegR", 20 * hit).Turn("ShinR", 12 * hit).Move("Hips", 0, -0.03f * hit, 0.10f * hit)
            .Turn("Head", 0, side * (25 * hit - 20 * back));
    }
}
