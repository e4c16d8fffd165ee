/*
 * Opens raw TCP connections that misbehave at the server's two doors, the game gate and the web
 * address, and checks that they are closed or at least shut nobody else out. The gate's address is
 * not fixed: it is read from the server list that the web door hands out. An ordinary visitor or a
 * running download serves as the measure of whether others still get through. The last test needs
 * no network and puts the choice of who must leave to Gate.WhoLeaves directly.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;

namespace OrrinKRAE.Server.Tests;

/// <summary>Strangers at the doors: none of them keeps the others waiting.</summary>
public sealed class DoorTests(ServerFixture server) : IClassFixture<ServerFixture>
{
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
        // The address has to be an IP with its port, since IPEndPoint.Parse resolves no names.
        await pushy.ConnectAsync(IPEndPoint.Parse(await GateAsync()));
        // Only what he announces, so that he is not shown out for his silence.
        await pushy.GetStream().WriteAsync(BitConverter.GetBytes(100_000));
        // A read of 0 bytes means that the other side has closed. Without the time limit a server
        // that just waits for the 100,000 bytes would hang the test.
        Assert.Equal(0, await pushy.GetStream().ReadAsync(new byte[1]).AsTask().WaitAsync(TimeSpan.FromSeconds(10)));
    }

    [Fact]
    public async Task Who_says_nothing_is_shown_out()
    {
        string gate = await GateAsync();
        const string Login = "POST /sdk/login HTTP/1.1\r\nHost: 127.0.0.1\r\nContent-Type: application/x-www-form-urlencoded\r\n";
        string web = new Uri(server.Address).Authority;
        // Four kinds of silence: nothing at either door, a request line broken off after its first
        // word, and a body of which 9 of the 50 announced bytes come.
        await Task.WhenAll(LingerAsync(gate, ""), LingerAsync(web, ""), LingerAsync(web, "GET"),
            LingerAsync(web, Login + "Content-Length: 50\r\n\r\nidentity="));

        static async Task LingerAsync(string address, string beginning)
        {
            using var mute = new TcpClient();
            await mute.ConnectAsync(IPEndPoint.Parse(address));
            await mute.GetStream().WriteAsync(Encoding.ASCII.GetBytes(beginning));
            try
            {
                // The copy ends only when the server closes. If it does not, WaitAsync throws a
                // TimeoutException, which is not caught below and fails the test.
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
        var mute = new List<TcpClient>();
        for (int i = 0; i < Many; i++)
        {
            // Nobody reads from these connections, so with a small buffer a long answer soon gets
            // stuck on the server's side.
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
        IPEndPoint door = IPEndPoint.Parse(new Uri(server.Address).Authority), elsewhere = IPEndPoint.Parse("127.0.0.2:0");
        // ResponseHeadersRead returns before the body is fetched, so the download is still open
        // while the strangers crowd in.
        using var http = new HttpClient();
        using HttpResponseMessage answer = await http.GetAsync(new Uri($"{server.Address}/mobile/models/map/{Map}"),
            HttpCompletionOption.ResponseHeadersRead);
        var strangers = new Queue<TcpClient>();
        for (var came = Stopwatch.StartNew(); came.Elapsed < TimeSpan.FromSeconds(2);)
        {
            // Bound to another loopback address, with port 0 so that the system picks a free one.
            strangers.Enqueue(new TcpClient(elsewhere));
            await strangers.Last().ConnectAsync(door);
            await strangers.Last().GetStream().WriteAsync("GET /mobile"u8.ToArray());
            // The oldest leaves once there are 1001, so a thousand stay open at most.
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
        GateLink[] links = [.. here.Select((from, i) => new GateLink(null!, null!)
        {
            From = $"{char.ToLowerInvariant(from)}", Since = i, LastHeard = i, Account = char.IsLower(from) ? "known" : null
        })];
        // In "aaaaaaBc" address a holds places 0 to 5, and for a newcomer from c its newest link,
        // 5, must go. In "aAaaaaBc" the only nameless link of a is at 1, and that one goes when a
        // comes again. IndexOf gives -1 when WhoLeaves returns null, so nobody leaves.
        Assert.Equal(leaves, Array.IndexOf(links, Gate.WhoLeaves(links, here.Length, newcomer)));
    }
}
