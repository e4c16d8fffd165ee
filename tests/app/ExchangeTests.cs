using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

public sealed class ExchangeTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const string Trade = "UI_Sys_TradePanel";

    public static readonly Rows<Row> Orders = new()
    {
        At(Trade).Tap("Sell", "7").Reads("Price per").Then(TwoTeasAreDrunk).Tap("Confirm", "Confirm")
            .Says(MessageId.TradeSell, ForSale(12, count: 5, price: 20)),
        At(Trade).Tap("Sell", "7").Reads("Price per").Then(TheApplesAreGone).Tap("Confirm", "Confirm")
            .Says(MessageId.TradeSell, ForSale(12, count: 7, price: 20)),
        Plainly(Trade).Tap("Sell", "Honeyclover Tea").Then(TheApplesAreGone).Tap("Sell...").Reads("Price per").Tap("OK")
            .Write("2").Tap("OK").Says(MessageId.TradeSell, ForSale(12, count: 2, price: 20)),
        Plainly(Trade).Tap("Sell", "Honeyclover Tea", "Sell...").Reads("Price per").Write("25").Tap("Cancel", "Sell...")
            .Reads("Price per").Tap("OK", "OK").Says(MessageId.TradeSell, ForSale(12, count: 7, price: 20)),
        At(Trade).Tap("Materials", "Moss Tuft", "Buy_Btn").Write("2").Tap("Confirm")
            .Says(MessageId.TradeBuyGoods, new TradeBuyNormalItemsReq { ItemId = Moss, SpuId = "82", TotalQuantity = 2,
                Price = 40, TotalPrice = 80 }),
        At(Trade).Tap("Materials", "Moss Tuft", "Buy_Btn").Write("9").Tap("Confirm")
            .Says(MessageId.TradeBuyGoods, new TradeBuyNormalItemsReq { ItemId = Moss, SpuId = "82", TotalQuantity = 3,
                Price = 40, TotalPrice = 120 }),
        At(Trade).Tap("Gear", "Harbour Blade", "Buy_Btn", "Confirm")
            .Says(MessageId.TradeBuyOffer, new TradeBuyItemsReq { ItemId = Blade, SpuId = "82", SkuId = "92", TotalQuantity = 1,
                Price = 40, TotalPrice = 40 }),
        At(Trade).Tap("Sell", "7", "Confirm", "Confirm").Says(MessageId.TradeSell, ForSale(12, count: 7, price: 20)),
        At(Trade).Tap("Sell", "7").Reads("Price per").Write("25").Tap("Confirm").Write("2").Tap("Confirm")
            .Says(MessageId.TradeSell, ForSale(12, count: 2, price: 25)),
        At(Trade).Tap("Sell", "7").Reads("Price per").Write("0").Tap("Confirm").Write("9").Tap("Confirm")
            .Says(MessageId.TradeSell, ForSale(12, count: 7, price: 1)),
        At(Trade).Tap("Sell").Reads("2/3)").Tap("ItemSelect_DragBtn #5").Reads("Price per").Write("25").Tap("Confirm")
            .Says(MessageId.TradeSell, ForSale(23, count: 1, price: 25)),
        At(Trade).Tap("Sell", "7").Reads("Price per").Write("99").Tap("Confirm").Write("0").Tap("Confirm")
            .Says(MessageId.TradeSell, ForSale(12, count: 1, price: 99)),
        At(Trade).Tap("Sell", "Moss Tuft", "Confirm")
            .Says(MessageId.TradeDelist, new TradePutOffItemReq { ItemId = Moss, SpuId = "82", SkuId = "92" }),
        Plainly(Trade).Tap("Materials", "Moss Tuft").Reads("x3").Tap("Buy").Write("2").Tap("OK")
            .Says(MessageId.TradeBuyGoods, new TradeBuyNormalItemsReq { ItemId = Moss, SpuId = "82", TotalQuantity = 2,
                Price = 40, TotalPrice = 80 }),
        Plainly(Trade).Tap("Sell", "Honeyclover Tea", "Sell...").Reads("Price per").Write("25").Tap("OK").Write("2").Tap("OK")
            .Says(MessageId.TradeSell, ForSale(12, count: 2, price: 25)),
        Plainly(Trade).Tap("My listings", "Take back", "Yes")
            .Says(MessageId.TradeDelist, new TradePutOffItemReq { ItemId = Moss, SpuId = "82", SkuId = "92" }),
        At(Trade).Tap("Materials", "Moss Tuft", "Buy_Btn").Write("2").Tap("Confirm").Answered().Tap("Buy_Btn #1", "Confirm")
            .Says(MessageId.TradeBuyGoods, new TradeBuyNormalItemsReq { ItemId = Moss, SpuId = "81", TotalQuantity = 1,
                Price = 30, TotalPrice = 30 }),
        At(Trade).Tap("Materials", "Moss Tuft").Reads("1/2").Tap("Right_Btn").Reads("2/2").Tap("Buy_Btn", "Confirm")
            .Says(MessageId.TradeBuyGoods, new TradeBuyNormalItemsReq { ItemId = Moss, SpuId = "84", TotalQuantity = 1,
                Price = 40, TotalPrice = 40 }),
        At(Trade).Tap("Materials", "Moss Tuft").Reads("1/2").Tap("Right_Btn").Reads("2/2")
            .Tap("Return_Btn", "Moss Tuft", "Buy_Btn", "Confirm")
            .Says(MessageId.TradeBuyGoods, new TradeBuyNormalItemsReq { ItemId = Moss, SpuId = "82", TotalQuantity = 1,
                Price = 40, TotalPrice = 40 }),
        At(Trade).Tap("Materials", "Item name").Write("Moss").Tap("Confirm", "Gear", "Harbour Blade", "Buy_Btn", "Confirm")
            .Says(MessageId.TradeBuyOffer, new TradeBuyItemsReq { ItemId = Blade, SpuId = "82", SkuId = "92", TotalQuantity = 1,
                Price = 40, TotalPrice = 40 }),
        At(Trade).Tap("Sell", "7").Reads("Price per").Write("25").Tap("Confirm").Write("2").Tap("Confirm").Answered().Tap("5")
            .Reads("Price per").Tap("Confirm", "Confirm").Says(MessageId.TradeSell, ForSale(11, count: 5, price: 20)),
        At(Trade, Refused).Tap("Sell", "Moss Tuft", "Confirm").Answered().Tap("Moss Tuft", "Confirm")
            .Says(MessageId.TradeDelist, new TradePutOffItemReq { ItemId = Moss, SpuId = "82", SkuId = "92" }),
        Plainly(Trade).Tap("Materials", "Moss Tuft").Reads("x3").Tap("Gear", "Harbour Blade").Reads("x3").Tap("Buy", "Yes")
            .Says(MessageId.TradeBuyOffer, new TradeBuyItemsReq { ItemId = Blade, SpuId = "82", SkuId = "92", TotalQuantity = 1,
                Price = 40, TotalPrice = 40 }),
        Plainly(Trade).Tap("Sell", "Honeyclover Tea", "Apple Slice", "Sell...").Reads("Price per").Write("25").Tap("OK")
            .Write("2").Tap("OK").Says(MessageId.TradeSell, ForSale(11, count: 2, price: 25)),
    };

    public static readonly Rows<Row> Words = new()
    {
        At(Trade).Tap("Materials", "For sale only", "Close_Btn").Then(ComesBack).Tap("Materials")
            .Reads("| Puddle Drop | ... | 1/2 |"),
        At(Trade).Tap("Materials", "Item name").Write("Moss").Tap("Confirm").Reads("1/1").Tap("Close_Btn").Then(ComesBack)
            .Tap("Materials").Reads("Item name ... | 1/2 |"),
        At(Trade).Tap("Materials", "Item name").Write("Moss").Tap("Confirm").Reads("1/1").Tap("Moss Tuft").Reads("40")
            .Tap("Return_Btn").Reads("| Item name | Moss Tuft | For Sale: 6 | 30 | 1/1 |"),
        At(Trade).Tap("Sell").Reads("7").Then(TwoTeasAreDrunk).Reads("| 5 | 5 |"),
        At(Trade).Then(NobodyAnswers).Tap("Sell", "7").Then(AllIsAnswered)
            .Reads("(2/3) ... | Price per Honeyclover Tea (Zeze) | 20 |"),
        At(Trade).Tap("Materials").Reads("Moss Tuft").Tap("Right_Btn").Reads("2/2"),
        At(Trade).Tap("Materials", "Moss Tuft", "Buy_Btn")
            .Reads("| Sell | Back | 3 | Moss Tuft | 30 | Buy | 3 | Moss Tuft | 40 ... (40 Zeze each) | 1 | 1/1 |"),
        At(Trade).Tap("Gear", "Harbour Blade", "Buy_Btn").Reads("Buy Harbour Blade for 40 Zeze?"),
        At(Trade).Tap("Materials", "Moss Tuft", "Buy_Btn").Then(AllIsGone).Tap("Confirm").Reads("Nobody sells this ... Bought"),
        At(Trade, Refused).Tap("Materials", "Moss Tuft", "Buy_Btn").Then(AllIsGone).Tap("Confirm")
            .Reads("Nobody sells this ... That isn't possible here."),
        At(Trade).Tap("Materials", "Item name").Write("Moss").Tap("Confirm")
            .Reads("| Item name | Moss Tuft | For Sale: 6 | 30 | 1/1 |"),
        At(Trade).Tap("Materials", "For sale only")
            .Reads("| Moss Tuft | For Sale: 6 | 30 | Harbour Stone | For Sale: 6 | 30 | 1/1 |"),
        At(Trade).Tap("Materials").Reads("30").Then(AllIsGone).Tap("Free").Reads("| Moss Tuft | For Sale: 0 | No price |"),
        At(Trade).Tap("Materials", "1/2").Write("2").Tap("Confirm").Reads("2/2").Tap("Left_Btn")
            .Reads("| Puddle Drop | ... | 1/2 |"),
        At(Trade).Tap("Materials", "Moss Tuft").Reads("1/2").Tap("Right_Btn").Reads("2/2").Tap("Left_Btn").Reads("| 1/2 |"),
        At(Trade).Tap("Materials").Reads("1/2").Tap("Right_Btn").Reads("2/2").Tap("Right_Btn").Reads("already on the last page"),
        At(Trade).Tap("Materials").Reads("1/2").Tap("Left_Btn").Reads("already on the first page"),
        At(Trade).Tap("Auction").Reads("World Auction").Tap("Trade Exchange")
            .Reads("| Auction | 9,999 | Buy | Use | ... | 1/1 | Silver comes from what you sell here. | Free |  |"),
        At(Trade).Tap("Sell", "7")
            .Reads("(2/3) ... | For Sale: 16m | Choose at the right | Pending Listing | Locked | ... "
                + "| Price per Honeyclover Tea (Zeze) | 20 | 2/2 |"),
        At(Trade).Tap("Sell", "7", "Confirm").Then(AllIsGone).Tap("Confirm").Reads("(0/3) ... Listed"),
        At(Trade).Tap("Sell", "Moss Tuft").Then(AllIsGone).Tap("Confirm").Reads("(0/3) ... Taken back"),
        At(Trade, Refused).Tap("Sell", "Moss Tuft").Then(AllIsGone).Tap("Confirm").Reads("(0/3) ... That isn't possible here."),
        At(Trade).Reads("Materials").Tap("Buy").IsNotOffered("Materials").Tap("Buy").Reads("| Buy | ... | Materials |"),
        At(Trade).Tap("Sell").Reads("2/3)").Tap("Locked").Reads("Locked"),
        At(Trade).Tap("Sell").Reads("2/3)").Tap("Pending Listing").Reads("from the list on the right"),
        At(Trade).Tap("Materials").Reads("1/2").TapTwice("Right_Btn").Reads("already on the last page"),
        Plainly(Trade).Tap("Materials", "Moss Tuft").Reads("x3")
            .Reads("| Buy | Sell | My listings | Use | Gear | Cards | Materials | Totems | Item name "
                + "| Moss Tuft | Puddle Drop " + "| ... | Moss Tuft | 30 Gold Zeze\nx3 | Buy | 40 Zeze\nx3 | Buy |"),
        Plainly(Trade).Tap("Sell", "Honeyclover Tea")
            .Reads("| Apple Slice | 5 | Honeyclover Tea | 7 | Harbour Blade | Honeyclover Tea " + "| Set a price per item. ... "
                + "| Sell... |"),
        Plainly(Trade).Tap("My listings").Reads("Take back")
            .Reads("| Moss Tuft | 3 | Moss Tuft\n30 Gold Zeze  until ... | Take back | ... | Slots: 3 | Refresh |"),
    };

    public static readonly Rows<Row> Looks = new()
    {
        At(Trade).Tap("Materials").Reads("1/2").Tap("Gear").LooksLike(At(Trade).Tap("Gear")),
        At(Trade).Tap("Materials", "Moss Tuft").Reads("1/2").Tap("Return_Btn").Reads("For Sale: 6")
            .LooksLike(At(Trade).Tap("Materials").Reads("For Sale: 6")),
        At(Trade).Tap("Gear", "Materials")
            .Sees("| coin_white | 9,999 | ... | ash | leaf_green | Moss Tuft | For Sale: 6 | coin_white "
                + "| 30 | ash | drop_blue "
                + "| Puddle Drop | ... | green | lamp_gold | Lantern Glow | ... | blue | feather_white " + "| Paper Feather |"),
        At(Trade).Tap("Materials", "Moss Tuft")
            .Sees("| ash | leaf_green | 3 | Moss Tuft | coin_gold | 30 | Buy | ash | leaf_green | 3 "
                + "| Moss Tuft | coin_white | 40 |"),
        At(Trade).Tap("Sell")
            .Sees("| ash | leaf_green | 3 | Moss Tuft | coin_gold | 30 | ... | ash | leaf_green | 3 "
                + "| Moss Tuft | coin_white | 40 "
                + "| ... | sign_plus | Choose at the right | Pending Listing | sign_lock | Locked " + "| What you could sell "
                + "| ash | apple_red | 5 | green | potion_orange | 7 | green | sword_blue |"),
        At(Trade).Tap("Materials").SeesChosen("Trade Exchange, Buy, Materials"),
        At(Trade).Tap("Sell").SeesChosen("Trade Exchange, Sell"),
    };

    public static readonly Rows<Row> Offers = new()
    {
        At(Trade).Tap("Sell").Reads("5").IsNotOffered("9"),
    };

    [Theory, MemberData(nameof(Orders))]
    public Task The_server_hears_what_one_says(Words row) => Orders[row].TryAsync(world);

    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);

    [Theory, MemberData(nameof(Looks))]
    public Task One_sees_how_it_is(Words row) => Looks[row].TryAsync(world);

    [Theory, MemberData(nameof(Offers))]
    public Task What_cannot_be_is_not_offered(Words row) => Offers[row].TryAsync(world);

    private static TradePutOnItemReq ForSale(long guid, int count, int price) =>
        new() { ItemGuid = guid, ItemPrice = price, CurrencyType = SharedRules.TradeZeze, Quantity = count };
}
