using System.Buffers.Binary;
using Google.Protobuf;
using Halden.Proto;
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>What the server says to a player, in the forms of the game gate.</summary>
public static class GameMessages
{
    public static void Send(this GateLink link, uint id, IMessage message) => link.SendBytes(id, message.ToByteArray());

    public static void SendBytes(this GateLink link, uint id, ReadOnlySpan<byte> message) =>
        link.Send(GateFrame.EntityMessageIn, Pack(id, message));

    /// <summary>The body of a message's frame, the same for everybody who gets it.</summary>
    public static byte[] Pack(uint id, ReadOnlySpan<byte> message)
    {
        byte[] parameters = new byte[4 + message.Length];
        BinaryPrimitives.WriteUInt32LittleEndian(parameters, id);
        message.CopyTo(parameters.AsSpan(4));
        return new EntityMessage { Parameters = UnsafeByteOperations.UnsafeWrap(parameters) }.ToByteArray();
    }

    /// <summary>Calls a method of the client.</summary>
    public static void Call(this GateLink link, string method, params object?[] values) =>
        link.Send(GateFrame.EntityMessageIn, new EntityMessage
        {
            MethodName = ByteString.CopyFromUtf8(method),
            Parameters = UnsafeByteOperations.UnsafeWrap(MiniPack.SerializeAll(values)),
        });

    /// <summary>Refuses a request, with what the text of the refusal speaks of.</summary>
    public static void Refuse(this GateLink link, uint request, int code, params string[] about)
    {
        var error = new APIErrorMsg { ErrorCode = code, OriginMsgId = request };
        foreach (string value in about)
            error.ErrorParams.Add(new ErrorParam { ParamValue = { value } });
        link.Send(MessageId.Error, error);
    }

    /// <summary>Answers for several things at once. No game looks among the results for the refusal of a single one.</summary>
    public static void Answer(this GateLink link, uint request, IMessage reply, IEnumerable<int> results)
    {
        if (results.ToArray() is [not 0 and var why])
            link.Refuse(request, why);
        else
            link.Send(request, reply);
    }
}
