/*
 * Lists held and worn gear by name, each entry with a function that models it when called. The
 * makers here shape a mesh around its own origin from lathes, boxes, ellipsoids and blended
 * sculptures, and pass it to Held, OnArm or Rigid, which wrap it in a ModelDraft with one node
 * named Piece. Held enlarges the mesh and tips it for the hand, OnArm turns it for the arm, and
 * Rigid leaves it as built, so hats, glasses and capes carry their offsets in their own numbers.
 */
using System.Numerics;
using static OrrinKRAE.Content.Paints;

namespace OrrinKRAE.Content;

/// <summary>What people hold and wear on one spot: made around the node on which it hangs.</summary>
public static class Gear
{
    /// <summary>
    /// Reading this builds a new list but models nothing yet: the work starts when a Make is
    /// called, and the lambdas below model their piece afresh on each call.
    /// </summary>
    public static IEnumerable<(string Name, Func<ModelDraft> Make)> All =>
    [
        ("weapon_oar", () => Held(Shaft(0.66f, 0.02f, 0x9A6A44)
            .Add(Solids.Ellipsoid(new(0, 0.72f, 0), new(0.085f, 0.19f, 0.018f), Rgb(0xC9A77C), 12, 7))
            .Add(Solids.Ellipsoid(new(0, 0.82f, 0), new(0.07f, 0.1f, 0.021f), Rgb(0xE8574F), 12, 7)))),
        ("weapon_driftsword", () => Held(Sword(0.5f, 0xC9A77C, 0x7A5238))),
        ("weapon_storysword", () => Held(Sword(0.56f, 0xF6F0E2, 0x6FB3B8))),
        ("weapon_sword", () => Held(Sword(0.62f, 0xDDE6F5, 0xF0B84A))),
        ("weapon_anvilspride", () => Held(Sword(0.68f, 0xE4E9EE, 0x4FA36A))),
        ("weapon_stormblade", () => Held(Sword(0.74f, 0x9CE0FF, 0x7C5BC2))),
        ("weapon_firstlight", () => Held(Sword(0.78f, 0xFFE39A, 0xE8574F))),
        ("weapon_lampstaff", () => Held(LampStaff(0x7A4E35, 0xFFD257))),
        ("weapon_moonstaff", () => Held(LampStaff(0xD9A03C, 0xB8C8FF))),
        ("weapon_wicksspare", () => Held(LampStaff(0x4B5A6B, 0x8FE3A4))),
        ("weapon_stormstaff", () => Held(LampStaff(0x7C5BC2, 0x9CE0FF))),
        ("weapon_morningstar", () => Held(LampStaff(0xF0E3D0, 0xFF8A4A))),
        ("weapon_potlid", () => OnArm(Round(0x7C828C, 0xB4BAC4, 0x5B4636))),
        ("weapon_shield", () => OnArm(Round(0x3F5C9A, 0xF0E3D0, 0xF0B84A))),
        ("weapon_tidedoor", () => OnArm(Door())),
        .. Work.Tools,
        ("hat_straw", () => Rigid(WideHat(0xF2D48A, 0xC9A45C, 0xE8574F))),
        ("hat_rain", () => Rigid(WideHat(0xF7C843, 0xD79A2B, 0x2F5F8A))),
        ("hat_sorrel", () => Rigid(WideHat(0x9CBF62, 0x6F8F45, 0xFFF3D9))),
        ("hat_captain", () => Rigid(CaptainHat())),
        ("hat_moss", () => Rigid(MossCap())),
        ("hat_crown", () => Rigid(Crown())),
        ("face_glasses", () => Rigid(Glasses())),
        ("mouth_leaf", () => Rigid(
            Solids.Ellipsoid(new(0.05f, -0.11f, 0.235f), new(0.05f, 0.014f, 0.022f), Rgb(0x7CC45A), 8, 4))),
        ("back_satchel", () => Rigid(Satchel())),
        ("back_wings", () => Rigid(PaperWings())),
        ("back_cape", () => Rigid(Cape(0xA9B4E4))),
        ("back_lampcape", () => Rigid(Cape(0xF0A83E))),
    ];

    /// <summary>Whoever looks from above must see what is held.</summary>
    private const float Large = 1.25f;

    /// <summary>
    /// The mesh must already be in the coordinates of the node it hangs on. To shift a hat or a
    /// cape, change the numbers in its own method.
    /// </summary>
    private static ModelDraft Rigid(Surface mesh) => new ModelDraft().Add("Piece", mesh);

    /// <summary>Made upright on its grip; in the hand it points forward and up.</summary>
    /// <param name="upright">A long staff that stands on the ground.</param>
    public static ModelDraft Held(Surface mesh, bool upright = false) => new ModelDraft().Add("Piece",
        new Surface().Add(mesh, Matrix4x4.CreateScale(Large) * Matrix4x4.CreateTranslation(0, -0.1f, 0)
            * Matrix4x4.CreateRotationX(upright ? 0.95f : 1.15f)));

