using System.Buffers.Binary;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using Google.Protobuf;

namespace Vantor.Client.Net;

/// <summary>
/// One TCP connection that carries frames: an index, which says what a frame is, and a body. Frames go out whole,
/// one at a time, from any thread; they come in, one after another, on the channel's own task. A server speaks
/// through the same class, made by <see cref="Accept"/>.
/// </summary>
public sealed class ClientChannel : IDisposable
{
    /// <summary>The largest length that a frame may state: its body and the two bytes of its index.</summary>
    public const int MaxFrame = 0x800000;

    private const int HeaderSize = 6;
    private const int FramesAtOnce = 64;
    private const int ReceiveSize = 65536;

    /// <summary>
    /// Seconds after which a connection without a word is tried, again and again. Otherwise routers forget it, and nobody
    /// notices that the network is lost.
    /// </summary>
    private const int TriedAfter = SharedRules.HeartbeatMs / 1000, TriedEvery = 2;

    /// <summary>
    /// By this name Linux is told how long the other machine may leave unconfirmed what was sent. Otherwise it goes on trying
    /// for a quarter of an hour.
    /// </summary>
    private const int TcpLevel = 6, TcpUserTimeout = 18;

    private readonly Socket _socket;
    private readonly FrameHandler _handler;
    private readonly Lock _sendLock = new();
    private readonly MemoryStream _pending = new();
    private readonly CancellationTokenSource _cts = new();
    private StreamConvertor? _convertor;
    private bool _inboundConverted;
    private bool _switchInboundAfterCurrentFrame;
    private bool _plaintextNextSend;
    private int _closed;

