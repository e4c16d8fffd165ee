using OrrinKRAE.Server;

// The local game server:
// Vantor.Server [--content FOLDER] [--data FOLDER] [--host ADDRESS] [--port FIRST_OF_THREE, 0 FOR ANY] [--players MOST] [--plenty]
// With --plenty new characters start with enough of everything to look at every panel.
string Option(string name, string fallback)
{
    int at = Array.IndexOf(args, name);
    return at >= 0 && at + 1 < args.Length ? args[at + 1] : fallback;
}

const Environment.SpecialFolder Mine = Environment.SpecialFolder.LocalApplicationData;
string home = Environment.GetFolderPath(Mine, Environment.SpecialFolderOption.Create);
string content = Option("--content", Path.Combine("build", "content")), data = Option("--data", Path.Combine(home, "OrrinKRAE", "server"));
int Number(string name, int fallback) => int.Parse(Option(name, $"{fallback}"), System.Globalization.CultureInfo.InvariantCulture);

try
{
    int port = Number("--port", GameServer.WebPort), next = port == 0 ? 0 : 1, players = Number("--players", GameServer.MostPlayers);
    using var server = new GameServer(content, data, Option("--host", "127.0.0.1"), port, port + next, port + next * 2, players)
    {
        GivesPlenty = args.Contains("--plenty"),
    };
    Console.WriteLine($"The server answers at {server.Address}.");
    using var ended = new ManualResetEventSlim();
    using var interrupt = System.Runtime.InteropServices.PosixSignalRegistration.Create(System.Runtime.InteropServices.PosixSignal.SIGINT, End);
    using var terminate = System.Runtime.InteropServices.PosixSignalRegistration.Create(System.Runtime.InteropServices.PosixSignal.SIGTERM, End);
    ended.Wait();
    return 0;

    void End(System.Runtime.InteropServices.PosixSignalContext context)
    {
        context.Cancel = true;
        ended.Set();
    }
}
catch (Exception exception) when (exception is IOException or System.Net.Sockets.SocketException or System.Net.HttpListenerException or FormatException or UnauthorizedAccessException)
{
    Console.Error.WriteLine($"The server can't start: {exception.Message}");
    return 1;
}
