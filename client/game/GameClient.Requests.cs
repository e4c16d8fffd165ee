using System.Buffers.Binary;
using System.Diagnostics;
using System.Runtime.CompilerServices;
using Google.Protobuf;
using Halden.Proto;
using Proxa;

namespace Vantor.Client.Game;

/// <summary>Game messages and the requests that wait for their answers.</summary>
public sealed partial class GameClient
{
    private static readonly ByteString UnboundMethod = ByteString.CopyFromUtf8("EZAdaptorCS");

    /// <summary>How many requests of each id still wait for an answer.</summary>
    private readonly Dictionary<uint, int> _open = [];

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
    public async Task<Answer> RequestAsync(uint msgId, IMessage message)
    {
        int ahead = 0, seen = 0, over = 0;
        ClientEvent? latest = null;
        var heard = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        try
        {
            using EventInbox.Waiter own = Inbox.Expect(IsOwn, () => ahead = CountOpen(msgId, 1) - 1);
            long asked = Stopwatch.GetTimestamp();
            SendGame(msgId, message);
            await Within(Timeout, Task.WhenAny(heard.Task, own.Done.Task));
            // Whoever was slow with the first one is so with the next, and while they come his own may be among them.
            TimeSpan patience = Stopwatch.GetElapsedTime(asked) + Timeout / 20;
            for (ClientEvent? known = null; !own.Done.Task.IsCompleted && latest != known;)
            {
                known = latest;
                await Within(patience, own.Done.Task);
            }
            // One of them got no answer, and so the last one that came is this one's.
            ClientEvent answer = own.Done.Task.IsCompleted || latest is null
                ? await own.WaitAsync(TimeSpan.Zero).ConfigureAwait(false)
                : latest;
            return answer.MsgId == MessageId.Error
                ? ReadRefusal(answer.Body)
                : new Answer(ResultField(answer.Body), answer.Body);
        }
        finally
        {
            End();
        }

        // Nothing but their order tells the answers to requests of one id apart.
        bool IsOwn(ClientEvent e)
        {
            if (!e.IsGame(msgId) && !(e.IsGame(MessageId.Error) && ErrorOrigin(e.Body) == msgId))
                return false;
            latest = e;
            heard.TrySetResult();
            if (seen++ != ahead)
                return false;
            // Whoever asks from now on doesn't wait behind this one, however late it is read.
            End();
            return true;
        }

        // No clock runs on behind an answer that has come.
        static ConfiguredTaskAwaitable Within(TimeSpan limit, Task news) =>
            news.WaitAsync(limit).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);

        void End()
        {
            if (Interlocked.Exchange(ref over, 1) == 0)
                CountOpen(msgId, -1);
        }
    }

    private int CountOpen(uint msgId, int change)
    {
        lock (_open)
            return _open[msgId] = _open.GetValueOrDefault(msgId) + change;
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
        return new Answer(unchecked((int)error.ErrorCode), null,
            [.. error.ErrorParams.SelectMany(entry => entry.ParamValue)]);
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
