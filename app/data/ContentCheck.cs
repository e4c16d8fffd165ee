using System.Security.Cryptography;

namespace OrrinKRAE.Mobile;

/// <summary>Whether the files that came with the game are still as they were made. Their maker left a print of each.</summary>
public static class ContentCheck
{
    private const string Prints = "made-by";

    /// <summary>What the player should know; nothing when all is well.</summary>
    public static async Task<string> ComplaintAsync(ContentFiles files)
    {
        List<string> harmed = await Task.Run(() => Harmed(files.ContentFolder));
        if (harmed.Count == 0)
            return "";
        Log.Warn($"Missing or damaged: {string.Join(", ", harmed)}");
        string which = harmed.Count == 1 ? $"{harmed[0]} is" : $"{harmed.Count} of the game's files are";
        return $"{which} missing or damaged. Start the game with ./play to have that mended.";
    }

    private static List<string> Harmed(string folder)
    {
        string prints = Path.Combine(folder, Prints);
        return File.Exists(prints)
            ? [.. File.ReadLines(prints).Select(line => line.Split(' ', 2)).Where(line => line is [_, { Length: > 0 }])
                .Where(line => PrintOf(Path.Combine(folder, line[1])) != line[0]).Select(line => line[1])]
            : [];
    }

    private static string? PrintOf(string path)
    {
        try
        {
            using FileStream file = File.OpenRead(path);
            return Convert.ToHexString(SHA256.HashData(file));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
