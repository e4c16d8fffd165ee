/*
 * Follows a session from the web login through the gate handshake and role choice into the world,
 * and breaks it at each stage. A ScriptedServer plays the other side, and tests change its pages,
 * services or single answers, or have it fall silent or hang up at a given word. Two tests open a
 * listener of their own to see the raw bytes. The order is fixed: LoginAsync fetches account and
 * roles, EnterGateAsync follows, and only then can a role be created or enter the world.
 */
using System.IO.Compression;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using Google.Protobuf;
using Halden.Proto;
using Proxa;

namespace Vantor.Client.Tests;

/// <summary>From the login into the world, and what happens when the other side does not play along.</summary>
public sealed class LoginTests
{
    /// <summary>
    /// Short, because many cases run into it on purpose. The silent-server test lengthens it when
    /// the machine is too slow.
    /// </summary>
    private static readonly TimeSpan Soon = TimeSpan.FromMilliseconds(250);

    [Fact]
    public async Task A_player_gets_from_the_login_into_the_world()
    {
        using var server = new ScriptedServer();
        using var client = new GameClient(server.Address, await GameClient.FetchGateKeyAsync(server.Address));

        await client.LoginAsync("Ann & Bo", "p=1");
        // The space, & and = are escaped, so a name or password can't break the form into other
        // fields.
        Assert.EndsWith("\r\n\r\nidentity=Ann+%26+Bo&credential=p%3D1&channel_id=15",
            server.WebRequests.Single(request => request.StartsWith("POST /sdk/login ", StringComparison.Ordinal)));
        Assert.Equal([("LoginService.verifySdk", "81A65469636B6574A25431"), ("LoginService.getRoleInfo", "92A0A0")],
            Calls(server));
        Assert.Equal(("ann", "S1", 1001), (client.Account, client.EngineSign, client.Roles.Single().Id));
        // Whoever asks again has no more of them.
        await client.RefreshRolesAsync();
        // A refresh replaces the list. If it added to it, role 1001 would now be there twice.
        Assert.Single(client.Roles);

        await client.EnterGateAsync();
        // The server no longer answers by itself, so the test can look at the request first and
        // then push the answer by hand.
        server.Reply = _ => null;
        Task<AccountLoginCreateRoleResp> creating = client.CreateRoleAsync("Bo", 1000, 1, 701);
        var asked = (byte[])Unbound(server.Take(), "CD03EE")!;
        Assert.Equal(new AccountLoginCreateRoleReq
        {
            Token = "S1", AreaId = 1, Career = 1000, RoleName = "Bo", Account = "ann", Sex = 1, Appearances = { [7] = 701 }
        }, AccountLoginCreateRoleReq.Parser.ParseFrom(asked));
        server.Push(1006, new AccountLoginCreateRoleResp { RoleBaseInfo = new RoleBaseInfo { Id = 1002 } }.ToByteArray());
        Assert.Equal(0, (await creating).Result);
        // The new role is put in front of those that were there.
        Assert.Equal([1002, 1001], client.Roles.Select(role => role.Id));

        // The character is the one the server sends for the scene, not the role asked for: 1002 is
        // chosen and 1001 comes back. Me below follows the character too.
        Assert.Equal(1001ul, (await client.EnterWorldAsync(1002)).Uuid);
        var chosen = AccountLoginSelectRoleReq.Parser.ParseFrom((byte[])Unbound(server.Take(), "CD03EF")!);
        Assert.Equal(new AccountLoginSelectRoleReq { Token = "S1", AreaId = 1, Id = 1002, Account = "ann" }, chosen);
        // The character is there now, and everything takes the plain form.
        Assert.Equal((null, "357500000865"), Show(server.Take()));
        Assert.Equal(("OnClientReadyInternal", "C3C3C2"), Show(server.Take()));
        Assert.Equal(("HaldenGate.bind", "83A2496461A441757468C401BBA9436C7573746572496401"), Calls(server)[^1]);
        Assert.Equal(("4_101001", "1001"), (client.MapChatGroup, client.Me));
    }

