using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>Somebody's shelves: tabs and goods at the left, what one buys at the right.</summary>
public static class ShopScreens
{
    private const int CellWide = 220, CellHigh = 284;

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_shopnpcpanel", Shop()),
        new("ui_sys_shop_npclistwidget", Ware()),
        new("ui_sys_shop_npctoptypewidget", Pressed(Image("tab", "Tab_Btn")).Slot("btn", 0)
            .With(Image("card_on", "Pan_SelectBg").Off(),
                Text("Remedies", Normal, White, Spot.Center, bold: true).Slot("txt", 0)).Sized(240, 64)),
    ];

    private static Element Shop()
    {
        const float Side = 560;
        Element Counter(string label, int at, Element value) =>
            Group("Counter", Text(label, Normal, Soft).Set("txt", "auto", new[] { 20, Normal }).Slot("txt", 1).Fill(0, 0, 240, 0),
                value.Pin(Spot.Right, 0, 0, 240, 48)).Box().Slot("widget", at);
        Element left = Text("3", Normal, White, Spot.Right, bold: true).Slot("txt", 0);
        Element quantity = Group("Quantity", Text("Quantity", Normal, Soft).Slot("txt", 1).Pin(Spot.Left, 0, 0, 120, 48),
            Group("Minus", SignButton("sign_minus", "MinusBtn_ClickEvent")).Pin(Spot.Right, 300, 0, 64, 64),
            Image("field", "Ground").With(Text("1", 30, White, Spot.Center, bold: true).Slot("txt", 0))
                .Pin(Spot.Right, 196, 0, 96, 64),
            Group("Add", SignButton("sign_plus", "AddBtn_ClickEvent")).Pin(Spot.Right, 124, 0, 64, 64),
            TextButton("Max", "btn_slate", "Max_Btn", Normal).Slot("btn", 1).Pin(Spot.Right, 0, 0, 108, 64)).Box()
            .Slot("widget", 2);
        Element limited = Group("Limited", Counter("Daily Purchase Limit", 1, left).Fill()).SeenInStates(0, 1),
            number = Group("Number", quantity.Fill()).SeenInStates(1, 0),
            total = Group("Total", Counter("Total Price", 3, PriceTag("78", 2, 0, Spot.Right).Slot("Coin", "img", 1)).Fill())
                .SeenInStates(1, 0),
            buying = Group("Buying", Golden("Buy", "Buy_Btn").Slot("btn", 2).Texts(6).Fill()).SeenInStates(1, 0),
            soldOut = Group("SoldOut", Text("Sold out", Large, Warn, Spot.Center, "Txt_Tips", bold: true)).SeenInStates(0, 1);
        return FullWindow("ShopNpcPanel",
            Title("Fennel's Kitchen").Slot("txt", 0), CloseButton().Slot("btn", 1), TitleRule(),
            CoinBar().Pin(Spot.TopRight, 120, 24),
            Group("Top", Tabs()).Slot("rect", 11).Band(Top, 64, Edge, Side + Edge * 2),
            List("Goods", CellWide, CellHigh, 12).Slot("loop", 0).Shows("ui_sys_shop_npclistwidget", 9)
                .Fill(Edge, Top + 80, Side + Edge * 2, Edge),
            Image("card", "Desk").With(
                Group("Info", Group("Info_RTransform").Fill(0, 0, 0, 64),
                    Text("Level Req: 5", 24, White, Spot.BottomLeft, "LevelNeed").Fill(0, 0, 0, 24),
                    Text("You wear: Pot Lid", 22, Soft, Spot.BottomLeft, "Worn", wrap: true).Fill(0, 0, 0, 64))
                    .Slot("rect", 2).Fill(32, 28, 32, 344), limited.Slot("rect", 5).Band(-313, 48, 32, 32),
                number.Slot("rect", 6).Band(-225, 72, 32, 32), total.Slot("rect", 7).Band(-141, 64, 32, 32),
                buying.Slot("rect", 9).Band(-33, 80, 32, 32), soldOut.Slot("rect", 8).Band(-33, 200, 32, 32).Off(),
                States("Desk", number, total, buying, soldOut).Slot("gsw", 0), States("Limit", limited).Slot("gsw", 1))
                .Pin(Spot.TopRight, Edge, Top, Side, 1000 - Top - Edge));
    }

    /// <summary>As many as there are: what has no room beside the others comes when one pulls them aside.</summary>
    private static Element Tabs()
    {
        Element list = Scroll("Tabs", sideways: true).Slot("Content", "rect", 12);
        list.Find("Content").Shows("ui_sys_shop_npctoptypewidget", 2).Part("hlg", ("sp", 8), ("al", 3)).Part("csf", ("h", 2));
        return list;
    }

    private static Element Ware()
    {
        Element tag = PriceTag("1,200", 0, 4, Spot.Center), price = tag.Find("Text").InStates(White, Soft);
        return Pressed(Image("card", "Ware_Btn"), 0.98f).Slot("btn", 0).With(
            Image("card_on", "Select").Slot("img", 1).Off(),
            Text("Honeyclover Tea", 24, White, Spot.Center, bold: true).Set("txt", "auto", new[] { 18, 24 }).Slot("txt", 0)
                .Band(10, 40, 10, 10),
            ItemCell(MiddleCell, "Thing").Slot("widget", 0).Pin(Spot.Top, 0, 58),
            Text("Owned: 12", 20, Soft, Spot.Center).Slot("txt", 3).Band(168, 28, 8, 8),
            Group("Pan_Remaining", Text("Remaining: 3", 20, Gold, Spot.Center).Slot("txt", 2)).Band(196, 28, 8, 8),
            tag.Band(-9, 48, 8, 8),
            Image("item_shade", "Pic_Mask").With(Text("Sold out", Normal, White, Spot.Center, bold: true)).Off(),
            States("State", price).Slot("gsw", 0)).Sized(CellWide, CellHigh);
    }
}
