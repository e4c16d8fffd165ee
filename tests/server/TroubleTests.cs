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

        var ends = new List<string?>();
        for (double end = Environment.TickCount64 + 5000; !ends.Contains("game") && Environment.TickCount64 < end; await Task.Delay(10))
        {
            while (first.Client.Inbox.TryDequeue(out ClientEvent? news))
            {
                if (news.Kind == ClientEventKind.Disconnect)
                    ends.Add(news.Name);
            }
        }
        Assert.Equal("kicked", ends[0]);
        await second.UntilAsync(world => world.Self is not null, "the second visit ended, too");
    }

    [Theory]
    [InlineData(false, "no key handshake from ")]
    [InlineData(true, "")]
    public async Task A_gate_that_is_mute_or_hangs_up_ends_the_login(bool hangsUp, string expected)
    {
        using var gate = new TcpListener(IPAddress.Loopback, 0);
        gate.Start();
        Task<Socket> caller = gate.AcceptSocketAsync();
        string address = $"127.0.0.1:{((IPEndPoint)gate.LocalEndpoint).Port}";
        using var door = server.OpenDoor(address, out string web);
        using var client = new GameClient(web, await GameClient.FetchGateKeyAsync(web)) { Timeout = TimeSpan.FromSeconds(1) };

        Task login = client.LoginAsync("Mute", "secret");
        if (hangsUp)
            (await caller).Dispose();
        Exception failure = await Assert.ThrowsAnyAsync<Exception>(() => login.WaitAsync(TimeSpan.FromSeconds(10)));

        Assert.StartsWith(expected, failure.Message);
        Assert.False(client.Inbox.TryDequeue(out _));
    }
}
