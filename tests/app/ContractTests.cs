/*
 * Holds panels and their screens against each other and against the Agreement, which lists the
 * elements of each screen. Some tests open the panels in a running game, from the registry and
 * from a hand-made list, and gather complaints about layout, log and memory. The rest walk the
 * agreed elements: Lacks looks for what a built screen is missing, Lost for what is there but
 * doesn't reach the panel through its view type. Most collect their findings as text and hand them
 * to Reader.AllIsWell at the end, so one run shows all of them.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using OrrinKRAE.Server.Tests;
using Proxa;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Panels and the screens that are described for them.</summary>
public sealed partial class ContractTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    [Fact]
    public async Task Every_panel_opens_without_a_fault_and_then_rests()
    {
        GameDataStore data = await Desk.OwnAsync();
        // Has to be set before the visitor comes, since the panels made for a moment need an item
        // in the bag and worn things to be about.
        server.GivesPlenty = true;
        using Visitor visitor = await Visitor.ComeAsync(server.Address, "Curious");
        using var log = new OwnLog();
        using var desk = new Desk();
        UiContext game = desk.Game(visitor, data);
        var faults = new List<string>();
        Assert.True(desk.Ui.Open(new MainHud(game)));
        foreach (UiPanel panel in Panels(game))
        {
            // Not every panel has a name of its own; the prefab then stands in for it in the
            // findings.
            string opened = panel.Name ?? panel.Prefab;
            if (!desk.Ui.Open(panel))
                faults.Add($"{opened} does not open");
            // Answers of the server come after a while.
            desk.Wait(40);
            faults.AddRange(Reader.Complaints(desk).Select(complaint => $"{opened}: {complaint}"));
            // Measured only after the wait, when the answers have come and the panel should rest.
            if (Litter(desk.Ui) is > 0 and var bytes)
                faults.Add($"{opened} leaves {bytes} bytes in a frame in which nothing happens");
        }
        // What was logged while the panels ran counts as a fault too, even if each one opened.
        faults.AddRange(log.OfScreens);
        Reader.AllIsWell(faults);
    }

    /// <summary>
    /// The key is the test's argument and also the name under which its visitor comes, so each
    /// subject plays with its own character.
    /// </summary>
    private static readonly Dictionary<string, IEnumerable<PanelEntry>> Subjects = new()
    {
        ["chat"] = ChatPanels.All, ["character"] = CharacterPanels.All, ["social"] = SocialPanels.All,
        ["guild"] = GuildPanels.All, ["trade"] = TradePanels.All, ["world"] = WorldPanels.All,
        ["activities"] = ActivitiesPanels.All,
    };

    public static TheoryData<string> Names => [.. Subjects.Keys];

    /// <summary>On screens that others drew, with nothing but that.</summary>
    [Theory]
    [MemberData(nameof(Names))]
    public async Task Panels_keep_to_what_was_agreed_on(string subject)
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, subject);
        foreach (PanelEntry panel in Subjects[subject])
            desk.Open(UiRegistry.CreatePanel(panel.Name, desk.Game));
        desk.End();
    }

    [Fact]
    public async Task Every_screen_that_was_agreed_on_is_built()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Builder");
        Assert.All(Agreement.All, screen => Assert.NotNull(desk.Desk.Ui.Assets.Build(screen.Name, desk.Desk.Layer)));
    }

    /// <summary>At 16:9, 4:3 and 21:9.</summary>
    [Fact]
    public async Task What_is_said_in_passing_lies_on_nothing_that_one_reads_or_taps()
    {
        GameDataStore data = await Desk.OwnAsync();
        server.GivesPlenty = true;
        using Visitor visitor = await Visitor.ComeAsync(server.Address, "Listener");
        using var desk = new Desk();
        UiContext game = desk.Game(visitor, data);
        Ui plain = desk.PlainWindows(game);
        Box message = default;
        // The message to be tested is drawn afresh whenever the plain window draws, and is told
        // whether the open panels hide the world, as its place may depend on that.
        plain.Gui.Tell = () => plain.Tell(data.Rules.Error(Refusal.LettersFull), desk.Ui.HidesWorld);
        var faults = new List<string>();
        foreach (UiPanel panel in Panels(game))
        {
            // The death panel belongs to a dead character. He has to live again for each of the
            // others.
            visitor.World.Self!.Dead = panel is DeathPanel;
            desk.Ui.Open(panel);
            desk.Wait(20);
            // Over a height of 1080 these are 16:9 (1920), 4:3 (1440) and 21:9 (2520).
            foreach (float width in (float[])[1920, 1440, 2520])
            {
                desk.Host.Input.ScreenSize = new Vector2(width, 1080);
                // A frame at the new size lets the panel lay itself out before anything is drawn
                // and compared.
                desk.Frame();
                // Drawing reports where the message came to lie, so the place is known only after
                // Draw, and the complaints must come after that.
                plain.Gui.Drawn = (_, place) => message = place;
                desk.Host.Draw();
                faults.AddRange(Reader.Complaints(desk, message)
                    .Select(complaint => $"{panel.Name ?? panel.Prefab}, {width} wide: {complaint}"));
            }
            // Closed again, so that the next panel is judged without this one beneath it.
            desk.Ui.Close(panel);
        }
        Reader.AllIsWell(faults);
    }

    [Fact]
    public void Every_screen_has_what_was_agreed_on()
    {
        using var desk = new Desk();
        // A screen that can't be built is reported by its name alone, as there is nothing to look
        // through.
        Reader.AllIsWell(Agreement.All.SelectMany(screen =>
            desk.Ui.Assets.Build(screen.Name, desk.Layer) is { } view ? Lacks(view, screen.Elements) : [screen.Name]));
    }

    [Fact]
    public void What_a_screen_has_its_panel_gets()
    {
        using var desk = new Desk();
        // The view type is found by its name, from the screen's title. Renaming such a type
        // without the title makes this test throw.
        Reader.AllIsWell(Agreement.All.Where(screen => screen.Title.Length > 0).SelectMany(screen =>
            Lost(desk.Ui.Assets.Build(screen.Name, desk.Layer)!, screen.Elements,
                typeof(GameUi).Assembly.GetType($"OrrinKRAE.Mobile.{screen.Title}View")!)));
    }

    /// <summary>Whoever draws a screen reads there what must lie in what.</summary>
    [Fact]
    public void What_an_element_is_said_to_hold_was_agreed_on_too()
    {
        // From the note "holds list 3, Title" come two captures, "list 3" and "Title". Each must
        // be an element of the same box: one with a name is known by it, one without by its list
        // and place, such as "list 3". The boxes inside are searched in the same way, each by
        // itself.
        static IEnumerable<string> Lost(IReadOnlyList<AgreedElement> box) => box.SelectMany(element =>
            Held().Match(element.Note).Groups["what"].Captures.Select(held => held.Value)
                .Where(held => !box.Any(other => held == (other.Name.Length > 0 ? other.Name : $"{other.List} {other.At}")))
                .Select(held => $"{element.Title} {element.Note}: {held}").Concat(Lost(element.Inner)));

        Reader.AllIsWell(Agreement.All.SelectMany(screen => Lost(screen.Elements).Select(lost => $"{screen.Name} {lost}")));
    }

    /// <summary>
    /// Matches either a small word with a number or a word with a capital, parted by commas up to
    /// the end of the note. The repeated group keeps each of its captures, which the search above
    /// relies on.
    /// </summary>
    [GeneratedRegex(@"\bholds ((?<what>[a-z]+ \d+|[A-Z]\w+)(, |$))+")]
    private static partial Regex Held();

    /// <summary>What was agreed on and isn't there. What is never shown may be missing.</summary>
    private static IEnumerable<string> Lacks(UiView view, IReadOnlyList<AgreedElement> agreed)
    {
        // Elements with the same title form one group, and their order in it is the number by
        // which the view is asked for them. Those without a title are passed over.
        foreach (var alike in agreed.Where(element => element.Title.Length > 0).GroupBy(element => element.Title))
        {
            // Numbers are given before the spare ones are left out. Of three alike with a spare
            // second, the view is asked for 0 and 2; filtering first would ask for 0 and 1.
            foreach (var (i, element) in alike.Index().Where(one => !one.Item.Spare && !one.Item.Lasts))
            {
                if (view.Inner(element.Title, i) is not { } found)
                    yield return $"{view.Prefab}: {element.List} {element.At} {element.Name} {element.Title} {element.Note}";
                // What is built into a slot comes with all of it.
                else if (!element.Note.Contains("ui_", StringComparison.Ordinal))
                {
                    foreach (string inner in Lacks(found, element.Inner))
                        yield return inner;
                }
            }
        }
    }

    /// <summary>What is there, and comes back as nothing when a panel asks for it by its name.</summary>
    private static IEnumerable<string> Lost(UiView view, IReadOnlyList<AgreedElement> agreed, Type names)
    {
        // The view type is made around the built view by its constructor, just as reflection finds
        // it, so a type without such a constructor throws.
        object named = Activator.CreateInstance(names, view)!;
        foreach (AgreedElement element in agreed.Where(element => element.Title.Length > 0).DistinctBy(element => element.Title))
        {
            // What isn't on the screen at all is the business of Lacks. Here only what exists can
            // be lost.
            if (view.Inner(element.Title) is not { } there)
                continue;
            object? got = names.GetProperty(element.Title)!.GetValue(named);
            // Of several the first, and of a piece or a list what it is made of.
            if (got?.GetType() is { IsValueType: true } several && several.GetProperty("Item", [typeof(int)]) is { } first)
                got = first.GetValue(got, [0]);
            if (got?.GetType() is { IsValueType: true } piece)
            {
                // Only an unnamed piece is followed inward, with its own type as the names to ask.
                // What it loses is reported in addition to the piece itself.
                if (element.Piece.Length == 0 && element.Inner.Count > 0)
                {
                    foreach (string inner in Lost(there, element.Inner, piece))
                        yield return inner;
                }
                // A piece is a struct and thus never null, so what it wraps has to be taken out
                // before the check for null means anything.
                got = (piece.GetProperty("View") ?? piece.GetProperty("List"))!.GetValue(got);
            }
            if (got is null)
                yield return $"{view.Prefab}: {element.Title}";
        }
    }

    /// <summary>What most frames of the open panels leave to be collected.</summary>
    private static long Litter(GameUi ui)
    {
        // An odd count gives a true middle: of 15 sorted values the one at 7. Up to seven frames
        // may allocate something without being reported, so a single late answer doesn't count as
        // litter.
        long[] bytes = new long[15];
        for (int i = 0; i < bytes.Length; i++)
        {
            // Counts this thread only, so work in the background doesn't disturb the measure.
            long before = GC.GetAllocatedBytesForCurrentThread();
            ui.Tick();
            bytes[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Array.Sort(bytes);
        return bytes[bytes.Length / 2];
    }

    /// <summary>
    /// Panels from the registry are made one at a time as the loop reaches them. Those of Momentary
    /// are all made at once when this is called, so the game must by then have what they need.
    /// </summary>
    private static IEnumerable<UiPanel> Panels(UiContext game) =>
        UiRegistry.All.Select(entry => UiRegistry.CreatePanel(entry.Name, game)!).Concat(Momentary(game));

    /// <summary>Panels that are made for a moment, with what they are about, and stand in no list.</summary>
    private static IEnumerable<UiPanel> Momentary(UiContext game) =>
    [
        new LotteryGetPanel(game, new LotteryResp { ItemList = {
            new LotteryItemData { ItemId = 1250718, ItemCount = 1, PoolId = 20103 },
            new LotteryItemData { ItemId = 301, ItemCount = 5 } } }),
        new SeasonEveShowPanel(game, 1), new SeasonEveClueNotePanel(1, 2, null), new SeasonEveSuccessPanel(game),
        new MusicGamePanel(game, 1, 0, 0), new NpcDialogPanel(game, new DialogueRun(game, null, 4005, 0)),
        new ShopNpcPanel(game, new ShopDesk(game, 1, 11, 2003)), new TypewriterPanel(game, 1), new TaskNotesPanel(game, 1),
        new TaskNotesOpenPanel(game, 1), TipOf(game, game.Me.Pack(PackType.Item)[0], 0), TipOf(game, game.Me.Worn[1], 1),
        TipOfSkill(game),
    ];

    private static ItemTipsPanel TipOf(UiContext game, ItemBaseInfo item, int grid)
    {
        var tip = new ItemTipsPanel(game);
        tip.ShowWorn(item, grid);
        return tip;
    }

    private static SkillTipsPanel TipOfSkill(UiContext game)
    {
        var tip = new SkillTipsPanel(game);
        // A group of 0 is an empty place in the tree, so the first that is filled is taken. A
        // first row without any throws.
        tip.Show(game.Rules.Tree[0].Groups.First(group => group != 0), 1);
        return tip;
    }
}
