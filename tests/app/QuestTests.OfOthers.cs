/*
 * Exercises quest handling on the client against a scripted server: where a tap on a quest leads,
 * what the server is told, who hands a quest in, and when quest pages and lists change. Most tests
 * load quest rules from JSON, let Enter put the player at the origin of the harbour, push quest
 * states into the world, act, and compare what Heard returns. Heard turns quest messages into
 * short words, drops the rest, and empties the record, so a second call reports what came since
 * the first. The server in `world` is shared with these helpers, so a test that wants other
 * replies than Enter's sets them after calling Enter.
 */
using System.Numerics;
using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using SyncIncrement = OrrinKRAE.Server.SyncIncrement;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Quests that somebody else has written, on a server that isn't ours.</summary>
public sealed partial class QuestTests
{
    /// <summary>
    /// Both numbers also stand in the rules below and have to change together with them. 101 is the
    /// place whose points and people have positions; 2001 takes quests in there but has no entry
    /// under "npc", which is what makes him impossible to find without the server.
    /// </summary>
    private const int Harbour = 101, Brindle = 2001;

    /// <summary>In this harbour Marla's place is known, and Brindle's isn't.</summary>
    private const string Theirs = """
        { "tasks": {
            "1": { "n": "Event", "pt": [[103046, 77, 2]], "tr": [["1", "101", "42"]] },
            "2": { "n": "Nowhere", "pt": [[104002, 1, 5]], "tr": [["1", "101", "99"]] },
            "3": { "n": "Gap", "pt": [[], [104002, 1, 5]], "tr": [["1", "101", "99"], ["1", "101", "42"]] },
            "4": { "n": "Short", "ac": [2, 2001], "de": [2, 2001] },
            "5": { "n": "Home", "pt": [[104001, 2002, 101, 1]], "ac": [2, 2002], "de": [2, 2002] },
            "6": { "n": "Far", "ac": [2, 2002, 102, 5], "de": [2, 2002, 102, 5] },
            "7": { "n": "By itself" },
            "8": { "n": "Untold event", "pt": [[103046, 78, 1]] },
            "9": { "n": "Elsewhere", "pt": [[104001, 2002, 102, 1]] },
            "10": { "n": "Soup", "de": [2, 2001, 0, 0, 2] },
            "11": { "n": "Bread", "de": [2, 2001, 0, 0, 3] },
            "12": { "n": "Sword", "de": [2, 2001, 0, 0, 4] },
            "13": { "n": "Between two", "ac": [2, 2001], "de": [2, 2002] },
            "14": { "n": "A choice", "pt": [[104020, 0, 1]], "tr": [["1", "101", "2002"]] },
            "22": { "n": "No words", "pt": [[104001, 2001, 101, 9]] },
            "29": { "n": "Hunt at a numbered post", "pt": [[104002, 1, 5]], "tr": [["1", "101", "4002"]] },
            "30": { "n": "A word, then a hunt", "pt": [[], [104002, 1, 5]], "tr": [[], ["1", "101", "42"]] },
            "31": { "n": "A bit of everything", "pt": [[103050, 1, 4], [103051, 1, 3], [104002, 1, 5], [104014, 1, 6],
              [103046, 77, 1], [103046, 78, 2]] } },
          "dialogues": { "1": [{ "t": "One", "n": 1 }, { "t": "Two", "n": 1 }, { "t": "Three", "n": 1 }],
            "2": [{ "t": "Ah!", "n": 1 }, { "t": "Thank you.", "n": 1, "a": [["13", "10"]] }],
            "3": [{ "t": "Thanks.", "n": 1 }],
            "4": [{ "t": "Is it for me?", "n": 1 }, { "t": "Yes", "tt": 2, "a": [["13", "12"], ["8"]] }] },
          "places": { "101": { "pt": { "42": [6, 0, 0], "4002": [-6, 0, 0] },
            "npc": { "2002": [0, 0, 6], "4002": [0, 0, -9] } } } }
        """;

