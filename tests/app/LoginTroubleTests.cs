/*
 * Leads a player over bad roads to the server and checks that he reads what went wrong and gets
 * through afterwards. Some tests put a Road before the real server, whose Weather callback passes,
 * spoils, empties or drops the server's pieces. Others use a ScriptedServer that refuses at a
 * chosen word, or a second visitor on the same account. LogIn is the step that several of them
 * share: it goes from where the login stands to the characters or to a told failure.
 */
using Google.Protobuf;
using Halden.Proto;
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>A way to the server on which things go wrong: the player reads what happened, and the next try works.</summary>
public sealed class LoginTroubleTests(ServerFixture server) : IClassFixture<ServerFixture>, IDisposable
{
    /// <summary>
    /// Numbers of the server's pieces, as Weather counts them. Trouble starts with the chosen one
    /// and goes on: for ServiceGate the pieces 0 to 3 pass untouched, and piece 4 and all later
    /// ones are hit.
    /// </summary>
    private const int TheKey = 0, LoginAnswer = 1, ServiceGate = 4, GameGate = 8;

    private readonly string _data = Directory.CreateTempSubdirectory("krae-storm").FullName;

    public void Dispose() => Directory.Delete(_data, recursive: true);

    /// <param name="piece">The piece of the server's words, counted from the start, with which it begins.</param>
    /// <param name="noise">The server talks nonsense; otherwise it hangs up.</param>
    [Theory]
    [InlineData(TheKey, false)]
    [InlineData(LoginAnswer, true)]
    [InlineData(ServiceGate, false)]
    [InlineData(ServiceGate, true)]
    [InlineData(GameGate, true)]
    public void Whatever_happens_on_the_way_is_told_and_the_next_try_works(int piece, bool noise)
    {
        // The rows share one server, so each takes an account of its own, such as "storm4True".
        string name = $"storm{piece}{noise}";
        using var road = new Road(server.Address);
        bool calm = false;
        // Null hangs up. Noise keeps the length and fills it by position, wrapped to a byte: 13,
        // 90, 167, 244, then 65.
        road.Weather = (number, words) => calm || number < piece ? words
            : noise ? [.. words.Select((_, i) => (byte)(i * 77 + 13))] : null;
        using var player = new Player(road.Address, _data);
        player.Write("Account_Input", name);
        LogIn(player);
        player.Read("Could not");

        calm = true;
        // Up to three tries, since LogIn returns early when it meets a failure. Either text will
        // do: an account without a character is led to the creation.
        for (int tries = 0; tries < 3 && !player.Texts.Any(text => text is "Create Character" or "Select character"); tries++)
            LogIn(player);
        Assert.Contains(player.Texts, text => text is "Create Character" or "Select character");
    }

    [Fact]
    public void A_server_that_falls_silent_costs_a_new_character_no_more_than_another_try()
    {
        using var road = new Road(server.Address);
        using var player = new Player(road.Address, _data);
        player.Write("Account_Input", "silence");
        LogIn(player);
        player.Tap("MaleSlate_ClickEvent");
        player.Write("Name_Input", "Patience");
        // He still hears which characters there are, and that his is made.
        int heard = 0;
        // Two pieces pass, then empty ones come: the road doesn't hang up, so the player has to
        // notice the silence by his own time limit. Interlocked keeps the count right if pieces
        // arrive on several threads.
        road.Weather = (_, words) => Interlocked.Increment(ref heard) <= 2 ? words : [];
        player.Tap("Create_Btn");
        player.Until(() => player.Texts.Contains("Could not enter the world: the server did not answer in time"),
            "nothing is told");

        road.Weather = (_, words) => words;
        player.Tap("Close");
        LogIn(player);
        player.TapText("Enter the world");
        player.Await(App.Page.World);
    }

    /// <summary>His last try may have been carried out though he never heard of it: then that is his character.</summary>
    [Fact]
    public void Whoever_loses_his_gates_while_he_makes_a_character_comes_in_with_his_next_tap()
    {
        using var player = new Player(server.Address, _data);
        player.LogIn("Lila");
        player.Tap("Login_Btn");
        player.Tap("FeMaleSlate_ClickEvent");
        player.Write("Name_Input", "Lila");
        using Visitor twin = player.Await(Visitor.ComeAsync(server.Address, "Lila"));
        // The twin has come in on the same account, so the creation meets lost gates. This one tap
        // must bring the player back in, and now it is the twin who is kicked.
        player.Tap("Create_Btn");
        player.Read("Pebble Harbour");
        Assert.Equal("kicked", player.Await(twin.EndAsync()));
    }

