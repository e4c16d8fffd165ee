/*
 * Tests WebRequest against a small server on the same machine, so that no outside network is
 * needed. Answering listens on a free port and sends a fixed text to whoever connects, then closes
 * the line, falls silent or goes on letter by letter. A test passes its Address to a WebRequest,
 * saves into a temporary folder, and looks at the exception and at what lies on the disk. The rule
 * behind most cases is that a failed transfer leaves no file.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace OrrinKRAE.Engine.Tests;

/// <summary>What is fetched from the web.</summary>
public sealed class WebRequestTests : IDisposable
{
    /// <summary>
    /// A limit that should not be reached, for cases in which something other than silence must end
    /// the transfer.
    /// </summary>
    private static readonly TimeSpan Long = TimeSpan.FromSeconds(20);

    /// <summary>
    /// xUnit makes a new instance for each case, so the same name "file" never meets one from
    /// another case.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("engine").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// The size is what the caller expects, apart from what the server announces. Five bytes pass
    /// for 5 but not for 6 or 4; in the fourth case nine are announced and the line closes after
    /// three.
    /// </summary>
    [Theory]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello", 5, null)]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello", 6, "wrong size")]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello", 4, "wrong size")]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nhel", 9, "ended prematurely")]
    [InlineData("HTTP/1.1 404 Gone\r\nContent-Length: 5\r\n\r\nhello", 5, "HTTP 404")]
    public async Task A_file_comes_whole_or_not_at_all(string answer, long size, string? error)
    {
        string path = Path.Combine(_folder, "file");
        using var server = new Answering(answer);
        var request = new WebRequest(server.Address);
        Task saving = request.SaveAsync(path, size, Long);
        if (error is null)
        {
            await saving;
            Assert.Equal(("hello", 5), (File.ReadAllText(path), request.Received));
            return;
        }
        Assert.Contains(error, (await Assert.ThrowsAsync<HttpRequestException>(() => saving)).Message, StringComparison.Ordinal);
        Assert.False(File.Exists(path));
    }

    [Fact]
    public async Task Silence_and_an_abort_end_a_transfer_and_leave_nothing()
    {
        string path = Path.Combine(_folder, "file");
        using var server = new Answering("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nhel", thenSilent: true);
        // Three of nine bytes arrive and the line stays open, so only the limit of 0.2 seconds can
        // end this.
        HttpRequestException late = await Assert.ThrowsAsync<HttpRequestException>(() =>
            new WebRequest(server.Address).SaveAsync(path, 9, TimeSpan.FromSeconds(0.2)));
        Assert.Equal("no answer in time", late.Message);
        await Assert.ThrowsAsync<HttpRequestException>(() =>
            new WebRequest(server.Address).ReadTextAsync(TimeSpan.FromSeconds(0.2)));

        using var ended = new CancellationTokenSource();
        var request = new WebRequest(server.Address);
        Task saving = request.SaveAsync(path, 9, Long, ended.Token);
        // Waits until "hel" has arrived, so that the abort meets a transfer under way and not one
        // that hasn't begun.
        Assert.True(SpinWait.SpinUntil(() => request.Received == 3, Long));
        await ended.CancelAsync();
        // ThrowsAnyAsync also accepts derived types such as TaskCanceledException.
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => saving);
        Assert.False(File.Exists(path));
    }

    [Fact]
    public async Task A_slow_transfer_may_last_longer_than_a_silence()
    {
        string path = Path.Combine(_folder, "file");
        // Forty letters 75 ms apart take 3 seconds, more than the limit of 2, yet no single gap
        // comes near it. A limit on the whole transfer would fail here.
        using var server = new Answering("HTTP/1.1 200 OK\r\nContent-Length: 40\r\n\r\n", slowly: new string('.', 40));
        await new WebRequest(server.Address).SaveAsync(path, 40, TimeSpan.FromSeconds(2));
        Assert.Equal(40, new FileInfo(path).Length);
    }

    /// <summary>Such a line fails in several ways, and which one it is depends on the moment.</summary>
    [Fact]
    public async Task A_connection_that_is_cut_when_it_is_just_made_fails_like_any_other()
    {
        using var cutting = new TcpListener(IPAddress.Loopback, 0);
        cutting.Start();
        _ = Task.Run(async () =>
        {
            // Close(0) drops the line at once instead of ending it in order, so the client may
            // notice while connecting, sending or reading.
            while (true)
                (await cutting.AcceptSocketAsync()).Close(0);
        });
        var address = new Uri($"http://{cutting.LocalEndpoint}/file");
        // A thousand tries, because the moment of the cut varies. Even numbers read text and odd
        // ones save, each to a name of its own so that they don't block one another.
        await Parallel.ForAsync(0, 1000, async (i, _) =>
        {
            await Assert.ThrowsAsync<HttpRequestException>(() => i % 2 == 0
                ? new WebRequest(address).ReadTextAsync(Long)
                : new WebRequest(address).SaveAsync(Path.Combine(_folder, $"file{i}"), 5, Long));
        });
    }

    [Fact]
    public async Task A_file_that_another_transfer_writes_is_left_to_it()
    {
        string path = Path.Combine(_folder, "file");
        using FileStream other = File.Create(path);
        using var server = new Answering("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\nhello");
        // File.Create shares the file with nobody, so opening it again fails with a plain
        // IOException. The clean-up after a failure must not delete it, since this request didn't
        // create it.
        await Assert.ThrowsAsync<IOException>(() => new WebRequest(server.Address).SaveAsync(path, 5, Long));
        Assert.True(File.Exists(path));
    }

    /// <summary>Says the same to everybody, word for word.</summary>
    private sealed class Answering : IDisposable
    {
        /// <summary>
        /// Port 0 lets the system choose a free one; the number is known only after Start, which
        /// the constructor calls before anybody can read Address.
        /// </summary>
        private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
        /// <summary>
        /// Lines kept open on purpose: closing them would tell the client that the answer has
        /// ended.
        /// </summary>
        private readonly List<Socket> _open = [];

        /// <param name="slowly">What follows letter by letter, in three seconds for forty of them.</param>
        public Answering(string answer, bool thenSilent = false, string slowly = "")
        {
            _listener.Start();
            _ = Task.Run(async () =>
            {
                byte[] question = new byte[4096];
                // Serves one caller after another and has no exit of its own; disposing the
                // listener makes the next accept throw, which ends the task.
                while (true)
                {
                    Socket socket = await _listener.AcceptSocketAsync();
                    await socket.ReceiveAsync(question);
                    await socket.SendAsync(Encoding.ASCII.GetBytes(answer));
                    foreach (char letter in slowly)
                    {
                        await Task.Delay(75);
                        await socket.SendAsync(new[] { (byte)letter });
                    }
                    if (thenSilent)
                        _open.Add(socket);
                    else
                        socket.Dispose();
                }
            });
        }

        public Uri Address => new($"http://{_listener.LocalEndpoint}/file");

        public void Dispose()
        {
            _listener.Dispose();
            _open.ForEach(socket => socket.Dispose());
        }
    }
}
