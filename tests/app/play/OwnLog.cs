using System.Collections.Concurrent;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What is logged because of this test, on whatever thread: others write into the same log.</summary>
public sealed class OwnLog : IDisposable
{
    private static readonly AsyncLocal<OwnLog?> Own = new();
    private static readonly Action<string> Usual = Log.Sink;

    private readonly ConcurrentQueue<string> _lines = new();

    static OwnLog() => Log.Sink = line =>
    {
        if (Own.Value is { } own)
            own._lines.Enqueue(line);
        else
            Usual(line);
    };

    public OwnLog() => Own.Value = this;

    public IEnumerable<string> Lines => _lines;

    public IEnumerable<string> OfScreens => _lines.Where(line => line.Contains("ui_", StringComparison.Ordinal));

    public void Dispose() => Own.Value = null;
}
