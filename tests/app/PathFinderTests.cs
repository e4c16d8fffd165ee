/*
 * Walks the ways that PathFinder.Find returns, leg by leg, on the nav grids 101 and 102. The grid
 * is the judge: each leg has to pass CanWalk from where the last one ended. One test covers a
 * detour and a goal that cannot be reached, the other a start that lies below its goal.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Ways through our own harbour and meadow.</summary>
public sealed class PathFinderTests
{
    [Fact]
    public async Task Ways_lead_around_what_stands_there_and_every_step_can_be_walked()
    {
        GameDataStore data = await Desk.OwnAsync();
        NavGrid grid = (await data.LoadNavAsync(101))!;
        // Across the harbour's square: its fountain is in between.
        Vector3 from = new(46, grid.WalkHeight(46, 34, 0)!.Value, 34), to = new(46, grid.WalkHeight(46, 56, 0)!.Value, 56);
        // The straight line has to be blocked, or a way that ignores obstacles would pass as well.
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
        Vector3 at = new(x, grid.WalkHeight(x, z, -3)!.Value, z);
        Assert.True(at.Y < -3);
        foreach (Vector3 next in PathFinder.Find(grid, at, new Vector3(50.5f, 0, 48.5f))!)
        {
            Assert.True(grid.CanWalk(at.X, at.Y, at.Z, next.X, next.Z, out float height), $"from {at} to {next}");
            // The height CanWalk reached is carried on, not the way's own, so the last comparison
            // proves the level too: 0, not below -3.
            at = next with { Y = height };
        }
        Assert.Equal(new Vector3(50.5f, 0, 48.5f), at);
    }
}
