/*
 * Measures a callback run over and over on the calling thread and prints the result as one aligned
 * line. Frame gives the median time and allocation, and Tell formats such a pair, if wished as a
 * ratio to an earlier one.
 */
using System.Diagnostics;

namespace OrrinKRAE.Bench;

/// <summary>How long a frame takes and what it leaves to be collected: the middle of many, after a warm-up.</summary>
public static class Stopwatches
{
    private const int WarmUp = 60, Frames = 240;

    public static (double Ms, long Bytes) Frame(Action frame)
    {
        // These runs are not recorded, so first-call costs such as compilation stay out of the
        // figures.
        for (int i = 0; i < WarmUp; i++)
            frame();
        double[] times = new double[Frames];
        long[] bytes = new long[Frames];
        for (int i = 0; i < Frames; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
            frame();
            (times[i], bytes[i]) =
                (Stopwatch.GetElapsedTime(start).TotalMilliseconds, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        // Each array is sorted by itself, so the two medians, at index 120 of 240, may come from
        // different frames.
        Array.Sort(times);
        Array.Sort(bytes);
        return (times[Frames / 2], bytes[Frames / 2]);
    }

    public static void Tell(string what, (double Ms, long Bytes) own, (double Ms, long Bytes)? bare = null, string more = "") =>
        Console.WriteLine($"{what,-44}{own.Ms,8:F2} ms {own.Bytes,8} bytes"
            + $"{(bare is { } other ? $"  {own.Ms / other.Ms:F2} times the bare {other.Ms:F2} ms" : "")}{more}");
}
