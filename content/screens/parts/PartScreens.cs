using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>Pieces that several subjects show: item cells, dialogs, dots for news.</summary>
public static class PartScreens
{
    private const float Edge = 40;

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_com_reddotwidget", Image("badge", "RedDot")),
        new("ui_com_reddot_numwidget", Group("RedDotNumber",
            Image("badge", "Ground"), Text("3", 20, White, Spot.Center, bold: true).Slot("txt", 0))),
        new("ui_com_inputcontentpanel", Popup()),
        new("ui_com_inputcontentwidget", PopupContent()),
    ];

    public static IEnumerable<ScreenPicture> Pictures => [];

    private static Element Popup()
    {
        Element Window(string name, int slot, params Element[] extra) => Kit.Panel(name, extra).Slot("rect", slot).Pin(Spot.Center, 0, -60, 820, 400);
        return Group("InputContentPanel",
            Shade("Dark", 0.6f),
            Window("MobileRoot", 0, Title("Server").Slot("txt", 0), CloseButton().Slot("btn", 0), Group("Content").Slot("rect", 2).Fill(Edge, 96, Edge, Edge)),
            Window("PcRoot", 1).Off()).Part("empty");
    }

    private static Element PopupContent() => Group("InputContentWidget",
        Field("Input", Text("http://127.0.0.1:7000", 28).Slot("txt", 4), Text("Tap to enter text", 28, Soft).Slot("txt", 3)).Slot("input", 0).Band(0, Button),
        Group("EditTips",
            Text("Input cannot be empty.", 24, Warn).Slot("txt", 0).At(4, 0, 560, 40),
            Text("21/128", 24, Soft, Spot.Right).Slot("txt", 5).Pin(Spot.TopRight, 4, 0, 160, 40)).Band(84, 40),
        TextButton("Cancel", "btn_slate").Slot("btn", 0).Pin(Spot.BottomLeft, 0, 0, 350, Button),
        TextButton("Confirm", "btn_gold").Slot("btn", 1).Pin(Spot.BottomRight, 0, 0, 350, Button));
}
