/*
 * Runs the downloader against a small web server inside the test and, once, a whole phone player
 * against the server fixture. Each test first fills the table of answers with List and Hold or a
 * handler of its own, then FetchAsync checks the list and downloads, and Fetched tells what lies
 * in the folder afterwards. ServeAsync runs beside the test and looks up each request in that
 * table, so an answer may be changed while a download is under way.
 */
using System.Net;
using System.Net.Sockets;
using OrrinKRAE.Server.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What the game lacks comes from a server, whole or not at all.</summary>
public sealed class DownloadTests : IClassFixture<ServerFixture>, IDisposable
{
    /// <summary>
    /// The test framework makes a new instance for each test, so each has an empty folder, its own
    /// listener and its own answers.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("krae-download").FullName;
    private readonly HttpListener _web = new();
    /// <summary>
    /// Answers by absolute path, such as /content.json. A path without an entry gets a 404, which
    /// is how a test shows that a file should not be asked for.
    /// </summary>
    private readonly Dictionary<string, Func<HttpListenerContext, Task>> _answers = [];
    private readonly string _address;
    private readonly ServerFixture _server;

    public DownloadTests(ServerFixture server)
    {
        _server = server;
        // The listener needs a port by number, so a socket bound to port 0 lets the system pick a
        // free one. It is closed again before the listener takes that port.
        using (var probe = new TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            _address = $"http://{probe.LocalEndpoint}/";
        }
        _web.Prefixes.Add(_address);
        _web.Start();
        // Not awaited, since it goes on until Dispose closes the listener.
        _ = ServeAsync();
    }

