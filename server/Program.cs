/*
 * Runs the game server from the command line until SIGINT or SIGTERM, then disposes it and returns
 * 0. Options are looked up by name, and a loop over the arguments refuses unknown ones before the
 * server is built. Expected failures, such as a wrong option or a port in use, end as a message on
 * the error output and exit code 1.
 */
using System.Globalization;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using OrrinKRAE.Server;

const string Help = """
    The local game server. All of these may be left out:

      --content FOLDER   the game's content (build/content)
      --data FOLDER      where it keeps accounts and characters (in the user's data folder)
      --host ADDRESS     the IPv4 address at which it listens (127.0.0.1); 0.0.0.0 for all that this machine has
      --port NUMBER      the first of its three ports (7000); 0 takes any free ones
      --public NAME      by which players reach its second and third port, when a proxy stands before the first
      --players MOST     how many may play at once (200; never more than 500)
      --plenty           new characters start with enough of everything to look at every panel
      --help             prints this
    """;
if (args.Contains("--help") || args.Contains("-h"))
{
    Console.WriteLine(Help);
    return 0;
}

// When a name is given twice the first one counts. A name at the very end gets the fallback here,
// and the loop below refuses it.
string Option(string name, string fallback)
{
    int at = Array.IndexOf(args, name);
    return at >= 0 && at + 1 < args.Length ? args[at + 1] : fallback;
}

// NumberStyles.None takes digits alone, so -1, +5 and 7,000 throw.
int Number(string name, int fallback) =>
    int.TryParse(Option(name, $"{fallback}"), NumberStyles.None, CultureInfo.InvariantCulture, out int number)
        ? number : throw new FormatException($"{name} wants a number.");

const Environment.SpecialFolder Mine = Environment.SpecialFolder.LocalApplicationData;
// DoNotVerify gives the path even when the folder doesn't exist yet. Otherwise it would come back
// empty, and the data would land below the working directory.
string home = Environment.GetFolderPath(Mine, Environment.SpecialFolderOption.DoNotVerify);
string content = Option("--content", Path.Combine("build", "content"));
string data = Option("--data", Path.Combine(home, "OrrinKRAE", "server"));

// This comes before the server is built, as its constructor may already write warnings.
Console.SetOut(new Log(Console.Out));
Console.SetError(new Log(Console.Error));
try
{
    // With a misspelt --data the accounts would be kept somewhere else.
    for (int i = 0; i < args.Length; i += args[i] == "--plenty" ? 1 : 2)
    {
        // Values are stepped over: --plenty --port 8000 looks at places 0 and 1, then ends at 3.
        if (args[i] != "--plenty" && (i + 1 == args.Length
            || args[i] is not ("--content" or "--data" or "--host" or "--port" or "--public" or "--players")))
            throw new FormatException($"{args[i]} is no option, or wants something behind it.");
    }
    // 7000 gives 7000, 7001 and 7002; 0 stays 0 for all three.
    int port = Number("--port", GameServer.WebPort), next = port == 0 ? 0 : 1;
    int players = Number("--players", GameServer.MostPlayers);
    using var server = new GameServer(content, data, Option("--host", "127.0.0.1"), port, port + next, port + next * 2, players)
    {
        PublicName = Option("--public", "") is { Length: > 0 } name ? name : null,
        GivesPlenty = args.Contains("--plenty"),
    };
    using var ended = new ManualResetEventSlim();
    using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
    using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
    Console.WriteLine($"The server answers at {server.Address}.");
    Console.WriteLine(server.Holdings);
    ended.Wait();
    return 0;

    // Without Cancel the signal would end the process before the server is disposed. The event
    // wakes the main thread, which then leaves the try block and disposes everything.
    void End(PosixSignalContext context)
    {
        context.Cancel = true;
        ended.Set();
    }
}
catch (Exception exception) when (exception is IOException or InvalidDataException or UnauthorizedAccessException
    or SocketException or FormatException or ArgumentException)
{
    Console.Error.WriteLine($"The server can't start: {exception.Message}");
    return 1;
}
