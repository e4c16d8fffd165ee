/*
 * Takes the frames that the base gate passes on once a link is keyed: a login while the link has
 * no account, entity messages after that. Frames are decoded where they arrive, but whatever
 * touches the world's links is posted to the world. A link plays from the moment Admit adds it to
 * World.Links, and Read's posted step checks that again before it runs a request.
 */
using System.Buffers.Binary;
using System.Net;
using Google.Protobuf;
using Halden.Proto;

namespace OrrinKRAE.Server;

/// <summary>Where players play: it lets accounts in and hands their messages to the world.</summary>
public sealed class GameGate(IPAddress address, int port, Sessions sessions, World world, RequestTable requests, int mostPlayers)
    : Gate(address, port, world)
{
    private const string UnboundMethod = "EZAdaptorCS";

    protected override void Handle(GateLink link, ushort index, byte[] body)
    {
        switch (index)
        {
            // Account is set only in Admit's posted step, so an entity message that comes before
            // it falls to the default and throws.
            case GateFrame.ConnectServer when link.Account is null:
                Admit(link, Proto.Decode<ConnectServerReq>(body));
                break;
            case GateFrame.EntityMessage when link.Account is not null:
                Read(link, Proto.Decode<EntityMessage>(body));
                break;
            default:
                throw new InvalidDataException($"frame {index} has no place here");
        }
    }

    /// <summary>
    /// Refused links close too, so Part also gets links that were never in World.Links.
    /// </summary>
    protected override void Ended(GateLink link) => World.Post(() => World.Part(link));

    private void Admit(GateLink link, ConnectServerReq request)
    {
        string? account = sessions.AccountOf(request.Token.ToByteArray());
        // His session may be older than his ban.
        if (account is not null && World.Accounts.Banned([account]).Length > 0)
            account = null;
        World.Post(() =>
        {
            // The latest login counts, also when every place is taken.
            if (account is not null)
                World.SendHome(account);
            // With 100 places, an address with 11 or more links loses its latest one, unless the
            // newcomer shares that address. Otherwise WhoLeaves looks for links without an
            // account, and Admit adds none of those.
            if (account is not null && World.Links.Count >= mostPlayers
                && WhoLeaves(World.Links, mostPlayers, link.From) is { } last)
                World.SendHome(last, "too many have come from his address");
            // The links are counted again, since sending somebody home may have freed a place.
            var answer = account is null ? ConnectServerResp.Types.RespType.ConnectRefused
                : World.Links.Count >= mostPlayers ? ConnectServerResp.Types.RespType.Busy
                : ConnectServerResp.Types.RespType.Connected;
            link.Send(GateFrame.Connected, new ConnectServerResp { Type = answer });
            if (answer != ConnectServerResp.Types.RespType.Connected)
            {
                // The answer must be sent before this: End lets it go out, but drops whatever is
                // said later.
                link.End();
                return;
            }
            link.Account = account;
            World.Links.Add(link);
            link.Send(GateFrame.CreateEntity, Entity("ClientAccount"));
            link.Call("OnQueueFinishedNotify");
        });
    }

    public static ChannelEntityInfo Entity(string type) =>
        new() { Type = ByteString.CopyFromUtf8(type), EntityId = ByteString.CopyFromUtf8("1") };

    /// <summary>
    /// Messages come in three forms, and at any time: packed before the character is there, plain after, or as a call.
    /// </summary>
    private void Read(GateLink link, EntityMessage message)
    {
        ReadOnlySpan<byte> parameters = message.Parameters.Span;
        // A missing name counts as an empty one; names other than UnboundMethod are dropped
        // without an error.
        string method = message.HasMethodName ? message.MethodName.ToStringUtf8() : "";
        uint id;
        byte[] body;
        if (method.Length == 0)
        {
            if (parameters.Length < 4)
                throw new InvalidDataException("a message without an id");
            // The bytes 05 01 00 00 08 give id 261 and the body 08; four bytes alone give an empty
            // body.
            id = BinaryPrimitives.ReadUInt32LittleEndian(parameters);
            body = parameters[4..].ToArray();
        }
        else if (method == UnboundMethod)
        {
            var values = new MiniPack.Reader(parameters.ToArray(), 0);
            id = Convert.ToUInt32(values.Read(), null);
            body = values.Read() as byte[] ?? [];
        }
        else
            return;
        // Receive has already renewed LastHeard, so the world needn't be troubled.
        if (id == MessageId.Heartbeat)
            return;
        World.Post(() =>
        {
            // Whoever was sent home has nothing more to say.
            if (World.Links.Contains(link))
                requests.Run(link, id, body);
        });
    }
}
