using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>Talking: one's partner stays in view, what he says stands below, and the answers at the side.</summary>
public static class TalkScreens
{
    private const float High = 212, AnswerWide = 600, AnswerHigh = 76;

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_npcdialogpanel", Talk()),
        new("ui_sys_npcdialoglistwidget", Pressed(Image("card", "Select_ClickEvent"), 0.98f).With(
            Image("btn_gold", "Main").Slot("img", 0).Off(),
            Chosen("npcdialog_icon_chat", "Icon").Slot("img", 2).Pin(Spot.Left, 20, 0, 40, 40),
            Text("I'll begin with the hogs.", 28, White, Spot.Left, bold: true).Set("txt", "auto", new[] { 20, 28 })
                .Slot("txt", 0).Fill(76, 0, 20, 2)).Sized(AnswerWide, AnswerHigh)),
        new("ui_com_chatbubblewidget", Image("speech", "Bubble")
            .With(Text("A garden! With feet!", Normal, Ink, Spot.Center, wrap: true).Slot("txt", 0))
            .Part("vlg", ("pad", new[] { 24, 24, 16, 30 }), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 }))
                .Part("csf", ("v", 2)).Sized(340, 90)),
    ];

    public static IEnumerable<ScreenPicture> Pictures =>
    [
        new("npcdialog_icon_chat", () => Painter.Sign("chat", 96, 0xF7F2E6)),
        new("npcdialog_icon_taskfinish", () => Painter.Sign("check", 96, 0x2E2414)),
        new("speech", Bubble, 30),
    ];

    /// <summary>Nothing behind it can be pressed while somebody speaks.</summary>
    private static Element Talk() => Group("NpcDialogPanel").Part("empty").With(
        Tap("Next_Btn").Slot("btn", 0),
        Group("Picture", Image("panel", "Frame").Fill(-Frames.Shadow), Texture("Shown", "page_wood").Slot("raw", 0).Fill(8))
            .Slot("rect", 0).Pin(Spot.Top, 0, 48, 720, 405).Off(),
        List("Answers", (int)AnswerWide, (int)AnswerHigh).Slot("loop", 0).Shows("ui_sys_npcdialoglistwidget", 3)
            .Pin(Spot.BottomRight, 40, High + 48, AnswerWide, 328),
        // A press on what is said goes on, like one beside it.
        Group("Box", Image("panel", "Frame").Fill(-Frames.Shadow),
            Group("Spoken", Text("Captain Brindle", Large, Gold, Spot.Left, bold: true).Slot("txt", 1).Band(20, 44, Edge, 280),
                Text("There you are! You slept through a storm, two seagulls and my singing. Welcome to Pebble Harbour, Robin.",
                    30, White, Spot.TopLeft, wrap: true)
                    .Set("txt", "auto", new[] { 22, 30 }).Slot("txt", 0).Fill(Edge, 72, 280, 24)).Part("cg").Slot("cg", 0),
            Group("Told", Text("You hold out the letter. He looks at it for a long time.", 30, Soft, Spot.Left, wrap: true)
                .Set("txt", "auto", new[] { 22, 30 }).Set("txt", "fst", 2).Slot("txt", 2).Fill(Edge, 24, 280, 24)).Part("cg")
                    .Slot("cg", 3).Off(),
            Image("sign_chevrondown", "More").Slot("rect", 3).Pin(Spot.BottomRight, 244, 24, 36, 36),
            Slate("Skip", "Skip_Btn").Slot("btn", 2).Texts(3).Pin(Spot.Right, Edge, 0, 180, Button)).Band(-25, High, 40, 40));

    /// <summary>A bright face with a tip below its middle.</summary>
    private static SkiaSharp.SKBitmap Bubble() => Painter.Draw(96, 96, (canvas, paint) =>
    {
        using SkiaSharp.SKPath shape = SkiaSharp.SKPath.ParseSvgPathData(
            "M26 3H70A23 23 0 0 1 93 26V56A23 23 0 0 1 70 79H58L48 93 38 79H26A23 23 0 0 1 3 56V26A23 23 0 0 1 26 3z");
        paint.Color = Painter.Of(0xFFF9EA, 0.97f);
        canvas.DrawPath(shape, paint);
        (paint.IsStroke, paint.StrokeWidth, paint.Color) = (true, 3, Painter.Of(0x8A6A34, 0.8f));
        canvas.DrawPath(shape, paint);
    });
}
