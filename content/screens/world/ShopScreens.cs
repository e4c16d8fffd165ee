/*
 * Builds a shop window from three screens: the window itself, one ware and one tab, the latter two
 * taken in by name through Shows. Shop prepares the rows of the desk first, because each is both
 * placed on the card and handed to States. Tabs and Ware reach into ready-made Kit elements with
 * Find and alter what they get, so they depend on the names of the parts inside.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>Somebody's shelves: tabs and goods at the left, what one buys at the right.</summary>
public static class ShopScreens
{
    /// <summary>
    /// Used for the list in Shop and for the ware itself, which have to agree or the wares won't
    /// fit their places.
    /// </summary>
    private const int CellWide = 220, CellHigh = 284;

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_shopnpcpanel", Shop()),
        new("ui_sys_shop_npclistwidget", Ware()),
        new("ui_sys_shop_npctoptypewidget", Pressed(Image("tab", "Tab_Btn")).Is("Choose")
            .With(Image("card_on").Is("Chosen").Off(),
                Text("Remedies", Normal, White, Spot.Center, bold: true).Is("Name")).Sized(240, 64)),
    ];

    private static Element Shop()
    {
        const float Side = 560;
        // The heading keeps 240 free at the right, just the width of the value, so a long heading
        // can't run into it.
        Element Counter(Element heading, Element value) => Group("Counter",
            heading.Set("txt", "auto", new[] { 20, Normal }).Fill(0, 0, 240, 0), value.Pin(Spot.Right, 0, 0, 240, 48)).Box();
        Element left = Counter(Text("Daily Purchase Limit", Normal, Soft).Is("Period"),
            Text("3", Normal, White, Spot.Right, bold: true).Is("Remaining"));
        Element price = Counter(Text("", Normal, Soft).Is("Heading"), PriceTag("78", Spot.Right));
        // The result is dropped, so Is works on the element in place: the coin inside the price
        // tag gets its binding here.
        price.Find("Coin").Is("LargeCoin");
        // Reckoned from the right edge: Max takes 0 to 108, plus 124 to 188, the count 196 to 292
        // and minus 300 to 364. The heading has 120 at the left. Together that is 484 of the
        // desk's 560 - 64 = 496, so there are only 12 to spare.
        Element quantity = Group("Quantity", Text("", Normal, Soft).Is("Heading").Pin(Spot.Left, 0, 0, 120, 48),
            Group("Minus", SignButton("sign_minus").Is("Less")).Pin(Spot.Right, 300, 0, 64, 64),
            Image("field", "Ground").With(Text("1", 30, White, Spot.Center, bold: true).Is("Count"))
                .Pin(Spot.Right, 196, 0, 96, 64),
            Group("Add", SignButton("sign_plus").Is("More")).Pin(Spot.Right, 124, 0, 64, 64),
            TextButton("Max", "btn_slate", "Max_Btn", Normal).Is("Most").Pin(Spot.Right, 0, 0, 108, 64)).Box()
            .Is("Amount");
        // The desk has two states: amount, total and buying are seen in state 0, the sold-out text
        // in state 1. The limit has a States of its own, in which 1 shows it, so it comes and goes
        // whatever the desk does.
        Element limited = Group("Limited", left.Is("Limit").Fill()).SeenInStates(0, 1),
            number = Group("Number", quantity.Fill()).SeenInStates(1, 0),
            total = Group("Total", price.Is("Total").Fill()).SeenInStates(1, 0),
            buying = Group("Buying", Golden("", "Buy_Btn").Is("Buy").Says("BuyText").Fill()).SeenInStates(1, 0),
            soldOut = Group("SoldOut", Text("", Large, Warn, Spot.Center, "Txt_Tips", bold: true)).SeenInStates(0, 1);
        // Tabs and wares leave Side + Edge * 2 free at the right: the desk with an edge on either
        // side. The wares begin 80 below Top, which is the tabs' 64 and a gap of 16.
        return FullWindow("ShopNpcPanel",
            Title("Fennel's Kitchen").Is("Title"), CloseButton().Is("Close"), TitleRule(),
            CoinBar().Pin(Spot.TopRight, 120, 24),
            Group("Top", Tabs()).Is("TabArea").Band(Top, 64, Edge, Side + Edge * 2),
            List("Goods", CellWide, CellHigh, 12).Is("Wares").Shows("ui_sys_shop_npclistwidget", 9)
                .Fill(Edge, Top + 80, Side + Edge * 2, Edge),
            Image("card", "Desk").With(
                Group("Details", Group("Info").Is("Info")).Is("Details").Fill(32, 28, 32, 344),
                limited.Is("LimitArea").Band(-313, 48, 32, 32),
                number.Is("AmountArea").Band(-225, 72, 32, 32), total.Is("TotalArea").Band(-141, 64, 32, 32),
                buying.Is("BuyArea").Band(-33, 80, 32, 32), soldOut.Is("SoldOut").Band(-33, 200, 32, 32).Off(),
                States("Desk", number, total, buying, soldOut).Is("State"), States("Limit", limited).Is("LimitState"))
                .Pin(Spot.TopRight, Edge, Top, Side, 1000 - Top - Edge));
    }

    /// <summary>As many as there are: what has no room beside the others comes when one pulls them aside.</summary>
    private static Element Tabs()
    {
        Element list = Scroll("Tabs", sideways: true);
        list.Find("Content").Is("Tabs").Shows("ui_sys_shop_npctoptypewidget", 2).Part("hlg", ("sp", 8), ("al", 3))
            .Part("csf", ("h", 2));
        return list;
    }

    private static Element Ware()
    {
        // The price is the tag's own text, not a copy beside it, so its colours change where the
        // tag shows it.
        Element tag = PriceTag("1,200", Spot.Center), price = tag.Find("Text").InStates(White, Soft);
        // The rows are stacked by hand: the name ends at 50, the item starts at 58, "Owned" takes
        // 168 to 196 and "Remaining" 196 to 224. An item higher than 110 would run into the words
        // below it.
        return Pressed(Image("card", "Ware_Btn"), 0.98f).Is("Choose").With(
            Image("card_on", "Select").Is("Chosen").Off(),
            Text("Honeyclover Tea", 24, White, Spot.Center, bold: true).Set("txt", "auto", new[] { 18, 24 }).Is("Name")
                .Band(10, 40, 10, 10),
            ItemCell(MiddleCell, "Thing").Is("Item").Pin(Spot.Top, 0, 58),
            Text("Owned: 12", 20, Soft, Spot.Center).Is("Owned").Band(168, 28, 8, 8),
            Group("Limited", Text("Remaining: 3", 20, Gold, Spot.Center).Is("Remaining")).Is("Limited").Band(196, 28, 8, 8),
            tag.Band(-9, 48, 8, 8),
            Image("item_shade").Is("SoldOut").With(Text("Sold out", Normal, White, Spot.Center, bold: true)).Off(),
            States("State", price).Is("State")).Sized(CellWide, CellHigh);
    }
}
