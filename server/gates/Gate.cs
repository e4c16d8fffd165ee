using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using Google.Protobuf;
using Halden.Proto;

namespace OrrinKRAE.Server;

/// <summary>A door for connections. Each agrees on a key first; only then its frames count.</summary>
public abstract class Gate : IDisposable
{
    private const int MostConnections = 200;

    private readonly TcpListener _listener;
    private readonly RSA _key;
    private int _open;

    protected Gate(IPAddress address, int port, RSA key)
    {
        _key = key;
        _listener = new TcpListener(address, port);
        _listener.Start();
        _ = ListenAsync();
    }

    public int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    public void Dispose()
    {
        _listener.Stop();
        GC.SuppressFinalize(this);
    }

    protected abstract void Handle(GateLink link, ushort index, byte[] body);

    protected virtual void Ended(GateLink link)
    {
    }

    private async Task ListenAsync()
    {
        while (true)
        {
            try
            {
                Socket socket = await _listener.AcceptSocketAsync().ConfigureAwait(false);
                if (Volatile.Read(ref _open) >= MostConnections)
                {
                    socket.Dispose();
                    continue;
                }
                socket.SendTimeout = 5000;
                Interlocked.Increment(ref _open);
                var link = new GateLink();
                ClientChannel.Accept(socket, (_, index, body) => Receive(link, index, body), channel =>
                {
                    link.Channel = channel;
                    channel.Closed += (_, _) =>
                    {
                        Interlocked.Decrement(ref _open);
                        Ended(link);
                    };
                });
            }
            catch (Exception exception) when (exception is SocketException or ObjectDisposedException or InvalidOperationException)
            {
                return;
            }
        }
    }

    private void Receive(GateLink link, ushort index, byte[] body)
    {
        if (!link.Flood.Allows(""))
            throw new InvalidDataException("too many messages");
        if (link.Keyed)
            Handle(link, index, body);
        else if (index == GateFrame.RequestToken && link.Token == 0)
        {
            link.Token = BitConverter.ToInt64(RandomNumberGenerator.GetBytes(8)) | 1;
            link.Channel.Send(GateFrame.Token, new EncryptToken { Token = link.Token });
        }
        else if (index == GateFrame.ConfirmKey && link.Token != 0)
            TakeKey(link, body);
        else
            throw new InvalidDataException("no handshake");
    }

    private void TakeKey(GateLink link, byte[] body)
    {
        byte[] secret;
        lock (_key)
            secret = _key.Decrypt(Proto.Decode<EncryptKeyString>(body).KeyString.ToByteArray(), RSAEncryptionPadding.OaepSHA1);
        var key = Proto.Decode<EncryptKey>(secret);
        if (key.Token != link.Token || key.Key.Length != 20)
            throw new InvalidDataException("a wrong token");
        link.Channel.EnableConvertor(key.Key.ToByteArray(), nextFramePlain: false);
        link.Keyed = true;
        link.Channel.SendRaw(GateFrame.KeyConfirmed, []);
    }
}

/// <summary>One connection to a gate, and who is at its other end.</summary>
public sealed class GateLink
{
    public ClientChannel Channel { get; set; } = null!;
    public long Token { get; set; }
    public bool Keyed { get; set; }

    /// <summary>The account, once it is proven.</summary>
    public string? Account { get; set; }
    public Player? Player { get; set; }
    public long LastHeard { get; set; } = Environment.TickCount64;
    public RateLimit Flood { get; } = new(600, TimeSpan.FromSeconds(5));

    /// <summary>Sends, unless the other side has just gone.</summary>
    public void Send(ushort index, IMessage message) => Send(index, message.ToByteArray());

    public void Send(ushort index, ReadOnlySpan<byte> body)
    {
        try
        {
            Channel.SendRaw(index, body);
        }
        catch (IOException)
        {
            // Its end is told by the channel itself.
        }
    }
}
