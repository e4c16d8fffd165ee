using OrrinKRAE.Server;

// The local game server: Vantor.Server [--content FOLDER] [--data FOLDER] [--host ADDRESS] [--port FIRST_OF_THREE] [--players MOST]
string Option(string name, string fallback)
{
    int at = Array.IndexOf(args, name);
    return at >= 0 && at + 1 < args.Length ? args[at + 1] : fallback;
}

string data = Option("--data", Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "OrrinKRAE", "server"));
int Number(string name, int fallback) => int.Parse(Option(name, $"{fallback}"), System.Globalization.CultureInfo.InvariantCulture);

try
{
    int port = Number("--port", GameServer.WebPort);
    using var server = new GameServer(Option("--content", Path.Combine("build", "content")), data, Option("--host", "127.0.0.1"), port, port + 1, port + 2, Number("--players", GameServer.MostPlayers));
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
