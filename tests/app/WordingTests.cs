/*
 * Checks the short forms that Durations and Wording give to times, numbers, dates and players'
 * text, mostly at the edges where a form changes.
 */
namespace OrrinKRAE.Mobile.Tests;

/// <summary>Numbers, times and what players write, as one reads them.</summary>
public sealed class WordingTests
{
    /// <summary>
    /// Smaller units are cut off, not rounded: 190000 seconds are 2 days, 4 hours and 46 minutes,
    /// and read 2d4h.
    /// </summary>
    [Theory]
    [InlineData(-5, "0s")]
    [InlineData(59, "59s")]
    [InlineData(60, "1m0s")]
    [InlineData(3599, "59m59s")]
    [InlineData(86399, "23h59m")]
    [InlineData(190000, "2d4h")]
    public void Times_show_their_two_largest_units(long seconds, string text) =>
        Assert.Equal(text, Durations.Tight(seconds));

    [Theory]
    [InlineData(2.46f, "2.5s")]
    [InlineData(119.4f, "119s")]
    [InlineData(125, "2m")]
    [InlineData(7300, "2h")]
    public void Cooldowns_are_short(float seconds, string text) => Assert.Equal(text, Durations.Rest(seconds));

    [Fact]
    public void Numbers_and_dates_are_as_short_as_they_can_be_and_no_shorter()
    {
        Assert.Equal(["999,999", "1.2M", "999.9M", "3B"],
            new long[] { 999_999, 1_234_567, 999_900_000, 3_000_000_000 }.Select(Wording.Short));
        // The same 1250 is read whole for kind 0, but as hundredths for kinds 1 and 2.
        Assert.Equal(["1,250", "12.5%", "12.5"], Enumerable.Range(0, 3).Select(kind => Wording.AttrValue(1250, kind)));
        var evening = new DateTimeOffset(new DateTime(2024, 3, 1, 21, 5, 0, DateTimeKind.Local));
        // Seconds and milliseconds must both be recognised, and lead to the same local minute.
        Assert.All([evening.ToUnixTimeSeconds(), evening.ToUnixTimeMilliseconds()],
            time => Assert.Equal("21:05 2024-03-01", Wording.DateMinute(time)));
    }

    [Theory]
    [InlineData(long.MinValue, "")]
    [InlineData(0, "")]
    [InlineData(long.MaxValue, "9999-12-31")]
    public void A_time_that_never_comes_is_the_last_day(long time, string date) =>
        Assert.EndsWith(date, Wording.DateMinute(time));

    [Fact]
    public void A_players_text_carries_no_marks_however_it_is_nested()
    {
        // Taking out the inner mark joins "</nopar" and "se>" into a new one, so a single pass
        // isn't enough. Capitals count as well.
        string plain = Wording.Plain("</nopar</noparse>se><size=300>Big</NOPARSE>");
        Assert.Equal("<noparse><size=300>Big</noparse>", plain);
    }
}
