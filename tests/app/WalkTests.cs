/*
 * Checks how the player gets about by stick, towards a spot or after somebody, and what he does
 * when the server places or turns him. Most tests build a Walker, give its player a grid, let time
 * run with Go and look where he stands; others ask PathFinder or the stick's widget directly.
 * Grids come from scenes 101 and 102 or from Ground, where a text's column is x and its row is z.
 */
using System.Numerics;
using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>By stick, by tap and around what stands there, and where the server puts somebody.</summary>
public sealed class WalkTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>, IAsyncLifetime
{
    private const int Self = Walker.Self, Hog = 7;
    private const float Step = Walker.Step;

    private GameDataStore _data = null!;

    /// <summary>
    /// xunit awaits this before each test, on a new instance, so _data is set when a test reads it.
    /// </summary>
    public async Task InitializeAsync() => _data = await Desk.OwnAsync();

    public Task DisposeAsync() => Task.CompletedTask;

    [Fact]
    public void A_walk_is_told_at_its_start_four_times_a_second_and_at_its_end()
    {
        using var walk = new Walker(world, _data, Vector3.Zero);
        // Up on the stick is away from the camera.
        walk.Go(0.625f, new Vector2(0, 1));
        // Letting go of the stick gives the stop. The 0.625 seconds before it are told at 0, 0.25
        // and 0.5, which makes the three walks.
        walk.Go(1);
        Assert.Equal(["walk 35", "walk 35", "walk 35", "stop 35"], walk.Heard());
        Assert.Equal(0.625f * 4.75f, walk.Player.Position.Length(), 0.001f);

        // A stick at 0.1 and a goal 0.2 away are both too little to set off for. Heard gives what
        // came since it was last asked.
        walk.Go(1, new Vector2(0.1f, 0));
        walk.Player.MoveTo(walk.Player.Position + new Vector3(0.2f, 0, 0));
        walk.Go(1);
        Assert.Empty(walk.Heard());
    }

    [Fact]
    public void The_stick_needs_no_picture_to_be_touched_and_lets_go_of_whoever_falls()
    {
        // In the raw string below double braces are filled in, and a third one before them belongs
        // to the JSON.
        const string Whole = "\"rt\":[0,0,1,1,0,0,0,0,0.5,0.5]", Ring = "\"rt\":[0.5,0.5,0.5,0.5,0,0,200,200,0.5,0.5]";
        using Desk desk = Desk.With($$"""
            {"nodes":[{{{Whole}},"c":[{"t":"box","cg":[1],"rect":[-1,2]}]},{"p":0,"c":[{"t":"cg"}]},{"p":0,{{Whole}}},
            {"p":0,{{Ring}},"n":"TImage","c":[{"t":"raw"}]}]}
            """, "ui_sys_main_joystickmovewidget");
        UiContext game = desk.Game(_data);
        Assert.True(desk.Ui.Open(new Holder(new JoyStickMoveHud(game))));
        desk.Host.Frame(1);
        desk.Host.Input.Press(0, new Vector2(500, 500));
        desk.Frame();
        // A pull of 400 is more than the stick's full way, so it is cut to length 1.
        desk.Host.Input.Move(0, new Vector2(500, 900));
        desk.Frame();
        Assert.Equal(Vector2.UnitY, game.Stick);
        // Another finger taps somebody there meanwhile.
        desk.Host.Input.Press(1, new Vector2(900, 300));
        desk.Frame();
        desk.Host.Input.Release(1, new Vector2(900, 300));
        desk.Frame();
        Assert.Equal(Vector2.UnitY, game.Stick);
        // Nobody has logged in, so the player's own id is 0 here. The first finger is still down,
        // so it is his death that frees the stick.
        game.World.Entities[0] = new WorldEntity { Dead = true };
        desk.Frame();
        Assert.Equal(Vector2.Zero, game.Stick);
    }

