using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

public sealed class BagTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const string Bag = "UI_Sys_BagPanel";

    public static readonly Rows<Row> Orders = new()
    {
        At(Bag).Tap("7", "Use in Bulk", "Max").Then(TwoTeasAreDrunk).Tap("Use")
            .Says(MessageId.UseItem, new ItemUseReq { ItemGuid = 12, ItemCount = 5 }),
        At(Bag).Tap("7", "Dismantle", "Plus").Then(TheApplesAreGone).Tap("Btn")
            .Says(MessageId.DecomposeItem, new ItemDecomposeReq { DecomposeItem = { [12] = 2 } }),
        At(Boots).Tap("Dismantle").Then(TheSwordIsGone).Tap("Confirm")
            .Says(MessageId.DecomposeItem, new ItemDecomposeReq { DecomposeItem = { [22] = 1 } }),
        At(Bag).Tap("ItemSelect_DragBtn #1").Reads("Remove").Tap(Desk.Beside).Then(HerHandIsEmpty)
            .Tap("ItemSelect_DragBtn #1", "Remove").Says(MessageId.EquipItem, Worn(32, EquipItemOprType.EquipOprTypeUnEquip)),
        At(Bag).Then(WearsHisOtherThings).Tap("ItemSelect_DragBtn #1", "Remove")
            .Says(MessageId.EquipItem, Worn(32, EquipItemOprType.EquipOprTypeUnEquip)),
        At(Boots).Tap("Dismantle", Desk.Beside).Then(ComesBack).Tap("Dismantle").SaysNothing(),
        Plainly(Bag).Tap("Honeyclover Tea", "Dismantle").Write("3").Then(TheApplesAreGone).Tap("OK")
            .Says(MessageId.DecomposeItem, new ItemDecomposeReq { DecomposeItem = { [12] = 3 } }),
        Plainly(Bag).Tap("Honeyclover Tea").Then(TheApplesAreGone).Tap("Use")
            .Says(MessageId.UseItem, new ItemUseReq { ItemGuid = 12, ItemCount = 1 }),
        Plainly(Bag).Tap("Equipment", "Pier Boots", "Dismantle").Then(TheSwordIsGone).Tap("Yes")
            .Says(MessageId.DecomposeItem, new ItemDecomposeReq { DecomposeItem = { [22] = 1 } }),
        At(Bag).Tap("5", "Use").Says(MessageId.UseItem, new ItemUseReq { ItemGuid = 11, ItemCount = 1 }),
        At(Bag).Tap("7", "Use in Bulk", "Plus", "Use").Says(MessageId.UseItem, new ItemUseReq { ItemGuid = 12, ItemCount = 2 }),
        At(Bag).Tap("7", "Use in Bulk", "Max", "Minus", "Use")
            .Says(MessageId.UseItem, new ItemUseReq { ItemGuid = 12, ItemCount = 6 }),
        At(Bag).Tap("7", "Dismantle", "Plus", "Plus", "Btn")
            .Says(MessageId.DecomposeItem, new ItemDecomposeReq { DecomposeItem = { [12] = 3 } }),
        At(Bag).Tap("Equip", "Organize").Says(MessageId.ArrangePack, new ArrangeItemReq { PackType = PackType.Equip }),
        At(Boots).Tap("Dismantle").SaysNothing(),
        At(Boots).Tap("Dismantle", "Confirm")
            .Says(MessageId.DecomposeItem, new ItemDecomposeReq { DecomposeItem = { [22] = 1 } }),
        At(Boots).Tap("Equip").Says(MessageId.EquipItem, Worn(22, EquipItemOprType.EquipOprTypeEquip)),
        At(WornBoots).Tap("Remove").Says(MessageId.EquipItem, Worn(32, EquipItemOprType.EquipOprTypeUnEquip)),
        Plainly(Bag).Tap("Honeyclover Tea", "Use").Says(MessageId.UseItem, new ItemUseReq { ItemGuid = 12, ItemCount = 1 }),
        Plainly(Bag).Tap("Honeyclover Tea", "Use many").Write("3").Tap("OK")
            .Says(MessageId.UseItem, new ItemUseReq { ItemGuid = 12, ItemCount = 3 }),
        Plainly(Bag).Tap("Honeyclover Tea", "Dismantle").Write("3").Tap("OK")
            .Says(MessageId.DecomposeItem, new ItemDecomposeReq { DecomposeItem = { [12] = 3 } }),
        Plainly(Bag).Tap("Equipment", "Pier Boots", "Equip")
            .Says(MessageId.EquipItem, Worn(22, EquipItemOprType.EquipOprTypeEquip)),
        Plainly(Bag).Tap("Equipment", "Pier Boots", "Dismantle", "Yes")
            .Says(MessageId.DecomposeItem, new ItemDecomposeReq { DecomposeItem = { [22] = 1 } }),
        Plainly(Bag).Tap("Equipment", "Sort").Says(MessageId.ArrangePack, new ArrangeItemReq { PackType = PackType.Equip }),
        At(Bag).Tap("7", "Use in Bulk", "Plus", "Use").Answered().Tap("5", "Use in Bulk", "Use")
            .Says(MessageId.UseItem, new ItemUseReq { ItemGuid = 11, ItemCount = 1 }),
        At(Bag).Tap("7", "Dismantle", "Plus", "Use in Bulk", "Use")
            .Says(MessageId.UseItem, new ItemUseReq { ItemGuid = 12, ItemCount = 1 }),
        At(Bag).Tap("ItemSelect_DragBtn #1", "Remove").Answered().Tap("ItemSelect_DragBtn #2", "Remove")
            .Says(MessageId.EquipItem, Worn(32, EquipItemOprType.EquipOprTypeUnEquip)),
        At(Bag).Tap("Equip", "Organize").Answered().Tap("Tab0", "Organize")
            .Says(MessageId.ArrangePack, new ArrangeItemReq { PackType = PackType.Item }),
        At(Bag).Tap("ItemSelect_DragBtn #1", "Remove").Answered().Tap("Equip", "ItemSelect_DragBtn #4", "Equip")
            .Says(MessageId.EquipItem, Worn(22, EquipItemOprType.EquipOprTypeEquip)),
        At(Bag, Refused).Tap("5", "Use").Answered().Tap("Use")
            .Says(MessageId.UseItem, new ItemUseReq { ItemGuid = 11, ItemCount = 1 }),
        At(Bag).Tap("Equip", "Organize").Answered().Tap("Organize").SaysNothing(),
        At(Boots, Refused).Tap("Equip").Answered().Tap("Equip")
            .Says(MessageId.EquipItem, Worn(22, EquipItemOprType.EquipOprTypeEquip)),
        Plainly(Bag).Tap("Honeyclover Tea", "Apple Slice", "Use")
            .Says(MessageId.UseItem, new ItemUseReq { ItemGuid = 11, ItemCount = 1 }),
        Plainly(Bag).Tap("Equipment", "Pier Boots", "Driftwood Sword", "Equip")
            .Says(MessageId.EquipItem, Worn(21, EquipItemOprType.EquipOprTypeEquip, EquipGridType.MainHand)),
    };

    public static readonly Rows<Row> Words = new()
    {
        At(Bag).Tap("7").Then(TwoTeasAreDrunk).Reads("| Honeyclover Tea | Owned | 5 |"),
        At(Bag).Reads("7").Then(HasSortedHisThings).Reads("| 9 | 7 | 5 |"),
        Plainly(Bag).Tap("Honeyclover Tea").Then(HasSortedHisThings).Reads("x7"),
        At(Bag).Tap("Place #3").Reads("| Equip | 3 | /100 |"),
        At(Bag).Tap("Organize").Answered().Tap("Organize").Reads("Organize Function is on cooldown"),
        At(Bag).Tap("5").Reads("| Apple Slice | Owned | 5 | Gives back 60 Health\n"),
        At(Bag).Tap("5", $"{Desk.Behind}ItemSelect_DragBtn #1").Reads("| Organize |  |"),
        At(Boots).Tap("Dismantle")
            .Reads("| Pier Boots | Feet · Boots | Owned | 1 | Dodge +3\n ... | Confirm | Tap Dismantle again"),
        At(Bag).Then(HasNothingToWear).Tap("Place #3").Reads("No suitable equipment"),
        At(Bag).Tap("7", "Dismantle").TapTwice("Plus").Reads("How many? | 3 |"),
        Plainly(Bag).Tap("Honeyclover Tea", "Dismantle").TapTwice("+").Reads("| 3 |"),
        Plainly(Bag).Tap("Honeyclover Tea")
            .Reads("| Bag | Close | Items | Equipment | Cards | Totems | Emblems | Apple Slice | 5 " + "| Honeyclover Tea | 7 "
                + "| Lamp Oil Lemonade | 9 | Zeze  9,999 | 3 / 300 | Sort | Honeyclover Tea | Honeyclover Tea " + "| x7 "
                + "| Gives back 180 ... | Use | Use many | Dismantle |"),
        Plainly(Bag).Tap("Equipment", "Pier Boots")
            .Reads("| Pier Boots | Pier Boots | x1 | Dodge +3\n ... | Equip | Dismantle |"),
        Plainly(Bag).Tap("Honeyclover Tea", "Dismantle", "Max")
            .Reads("| Dismantle how many Honeyclover Tea? | 7 | - | + | Max | OK | Cancel |"),
        Plainly(Bag).Tap("Honeyclover Tea", "Dismantle").Write("5").Tap("-")
            .Reads("| Dismantle how many Honeyclover Tea? | 4 | - |"),
        Plainly(Bag).Tap("Cards").Reads("| Nothing here yet. | Zeze  9,999 | 0 / 100 | Sort | Tap an item to see it. |"),
    };

    public static readonly Rows<Row> Looks = new()
    {
        At(Bag).Tap("7", "Dismantle", "Plus", Desk.Beside, "5").LooksLike(At(Bag).Tap("5")),
        At(Bag).Tap("7", "Use in Bulk", Desk.Beside, "ItemSelect_DragBtn #1").LooksLike(At(Bag).Tap("ItemSelect_DragBtn #1")),
        At(Bag).Tap("ItemSelect_DragBtn #1").Reads("Remove").Tap(Desk.Beside, "5").LooksLike(At(Bag).Tap("5")),
        At(Bag).Tap("Equip").Reads("3").Tap("Tab0").LooksLike(At(Bag)),
        At(Bag).Reads("5").Then(OneAppleIsLeft).LooksLike(At(Bag).Then(OneAppleIsLeft).Tap("Close_Btn").Then(ComesBack)),
        At(Bag, Young).Tap("Equip").Reads("3").Then(Grows).LooksLike(At(Bag, Young).Then(Grows).Tap("Equip")),
        At(Bag)
            .Sees("| coin_white | 9,999 | coin_orange | 150 | coin_gold | 9,999 | green | sword_blue " + "| icon_equip_002 "
                + "| icon_equip_003 | icon_equip_004 | icon_equip_006 | icon_equip_006 | ash | boots_brown "
                + "| Items | ... | ash "
                + "| apple_red | 5 | green | potion_orange | 7 | ash | potion_blue | 9 | sign_lock | Items |"),
        At(Bag).Tap("Equip")
            .Sees("| Equip | ash | sword_brown | ash | boots_brown | green | sword_blue | Equip | ... | body_warden_f |"),
        At(Bag).Reads("5").Tap("7").Sees("| green | potion_orange | Honeyclover Tea |"),
        At(Bag).Tap("7", Desk.Beside, "5").Sees("| ash | apple_red | Apple Slice |"),
        At(WornBoots).Sees("| ash | boots_brown | Pier Boots |"),
        At(Bag).Tap("Equip").SeesChosen("Equip"),
        At(Bag).Tap("7", "Dismantle", "Max").Becomes(faint: "Plus", clear: "Minus"),
    };

    public static readonly Rows<Row> Offers = new()
    {
        At(Bag).Tap("7", "Use in Bulk").Reads("How many?").Tap("Close_Btn").IsNotOffered("How many?"),
        At(Bag).Tap("7", "Dismantle").Reads("How many?").Tap(Desk.Beside, "5").Reads("Apple Slice").IsNotOffered("How many?"),
        At(Bag).Tap("7", "Dismantle", "Btn").Answered().Tap("5").Reads("Apple Slice").IsNotOffered("How many?"),
    };

    [Theory, MemberData(nameof(Orders))]
    public Task The_server_hears_what_one_says(Words row) => Orders[row].TryAsync(world);

    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);

    [Theory, MemberData(nameof(Looks))]
    public Task One_sees_how_it_is(Words row) => Looks[row].TryAsync(world);

    [Theory, MemberData(nameof(Offers))]
    public Task What_cannot_be_is_not_offered(Words row) => Offers[row].TryAsync(world);

    private static Turn OneAppleIsLeft => Goods(PackType.Item, things => things[11].Stack = 1);

    private static Turn HasNothingToWear => Goods(PackType.Equip, things => things.Clear());

    private static Turn HasSortedHisThings => now =>
        now.Sync(MessageId.SyncItems, now.Game.Me.Bag, bag => bag.PackInfo[(int)PackType.Item]
            .SortedIndex.Add(new Dictionary<long, long> { [13] = 1, [12] = 2, [11] = 3 }));

    private static Turn HerHandIsEmpty => now =>
        now.Sync(MessageId.SyncEquipment, now.Game.Me.Equipment, worn => worn.EquipPlans[1].ItemsEquipGrid.Remove(1));

    private static Turn WearsHisOtherThings => now =>
        now.Sync(MessageId.SyncEquipment, now.Game.Me.Equipment, worn => (worn.CurrentEquipPlan, worn.EquipPlans[2]) =
            (2, new DBEquipPlan { ItemsEquipGrid = { [5] = 32 } }));

    private static Start Boots => new(now => now.Game.Get<ItemTipsPanel>().ShowBag(now.Game.Me.Pack(PackType.Equip)[1]));

    private static Start WornBoots => new(now => now.Game.Get<ItemTipsPanel>().ShowWorn(now.Game.Me.Worn[5], 5));
}
