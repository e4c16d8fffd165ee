namespace Vantor.Client.Tests;

/// <summary>All of the game sees one clock, so nobody else may look at it meanwhile.</summary>
[Collection(nameof(ServerClockTests))]
[CollectionDefinition(nameof(ServerClockTests), DisableParallelization = true)]
public sealed class ServerClockTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public async Task Times_are_counted_by_the_servers_clock(int hours)
    {
        using var server = new ScriptedServer { Ahead = TimeSpan.FromHours(hours) };
        using var client = new GameClient(server.Address, ScriptedServer.Pem);
        await client.LoginAsync("ann", "secret");
        Assert.Equal(hours * 3600, (ServerClock.Now - DateTimeOffset.UtcNow).TotalSeconds, ScriptedServer.Limit.TotalSeconds);

        ServerClock.Learn(DateTimeOffset.MaxValue);
        Assert.Equal(DateTimeOffset.MaxValue.Year, ServerClock.Now.Year);

        // Where both agree, this machine's clock tells more than whole seconds.
        ServerClock.Learn(DateTimeOffset.UtcNow.AddSeconds(-1));
        Assert.Equal(0, (ServerClock.Now - DateTimeOffset.UtcNow).TotalSeconds, 0.5);
    }
}
