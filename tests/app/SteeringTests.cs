/*
 * Drives the player's character step by step and checks where he stands and what the client sends.
 * The nested Steering holds a world, a controller and views on one hand-driven clock: a test adds
 * entities or pushes server messages, gives an order, lets time pass with Go and then reads the
 * position or Heard. The client and its scripted world are shared by the class, and Heard hands
 * out only what was sent since the last call. Tests therefore empty it before they begin, and
 * several do so again at their end. Ground draws small maps for finding ways, and the last test
 * drives quests without any Steering.
 */
using System.Globalization;
using System.Numerics;
using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>How the player's character does what he wants, and what the server hears of him.</summary>
public sealed class SteeringTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>, IAsyncLifetime
{
    /// <summary>
    /// Numbers of entities, not kinds: in the test of the attack button, Door is a second creature.
    /// </summary>
    private const int Self = 1001, Hog = 7, Door = 8;
    /// <summary>
    /// A sixteenth of a second, which a float holds exactly, so adding steps gathers no rounding
    /// error: 0.625 seconds are just ten steps.
    /// </summary>
    private const float Step = 0.0625f;

    /// <summary>
    /// Belongs to the shared world, so no test here disposes of it.
    /// </summary>
    private readonly GameClient _client = world.Client;
    private GameDataStore _data = null!;

    /// <summary>
    /// Runs before each test, as xunit builds a new instance for each.
    /// </summary>
    public async Task InitializeAsync()
    {
        _data = await Desk.OwnAsync();
        // Others may have left something unheard.
        Heard();
    }

    public Task DisposeAsync() => Task.CompletedTask;

    [Fact]
    public void Whoever_lets_somebody_take_him_elsewhere_says_where_he_stands()
    {
        using var desk = new Desk();
        UiContext game = desk.Game(_data, _client);
        game.World.Push(MessageId.OwnEntity,
            new EntitySelf { Base = Steering.Entity(WorldEntity.Player, Self, 1000, new Vector3(3, 0, 4)) });
        // Two seconds with the stick pushed up take him away from where the server last put him,
        // so the old place and the true one differ.
        game.Player.Tick(2, Vector2.UnitY, null!);
        game.Get<Encounters>().Travel(new WorldEntity { Uid = Door }, 102, () => { });
        ScriptedServer.Heard wish = world.Heard().Single(heard => heard.Id == MessageId.NpcInteraction);
        Vec3 at = Proto.Decode<NpcInteractionReq>(wish.Body).Pos;
        Assert.Equal(game.Player.Position, new Vector3(at.X, at.Y, at.Z));
        // Without this the test would also pass if he had never moved.
        Assert.NotEqual(new Vector3(3, 0, 4), game.Player.Position);
    }

    [Fact]
    public void The_stick_needs_no_picture_to_be_touched_and_lets_go_of_whoever_falls()
    {
        // In a raw string with two dollar signs a hole takes two braces, so a third brace in front
        // of Whole is the opening brace of the JSON node itself.
        const string Whole = "\"rt\":[0,0,1,1,0,0,0,0,0.5,0.5]", Ring = "\"rt\":[0.5,0.5,0.5,0.5,0,0,200,200,0.5,0.5]";
        using Desk desk = Desk.With($$"""
            {"nodes":[{{{Whole}},"c":[{"t":"box","cg":[1],"rect":[-1,2]}]},{"p":0,"c":[{"t":"cg"}]},{"p":0,{{Whole}}},
            {"p":0,{{Ring}},"n":"TImage","c":[{"t":"raw"}]}]}
            """, "ui_sys_main_joystickmovewidget");
        UiContext game = desk.Game(_data);
        Assert.True(desk.Ui.Open(new Holder(new JoyStickMoveHud(game))));
        desk.Host.Frame(1);
        // The first finger takes hold of the stick and pulls straight up. However far it goes, the
        // stick's length ends at 1, hence exactly UnitY.
        desk.Host.Input.Press(0, new Vector2(500, 500));
        desk.Frame();
        desk.Host.Input.Move(0, new Vector2(500, 900));
        desk.Frame();
        Assert.Equal(Vector2.UnitY, game.Stick);
        // Another finger taps somebody there meanwhile.
        desk.Host.Input.Press(1, new Vector2(900, 300));
        // The stick belongs to the finger that took it, so neither the press nor the release of a
        // second one may change it.
        desk.Frame();
        desk.Host.Input.Release(1, new Vector2(900, 300));
        desk.Frame();
        Assert.Equal(Vector2.UnitY, game.Stick);
        // The player was never announced to this world, so his number is still 0 and this entity
        // is he. The first finger is still down, and the stick must drop to zero nevertheless.
        game.World.Entities[0] = new WorldEntity { Dead = true };
        desk.Frame();
        Assert.Equal(Vector2.Zero, game.Stick);
    }