    [Fact]
    public async Task The_key_is_agreed_on_in_these_bytes()
    {
        using var server = new ScriptedServer();
        using var gate = new TcpListener(IPAddress.Loopback, 0);
        gate.Start();
        // The server list names the test's own listener, so the test plays the gate byte by byte.
        // The word in front of the JSON must not disturb the client, which reads lists without it
        // as well.
        server.Pages["/serverlist/v2/168/serverlist.json"] =
            (200, $$$"""KRAE_RECOVERY_JSON:{"data":{"gate_address":["{{{gate.LocalEndpoint}}}"]}}""");
        using var rsa = RSA.Create(2048);
        using var client = new GameClient(server.Address, rsa.ExportRSAPublicKeyPem()) { Timeout = ScriptedServer.Limit };
        _ = client.LoginAsync("ann", "secret");

        using Socket peer = await gate.AcceptSocketAsync().WaitAsync(ScriptedServer.Limit);
        using var stream = new NetworkStream(peer);
        Assert.Equal("020000000100", await ReadAsync(6));
        stream.Write(Convert.FromHexString("040000000A000807"));
        // The length 05010000 is 261, lowest byte first: 2 bytes of index, 3 that open the field
        // and the 256 of the encrypted secret. A 2048-bit key always gives 256 bytes, which are
        // read next.
        Assert.Equal("050100000200" + "0A8002", await ReadAsync(9));
        string secret =
            Convert.ToHexString(rsa.Decrypt(Convert.FromHexString(await ReadAsync(256)), RSAEncryptionPadding.OaepSHA1));
        // Two hex digits make a byte, so 104 digits are 52 bytes, and digits 24 to 63 are the 20
        // bytes of the key. Only the fixed parts around the varying ones are compared.
        Assert.Equal(("0A08", "1214", "18072210", 104), (secret[..4], secret[20..24], secret[64..72], secret.Length));

        byte[] key = Convert.FromHexString(secret[24..64]), confirmed = Convert.FromHexString("789C62626060E06600000000FFFF");
        new Rc4(key).Process(confirmed);
        stream.Write(confirmed);
        // From here the client protects what it says, too: its first service call.
        byte[] said = new byte[1000];
        int count = await stream.ReadAsync(said);
        // The cipher starts afresh for the client's direction; it doesn't go on from the state
        // that protected the confirmation.
        new Rc4(key).Process(said, 0, count);
        using var plain = new ZLibStream(new MemoryStream(said, 0, count), CompressionMode.Decompress);
        // The call takes 46 bytes: four of length, then the 42 that the length 2A announces.
        byte[] call = new byte[46];
        plain.ReadExactly(call);
        Assert.Equal("2A0000002100" + "0801120C4C6F67696E53657276696365" + "1A0976657269667953646B"
            + "220B81A65469636B6574A25431", Convert.ToHexString(call));

        async Task<string> ReadAsync(int size)
        {
            byte[] bytes = new byte[size];
            await stream.ReadExactlyAsync(bytes).AsTask().WaitAsync(ScriptedServer.Limit);
            return Convert.ToHexString(bytes);
        }
    }

