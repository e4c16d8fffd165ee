using System.Numerics;
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>What the two thumbs hold: the stick for walking, and the pad for fighting.</summary>
public static class PadScreens
{
    private const float Ring = 260, Thumb = 108, Attack = 196, Skill = 108;

    /// <summary>The centre of the large button, from the pad's lower right corner.</summary>
    private static readonly Vector2 Heart = new(112, 112);

    /// <summary>Where the widget lists each slot, and how it lies around the large button: its circle and its angle.</summary>
    private static readonly (int Rect, float Radius, float Angle)[] Slots =
    [
        (4, 214, 180), (5, 214, 147), (6, 214, 114), (7, 214, 81), (8, 330, 180), (9, 330, 159), (10, 330, 138), (11, 330, 117),
        (12, 330, 96),
    ];

    public static ScreenFile[] All =>
    [
        new("ui_sys_main_joystickmovewidget", Stick()),
        new("ui_sys_main_joystickskillwidget", Pad()),
    ];

    private static Element Stick() => Group("StickWidget", Group("Stick",
        Group("Touch").Part("empty").Slot("rect", 1),
        Texture("TImage", "round_glass").With(Image("stick_thumb", "Thumb", 0xFFFFFF, 0.9f).Pin(Spot.Center, 0, 0, Thumb, Thumb),
            Group("ThumbArrow", Image("arrow_up", "Arrow").Pin(Spot.Top, 0, -34, 44, 44)).Pin(Spot.Center, 0, 0, Ring, Ring))
            .Pin(Spot.Center, 0, 0, Ring, Ring)).Part("cg").Slot("cg", 0));

    private static Element Round(Element element, float radius, float angle, float size)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        return element.Pin(Spot.BottomRight, Heart.X - radius * cos - size / 2, Heart.Y + radius * sin - size / 2, size, size);
    }

    private static Element Pad() => Group("PadWidget", Group("Pad",
        Group("Peace", Large("PeaceItem_ClickEvent")).Slot("rect", 1),
        Group("Cell", Slots.Select(slot => Round(Slot(slot.Rect), slot.Radius, slot.Angle, Skill))
            .Append(Large("Target_Btn").Slot("btn", 0))).Slot("rect", 3).Off(),
        Group("Mounts", Round(Slot(15), 462, 140, Skill), Round(Slot(16), 462, 125, Skill)).Slot("rect", 14).Off())
        .Slot("rect", 0));

    private static Element Large(string name) =>
        Round(Image("round_gold", name).Set("img", "nr", 0).Part("btn", ("sc", 0.94f))
            .With(Image("sign_sword", "Sign").Fill(50)), 0, 0, Attack);

    private static Element Slot(int rect) => Group("Slot",
        Image("round_glass", "Ground"), Image("round_mask", "Shape").With(Chosen("sign_spark", "skillIcon_Img").Fill(-4)),
        Image("ring", "Edge", 0x8FA3E0),
        Group("CountDownCharge_RTransform", Image("round_shade", "Mask_Img", alpha: 0.5f),
            Image("round_shade", "BarTime_Img").Filled(1), Group("ChargeBg_Img").Off(),
            Text("12s", 30, White, Spot.Center, "Time_TTxt", bold: true)).Off(),
        Image("ring", "Chosen_Img", Gold).Fill(-6).Off(),
        Tap("JoystickItem_InputBinder_DragBtn_DragTrigger")).Slot("rect", rect);
}
