/*
 * Builds two dialogs, each as a panel and a separate widget that the panel's content group names
 * through Shows. Question asks for yes or no, and Answer takes a typed text. The names given to
 * Shows must match the entries in All.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>The dialogs that ask for a yes, for a text and for a number.</summary>
public static class DialogScreens
{
    private const float Wide = 820;

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_com_poptippanel", Group("PopTipPanel",
            Pressed(Shade("Outside", 0.6f), 1).Is("Close"), Group("Content").Is("Question").Shows("ui_com_poptipwidget"))),
        new("ui_com_poptipwidget", Question()),
        new("ui_com_inputcontentpanel", PopUp("InputContentPanel", Wide, 400,
            Title("Server").Set("txt", "auto", new[] { 20, 32 }).Is("Title"), CloseButton().Is("Close"),
            Group("Content").Is("Prompt").Shows("ui_com_inputcontentwidget").Fill(Edge, Top, Edge, Edge))),
        new("ui_com_inputcontentwidget", Answer()),
    ];

    /// <summary>As high as its words need.</summary>
    private static Element Question()
    {
        // One name yields three keys: "No" gives No, NoText and NoArea. The width is half of what
        // remains after two Edge and the gap of 16, the same 16 that is passed to Line below.
        Element Choice(Element button, string name) =>
            Group(button.Name, button.Is(name).Says(name + "Text").Fill()).Is(name + "Area")
                .Sized((Wide - Edge * 2 - 16) / 2, Button);
        // The negative Fill lets the frame reach beyond the window by the width of its shadow.
        return Group("Window").Part("empty").With(
            Image("panel", "Frame").Loose().Fill(-Frames.Shadow),
            Text("Friendly Reminder", Large, Gold, bold: true).Is("Title"),
            Text("Leave the party?", 28, White, Spot.TopLeft, "Words", wrap: true).Is("Text"),
            Line("Answers", 16, Choice(Slate("Cancel", "Cancel"), "No"), Choice(Golden("Confirm", "Confirm"), "Yes"))
                .Set("hlg", "al", 5),
            CloseButton().Loose().Is("Close"))
            .Part("vlg", ("pad", new[] { 40, 40, 28, 36 }), ("sp", 28), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 }))
            .Part("csf", ("v", 2))
            .Pin(Spot.Center, 0, 0, Wide, 320);
    }

    /// <summary>
    /// The refusal and the length share the strip from 84 to 124: the refusal leaves 200 free on
    /// the right, and the length takes 196 plus a margin of 4. The buttons need 2 * 352 = 704,
    /// which Wide less two Edge must not fall below.
    /// </summary>
    private static Element Answer() => Group("InputContentWidget",
        Field("Input", Text("http://127.0.0.1:7000", 28).Is("Typed"), Text("Tap to enter text", 28, Soft).Is("Hint"))
            .Is("Answer").Band(0, Button),
        Text("Input cannot be empty.", 24, Warn).Is("Refusal").Band(84, 40, 4, 200).Off(),
        Text("21/128", 24, Soft, Spot.Right).Is("Length").Pin(Spot.TopRight, 4, 84, 196, 40),
        Slate("Cancel").Is("Close").Pin(Spot.BottomLeft, 0, 0, 352, Button),
        Golden("Confirm").Is("Accept").Pin(Spot.BottomRight, 0, 0, 352, Button));
}
