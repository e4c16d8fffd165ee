using System.Buffers.Binary;
using System.Collections.Concurrent;
using Google.Protobuf;
using Halden.Proto;
using Proxa;

namespace Vantor.Client.Game;

/// <summary>Game messages and the requests that wait for their answers.</summary>
public sealed partial class GameClient
{
    private static readonly ByteString UnboundMethod = ByteString.CopyFromUtf8("EZAdaptorCS");

    /// <summary>The latest order of an id that nobody waits for any more, until its answer comes or can't come.</summary>
    private readonly ConcurrentDictionary<uint, Task> _late = [];

    /// <summary>Sends a message without waiting for anything.</summary>
    public void SendGameBytes(uint msgId, byte[] message)
    {
        var envelope = new EntityMessage();
        if (_avatarBound)
        {
            byte[] parameters = new byte[4 + message.Length];
            BinaryPrimitives.WriteUInt32LittleEndian(parameters, msgId);
            message.CopyTo(parameters, 4);
            envelope.Parameters = UnsafeByteOperations.UnsafeWrap(parameters);
        }
        else
        {
            envelope.MethodName = UnboundMethod;
            envelope.Parameters = UnsafeByteOperations.UnsafeWrap(MiniPack.SerializeAll(msgId, message));
        }
        OpenGame.Send(GateFrame.EntityMessage, envelope);
    }

    public void SendGame(uint msgId, IMessage message) => SendGameBytes(msgId, message.ToByteArray());

    /// <summary>Calls a method of the player's entity on the server.</summary>
    public void SendRpc(string method, params object?[] arguments) => OpenGame.Send(GateFrame.EntityMessage, new EntityMessage
    {
        MethodName = ByteString.CopyFromUtf8(method),
        Parameters = UnsafeByteOperations.UnsafeWrap(MiniPack.SerializeAll(arguments)),
    });

    /// <summary>
    /// Asks and waits for the reply, or for the refusal that names the request. A refusal is an answer, not an exception.
    /// </summary>
    public Task<Answer> RequestAsync(uint msgId, IMessage message) => RequestAsync(msgId, message, Timeout);

    /// <summary>
    /// The same for what costs or gives something. An order without an answer may still be carried out: no other of its id goes
    /// out beside it.
    /// </summary>
    public async Task<Answer> OrderAsync(uint msgId, IMessage message)
    {
        if (_late.TryGetValue(msgId, out Task? last) && !last.IsCompleted)
            throw new InvalidOperationException("The last order has not been answered yet.");
        Task<Answer> order = RequestAsync(msgId, message, TimeSpan.FromMilliseconds(SharedRules.AbsenceMs));
        try
        {
            return await order.WaitAsync(Timeout).ConfigureAwait(false);
        }
        catch (TimeoutException)
        {
            _late[msgId] = order;
            // Nobody waits for its end any more, and it may be a failure.
            _ = order.ContinueWith(late => late.Exception, TaskContinuationOptions.OnlyOnFaulted);
            throw new TimeoutException(EventInbox.TooLate);
        }
    }

    private async Task<Answer> RequestAsync(uint msgId, IMessage message, TimeSpan patience)
    {
        // Nothing but their order tells the answers to requests of one id apart.
        using EventInbox.Waiter own = Inbox.Expect(
            e => e.IsGame(msgId) || (e.IsGame(MessageId.Error) && ErrorOrigin(e.Body) == msgId), inTurn: true);
        SendGame(msgId, message);
        ClientEvent answer = await own.WaitAsync(patience).ConfigureAwait(false);
        return answer.MsgId == MessageId.Error
            ? ReadRefusal(answer.Body)
            : new Answer(ResultField(answer.Body), answer.Body);
    }

    /// <summary>Asks for something to read. Any normal reply counts as success: the caller reads the result inside it.</summary>
    public async Task<(Answer Answer, T? Reply)> QueryAsync<T>(uint msgId, IMessage message) where T : class, IMessage, new()
    {
        Answer answer = await RequestAsync(msgId, message).ConfigureAwait(false);
        return answer.Body is { } body ? (answer.WithCode(0), Proto.Decode<T>(body)) : (answer, null);
    }

    /// <summary>The result code of a reply: its first field, when that is a number.</summary>
    public static int ResultField(byte[] reply)
    {
        var input = new CodedInputStream(reply);
        uint tag;
        while ((tag = input.ReadTag()) != 0)
        {
            if (tag == WireFormat.MakeTag(1, WireFormat.WireType.Varint))
                return unchecked((int)input.ReadInt64());
            if (WireFormat.GetTagWireType(tag) == WireFormat.WireType.EndGroup)
                break;
            input.SkipLastField();
        }
        return 0;
    }

    private ClientChannel OpenGame => _game ?? throw new InvalidOperationException("the game gate is not connected yet");

    private static Answer ReadRefusal(byte[] body)
    {
        var error = Proto.Decode<APIErrorMsg>(body);
        int code = unchecked((int)error.ErrorCode);
        // Whatever the server means by it, a refusal is never a success.
        return new Answer(code == 0 ? -1 : code, null, [.. error.ErrorParams.SelectMany(entry => entry.ParamValue)]);
    }

    private static long ErrorOrigin(byte[] body)
    {
        try
        {
            return Proto.Decode<APIErrorMsg>(body).OriginMsgId;
        }
        catch (InvalidProtocolBufferException)
        {
            return -1;
        }
    }
}
