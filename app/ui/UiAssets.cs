using System.Numerics;
using System.Text;

namespace OrrinKRAE.Mobile;

/// <summary>Screen descriptions, pictures and letters, each read once. Downloaded files come before shipped ones.</summary>
public sealed class UiAssets
{
    private const string TexturePrefix = "tex:";

    private readonly Host _host;
    private readonly LoadOnce<object> _prefabs;
    private readonly LoadOnce<Sprite> _sprites;
    private readonly Dictionary<string, (Vector4 Border, float PixelsPerUnit)> _spriteInfo = new(StringComparer.Ordinal);

    public UiAssets(Host host)
    {
        _host = host;
        _prefabs = new LoadOnce<object>("screen", LoadPrefabAsync);
        _sprites = new LoadOnce<Sprite>("picture", LoadSpriteAsync);
    }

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
    public void Prefab(string name, Action<object?> done) => _prefabs.Get(name.ToLowerInvariant(), done, () => done(null));

    /// <summary>Gives a sprite when it is there; never calls for one that is missing.</summary>
    public void Sprite(string? name, Action<Sprite> done)
    {
        if (!string.IsNullOrEmpty(name))
            _sprites.Get(name, done);
    }

    public void Texture(string? name, Action<Texture> done)
    {
        if (!string.IsNullOrEmpty(name))
            Sprite(TexturePrefix + name, sprite => done(sprite.Texture));
    }

    /// <summary>Shows a sprite on a picture, even on one that still waits for the sprite of its description.</summary>
    public void Show(Picture? picture, string? name)
    {
        if (picture is null)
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

    private async Task<object?> LoadPrefabAsync(string name) =>
        await ReadAsync($"ui/prefabs/{name}.json") is { } bytes ? await Task.Run(() => MiniJson.Parse(Encoding.UTF8.GetString(bytes))) : null;

    private async Task<Sprite?> LoadSpriteAsync(string name)
    {
        bool alone = name.StartsWith(TexturePrefix, StringComparison.Ordinal);
        string file = alone ? name[TexturePrefix.Length..] : name;
        string[] folders = alone ? ["ui/textures/", "ui/sprites/", "icons/"] : ["ui/sprites/", "ui/textures/", "icons/"];
        if (folders.Select(folder => _host.Files.Find(folder + file + ".png")).FirstOrDefault(path => path is not null) is not { } found)
            return null;
        Texture picture = await Task.Run(() => Engine.Texture.FromFile(File.ReadAllBytes(found)));
        var (border, unit) = _spriteInfo.TryGetValue(file, out var info) ? info : (default, 100);
        // A texture is used by itself; sprites share pages, so that a screen is drawn in few pieces.
        return alone ? Engine.Sprite.Of(picture) : _host.Atlas.Pack(picture, border, unit);
    }

    private async Task<byte[]?> ReadAsync(string relative) => _host.Files.Find(relative) is { } path ? await File.ReadAllBytesAsync(path) : null;
}

/// <summary>What a picture is to show once it has come.</summary>
public sealed class AwaitedSprite : Component
{
    /// <summary>The description allows it to be seen.</summary>
    public bool MayShow { get; init; }

    public string? Wanted { get; set; }
}
