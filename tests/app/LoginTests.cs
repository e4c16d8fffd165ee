/*
 * Tries the login in three ways: scripted rows against a made-up server, a bare panel whose
 * callbacks the test holds, and a whole player against a ScriptedServer. In the rows, Door opens a
 * LoginPanel whose callbacks add their deeds to one growing toast, so the last text read tells
 * what was done and in which order. The panel tests may end the login tasks themselves and so
 * change the server while a login is under way. The player tests go from the door into the world
 * and back, with described screens and with plain ones.
 */
using System.Numerics;
using OrrinKRAE.Server.Tests;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Row;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// A door that lets in nobody but Ann, and by her own word only. What was done there stands last, step by step.
/// </summary>
public sealed class LoginTests(ScriptedWorld world, ServerFixture harbour)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    /// <summary>
    /// The order of the deeds counts: in "Ann here, to there, gone" the login came first, then
    /// ServerChanged, and Logout only after it. The row with nobodyAnswers: 1 taps twice: the first
    /// login fails with the IOException, the second goes through, with name and password still in
    /// their fields.
    /// </summary>
    public static readonly Rows<Row> Entering = new()
    {
        At(Door()).Tap("Log in").Reads("Enter your account"),
        At(Door()).Write("Ann").Tap("Log in").Reads("Enter password"),
        At(Door()).Write("Ann").Tap("Password_Input").Write("wrong").Tap("Log in").Reads("| ***** | Log in | ... Wrong password"),
        At(Door()).Write("Emil").Tap("Password_Input").Write("secret").Tap("Log in")
            .Reads("This account is banned. Shouting at the ducks."),
        At(Door()).Write("Ann").Tap("Password_Input").Write("secret").Tap("Log in").Reads("| Ann here |"),
        At(Door()).Write("Ann").Tap("Password_Input").Write("secret").Tap("Log in", "Start")
            .Reads("Horizon | Server | here | Start | Other account | here | ... | Ann here, plays |"),
        At(Door()).Write("Ann").Tap("Password_Input").Write("secret").Tap("Return").Reads("Start").Tap("Return")
            .Reads("| Ann here, plays |"),
        At(Door(nobodyAnswers: 1)).Write("Ann").Tap("Password_Input").Write("secret").Tap("Log in").Reads("The tide is out.")
            .Tap("Log in").Reads("| Ann here |"),

        At(Door()).Write("Ann").Tap("Password_Input").Write("secret").Tap("Log in", "Account_ClickEvent")
            .Reads("| Password | Log in | ... Ann here, gone |"),
        At(Door()).Tap("Server_ClickEvent").Write("there").Tap("Confirm").Reads("| there | ... | to there |"),
        At(Door()).Write("Ann").Tap("Password_Input").Write("secret").Tap("Log in", "Server_ClickEvent").Write("there")
            .Tap("Confirm").Reads("| Password | Log in | ... | Ann here, to there, gone |"),
    };

    [Theory, MemberData(nameof(Entering))]
    public Task One_logs_in(Words row) => Entering[row].TryAsync(world);

    [Theory]
    [InlineData(2560, 1080)]
    [InlineData(1024, 768)]
    public void Behind_a_login_no_edge_of_the_window_is_bare(int width, int height)
    {
        using var desk = new Desk();
        // One window is wider than 16 to 9 and one narrower, so a background that fits only one
        // way would leave bare edges at the sides or above and below.
        desk.Host.Input.ScreenSize = new Vector2(width, height);
        var panel = new LoginPanel(new Dialogs(desk.Ui))
        {
            Server = "", Login = (_, _, _) => Task.CompletedTask, EnterGame = () => Task.CompletedTask, Logout = () => { },
        };
        desk.Ui.Open(panel);
        desk.Until(() => desk.Seen<LayoutRect>().Any(rect => rect.Object.Name == "Login_Bg"));
        // It grows into its place.
        desk.Frame(1);
        desk.Frame();
        Quad art = desk.Seen<LayoutRect>().First(rect => rect.Object.Name == "Login_Bg").Corners;
        // A needn't be the lower corner, so the two opposite corners are sorted first. One unit of
        // slack is allowed: at a width of 2560 the art must begin left of 1 and end right of 2559.
        Vector2 least = Vector2.Min(art.A, art.C), most = Vector2.Max(art.A, art.C);
        Assert.True(least is { X: < 1, Y: < 1 } && most.X > width - 1 && most.Y > height - 1, $"{least} to {most}");
    }

    [Fact]
    public void A_login_belongs_to_the_server_it_was_meant_for()
    {
        using var desk = new Desk();
        // The source lets the test decide when a login ends; the wish keeps what the panel really
        // passed on.
        var logins = new List<(string Wish, TaskCompletionSource End)>();
        int logouts = 0;
        var panel = new LoginPanel(new Dialogs(desk.Ui))
        {
            Server = "http://one:80", Logout = () => logouts++, EnterGame = () => Task.CompletedTask,
            Login = (server, account, password) =>
            {
                logins.Add(($"{server} {account} {password}", new TaskCompletionSource()));
                return logins[^1].End.Task;
            },
        };
        desk.Ui.Open(panel);
        InputField? Field(string name) => desk.Ui.LayerRoot(panel.Layer).FindNamed(name)?.Get<InputField>();
        desk.Until(() => Field("Password_Input") is not null);
        void Enter()
        {
            Field("Password_Input")!.Text = " secret";
            desk.Ui.LayerRoot(panel.Layer).FindNamed("Enter_Btn")!.Get<Button>()!.Click();
        }
        void End()
        {
            logins[^1].End.SetResult();
            desk.Until(() => panel.Status.Length == 0);
        }
        Enter();
        Assert.Equal("Enter your account", panel.Status);

        Field("Account_Input")!.Text = " ann ";
        // The second click comes while the first login is still open and must not start another:
        // the list below has just one wish for the first server.
        Enter();
        Enter();
        // The server changes while the login to the first one is open. When that ends, the panel
        // must not count as logged in, and Logout is called once to give up what was won at the
        // old address.
        panel.SetServer("http://two:7000");
        End();
        Assert.Equal((false, 1), (panel.LoggedIn, logouts));
        Enter();
        End();
        // Setting the server it already has must keep the login, so logouts stays at 1. Another
        // server ends it: logouts goes to 2 and the password field is emptied.
        panel.SetServer("http://two:7000");
        Assert.Equal((true, 1, "two:7000", "ann"), (panel.LoggedIn, logouts, panel.ServerHost, panel.Account));
        panel.SetServer("nowhere");
        desk.Frame();
        Assert.Equal((false, 2, "nowhere", ""), (panel.LoggedIn, logouts, panel.ServerHost, Field("Password_Input")!.Text));
        // The account loses its blanks, the password keeps them: one of the two spaces before
        // "secret" parts the words, the other was typed.
        Assert.Equal(["http://one:80 ann  secret", "http://two:7000 ann  secret"], logins.Select(login => login.Wish));

        // A server's words change nothing but the text.
        Enter();
        desk.Frame();
        Enter();
        logins[^1].End.SetException(new LoginRefusedException(500, "<size=300>Full"));
        desk.Until(() => panel.View!.Root.Collect<Label>()
            .Any(label => label.Text == "<noparse>Could not log in: <size=300>Full</noparse>"));
    }

    /// <summary>The whole game, from its door into the world and out again.</summary>
    [Theory]
    [InlineData("Enter the world", "Main_ClickEvent", "Set_Btn", "ChangeRole_Btn")]
    [InlineData("Connection lost.")]
    public void Whoever_leaves_the_world_stands_at_a_door(string text, params string[] taps)
    {
        bool hears = false, walks = false;
        using var server = new ScriptedServer
        {
            Reply = heard =>
            {
                hears |= heard.Id == MessageId.JoinChat;
                walks |= heard.Id == MessageId.Walk;
                return (heard.Id, []);
            }
        };
        Player.StandAt(server, 46, 0, 28);
        using var player = new Player(server.Address);
        player.LogIn("ann");
        player.Tap("Login_Btn");
        player.TapText("Enter the world");
        player.Until(() => player.Page == App.Page.World && hears, "nobody enters and hears the others");
        player.Until(() =>
        {
            // Before the ground is there nobody hears it.
            player.Tap(new Vector2(1100, 420));
            return walks;
        }, "nobody goes where he taps");
        // The first row walks out through the menu. The second has no taps, so the loop does
        // nothing and the server hangs up instead.
        foreach (string name in taps)
            player.Tap(name);
        if (taps.Length == 0)
            server.HangUp();
        player.Read(text);
        Assert.DoesNotContain("Pebble Harbour", player.Texts);
    }

    /// <summary>Also when the line fails meanwhile: then he tries again.</summary>
    [Fact]
    public void Whoever_changes_his_character_is_asked_for_no_password()
    {
        using var server = new ScriptedServer { Reply = heard => (heard.Id, []) };
        using var player = new Player(server.Address);
        player.Enter();
        var (status, login) = server.Pages["/sdk/login"];
        // The status stays as it was and only the body refuses, so the code in the body has to be
        // looked at. The good answer is kept to be put back.
        server.Pages["/sdk/login"] = (status, """{"code":5,"msg":"The tide is out."}""");
        foreach (string name in (string[])["Main_ClickEvent", "Set_Btn", "ChangeRole_Btn"])
            player.Tap(name);
        player.Read("Could not log in: The tide is out.");
        Assert.DoesNotContain("Password", player.Texts);
        server.Pages["/sdk/login"] = (status, login);
        player.TapText("Start");
        player.Read("Enter the world");
    }

    /// <summary>The same without described screens.</summary>
    [Fact]
    public void The_plain_door_opens_both_ways()
    {
        using var content = new ContentWithout("ui");
        using var server = new ScriptedServer { Reply = heard => (heard.Id, []) };
        using var player = new Player(server.Address, content: content.Folder);
        player.Await(App.Page.Login);
        // Plain screens are tapped by place: first the account field, then the login button, which
        // must lead nowhere while the password is missing, and then the password field.
        player.TapPlain(640, 297);
        player.Type("ann");
        player.TapPlain(640, 455);
        Assert.Equal(App.Page.Login, player.Page);
        player.TapPlain(640, 381);
        player.Type("secret");
        player.TapPlain(640, 455);
        player.Await(App.Page.Roles);
        // Back from the characters to the login, where one tap suffices: the password needn't be
        // typed again.
        player.TapPlain(80, 58);
        player.Await(App.Page.Login);
        player.TapPlain(640, 455);
        player.Await(App.Page.Roles);
        player.TapPlain(876, 154);
        player.Await(App.Page.World);
        server.HangUp();
        player.Await(App.Page.Login);
    }

    [Fact]
    public void A_login_without_fields_gives_way_to_the_plain_one()
    {
        const string Form = "ui/prefabs/ui_sys_loginwidget.json";
        using var content = new ContentWithout(Form);
        // The form is there and can be read, but one name in it is changed, so the described login
        // comes without its fields.
        File.WriteAllText(Path.Combine(content.Folder, Form), File.ReadAllText(Path.Combine(ServerFixture.Content, Form))
            .Replace("AccountPassword_RTransform", "Elsewhere", StringComparison.Ordinal));
        using var server = new ScriptedServer();
        using var player = new Player(server.Address, content: content.Folder);
        player.Until(() => player.Plain.Any(said => said.Text == "Log in") && !player.Texts.Any(), "the mute login stays");
        player.LogInPlainly("ann");
        player.Await(App.Page.Roles);
    }

    [Fact]
    public void A_server_with_another_key_gets_no_password()
    {
        using var server = new ScriptedServer();
        using var player = new Player(server.Address);
        // Must come before the login: the first key met for an address is the one kept, so the
        // server's own key then counts as a changed one.
        new KnownKeys(player.Host.Settings).Meet(server.Address, "another key");
        player.LogIn("ann");
        player.Read("This server's key changed.");
        Assert.DoesNotContain(server.WebRequests, request => request.Contains("secret", StringComparison.Ordinal));
    }

    [Fact]
    public void A_server_is_known_by_its_key_however_that_was_saved_and_by_no_other()
    {
        var keys = new KnownKeys(new Settings(null));
        // The first meeting stores the key, and the next two pass by not throwing. A line break at
        // the end or in place of a blank makes no difference. Keys are kept by address, so another
        // server may have another one.
        keys.Meet("https://play.example", "one key\n");
        keys.Meet("https://play.example", "one key");
        // Somebody saved it on another system.
        keys.Meet("https://play.example", "one\r\nkey\r\n");
        keys.Meet("https://other.example", "another key");
        Assert.Throws<InvalidOperationException>(() => keys.Meet("https://play.example", "another key"));
    }

    [Fact]
    public async Task The_login_keeps_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(harbour, "Plaindoor");
        var login = new LoginPanel(desk.Game.Questions)
        {
            Server = "http://one:80", ServerName = "One", Login = (_, _, _) => Task.CompletedTask, Logout = () => { },
            EnterGame = () => Task.CompletedTask,
        };
        desk.Open(login);
        PlainDesk.Write(login, "ann", "secret");
        desk.Desk.Tap("Enter");
        desk.Desk.Until(() => login.LoggedIn);
        desk.Look();
        desk.Desk.Tap("Account_ClickEvent");
        Assert.False(login.LoggedIn);
        desk.End();
    }

    /// <param name="nobodyAnswers">How often.</param>
    private static Start Door(int nobodyAnswers = 0) => new(now =>
    {
        string done = "";
        void Do(string deed) => now.Game.Toast(done += done.Length == 0 ? deed : $", {deed}");
        now.Game.Ui.Open(new LoginPanel(now.Game.Questions)
        {
            Server = "here",
            EnterGame = () =>
            {
                Do("plays");
                return Task.CompletedTask;
            },
            Logout = () => Do("gone"),
            ServerChanged = server => Do($"to {server}"),
            Login = (server, account, password) =>
            {
                // The order of the checks matters. A silent server comes before anything else and
                // counts down: 1 fails once, then 0 lets the next login on. The password comes
                // before the ban, so Emil needs the right one to learn that he is banned. The
                // panel turns 401 into "Wrong password" and shows the message of 403 after its own
                // words.
                if (nobodyAnswers-- > 0)
                    return Task.FromException(new IOException("The tide is out."));
                if (password != "secret")
                    return Task.FromException(new LoginRefusedException(401, "401"));
                if (account == "Emil")
                    return Task.FromException(new LoginRefusedException(403, "Shouting at the ducks."));
                Do($"{account} {server}");
                return Task.CompletedTask;
            },
        });
    });
}
