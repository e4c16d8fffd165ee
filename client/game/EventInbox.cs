using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;

namespace Vantor.Client.Game;

/// <summary>
/// Where the connections' tasks leave their news. Whoever waits for an event gets it at once; the game drains all of
/// them once a frame, those that somebody waited for included.
/// </summary>
public sealed class EventInbox
{
    internal const string TooLate = "the server did not answer in time";

    private readonly ConcurrentQueue<ClientEvent> _queue = new();
    private readonly List<Waiter> _waiters = [];
    private Exception? _failure;

    public void Add(ClientEvent e)
    {
        // Most news nobody waits for. Whoever does began before he asked, so his answer finds him.
        if (_waiters.Count > 0)
            Answer(e);
        _queue.Enqueue(e);
    }

    private void Answer(ClientEvent e)
    {
        bool taken = false;
        lock (_waiters)
        {
            for (int i = 0; i < _waiters.Count; i++)
            {
                Waiter waiter = _waiters[i];
                if ((taken && waiter.InTurn) || !waiter.Match(e))
                    continue;
                taken |= waiter.InTurn;
                _waiters.RemoveAt(i--);
                waiter.Done.TrySetResult(e);
            }
        }
    }

    /// <summary>Ends every wait, and every later one at once, with this error.</summary>
    public void Fail(Exception error)
    {
        lock (_waiters)
        {
            _failure = error;
            _waiters.ForEach(waiter => waiter.Done.TrySetException(error));
            _waiters.Clear();
        }
    }

    public bool TryDequeue([NotNullWhen(true)] out ClientEvent? e) => _queue.TryDequeue(out e);

    /// <summary>Begins to wait. Done before the request is sent, so that the quickest answer is not missed.</summary>
    /// <param name="inTurn">An answer is for one only: of all who wait so for the same, for him who began first.</param>
    public Waiter Expect(Func<ClientEvent, bool> match, bool inTurn = false)
    {
        var waiter = new Waiter(this, match, inTurn);
        lock (_waiters)
        {
            if (_failure is null)
                _waiters.Add(waiter);
            else
                waiter.Done.TrySetException(_failure);
        }
        return waiter;
    }

    public sealed class Waiter : IDisposable
    {
        private readonly EventInbox _inbox;

        internal Waiter(EventInbox inbox, Func<ClientEvent, bool> match, bool inTurn)
        {
            (_inbox, Match, InTurn) = (inbox, match, inTurn);
            // Whoever never comes to wait for it must not find its failure at the end of the program.
            _ = Done.Task.ContinueWith(task => task.Exception, TaskContinuationOptions.OnlyOnFaulted);
        }

        internal Func<ClientEvent, bool> Match { get; }

        internal bool InTurn { get; }

        internal TaskCompletionSource<ClientEvent> Done { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);

        public async Task<ClientEvent> WaitAsync(TimeSpan timeout)
        {
            try
            {
                return await Done.Task.WaitAsync(timeout).ConfigureAwait(false);
            }
            catch (TimeoutException) when (!Done.Task.IsFaulted)
            {
                throw new TimeoutException(TooLate);
            }
        }

        public void Dispose()
        {
            lock (_inbox._waiters)
                _inbox._waiters.Remove(this);
        }
    }
}