    /// <summary>
    /// The profile starts and ends on the axis, which closes both ends, and it tapers to nine
    /// tenths of the radius. The foot stands at y = 0; Held scales by 1.25, then lowers by 0.1 so
    /// that the hand closes around the grip and not its end, and turns last. Its matrices apply
    /// from left to right, so another order would move the grip.
    /// </summary>
    public static Surface Shaft(float length, float radius, uint color) =>
        Solids.Lathe(Vector3.Zero, Rgb(color), 7, true, new(0, 0), new(radius, 0.01f), new(radius * 0.9f, length),
            new(0, length + 0.01f));

    /// <summary>
    /// The blade's foot is at 0.2, above grip and guard, and its last 0.1 narrows to the tip: a
    /// length of 0.5 puts the shoulders at 0.6 and the tip at 0.7. The length must be more than
    /// 0.1, or the shoulders would not lie above the foot.
    /// </summary>
    public static Surface Sword(float length, uint blade, uint hilt)
    {
        var made = Shaft(0.17f, 0.022f, 0x5B4636);
        made.Add(Solids.Ellipsoid(new(0, -0.01f, 0), new(0.034f), Rgb(hilt), 8, 5));
        made.Add(Solids.Box(new(0, 0.185f, 0), new(0.1f, 0.02f, 0.028f), Rgb(hilt)));
        // The blade is a flat diamond in section: a ridge in front, one behind, and a cutting edge
        // on either side, which makes four long faces and four small ones at the tip.
        var edge = new Surface();
        Vector3 low = new(0, 0.2f, 0), tip = new(0, 0.2f + length, 0);
        foreach (float side in (ReadOnlySpan<float>)[1, -1])
        {
            Vector3 out0 = new(0.052f * side, 0.2f, 0), out1 = new(0.04f * side, 0.1f + length, 0);
            foreach (float front in (ReadOnlySpan<float>)[1, -1])
            {
                Vector3 ridge0 = low + new Vector3(0, 0, 0.016f * front), ridge1 = new(0, 0.1f + length, 0.012f * front);
                // One half is darker, so that the ridge shows even where the light falls evenly.
                Vector3 color = Rgb(blade) * (side > 0 ? 1 : 0.86f);
                // Mirroring a face over one axis reverses its winding, and over both axes restores
                // it. The sign of side * front therefore picks the corner order that keeps the
                // four faces turned outward alike.
                if (side * front > 0)
                {
                    Solids.Quad(edge, ridge0, out0, out1, ridge1, color);
                    // The tip is given twice, so the quad shrinks to a triangle.
                    Solids.Quad(edge, ridge1, out1, tip, tip, color);
                }
                else
                {
                    Solids.Quad(edge, out0, ridge0, ridge1, out1, color);
                    Solids.Quad(edge, out1, ridge1, tip, tip, color);
                }
            }
        }
        return made.Add(edge);
    }

    /// <summary>
    /// The parts hang on one another by their numbers: the crook ends at x = 0.15, y = 1.06, the
    /// cap below it peaks at 1.045, and the light reaches from 0.9 to 1.01, a little into the cap
    /// that starts at 1.0. Move one and the others must follow.
    /// </summary>
    private static Surface LampStaff(uint wood, uint light)
    {
        var made = Shaft(0.95f, 0.024f, wood);
        made.Add(new Sculpture { Blend = 0.02f }.Limb(new(0, 0.93f, 0), new(0.07f, 1.1f, 0), 0.026f, 0.022f)
            .Limb(new(0.07f, 1.1f, 0), new(0.15f, 1.06f, 0), 0.022f, 0.016f).Build(0.026f, 120, Rgb(wood)));
        made.Add(Solids.Lathe(new(0.15f, 0.9f, 0), Rgb(light), 8, true, new(0, 0), new(0.055f, 0.025f), new(0.055f, 0.085f),
            new(0, 0.11f)));
        return made.Add(Solids.Lathe(new(0.15f, 1.0f, 0), Rgb(0xF0B84A), 8, false, new(0.065f, 0), new(0.02f, 0.04f),
            new(0, 0.045f)));
    }

    /// <summary>
    /// It turns about its own middle first and is moved afterwards, so the offset is not turned
    /// with it. The front, which faces +z when made, then looks mostly toward -x.
    /// </summary>
    private static ModelDraft OnArm(Surface plate) => new ModelDraft().Add("Piece",
        new Surface().Add(plate, Matrix4x4.CreateRotationY(-1.1f) * Matrix4x4.CreateTranslation(-0.05f, 0.03f, 0.02f)));

