using System.Diagnostics;
using OrrinKRAE.Server;

namespace OrrinKRAE.Bench;

/// <summary>
/// Every panel of somebody who owns plenty, over the main screen: how long its first opening holds up the picture, what it
/// costs while it stands open, and what many openings leave behind.
/// </summary>
public static class PanelBench
{
    private const int Openings = 20, FramesToFill = 40, FramesToSee = 5;

    public static void Run(string content)
    {
        string data = Directory.CreateTempSubdirectory("krae-panels").FullName;
        try
        {
            using var server = new GameServer(content, data, "127.0.0.1", 0, 0, 0) { GivesPlenty = true };
            using var host = new Host(new ContentFiles(content, "none"), new Settings(null));
            using var window = new Window(host, "panels", 1280, 720);
            using UiContext game = Wait(window, BenchWorld.ComeAsync(host, server.Address, "Owner"));
            host.Tick = () =>
            {
                BenchWorld.Listen(game);
                game.Ui.Tick();
            };
            Wait(window, () => game.Ui.Assets.HasUi);
            game.Ui.Open(new MainHud(game));
            Steps(window, FramesToFill);

            var names = UiRegistry.All.Select(entry => entry.Name).ToArray();
            foreach (string name in names)
                Measure(window, game, name);

            long Left()
            {
                foreach (string name in names)
                {
                    for (int i = 0; i < Openings; i++)
                        Open(window, game, name, FramesToSee);
                }
                return GC.GetTotalMemory(forceFullCollection: true);
            }
            long first = Left(), second = Left();
            Console.WriteLine($"{$"{Openings} openings of each of {names.Length} panels",-44}"
                + FormattableString.Invariant($"{first / 1e6:F1} MB, after as many more {second / 1e6:F1} MB"));
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    private static void Measure(Window window, UiContext game, string name)
    {
        UiPanel panel = UiRegistry.CreatePanel(name, game)!;
        long start = Stopwatch.GetTimestamp();
        game.Ui.Open(panel);
        double opening = Stopwatch.GetElapsedTime(start).TotalMilliseconds, longest = 0;
        for (int i = 0; i < FramesToFill; i++)
        {
            start = Stopwatch.GetTimestamp();
            window.Step(0.016);
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        Stopwatches.Tell(name, Stopwatches.Frame(() => window.Step(0.016)), null,
            FormattableString.Invariant($"  opened in {opening:F1} ms, its longest frame {longest:F1} ms"));
        game.Ui.Close(panel);
    }

    private static void Open(Window window, UiContext game, string name, int frames)
    {
        UiPanel panel = UiRegistry.CreatePanel(name, game)!;
        game.Ui.Open(panel);
        Steps(window, frames);
        game.Ui.Close(panel);
    }

    private static void Steps(Window window, int frames)
    {
        for (int i = 0; i < frames; i++)
            window.Step(0.016);
    }

    private static void Wait(Window window, Func<bool> done)
    {
        while (!done())
            window.Step(0.016);
    }

    private static T Wait<T>(Window window, Task<T> task)
    {
        Wait(window, () => task.IsCompleted);
        return task.GetAwaiter().GetResult();
    }
}
