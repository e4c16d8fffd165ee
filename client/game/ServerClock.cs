using System.Diagnostics;

namespace Vantor.Client.Game;

/// <summary>
/// The date and time as the server has them, which every time that it tells is measured against. This machine's own clock may
/// be wrong, or be set while one plays.
/// </summary>
public static class ServerClock
{
    private static readonly TimeSpan Exact = TimeSpan.FromSeconds(2), Alike = TimeSpan.FromMinutes(1);

    /// <summary>The date when this machine's stopwatch stood at zero, and what it was for the login service.</summary>
    private static long _zero = ZeroOf(DateTimeOffset.UtcNow), _told = _zero;

    /// <summary>At the end of the calendar, where a broken server may stand, time stands still.</summary>
    public static DateTimeOffset Now =>
        new(Math.Min(Volatile.Read(ref _zero) + Elapsed, DateTimeOffset.MaxValue.Ticks), TimeSpan.Zero);

    /// <summary>
    /// The moment that a server names, in milliseconds since 1970. Some say "never" by a number that no calendar reaches.
    /// </summary>
    public static DateTimeOffset At(long milliseconds) =>
        DateTimeOffset.FromUnixTimeMilliseconds(Math.Clamp(milliseconds, 0, DateTimeOffset.MaxValue.ToUnixTimeMilliseconds()));

    private static long Elapsed => Stopwatch.GetElapsedTime(0).Ticks;

    /// <summary>
    /// The login service has told its date, in whole seconds. Its answer may have been on its way for as long as the game
    /// waited for it: a date that is no more behind agrees with this machine's.
    /// </summary>
    public static void Hear(DateTimeOffset date, TimeSpan waited)
    {
        long own = ZeroOf(DateTimeOffset.UtcNow), told = ZeroOf(date);
        bool agrees = told <= own && own - told <= waited.Ticks + TimeSpan.TicksPerSecond;
        Volatile.Write(ref _told, agrees ? own : told);
    }

    /// <summary>
    /// The game server has just told its time, in milliseconds since 1970. The login service is believed only if both say the
    /// same, and this machine's clock another thing: where all agree, it is more exact.
    /// </summary>
    public static void Learn(long time)
    {
        long own = ZeroOf(DateTimeOffset.UtcNow), told = Volatile.Read(ref _told);
        bool isOff = Math.Abs(told - own) > Exact.Ticks && Math.Abs(told - ZeroOf(At(time))) < Alike.Ticks;
        Volatile.Write(ref _zero, isOff ? told : own);
    }

    private static long ZeroOf(DateTimeOffset now) => now.UtcTicks - Elapsed;
}
