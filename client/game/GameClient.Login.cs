using System.Diagnostics.CodeAnalysis;
using System.Net;
using Google.Protobuf;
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
        using HttpClient http = Web(httpBaseUrl, TimeSpan.FromSeconds(15), new CookieContainer());
        string key = TextOf(await InTimeAsync(http.GetByteArrayAsync(new Uri(KeyPath, UriKind.Relative))).ConfigureAwait(false));
        // A page of somebody else, such as the login of a network, is no changed key.
        RsaPem.ReadPublic(key);
        return key;
    }

    public async Task LoginAsync(string identity, string credential)
    {
        string? ticket = await SdkLoginAsync(identity, credential).ConfigureAwait(false);
        await ReadServerListAsync().ConfigureAwait(false);
        string gate = MicroGate ?? throw new InvalidDataException("the server list names no gate");
        _micro = await ConnectAsync(gate, OnMicroFrame).ConfigureAwait(false);

        object? reply = await AskAsync("LoginService", "verifySdk", new Dictionary<string, object?> { ["Ticket"] = ticket })
            .ConfigureAwait(false);
        if (MiniPack.Get(reply, "Token") is not byte[] token)
            throw new InvalidDataException("the login service did not accept the ticket");
        object? identified = MiniPack.Deserialize(token);
        // Not every service signs.
        (EngineToken, Account, EngineSign) =
            (token, TextOrNone(MiniPack.Get(identified, "Username")), TextOrNone(MiniPack.Get(identified, "Sign")) ?? "");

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
        // A password goes to the server that the player named and to no other: redirects are not followed.
        using HttpClient http = Web(_http.BaseAddress!.OriginalString, Timeout, _cookies, follows: false);
        Task<HttpResponseMessage> posting = http.PostAsync(new Uri(LoginPath, UriKind.Relative), form);
        using HttpResponseMessage response = await InTimeAsync(posting).ConfigureAwait(false);
        if (response.Headers.Date is { } date)
            ServerClock.Learn(date);
        object? reply = MiniJson.Parse(TextOf(await response.Content.ReadAsByteArrayAsync().ConfigureAwait(false)));

        double code = MiniJson.Path(reply, "code") as double? ?? -1;
        if (code != 0)
            throw new LoginRefusedException((long)code,
                MiniJson.Path(reply, "msg") is string { Length: > 0 } why ? why : "login refused");
        return TextAt(reply, "data", "token");
    }

    public async Task ReadServerListAsync()
    {
        string text =
            TextOf(await InTimeAsync(_http.GetByteArrayAsync(new Uri(ServerListPath, UriKind.Relative))).ConfigureAwait(false));
        if (text.StartsWith(RecoveryMark, StringComparison.Ordinal))
            text = text[RecoveryMark.Length..];
        object? list = MiniJson.Parse(text);
        MicroGate = TextAt(list, "data", "gate_address", 0);
        GameGate = TextAt(list, "data", "clusters", 0, "game_gate", 0);
    }

    /// <summary>It is UTF-8, by whatever name the server calls it.</summary>
    private static string TextOf(byte[] page) => new StreamReader(new MemoryStream(page)).ReadToEnd();

    private static string? TextAt(object? answer, params ReadOnlySpan<object> path) => TextOrNone(MiniJson.Path(answer, path));

    private static string? TextOrNone(object? value) => value switch
    {
        null => null,
        string text => text,
        _ => throw new InvalidCastException("the login service's answer makes no sense"),
    };

    public async Task RefreshRolesAsync()
    {
        object? reply = await AskAsync("LoginService", "getRoleInfo", NoFilter).ConfigureAwait(false);
        Roles.Clear();
        foreach (object? role in MiniPack.Get(reply, "RoleInfos") as object?[] ?? [])
        {
            if (MiniPack.Get(role, "baseInfo") is not byte[] info)
                continue;
            try
            {
                Roles.Add(Proto.Decode<RoleBaseInfo>(info));
            }
            catch (InvalidProtocolBufferException exception)
            {
                // One that can't be read must not lock the others out.
                Warn($"A character can't be read and is left out: {exception.Message}");
            }
        }
    }

    /// <summary>Speaks to the login service. On this very machine no proxy has a part in it, nor hears a password.</summary>
    /// <param name="cookies">By which the service knows the session again.</param>
    private static HttpClient Web(string address, TimeSpan timeout, CookieContainer cookies, bool follows = true)
    {
        Uri service = WebAddress(address);
        return new HttpClient(new SocketsHttpHandler
        {
            AllowAutoRedirect = follows, UseProxy = !service.IsLoopback, CookieContainer = cookies,
        })
        {
            BaseAddress = service,
            Timeout = timeout,
            MaxResponseContentBufferSize = LongestAnswer,
        };
    }

    /// <summary>Others on the way to this server can read what it is sent, a password too.</summary>
    public static bool CanBeOverheard(string address) =>
        TryWeb(address, out Uri? service) && service.Scheme == Uri.UriSchemeHttp && !service.IsLoopback;

    /// <summary>Players type addresses, too.</summary>
    private static Uri WebAddress(string address) => TryWeb(address, out Uri? service)
        ? service
        : throw new UriFormatException("the server's address must begin with https:// or http://");

    private static bool TryWeb(string address, [NotNullWhen(true)] out Uri? service) =>
        Uri.TryCreate(address, UriKind.Absolute, out service)
            && (service.Scheme == Uri.UriSchemeHttps || service.Scheme == Uri.UriSchemeHttp);

    /// <summary>What the web client says of a silent server is for programmers; the player reads what the gates say.</summary>
    private static async Task<T> InTimeAsync<T>(Task<T> answer)
    {
        try
        {
            return await answer.ConfigureAwait(false);
        }
        catch (TaskCanceledException exception) when (exception.InnerException is TimeoutException)
        {
            throw new TimeoutException(EventInbox.Silence, exception);
        }
        catch (HttpRequestException exception) when (WordsFor(exception) is { } words)
        {
            throw new IOException(words, exception);
        }
    }

    /// <summary>None where the web client's own words do.</summary>
    private static string? WordsFor(HttpRequestException failure) => failure switch
    {
        { StatusCode: not null } or { HttpRequestError: HttpRequestError.ConnectionError } => null,
        { HttpRequestError: HttpRequestError.NameResolutionError } => "there is no server of that name",
        { HttpRequestError: HttpRequestError.SecureConnectionError } => "the server can't prove who it is",
        { HttpRequestError: HttpRequestError.ConfigurationLimitExceeded } => "the server's answer has no end",
        _ => "the server's answer broke off or makes no sense",
    };
}
