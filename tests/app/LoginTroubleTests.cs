using OrrinKRAE.Server.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>A way to the server on which things go wrong: the player reads what happened, and the next try works.</summary>
public sealed class LoginTroubleTests(ServerFixture server) : IClassFixture<ServerFixture>, IDisposable
{
    private const int Key = 0, LoginAnswer = 1, ServiceGate = 4, GameGate = 8;

    private readonly string _data = Directory.CreateTempSubdirectory("krae-storm").FullName;

    public void Dispose() => Directory.Delete(_data, recursive: true);

    /// <param name="piece">The piece of the server's words, counted from the start, with which it begins.</param>
    /// <param name="noise">The server talks nonsense; otherwise it hangs up.</param>
    [Theory]
    [InlineData(Key, false)]
    [InlineData(LoginAnswer, true)]
    [InlineData(ServiceGate, false)]
    [InlineData(ServiceGate, true)]
    [InlineData(GameGate, true)]
    public void Whatever_happens_on_the_way_is_told_and_the_next_try_works(int piece, bool noise)
    {
        string name = $"storm{piece}{noise}";
        using var road = new Road(server.Address);
        bool calm = false;
        road.Weather = (number, words) => calm || number < piece ? words
            : noise ? [.. words.Select((_, i) => (byte)(i * 77 + 13))] : null;
        using var player = new Player(road.Address, _data);
        player.Write("Account_Input", name);
        LogIn(player);
        player.Read("Could not");

        calm = true;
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
        if (!Shows("Login_Btn"))
            return;
        player.Tap("Login_Btn");
        player.Until(() => Shows("MaleSlate_ClickEvent") || player.Texts.Contains("Enter the world") || Told(),
            "the characters never come");
    }
}