    [Fact]
    public void The_attack_button_chooses_the_nearest_creature()
    {
        using var desk = new Desk();
        UiContext game = desk.Game(_data, _client);
        game.World.Push(MessageId.ViewChange, new AoIViewChangeData
        {
            Bases =
            {
                Steering.Entity(WorldEntity.Monster, Hog, 3001, new Vector3(0, 0, 2)),
                Steering.Entity(WorldEntity.Monster, Door, 3001, new Vector3(1, 0, 0)),
            },
        });
        // The farther creature, two metres off, is listed first and already chosen. So neither
        // order nor the present target can explain why the one at one metre is taken.
        game.Player.Select(Hog);
        game.Get<PlayerActions>().AttackNearest();
        Assert.Equal(Door, game.Player.Target);
    }

    [Fact]
    public void A_walk_is_told_at_its_start_four_times_a_second_and_at_its_end()
    {
        using var walk = new Steering(_client, _data, Vector3.Zero);
        // Up on the stick is away from the camera.
        walk.Go(0.625f, new Vector2(0, 1));
        // The stick is let go, and of this whole second only the stop is heard.
        walk.Go(1);
        // Ten steps of walking are told at 0, 0.25 and 0.5 seconds, then comes the stop. At 4.75
        // metres a second he has come about 2.97 metres.
        Assert.Equal(["walk 35", "walk 35", "walk 35", "stop 35"], Heard());
        Assert.Equal(0.625f * 4.75f, walk.Player.Position.Length(), 0.001f);

        // Neither a stick pushed by a tenth nor a goal 0.2 metres away is enough to set him
        // walking, so the server hears nothing.
        walk.Go(1, new Vector2(0.1f, 0));
        walk.Player.MoveTo(walk.Player.Position + new Vector3(0.2f, 0, 0));
        walk.Go(1);
        Assert.Empty(Heard());
    }

    [Fact]
    public void He_fights_whom_he_reaches_and_casts_one_thing_after_another()
    {
        using var fight = new Steering(_client, _data, Vector3.Zero);
        fight.Add(WorldEntity.Monster, Hog, 3001, new Vector3(0, 0, 4));
        fight.Player.Select(Hog);
        fight.Go(2.5f);
        // He walks for about a third of a second, so the walk is told twice, at 0 and at 0.25
        // seconds. He stops 2.3 to 2.6 metres short of the hog and strikes again and again without
        // a further order.
        Assert.Equal(["lock 7", "walk 0", "walk 0", "stop 0", "cast 1000001 at 7", "cast 1000001 at 7", "cast 1000001 at 7"],
            Heard());
        Assert.InRange(fight.Player.Position.Z, 1.4f, 1.7f);

        // While he still chants, the last wish waits.
        SkillRow bolt = _data.Rules.Skill(12011)!, splash = _data.Rules.Skill(10031)!, breath = _data.Rules.Skill(10041)!;
        // The bolt is chanted, so what is wished meanwhile has to wait. Only one wish is kept:
        // breath takes the place of splash, and 10031 is never sent.
        fight.Player.UseSkill(bolt, 0);
        fight.Go(Step);
        fight.Player.UseSkill(splash, 0);
        fight.Go(Step);
        fight.Player.UseSkill(breath, 0);
        fight.Go(0.5f);
        Assert.Equal(["lock 7", "cast 12011 at 7", "lock 7", "cast 10041 at 7"], Heard());

        // With nobody there it falls before his feet.
        fight.World.Entities.Remove(Hog);
        // With the hog gone the skill is sent at once, inside UseSkill, with 0 for a target and no
        // lock before it.
        fight.Player.UseSkill(splash, 0);
        Assert.Equal(["cast 10031 at 0"], Heard());

        // One who was only out of sight is still meant.
        fight.Go(1);
        Assert.Empty(Heard());
        fight.Add(WorldEntity.Monster, Hog, 3001, new Vector3(0, 0, 4));
        fight.Go(Step * 2);
        Assert.Equal(["cast 1000001 at 7"], Heard());

        // A door may take its time.
        fight.Add(WorldEntity.Npc, Door, 4001, fight.Player.Position);
        fight.Player.Select(Door);
        fight.Go(3.5f);
        Assert.Equal(["enter 8", "enter 8"], Heard());
    }