    [Fact]
    public void Whoever_is_sent_away_reads_why()
    {
        using var door = new ScriptedServer();
        using var player = new Player(door.Address, _data);
        // Sets the refusal and the word it belongs to, and only then taps; the other way round the
        // good answer could come first.
        void Try(string word, IMessage refusal)
        {
            (door.LastWord, door.Instead[word]) = (word, refusal);
            player.Tap("Login_Btn");
        }
        player.LogIn("ann");
        // What is noticed first, the answer or the end of the connection, is a matter of luck.
        for (int i = 0; i < 3; i++)
        {
            Try("connected", new ConnectServerResp { Type = ConnectServerResp.Types.RespType.MaxConnections });
            player.Read("Could not log in: the game gate refused the connection: MaxConnections");
        }
        door.Instead.Clear();
        door.LastWord = null;
        // There is room now, and he needs no password for another try.
        player.Tap("Login_Btn");
        player.Read("Enter the world");
        player.Tap("Close");
        object? accepted = door.Services["LoginService.verifySdk"];
        for (int i = 0; i < 3; i++)
        {
            (door.LastWord, door.Services["LoginService.verifySdk"]) = ("LoginService.verifySdk", null);
            player.LogIn("ann");
            player.Read("Could not log in: the login service did not accept the ticket");
        }
        (door.LastWord, door.Services["LoginService.verifySdk"]) = (null, accepted);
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
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_fails_at_the_gate_goes_on_by_his_next_tap_and_makes_nobody_twice(bool hearsOfHer)
    {
        using var door = new ScriptedServer();
        void Has(params object[] roles) =>
            door.Services["LoginService.getRoleInfo"] = ScriptedServer.Map(("RoleInfos", roles));
        Has();
        using var player = new Player(door.Address, _data);
        player.LogIn("ann");
        player.Tap("Login_Btn");
        player.Tap("FeMaleSlate_ClickEvent");
        player.Write("Name_Input", "Dora");
        player.Tap("Create_Btn");
        player.Read("Creating Dora");
        // Only now, with the creation under way, does the server list Dora. Earlier she would have
        // been found at the login and there would be nobody to create.
        Has(ScriptedServer.Map(("baseInfo", new RoleBaseInfo { Id = 1001, Name = "Dora" }.ToByteArray())));
        door.Instead[$"{MessageId.SceneLoaded}"] = ScriptedServer.Message(MessageId.SceneLoaded, 0x28, 3);
        // Either the answer arrives, or the line breaks and he taps again. In the second case he
        // must find her in the list of characters rather than have another made.
        if (hearsOfHer)
            door.Push(MessageId.CreateRole);
        else
        {
            door.HangUp();
            player.Read("Could not create the character");
            player.Tap("Create_Btn");
        }
        player.Read("Could not enter the world: scene load refused: 3");
        door.Instead.Clear();
        player.Press(Key.Enter);
        player.Await(App.Page.World);
        // The calls to the login service, cut into pairs: three times verifySdk and then
        // getRoleInfo, and nothing else, whichever way he heard of her.
        Assert.Equal(Enumerable.Repeat("verifySdk getRoleInfo", 3), door.Calls.Select(call => call.Service.Split('.'))
            .Where(call => call[0] == "LoginService").Select(call => call[1]).Chunk(2).Select(calls => string.Join(' ', calls)));
    }

    /// <summary>As far as it leads, at best to the characters.</summary>
    private static void LogIn(Player player)
    {
        bool Told() => player.Texts.Any(text => text.Contains("Could not", StringComparison.Ordinal));
        bool Shows(string element) => player.Host.Scene.Root.FindNamed(element)?.Rect?.Running == true;
        if (Shows("Password_Input"))
        {
            player.Write("Password_Input", "secret");
            player.Tap("Enter_Btn");
            player.Until(() => Shows("Login_Btn") || Told(), "the login never ends");
        }
        // No button means that the first step ended in a failure. If he was logged in already, the
        // step above was skipped and the button is there at once.
        if (!Shows("Login_Btn"))
            return;
        player.Tap("Login_Btn");
        player.Until(() => Shows("MaleSlate_ClickEvent") || player.Texts.Contains("Enter the world") || Told(),
            "the characters never come");
    }
}