    [Theory]
    [InlineData("/sdk/login")]
    [InlineData("/serverlist/v2/168/serverlist.json")]
    [InlineData("token")]
    [InlineData("key")]
    [InlineData("LoginService.verifySdk")]
    [InlineData("LoginService.getRoleInfo")]
    [InlineData("connected")]
    [InlineData("ClientAccount")]
    [InlineData("OnQueueFinishedNotify")]
    [InlineData("1007")]
    [InlineData("ClientAvatar")]
    [InlineData("70010")]
    [InlineData("30005")]
    [InlineData("31005")]
    [InlineData("31053")]
    [InlineData("OnGetAuth")]
    [InlineData("HaldenGate.bind")]
    public async Task A_server_that_stops_at_any_word_ends_the_way_in(string word)
    {
        Exception silence;
        // On a busy machine the way to the word alone may take longer.
        for (TimeSpan limit = Soon; ; limit *= 4)
        {
            using var mute = new ScriptedServer { StopsAt = word };
            silence = await Assert.ThrowsAnyAsync<Exception>(() => mute.EnterAsync(limit)).WaitAsync(ScriptedServer.Limit);
            // Only a client that never reached the gate gets another try, with 1 second after 250
            // ms, then 4 and so on. Any other message means the word was reached, and past a fifth
            // of the overall limit the last result counts as it is.
            if (limit > ScriptedServer.Limit / 5 || !silence.Message.StartsWith("could not reach", StringComparison.Ordinal))
                break;
        }
        // The words belong to different layers, and each has its own way to say that time ran out:
        // the web client, the handshake, the service calls and the game messages.
        Assert.Matches("^(the server did not answer in time|no key handshake from .+|.+ did not answer|.+HttpClient.Timeout.+)$",
            silence.Message);

        // Whoever hangs up is noticed at once; only the services' own gate may close without a word about open calls.
        using var gone = new ScriptedServer { StopsAt = word, HangsUp = true };
        // Words with a dot are service calls, which may end only by their timeout, so they get a
        // short one. The others keep the usual timeout but must fail within half the limit, which
        // proves that the hang-up itself was noticed.
        Exception end = await Assert.ThrowsAnyAsync<Exception>(() => gone.EnterAsync(word.Contains('.') ? Soon : null))
            .WaitAsync(ScriptedServer.Limit / 2);
        Assert.True(end is IOException or HttpRequestException || word.Contains('.'), $"{end}");
    }

    /// <summary>
    /// The reason comes from the body, even though the status is 401. A fraction is cut off, so 2.9
    /// becomes 2, and a code that is text becomes -1. A message that is empty or no text is
    /// replaced by a general one.
    /// </summary>
    [Theory]
    [InlineData("""{"code":401,"msg":"bad"}""", 401, "bad")]
    [InlineData("""{"code":2.9,"msg":7}""", 2, "login refused")]
    [InlineData("""{"code":"0","msg":""}""", -1, "login refused")]
    public async Task A_refused_login_says_why(string reply, long code, string message)
    {
        using var server = new ScriptedServer();
        server.Pages["/sdk/login"] = (401, reply);
        using var client = new GameClient(server.Address, ScriptedServer.Pem);

        var refusal = await Assert.ThrowsAsync<LoginRefusedException>(() => client.LoginAsync("ann", "secret"));
        Assert.Equal((code, message), (refusal.Code, refusal.Message));
    }

    /// <summary>
    /// localhost:7000 reads as an address whose scheme is localhost, and /tmp can pass for a file
    /// path, so being readable isn't enough and the scheme is checked as well. In the last case the
    /// scheme is right but the port is no number.
    /// </summary>
    [Theory]
    [InlineData("127.0.0.1:7000", "must begin with https:// or http://")]
    [InlineData("localhost:7000", "must begin with https:// or http://")]
    [InlineData("/tmp", "must begin with https:// or http://")]
    [InlineData("ftp://harbour.example", "must begin with https:// or http://")]
    [InlineData("http://127.0.0.1:7000pw", "can't be read")]
    public async Task An_address_that_leads_nowhere_is_explained(string address, string why) =>
        Assert.Equal($"the server's address {why}",
            (await Assert.ThrowsAsync<UriFormatException>(() => GameClient.FetchGateKeyAsync(address))).Message);

    /// <summary>
    /// Only plain http to another machine counts. The scheme may be in capitals, ::2 is not the
    /// loopback address ::1, and text that is no address gives false instead of an error.
    /// </summary>
    [Theory]
    [InlineData("http://harbour.example:7000", true)]
    [InlineData("http://192.168.0.7", true)]
    [InlineData("HTTP://[::2]:7000/", true)]
    [InlineData("https://harbour.example:7000", false)]
    [InlineData("http://localhost:7000", false)]
    [InlineData("http://127.0.0.1:7000", false)]
    [InlineData("nowhere", false)]
    public void Others_can_listen_only_where_the_way_is_long_and_not_protected(string address, bool others) =>
        Assert.Equal(others, GameClient.CanBeOverheard(address));

    [Theory]
    [InlineData("<html>Please accept our terms.</html>")]
    [InlineData("MIIB")]
    public void A_page_that_is_no_gate_key_is_refused_in_words(string page) =>
        Assert.Equal("the server sent something else than its gate key",
            Assert.Throws<FormatException>(() => new GameClient("http://localhost", page)).Message);

