/*
 * Checks talks with people, from walking up to somebody to the order that an answer sends. The two
 * tables play whole talks in the shared ScriptedWorld, through the dialogue panel with At or the
 * plain window with Plainly. The tests below them mostly write a small dialogue as JSON and step a
 * DialogueRun by hand with Next, Skip, Pick or an option's Run, watching its text, its picture and
 * its Ended event. The last test opens dialogues at a desk that sits at the server fixture.
 */
using OrrinKRAE.Server.Tests;
using System.Numerics;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Granny Fennel has a quest to take in, and tells of a wooden man, as Tobb Anvil does and somebody in a tent.</summary>
public sealed class TalkTests(ScriptedWorld world, ServerFixture harbour)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    /// <summary>
    /// Three kinds of number share this line: Crier, Marla and Tobb are people, Kettle and HotSoup
    /// are quests, and WoodenMan is a dialogue.
    /// </summary>
    private const int Crier = 2001, Marla = 2002, Tobb = 2003, Kettle = 5, HotSoup = 106, WoodenMan = 3017;

    /// <summary>
    /// Skip and two taps on Next_Btn must reach the same question. An answer is reported to the
    /// server, while Exit closes the talk and sends nothing. The plain window shows the answers at
    /// once, so its rows need no Skip, and an answer given there must not be offered again. In the
    /// tent the report names a place instead of a person.
    /// </summary>
    public static readonly Rows<Row> Answering = new()
    {
        At(TellsOfHim(Granny)).Tap("Skip", "Very lifelike.").Says(Heard(Near)),
        At(TellsOfHim(Granny)).Tap("Next_Btn", "Next_Btn", "Very lifelike.").Says(Heard(Near)),
        At(TellsOfHim(Granny)).Tap("Skip", "Exit").SaysNothing(),
        At(TellsOfHim(Granny)).Tap("Skip", "Exit").Closes(),
        At(TellsOfHim(Granny)).Tap("Skip", "Very lifelike.").Closes(),
        At(TellsOfHim(Tobb)).Tap("Skip", "Very lifelike.").Says(Heard(Near)),
        At(TellsOfHim(Tobb)).Tap("Skip", "Exit").SaysNothing(),
        At(TellsOfHimInTheTent).Tap("Skip", "Very lifelike.").Says(HeardInTheTent),
        Plainly(TellsOfHim(Granny)).Tap("Very lifelike.").Says(Heard(Near)),
        Plainly(TellsOfHim(Granny)).Tap("Very lifelike.").IsNotOffered("Very lifelike."),
        Plainly(TellsOfHimInTheTent).Tap("Very lifelike.").Says(HeardInTheTent),

        At(Greets(Granny)).Tap("[Story] Something for the Kettle", "I'll look for some light.").Says(HandInTheKettle),
        At(Greets(Granny)).Tap("[Story] Something for the Kettle", "Exit").SaysNothing(),
        At(Greets(Granny)).Reads("Something for the Kettle").Tap("Return").Says(HandInTheKettle),
        Plainly(Greets(Granny)).Tap("Hand in: Something for the Kettle").Says(HandInTheKettle),
    };

    /// <summary>
    /// Granny's greeting depends on the quest HotSoup: she thanks for Wick until its count is
    /// raised, and on the next visit says "Sit down, dear." The row therefore has to leave, change
    /// the quest and come back, in that order.
    /// </summary>
    public static readonly Rows<Row> Listening = new()
    {
        At(TellsOfHim(Granny)).Reads("Granny Fennel"),
        At(TellsOfHim(Granny)).Tap("Next_Btn").Reads("| Tobb Anvil | 'IF IT'S BLUNT"),
        At(TellsOfHim(Granny)).Tap("Skip").Sees("| npcdialog_icon_chat | Very lifelike. |"),
        At(Greets(Granny)).Sees("| npcdialog_icon_taskfinish | [Story] Something for the Kettle |"),
        At(Greets(Granny)).Tap("[Story] Something for the Kettle").Reads("The first tea is yours"),
        // Whoever has only one thing to offer doesn't ask whether one wants it.
        At(Meeting(Marla)).Reads("I'll look into my letters later.").Says(MessageId.NpcInteraction, Asked(102)),
        At(Meeting(Granny)).Reads("For Wick? Bless you.").Tap("Exit").Then(SheHasSaidSo, ComesBack).Reads("Sit down, dear."),
        Plainly(Meeting(Tobb)).Reads("| Tobb Anvil | Close | Talk | Shop |"),
        Plainly(TellsOfHim(Granny)).Reads("Granny Fennel")
            .Reads("| Granny Fennel | Close | To a stump? ... | Very lifelike. | Hand in: Something for the Kettle |"),
    };

    [Theory, MemberData(nameof(Answering))]
    public Task One_answers_in_a_talk(Words row) => Answering[row].TryAsync(world);

    [Theory, MemberData(nameof(Listening))]
    public Task One_listens_to_somebody(Words row) => Listening[row].TryAsync(world);

    /// <summary>
    /// Selecting somebody walks the player to him and reports him once. Selecting him again does
    /// nothing until somebody else has been reached, so the list ends as -30, -31, -30, although
    /// -30 was selected three times.
    /// </summary>
    [Fact]
    public async Task Who_was_talked_to_is_left_in_peace()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var visit = new Walker(world, data, Vector3.Zero);
        var reached = new List<long>();
        visit.Player.NpcReached += reached.Add;
        // Somebody placed under 30 is known to the world as -30, which is the number to select and
        // the one reported.
        visit.World.SetLocalNpc(30, 2001, 5, 0, 0, 0);
        visit.World.SetLocalNpc(31, 2002, 0, 0, 5, 0);
        visit.Player.Select(-30);
        visit.Go(1);
        // He stands at X = 5 and the player stops at about 2, some 3 short of him and turned his
        // way.
        Assert.Equal((2, 90), (MathF.Round(visit.Player.Position.X), visit.Player.Face));
        // Steps away by hand first, so that the unchanged position below shows that the second
        // selection starts no walk.
        visit.Go(1, new Vector2(-1, 0));
        Vector3 away = visit.Player.Position;
        visit.Player.Select(-30);
        visit.Go(1);
        Assert.Equal(away, visit.Player.Position);
        foreach (long next in (long[])[-31, -30])
        {
            visit.Player.Select(next);
            visit.Go(3);
        }
        Assert.Equal([-30, -31, -30], reached);
    }

    /// <summary>What a line does happens when one leaves it.</summary>
    [Fact]
    public async Task A_picture_is_shown_until_a_line_puts_it_away()
    {
        // Action 42 puts up a picture, 43 takes it away, and 7 goes to another dialogue. The boat
        // is set on leaving "Look!", outlasts the change to dialogue 2, and is gone after "It
        // sinks."
        GameDataStore data = await Desk.ForeignAsync("""
            { "dialogues": { "1": [{ "t": "Look!", "a": [["42", "boat"]] }, { "t": "How it rocks.", "a": [["7", "2"]] }],
              "2": [{ "t": "It sinks.", "a": [["43"]] }, { "t": "Well." }] } }
            """);
        using var desk = new Desk();
        var talk = new DialogueRun(desk.Game(data), null, 1, 0);
        var seen = new List<string>();
        // The line is noted before Next runs, so the four rounds catch four lines and the last
        // Next leaves "Well." With no picture, the space at the end is all that remains.
        for (int i = 0; i < 4; i++, talk.Next())
            seen.Add($"{talk.Text} {talk.Picture}");
        Assert.Equal(["Look! ", "How it rocks. boat", "It sinks. boat", "Well. "], seen);
    }

    [Fact]
    public async Task What_nobody_says_is_told()
    {
        GameDataStore data = await Desk.ForeignAsync("""
            { "dialogues": { "1": [{ "t": "It is night." }, { "t": "Who is there?", "n": 5 }] } }
            """);
        // The talk is begun with nobody, so a speaker can come just from a line's "n". The first
        // line has none and is told; the second has one and is said.
        using var desk = new Desk();
        var talk = new DialogueRun(desk.Game(data), null, 1, 0);
        Assert.True(talk.Told, "Somebody says that it is night.");
        talk.Next();
        Assert.False(talk.Told, "Nobody asks who is there.");
    }

    [Fact]
    public async Task Whoever_skips_comes_to_the_next_question_and_skips_that_to_leave()
    {
        // Lines with "tt" 2 are the answers to the line before them. Skip passes "Look!" and "A
        // boat." and stops at "Is it yours?", yet still does what the passed lines do, so the boat
        // is there.
        GameDataStore data = await Desk.ForeignAsync("""
            { "dialogues": { "1": [{ "t": "Look!", "a": [["42", "boat"]] }, { "t": "A boat." }, { "t": "Is it yours?" },
              { "t": "Yes.", "tt": 2 }, { "t": "No.", "tt": 2 }, { "t": "I see." }] } }
            """);
        using var desk = new Desk();
        var talk = new DialogueRun(desk.Game(data), null, 1, 0);
        talk.Skip();
        Assert.Equal("Is it yours? boat Yes. No.",
            $"{talk.Text} {talk.Picture} {string.Join(' ', talk.Options.Select(answer => answer.Text))}");
        Assert.True(Ends(talk, talk.Skip), $"He still hears '{talk.Text}'.");
    }

    [Fact]
    public async Task A_question_waits_for_an_answer_and_the_talk_goes_where_that_leads()
    {
        GameDataStore data = await Desk.ForeignAsync("""
            { "dialogues": { "1": [{ "t": "Tea?" }, { "t": "Yes.", "tt": 2, "a": [["7", "2"], ["8"]] }, { "t": "No.", "tt": 2 }],
              "2": [{ "t": "It's hot." }] } }
            """);
        using var desk = new Desk();
        var talk = new DialogueRun(desk.Game(data), null, 1, 0);
        // Next must leave the question open: the answer is still among the options on the
        // following line. Its actions lead to dialogue 2, so the talk lives on and ends after
        // "It's hot."
        Assert.False(Ends(talk, talk.Next), "The talk waits for no answer.");
        Assert.False(Ends(talk, talk.Options[0].Run), "The talk ends with the answer.");
        Assert.Equal("It's hot.", talk.Text);
        Assert.True(Ends(talk, talk.Next), "The talk doesn't end with its last line.");
    }

    [Fact]
    public async Task Whoever_has_read_all_lines_at_once_leaves_with_his_answer()
    {
        GameDataStore data = await Desk.ForeignAsync("""
            { "dialogues": { "1": [{ "t": "Soup is ready." }, { "t": "Come in!" }, { "t": "Well.", "tt": 2 }] } }
            """);
        using var desk = new Desk();
        var talk = new DialogueRun(desk.Game(data), null, 1, 0);
        // The talk still stands at "Soup is ready." when its last row is picked. With hasRead it
        // must not go through "Come in!" first, but end with the answer.
        Assert.True(Ends(talk, () => talk.Pick(talk.Rows[^1], hasRead: true)), $"He still hears '{talk.Text}'.");
    }

    [Fact]
    public async Task A_talk_goes_on_behind_a_panel_and_makes_way_for_a_plain_window()
    {
        // The line "all" is there so that the talk can't end by running out of lines. When Ended
        // comes after "and", it is the menu that ended it, whereas the bag let the talk go on.
        GameDataStore data = await Desk.ForeignAsync("""
            { "dialogues": { "1": [{ "t": "My bag", "a": [["1", "0", "UI_Sys_BagPanel"]] },
              { "t": "and", "a": [["1", "0", "UI_Sys_MenuPanel"]] }, { "t": "all" }] } }
            """);
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        var faces = new Faces();
        game.Get<Encounters>().Screens = faces;
        bool ended = false;
        var talk = new DialogueRun(game, null, 1, 0);
        talk.Ended += () => ended = true;
        talk.Next();
        Assert.Equal(("UI_Sys_BagPanel", "and", false), (faces.Opened, talk.Text, ended));
        talk.Next();
        Assert.Equal(("UI_Sys_MenuPanel", true), (faces.Opened, ended));
    }

    /// <summary>Names change nothing of the words around them.</summary>
    [Theory]
    [InlineData("<s>Ann", "Well, <s>Ann?")]
    [InlineData("", "Well, PlayerName?")]
    public async Task Everybody_is_called_as_he_wrote_his_name(string name, string heard)
    {
        GameDataStore data = await Desk.ForeignAsync("""{ "dialogues": { "1": [{ "t": "Well, PlayerName?", "n": 5 }] } }""");
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        game.World.PushRecord(MessageId.SyncRole, new RoleBaseInfo { Name = name });
        var style = new TextStyle { Font = desk.Ui.Assets.Font };
        // Reads the text as it would be drawn, marks taken out. If the "<s>" in a name counted as
        // a mark, it would be missing here and "Well, Ann?" would be left. An empty name leaves
        // the word PlayerName standing.
        string seen = string.Concat(new RichText().Read(new DialogueRun(game, null, 1, 0).Text, style)
            .Select(letter => (char)letter.Code));
        Assert.Equal(heard, seen);
    }

    [Theory]
    [InlineData("boat", false)]
    [InlineData("page_letter", true)]
    public async Task A_picture_has_a_frame_once_it_is_there(string picture, bool framed)
    {
        // With two dollar signs a hole takes double braces, so the single braces of the JSON stay
        // as they are.
        GameDataStore data = await Desk.ForeignAsync($$"""
            { "dialogues": { "1": [{ "t": "Look!", "a": [["42", "{{picture}}"]] }, { "t": "There." }] } }
            """);
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        var talk = new DialogueRun(game, null, 1, 0);
        var panel = new NpcDialogPanel(game, talk);
        desk.Ui.Open(panel);
        talk.Next();
        bool loaded = false;
        // This texture is asked for after the picture and holds the wait until loading has had its
        // turn. Without it the boat's row, which waits for a frame that is not active, could pass
        // before the picture arrives.
        desk.Ui.Assets.Texture("page_feast", _ => loaded = true);
        desk.Until(() => loaded && TalkWindowView.Of(panel.View).Frame!.Object.Active == framed);
    }

    [Fact]
    public async Task Whoever_appears_beside_the_player_calls_out_from_his_first_line_on()
    {
        GameDataStore data = await Desk.ForeignAsync($$"""
            { "npcfn": { "{{Crier}}": { "ia": [5] } }, "interact": { "5": { "a": [["4001", "1"]], "m": [1] } },
              "dialogues": { "1": [{ "t": "Soup!" }, { "t": "Fresh soup!" }], "2": [{ "t": "Cake!" }] } }
            """);
        using var desk = new Desk();
        using Visit visit = desk.Begin(world, data, x: 500);
        visit.Game.Get<Encounters>().Screens = new PeopleScreens(visit.Game, new Faces());
        visit.Game.World.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Npc, TemplateId = Crier, X = 501 };
        // Another one of his kind is too far away to be the one who calls.
        visit.Game.World.Entities[8] = new WorldEntity { Uid = 8, Kind = WorldEntity.Npc, TemplateId = Crier, X = 530 };
        // Asking also moves the visit on by one tick, so the order and number of these calls
        // matter.
        bool Hears(string words)
        {
            visit.Tick(default);
            return desk.Host.Scene.Root.Collect<Label>().Exists(label => label.Text == words);
        }
        Assert.True(Hears("Soup!"), "He passes somebody who doesn't call out.");
        // What he has to say next doesn't wait for the rest of it. When it is over he may say it again.
        for (int i = 0; i < 2; i++)
        {
            // "Fresh soup!" is still to come in the first round, yet "Cake!" must be heard at
            // once. The second round says the same again after it has faded.
            visit.Game.Get<MinigameActions>().TryRun(["4001", "2"], new MinigameCaller { NpcUid = 7, NpcId = Crier });
            Assert.True(Hears("Cake!"), "What is to be called out next isn't heard.");
            // Over his head.
            Quad words = desk.Host.Scene.Root.Collect<Label>().Find(label => label.Text == "Cake!")!.Object.Rect!.Corners;
            // The middle of the words, halfway between two opposite corners, must lie within 60 of
            // a point 70 above his feet. That puts it at least 10 above them, and rules out words
            // at the feet themselves.
            Vector3 feet = visit.Game.View.Cam.ToScreen(new(501, 0, 0));
            Assert.InRange(Vector2.Distance((words.A + words.C) / 2, new Vector2(feet.X, feet.Y + 70)), 0, 60);
            desk.Frame(60);
            Assert.False(Hears("Cake!") || Hears("Soup!"), "The words never leave his head.");
        }
    }

    [Fact]
    public async Task Talks_keep_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(harbour, "Talker");
        foreach (int dialogue in (int[])[2001, 3002, 3019])
        {
            var talk = new DialogueRun(desk.Game, null, dialogue, 0);
            desk.Open(new NpcDialogPanel(desk.Game, talk));
            // Stops at the first question, since Next gives no answer. The limit of 20 ends the
            // loop for a talk that asks nothing.
            for (int i = 0; i < 20 && talk.Options.Count == 0; i++)
            {
                talk.Next();
                desk.Look();
            }
        }
        desk.End();
    }

    /// <summary>
    /// Listens before the deed is done, so it catches an end that comes during the deed; one that
    /// came earlier or comes later is not counted. Each call has its own flag, so a talk can be
    /// asked several times.
    /// </summary>
    private static bool Ends(DialogueRun talk, Action deed)
    {
        bool ended = false;
        talk.Ended += () => ended = true;
        deed();
        return ended;
    }

    private static Start Greets(int who) => TalkWith(who, 0, 0);

    private static Start TellsOfHim(int who) => TalkWith(who, WoodenMan, 17);

    /// <summary>He is there only for a quest.</summary>
    private static Start TellsOfHimInTheTent => new(now =>
    {
        // He must be placed before the talk begins, because the next line looks him up, under the
        // negative of his number.
        now.Game.World.SetLocalNpc(10260, 2013, Here.X, Here.Y, Here.Z, 0);
        now.Game.Get<Encounters>().Screens!.Talk(new DialogueRun(now.Game, now.Game.World.Entities[-10260], WoodenMan, 17));
    });

    /// <summary>The quest that wants it goes on.</summary>
    private static Turn SheHasSaidSo => now =>
        now.Sync(MessageId.SyncTasks, now.Game.Me.Tasks, quests => quests.Infos[HotSoup].CompleteNum.Add(1));

    private static Wish Heard(int whom) =>
        new(MessageId.FinishDialogue, new ClientNpcInteractReq { NpcUid = whom, DialogID = WoodenMan });

    /// <summary>
    /// The place carries the number he was set down with, as a positive one, and NpcUid stays
    /// unset.
    /// </summary>
    private static Wish HeardInTheTent =>
        new(MessageId.FinishDialogue, new ClientNpcInteractReq { DialogID = WoodenMan, Areapointid = 10260 });

    private static Wish HandInTheKettle => new(MessageId.DeliverTask, HandedIn(Kettle, to: Granny));
}
