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

    [Fact]
    public async Task Who_comes_back_after_long_finds_firm_ground_no_old_letters_and_only_friends_that_are()
    {
        const int MovedAway = 999;
        // His scene is no more, but the first one has ground at the same spot.
        await server.PrepareAsync("Sleeper", character =>
        {
            (character["Scene"], character["X"], character["Z"]) = (999, 48, 60);
            foreach (JsonNode? letter in character["Letters"]!.AsArray())
                letter!["Until"] = 1;
            character["Friends"] = new JsonArray(MovedAway);
        });
        using Visitor sleeper = await Visitor.ComeAsync(server.Address, "Sleeper");
        SceneRule first = Rules.Read(ServerFixture.Content).Scenes[0];
        Assert.Equal(first.Entry, sleeper.World.SceneEntry);
        Assert.InRange(float.Hypot(first.Start[0] - sleeper.World.Self!.X, first.Start[1] - sleeper.World.Self.Z), 0, 2);
        Assert.Empty(await sleeper.Client.MailAsync(1));
        Assert.DoesNotContain(MovedAway, (await sleeper.Client.FriendsAsync()).Friends);
    }
}
