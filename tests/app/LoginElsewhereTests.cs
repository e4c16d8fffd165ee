using System.Net;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>The way to a server on another machine. These tests run alone: they change the proxy of the whole process.</summary>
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
        using var content = new ContentWithout("ui");
        using var player = new Player(address, content: content.Folder);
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
