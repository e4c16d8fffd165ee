using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>The dialogs that ask for a yes, for a text and for a number.</summary>
public static class DialogScreens
{
    private const float Wide = 820;

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_com_poptippanel", Group("PopTipPanel",
            Pressed(Shade("Outside", 0.6f), 1).Slot("btn", 0), Group("Content").Slot("rect", 0).Shows("ui_com_poptipwidget"))),
        new("ui_com_poptipwidget", Question()),
        new("ui_com_inputcontentpanel", PopUp("InputContentPanel", Wide, 400,
            Title("Server").Set("txt", "auto", new[] { 20, 32 }).Slot("txt", 0), CloseButton().Slot("btn", 0),
            Group("Content").Slot("rect", 2).Shows("ui_com_inputcontentwidget").Fill(Edge, Top, Edge, Edge))),
        new("ui_com_inputcontentwidget", Answer()),
    ];

    /// <summary>As high as its words need.</summary>
    private static Element Question()
    {
        Element Choice(Element button, int rect, int at) =>
            Group(button.Name, button.Slot("btn", at).Texts(at).Fill()).Slot("rect", rect)
                .Sized((Wide - Edge * 2 - 16) / 2, Button);
        return Group("Window").Part("empty").With(
            Image("panel", "Frame").Loose().Fill(-Frames.Shadow),
            Text("Friendly Reminder", Large, Gold, bold: true).Slot("txt", 9),
            Text("Leave the party?", 28, White, Spot.TopLeft, "Words", wrap: true).Slot("txt", 4),
            Line("Answers", 16, Choice(Slate("Cancel", "Cancel"), 2, 1), Choice(Golden("Confirm", "Confirm"), 3, 2))
                .Set("hlg", "al", 5),
            CloseButton().Loose().Slot("btn", 4))
            .Part("vlg", ("pad", new[] { 40, 40, 28, 36 }), ("sp", 28), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 }))
            .Part("csf", ("v", 2))
            .Pin(Spot.Center, 0, 0, Wide, 320);
    }

    private static Element Answer() => Group("InputContentWidget",
        Field("Input", Text("http://127.0.0.1:7000", 28).Slot("txt", 4), Text("Tap to enter text", 28, Soft).Slot("txt", 3))
            .Slot("input", 0).Band(0, Button),
        Text("Input cannot be empty.", 24, Warn).Slot("txt", 0).Band(84, 40, 4, 200).Off(),
        Text("1 - 1,000", 24, Soft, name: "Bounds").Band(84, 40, 4, 200),
        Text("21/128", 24, Soft, Spot.Right).Slot("txt", 5).Pin(Spot.TopRight, 4, 84, 196, 40),
        Slate("Cancel").Slot("btn", 0).Pin(Spot.BottomLeft, 0, 0, 352, Button),
        Golden("Confirm").Slot("btn", 1).Pin(Spot.BottomRight, 0, 0, 352, Button));
}
