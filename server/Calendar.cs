namespace OrrinKRAE.Server;

/// <summary>
/// The time since 1970, by a clock that people can set. Forward it is followed: the machine may have slept. Back it isn't:
/// whatever waits for its time would wait once more.
/// </summary>
/// <param name="clock">Milliseconds since 1970.</param>
/// <param name="steady">Milliseconds that only go forward.</param>
public sealed class Calendar(Func<long> clock, Func<long> steady)
{
    private readonly Lock _asked = new();
    private long _ahead = long.MinValue;

    /// <summary>The number of the day where the server stands: with each one, what is counted by day begins anew.</summary>
    public long Today => (DateTimeOffset.FromUnixTimeMilliseconds(Now).LocalDateTime - DateTime.UnixEpoch).Days;

    public long Now
    {
        get
        {
            lock (_asked)
            {
                long now = steady();
                _ahead = Math.Max(_ahead, clock() - now);
                return now + _ahead;
            }
        }
    }
}
