/*
 * Checks that ContentFiles finds files in the data and shipped folders and refuses paths that lead
 * out of them. It works on real files in a temporary folder, which xUnit's new instance for each
 * test creates and Dispose deletes.
 */
using System.Text;

namespace OrrinKRAE.Engine.Tests;

public sealed class ContentFilesTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("engine").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task Files_come_from_their_two_folders_and_from_nowhere_else()
    {
        string shipped = Path.Combine(_folder, "content"), data = Path.Combine(_folder, "data");
        // Each file contains its own path, so what is read tells where it came from. Two files lie
        // outside, one in a folder whose name begins like "data", which a mere comparison of
        // prefixes would let through.
        foreach (string file in new[] { "content/a", "content/ui/b #1%", "data/a", "data-of-others/c", "c" })
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(_folder, file))!);
            File.WriteAllText(Path.Combine(_folder, file), file);
        }
        var files = new ContentFiles(shipped + "/", data + "/");

        // "a" lies in both folders: Find prefers data, while ReadShippedAsync keeps to the shipped
        // one.
        Assert.Equal(Path.Combine(data, "a"), files.Find("a"));
        Assert.Equal("content/a", Encoding.UTF8.GetString(await files.ReadShippedAsync("a")));
        Assert.Equal(Path.Combine(shipped, "ui", "b #1%"), files.Find("ui/b #1%"));
        Assert.Equal("content/ui/b #1%", Encoding.UTF8.GetString(await files.ReadShippedAsync("ui\\b #1%")));
        foreach (string outside in new[]
            { "../c", "..\\c", "ui/../../c", "../data-of-others/c", Path.Combine(_folder, "c"), "", ".", "a\0" })
        {
            Assert.Null(files.Find(outside));
            Assert.Null(files.DataPath(outside));
            await Assert.ThrowsAsync<FileNotFoundException>(() => files.ReadShippedAsync(outside));
        }
    }
}
