using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using Google.Protobuf;
using Halden.Proto;
using Proxa;

namespace Vantor.Client.Tests;

/// <summary>
/// A login service and both gates that let everybody into the world and answer every request with code 5, unless a test
/// tells them otherwise.
/// </summary>
internal sealed class ScriptedServer : IDisposable
{
    /// <summary>How long a test waits for a fact. A busy machine takes its time.</summary>
    public static readonly TimeSpan Limit = TimeSpan.FromSeconds(30);
    private static readonly RSA Key = RSA.Create(2048);

    private readonly TcpListener _web = new(IPAddress.Loopback, 0);
    private readonly TcpListener _gates = new(IPAddress.Loopback, 0);
    private readonly BlockingCollection<Heard> _heard = [];
    private readonly ConcurrentBag<IDisposable> _callers = [];
    private ClientChannel? _game;
    private ClientChannel? _services;
    private int _connected;

    public ScriptedServer()
    {
        _web.Start();
        _gates.Start();
        Pages = new()
        {
            ["/vantor/gate-key.pem"] = (200, Pem),
            ["/sdk/login"] = (200, """{"code":0,"data":{"token":"T1"}}"""),
            ["/serverlist/v2/168/serverlist.json"] =
                (200, $$$"""{"data":{"gate_address":["{{{Gates}}}","-"],"clusters":[{"game_gate":["{{{Gates}}}","-"]},{}]}}"""),
        };
        _ = AcceptAsync(_web, AnswerWebAsync);
        _ = AcceptAsync(_gates, socket =>
        {
            bool keyed = false;
            ClientChannel.Accept(socket, (channel, index, body) => Hear(channel, ref keyed, index, body.ToArray()), channel =>
            {
                _callers.Add(channel);
                Interlocked.Increment(ref _connected);
                channel.Closed += (_, _) => Interlocked.Decrement(ref _connected);
            });
            return Task.CompletedTask;
        });
    }

    /// <summary>What a client sent over the game gate: the method it named, and all of the parameters.</summary>
    public sealed record Heard(string? Method, byte[] Parameters)
    {
        public uint Id => BinaryPrimitives.ReadUInt32LittleEndian(Parameters);
        public byte[] Body => Parameters[4..];
    }

    public static string Pem => Key.ExportRSAPublicKeyPem();

    public string Address => $"http://{_web.LocalEndpoint}";

    /// <summary>How many connections to the gates are open.</summary>
    public int Connected => Volatile.Read(ref _connected);

    public string Gates => $"{_gates.LocalEndpoint}";

    /// <summary>What the login service answers, by path.</summary>
    public Dictionary<string, (int Status, string Text)> Pages { get; }

    /// <summary>How far this server's clock is ahead. Null: it tells no date.</summary>
    public TimeSpan? Ahead { get; init; } = TimeSpan.Zero;

    /// <summary>Where the login service sends others on to.</summary>
    public string LeadsTo { get; init; } = "/elsewhere";

    public ConcurrentQueue<string> WebRequests { get; } = [];

    /// <summary>What the services reply, by name; and what they were asked.</summary>
    public ConcurrentDictionary<string, object?> Services { get; } = new()
    {
        ["LoginService.verifySdk"] = Map(("Token", MiniPack.Serialize(Map(("Username", "ann"), ("Sign", "S1"))))),
        ["LoginService.getRoleInfo"] = Map(("RoleInfos",
            new object[] { Map(("baseInfo", new RoleBaseInfo { Id = 1001, Name = "Ann" }.ToByteArray())),
                Map(("baseInfo", "none")), 7 })),
        ["HaldenGate.bind"] = Map(("Ret", new object[] { true, "" })),
    };

    public ConcurrentQueue<(string Service, byte[] Argument)> Calls { get; } = [];

    /// <summary>How a game message is answered: an id and a body, or silence.</summary>
    public Func<Heard, (uint Id, byte[] Body)?> Reply { get; set; } = heard => (heard.Id, [0x08, 0x05]);

