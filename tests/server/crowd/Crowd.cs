using System.Collections.Concurrent;

namespace OrrinKRAE.Server.Tests;

/// <summary>Many guests at once, and what becomes of them.</summary>
/// <param name="victim">A character that all of them know.</param>
internal sealed class Crowd(string address, int guests, long victim)
{
    private const int MostKnown = 500;

    private readonly ConcurrentQueue<long> _known = new();
    private readonly ConcurrentDictionary<int, bool> _here = new();

    public string Address { get; private set; } = address;

    public bool Over { get; set; }

    /// <summary>Numbers that mean something to one of them, for all who would like to misuse them.</summary>
    public long[] Known => [victim, 1, 301, 401, 2001, .. _known];

    /// <summary>How many of them have come since they were last counted from 0.</summary>
    public int Here => _here.Count;

    public ConcurrentDictionary<string, int> Done { get; } = new();
    public ConcurrentDictionary<string, int> Ends { get; } = new();

    /// <exception cref="LostException">Something that was confirmed is no more.</exception>
    public async Task LiveAsync()
    {
        var living = Enumerable.Range(1, guests).Select(i => Task.Run(new Guest(this, i).LiveAsync)).ToList();
        // The first loss is told at once.
        for (; living.Count > 0; living.RemoveAll(guest => guest.IsCompletedSuccessfully))
            await await Task.WhenAny(living);
    }

    public void Come(int guest) => _here[guest] = true;

    /// <summary>Everybody must come anew, to another server.</summary>
    public void MoveTo(string address)
    {
        _here.Clear();
        Address = address;
    }

    public void Learn(long id)
    {
        _known.Enqueue(id);
        if (_known.Count > MostKnown)
            _known.TryDequeue(out _);
    }
}