    [Fact]
    public async Task A_password_goes_nowhere_else()
    {
        using var server = new ScriptedServer();
        // A 307 asks the client to send the same form again to another place, password included.
        // The client must stop and name that place, and the server must have seen one request
        // only.
        server.Pages["/sdk/login"] = (307, "{}");
        IWebProxy usual = HttpClient.DefaultProxy;
        try
        {
            // Nothing is expected to answer at this proxy, so the login reaches the server only if
            // the client ignores the system's proxy.
            HttpClient.DefaultProxy = new WebProxy("http://127.0.0.1:9");
            using var client = new GameClient(server.Address, ScriptedServer.Pem);
            Assert.Equal($"this address leads to {server.Address}/elsewhere",
                (await Assert.ThrowsAsync<IOException>(() => client.LoginAsync("ann", "secret"))).Message);
            Assert.Single(server.WebRequests);
        }
        finally
        {
            // The default proxy belongs to the whole process, so it must be put back even when the
            // test fails.
            HttpClient.DefaultProxy = usual;
        }
    }

    [Fact]
    public async Task A_server_may_lead_to_its_protected_door()
    {
        using var door = new TcpListener(IPAddress.Loopback, 0);
        door.Start();
        using var server = new ScriptedServer { LeadsTo = $"https://{door.LocalEndpoint}/login" };
        server.Pages["/sdk/login"] = (301, "");
        using var client = new GameClient(server.Address, ScriptedServer.Pem);
        Task login = client.LoginAsync("ann", "secret");

        using Socket visitor = await door.AcceptSocketAsync().WaitAsync(ScriptedServer.Limit);
        byte[] greeting = new byte[1];
        await visitor.ReceiveAsync(greeting);
        const byte Handshake = 22;
        // The first byte is that of a TLS handshake, so the client follows the redirect to https
        // and doesn't speak plainly there. The door then closes, and this is why the login fails
        // in the end.
        Assert.Equal(Handshake, greeting[0]);
        visitor.Dispose();
        await Assert.ThrowsAsync<HttpRequestException>(() => login);
    }

    /// <summary>
    /// Word names the answer that Instead replaces, and the rest of the way stays as usual, so the
    /// message shows which step noticed the refusal. The last row sends an answer with nothing in
    /// it.
    /// </summary>
    public static readonly Rows<(string Word, IMessage Instead, string Message)> Refusals = new()
    {
        ("connected", new ConnectServerResp { Type = ConnectServerResp.Types.RespType.ConnectRefused },
            "the game gate refused the connection: ConnectRefused"),
        ("1007", ScriptedServer.Message(1007, 0x08, 2), "role select failed: 2"),
        ("30005", ScriptedServer.Message(30005, 0x28, 3), "scene load refused: 3"),
        ("31005", ScriptedServer.Message(31005), "the server sent no character for the scene"),
    };

    [Theory, MemberData(nameof(Refusals))]
    public async Task A_refusal_on_the_way_in_says_why(Words row)
    {
        var (word, instead, message) = Refusals[row];
        using var server = new ScriptedServer();
        server.Instead[word] = instead;
        Assert.Equal(message, (await Assert.ThrowsAnyAsync<Exception>(() => server.EnterAsync())).Message);
    }

    [Fact]
    public async Task A_page_of_somebody_else_is_no_key_and_one_without_end_is_not_read()
    {
        using var server = new ScriptedServer();
        server.Pages["/vantor/gate-key.pem"] = (200, "<html>Welcome to our network!</html>");
        await Assert.ThrowsAsync<FormatException>(() => GameClient.FetchGateKeyAsync(server.Address));
        // A page of 40 million characters fails while it is loaded, with another exception than a
        // short page that was read and found to be no key.
        server.Pages["/vantor/gate-key.pem"] = (200, new string('-', 40_000_000));
        await Assert.ThrowsAsync<HttpRequestException>(() => GameClient.FetchGateKeyAsync(server.Address));
    }