    /// <summary>How a message is answered that is refused.</summary>
    public static (uint Id, byte[] Body) Refuse(Heard heard, int code) =>
        (MessageId.Error, new APIErrorMsg { ErrorCode = code, OriginMsgId = heard.Id }.ToByteArray());

    /// <summary>Other words than usual, by the usual ones.</summary>
    public Dictionary<string, IMessage> Instead { get; } = [];

    /// <summary>The word at which this server falls silent, or hangs up.</summary>
    public string? StopsAt { get; init; }

    public bool HangsUp { get; init; }

    /// <summary>The word after which it hangs up.</summary>
    public string? LastWord { get; set; }

    /// <summary>What it has to say waits for this.</summary>
    public ManualResetEventSlim Speaks { get; } = new(true);

    public static Dictionary<string, object?> Map(params (string Key, object? Value)[] entries) =>
        entries.ToDictionary(entry => entry.Key, entry => entry.Value);

    /// <summary>The next thing that a client said over the game gate.</summary>
    public Heard Take() => _heard.TryTake(out Heard? heard, Limit)
        ? heard : throw new TimeoutException("the client said nothing");

    /// <summary>A client that stands in the world, with nothing unread on either side.</summary>
    public async Task<GameClient> EnterAsync(TimeSpan? timeout = null)
    {
        // On a busy machine a heartbeat would come between what the tests listen for.
        var client = new GameClient(Address, Pem) { Timeout = timeout ?? Limit, HeartbeatEvery = Timeout.InfiniteTimeSpan };
        try
        {
            await client.LoginAsync("ann", "secret");
            await client.EnterGateAsync();
            await client.EnterWorldAsync(1001);
        }
        catch
        {
            client.Dispose();
            throw;
        }
        // The last of the news is queued a moment after the one who waited for it knows.
        SpinWait.SpinUntil(() => client.Inbox.TryDequeue(out ClientEvent? e) && e.IsGame(30005), Limit);
        while (Take().Method != "OnClientReadyInternal")
        {
        }
        return client;
    }

    /// <summary>One who soon gives up when he hears nothing. The way in may take its time.</summary>
    public async Task<GameClient> EnterImpatientAsync(TimeSpan patience)
    {
        GameClient client = await EnterAsync();
        client.Patience = patience;
        return client;
    }

    public static EntityMessage Message(uint id, params byte[] body) =>
        new() { Parameters = ByteString.CopyFrom([.. BitConverter.GetBytes(id), .. body]) };

    public void Push(uint id, params byte[] body) => Say(_game!, $"{id}", GateFrame.EntityMessageIn, Message(id, body));

    public void Frame(ushort index, byte[] body) =>
        (index is GateFrame.ServicePush or GateFrame.ServiceReply ? _services : _game)!.SendRaw(index, body);

    public void HangUp() => _game!.Dispose();

    public void HangUpServices() => _services!.Dispose();

    public void Dispose()
    {
        _web.Dispose();
        _gates.Dispose();
        foreach (IDisposable caller in _callers)
            caller.Dispose();
        _heard.Dispose();
    }

    private void Hear(ClientChannel channel, ref bool keyed, ushort index, byte[] body)
    {
        switch (index)
        {
            case GateFrame.RequestToken when !keyed:
                Say(channel, "token", GateFrame.Token, new EncryptToken { Token = 7 });
                break;
            case GateFrame.ConfirmKey when !keyed:
                var key = EncryptKey.Parser.ParseFrom(Key.Decrypt(EncryptKeyString.Parser.ParseFrom(body).KeyString.ToByteArray(),
                    RSAEncryptionPadding.OaepSHA1));
                Assert.Equal(7, key.Token);
                keyed = true;
                channel.EnableConvertor(key.Key.ToByteArray(), nextFramePlain: false);
                Say(channel, "key", GateFrame.KeyConfirmed, new Halden.Proto.Void());
                break;
            case GateFrame.ServiceCall:
                _services = channel;
                var call = MsRequest.Parser.ParseFrom(body);
                string service = $"{call.Service}.{call.Method}";
                Calls.Enqueue((service, call.Params.ToByteArray()));
                Say(channel, service, GateFrame.ServiceReply,
                    new MsResponse
                    {
                        Rid = call.Rid, Params = ByteString.CopyFrom(MiniPack.Serialize(Services.GetValueOrDefault(service)))
                    });
                break;
            case GateFrame.ConnectServer:
                _game = channel;
                Assert.Equal("ann",
                    MiniPack.Get(MiniPack.Deserialize(ConnectServerReq.Parser.ParseFrom(body).Token.ToByteArray()), "Username"));
                // News may come in any order.
                Call("OnQueueFinishedNotify");
                Create("ClientAccount");
                Say(channel, "connected", GateFrame.Connected,
                    new ConnectServerResp { Type = ConnectServerResp.Types.RespType.Connected });
                break;
            case GateFrame.EntityMessage:
                var message = EntityMessage.Parser.ParseFrom(body);
                var heard = new Heard(message.HasMethodName ? message.MethodName.ToStringUtf8() : null,
                    message.Parameters.ToByteArray());
                _heard.Add(heard);
                Answer(heard);
                break;
        }
    }

