using System.Globalization;
using System.Text.Json;

namespace OrrinKRAE.Engine;

/// <summary>
/// What the game remembers between two starts: texts and whole numbers by key, in one file of the user's
/// configuration folder. A file that can't be read is set aside, never overwritten.
/// </summary>
public sealed class Settings
{
    private readonly string? _path;
    private readonly SortedDictionary<string, string> _values = new(StringComparer.Ordinal);

    /// <param name="path">The file; none for settings that are forgotten at the end.</param>
    public Settings(string? path)
    {
        _path = path;
        if (path is null || !File.Exists(path))
            return;
        try
        {
            var stored = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(path));
            foreach (var (key, value) in stored ?? [])
                _values[key] = value;
        }
        catch (Exception exception) when (exception is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The settings can't be read and are set aside: {exception.Message}");
            SetAside(path);
        }
    }

    /// <summary>The platform's folder for a program's settings; another folder there gives another profile.</summary>
    public static string DefaultPath(string program) =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData, Environment.SpecialFolderOption.DoNotVerify),
            program, "settings.json");

    public string Text(string key, string fallback = "") => _values.GetValueOrDefault(key, fallback);

    public int Number(string key, int fallback = 0) =>
        int.TryParse(_values.GetValueOrDefault(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : fallback;

    public bool Has(string key) => _values.ContainsKey(key);

    public void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Set(string key, string value)
    {
        if (_values.GetValueOrDefault(key) == value)
            return;
        _values[key] = value;
        Save();
    }

    public void Remove(string key)
    {
        if (_values.Remove(key))
            Save();
    }

    private void Save()
    {
        if (_path is null)
            return;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(_path)!);
            string draft = _path + ".new";
            using (FileStream file = File.Create(draft))
            {
                JsonSerializer.Serialize(file, _values);
                file.Flush(flushToDisk: true);
            }
            File.Move(draft, _path, overwrite: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The settings can't be written: {exception.Message}");
        }
    }

    private static void SetAside(string path)
    {
        try
        {
            File.Move(path, path + ".broken", overwrite: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"They could not be moved either: {exception.Message}");
        }
    }
}
