/*
 * Loads the PNG pictures of a folder in the background and keeps them by name. Get never waits: it
 * starts LoadAsync and gives null, so the caller asks again until the picture is there. A name
 * found missing is not tried again.
 */
namespace OrrinKRAE.Mobile;

/// <summary>Pictures of one folder, read when they are first asked for.</summary>
public sealed class Icons(ContentFiles files, string folder)
{
    private const int MaxCached = 600;

    private readonly Dictionary<string, Texture> _loaded = new(StringComparer.Ordinal);
    private readonly HashSet<string> _pending = new(StringComparer.Ordinal);
    private readonly HashSet<string> _missing = new(StringComparer.Ordinal);

    /// <summary>The picture, or null while it is not there. Never waits.</summary>
    public Texture? Get(string? name)
    {
        if (string.IsNullOrEmpty(name))
            return null;
        if (_loaded.TryGetValue(name, out Texture? picture))
            return picture;
        // Add is false while a load is on its way, so asking in every frame starts only one.
        if (!_missing.Contains(name) && _pending.Add(name))
            _ = LoadAsync(name);
        return null;
    }

    private async Task LoadAsync(string name)
    {
        Texture? picture = null;
        try
        {
            byte[] bytes = await files.ReadShippedAsync($"{folder}/{name}.png");
            picture = await Task.Run(() => Texture.FromFile(bytes, mipmaps: true));
        }
        catch (Exception exception) when (exception is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            _missing.Add(name);
            Log.Warn($"The picture {folder}/{name}.png can't be shown: {exception.Message}");
        }
        _pending.Remove(name);
        if (picture is null)
            return;
        // A full cache is emptied as a whole and its textures are disposed. Users should therefore
        // ask Get anew instead of holding on to a texture.
        if (_loaded.Count >= MaxCached)
        {
            foreach (Texture old in _loaded.Values)
                old.Dispose();
            _loaded.Clear();
        }
        _loaded[name] = picture;
    }
}
