using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

public sealed class ShopTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const int Tobb = 2003;

    public static readonly Rows<Row> Orders = new()
    {
        At(Meeting(Tobb)).Tap("Shop", "Harbour Blade", "Max").Then(MoneyIsSpent).Tap("Buy").SaysNothing(),
        At(Meeting(Tobb)).Tap("Shop", "Harbour Blade", "Max", "Close_Btn").Then(ComesBack).Tap("Shop", "Harbour Blade", "Buy")
            .Says(MessageId.BuyCommodity, new BuyCommodityReq { CommodityId = 1104, Count = 1, Price = 320, NpcId = Tobb }),
        Plainly(Meeting(Tobb)).Tap("Shop", "Harbour Blade", "Buy").Write("3").Then(MoneyIsSpent).Tap("OK").SaysNothing(),
        At(Meeting(Tobb), Hunting).Tap("Talk").Says(MessageId.NpcInteraction, Beside(103)),
        At(Meeting(Tobb), Hunting).Tap("Shop", "Harbour Blade", "Buy")
            .Says(MessageId.BuyCommodity, new BuyCommodityReq { CommodityId = 1104, Count = 1, Price = 320, NpcId = Tobb }),
        At(Meeting(Tobb)).Tap("Talk").Says(MessageId.NpcInteraction, Asked(103)),
        At(Meeting(Tobb)).Tap("Shop", "Harbour Blade", "Max", "MinusBtn_ClickEvent", "Buy")
            .Says(MessageId.BuyCommodity, new BuyCommodityReq { CommodityId = 1104, Count = 30, Price = 320, NpcId = Tobb }),
        At(Meeting(Tobb), Poor).Tap("Shop", "Harbour Blade", "AddBtn_ClickEvent", "Buy").SaysNothing(),
        Plainly(Meeting(Tobb)).Tap("Shop", "Harbour Blade", "Buy").Write("3").Tap("OK")
            .Says(MessageId.BuyCommodity, new BuyCommodityReq { CommodityId = 1104, Count = 3, Price = 320, NpcId = Tobb }),
        At(Meeting(Tobb)).Tap("Shop", "Harbour Blade", "Max", "Driftwood Sword", "Buy")
            .Says(MessageId.BuyCommodity, new BuyCommodityReq { CommodityId = 1100, Count = 1, Price = 30, NpcId = Tobb }),
        At(Meeting(Tobb), Poor).Tap("Shop", "Harbour Blade", "Max", "Buy")
            .Says(MessageId.BuyCommodity, new BuyCommodityReq { CommodityId = 1104, Count = 1, Price = 320, NpcId = Tobb }),
        At(Meeting(Tobb)).Tap("Shop", "Harbour Blade", "Clothes", "Pier Boots", "Buy")
            .Says(MessageId.BuyCommodity, new BuyCommodityReq { CommodityId = 1202, Count = 1, Price = 55, NpcId = Tobb }),
        At(Meeting(Tobb)).Tap("Shop", "Harbour Blade", "Max", "Clothes", "Buy")
            .Says(MessageId.BuyCommodity, new BuyCommodityReq { CommodityId = 1200, Count = 1, Price = 60, NpcId = Tobb }),
        At(Meeting(Tobb), Refused).Tap("Shop", "Harbour Blade", "Buy").Answered().Tap("Buy")
            .Says(MessageId.BuyCommodity, new BuyCommodityReq { CommodityId = 1104, Count = 1, Price = 320, NpcId = Tobb }),
        Plainly(Meeting(Tobb)).Tap("Shop", "Clothes", "Pier Boots", "Buy #3").Write("3").Tap("OK")
            .Says(MessageId.BuyCommodity, new BuyCommodityReq { CommodityId = 1202, Count = 3, Price = 55, NpcId = Tobb }),
        Plainly(Meeting(Tobb), Poor).Tap("Shop", "Harbour Blade", "Buy").Write("3").Tap("OK")
            .Says(MessageId.BuyCommodity, new BuyCommodityReq { CommodityId = 1104, Count = 1, Price = 320, NpcId = Tobb }),
    };

    public static readonly Rows<Row> Words = new()
    {
        At(Meeting(Tobb)).Tap("Shop", "Harbour Blade").Then(TheSwordIsGone).Reads("| Driftwood Sword | 30 |"),
        At(Meeting(Tobb)).Tap("Shop", "Harbour Blade").Then(MoneyIsSpent).Reads("| Anvil's Corner | 5 |"),
        Plainly(Meeting(Tobb)).Tap("Shop", "Harbour Blade", "Buy").Reads("Buy how many Harbour Blade? (320 each)"),
        At(Meeting(Granny)).Tap("First something for bruises.", "Brave Bun")
            .Reads("| Whispercap Soup | 55 | ... | Brave Bun\n ... | Daily Purchase Limit | 5 | Quantity | 1 |"),
        At(Meeting(Granny)).Tap("First something for bruises.").Reads("| Brave Bun | Remaining: 5 | 40 |"),
        At(Meeting(Tobb)).Tap("Shop", "Harbour Blade", "AddBtn_ClickEvent")
            .Reads("| Harbour Blade | Owned: 1 | 320 | ... Harbour Blade\n ... Quantity | 2 | ... | 640 | Buy"),
        At(Meeting(Tobb)).Tap("Shop", "Harbour Blade").TapTwice("AddBtn_ClickEvent").Reads("| 960 |"),
        Plainly(Meeting(Tobb)).Tap("Shop")
            .Reads("| Anvil's Corner | Close | Weapons | Clothes | Driftwood Sword | Driftwood Sword " + "| 30 Gold Zeze | Buy "
                + "| ... | You have 9,999 Gold Zeze |"),
    };

    public static readonly Rows<Row> Looks = new()
    {
        At(Meeting(Tobb)).Tap("Shop", "Harbour Blade", "Max", "Driftwood Sword")
            .LooksLike(At(Meeting(Tobb)).Tap("Shop", "Driftwood Sword")),
        At(Meeting(Tobb)).Tap("Shop", "Harbour Blade", "Max", "Clothes").LooksLike(At(Meeting(Tobb)).Tap("Shop", "Clothes")),
        At(Meeting(Tobb)).Tap("Shop", "Tide Door")
            .Sees("| coin_gold | 9,999 | ... | Harbour Blade | green | sword_blue | Owned: 1 | coin_gold "
                + "| 320 | Anvil's Pride "
                + "| blue | sword_green | coin_gold | 1,200 | Wick's Spare | purple | staff_green | coin_gold " + "| 1,900 "
                + "| Tide Door | yellow | shield_violet | coin_gold | 4,800 | First Light | red " + "| sword_orange | ... "
                + "| Total Price | coin_gold | 4,800 |"),
        At(Meeting(Tobb)).Tap("Shop", "Tide Door").SeesChosen("Weapons, Tide Door"),
        At(Meeting(Tobb)).Tap("Shop", "Clothes").SeesChosen("Clothes, Straw Hat"),
        At(Meeting(Tobb)).Tap("Shop", "Tide Door", "Max").Becomes(clear: "MinusBtn_ClickEvent"),
        At(Meeting(Granny)).Tap("First something for bruises.", "Brave Bun", "Max")
            .Becomes(faint: "AddBtn_ClickEvent", clear: "MinusBtn_ClickEvent"),
    };

    [Theory, MemberData(nameof(Orders))]
    public Task The_server_hears_what_one_says(Words row) => Orders[row].TryAsync(world);

    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);

    [Theory, MemberData(nameof(Looks))]
    public Task One_sees_how_it_is(Words row) => Looks[row].TryAsync(world);
}
