/*
 * Builds the auction page and the card for one lot. The page has the column of kinds at the left
 * and the lots beside it, with a filter above and the pager below. Its list names the widget that
 * Lot makes, so that name has to be the same in both places. Notice and the button to the guilds
 * lie over the lots and start switched off.
 */
using static OrrinKRAE.Content.Kit;
using static OrrinKRAE.Content.TradeScreens;

namespace OrrinKRAE.Content;

/// <summary>Things under the hammer.</summary>
public static class AuctionScreens
{
    /// <summary>
    /// Three cards side by side take 1455 of Room, which is 1496 less Gap. Three rows take 672 of
    /// the 856 - 76 - 84 = 696 left for the page.
    /// </summary>
    private const int Wide = 485, High = 224;

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_auctionwidget", Group("Auction", KindColumn(), Group("Lots",
            Group("Biddings", CheckBox("", "Mine_Tog").Is("OnlyMine").Says("OnlyMineText")).Band(8, 56, 8, 900),
            Group("Page", List("LotList", Wide, High).Is("Lots").Shows("ui_sys_auctionlistitemwidget", 9),
                Empty("You haven't bid on anything yet.", "sign_gavel").Is("Empty").Pin(Spot.Center).Off())
                .Box().Is("Page").Fill(0, 76, 0, 84),
            Pager().Box().Is("Pager").Pin(Spot.Bottom, 0, 0, 400, Button),
            Text("Silver comes from what you sell on the exchange.", Small, Soft, Spot.Left)
                .Pin(Spot.BottomLeft, 8, 0, 528, Button),
            Notice().Is("Notice").Pin(Spot.Center, 0, -40, 1000, 480).Off(),
            Golden("Guilds", "Join_Btn").Is("FindGuild", "Outsider").Pin(Spot.Center, 0, 260, 320, Button).Off())
            .At(Kinds + Gap, 0, Room, 856))),
        new("ui_sys_auctionlistitemwidget", Lot()),
    ];

    private static Element Notice() => Image("card", "Notice").With(
        Image("sign_gavel", "Sign", Soft, 0.7f).Pin(Spot.Top, 0, 32, 88, 88),
        Text("Auction: Yet to start!", Large, Gold, Spot.Center, bold: true).Is("Heading").Band(136, 56, 40, 40),
        Text("There are currently no World Auctions underway. Stay tuned!", Normal, White, Spot.Top, wrap: true).Is("Text")
            .Fill(56, 208, 56, 24)).Box();

    private static Element Lot()
    {
        // Within Lot this hides the Line of Kit. The name is also the label, and has to stay
        // short, as the coin begins 80 from the left.
        Element Line(string name, string price, string coin, string text, uint color) =>
            Group(name, Text(name, Small, Soft).Fill(0, 0, 200, 0),
                Chosen("coin", "Coin").Is(coin).Pin(Spot.Left, 80, 0, 26, 26),
                Text(price, Normal, color, bold: true).Is(text).Fill(114, 0, 0, 0));
        // The two marks come before the price lines and so lie behind them: Waiting behind Start
        // at 74, Running behind Now at 108. They begin 8 further left, so the text keeps a margin.
        // At first Waiting is on and Running off.
        return Image("card", "Lot").With(
            Group("Item").Is("Item").Shows("ui_com_itemnewwidget_l").At(16, 16, LargeCell, LargeCell),
            Image("tab", "Label").Is("Mine").With(Text("Bid Placed", Small, Gold, Spot.Center, bold: true).Is("Standing"))
                .At(16, 156, LargeCell, 48),
            Text("Grumbling Splinter", Normal, White, Spot.Left, bold: true).Set("txt", "auto", new[] { 20, 26 }).Is("Name")
                .At(160, 10, 308, 34),
            Image("sign_schedule", "Clock", Soft).At(160, 46, 24, 24),
            Text("00:12:45", Small, Soft).Is("TimeLeft").At(192, 42, 276, 32),
            Image("mark", "StartMax").Is("Waiting").At(152, 74, 316, 34),
            Image("mark", "BiddingMax").Is("Running").At(152, 108, 316, 34).Off(),
            Line("Start", "60", "StartCoin", "StartPrice", White).At(160, 74, 308, 34),
            Line("Now", "1,200", "Coin", "Price", Gold).At(160, 108, 308, 34),
            Blue("Increase Bid", "Bid_Btn").Is("Bid").Says("BidWord").At(160, 148, 308, 66)).Sized(Wide, High);
    }
}