    [Fact]
    public void Who_was_talked_to_is_left_in_peace()
    {
        using var visit = new Steering(_client, _data, Vector3.Zero);
        var reached = new List<long>();
        visit.Player.NpcReached += reached.Add;
        // A local npc is filed under its negated number, so 30 is chosen as -30.
        visit.World.SetLocalNpc(30, 2001, 5, 0, 0, 0);
        visit.World.SetLocalNpc(31, 2002, 0, 0, 5, 0);
        visit.Player.Select(-30);
        visit.Go(1);
        // A second would carry him 4.75 metres, but he stops about three metres before the npc at
        // x = 5, facing it.
        Assert.Equal((2, 90), (MathF.Round(visit.Player.Position.X), visit.Player.Face));
        visit.Go(1, new Vector2(-1, 0));
        Vector3 away = visit.Player.Position;
        // Choosing the same npc again after walking off neither leads him back nor counts as
        // reaching it.
        visit.Player.Select(-30);
        visit.Go(1);
        Assert.Equal(away, visit.Player.Position);
        // Once he has been to somebody else, the first may be visited again. The list therefore
        // holds -30 twice, with nothing from the repeated choice in between.
        foreach (long next in (long[])[-31, -30])
        {
            visit.Player.Select(next);
            visit.Go(3);
        }
        Assert.Equal([-30, -31, -30], reached);
    }

    [Fact]
    public void Whoever_went_through_a_gate_does_not_turn_back_to_it()
    {
        using var walk = new Steering(_client, _data, Vector3.Zero);
        walk.Add(WorldEntity.Npc, Door, 4001, new Vector3(0, 0, 2));
        walk.Player.Select(Door);
        walk.Go(1);
        // Two metres are near enough for a gate: it is asked for without any walk.
        Assert.Equal(["enter 8"], Heard());
        // The server sets him down 28 metres and more from the gate. The order has to end with
        // that, or he would set out for the gate again and be heard walking.
        walk.World.Push(MessageId.Movement,
            new MovementChangeNtf { Uid = Self, MovementInfo = new MovementInfo { Pos = new Vec3 { X = 30 } } });
        walk.Go(1);
        Assert.Equal(new Vector3(30, 0, 0), walk.Player.Position);
        Assert.Empty(Heard());
    }

