/*
 * Runs the server program under dotnet on a free port, with the tests' content and the caller's
 * folder for its state. The constructor waits for the first line of output, and Dispose kills the
 * process without letting it finish its work.
 */
using System.Diagnostics;

namespace OrrinKRAE.Server.Tests;

/// <summary>A server in a process of its own, which can be killed.</summary>
public sealed class ServerProcess : IDisposable
{
    private readonly Process _process;

    public ServerProcess(string folder)
    {
        var start = new ProcessStartInfo("dotnet") { RedirectStandardOutput = true };
        string program = Path.Combine(AppContext.BaseDirectory, "Vantor.Server.dll");
        foreach (string argument in (string[])[program, "--content", ServerFixture.Content, "--data", folder, "--port", "0"])
            start.ArgumentList.Add(argument);
        _process = Process.Start(start)!;
        // The address is the last word of that line, without its full stop.
        Address = _process.StandardOutput.ReadLine()!.Split(' ')[^1].TrimEnd('.');
    }

    public string Address { get; }

    public void Dispose()
    {
        _process.Kill();
        _process.WaitForExit();
    }
}
