using System.Collections.Concurrent;

namespace OrrinKRAE.Engine;

/// <summary>The program's log: one line an event, to the standard error stream unless a test listens.</summary>
public static class Log
{
    /// <summary>What every line begins with.</summary>
    private const string Prefix = "OrrinKRAE: ";

    private static readonly ConcurrentDictionary<string, bool> Known = new();

    public static Action<string> Sink { get; set; } = line => Console.Error.WriteLine(line);

    public static void Warn(string text) => Sink(Prefix + text);

    /// <summary>For what every figure of a crowd would say again.</summary>
    public static void WarnOnce(string text)
    {
        if (Known.TryAdd(text, true))
            Warn(text);
    }

    /// <summary>Of a fault in a file its reason is enough; of one that is cut off the reader only ran past its end.</summary>
    public static void Warn(string text, Exception exception) => Sink(Prefix + text + ": "
        + (exception is InvalidDataException or FileNotFoundException or FormatException
            or ArgumentOutOfRangeException { InnerException: not null } ? exception.Message : exception));

    /// <summary>Runs a step that must not end the others: what goes wrong in it is logged.</summary>
    public static void Guard(string failure, Action? step)
    {
        try
        {
            step?.Invoke();
        }
        catch (Exception exception)
        {
            Warn(failure, exception);
        }
    }
}