    /// <summary>Somebody else may have the hog's number there.</summary>
    [Theory]
    [InlineData("walks")]
    [InlineData("fights")]
    [InlineData("walks up to cast")]
    [InlineData("casts the next thing soon")]
    public void Whatever_he_was_about_to_do_ends_with_the_place(string deed)
    {
        using var walk = new Steering(_client, _data, Vector3.Zero);
        // Twenty metres are too far for the bolt, so in that case he is still on his way when the
        // place changes. In the others the hog stands close by.
        walk.Add(WorldEntity.Monster, Hog, 3001, new Vector3(0, 0, deed == "walks up to cast" ? 20 : 2));
        SkillRow bolt = _data.Rules.Skill(12011)!, breath = _data.Rules.Skill(10041)!;
        if (deed == "walks")
            walk.Player.MoveTo(new Vector3(9, 0, 0));
        else if (deed == "fights")
            walk.Player.Select(Hog);
        else
            walk.Player.UseSkill(bolt, 30);
        // A quarter of a second lets the deed begin without ending it.
        walk.Go(Step * 4);
        if (deed == "casts the next thing soon")
            walk.Player.UseSkill(breath, 0);
        // Makes sure that something had really begun, or there would be nothing to break off.
        Assert.NotEmpty(Heard());

        walk.Player.Nav = null;
        var there = new Vector3(30, 0, 30);
        // The new hog has the old number and stands one metre from where he lands. An order left
        // over would therefore show at once as a lock or a cast.
        walk.Add(WorldEntity.Monster, Hog, 3001, there + Vector3.UnitX);
        var put = new MovementInfo { Pos = new Vec3 { X = there.X, Z = there.Z } };
        walk.World.Push(MessageId.Movement, new MovementChangeNtf { Uid = Self, MovementInfo = put });
        walk.Go(4);
        Assert.Equal(there, walk.Player.Position);
        // A stop may still be told, as it only ends the old walk.
        Assert.DoesNotContain(Heard(), word => !word.StartsWith("stop", StringComparison.Ordinal));
    }

    [Fact]
    public async Task He_goes_around_what_is_in_the_way_and_turns_back_at_once()
    {
        NavGrid grid = (await _data.LoadNavAsync(101))!;
        // Puts a point on the ground of the map. It throws where nobody can walk, so a badly
        // chosen point fails at once.
        Vector3 At(float x, float z) => new(x, grid.WalkHeight(x, z, 0)!.Value, z);
        // The harbour's fountain is between him and the hog.
        using var chase = new Steering(_client, _data, At(46, 38));
        chase.Player.Nav = grid;
        chase.Add(WorldEntity.Monster, Hog, 3001, At(46, 56));
        chase.Player.Select(Hog);
        chase.Go(0.5f);
        Assert.NotEqual(At(46, 38), chase.Player.Position);
        // Walking back breaks off the chase, and choosing the hog once more must take it up again.
        // A quarter of a second later he has to be nearer to it than before, without first
        // finishing the way back.
        chase.Player.MoveTo(At(46, 30));
        chase.Go(0.25f);
        float before = chase.Player.Position.Z;
        chase.Player.Select(Hog);
        chase.Go(0.25f);
        Assert.True(chase.Player.Position.Z > before);
        // The hog is 18 metres from the start, and the way around is longer. At 4.75 metres a
        // second, eight seconds leave room for it.
        chase.Go(8);
        Assert.InRange(Vector3.Distance(chase.Player.Position, At(46, 56)), 2, 2.7f);
    }

    /// <summary>He turns a little before each corner, and would be held by the next tree.</summary>
    [Fact]
    public void Whoever_walks_between_single_trees_arrives()
    {
        using var walk = new Steering(_client, _data, new Vector3(4.5f, 0, 0.5f));
        // Strings are rows along z and characters are columns along x. The start is in the fifth
        // column of the first row, the goal in the fourth of the last, and several trees between
        // them touch only at their corners.
        walk.Player.Nav = Ground("........", "...T....", "....T...", "...T.T..", "........", "......T.", ".T......", "........");
        walk.Go(Step);
        var goal = new Vector3(3.5f, 0, 7.5f);
        walk.Player.MoveTo(goal);
        // Four seconds are enough for 19 metres, while the goal is little more than seven away. If
        // he isn't there by then, he is stuck and not late.
        walk.Go(4);
        Assert.InRange(Vector3.Distance(walk.Player.Position, goal), 0, 0.3f);
        Heard();
    }

