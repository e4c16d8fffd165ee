/*
 * Plays the bag, the item tips and the character panel, checking what using, dismantling, wearing
 * and sorting send and what is shown. Five tables of rows start from an opened panel or tip and
 * are run by a theory each against the shared ScriptedWorld, with the turns and wishes at the end
 * of the class as their vocabulary. Other tests build a Desk around small invented data or
 * screens, to reach counts, colours and layouts closely. The remaining ones work against the
 * shared ServerFixture, whose players must be prepared before they log in.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// Ann carries 5 apples, 7 teas and 9 lemonades, and beside them a sword, boots and a blade. She wears another blade and other
/// boots.
/// </summary>
public sealed class BagTests(ScriptedWorld world, ServerFixture harbour)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    private const string Bag = "UI_Sys_BagPanel", Character = "UI_Sys_RolePanel";
    /// <summary>
    /// No item in the rules has this number, so the tip falls back to "Item 77".
    /// </summary>
    private const int Nameless = 77;

    /// <summary>
    /// The count starts at 1: Plus makes it 2, while Max and Minus make 6 of the 7 teas. It has to
    /// follow the stack, so after Max and the loss of two teas 5 are sent. An answer, another item
    /// or a change from dismantling to using sets it back to 1, which keeps an old count from
    /// reaching the wrong thing. A change to some other item, such as the apples disappearing, must
    /// leave the choice alone.
    /// </summary>
    public static readonly Rows<Row> Using = new()
    {
        At(Bag).Tap("5", "Use").Says(Use(Apples)),
        At(Bag, Refused).Tap("5", "Use").Answered().Tap("Use").Says(Use(Apples)),
        At(Bag).Tap("7", "Use in Bulk", "Plus", "Use").Says(Use(Teas, 2)),
        At(Bag).Tap("7", "Use in Bulk", "Max", "Minus", "Use").Says(Use(Teas, 6)),
        At(Bag).Tap("7", "Use in Bulk", "Max").Then(TwoTeasAreDrunk).Tap("Use").Says(Use(Teas, 5)),
        At(Bag).Tap("7", "Use in Bulk", "Plus", "Use").Answered().Tap("5", "Use in Bulk", "Use").Says(Use(Apples)),
        At(Bag).Tap("7", "Dismantle", "Plus", "Use in Bulk", "Use").Says(Use(Teas)),
        At(Bag).Tap("7", "Use in Bulk").Reads("How many?").Tap("Close_Btn").IsNotOffered("How many?"),
        Plainly(Bag).Tap("Honeyclover Tea", "Use").Says(Use(Teas)),
        Plainly(Bag).Tap("Honeyclover Tea").Then(TheApplesAreGone).Tap("Use").Says(Use(Teas)),
        Plainly(Bag).Tap("Honeyclover Tea", "Apple Slice", "Use").Says(Use(Apples)),
        Plainly(Bag).Tap("Honeyclover Tea", "Use many").Write("3").Tap("OK").Says(Use(Teas, 3)),
    };

    /// <summary>
    /// Stacks ask how many, from 1 upwards, so two taps on Plus send 3; a quick double tap has to
    /// count twice as well. Equipment asks for a second tap instead, and that first tap is
    /// forgotten once the tip has been closed. When other things leave the bag, the choice must
    /// stay with the same thing rather than with its position, or something else would be
    /// destroyed. If the thing itself goes, its tip closes.
    /// </summary>
    public static readonly Rows<Row> Dismantling = new()
    {
        At(Bag).Tap("7", "Dismantle", "Plus", "Plus", "Btn").Says(Dismantle(Teas, 3)),
        At(Bag).Tap("7", "Dismantle", "Plus").Then(TheApplesAreGone).Tap("Btn").Says(Dismantle(Teas, 2)),
        At(Bag).Tap("7", "Dismantle").TapTwice("Plus").Reads("How many? | 3 |"),
        At(Bag).Tap("7", "Dismantle", "Max").Becomes(faint: "Plus", clear: "Minus"),
        At(Bag).Tap("7", "Dismantle").Reads("How many?").Tap(Desk.Beside, "5").Reads("Apple Slice").IsNotOffered("How many?"),
        At(Bag).Tap("7", "Dismantle").Reads("How many?").Tap("Btn").Answered().Tap("5").Reads("Apple Slice")
            .IsNotOffered("How many?"),
        Plainly(Bag).Tap("Honeyclover Tea", "Dismantle").Write("3").Tap("OK").Says(Dismantle(Teas, 3)),
        Plainly(Bag).Tap("Honeyclover Tea", "Dismantle").Write("3").Then(TheApplesAreGone).Tap("OK").Says(Dismantle(Teas, 3)),
        Plainly(Bag).Tap("Honeyclover Tea", "Dismantle", "Max")
            .Reads("| Dismantle how many Honeyclover Tea? | 7 | - | + | Max | OK | Cancel |"),
        Plainly(Bag).Tap("Honeyclover Tea", "Dismantle").Write("5").Tap("-")
            .Reads("| Dismantle how many Honeyclover Tea? | 4 | - |"),
        Plainly(Bag).Tap("Honeyclover Tea", "Dismantle").TapTwice("+").Reads("| 3 |"),

        At(TheBoots).Tap("Dismantle").SaysNothing(),
        At(TheBoots).Tap("Dismantle", "Confirm").Says(Dismantle(Boots)),
        At(TheBoots).Tap("Dismantle").Then(TheSwordIsGone).Tap("Confirm").Says(Dismantle(Boots)),
        At(TheBoots).Tap("Dismantle", Desk.Beside).Then(ComesBack).Tap("Dismantle").SaysNothing(),
        At(TheBoots).Tap("Dismantle")
            .Reads("| Pier Boots | Feet · Boots | Owned | 1 | Dodge +3\n ... | Confirm | Tap Dismantle again"),
        At(TheBoots).Reads("Dismantle").Then(TheBootsAreGone).Closes(),
        Plainly(Bag).Tap("Equipment", "Pier Boots", "Dismantle", "Yes").Says(Dismantle(Boots)),
        Plainly(Bag).Tap("Equipment", "Pier Boots", "Dismantle").Then(TheSwordIsGone).Tap("Yes").Says(Dismantle(Boots)),
    };

    /// <summary>
    /// The numbered buttons count what is worn first, then what lies in the bag: #1 is the blade on
    /// her, #2 the boots on her, #3 the sword and #4 the boots in the bag. With an empty hand, or
    /// with a plan whose blade can't be found, the worn boots move up to #1. The message must name
    /// the thing now shown there, and not the one that stood there before.
    /// </summary>
    public static readonly Rows<Row> Wearing = new()
    {
        At(TheBoots).Tap("Equip").Says(PutOn(Boots)),
        At(TheBoots, Refused).Tap("Equip").Answered().Tap("Equip").Says(PutOn(Boots)),
        At(Bag).Tap("ItemSelect_DragBtn #1", "Remove").Answered().Tap("Equip", "ItemSelect_DragBtn #4", "Equip")
            .Says(PutOn(Boots)),
        Plainly(Bag).Tap("Equipment", "Pier Boots", "Equip").Says(PutOn(Boots)),
        Plainly(Bag).Tap("Equipment", "Pier Boots", "Driftwood Sword", "Equip").Says(PutOn(Sword, EquipGridType.MainHand)),

        At(BootsOnHerFeet).Tap("Remove").Says(TakeOff(WornBoots)),
        At(Bag).Tap("ItemSelect_DragBtn #1").Reads("Remove").Tap(Desk.Beside).Then(HerHandIsEmpty)
            .Tap("ItemSelect_DragBtn #1", "Remove").Says(TakeOff(WornBoots)),
        At(Bag).Then(WearsHerOtherThings).Tap("ItemSelect_DragBtn #1", "Remove").Says(TakeOff(WornBoots)),
        At(Bag).Tap("ItemSelect_DragBtn #1", "Remove").Answered().Tap("ItemSelect_DragBtn #2", "Remove").Says(TakeOff(WornBoots)),
        Plainly(Character).Tap("Shoes", "Take off").Says(TakeOff(WornBoots)),
        Plainly(Character).Tap("Shoes", "Main hand", "Take off").Says(TakeOff(WornBlade, EquipGridType.MainHand)),
        Plainly(Character).Tap("Shoes")
            .Reads("| Main hand | Harbour Blade | Armor | Armor | Shoes | Pier Boots | Accessory | ... | Pier Boots "
                + "| Dodge +3\n ... | Take off |"),

        At(Bag).Tap("Place #3").Reads("| Equip | 3 | /100 |"),
        At(Bag).Then(HerBladeIsRefined).Reads("| +4 |"),
        Plainly(Character).Then(HerBladeIsRefined).Reads("| Harbour Blade  +4 | ... | Pier Boots |"),
        At(Bag).Then(HasNothingToWear).Tap("Place #3").Reads("No suitable equipment"),
        At(Bag).Then(TheFigureTurns),
    };

    /// <summary>
    /// The pause after sorting belongs to a single pack: Equip can't be sorted twice in a row, yet
    /// Items can be sorted right after it. The order shown follows the sort index the server sends,
    /// and a tea chosen earlier stays chosen when the order changes.
    /// </summary>
    public static readonly Rows<Row> Sorting = new()
    {
        At(Bag).Tap("Equip", "Organize").Says(Sort(PackType.Equip)),
        At(Bag).Tap("Equip", "Organize").Answered().Tap("Organize").SaysNothing(),
        At(Bag).Tap("Equip", "Organize").Answered().Tap("Tab0", "Organize").Says(Sort(PackType.Item)),
        At(Bag).Tap("Organize").Answered().Tap("Organize").Reads("Organize Function is on cooldown"),
        At(Bag).Reads("7").Then(HasSortedHerThings).Reads("| 9 | 7 | 5 |"),
        At(Bag).Reads("7").Then(TheLemonadesComeFirst).Reads("| 9 | 5 | 7 |"),
        Plainly(Bag).Tap("Equipment", "Sort").Says(Sort(PackType.Equip)),
        Plainly(Bag).Tap("Honeyclover Tea").Then(HasSortedHerThings).Reads("x7"),
    };

    /// <summary>
    /// LooksLike compares two ways to the same state, for instance a change that arrives while the
    /// bag is open with one met on opening it again. The two must match, or something shown has
    /// gone stale. What is owned is counted over all packs: 5 apples among the items and 3
    /// elsewhere make 8.
    /// </summary>
    public static readonly Rows<Row> Looking = new()
    {
        At(Bag).Sees("| coin_white | 9,999 | coin_orange | 150 | coin_gold | 9,999 | green | sword_blue | icon_equip_002 "
            + "| icon_equip_003 | icon_equip_004 | icon_equip_006 | icon_equip_006 | ash | boots_brown | Items | ... | ash "
            + "| apple_red | 5 | green | potion_orange | 7 | ash | potion_blue | 9 | sign_lock | Items |"),
        At(Bag).Reads("5").Then(OneAppleIsLeft).LooksLike(At(Bag).Then(OneAppleIsLeft).Tap("Close_Btn").Then(ComesBack)),
        At(Bag).Tap("Equip")
            .Sees("| Equip | ash | sword_brown | ash | boots_brown | green | sword_blue | Equip | ... | body_warden_f |"),
        At(Bag).Tap("Equip").SeesChosen("Equip"),
        At(Bag).Reads("| /300 |").Then(HerBagIsSmaller).Reads("| /60 |"),
        At(Bag).Tap("Equip").Reads("3").Tap("Tab0").LooksLike(At(Bag)),
        At(Bag, Young).Tap("Equip").Reads("3").Then(Grows).LooksLike(At(Bag, Young).Then(Grows).Tap("Equip")),
        Plainly(Bag).Tap("Cards").Reads("| Nothing here yet. | Gold Zeze  9,999 | 0 / 100 | Sort | Tap an item to see it. |"),

        At(Bag).Tap("5").Reads("| Apple Slice | Owned | 5 | Gives back 60 Health\n"),
        At(Bag).Then(ThreeApplesLieElsewhere).Tap("5").Reads("| Apple Slice | Owned | 8 |"),
        At(Bag).Then(FindsFourThingsWithoutAName).Tap("4").Reads($"| Item {Nameless} | Owned | 4 |"),
        At(Bag).Reads("5").Tap("7").Sees("| green | potion_orange | Honeyclover Tea |"),
        At(Bag).Tap("7").Then(TwoTeasAreDrunk).Reads("| Honeyclover Tea | Owned | 5 |"),
        At(Bag).Tap("7", Desk.Beside, "5").Sees("| ash | apple_red | Apple Slice |"),
        At(Bag).Tap("7", "Dismantle", "Plus", Desk.Beside, "5").LooksLike(At(Bag).Tap("5")),
        At(Bag).Tap("7", "Use in Bulk", Desk.Beside, "ItemSelect_DragBtn #1").LooksLike(At(Bag).Tap("ItemSelect_DragBtn #1")),
        At(Bag).Tap("ItemSelect_DragBtn #1").Reads("Remove").Tap(Desk.Beside, "5").LooksLike(At(Bag).Tap("5")),
        At(Bag).Tap("5", $"{Desk.Behind}ItemSelect_DragBtn #1").Reads("| Organize |  |"),
        At(TheBoots).Tap(Desk.Beside).Closes(),
        At(BootsOnHerFeet).Sees("| ash | boots_brown | Pier Boots |"),
        Plainly(Bag).Tap("Honeyclover Tea")
            .Reads("| Bag | Close | Items | Equipment | Cards | Totems | Emblems | Apple Slice | 5 | Honeyclover Tea | 7 "
                + "| Lamp Oil Lemonade | 9 | Gold Zeze  9,999 | 3 / 300 | Sort | Honeyclover Tea | Honeyclover Tea | x7 "
                + "| Gives back 180 ... | Use | Use many | Dismantle |"),
        Plainly(Bag).Tap("Equipment", "Pier Boots")
            .Reads("| Pier Boots | Pier Boots | x1 | Dodge +3\n ... | Equip | Dismantle |"),
    };

    [Theory, MemberData(nameof(Using))]
    public Task One_uses_what_one_has_chosen(Words row) => Using[row].TryAsync(world);

    [Theory, MemberData(nameof(Dismantling))]
    public Task One_takes_apart_what_one_has_chosen_and_no_more(Words row) => Dismantling[row].TryAsync(world);

    [Theory, MemberData(nameof(Wearing))]
    public Task One_puts_things_on_and_takes_them_off(Words row) => Wearing[row].TryAsync(world);

    [Theory, MemberData(nameof(Sorting))]
    public Task One_sorts_ones_things(Words row) => Sorting[row].TryAsync(world);

    [Theory, MemberData(nameof(Looking))]
    public Task One_sees_what_one_has(Words row) => Looking[row].TryAsync(world);

    /// <summary>
    /// The later of two ends counts. Thing 301 rests until 50 itself; group 4 rests until 70 and
    /// wins, group 5 only until 20 and loses. Group 0 means no group, so its 99 is ignored. Thing
    /// 302 has no rest of its own and takes that of group 4, and with group 6, which has none
    /// either, the result is 0.
    /// </summary>
    [Theory]
    [InlineData(301, 0, 50)]
    [InlineData(301, 4, 70)]
    [InlineData(301, 5, 50)]
    [InlineData(302, 4, 70)]
    [InlineData(302, 6, 0)]
    public void A_thing_can_be_used_again_when_both_it_and_its_group_have_rested(int thing, int group, long ready)
    {
        WorldState life = Begin();
        life.PushRecord(MessageId.SyncItems, new DBItemsInfo
        {
            ItemCds = new CdData { Data = { [301] = 50 } }, ShareCds = new CdData { Data = { [0] = 99, [4] = 70, [5] = 20 } }
        });
        Assert.Equal(ready, life.Player.ItemCooldownEnd(thing, group));
    }

    [Fact]
    public async Task What_is_taken_apart_becomes_money_and_what_is_worn_makes_stronger()
    {
        const int Driftwood = 401, Apple = 301, Money = 5000;
        string folder = Directory.CreateTempSubdirectory("krae-player").FullName;
        // Has to happen before the login below, which then meets the prepared job, level, money
        // and bag.
        await harbour.PrepareAsync("Ivy", ivy =>
        {
            (ivy["Job"], ivy["Level"], ivy["Money"]!["1"]) = (Warden, 10, Money);
            // Each thing gets its item number as its Guid too, which works because there is one
            // stack of each.
            ivy["Bag"] = new JsonArray([.. new[] { (Driftwood, 1), (Apple, 5) }.Select(thing =>
                new JsonObject { ["Guid"] = thing.Item1, ["Item"] = thing.Item1, ["Count"] = thing.Item2 })]);
        });
        // The player has to be disposed of before its folder is deleted at the end, hence the
        // block.
        using (var player = new Player(harbour.Address, folder))
        {
            player.LogIn("Ivy");
            player.Tap("Login_Btn");
            player.Tap("Login");
            player.Tap("Bag_ClickEvent");
            player.TapText("5");
            player.Read("Gives back 60 Health");
            player.TapText("Dismantle");
            player.TapText("Max");
            player.TapText("Dismantle");
            // The price is multiplied by five before it is divided, so a remainder is lost once
            // for the whole heap and not once for each slice.
            player.Read(Wording.Number(Money + 5 * Wares.Ware("Apple Slice").Price / SharedRules.Scrap));
            // This tap opens the tab of that name; the same word further down is the button that
            // puts the sword on.
            player.TapText("Equip");
            player.Tap("NotNullNode");
            player.Read("Attack +6");
            player.TapText("Equip");
            // Wearing has to take the sword out of the bag, which shows in its tip going away.
            // This is waited for, since the server has to answer first.
            player.Until(() => !player.Texts.Any(text => text.Contains("Attack +6")), "the sword stays in the bag");
            player.Tap("Close_Btn");
            // 39 by herself, and the sword.
            player.Tap("Property_ClickEvent");
            // The 6 of the sword's attack on top of her own 39.
            player.Read("45");
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task A_quick_second_tap_takes_nothing_more_apart()
    {
        const int Apple = 301;
        // Set just while the visitor arrives and taken back afterwards, because the tests of this
        // class share one server.
        harbour.GivesPlenty = true;
        GameDataStore data = await Desk.OwnAsync();
        using Visitor visitor = await Visitor.ComeAsync(harbour.Address, "Hasty");
        harbour.GivesPlenty = false;
        using var desk = new Desk();
        UiContext game = desk.Game(visitor, data);
        Bag bag = game.Get<Bag>();
        // Waits for the goods to arrive, and for more apples than the three that are to go.
        desk.Until(() => Left() > 4);
        ItemBaseInfo apples = game.Me.Pack(PackType.Item).First(item => item.ItemEntry == Apple);
        // The count before anything is dismantled, against which the end is measured.
        long had = Left(), answers = 0;
        bag.Dismantle(apples, 2, () => answers++);
        // Sent off before the first has been answered, so it must be dropped, and its callback
        // with it.
        bag.Dismantle(apples, 2, () => answers++);
        desk.Until(() => answers == 1);
        desk.Host.Frame(1);
        // The server answers in turn: whatever was sent before this one is done by then.
        bag.Dismantle(apples, 1, () => answers++);
        desk.Until(() => answers == 2);
        // Two from the first call and one from the last make 3; had the quick second one gone
        // through, 5 would be gone.
        Assert.Equal(had - 3, Left());

        long Left() => visitor.Look().Player.CountOf(Apple);
    }

    /// <summary>The list is as wide as the window.</summary>
    [Fact]
    public async Task A_bag_has_one_empty_row_however_wide_it_is()
    {
        // There are no items in these rules, and the world below holds none, so whatever the list
        // shows is an empty place.
        GameDataStore data = await Desk.ForeignAsync("{}");
        using Desk desk = Desk.With("""
            { "nodes": [{ "n": "Bag", "c": [{ "t": "box", "loop": [1], "widget": [-1, 2] }] },
              { "n": "Things", "p": 0, "rt": [0, 0, 1, 1, 0, 0, 0, 0, 0.5, 0.5], "c": [{ "t": "loop", "cell": [100, 100] }] },
              { "n": "TitleBar", "p": 0, "c": [{ "t": "box", "btn": [-1, -1, 2] }] }] }
            """, "ui_sys_bagpanel");
        var bag = new BagPanel(desk.Game(world.Client, new WorldState(() => 0), data));
        desk.Ui.Open(bag);
        // Two widths, so that a number of places fixed for one window would fail in the other.
        foreach (int width in new[] { 1920, 2800 })
        {
            desk.Host.Input.ScreenSize = new Vector2(width, 1080);
            // The new size reaches the list through frames, so it is measured after them.
            desk.Frame();
            desk.Frame();
            var things = (UiLoopList)new BagWindowView(bag.View).Items.List!;
            // As many places as fit on one line: fewer would leave a gap, more would begin a
            // second row.
            Assert.Equal(things.PerLine(things.Cell), things.Count);
        }
    }

    [Fact]
    public async Task An_empty_place_looks_as_its_screen_has_it_and_leads_to_the_gear()
    {
        GameDataStore data = await Desk.ForeignAsync("""{ "items": { "7": { "n": "Halberd", "lv": 90, "ep": 1 } } }""");
        using Desk desk = Desk.With("""
            { "nodes": [{ "n": "Place", "c": [{ "t": "box", "widget": [1], "img": [2], "cg": [3] }] },
              { "n": "Frame", "p": 0 }, { "n": "Sign", "p": 1, "c": [{ "t": "img" }] },
              { "n": "Touch", "p": 1, "c": [{ "t": "cg" }] }] }
            """, "ui_sys_equipinfo_itemwidget");
        UiContext game = desk.Game(world.Client, new WorldState(() => 0), data);
        // Puts the halberd into pack 2, not among the items, so the gear is somewhere other than
        // the tab that opens first.
        game.World.PushRecord(MessageId.SyncItems, new DBItemsInfo
        { PackInfo = { [2] = new DBPackInfo { Items = { [8] = Thing(8, item: 7, count: 1) } } } });
        var bag = new BagPanel(game);
        desk.Ui.Open(bag);
        Label tab = new BagWindowView(bag.View).Name!;
        Assert.Equal("Items", tab.Text);
        // The search begins at the parent of the bag's own root, so what lies beside it is found
        // too. Running leaves out objects that aren't active, and the button is clicked directly,
        // without a position on the screen.
        bag.View!.Root.Parent!.Collect<LayoutRect>().First(rect => rect is { Running: true, Object.Name: "Touch" })
            .Object.Get<Button>()!.Click();
        desk.Frame();
        Assert.Equal("Equip", tab.Text);
    }

    /// <summary>
    /// Both moneys are called "Zeze", and in the second case they share a picture as well. Counting
    /// by name or picture would mix 1,000 with 2,000, so the number of the money has to decide. The
    /// expected order, 2 then 3 then 1, is the one Purse asks for.
    /// </summary>
    [Theory]
    [InlineData("gold", "silver", "2,000 3 1,000")]
    [InlineData("gold", "gold", "2,000 3 1,000")]
    public async Task Each_money_is_counted_by_itself(string first, string second, string expected)
    {
        GameDataStore data = await Desk.ForeignAsync($$"""
            { "items": { "1": { "n": "Zeze", "i": "{{first}}" }, "2": { "n": "Zeze", "i": "{{second}}" }, "3": { "n": "Miao" } } }
            """);
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        game.World.PushRecord(MessageId.SyncItems, new DBItemsInfo { Currency = { [1] = 1000, [2] = 2000, [3] = 3 } });
        var purse = new Purse(game);
        desk.Ui.Open(purse);
        desk.Frame();
        SceneObject coins = new BagWindowView(purse.View).Coins.View!.Root;
        Assert.Equal(expected, string.Join(' ', coins.Collect<Label>().Select(label => label.Text)));
    }

    /// <summary>
    /// Qualities outside 1 to 6 are drawn like the nearest end: -3 looks like 1, and 9 looks like
    /// 6.
    /// </summary>
    [Theory]
    [InlineData(-3, "01_ash", "#CACACA")]
    [InlineData(1, "01_ash", "#CACACA")]
    [InlineData(3, "03_blue", "#69ACF1")]
    [InlineData(6, "06_red", "#FF6161")]
    [InlineData(9, "06_red", "#FF6161")]
    public async Task A_thing_wears_the_colours_of_its_quality(int quality, string frame, string color)
    {
        const int Bun = 7;
        GameDataStore data = await Desk.ForeignAsync($$"""{ "items": { "{{Bun}}": { "n": "Bun", "q": {{quality}} } } }""");
        using var desk = new Desk();
        // Stays null until the picture has been loaded and the callback has run.
        Sprite? wanted = null;
        desk.Ui.Assets.Sprite($"common_icon_item_{frame}", picture => wanted = picture);
        ThingView thing = new ItemView(desk.Ui.Assets.Build(ItemView.Prefab, desk.Layer)).Thing;
        thing.Show(data.Rules.Item(Bun));
        // The test for null comes first: without it, a frame that has no picture yet would equal
        // the one not yet loaded, and the wait would end at once.
        desk.Until(() => wanted is not null && thing.Frame?.Sprite == wanted, $"Its frame isn't {frame}.");

        UiContext game = desk.Game(world.Client, new WorldState(() => 0), data);
        // Pack 1 is the one read as PackType.Item below; the tip takes the bun from there and
        // colours its name.
        game.World.PushRecord(MessageId.SyncItems, new DBItemsInfo
        { PackInfo = { [1] = new DBPackInfo { Items = { [8] = Thing(8, Bun, count: 1) } } } });
        game.Get<ItemTipsPanel>().ShowBag(game.Me.Pack(PackType.Item)[0]);
        desk.Until(() => desk.Texts.Contains($"<color={color}>Bun</color>"), $"Its name isn't {color}.");
    }

    [Fact]
    public async Task A_bag_keeps_to_what_was_agreed_on()
    {
        // Both this and the preparation have to come before SitAsync, which brings the player in.
        harbour.GivesPlenty = true;
        await harbour.PrepareAsync("Packer", packer => (packer["Job"], packer["Level"]) = (Warden, 10));
        using PlainDesk desk = await PlainDesk.SitAsync(harbour, "Packer");
        UiContext game = desk.Game;
        var bag = new BagPanel(game);
        desk.Open(bag);
        // The bag opens on tab 0, so tab 1 goes first; that way both steps really change the tab.
        foreach (int tab in (int[])[1, 0])
        {
            BagWindowView.Of(bag.View).Tabs[tab].Self!.On = true;
            desk.Look();
        }
        game.Get<ItemTipsPanel>().ShowWorn(game.Me.Worn[1], 1);
        desk.Look();
        // A stack of more than one is needed, since the question of how many, opened by the next
        // tap, is to be looked at as well.
        game.Get<ItemTipsPanel>().ShowBag(game.Me.Pack(PackType.Item).First(item => item.Stack > 1));
        desk.TapBeside("Dismantle");
        desk.Look();
        desk.End();
    }

    /// <summary>
    /// Her gear lies in the order sword, boots, blade, so index 1 is the boots. The tip is opened
    /// directly, without the bag around it.
    /// </summary>
    private static Start TheBoots => new(now => now.Game.Get<ItemTipsPanel>().ShowBag(now.Game.Me.Pack(PackType.Equip)[1]));

    /// <summary>
    /// Place 5 is the feet, and the tip needs the place as well as the thing.
    /// </summary>
    private static Start BootsOnHerFeet => new(now => now.Game.Get<ItemTipsPanel>().ShowWorn(now.Game.Me.Worn[5], 5));

    /// <summary>
    /// Shrinks the stack and keeps it in the pack, so the place stays filled.
    /// </summary>
    private static Turn OneAppleIsLeft => Goods(PackType.Item, things => things[Apples].Stack = 1);

    private static Turn TheBootsAreGone => Goods(PackType.Equip, things => things.Remove(Boots));

    private static Turn HasNothingToWear => Goods(PackType.Equip, things => things.Clear());

    /// <summary>
    /// A lower index stands further to the front, which gives 9, 7, 5. Add accepts just those
    /// things that have no index yet.
    /// </summary>
    private static Turn HasSortedHerThings => now =>
        now.Sync(MessageId.SyncItems, now.Game.Me.Bag, bag => bag.PackInfo[(int)PackType.Item]
            .SortedIndex.Add(new Dictionary<long, long> { [Lemonades] = 1, [Teas] = 2, [Apples] = 3 }));

    /// <summary>
    /// The lemonades alone get an index here, so they move to the front while apples and teas keep
    /// their order: 9, 5, 7.
    /// </summary>
    private static Turn TheLemonadesComeFirst => now =>
        now.Sync(MessageId.SyncItems, now.Game.Me.Bag, bag => bag.PackInfo[(int)PackType.Item].SortedIndex[Lemonades] = 0);

    private static Turn HerBagIsSmaller => now =>
        now.Sync(MessageId.SyncItems, now.Game.Me.Bag, bag => bag.PackInfo[(int)PackType.Item].PackCapacity = 60);

    /// <summary>
    /// Puts the same item under another guid into another pack, so that a count taken from one
    /// stack or one pack would still say 5.
    /// </summary>
    private static Turn ThreeApplesLieElsewhere => Goods(PackType.Equip, things => things[99] = Thing(99, item: 301, count: 3));

    private static Turn FindsFourThingsWithoutAName =>
        Goods(PackType.Item, things => things[99] = Thing(99, Nameless, count: 4));

    /// <summary>
    /// The refinement is kept by place and not by thing: place 1 is the main hand, whose blade then
    /// shows +4.
    /// </summary>
    private static Turn HerBladeIsRefined => now =>
        now.Sync(MessageId.SyncEquipment, now.Game.Me.Equipment, worn => worn.ItemsRefine[1] = 4);

    /// <summary>
    /// Empties place 1 of the first plan, so the boots become the first thing worn.
    /// </summary>
    private static Turn HerHandIsEmpty => now =>
        now.Sync(MessageId.SyncEquipment, now.Game.Me.Equipment, worn => worn.EquipPlans[1].ItemsEquipGrid.Remove(1));

    /// <summary>One of them isn't there any more.</summary>
    private static Turn WearsHerOtherThings => now =>
        now.Sync(MessageId.SyncEquipment, now.Game.Me.Equipment, worn => (worn.CurrentEquipPlan, worn.EquipPlans[2]) =
            (2, new DBEquipPlan { ItemsEquipGrid = { [1] = 99, [5] = WornBoots } }));

    private static Wish Use(long thing, int count = 1) =>
        new(MessageId.UseItem, new ItemUseReq { ItemGuid = thing, ItemCount = count });

    /// <summary>
    /// The message maps guids to counts; one entry is expected, so a thing chosen earlier may not
    /// travel along.
    /// </summary>
    private static Wish Dismantle(long thing, int count = 1) =>
        new(MessageId.DecomposeItem, new ItemDecomposeReq { DecomposeItem = { [thing] = count } });

    private static Wish Sort(PackType pack) => new(MessageId.ArrangePack, new ArrangeItemReq { PackType = pack });

    /// <summary>
    /// A panel that holds nothing but the bag's coin bar, so the counts can be read without the
    /// rest of the bag.
    /// </summary>
    private sealed class Purse(UiContext game) : UiPanel<BagWindowView>(UiLayer.Popup)
    {
        protected override void Bind(BagWindowView view) => Join(new CoinBar(game, 2, 3, 1), view.Coins);
    }
}