    /// <summary>
    /// The last two numbers are the X and Z where he ends up, so 0, 0 beside a "travel" means that
    /// he stayed where he was. Quest 2 names point 99, which the harbour lacks; 9 and 6 lead to
    /// place 102; 4 is handed in to Brindle, who has no position; 8 has no "tr" at all. Quest 3 has
    /// an empty first goal, so its second goal counts, and with it the second entry of "tr": point
    /// 42 at (6, 0, 0), not 99.
    /// </summary>
    [Theory]
    // Where this side doesn't know the way, the server does.
    [InlineData(2, TaskState.Running, "travel 2", 0, 0)]
    [InlineData(9, TaskState.Running, "travel 9", 0, 0)]
    [InlineData(4, TaskState.Finish, "travel 4", 0, 0)]
    [InlineData(6, TaskState.Finish, "travel 6", 0, 0)]
    [InlineData(8, TaskState.Running, "travel 8", 0, 0)]
    // Otherwise he walks.
    [InlineData(1, TaskState.Running, "", 6, 0)]
    [InlineData(3, TaskState.Running, "", 6, 0)]
    [InlineData(30, TaskState.Running, "", 6, 0)]
    [InlineData(5, TaskState.Running, "", 0, 6)]
    [InlineData(5, TaskState.Finish, "", 0, 6)]
    [InlineData(13, TaskState.Finish, "", 0, 6)]
    public async Task A_tap_on_a_quest_leads_on(int quest, TaskState state, string said, float x, float z)
    {
        GameDataStore data = await Desk.ForeignAsync(Theirs);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        // The state decides which end of the quest is looked for. Quest 13 is given by 2001 and
        // taken in by 2002, so in Finish it leads to 2002 at (0, 0, 6).
        game.Get<QuestActions>().Go(new TaskInfo { TaskId = quest, Status = state }, data.Rules.Task(quest)!);
        // Asked before any time passes: the request to travel goes out with the tap itself.
        // Reading it also empties the record for the last check.
        Assert.Equal(said, Heard());
        Walk(desk, game);
        // Rounded, because he need not stop on the exact spot.
        Assert.Equal((x, z), (MathF.Round(game.Player.Position.X), MathF.Round(game.Player.Position.Z)));
        // Getting there tells the server nothing. Quest 1 walks to the place of event 77, yet the
        // event isn't reported by arriving.
        Assert.Equal("", Heard());
    }

    [Fact]
    public async Task An_event_is_told_of_wherever_that_is()
    {
        GameDataStore data = await Desk.ForeignAsync(Theirs);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        // With causes set, the goal [103046, 77, 2] is reported at once as event 77 with a count
        // of 2, though point 42 is known and he could have walked there.
        game.Get<QuestActions>().GoOn(new TaskInfo { TaskId = 1, Status = TaskState.Running }, data.Rules.Task(1)!, causes: true);
        Assert.Equal(("event 77 x2", false), (Heard(), game.Player.OnHisWay));
    }

