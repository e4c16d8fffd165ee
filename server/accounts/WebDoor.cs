using System.Collections.Concurrent;
using System.Globalization;
using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;

namespace OrrinKRAE.Server;

/// <summary>What the server answers over HTTP: the gates' public key, logins, the list of gates and the content.</summary>
public sealed class WebDoor : IDisposable
{
    private const int MaxForm = 4096, MostConnections = 500, MomentMs = 1000;
    private const string Content = "/mobile/";
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    private readonly WebApplication _web;
    private readonly Accounts _accounts;
    private readonly string _gateKey;
    private readonly string _content;
    private readonly Func<string, (string Micro, string Game)> _gates;

    /// <summary>Who is on the line, and since when he has been silent, or is being answered.</summary>
    private readonly ConcurrentDictionary<string, (ConnectionContext Line, bool Answered, long Since)> _callers = new();

    /// <summary>
    /// By address, and by account. Many may come from one house, but nobody forgets his password so often, or needs so many new
    /// accounts.
    /// </summary>
    private readonly RateLimit _logins = new(300, TimeSpan.FromMinutes(1)), _guesses = new(20, TimeSpan.FromMinutes(1));

    /// <summary>It takes long to prove a password, and those who play need the machine, too.</summary>
    private readonly TaskFactory _desk = new(new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default,
        Math.Max(1, Environment.ProcessorCount / 2)).ConcurrentScheduler);

    /// <param name="port">0 for any free one.</param>
    /// <param name="gates">Where the gates are, for somebody who has asked for this machine by a name.</param>
    public WebDoor(IPAddress address, int port, Accounts accounts, string contentFolder,
        Func<string, (string Micro, string Game)> gates)
    {
        (_accounts, _gates) = (accounts, gates);
        // A shell completes a folder's name with a slash.
        _content = Path.TrimEndingDirectorySeparator(Path.GetFullPath(contentFolder));
        // Once: the key itself is busy at the gates, and does one thing at a time.
        _gateKey = accounts.GateKey.ExportRSAPublicKeyPem();
        WebApplicationBuilder builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(web =>
        {
            web.Listen(address, port, door => door.Use(Admit));
            // Whoever says nothing, or not enough, makes room for others.
            (web.Limits.RequestHeadersTimeout, web.Limits.KeepAliveTimeout) = (Patience, Patience);
            web.Limits.MaxRequestBodySize = MaxForm;
        });
        _web = builder.Build();
        _web.Run(AnswerAsync);
        _web.StartAsync().GetAwaiter().GetResult();
        Port = new Uri(_web.Urls.First()).Port;
    }

    public int Port { get; }

    /// <summary>Whoever asks from an address for which there is no place reads it before he is known.</summary>
    public Predicate<string> IsFullFor { get; init; } = _ => false;

    public void Dispose() => ((IDisposable)_web).Dispose();

    /// <summary>
    /// When the house is full, one of those makes room who have come from the same address as most others: whoever has been
    /// silent for longest, and when nobody is, whoever has listened to his answer for longest: some take it drop by drop. Each
    /// has a moment before that counts.
    /// </summary>
    private ConnectionDelegate Admit(ConnectionDelegate next) => async line =>
    {
        long now = World.Now;
        (bool, bool, long) Right((ConnectionContext, bool Answered, long Since) caller)
        {
            bool justBegan = now - caller.Since < MomentMs;
            return (justBegan, caller.Answered && !justBegan, caller.Since);
        }
        // Whoever is shown out needs a moment to go, and shall not be chosen again meanwhile.
        lock (_callers)
        {
            if (_callers.Count >= MostConnections)
            {
                var (leaves, caller) = _callers.GroupBy(caller => (caller.Value.Line.RemoteEndPoint as IPEndPoint)?.Address)
                    .MaxBy(house => house.Count())!.MinBy(caller => Right(caller.Value));
                _callers.TryRemove(leaves, out _);
                caller.Line.Abort();
            }
            _callers[line.ConnectionId] = (line, false, now);
        }
        try
        {
            await next(line).ConfigureAwait(false);
        }
        finally
        {
            _callers.TryRemove(line.ConnectionId, out _);
        }
    };

    private async Task AnswerAsync(HttpContext context)
    {
        string caller = context.Connection.Id;
        if (!_callers.TryGetValue(caller, out var line))
            return;
        _callers[caller] = (line.Line, true, World.Now);
        try
        {
            await ReplyAsync(context).ConfigureAwait(false);
        }
        finally
        {
            _callers[caller] = (line.Line, false, World.Now);
        }
    }

    private async Task ReplyAsync(HttpContext context)
    {
        HttpRequest request = context.Request;
        // Games set their clocks by it, and the world's own may differ from the machine's.
        context.Response.Headers.Date = DateTimeOffset.FromUnixTimeMilliseconds(World.Time).ToString("R");
        string path = request.Path.Value ?? "";
        switch (request.Method, path)
        {
            case ("GET", "/vantor/gate-key.pem"):
                await context.Response.WriteAsync(_gateKey).ConfigureAwait(false);
                break;
            case ("GET", "/serverlist/v2/168/serverlist.json"):
                var (micro, game) = _gates(request.Host.Host);
                object[] clusters = [new { game_gate = new[] { game } }];
                await TellAsync(new { data = new { gate_address = new[] { micro }, clusters } }).ConfigureAwait(false);
                break;
            case ("POST", "/sdk/login"):
                await TellAsync(await LogInAsync(request).ConfigureAwait(false)).ConfigureAwait(false);
                break;
            case ("GET", _) when path.StartsWith(Content, StringComparison.Ordinal) && FileOf(path[Content.Length..]) is { } file:
                await context.Response.SendFileAsync(file).ConfigureAwait(false);
                break;
            default:
                context.Response.StatusCode = StatusCodes.Status404NotFound;
                break;
        }

        Task TellAsync(object answer) => context.Response.WriteAsJsonAsync(answer);
    }

    /// <summary>A proxy on this machine says for whom it asks, behind what he may have claimed himself.</summary>
    private static string CallerOf(HttpRequest request)
    {
        IPAddress address = request.HttpContext.Connection.RemoteIpAddress ?? IPAddress.None;
        string told = request.Headers["X-Forwarded-For"].LastOrDefault() ?? "";
        return told.Length > 0 && IPAddress.IsLoopback(address) ? told.Split(',')[^1].Trim() : $"{address}";
    }

    private static object TooMany => new { code = 429, msg = "Too many logins. Please wait a minute." };

    private async Task<object> LogInAsync(HttpRequest request)
    {
        string from = CallerOf(request);
        if (!_logins.Allows(from))
            return TooMany;
        if (IsFullFor(from))
            return new { code = 503, msg = "The server is full. Please try again later." };
        if (!request.HasFormContentType)
            return new { code = 400, msg = "This is no login." };
        IFormCollection form = await request.ReadFormAsync().ConfigureAwait(false);
        return await _desk.StartNew(() => LogIn(from, form)).ConfigureAwait(false);
    }

    private object LogIn(string from, IFormCollection form)
    {
        string name = $"{form["identity"]}".Trim().ToLowerInvariant(), password = $"{form["credential"]}";
        if (name.Length is 0 or > 64 || password.Length is 0 or > 256)
            return new { code = 400, msg = "Name or password is missing." };
        // It stands in lists, a line each.
        if (name.Any(letter => char.IsControl(letter) || char.GetUnicodeCategory(letter)
            is UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator
                or UnicodeCategory.OtherNotAssigned))
            return new { code = 400, msg = "That is no name." };
        // Behind it stands why somebody is banned. Old accounts have one here and there.
        if (name.Contains(':') && !_accounts.Knows(name))
            return new { code = 400, msg = "A new name can't have a colon." };
        string guessed = $"{from} {name}";
        if (!_guesses.Allows(guessed, 0))
            return TooMany;
        if (!_accounts.Knows(name) && !_guesses.Allows(from))
            return TooMany;
        string? ticket, ban;
        try
        {
            (ticket, ban) = _accounts.LogIn(name, password);
        }
        catch (IOException)
        {
            return new { code = 503, msg = "The server has no room to save anything. Please try again later." };
        }
        catch (InvalidDataException exception)
        {
            return new { code = 503, msg = exception.Message };
        }
        if (ticket is not null)
            return new { code = 0, data = new { token = ticket } };
        if (ban is not null)
            return new { code = 403, msg = ban };
        _guesses.Allows(guessed);
        return new { code = 401, msg = "Wrong password." };
    }

    /// <summary>
    /// The content list stands beside the folder of what it names, and names models and maps as the game keeps them after
    /// a download.
    /// </summary>
    private string? FileOf(string name)
    {
        const string Folder = "content/";
        if (name.StartsWith(Folder, StringComparison.Ordinal))
            name = name[Folder.Length..];
        string[] places = [name, name.Replace("models/", "models/m/"), name.Replace("maps/", "models/map/")];
        return places.Select(place => Path.GetFullPath(Path.Combine(_content, place))).FirstOrDefault(path =>
            path.StartsWith(_content + Path.DirectorySeparatorChar, StringComparison.Ordinal)
                && !Path.GetFileName(path).Equals("server.json", StringComparison.OrdinalIgnoreCase) && File.Exists(path));
    }
}