    /// <summary>
    /// Each layer stands out further in front than the one beneath: rim to 0.04, face to 0.054,
    /// boss to 0.07. Behind, the rim reaches deepest, so its colour covers the back.
    /// </summary>
    private static Surface Round(uint rim, uint face, uint boss) =>
        new Surface().Add(Solids.Ellipsoid(Vector3.Zero, new(0.2f, 0.24f, 0.04f), Rgb(rim), 14, 7))
            .Add(Solids.Ellipsoid(new(0, 0, 0.012f), new(0.155f, 0.19f, 0.042f), Rgb(face), 14, 7))
            .Add(Solids.Ellipsoid(new(0, 0, 0.035f), new(0.06f, 0.06f, 0.035f), Rgb(boss), 10, 6));

    /// <summary>Planks, two iron bands and a porthole.</summary>
    private static Surface Door()
    {
        var made = new Surface();
        // The planks shorten by 0.015 for each step from the middle (0.27, 0.255, 0.24), which
        // rounds the top and bottom. For i = -1 the remainder is -1 and not 1, so the test against
        // zero is what keeps the colours alternating on both sides.
        for (int i = -2; i <= 2; i++)
            made.Add(Solids.Box(new(i * 0.076f, 0, 0), new(0.037f, 0.27f - MathF.Abs(i) * 0.015f, 0.015f),
                Rgb(i % 2 == 0 ? 0x7C5BC2u : 0x6A4CAAu)));
        foreach (float y in (ReadOnlySpan<float>)[-0.16f, 0.17f])
            made.Add(Solids.Box(new(0, y, 0.016f), new(0.2f, 0.018f, 0.01f), Rgb(0x3A3550)));
        // The pane comes forward to 0.052 and the ring to 0.042; the pane is narrower, so the ring
        // shows around it.
        return made.Add(Solids.Ellipsoid(new(0, 0.02f, 0.012f), new(0.085f, 0.085f, 0.03f), Rgb(0xF0B84A), 12, 6))
            .Add(Solids.Ellipsoid(new(0, 0.02f, 0.022f), new(0.06f, 0.06f, 0.03f), Rgb(0x9CE0FF), 12, 6));
    }

    /// <summary>
    /// The underside is a lathe of its own because it has another colour. Its outer end, radius
    /// 0.43 at height 0.12, is the point where the brim's profile begins, so no gap opens there. It
    /// runs away from the axis, as the foot of Shaft does, to face down.
    /// </summary>
    private static Surface WideHat(uint color, uint below, uint band) => Solids.Lathe(new(0, 0.15f, -0.03f), Rgb(color), 16, true,
        new(0.43f, -0.03f), new(0.44f, -0.015f), new(0.27f, 0.03f), new(0.24f, 0.14f), new(0.14f, 0.2f), new(0, 0.21f))
        .Add(Solids.Lathe(new(0, 0.15f, -0.03f), Rgb(band), 16, true, new(0.28f, 0.03f), new(0.27f, 0.08f)))
        .Add(Solids.Lathe(new(0, 0.12f, -0.03f), Rgb(below), 16, true, new(0.27f, 0.06f), new(0.43f, 0)));

    /// <summary>
    /// The badge is added after Build, so it keeps its own colour and is not melted into the cloth.
    /// </summary>
    private static Surface CaptainHat() => new Sculpture { Blend = 0.04f }
        .Ellipsoid(new(0, 0.2f, -0.03f), new(0.28f, 0.1f, 0.26f)).Ellipsoid(new(0, 0.3f, -0.03f), new(0.32f, 0.07f, 0.22f))
        .Build(0.035f, 420, Rgb(0x2F3F73))
        .Add(Solids.Ellipsoid(new(0, 0.255f, 0.22f), new(0.06f, 0.06f, 0.02f), Rgb(0xF0B84A), 8, 5));

    /// <summary>
    /// Paint comes before the flower is added, so the mottling stays on the moss. It depends on x
    /// alone and gives stripes about a thirtieth of a unit wide.
    /// </summary>
    private static Surface MossCap() => new Sculpture { Blend = 0.05f }
        .Ellipsoid(new(0, 0.17f, -0.04f), new(0.3f, 0.17f, 0.29f))
        .Ellipsoid(new(0.12f, 0.29f, -0.02f), new(0.11f, 0.07f, 0.1f)).Ellipsoid(new(-0.1f, 0.3f, -0.08f), new(0.1f, 0.06f, 0.1f))
        .Build(0.035f, 520, Rgb(0x7FA344)).Paint((at, _, color) => color * (0.86f + 0.28f * Noise.Spot((int)(at.X * 30), 7)))
        .Add(Solids.Ellipsoid(new(0.17f, 0.36f, 0.05f), new(0.05f, 0.03f, 0.05f), Rgb(0xFFF3D9), 8, 4))
        .Add(Solids.Ellipsoid(new(0.17f, 0.385f, 0.05f), new(0.02f), Rgb(0xF0B84A), 6, 4));

