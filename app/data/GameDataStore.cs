/*
 * Loads the game's shipped JSON tables into dictionaries keyed by numeric id and answers lookups
 * from them. LoadAsync is the way in: it reads the files, builds a store, has Parse and
 * GameRules.Read turn the text into rows, and hands the store out only when that is finished.
 * Index and rules are required and stop the load with a GameDataException, while the minimaps may
 * be absent. Walk grids are not part of the load; LoadNavAsync reads one on demand and keeps it in
 * a small cache.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>
/// What the game knows by itself: scenes, people, jobs, the models of weapons and clothes, the rules and the maps.
/// Loaded once at the start, then only read; the walk grids of the last few scenes come when they are asked for.
/// </summary>
public sealed partial class GameDataStore
{
    /// <summary>
    /// When this many grids are held, the next new one empties the whole cache first, so after a
    /// fifth distinct grid only that one remains.
    /// </summary>
    private const int CachedGrids = 4;

    private readonly ContentFiles _files;
    private readonly Dictionary<long, SceneInfo> _scenes = [];
    private readonly Dictionary<long, NpcInfo> _npcs = [];
    private readonly Dictionary<long, JobInfo> _jobs = [];
    private readonly Dictionary<long, Appearance> _wardrobe = [];
    private readonly Dictionary<long, (string Left, string Right)> _equip = [];
    private readonly Dictionary<long, MinimapInfo> _minimaps = [];
    /// <summary>
    /// Keyed by the grid's file name and not by scene, so scenes that name the same file share one
    /// grid object.
    /// </summary>
    private readonly Dictionary<string, NavGrid> _navCache = [];

    public GameDataStore(ContentFiles files) => _files = files;

    public GameRules Rules { get; private set; } = new();

    /// <summary>The tables of the activities.</summary>
    public MinigameData Minigames { get; private set; } = new();

    /// <summary>
    /// Reads everything. What goes wrong comes as a <see cref="GameDataException"/> whose message is for the player.
    /// </summary>
    public static async Task<GameDataStore> LoadAsync(ContentFiles files)
    {
        // Started before the required files so that the reads overlap, but awaited on its own
        // further down, where a failure costs only a warning.
        Task<string> minimaps = files.ReadShippedTextAsync("data/minimaps.json");
        string index, rules;
        try
        {
            index = await files.ReadShippedTextAsync("data/index.json");
            rules = await files.ReadShippedTextAsync("data/gamedata.json");
        }
        catch (Exception exception)
        {
            throw new GameDataException($"Game data missing ({exception.Message}). Run mobile/prepare.sh before building.");
        }
        string? maps = null;
        try
        {
            maps = await minimaps;
        }
        catch (Exception exception)
        {
            Log.Warn($"There are no minimaps: {exception.Message}");
        }

        var store = new GameDataStore(files);
        await store.LoadMinigamesAsync();
        // Parsing runs on a pool thread to keep the caller free. Nobody else holds the store yet,
        // and the await ends before it is returned, so its dictionaries need no lock.
        await Task.Run(() =>
        {
            Read("data/index.json", index, store.Parse);
            Read("data/gamedata.json", rules, root => store.Rules = GameRules.Read(root));
        });
        // One can find one's way without small maps.
        if (maps is not null)
            Log.Guard("The minimaps can't be used", () => store.ParseMinimaps(maps));
        return store;
    }

    /// <summary>Also when a download may have brought others.</summary>
    public async Task LoadMinigamesAsync() => Minigames = await MinigameData.LoadAsync(_files);

    public SceneInfo? Scene(long sceneEntry) => _scenes.GetValueOrDefault(sceneEntry);

    public NpcInfo? Npc(long id) => _npcs.GetValueOrDefault(id);

    /// <summary>
    /// Never null: a career without a row, say 7, gets an object made from no row, named "Job 7",
    /// with the fallbacks of JobInfo for the rest.
    /// </summary>
    public JobInfo Job(long career) => _jobs.GetValueOrDefault(career) ?? new JobInfo(null) { Name = $"Job {career}" };

    /// <summary>The models of a weapon: for the left and for the right hand.</summary>
    public (string Left, string Right) Equip(long item) => _equip.TryGetValue(item, out var models) ? models : ("", "");

    public Appearance? Wardrobe(long id) => _wardrobe.GetValueOrDefault(id);

    public MinimapInfo? Minimap(long sceneEntry) => _minimaps.GetValueOrDefault(sceneEntry);

    /// <summary>
    /// Parsing and row reading share one catch, so a syntax error and a bad id both reach the
    /// player with the name of the file at fault.
    /// </summary>
    private static void Read(string file, string json, Action<object?> read)
    {
        try
        {
            read(MiniJson.Parse(json));
        }
        catch (Exception exception)
        {
            throw new GameDataException($"Game data unreadable: {file}: {exception.Message}");
        }
    }

    /// <summary>Where one can walk in a scene; none when the scene has no grid or the file can't be used.</summary>
    public async Task<NavGrid?> LoadNavAsync(long sceneEntry)
    {
        // An unknown scene and a scene with an empty grid name both end here, before any file is
        // touched.
        if (Scene(sceneEntry) is not { Nav: { Length: > 0 } name })
            return null;
        if (_navCache.TryGetValue(name, out NavGrid? grid))
            return grid;
        try
        {
            grid = new NavGrid(await _files.ReadShippedAsync("data/nav/" + name));
        }
        catch (Exception exception)
        {
            // The failure is not remembered, so the next call for this scene reads the file again.
            Log.Warn($"The walk grid '{name}' can't be used: {exception.Message}");
            return null;
        }
        if (_navCache.Count >= CachedGrids)
            _navCache.Clear();
        return _navCache[name] = grid;
    }

    internal void Parse(object? root)
    {
        Rows(root, "scenes", _scenes, row => new SceneInfo(row));
        Rows(root, "npcs", _npcs, row => new NpcInfo(row));
        Rows(root, "jobs", _jobs, row => new JobInfo(row));
        // A row that is no list still gets an entry, with the same empty pair that Equip gives for
        // an unknown item.
        Rows(root, "equip", _equip, row => row is List<object?> models
            ? (GameRules.TextAt(models, 0), GameRules.TextAt(models, 1))
            : ("", ""));
        Rows(root, "wardrobe", _wardrobe, row => row is List<object?> look
            ? new Appearance(GameRules.IntAt(look, 0), GameRules.TextAt(look, 1), GameRules.TextAt(look, 2))
            : new Appearance(0, "", ""));
    }

    /// <summary>
    /// Each scene id maps to a flat list: picture at 0, centre at 1 to 3, right at 4 to 6, up at 7
    /// to 9, half height at 10, aspect at 11. Shorter lists are skipped, but a key that is no id
    /// throws, and the scenes read before it stay.
    /// </summary>
    internal void ParseMinimaps(string json)
    {
        if (MiniJson.Parse(json) is not Dictionary<string, object?> scenes)
            return;
        foreach (var (scene, value) in scenes)
        {
            if (value is not List<object?> { Count: >= 12 } map)
                continue;
            // Anything but a number counts as 0. For the aspect, 0 is then replaced by 1, because
            // MinimapInfo.Uv divides by it.
            float At(int index) => map[index] is double number ? (float)number : 0;
            _minimaps[Id(scene, "scenes")] = new MinimapInfo
            {
                Image = GameRules.TextAt(map, 0),
                Pos = new Vector3(At(1), At(2), At(3)),
                Right = new Vector3(At(4), At(5), At(6)),
                Up = new Vector3(At(7), At(8), At(9)),
                HalfHeight = At(10),
                Aspect = At(11) is not 0 and float aspect ? aspect : 1,
            };
        }
    }

    /// <summary>
    /// A missing section leaves the dictionary as it was, without an error. A key that is no number
    /// throws and, by way of Read, ends the whole load.
    /// </summary>
    private static void Rows<T>(object? root, string section, Dictionary<long, T> into, Func<object?, T> read)
    {
        if (MiniJson.Path(root, section) is not Dictionary<string, object?> rows)
            return;
        foreach (var (name, row) in rows)
            into[Id(name, section)] = read(row);
    }

    private static long Id(string name, string section) => name.AsLong()
        ?? throw new InvalidDataException($"{section}: '{name}' is no id");

    /// <summary>
    /// The fallback serves both for a missing key and for a value that is not a number.
    /// </summary>
    private static double Number(object? row, string key, double fallback) =>
        MiniJson.Path(row, key) is double number ? number : fallback;
}
