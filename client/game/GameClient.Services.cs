/*
 * Sends calls to the services behind the micro gate and reads the loosely typed values that come
 * back. CallMicroAsync files a waiting entry under a fresh request number, sends the call and
 * waits; OnServiceReply, run from the connection's frames, finds the entry by that number and
 * completes it. Both touch the shared table under its lock. AskAsync adds the unpacking of the
 * reply, and the small readers at the end turn its values into defaults instead of throwing when a
 * type is unexpected.
 */
using System.Globalization;
using System.Text;
using Google.Protobuf;
using Halden.Proto;

namespace Vantor.Client.Game;

/// <summary>Calls to the services behind the micro gate, and the patient readers of their replies.</summary>
public sealed partial class GameClient
{
    private readonly Dictionary<ulong, TaskCompletionSource<byte[]>> _pendingMicro = [];
    private ulong _nextRid;

    public async Task<byte[]> CallMicroAsync(string service, string method, object? argument)
    {
        ClientChannel micro = _micro ?? throw new InvalidOperationException("the micro gate is not connected yet");
        var reply = new TaskCompletionSource<byte[]>(TaskCreationOptions.RunContinuationsAsynchronously);
        ulong rid;
        lock (_pendingMicro)
        {
            // One lock covers both the counter and the table, so parallel calls can't share a
            // number. The entry must stand before the send, or a quick reply would find nobody
            // waiting.
            rid = ++_nextRid;
            _pendingMicro[rid] = reply;
        }
        try
        {
            micro.Send(GateFrame.ServiceCall, new MsRequest
            {
                Rid = rid,
                Service = service,
                Method = method,
                Params = UnsafeByteOperations.UnsafeWrap(MiniPack.Serialize(argument)),
            });
            return await reply.Task.WaitAsync(Timeout).ConfigureAwait(false);
        }
        catch (TimeoutException)
        {
            throw new TimeoutException($"{service}.{method} did not answer");
        }
        finally
        {
            // Needed when the send fails or the wait times out; after a reply the entry is already
            // gone. A reply that comes later finds no entry and is dropped.
            lock (_pendingMicro)
                _pendingMicro.Remove(rid);
        }
    }

    private async Task<object?> AskAsync(string service, string method, object? argument) =>
        MiniPack.Deserialize(await CallMicroAsync(service, method, argument).ConfigureAwait(false));

    private void OnServiceReply(MsResponse response)
    {
        TaskCompletionSource<byte[]>? waiting;
        lock (_pendingMicro)
            _pendingMicro.Remove(response.Rid, out waiting);
        // Completed outside the lock; the caller's continuation doesn't run on this thread,
        // because the source was made with RunContinuationsAsynchronously.
        waiting?.TrySetResult(response.Params.ToByteArray());
    }

    internal static string Text(object? value) => value switch
    {
        null => "",
        string text => text,
        byte[] bytes => Encoding.UTF8.GetString(bytes),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };

    /// <summary>
    /// Fractions are cut off (2.9 gives 2), and a ulong beyond the range of long wraps: its highest
    /// value gives -1.
    /// </summary>
    public static long Long(object? value) => value switch
    {
        long number => number,
        ulong number => unchecked((long)number),
        int number => number,
        double number => (long)number,
        string text => text.AsLong() ?? 0,
        _ => 0,
    };

    internal static bool Truthy(object? value) => value switch
    {
        bool truth => truth,
        long number => number != 0,
        ulong number => number != 0,
        string text => text is "1" or "true",
        _ => false,
    };

    /// <summary>Player ids from a list that holds them plainly or as maps with a "uid".</summary>
    internal static List<long> Uids(object? list)
    {
        var ids = new List<long>();
        foreach (object? element in list as object?[] ?? [])
        {
            long id = Long(element is Dictionary<object, object?> ? MiniPack.Get(element, "uid") : element);
            // Zero is also what Long gives for an unreadable value, so neither becomes an id.
            if (id != 0)
                ids.Add(id);
        }
        return ids;
    }

    internal static bool Ok(object? reply) => MiniPack.Get(reply, "Ret") is object?[] and [true, ..];

    /// <summary>
    /// The reason is the second element: [false, "full"] gives "full", [false] alone gives
    /// "refused".
    /// </summary>
    internal static string RetError(object? reply) =>
        MiniPack.Get(reply, "Ret") is object?[] and [_, var why, ..] ? Text(why) : "refused";
}
