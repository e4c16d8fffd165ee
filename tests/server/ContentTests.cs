using System.Text.Json;

namespace OrrinKRAE.Server.Tests;

public class ContentTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    [Fact]
    public async Task Everything_on_the_content_list_can_be_fetched()
    {
        using var http = new HttpClient { BaseAddress = new Uri(server.Address + "/mobile/") };
        using JsonDocument list = JsonDocument.Parse(await http.GetStringAsync("content.json"));
        JsonElement[] files = [.. list.RootElement.GetProperty("files").EnumerateArray()];
        Assert.NotEmpty(files);
        foreach (JsonElement file in files)
        {
            byte[] body = await http.GetByteArrayAsync("content/" + file[0].GetString());
            Assert.Equal(file[1].GetInt32(), body.Length);
        }
    }
}
