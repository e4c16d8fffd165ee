/*
 * Loads four places in turn, six times over, and notes the process's memory after each round. Only
 * the first and last notes are printed, so growth between 4 and 24 changes shows what is kept
 * after a place is left.
 */
using System.Diagnostics;

namespace OrrinKRAE.Bench;

/// <summary>What is in memory after a round through all places, and after five more.</summary>
public static class TravelBench
{
    private const int Rounds = 6;
    private static readonly long[] Places = [101, 102, 103, 104];

    public static void Run(string content)
    {
        using var bench = new BenchWorld(content, "travel");
        var used = new List<string>();
        for (int round = 0; round < Rounds; round++)
        {
            foreach (long place in Places)
            {
                MapRenderer map = bench.Game.View.Map;
                map.Show(bench.Wait(bench.Game.Data.LoadNavAsync(place))!);
                bench.Game.View.UseSky(bench.Wait(map.LoadSceneAsync(bench.Game.Data.Scene(place)!.Resource)) ?? false);
                bench.Steps(30);
            }
            // The forced collection comes first, so that garbage does not count as managed memory
            // and the working set is read after it.
            double managed = GC.GetTotalMemory(forceFullCollection: true) / 1e6;
            using var process = Process.GetCurrentProcess();
            used.Add($"{process.WorkingSet64 / 1e6:F0} MB, {managed:F0} of them managed");
        }
        Console.WriteLine($"{$"after {Places.Length} changes of place",-44}{used[0]}; after {Rounds * Places.Length} {used[^1]}");
    }
}