    [Fact]
    public async Task Ways_lead_around_what_stands_there_and_every_step_can_be_walked()
    {
        GameDataStore data = await Desk.OwnAsync();
        NavGrid grid = (await data.LoadNavAsync(101))!;
        // Across the harbour's square: its fountain is in between.
        Vector3 from = new(46, grid.WalkHeight(46, 34, 0)!.Value, 34), to = new(46, grid.WalkHeight(46, 56, 0)!.Value, 56);
        // The straight line has to be blocked, or a way around would prove nothing.
        Assert.False(grid.CanWalk(from.X, from.Y, from.Z, to.X, to.Z, out _));

        List<Vector3> way = PathFinder.Find(grid, from, to)!;
        Vector3 at = from;
        foreach (Vector3 next in way)
        {
            Assert.True(grid.CanWalk(at.X, at.Y, at.Z, next.X, next.Z, out _), $"from {at} to {next}");
            at = next;
        }
        Assert.InRange(Vector3.Distance(at, to), 0, 1.5f);
        Assert.Null(PathFinder.Find(grid, from, new Vector3(-50, 0, -50)));
    }

    [Theory]
    [InlineData(50, 40)]
    [InlineData(50.5f, 48.5f)]
    public async Task Who_wants_onto_the_bridge_does_not_end_below_it(float x, float z)
    {
        NavGrid grid = (await (await Desk.OwnAsync()).LoadNavAsync(102))!;
        // Two floors lie above each other. The last argument is the height to look near, so -3
        // finds the lower one. The second case starts straight below the goal, where height alone
        // makes the difference.
        Vector3 at = new(x, grid.WalkHeight(x, z, -3)!.Value, z);
        Assert.True(at.Y < -3);
        foreach (Vector3 next in PathFinder.Find(grid, at, new Vector3(50.5f, 0, 48.5f))!)
        {
            Assert.True(grid.CanWalk(at.X, at.Y, at.Z, next.X, next.Z, out float height), $"from {at} to {next}");
            // Carries on the height that CanWalk found, not the way's own, so a way that stays
            // below fails the last check.
            at = next with { Y = height };
        }
        Assert.Equal(new Vector3(50.5f, 0, 48.5f), at);
    }

    [Fact]
    public async Task He_goes_around_what_is_in_the_way_and_turns_back_at_once()
    {
        NavGrid grid = (await _data.LoadNavAsync(101))!;
        Vector3 At(float x, float z) => new(x, grid.WalkHeight(x, z, 0)!.Value, z);
        // The harbour's fountain is between him and the hog.
        using var chase = new Walker(world, _data, At(46, 38));
        chase.Player.Nav = grid;
        chase.Add(WorldEntity.Monster, Hog, 3001, At(46, 56));
        chase.Player.Select(Hog);
        chase.Go(0.5f);
        Assert.True(chase.Player.Position != At(46, 38), "He doesn't set off.");
        // Sends him away from the hog, so that choosing it again has to turn him in the middle of
        // a walk.
        chase.Player.MoveTo(At(46, 30));
        chase.Go(0.25f);
        float before = chase.Player.Position.Z;
        chase.Player.Select(Hog);
        chase.Go(0.25f);
        Assert.True(chase.Player.Position.Z > before, "He doesn't turn back.");
        // At 4.75 metres a second this is time for 38 metres, enough for the detour. He stops
        // short of the hog, not on it.
        chase.Go(8);
        Assert.InRange(Vector3.Distance(chase.Player.Position, At(46, 56)), 2, 2.7f);
    }

    /// <summary>He turns a little before each corner, and would be held by the next tree.</summary>
    [Fact]
    public void Whoever_walks_between_single_trees_arrives()
    {
        using var walk = new Walker(world, _data, new Vector3(4.5f, 0, 0.5f));
        // The straight line runs into the tree in row 2, column 4, and two more stand to both
        // sides of it in the next row.
        walk.Player.Nav = Ground("........", "...T....", "....T...", "...T.T..", "........", "......T.", ".T......", "........");
        walk.Go(Step);
        var goal = new Vector3(3.5f, 0, 7.5f);
        walk.Player.MoveTo(goal);
        walk.Go(4);
        Assert.InRange(Vector3.Distance(walk.Player.Position, goal), 0, 0.3f);
    }

