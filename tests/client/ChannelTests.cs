/*
 * Checks the cipher, the frame format and the ways a connection closes. Many tests call OpenAsync,
 * which connects a ClientChannel to a loopback listener and hands back the bare socket at the
 * other end. The test writes raw bytes to that socket, and the channel's handler puts each decoded
 * frame into _frames, where Take waits for it. When the channel closes, its error goes into
 * _closed. Tests about the session as a whole use a GameClient with a ScriptedServer instead.
 */
using System.Collections.Concurrent;
using System.IO.Compression;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Vantor.Client.Tests;

/// <summary>Frames, their protection, and how a connection lives and ends, mostly spoken to by a bare socket.</summary>
public sealed class ChannelTests : IDisposable
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly BlockingCollection<(ushort Index, byte[] Body)> _frames = [];
    /// <summary>
    /// Completes with the error that closed the channel, or with null when the other side simply
    /// hung up.
    /// </summary>
    private readonly TaskCompletionSource<Exception?> _closed = new();

    public ChannelTests() => _listener.Start();

    public void Dispose()
    {
        _listener.Dispose();
        _frames.Dispose();
    }

    [Fact]
    public void The_cipher_is_the_known_one()
    {
        byte[] text = Encoding.ASCII.GetBytes("Plaintext");
        new Rc4(Encoding.ASCII.GetBytes("Key")).Process(text);
        Assert.Equal("BBF316E8D940AF0AD3", Convert.ToHexString(text));
        // Some faults show only after a while.
        byte[] blank = new byte[256];
        // The cipher XORs its key stream onto the text, so blank input comes out as the key stream
        // itself. Its last 16 bytes, from 240 on, are right only if the state was right through
        // all 240 before them.
        new Rc4([1, 2, 3, 4, 5]).Process(blank);
        Assert.Equal("28CB1132C96CE286421DCAADB8B69EAE", Convert.ToHexString(blank.AsSpan(240)));
    }

    /// <summary>No test lasts so long: only what the system was told can be asked.</summary>
    [Theory]
    [InlineData(SharedRules.SilenceMs)]
    [InlineData(SharedRules.AbsenceMs)]
    public async Task A_line_outlives_its_silence_and_the_game_speaks_before_the_server_misses_it(int silenceMs)
    {
        using var game = new TcpClient();
        Task coming = game.ConnectAsync((IPEndPoint)_listener.LocalEndpoint);
        using Socket socket = await _listener.AcceptSocketAsync();
        await coming;
        using ClientChannel channel = ClientChannel.Accept(socket, static (_, _, _) => { }, static _ => { }, silenceMs);
        int Asked(SocketOptionName name) => (int)socket.GetSocketOption(SocketOptionLevel.Tcp, name)!;
        // A dead line is noticed after the idle time plus all the unanswered probes. With 10
        // seconds idle and 4 probes 5 seconds apart, that would be 30 seconds.
        Assert.Equal(silenceMs / 1000, Asked(SocketOptionName.TcpKeepAliveTime)
            + Asked(SocketOptionName.TcpKeepAliveInterval) * Asked(SocketOptionName.TcpKeepAliveRetryCount));
        if (OperatingSystem.IsLinux())
        {
            // The option is read raw, by number, and such numbers belong to the platform. This is
            // why it's asked on Linux only.
            byte[] patience = new byte[4];
            socket.GetRawSocketOption(6, 18, patience);
            Assert.Equal(silenceMs, BitConverter.ToInt32(patience));
        }
        using var client = new GameClient("http://localhost", ScriptedServer.Pem);
        Assert.InRange(client.HeartbeatEvery.TotalSeconds, 5, 15);
        // The server has to wait for one heartbeat and 30 seconds more, yet no longer than a
        // minute. With a heartbeat every 10 seconds, AbsenceMs must lie between 40,000 and 60,000.
        Assert.InRange(SharedRules.AbsenceMs, 30_000 + client.HeartbeatEvery.TotalMilliseconds, 60_000);
    }

    [Fact]
    public async Task A_connected_client_tells_again_and_again_that_it_is_there()
    {
        using var server = new ScriptedServer();
        using var client = new GameClient(server.Address, ScriptedServer.Pem) { HeartbeatEvery = TimeSpan.FromMilliseconds(20) };
        await client.LoginAsync("ann", "secret");
        await client.EnterGateAsync();
        Assert.Equal(("EZAdaptorCS", "01C400"), LoginTests.Show(server.Take()));
        // A second one shows that the heartbeat repeats and wasn't sent just once on entering the
        // gate.
        Assert.Equal(("EZAdaptorCS", "01C400"), LoginTests.Show(server.Take()));

        await client.EnterWorldAsync(1001);
        // Each try takes one message away, so heartbeats of the earlier form that are still queued
        // get dropped on the way to the ready call.
        SpinWait.SpinUntil(() => server.Take().Method == "OnClientReadyInternal", ScriptedServer.Limit);
        // One of before may be late.
        SpinWait.SpinUntil(() => server.Take().Method is null, ScriptedServer.Limit);
        // The wait above has already used up the first message without a method, so this is the
        // one after it.
        Assert.Equal((null, "01000000"), LoginTests.Show(server.Take()));
    }

    [Fact]
    public async Task A_silent_server_is_told_the_heartbeat_and_nothing_else_and_keeps_its_players()
    {
        using var server = new ScriptedServer { Reply = _ => null };
        using var client = new GameClient(server.Address, ScriptedServer.Pem)
        {
            Timeout = TimeSpan.FromSeconds(2), HeartbeatEvery = TimeSpan.FromMilliseconds(100),
        };
        await client.LoginAsync("ann", "secret");
        await client.EnterGateAsync();
        await client.EnterWorldAsync(1001);
        while (server.Take().Method != "OnClientReadyInternal")
        {
        }
        using EventInbox.Waiter end = client.Inbox.Expect(e => e.Kind == ClientEventKind.Disconnect);
        // Here the timeout is the success: no disconnect comes within 4 seconds, twice the
        // client's own timeout. At one heartbeat every 100 ms about 40 are sent meanwhile, enough
        // for the 20 taken below.
        await Assert.ThrowsAsync<TimeoutException>(() => end.WaitAsync(client.Timeout * 2));
        for (int i = 0; i < 20; i++)
            Assert.Equal((null, "01000000"), LoginTests.Show(server.Take()));
        Assert.Equal(2, server.Connected);
    }

    [Fact]
    public async Task Frames_come_whole_however_they_are_cut()
    {
        var (channel, peer) = await OpenAsync();
        // A frame is a four-byte length, lowest byte first, then a two-byte index and the body;
        // the length counts index and body. So 4 means index 1 with 07 08, 2 means an index alone
        // (9 + 1 * 256 = 265), and 3 means index 2 with 05. The cuts at 3 and 13 fall inside the
        // first length and inside the second index.
        byte[] bytes = [4, 0, 0, 0, 1, 0, 7, 8, 2, 0, 0, 0, 9, 1, 3, 0, 0, 0, 2, 0, 5];
        foreach (byte[] piece in (byte[][])[bytes[..3], bytes[3..13], bytes[13..]])
        {
            peer.Send(piece);
            // Without a pause the system could join the pieces again, and the channel would never
            // see the cuts.
            await Task.Delay(20);
        }
        Assert.Equal([(1, "0708"), (265, ""), (2, "05")],
            Enumerable.Range(0, 3).Select(_ => Take()).Select(frame => ((int)frame.Index, Convert.ToHexString(frame.Body))));

        channel.SendRaw(3, [1, 2]);
        Assert.Equal("0400000003000102", Convert.ToHexString(Receive(peer, 8)));
    }

    [Fact]
    public async Task After_the_key_both_ways_are_protected_and_every_frame_arrives_at_once()
    {
        byte[] key = [1, 2, 3, 4];
        var (channel, peer) = await OpenAsync((sender, index, _) =>
        {
            // The key is set while the handler runs, so the bytes behind frame 10 must already be
            // decrypted, even though they came in the same packet.
            if (index == 10)
                sender.EnableConvertor(key);
        });
        // The frame that switches, and already the first protected one behind it.
        byte[] hidden = Packed([3, 0, 0, 0, 5, 0, 42]);
        new Rc4(key).Process(hidden);
        peer.Send([2, 0, 0, 0, 10, 0, .. hidden]);
        Assert.Equal(10, Take().Index);
        Assert.Equal([42], Take().Body);

        // Receiving is protected at once, but the first frame sent after the key still goes out
        // plain. Protection of the sending side begins with the second, frame 12.
        channel.SendRaw(11, [9]);
        Assert.Equal("030000000B0009", Convert.ToHexString(Receive(peer, 7)));
        channel.SendRaw(12, [8]);
        byte[] answer = new byte[200];
        int count = peer.Receive(answer);
        // Each direction has a cipher state of its own, so a fresh Rc4 with the same key reads the
        // answer from its first byte.
        new Rc4(key).Process(answer, 0, count);
        Assert.Equal("789C", Convert.ToHexString(answer, 0, 2));
        using var inflater = new ZLibStream(new MemoryStream(answer, 0, count), CompressionMode.Decompress);
        byte[] plain = new byte[7];
        // The channel's stream stays open for later frames, so only the 7 bytes of this frame are
        // asked for and not the stream's end.
        inflater.ReadExactly(plain);
        Assert.Equal("030000000C0008", Convert.ToHexString(plain));
    }

    /// <summary>
    /// The length is read as a signed number, lowest byte first. 1 is too small to hold the
    /// two-byte index, FFFFFFFF becomes -1, and 01008000 is 8,388,609, one more than 8 MiB. No body
    /// follows, so the length alone must end the connection.
    /// </summary>
    [Theory]
    [InlineData("01000000", "bad frame size 1 ")]
    [InlineData("FFFFFFFF", "bad frame size -1 ")]
    [InlineData("01008000", "bad frame size 8388609 ")]
    public async Task A_false_length_ends_the_connection(string hex, string expected)
    {
        var (_, peer) = await OpenAsync();
        peer.Send(Convert.FromHexString(hex));
        Assert.StartsWith(expected, (await _closed.Task.WaitAsync(ScriptedServer.Limit))!.Message);
    }

    /// <summary>
    /// An empty expectation accepts any message. In the second case 0xBB carries the zlib bit 0x20,
    /// which asks for a preset dictionary. The third is a complete stream with more bytes behind
    /// its end. The arrays are built anew on each read of the property, which matters because the
    /// test encrypts them in place.
    /// </summary>
    public static TheoryData<string, byte[]> Broken => new()
    {
        { "", new byte[500] },
        { "zlib stream wants a preset dictionary", [0x78, 0xBB, 1, 2, 3, 4] },
        { "the zlib stream ended", [.. Packed([2, 0, 0, 0, 1, 0]), .. new byte[9000]] },
    };

    [Theory]
    [MemberData(nameof(Broken))]
    public async Task Broken_protection_ends_the_connection(string expected, byte[] hidden)
    {
        var (channel, peer) = await OpenAsync((sender, _, _) => sender.EnableConvertor([1]));
        new Rc4([1]).Process(hidden);
        peer.Send([2, 0, 0, 0, 10, 0, .. hidden]);

        Assert.StartsWith(expected, (await _closed.Task.WaitAsync(ScriptedServer.Limit))!.Message);
        Assert.False(channel.IsOpen);
        Assert.StartsWith("connection to 127.0.0.1:", Assert.Throws<IOException>(() => channel.SendRaw(1, [])).Message);
    }

    [Fact]
    public void A_piece_may_not_grow_beyond_measure()
    {
        // The limit of 100 counts inflated bytes: 100 pass and 101 fail, although zeros pack into
        // far fewer. Each call starts a new convertor, because each packed array is a zlib stream
        // of its own.
        using var plain = new MemoryStream();
        Receive(100);
        Assert.Equal(100, plain.Length);
        Assert.Equal("inflated input too large", Assert.Throws<InvalidDataException>(() => Receive(101)).Message);

        void Receive(int size)
        {
            byte[] hidden = Packed(new byte[size]);
            new Rc4([1]).Process(hidden);
            using var convertor = new StreamConvertor([1]);
            convertor.ConvertInput(hidden, 100, plain);
        }
    }

    [Fact]
    public async Task An_error_of_the_handler_ends_the_connection_before_the_next_frame()
    {
        // The callback throws before OpenAsync's handler stores the frame, so not even frame 7
        // reaches _frames. Both frames go out in one send, so frame 8 is right behind when the
        // error comes.
        var (_, peer) = await OpenAsync((_, index, _) => throw new InvalidDataException($"{index}"));
        peer.Send([2, 0, 0, 0, 7, 0, 2, 0, 0, 0, 8, 0]);

        Assert.Equal("7", (await _closed.Task.WaitAsync(ScriptedServer.Limit))!.Message);
        Assert.Empty(_frames);
    }

    [Fact]
    public async Task Who_does_not_listen_holds_nobody_up_for_long()
    {
        using ClientChannel channel =
            await ClientChannel.ConnectAsync($"{_listener.LocalEndpoint}", (_, _, _) => { }, TimeSpan.FromSeconds(1));
        using Socket deaf = await _listener.AcceptSocketAsync();
        // The other side never reads, so frames of 1 MiB soon fill the buffers between them and a
        // send gets stuck. The loop can end only by the exception of that send.
        Task talking = Task.Run(() =>
        {
            while (true)
                channel.SendRaw(1, new byte[1 << 20]);
        });

        Assert.Equal($"send to {channel.Remote} failed",
            (await Assert.ThrowsAsync<IOException>(() => talking.WaitAsync(ScriptedServer.Limit))).Message);
        Assert.False(channel.IsOpen);
    }

    [Fact]
    public async Task Who_hangs_up_causes_no_error()
    {
        var (_, peer) = await OpenAsync();
        // Half a frame is no reason to complain either.
        peer.Send([9, 0]);
        peer.Shutdown(SocketShutdown.Both);

        Assert.Null(await _closed.Task.WaitAsync(ScriptedServer.Limit));
    }

    [Fact]
    public async Task The_end_of_the_connection_ends_every_wait()
    {
        using var server = new ScriptedServer { Reply = _ => null };
        using GameClient client = await server.EnterAsync();
        Task<Answer> waiting = client.RemoveBuffAsync(1);
        // Taking the request makes sure it has reached the server, so the hang-up hits a call that
        // is really waiting.
        server.Take();
        server.HangUp();

        Assert.Equal("the game server closed the connection", (await Assert.ThrowsAsync<IOException>(() => waiting)).Message);
        // Calls made after the end fail with another message than the one that was under way.
        // Task.Run turns whatever Revive throws into a failed task, so that all three can be
        // checked alike.
        foreach (Func<Task> late in (Func<Task>[])[client.RefreshGuildAsync, () => client.JoinChatAsync("4_1"),
            () => Task.Run(client.Revive)])
            Assert.Equal($"connection to {server.Gates} is closed", (await Assert.ThrowsAsync<IOException>(late)).Message);
        await Assert.ThrowsAsync<IOException>(() => client.Inbox.Expect(_ => true).WaitAsync(ScriptedServer.Limit));
        ClientEvent? last = null;
        SpinWait.SpinUntil(() => client.Inbox.TryDequeue(out last), ScriptedServer.Limit);
        Assert.Equal("Disconnect game", $"{last}");
        // The services have a gate of their own.
        Assert.Equal(0, await client.FindRoleAsync("Bo"));
    }

    [Fact]
    public async Task Noise_ends_a_connection_at_most()
    {
        using var server = new ScriptedServer();
        // The fixed seed gives the same noise on each run, so a failure can be repeated. Bodies
        // have 0 to 39 bytes and indexes run from 1 to 12.
        var random = new Random(5);
        for (int round = 0; round < 30; round++)
        {
            using GameClient client = await server.EnterAsync();
            for (int i = 0; i < 50; i++)
            {
                byte[] noise = new byte[random.Next(40)];
                random.NextBytes(noise);
                try
                {
                    server.Frame((ushort)random.Next(1, 13), noise);
                }
                catch (IOException)
                {
                    // The client has already closed this connection over earlier noise, which is
                    // allowed. The round then goes on to check that its end was reported.
                    break;
                }
            }
            server.HangUp();
            Assert.True(SpinWait.SpinUntil(() => client.Inbox.TryDequeue(out ClientEvent? e)
                && e.Name == "game", ScriptedServer.Limit));
        }
    }

    private static byte[] Packed(byte[] plain)
    {
        using var packed = new MemoryStream();
        // The deflater must be closed before the bytes are taken, because only closing writes the
        // end of the stream. ToArray still works on the closed memory stream.
        using (var deflater = new ZLibStream(packed, CompressionLevel.Fastest))
            deflater.Write(plain);
        return packed.ToArray();
    }

    private (ushort Index, byte[] Body) Take() => _frames.TryTake(out var frame, ScriptedServer.Limit)
        ? frame : throw new TimeoutException("no frame came");

    private static byte[] Receive(Socket peer, int count)
    {
        byte[] bytes = new byte[count];
        peer.ReceiveTimeout = (int)ScriptedServer.Limit.TotalMilliseconds;
        for (int at = 0; at < count;)
            at += peer.Receive(bytes, at, count - at, SocketFlags.None);
        return bytes;
    }

    /// <summary>
    /// The extra callback runs before the frame is queued, so once Take returns a frame, what the
    /// callback did for it is done. The body is copied for use after the handler has returned. Only
    /// the first close counts, as TrySetResult ignores later ones.
    /// </summary>
    private async Task<(ClientChannel Channel, Socket Peer)> OpenAsync(ClientChannel.FrameHandler? also = null)
    {
        Task<Socket> accepted = _listener.AcceptSocketAsync();
        ClientChannel channel = await ClientChannel.ConnectAsync($"{_listener.LocalEndpoint}", (sender, index, body) =>
        {
            also?.Invoke(sender, index, body);
            _frames.Add((index, body.ToArray()));
        }, ScriptedServer.Limit);
        channel.Closed += (_, error) => _closed.TrySetResult(error);
        return (channel, await accepted);
    }
}
