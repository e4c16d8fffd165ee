/*
 * Times the panels of the registry over a running main screen, then looks at the memory they
 * leave. Run opens the main screen, lets it fill, and has Measure open, time and close one panel
 * after the other. Left then opens and closes each of them many times and returns the memory still
 * in use; it runs twice, and the two figures are printed side by side.
 */
using System.Diagnostics;

namespace OrrinKRAE.Bench;

/// <summary>
/// Every panel over the main screen: how long its first opening holds up the picture, what it costs while it stands open, and
/// what many openings leave behind.
/// </summary>
public static class PanelBench
{
    private const int Openings = 20, FramesToFill = 40, FramesToSee = 5;

    public static void Run(string content)
    {
        using var bench = new BenchWorld(content, "panels");
        bench.Host.Tick = () =>
        {
            bench.Listen();
            bench.Game.Ui.Tick();
        };
        bench.Game.Ui.Open(new MainHud(bench.Game));
        bench.Steps(FramesToFill);

        string[] names = [.. UiRegistry.All.Select(entry => entry.Name)];
        foreach (string name in names)
            Measure(bench, name);
        // Declarators run from left to right, so second is taken after twice the openings. What is
        // kept once and reused shows in both figures; what piles up with each opening shows as the
        // difference.
        double first = Left(), second = Left();
        Console.WriteLine($"{$"{Openings} openings of each of {names.Length} panels",-44}"
            + $"{first:F1} MB in use, after as many more {second:F1} MB");

        double Left()
        {
            foreach (string name in names)
            {
                for (int i = 0; i < Openings; i++)
                {
                    UiPanel panel = UiRegistry.CreatePanel(name, bench.Game)!;
                    bench.Game.Ui.Open(panel);
                    bench.Steps(FramesToSee);
                    bench.Game.Ui.Close(panel);
                }
            }
            // The forced collection leaves out garbage that merely waits to be collected.
            return GC.GetTotalMemory(forceFullCollection: true) / 1e6;
        }
    }

    private static void Measure(BenchWorld bench, string name)
    {
        UiPanel panel = UiRegistry.CreatePanel(name, bench.Game)!;
        long start = Stopwatch.GetTimestamp();
        bench.Game.Ui.Open(panel);
        // Covers the call to Open alone. Work that is put off to later frames shows in the longest
        // of the 40 that follow.
        double opening = Stopwatch.GetElapsedTime(start).TotalMilliseconds, longest = 0;
        for (int i = 0; i < FramesToFill; i++)
        {
            start = Stopwatch.GetTimestamp();
            bench.Steps(1);
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        // Taken after those 40 frames, so that the filling of the panel doesn't count as its
        // standing cost.
        Stopwatches.Tell(name, Stopwatches.Frame(() => bench.Steps(1)), null,
            $"  opened in {opening:F1} ms, its longest frame {longest:F1} ms");
        bench.Game.Ui.Close(panel);
    }
}
