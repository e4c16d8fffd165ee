using Google.Protobuf;
using Halden.Proto;

namespace OrrinKRAE.Server;

/// <summary>
/// One connection to a gate, and who is at its other end. What the world says goes out in order, as soon as it is true
/// for good; nobody waits for it: a slow player must not hold up the world.
/// </summary>
public class GateLink(ClientChannel channel, World world)
{
    /// <summary>
    /// Whoever hasn't taken by then what was said to him takes nothing any more. How much it is doesn't matter: others may have
    /// caused it.
    /// </summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMilliseconds(SharedRules.SilenceMs);

    /// <summary>Said, but not yet free to go. Only the world's thread speaks.</summary>
    private readonly List<(ushort Index, byte[] Body)> _said = [];
    private bool _over;

    private readonly Queue<(ushort Index, byte[] Body, long Since)> _waiting = new();
    private bool _sending;
    private bool _ending;

    public ClientChannel Channel { get; } = channel;

    /// <summary>The address from which he has come, and when.</summary>
    public string From { get; init; } = "";
    public long Since { get; init; } = World.Now;
    public long Token { get; set; }
    public bool Keyed { get; set; }

    /// <summary>The account, once it is proven.</summary>
    public string? Account { get; set; }
    public Player? Player { get; set; }
    public long LastHeard { get; set; } = World.Now;
    public RateLimit Flood { get; } = new(600, TimeSpan.FromSeconds(5));

    /// <summary>So many questions to the services may wait for the world. A game may mark 150 letters as read at once.</summary>
    public SemaphoreSlim Questions { get; } = new(200);

    public void Send(ushort index, IMessage message) => Send(index, message.ToByteArray());

    public virtual void Send(ushort index, byte[] body)
    {
        if (_over)
            return;
        _said.Add((index, body));
        if (_said.Count == 1)
            world.Announce(this);
    }

    /// <summary>Closes the connection when all has gone out.</summary>
    public void End()
    {
        _over = true;
        world.Announce(this);
    }

    /// <summary>Sends him home at once. What was said since the last release is not sure, and he doesn't hear it.</summary>
    public void Dismiss()
    {
        lock (_waiting)
        {
            if (_ending)
                return;
            _said.Clear();
            _over = _ending = true;
            _waiting.Enqueue((GateFrame.Disconnect, new DisconnectClientInfo { Reason = 1 }.ToByteArray(), World.Now));
            SendSoon();
        }
    }

    /// <summary>Lets go what was said so far.</summary>
    public void Release()
    {
        lock (_waiting)
        {
            long now = World.Now;
            bool listens = !_waiting.TryPeek(out var oldest) || now - oldest.Since < SharedRules.SilenceMs;
            foreach (var (index, body) in _said)
                _waiting.Enqueue((index, body, now));
            _said.Clear();
            if (listens)
            {
                _ending |= _over;
                SendSoon();
                return;
            }
        }
        Channel.Dispose();
    }

    private void SendSoon()
    {
        if (_sending)
            return;
        _sending = true;
        ThreadPool.UnsafeQueueUserWorkItem(link => _ = link.SendAllAsync(), this, preferLocal: false);
    }

    private async Task SendAllAsync()
    {
        while (true)
        {
            (ushort Index, byte[] Body, long) next;
            lock (_waiting)
            {
                _sending = _waiting.TryDequeue(out next);
                if (!_sending && _ending)
                    break;
                if (!_sending)
                    return;
            }
            try
            {
                await Channel.SendRawAsync(next.Index, next.Body, Patience).ConfigureAwait(false);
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
        Channel.Dispose();
    }
}