    /// <summary>It has grown: no point is as high as its neighbour.</summary>
    private static Surface Crown()
    {
        const int points = 7;
        Vector3 gold = Rgb(0xF0B84A);
        // The last profile point turns inward and down, which gives the rim a lip.
        Surface made = Solids.Lathe(new(0, 0.19f, -0.03f), gold, 14, true, new(0.25f, -0.05f), new(0.285f, 0), new(0.27f, 0.09f),
            new(0.23f, 0.07f));
        for (int i = 0; i < points; i++)
        {
            // Sine goes to x and cosine to z, so point 0 stands at the front, where the leaf is.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / points);
            // A point starts at 0.25 while the ring rises to 0.28, so its foot is sunk in the
            // metal. Height steps through 0.14, 0.18 and 0.22 with i % 3.
            made.Add(Solids.Lathe(new(sin * 0.25f, 0.25f, cos * 0.25f - 0.03f), gold * (0.95f + 0.1f * (i % 2)), 6, true,
                new(0.055f, 0), new(0.03f, 0.08f), new(0, 0.14f + i % 3 * 0.04f)));
        }
        return made.Add(Solids.Ellipsoid(new(0, 0.22f, 0.25f), new(0.04f, 0.04f, 0.02f), Rgb(0x7CC45A), 8, 5));
    }

    private static Surface Glasses()
    {
        var made = new Surface();
        foreach (float side in (ReadOnlySpan<float>)[1, -1])
        {
            // A lathe turns about y. The first rotation stands the ring up to face forward, the
            // second bends it around the face, outward on its own side, and the move comes last so
            // that it is not turned as well.
            made.Add(
                Solids.Lathe(Vector3.Zero, Rgb(0xB4554E), 14, false, new(0.062f, -0.008f), new(0.075f, 0), new(0.062f, 0.008f)),
                Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateRotationY(0.36f * side)
                    * Matrix4x4.CreateTranslation(0.095f * side, -0.02f, 0.225f));
        }
        return made.Add(Solids.Box(new(0, -0.01f, 0.24f), new(0.025f, 0.006f, 0.006f), Rgb(0xB4554E)));
    }

    /// <summary>
    /// The strap is a second sculpture, because one Build gives one colour.
    /// </summary>
    private static Surface Satchel() => new Sculpture { Blend = 0.03f }
        .Block(new(0, -0.04f, -0.08f), new(0.14f, 0.15f, 0.07f), 0.05f).Build(0.032f, 260, Rgb(0x9A6A44))
        .Add(new Sculpture { Blend = 0.02f }.Limb(new(-0.15f, 0.14f, -0.08f), new(0.15f, 0.14f, -0.08f), 0.05f, 0.05f)
            .Build(0.03f, 140, Rgb(0xE9B44C)));

    /// <summary>
    /// The lower block is tilted so that its hem swings backward. The folds are paint and not
    /// shape: a sine over x repeats about every 0.165, and the y term lightens the cloth toward the
    /// hem.
    /// </summary>
    private static Surface Cape(uint color) => new Sculpture { Blend = 0.04f }
        .Block(new(0, 0.02f, -0.1f), new(0.17f, 0.14f, 0.02f), 0.02f)
        .Block(new(0, -0.24f, -0.15f), new(0.22f, 0.2f, 0.02f), 0.02f, Quaternion.CreateFromAxisAngle(Vector3.UnitX, 0.16f))
        .Build(0.035f, 420, Rgb(color)).Paint((at, _, shade) => shade * (0.86f + 0.14f * MathF.Sin(at.X * 38) - 0.3f * at.Y));

    private static Surface PaperWings()
    {
        var made = new Surface();
        foreach (float side in (ReadOnlySpan<float>)[1, -1])
        {
            for (int i = 0; i < 3; i++)
            {
                // The three feathers of a side share one root. Each tip is 0.09 nearer the body
                // and 0.2 lower than the one before: heights 0.34, 0.14 and -0.06.
                Vector3 root = new(0.03f * side, 0.02f, -0.03f), tip = new((0.5f - i * 0.09f) * side, 0.34f - i * 0.2f, -0.2f),
                    mid = new(0.3f * side, 0.02f - i * 0.07f, -0.12f);
                Vector3 color = Rgb(i == 0 ? 0xFFF8ECu : i == 1 ? 0xE6DDF0u : 0xD5CBEBu);
                // The same triangle is laid down twice with opposite winding, so the paper is seen
                // from both sides.
                Solids.Quad(made, root, tip, mid, mid, color);
                Solids.Quad(made, root, mid, tip, tip, color);
            }
        }
        return made;
    }
}