    private void Answer(Heard heard)
    {
        if (heard.Method == "EZAdaptorCS" && heard.Parameters.AsSpan().StartsWith<byte>([0xCD, 0x03, 0xEF]))
        {
            Push(70010, new SwitchSceneLineResp { SceneEntry = 101, SceneID = 101001, Linenum = 3 }.ToByteArray());
            Call("OnGetAuth", 97, true, false, new byte[] { 0xBB });
            Create("ClientAvatar");
            Push(1007);
        }
        else if (heard.Method is null && heard.Id == 30005)
        {
            Push(31053);
            Push(31005, new EntitySelf { Base = new EntityBase { Uuid = 1001 } }.ToByteArray());
            Push(30005);
        }
        else if (heard.Method is null && Reply(heard) is var (id, body))
            Push(id, body);
    }

    private void Call(string method, params object[] values) => Say(_game!, method, GateFrame.EntityMessageIn,
        new EntityMessage
        {
            MethodName = ByteString.CopyFromUtf8(method), Parameters = ByteString.CopyFrom(MiniPack.SerializeAll(values))
        });

    private void Create(string entity) =>
        Say(_game!, entity, GateFrame.CreateEntity, new ChannelEntityInfo { Type = ByteString.CopyFromUtf8(entity) });

    private void Say(ClientChannel channel, string word, ushort index, IMessage message)
    {
        Speaks.Wait(Limit);
        if (word != StopsAt)
            channel.Send(index, Instead.GetValueOrDefault(word, message));
        if (word == LastWord || (word == StopsAt && HangsUp))
            channel.Dispose();
    }

    private async Task AnswerWebAsync(Socket socket)
    {
        _callers.Add(socket);
        byte[] buffer = new byte[4096];
        string request = "";
        do
            request += Encoding.ASCII.GetString(buffer, 0, await socket.ReceiveAsync(buffer));
        while (!request.Contains("\r\n\r\n", StringComparison.Ordinal)
            || (request.StartsWith("POST", StringComparison.Ordinal) && request.EndsWith("\r\n\r\n", StringComparison.Ordinal)));
        WebRequests.Enqueue(request);

        string path = request.Split(' ', '?')[1];
        if (path == StopsAt && !HangsUp)
            return;
        var (status, text) = Pages[path];
        string date = Ahead is { } ahead ? $"Date: {DateTimeOffset.UtcNow + ahead:R}\r\n" : "";
        // Many misname the letters.
        if (path != StopsAt)
            await socket.SendAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 {status} -\r\nContent-Length: {text.Length}\r\n{date}"
                + $"Content-Type: text/json; charset=utf8\r\nLocation: {LeadsTo}\r\nConnection: close\r\n\r\n{text}"));
        socket.Dispose();
    }

    private static async Task AcceptAsync(TcpListener listener, Func<Socket, Task> serve)
    {
        try
        {
            while (true)
                _ = serve(await listener.AcceptSocketAsync());
        }
        catch (Exception exception) when (exception is SocketException or ObjectDisposedException)
        {
            // The test is over.
        }
    }
}
