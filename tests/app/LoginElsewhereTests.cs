using System.Net;
using Google.Protobuf;
using Halden.Proto;
using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// The way in by servers that refuse, break off or lie on another machine. These tests run alone: some change the proxy of the
/// whole process.
/// </summary>
[Collection(nameof(LoginElsewhereTests))]
[CollectionDefinition(nameof(LoginElsewhereTests), DisableParallelization = true)]
public sealed class LoginElsewhereTests : IDisposable
{
    private readonly string _data = Directory.CreateTempSubdirectory("krae-player").FullName;
    private readonly ScriptedServer _server = new();

    public void Dispose()
    {
        _server.Dispose();
        Directory.Delete(_data, recursive: true);
    }

    [Fact]
    public void A_password_leaves_unprotected_only_when_the_player_says_so() => FromElsewhere(address =>
    {
        using (var player = new Player(address, _data))
        {
            player.LogIn("ann");
            player.Read("others on the way can read your password");
            player.TapText("Cancel");
            Assert.Empty(_server.WebRequests);
            player.Tap("Enter_Btn");
            player.Read("others on the way can read your password");
            player.TapText("Log in");
            player.Read("Start");
            Assert.Contains(_server.WebRequests, request => request.Contains("credential=secret", StringComparison.Ordinal));
        }
        // He was asked once.
        using var again = new Player(address, _data);
        again.Write("Password_Input", "secret");
        again.Tap("Enter_Btn");
        again.Read("Start");
    });

    [Fact]
    public void The_plain_login_asks_as_well() => FromElsewhere(address =>
    {
        string content = Path.Combine(_data, "plain");
        PlainPlayTests.Link("", content, "ui");
        using var player = new Player(address, _data, content);
        player.Await(App.Page.Login);
        player.LogInPlainly("ann");
        // What lies below a question can't be tapped, and its second answer is no.
        player.TapPlain(640, 455);
        player.TapPlain(775, 431);
        Assert.Equal((App.Page.Login, 0), (player.Page, _server.WebRequests.Count));
        player.TapPlain(640, 455);
        player.TapPlain(505, 431);
        player.Await(App.Page.Roles);
    });

    [Fact]
    public void Whoever_is_sent_away_reads_why()
    {
        using var player = new Player(_server.Address, _data);
        void Try(string word, IMessage refusal)
        {
            (_server.LastWord, _server.Instead[word]) = (word, refusal);
            player.Tap("Login_Btn");
        }
        player.LogIn("ann");
        // What is noticed first, the answer or the end of the connection, is a matter of luck.
        for (int i = 0; i < 3; i++)
        {
            Try("connected", new ConnectServerResp { Type = ConnectServerResp.Types.RespType.MaxConnections });
            player.Read("Could not log in: the game gate refused the connection: MaxConnections");
        }
        _server.Instead.Clear();
        _server.LastWord = null;
        // There is room now, and he needs no password for another try.
        player.Tap("Login_Btn");
        player.Read("Enter the world");
        player.Tap("Close");
        object? accepted = _server.Services["LoginService.verifySdk"];
        for (int i = 0; i < 3; i++)
        {
            (_server.LastWord, _server.Services["LoginService.verifySdk"]) = ("LoginService.verifySdk", null);
            player.LogIn("ann");
            player.Read("Could not log in: the login service did not accept the ticket");
        }
        (_server.LastWord, _server.Services["LoginService.verifySdk"]) = (null, accepted);
        for (int i = 0; i < 3; i++)
        {
            player.LogIn("ann");
            Try("1007", ScriptedServer.Message(MessageId.SelectRole, 0x08, 2));
            player.Read("Enter the world");
            player.Press(Key.Enter);
            player.Read("Could not enter the world: role select failed: 2");
            player.Tap("Close");
        }
    }

    /// <summary>Nothing is asked but what a login asks: whom one has made is found there.</summary>
    [Fact]
    public void Whoever_fails_at_the_gate_goes_on_by_his_next_tap_and_makes_nobody_twice()
    {
        void Has(params object[] roles) =>
            _server.Services["LoginService.getRoleInfo"] = ScriptedServer.Map(("RoleInfos", roles));
        Has();
        using var player = new Player(_server.Address, _data);
        player.LogIn("ann");
        player.Tap("Login_Btn");
        player.Tap("FeMaleSlate_ClickEvent");
        player.Write("Name_Input", "Dora");
        player.Tap("Create_Btn");
        player.Read("Creating Dora");
        Has(ScriptedServer.Map(("baseInfo", new RoleBaseInfo { Id = 1001, Name = "Dora" }.ToByteArray())));
        _server.Push(MessageId.CreateRole);
        player.Read("Could not create the character: the server sent no character");

        _server.Instead[$"{MessageId.SceneLoaded}"] = ScriptedServer.Message(MessageId.SceneLoaded, 0x28, 3);
        player.Tap("Create_Btn");
        player.Read("Could not enter the world: scene load refused: 3");
        _server.Instead.Clear();
        player.Press(Key.Enter);
        player.Await(App.Page.World);
        Assert.Equal(Enumerable.Repeat("verifySdk getRoleInfo", 3), _server.Calls.Select(call => call.Service.Split('.'))
            .Where(call => call[0] == "LoginService").Select(call => call[1]).Chunk(2).Select(calls => string.Join(' ', calls)));
    }

    /// <summary>The same server, but not on this machine: behind a proxy that it is itself.</summary>
    private void FromElsewhere(Action<string> play)
    {
        const string Elsewhere = "http://harbour.example:7000";
        foreach (var (path, page) in _server.Pages.ToArray())
            _server.Pages[Elsewhere + path] = page;
        IWebProxy usual = HttpClient.DefaultProxy;
        HttpClient.DefaultProxy = new WebProxy(_server.Address);
        try
        {
            play(Elsewhere);
        }
        finally
        {
            HttpClient.DefaultProxy = usual;
        }
    }
}
