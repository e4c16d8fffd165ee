/*
 * Checks how the server judges steps: by their length, by the time that has passed and by the
 * ground of the NavGrid. A refused step shows in SelfPlacedVersion, which goes up when the server
 * puts a player back, so the tests note it beforehand and compare or wait for a higher one. Two
 * tests also read the grids themselves, one to flood each scene from its start, the other to find
 * a wall for the visitor to run into.
 */
using System.Numerics;
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;

namespace OrrinKRAE.Server.Tests;

/// <summary>How far legs carry one, and around what.</summary>
public sealed class WalkTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    [Theory]
    [InlineData(4, false, true)]
    [InlineData(4, true, false)]
    [InlineData(12, false, false)]
    public void Legs_carry_the_living_and_only_so_far(float way, bool dead, bool arrives)
    {
        Player player = Bring();
        var (x, z) = (player.X, player.Z) = (46, 16);
        player.Dead = dead;
        Player onlooker = Bring(player);
        int placed = Picture(player).SelfPlacedVersion;
        void Walk(float far)
        {
            // However busy the machine is, no time has passed.
            player.LastWalk = World.Now;
            Ask(player, MessageId.Walk, new WalkReq { Pos = new Vec3 { X = x, Z = z + far }, SpeedRate = 1 });
        }
        Walk(way);
        // Three outcomes: 4 metres lead from 16 to 20 and nothing is put back; 12 metres leave him
        // at 16 and he is put back once; the dead man stays at 16 as well, but without being put
        // back.
        Assert.Equal((arrives ? z + way : z, dead || arrives ? placed : placed + 1),
            (player.Z, Picture(player).SelfPlacedVersion));
        AssertSeen(player, onlooker);
        Assert.Equal(arrives, Picture(onlooker).Entities[player.Id].WalkEndsAt > 0);
        // Many short steps lead no farther.
        Walk(way + 12);
        // The way is reckoned from the first spot, so after the 4 metres this aims at 32, which is
        // 12 beyond where he stands, and is refused like any step that long.
        Assert.Equal(arrives ? z + way : z, player.Z);
    }

    /// <summary>From where a scene begins one gets to everybody and to every hidden note on foot.</summary>
    [Fact]
    public void Everybody_can_be_walked_up_to()
    {
        Rules rules = Rules.Read(ServerFixture.Content);
        foreach (SceneRule scene in rules.Scenes)
        {
            var grid = new NavGrid(File.ReadAllBytes(Path.Combine(ServerFixture.Content, "data", "nav", scene.Nav)));
            var reached = new HashSet<(int, int)>();
            // A flood over cells one metre wide. Each entry carries the height at which its cell
            // was reached, as CanWalk needs it for the next step; the start begins at height 0.
            var open = new Queue<(int X, int Z, float Y)>([((int)scene.Start[0], (int)scene.Start[1], 0)]);
            while (open.TryDequeue(out var at))
            {
                foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(at.X + 1, at.Z), (at.X - 1, at.Z), (at.X, at.Z + 1),
                    (at.X, at.Z - 1)])
                {
                    // Add comes last, so a cell counts as reached only once a step into it has
                    // succeeded. One that is blocked from this side may still be entered from
                    // another.
                    if (!reached.Contains((x, z)) && grid.CanWalk(at.X + 0.5f, at.Y, at.Z + 0.5f, x + 0.5f, z + 0.5f,
                        out float y) && reached.Add((x, z)))
                        open.Enqueue((x, z, y));
                }
            }
            foreach (var (who, x, z) in scene.Stands.Select(stand => ($"person {stand.Npc}", stand.X, stand.Z))
                .Concat(rules.Song.Movements.SelectMany(movement => movement.Clues).Where(clue => clue.Scene == scene.Entry)
                    .Select(clue => ($"note {clue.Id}", clue.X, clue.Z))))
            {
                // The cell itself need not be walkable: it is enough that the middle of a reached
                // one lies less than 2 metres away along both axes.
                Assert.True(reached.Any(cell => Math.Abs(cell.Item1 + 0.5f - x) < 2 && Math.Abs(cell.Item2 + 0.5f - z) < 2),
                    $"nobody gets to {who} in scene {scene.Entry}");
            }
            // Whoever is brought to a point must be able to leave it.
            Assert.All(scene.Points, point => Assert.True(reached.Contains(((int)point.X, (int)point.Z)),
                $"at {point.Id} in scene {scene.Entry} one stands in a wall or a tree"));
        }
    }

    [Fact]
    public async Task A_jump_across_the_whole_town_is_no_step()
    {
        using Visitor eve = await Visitor.ComeAsync(server.Address, "Eve");
        WorldEntity self = eve.World.Self!;
        var (x, z, placed) = (self.X, self.Z, eve.World.SelfPlacedVersion);
        // Forty metres in one message, sent right after her arrival; she must end up exactly where
        // she began.
        eve.Client.Walk(x, self.Y, z + 40, 0, stop: true);
        await eve.UntilAsync(world => world.SelfPlacedVersion > placed, "she was not put back");
        Assert.Equal((x, z), (eve.World.Self!.X, eve.World.Self.Z));
    }

    [Fact]
    public async Task Many_small_steps_are_no_faster_than_legs()
    {
        using Visitor fast = await Visitor.ComeAsync(server.Address, "Speedy");
        WorldEntity self = fast.World.Self!;
        int placed = fast.World.SelfPlacedVersion;
        // The steps go 2 metres out and 2 back, 30 times, so she is at no time more than 2 metres
        // from the start. Only the sum of 60 metres can give her away.
        for (int step = 1; step <= 30; step++)
            fast.Client.Walk(self.X + (step % 2 == 0 ? 0 : 2), self.Y, self.Z, 90, stop: false);
        await fast.UntilAsync(world => world.SelfPlacedVersion > placed, "sixty metres in no time");
    }

    [Fact]
    public async Task A_wall_is_walked_round_and_not_through()
    {
        const long Meadow = 102;
        var ground = new NavGrid(File.ReadAllBytes(Path.Combine(ServerFixture.Content, "data", "nav", "clover_meadow")));
        var (from, to) = Walled(ground);
        // The height is set too, so that Ghost begins on the ground that Walled has measured.
        await server.PrepareAsync("Ghost", character =>
            (character["Scene"], character["X"], character["Y"], character["Z"]) = (Meadow, from.X, from.Y, from.Z));
        using Visitor ghost = await Visitor.ComeAsync(server.Address, "Ghost");
        int placed = ghost.World.SelfPlacedVersion;
        ghost.Client.Walk(to.X, to.Y, to.Z, 0, stop: true);
        await ghost.UntilAsync(world => world.SelfPlacedVersion > placed, "he went through the wall");
        Assert.Equal((from.X, from.Z), (ghost.World.Self!.X, ghost.World.Self.Z));
    }

    /// <summary>Two spots four metres apart, with something between them and a way round it of thirty metres or none.</summary>
    private static (Vector3 From, Vector3 To) Walled(NavGrid ground)
    {
        // The cells are counted row by row: the remainder by Width is x, the quotient z. Both ends
        // must have ground, and the straight way between them must be barred.
        for (int cell = 0; cell < ground.Width * ground.Height; cell++)
        {
            var (x, z) = (cell % ground.Width, cell / ground.Width);
            if (ground.Base(x, z) is not (true, var height) || ground.Base(x + 4, z) is not (true, var there))
                continue;
            Vector3 from = new(x + 0.5f, height, z + 0.5f), to = new(x + 4.5f, there, z + 0.5f), at = from;
            if (ground.CanWalk(from.X, from.Y, from.Z, to.X, to.Z, out _))
                continue;
            float far = 0;
            foreach (Vector3 corner in PathFinder.Find(ground, from, to, slips: true) ?? [])
            {
                far += Vector3.Distance(at, corner);
                at = corner;
            }
            // No path at all leaves far at 0, which is as good as a long way round. A detour of up
            // to 26 metres is passed over and the search goes on.
            if (far is 0 or > 26)
                return (from, to);
        }
        // Without such a spot the test must fail here, and not pass with nothing tried.
        throw new InvalidOperationException("there is no such wall");
    }
}
