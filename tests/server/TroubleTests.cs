using System.Net;
using System.Net.Sockets;

namespace OrrinKRAE.Server.Tests;

/// <summary>What a player is told when the other side misbehaves.</summary>
public sealed class TroubleTests(ServerFixture server) : IClassFixture<ServerFixture>
{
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
