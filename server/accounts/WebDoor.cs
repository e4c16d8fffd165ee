using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;

namespace OrrinKRAE.Server;

/// <summary>What the server answers over HTTP: the gates' public key, logins, the list of gates and the content.</summary>
public sealed class WebDoor : IDisposable
{
    private const int MaxForm = 4096;
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    private readonly HttpListener _listener = new();
    private readonly Accounts _accounts;
    private readonly string _content;
    private readonly Func<(string Micro, string Game)> _gates;

    /// <summary>By address, and by account. Many may come from one house, but nobody forgets his password so often.</summary>
    private readonly RateLimit _logins = new(300, TimeSpan.FromMinutes(1)), _guesses = new(20, TimeSpan.FromMinutes(1));

    /// <param name="port">0 for any free one.</param>
    public WebDoor(string host, int port, Accounts accounts, string contentFolder, Func<(string Micro, string Game)> gates)
    {
        Port = port != 0 ? port : FreePort();
        (_accounts, _content, _gates) = (accounts, Path.GetFullPath(contentFolder), gates);
        _listener.Prefixes.Add($"http://{(IPAddress.TryParse(host, out IPAddress? address) && IPAddress.IsLoopback(address) ? host : "*")}:{Port}/");
        if (IPAddress.Loopback.Equals(address) && HasName())
            _listener.Prefixes.Add($"http://localhost:{Port}/");
        _listener.Start();
        _ = ListenAsync();
    }

    public int Port { get; }

    public void Dispose() => _listener.Close();

    /// <summary>Web listeners can't look for a port themselves.</summary>
    public static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    /// <summary>Players also write this machine's name, which hardly any machine lacks.</summary>
    private static bool HasName()
    {
        try
        {
            return Dns.GetHostAddresses("localhost").Length > 0;
        }
        catch (SocketException)
        {
            return false;
        }
    }

    private async Task ListenAsync()
    {
        while (_listener.IsListening)
        {
            try
            {
                HttpListenerContext request = await _listener.GetContextAsync().ConfigureAwait(false);
                _ = Task.Run(() => AnswerAsync(request));
            }
            catch (Exception exception) when (exception is HttpListenerException or ObjectDisposedException)
            {
                return;
            }
        }
    }

    private async Task AnswerAsync(HttpListenerContext context)
    {
        HttpListenerResponse response = context.Response;
        try
        {
            byte[]? body = await FindAsync(context.Request).ConfigureAwait(false);
            if (body is null)
                response.StatusCode = 404;
            else
            {
                response.ContentLength64 = body.Length;
                await response.OutputStream.WriteAsync(body).ConfigureAwait(false);
            }
            response.Close();
        }
        catch (Exception exception) when (exception is HttpListenerException or IOException or ObjectDisposedException or InvalidOperationException or TimeoutException)
        {
            // The other side went away, or never came to the point.
            response.Abort();
        }
    }

    private async Task<byte[]?> FindAsync(HttpListenerRequest request)
    {
        string path = request.Url?.AbsolutePath ?? "";
        switch (request.HttpMethod, path)
        {
            case ("GET", "/vantor/gate-key.pem"):
                return Encoding.ASCII.GetBytes(_accounts.GateKey.ExportRSAPublicKeyPem());
            case ("GET", "/serverlist/v2/168/serverlist.json"):
                var (micro, game) = _gates();
                return JsonSerializer.SerializeToUtf8Bytes(new { data = new { gate_address = new[] { micro }, clusters = new[] { new { game_gate = new[] { game } } } } });
            case ("POST", "/sdk/login"):
                return JsonSerializer.SerializeToUtf8Bytes(await LogInAsync(request).ConfigureAwait(false));
            case ("GET", _) when path.StartsWith("/mobile/", StringComparison.Ordinal):
                return await ContentAsync(Uri.UnescapeDataString(path["/mobile/".Length..])).ConfigureAwait(false);
            default:
                return null;
        }
    }

    private static object TooMany => new { code = 429, msg = "Too many logins. Please wait a minute." };

    private async Task<object> LogInAsync(HttpListenerRequest request)
    {
        string from = request.RemoteEndPoint.Address.ToString();
        if (!_logins.Allows(from))
            return TooMany;
        if (request.ContentLength64 is < 1 or > MaxForm)
            return new { code = 400, msg = "This is no login." };
        byte[] form = new byte[request.ContentLength64];
        await request.InputStream.ReadExactlyAsync(form).AsTask().WaitAsync(Patience).ConfigureAwait(false);
        Dictionary<string, string> fields = Encoding.UTF8.GetString(form).Split('&').Select(field => field.Split('=', 2)).Where(field => field.Length == 2)
            .GroupBy(field => field[0]).ToDictionary(group => group.Key, group => WebUtility.UrlDecode(group.Last()[1]) ?? "");
        string name = fields.GetValueOrDefault("identity", "").Trim(), password = fields.GetValueOrDefault("credential", "");
        if (name.Length is 0 or > 64 || password.Length is 0 or > 256)
            return new { code = 400, msg = "Name or password is missing." };
        string guessed = $"{from} {name.ToLowerInvariant()}";
        if (!_guesses.Allows(guessed, 0))
            return TooMany;
        var (ticket, ban) = _accounts.LogIn(name, password);
        if (ticket is not null)
            return new { code = 0, data = new { token = ticket } };
        if (ban is not null)
            return new { code = 403, msg = ban };
        _guesses.Allows(guessed);
        return new { code = 401, msg = "Wrong password." };
    }

    /// <summary>The content list stands beside the folder of what it names, and names models and maps as the game keeps them after a download.</summary>
    private async Task<byte[]?> ContentAsync(string name)
    {
        const string Folder = "content/";
        if (name.StartsWith(Folder, StringComparison.Ordinal))
            name = name[Folder.Length..];
        if (name.Contains('\0', StringComparison.Ordinal))
            return null;
        foreach (string candidate in (string[])[name, name.Replace("models/", "models/m/", StringComparison.Ordinal), name.Replace("maps/", "models/map/", StringComparison.Ordinal)])
        {
            string path = Path.GetFullPath(Path.Combine(_content, candidate));
            if (path.StartsWith(_content + Path.DirectorySeparatorChar, StringComparison.Ordinal) && Path.GetFileName(path) != "server.json" && File.Exists(path))
                return await File.ReadAllBytesAsync(path).ConfigureAwait(false);
        }
        return null;
    }
}
