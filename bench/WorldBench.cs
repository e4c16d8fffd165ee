using System.Diagnostics;
using System.Security.Cryptography;

namespace OrrinKRAE.Bench;

/// <summary>The game's world with 60 units that walk, without and with its main screen; and what it does in between.</summary>
public static class WorldBench
{
    private const int Meadow = 102, People = 20, Creatures = 40;

    public static void Run(string content)
    {
        using var host = new Host(new ContentFiles(content, "none"), new Settings(null));
        using var window = new Window(host, "world", 1280, 720);
        long start = Stopwatch.GetTimestamp();
        GameDataStore data = Wait(GameDataStore.LoadAsync(host.Files));
        Console.WriteLine(
            FormattableString.Invariant($"{"all game data",-44}{Stopwatch.GetElapsedTime(start).TotalMilliseconds,8:F2} ms"));

        using var rsa = RSA.Create(2048);
        using var client = new GameClient("http://127.0.0.1:1", rsa.ExportRSAPublicKeyPem());
        var world = new WorldState(() => host.Clock.Real);
        var player = new PlayerController(client, world, host.Clock);
        var view = new WorldView(host);
        NavGrid grid = Wait(data.LoadNavAsync(Meadow))!;
        view.Map.Show(grid);
        view.UseSky(Wait(view.Map.LoadSceneAsync(data.Scene(Meadow)!.Resource)) ?? false);
        Ways(grid);

        var units = new List<WorldEntity>();
        for (int i = 0; i < People + Creatures; i++)
        {
            bool person = i % 3 == 0;
            var unit = new WorldEntity { Uid = i + 1, Kind = person
                ? WorldEntity.Player : WorldEntity.Monster, TemplateId = person
                ? 1000 : 3001 + i % 3, Name = $"Unit {i}", Gender = 1 + i % 2, Hp = 50, MaxHp = 100, Level = 3 };
            units.Add(unit);
            world.Entities[unit.Uid] = unit;
        }
        var middle = new Vector3(26, grid.WalkHeight(26, 46, 0) ?? 0, 46);
        host.Tick = () =>
        {
            for (int i = 0; i < units.Count; i++)
            {
                var (sin, cos) = Math.SinCos(host.Clock.Real * 0.5 + i);
                WorldEntity unit = units[i];
                (unit.X, unit.Z, unit.Y) =
                    (middle.X - 7 + i % 10 * 1.6f + (float)sin, middle.Z - 5 + i / 10 * 2 + (float)cos, middle.Y);
            }
            view.Map.Stream(middle);
            view.Sync(world, data, host.Clock.Real, middle, 2, 0);
        };
        for (int i = 0; i < 400; i++)
            window.Step(0.016);
        var plain = Stopwatches.Frame(() => window.Step(0.016));
        Stopwatches.Tell("the meadow with 60 walking units", plain);

        var ui = new GameUi(host);
        host.WorldFont = ui.Assets.Font;
        Spin(() => ui.Assets.HasUi);
        var context = new UiContext
        {
            Ui = ui, Client = client, World = world, Data = data, Player = player, View = view, Minimap = new Minimap(host.Files),
            Quests = new QuestDriverHost(), Sound = new SoundPlayer(host, new Mixer()), Clock = host.Clock,
            Settings = host.Settings, Messages = new Messages(host.Clock), Questions = new Dialogs(ui),
        };
        ui.Open(new MainHud(context));
        Action world60 = host.Tick;
        host.Tick = () =>
        {
            world60();
            ui.Tick();
        };
        for (int i = 0; i < 200; i++)
            window.Step(0.016);
        Stopwatches.Tell("the same with the main screen", Stopwatches.Frame(() => window.Step(0.016)), plain);

        void Spin(Func<bool> done)
        {
            while (!done())
                window.Step(0.016);
        }

        T Wait<T>(Task<T> task)
        {
            Spin(() => task.IsCompleted);
            return task.GetAwaiter().GetResult();
        }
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
        double first = times[0], later = times[300..].Order().ElementAt(50);
        Console.WriteLine($"{$"a way of {Vector3.Distance(from, to):F0} m with {corners} corners",-44}{later,8:F2} ms, "
            + $"the first time {first:F2} ms");
    }
}
