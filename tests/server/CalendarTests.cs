/*
 * Checks the server's time. Calendar gets a clock that may jump and a steady counter: it follows
 * the clock forwards, but goes on by the counter when the clock falls back. World.Today has to
 * follow the local time zone.
 */
using static OrrinKRAE.Server.Tests.Situations;

namespace OrrinKRAE.Server.Tests;

[Collection(Alone.Name)]
public sealed class CalendarTests : InTime
{
    private const int Wait = 1;

    [Fact]
    public void A_clock_that_is_set_back_holds_nothing_up()
    {
        long clock = 10 * Hour, steady = 5;
        var calendar = new Calendar(() => clock, () => steady);
        Assert.Equal(10 * Hour, calendar.Now);
        (clock, steady) = (9 * Hour, 5 + Wait);
        // The clock fell back an hour while the counter went on by 1, so the time is 10 hours and
        // 1.
        Assert.Equal(10 * Hour + Wait, calendar.Now);
        // The machine may have slept.
        clock = 20 * Hour;
        Assert.Equal(20 * Hour, calendar.Now);
    }

    [Fact]
    public void A_day_ends_when_it_does_where_the_server_stands()
    {
        // There no zone can be named.
        if (OperatingSystem.IsWindows())
            return;
        string? here = Environment.GetEnvironmentVariable("TZ");
        long TodayIn(string? zone)
        {
            Environment.SetEnvironmentVariable("TZ", zone);
            // The local zone is cached, so without this the new TZ would go unnoticed.
            TimeZoneInfo.ClearCachedData();
            return World.Today();
        }
        // There are 24 hours between them.
        Assert.Equal(1, TodayIn("Pacific/Kiritimati") - TodayIn("Pacific/Honolulu"));
        TodayIn(here);
    }
}
