using System.Net;
using System.Net.Sockets;
using System.Text.Json;

namespace OrrinKRAE.Server.Tests;

/// <summary>Strangers at the doors: none of them keeps the others waiting.</summary>
public sealed class DoorTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    [Theory]
    [InlineData("/mobile/%00")]
    [InlineData("/mobile/content/../../../server.json")]
    [InlineData("/mobile//etc/hostname")]
    [InlineData("/mobile/data/server.json")]
    public async Task What_is_not_content_is_not_found(string path)
    {
        using var http = new HttpClient { Timeout = TimeSpan.FromSeconds(5) };
        using HttpResponseMessage answer = await http.GetAsync(new Uri(server.Address + path));
        Assert.Equal(HttpStatusCode.NotFound, answer.StatusCode);
    }

    [Fact]
    public async Task Who_says_nothing_is_shown_out()
    {
        using var http = new HttpClient();
        using JsonDocument list = JsonDocument.Parse(await http.GetStringAsync(server.Address + "/serverlist/v2/168/serverlist.json"));
        using var mute = new TcpClient();
        await mute.ConnectAsync(IPEndPoint.Parse(list.RootElement.GetProperty("data").GetProperty("gate_address")[0].GetString()!));
        Assert.Equal(0, await mute.GetStream().ReadAsync(new byte[1]).AsTask().WaitAsync(TimeSpan.FromSeconds(30)));
    }

    [Fact]
    public async Task Who_guesses_passwords_locks_nobody_else_out()
    {
        (await Visitor.ComeAsync(server.Address, "Guessed")).Dispose();
        LoginRefusedException? refusal = null;
        for (int guess = 0; guess < 30 && refusal?.Code != 429; guess++)
            refusal = await Assert.ThrowsAsync<LoginRefusedException>(() => Visitor.ComeAsync(server.Address, "Guessed", $"guess {guess}"));
        Assert.Equal(429, refusal!.Code);
        (await Visitor.ComeAsync(server.Address, "Neighbour")).Dispose();
    }
}
