using Proxa;

namespace Vantor.Client.Tests;

/// <summary>All of the game sees one clock, so nobody else may look at it meanwhile.</summary>
[Collection(nameof(ServerClockTests))]
[CollectionDefinition(nameof(ServerClockTests), DisableParallelization = true)]
public sealed class ServerClockTests
{
    [Fact]
    public async Task Times_are_counted_by_the_login_services_clock_until_it_agrees_with_this_machines()
    {
        // One of them tells no date, and has this machine's.
        foreach (int? hours in (int?[])[1, null, -1, 0])
        {
            using var server = new ScriptedServer { Ahead = hours is { } ahead ? TimeSpan.FromHours(ahead) : null };
            using var client = new GameClient(server.Address, ScriptedServer.Pem);
            await client.LoginAsync("ann", "secret");
            AssertAhead((hours ?? 0) * 3600, ScriptedServer.Limit.TotalSeconds);
            // A skill rests by the same clock.
            var world = new WorldState(() => 0);
            world.Push(MessageId.SkillCooldown,
                new SkillCdNotify { Infos = { new SkillCdInfo { SkillId = 1, CdEndTimestampMs = 60_000 } } });
            Assert.Equal(60, (ServerClock.At(world.Player.SkillCooldowns[1]) - ServerClock.Now).TotalSeconds,
                ScriptedServer.Limit.TotalSeconds);
        }

        ServerClock.Hear(DateTimeOffset.MaxValue, TimeSpan.Zero);
        Assert.Equal(DateTimeOffset.MaxValue.Year, ServerClock.Now.Year);

        // Where both agree, this machine's clock tells more than whole seconds, however long the answer was on its way.
        foreach (int seconds in (int[])[1, 10])
        {
            ServerClock.Hear(DateTimeOffset.UtcNow.AddSeconds(-seconds), TimeSpan.FromSeconds(seconds));
            AssertAhead(0, 0.5);
        }

        static void AssertAhead(double seconds, double atMost) =>
            Assert.Equal(seconds, (ServerClock.Now - DateTimeOffset.UtcNow).TotalSeconds, atMost);
    }
}
