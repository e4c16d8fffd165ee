using Google.Protobuf;

namespace OrrinKRAE.Server;

/// <summary>
/// One connection to a gate, and who is at its other end. What is sent goes out soon and in order, but nobody waits for
/// it: a slow player must not hold up the world.
/// </summary>
public class GateLink(ClientChannel channel)
{
    private const int MostWaiting = 5000;

    private readonly Queue<(ushort Index, byte[] Body)> _waiting = new();
    private bool _sending;
    private bool _ending;

    public ClientChannel Channel { get; } = channel;
    public long Token { get; set; }
    public bool Keyed { get; set; }

    /// <summary>The account, once it is proven.</summary>
    public string? Account { get; set; }
    public Player? Player { get; set; }
    public long LastHeard { get; set; } = Environment.TickCount64;
    public RateLimit Flood { get; } = new(600, TimeSpan.FromSeconds(5));

    public void Send(ushort index, IMessage message) => Send(index, message.ToByteArray());

    public virtual void Send(ushort index, byte[] body)
    {
        lock (_waiting)
        {
            if (_ending)
                return;
            _waiting.Enqueue((index, body));
            if (_waiting.Count <= MostWaiting)
            {
                SendSoon();
                return;
            }
        }
        // He takes nothing any more.
        Channel.Dispose();
    }

    /// <summary>Closes the connection when all has gone out.</summary>
    public void End()
    {
        lock (_waiting)
        {
            _ending = true;
            SendSoon();
        }
    }

    private void SendSoon()
    {
        if (_sending)
            return;
        _sending = true;
        ThreadPool.UnsafeQueueUserWorkItem(link => link.SendAll(), this, preferLocal: false);
    }

    private void SendAll()
    {
        while (true)
        {
            (ushort Index, byte[] Body) next;
            lock (_waiting)
            {
                _sending = _waiting.TryDequeue(out next);
                if (!_sending)
                    break;
            }
            try
            {
                Channel.SendRaw(next.Index, next.Body);
            }
            catch (IOException)
            {
                // The other side has just gone. The channel itself tells of its end.
                lock (_waiting)
                {
                    _ending = true;
                    _waiting.Clear();
                }
            }
        }
        if (_ending)
            Channel.Dispose();
    }
}
