using System.Net;
using System.Net.Sockets;
using System.Text;
using OrrinKRAE.Server.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Files that are missing, broken, cut short or not wanted.</summary>
public sealed class DataTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("krae-data").FullName;
    private readonly HttpListener _web = new();
    private readonly Dictionary<string, Func<HttpListenerContext, Task>> _answers = [];
    private readonly string _address;

    public DataTests()
    {
        using (var probe = new TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            _address = $"http://{probe.LocalEndpoint}/";
        }
        _web.Prefixes.Add(_address);
        _web.Start();
        _ = ServeAsync();
    }

    public void Dispose()
    {
        _web.Close();
        Directory.Delete(_folder, recursive: true);
    }

    [Theory]
    [InlineData(null, "{}", "Game data missing (")]
    [InlineData("{\"scenes\": [", "{}", "Game data unreadable: data/index.json: ")]
    [InlineData("{\"scenes\": {\"here\": {}}}", "{}", "Game data unreadable: data/index.json: scenes: 'here' is no id")]
    [InlineData("{\"scenes\": {\"1\": {}}}", "{", "Game data unreadable: data/gamedata.json: ")]
    public async Task Data_that_cannot_be_read_is_told_in_words(string? index, string rules, string expected)
    {
        if (index is not null)
        {
            Directory.CreateDirectory(Path.Combine(_folder, "data"));
            await File.WriteAllTextAsync(Path.Combine(_folder, "data", "index.json"), index);
            await File.WriteAllTextAsync(Path.Combine(_folder, "data", "gamedata.json"), rules);
        }
        var failure =
            await Assert.ThrowsAsync<GameDataException>(() => GameDataStore.LoadAsync(new ContentFiles(_folder, _folder)));
        Assert.StartsWith(expected, failure.Message);
    }

    [Theory]
    [InlineData("{}", "{}")]
    [InlineData("{\"scenes\": {}}", "{\"items\": {}, \"tree\": []}")]
    [InlineData("[]", "7")]
    public async Task Data_without_anything_in_it_loads_as_empty(string index, string rules)
    {
        string data = Path.Combine(_folder, "data"), downloads = Path.Combine(_folder, "downloads");
        Directory.CreateDirectory(data);
        await File.WriteAllTextAsync(Path.Combine(data, "index.json"), index);
        await File.WriteAllTextAsync(Path.Combine(data, "gamedata.json"), rules);
        GameDataStore store = await GameDataStore.LoadAsync(new ContentFiles(_folder, downloads));
        Assert.Equal((null, null, "Job 1000", ""),
            (store.Scene(101), store.Rules.Item(1), store.Job(1000).Name, store.Minigames.Text(5)));

        // What a download brings counts from then on.
        Directory.CreateDirectory(Path.Combine(downloads, "data"));
        await File.WriteAllTextAsync(Path.Combine(downloads, "data", "minigames.json"), """{"texts": {"5": "Well sung"}}""");
        await store.LoadMinigamesAsync();
        Assert.Equal("Well sung", store.Minigames.Text(5));
    }

    [Fact]
    public async Task A_mark_that_an_editor_set_before_a_text_is_passed_over()
    {
        foreach (string file in (string[])["models/list.txt", "models/npc_models.json", "ui/sprites.json",
            "ui/prefabs/ui_com_poptippanel.json", "data/index.json", "data/gamedata.json", "data/minimaps.json",
            "data/minigames.json"])
        {
            string marked = Path.Combine(_folder, file);
            Directory.CreateDirectory(Path.GetDirectoryName(marked)!);
            string text = await File.ReadAllTextAsync(Path.Combine(ServerFixture.Content, file));
            await File.WriteAllTextAsync(marked, text, Encoding.UTF8);
        }
        GameDataStore data = await GameDataStore.LoadAsync(new ContentFiles(_folder, "none"));
        Assert.NotNull(data.Minimap(101));
        Assert.NotNull(data.Minigames.Row("TypewriterConfig", 1));
        string first = (await File.ReadAllLinesAsync(Path.Combine(_folder, "models", "list.txt")))[0];
        using var desk = new Desk(content: _folder);
        var models = new ModelLibrary(desk.Host.Files);
        desk.Until(() => models.Ready);
        Assert.True(models.Has(first));
        Assert.NotNull(models.LookOf(2001));
    }

    [Fact]
    public void What_many_want_is_loaded_once_and_comes_to_each_in_turn()
    {
        var loads = new List<(string Name, TaskCompletionSource<string> End)>();
        var things = new LoadOnce<string>("thing", name =>
        {
            loads.Add((name, new TaskCompletionSource<string>()));
            return loads[^1].End.Task;
        });
        var heard = new List<string>();
        void Ask(string who, string name) =>
            things.Get(name, thing => heard.Add($"{who}: {thing}"), () => heard.Add($"{who}: nothing"));

        foreach (string name in (string[])["lamp", "gone", "torn"])
        {
            Ask("Ann", name);
            things.Get(name, _ => throw new InvalidOperationException("Bob drops it"));
            Ask("Cid", name);
        }
        Assert.Empty(heard);
        loads[0].End.SetResult("a lamp");
        loads[1].End.SetException(new FileNotFoundException("it is gone"));
        loads[2].End.SetException(new InvalidDataException("it is torn"));
        Ask("Dot", "lamp");
        Ask("Dot", "torn");

        Assert.Equal(["Ann: a lamp", "Cid: a lamp", "Ann: nothing", "Cid: nothing", "Ann: nothing", "Cid: nothing", "Dot: a lamp",
            "Dot: nothing"], heard);
        Assert.Equal(["lamp", "gone", "torn"], loads.Select(load => load.Name));
    }

    [Fact]
    public async Task A_download_takes_what_belongs_to_it_and_survives_a_bad_day()
    {
        int tries = 0;
        var whole = new TaskCompletionSource();
        _answers["/content.json"] = context => Say(context, """{"files": [["maps//a.glb", 7], ["maps/a.glb", 5], """
            + """["../evil", 4], ["/etc/evil", 4], ["models/short", 9]]}""");
        _answers["/content/maps/a.glb"] = async context =>
        {
            // The line drops once in the middle.
            if (tries++ > 0)
            {
                await Say(context, "12345");
                whole.TrySetResult();
                return;
            }
            context.Response.ContentLength64 = 5;
            await context.Response.OutputStream.WriteAsync("12"u8.ToArray());
            context.Response.Abort();
        };
        // What ends the download comes last, however busy the machine is.
        _answers["/content/models/short"] = context =>
        {
            _ = Task.Run(async () =>
            {
                await whole.Task;
                await Say(context, "short");
            });
            return Task.CompletedTask;
        };
        using var downloader = new ContentDownloader(new ContentFiles("none", _folder));
        // It was another one when it came the last time.
        Directory.CreateDirectory(Path.Combine(_folder, "maps"));
        await File.WriteAllTextAsync(Path.Combine(_folder, "maps", "a.glb"), "old");

        await downloader.CheckAsync(_address);
        Assert.Equal((ContentDownloader.State.Ready, 2, 14L), (downloader.Now, downloader.TotalFiles, downloader.TotalBytes));
        await downloader.DownloadAsync(_address);
        Assert.Equal((ContentDownloader.State.Failed, "Could not download models/short (wrong size)."),
            (downloader.Now, downloader.Error));
        Assert.Equal("12345", await File.ReadAllTextAsync(Path.Combine(_folder, "maps", "a.glb")));

        _answers["/content/models/short"] = context => Say(context, "long text");
        await downloader.CheckAsync(_address);
        Assert.Equal(1, downloader.TotalFiles);
        await downloader.DownloadAsync(_address);
        Assert.Equal(ContentDownloader.State.Done, downloader.Now);
        Assert.Equal(["a.glb", "short"],
            Directory.EnumerateFiles(_folder, "*", SearchOption.AllDirectories).Select(Path.GetFileName).Order());

        // What has no room is told, and not tried again.
        _answers["/content.json"] = context => Say(context, """{"files": [["maps", 5]]}""");
        _answers["/content/maps"] = context => Say(context, "12345");
        await downloader.CheckAsync(_address);
        await downloader.DownloadAsync(_address);
        Assert.Equal(ContentDownloader.State.Failed, downloader.Now);
        Assert.StartsWith("Could not download maps (", downloader.Error);
    }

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

    private static async Task Say(HttpListenerContext context, string text)
    {
        // Many misname it.
        context.Response.ContentType = "application/json; charset=utf8";
        await context.Response.OutputStream.WriteAsync(System.Text.Encoding.ASCII.GetBytes(text));
        context.Response.Close();
    }

    private async Task ServeAsync()
    {
        while (_web.IsListening)
        {
            HttpListenerContext context;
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