    [Fact]
    public void Nobody_is_led_between_two_trees_that_touch()
    {
        // The four trees form a slanting line that cuts off the corner where the way begins. Their
        // cells meet only at the corners.
        NavGrid ground = Ground("...T....", "..T.....", ".T......", "T.......", "........", "........", "........", "........");
        Vector3 from = new(0.5f, 0, 0.5f), to = new(7.5f, 0, 7.5f);
        Assert.Null(PathFinder.Find(ground, from, to));
        // The same ground has a way once slips are allowed, so it was the touching corners alone
        // that closed it.
        Assert.NotNull(PathFinder.Find(ground, from, to, slips: true));
    }

    [Fact]
    public void Whoever_wants_to_buy_comes_to_the_counter_though_no_way_leads_behind_it()
    {
        const long keeper = -30;
        Vector3 start = new(1.5f, 0, 4.5f), counter = new(6.5f, 0, 4.5f);
        using var walk = new Steering(_client, _data, start);
        // The cell of the counter has walls on all sides, so no way can end in it. The start lies
        // in a pocket that opens only to the left, so he must first walk away from the counter to
        // get around the long wall.
        walk.Player.Nav = Ground("........", ".WWW....", "...W....", "...W.WWW", "...W.W.W", "...W.WWW", ".WWW....", "........");
        walk.World.SetLocalNpc(30, 2001, counter.X, 0, counter.Z, 0);
        walk.Go(Step);
        walk.Player.Select(keeper);
        walk.Go(6);
        // The nearest open ground, in the fifth column, is about two metres from the keeper. To be
        // reached, somebody need not be stood beside.
        Assert.True(walk.Player.HasReached(keeper));
        // The same when he is led to where the keeper should be.
        walk.Add(WorldEntity.Player, Self, 1000, start);
        // The entity alone carries the new place. The higher version is what tells the controller
        // that the server has set him down again.
        walk.World.SelfPlacedVersion++;
        walk.Go(Step);
        walk.Player.MoveTo(counter);
        walk.Go(6);
        Assert.InRange(Vector3.Distance(walk.Player.Position, counter), 0, 3);
        Heard();
    }

    [Fact]
    public void Wherever_the_server_puts_him_he_stands_also_when_he_had_just_arrived()
    {
        Vector3 start = new(0.5f, 0, 1.5f), thrown = new(2.5f, 0, 5.5f), goal = new(7.5f, 0, 1.5f);
        using var walk = new Steering(_client, _data, start);
        walk.Player.Nav = Ground("........", "........", "........", "........", "........", "........", "........", "........");
        // The goal is at most seven metres off, about one and a half seconds. After one second he
        // is still walking, after four he has arrived, and being put elsewhere must hold in both
        // cases.
        foreach (float time in (float[])[1, 4])
        {
            walk.Player.MoveTo(goal);
            walk.Go(time);
            walk.Add(WorldEntity.Player, Self, 1000, thrown);
            walk.World.SelfPlacedVersion++;
            walk.Go(1);
            // A second has passed since he was put there. A goal left over would have drawn him
            // away, and OnHisWay would still be true.
            Assert.Equal((thrown, false), (walk.Player.Position, walk.Player.OnHisWay));
        }
        Heard();
    }

    /// <summary>A server may put him anywhere.</summary>
    [Fact]
    public async Task Whoever_stands_in_a_wall_gets_out_of_it()
    {
        NavGrid grid = (await _data.LoadNavAsync(101))!;
        var wall = new Vector3(54.5f, 0, 41.5f);
        // Having no height to walk on is what marks this spot as closed. If the map changed here,
        // the test would say so and not pass for nothing.
        Assert.Null(grid.WalkHeight(wall.X, wall.Z, 0));
        using var walk = new Steering(_client, _data, wall);
        walk.Player.Nav = grid;
        walk.Go(1, new Vector2(0, 1));
        // It doesn't matter where he comes out, as long as one can walk there.
        Assert.NotNull(grid.WalkHeight(walk.Player.Position.X, walk.Player.Position.Z, 0));
    }

