/*
 * Checks how forgivingly MinigameData reads its JSON, from a string through Parse and from the
 * content folders through LoadAsync. Values of an unexpected shape are converted or dropped, and
 * Wording.Fill then puts numbers into the texts read.
 */
namespace OrrinKRAE.Mobile.Tests;

/// <summary>The tables of the activities.</summary>
public sealed class MinigameDataTests
{
    private const string Json = """
        {"tables":{"DrawConfig":{"9":{"_iID":2.9},"007":{"_iID":"12"},"7a":{},"3":{"_iID":[5,6],
        "_kDo":[[501,3],[],[""],[40.0,"7"]]}},"Odd":4},
        "texts":{"0":"never","5":"Draw ${1} of @{2}, ${3}","x":"no"}}
        """;

    [Fact]
    public void Tables_read_as_what_can_be_made_of_them()
    {
        MinigameData data = MinigameData.Parse(Json);
        // Rows keep the order of the file. "007" reads as 7, and "7a" is dropped because it is no
        // number.
        Assert.Equal([9, 7, 3], data.Rows("DrawConfig").Select(row => row.Key));
        // 2.9 is cut to 2, the string "12" is read as a number, and of [5,6] the first counts.
        Assert.Equal([2, 12, 5], data.Rows("DrawConfig").Select(row => MinigameData.Int(row.Value, "_iID")));
        // The empty tuple and the one holding only a blank fall out; 40.0 loses its fraction and
        // becomes "40".
        Assert.Equal(["501,3", "40,7"],
            MinigameData.Tuples(data.Row("DrawConfig", 3), "_kDo").Select(action => string.Join(',', action)));
        Assert.Empty(data.Rows("Odd"));
        // A missing row reads as 0, and text 0 is empty even though the JSON has an entry for it.
        Assert.Equal((0, "", null), (MinigameData.Int(data.Row("DrawConfig", 8), "_iID"), data.Text(0), data.Row("Nothing", 1)));
        // Placeholders count from one, and one without a value stays as it is written.
        Assert.Equal("Draw 1 of 2, ${3}", Wording.Fill(data.Text(5), 1, 2));
        Assert.Equal("Draw 1 of @{2}, ${3}", Wording.Fill(data.Text(5), 1));
    }

    [Fact]
    public async Task A_file_that_is_no_table_costs_only_the_texts()
    {
        string folder = Directory.CreateTempSubdirectory("krae-minigames").FullName;
        foreach (string part in (ReadOnlySpan<string>)["shipped", "own"])
            Directory.CreateDirectory(Path.Combine(folder, part, "data"));
        var files = new ContentFiles(Path.Combine(folder, "shipped"), Path.Combine(folder, "own"));
        File.WriteAllText(Path.Combine(folder, "own", "data", "minigames.json"), "{\"tables\":");
        Assert.Empty((await MinigameData.LoadAsync(files)).Rows("DrawConfig"));
        // The broken file still lies in the own folder, so these rows can only come from the
        // shipped one.
        File.WriteAllText(Path.Combine(folder, "shipped", "data", "minigames.json"), Json);
        Assert.NotEmpty((await MinigameData.LoadAsync(files)).Rows("DrawConfig"));
        Directory.Delete(folder, recursive: true);
    }
}
