/*
 * Builds the view of a talk, the answers in it and a speech bubble, and draws the signs and the
 * bubble's ground. Talk stacks a list of answers on the box from Words and takes in the widget
 * made by Answer by its name. Words holds two bodies, "Spoken" and "Told", of which the second
 * starts off. The box grows with its text, and the answers above it move along.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>Talking: one's partner stays in view, what he says stands below, and the answers at the side.</summary>
public static class TalkScreens
{
    /// <summary>
    /// Far is how much the press area reaches beyond the box on each side; with 2000 a box of 1840
    /// by 252 takes presses over 5840 by 4252.
    /// </summary>
    private const float AnswerWide = 600, AnswerHigh = 76, Far = 2000;

    /// <summary>Below the words, for messages that come meanwhile.</summary>
    private const int Free = 64;

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_npcdialogpanel", Talk()),
        new("ui_sys_npcdialoglistwidget", Answer()),
        new("ui_com_chatbubblewidget", Image("speech", "Bubble")
            .With(Text("A garden! With feet!", Normal, Ink, Spot.Center, wrap: true).Is("Text"))
            .Part("vlg", ("pad", new[] { 24, 24, 16, 30 }), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 }))
            .Part("csf", ("v", 2)).Sized(340, 90)),
    ];

    /// <summary>
    /// Answer starts with "npcdialog_icon_chat" from here, and the bubble widget is painted with
    /// "speech", so these names must stay the same in both places.
    /// </summary>
    public static IEnumerable<ScreenPicture> Pictures =>
    [
        new("npcdialog_icon_chat", () => Painter.Sign("chat", 96, 0xF7F2E6)),
        new("npcdialog_icon_taskfinish", () => Painter.Sign("check", 96, Gold)),
        new("speech", Bubble, 30),
    ];

    /// <summary>
    /// Nothing behind it can be pressed while somebody speaks. The answers stand on what is said, which is as high as its words.
    /// </summary>
    private static Element Talk() => Group("NpcDialogPanel").Part("empty").With(
        Group("Picture", Image("panel", "Frame").Fill(-Frames.Shadow), Texture("Shown", "page_wood").Is("Picture").Fill(8))
            .Is("Frame").Pin(Spot.Top, 0, 48, 720, 405).Off(),
        Group("Below",
            List("Answers", (int)AnswerWide, (int)AnswerHigh).Is("Answers").Shows("ui_sys_npcdialoglistwidget", 3)
                .Sized(AnswerWide, 328).Part("le", ("pref", new[] { AnswerWide, 0 })),
            Words()).Part("vlg", ("pad", new[] { 40, 40, 0, 24 }), ("sp", 24), ("al", 8), ("ctl", new[] { 1, 0 })));

    /// <summary>
    /// The press area is larger than the box by Far, so the sign in its corner adds Far to get back
    /// in: it ends 244 from the box's right side and 64 from its bottom. With its width of 36 it
    /// fills up the 280 that the text keeps free. Both bodies come to the same least height, 20 +
    /// 52 + 116 + 64 and 24 + 164 + 64, each 252, so short texts don't make the box jump when they
    /// change places.
    /// </summary>
    private static Element Words() => Group("Box", Image("panel", "Frame").Loose().Fill(-Frames.Shadow),
        // A press anywhere goes on, and a sign in the corner says so.
        Group("Next_Btn", Image("sign_chevrondown", "More").Pin(Spot.BottomRight, Far + 244, Far + Free, 36, 36))
            .Part("empty").Part("btn", ("sc", 1)).Is("Next").Loose().Fill(-Far),
        Group("Spoken", Text("Captain Brindle", Large, Gold, Spot.Left, bold: true).Is("Speaker").AtLeast(52),
            Text("There you are! You slept through a storm, two seagulls and my singing. Welcome to Pebble Harbour, Robin.",
                30, White, Spot.TopLeft, wrap: true).Is("SpokenText").AtLeast(116)).Part("cg").Is("Spoken")
            .Part("vlg", ("pad", new[] { (int)Edge, 280, 20, Free }), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 })),
        Group("Told", Text("You hold out the letter. He looks at it for a long time.", 30, Soft, Spot.Left, wrap: true)
            .Set("txt", "fst", 2).Is("ToldText").AtLeast(164)).Part("empty").Part("btn", ("sc", 1)).Is("ToldNext")
            .Part("cg").Is("Told").Off()
            .Part("vlg", ("pad", new[] { (int)Edge, 280, 24, Free }), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 })),
        Slate("Skip", "Skip_Btn").Is("Skip").Says("SkipText").Loose().Pin(Spot.Right, Edge, 0, 180, Button))
        .Part("vlg", ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 })).Part("csf", ("v", 2))
        .Part("le", ("min", new[] { 0, 256 }), ("pref", new[] { -1, -1 }), ("flex", new[] { 1, 0 })).Sized(1840, 252);

    /// <summary>
    /// The text starts at 76, after the icon's 20 + 40 and a gap of 16. Its upper size of 28 is the
    /// normal one, and a long answer may shrink to 20.
    /// </summary>
    private static Element Answer() => Pressed(Image("card", "Answer"), 0.98f).Is("Choose").With(
        Chosen("npcdialog_icon_chat", "Icon").Is("Icon").Pin(Spot.Left, 20, 0, 40, 40),
        Text("I'll begin with the hogs.", 28, White, Spot.Left, bold: true, wrap: true)
            .Set("txt", "auto", new[] { 20, 28 }).Is("Text").Fill(76, 0, 20, 2)).Sized(AnswerWide, AnswerHigh);

    /// <summary>A bright face with a tip below its middle.</summary>
    private static SkiaSharp.SKBitmap Bubble() => Painter.Draw(96, 96, (canvas, paint) =>
    {
        using SkiaSharp.SKPath shape = SkiaSharp.SKPath.ParseSvgPathData(
            "M26 3H70A23 23 0 0 1 93 26V56A23 23 0 0 1 70 79H58L48 93 38 79H26A23 23 0 0 1 3 56V26A23 23 0 0 1 26 3z");
        paint.Color = Painter.Of(0xFFF9EA, 0.97f);
        // Filled first and outlined after: the line of 3 lies half inside the shape, and a later
        // fill would cover that half. The straight sides are 3 from the picture's rim, so the
        // outer half isn't cut off.
        canvas.DrawPath(shape, paint);
        (paint.IsStroke, paint.StrokeWidth, paint.Color) = (true, 3, Painter.Of(0x8A6A34, 0.8f));
        canvas.DrawPath(shape, paint);
    });
}
