/*
 * Checks that Settings keeps text and numbers in a JSON file, by writing through one instance and
 * reading through a new one on the same path. Broken, empty, missing and shared files are tried as
 * well. The tests work in a temporary folder that Dispose deletes, except for one that writes to
 * the working directory and clears up after itself.
 */
namespace OrrinKRAE.Engine.Tests;

public sealed class SettingsTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("engine").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Settings_outlive_the_program_and_broken_ones_are_kept_aside()
    {
        string path = Path.Combine(_folder, "new", "settings.json");
        var settings = new Settings(path);
        settings.Set("account", "Ann \"Ä\" 漢");
        settings.Set("music", 0);
        settings = new Settings(path);
        // A stored 0 is not taken for a missing value, while text that is asked for as a number
        // gives the fallback, 1.
        Assert.Equal(("Ann \"Ä\" 漢", 0, 1),
            (settings.Text("account"), settings.Number("music", 1), settings.Number("account", 1)));

        // The first is cut off, the second is whole JSON but no object. Either way the values come
        // from the copy beside the file.
        foreach (string broken in new[] { "{ \"account\": ", "[1]" })
        {
            File.WriteAllText(path, broken);
            Assert.Equal(("Ann \"Ä\" 漢", 0), (new Settings(path).Text("account"), new Settings(path).Number("music", 1)));
        }
        // Both texts are found, so the second broken file has not replaced the first.
        Assert.Equal(["[1]", "{ \"account\": "],
            Directory.GetFiles(Path.GetDirectoryName(path)!, "*.broken*").Select(File.ReadAllText).Order());

        // With the copy empty too there is nothing to fall back on, yet the file can still be
        // written anew.
        File.WriteAllText(path, "");
        File.WriteAllText(path + ".copy", "");
        settings = new Settings(path);
        Assert.Equal("none", settings.Text("account", "none"));
        settings.Set("account", "Bea");
        Assert.Equal("Bea", new Settings(path).Text("account"));

        File.Delete(path);
        Assert.Equal("none", new Settings(path).Text("account", "none"));
    }

    [Fact]
    public void Settings_in_a_file_without_a_folder_are_kept()
    {
        string name = Path.GetRandomFileName();
        try
        {
            new Settings(name).Set("account", "Ann");
            Assert.Equal("Ann", new Settings(name).Text("account", "none"));
        }
        finally
        {
            foreach (string file in Directory.GetFiles(".", name + "*"))
                File.Delete(file);
        }
    }

    [Fact]
    public void Broken_settings_that_cannot_be_kept_aside_are_not_overwritten()
    {
        string path = Path.Combine(_folder, "settings.json");
        File.WriteAllText(path, "{ \"account\": ");
        // A folder stands where they should go.
        Directory.CreateDirectory(path + ".broken");
        var settings = new Settings(path);
        settings.Set("account", "Ann");
        // The new value lives in memory only, since writing it would destroy the one broken text.
        Assert.Equal(("Ann", "{ \"account\": "), (settings.Text("account"), File.ReadAllText(path)));
    }

    [Fact]
    public void Two_games_keep_their_settings_in_one_file_and_two_servers_in_one_game()
    {
        string path = Path.Combine(_folder, "settings.json");
        Settings one = new(path), other = new(path), harbour = one.Of("http://harbour");
        one.Set("account", "Ann");
        other.Set("music", 0);
        harbour.Set("last", 1001);
        one.Set("account", "Ben");
        // An open instance does not see what another one writes, and a missing number is 0 unless
        // told otherwise.
        Assert.Equal((1, 0), (one.Number("music", 1), other.Number("last")));

        var next = new Settings(path);
        // Each Set has put its own value into the file as it stood; otherwise the last write
        // through one would have lost music. The number last belongs to harbour alone.
        Assert.Equal(("Ben", 0, 1001, 0, 0), (next.Text("account"), next.Number("music", 1),
            next.Of("http://harbour").Number("last"), next.Of("http://hill").Number("last"), next.Number("last")));
    }
}
