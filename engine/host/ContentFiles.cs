namespace OrrinKRAE.Engine;

/// <summary>
/// The game's files: a content folder that is only read, and perhaps a data folder for what was downloaded, which is
/// asked first. No path from outside leads out of its folder.
/// </summary>
public sealed class ContentFiles(string contentFolder, string? dataFolder)
{
    public string ContentFolder { get; } = Whole(contentFolder);

    public string? DataFolder { get; } = dataFolder is null ? null : Whole(dataFolder);

    /// <summary>Where a downloaded file belongs; null when its name points outside the data folder, or there is none.</summary>
    public string? DataPath(string relative) => Inside(DataFolder, relative);

    /// <summary>A file that came with the game, whatever was downloaded since.</summary>
    public async Task<byte[]> ReadShippedAsync(string relative) =>
        await File.ReadAllBytesAsync(Shipped(relative)).ConfigureAwait(false);

    /// <summary>Its text, without the mark that some editors set before it.</summary>
    public async Task<string> ReadShippedTextAsync(string relative) =>
        await File.ReadAllTextAsync(Shipped(relative)).ConfigureAwait(false);

    /// <summary>
    /// The path of a file, downloaded before shipped; null when there is none. The two may have different names.
    /// </summary>
    public string? Find(string downloaded, string shipped) =>
        Existing(DataFolder, downloaded) ?? Existing(ContentFolder, shipped);

    public string? Find(string relative) => Find(relative, relative);

    /// <summary>The names of all files directly in a folder, downloaded and shipped ones.</summary>
    public IEnumerable<string> Names(string folder) =>
        new[] { DataFolder, ContentFolder }.Select(root => Inside(root, folder)).Where(Directory.Exists)
            .SelectMany(found => Directory.EnumerateFiles(found!)).Select(Path.GetFileName).OfType<string>()
            .Distinct(StringComparer.Ordinal);

    private string Shipped(string relative) => Inside(ContentFolder, relative)
        ?? throw new FileNotFoundException($"'{relative}' lies outside the content");

    private static string? Existing(string? folder, string relative) =>
        Inside(folder, relative) is { } path && File.Exists(path) ? path : null;

    private static string Whole(string folder) => Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder));

    private static string? Inside(string? folder, string relative)
    {
        if (folder is null || relative.Length == 0 || relative.Contains('\0'))
            return null;
        // Tables that were made elsewhere may separate folders as it is done there.
        string path = Path.GetFullPath(Path.Combine(folder, relative.Replace('\\', '/')));
        return path.StartsWith(folder + Path.DirectorySeparatorChar, StringComparison.Ordinal) ? path : null;
    }
}