    /// <summary>A server may know nothing of heights.</summary>
    [Fact]
    public async Task Whoever_is_put_high_above_the_ground_walks_on_it()
    {
        NavGrid grid = (await _data.LoadNavAsync(101))!;
        // Thirty metres up, over a spot where one can walk.
        using var walk = new Steering(_client, _data, new Vector3(46, 30, 56));
        walk.Player.Nav = grid;
        walk.Go(1, new Vector2(0, 1));
        Vector3 at = walk.Player.Position;
        Assert.NotEqual(56, at.Z);
        // WalkHeight is asked with his own height, and must give that height back: he is on the
        // ground and no longer in the air.
        Assert.Equal(grid.WalkHeight(at.X, at.Z, at.Y), at.Y);
    }

    [Theory]
    [InlineData(float.NaN, 0)]
    [InlineData(float.PositiveInfinity, 0)]
    [InlineData(3e30f, 0)]
    [InlineData(1, float.NaN)]
    public void A_place_that_is_no_place_moves_nobody(float x, float face)
    {
        // The case of 3e30 is a finite number, but its square is beyond what a float can hold, so
        // distances reckoned from it become infinite. In the last case the place is good and only
        // the angle isn't a number, and still he isn't moved.
        using var walk = new Steering(_client, _data, new Vector3(5, 0, 5));
        walk.Add(WorldEntity.Monster, Hog, 3001, new Vector3(9, 0, 9));
        walk.Go(1);
        foreach (int who in (int[])[Self, Hog])
            walk.World.Push(MessageId.Movement,
                new MovementChangeNtf { Uid = who, MovementInfo = new MovementInfo { Pos = new Vec3 { X = x }, Face = face } });
        walk.Go(1);
        Assert.Equal(new Vector3(5, 0, 5), walk.Player.Position);
        // A sum is not finite as soon as one part of it isn't, so one check covers both the
        // placement and the place shown of each view.
        Assert.All(walk.Views,
            view => Assert.True(float.IsFinite(view.Object.Placement.World.GetDeterminant() + view.Shown.Length())));
        // He must not be left stuck either: the stick still moves him.
        walk.Go(1, new Vector2(1, 0));
        Assert.NotEqual(new Vector3(5, 0, 5), walk.Player.Position);
        Heard();
    }

    [Fact]
    public void Whoever_is_only_turned_stays_where_he_has_gone()
    {
        using var walk = new Steering(_client, _data, new Vector3(5, 0, 5));
        walk.Go(1, new Vector2(1, 0));
        Vector3 there = walk.Player.Position;
        // The message has an angle but no Pos. Were that read as the origin, he would be thrown
        // back to zero.
        walk.World.Push(MessageId.Movement, new MovementChangeNtf { Uid = Self, MovementInfo = new MovementInfo { Face = 90 } });
        walk.Go(Step);
        Assert.Equal((there, 90), (walk.Player.Position, walk.Player.Face));
        Heard();
    }

    /// <summary>Whatever the server says: he tells it himself where he looks, and it may refuse another angle.</summary>
    [Theory]
    [InlineData(-90, 270)]
    [InlineData(725, 5)]
    [InlineData(-1e-6f, 0)]
    public void He_looks_somewhere_within_one_turn(float told, float face)
    {
        using var walk = new Steering(_client, _data, default);
        walk.World.Push(MessageId.Movement,
            new MovementChangeNtf { Uid = Self, MovementInfo = new MovementInfo { Pos = new Vec3(), Face = told } });
        walk.Go(Step);
        // Whole turns are taken off or added: -90 becomes 270 and 725 becomes 5. A tiny negative
        // angle is the trap, since 360 less a millionth rounds to 360 as a float, and must come
        // out as 0.
        Assert.Equal(face, walk.Player.Face);
        Assert.Equal(face, Angles.Of(Angles.Direction(told)), 0.001f);
    }

