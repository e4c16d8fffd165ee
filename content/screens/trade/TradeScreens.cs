using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>The window of exchange and auction.</summary>
public static class TradeScreens
{
    /// <summary>The column of kinds at the left, and the room beside it.</summary>
    public const float Kinds = 264, Room = 1760 - Kinds - Gap;

    public static IEnumerable<ScreenFile> All => [.. Window, .. ExchangeScreens.All, .. StallScreens.All, .. AuctionScreens.All];

    public static IEnumerable<ScreenPicture> Pictures =>
        [new("mark", () => Painter.Round(48, 32, 10, 0x0F1730, 0x0F1730, 0.55f, 0, 0), 14)];

    private static IEnumerable<ScreenFile> Window =>
    [
        new("ui_sys_tradepanel", FullWindow("TradePanel", Group("Trade",
            Title("Trade"), CloseButton().Is("Close"), TitleRule(),
            List("Sections", 280, 64, 8, sideways: true).Is("Sections").Shows("ui_com_pop_toptabwidget", 2).At(240, 16, 600, 64),
            CoinBar().Pin(Spot.TopRight, 120, 24),
            Group("Content").Is("Exchange").Shows("ui_sys_tradecellwidget").Fill(Edge, Top, Edge, Edge)).Box().Is("Frame"))),
        new("ui_com_pop_toptabwidget", Tab("Trade Exchange").Sized(280, 64)),
    ];

    /// <summary>Tabs one below the other, each with options of its own, in a box of their own.</summary>
    public static Element KindColumn() => Group("Kinds",
        ScrollStack("Types", 6).Part("loop", ("cell", new[] { Kinds, 72 })).Is("Tabs")
            .Shows("ui_com_maxtab_typelistwidget", 2)).Box().Is("Kinds").At(0, 0, Kinds, 856);

    /// <summary>One page back, the page itself, one page on.</summary>
    public static Element Pager() => Group("Pager",
        SignButton("sign_chevronleft", "Left_Btn").Is("Back").Pin(Spot.Left),
        Pressed(Image("field", "Page_Btn")).Is("Ask")
            .With(Text("1/3", Normal, White, Spot.Center, bold: true).Is("Number"))
            .Fill(Button + 8, 0, Button + 8, 0),
        SignButton("sign_chevronright", "Right_Btn").Is("Next").Pin(Spot.Right)).Sized(400, Button);
}
