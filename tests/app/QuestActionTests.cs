/*
 * Lets a player follow, accept and hand in quests against a scripted server, and checks where he
 * walks, whom he targets, what he is told and what the server hears. A test loads its rules
 * through Desk, enters scene 101 with Enter, starts something through QuestActions, Encounters, a
 * DialogueRun or a watcher, and lets time pass with Walk, Arrive or the desk's frames. Heard then
 * empties the server's queue, so it tells of what came since its last call. The World fixture is
 * shared by all tests here, with its queue and its Reply, so a test has to set the Reply it relies
 * on and drain what others may have left.
 */
using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using SyncIncrement = OrrinKRAE.Server.SyncIncrement;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Quests that somebody else has written, on a server that isn't ours.</summary>
public sealed class QuestActionTests(World world) : IClassFixture<World>
{
    /// <summary>
    /// Both numbers stand in the rules below as plain digits, 101 as a scene and 2001 as a person,
    /// so they have to be changed there as well.
    /// </summary>
    private const int Here = 101, Brindle = 2001;

    /// <summary>In this harbour Marla's place is known, and Brindle's isn't.</summary>
    private const string Rules = """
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
            "14": { "n": "Practice", "pt": [[104033, 20]], "tr": [["1", "101", "99"]] },
            "15": { "n": "View", "pt": [[104003, 101, 5]], "tr": [["1", "101", "99"]] },
            "16": { "n": "Moss", "pt": [[103050, 7, 3]], "tr": [["1", "101", "42"]] },
            "17": { "n": "Letters", "pt": [[103051, 7, 3]], "tr": [["1", "101", "43"]] },
            "18": { "n": "Far hunt", "pt": [[104002, 1, 5]], "tr": [["1", "102", "42"]] },
            "19": { "n": "Hunt somewhere", "pt": [[104002, 1, 5]] },
            "20": { "n": "Moss from somewhere", "pt": [[103050, 7, 3]] },
            "21": { "n": "Moss beside a gate", "pt": [[103050, 7, 3]], "tr": [["1", "101", "44"]] },
            "22": { "n": "No words", "pt": [[104001, 2001, 101, 9]] },
            "23": { "n": "Hunt around a rock", "pt": [[104002, 1, 5]], "tr": [["1", "101", "45"]] },
            "24": { "n": "Shield", "de": [2, 2001, 0, 0, 5] },
            "25": { "n": "Boots", "de": [2, 2001, 0, 0, 31] },
            "26": { "n": "Hat", "de": [2, 2001, 0, 0, 32] },
            "27": { "n": "Three books", "pt": [[104035, 3]], "tr": [["1", "101", "42"]] },
            "28": { "n": "A quiet week", "pt": [[104033, 7]], "tr": [["1", "101", "42"]] },
            "29": { "n": "Hunt at a numbered post", "pt": [[104002, 1, 5]], "tr": [["1", "101", "4002"]] },
            "30": { "n": "A word, then a hunt", "pt": [[], [104002, 1, 5]], "tr": [[], ["1", "101", "42"]] } },
          "dialogues": { "1": [{ "t": "One", "n": 1 }, { "t": "Two", "n": 1 }, { "t": "Three", "n": 1 }],
            "2": [{ "t": "Ah!", "n": 1 }, { "t": "Thank you.", "n": 1, "a": [["13", "10"]] }],
            "3": [{ "t": "Thanks.", "n": 1 }],
            "4": [{ "t": "Is it for me?", "n": 1 }, { "t": "Yes", "tt": 2, "a": [["13", "12"], ["8"]] }],
            "5": [{ "t": "What a shield!", "n": 1, "a": [["7", "6"]] }],
            "6": [{ "t": "May I keep it?", "n": 1 }, { "t": "Keep it", "tt": 2, "a": [["13", "24"]] }],
            "31": [{ "t": "They fit.", "n": 1, "a": [["7", "4"]] }],
            "32": [{ "t": "A hat!", "n": 1, "a": [["7", "33"]] }],
            "33": [{ "t": "Shall I wear it?", "n": 1 }, { "t": "Do", "tt": 2, "a": [["7", "34"]] }],
            "34": [{ "t": "Really?", "n": 1 }, { "t": "Really", "tt": 2, "a": [["13", "26"]] }],
            "35": [{ "t": "Listen!", "n": 1, "a": [["7", "36"]] }],
            "36": [{ "t": "Will you?", "n": 1 }, { "t": "Yes", "tt": 2, "a": [["17", "35"], ["8"]] }] },
          "places": { "101": { "pt": { "42": [6, 0, 0], "43": [1, 0, 7], "44": [0, 0, -7], "45": [9.5, 0, 9.5],
            "4002": [-6, 0, 0] }, "npc": { "2002": [0, 0, 6], "4001": [0, 0, -9], "4002": [0, 0, -9] } } } }
        """;

    /// <summary>
    /// The last two numbers are where he stands in the end, rounded, from a start at 0, 0. Quest 3
    /// has an empty first step, so its second place counts: 42 lies at [6, 0, 0] and gives 6, 0.
    /// Quest 5 names person 2002, who stands at [0, 0, 6]. Place 99 and person 2001 are not listed,
    /// which leaves quests 2 and 4 to the server.
    /// </summary>
    [Theory]
    // An event is told of, wherever that is.
    [InlineData(1, TaskState.Running, "event 77 x2", 0, 0)]
    [InlineData(8, TaskState.Running, "event 78 x1", 0, 0)]
    // Where this side doesn't know the way, the server does.
    [InlineData(2, TaskState.Running, "travel 2", 0, 0)]
    [InlineData(9, TaskState.Running, "travel 9", 0, 0)]
    [InlineData(4, TaskState.Finish, "travel 4", 0, 0)]
    [InlineData(6, TaskState.Finish, "travel 6", 0, 0)]
    // Otherwise he walks.
    [InlineData(3, TaskState.Running, "", 6, 0)]
    [InlineData(30, TaskState.Running, "", 6, 0)]
    [InlineData(5, TaskState.Running, "", 0, 6)]
    [InlineData(5, TaskState.Finish, "", 0, 6)]
    [InlineData(13, TaskState.Finish, "", 0, 6)]
    public async Task A_tap_on_a_quest_leads_on(int quest, TaskState state, string said, float x, float z)
    {
        GameDataStore data = await Desk.ForeignAsync(Rules);
        // Answers every request with its own id and an empty body, which is taken for consent. An
        // event that is agreed to needs no journey, so quest 1 stays at 0, 0 though its place 42
        // is known.
        world.Server.Reply = heard => (heard.Id, []);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        // Empties the queue, so that what an earlier test sent isn't counted as the work of this
        // tap.
        Heard();
        game.Get<QuestActions>().Go(new TaskInfo { TaskId = quest, Status = state }, data.Rules.Task(quest)!);
        Assert.Equal(said, Heard());
        Walk(desk, game);
        Assert.Equal((x, z), (MathF.Round(game.Player.Position.X), MathF.Round(game.Player.Position.Z)));
        // Getting there must not tell the server anything more. A second event or journey sent on
        // arrival would show up here.
        Assert.Equal("", Heard());
    }