    /// <summary>
    /// The first address has no port, and in the second the port is above 65535, the highest there
    /// is.
    /// </summary>
    [Theory]
    [InlineData("\"127.0.0.1\"", "'127.0.0.1' is no address of a gate")]
    [InlineData("\"127.0.0.1:99999\"", "'127.0.0.1:99999' is no address of a gate")]
    public async Task A_server_list_that_names_no_gate_is_told_in_words(string gate, string words)
    {
        using var server = new ScriptedServer();
        server.Pages["/serverlist/v2/168/serverlist.json"] = (200, $$$"""{"data":{"gate_address":[{{{gate}}}]}}""");
        Assert.Equal(words, (await Assert.ThrowsAnyAsync<Exception>(() => server.EnterAsync())).Message);
    }

    [Fact]
    public async Task A_server_list_may_be_long()
    {
        using var server = new ScriptedServer();
        const string List = "/serverlist/v2/168/serverlist.json";
        // This adds about 3 MB to the list, which must still be read whole. The empty entries go
        // in before the closing bracket, so the JSON stays valid.
        string more = string.Concat(Enumerable.Repeat(",{}", 1_000_000));
        server.Pages[List] = (200, server.Pages[List].Text.Replace("{}]", $"{{}}{more}]", StringComparison.Ordinal));
        using GameClient client = await server.EnterAsync();
        Assert.Equal(server.Gates, client.GameGate);
    }

    [Fact]
    public async Task What_is_no_account_does_not_log_in()
    {
        using var server = new ScriptedServer();
        // The token must be packed bytes that hold the account. Nothing at all and plain text are
        // both refused, and Account stays null, so a failed login leaves no half-known account
        // behind.
        foreach (object? token in new object?[] { null, "text" })
        {
            server.Services["LoginService.verifySdk"] = ScriptedServer.Map(("Token", token));
            using var client = new GameClient(server.Address, ScriptedServer.Pem);
            await Assert.ThrowsAsync<InvalidDataException>(() => client.LoginAsync("ann", "secret"));
            Assert.Null(client.Account);
        }
    }

    [Fact]
    public async Task An_account_without_a_signature_comes_into_the_world()
    {
        using var server = new ScriptedServer();
        // The token is a packed map inside another map. This one has a name only, and the missing
        // signature becomes an empty text and not null.
        server.Services["LoginService.verifySdk"] =
            ScriptedServer.Map(("Token", MiniPack.Serialize(ScriptedServer.Map(("Username", "ann")))));
        using GameClient client = await server.EnterAsync();
        Assert.Equal(("ann", ""), (client.Account, client.EngineSign));
    }

    [Fact]
    public async Task A_session_that_ends_while_it_connects_leaves_no_connection()
    {
        using var server = new ScriptedServer { StopsAt = "token" };
        using var client = new GameClient(server.Address, ScriptedServer.Pem);
        Task login = client.LoginAsync("ann", "secret");
        // The gate has accepted the connection but withholds its token, so the client is disposed
        // in the middle of the handshake.
        Assert.True(SpinWait.SpinUntil(() => server.Connected == 1, ScriptedServer.Limit));

        client.Dispose();
        // Disposing a second time must do no harm.
        client.Dispose();

        await Assert.ThrowsAnyAsync<Exception>(() => login).WaitAsync(ScriptedServer.Limit);
        Assert.True(SpinWait.SpinUntil(() => server.Connected == 0, ScriptedServer.Limit));
    }

    private static (string Service, string Argument)[] Calls(ScriptedServer server) =>
        [.. server.Calls.Select(call => (call.Service, Convert.ToHexString(call.Argument)))];

    internal static (string? Method, string Parameters) Show(ScriptedServer.Heard heard) =>
        (heard.Method, Convert.ToHexString(heard.Parameters));

    /// <summary>The message inside the form that is spoken before the character is there.</summary>
    private static object? Unbound(ScriptedServer.Heard heard, string id)
    {
        Assert.Equal("EZAdaptorCS", heard.Method);
        // The id is a packed number: CD marks two bytes, highest first, so CD03EE is 1006, the
        // number under which the answer is pushed. C4 opens a byte array, and the reader starts at
        // 3, just behind the id, to return that array.
        Assert.StartsWith(id + "C4", Convert.ToHexString(heard.Parameters));
        return new MiniPack.Reader(heard.Parameters, 3).Read();
    }
}
