/*
 * Checks the files offered for download and how the server rejects broken rules. The download
 * tests ask the shared server over HTTP. The others call Rules or World directly, mostly on a
 * temporary folder with a damaged copy of the content, and expect an InvalidDataException whose
 * message tells the writer of the rules where to look.
 */
using System.Net;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace OrrinKRAE.Server.Tests;

/// <summary>What games download, and the rules that the server reads.</summary>
public sealed class ContentTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    [Fact]
    public async Task Everything_on_the_content_list_can_be_fetched()
    {
        // The slash at the end matters: without it, relative addresses would replace "mobile"
        // instead of being added below it.
        using var http = new HttpClient { BaseAddress = new Uri(server.Address + "/mobile/") };
        using JsonDocument list = JsonDocument.Parse(await http.GetStringAsync("content.json"));
        JsonElement[] files = [.. list.RootElement.GetProperty("files").EnumerateArray()];
        Assert.NotEmpty(files);
        foreach (JsonElement file in files)
        {
            byte[] body = await http.GetByteArrayAsync("content/" + file[0].GetString());
            // A row of the list is an array with the path first and the length in bytes second.
            Assert.Equal(file[1].GetInt32(), body.Length);
        }
    }

    /// <summary>
    /// The rows ask for a path that climbs out of the content, for one that a careless join would
    /// take as absolute, and for the server's own rules, which do exist in the content folder's
    /// data.
    /// </summary>
    [Theory]
    [InlineData("/mobile/content/../../../server.json")]
    [InlineData("/mobile//etc/hostname")]
    [InlineData("/mobile/data/server.json")]
    public async Task What_is_not_content_is_not_found(string path)
    {
        using var http = new HttpClient();
        using HttpResponseMessage answer = await http.GetAsync(new Uri(server.Address + path));
        Assert.Equal(HttpStatusCode.NotFound, answer.StatusCode);
    }

    [Fact]
    public void A_file_cut_short_is_named()
    {
        // The scene comes from the whole content, so reading its ground doesn't depend on the
        // server.json that is cut short in the temporary folder.
        SceneRule scene = Rules.Read(ServerFixture.Content).Scenes[0];
        string folder = Directory.CreateTempSubdirectory("krae-content").FullName;
        try
        {
            foreach (var (name, read) in new (string, Action)[]
            {
                ("server.json", () => Rules.Read(folder)),
                (Path.Combine("nav", scene.Nav), () => Rules.ReadGround(folder, scene)),
            })
            {
                string path = Path.Combine(folder, "data", name);
                byte[] whole = File.ReadAllBytes(Path.Combine(ServerFixture.Content, "data", name));
                Directory.CreateDirectory(Path.GetDirectoryName(path)!);
                // Half of the bytes, rounded down, so the file is there and begins well but ends
                // too early. The message must then start with its full path.
                File.WriteAllBytes(path, whole[..(whole.Length / 2)]);
                Assert.StartsWith($"{path} is broken", Assert.Throws<InvalidDataException>(read).Message);
            }
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>
    /// Each row replaces one table and leaves the others as they are, so the fault lies in the new
    /// rows or in what still refers to the old ones: with no creatures left, scene 102 misses its
    /// 3001. Some rows put a good entry before the bad one, such as item 1 before item 99, so a
    /// check of the first entry alone would not do.
    /// </summary>
    [Theory]
    [InlineData("scenes", "[]", "it needs a scene and a job")]
    [InlineData("scenes", """[{ "entry": 7, "nav": "" }]""", "scene 7 has no start")]
    [InlineData("creatures", "[]", "scene 102 wants the creature 3001, which isn't there")]
    [InlineData("scenes", """[{ "entry": 7, "nav": "", "start": [1, 1], "portals": [{ "scene": 8 }] }]""",
        "scene 7 has a gate into scene 8, which isn't there")]
    [InlineData("wares", """[{ "id": 5, "item": 99 }]""", "ware 5 has the item 99, which isn't there")]
    [InlineData("quests", """[{ "id": 5, "award": [[1, 10], [99, 1]] }]""", "quest 5 has the item 99, which isn't there")]
    [InlineData("supplies", """[{ "item": 99 }]""", "the exchange has the item 99, which isn't there")]
    [InlineData("letters", """[{}, { "title": "Soup", "gifts": [[99, 1]] }]""", "the letter 'Soup' has the item 99")]
    [InlineData("stones", """[{ "id": 5, "gifts": [[99, 1]] }]""", "stone 5 has the item 99, which isn't there")]
    [InlineData("guilds", """[{ "name": "Gulls", "neighbours": [901] }]""", "the guild 'Gulls' has no members")]
    [InlineData("neighbours", """[{ "id": 5 }, { "id": 5 }]""", "two neighbours have the number 5")]
    public void Whoever_writes_rules_for_the_server_reads_what_it_lacks(string table, string rows, string told)
    {
        string data = Path.Combine(Directory.CreateTempSubdirectory("krae-content").FullName, "data");
        Directory.CreateDirectory(data);
        JsonNode rules = JsonNode.Parse(File.ReadAllBytes(Path.Combine(ServerFixture.Content, "data", "server.json")))!;
        rules[table] = JsonNode.Parse(rows);
        File.WriteAllText(Path.Combine(data, "server.json"), rules.ToJsonString());
        // Rules.Read adds "data" itself, so it is given the parent folder.
        string folder = Path.GetDirectoryName(data)!;
        Assert.Contains(told, Assert.Throws<InvalidDataException>(() => Rules.Read(folder)).Message, StringComparison.Ordinal);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_gate_into_the_water_is_named_before_anybody_stands_there()
    {
        Rules rules = Rules.Read(ServerFixture.Content);
        float[] sea = rules.Scenes[0].Water[0];
        // Scene 1 gets a gate that leads to a point of the first scene's water, whose x and z are
        // the numbers at 0 and 2.
        rules.Scenes[1].Portals.Add(new PortalRule(0, 0, 0, rules.Scenes[0].Entry, sea[0], sea[2]));
        // The gate must be refused while the World is being built. The two null arguments would
        // bring another exception if they were used before that, and Throws accepts only this
        // exact type.
        Assert.Contains($"leads to {sea[0]}, {sea[2]} in scene {rules.Scenes[0].Entry}",
            Assert.Throws<InvalidDataException>(() => new World(rules, null!, null!, ServerFixture.Content)).Message,
            StringComparison.Ordinal);
    }
}