    /// <summary>A journey ends auto-battle when one arrives, unless it is one to a fight.</summary>
    [Theory]
    [InlineData(3, true, false)]
    [InlineData(5, false, false)]
    [InlineData(2, true, true)]
    [InlineData(9, true, false)]
    [InlineData(14, true, true)]
    [InlineData(15, true, false)]
    [InlineData(16, true, false)]
    [InlineData(17, false, false)]
    [InlineData(21, true, false)]
    public async Task Auto_battle_goes_on_only_where_a_quest_leads_to_a_fight(int quest, bool goesOn, bool travelsToFight)
    {
        GameDataStore data = await Desk.ForeignAsync(Rules);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        // Switched on by hand before Go, because it is the journey that may end it.
        game.Get<AutoBattle>().On = true;
        game.Get<QuestActions>().Go(new TaskInfo { TaskId = quest, Status = TaskState.Running }, data.Rules.Task(quest)!);
        // Read straight after Go, before he takes a step. Quest 3 is a hunt at a place that is
        // known, so he walks and BringsToFight stays false. Quest 2 is the same hunt at the
        // unknown place 99, so the server has to bring him and both are true. Quest 5 leads to a
        // person and ends auto-battle.
        Assert.Equal((goesOn, travelsToFight), (game.Get<AutoBattle>().On, game.Get<QuestActions>().BringsToFight));
        // Nothing is asserted of it: journeys such as that of quest 2 are taken out of the shared
        // queue, so that the next test doesn't find them.
        Heard();
    }

    [Fact]
    public async Task Whoever_is_led_among_creatures_fights_until_the_quest_has_what_it_wants()
    {
        GameDataStore data = await Desk.ForeignAsync(Rules);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        // The hunt wants template 1, as its goal [104002, 1, 5] says. From place 42 at x = 6 this
        // one is 6 away and the wrong one below just 3, so whoever simply took the nearest would
        // be found out.
        game.World.Entities[-8] = new WorldEntity { Uid = -8, Kind = WorldEntity.Monster, TemplateId = 1, X = 12 };
        game.World.Entities[-9] = new WorldEntity { Uid = -9, Kind = WorldEntity.Monster, TemplateId = 99, X = 9 };
        var hunt = new TaskInfo { TaskId = 3, Status = TaskState.Running };
        // The tests in which auto-battle has to begin by itself open this function first.
        game.Me.Functions.Value.FunctionOpenInfos[Functions.AutoBattle] = true;
        game.Me.Tasks.Value.Infos[3] = hunt;
        // A second quest at the same place 42. It keeps running when the hunt is finished, and so
        // keeps him fighting there.
        TaskInfo moss = game.Me.Tasks.Value.Infos[16] = new TaskInfo { TaskId = 16, Status = TaskState.Running };
        AutoBattle battle = game.Get<AutoBattle>();
        // The HUD stays open for the whole test, which from here on mostly just lets frames pass.
        // Where no HUD is open, as in A_hunt_is_over_where_nobody_knows_of_another, the test calls
        // Check itself.
        Assert.True(desk.Ui.Open(new Holder(new AutoFightHud(game))));
        game.Get<QuestActions>().Go(hunt, data.Rules.Task(3)!);
        // Nothing begins on the way: there is neither target nor battle until he has arrived.
        Assert.Equal((0L, false), (game.Player.Target, battle.On));
        Walk(desk, game);
        desk.Until(() => battle.On);
        // Prey is the template that the hunt's goal names, here 1. It passes over -9, which is
        // nearer to the place but has template 99.
        Assert.Equal((-8L, 1L), (game.Player.Target, battle.Prey));
        // When he has them all he waits for more, and leaves the others alone.
        game.World.Entities[-8].Dead = true;
        // Sixty frames in which he could wrongly turn to -9, the one creature left alive.
        for (int i = 0; i < 60; i++)
            desk.Frame();
        Assert.NotEqual(-9, game.Player.Target);
        game.World.Entities[-8].Dead = false;
        desk.Until(() => game.Player.Target == -8);
        // Another quest wants something of whoever lives there.
        hunt.Status = TaskState.Finish;
        // With the hunt finished just the moss is left, and it names no creature. Prey 0 means
        // that any will do, which is why -9 counts from here on.
        desk.Until(() => battle.Prey == 0);
        Assert.True(battle.On);
        // Those further away aren't meant, though they are within reach.
        game.World.Entities[-7] = new WorldEntity { Uid = -7, Kind = WorldEntity.Monster, X = game.Player.Position.X - 15 };
        // He stands near x = 6, and -7 is 15 away, so a reach of 20 would cover it. Next must
        // still choose one of the two near the quest's place. The range takes in both ends, so
        // either of them will do.
        Assert.InRange(battle.Next(20), -9, -8);
        game.World.Entities[-8].Dead = game.World.Entities[-9].Dead = true;
        // Next answers 0 when nobody suitable is alive, even with -7 within its reach.
        Assert.Equal(0, battle.Next(20));
        game.World.Entities[-8].Dead = game.World.Entities[-9].Dead = false;
        // Nobody stands still while something bites him, though another one did so last.
        battle.Feel(-9);
        battle.Feel(-8);
        // Now no quest gives him a reason to fight. What is left is that -9 and -8 have bitten
        // him, and -8, which did so last, dies in the next line. So he has to remember the earlier
        // one too.
        moss.Status = TaskState.Finish;
        game.World.Entities[-8].Dead = true;
        desk.Until(() => game.Player.Target == -9);
        Assert.True(battle.On);
        // Somebody may still be on his way to him.
        game.World.Entities[-9].Dead = true;
        // Nobody is left whom he may fight, and -7 is too far off to be chosen. Auto-battle has to
        // outlast these frames, for the bite that follows must still make him turn.
        for (int i = 0; i < 60; i++)
            desk.Frame();
        battle.Feel(-7);
        desk.Until(() => game.Player.Target == -7);
        game.World.Entities[-7].Dead = true;
        // With the last biter dead and no quest running, auto-battle ends by itself after a while,
        // so the test waits for it instead of counting frames.
        desk.Until(() => !battle.On);
        desk.Frame();
        // The end of auto-battle leaves his target as it was. It neither clears it nor picks
        // another.
        Assert.Equal(-7, game.Player.Target);
        Heard();
    }

