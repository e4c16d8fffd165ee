using System.Text.Json.Nodes;
using Google.Protobuf;
using Proxa;
using Sarvo.IM;

namespace OrrinKRAE.Server.Tests;

/// <summary>Nobody gains, loses or holds up others by coming, going and asking at odd moments.</summary>
public sealed class FairnessTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    private const int MossHog = 3001, Sword = 401, Toy = 501, Apple = 301;

    private static void AmongHogs(JsonNode character) => (character["Scene"], character["X"], character["Z"]) = (102, 26, 44);

    [Fact]
    public async Task A_player_is_not_disturbed_by_a_restart()
    {
        using Visitor calm = await Visitor.ComeAsync(server.Address, "Patient");
        server.Restart();
        await calm.EndAsync();
        (await Visitor.ComeAsync(server.Address, "Patient")).Dispose();
    }
}
