namespace OrrinKRAE.Server.Tests;

[Collection(Alone.Name)]
public sealed class RateLimitTests : InTime
{
    private const int Wait = 1;

    [Fact]
    public void So_many_are_allowed_within_a_time_however_many_others_ask()
    {
        var limit = new RateLimit(2, TimeSpan.FromSeconds(10));
        // A look counts nothing, and says no as soon as the next one would be too many.
        int[] asks = [0, 1, 1, 0, 1];
        Assert.Equal([true, true, true, false, false], asks.Select(more => limit.Allows("Ann", more)));
        for (int i = 0; i < 20_000; i++)
            limit.Allows($"{i}");
        // Who tries on in vain doesn't wait the longer for it.
        Now += 10_000;
        Assert.False(limit.Allows("Ann"));
        Now += Wait;
        Assert.True(limit.Allows("Ann"));
    }
}
