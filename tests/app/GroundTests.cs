/*
 * Checks at what height Footing puts a figure on a scene's walking grid, and whether WorldView
 * hides a house that stands in front of the player. The tests share a host and the loaded game
 * data, which the constructor sets up. Loading goes on while the host is given frames, so each
 * wait is a loop of frames until the task is done. The test framework makes a new instance for
 * each test, so neither field carries anything over.
 */
using System.Numerics;
using OrrinKRAE.Server.Tests;
using Proxa;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Where figures stand, and what is taken out of sight before them.</summary>
public sealed class GroundTests : IDisposable
{
    private readonly Host _host = new(new ContentFiles(ServerFixture.Content, "none"), new Settings(null));
    private readonly GameDataStore _data;

    public GroundTests()
    {
        // A constructor can't await, so it runs frames instead. Result is read only once the task
        // is done; it then doesn't block, but throws if loading failed.
        Task<GameDataStore> data = GameDataStore.LoadAsync(_host.Files);
        while (!data.IsCompleted)
            _host.Frame(0.01);
        _data = data.Result;
    }

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Figures_go_up_a_slope_evenly_and_stand_on_a_bridge()
    {
        NavGrid grid = Load(102);
        float steepest = 0, highest = grid.WalkHeight(20, 60, 0)!.Value;
        for (float x = 20; x < 40; x += 0.05f)
        {
            // The height just found is handed in as the starting height of the next step, as for a
            // walking figure. So highest holds the last height, not a maximum.
            float next = Footing.Height(grid, x, 60, highest);
            steepest = MathF.Max(steepest, MathF.Abs(next - highest));
            highest = next;
        }
        // The lower bound proves that the path really climbs; on flat ground the test would show
        // nothing. The upper one allows a change of 0.1 for each 0.05 walked.
        Assert.InRange(steepest, 0.001f, 0.1f);
        // One spot with two floors: the height handed in decides which is meant. From 0 the figure
        // stays on the bridge, from -3 it stands below at -3.1.
        Assert.Equal((0, -3.1f), (Footing.Height(grid, 50.3f, 48.2f, 0), MathF.Round(Footing.Height(grid, 50.3f, 48.2f, -3), 1)));
        // Nobody stands in a wall, but if he is told to, it is where he was told.
        Assert.Equal(7, Footing.Height(grid, -5, 3, 7));
    }

    [Theory]
    [InlineData(30.5f, 32.5f, true)]
    [InlineData(29.5f, 37.5f, false)]
    public void A_house_is_seen_by_who_stands_before_its_door_and_not_by_who_is_behind_it(float x, float z, bool seen)
    {
        NavGrid grid = Load(101);
        var view = new WorldView(_host);
        view.Map.Show(grid);
        Task<bool?> scene = view.Map.LoadSceneAsync(_data.Scene(101)!.Resource);
        while (!scene.IsCompleted)
            _host.Frame(0.01);
        var world = new WorldState(() => 0);
        // Forty rounds of 0.1 make four seconds, time for the view to settle before the house is
        // looked at.
        for (int i = 0; i < 40; i++)
        {
            _host.Frame(0.1);
            view.Sync(world, _data, 0, new Vector3(x, grid.WalkHeight(x, z, 0)!.Value, z), 0, 0);
        }
        // It stands askew: the player is inside the upright box around it either way.
        Renderer house = view.Map.Occluders.Single(thing => thing.Bounds.Center is { X: > 25 and < 29, Z: > 32 and < 36 } && thing.Renderer.Object.Name == "house_b").Renderer;
        Assert.Equal(seen, house.Enabled);
    }

    /// <summary>
    /// Loads the walking grid of a scene by running frames until it is there. A scene without a
    /// grid gives null, which the tests don't expect.
    /// </summary>
    private NavGrid Load(long scene)
    {
        Task<NavGrid?> grid = _data.LoadNavAsync(scene);
        while (!grid.IsCompleted)
            _host.Frame(0.01);
        return grid.Result!;
    }
}
