/*
 * Checks how settings survive on disk, which names a content lookup accepts, and how a download
 * ends when the server falters or another writer holds the file. xUnit builds a new instance for
 * each test, so tests share no files: each has its own temporary folder, which Dispose removes.
 * The settings tests mostly write through one Settings object and read through a fresh one, so
 * that what reached the disk is what counts. The downloads run over loopback against a bare socket
 * server, and are judged by the exception and by what is left at the target path.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace OrrinKRAE.Engine.Tests;

/// <summary>What is read, kept and fetched.</summary>
public sealed class StorageTests : IDisposable
{
    private static readonly TimeSpan Long = TimeSpan.FromSeconds(20);

    private readonly string _folder = Directory.CreateTempSubdirectory("engine").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Settings_outlive_the_program_and_broken_ones_are_kept_aside()
    {
        // The folder "new" does not exist yet, so the first Set has to create it.
        string path = Path.Combine(_folder, "new", "settings.json");
        var settings = new Settings(path);
        settings.Set("account", "Ann \"Ä\" 漢");
        settings.Set("music", 0);
        settings = new Settings(path);
        // The last of the three asks for a text as a number and must get the given default, 1,
        // instead of an exception.
        Assert.Equal(("Ann \"Ä\" 漢", 0, 1),
            (settings.Text("account"), settings.Number("music", 1), settings.Number("account", 1)));

        foreach (string broken in new[] { "{ \"account\": ", "[1]" })
        {
            File.WriteAllText(path, broken);
            // Two fresh objects load in turn: the first meets the broken file, the second what the
            // first left behind. Both must still find the last good values.
            Assert.Equal(("Ann \"Ä\" 漢", 0), (new Settings(path).Text("account"), new Settings(path).Number("music", 1)));
        }
        // Two breakages leave exactly two files, so the second load of each round adds none and
        // the later broken file does not replace the earlier. They are sorted because a directory
        // listing has no promised order.
        Assert.Equal(["[1]", "{ \"account\": "],
            Directory.GetFiles(Path.GetDirectoryName(path)!, "*.broken*").Select(File.ReadAllText).Order());

        // With the file and its copy both empty there is nothing to restore, so the default is
        // returned. The object must still be able to save afterwards.
        File.WriteAllText(path, "");
        File.WriteAllText(path + ".copy", "");
        settings = new Settings(path);
        Assert.Equal("none", settings.Text("account", "none"));
        settings.Set("account", "Bea");
        Assert.Equal("Bea", new Settings(path).Text("account"));

        File.Delete(path);
        Assert.Equal("none", new Settings(path).Text("account", "none"));
    }

    [Fact]
    public void Settings_in_a_file_without_a_folder_are_kept()
    {
        // A bare name has an empty directory part, so the file lands in the working directory and
        // not in the test's folder. The pattern in the cleanup also catches files whose names only
        // begin with it.
        string name = Path.GetRandomFileName();
        try
        {
            new Settings(name).Set("account", "Ann");
            Assert.Equal("Ann", new Settings(name).Text("account", "none"));
        }
        finally
        {
            foreach (string file in Directory.GetFiles(".", name + "*"))
                File.Delete(file);
        }
    }

    [Fact]
    public void Broken_settings_that_cannot_be_kept_aside_are_not_overwritten()
    {
        string path = Path.Combine(_folder, "settings.json");
        File.WriteAllText(path, "{ \"account\": ");
        // A folder stands where they should go.
        Directory.CreateDirectory(path + ".broken");
        var settings = new Settings(path);
        settings.Set("account", "Ann");
        // The new value lives in memory only. Writing it would destroy the sole remains of the old
        // settings, so the file keeps its broken text.
        Assert.Equal(("Ann", "{ \"account\": "), (settings.Text("account"), File.ReadAllText(path)));
    }

    [Fact]
    public void Two_games_keep_their_settings_in_one_file_and_two_servers_in_one_game()
    {
        string path = Path.Combine(_folder, "settings.json");
        // Both are opened before anything is written. If a Set wrote back all that its object had
        // read at the start, the second writer would wipe out the account of the first.
        Settings one = new(path), other = new(path), harbour = one.Of("http://harbour");
        one.Set("account", "Ann");
        other.Set("music", 0);
        harbour.Set("last", 1001);
        one.Set("account", "Ben");
        // What another object writes does not show up in one that is already open, so "music" is
        // still the default 1 here. "last" was set for one server and stays invisible outside it.
        Assert.Equal((1, 0), (one.Number("music", 1), other.Number("last")));

        var next = new Settings(path);
        Assert.Equal(("Ben", 0, 1001, 0, 0), (next.Text("account"), next.Number("music", 1),
            next.Of("http://harbour").Number("last"), next.Of("http://hill").Number("last"), next.Number("last")));
    }

    [Fact]
    public async Task Files_come_from_their_two_folders_and_from_nowhere_else()
    {
        string shipped = Path.Combine(_folder, "content"), data = Path.Combine(_folder, "data");
        // Each file holds its own relative path, so its text tells which one was read.
        // "data-of-others" begins like "data" and would pass a check that compares only the start
        // of the path.
        foreach (string file in new[] { "content/a", "content/ui/b #1%", "data/a", "data-of-others/c", "c" })
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(_folder, file))!);
            File.WriteAllText(Path.Combine(_folder, file), file);
        }
        var files = new ContentFiles(shipped + "/", data + "/");

        // "a" lies in both folders: Find prefers the data folder, while ReadShippedAsync keeps to
        // the shipped one.
        Assert.Equal(Path.Combine(data, "a"), files.Find("a"));
        Assert.Equal("content/a", Encoding.UTF8.GetString(await files.ReadShippedAsync("a")));
        Assert.Equal(Path.Combine(shipped, "ui", "b #1%"), files.Find("ui/b #1%"));
        Assert.Equal("content/ui/b #1%", Encoding.UTF8.GetString(await files.ReadShippedAsync("ui\\b #1%")));
        // These climb out with either slash, name an absolute path, name the folder itself ("" and
        // "."), or hold a NUL, which no path may contain. Find and DataPath answer null, reading
        // throws.
        foreach (string outside in new[]
            { "../c", "..\\c", "ui/../../c", "../data-of-others/c", Path.Combine(_folder, "c"), "", ".", "a\0" })
        {
            Assert.Null(files.Find(outside));
            Assert.Null(files.DataPath(outside));
            await Assert.ThrowsAsync<FileNotFoundException>(() => files.ReadShippedAsync(outside));
        }
    }

    [Theory]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello", 5, null)]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello", 6, "wrong size")]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello", 4, "wrong size")]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nhel", 9, "ended prematurely")]
    [InlineData("HTTP/1.1 404 Gone\r\nContent-Length: 5\r\n\r\nhello", 5, "HTTP 404")]
    public async Task A_file_comes_whole_or_not_at_all(string answer, long size, string? error)
    {
        string path = Path.Combine(_folder, "file");
        using var server = new Answering(answer);
        var request = new WebRequest(server.Address);
        Task saving = request.SaveAsync(path, size, Long);
        // Without an error the whole body must be on disk and counted. Otherwise the message has
        // to name the cause: five announced bytes against an expected 6 or 4 are a wrong size,
        // three sent out of nine a premature end.
        if (error is null)
        {
            await saving;
            Assert.Equal(("hello", 5), (File.ReadAllText(path), request.Received));
            return;
        }
        Assert.Contains(error, (await Assert.ThrowsAsync<HttpRequestException>(() => saving)).Message, StringComparison.Ordinal);
        Assert.False(File.Exists(path));
    }

    [Fact]
    public async Task Silence_and_an_abort_end_a_transfer_and_leave_nothing()
    {
        string path = Path.Combine(_folder, "file");
        // Nine bytes are promised and three sent, then the socket stays open, so only the time
        // limit or the caller can end the wait.
        using var server = new Answering("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nhel", thenSilent: true);
        HttpRequestException late = await Assert.ThrowsAsync<HttpRequestException>(() =>
            new WebRequest(server.Address).SaveAsync(path, 9, TimeSpan.FromSeconds(0.2)));
        Assert.Equal("no answer in time", late.Message);
        await Assert.ThrowsAsync<HttpRequestException>(() =>
            new WebRequest(server.Address).ReadTextAsync(TimeSpan.FromSeconds(0.2)));

        using var ended = new CancellationTokenSource();
        var request = new WebRequest(server.Address);
        Task saving = request.SaveAsync(path, 9, Long, ended.Token);
        // The abort has to strike in the middle of the body. Without this wait it could come
        // before the connection is made, and no partial file would be there to clean up.
        Assert.True(SpinWait.SpinUntil(() => request.Received == 3, Long));
        await ended.CancelAsync();
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => saving);
        Assert.False(File.Exists(path));
    }

    [Fact]
    public async Task A_slow_transfer_may_last_longer_than_a_silence()
    {
        string path = Path.Combine(_folder, "file");
        using var server = new Answering("HTTP/1.1 200 OK\r\nContent-Length: 40\r\n\r\n", slowly: new string('.', 40));
        // Forty letters at 75 ms each take 3 seconds, more than the limit of 2. The transfer
        // succeeds only if the limit starts again whenever something arrives.
        await new WebRequest(server.Address).SaveAsync(path, 40, TimeSpan.FromSeconds(2));
        Assert.Equal(40, new FileInfo(path).Length);
    }

    /// <summary>Such a line fails in several ways, and which one it is depends on the moment.</summary>
    [Fact]
    public async Task A_connection_that_is_cut_when_it_is_just_made_fails_like_any_other()
    {
        using var cutting = new TcpListener(IPAddress.Loopback, 0);
        cutting.Start();
        _ = Task.Run(async () =>
        {
            while (true)
                (await cutting.AcceptSocketAsync()).Close(0);
        });
        var address = new Uri($"http://{cutting.LocalEndpoint}/file");
        // A thousand tries make it likely to meet the different moments at which the cut can
        // strike. Even numbers read text and odd ones save, each to a file of its own, so that
        // they cannot collide there.
        await Parallel.ForAsync(0, 1000, async (i, _) =>
        {
            await Assert.ThrowsAsync<HttpRequestException>(() => i % 2 == 0
                ? new WebRequest(address).ReadTextAsync(Long)
                : new WebRequest(address).SaveAsync(Path.Combine(_folder, $"file{i}"), 5, Long));
        });
    }

    [Fact]
    public async Task A_file_that_another_transfer_writes_is_left_to_it()
    {
        string path = Path.Combine(_folder, "file");
        using FileStream other = File.Create(path);
        using var server = new Answering("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello");
        // File.Create lets nobody else open the file, so saving fails before it owns anything. Its
        // cleanup must not delete a file it has not created itself.
        await Assert.ThrowsAsync<IOException>(() => new WebRequest(server.Address).SaveAsync(path, 5, Long));
        Assert.True(File.Exists(path));
    }

    /// <summary>Says the same to everybody, word for word.</summary>
    private sealed class Answering : IDisposable
    {
        /// <summary>
        /// Port 0 lets the system pick a free one, so the real port is known only after Start.
        /// </summary>
        private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
        /// <summary>
        /// Silent connections are held here until Dispose, since closing one would tell the client
        /// that the answer has ended.
        /// </summary>
        private readonly List<Socket> _open = [];

        /// <param name="slowly">What follows letter by letter, in three seconds for forty of them.</param>
        public Answering(string answer, bool thenSilent = false, string slowly = "")
        {
            _listener.Start();
            // Serves one client after another until disposing the listener makes the accept fail.
            // The question is received but not looked at.
            _ = Task.Run(async () =>
            {
                byte[] question = new byte[4096];
                while (true)
                {
                    Socket socket = await _listener.AcceptSocketAsync();
                    await socket.ReceiveAsync(question);
                    await socket.SendAsync(Encoding.ASCII.GetBytes(answer));
                    foreach (char letter in slowly)
                    {
                        await Task.Delay(75);
                        await socket.SendAsync(new[] { (byte)letter });
                    }
                    if (thenSilent)
                        _open.Add(socket);
                    else
                        socket.Dispose();
                }
            });
        }

        public Uri Address => new($"http://{_listener.LocalEndpoint}/file");

        public void Dispose()
        {
            _listener.Dispose();
            _open.ForEach(socket => socket.Dispose());
        }
    }
}