    public void Dispose()
    {
        // Closing comes first: it makes the waiting GetContextAsync throw, which ends ServeAsync.
        _web.Close();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>It comes with next to nothing, and asks before it fetches much.</summary>
    [Fact]
    public void A_phone_fetches_what_it_lacks_and_shows_it_at_once()
    {
        string shipped = Path.Combine(_folder, "plain"), fetched = Path.Combine(_folder, "content");
        _ = new ContentWithout("ui", shipped);
        _ = new ContentWithout("ui", fetched);
        string models = Path.Combine(fetched, "models"), maps = Path.Combine(fetched, "maps");
        // File.Delete refuses a directory, so what stands here must be a link or a file. Both give
        // way to a narrower choice: maps shows the map models alone, and models gets the files of
        // one folder.
        File.Delete(models);
        File.Delete(maps);
        File.CreateSymbolicLink(maps, Path.Combine(ServerFixture.Content, "models", "map"));
        // Copied, as some of what is fetched comes to lie among them.
        Directory.CreateDirectory(models);
        foreach (string path in Directory.GetFiles(Path.Combine(ServerFixture.Content, "models", "m")))
            File.Copy(path, Path.Combine(models, Path.GetFileName(path)));
        // What is missing is the ui folder, so its size is what the player must be told. It is
        // counted in millions of bytes and rounded, so 12,400,000 bytes read as 12 MB.
        long lacks = new DirectoryInfo(Path.Combine(ServerFixture.Content, "ui")).EnumerateFiles("*", SearchOption.AllDirectories)
            .Sum(file => file.Length);
        string all = $"{lacks / 1e6:F0} MB";
        // The first player starts with an address where no patch server answers. The right one is
        // set while he runs, so trying again has to read the setting anew. Then he declines the
        // download and must still reach the login.
        using (var careful = new Player("http://127.0.0.1:9", _folder, shipped, phone: true))
        {
            careful.TapPlain("Could not reach the patch server");
            careful.Host.Settings.Set("content", _server.Address + "/mobile/");
            careful.TapPlain("Try again");
            careful.TapPlain($"The game needs {all}");
            careful.TapPlain("Play without");
            careful.TapPlain("Log in");
        }
        // Nothing that the first player has set, the content address among it, may reach the
        // second one.
        File.Delete(Path.Combine(_folder, "settings.json"));
        using var player = new Player(_server.Address, _folder, shipped, phone: true);
        player.TapPlain("Download");
        var seen = new HashSet<string>();
        // Progress is shown for a moment only, so the texts are gathered at each check until the
        // login page is there.
        player.Until(() =>
        {
            seen.UnionWith(player.Plain.Select(said => said.Text));
            return player.Page == App.Page.Login;
        }, "it never ends");
        // At least one text must show a part of the way: with 12 MB in all, 5 MB of 12 MB counts,
        // while 0 MB or 12 MB of 12 MB does not.
        Assert.Contains(seen, text => text.Contains($" of {all}", StringComparison.Ordinal) && !text.Contains(": 0 MB")
            && !text.Contains($": {all}"));
        player.LogIn("phoned");
        player.Read("Start");
    }

    [Fact]
    public async Task Only_what_belongs_to_the_game_is_fetched_and_each_file_once()
    {
        // The first two entries name the same file once the double slash is folded, and the later
        // size of 5 is the one that counts. The other two lead out of the folder and are dropped,
        // which leaves one file of 5 bytes.
        List("""["maps//a.glb", 7], ["maps/a.glb", 5], ["../evil", 4], ["/etc/evil", 4]""");
        Hold("maps/a.glb", "12345");
        using ContentDownloader downloader = await FetchAsync();
        Assert.Equal((ContentDownloader.State.Done, "", 1, 5L),
            (downloader.Now, downloader.Error, downloader.TotalFiles, downloader.TotalBytes));
        Assert.Equal("maps/a.glb: 12345", Fetched());
    }

    [Fact]
    public async Task Only_what_has_changed_is_fetched_anew()
    {
        // Size decides: a has 3 bytes where the list says 5, b has the 9 that are listed. There is
        // no answer for b, so asking for it would fail.
        await File.WriteAllTextAsync(Path.Combine(_folder, "a"), "old");
        await File.WriteAllTextAsync(Path.Combine(_folder, "b"), "as it was");
        List("""["a", 5], ["b", 9]""");
        Hold("a", "newer");
        using ContentDownloader downloader = await FetchAsync();
        Assert.Equal("a: newer, b: as it was", Fetched());
    }

    [Fact]
    public async Task A_file_that_breaks_off_is_fetched_once_more()
    {
        List("""["a", 5]""");
        // The first request puts a whole answer in its own place, promises 5 bytes, sends 2 and
        // breaks off. The second try then finds the whole file.
        _answers["/content/a"] = async context =>
        {
            Hold("a", "12345");
            context.Response.ContentLength64 = 5;
            await context.Response.OutputStream.WriteAsync("12"u8.ToArray());
            context.Response.Abort();
        };
        using ContentDownloader downloader = await FetchAsync();
        Assert.Equal("a: 12345", Fetched());
    }

    [Fact]
    public async Task A_file_of_the_wrong_size_is_told_and_fetched_the_next_time()
    {
        // The list says 9 bytes and the server sends 5, then 9. The second downloader starts
        // afresh in the same folder, so nothing left by the failure may pass for the file.
        List("""["a", 9]""");
        Hold("a", "short");
        using (ContentDownloader downloader = await FetchAsync())
            Assert.Equal((ContentDownloader.State.Failed, "Could not download a (wrong size)."),
                (downloader.Now, downloader.Error));
        Hold("a", "long text");
        using (ContentDownloader downloader = await FetchAsync())
            Assert.Equal(ContentDownloader.State.Done, downloader.Now);
        Assert.Equal("a: long text", Fetched());
    }

    [Fact]
    public async Task What_has_no_room_is_told_and_not_tried_again()
    {
        // A directory stands where the file should go, so the download itself succeeds but cannot
        // be put in place. Asking again would not help, hence the single request.
        Directory.CreateDirectory(Path.Combine(_folder, "maps"));
        List("""["maps", 5]""");
        int tries = 0;
        _answers["/content/maps"] = context =>
        {
            tries++;
            return Say(context, "12345");
        };
        using ContentDownloader downloader = await FetchAsync();
        Assert.StartsWith("Could not download maps (", downloader.Error);
        Assert.True(tries == 1, $"It is tried {tries} times.");
    }

    /// <summary>
    /// Each size of 9e18 fits a long, but the two together exceed its limit of about 9.22e18, so
    /// the sum must be caught as well. With null no answer is set and the server says 404, which
    /// counts as not reached.
    /// </summary>
    [Theory]
    [InlineData("no list", "The content list could not be read (")]
    [InlineData("""{"files": [["a", 9e18], ["b", 9e18]]}""", "The content list could not be read (")]
    [InlineData(null, "Could not reach the patch server (")]
    public async Task A_list_that_is_none_is_told_in_words(string? list, string expected)
    {
        if (list is not null)
            _answers["/content.json"] = context => Say(context, list);
        using var downloader = new ContentDownloader(new ContentFiles("none", _folder));
        await downloader.CheckAsync(_address);
        Assert.Equal(ContentDownloader.State.Failed, downloader.Now);
        Assert.StartsWith(expected, downloader.Error);
    }

    /// <summary>
    /// Takes the inside of the JSON array, pairs of path and size in bytes.
    /// </summary>
    private void List(string files) => _answers["/content.json"] = context => Say(context, $$"""{"files": [{{files}}]}""");

    private void Hold(string file, string text) => _answers[$"/content/{file}"] = context => Say(context, text);

    /// <summary>
    /// The list has to be checked before anything can be downloaded. The caller owns the downloader
    /// and disposes of it.
    /// </summary>
    private async Task<ContentDownloader> FetchAsync()
    {
        var downloader = new ContentDownloader(new ContentFiles("none", _folder));
        await downloader.CheckAsync(_address);
        await downloader.DownloadAsync(_address);
        return downloader;
    }

    /// <summary>All that lies there by now.</summary>
    private string Fetched() => string.Join(", ", Directory.EnumerateFiles(_folder, "*", SearchOption.AllDirectories).Order()
        .Select(file => $"{Path.GetRelativePath(_folder, file)}: {File.ReadAllText(file)}"));

    private static async Task Say(HttpListenerContext context, string text)
    {
        // Many misname it.
        context.Response.ContentType = "application/json; charset=utf8";
        // ASCII gives one byte for each character, so the sizes in the lists can be counted off
        // the texts.
        await context.Response.OutputStream.WriteAsync(System.Text.Encoding.ASCII.GetBytes(text));
        context.Response.Close();
    }

    private async Task ServeAsync()
    {
        // Requests are answered one after another, as each answer is awaited before the next
        // request is taken.
        while (_web.IsListening)
        {
            HttpListenerContext context;
            // A closed listener shows itself as one of these two exceptions, depending on when it
            // is closed. Either is the normal end.
            try
            {
                context = await _web.GetContextAsync();
            }
            catch (Exception exception) when (exception is HttpListenerException or ObjectDisposedException)
            {
                return;
            }
            if (_answers.TryGetValue(context.Request.Url!.AbsolutePath, out var answer))
                await answer(context);
            else
            {
                context.Response.StatusCode = 404;
                context.Response.Close();
            }
        }
    }
}
