/*
 * Opens raw sockets to see that idle, greedy and numerous connections neither stay for ever nor
 * shut others out. ConnectionTests works over the network with a server shared by the class,
 * reaching the web address directly and the gate through the server list. ConnectionTimeTests has
 * a World whose clock, Now, the tests move by hand, and gets its links from DeafDoor, whose
 * clients never read, so that what is sent to them piles up. Two of its tests reach a limit by
 * adding to Now and then calling World.Turn or sending again.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;

namespace OrrinKRAE.Server.Tests;

/// <summary>Connections that are silent, slow or too many: none of them keeps others waiting.</summary>
public sealed class ConnectionTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    /// <summary>
    /// Takes the first gate address from the server list, as a game would. Callers parse it as an
    /// IPEndPoint, so it has to be a numeric address with a port.
    /// </summary>
    private async Task<string> GateAsync()
    {
        using var http = new HttpClient();
        string answer = await http.GetStringAsync(server.Address + "/serverlist/v2/168/serverlist.json");
        using JsonDocument list = JsonDocument.Parse(answer);
        return list.RootElement.GetProperty("data").GetProperty("gate_address")[0].GetString()!;
    }

    [Fact]
    public async Task A_stranger_may_not_fill_the_house()
    {
        using var pushy = new TcpClient();
        await pushy.ConnectAsync(IPEndPoint.Parse(await GateAsync()));
        // Only what he announces, so that he is not shown out for his silence.
        await pushy.GetStream().WriteAsync(BitConverter.GetBytes(100_000));
        // A read of 0 bytes means that the server has closed the connection. If it waited for the
        // announced 100,000 bytes instead, the read would run into the ten seconds and fail.
        Assert.Equal(0, await pushy.GetStream().ReadAsync(new byte[1]).AsTask().WaitAsync(TimeSpan.FromSeconds(10)));
    }

    [Fact]
    public async Task Who_says_nothing_is_shown_out()
    {
        string gate = await GateAsync();
        const string Login = "POST /sdk/login HTTP/1.1\r\nHost: 127.0.0.1\r\nContent-Type: application/x-www-form-urlencoded\r\n";
        string web = new Uri(server.Address).Authority;
        // Four ways to fall silent: nothing said at the gate, nothing on the web, half a request
        // line, and a body of 9 bytes where 50 were promised. They wait side by side, so the test
        // lasts as long as the slowest and not as long as all together.
        await Task.WhenAll(LingerAsync(gate, ""), LingerAsync(web, ""), LingerAsync(web, "GET"),
            LingerAsync(web, Login + "Content-Length: 50\r\n\r\nidentity="));

        static async Task LingerAsync(string address, string beginning)
        {
            using var mute = new TcpClient();
            await mute.ConnectAsync(IPEndPoint.Parse(address));
            await mute.GetStream().WriteAsync(Encoding.ASCII.GetBytes(beginning));
            try
            {
                // The copy ends only when the server closes. If it doesn't, WaitAsync throws a
                // TimeoutException, which the catch for IOException lets through, and the test
                // fails.
                await mute.GetStream().CopyToAsync(Stream.Null).WaitAsync(Visitor.Patience);
            }
            catch (IOException)
            {
                // Politely or not, the end must come.
            }
        }
    }

    [Theory]
    [InlineData(true, "")]
    [InlineData(false, "")]
    [InlineData(false, "GET /mobile/models/map/pebble_harbour HTTP/1.1\r\nHost: 127.0.0.1\r\n\r\n")]
    public async Task However_many_say_or_take_nothing_others_come_in(bool atTheGate, string question)
    {
        const int Many = 520;
        IPEndPoint door = IPEndPoint.Parse(atTheGate ? await GateAsync() : new Uri(server.Address).Authority);
        // The list holds the sockets open until Talkative has come in; were they closed earlier,
        // nothing would be crowded.
        var mute = new List<TcpClient>();
        for (int i = 0; i < Many; i++)
        {
            // With a small buffer that is never read, the map of the third row soon fills it, and
            // the server is left with data it can't deliver.
            mute.Add(new TcpClient { ReceiveBufferSize = 4096 });
            await mute[i].ConnectAsync(door);
            await mute[i].GetStream().WriteAsync(Encoding.ASCII.GetBytes(question));
        }
        (await Visitor.ComeAsync(server.Address, "Talkative")).Dispose();
        mute.ForEach(stranger => stranger.Dispose());
    }

    /// <summary>So many within a moment that none of them has been silent for longer than he has listened.</summary>
    [Fact]
    public async Task However_many_come_from_elsewhere_a_download_comes_to_its_end()
    {
        const string Map = "clover_meadow";
        // The strangers bind to a second loopback address, so the server sees them as coming from
        // somewhere else than the download. Port 0 lets the system choose a free port for each.
        IPEndPoint door = IPEndPoint.Parse(new Uri(server.Address).Authority), elsewhere = IPEndPoint.Parse("127.0.0.2:0");
        // With ResponseHeadersRead the call returns before the body is read. The download
        // therefore stays under way while the strangers crowd in, and is read to its end only
        // afterwards.
        using var http = new HttpClient();
        using HttpResponseMessage answer = await http.GetAsync(new Uri($"{server.Address}/mobile/models/map/{Map}"),
            HttpCompletionOption.ResponseHeadersRead);
        var strangers = new Queue<TcpClient>();
        for (var came = Stopwatch.StartNew(); came.Elapsed < TimeSpan.FromSeconds(2);)
        {
            strangers.Enqueue(new TcpClient(elsewhere));
            await strangers.Last().ConnectAsync(door);
            await strangers.Last().GetStream().WriteAsync("GET /mobile"u8.ToArray());
            // Up to 1000 unfinished requests stay open; the next one closes the oldest, so new
            // ones can keep coming for the whole two seconds.
            if (strangers.Count > 1000)
                strangers.Dequeue().Dispose();
        }
        Assert.Equal(new FileInfo(Path.Combine(ServerFixture.Content, "models", "map", Map)).Length,
            (await answer.Content.ReadAsByteArrayAsync()).Length);
        foreach (TcpClient stranger in strangers)
            stranger.Dispose();
    }

    /// <summary>Each letter is somebody's address, the oldest connection first. Capitals haven't said who they are.</summary>
    [Theory]
    [InlineData("aaaaaaBc", "c", 5)]
    [InlineData("aaaaaaBc", "d", 5)]
    [InlineData("aaaaaaBc", "a", -1)]
    [InlineData("aAaaaaBc", "a", 1)]
    [InlineData("aaaaaBcD", "d", 5)]
    [InlineData("aaaaabcd", "e", -1)]
    public void No_address_fills_the_house(string here, string newcomer, int leaves)
    {
        // Since and LastHeard both grow with the index, so a higher index is a newer link. The
        // channels are null, so the choice must rest on the other properties. With "aaaaaaBc" and
        // newcomer c, the newest of the six a's, index 5, leaves; in "aAaaaaBc" the unknown one at
        // 1 goes first. An expected -1 means that none of the links here leaves.
        GateLink[] links = [.. here.Select((from, i) => new GateLink(null!, null!)
        {
            From = $"{char.ToLowerInvariant(from)}", Since = i, LastHeard = i, Account = char.IsLower(from) ? "known" : null
        })];
        Assert.Equal(leaves, Array.IndexOf(links, Gate.WhoLeaves(links, here.Length, newcomer)));
    }
}

[Collection(Alone.Name)]
public sealed class ConnectionTimeTests : InTime
{
    /// <summary>Between the login and the game one may have a cup of tea, and no more than that.</summary>
    [Fact]
    public async Task Whoever_neither_asks_nor_plays_for_long_makes_room()
    {
        using var door = new DeafDoor();
        // Logs in over a real connection but answers verifySdk directly, without a frame from the
        // client. The ticket must come from this World's own accounts.
        async Task<GateLink> LogInAsync(string name)
        {
            GateLink link = await door.CallAsync(World);
            Harbour.Services.Answer(link, "LoginService.verifySdk",
                new Dictionary<object, object?> { ["Ticket"] = World.Accounts.LogIn(name, "soup").Ticket });
            return link;
        }
        GateLink asleep = await LogInAsync("asleep"), plays = await LogInAsync("plays");
        // Only the first Ear shares an account with one of the two logins. The second shows that
        // somebody else's game doesn't keep "asleep" in.
        Ear game = new(World) { Account = "plays" }, other = new(World) { Account = "another" };
        World.Links.UnionWith([game, other]);
        // The check stands before the clock is moved: "asleep" must be open after 0 and after 10
        // minutes, and closed after 20. The games are heard at each step, so they don't fall
        // silent themselves.
        foreach (int minutes in (int[])[10, 10])
        {
            Assert.True(asleep.Channel.IsOpen, "He has to go too early.");
            game.LastHeard = other.LastHeard = Now += minutes * Minute;
            World.Turn();
        }
        // The channel may close a little after Turn, so this waits in real time, while Now stands
        // still.
        Assert.True(SpinWait.SpinUntil(() => !asleep.Channel.IsOpen, Minute), "He sleeps on.");
        Assert.True(plays.Channel.IsOpen, "Who plays has to go, too.");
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
        // 20,000 frames of 1000 bytes are 20 MB, far more than the small socket buffers hold. The
        // single frame after them is sent at the same Now, when no time has passed in which the
        // game could have been slow.
        Say(Many);
        Say(1);
        Assert.True(link.Channel.IsOpen, "Many messages in a moment end the visit.");
        Now += SharedRules.SilenceMs;
        // The limit is noticed in sending: World.Turn isn't called here, so without this frame
        // nothing would close the link.
        Say(1);
        Assert.False(link.Channel.IsOpen, "It waits for ever for who takes nothing.");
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
        // The links are served one after the other, each with 1 MiB that nobody reads. If Send or
        // Release waited for the reader, the loop would stand still at the first and miss this
        // limit, which is real time.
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
            // The listener's queue completes the connection before it is accepted, so connecting
            // first doesn't block. Calls are awaited one by one, so the socket accepted next
            // belongs to this client.
            await game.ConnectAsync((IPEndPoint)_door.LocalEndpoint);
            Socket line = await _door.AcceptSocketAsync();
            line.SendBufferSize = 4096;
            ClientChannel channel = ClientChannel.Accept(line, (_, _, _) => { }, _ => { });
            // Both ends are kept until Dispose, because a client that was closed early would look
            // like one that left, not like one that doesn't listen.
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