    [Fact]
    public void Quests_tell_where_he_is_and_bring_those_who_wait_for_him()
    {
        // Quest 5 needs an npc and an area in place 101. Quest 8 points to place 102, and quest 9
        // to a point 99 that place 101 doesn't have.
        var rules = GameRules.Parse("""
            {"tasks": {
              "5": {"n": "Side", "pt": [[104003, 101, 70], [104001, 30, 101, 3005]], "tr": [["1", "101", "42"]]},
              "8": {"n": "Lost", "ty": 1, "pt": [[309002, 77]], "tr": [["1", "102", "43"]]},
              "9": {"n": "Main", "ty": 1, "pt": [[104002, 3001, 5]], "tr": [["1", "101", "99"]], "de": [2, 2008]}},
             "places": {"101": {"tp": {"30": [2013, 1, 0, 2, 90, [5]]}, "rg": {"70": [1, 0, 0, 0, 4, 4, 0]},
               "pt": {"42": [6, 0, 7]}}}}
            """);
        // Time passes only where Wait steps this clock, so the counts of repeated messages below
        // are exact.
        var clock = new Clock();
        var state = new WorldState(() => clock.Real) { SceneEntry = 101 };
        state.Push(MessageId.OwnEntity, new EntitySelf { Base = new EntityBase { Uuid = Self } });
        var driver = new QuestDriver(_client, state, rules, clock);
        void Have(params (int Id, int Status)[] quests)
        {
            var tasks = new DBTaskInfo();
            foreach (var (id, status) in quests)
                tasks.Infos[id] = new TaskInfo { TaskId = id, Status = (TaskState)status };
            state.PushRecord(MessageId.SyncTasks, tasks);
        }
        void Wait(double seconds, Vector3 at)
        {
            // The clock goes first, so that each tick already sees the new time.
            for (double time = 0; time < seconds; time += 0.25)
            {
                clock.Step(0.25);
                driver.Tick(0.25f, at);
            }
        }

        Have((5, 2), (8, 2), (9, 2), (6, 2));
        // Quest 6 is not in the rules and is left out. The two with "ty" 1 come before Side,
        // though its number is the lowest.
        Assert.Equal(["Lost", "Main", "Side"], driver.Quests().Select(quest => quest.Row.Name));
        // As long as nothing changes the same list is handed out, not a new one for each call.
        Assert.Same(driver.Quests(), driver.Quests());
        // He is fifty metres up and still counts as inside area 70, so height plays no part. Both
        // messages are repeated while the quests stay as they are.
        Wait(5, new Vector3(1, 50, 1));
        Assert.Equal(["plot 77", "area 70", "plot 77", "area 70"], Heard());
        // He has left the area, so it is told no more, while the plot, which asks for no place,
        // is.
        Wait(5, new Vector3(3, 0, 0));
        Assert.Equal(["plot 77"], Heard());
        // The driver has put npc 30 into the world for quest 5, and talking to it gives that
        // quest's dialogue, 3005.
        Assert.Equal((3005, 5), (driver.TalkDialogue(state.Entities[-30], out long task), task));
        // The first quest that goes on here names a place that nobody knows.
        Assert.Null(driver.TrackedPoint());

        // Main now has status 3 and waits to be handed in, so its unknown point no longer stands
        // in the way and Side's point 42 is used. Template 2008 is the one that takes Main.
        Have((5, 2), (9, 3));
        Assert.Equal(new Vector3(6, 0, 7), driver.TrackedPoint());
        Assert.Equal("Main", Assert.Single(driver.HandInsAt(new WorldEntity { TemplateId = 2008 })).Name);
        // With quest 5 no longer at status 2, nobody needs the npc, and a later tick takes it out
        // of the world.
        Have((5, 4));
        Wait(0.5, default);
        Assert.False(state.Entities.ContainsKey(-30));
    }

