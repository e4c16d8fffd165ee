/*
 * Builds the exchange page with its two kinds of rows. Buying and the Selling of StallScreens take
 * the same room beside the column of kinds, and Selling starts switched off. Buying itself has two
 * views in one place: the goods, and the listings of those who sell them. The lists find their
 * rows by widget name, so a name changed in All has to change in Buying too.
 */
using static OrrinKRAE.Content.Kit;
using static OrrinKRAE.Content.TradeScreens;

namespace OrrinKRAE.Content;

/// <summary>Buying on the exchange: what there is of a kind, and who sells it.</summary>
public static class ExchangeScreens
{
    /// <summary>
    /// The rows and the lists both use these sizes. Two columns take 1464 of Room, which is 1496
    /// less Gap. Of the 856 - 88 - 88 = 680 in height, five rows of goods take 640 and six of
    /// listings 624.
    /// </summary>
    private const int Wide = 732, ItemHigh = 128, ListingHigh = 104;

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_tradecellwidget", Group("Exchange",
            KindColumn(), Buying().Is("BuyArea", "Buying").At(Kinds + Gap, 0, Room, 856),
            StallScreens.Selling().Is("SellArea", "Selling").At(Kinds + Gap, 0, Room, 856).Off())),
        new("ui_sys_tradecellfolderlist_comwidget", Row("Goods", "Open", Wide, ItemHigh,
            Group("Item").Is("Item").Shows("ui_com_itemnewwidget_s").At(20, 24, SmallCell, SmallCell),
            Text("Honeyclover Tea", 28, White, Spot.Left, bold: true).Is("Name").At(120, 20, 380, 44),
            Text("For Sale: 12", Small, Soft).Is("Stock").At(120, 68, 380, 36),
            PriceTag("26").Is("Offer").Pin(Spot.Right, 8, 0, 168, 40),
            Text("", Normal, Soft).Is("NoPrice").Pin(Spot.Right, 8, 0, 168, 40))),
        new("ui_sys_tradecellreturnlist_comwidget", Image("card", "Listing").With(
            Group("Item").Is("Item").Shows("ui_com_itemnewwidget_s").At(16, 12, SmallCell, SmallCell),
            Text("Honeyclover Tea", Normal, White, Spot.Left, bold: true).Is("Name").At(112, 14, 360, 38),
            PriceTag("26").At(112, 54, 200, 36),
            Image("sign_hourglassempty", "Clock", Soft).Is("Notice")
                .With(Text("00:05", Small, Soft).Is("NoticeTime").At(36, -4, 120, 36)).At(352, 58, 28, 28),
            Blue("Buy", "Buy_Btn").Is("Buy").Pin(Spot.Right, 16, 0, 168, Button)).Sized(Wide, ListingHigh)),
    ];

    /// <summary>
    /// A change of view has to switch heads and lists together: GoodsHead with Goods, ListingsHead
    /// with Listings. The second pair starts off. Search looks like a field but is a picture to
    /// press, so it takes a tap and no typing; pager, message and reload button serve both views.
    /// </summary>
    private static Element Buying() => Group("Buying",
        Group("TopTabs", CheckBox("For sale only", "ForSale_Tog").Is("OnlyOffered").At(8, 8, 360, 56),
            Pressed(Image("field", "Search_Btn")).Is("Search")
                .With(Image("sign_search", "Sign", Soft).Pin(Spot.Left, 20, 0, 40, 40),
                    Text("Item name", Normal, Soft).Fill(76, 0, 20, 0))
                .Pin(Spot.TopRight, 0, 0, 480, Button))
            .Is("GoodsHead"),
        Group("TopListing", Slate("Back", "Return_Btn").Is("Leave").At(0, 0, 200, Button)).Is("ListingsHead").Off()
            .Band(0, Button),
        List("Items", Wide, ItemHigh).Is("Goods").Shows("ui_sys_tradecellfolderlist_comwidget", 10).Fill(0, 88, 0, 88),
        List("Listings", Wide, ListingHigh).Is("Listings").Shows("ui_sys_tradecellreturnlist_comwidget", 12).Fill(0, 88, 0, 88)
            .Off(),
        Empty("There are no items here.", "sign_shoppingbasket").Says("EmptyText").Is("Empty").Pin(Spot.Center).Off(),
        Pager().Is("Pager").Pin(Spot.Bottom, 0, 0, 400, Button),
        Text("Silver comes from what you sell here.", Small, Soft, Spot.Left).Pin(Spot.BottomLeft, 8, 0, 520, Button),
        Slate("", "Refresh_Btn").Is("Reload").Says("ReloadText")
            .With(Image("sign_refresh", "Sign").Pin(Spot.Left, 20, 0, 36, 36))
            .Pin(Spot.BottomRight, 0, 0, 200, Button)).Box();
}
