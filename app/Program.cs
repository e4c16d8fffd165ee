using OrrinKRAE.Mobile;

if (args.Contains("--help"))
{
    Console.WriteLine("""
        The game. It remembers the server and the account of the last time.

          --server ADDRESS       play on this server
          --size WIDTHxHEIGHT    of the window, 1280x720 if nothing else is said
          --content FOLDER       places, pictures and screens; build/content if nothing else is said
          --data FOLDER          keeps the settings and what was downloaded
          --phone                behave as on a phone, which fetches its content from the server
        """);
    return 0;
}

string Option(string name, string fallback)
{
    int at = Array.IndexOf(args, name);
    return at >= 0 && at + 1 < args.Length ? args[at + 1] : fallback;
}

const string Program = "OrrinKRAE", LocalServer = "http://127.0.0.1:7000";
string data = Option("--data", Path.Combine(
    Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
    Program));
var settings = new Settings(
    Array.IndexOf(args, "--data") >= 0 ? Path.Combine(data, "settings.json") : Settings.DefaultPath(Program));
// Whoever names a server means that one, whatever was chosen before.
if (Option("--server", "") is { Length: > 0 } server)
    settings.Set(App.ServerKey, server);
if (Option("--size", "1280x720").Split('x') is not [var across, var down] || !int.TryParse(across, out int width)
    || !int.TryParse(down, out int height))
{
    Console.Error.WriteLine("--size wants WIDTHxHEIGHT, such as 1280x720.");
    return 1;
}
// Nobody waits for some of the game's errands. When one fails it is written down all the same.
TaskScheduler.UnobservedTaskException += (_, failure) => Log.Warn("An errand failed", failure.Exception);
try
{
    bool phone = args.Contains("--phone");
    // Elsewhere the content comes with the game. What was downloaded once is older, and must not mix with it.
    string? downloads = phone ? Path.Combine(data, "content") : null;
    using var host = new Host(new ContentFiles(Option("--content", Path.Combine("build", "content")), downloads), settings);
    using var mixer = new Mixer();
    using var window = new OrrinKRAE.Engine.Window(host, Program, width, height);
    if (!mixer.Open())
        Log.Warn("There is no sound device: the game stays silent.");
    using var app = new App(host, mixer, LocalServer, phone);
    window.Run();
    return 0;
}
catch (PlatformNotSupportedException exception)
{
    Console.Error.WriteLine(exception.Message);
    return 1;
}
