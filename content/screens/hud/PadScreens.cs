/*
 * Builds the two controls at the lower corners of the main screen. The stick is a ring with a
 * thumb and an arrow inside a touch area. On the pad, Round places the large button and the skills
 * by circle and angle around Heart, so moving Heart moves them together. Peace, Fight and Beside
 * are groups to be switched as a whole, and only Peace starts on.
 */
using System.Numerics;
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>What the two thumbs hold: the stick for walking, and the pad for fighting.</summary>
public static class PadScreens
{
    private const float Ring = 260, Thumb = 108, Attack = 196, Skill = 108;

    /// <summary>The centre of the large button, from the pad's lower right corner.</summary>
    private static readonly Vector2 Heart = new(112, 112);

    /// <summary>How skills lie around the large button: each with its circle and its angle.</summary>
    private static readonly (int Skill, float Radius, float Angle)[] Places =
    [
        (0, 214, 180), (1, 214, 147), (2, 214, 114), (3, 214, 81), (4, 330, 180), (5, 330, 159), (6, 330, 138), (9, 330, 117),
        (10, 330, 96),
    ];

    public static ScreenFile[] All =>
    [
        new("ui_sys_main_joystickmovewidget", Stick()),
        new("ui_sys_main_joystickskillwidget", Pad()),
    ];

    /// <summary>
    /// The name Arrow is on a group as large as the ring, not on the picture itself. Turned about
    /// its middle, that group carries the picture around the rim.
    /// </summary>
    private static Element Stick() => Group("StickWidget", Group("Stick",
        Group("Touch").Part("empty").Is("Touch"),
        Texture("Ring", "round_glass").Is("Ring").With(
            Image("stick_thumb", "Thumb", 0xFFFFFF, 0.9f).Is("Thumb").Pin(Spot.Center, 0, 0, Thumb, Thumb),
            Group("Way", Image("arrow_up", "Arrow").Pin(Spot.Top, 0, -34, 44, 44)).Is("Arrow").Pin(Spot.Center, 0, 0, Ring, Ring))
            .Pin(Spot.Center, 0, 0, Ring, Ring)).Part("cg").Is("Whole"));

    private static Element Round(Element element, float radius, float angle, float size)
    {
        // Angles run as in mathematics, with 0 to the right and 90 up, but offsets count from the
        // right and lower edge, hence the minus before the cosine. Skill 0 at radius 214 and angle
        // 180 gets 112 + 214 - 54 = 272 from the right and 112 - 54 = 58 from below. Taking off
        // half the size puts the element's centre on the circle.
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        return element.Pin(Spot.BottomRight, Heart.X - radius * cos - size / 2, Heart.Y + radius * sin - size / 2, size, size);
    }

    /// <summary>
    /// Slots 7 and 8 are missing from Places because they lie here, on a wider circle with its own
    /// switch. Together the indices 0 to 10 occur once each.
    /// </summary>
    private static Element Pad() => Group("PadWidget", Group("Pad",
        Group("Peace", Large("Attack")).Is("Peace"),
        Group("Cell", Places.Select(place => Round(PadSkill(place.Skill), place.Radius, place.Angle, Skill))
            .Append(Large("Target_Btn"))).Is("Fight").Off(),
        Group("Mounts", Round(PadSkill(7), 462, 140, Skill), Round(PadSkill(8), 462, 125, Skill)).Is("Beside").Off())
        .Is("Whole"));

    /// <summary>
    /// With a radius of 0 the angle has no effect, and the button is centred on Heart: 112 - 98 =
    /// 14 from both edges.
    /// </summary>
    private static Element Large(string name) =>
        Round(Pressed(Image("round_gold", name), 0.94f)
            .With(Image("sign_sword", "Sign").Fill(50)).Is("Attack"), 0, 0, Attack);

    private static Element PadSkill(int i) => Group("Slot",
        Image("round_glass", "Ground"), Image("round_mask", "Shape").With(Chosen("sign_spark", "Icon").Is("Icon").Fill(-4)),
        Image("ring", "Edge", 0x8FA3E0),
        Group("Wait", Image("round_shade", "Shade", alpha: 0.5f).Is("Shade"),
            Image("round_shade", "Passed").Is("Passed").Filled(1),
            Text("12s", 30, White, Spot.Center, bold: true).Is("TimeLeft")).Is("Wait").Off(),
        Image("ring", "Queued", Gold).Is("Queued").Fill(-6).Off(),
        Tap("Use").Is("Use")).Is("Skills", i);
}