    [Fact]
    public async Task Whoever_is_led_into_a_rock_hunts_beside_it()
    {
        // The ground is made by hand: 64 bytes of header, then 16 times 16 cells of 4 bytes, 1088
        // bytes in all.
        const int cells = 64, side = 16;
        byte[] ground = new byte[cells + side * side * 4];
        // The header says 16 at offsets 20, 24 and 28, and at 48 where the cells begin. The loop
        // below has to write from that same offset.
        foreach (var (at, value) in (ReadOnlySpan<(int, int)>)[(20, side), (24, side), (28, side), (48, cells)])
            BitConverter.TryWriteBytes(ground.AsSpan(at), value);
        // The first byte of a cell is 0 where both column and row are from 7 to 11, and 128
        // elsewhere, which makes a block of 5 by 5. Cell 119 is row 7, column 7, and gets 0; cell
        // 118 is column 6 and gets 128. Place 45 lies at 9.5, 9.5, midway between 7 and 12.
        for (int cell = 0; cell < side * side; cell++)
            ground[cells + cell * 4] = (byte)(cell % side is >= 7 and < 12 && cell / side is >= 7 and < 12 ? 0 : 128);
        GameDataStore data = await Desk.ForeignAsync(Rules);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        // He gets this ground before Go, so that the way to the place is sought with the rock in
        // it.
        game.Player.Nav = new NavGrid(ground);
        TaskInfo hunt = game.Me.Tasks.Value.Infos[23] = new TaskInfo { TaskId = 23, Status = TaskState.Running };
        game.Me.Functions.Value.FunctionOpenInfos[Functions.AutoBattle] = true;
        game.Get<QuestActions>().Go(hunt, data.Rules.Task(23)!);
        // The condition does the walking: each time it is asked he gets three more seconds. He
        // can't reach the place itself, so auto-battle has to begin where he ends up beside it,
        // however long that takes.
        desk.Until(() =>
        {
            Walk(desk, game);
            return game.Get<AutoBattle>().On;
        });
        Heard();
    }

    [Fact]
    public async Task Whoever_fights_from_afar_goes_on_past_those_who_have_not_what_he_needs()
    {
        GameDataStore data = await Desk.ForeignAsync(Rules);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        // With a reach of 4 he could hit -8 from where he starts, for it is 3 away. The other is 7
        // away and comes within reach on the way to place 42, where it is 1 away.
        game.Player.NormalReach = 4;
        game.World.Entities[-8] = new WorldEntity { Uid = -8, Kind = WorldEntity.Monster, TemplateId = 1, X = -3 };
        game.World.Entities[-9] = new WorldEntity { Uid = -9, Kind = WorldEntity.Monster, TemplateId = 99, X = 7 };
        game.Get<QuestActions>().Go(new TaskInfo { TaskId = 16, Status = TaskState.Running }, data.Rules.Task(16)!);
        Walk(desk, game);
        // He must not have settled for -8 on the way. The one beside the quest's place is meant,
        // though auto-battle was not opened for him here.
        Assert.Equal(-9, game.Player.Target);
        Heard();
    }

    /// <summary>A server may answer every step with a place, or refuse the journey while he goes on by himself.</summary>
    [Fact]
    public async Task Nobody_fights_before_his_journey_has_ended()
    {
        GameDataStore data = await Desk.ForeignAsync(Rules);
        // The ground comes from our own data, for the foreign rules are given here as text without
        // any. This one grid serves for all the scenes he is put into below, as just the scene's
        // number matters.
        NavGrid grid = (await (await Desk.OwnAsync()).LoadNavAsync(Here))!;
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        game.Me.Functions.Value.FunctionOpenInfos[Functions.AutoBattle] = true;
        game.Get<QuestActions>().Go(new TaskInfo { TaskId = 18, Status = TaskState.Running }, data.Rules.Task(18)!);
        // Quest 18 leads to scene 102. Being put somewhere in 101, where he is already, is not the
        // end of that journey, and neither is 103 on the way.
        Arrive(desk, game, grid, Here);
        Arrive(desk, game, grid, 103);
        Assert.False(game.Get<AutoBattle>().On);
        Arrive(desk, game, grid, 102);
        // The same arrival as before, but in the scene that the quest names. That alone makes the
        // difference.
        Assert.True(game.Get<AutoBattle>().On);
        Heard();
    }

