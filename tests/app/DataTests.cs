/*
 * Loads the game's data from temporary folders to see how it copes with what it finds there.
 * Missing or broken files must end in a GameDataException with words for the player, while
 * readable files without content give an empty store with fallback answers. The last test copies
 * real content with a byte order mark before each text and expects the loaders to read it as
 * before. Each test has a folder of its own, which Dispose removes.
 */
using System.Text;
using OrrinKRAE.Server.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Files that are missing, broken, cut short or not wanted.</summary>
public sealed class DataTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("krae-data").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory]
    [InlineData(null, "{}", "Game data missing (")]
    [InlineData("{\"scenes\": [", "{}", "Game data unreadable: data/index.json: ")]
    [InlineData("{\"scenes\": {\"here\": {}}}", "{}", "Game data unreadable: data/index.json: scenes: 'here' is no id")]
    [InlineData("{\"scenes\": {\"1\": {}}}", "{", "Game data unreadable: data/gamedata.json: ")]
    public async Task Data_that_cannot_be_read_is_told_in_words(string? index, string rules, string expected)
    {
        // Without an index neither file is written and the folder stays empty, which is the case
        // of missing data.
        if (index is not null)
        {
            Directory.CreateDirectory(Path.Combine(_folder, "data"));
            await File.WriteAllTextAsync(Path.Combine(_folder, "data", "index.json"), index);
            await File.WriteAllTextAsync(Path.Combine(_folder, "data", "gamedata.json"), rules);
        }
        var failure =
            await Assert.ThrowsAsync<GameDataException>(() => GameDataStore.LoadAsync(new ContentFiles(_folder, _folder)));
        // Only the beginning is compared, since the folder or the parser's own words follow it.
        Assert.StartsWith(expected, failure.Message);
    }

    /// <summary>
    /// The last case has JSON of the wrong kind, a list and a number where objects belong. It
    /// counts as empty, not as unreadable.
    /// </summary>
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
        // A scene or an item that isn't there is null, but a job still has a name made of its
        // number, and a missing text is empty rather than null.
        Assert.Equal((null, null, "Job 1000", ""),
            (store.Scene(101), store.Rules.Item(1), store.Job(1000).Name, store.Minigames.Text(5)));

        // What a download brings counts from then on.
        Directory.CreateDirectory(Path.Combine(downloads, "data"));
        await File.WriteAllTextAsync(Path.Combine(downloads, "data", "minigames.json"), """{"texts": {"5": "Well sung"}}""");
        // The games' texts are read again here; the store that was loaded before the download
        // stays in use.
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
            // Encoding.UTF8 is what writes the mark; without this argument the file would have
            // none. Reading above drops a mark that is already there, so there is exactly one.
            await File.WriteAllTextAsync(marked, text, Encoding.UTF8);
        }
        GameDataStore data = await GameDataStore.LoadAsync(new ContentFiles(_folder, "none"));
        Assert.NotNull(data.Minimap(101));
        Assert.NotNull(data.Minigames.Row("TypewriterConfig", 1));
        // ReadAllLines drops the mark, so this is the bare first name. A library that kept the
        // mark would know the model under another name and fail below.
        string first = (await File.ReadAllLinesAsync(Path.Combine(_folder, "models", "list.txt")))[0];
        using var desk = new Desk(content: _folder);
        var models = new ModelLibrary(desk.Host.Files);
        // The library isn't ready when it is made, so frames must pass before it is asked.
        desk.Until(() => models.Ready);
        Assert.True(models.Has(first));
        Assert.NotNull(models.LookOf(2001));
    }
}
