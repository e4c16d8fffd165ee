/*
 * Starts reading an index of model names and NPC tables as soon as it is constructed, and holds
 * requests back until that reading has ended, well or badly. A request then passes the list of
 * known names before it reaches the load-once cache, which calls LoadAsync. NPC requests first
 * turn an id into a model name and add a scale. The lookup tables are filled only by the index
 * reading, so whatever depends on them has to go through WhenReady.
 */
namespace OrrinKRAE.Mobile;

/// <summary>
/// Where models come from. Each file is read at most once, whoever asks for it. A caller hears of a model when it is
/// there, perhaps at once, and never of one that is missing.
/// </summary>
public sealed class ModelLibrary
{
    /// <summary>A name that begins so stands for no model at all.</summary>
    private const string EmptyModel = "model_monsterjunior_kong";

    private readonly ContentFiles _files;
    private readonly HashSet<string> _available = new(StringComparer.Ordinal);
    private readonly Dictionary<long, string> _npcModels = [];
    private readonly Dictionary<string, float> _scales = new(StringComparer.Ordinal);
    private readonly Dictionary<long, NpcLook> _looks = [];
    private readonly LoadOnce<SceneObject> _templates;
    private readonly List<Action> _onReady = [];

    public ModelLibrary(ContentFiles files)
    {
        _files = files;
        // Has to stand before the index is read: a request released by that reading uses it.
        _templates = new LoadOnce<SceneObject>("model", LoadAsync);
        _ = ReadIndexAsync();
    }

    /// <summary>The list of models has been read; before that nothing seems to be there.</summary>
    public bool Ready { get; private set; }

    /// <summary>
    /// An empty name is refused without a warning, since it means that no model was asked for.
    /// </summary>
    public bool Has(string name)
    {
        if (_available.Contains(name))
            return true;
        if (name.Length > 0)
            Log.WarnOnce($"The model '{name}' isn't shown: models/list.txt doesn't name it");
        return false;
    }

    /// <summary>Runs when the list is known, at once if it is.</summary>
    public void WhenReady(Action action)
    {
        if (Ready)
            action();
        else
            _onReady.Add(action);
    }

    public void RequestModel(string? name, Action<SceneObject> done)
    {
        if (!string.IsNullOrEmpty(name))
            WhenReady(() => Request(name, done));
    }

    /// <summary>
    /// The id is looked up inside the callback, because the table is empty until the index is read.
    /// The scale belongs to the model's name, not to the NPC, and is 1 where none is given.
    /// </summary>
    public void RequestNpc(long npc, string fallback, Action<SceneObject, float> done) => WhenReady(() =>
    {
        string name = _npcModels.GetValueOrDefault(npc, fallback);
        if (name.Length > 0 && !name.StartsWith(EmptyModel, StringComparison.Ordinal))
            Request(name, model => done(model, _scales.GetValueOrDefault(name, 1)));
    });

    /// <summary>
    /// Only the body is checked against the list here, not the pieces worn on it.
    /// </summary>
    public NpcLook? LookOf(long npc) => _looks.TryGetValue(npc, out NpcLook? look) && Has(look.Body) ? look : null;

    private void Request(string name, Action<SceneObject> done)
    {
        if (Has(name))
            _templates.Get(name, done);
    }

    private async Task<SceneObject> LoadAsync(string name)
    {
        string path = _files.Find("models/" + name, "models/m/" + name)
            ?? throw new FileNotFoundException("there is no such file");
        return await Task.Run(() => ModelFile.Read(File.ReadAllBytes(path), name));
    }

    private async Task ReadIndexAsync()
    {
        try
        {
            // The list comes first: if the NPC table then fails to parse, the names already added
            // still count.
            string list = await _files.ReadShippedTextAsync("models/list.txt");
            foreach (string line in list.Split('\n'))
            {
                if (line.Trim() is { Length: > 0 } name)
                    _available.Add(name);
            }
            ReadNpcs(MiniJson.Parse(await _files.ReadShippedTextAsync("models/npc_models.json")));
        }
        catch (Exception exception)
        {
            Log.Warn("The index of the models is not complete", exception);
        }
        // Set even after a failure, or waiting callers would never run. It also precedes the loop:
        // an action that calls WhenReady again runs at once instead of changing the list being
        // walked.
        Ready = true;
        _onReady.ForEach(action => Log.Guard("A model could not be used", action));
        _onReady.Clear();
    }

    private void ReadNpcs(object? root)
    {
        // Both sections fill one table, so an id found in both keeps its "fx" name.
        foreach (string section in (ReadOnlySpan<string>)["npc", "fx"])
        {
            foreach (var (id, value) in ById(root, section))
            {
                if (value is string name)
                    _npcModels[id] = name;
            }
        }
        foreach (var (name, value) in MiniJson.Path(root, "scale") as Dictionary<string, object?> ?? [])
        {
            if (value is double scale)
                _scales[name] = (float)scale;
        }
        foreach (var (id, value) in ById(root, "look"))
        {
            if (NpcLook.Read(value) is { } look)
                _looks[id] = look;
        }
    }

    /// <summary>
    /// A missing section yields nothing, and keys that are not whole numbers are skipped.
    /// </summary>
    private static IEnumerable<(long Id, object? Value)> ById(object? root, string section)
    {
        foreach (var (name, value) in MiniJson.Path(root, section) as Dictionary<string, object?> ?? [])
        {
            if (name.AsLong() is { } id)
                yield return (id, value);
        }
    }
}
