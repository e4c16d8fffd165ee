using System.Globalization;
using System.Text.Json;

namespace OrrinKRAE.Engine;

/// <summary>
/// What the game remembers between two starts: texts and whole numbers by key, in one file of the user's
/// configuration folder. A file that can't be read is set aside, never overwritten; its copy takes its place, also when it is
/// gone.
/// </summary>
public sealed class Settings
{
    private const string Copy = ".copy";

    private readonly string? _path;
    private readonly SortedDictionary<string, string> _values = new(StringComparer.Ordinal);

    /// <param name="path">The file; none for settings that are forgotten at the end.</param>
    public Settings(string? path)
    {
        if (path is null)
            return;
        _path = path = Path.GetFullPath(path);
        if (File.Exists(path))
        {
            if (TryRead(path))
                return;
            if (!SetAside(path))
                _path = null;
        }
        if (File.Exists(path + Copy) && TryRead(path + Copy))
            Save();
    }

    /// <summary>The platform's folder for a program's settings; another folder there gives another profile.</summary>
    public static string DefaultPath(string program) =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData,
            Environment.SpecialFolderOption.DoNotVerify),
            program, "settings.json");

    public string Text(string key, string fallback = "") => _values.GetValueOrDefault(key, fallback);

    public int Number(string key, int fallback = 0) =>
        int.TryParse(_values.GetValueOrDefault(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out int number)
            ? number : fallback;

    public void Set(string key, int value) => Set(key, $"{value}");

    public void Set(string key, string value)
    {
        if (_values.GetValueOrDefault(key) == value)
            return;
        _values[key] = value;
        Save();
    }

    private bool TryRead(string path)
    {
        try
        {
            foreach (var (key, value) in JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(path)) ?? [])
                _values[key] = value ?? "";
            return true;
        }
        catch (Exception exception) when (exception is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The settings in {path} can't be read: {exception.Message}");
            return false;
        }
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
            File.Copy(_path, _path + Copy, overwrite: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The settings can't be written: {exception.Message}");
        }
    }

    private static bool SetAside(string path)
    {
        string aside = path + ".broken";
        for (int i = 2; File.Exists(aside); i++)
            aside = $"{path}.broken{i}";
        try
        {
            File.Move(path, aside);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"They can't be set aside either, so nothing is stored this time: {exception.Message}");
            return false;
        }
    }
}
