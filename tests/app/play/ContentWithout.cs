/*
 * Rebuilds the content folder out of symbolic links, leaving out the one entry that a path names,
 * and removes it when disposed.
 */
using OrrinKRAE.Server.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>All that the game's own content has, but for one file or folder.</summary>
internal sealed class ContentWithout : IDisposable
{
    /// <param name="at">Otherwise it lies anywhere.</param>
    public ContentWithout(string what, string? at = null)
    {
        Folder = at ?? Directory.CreateTempSubdirectory("krae-without").FullName;
        string within = "";
        foreach (string part in what.Split('/'))
        {
            Directory.CreateDirectory(Path.Combine(Folder, within));
            // For "a/b" it links all but a, then makes a real folder a and links all in it but b.
            foreach (string path in Directory.GetFileSystemEntries(Path.Combine(ServerFixture.Content, within))
                .Where(path => Path.GetFileName(path) != part))
                File.CreateSymbolicLink(Path.Combine(Folder, within, Path.GetFileName(path)), path);
            within = Path.Combine(within, part);
        }
    }

    public string Folder { get; }

    /// <summary>
    /// Only the links go; the content they point to stays.
    /// </summary>
    public void Dispose() => Directory.Delete(Folder, recursive: true);
}