    /// <summary>What the client has said since the last time.</summary>
    private List<string> Heard() => [.. world.Heard().Select(heard => heard.Id switch
    {
        MessageId.Walk when Proto.Decode<WalkReq>(heard.Body) is var walk =>
            string.Create(CultureInfo.InvariantCulture, $"{(walk.BStop ? "stop" : "walk")} {walk.Face:0}"),
        MessageId.CastSkill when Proto.Decode<CastSkillReq>(heard.Body) is var cast => $"cast {cast.SkillId} at {cast.TargetId}",
        MessageId.LockEnemy => $"lock {Proto.Decode<LockEnemyReq>(heard.Body).EnemyId}",
        MessageId.EnterArea => $"area {Proto.Decode<ClientEnterAreaReq>(heard.Body).AreaId}",
        MessageId.PlotEnd => $"plot {Proto.Decode<PlotActingEndReq>(heard.Body).PlotId}",
        MessageId.NpcInteraction => $"enter {Proto.Decode<NpcInteractionReq>(heard.Body).NpcUid}",
        _ => "",
    }).Where(word => word.Length > 0)];

    /// <summary>Flat, eight metres on each side. Where a dot is one can walk.</summary>
    private static NavGrid Ground(params string[] rows)
    {
        // Sixty-four bytes of head, then four for each of the 8 by 8 cells.
        byte[] file = new byte[64 + 8 * 8 * 4];
        foreach (var (at, value) in ((int, int)[])[(20, 8), (24, 8), (28, 8), (48, 64)])
            BitConverter.TryWriteBytes(file.AsSpan(at), value);
        // Row 3, column 5 is cell 29 and starts at byte 180. Any character but a dot closes a
        // cell, so T and W differ only for the reader. Eight rows of at least eight characters are
        // needed, or the index runs out.
        for (int i = 0; i < 8 * 8; i++)
            file[64 + i * 4] = (byte)(rows[i / 8][i % 8] == '.' ? 0x80 : 0);
        return new NavGrid(file);
    }

    /// <summary>A character in a world without a window, whose time runs as the test wants.</summary>
    private sealed class Steering : IDisposable
    {
        private readonly Host _host = new(new ContentFiles("none", "none"), new Settings(null));
        private readonly GameDataStore _data;
        private readonly WorldView _view;

        /// <summary>
        /// The world takes its time from the host's clock, which moves only in Go. The one step at
        /// the end lets the views and the controller take in the player before a test gives orders.
        /// </summary>
        public Steering(GameClient client, GameDataStore data, Vector3 at)
        {
            _data = data;
            _view = new WorldView(_host);
            World = new WorldState(() => _host.Clock.Real);
            Player = new PlayerController(client, World, _host.Clock);
            World.Push(MessageId.OwnEntity, new EntitySelf { Base = Entity(WorldEntity.Player, Self, 1000, at) });
            Go(Step);
        }

        public WorldState World { get; }

        public PlayerController Player { get; }

        public IEnumerable<UnitView> Views => _view.Views;

        /// <summary>
        /// The client is left alone, because it came from outside and other tests still need it.
        /// </summary>
        public void Dispose() => _host.Dispose();

        public void Add(int kind, int uid, int template, Vector3 at) =>
            World.Push(MessageId.ViewChange, new AoIViewChangeData { Bases = { Entity(kind, uid, template, at) } });

        /// <summary>
        /// Lets time pass in whole steps, so a part of a step counts as a full one and 0 seconds
        /// run none. In each step the host moves the clock before the player ticks. Views are
        /// matched with the world before the first step, so that he finds those just added, and
        /// again after the last, so that a test sees the outcome.
        /// </summary>
        public void Go(float seconds, Vector2 stick = default)
        {
            _view.Sync(World, _data, Player.Position, 0, 0);
            for (float time = 0; time < seconds; time += Step)
            {
                _host.Frame(Step);
                Player.Tick(Step, stick, _view);
            }
            _view.Sync(World, _data, Player.Position, 0, Player.Face);
        }

        /// <summary>
        /// Static, as tests without a Steering push such entities too. It sets no angle.
        /// </summary>
        public static EntityBase Entity(int kind, int uid, int template, Vector3 at) => new()
        {
            Uuid = (ulong)uid,
            EntityType = kind,
            EntityTemplateID = (ulong)template,
            MovementInfo = new MovementInfo { Pos = new Vec3 { X = at.X, Y = at.Y, Z = at.Z } },
        };
    }
}
