using System.Net;
using System.Net.Sockets;
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;
using static OrrinKRAE.Server.Tests.Wishes;

namespace OrrinKRAE.Server.Tests;

/// <summary>What comes of nonsense, and of lines that are silent or slow.</summary>
public sealed class TroubleTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    [Fact]
    public void What_nobody_knows_is_refused() => Try(new Deal(Nothing, new Wished(77777, new LeaveTeamReq()), "Unknown"));

    [Fact]
    public async Task What_the_server_does_not_know_it_refuses()
    {
        using Visitor eve = await Visitor.ComeAsync(server.Address, "Eve");
        Assert.Equal<Why>(Refusal.Unknown, (await eve.Client.RequestAsync(99, new LeaveTeamReq())).Code);
        Assert.Equal<Why>(Refusal.NotOwned, (await eve.Client.UseItemAsync(12345, 1)).Code);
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
        Assert.Equal<Why>(Refusal.Gone, (await calm.Client.RemoveBuffAsync(1)).Code);
    }
}

[Collection(Alone.Name)]
public sealed class TroubleTimeTests : InTime
{
    /// <summary>Between the login and the game one may have a cup of tea, and no more than that.</summary>
    [Fact]
    public async Task Whoever_neither_asks_nor_plays_for_long_makes_room()
    {
        using var door = new DeafDoor();
        async Task<GateLink> LogInAsync(string name)
        {
            GateLink link = await door.CallAsync(World);
            Harbour.Services.Answer(link, "LoginService.verifySdk",
                new Dictionary<object, object?> { ["Ticket"] = World.Accounts.LogIn(name, "soup").Ticket });
            return link;
        }
        GateLink asleep = await LogInAsync("asleep"), plays = await LogInAsync("plays");
        Ear game = new(World) { Account = "plays" }, other = new(World) { Account = "another" };
        World.Links.UnionWith([game, other]);
        foreach (int minutes in (int[])[10, 10])
        {
            Assert.True(asleep.Channel.IsOpen);
            game.LastHeard = other.LastHeard = Now += minutes * Minute;
            World.Turn();
        }
        Assert.True(SpinWait.SpinUntil(() => !asleep.Channel.IsOpen, Minute));
        Assert.True(plays.Channel.IsOpen);
    }

    /// <summary>Others can cause any number of messages for somebody in a moment: that is no reason to hang up.</summary>
    [Fact]
    public async Task Only_who_takes_nothing_for_long_is_given_up()
    {
        const int Many = 20_000;
        using var door = new DeafDoor();
        GateLink link = await door.CallAsync(World);
        void Say(int frames)
        {
            for (int i = 0; i < frames; i++)
                link.Send(GateFrame.EntityMessageIn, new byte[1000]);
            link.Release();
        }
        Say(Many);
        Say(1);
        Assert.True(link.Channel.IsOpen);
        Now += SharedRules.SilenceMs;
        Say(1);
        Assert.False(link.Channel.IsOpen);
    }

    [Fact]
    public async Task However_many_take_nothing_no_thread_waits_for_them()
    {
        const int Many = 100;
        using var door = new DeafDoor();
        async Task SpeakAsync()
        {
            for (int i = 0; i < Many; i++)
            {
                GateLink link = await door.CallAsync(World);
                link.Send(GateFrame.EntityMessageIn, new byte[1 << 20]);
                link.Release();
            }
        }
        await SpeakAsync().WaitAsync(TimeSpan.FromMilliseconds(SharedRules.SilenceMs));
    }

    /// <summary>Behind it games are called that never listen.</summary>
    private sealed class DeafDoor : IDisposable
    {
        private readonly TcpListener _door = new(IPAddress.Loopback, 0);
        private readonly List<IDisposable> _open = [];

        public DeafDoor() => _door.Start();

        public async Task<GateLink> CallAsync(World world)
        {
            var game = new TcpClient { ReceiveBufferSize = 4096 };
            await game.ConnectAsync((IPEndPoint)_door.LocalEndpoint);
            Socket line = await _door.AcceptSocketAsync();
            line.SendBufferSize = 4096;
            ClientChannel channel = ClientChannel.Accept(line, (_, _, _) => { }, _ => { });
            _open.AddRange([game, channel]);
            return new GateLink(channel, world);
        }

        public void Dispose()
        {
            _open.ForEach(end => end.Dispose());
            _door.Dispose();
        }
    }
}
