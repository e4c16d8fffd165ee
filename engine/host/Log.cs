namespace OrrinKRAE.Engine;

/// <summary>The program's log: one line an event, to the standard error stream unless a test listens.</summary>
public static class Log
{
    /// <summary>What every line begins with: the game's name.</summary>
    public static string Prefix { get; set; } = "";

    public static Action<string> Sink { get; set; } = line => Console.Error.WriteLine(line);

    public static void Warn(string text) => Sink(Prefix + text);

    public static void Warn(string text, Exception exception) => Sink($"{Prefix}{text}: {exception}");
}
