using System.Net;
using System.Net.Sockets;

namespace OrrinKRAE.Server.Tests;

/// <summary>What a player is told when the other side misbehaves.</summary>
public sealed class TroubleTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    [Fact]
    public async Task Who_comes_in_twice_keeps_the_second_visit()
    {
        using Visitor first = await Visitor.ComeAsync(server.Address, "Twin");
        using Visitor second = await Visitor.ComeAsync(server.Address, "Twin");

        Assert.Equal(("kicked", "game"), (await first.EndAsync(), await first.EndAsync()));
        await second.UntilAsync(world => world.Self is not null, "the second visit ended, too");
    }

    [Fact]
    public async Task The_machine_is_found_by_its_name_too() =>
        Assert.Equal(await GameClient.FetchGateKeyAsync(server.Address),
            await GameClient.FetchGateKeyAsync(server.Address.Replace("127.0.0.1", "localhost")));

    /// <summary>Nobody comes to 0.0.0.0 from another machine.</summary>
    [Fact]
    public async Task Whoever_asks_at_one_of_all_addresses_finds_the_gates_there()
    {
        using GameServer open = server.OpenSmall(players: 1, "0.0.0.0");
        string address = open.Address.Replace("0.0.0.0", "127.0.0.2");
        using var client = new GameClient(address, await GameClient.FetchGateKeyAsync(address));
        await client.ReadServerListAsync();
        Assert.StartsWith("127.0.0.2:", client.MicroGate);
        Assert.StartsWith("127.0.0.2:", client.GameGate);
    }

    [Fact]
    public async Task A_banned_account_hears_why_and_others_play()
    {
        using Visitor loud = await Visitor.ComeAsync(server.Address, "Loud");
        server.Ban("loud: Shouting at the ducks.\nMute");
        Assert.Equal("kicked", await loud.EndAsync());
        await Assert.ThrowsAsync<IOException>(() => loud.Client.EnterGateAsync());

        var refusal = await Assert.ThrowsAsync<LoginRefusedException>(() => Visitor.ComeAsync(server.Address, "Loud"));
        Assert.Equal((403, "Shouting at the ducks."), (refusal.Code, refusal.Message));
        Assert.Equal(403, (await Assert.ThrowsAsync<LoginRefusedException>(() =>
            Visitor.ComeAsync(server.Address, "Mute"))).Code);
        (await Visitor.ComeAsync(server.Address, "Mute Swan")).Dispose();

        server.Ban("");
        (await Visitor.ComeAsync(server.Address, "Loud")).Dispose();
    }

    [Fact]
    public async Task A_full_server_says_that_it_is_busy_until_somebody_leaves()
    {
        using GameServer small = server.OpenSmall(players: 1);
        using (await Visitor.ComeAsync(small.Address, "Early"))
        {
            var refusal = await Assert.ThrowsAsync<IOException>(() => Visitor.ComeAsync(small.Address, "Late"));
            Assert.Equal("the game gate refused the connection: Busy", refusal.Message);
            // His own place is free for him, even if his first connection has not ended.
            (await Visitor.ComeAsync(small.Address, "Early")).Dispose();
        }
        (await Visitor.ComeWhenOpenAsync(small.Address, "Late")).Dispose();
    }

    [Fact]
    public async Task Who_arrives_again_and_again_waits_his_turn()
    {
        const int Times = 4;
        using Visitor restless = await Visitor.ComeAsync(server.Address, "Restless");
        double start = restless.Now;
        for (int i = 0; i < Times; i++)
        {
            // A new connection is no shorter way.
            if (i % 2 == 0)
                await restless.Client.EnterGateAsync();
            await restless.ComeAgainAsync();
        }
        Assert.True(restless.Now - start > Times - 1, "he keeps everybody busy");
    }

    [Fact]
    public async Task Nonsense_from_one_player_disturbs_nobody()
    {
        using Visitor calm = await Visitor.ComeAsync(server.Address, "Calm");
        var random = new Random(7);
        uint[] known = [.. typeof(MessageId).GetFields().Select(field => (uint)field.GetRawConstantValue()!)
            .Where(id => id != MessageId.Heartbeat)];
        for (int visit = 0; visit < 4; visit++)
        {
            using Visitor odd = await Visitor.ComeAsync(server.Address, "Odd");
            for (int i = 0; i < 500; i++)
            {
                byte[] noise = new byte[random.Next(60)];
                random.NextBytes(noise);
                // Half of them look like messages: small fields with numbers of any size.
                for (int at = 0; i % 2 == 0 && at < noise.Length; at += 3)
                    noise[at] = (byte)(random.Next(1, 15) << 3);
                odd.Client.SendGameBytes(known[random.Next(known.Length)], noise);
            }
            await odd.Client.RemoveBuffAsync(1);
        }
        Assert.Equal(Refusal.Gone, (await calm.Client.RemoveBuffAsync(1)).Code);
    }

    [Theory]
    [InlineData(false, "no key handshake from ")]
    [InlineData(true, "")]
    public async Task A_gate_that_is_mute_or_hangs_up_ends_the_login(bool hangsUp, string expected)
    {
        using var gate = new TcpListener(IPAddress.Loopback, 0);
        gate.Start();
        if (hangsUp)
            _ = HangUpAsync(gate);
        string address = $"127.0.0.1:{((IPEndPoint)gate.LocalEndpoint).Port}";
        using var door = server.OpenDoor(address, out string web);
        string key = await GameClient.FetchGateKeyAsync(web), message = "";
        // On a busy machine the password alone may take longer than a short patience.
        for (TimeSpan patience = TimeSpan.FromSeconds(1); patience < Visitor.Patience; patience *= 3)
        {
            using var client = new GameClient(web, key) { Timeout = patience };
            message = (await Assert.ThrowsAnyAsync<Exception>(() =>
                client.LoginAsync("Mute", "secret").WaitAsync(Visitor.Patience))).Message;
            Assert.False(client.Inbox.TryDequeue(out _));
            if (message.StartsWith(expected, StringComparison.Ordinal))
                break;
        }
        Assert.StartsWith(expected, message);
    }

    /// <summary>Until nobody listens any more.</summary>
    private static async Task HangUpAsync(TcpListener gate)
    {
        try
        {
            while (true)
                (await gate.AcceptSocketAsync()).Dispose();
        }
        catch (Exception exception) when (exception is SocketException or ObjectDisposedException)
        {
        }
    }
}
