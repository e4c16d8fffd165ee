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
        WorldState world = Tell(DateTimeOffset.UtcNow.AddHours(game));
        Assert.Equal(hours * 3600, (ServerClock.Now - DateTimeOffset.UtcNow).TotalSeconds, ScriptedServer.Limit.TotalSeconds);

        // Whoever waits counts by the same clock.
        const int Wait = 60_000;
        world.Push(MessageId.SkillCooldown,
            new SkillCdNotify { Infos = { new SkillCdInfo { SkillId = 1, CdEndTimestampMs = Wait } } });
        world.Push(MessageId.ReviveInfo, new SyncClientPlayerReviveInfoNtf
        {
            BDead = true, ReviveTime = DateTimeOffset.UtcNow.AddHours(game).ToUnixTimeMilliseconds() + Wait,
        });
        Assert.All([ServerClock.At(world.Player.SkillCooldowns[1]), world.Notices.OfType<SelfDeathNotice>().Single().ReviveAt],
            end => Assert.Equal(Wait, (end - ServerClock.Now).TotalMilliseconds, ScriptedServer.Limit.TotalMilliseconds));

        ServerClock.Hear(DateTimeOffset.MaxValue, TimeSpan.Zero);
        Tell(DateTimeOffset.MaxValue);
        Assert.Equal(DateTimeOffset.MaxValue.Year, ServerClock.Now.Year);

        // Where both agree, this machine's clock tells more than whole seconds.
        foreach (int seconds in (int[])[1, 10])
        {
            // However long the answer was on its way.
            ServerClock.Hear(DateTimeOffset.UtcNow.AddSeconds(-seconds), TimeSpan.FromSeconds(seconds));
            Tell(DateTimeOffset.UtcNow);
            Assert.Equal(0, (ServerClock.Now - DateTimeOffset.UtcNow).TotalSeconds, 0.5);
        }

        static WorldState Tell(DateTimeOffset time)
        {
            var world = new WorldState(() => 0);
            world.Push(MessageId.OwnEntity, new EntitySelf
            {
                Base = new EntityBase { MovementInfo = new MovementInfo { ServerTime = time.ToUnixTimeMilliseconds() } }
            });
            return world;
        }
    }
}
