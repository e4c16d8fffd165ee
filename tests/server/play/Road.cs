using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.RegularExpressions;

namespace OrrinKRAE.Server.Tests;

/// <summary>The way between a game and its server, on which things can happen to what the server sends.</summary>
public sealed partial class Road : IDisposable
{
    private readonly ConcurrentDictionary<int, TcpListener> _doors = new();
    private readonly ConcurrentBag<Socket> _sockets = [];
    private int _pieces;

    public Road(string address) => Address = $"http://127.0.0.1:{DoorTo(new Uri(address).Port)}";

    public string Address { get; }

    /// <summary>Makes of a piece, by its number since the start, what arrives of it: nothing, or null to hang up.</summary>
    public Func<int, byte[], byte[]?> Weather { get; set; } = (_, piece) => piece;

    public void Dispose()
    {
        foreach (TcpListener door in _doors.Values)
            door.Dispose();
        foreach (Socket socket in _sockets)
            socket.Dispose();
    }

    private int DoorTo(int port) => ((IPEndPoint)_doors.GetOrAdd(port, port =>
    {
        var door = new TcpListener(IPAddress.Loopback, 0);
        door.Start();
        _ = ListenAsync(door, port);
        return door;
    }).LocalEndpoint).Port;

    private async Task ListenAsync(TcpListener door, int port)
    {
        try
        {
            while (true)
                _ = CarryAsync(await door.AcceptSocketAsync(), port);
        }
        catch (Exception exception) when (exception is SocketException or ObjectDisposedException or InvalidOperationException)
        {
            // The road is closed.
        }
    }

    private async Task CarryAsync(Socket game, int port)
    {
        var server = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        game.NoDelay = true;
        _sockets.Add(game);
        _sockets.Add(server);
        try
        {
            await server.ConnectAsync(IPAddress.Loopback, port);
            await Task.WhenAny(PassAsync(game, server, piece => piece), PassAsync(server, game, Change));
        }
        catch (SocketException)
        {
            // The server is away: the game notices.
        }
        game.Dispose();
        server.Dispose();
    }

    private static async Task PassAsync(Socket from, Socket to, Func<byte[], byte[]?> change)
    {
        byte[] buffer = new byte[65536];
        try
        {
            while (await from.ReceiveAsync(buffer) is > 0 and int count && change(buffer[..count]) is { } piece)
            {
                for (int sent = 0; sent < piece.Length;)
                    sent += await to.SendAsync(piece.AsMemory(sent));
            }
        }
        catch (Exception exception) when (exception is SocketException or ObjectDisposedException)
        {
            // One of the two has gone.
        }
    }

    /// <summary>The gates that the server names lie on this road, too. All free ports have five digits.</summary>
    private byte[]? Change(byte[] piece)
    {
        if (piece.AsSpan().IndexOf("gate_address"u8) >= 0)
        {
            piece = Encoding.Latin1.GetBytes(Gate().Replace(Encoding.Latin1.GetString(piece),
                gate => $"127.0.0.1:{DoorTo(int.Parse(gate.Groups[1].Value, null))}"));
        }
        return Weather(Interlocked.Increment(ref _pieces) - 1, piece);
    }

    [GeneratedRegex(@"127\.0\.0\.1:(\d{5})")]
    private static partial Regex Gate();
}
