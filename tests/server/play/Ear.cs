using Halden.Proto;
using Sarvo.IM;

namespace OrrinKRAE.Server.Tests;

/// <summary>Nobody plays at the other end, but what is said there is kept.</summary>
public sealed class Ear(World world) : GateLink(null!, world)
{
    private readonly List<ClientEvent> _news = [];

    /// <summary>What was said, by whomever.</summary>
    public List<TextChatMessage> Lines { get; } = [];

    /// <summary>The latest message of each kind.</summary>
    public Dictionary<uint, byte[]> Told { get; } = [];

    /// <summary>Gets each piece of news as it comes.</summary>
    public Action<ClientEvent> Hears { get; init; } = _ => { };

    /// <summary>How often a service told him something.</summary>
    public int Pushes => _news.Count(news => news.Kind == ClientEventKind.MicroPush);

    public override void Send(ushort index, byte[] body)
    {
        if (index == GateFrame.EntityMessageIn && EntityMessage.Parser.ParseFrom(body) is { HasMethodName: false } news)
        {
            byte[] message = news.Parameters.ToByteArray();
            uint id = BitConverter.ToUInt32(message);
            Told[id] = message[4..];
            if (id == MessageId.ChatLine)
                Lines.Add(Proto.Decode<NotifyNewTextChatMessage>(message, 12, message.Length - 12).Msg);
            _news.Add(new ClientEvent(ClientEventKind.Game) { MsgId = id, Body = message[4..] });
        }
        else if (index == GateFrame.ServicePush && MsPush.Parser.ParseFrom(body) is { } push)
            _news.Add(new ClientEvent(ClientEventKind.MicroPush)
            { Name = $"{push.Service}.{push.Method}", Body = push.Params.ToByteArray() });
        else
            return;
        Hears(_news[^1]);
    }

    /// <summary>The world as his game knows it from all that was said.</summary>
    public WorldState Picture()
    {
        var picture = new WorldState(() => 0);
        _news.ForEach(picture.Apply);
        return picture;
    }
}
