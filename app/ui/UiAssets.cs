using System.Collections.Concurrent;
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>
/// What screens are made of. Their descriptions are all read at the start, so that a screen can be built at once; pictures
/// come when they are first wished for. Downloaded files come before shipped ones.
/// </summary>
public sealed class UiAssets
{
    private const string Screens = "ui/prefabs", TexturePrefix = "tex:", Png = ".png", Json = ".json";

    private readonly Host _host;
    private readonly LoadOnce<Sprite> _sprites;
    private Dictionary<string, ScreenTree> _trees = new(StringComparer.OrdinalIgnoreCase);
    private Dictionary<string, (Vector4 Border, float PixelsPerUnit)> _spriteInfo = new(StringComparer.Ordinal);

    public UiAssets(Host host)
    {
        _host = host;
        _sprites = new LoadOnce<Sprite>("picture", LoadSpriteAsync);
    }

    /// <summary>The descriptions have been read, or are known to be missing.</summary>
    public bool Ready { get; private set; }

    /// <summary>There are described screens.</summary>
    public bool HasUi => Ready && _trees.Count > 0 && _spriteInfo.Count > 0;

    /// <summary>All pictures that were wished for have come.</summary>
    internal bool HasPictures => _sprites.Idle;

    /// <summary>The letters of all screens: Latin ones are round, and every language has its own.</summary>
    public FontFace Font { get; } = new("Quicksand Medium", "Quicksand");

    /// <summary>What every button says when it is pressed.</summary>
    public Action Click { get; set; } = () => { };

    /// <summary>Reads the descriptions and the list of pictures; again after a download.</summary>
    public async Task InitAsync()
    {
        try
        {
            // The first screen shall find it read.
            Task agreement = Task.Run(() => Agreement.All);
            (_trees, _spriteInfo) = await Task.Run(() => (ReadTrees(), ReadSprites()));
            await agreement;
        }
        catch (Exception exception)
        {
            Log.Warn("The screens can't be used without ui/sprites.json", exception);
        }
        Ready = true;
    }

    /// <summary>Builds a screen, or a piece of one, below a parent. Null when it has no description.</summary>
    public UiView? Build(string name, SceneObject parent)
    {
        if (_trees.TryGetValue(name, out ScreenTree? tree))
            return UiBuilder.Build(tree, parent, this);
        Log.WarnOnce($"no UI prefab {name}");
        return null;
    }

    /// <summary>Gives a sprite when it is there, and says when there is none of that name.</summary>
    public void Sprite(string? name, Action<Sprite> done, Action? missing = null)
    {
        if (!string.IsNullOrEmpty(name))
            _sprites.Get(Flat(name), done, missing);
    }

    /// <inheritdoc cref="Sprite"/>
    public void Texture(string? name, Action<Texture> done, Action? missing = null)
    {
        if (!string.IsNullOrEmpty(name))
            _sprites.Get(TexturePrefix + Flat(name), sprite => done(sprite.Texture), missing);
    }

    private static string Flat(string name) => name.EndsWith(Png, StringComparison.OrdinalIgnoreCase)
        ? name[..^Png.Length] : name;

    /// <summary>One broken description costs one screen.</summary>
    private Dictionary<string, ScreenTree> ReadTrees()
    {
        var trees = new ConcurrentDictionary<string, ScreenTree>(StringComparer.OrdinalIgnoreCase);
        Parallel.ForEach(_host.Files.Names(Screens).Where(file => file.EndsWith(Json, StringComparison.Ordinal)), file =>
        {
            string name = file[..^Json.Length];
            Log.Guard($"The screen {name} can't be read",
                () => trees[name] = ScreenTree.Read(name, File.ReadAllText(_host.Files.Find($"{Screens}/{file}")!)));
        });
        return new Dictionary<string, ScreenTree>(trees, StringComparer.OrdinalIgnoreCase);
    }

    private Dictionary<string, (Vector4 Border, float PixelsPerUnit)> ReadSprites()
    {
        var sprites = new Dictionary<string, (Vector4, float)>(StringComparer.Ordinal);
        string path = _host.Files.Find("ui/sprites.json") ?? throw new FileNotFoundException("there is no such file");
        if (MiniJson.Parse(File.ReadAllText(path)) is not Dictionary<string, object?> rows)
            return sprites;
        foreach (var (name, value) in rows)
        {
            if (value is not List<object?> { Count: >= 5 } info)
                continue;
            float At(int i) => info[i] is double number ? (float)number : 0;
            sprites[name] = (new Vector4(At(0), At(1), At(2), At(3)), At(4) > 0 ? At(4) : 100);
        }
        return sprites;
    }

    private async Task<Sprite> LoadSpriteAsync(string name)
    {
        bool alone = name.StartsWith(TexturePrefix, StringComparison.Ordinal);
        string file = alone ? name[TexturePrefix.Length..] : name;
        string[] folders = alone ? ["ui/textures/", "ui/sprites/", "icons/"] : ["ui/sprites/", "ui/textures/", "icons/"];
        string found = folders.Select(folder => _host.Files.Find(folder + file + Png)).FirstOrDefault(path => path is not null)
            ?? throw new FileNotFoundException("there is no such file");
        Texture picture = await Task.Run(() => Engine.Texture.FromFile(File.ReadAllBytes(found)));
        var (border, unit) = _spriteInfo.TryGetValue(file, out var info) ? info : (default, 100);
        // A texture is used by itself; sprites share pages, so that a screen is drawn in few pieces.
        return alone ? Engine.Sprite.Of(picture, border, unit) : _host.Atlas.Pack(picture, border, unit);
    }
}
