using System.Collections.Concurrent;
using System.Numerics;
using OrrinKRAE.Server.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>The whole game by its plain screens, against the real server.</summary>
[Collection("Those who listen to the log")]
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
        player.Tap(new Vector2(500, 720 - 656) * 1.5f);
        player.Host.Input.Type("Brave Heart");
        player.Frame();
        player.Tap(new Vector2(876, 720 - 656) * 1.5f);

        using Visitor other = Visitor.ComeAsync(server.Address, "Onlooker").WaitWith(player);
        player.Until(() =>
        {
            // It can be played as soon as it has been made.
            player.Tap(new Vector2(876, 720 - 154) * 1.5f);
            return PlayTests.Look(other, () => other.World.Entities.Values.Any(entity => entity.Name == "Brave Heart"));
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
        player.Tap(new Vector2(640, 720 - 297) * 1.5f);
        player.Host.Input.Type("muted");
        player.Frame();
        player.Tap(new Vector2(640, 720 - 381) * 1.5f);
        player.Host.Input.Type("secret");
        player.Frame();
        player.Tap(new Vector2(640, 720 - 455) * 1.5f);
        player.Until(() => player.Page == App.Page.Roles, "he isn't let in");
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
            player.Host.Input.KeyDown(Key.Escape);
            player.Host.Input.KeyUp(Key.Escape);
            player.Frame();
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
        // Places on the plain canvas, which is 720 units high and counts from above.
        void Tap(float x, float y) => player.Tap(new Vector2(x, 720 - y) * 1.5f);
        void Write(float x, float y, string text)
        {
            Tap(x, y);
            player.Host.Input.KeyDown(Key.A, control: true);
            player.Host.Input.KeyUp(Key.A);
            player.Host.Input.Type(text);
            player.Frame();
        }
        void Await(App.Page page) => player.Until(() => player.Page == page, $"{page} does not show");
        Await(App.Page.Login);
        Write(640, 297, "plain");
        Write(640, 381, "secret");
        Tap(640, 455);
        Await(App.Page.Roles);
        Write(500, 656, "Plain Jane");
        Tap(876, 656);
        Await(App.Page.Roles);
        // The connection breaks while a character is being chosen: nobody gets in, but one can go back and log in again.
        server.Restart();
        Tap(876, 154);
        Await(App.Page.Roles);
        Tap(80, 58);
        Await(App.Page.Login);
        Write(640, 213, server.Address);
        Tap(640, 455);
        Await(App.Page.Roles);
        Tap(876, 154);

        using Visitor other = Visitor.ComeAsync(server.Address, "Witness").WaitWith(player);
        player.Until(() => PlayTests.Look(other, () => other.World.Entities.Values.Any(entity => entity.Name == "Plain Jane")),
            "Jane did not arrive");

        var faults = new ConcurrentQueue<string>();
        Action<string> usual = Log.Sink;
        Log.Sink = line => (line.Contains("The interface failed", StringComparison.Ordinal) ? faults.Enqueue : usual)(line);
        // Every window of the menu opens, and one that asks for a name takes it from the keys at once.
        for (int i = 0; i < 10; i++)
        {
            Tap(1207, 394);
            Tap(292 + i % 5 * 172, 212 + i / 5 * 172);
            if (i == 6)
            {
                Tap(260, 143);
                player.Host.Input.Type("Witness");
                player.Frame();
                player.Host.Input.KeyDown(Key.Enter);
                player.Host.Input.KeyUp(Key.Enter);
                player.Until(() => PlayTests.Look(other, () => other.World.Social.FriendRequests.Count > 0), "Jane asks nobody");
            }
            player.Host.Input.KeyDown(Key.Escape);
            player.Host.Input.KeyUp(Key.Escape);
            player.Frame();
        }
        Log.Sink = usual;
        Assert.Empty(faults);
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
