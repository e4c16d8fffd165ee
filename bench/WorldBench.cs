/*
 * Times a populated scene in growing stages: loading the data, finding a path, 60 moving units,
 * then the same with the main screen and with a bag panel on top. Run sets up the player and the
 * map first, since the later stages use both. The tick delegate moves the units and syncs the
 * view, and is later wrapped to tick the interface too. Both interface stages are compared with
 * the plain world's figure.
 */
using System.Diagnostics;

namespace OrrinKRAE.Bench;

/// <summary>The game's world with 60 units that walk, without and with its main screen; and what it does in between.</summary>
public static class WorldBench
{
    private const int Meadow = 102, People = 20, Creatures = 40;

    public static void Run(string content)
    {
        using var bench = new BenchWorld(content, "world");
        var (host, game) = (bench.Host, bench.Game);
        // Starts after the bench world is built, so only this load of the data is timed.
        long start = Stopwatch.GetTimestamp();
        GameDataStore data = bench.Wait(GameDataStore.LoadAsync(host.Files));
        Console.WriteLine($"{"all game data",-44}{Stopwatch.GetElapsedTime(start).TotalMilliseconds,8:F2} ms");

        // What he owns is known; then he is elsewhere, among others.
        bench.Wait(() =>
        {
            // Listen runs inside the condition, so each check of it takes in news before looking
            // for the player and a filled bag.
            bench.Listen();
            return game.World.Self is not null && game.Me.Bag.Value.PackInfo.Count > 0;
        });
        var (world, view, self) = (game.World, game.View, game.World.Self!);
        // Clears out whatever the world held, then puts the player back, so that the counted units
        // are the only others.
        world.Entities.Clear();
        world.Entities[self.Uid] = self;
        NavGrid grid = bench.Wait(data.LoadNavAsync(Meadow))!;
        view.Map.Show(grid);
        view.UseSky(bench.Wait(view.Map.LoadSceneAsync(data.Scene(Meadow)!.Resource)) ?? false);
        Ways(grid);

        var units = new List<WorldEntity>();
        for (int i = 0; i < People + Creatures; i++)
        {
            // Every third unit is a person: 0, 3 and so on to 57 make 20, the other 40 are
            // creatures. For those i % 3 is 1 or 2, so their templates are 3002 and 3003.
            bool person = i % 3 == 0;
            var unit = new WorldEntity
            {
                Uid = i + 1, Kind = person ? WorldEntity.Player : WorldEntity.Monster, TemplateId = person ? 1000 : 3001 + i % 3,
                Name = $"Unit {i}", Gender = 1 + i % 2, Hp = 50, MaxHp = 100, Level = 3
            };
            units.Add(unit);
            world.Entities[unit.Uid] = unit;
        }
        var middle = new Vector3(26, grid.WalkHeight(26, 46, 0) ?? 0, 46);
        (self.X, self.Y, self.Z) = (middle.X, middle.Y, middle.Z);
        host.Tick = () =>
        {
            for (int i = 0; i < units.Count; i++)
            {
                // Each unit circles its own spot with radius 1, i radians ahead of unit 0. The
                // spots form ten columns and six rows: unit 37 circles x 26 - 7 + 7 * 1.6 = 30.2
                // and z 46 - 5 + 3 * 2 = 47.
                var (sin, cos) = Math.SinCos(host.Clock.Real * 0.5 + i);
                WorldEntity unit = units[i];
                (unit.X, unit.Z, unit.Y) =
                    (middle.X - 7 + i % 10 * 1.6f + (float)sin, middle.Z - 5 + i / 10 * 2 + (float)cos, middle.Y);
            }
            view.Map.Stream(middle);
            view.Sync(world, data, middle, 2, 0);
        };
        bench.Steps(400);
        var plain = Stopwatches.Frame(() => bench.Steps(1));
        Stopwatches.Tell("the meadow with 60 walking units", plain);

        game.Ui.Open(new MainHud(game));
        // Keeps the old delegate in a local; calling host.Tick inside the new one would call
        // itself without end.
        Action world60 = host.Tick;
        host.Tick = () =>
        {
            world60();
            game.Ui.Tick();
        };
        bench.Steps(200);
        Stopwatches.Tell("the same with the main screen", Stopwatches.Frame(() => bench.Steps(1)), plain);
        game.Ui.Open(UiRegistry.CreatePanel("UI_Sys_BagPanel", game)!);
        bench.Steps(60);
        Stopwatches.Tell("and a full bag open", Stopwatches.Frame(() => bench.Steps(1)), plain);
    }

    /// <summary>A hundred metres across the meadow.</summary>
    private static void Ways(NavGrid grid)
    {
        Vector3 At(float x, float z) => new(x, grid.WalkHeight(x, z, 0) ?? 0, z);
        Vector3 from = At(8, 48), to = At(88, 84);
        var times = new List<double>();
        int corners = 0;
        for (int i = 0; i < 400; i++)
        {
            // The compiler improves what has run for a while.
            if (i == 200)
                Thread.Sleep(300);
            long start = Stopwatch.GetTimestamp();
            corners = PathFinder.Find(grid, from, to)?.Count ?? 0;
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        // Sorts the last 100 of 400 runs and takes the one at index 50, their median. The first
        // run is told apart, as it bears the one-time costs.
        double first = times[0], later = times[300..].Order().ElementAt(50);
        Console.WriteLine($"{$"a way of {Vector3.Distance(from, to):F0} m with {corners} corners",-44}{later,8:F2} ms, "
            + $"the first time {first:F2} ms");
    }
}
