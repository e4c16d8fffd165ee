using System.Diagnostics;

namespace Vantor.Client.Game;

/// <summary>
/// The date and time as the server has them, which every time that it tells is measured against. This machine's own clock may
/// be wrong, or be set while one plays.
/// </summary>
public static class ServerClock
{
    private static readonly TimeSpan Exact = TimeSpan.FromSeconds(2);

    /// <summary>The date when this machine's stopwatch stood at zero.</summary>
    private static long _zero = ZeroOf(DateTimeOffset.UtcNow);

    /// <summary>At the end of the calendar, where a broken server may stand, time stands still.</summary>
    public static DateTimeOffset Now =>
        new(Math.Min(Volatile.Read(ref _zero) + Elapsed, DateTimeOffset.MaxValue.Ticks), TimeSpan.Zero);

    /// <summary>
    /// The moment that a server names, in milliseconds since 1970. Some say "never" by a number that no calendar reaches.
    /// </summary>
    public static DateTimeOffset At(long milliseconds) =>
        DateTimeOffset.FromUnixTimeMilliseconds(Math.Clamp(milliseconds, 0, DateTimeOffset.MaxValue.ToUnixTimeMilliseconds()));

    private static long Elapsed => Stopwatch.GetElapsedTime(0).Ticks;

    /// <summary>The server has just told its date, in whole seconds. A clock that agrees with it is more exact.</summary>
    public static void Learn(DateTimeOffset date)
    {
        DateTimeOffset own = DateTimeOffset.UtcNow;
        Volatile.Write(ref _zero, ZeroOf((own - date).Duration() < Exact ? own : date));
    }

    private static long ZeroOf(DateTimeOffset now) => now.UtcTicks - Elapsed;
}
