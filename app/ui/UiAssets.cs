using System.Numerics;
using System.Text;

namespace OrrinKRAE.Mobile;

/// <summary>Screen descriptions, pictures and letters, each read once. Downloaded files come before shipped ones.</summary>
public sealed class UiAssets(Host host)
{
    private const string TexturePrefix = "tex:";

    private readonly Dictionary<string, object?> _prefabs = new(StringComparer.Ordinal);
    private readonly Dictionary<string, List<Action<object?>>> _prefabWaits = new(StringComparer.Ordinal);
    private readonly Dictionary<string, Sprite?> _sprites = new(StringComparer.Ordinal);
    private readonly Dictionary<string, List<Action<Sprite>>> _spriteWaits = new(StringComparer.Ordinal);
    private readonly Dictionary<string, (Vector4 Border, float PixelsPerUnit)> _spriteInfo = new(StringComparer.Ordinal);

    /// <summary>The list of pictures has been read, or is known to be missing.</summary>
    public bool Ready { get; private set; }

    /// <summary>There are described screens.</summary>
    public bool HasUi => Ready && _spriteInfo.Count > 0;

    /// <summary>The letters of all screens: Latin ones are round, and every language has its own.</summary>
    public FontFace Font { get; } = new(
        [FontFiles.Find("Quicksand-Medium.ttf"), FontFiles.Find("NotoSansCJK-Regular.ttc", "NotoSansCJKsc-Regular.otf"), FontFiles.Find("DejaVuSans.ttf")],
        [FontFiles.Find("Quicksand-Bold.ttf"), FontFiles.Find("NotoSansCJK-Bold.ttc", "NotoSansCJKsc-Bold.otf"), FontFiles.Find("DejaVuSans-Bold.ttf")]);

    /// <summary>Reads the list of pictures; again after a download.</summary>
    public async Task InitAsync()
    {
        try
        {
            if (await ReadAsync("ui/sprites.json") is { } bytes && MiniJson.Parse(Encoding.UTF8.GetString(bytes)) is Dictionary<string, object?> sprites)
            {
                foreach (var (name, value) in sprites)
                {
                    if (value is List<object?> { Count: >= 5 } info)
                    {
                        float At(int i) => info[i] is double number ? (float)number : 0;
                        _spriteInfo[name] = (new Vector4(At(0), At(1), At(2), At(3)), At(4) > 0 ? At(4) : 100);
                    }
                }
            }
        }
        catch (Exception exception)
        {
            Log.Warn("The list of pictures can't be used", exception);
        }
        Ready = true;
    }

    /// <summary>Gives the parsed description of a screen, or null when there is none.</summary>
    public void Prefab(string name, Action<object?> done)
    {
        string key = name.ToLowerInvariant();
        if (_prefabs.TryGetValue(key, out object? known))
            done(known);
        else if (_prefabWaits.TryGetValue(key, out var waits))
            waits.Add(done);
        else
        {
            _prefabWaits[key] = [done];
            _ = LoadPrefabAsync(key);
        }
    }

    /// <summary>Gives a sprite when it is there; never calls for one that is missing.</summary>
    public void Sprite(string? name, Action<Sprite> done)
    {
        if (string.IsNullOrEmpty(name))
            return;
        if (_sprites.TryGetValue(name, out Sprite? known))
        {
            if (known is not null)
                done(known);
        }
        else if (_spriteWaits.TryGetValue(name, out var waits))
            waits.Add(done);
        else
        {
            _spriteWaits[name] = [done];
            _ = LoadSpriteAsync(name);
        }
    }

    public void Texture(string? name, Action<Texture> done)
    {
        if (!string.IsNullOrEmpty(name))
            Sprite(TexturePrefix + name, sprite => done(sprite.Texture));
    }

    /// <summary>Shows a sprite on a picture, even on one that still waits for the sprite of its description.</summary>
    public void Show(Picture? picture, string? name)
    {
        if (picture is null || string.IsNullOrEmpty(name))
            return;
        AwaitedSprite awaited = picture.Object.Get<AwaitedSprite>() ?? picture.Object.Add(new AwaitedSprite { MayShow = picture.Enabled });
        awaited.Wanted = name;
        Sprite(name, sprite =>
        {
            // A slow picture must not take the place of a later wish.
            if (!picture.Alive || awaited.Wanted != name)
                return;
            picture.Sprite = sprite;
            if (awaited.MayShow)
                picture.Enabled = true;
        });
    }

    private async Task LoadPrefabAsync(string key)
    {
        object? tree = null;
        try
        {
            if (await ReadAsync($"ui/prefabs/{key}.json") is { } bytes)
                tree = await Task.Run(() => MiniJson.Parse(Encoding.UTF8.GetString(bytes)));
        }
        catch (Exception exception)
        {
            Log.Warn($"The screen {key} can't be read", exception);
        }
        _prefabs[key] = tree;
        _prefabWaits.Remove(key, out var waits);
        foreach (Action<object?> done in waits!)
            Guard(() => done(tree));
    }

    private async Task LoadSpriteAsync(string name)
    {
        bool alone = name.StartsWith(TexturePrefix, StringComparison.Ordinal);
        string file = alone ? name[TexturePrefix.Length..] : name;
        string[] folders = alone ? ["ui/textures/", "ui/sprites/", "icons/"] : ["ui/sprites/", "ui/textures/", "icons/"];
        Sprite? sprite = null;
        try
        {
            if (folders.Select(folder => host.Files.Find(folder + file + ".png")).FirstOrDefault(path => path is not null) is { } found)
            {
                Texture picture = await Task.Run(() => Engine.Texture.FromFile(File.ReadAllBytes(found)));
                var (border, unit) = _spriteInfo.TryGetValue(file, out var info) ? info : (default, 100);
                // A texture is used by itself; sprites share pages, so that a screen is drawn in few pieces.
                sprite = alone ? Engine.Sprite.Of(picture) : host.Atlas.Pack(picture, border, unit);
            }
        }
        catch (Exception exception)
        {
            Log.Warn($"The picture {file} can't be shown", exception);
        }
        _sprites[name] = sprite;
        _spriteWaits.Remove(name, out var waits);
        if (sprite is null)
            return;
        foreach (Action<Sprite> done in waits!)
            Guard(() => done(sprite));
    }

    private async Task<byte[]?> ReadAsync(string relative) => host.Files.Find(relative) is { } path ? await File.ReadAllBytesAsync(path) : null;

    private static void Guard(Action action) => Log.Guard("A screen could not use what it asked for", action);
}

/// <summary>What a picture is to show once it has come.</summary>
public sealed class AwaitedSprite : Component
{
    /// <summary>The description allows it to be seen.</summary>
    public bool MayShow { get; init; }

    public string? Wanted { get; set; }
}
