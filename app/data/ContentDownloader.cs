namespace OrrinKRAE.Mobile;

/// <summary>
/// Fetches the game's maps, models, sounds and pictures: what is missing or of another size, four files at a time.
/// </summary>
public sealed class ContentDownloader(ContentFiles files) : IDisposable
{
    public enum State
    {
        Idle,
        Checking,
        Ready,
        Downloading,
        Done,
        Failed,
    }

    private const string Manifest = "content.json", ContentDir = "content/", PartSuffix = ".part";
    private const int Parallel = 4, Attempts = 3;

    /// <summary>
    /// The first attempt bears so long a silence, each further one as much more: a server that only thinks long is heard, and a
    /// file that never comes is given up after half a minute.
    /// </summary>
    private static readonly TimeSpan CheckLimit = TimeSpan.FromSeconds(30), Silence = TimeSpan.FromSeconds(5);

    private readonly List<(string Path, long Size)> _missing = [];
    private readonly WebRequest?[] _inFlight = new WebRequest?[Parallel];
    private readonly Queue<(string Path, long Size, int Tries)> _queue = new();
    private CancellationTokenSource _transfers = new();
    private Task _running = Task.CompletedTask;
    private long _done;

    public State Now { get; private set; }
    public string Error { get; private set; } = "";
    public long TotalBytes { get; private set; }
    public int TotalFiles { get; private set; }
    public int FilesDone { get; private set; }
    public long BytesDone => _done + _inFlight.Sum(request => request?.Received ?? 0);

    public void Dispose() => _transfers.Dispose();

    /// <summary>Finds out what is missing.</summary>
    /// <param name="address">The content server, ending in a slash.</param>
    public async Task CheckAsync(string address)
    {
        // Nothing of an earlier try may still write into the same files.
        await _transfers.CancelAsync();
        await _running;
        (Error, Now) = ("", State.Checking);
        _missing.Clear();
        string text;
        try
        {
            text = await new WebRequest(Within(address, Manifest)).ReadTextAsync(CheckLimit);
        }
        catch (Exception exception) when (exception is HttpRequestException or UriFormatException or InvalidOperationException)
        {
            Fail($"Could not reach the patch server ({exception.Message}).");
            return;
        }
        try
        {
            ReadManifest(text);
            TotalBytes = _missing.Sum(file => file.Size);
        }
        catch (Exception exception)
        {
            Fail($"The content list could not be read ({exception.Message}).");
            return;
        }
        (_done, TotalFiles, FilesDone, Now) = (0, _missing.Count, 0, State.Ready);
    }

    public async Task DownloadAsync(string address)
    {
        if (Now != State.Ready)
            return;
        Now = State.Downloading;
        _queue.Clear();
        foreach (var (path, size) in _missing)
            _queue.Enqueue((path, size, 0));
        _transfers.Dispose();
        _transfers = new CancellationTokenSource();
        _running = Task.WhenAll(Enumerable.Range(0, Math.Min(_queue.Count, Parallel))
            .Select(slot => WorkAsync(address, slot, _transfers.Token)));
        await _running;
        if (Now == State.Downloading)
            Now = State.Done;
    }

    internal void ReadManifest(string text)
    {
        if (MiniJson.Path(MiniJson.Parse(text), "files") is not List<object?> entries)
            throw new InvalidDataException("no file list");
        // By where they go: two entries for one place would write into the same file.
        var listed = new Dictionary<string, (string Path, long Size)>(StringComparer.Ordinal);
        foreach (object? entry in entries)
        {
            if (entry is not List<object?> { Count: >= 2 } file || file[0] is not string path)
                continue;
            long size = Convert.ToInt64(file[1], System.Globalization.CultureInfo.InvariantCulture);
            if (size < 0)
                throw new InvalidDataException($"{path} has no size");
            if (!path.Contains("..", StringComparison.Ordinal) && !Path.IsPathRooted(path) && files.DataPath(path) is { } place)
                listed[place] = (path, size);
        }
        foreach (var (place, entry) in listed)
        {
            var file = new FileInfo(place);
            if (!file.Exists || file.Length != entry.Size)
                _missing.Add(entry);
        }
    }

    private async Task WorkAsync(string address, int slot, CancellationToken ended)
    {
        while (Now == State.Downloading && _queue.TryDequeue(out var file))
        {
            string destination = files.DataPath(file.Path)!, part = destination + PartSuffix;
            try
            {
                Directory.CreateDirectory(Path.GetDirectoryName(destination)!);
                WebRequest request = _inFlight[slot] = new WebRequest(Within(address, ContentDir + Escape(file.Path)));
                await request.SaveAsync(part, file.Size, Silence * (file.Tries + 1), ended);
                File.Move(part, destination, overwrite: true);
                FilesDone++;
                _done += file.Size;
            }
            catch (OperationCanceledException)
            {
                return;
            }
            catch (HttpRequestException exception)
            {
                if (file.Tries + 1 >= Attempts)
                    Fail($"Could not download {file.Path} ({exception.Message}).");
                else
                    _queue.Enqueue(file with { Tries = file.Tries + 1 });
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                // A full or forbidden disk doesn't become better by trying again.
                Fail($"Could not download {file.Path} ({exception.Message}).");
                return;
            }
            finally
            {
                _inFlight[slot] = null;
            }
        }
    }

    private static string Escape(string path) => string.Join('/', path.Split('/').Select(Uri.EscapeDataString));

    /// <summary>Content comes over a protected connection, or from this very machine.</summary>
    private static Uri Within(string address, string relative)
    {
        var uri = new Uri(new Uri(address), relative);
        return uri.Scheme == Uri.UriSchemeHttps || uri.IsLoopback
            ? uri : throw new InvalidOperationException("the address is not protected");
    }

    private void Fail(string message)
    {
        (Error, Now) = (message, State.Failed);
        Log.Warn(message);
    }
}
