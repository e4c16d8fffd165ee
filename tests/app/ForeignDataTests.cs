/*
 * Checks that panels and windows cope with game data that has shared icons, missing names, surplus
 * skill levels or more rows than fit. Each test writes a small JSON table, has Desk.ForeignAsync
 * turn it into a GameDataStore and builds a UiContext from it on a Desk of its own. Records such
 * as money or career are pushed into game.World first; then a panel is opened or shown and
 * desk.Frame is run before labels, letters or rectangles are read. The purchase test goes through
 * ShopDesk instead and looks at what the shared scripted server heard.
 */
using System.Numerics;
using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What panels and windows make of things that others sell, teach and pay with.</summary>
public sealed class ForeignDataTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    /// <summary>
    /// Items 1 and 2 share a name, and in the second row an icon too, yet 2,000 and 1,000 must not
    /// become one sum. The order of the texts is that of the CoinBar in Purse (2, 3, 1), not that
    /// of payment.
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
        Pay(game, (1, 1000), (2, 2000), (3, 3));
        var purse = new Purse(game);
        desk.Ui.Open(purse);
        desk.Frame();
        SceneObject coins = new BagWindowView(purse.View).Coins.View!.Root;
        Assert.Equal(expected, string.Join(' ', coins.Collect<Label>().Select(label => label.Text)));
    }

    /// <summary>Tokens lie in the bag, and silver in the purse.</summary>
    [Fact]
    public async Task A_shop_counts_what_it_is_paid_with_wherever_that_lies()
    {
        GameDataStore data = await Desk.ForeignAsync("""
            { "items": { "5": { "n": "Silver" }, "9": { "n": "Token" } },
              "shops": { "1": { "tabs": [[1, "For tokens", 9], [2, "For silver", 5]] } } }
            """);
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        // Silver comes as an amount under its item number, but tokens as a stack whose key 7 is
        // the ItemGuid; only ItemEntry 9 ties it to the item. The expected 12 and 30 follow the
        // order of the tabs.
        game.World.PushRecord(MessageId.SyncItems, new DBItemsInfo
        {
            Currency = { [5] = 30 },
            PackInfo = { [1] = new DBPackInfo { Items = { [7] = new ItemBaseInfo { ItemGuid = 7, ItemEntry = 9, Stack = 12 } } } }
        });
        var shop = new ShopNpcPanel(game, new ShopDesk(game, 1, 1, 2001));
        desk.Ui.Open(shop);
        desk.Frame();
        Assert.Equal(["12", "30"], new ShopWindowView(shop.View).Coins.View!.Root.Collect<Label>()
            .Where(label => label.Running).Select(label => label.Text));
    }

    /// <summary>Of four wares one is sold by the ten, one both so and rarely, one for nothing, and one without end.</summary>
    [Theory]
    [InlineData(0, 99, 10)]
    [InlineData(1, 2, 10)]
    [InlineData(2, 999, 1)]
    [InlineData(3, 999, 1)]
    public async Task What_is_sold_by_the_ten_is_bought_so(int ware, int most, int bought)
    {
        // With ten to a pack, 25 pieces make 2 whole packs and 999 pieces make 99. The third ware
        // has zeros for both price and pack, so neither can be divided by: it still comes to 999
        // and is bought singly.
        GameDataStore data = await Desk.ForeignAsync("""
            { "shops": { "1": { "n": "Bread", "tabs": [[1, "Loaves", 1]] } },
              "goods": { "1": [[7, 301, 1, 5, 10, 0, 0, 0], [8, 302, 1, 5, 10, 25, 1, 0], [9, 303, 1, 0, 0, 0, 0, 0],
                [10, 304, 1, 1, 1, 5000, 1, 0]] } }
            """);
        using var desk = new Desk();
        var questions = new NotedQuestions();
        UiContext game = desk.Game(data, world.Client, questions);
        Pay(game, (1, 1_000_000));
        var shop = new ShopDesk(game, 1, 1, 2001);
        // Nobody buys with the tap that leads to the shop.
        desk.Host.Frame(1);
        Assert.Equal(most, shop.MostPacks(shop.Wares[ware]));
        // The purchase goes out only once the question is answered, and Single fails if it is sent
        // twice. Count is in pieces, so one pack of ten reads 10.
        shop.AskPacks(shop.Wares[ware]);
        questions.Answer();
        ScriptedServer.Heard heard = world.Heard().Single(heard => heard.Id == MessageId.BuyCommodity);
        Assert.Equal(bought, Proto.Decode<BuyCommodityReq>(heard.Body).Count);
    }

    [Fact]
    public async Task There_is_no_level_after_the_last()
    {
        GameDataStore data = await Desk.ForeignAsync("""
            { "skills": { "11": { "g": 5, "l": 1, "ml": 2, "n": "Bolt", "sp": 7, "ch": 500, "cd": 2000 },
              "12": { "g": 5, "l": 2, "ml": 2 },
              "13": { "g": 5, "l": 3, "ml": 2 } } }
            """);
        using var desk = new Desk();
        var tip = new SkillTipsPanel(desk.Game(data));
        // Level 3 has a row although ml is 2, so finding a next row is not enough to promise a
        // next level. One panel shows both levels in turn, which also proves that the heading and
        // the costs of level 1 do not linger.
        foreach (var (level, next) in new[] { (1, 1), (2, 0) })
        {
            tip.Show(5, level);
            desk.Frame();
            Assert.Equal(next, tip.View!.Root.Collect<Label>().Count(label => label is { Running: true, Text: "Next Level" }));
            Assert.Equal(level == 1, desk.Texts.Contains("CT: 0.5s | Cooldown: 2s | Cost: SP*7", StringComparison.Ordinal));
        }
    }

    /// <summary>Of the two skills that another one wants, one has a row without a name, and the other has none.</summary>
    [Fact]
    public async Task What_has_no_name_goes_by_its_number()
    {
        GameDataStore data = await Desk.ForeignAsync("""
            { "skills": { "11": { "g": 5, "l": 1, "ml": 1, "pre": [[6, 2], [7, 1]] }, "12": { "g": 6, "l": 1 } },
              "attrs": { "2": { "dt": 1 } } }
            """);
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        var tip = new SkillTipsPanel(game);
        tip.Show(5, 1);
        desk.Frame();
        Assert.Contains("6 LV.2, 7 LV.1", SkillTipsWindowView.Of(tip.View).Prerequisites!.Text, StringComparison.Ordinal);
        StatListView list = StatusView.Of(desk.Ui.Assets.Build(StatusView.Prefab, desk.Layer)).Attributes.BaseStats;
        new StatList(game, list, "").Show([2]);
        Assert.Equal(["2", "0%"],
            list.Stats.List!.Object.Collect<Label>().Where(label => label.Running).Select(label => label.Text));
    }

    /// <summary>Others teach more, count more and have more shelves than there is room for.</summary>
    [Theory]
    [InlineData("Skill 30")]
    [InlineData("Stat 30")]
    [InlineData("Shelf 30")]
    public async Task What_has_no_room_is_pulled_into_view(string last)
    {
        // Replaces each # in the row by 1 to 30, so "10#" gives the keys 101 to 109 and 1010 to
        // 1030, none of them twice.
        static string Thirty(string row) =>
            string.Join(", ", Enumerable.Range(1, 30).Select(i => row.Replace("#", $"{i}", StringComparison.Ordinal)));
        string rows = Thirty("[1, #, [#]]"), skills = Thirty(""" "#": { "g": #, "l": 1, "ml": 1, "n": "Skill #" } """),
            stats = Thirty(""" "10#": { "n": "Stat #", "p": 1 } """), shelves = Thirty("""[#, "Shelf #", 1]""");
        GameDataStore data = await Desk.ForeignAsync($$"""
            { "jobs": { "1": { "r": 1 } }, "tree": [{{rows}}], "skills": { {{skills}} }, "attrs": { {{stats}} },
              "shops": { "1": { "tabs": [{{shelves}}] } } }
            """);
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        game.World.PushRecord(MessageId.SyncRole, new RoleBaseInfo { Career = 1 });
        // The theory names a text but not its panel, so the first panel with such a label is
        // judged. If none has it, Assert.Fail keeps the test from passing without a check.
        foreach (UiPanel panel in (UiPanel[])[new SkillPanel(game), new RolePanel(game),
            new ShopNpcPanel(game, new ShopDesk(game, 1, 1, 2001))])
        {
            desk.Ui.Open(panel);
            desk.Frame();
            if (panel.View!.Root.Collect<Label>().LastOrDefault(label => label.Text == last) is not { } label)
                continue;
            SceneObject? around = label.Object;
            while (around is not null && around.Get<ScrollView>() is null)
                around = around.Parent;
            // Lying within Content means scrolling can reach the row; lying outside Viewport
            // proves that the thirty rows really were too many. A label without a ScrollView above
            // it leaves around null and fails here.
            Assert.True(around?.Get<ScrollView>() is { Content: { } all, Viewport: { } seen }
                && Holds(all, label.Object.Rect!) && !Holds(seen, label.Object.Rect!));
            return;
        }
        Assert.Fail($"Nobody shows {last}.");
    }

    [Fact]
    public async Task Long_answers_and_pages_can_be_read_to_their_end()
    {
        static string Words(int count) => string.Join(' ', Enumerable.Range(1, count).Select(i => $"word{i}"));
        GameDataStore data = await Desk.ForeignAsync($$"""
            { "dialogues": { "1": [{ "t": "Well?", "n": 5 }, { "t": "{{Words(14)}}", "tt": 2 }] } }
            """, $$"""
            { "tables": { "CoverConfig": { "1": { "_iDescription": 1 } },
                "PageConfig": { "1": { "_iBelong": 1, "_iType": 2, "_iDescription": 2 } } },
              "texts": { "1": "{{Words(60)}}", "2": "{{Words(120)}}" } }
            """);
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        foreach (UiPanel panel in (UiPanel[])[new NpcDialogPanel(game, new DialogueRun(game, null, 1, 0)),
            new TaskNotesPanel(game, 1), new TaskNotesOpenPanel(game, 1)])
        {
            desk.Ui.Open(panel);
            desk.Frame();
            Label words = panel.View!.Root.Collect<Label>()
                .First(label => label.Text.StartsWith("word1", StringComparison.Ordinal));
            // Text is what was asked for and Letters what was laid out, so both must end alike: on
            // the 4 of word14, or the 0 of word60 and word120.
            Assert.Equal(words.Text[^1], (char)words.Layout.Letters[^1].Code);
        }
    }

    /// <summary>Corners go around: A and C lie opposite.</summary>
    private static bool Holds(LayoutRect outer, LayoutRect inner)
    {
        // Min and Max put the outer corners in order, whichever way round they lie. Clamp leaves a
        // point unchanged only if it is within bounds on both axes, and one unit is allowed on
        // every side: with an outer side from 0 to 100, 101 still holds, while 102 becomes 101 and
        // does not.
        var (a, c, from, to) = (inner.Corners.A, inner.Corners.C, outer.Corners.A, outer.Corners.C);
        Vector2 least = Vector2.Min(from, to) - Vector2.One, most = Vector2.Max(from, to) + Vector2.One;
        return Vector2.Clamp(a, least, most) == a && Vector2.Clamp(c, least, most) == c;
    }

    /// <summary>
    /// ToDictionary throws if the same money is named twice.
    /// </summary>
    private static void Pay(UiContext game, params (int Money, long Amount)[] purse) => game.World.PushRecord(MessageId.SyncItems,
        new DBItemsInfo { Currency = { purse.ToDictionary(pair => pair.Money, pair => pair.Amount) } });

    private sealed class Purse(UiContext game) : UiPanel<BagWindowView>(UiLayer.Popup)
    {
        protected override void Bind(BagWindowView view) => Join(new CoinBar(game, 2, 3, 1), view.Coins);
    }
}