    [Fact]
    public void Nobody_is_led_between_two_trees_that_touch()
    {
        // The trees cut off the corner where he starts and touch only at their own corners. With
        // slips a way may pass between such corners.
        NavGrid ground = Ground("...T....", "..T.....", ".T......", "T.......", "........", "........", "........", "........");
        Vector3 from = new(0.5f, 0, 0.5f), to = new(7.5f, 0, 7.5f);
        Assert.Null(PathFinder.Find(ground, from, to));
        Assert.NotNull(PathFinder.Find(ground, from, to, slips: true));
    }

    [Fact]
    public void A_tap_on_a_wall_leads_to_the_nearest_spot_where_one_can_stand()
    {
        using var walk = new Walker(world, _data, new Vector3(0.5f, 0, 4.5f));
        walk.Player.Nav = Ground("........", "........", "..WWWWW.", "..WWWWW.", "..WWWWW.", "..WWWWW.", "..WWWWW.", "........");
        walk.Go(Step);
        // The goal is in the wall's last column, 6. Free ground is nearest in column 7, on the far
        // side, whose middle is half a metre from the spot checked below, so he has to go round.
        walk.Player.MoveTo(new Vector3(6.5f, 0, 4.5f));
        walk.Go(6);
        Vector3 at = walk.Player.Position;
        Assert.True(Vector3.Distance(at, new Vector3(7, 0, 4.5f)) < 0.6f, $"He ends at {at}, and not behind the wall.");
    }

    [Fact]
    public void Whoever_wants_to_buy_comes_to_the_counter_though_no_way_leads_behind_it()
    {
        const long keeper = -30;
        Vector3 start = new(1.5f, 0, 4.5f), counter = new(6.5f, 0, 4.5f);
        using var walk = new Walker(world, _data, start);
        walk.Player.Nav = Ground("........", ".WWW....", "...W....", "...W.WWW", "...W.W.W", "...W.WWW", ".WWW....", "........");
        // NPC 30 is chosen by the id -30. His cell, row 4 and column 6, is walled in on all sides.
        walk.World.SetLocalNpc(30, 2001, counter.X, 0, counter.Z, 0);
        walk.Go(Step);
        walk.Player.Select(keeper);
        walk.Go(6);
        Assert.True(walk.Player.HasReached(keeper));
        // The same when he is led to where the keeper should be.
        walk.Add(WorldEntity.Player, Self, 1000, start);
        // The raised version makes the next step take over the place just written, here the start.
        walk.World.SelfPlacedVersion++;
        walk.Go(Step);
        walk.Player.MoveTo(counter);
        walk.Go(6);
        Assert.InRange(Vector3.Distance(walk.Player.Position, counter), 0, 3);
    }

    [Fact]
    public void Wherever_the_server_puts_him_he_stands_also_when_he_had_just_arrived()
    {
        Vector3 start = new(0.5f, 0, 1.5f), thrown = new(2.5f, 0, 5.5f), goal = new(7.5f, 0, 1.5f);
        using var walk = new Walker(world, _data, start);
        walk.Player.Nav = Ground("........", "........", "........", "........", "........", "........", "........", "........");
        // The goal is 7 metres off, about 1.5 seconds. After 1 second he is under way, after 4 he
        // has arrived, and both times the old walk must be forgotten.
        foreach (float time in (float[])[1, 4])
        {
            walk.Player.MoveTo(goal);
            walk.Go(time);
            walk.Add(WorldEntity.Player, Self, 1000, thrown);
            walk.World.SelfPlacedVersion++;
            walk.Go(1);
            Assert.Equal((thrown, false), (walk.Player.Position, walk.Player.OnHisWay));
        }
    }

    /// <summary>A server may put him anywhere.</summary>
    [Fact]
    public async Task Whoever_stands_in_a_wall_gets_out_of_it()
    {
        NavGrid grid = (await _data.LoadNavAsync(101))!;
        var wall = new Vector3(54.5f, 0, 41.5f);
        Assert.Null(grid.WalkHeight(wall.X, wall.Z, 0));
        using var walk = new Walker(world, _data, wall);
        walk.Player.Nav = grid;
        walk.Go(1, new Vector2(0, 1));
        Assert.NotNull(grid.WalkHeight(walk.Player.Position.X, walk.Player.Position.Z, 0));
    }