    private ClientChannel(Socket socket, string remote, FrameHandler handler, int silenceMs)
    {
        (_socket, _handler, Remote) = (socket, handler, remote);
        socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveTime, TriedAfter);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveInterval, TriedEvery);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveRetryCount,
            (silenceMs / 1000 - TriedAfter) / TriedEvery);
        if (OperatingSystem.IsLinux())
            socket.SetRawSocketOption(TcpLevel, TcpUserTimeout, BitConverter.GetBytes(silenceMs));
    }

    public delegate void FrameHandler(ClientChannel channel, ushort index, ReadOnlySpan<byte> body);

    /// <summary>Called once, with the error that ended the connection, or none for an orderly end.</summary>
    public event Action<ClientChannel, Exception?>? Closed;

    /// <summary>The address it was opened with.</summary>
    public string Remote { get; }

    /// <summary>The largest length that it takes. A server trusts strangers with less.</summary>
    public int FrameLimit { get; set; } = MaxFrame;

    public bool IsOpen => Volatile.Read(ref _closed) == 0;

    /// <summary>Opens a connection to HOST:PORT and starts to receive.</summary>
    /// <param name="silenceMs">After so long without a word it is given up.</param>
    public static async Task<ClientChannel> ConnectAsync(string hostPort, FrameHandler handler, TimeSpan timeout,
        int silenceMs = SharedRules.SilenceMs)
    {
        int colon = hostPort.LastIndexOf(':');
        if (colon < 0 || !ushort.TryParse(hostPort.AsSpan(colon + 1), NumberStyles.None, CultureInfo.InvariantCulture,
            out ushort port))
            throw new FormatException($"'{hostPort}' is no address of a gate");
        string host = hostPort[..colon];

        using var limit = new CancellationTokenSource(timeout);
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp)
        {
            NoDelay = true,
            // A stalled peer must not hold the sender, which may be the game's own thread, for ever.
            SendTimeout = (int)timeout.TotalMilliseconds,
        };
        try
        {
            IPAddress[] addresses = IPAddress.TryParse(host, out IPAddress? literal)
                ? [literal]
                : await Dns.GetHostAddressesAsync(host, limit.Token).ConfigureAwait(false);
            IPAddress address = Array.Find(addresses, a => a.AddressFamily == AddressFamily.InterNetwork) ?? addresses[0];
            await socket.ConnectAsync(address, port, limit.Token).ConfigureAwait(false);
        }
        catch (Exception exception)
        {
            socket.Dispose();
            if (exception is OperationCanceledException)
                throw new TimeoutException($"could not reach {hostPort}");
            throw;
        }
        var channel = new ClientChannel(socket, hostPort, handler, silenceMs);
        channel.Start();
        return channel;
    }

    /// <summary>
    /// The server's end of a connection. It starts to receive only after <paramref name="prepare"/>, so that no frame
    /// comes before its owner knows the channel.
    /// </summary>
    public static ClientChannel Accept(Socket socket, FrameHandler handler, Action<ClientChannel> prepare,
        int silenceMs = SharedRules.SilenceMs)
    {
        socket.NoDelay = true;
        var channel = new ClientChannel(socket, socket.RemoteEndPoint?.ToString() ?? "", handler, silenceMs);
        prepare(channel);
        channel.Start();
        return channel;
    }

    /// <summary>
    /// Protects both directions with a session key. Called inside the handler of a frame: what comes after that frame
    /// is protected. The client's next frame, which tells the server the key, still leaves in the clear.
    /// </summary>
    public void EnableConvertor(byte[] sessionKey, bool nextFramePlain = true)
    {
        lock (_sendLock)
        {
            _convertor = new StreamConvertor(sessionKey);
            _plaintextNextSend = nextFramePlain;
        }
        _switchInboundAfterCurrentFrame = true;
    }

    public void Send(ushort index, IMessage message) => SendRaw(index, message.ToByteArray());

    /// <summary>Sends one frame and returns when the system has taken all of it.</summary>
    public void SendRaw(ushort index, ReadOnlySpan<byte> body)
    {
        lock (_sendLock)
        {
            ReadOnlyMemory<byte> bytes = Wrap(index, body);
            try
            {
                while (bytes.Length > 0)
                    bytes = bytes[_socket.Send(bytes.Span)..];
            }
            catch (Exception exception) when (exception is SocketException or ObjectDisposedException)
            {
                throw Lose(exception);
            }
        }
    }

    /// <summary>The same, but no thread waits while the other side is slow. Nothing else may be sent meanwhile.</summary>
    public async Task SendRawAsync(ushort index, byte[] body, TimeSpan patience)
    {
        ReadOnlyMemory<byte> bytes;
        lock (_sendLock)
            bytes = Wrap(index, body);
        try
        {
            while (bytes.Length > 0)
                bytes = bytes[await _socket.SendAsync(bytes).AsTask().WaitAsync(patience).ConfigureAwait(false)..];
        }
        catch (Exception exception) when (exception is SocketException or ObjectDisposedException or TimeoutException)
        {
            throw Lose(exception);
        }
    }

    private ReadOnlyMemory<byte> Wrap(ushort index, ReadOnlySpan<byte> body)
    {
        if (!IsOpen)
            throw new IOException($"connection to {Remote} is closed");
        byte[] frame = new byte[body.Length + HeaderSize];
        BinaryPrimitives.WriteInt32LittleEndian(frame, body.Length + 2);
        BinaryPrimitives.WriteUInt16LittleEndian(frame.AsSpan(4), index);
        body.CopyTo(frame.AsSpan(HeaderSize));
        if (!_plaintextNextSend)
            return _convertor?.ConvertOutput(frame) ?? frame;
        _plaintextNextSend = false;
        return frame;
    }

    private IOException Lose(Exception exception)
    {
        Close(exception);
        return new IOException($"send to {Remote} failed", exception);
    }

    public void Dispose() => Close(null);

    /// <summary>Ends it for a reason, which its owner is told.</summary>
    private void Close(Exception? error)
    {
        if (Interlocked.Exchange(ref _closed, 1) != 0)
            return;
        _cts.Cancel();
        try
        {
            _socket.Shutdown(SocketShutdown.Both);
        }
        catch (Exception exception) when (exception is SocketException or ObjectDisposedException)
        {
            // The other side was faster.
        }
        _socket.Dispose();
        Closed?.Invoke(this, error);
    }

    private void Start() => _ = Task.Run(ReadLoopAsync);

    private async Task ReadLoopAsync()
    {
        byte[] buffer = new byte[ReceiveSize];
        try
        {
            while (!_cts.IsCancellationRequested)
            {
                int count = await _socket.ReceiveAsync(buffer, _cts.Token).ConfigureAwait(false);
                if (count == 0)
                    break;
                Append(buffer.AsMemory(0, count));
                DrainFrames();
            }
            Close(null);
        }
        catch (Exception exception)
        {
            Close(_cts.IsCancellationRequested ? null : exception);
        }
        // Closed by now, so no sender will use it again.
        lock (_sendLock)
            _convertor?.Dispose();
    }

    private void Append(Memory<byte> received)
    {
        if (_inboundConverted)
            _convertor!.ConvertInput(received, Math.Min(FrameLimit * FramesAtOnce, MaxFrame + HeaderSize), _pending);
        else
            _pending.Write(received.Span);
    }

    private void DrainFrames()
    {
        int at = 0;
        try
        {
            while (true)
            {
                ReadOnlySpan<byte> rest = _pending.GetBuffer().AsSpan(at, (int)_pending.Length - at);
                if (rest.Length < 4)
                    break;
                int length = BinaryPrimitives.ReadInt32LittleEndian(rest);
                if (length < 2 || length > FrameLimit)
                    throw new InvalidDataException($"bad frame size {length} from {Remote}");
                if (rest.Length < length + 4)
                    break;
                ushort index = BinaryPrimitives.ReadUInt16LittleEndian(rest[4..]);
                ReadOnlySpan<byte> body = rest.Slice(HeaderSize, length - 2);
                at += length + 4;

                _handler(this, index, body);

                if (_switchInboundAfterCurrentFrame)
                {
                    _switchInboundAfterCurrentFrame = false;
                    _inboundConverted = true;
                    byte[] early = _pending.GetBuffer()[at..(int)_pending.Length];
                    at = 0;
                    _pending.SetLength(0);
                    if (early.Length > 0)
                        Append(early);
                }
            }
        }
        finally
        {
            int left = (int)_pending.Length - at;
            if (at > 0)
                Buffer.BlockCopy(_pending.GetBuffer(), at, _pending.GetBuffer(), 0, left);
            _pending.SetLength(left);
            _pending.Position = left;
        }
    }
}
