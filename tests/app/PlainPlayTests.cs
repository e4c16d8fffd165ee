using System.Numerics;
using OrrinKRAE.Server.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>The whole game by its plain screens, against the real server.</summary>
public sealed class PlainPlayTests(ServerFixture server) : IClassFixture<ServerFixture>, IDisposable
{
    private static readonly string Screens = Path.Combine("ui", "prefabs");

    private readonly string _data = Directory.CreateTempSubdirectory("krae-player").FullName;

    public void Dispose() => Directory.Delete(_data, recursive: true);

    [Fact]
    public void One_broken_screen_leaves_a_way_into_the_world()
    {
        const string Broken = "ui_sys_chooserolepanel.json";
        string content = Without(Broken);
        File.WriteAllText(Path.Combine(content, Screens, Broken), "{");
        using var player = new Player(server.Address, _data, content);
        player.LogIn("brave");
        player.Tap("Login_Btn");
        // The plain page of characters takes over, and nothing of the login lies below it.
        player.Until(() => !player.Texts.Any(), "the login stays");
        player.TapPlain(500, 656);
        player.Type("Brave Heart");
        player.TapPlain(876, 656);

        using Visitor other = player.Await(Visitor.ComeAsync(server.Address, "Onlooker"));
        player.Until(() =>
        {
            // It can be played as soon as it has been made.
            player.TapPlain(876, 154);
            return other.Look().Entities.Values.Any(entity => entity.Name == "Brave Heart");
        }, "the brave one did not arrive");
    }

    [Fact]
    public void A_login_without_fields_gives_way_to_the_plain_one()
    {
        const string Form = "ui_sys_loginwidget.json";
        string content = Without(Form), form = File.ReadAllText(Path.Combine(ServerFixture.Content, Screens, Form));
        File.WriteAllText(Path.Combine(content, Screens, Form),
            form.Replace("AccountPassword_RTransform", "Elsewhere", StringComparison.Ordinal));
        using var player = new Player(server.Address, _data, content);
        player.Until(() => player.Page == App.Page.Login && !player.Texts.Any(), "the mute login stays");
        player.LogInPlainly("muted");
        player.Await(App.Page.Roles);
    }

    [Fact]
    public void One_broken_piece_of_the_main_screen_costs_only_itself()
    {
        using var player = new Player(server.Address, _data, Without("ui_sys_main_minimapwidget.json"));
        Begin(player, "patient", "Patient Pat");
    }

    [Fact]
    public void The_back_key_closes_what_lies_in_front()
    {
        using var player = new Player(server.Address, _data, Without("ui_sys_guildpanel.json"));
        Begin(player, "curious", "Curious Kit");
        player.Tap("ChatBox");
        player.TapText("Guild");
        // The plain window opens over the chat, and goes before it.
        player.TapText("Find a guild");
        foreach (bool chats in (bool[])[true, false])
        {
            player.Press(Key.Escape);
            player.Frame();
            Assert.Equal(chats, player.Texts.Contains("Find a guild"));
        }
    }

    [Fact]
    public void Without_described_screens_the_plain_ones_lead_into_the_world()
    {
        string content = Path.Combine(_data, "plain");
        Link("", content, "ui");
        using var player = new Player(server.Address, _data, content);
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

    /// <summary>Logs in, and makes a character that comes into the world.</summary>
    private static void Begin(Player player, string account, string name)
    {
        player.LogIn(account);
        player.Tap("Login_Btn");
        player.Tap("MaleSlate_ClickEvent");
        player.Write("Name_Input", name);
        player.Tap("Create_Btn");
        player.Read("New in Town");
    }

    /// <summary>Another content folder that lacks one screen.</summary>
    private string Without(string screen)
    {
        string content = Path.Combine(_data, "shipped");
        Link("", content, "ui");
        Link("ui", content, "prefabs");
        Link(Screens, content, screen);
        return content;
    }

    /// <summary>Another content folder with all that lies in a folder of the real one, but for one thing.</summary>
    internal static void Link(string folder, string content, string but)
    {
        Directory.CreateDirectory(Path.Combine(content, folder));
        foreach (string path in Directory.GetFileSystemEntries(Path.Combine(ServerFixture.Content, folder))
            .Where(path => Path.GetFileName(path) != but))
            File.CreateSymbolicLink(Path.Combine(content, folder, Path.GetFileName(path)), path);
    }
}
