/*
 * Looks up installed font files by file name, extension included and case ignored. The first call
 * of Find scans the folders into a dictionary, which later calls share, so fonts installed
 * afterwards are not seen while the program runs.
 */
namespace OrrinKRAE.Engine;

/// <summary>Finds font files by their name in the folders where systems keep them.</summary>
public static class FontFiles
{
    /// <summary>
    /// The order counts: when two folders hold a file of the same name, the earlier folder's path
    /// is kept.
    /// </summary>
    private static readonly string[] Folders =
    [
        "/usr/share/fonts",
        "/usr/local/share/fonts",
        "/Library/Fonts",
        "/System/Library/Fonts",
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".local/share/fonts"),
        Environment.GetFolderPath(Environment.SpecialFolder.Fonts),
    ];

    private static readonly Lazy<Dictionary<string, string>> Known = new(Scan);

    /// <summary>The path of the first of these files that the system has.</summary>
    public static string? Find(params ReadOnlySpan<string> names)
    {
        foreach (string name in names)
        {
            if (Known.Value.TryGetValue(name, out string? path))
                return path;
        }
        return null;
    }

    private static Dictionary<string, string> Scan()
    {
        var found = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        var options = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        foreach (string folder in Folders)
        {
            // The system may name no folder of its own for fonts, which gives an empty string.
            if (folder.Length == 0 || !Directory.Exists(folder))
                continue;
            // The pattern takes three-letter endings with a t in the middle, such as ttf, otf and
            // ttc.
            foreach (string path in Directory.EnumerateFiles(folder, "*.?t?", options))
                found.TryAdd(Path.GetFileName(path), path);
        }
        return found;
    }
}
