using static OrrinKRAE.Content.Kit;
using static OrrinKRAE.Content.TradeScreens;

namespace OrrinKRAE.Content;

/// <summary>Things under the hammer.</summary>
public static class AuctionScreens
{
    private const int Wide = 485, High = 224;

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_auctionwidget", Group("Auction", KindColumn(7), Group("Lots",
            Group("Biddings", CheckBox("Show Bidding Only", "Mine_Tog").Slot("tog", 0).Texts(0)).Band(8, 56, 8, 900),
            Group("Page", List("LotList", Wide, High).Slot("loop", 0).Shows("ui_sys_auctionlistitemwidget", 9),
                Empty("You haven't bid on anything yet.", "sign_gavel").Slot("rect", 1).Pin(Spot.Center).Off())
                .Box().Slot("rect", 1)
                .Fill(0, 76, 0, 84),
            Pager(4, 0, 2, 0).Box().Slot("rect", 4).Pin(Spot.Bottom, 0, 0, 400, Button),
            Text("Silver comes from what you sell on the exchange.", Small, Soft, Spot.Left)
                .Pin(Spot.BottomLeft, 8, 0, 528, Button),
            Notice().Slot("rect", 2).Pin(Spot.Center, 0, -40, 1000, 480).Off(),
            Golden("Guilds", "Join_Btn").Slot("btn", 0).Slot("rect", 3).Pin(Spot.Center, 0, 260, 320, Button).Off())
            .At(Kinds + Gap, 0, Room, 856))),
        new("ui_sys_auctionlistitemwidget", Lot()),
    ];

    private static Element Notice() => Image("card", "Notice").With(
        Image("sign_gavel", "Sign", Soft, 0.7f).Pin(Spot.Top, 0, 32, 88, 88),
        Text("Auction: Yet to start!", Large, Gold, Spot.Center, bold: true).Slot("txt", 1).Band(136, 56, 40, 40),
        Text("There are currently no World Auctions underway. Stay tuned!", Normal, White, Spot.Top, wrap: true).Slot("txt", 0)
            .Fill(56, 208, 56, 24)).Box();

    private static Element Lot()
    {
        Element Line(string name, string price, int coin, int text, uint color) =>
            Group(name, Text(name, Small, Soft).Fill(0, 0, 200, 0),
                Chosen("coin", "Coin").Slot("img", coin).Pin(Spot.Left, 80, 0, 26, 26),
                Text(price, Normal, color, bold: true).Slot("txt", text).Fill(114, 0, 0, 0));
        return Image("card", "Lot").With(
            Group("Item").Slot("rect", 4).Shows("ui_com_itemnewwidget_l").At(16, 16, LargeCell, LargeCell),
            Image("tab", "Label").Slot("img", 5).With(Text("Bid Placed", Small, Gold, Spot.Center, bold: true).Slot("txt", 12))
                .At(16, 156, LargeCell, 48),
            Text("Grumbling Splinter", Normal, White, Spot.Left, bold: true).Set("txt", "auto", new[] { 20, 26 }).Slot("txt", 7)
                .At(160, 10, 308, 34),
            Image("sign_schedule", "Clock", Soft).At(160, 46, 24, 24),
            Text("00:12:45", Small, Soft).Slot("txt", 8).At(192, 42, 276, 32),
            Image("mark", "StartMax").Slot("node", 55).At(152, 74, 316, 34),
            Image("mark", "BiddingMax").Slot("node", 60).At(152, 108, 316, 34).Off(),
            Line("Start", "60", 3, 9, White).At(160, 74, 308, 34), Line("Now", "1,200", 4, 10, Gold).At(160, 108, 308, 34),
            Blue("Increase Bid", "Bid_Btn").Slot("btn", 3).Texts(11).At(160, 148, 308, 66)).Sized(Wide, High);
    }
}
