/*
 * Starts the server as a process of its own and checks its options, its first line of output and
 * whether visitors get in. Each test has a new instance of the class and so a fresh folder, which
 * is deleted afterwards. Two tests start the program by hand and must kill it themselves; the last
 * leaves that to ServerProcess.
 */
using System.Diagnostics;
using System.Net.NetworkInformation;

namespace OrrinKRAE.Server.Tests;

/// <summary>How a server is started, and what its keeper may choose.</summary>
public sealed class StartTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("krae-start").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory]
    [InlineData("--data=elsewhere")]
    [InlineData("--data")]
    public async Task No_server_keeps_its_accounts_where_nobody_meant(string misspelt)
    {
        // Port 0 lets the system pick a free one, so a server that starts in spite of the option
        // disturbs nobody.
        string program = Path.Combine(AppContext.BaseDirectory, "Vantor.Server.dll");
        using Process server = Process.Start(new ProcessStartInfo("dotnet", [program, "--port", "0", misspelt])
        {
            RedirectStandardError = true, Environment = { ["XDG_DATA_HOME"] = _folder },
        })!;
        try
        {
            // The first line of complaint has to repeat the option as it was written.
            Assert.Contains(misspelt, await server.StandardError.ReadLineAsync().WaitAsync(Visitor.Patience));
        }
        finally
        {
            // Disposing of a Process doesn't end the program.
            server.Kill();
        }
    }

    /// <summary>Without any options, as it is started for whoever plays at home.</summary>
    [Fact]
    public async Task The_usual_start_lets_a_player_in()
    {
        // Somebody plays here while the tests run.
        if (IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpListeners().Any(door => door.Port is >= 7000 and <= 7002))
            return;
        string program = Path.Combine(AppContext.BaseDirectory, "Vantor.Server.dll");
        using Process server = Process.Start(new ProcessStartInfo("dotnet", [program])
        {
            RedirectStandardOutput = true, Environment = { ["XDG_DATA_HOME"] = _folder },
            WorkingDirectory = Path.GetFullPath(Path.Combine(ServerFixture.Content, "..", "..")),
        })!;
        try
        {
            Assert.Contains("http://127.0.0.1:7000", await server.StandardOutput.ReadLineAsync().WaitAsync(Visitor.Patience));
            (await Visitor.ComeAsync("http://127.0.0.1:7000", "Usual")).Dispose();
        }
        finally
        {
            server.Kill();
            // The folder is deleted next, so the server must have let go of it.
            await server.WaitForExitAsync();
        }
    }

    [Theory]
    [InlineData("--players 1 --public localhost --plenty")]
    [InlineData("--plenty --public localhost --players 1")]
    public async Task What_the_keeper_of_a_server_chooses_is_so_in_any_order(string options)
    {
        using var server = new ServerProcess(_folder, options: options.Split(' '));
        using Visitor only = await Visitor.ComeAsync(server.Address, "Only");
        Assert.StartsWith("localhost:", only.Client.GameGate);
        Assert.True(only.World.Player.Zeze > 100, "he has not plenty");
        // The only place is still taken, as the first visitor stays until the end of the test.
        await Assert.ThrowsAsync<IOException>(() => Visitor.ComeAsync(server.Address, "Late"));
    }
}
