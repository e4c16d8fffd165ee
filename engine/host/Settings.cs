using System.Globalization;
using System.Text.Json;

namespace OrrinKRAE.Engine;

/// <summary>
/// What the game remembers between two starts: texts and whole numbers by key, in one file of the user's
/// configuration folder. A file that can't be read is set aside, never overwritten, and its copy takes its place.
/// </summary>
public sealed class Settings
{
    private const string Copy = ".copy";

    private string? _path;
    private readonly Dictionary<string, string?> _values;
    private readonly string _owner = "";

    /// <param name="path">The file; none for settings that are forgotten at the end.</param>
    public Settings(string? path)
    {
        _path = path is null ? null : Path.GetFullPath(path);
        _values = Read();
    }

    private Settings(Settings all, string owner) => (_path, _values, _owner) = (all._path, all._values, owner + " ");

    /// <summary>The platform's folder for a program's settings; another folder there gives another profile.</summary>
    public static string DefaultPath(string program) =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData,
            Environment.SpecialFolderOption.DoNotVerify),
            program, "settings.json");

    /// <summary>What belongs to one of several that have the same keys, such as a server.</summary>
    public Settings Of(string owner) => new(this, owner);

    public string Text(string key, string fallback = "") => _values.GetValueOrDefault(_owner + key) ?? fallback;

    public int Number(string key, int fallback = 0) =>
        int.TryParse(Text(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : fallback;

    public void Set(string key, int value) => Set(key, $"{value}");

    public void Set(string key, string value)
    {
        key = _owner + key;
        _values[key] = value;
        // Another game may have written there since this one began.
        Dictionary<string, string?> written = Read();
        if (written.GetValueOrDefault(key) == value)
            return;
        written[key] = value;
        Save(written);
    }

    /// <summary>What the file says now.</summary>
    private Dictionary<string, string?> Read()
    {
        if (_path is not { } path || !File.Exists(path))
            return [];
        if (TryRead(path) is { } values)
            return values;
        SetAside(path);
        values = File.Exists(path + Copy) ? TryRead(path + Copy) ?? [] : [];
        Save(values);
        return values;
    }

    private static Dictionary<string, string?>? TryRead(string path)
    {
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string?>>(File.ReadAllText(path)) ?? [];
        }
        catch (Exception exception) when (exception is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The settings in {path} can't be read: {exception.Message}");
            return null;
        }
    }

    private void Save(Dictionary<string, string?> values)
    {
        if (_path is null)
            return;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(_path)!);
            string draft = _path + ".new";
            using (FileStream file = File.Create(draft))
            {
                JsonSerializer.Serialize(file, values);
                file.Flush(flushToDisk: true);
            }
            File.Move(draft, _path, overwrite: true);
            File.Copy(_path, _path + Copy, overwrite: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The settings can't be written: {exception.Message}");
        }
    }

    private void SetAside(string path)
    {
        string aside = path + ".broken";
        for (int i = 2; File.Exists(aside); i++)
            aside = $"{path}.broken{i}";
        try
        {
            File.Move(path, aside);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"They can't be set aside either, so nothing is stored this time: {exception.Message}");
            _path = null;
        }
    }
}
