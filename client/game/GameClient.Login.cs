using System.Diagnostics;
using Proxa;

namespace Vantor.Client.Game;

/// <summary>From a name and a password to an account with its characters.</summary>
public sealed partial class GameClient
{
    private const string KeyPath = "/vantor/gate-key.pem";
    private const string LoginPath = "/sdk/login";
    private const string ServerListPath = "/serverlist/v2/168/serverlist.json?inline=true&force_refresh=true";
    private const string RecoveryMark = "KRAE_RECOVERY_JSON:";

    /// <summary>Server lists grow. What is longer has no end.</summary>
    private const int LongestAnswer = 1 << 25;

    private static readonly string[] NoFilter = ["", ""];

    /// <summary>The public key of a server's gates. The game keeps it and refuses another one later.</summary>
    public static async Task<string> FetchGateKeyAsync(string httpBaseUrl)
    {
        using HttpClient http = Web(httpBaseUrl, TimeSpan.FromSeconds(15));
        string key = await ReadPageAsync(http, KeyPath).ConfigureAwait(false);
        // A page of somebody else, such as the login of a network, is no changed key.
        RsaPem.ReadPublic(key);
        return key;
    }

    public async Task LoginAsync(string identity, string credential)
    {
        string? ticket = await SdkLoginAsync(identity, credential).ConfigureAwait(false);
        await ReadServerListAsync().ConfigureAwait(false);
        string gate = MicroGate ?? throw new InvalidDataException("the server list names no gate");
        _micro = await ConnectAsync(gate, OnMicroFrame, SharedRules.AbsenceMs).ConfigureAwait(false);

        object? reply = await AskAsync("LoginService", "verifySdk", new Dictionary<string, object?> { ["Ticket"] = ticket })
            .ConfigureAwait(false);
        if (MiniPack.Get(reply, "Token") is not byte[] token)
            throw new InvalidDataException("the login service did not accept the ticket");
        object? identified = MiniPack.Deserialize(token);
        // Not every service signs.
        (EngineToken, Account, EngineSign) =
            (token, (string?)MiniPack.Get(identified, "Username"), (string?)MiniPack.Get(identified, "Sign") ?? "");

        await RefreshRolesAsync().ConfigureAwait(false);
    }

    /// <summary>Gives the ticket that the micro gate asks for.</summary>
    public async Task<string?> SdkLoginAsync(string identity, string credential)
    {
        using var form = new FormUrlEncodedContent(new KeyValuePair<string, string>[]
        {
            new("identity", identity),
            new("credential", credential),
            new("channel_id", "15"),
        });
        long asked = Stopwatch.GetTimestamp();
        using HttpResponseMessage response = await AskWebAsync(_http, LoginPath, form).ConfigureAwait(false);
        // A server that tells no date is believed to have this machine's.
        ServerClock.Hear(response.Headers.Date ?? DateTimeOffset.UtcNow, Stopwatch.GetElapsedTime(asked));
        object? reply = MiniJson.Parse(await response.Content.ReadAsStringAsync().ConfigureAwait(false));

        double code = MiniJson.Path(reply, "code") as double? ?? -1;
        if (code != 0)
            throw new LoginRefusedException((long)code,
                MiniJson.Path(reply, "msg") is string { Length: > 0 } why ? why : "login refused");
        return (string?)MiniJson.Path(reply, "data", "token");
    }

    public async Task ReadServerListAsync()
    {
        string text = await ReadPageAsync(_http, ServerListPath).ConfigureAwait(false);
        if (text.StartsWith(RecoveryMark, StringComparison.Ordinal))
            text = text[RecoveryMark.Length..];
        object? list = MiniJson.Parse(text);
        MicroGate = (string?)MiniJson.Path(list, "data", "gate_address", 0);
        GameGate = (string?)MiniJson.Path(list, "data", "clusters", 0, "game_gate", 0);
    }

    public async Task RefreshRolesAsync()
    {
        object? reply = await AskAsync("LoginService", "getRoleInfo", NoFilter).ConfigureAwait(false);
        Roles.Clear();
        foreach (object? role in MiniPack.Get(reply, "RoleInfos") as object?[] ?? [])
        {
            if (MiniPack.Get(role, "baseInfo") is byte[] info)
                Roles.Add(Proto.Decode<RoleBaseInfo>(info));
        }
    }

    /// <summary>Others on the way to this server can read what it is sent, a password too.</summary>
    public static bool CanBeOverheard(string address) => Uri.TryCreate(address, UriKind.Absolute, out Uri? service)
        && service.Scheme == Uri.UriSchemeHttp && !service.IsLoopback;

    /// <summary>Speaks to the login service. On this very machine no proxy has a part in it, nor hears a password.</summary>
    private static HttpClient Web(string address, TimeSpan timeout)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out Uri? service) || service.Scheme is not ("https" or "http"))
            throw new UriFormatException(service is null && address.Contains("://")
                ? "the server's address can't be read" : "the server's address must begin with https:// or http://");
        return new HttpClient(new SocketsHttpHandler { AllowAutoRedirect = false, UseProxy = !service.IsLoopback })
        {
            BaseAddress = service,
            Timeout = timeout,
            MaxResponseContentBufferSize = LongestAnswer,
        };
    }

    private static async Task<string> ReadPageAsync(HttpClient http, string path)
    {
        using HttpResponseMessage response = await AskWebAsync(http, path).ConfigureAwait(false);
        return await response.EnsureSuccessStatusCode().Content.ReadAsStringAsync().ConfigureAwait(false);
    }

    /// <summary>
    /// A server may lead to its own protected door. Where else it leads, the player reads, and no password goes there.
    /// </summary>
    private static async Task<HttpResponseMessage> AskWebAsync(HttpClient http, string path, HttpContent? form = null)
    {
        var page = new Uri(http.BaseAddress!, path);
        using var request = new HttpRequestMessage(form is null ? HttpMethod.Get : HttpMethod.Post, page) { Content = form };
        HttpResponseMessage response = await http.SendAsync(request).ConfigureAwait(false);
        // It is UTF-8, by whatever name the server calls it.
        response.Content.Headers.ContentType = null;
        if ((int)response.StatusCode is < 300 or > 399 || response.Headers.Location is not { } location)
            return response;
        response.Dispose();
        var to = new Uri(page, location);
        return (page.Scheme, to.Scheme, to.Host) == (Uri.UriSchemeHttp, Uri.UriSchemeHttps, page.Host)
            ? await AskWebAsync(http, to.AbsoluteUri, form).ConfigureAwait(false)
            : throw new IOException($"this address leads to {to}");
    }
}
