using Proxa;

namespace Vantor.Client.Tests;

/// <summary>All of the game sees one clock, so nobody else may look at it meanwhile.</summary>
[Collection(nameof(ServerClockTests))]
[CollectionDefinition(nameof(ServerClockTests), DisableParallelization = true)]
public sealed class ServerClockTests
{
    [Theory]
    [InlineData(1, 1, 1)]
    [InlineData(-1, -1, -1)]
    [InlineData(1, 0, 0)]
    public async Task Times_are_counted_by_the_servers_clock_if_its_services_agree(int login, int game, int hours)
    {
        using var server = new ScriptedServer { Ahead = TimeSpan.FromHours(login) };
        using var client = new GameClient(server.Address, ScriptedServer.Pem);
        await client.LoginAsync("ann", "secret");
        Tell(DateTimeOffset.UtcNow.AddHours(game));
        Assert.Equal(hours * 3600, (ServerClock.Now - DateTimeOffset.UtcNow).TotalSeconds, ScriptedServer.Limit.TotalSeconds);

        ServerClock.Hear(DateTimeOffset.MaxValue);
        Tell(DateTimeOffset.MaxValue);
        Assert.Equal(DateTimeOffset.MaxValue.Year, ServerClock.Now.Year);

        // Where both agree, this machine's clock tells more than whole seconds.
        ServerClock.Hear(DateTimeOffset.UtcNow.AddSeconds(-1));
        Tell(DateTimeOffset.UtcNow);
        Assert.Equal(0, (ServerClock.Now - DateTimeOffset.UtcNow).TotalSeconds, 0.5);

        static void Tell(DateTimeOffset time) => new WorldState(() => 0).Push(MessageId.OwnEntity, new EntitySelf
        {
            Base = new EntityBase { MovementInfo = new MovementInfo { ServerTime = time.ToUnixTimeMilliseconds() } }
        });
    }
}
