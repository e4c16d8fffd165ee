using System.Collections.Concurrent;

namespace OrrinKRAE.Engine;

/// <summary>
/// The context in which everything on the main thread awaits: what other threads post runs in the next
/// <see cref="Pump"/>. An exception in one posted step is logged, and the next step runs.
/// </summary>
public sealed class MainThread : SynchronizationContext
{
    private readonly ConcurrentQueue<(SendOrPostCallback Step, object? State)> _steps = new();
    private readonly int _thread = Environment.CurrentManagedThreadId;

    public override void Post(SendOrPostCallback d, object? state) => _steps.Enqueue((d, state));

    public override void Send(SendOrPostCallback d, object? state)
    {
        if (Environment.CurrentManagedThreadId != _thread)
            throw new InvalidOperationException("Other threads may post to the main thread but never wait for it.");
        d(state);
    }

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Runs what was posted before this call; what these steps post themselves waits for the next one.</summary>
    public void Pump()
    {
        for (int left = _steps.Count; left > 0 && _steps.TryDequeue(out var step); left--)
        {
            try
            {
                step.Step(step.State);
            }
            catch (Exception exception)
            {
                Log.Warn("A step on the main thread failed", exception);
            }
        }
    }
}
