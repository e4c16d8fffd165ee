namespace Vantor.Client.Game;

/// <summary>The date and time by which every time that the server tells is measured: this machine's clock may be wrong.</summary>
public static class ServerClock
{
    private static readonly TimeSpan Alike = TimeSpan.FromSeconds(3);

    /// <summary>How many ticks the login service's clock is ahead of this machine's; 0 while both agree.</summary>
    private static long _ahead;

    /// <summary>At the end of the calendar, where a broken server may stand, time stands still.</summary>
    public static DateTimeOffset Now => new(
        Math.Clamp(DateTimeOffset.UtcNow.Ticks + Volatile.Read(ref _ahead), 0, DateTimeOffset.MaxValue.Ticks), TimeSpan.Zero);

    /// <summary>
    /// The moment that a server names, in milliseconds since 1970. Some say "never" by a number that no calendar reaches.
    /// </summary>
    public static DateTimeOffset At(long milliseconds) =>
        DateTimeOffset.FromUnixTimeMilliseconds(Math.Clamp(milliseconds, 0, DateTimeOffset.MaxValue.ToUnixTimeMilliseconds()));

    /// <summary>The login service has told its date. The answer may have been on its way all the time waited.</summary>
    public static void Hear(DateTimeOffset date, TimeSpan waited)
    {
        TimeSpan ahead = date - DateTimeOffset.UtcNow;
        Volatile.Write(ref _ahead, ahead < Alike && -ahead < waited + Alike ? 0 : ahead.Ticks);
    }
}