    /// <summary>A server may know nothing of heights.</summary>
    [Fact]
    public async Task Whoever_is_put_high_above_the_ground_walks_on_it()
    {
        NavGrid grid = (await _data.LoadNavAsync(101))!;
        using var walk = new Walker(world, _data, new Vector3(46, 30, 56));
        walk.Player.Nav = grid;
        walk.Go(1, new Vector2(0, 1));
        Vector3 at = walk.Player.Position;
        Assert.NotEqual(56, at.Z);
        // Asked near his own height, the grid must give back exactly that height, so he stands on
        // its ground.
        Assert.Equal(grid.WalkHeight(at.X, at.Z, at.Y), at.Y);
    }

    [Theory]
    [InlineData(float.NaN, 0)]
    [InlineData(float.PositiveInfinity, 0)]
    [InlineData(3e30f, 0)]
    [InlineData(1, float.NaN)]
    public void A_place_that_is_no_place_moves_nobody(float x, float face)
    {
        using var walk = new Walker(world, _data, new Vector3(5, 0, 5));
        walk.Add(WorldEntity.Monster, Hog, 3001, new Vector3(9, 0, 9));
        walk.Go(1);
        // 3e30 is finite, but its square overflows a float. In the last case the place is good and
        // the angle is not, and still he isn't moved: the message counts as a whole or not at all.
        foreach (int who in (int[])[Self, Hog])
            walk.World.Push(MessageId.Movement,
                new MovementChangeNtf { Uid = who, MovementInfo = new MovementInfo { Pos = new Vec3 { X = x }, Face = face } });
        walk.Go(1);
        Assert.Equal(new Vector3(5, 0, 5), walk.Player.Position);
        Assert.All(walk.Views,
            view => Assert.True(float.IsFinite(view.Object.Placement.World.GetDeterminant() + view.Shown.Length())));
        // He must still be able to walk, so nothing of the bad message may linger in his position.
        walk.Go(1, new Vector2(1, 0));
        Assert.NotEqual(new Vector3(5, 0, 5), walk.Player.Position);
    }

    [Fact]
    public void Whoever_is_only_turned_stays_where_he_has_gone()
    {
        using var walk = new Walker(world, _data, new Vector3(5, 0, 5));
        walk.Go(1, new Vector2(1, 0));
        Vector3 there = walk.Player.Position;
        // No Pos means no word about the place. It must neither count as 0, 0, 0 nor take him back
        // to where he started.
        walk.World.Push(MessageId.Movement, new MovementChangeNtf { Uid = Self, MovementInfo = new MovementInfo { Face = 90 } });
        walk.Go(Step);
        Assert.Equal((there, 90), (walk.Player.Position, walk.Player.Face));
    }

    /// <summary>Whatever the server says: he tells it himself where he looks, and it may refuse another angle.</summary>
    [Theory]
    [InlineData(-90, 270)]
    [InlineData(725, 5)]
    [InlineData(-1e-6f, 0)]
    public void He_looks_somewhere_within_one_turn(float told, float face)
    {
        using var walk = new Walker(world, _data, default);
        walk.World.Push(MessageId.Movement,
            new MovementChangeNtf { Uid = Self, MovementInfo = new MovementInfo { Pos = new Vec3(), Face = told } });
        walk.Go(Step);
        // 725 less two turns is 5. As a float, -1e-6 plus 360 would round to 360, which is outside
        // the turn, so it has to become 0.
        Assert.Equal(face, walk.Player.Face);
        Assert.Equal(face, Angles.Of(Angles.Direction(told)), 0.001f);
    }

    /// <summary>Flat, eight metres on each side. Where a dot is one can walk.</summary>
    private static NavGrid Ground(params string[] rows)
    {
        byte[] file = new byte[64 + 8 * 8 * 4];
        foreach (var (at, value) in ((int, int)[])[(20, 8), (24, 8), (28, 8), (48, 64)])
            BitConverter.TryWriteBytes(file.AsSpan(at), value);
        // Row 2, column 4 is cell 20, with its first byte at 64 + 80 = 144. Any character but a
        // dot blocks. Eight rows of eight characters are needed, or the index runs out.
        for (int i = 0; i < 8 * 8; i++)
            file[64 + i * 4] = (byte)(rows[i / 8][i % 8] == '.' ? 0x80 : 0);
        return new NavGrid(file);
    }
}