    /// <summary>She comes into sight on the way. Whoever has gone elsewhere by then doesn't want to speak to her.</summary>
    [Theory]
    [InlineData(false, 7)]
    [InlineData(true, 0)]
    public async Task Whom_one_walks_to_is_spoken_to_when_she_is_seen(bool strolls, long chosen)
    {
        // Nobody has been put into the world yet, so the way to quest 5's goal comes from the
        // position of 2002 in the rules alone.
        GameDataStore data = await Desk.ForeignAsync(Theirs);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        game.Get<QuestActions>().Go(new TaskInfo { TaskId = 5, Status = TaskState.Running }, data.Rules.Task(5)!);
        desk.Frame();
        // A target of 0 means nobody is chosen: he is on his way to a spot, not yet to a person.
        Assert.Equal((0L, true), (game.Player.Target, game.Player.OnHisWay));
        if (strolls)
            game.Player.MoveTo(new Vector3(6, 0, 0));
        // She appears where the rules place her, after he has set out. The walk has to remember
        // whom it was for, and a MoveTo in between has to make it forget.
        game.World.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Npc, TemplateId = 2002, Z = 6 };
        desk.Wait(frames: 5);
        Assert.Equal(chosen, game.Player.Target);
    }

    [Fact]
    public void Quests_tell_where_he_is_and_bring_those_who_wait_for_him()
    {
        // Quest 5 has two goals, to be in area 70 and to hear talk 3005 from number 30, who stands
        // in place 101 for quest 5. Quest 8 points to place 102, which has no entry, and quest 9
        // to point 99, which 101 doesn't have.
        var rules = GameRules.Parse("""
            {"tasks": {
              "5": {"n": "Side", "pt": [[104003, 101, 70], [104001, 30, 101, 3005]], "tr": [["1", "101", "42"]]},
              "8": {"n": "Lost", "ty": 1, "pt": [[309002, 77]], "tr": [["1", "102", "43"]]},
              "9": {"n": "Main", "ty": 1, "pt": [[104002, 3001, 5]], "tr": [["1", "101", "99"]], "de": [2, 2008]}},
             "places": {"101": {"tp": {"30": [2013, 1, 0, 2, 90, [5]]}, "rg": {"70": [1, 0, 0, 0, 4, 4, 0]},
               "pt": {"42": [6, 0, 7]}}}}
            """);
        // Time moves only when Wait steps this clock, so the number of reports below doesn't
        // depend on how fast the test runs.
        var clock = new Clock();
        var state = new WorldState(() => clock.Real) { SceneEntry = 101 };
        state.Push(MessageId.OwnEntity, new EntitySelf { Base = new EntityBase { Uuid = 1001 } });
        var driver = new QuestDriver(world.Client, state, rules, clock);
        // Empties the record, so that the first comparison covers just what the driver sends.
        Heard();
        void Have(params (int Id, int Status)[] quests)
        {
            var tasks = new DBTaskInfo();
            foreach (var (id, status) in quests)
                tasks.Infos[id] = new TaskInfo { TaskId = id, Status = (TaskState)status };
            state.PushRecord(MessageId.SyncTasks, tasks);
        }
        void Wait(double seconds, Vector3 at)
        {
            // A quarter of a second has an exact binary value, so the count of ticks is exact: 5
            // seconds make 20 and 0.5 make 2. The clock steps before the driver ticks, so each
            // tick sees the new time.
            for (double time = 0; time < seconds; time += 0.25)
            {
                clock.Step(0.25);
                driver.Tick(0.25f, at);
            }
        }

        // Quest 6 has no row in these rules and is left out of the list instead of failing. The
        // two with "ty" 1 come before Side, although 5 is the lowest number.
        Have((5, 2), (8, 2), (9, 2), (6, 2));
        Assert.Equal(["Lost", "Main", "Side"], driver.Quests().Select(quest => quest.Row.Name));
        // The same object has to come back while nothing has changed, so asking repeatedly doesn't
        // build a new list.
        Assert.Same(driver.Quests(), driver.Quests());
        Wait(5, new Vector3(1, 50, 1));
        // Twenty ticks give two reports of each kind: what the server hasn't acknowledged by
        // moving the quest on is told again, but at intervals and not on each tick. A height of 50
        // doesn't keep him out of area 70.
        Assert.Equal("plot 77, area 70, plot 77, area 70", Heard());
        // At X 3 he is outside area 70, so just the plot is still reported. That one comes from
        // quest 8's goal [309002, 77] and doesn't depend on where he stands.
        Wait(5, new Vector3(3, 0, 0));
        Assert.Equal("plot 77", Heard());
        // Those who wait for a quest are kept under their number made negative, so 30 from the
        // rules is entity -30. Talk 3005 is offered for quest 5 although its first goal, the area,
        // is still open.
        Assert.Equal((3005, 5), (driver.TalkDialogue(state.Entities[-30], out long task), task));
        // The first quest that goes on here names a place that nobody knows.
        Assert.Null(driver.TrackedPoint());

        // Quest 9 is now ready to be handed in and no longer counts as going on, so the tracked
        // point passes to quest 5 and its point 42. HandInsAt finds quest 9 by comparing the
        // template 2008 with its "de".
        Have((5, 2), (9, 3));
        Assert.Equal(new Vector3(6, 0, 7), driver.TrackedPoint());
        Assert.Equal("Main", Assert.Single(driver.HandInsAt(new WorldEntity { TemplateId = 2008 })).Name);
        Have((5, 4));
        // The list alone doesn't remove anybody; the driver has to tick once it has changed, and
        // then number 30 leaves with quest 5.
        Wait(0.5, default);
        Assert.False(state.Entities.ContainsKey(-30));
    }

    /// <summary>People, places and those who wait for a quest are each counted by themselves.</summary>
    [Fact]
    public async Task Whoever_has_the_number_of_a_place_is_not_meant_by_it()
    {
        GameDataStore data = await Desk.ForeignAsync(Theirs);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        // 4002 is both a point at (-6, 0, 0) and a person at (0, 0, -9), and that person is in
        // sight. Quest 29 names it in "tr", where the point comes first, so he must end at X -6
        // with nobody chosen.
        game.World.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Npc, TemplateId = 4002, Z = -9 };
        game.Get<QuestActions>().Go(new TaskInfo { TaskId = 29, Status = TaskState.Running }, data.Rules.Task(29)!);
        Walk(desk, game);
        Assert.Equal((-6, 0L), (MathF.Round(game.Player.Position.X), game.Player.Target));

        // But where nothing else has her number, the way leads to her.
        game.World.Entities[9] = new WorldEntity { Uid = 9, Kind = WorldEntity.Npc, TemplateId = 2002, Z = 6 };
        // Quest 14 names 2002, which is no point of the harbour but is a person there. As she is
        // already in sight, she is chosen at once, without a walk.
        game.Get<QuestActions>().Go(new TaskInfo { TaskId = 14, Status = TaskState.Running }, data.Rules.Task(14)!);
        Assert.Equal(9, game.Player.Target);

        // This one waits under the number 2001 but has the template 2002. Quest 4 wants the
        // template 2001, so the match must be entity 8 and not the one whose waiting number
        // happens to agree.
        game.World.SetLocalNpc(Brindle, 2002, -5, 0, 0, 0);
        game.World.Entities[8] = new WorldEntity { Uid = 8, Kind = WorldEntity.Npc, TemplateId = Brindle, Z = 6 };
        game.Get<QuestActions>().Go(Done(4), data.Rules.Task(4)!);
        Assert.Equal(8, game.Player.Target);
    }

    /// <summary>One who looks like her waits nearby for another quest.</summary>
    [Fact]
    public async Task Whoever_has_to_speak_to_somebody_goes_to_nobody_else()
    {
        GameDataStore data = await Desk.ForeignAsync(Theirs);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        // She has the template that quest 5 asks for and stands at 1, nearer than the real one at
        // 6. Neither nearness nor template may be enough when somebody is there on behalf of a
        // quest.
        game.World.SetLocalNpc(55, 2002, 1, 0, 0, 0);
        game.World.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Npc, TemplateId = 2002, Z = 6 };
        game.Get<QuestActions>().Go(new TaskInfo { TaskId = 5, Status = TaskState.Running }, data.Rules.Task(5)!);
        Assert.Equal(7, game.Player.Target);
    }

    /// <summary>Some are there only for those who have business with them.</summary>
    [Fact]
    public async Task Whoever_waits_for_the_player_alone_takes_his_quest_in()
    {
        GameDataStore data = await Desk.ForeignAsync(Theirs);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        game.World.SetLocalNpc(55, Brindle, 0, 0, 0, 0);
        game.World.PushRecord(MessageId.SyncTasks, Having(4, TaskState.Finish));
        // The waiting number 55 turns into -55 as an entity. The single option is quest 4, and
        // running it both hands the quest in and ends the talk, without a "talked to" for him.
        DialogueRun talk = Meet(game, -55);
        bool ended = false;
        talk.Ended += () => ended = true;
        talk.Options.Single().Run();
        Assert.Equal(("hand in 4", true), (Heard(), ended));
    }

    /// <summary>Another quest wanted to hear him, and he has no words.</summary>
    [Fact]
    public async Task Whoever_takes_a_quest_in_without_a_word_has_been_talked_to()
    {
        GameDataStore data = await Desk.ForeignAsync(Theirs);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        game.World.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Npc, TemplateId = Brindle };
        DBTaskInfo quests = Having(4, TaskState.Finish);
        // Quest 22 wants talk 9 from the same man, and the rules have no talk 9. It therefore adds
        // no option of its own, and Single holds.
        quests.Infos[22] = new TaskInfo { TaskId = 22, Status = TaskState.Running };
        game.World.PushRecord(MessageId.SyncTasks, quests);
        Meet(game, 7).Options.Single().Run();
        // The order counts too: the quest is handed in first, and then the server learns that he
        // was spoken to, which is what quest 22 waits for.
        Assert.Equal("hand in 4, talked to 7", Heard());
    }

    /// <summary>Nobody is brought to a quest that he doesn't have.</summary>
    [Theory]
    [InlineData(4, "Find Captain Brindle.")]
    [InlineData(6, "Find Marla Quill in Clover Meadow.")]
    public async Task Who_gives_a_quest_or_takes_it_in_is_only_told(int quest, string told)
    {
        GameDataStore data = await Desk.ForeignAsync(Theirs);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        QuestActions actions = game.Get<QuestActions>();
        // Quests 4 and 6 name the same person in "ac" and "de", so accepting and handing in must
        // give the same sentence. Quest 6 also names place 102, which is why its sentence ends
        // with a place.
        foreach (Action<TaskRow> act in (Action<TaskRow>[])[actions.Accept, row => actions.HandIn(row)])
        {
            // Clears the message of the round before; otherwise the second action could pass on
            // the words of the first.
            game.Toast("");
            act(data.Rules.Task(quest)!);
            Assert.Equal((told, "", false), (game.Messages.Now, Heard(), game.Player.OnHisWay));
        }
    }

    [Fact]
    public async Task Whoever_leaves_a_talk_early_hands_nothing_in()
    {
        GameDataStore data = await Desk.ForeignAsync(Theirs);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        // Quest 12 has words of its own, talk 4, which quest 4 lacks. Choosing it opens that talk
        // and doesn't hand anything in yet.
        game.World.PushRecord(MessageId.SyncTasks, new DBTaskInfo { Infos = { [4] = Done(4), [12] = Done(12) } });
        var talk = new DialogueRun(game, new WorldEntity { Kind = WorldEntity.Npc, TemplateId = Brindle }, 0, 0);
        talk.Options.Single(option => option.Text == "Sword").Run();
        Assert.Equal("Is it for me?", talk.Text);
        Heard();
        bool ended = false;
        talk.Ended += () => ended = true;
        // Leaves at the question, before "Yes" is chosen. The talk ends, but the quest stays with
        // the player.
        talk.Skip();
        Assert.Equal((true, ""), (ended, Heard()));
    }

    /// <summary>When its talk is over, and once.</summary>
    [Fact]
    public async Task Thanks_hand_a_quest_in()
    {
        GameDataStore data = await Desk.ForeignAsync(Theirs);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        game.World.PushRecord(MessageId.SyncTasks, new DBTaskInfo
        {
            Infos = { [10] = Done(10), [11] = Done(11), [12] = Done(12) }
        });
        // The last number in "de" is the talk for handing in: Soup has 2, Bread 3 and Sword 4.
        // They cover a line that names its quest, a talk that names none, and an answer that has
        // to be chosen.
        var talk = new DialogueRun(game, new WorldEntity { Kind = WorldEntity.Npc, TemplateId = Brindle }, 0, 0);
        void Choose(string answer) => talk.Options.Single(option => option.Text == answer).Run();

        Choose("Soup");
        Assert.Equal(("Ah!", ""), (talk.Text, Heard()));
        // "Thank you." carries the action for quest 10, but showing the line sends nothing. The
        // quest goes in when that line is left, here by choosing Bread, and once, although both
        // the action and the end of the talk call for it.
        talk.Next();
        Assert.Equal(("Thank you.", ""), (talk.Text, Heard()));
        Choose("Bread");
        Assert.Equal(("Thanks.", "hand in 10"), (talk.Text, Heard()));
        // Talk 3 has no action at all, and quest 11 is still handed in when it is left.
        Choose("Sword");
        Assert.Equal(("Is it for me?", "hand in 11"), (talk.Text, Heard()));
        // What was refused can be tried again, until it is taken in.
        bool refused = false;
        world.Server.Reply = heard =>
        {
            // Just the first delivery of quest 12 is refused; the rest is granted as in Enter. The
            // body is decoded last, since other messages hold something else and the earlier
            // conditions rule them out.
            if (refused || heard.Id != MessageId.DeliverTask || Proto.Decode<TaskDeliveryReq>(heard.Body).Req.Single().Id != 12)
                return (heard.Id, []);
            refused = true;
            return ScriptedServer.Refuse(heard, 5);
        };
        Choose("Yes");
        Assert.Equal("hand in 12", Heard());
        string again = "";
        // The refusal arrives some time after the request, and until then "Yes" sends nothing. So
        // it is tried again in each round until a second request is heard.
        desk.Until(() =>
        {
            if (again.Length == 0)
                Choose("Yes");
            return (again += Heard()).Length > 0;
        }, "What was refused can't be tried again.");
        // Once more after the granted request. Both records together must hold a single "hand in
        // 12", so a quest that was taken in isn't sent twice.
        Choose("Yes");
        Assert.Equal("hand in 12", again + Heard());
    }

    /// <summary>What was under way or done before is no news, also when the server tells of it a moment later.</summary>
    [Theory]
    [InlineData(false, TaskState.Running, TaskState.Delivery)]
    [InlineData(true, TaskState.Delivery, TaskState.Running)]
    public async Task Pages_open_for_what_begins_and_not_for_what_had_begun(bool late, TaskState had, TaskState begins)
    {
        // Quest 2 has the same entry under both keys, so a page is due for either of the two
        // states that it moves to.
        GameDataStore data = await Desk.ForeignAsync(Theirs, """
            { "tables": { "TaskActions": { "2": { "_kAcceptAction": [[40, 1]], "_kEXECAction": [[40, 1]] } },
              "TypewriterConfig": { "1": { "_kNextTest": [1] } } } }
            """);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        var watcher = game.Get<MinigameTaskWatcher>();
        // Pushes the quest in the given state and lets the watcher look once. It tells whether the
        // page is open now, not whether this call opened it, so the calls that expect false have
        // to come first.
        bool Opens(TaskState state)
        {
            game.World.PushRecord(MessageId.SyncTasks, Having(2, state));
            watcher.Tick();
            return desk.Ui.Find<TypewriterPanel>() is { IsOpen: true };
        }
        // Here the watcher has already looked once before any quests were known. The quest then
        // turns up in Delivery, vanishes, and comes back after quest 1 was listed, and none of
        // this may open a page.
        if (late)
        {
            watcher.Tick();
            Assert.False(Opens(had));
            // Some servers empty the list before they fill it again, one quest after the other.
            game.World.Push(MessageId.SyncTasks, SyncIncrement.Between(Having(2, had), new DBTaskInfo(), 2));
            // The watcher has to look at the emptied list as well, or the gap would go unnoticed
            // and the case would test nothing.
            watcher.Tick();
            game.World.PushRecord(MessageId.SyncTasks, Having(1, TaskState.Running));
            watcher.Tick();
        }
        Assert.False(Opens(had));
        // The same quest in a new state is news, whichever way the list got there.
        Assert.True(Opens(begins));
    }

    [Fact]
    public async Task A_quests_long_name_has_room_in_the_list()
    {
        GameDataStore data = await Desk.ForeignAsync("""
            { "tasks": { "1": { "n": "How somebody looked for a name that ends, and found out that his own one never does" } } }
            """);
        using Desk desk = Desk.With("""
            {"nodes":[{"rt":[0,1,0,1,0,0,400,44,0,1],"c":[{"t":"box","txt":[1]}]},
              {"p":0,"rt":[0,0,1,1,0,0,0,0,0.5,0.5],"c":[{"t":"txt"}]}]}
            """, "ui_sys_task_type_cellwidget");
        UiContext game = Enter(desk, data);
        game.World.PushRecord(MessageId.SyncTasks, Having(1, TaskState.Running));
        Assert.True(desk.Ui.Open(new TaskPanel(game)));
        desk.Frame();
        // Compared by its beginning, so that the label is found even if the end of the name were
        // cut off.
        Label name = desk.Seen<Label>().First(label => label.Text.StartsWith("How", StringComparison.Ordinal));
        Assert.True(name.Layout.Size.Y <= name.Object.Rect!.Height, "The name goes on below its cell.");
    }

    /// <summary>Plain windows have no talks in which somebody gives it.</summary>
    [Fact]
    public async Task A_plain_list_takes_a_quest_whoever_gives_it()
    {
        GameDataStore data = await Desk.ForeignAsync(Theirs);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        // Quest 6 is given by somebody in place 102, while the player is in the harbour. The plain
        // list still accepts it, where QuestActions.Accept would just say whom to find.
        game.World.PushRecord(MessageId.SyncTasks, Having(6, TaskState.CanAccept));
        Ui ui = desk.PlainWindows(game);
        desk.Plain!.Tell = () => ui.DrawInFront([]);
        ui.Open(new QuestWindow());
        desk.Touch("Accept");
        // The answer to the request comes later, so the test goes on until a message shows.
        desk.Until(() => game.Messages.Now.Length > 0);
        Assert.Equal("Quest accepted.", game.Messages.Now);
    }

    [Fact]
    public async Task A_plain_list_tells_how_far_each_goal_is_and_goes_on_with_what_is_left()
    {
        GameDataStore data = await Desk.ForeignAsync(Theirs);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        // The numbers done belong to the goals by position: 4 of 4, 0 of 3, 1 of 5, 2 of 6, 1 of 1
        // and 0 of 2, as the list shows them below.
        game.World.PushRecord(MessageId.SyncTasks, new DBTaskInfo
        {
            Infos = { [31] = new TaskInfo { TaskId = 31, Status = TaskState.Running, CompleteNum = { 4, 0, 1, 2, 1, 0 } } }
        });
        Ui ui = desk.PlainWindows(game);
        desk.Plain!.Tell = () => ui.DrawInFront([]);
        ui.Open(new QuestWindow());
        Heard();
        // Event 77 is complete with 1 of 1, so the button has to pass over it and report event 78,
        // with the 2 that it needs.
        desk.Touch("Interact");
        Assert.Equal("event 78 x2", Heard());
        Assert.Contains("""
            Get items  4/4
            Get items  0/3
            Defeat monsters  1/5
            Defeat monsters  2/6
            Objective  1/1
            Objective  0/2 |
            """, Wording.Bare(desk.Read), StringComparison.Ordinal);
    }

    /// <summary>A server need not say of a newcomer that he has none.</summary>
    [Fact]
    public async Task The_very_first_quest_is_news()
    {
        GameDataStore data = await Desk.ForeignAsync(Theirs, """
            { "tables": { "TaskActions": { "2": { "_kAcceptAction": [[40, 1]] } },
              "TypewriterConfig": { "1": { "_kNextTest": [1] } } } }
            """);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        var watcher = game.Get<MinigameTaskWatcher>();
        // This look at a world without quests is what makes the next one news: a Running quest
        // that turns up afterwards has begun, even if the server never sent an empty list.
        watcher.Tick();
        DBTaskInfo having = Having(2, TaskState.Running);
        void Begins()
        {
            game.World.PushRecord(MessageId.SyncTasks, having);
            watcher.Tick();
            Assert.True(desk.Ui.Find<TypewriterPanel>() is { IsOpen: true });
        }
        Begins();

        // Nor need it keep one that was given up, and may be taken again.
        desk.Ui.Find<TypewriterPanel>()!.Close();
        // The page was closed first, so the second Begins can't pass on the old one. The tick
        // after this removal lets the watcher forget quest 2, and its return then counts as a new
        // beginning.
        game.World.Push(MessageId.SyncTasks, SyncIncrement.Between(having, new DBTaskInfo(), 2));
        watcher.Tick();
        Begins();
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public async Task A_page_waits_for_its_own_step(int done, bool opens)
    {
        // The entries follow the goals by position: the first has no page, the second has one.
        GameDataStore data = await Desk.ForeignAsync(Theirs, """
            { "tables": { "TaskActions": { "30": { "_kAcceptAction": [[], [40, 1]] } },
              "TypewriterConfig": { "1": { "_kNextTest": [1] } } } }
            """);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        var watcher = game.Get<MinigameTaskWatcher>();
        watcher.Tick();
        DBTaskInfo having = Having(30, TaskState.Running);
        // With 0 done the first goal is still the current one and nothing opens; with 1 it is
        // complete, and the second goal's page is due.
        having.Infos[30].CompleteNum.Add(done);
        game.World.PushRecord(MessageId.SyncTasks, having);
        watcher.Tick();
        Assert.Equal(opens, desk.Ui.Find<TypewriterPanel>() is { IsOpen: true });
    }

    /// <summary>The talk with somebody, of which the server has heard nothing yet.</summary>
    private DialogueRun Meet(UiContext game, long who)
    {
        // Stands in for the screens, so the talk that Meet begins can be returned and driven by
        // the test. If no talk begins there is nothing to return, and the test fails at its first
        // use.
        var faces = new Faces();
        game.Get<Encounters>().Screens = faces;
        Heard();
        game.Get<Encounters>().Meet(who);
        return faces.Heard!;
    }

    private static TaskInfo Done(int quest) => new() { TaskId = quest, Status = TaskState.Finish };

    private static DBTaskInfo Having(int quest, TaskState state) =>
        new() { Infos = { [quest] = new TaskInfo { TaskId = quest, Status = state } } };

    /// <summary>Where all is granted, and where others may have left something unheard.</summary>
    private UiContext Enter(Desk desk, GameDataStore data)
    {
        // Answers each request with its own id and an empty body, which counts as success.
        world.Server.Reply = heard => (heard.Id, []);
        Heard();
        var state = new WorldState(() => desk.Host.Clock.Real) { SceneEntry = Harbour };
        state.Place(1001, 0, 0);
        UiContext game = desk.Game(world.Client, state, data);
        // A tick of zero seconds: the player has been updated once before the test acts, but
        // hasn't moved.
        game.Player.Tick(0, default, game.View);
        return game;
    }

    /// <summary>Time for him to get wherever he wants.</summary>
    private static void Walk(Desk desk, UiContext game)
    {
        // Sixty steps of 0.05 make 3 seconds of walking, which has to suffice for the 6 units that
        // are the longest way here. Whoever places a goal farther off needs more steps.
        for (int i = 0; i < 60; i++)
        {
            game.Player.Tick(0.05f, default, game.View);
            desk.Frame();
        }
    }

    /// <summary>What the server has heard of quests since the last time.</summary>
    private string Heard() => string.Join(", ", world.Heard().Select(heard => heard.Id switch
    {
        MessageId.TriggerTaskEvent when Proto.Decode<TriggerTaskEventReq>(heard.Body) is var happened =>
            $"event {happened.TaskId} x{happened.GoalCount}",
        MessageId.DeliverTask => $"hand in {Proto.Decode<TaskDeliveryReq>(heard.Body).Req.Single().Id}",
        MessageId.FinishDialogue => $"talked to {Proto.Decode<ClientNpcInteractReq>(heard.Body).NpcUid}",
        MessageId.EnterArea => $"area {Proto.Decode<ClientEnterAreaReq>(heard.Body).AreaId}",
        MessageId.PlotEnd => $"plot {Proto.Decode<PlotActingEndReq>(heard.Body).PlotId}",
        MessageId.TrackTeleport => $"travel {Proto.Decode<TaskTrackTeleportReq>(heard.Body).TaskId}",
        _ => "",
    }).Where(word => word.Length > 0));
}
