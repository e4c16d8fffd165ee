using System.Collections.Concurrent;
using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace OrrinKRAE.Server.Tests;

/// <summary>A server in a process of its own, which can be killed, and for which the disk can be full.</summary>
public sealed partial class ServerProcess : IDisposable
{
    private const int FileSize = 1;

    private readonly Process _process;

    /// <param name="complaints">Where it writes what <see cref="Complaints"/> would hold.</param>
    /// <param name="options">Whatever else its keeper has chosen.</param>
    public ServerProcess(string folder, string? content = null, string complaints = "&2", params string[] options)
    {
        // A file at its limit shall be no more than a write that fails.
        string quietly = $"trap '' XFSZ; exec dotnet \"$@\" 2>{complaints}";
        var start = new ProcessStartInfo("sh") { RedirectStandardOutput = true, RedirectStandardError = true };
        string program = Path.Combine(AppContext.BaseDirectory, "Vantor.Server.dll");
        foreach (string argument in (string[])["-c", quietly, "sh", program, "--content", content ?? ServerFixture.Content,
            "--data", folder, "--port", "0", .. options])
            start.ArgumentList.Add(argument);
        // Whoever starts it at boot has no home.
        start.Environment["HOME"] = "/dev/null";
        start.Environment.Remove("XDG_DATA_HOME");
        _process = Process.Start(start)!;
        _process.ErrorDataReceived += (_, line) =>
        {
            if (line.Data is { } complaint)
                Complaints.Enqueue(complaint);
        };
        _process.BeginErrorReadLine();
        Address = _process.StandardOutput.ReadLine()!.Split(' ')[^1].TrimEnd('.');
        // A full pipe would hold it up.
        _ = _process.StandardOutput.BaseStream.CopyToAsync(Stream.Null);
    }

    public string Address { get; }

    /// <summary>What it said of its own faults; all of it once it has ended.</summary>
    public ConcurrentQueue<string> Complaints { get; } = new();

    /// <summary>What it holds in memory now, in bytes.</summary>
    public long Memory
    {
        get
        {
            _process.Refresh();
            return _process.WorkingSet64;
        }
    }

    /// <summary>Lets no file grow beyond a size, or any size with null. Only where the system knows such limits.</summary>
    public void LimitFiles(long? bytes)
    {
        const ulong None = ulong.MaxValue;
        if (SetLimit(_process.Id, FileSize, [(ulong?)bytes ?? None, None], 0) != 0)
            throw new Win32Exception();
    }

    public void Dispose()
    {
        _process.Kill();
        _process.WaitForExit();
    }

    [LibraryImport("libc", EntryPoint = "prlimit", SetLastError = true)]
    private static partial int SetLimit(int process, int resource, ulong[] softAndHard, nint former);
}