    /// <summary>Only the server knows where these quests go on.</summary>
    [Fact]
    public async Task A_hunt_is_over_where_nobody_knows_of_another()
    {
        GameDataStore data = await Desk.ForeignAsync(Rules);
        NavGrid grid = (await (await Desk.OwnAsync()).LoadNavAsync(Here))!;
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        game.Me.Functions.Value.FunctionOpenInfos[Functions.AutoBattle] = true;
        // 19 is a hunt and 20 a gathering, and neither names a place, so Go leaves the way to the
        // server. Both must stand in his record, as auto-battle looks there for what is still
        // wanted.
        foreach (int quest in (int[])[19, 20])
            game.Me.Tasks.Value.Infos[quest] = new TaskInfo { TaskId = quest, Status = TaskState.Running };
        AutoBattle battle = game.Get<AutoBattle>();
        // Follows a quest, lets the server put him down in this scene, and tells whether he
        // fights. Arrive stands for the server's journey, which the scripted one doesn't make.
        bool Fights(int quest)
        {
            game.Get<QuestActions>().Go(game.Me.Tasks.Value.Infos[quest], data.Rules.Task(quest)!);
            Arrive(desk, game, grid, Here);
            return battle.On;
        }
        // The gathering goes first, while auto-battle has not been on yet, so that a yes could
        // come from nothing but this quest.
        Assert.False(Fights(20));
        Assert.True(Fights(19));
        game.Me.Tasks.Value.Infos[19].Status = TaskState.Finish;
        // Quest 20 still runs, but it names no place and so can't keep him fighting, as the moss
        // of quest 16 does at place 42. No HUD is open here, so the condition has to call Check
        // itself.
        desk.Until(() =>
        {
            battle.Check();
            return !battle.On;
        });
        Heard();
    }

    /// <summary>What a goal asks for only the server knows, if it is none of those that everybody has.</summary>
    [Theory]
    [InlineData(27)]
    [InlineData(28)]
    public async Task Nobody_hunts_for_what_he_does_not_know(int quest)
    {
        GameDataStore data = await Desk.ForeignAsync(Rules);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        // Opened, so that it is the quest that holds him back and not a missing function. Without
        // this line the test would prove nothing.
        game.Me.Functions.Value.FunctionOpenInfos[Functions.AutoBattle] = true;
        TaskInfo info = game.Me.Tasks.Value.Infos[quest] = new TaskInfo { TaskId = quest, Status = TaskState.Running };
        game.Get<QuestActions>().Go(info, data.Rules.Task(quest)!);
        Walk(desk, game);
        // He still goes to place 42 at x = 6; just the fighting is left out. Quest 28 has the same
        // kind of goal as quest 14, which does count as a fight: they differ in its number, 7
        // against 20.
        Assert.Equal((6, false), (MathF.Round(game.Player.Position.X), game.Get<AutoBattle>().On));
        Heard();
    }

