/*
 * Exercises the quest windows, in their usual and their plain form, along with the entries at the
 * side and the quest actions behind them. Five tables describe cases as a place to start from,
 * taps, changes in between and what must be sent or shown, and a theory below plays the rows of
 * each table against the scripted world. The facts after them set up their own desk or sitting,
 * because they need timing, measurements or a server that keeps its own records. The small members
 * at the end feed the tables: a Turn changes or checks the running game, and a Wish names the
 * message and request that must go out.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;
using QuestRule = OrrinKRAE.Server.QuestRule;
using Rules = OrrinKRAE.Server.Rules;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// Ann may take the Garden. She picks mushrooms for the Soup, and has done the Kettle, for Granny Fennel, and the Tent, which
/// nobody has to be told of.
/// </summary>
public sealed partial class QuestTests(ScriptedWorld world, ServerFixture server)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    /// <summary>
    /// Converts by itself to a Start, which is why the test of the longest story can assign it to
    /// one and open it.
    /// </summary>
    private const string Quests = "UI_Sys_TaskPanel";

    /// <summary>
    /// Quest ids, which are also the keys of the task list's Infos. Some of the facts below write
    /// 4, 101, 103, 104 and 109 as plain numbers, so a changed id has to be changed there as well.
    /// </summary>
    private const int Garden = 101, Tent = 103, Soup = 104, HotSoup = 106, Tree = 109, Answers = 111, Face = 114, Bridge = 4;

    /// <summary>What the Letterbox waits for.</summary>
    private const int LetterIsPosted = 7001;

    /// <summary>
    /// ManInTheTent is compared with the TemplateId of an entity, not with its key in
    /// World.Entities.
    /// </summary>
    private const int Honeyclover = 5001, ManInTheTent = 2013;

    /// <summary>
    /// Two spaces after the tag mean the entry at the side, one space the entry in the window. So
    /// "[Favour]  A Garden With Feet" opens the window from outside, and the same words with one
    /// space choose the quest in it. The plain window shows no tag. After a refusal the same button
    /// has to send the same request again.
    /// </summary>
    public static readonly Rows<Row> Taking = new()
    {
        At(Quests).Tap("[Favour] A Garden With Feet", "Accept").Says(Accept(Garden)),
        At(Quests, Refused).Tap("[Favour] A Garden With Feet", "Accept").Answered().Tap("Accept").Says(Accept(Garden)),
        At(Main).Tap("[Favour]  A Garden With Feet", "[Favour] A Garden With Feet", "Accept").Says(Accept(Garden)),
        At(Main, Hunting).Tap("[Favour]  A Garden With Feet", "[Favour] A Garden With Feet", "Accept").Says(Accept(Garden)),
        At(Main).Tap("[Favour]  A Garden With Feet", "[Favour] A Garden With Feet").Reads("Accept").Tap("Close_Btn", "Open #1")
            .Reads("Harbour: Something for the Kettle ... | Hand in |"),
        Plainly(Quests).Tap("A Garden With Feet", "Accept").Says(Accept(Garden)),
    };

    /// <summary>
    /// What "Go" does depends on the quest: Soup asks to be brought there, the Letterbox reports
    /// its event, and Soup Waits for Nobody opens a dialogue. The plain window calls the first two
    /// "Go there" and "Interact". The walks to the bridge show that an area is reported once:
    /// nothing at x = 20, EnterArea at x = 50, and nothing more on a second tick at x = 50.
    /// </summary>
    public static readonly Rows<Row> Doing = new()
    {
        At(Quests).Tap("[Favour] Soup for the Lamplighter", "Go").Says(BringMe(Soup)),
        // At the side it is the fifth, and has room for its name.
        At(Main).Tap("[Favour]  Soup for the Lamplighter").Says(BringMe(Soup)),
        Plainly(Quests).Tap("Soup for the Lamplighter", "Go there").Says(BringMe(Soup)),

        At(Quests).Tap("[Story] The First Letterbox", "Go").Says(Happens(LetterIsPosted)),
        Plainly(Quests).Tap("The First Letterbox", "Interact").Says(Happens(LetterIsPosted)),

        At(Quests, Hunting).Tap("[Favour] Soup Waits for Nobody", "Go").Reads("For Wick? Bless you."),
        At(Quests, Hunting).Tap("[Favour] Soup Waits for Nobody", "Go", "First something for bruises.").Reads("Remedies"),
        At(Quests, Hunting).Tap("[Favour] Soup Waits for Nobody", "Go", "Give me the bowl!")
            .Says(MessageId.FinishDialogue, new ClientNpcInteractReq { NpcUid = Near, DialogID = 3106 }),
        At(Main, Hunting).Tap("[Story]  Something for the Kettle").Reads("For Wick? Bless you."),
        // Whom one doesn't see one looks for, and talks to her as often as one likes.
        At(Main, Hunting, GrannyIsOutOfSight).Tap("[Story]  Something for the Kettle").Then(WalksToHerPlace, GrannyIsThere)
            .Tap("Exit", "[Story]  Something for the Kettle", "Exit"),

        At(Meeting(Honeyclover)).Says(MessageId.NpcInteraction, Asked(120)),
        At(Meeting(Honeyclover)).Then(ComesBack).Says(MessageId.NpcInteraction, Asked(120)),

        // Nothing is tapped there, and yet one would be stuck.
        At(Quests, LooksForTheBridge).Then(Walks(x: 20)).SaysNothing()
            .Then(Walks(x: 50)).Says(MessageId.EnterArea, new ClientEnterAreaReq { AreaId = 10250 })
            .Then(Walks(x: 50)).SaysNothing(),
        At(Quests, LooksForTheBridge).Then(Walks(x: 50), IsThere(ManInTheTent))
            .Then(TheTentIsOver, Walks(x: 50), IsGone(ManInTheTent)),
    };

    /// <summary>
    /// The Tent starts out finished, so its button reads "Hand in". In the double tap the quest is
    /// set back to Running by the before hook, which puts "Go" where "Hand in" was. The row passes
    /// only if "Go" is still on offer afterwards.
    /// </summary>
    public static readonly Rows<Row> HandingIn = new()
    {
        At(Quests).Tap("[Favour] The Man in the Tent", "Hand in").Says(HandIn(Tent)),
        At(Quests).Tap("[Favour] The Man in the Tent", "Hand in").Reads("Quest complete!"),
        At(Quests).Tap("[Favour] A Garden With Feet", "Accept").Answered().Tap("[Favour] The Man in the Tent", "Hand in")
            .Says(HandIn(Tent)),
        // A double tap doesn't mean the button that comes meanwhile.
        At(Quests).Tap("[Favour] The Man in the Tent")
            .Then(now => now.Desk.Touch("Hand in", times: 2, before: () => TheTentIsNotDone(now))).IsOffered("Go"),
        At(Main).Tap("[Favour]  The Man in the Tent").Says(HandIn(Tent)),
        Plainly(Quests).Tap("The Man in the Tent", "Hand in").Says(HandIn(Tent)),
        Plainly(Quests).Tap("The Man in the Tent").Reads("\nDone. | Hand in |  |"),
    };

    /// <summary>
    /// The usual window sends the request at the first tap, the plain one only after "Yes". Taking
    /// the Tent off the list between choosing and giving up shifts the entries, and the request
    /// must still name Soup, so the choice has to hang on the quest and not on its place. The
    /// Letterbox can't be given up and so must not offer it.
    /// </summary>
    public static readonly Rows<Row> GivingUp = new()
    {
        At(Quests).Tap("[Favour] Soup for the Lamplighter", "Give up").Says(GiveUp(Soup)),
        At(Quests).Tap("[Favour] Soup for the Lamplighter").Then(TheTentIsOver).Tap("Give up").Says(GiveUp(Soup)),
        At(Quests).Tap("[Favour] Soup for the Lamplighter", "[Favour] Soup Waits for Nobody", "Give up").Says(GiveUp(HotSoup)),
        At(Quests).Tap("[Favour] Soup for the Lamplighter").IsOffered("Give up").Tap("[Story] The First Letterbox")
            .IsNotOffered("Give up"),

        Plainly(Quests).Tap("Soup for the Lamplighter", "Give up", "Yes").Says(GiveUp(Soup)),
        Plainly(Quests).Tap("Soup for the Lamplighter", "Give up").Then(TheTentIsOver).Tap("Yes").Says(GiveUp(Soup)),
        Plainly(Quests).Tap("Soup for the Lamplighter", "Soup Waits for Nobody", "Give up", "Yes").Says(GiveUp(HotSoup)),
        Plainly(Quests).Tap("Soup for the Lamplighter").IsOffered("Give up").Tap("The First Letterbox").IsNotOffered("Give up"),
    };

    /// <summary>
    /// Covers what the window shows for the chosen quest and how the choice moves. When the chosen
    /// Soup disappears, the window has to fall back to the Kettle instead of showing a quest that
    /// is gone. A heading folds its group at one tap and unfolds it at the next, and its arrow
    /// turns from up to down. "Check" sends the opposite of what holds now: Soup is followed and
    /// sends false, HotSoup is not and sends true.
    /// </summary>
    public static readonly Rows<Row> Listing = new()
    {
        At(Quests).Tap("[Favour] Soup for the Lamplighter")
            .Reads("Wick: Soup for the Lamplighter | Wick is cold. ... Whispercaps in the wood | 0/4 |"),
        At(Quests).Tap("[Favour] Soup for the Lamplighter").Then(TheSoupIsCooked)
            .Reads("Soup for the Lamplighter ... | Hand in |"),
        At(Quests).Tap("[Favour] Soup for the Lamplighter").Then(TheSoupIsOver)
            .Reads("Harbour: Something for the Kettle ... | Hand in |"),
        At(Quests).Tap("[Favour] Soup for the Lamplighter").Sees("| ash | coin_gold | 210 | blue | bowl_violet | 2 |"),
        At(Quests).Tap("[Favour] Soup for the Lamplighter", "[Story] Something for the Kettle")
            .Sees("| Rewards | ash | star_gold | 160 | ash | star_blue | 90 | ash | coin_gold | 120 | ash | apple_red | 10 "
                + "| green | potion_orange | 4 |"),
        At(Quests).Tap("[Favour] The Man in the Tent", "[Favour] Soup for the Lamplighter")
            .LooksLike(At(Quests).Tap("[Favour] Soup for the Lamplighter")),
        At(Quests).Tap("[Favour] Soup for the Lamplighter").SeesChosen("[Favour] Soup for the Lamplighter"),

        At(Quests).Reads("A Garden").Tap("Available Quests").IsNotOffered("[Favour] A Garden With Feet")
            .Tap("Available Quests").Reads("| Available Quests | [Favour] A Garden"),
        At(Quests).IsOffered("[Favour] Soup for the Lamplighter").Tap("Current Quests")
            .IsNotOffered("[Favour] Soup for the Lamplighter"),
        At(Quests).SeesArrows("up, up"),
        At(Quests).Tap("Available Quests").SeesArrows("up, down"),

        At(Quests).Tap("[Favour] Soup for the Lamplighter", "Check").Says(Follow(Soup, follows: false)),
        At(Quests).Tap("[Favour] Soup for the Lamplighter", "[Favour] Soup Waits for Nobody", "Check")
            .Says(Follow(HotSoup, follows: true)),

        Plainly(Quests).Tap("Soup for the Lamplighter")
            .Reads("| [Story] Something for the Kettle  (done) | [Story] The First Letterbox "
                + "| [Favour] A Garden With Feet  (new) | ... | Soup for the Lamplighter | Wick "
                + "| Wick is cold. ... In return: 2 × Whispercap Soup. "
                + "| Pick 4 Whispercaps in the wood\nGet Whispercap  0/4 | Go there | Give up |"),
        Plainly(Quests).Tap("Soup for the Lamplighter").Then(TheSoupIsOver)
            .Reads("| Something for the Kettle | ... Done: report back"),
        Plainly(Quests).Tap("The First Letterbox").Reads("read its letter\nThere, tap \"Interact\" in your quests.\nTap the"),
        Plainly(Main).Reads("Something for the Kettle"),
        Plainly(Main).Then(Only(Tree, Answers)).Reads("2,417 Answers"),
        Plainly(Main).Then(Only(Tree, Answers), TheTreeIsWatered).Reads("Somebody Planted a Tree"),
        Plainly(Main).Tap("Something for the Kettle").Reads("A Garden With Feet"),
    };

    /// <summary>
    /// MemberData hands out the Words of each row, and the indexer finds the Row again by them. So
    /// the table named here and the one indexed in the body must be the same, as in the theories
    /// below.
    /// </summary>
    [Theory, MemberData(nameof(Taking))]
    public Task One_takes_a_quest(Words row) => Taking[row].TryAsync(world);

    [Theory, MemberData(nameof(Doing))]
    public Task A_quest_leads_on(Words row) => Doing[row].TryAsync(world);

    [Theory, MemberData(nameof(HandingIn))]
    public Task One_hands_a_quest_in(Words row) => HandingIn[row].TryAsync(world);

    [Theory, MemberData(nameof(GivingUp))]
    public Task One_gives_a_quest_up(Words row) => GivingUp[row].TryAsync(world);

    [Theory, MemberData(nameof(Listing))]
    public Task One_looks_through_his_quests(Words row) => Listing[row].TryAsync(world);

    /// <summary>
    /// Fills single cells directly, without opening the panel around them, so each case depends
    /// only on its quest, state and count.
    /// </summary>
    [Fact]
    public async Task Every_quest_at_the_side_lists_its_goals()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        // The first case has 9 of 5 hogs and must show 5, since a surplus is cut to what is
        // needed. The bridge has no count, so only its sentence is expected. The first and the
        // last case end in "5", "/5" and must therefore carry a tick, the first although its state
        // is still Running.
        foreach (var (quest, state, done, texts) in new (int, TaskState, int, string[])[]
        {
            (3, TaskState.Running, 9, ["Defeat Moss Hog", "5", "/5"]), (101, TaskState.Running, 2, ["Get Moss Tuft", "2", "/6"]),
            (4, TaskState.Running, 0, ["Stand on the bridge in Clover Meadow"]),
            (109, TaskState.Running, 0, ["Tap the Hopeful Sapling", "0", "/1"]),
            (3, TaskState.Finish, 5, ["Defeat Moss Hog", "5", "/5"]),
        })
        {
            UiContext game = desk.Game(data);
            TaskRow row = data.Rules.Task(quest)!;
            SideQuestView cell = new(desk.Ui.Assets.Build(SideQuestView.Prefab, desk.Layer));
            // The TaskInfo says how far the quest is, with one number for its one goal, and the
            // row says what the goal is and how much it needs.
            new TeamUpTaskTab(game).Fill(cell, new TaskInfo { TaskId = quest, Status = state, CompleteNum = { done } }, row);
            // The title comes first, with the two spaces used at the side, then the goal's texts
            // in their order. Labels that are not running or have no text are left out, so that
            // empty parts of the prefab don't count.
            Assert.Equal([$"{row.Tag}  {row.Name}", .. texts],
                cell.View!.Root.Collect<Label>().Where(label => label is { Running: true, Text.Length: > 0 })
                    .Select(label => label.Text));
            // What is reached has a tick, and nothing else.
            Assert.Equal(texts is [_, "5", "/5"],
                cell.View.Root.Collect<LayoutRect>().Any(tick => tick is { Running: true, Object.Name: "Done" }
                    && tick.Object.FindNamed("Check") is null));
        }
    }

    /// <summary>It stands last.</summary>
    [Fact]
    public async Task The_longest_story_of_a_quest_hides_no_reward_in_the_plain_window()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var now = new Sitting(world, data, plain: true);
        // Must come before the window is opened, so that this quest is the one it shows.
        Only(Face)(now);
        Start place = Quests;
        place.Open(now);
        Gui plain = now.Desk.Plain!;
        // The reward line is measured with this style, so it has to be the one the window writes
        // the story in.
        GuiStyle small = new Skin(plain).RichSmall;
        float room = 0, needed = 0;
        // Called with each text that is drawn and the box it gets. Box sizes are divided by Scale
        // to bring them into the units that HeightOf expects and returns.
        plain.Said = (text, box) =>
        {
            if (text.Contains("In return"))
                (room, needed) = (box.Height / plain.Scale, plain.HeightOf(text, small, box.Width / plain.Scale));
        };
        // Said has to be set by now, because the numbers are gathered while drawing.
        now.Desk.Host.Draw();
        // The lower bound of 150 keeps the test honest: had no text with "In return" been drawn,
        // needed would still be 0, and a short story would prove nothing. The 0.1 allows for
        // rounding.
        Assert.InRange(needed, 150, room + 0.1f);
    }

    [Fact]
    public async Task What_is_refused_about_one_quest_says_nothing_of_the_next()
    {
        using var server = new ScriptedServer();
        using GameClient client = await server.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        // Quest 103 is followed and 104 is not. This difference is what the last assertion rests
        // on: undoing the tap on 103 would switch its tick on again, which would be wrong for 104.
        game.World.PushRecord(MessageId.SyncTasks, new DBTaskInfo
        {
            Infos =
            {
                [103] = new TaskInfo { TaskId = 103, Status = TaskState.Running, Follow = true },
                [104] = new TaskInfo { TaskId = 104, Status = TaskState.Running }
            }
        });
        var panel = new TaskPanel(game);
        desk.Ui.Open(panel);
        // Single also checks that just one toggle is running. The same toggle serves whichever
        // quest is chosen.
        Toggle follow = panel.View!.Root.Collect<Toggle>().Single(toggle => toggle.Running);
        // Holds the server's answer back until Set, so that the refusal comes when the other quest
        // is already chosen.
        server.Speaks.Reset();
        desk.Touch("Check");
        desk.Touch($"{data.Rules.Task(104)!.Tag} {data.Rules.Task(104)!.Name}");
        server.Speaks.Set();
        // Waits for the message about the refusal. Without it the assertion could pass simply
        // because the answer had not come yet.
        desk.Until(() => game.Messages.Now.Length > 0);
        Assert.False(follow.On);
    }

    /// <summary>
    /// Runs in two halves on one saved character: first each quest is given up and taken again,
    /// then the character gets what the quests ask for and hands them all in.
    /// </summary>
    [Fact]
    public async Task Whatever_one_gives_up_can_be_taken_again_and_finished()
    {
        GameDataStore data = await Desk.OwnAsync();
        Rules rules = Rules.Read(ServerFixture.Content);
        // Taken from the game's data and not from a list, so a quest that gets GiveUp = 1 later is
        // tested too. NotEmpty guards against a loop over nothing.
        QuestRule[] quests = [.. rules.Quests.Where(quest => data.Rules.Task(quest.Id)!.GiveUp == 1)];
        Assert.NotEmpty(quests);
        await server.PrepareAsync("Fickle", fickle =>
        {
            // Starts with an empty bag and each of the quests Running, so that nothing but giving
            // up and accepting changes their state.
            fickle["Bag"] = new JsonArray();
            fickle["Quests"] = new JsonObject(quests.Select(quest =>
                KeyValuePair.Create($"{quest.Id}", (JsonNode?)new JsonObject { ["Status"] = (int)TaskState.Running })));
        });
        // The block ends the visit before the character is rewritten and the server restarted
        // below.
        using (Visitor visitor = await Visitor.ComeAsync(server.Address, "Fickle"))
        {
            using var desk = new Desk();
            UiContext game = desk.Game(visitor, data);
            foreach (QuestRule quest in quests)
            {
                TaskRow row = data.Rules.Task(quest.Id)!;
                // Clears the last message. Otherwise "Quest abandoned." from the quest before
                // would satisfy the wait below too early.
                game.Toast("");
                game.Get<QuestActions>().GiveUp(row);
                desk.Until(() => Status() == TaskState.CanAccept && game.Messages.Now == "Quest abandoned.");
                // Lets the pause after one action run out, since the next may not count before
                // that.
                desk.Frame(Errand.Pause);
                game.Get<QuestActions>().Accept(row);
                desk.Until(() => Status() == TaskState.Running, $"{quest.Name} is lost.");

                // Looks anew at each call, so that Until sees the state change and doesn't ask an
                // old one again and again.
                TaskState Status()
                {
                    visitor.Look();
                    return visitor.Status(quest.Id);
                }
            }
        }

        // Now he has and has done all that they ask for. Soup is still hot where it is handed in.
        QuestRule soup = quests.Single(quest => quest.Seconds > 0);
        // The scene in which the giver of the one timed quest stands. The character is put right
        // beside him, so that no time is lost on the way.
        var wood = rules.Scenes.Find(scene => scene.Stands.Exists(stand => stand.Npc == soup.Giver))!;
        var wick = wood.Stands.Find(stand => stand.Npc == soup.Giver)!;
        server.Restart("Fickle", fickle =>
        {
            (fickle["Scene"], fickle["X"], fickle["Z"]) = (wood.Entry, wick.X, wick.Z);
            (fickle["Job"], fickle["Level"], fickle["JobLevel"]) = (rules.Jobs.First(job => job.Rank == 3).Id, 50, 50);
            // Gives 20 of each card and of each item that a Collect goal names in Target[1]. The
            // item's id serves as Guid too, which keeps the entries apart.
            fickle["Bag"] = new JsonArray([.. rules.Items.Where(item => item.Pack == PackType.Card
                || quests.Any(quest => quest.Goals.Exists(goal => goal.Kind == GoalKind.Collect && goal.Target[1] == item.Id)))
                .Select(item => new JsonObject { ["Guid"] = item.Id, ["Item"] = item.Id, ["Count"] = 20 })]);
            // Sets each goal's count to exactly what it needs. The entries must already exist,
            // which they do because the first half took each quest again.
            foreach (QuestRule quest in quests)
                fickle["Quests"]![$"{quest.Id}"]!["Done"] = new JsonArray([.. quest.Goals.Select(goal => (JsonNode)goal.Needed)]);
        });
        using Visitor again = await Visitor.ComeAsync(server.Address, "Fickle");
        // False sorts before true, so the timed soup is handed in first, while he still stands
        // beside its giver.
        foreach (QuestRule quest in quests.OrderBy(quest => quest != soup))
        {
            // The soup needs no walk, and a quest whose Giver is 0 has nobody to walk to.
            if (quest != soup && quest.Giver != 0)
                await again.FollowAsync(quest.Id);
            // The name stands on both sides only so that a failure tells which quest was refused.
            Assert.Equal((quest.Name, 0), (quest.Name, (await again.Client.DeliverTaskAsync(quest.Id, 0)).Code));
        }
    }

    [Fact]
    public async Task Quests_keep_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Seeker");
        var quests = desk.Game.Me.Tasks.Value.Infos;
        foreach (TaskState state in (TaskState[])[TaskState.CanAccept, TaskState.Running, TaskState.Finish, TaskState.Fail])
        {
            // Changes the client's own record without asking the server. A new panel is opened for
            // each state, with all quests in that state at once.
            foreach (TaskInfo quest in quests.Values)
                quest.Status = state;
            desk.Open(new TaskPanel(desk.Game));
        }
        desk.End();
    }

    /// <summary>
    /// Takes the quest off the list altogether, unlike Finish, which leaves it there to be handed
    /// in.
    /// </summary>
    private static Turn TheTentIsOver => Quest(quests => quests.Remove(Tent));

    private static Turn TheTentIsNotDone => Quest(quests => quests[Tent].Status = TaskState.Running);

    private static Turn TheSoupIsOver => Quest(quests => quests.Remove(Soup));

    private static Turn TheTreeIsWatered => Quest(quests => quests[Tree].Status = TaskState.Finish);

    private static Turn TheSoupIsCooked => Quest(quests => quests[Soup].Status = TaskState.Finish);

    /// <summary>
    /// Replaces the list with fresh entries that have no progress and are not followed. Used to
    /// bring a quest to the fore that would otherwise stand behind others.
    /// </summary>
    private static Turn Only(params int[] running) => Quest(quests =>
    {
        quests.Clear();
        foreach (int quest in running)
            quests[quest] = new TaskInfo { TaskId = quest, Status = TaskState.Running };
    });

    /// <summary>
    /// Sends the change through Sync as a SyncTasks message, so it reaches a window that is already
    /// open the way news from the server would.
    /// </summary>
    private static Turn Quest(Action<IDictionary<long, TaskInfo>> change) => now =>
        now.Sync(MessageId.SyncTasks, now.Game.Me.Tasks, tasks => change(tasks.Infos));

    private static Turn GrannyIsOutOfSight => now => now.Game.World.Entities.Remove(Near);

    /// <summary>
    /// Waits until she is more than 1 beyond Here in both X and Z. Until fails with the message if
    /// that never happens.
    /// </summary>
    private static Turn WalksToHerPlace => now => now.Desk.Until(() =>
        now.Game.Player.Position.X > Here.X + 1 && now.Game.Player.Position.Z > Here.Z + 1, "She doesn't go there.");

    /// <summary>The bridge is in the middle of the meadow.</summary>
    private static Turn LooksForTheBridge => now =>
    {
        // Life has to be named, because this class has a Quest method of its own that hides the
        // imported one.
        now.Game.Me.Tasks.Value.Infos[Bridge] = Life.Quest(Bridge, TaskState.Running);
        now.Game.World.SceneEntry = 102;
    };

    /// <summary>
    /// Ticks the quest driver with a position of its own, so the player need not move. Only x
    /// varies, and z stays at 48.
    /// </summary>
    private static Turn Walks(int x) => now => now.Game.QuestDriver.Tick(9, new Vector3(x, 0, 48));

    /// <summary>Whom only a quest knows is there as long as it lasts.</summary>
    private static Turn IsThere(int who) => now =>
        Assert.True(now.Game.World.Entities.Values.Any(somebody => somebody.IsLocal && somebody.TemplateId == who),
            $"{who} doesn't wait for her.");

    /// <summary>
    /// Stricter than IsThere, which asks for a local entity: here nobody with this template may be
    /// left, local or not.
    /// </summary>
    private static Turn IsGone(int who) => now =>
        Assert.False(now.Game.World.Entities.Values.Any(somebody => somebody.TemplateId == who), $"{who} is still there.");

    private static Wish Accept(int quest) => new(MessageId.AcceptTask, new TaskAcceptReq { Id = quest });

    /// <summary>
    /// Handed in to 0, as in the direct DeliverTaskAsync call above.
    /// </summary>
    private static Wish HandIn(int quest) => new(MessageId.DeliverTask, HandedIn(quest, to: 0));

    private static Wish GiveUp(int quest) => new(MessageId.GiveUpTask, new TaskGiveUpReq { Id = quest });

    /// <summary>
    /// The second argument is the state wished for, not the one that holds now.
    /// </summary>
    private static Wish Follow(int quest, bool follows) =>
        new(MessageId.FollowTask, new TaskFollowReq { Id = quest, Follow = follows });

    private static Wish BringMe(int quest) => new(MessageId.TrackTeleport, new TaskTrackTeleportReq { TaskId = quest });

    /// <summary>
    /// The request's TaskId carries the id of the event here, such as 7001 for the letter, and not
    /// that of a quest.
    /// </summary>
    private static Wish Happens(int what) =>
        new(MessageId.TriggerTaskEvent, new TriggerTaskEventReq { TaskId = what, GoalCount = 1 });
}
