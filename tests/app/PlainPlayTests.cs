using OrrinKRAE.Server.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>The whole game by its plain screens, against the real server.</summary>
public sealed class PlainPlayTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    [Fact]
    public void Without_described_screens_the_plain_ones_lead_into_the_world()
    {
        using var content = new ContentWithout("ui");
        using var player = new Player(server.Address, content: content.Folder);
        player.Await(App.Page.Login);
        player.LogInPlainly("plain");
        foreach (string name in (string[])["Plain Joe", "Plain Jane"])
        {
            player.Await(App.Page.Roles);
            player.TapPlain(500, 656);
            player.Type(name);
            player.TapPlain(876, 656);
            player.Until(() => player.Plain.Any(said => said.Text.StartsWith($"{name}   ", StringComparison.Ordinal)),
                $"{name} is not there");
        }
        // The connection breaks while a character is being chosen: nobody gets in, but one can go back and log in again.
        server.Restart();
        player.TapPlain(876, 154);
        player.Await(App.Page.Roles);
        player.TapPlain(80, 58);
        player.Await(App.Page.Login);
        player.TapPlain(640, 213);
        player.Type(server.Address);
        player.TapPlain(640, 455);
        player.Await(App.Page.Roles);
        player.TapPlain(876, 154);

        using Visitor other = player.Await(Visitor.ComeAsync(server.Address, "Witness"));
        player.Until(() => other.Look().Entities.Values.Any(entity => entity.Name == "Plain Jane"), "Jane did not arrive");

        using var log = new OwnLog();
        // Every window of the menu opens, and one that asks for a name takes it from the keys at once.
        for (int i = 0; i < 10; i++)
        {
            player.TapPlain(1207, 394);
            player.TapPlain(292 + i % 5 * 172, 212 + i / 5 * 172);
            if (i == 6)
            {
                player.TapPlain(260, 143);
                player.Type("Witness");
                player.Press(Key.Enter);
                player.Until(() => other.Look().Social.FriendRequests.Count > 0, "Jane asks nobody");
            }
            player.Press(Key.Escape);
        }
        Assert.DoesNotContain(log.Lines, line => line.Contains("The interface failed", StringComparison.Ordinal));
    }
}
