/*
 * Builds the card for one stall and the page on which stalls and goods stand side by side.
 * ExchangeScreens puts the page from Selling into its own window, while the card goes out through
 * All and is found by its widget name.
 */
using static OrrinKRAE.Content.Kit;
using static OrrinKRAE.Content.TradeScreens;

namespace OrrinKRAE.Content;

/// <summary>Selling on the exchange: one's own stalls, and what one could put there.</summary>
public static class StallScreens
{
    private const int Wide = 432, High = 128;
    /// <summary>
    /// Two cards and 8 between them: 2 * 432 + 8 = 872.
    /// </summary>
    private const float StallsWide = 2 * Wide + 8;

    /// <summary>
    /// Free and Listed lie over the same ground, and neither starts off. In Free the hint hangs on
    /// the plus sign and goes when that is hidden. In Listed the time and the word Expired share
    /// one line, so a stall that runs out needs Time off, and Expired and its shade on.
    /// </summary>
    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_tradecellmystalllist_comwidget", Group("Stall",
            Pressed(Image("card", "Stall_Btn"), 0.99f).Is("TakeBack"),
            Group("Null",
                Image("slot", "Place").With(
                    Image("sign_plus", "Add", Soft).With(Text("Choose at the right", Small, Soft).At(80, 44, 300, 32))
                        .Is("Plus").Fill(20),
                    Image("sign_lock", "Lock", Soft).Is("Locked").Fill(20)).At(16, 24, SmallCell, SmallCell),
                Text("Pending Listing", Normal, Soft).Is("Hint").Fill(116, 0, 16, 0)).Is("Free", "FreeGround"),
            Group("Item",
                Group("Goods").Is("Item").Shows("ui_com_itemnewwidget_s").At(16, 24, SmallCell, SmallCell),
                Image("item_shade", "Shade").Is("ExpiredShade", "Shade").At(16, 24, SmallCell, SmallCell).Off(),
                Text("Moss Hog Card", Normal, White, Spot.Left, bold: true).Set("txt", "auto", new[] { 20, 26 }).Is("Name")
                    .Fill(116, 10, 16, 80),
                PriceTag("1,200").At(116, 48, 280, 36),
                Text("For Sale: 2d", Small, Soft, name: "Time").Is("Time", "Running").Fill(116, 88, 16, 8),
                Text("Expired", Small, Warn, name: "Expired").Is("Expired").Fill(116, 88, 16, 8).Off())
                .Is("Listed", "Pattern")).Sized(Wide, High)),
    ];

    /// <summary>
    /// The height of 768 holds six rows of 128. The goods begin 40 beyond the stalls, at 912, and
    /// get the rest of Room: 584 less Gap.
    /// </summary>
    public static Element Selling() => Group("Selling",
        Heading("My stalls", "StallHead").At(0, 8, StallsWide, 56),
        Text("(2/5)", Normal, Soft, Spot.Right).Is("Used").At(StallsWide - 200, 4, 200, 48),
        List("Stalls", Wide, High).Is("Stalls").Shows("ui_sys_tradecellmystalllist_comwidget", 9).At(0, 88, StallsWide, 768),
        Heading("What you could sell", "GoodsHead").At(StallsWide + 40, 8, Room - StallsWide - 40, 56),
        List("Goods", (int)SmallCell, (int)SmallCell, 14).Is("Bag").Shows("ui_com_itemnewwidget_s", 24)
            .At(StallsWide + 40, 88, Room - StallsWide - 40, 768)).Box();
}
