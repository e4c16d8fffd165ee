using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using Halden.Proto;

namespace OrrinKRAE.Server;

/// <summary>A door for connections. Each agrees on a key first; only then its frames count.</summary>
public abstract class Gate : IDisposable
{
    private const int MostConnections = 500, AFamily = 5;

    /// <summary>The largest frames. Nobody who plays needs more, and strangers hardly anything.</summary>
    private const int StrangersFrame = 2048, PlayersFrame = 16384;

    /// <summary>Whoever has not said by then who he is makes room for others.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(15);

    private readonly TcpListener _listener;
    private readonly RSA _key;
    private readonly ConcurrentDictionary<GateLink, bool> _links = new();

    protected Gate(IPAddress address, int port, World world)
    {
        (World, _key) = (world, world.Accounts.GateKey);
        _listener = new TcpListener(address, port);
        _listener.Start();
        _ = ListenAsync();
    }

    protected World World { get; }

    /// <summary>After so long a silent line is given up.</summary>
    protected virtual int SilenceMs => SharedRules.SilenceMs;

    public int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    public void Dispose()
    {
        _listener.Stop();
        foreach (GateLink link in _links.Keys)
            link.Channel.Dispose();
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
                string from = $"{((IPEndPoint)socket.RemoteEndPoint!).Address}";
                if (_links.Count >= MostConnections)
                {
                    if (WhoLeaves(_links.Keys, MostConnections, from) is not { } leaves)
                    {
                        socket.Dispose();
                        continue;
                    }
                    leaves.Channel.Dispose();
                }
                socket.SendTimeout = 5000;
                GateLink link = null!;
                ClientChannel.Accept(socket, (_, index, body) => Receive(link, index, body.ToArray()), channel =>
                {
                    channel.FrameLimit = StrangersFrame;
                    link = new GateLink(channel, World) { From = from };
                    _links[link] = true;
                    channel.Closed += (_, _) =>
                    {
                        _links.TryRemove(link, out _);
                        Ended(link);
                    };
                }, SilenceMs);
                _ = DismissStrangerAsync(link);
            }
            catch (SocketException)
            {
                // The caller has gone already, or the machine is out of connections: the next one may have more luck.
                await Task.Delay(100).ConfigureAwait(false);
            }
            catch (InvalidOperationException)
            {
                // The door is closed.
                return;
            }
        }
    }

    /// <summary>Somebody from there finds no place now, and none is made for him.</summary>
    public bool IsFullFor(string from) =>
        _links.Count >= MostConnections && WhoLeaves(_links.Keys, MostConnections, from) is null;

    /// <summary>
    /// Who makes room in a full house for somebody else. Where more than a tenth of all have come from one address it is the
    /// last of them. Else, and for one more of them, it is whoever has been silent for longest and hasn't said who he is.
    /// </summary>
    public static GateLink? WhoLeaves(IEnumerable<GateLink> links, int places, string from)
    {
        IGrouping<string, GateLink>? crowd = links.GroupBy(link => link.From)
            .Where(same => same.Count() > Math.Max(places / 10, AFamily)).MaxBy(same => same.Count());
        return crowd is not null && crowd.Key != from ? crowd.MaxBy(link => link.Since)
            : (crowd ?? links).Where(link => link.Account is null).MinBy(link => link.LastHeard);
    }

    private static async Task DismissStrangerAsync(GateLink link)
    {
        await Task.Delay(Patience).ConfigureAwait(false);
        if (link.Account is null)
            link.Channel.Dispose();
    }

    private void Receive(GateLink link, ushort index, byte[] body)
    {
        if (!link.Flood.Allows(""))
            throw new InvalidDataException("too many messages");
        link.LastHeard = World.Now;
        if (link.Account is not null)
            link.Channel.FrameLimit = PlayersFrame;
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