    /// <summary>Not every plant stands in the tables: a server may let them grow where it likes.</summary>
    [Fact]
    public async Task Whoever_is_led_to_plants_fights_nobody_beside_them()
    {
        GameDataStore data = await Desk.ForeignAsync(Rules);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        game.Me.Functions.Value.FunctionOpenInfos[Functions.AutoBattle] = true;
        TaskInfo moss = game.Me.Tasks.Value.Infos[16] = new TaskInfo { TaskId = 16, Status = TaskState.Running };
        // The plant is known by IsGathering alone and has no template that the rules could name.
        // It grows 1 away from place 42, and the creature below stands 3 away.
        game.World.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Npc, IsGathering = true, X = 7 };
        game.World.Entities[8] = new WorldEntity { Uid = 8, Kind = WorldEntity.Monster, X = 9 };
        game.Get<QuestActions>().Go(moss, data.Rules.Task(16)!);
        Walk(desk, game);
        // The same quest lets him fight at the same place when no plant is in sight. Here he
        // arrives and targets neither the plant nor the creature, though auto-battle is open to
        // him.
        Assert.Equal((6, 0L, false),
            (MathF.Round(game.Player.Position.X), game.Player.Target, game.Get<AutoBattle>().On));
        Heard();
    }

    /// <summary>People, places and those who wait for a quest are each counted by themselves.</summary>
    [Fact]
    public async Task Whoever_has_the_number_of_a_place_is_not_meant_by_it()
    {
        GameDataStore data = await Desk.ForeignAsync(Rules);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        // He bears the number of the place that quest 29 names, and the rules have a person 4002
        // at z = -9 as well. The place itself is at x = -6, so a mix-up would show in where he
        // ends.
        game.World.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Npc, TemplateId = 4002, Z = -9 };
        game.Get<QuestActions>().Go(new TaskInfo { TaskId = 29, Status = TaskState.Running }, data.Rules.Task(29)!);
        Walk(desk, game);
        Assert.Equal((-6, 0L), (MathF.Round(game.Player.Position.X), game.Player.Target));

        // The first number is this one's own, the second his template. So he is number 2001 but
        // looks like 2002, while the one below has template 2001, which is what quest 4 asks for.
        game.World.SetLocalNpc(Brindle, 2002, -5, 0, 0, 0);
        game.World.Entities[8] = new WorldEntity { Uid = 8, Kind = WorldEntity.Npc, TemplateId = Brindle, Z = 6 };
        game.Get<QuestActions>().Go(Done(4), data.Rules.Task(4)!);
        // Template decides, not number: 8 is chosen, though the other is nearer, 5 away from 0, 0.
        Assert.Equal(8, game.Player.Target);
        Heard();
    }

    /// <summary>One who looks like her waits nearby for another quest.</summary>
    [Fact]
    public async Task Whoever_has_to_speak_to_somebody_goes_to_nobody_else()
    {
        GameDataStore data = await Desk.ForeignAsync(Rules);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        // She has the template that quest 5 wants and stands 1 away, while the right one is 6
        // away. Going by template and distance alone would choose her.
        game.World.SetLocalNpc(55, 2002, 1, 0, 0, 0);
        game.World.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Npc, TemplateId = 2002, Z = 6 };
        game.Get<QuestActions>().Go(new TaskInfo { TaskId = 5, Status = TaskState.Running }, data.Rules.Task(5)!);
        Assert.Equal(7, game.Player.Target);
    }

    /// <summary>Some are there only for those who have business with them.</summary>
    [Fact]
    public async Task Whoever_waits_for_the_player_alone_takes_his_quest_in()
    {
        GameDataStore data = await Desk.ForeignAsync(Rules);
        world.Server.Reply = heard => (heard.Id, []);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        // A local one is met under his number turned negative, so 55 becomes -55 below. The server
        // doesn't know him by that, so nothing may be said to it of a talk with him.
        game.World.SetLocalNpc(55, Brindle, 0, 0, 0, 0);
        // The record comes before the meeting, since the finished quest is what gives him an
        // option to offer.
        game.World.PushRecord(MessageId.SyncTasks, Having(4, TaskState.Finish));
        DialogueRun talk = Meet(game, -55);
        bool ended = false;
        talk.Ended += () => ended = true;
        talk.Options.Single().Run();
        // The one option hands the quest in and ends the talk. No "talked to" follows, unlike in
        // the next test, where he is one of the server's own.
        Assert.Equal(("hand in 4", true), (Heard(), ended));
    }

    /// <summary>Another quest wanted to hear him, and he has no words.</summary>
    [Fact]
    public async Task Whoever_takes_a_quest_in_without_a_word_has_been_talked_to()
    {
        GameDataStore data = await Desk.ForeignAsync(Rules);
        world.Server.Reply = heard => (heard.Id, []);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        game.World.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Npc, TemplateId = Brindle };
        DBTaskInfo quests = Having(4, TaskState.Finish);
        // Its goal names 2001 in scene 101, the very person who takes in quest 4, so the one
        // meeting has to serve both.
        quests.Infos[22] = new TaskInfo { TaskId = 22, Status = TaskState.Running };
        game.World.PushRecord(MessageId.SyncTasks, quests);
        Meet(game, 7).Options.Single().Run();
        // The order counts: the quest is handed in first, and the talk is reported after it.
        // Leaving out the second would keep quest 22 waiting.
        Assert.Equal("hand in 4, talked to 7", Heard());
    }

    [Fact]
    public async Task An_event_that_is_refused_is_tried_again_at_its_place()
    {
        GameDataStore data = await Desk.ForeignAsync(Rules);
        // This time the answer has a body, and the event counts as refused. With the empty one
        // that other tests send he would stay where he is.
        world.Server.Reply = heard => (heard.Id, [0x08, 0x05]);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        Heard();
        game.Get<QuestActions>().Go(new TaskInfo { TaskId = 1, Status = TaskState.Running }, data.Rules.Task(1)!);
        // The refusal has to come back before he sets out, so frames pass until he does. Up to
        // then the event may have been sent once and no more.
        desk.Until(() => game.Player.OnHisWay);
        Assert.Equal("event 77 x2", Heard());
        Walk(desk, game);
        Assert.Equal(6, game.Player.Position.X, 0.5f);
        // On arriving at place 42 he sends the same event again. Heard was emptied before the
        // walk, so this is a second one and not the first read twice.
        Assert.Equal("event 77 x2", Heard());
    }

    /// <summary>Nobody is brought to a quest that he doesn't have.</summary>
    [Theory]
    [InlineData(4, "Find Captain Brindle.")]
    [InlineData(6, "Find Marla Quill in Clover Meadow.")]
    [InlineData(7, "This quest can't be accepted here.")]
    public async Task Who_gives_a_quest_is_only_told(int quest, string told)
    {
        GameDataStore data = await Desk.ForeignAsync(Rules);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        Heard();
        game.Get<QuestActions>().Accept(data.Rules.Task(quest)!);
        // Three things must hold at once: he reads who it is, the server hears nothing, and he
        // stays put. Quest 4 names a person and no scene, quest 6 adds scene 102, which is told by
        // its name, and quest 7 names nobody.
        Assert.Equal((told, "", false), (game.Messages.Now, Heard(), game.Player.OnHisWay));
    }

    [Theory]
    [InlineData(6, "Done! Go and see Marla Quill in Clover Meadow.")]
    [InlineData(7, "Done!")]
    public async Task What_is_done_is_only_handed_in_where_it_can_be(int quest, string told)
    {
        GameDataStore data = await Desk.ForeignAsync(Rules);
        using var desk = new Desk();
        // The text follows from the status and the rule alone, so nobody has to enter the world
        // for it. Quest 7 has no "de", so nothing comes after "Done!".
        Assert.Equal(told, desk.Game(data).Get<QuestLog>().Next(new TaskInfo { Status = TaskState.Finish },
            data.Rules.Task(quest)!));
    }

    [Fact]
    public async Task Skipping_a_talk_stops_where_a_quest_can_be_handed_in()
    {
        GameDataStore data = await Desk.ForeignAsync(Rules);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        var brindle = new WorldEntity { Kind = WorldEntity.Npc, TemplateId = Brindle };
        var talk = new DialogueRun(game, brindle, 1, 0);
        talk.Skip();
        // With no quest to hand in there is nothing to stop at, and Skip leaves the talk at its
        // first line without options.
        Assert.Equal(("One", 0), (talk.Text, talk.Options.Count));

        game.World.PushRecord(MessageId.SyncTasks, Having(4, TaskState.Finish));
        talk = new DialogueRun(game, brindle, 1, 0);
        talk.Skip();
        // Dialogue 1 offers nothing of its own, so the one option at its last line is the finished
        // quest, by its name.
        Assert.Equal(("Three", "Short"), (talk.Text, talk.Options.Single().Text));

        // What he wants to be answered comes first.
        talk = new DialogueRun(game, brindle, 35, 22);
        // The first line of dialogue 35 leads on to 36, which ends in a question. Its own answer
        // "Yes" has to stand before the quest "Short", or a quick tap would hand in instead of
        // answering.
        talk.Next();
        Assert.Equal(("Will you?", "Yes, Short"), (talk.Text, string.Join(", ", talk.Options.Select(option => option.Text))));
    }

    /// <summary>Whoever was thanked is paid, whatever he does then, and once. Whoever is asked first may still keep it.</summary>
    [Fact]
    public async Task Thanks_hand_a_quest_in()
    {
        GameDataStore data = await Desk.ForeignAsync(Rules);
        world.Server.Reply = heard => (heard.Id, []);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        game.World.PushRecord(MessageId.SyncTasks, new DBTaskInfo
        {
            Infos = { [10] = Done(10), [11] = Done(11), [12] = Done(12) }
        });
        // There is no dialogue 0 in the rules, so he begins with nothing but the finished quests
        // as options.
        var talk = new DialogueRun(game, new WorldEntity { Kind = WorldEntity.Npc, TemplateId = Brindle }, 0, 0);
        // Single fails when the answer is missing or stands there twice, so each choice also
        // proves that it was offered exactly once.
        void Choose(string answer) => talk.Options.Single(option => option.Text == answer).Run();
        Heard();

        Choose("Soup");
        // Quest 10 names dialogue 2, where the pair 13, 10 on the second line hands it in. Until
        // that line is reached the server must hear nothing.
        Assert.Equal(("Ah!", ""), (talk.Text, Heard()));
        talk.Next();
        Assert.Equal(("Thank you.", "hand in 10"), (talk.Text, Heard()));
        Choose("Bread");
        // Dialogue 3 hands in nothing itself, so choosing the quest does it at once. Otherwise he
        // would be thanked and not paid.
        Assert.Equal(("Thanks.", "hand in 11"), (talk.Text, Heard()));
        Choose("Sword");
        // In dialogue 4 the pair 13, 12 hangs on the answer "Yes". The question alone must not
        // hand in, for he may still say no.
        Assert.Equal(("Is it for me?", ""), (talk.Text, Heard()));
        Choose("Yes");
        Assert.Equal("hand in 12", Heard());

        // The question may stand in a dialogue of its own.
        game.World.PushRecord(MessageId.SyncTasks, Having(24, TaskState.Finish));
        talk = new DialogueRun(game, new WorldEntity { Kind = WorldEntity.Npc, TemplateId = Brindle }, 0, 0);
        Choose("Shield");
        // Dialogue 5 hands in nothing either, but leads to 6, where the answer "Keep it" has 13,
        // 24. So the search for it has to go on into the dialogues that follow, and nothing is
        // sent yet.
        Assert.Equal(("What a shield!", ""), (talk.Text, Heard()));
        talk.Next();
        Assert.Equal(("May I keep it?", ""), (talk.Text, Heard()));
        // What was refused can be tried again, until it is taken in.
        world.Server.Reply = heard => (MessageId.Error,
            new APIErrorMsg { ErrorCode = 5, OriginMsgId = heard.Id }.ToByteArray());
        Choose("Keep it");
        Assert.Equal("hand in 24", Heard());
        // The refusal must have arrived before the Reply is changed, for until then the quest
        // counts as being handed in and a second try would be swallowed.
        desk.Until(() => game.Messages.Now == "Refused (code 5).");
        world.Server.Reply = heard => (heard.Id, []);
        desk.Wait(frames: 10);
        Choose("Keep it");
        // The second tap finds the quest handed in already. Just one message may reach the server,
        // as the next line checks.
        Choose("Keep it");
        Assert.Equal("hand in 24", Heard());

        game.World.PushRecord(MessageId.SyncTasks, new DBTaskInfo { Infos = { [25] = Done(25), [26] = Done(26) } });
        talk = new DialogueRun(game, new WorldEntity { Kind = WorldEntity.Npc, TemplateId = Brindle }, 0, 0);
        // Further on he only asks about another quest.
        Choose("Boots");
        // Dialogue 31 leads on to 4, but what is handed in there is quest 12 and not 25. That
        // doesn't count for the boots, so they are handed in at once.
        Assert.Equal(("They fit.", "hand in 25"), (talk.Text, Heard()));
        Choose("Hat");
        // The hat goes from 32 to 33 and on to 34, by an answer this time, and there "Really" has
        // 13, 26. Nothing may be sent before that, however many dialogues lie between.
        Assert.Equal(("A hat!", ""), (talk.Text, Heard()));
        talk.Next();
        Choose("Do");
        Assert.Equal(("Really?", ""), (talk.Text, Heard()));
        Choose("Really");
        Assert.Equal("hand in 26", Heard());
    }

    /// <summary>
    /// Whoever comes with a quest is thanked at once. Whoever strolled on the way chooses what he wants, and a talk in which
    /// something happens is not passed over.
    /// </summary>
    [Theory]
    [InlineData(false, 1, "Ah!")]
    [InlineData(true, 1, "")]
    [InlineData(false, 2, "")]
    public async Task A_quest_that_is_brought_is_spoken_of_first(bool strolls, int usualTalk, string says)
    {
        // Puts two more sections right behind the opening brace of the rules, so the comma at
        // their end is needed. Person 2001 gets the interactions 5 and 6. With 1 the usual talk is
        // mere words; with 2 it is the dialogue that hands in quest 10, so something happens in it
        // and it may not be passed over.
        GameDataStore data = await Desk.ForeignAsync(Rules.Insert(1, $$"""
            "npcfn": { "2001": { "ia": [5, 6] } },
            "interact": { "5": { "a": [["53", "{{usualTalk}}"]], "m": [1] }, "6": { "a": [["53", "1"]], "m": [1] } },
            """));
        world.Server.Reply = heard => (heard.Id, []);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        // Two quests are finished, so he has to go by the one that was brought, 10, and not by
        // whichever comes first.
        game.World.PushRecord(MessageId.SyncTasks, new DBTaskInfo
        {
            Infos = { [10] = Done(10), [11] = Done(11) }
        });
        game.World.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Npc, TemplateId = Brindle };
        var faces = new Faces();
        game.Get<Encounters>().Screens = faces;
        game.Get<QuestActions>().Go(Done(10), data.Rules.Task(10)!);
        if (strolls)
        {
            // Walking elsewhere and then choosing 7 by hand drops the errand, though he meets the
            // same person in the end.
            game.Player.MoveTo(default);
            game.Player.Select(7);
        }
        game.Get<Encounters>().Meet(7);
        // An empty text means that no line was spoken: he is left to choose. "Ah!" is the first
        // line of dialogue 2, with which quest 10 is handed in.
        Assert.Equal(says, faces.Heard?.Text ?? "");
    }

    /// <summary>Whoever does beside somebody what he waits for isn't sent to him again.</summary>
    [Fact]
    public async Task What_was_done_beside_somebody_is_spoken_of_at_once()
    {
        GameDataStore data = await Desk.ForeignAsync(Rules);
        world.Server.Reply = heard => (heard.Id, []);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        game.World.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Npc, TemplateId = Brindle, X = 2 };
        var faces = new Faces();
        game.Get<Encounters>().Screens = faces;
        // Meet is hung on by hand here, so reaching somebody opens the talk just as it is asked
        // for in the tests that call Meet themselves.
        game.Player.NpcReached += game.Get<Encounters>().Meet;
        // Lets a tenth of a second pass and tells what is being said then. The view is brought up
        // to date first, because Tick looks there for whom he may reach.
        string? Hears()
        {
            game.View.Sync(game.World, data, desk.Host.Clock.Real, game.Player.Position, 0, 0);
            game.Player.Tick(0.1f, default, 0, game.View);
            return faces.Heard?.Text;
        }
        game.Player.Select(7);
        Assert.Null(Hears());
        // With nothing finished yet there is nothing to hand in, and asking for it must not start
        // a talk.
        game.Get<QuestActions>().HandInHere();
        Assert.Null(Hears());
        game.World.PushRecord(MessageId.SyncTasks, Having(10, TaskState.Finish));
        game.Get<QuestActions>().HandInHere();
        // He has not left, so after the record comes, asking once more is enough to open the
        // thanks. No new Select is needed.
        Assert.Equal("Ah!", Hears());
    }

    /// <summary>At Granny Fennel's one chooses between a talk and her kitchen.</summary>
    [Fact]
    public async Task The_way_to_hand_a_quest_in_is_marked()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        game.World.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Npc, TemplateId = 2003 };
        var faces = new Faces();
        game.Get<Encounters>().Screens = faces;
        // Meets him anew each time, so that the options follow the quests as they are now, and
        // puts "!" behind each one that leads to handing in.
        string Offers()
        {
            game.Get<Encounters>().Meet(7);
            return string.Join(", ", faces.Heard!.Options.Select(option => option.Text + (option.HandsIn ? "!" : "")));
        }
        Assert.Equal("Talk, Shop", Offers());
        game.World.PushRecord(MessageId.SyncTasks, Having(105, TaskState.Finish));
        // The finished quest adds no third option: the way to it is through the talk, which gets
        // the mark, and the shop does not.
        Assert.Equal("Talk!, Shop", Offers());
    }

    /// <summary>What was under way before is no news, whenever its record comes, and in how many pieces.</summary>
    [Fact]
    public async Task Pages_open_for_what_begins_and_not_for_what_had_begun()
    {
        // The second text adds tables to the rules. Quest 4 has the same action [40, 1] for being
        // accepted and for being carried out, and the page it opens is number 1 of the
        // typewriter's.
        GameDataStore data = await Desk.ForeignAsync(Rules, """
            { "tables": { "TaskActions": { "4": { "_kAcceptAction": [[40, 1]], "_kEXECAction": [[40, 1]] } },
              "TypewriterConfig": { "1": { "_kNextTest": [1] } } } }
            """);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        var watcher = game.Get<MinigameTaskWatcher>();
        // Pushes quest 4 in the given state, lets the watcher look once, and tells whether the
        // page is open. The page isn't closed in between, so the calls that expect false have to
        // come first.
        bool Opens(TaskState state)
        {
            game.World.PushRecord(MessageId.SyncTasks, Having(4, state));
            watcher.Tick();
            return desk.Ui.IsOpen<TypewriterPanel>();
        }
        watcher.Tick();
        // The first piece of the record tells of quest 3 alone. Quest 4 comes in the next and was
        // under way just as long, so the first piece must not end the time in which everything
        // counts as old.
        game.World.PushRecord(MessageId.SyncTasks, Having(3, TaskState.Delivery));
        watcher.Tick();
        Assert.False(Opens(TaskState.Delivery));
        // Going back to Running opens nothing, although there is an action for accepting. When it
        // then goes on to Delivery, that is a step which began before his eyes, and the page
        // opens.
        Assert.False(Opens(TaskState.Running));
        Assert.True(Opens(TaskState.Delivery));
    }

    /// <summary>Plain windows have no talks in which somebody gives it.</summary>
    [Fact]
    public async Task A_plain_list_takes_a_quest_whoever_gives_it()
    {
        GameDataStore data = await Desk.ForeignAsync(Rules);
        world.Server.Reply = heard => (heard.Id, []);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        // Who gives quest 6 lives in scene 102. Elsewhere one is just told to go and find her, but
        // in this window the quest is taken on the spot.
        game.World.PushRecord(MessageId.SyncTasks, Having(6, TaskState.CanAccept));
        Ui ui = desk.PlainWindows(game);
        desk.Plain!.Tell = () => ui.DrawInFront([]);
        ui.Open(new QuestWindow());
        desk.Touch("Accept");
        // The message comes with the server's answer, some frames after the touch, so it has to be
        // waited for.
        desk.Until(() => game.Messages.Now.Length > 0);
        Assert.Equal("Quest accepted.", game.Messages.Now);
    }

    /// <summary>A server need not say of a newcomer that he has none.</summary>
    [Fact]
    public async Task The_very_first_quest_is_news()
    {
        GameDataStore data = await Desk.ForeignAsync(Rules, """
            { "tables": { "TaskActions": { "2": { "_kAcceptAction": [[40, 1]] } },
              "TypewriterConfig": { "1": { "_kNextTest": [1] } } } }
            """);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        var watcher = game.Get<MinigameTaskWatcher>();
        // Lets time go by with no record at all. After that a first record counts as news; without
        // it the quest would be taken for one that was already under way, as in the test above.
        desk.Host.Frame(60);
        DBTaskInfo having = Having(2, TaskState.Running);
        void Begins()
        {
            game.World.PushRecord(MessageId.SyncTasks, having);
            watcher.Tick();
            Assert.True(desk.Ui.IsOpen<TypewriterPanel>());
        }
        Begins();

        // Nor need it keep one that was given up, and may be taken again.
        desk.Ui.Find<TypewriterPanel>()!.Close();
        // The difference between having quest 2 and having none tells the watcher that it is gone.
        // It has to look once in between, or the same record pushed again would be no change and
        // open nothing.
        game.World.Push(MessageId.SyncTasks, SyncIncrement.Between(having, new DBTaskInfo(), 2));
        watcher.Tick();
        Begins();
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public async Task A_page_waits_for_its_own_step(int done, bool opens)
    {
        // Step one of quest 30 has no action and step two has the page. With no progress he is at
        // the first, and with 1 done there he is at the second.
        GameDataStore data = await Desk.ForeignAsync(Rules, """
            { "tables": { "TaskActions": { "30": { "_kAcceptAction": [[], [40, 1]] } },
              "TypewriterConfig": { "1": { "_kNextTest": [1] } } } }
            """);
        using var desk = new Desk();
        UiContext game = Enter(desk, data);
        var watcher = game.Get<MinigameTaskWatcher>();
        desk.Host.Frame(60);
        DBTaskInfo having = Having(30, TaskState.Running);
        // Adds the count of the first step. It has to be in the record before the push, since the
        // watcher looks just once.
        having.Infos[30].CompleteNum.Add(done);
        game.World.PushRecord(MessageId.SyncTasks, having);
        watcher.Tick();
        Assert.Equal(opens, desk.Ui.IsOpen<TypewriterPanel>());
    }

    /// <summary>The talk with somebody, of which the server has heard nothing yet.</summary>
    private DialogueRun Meet(UiContext game, long who)
    {
        // New screens catch the talk that Meet opens. The queue is emptied first, so that a later
        // Heard tells of this talk alone. There has to be a talk: with none the result would be
        // null despite the mark.
        var faces = new Faces();
        game.Get<Encounters>().Screens = faces;
        Heard();
        game.Get<Encounters>().Meet(who);
        return faces.Heard!;
    }

    private static TaskInfo Done(int quest) => new() { TaskId = quest, Status = TaskState.Finish };

    /// <summary>
    /// A whole record with a single quest in it, for the tests in which the others don't matter.
    /// </summary>
    private static DBTaskInfo Having(int quest, TaskState state) =>
        new() { Infos = { [quest] = new TaskInfo { TaskId = quest, Status = state } } };

    /// <summary>
    /// Puts him at 0, 0 in scene 101 under the number 1001, which Arrive uses again to move him.
    /// The world goes by the desk's clock, so time passes for it as the desk's frames do.
    /// </summary>
    private UiContext Enter(Desk desk, GameDataStore data)
    {
        var state = new WorldState(() => desk.Host.Clock.Real) { SceneEntry = Here };
        state.Push(MessageId.OwnEntity, new EntitySelf
        {
            Base = new EntityBase { Uuid = 1001, MovementInfo = new MovementInfo { Pos = new Vec3() } }
        });
        UiContext game = desk.Game(world.Client, state, data);
        // A tick of no length lets the player take his place from the world before a test sends
        // him anywhere, without a step being walked.
        game.Player.Tick(0, default, 0, game.View);
        return game;
    }

    /// <summary>The server puts him somewhere, and the ground comes.</summary>
    private static void Arrive(Desk desk, UiContext game, NavGrid grid, int scene)
    {
        // The scene changes before the place is told, so that the place is understood as one in
        // the new scene. Number 1001 is the one from Enter; with another the movement would be
        // somebody else's.
        game.World.SceneEntry = scene;
        game.World.Push(MessageId.Movement,
            new MovementChangeNtf { Uid = 1001, MovementInfo = new MovementInfo { Pos = new Vec3 { X = 1 } } });
        game.Player.Nav = grid;
        game.View.Map.Show(grid);
        // The ground comes piece by piece, so it gets 20 rounds of streaming, with a frame after
        // each for whatever waits for it.
        for (int i = 0; i < 20; i++)
        {
            game.View.Map.Stream(default);
            desk.Frame();
        }
    }

    /// <summary>Time for him to get wherever he wants.</summary>
    private static void Walk(Desk desk, UiContext game)
    {
        // Sixty steps of 0.05 make three seconds for him, enough for the ways of about 6 in these
        // rules. The frames between let answers and screens keep up. Longer ways need it more than
        // once.
        for (int i = 0; i < 60; i++)
        {
            game.Player.Tick(0.05f, default, 0, game.View);
            desk.Frame();
        }
    }

    /// <summary>What the server has heard of quests since the last time.</summary>
    private string Heard()
    {
        // The last word is one that nobody else says.
        world.Client.Revive();
        // Messages keep their order, so everything sent before Revive is read before it. The code
        // under test must not send a Revive of its own, or the reading would stop too early and
        // leave the rest for the next call.
        var words = new List<string>();
        while (true)
        {
            ScriptedServer.Heard heard = world.Server.Take();
            // Kinds that have no case here are dropped without a word. A test that means to show
            // that something else is not sent needs a case for it first, or it will pass
            // regardless.
            switch (heard.Id)
            {
                case MessageId.Revive:
                    return string.Join(", ", words);
                case MessageId.TriggerTaskEvent:
                    TriggerTaskEventReq happened = Proto.Decode<TriggerTaskEventReq>(heard.Body);
                    words.Add($"event {happened.TaskId} x{happened.GoalCount}");
                    break;
                case MessageId.DeliverTask:
                    // Single allows for one quest in a delivery. Several at once would fail here
                    // and not be counted as one.
                    words.Add($"hand in {Proto.Decode<TaskDeliveryReq>(heard.Body).Req.Single().Id}");
                    break;
                case MessageId.FinishDialogue:
                    words.Add($"talked to {Proto.Decode<ClientNpcInteractReq>(heard.Body).NpcUid}");
                    break;
                case MessageId.TrackTeleport:
                    words.Add($"travel {Proto.Decode<TaskTrackTeleportReq>(heard.Body).TaskId}");
                    break;
            }
        }
    }
}
