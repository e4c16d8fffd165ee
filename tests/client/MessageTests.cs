/*
 * Drives a GameClient against a scripted server and checks which task or inbox entry each incoming
 * frame ends up in. A test sets Server.Reply to decide what a request gets back (null leaves it
 * open), or sends something unasked with Push and Frame. It then compares the Answer of the
 * awaited call with the news drained from Client.Inbox. An answer appears in both places, which is
 * why expected news also lists replies. Some tests enter with a client of their own, whose inbox
 * they read directly.
 */
using Google.Protobuf;
using Halden.Proto;
using Proxa;

namespace Vantor.Client.Tests;

/// <summary>How messages, answers and news find their way once a player is in the world.</summary>
public sealed class MessageTests : IAsyncLifetime
{
    private const uint RemoveBuff = 31332;

    /// <summary>
    /// xUnit makes a new instance of the class for every test, so scripts, connections and unread
    /// news do not carry over from one test to the next.
    /// </summary>
    private readonly ScriptedWorld _world = new();

    private ScriptedServer Server => _world.Server;
    private GameClient Client => _world.Client;

    public Task InitializeAsync() => _world.InitializeAsync();

    public Task DisposeAsync() => _world.DisposeAsync();

    /// <summary>
    /// The result is the last 32 bits of the first varint in field 1. In the fourth row 0A0178 and
    /// 0D0000803F are field 1 too, but as bytes and as a fixed32, and 1009 is field 2, so 0807
    /// gives 7. The last row holds 2^32 + 5 and is cut to 5. Without such a field the result is 0.
    /// </summary>
    [Theory]
    [InlineData("0805", 5)]
    [InlineData("", 0)]
    [InlineData("1005", 0)]
    [InlineData("0A01780D0000803F10090807", 7)]
    [InlineData("08FFFFFFFFFFFFFFFFFF01", -1)]
    [InlineData("088580808010", 5)]
    public void The_first_number_of_a_reply_is_its_result(string hex, int code) =>
        Assert.Equal(code, GameClient.ResultField(Convert.FromHexString(hex)));

    /// <summary>
    /// A refusal with code 0 has to come out as -1, because 0 is also the result of a reply that
    /// carries no number.
    /// </summary>
    [Theory]
    [InlineData(1234, 1234)]
    [InlineData(0, -1)]
    public async Task A_refusal_names_its_request_and_its_reasons(int code, int expected)
    {
        var refusal = new APIErrorMsg
        {
            ErrorCode = code, OriginMsgId = RemoveBuff,
            ErrorParams = { new ErrorParam { ParamValue = { "a", "b" } }, new ErrorParam { ParamValue = { "c" } } }
        };
        Server.Reply = _ =>
        {
            // Another request's refusal, and one that nobody can read, are no answer to this one.
            Server.Push(99999, new APIErrorMsg { ErrorCode = 1, OriginMsgId = 31333 }.ToByteArray());
            Server.Push(99999, 0x08);
            return (99999, refusal.ToByteArray());
        };

        Answer answer = await Client.RemoveBuffAsync(1);

        Assert.Equal((expected, null, "a b c"), (answer.Code, answer.Body, string.Join(' ', answer.ErrorParams)));
        // All three frames are news as well, the two that answered nothing and the one that did.
        Assert.Equal(["game 99999", "game 99999", "game 99999"], News(3));
    }

    [Fact]
    public async Task Requests_leave_at_once_and_have_their_answers_in_their_order()
    {
        Server.Reply = _ => null;
        // Building the array runs the lazy Select to its end, so the three requests are out before
        // the mount is asked for.
        Task<Answer>[] asked = [.. Enumerable.Range(0, 3).Select(_ => Client.RemoveBuffAsync(1))];
        Task<Answer> mount = Client.SetMountAsync(1, KraeRiderType.System);
        Assert.Equal([RemoveBuff, RemoveBuff, RemoveBuff, 32743u],
            [Server.Take().Id, Server.Take().Id, Server.Take().Id, Server.Take().Id]);

        Server.Push(RemoveBuff, 0x08, 1);
        // A refusal takes the turn of the oldest open request with the id it names. Here the first
        // is already answered, so code 2 belongs to the second, and the 3 that follows to the
        // third.
        Server.Push(99999, new APIErrorMsg { ErrorCode = 2, OriginMsgId = RemoveBuff }.ToByteArray());
        Server.Push(RemoveBuff, 0x08, 3);
        Assert.Equal([1, 2, 3], (await Task.WhenAll(asked)).Select(answer => answer.Code));
        Server.Push(32743);
        Assert.True((await mount).Ok);
    }

    [Fact]
    public async Task The_end_of_the_connection_ends_every_wait()
    {
        Server.Reply = _ => null;
        Task<Answer> waiting = Client.RemoveBuffAsync(1);
        // Taking the request first makes sure that it has reached the server, so the hang-up meets
        // a wait that is under way.
        Server.Take();
        Server.HangUp();

        Assert.Equal("the game server closed the connection", (await Assert.ThrowsAsync<IOException>(() => waiting)).Message);
        // Calls made after the end fail with another message than the wait it interrupted.
        // Task.Run gives Revive the shape of a task, so that its exception can be awaited like the
        // others.
        foreach (Func<Task> late in (Func<Task>[])[Client.RefreshGuildAsync, () => Client.JoinChatAsync("4_1"),
            () => Task.Run(Client.Revive)])
            Assert.Equal($"connection to {Server.Gates} is closed", (await Assert.ThrowsAsync<IOException>(late)).Message);
        // WaitAsync would throw a TimeoutException at the limit, so an IOException proves that the
        // inbox itself gave up waiting.
        await Assert.ThrowsAsync<IOException>(() => Client.Inbox.Expect(_ => true).WaitAsync(ScriptedServer.Limit));
        Assert.Equal(["Disconnect game"], News(1));
        // The services have a gate of their own.
        Assert.Equal(0, await Client.FindRoleAsync("Bo"));
    }

    [Fact]
    public async Task Silence_is_told_and_a_late_answer_is_only_news()
    {
        using GameClient client = await Server.EnterImpatientAsync(TimeSpan.FromSeconds(3));
        Server.Reply = _ => null;
        Assert.Equal("the server did not answer in time",
            (await Assert.ThrowsAsync<TimeoutException>(() => client.RemoveBuffAsync(1))).Message);

        Server.Push(RemoveBuff);
        // The next request must not leave before the late answer has been read, or it could take
        // that answer, whose empty body means 0, in place of its own 5.
        Assert.True(SpinWait.SpinUntil(() => client.Inbox.TryDequeue(out _), ScriptedServer.Limit));

        // Whoever waited in vain takes nobody's answer.
        Server.Reply = heard => (heard.Id, [0x08, 5]);
        Assert.Equal(5, (await client.RemoveBuffAsync(1)).Code);
    }

    /// <summary>It may still be carried out: two would be paid, and the second would take the answer of the first.</summary>
    [Fact]
    public async Task Beside_an_order_without_an_answer_no_other_of_its_kind_goes_out()
    {
        using GameClient client = await Server.EnterImpatientAsync(TimeSpan.FromSeconds(3));
        Server.Reply = heard => heard.Id == RemoveBuff ? (heard.Id, []) : null;
        Assert.Equal("the server did not answer in time",
            (await Assert.ThrowsAsync<TimeoutException>(() => client.BidAsync(9, 500, false))).Message);
        Assert.Equal("The last order has not been answered yet.",
            (await Assert.ThrowsAsync<InvalidOperationException>(() => client.BidAsync(9, 600, false))).Message);
        // Another kind of request still passes. The server then hears one bid followed directly by
        // this request, which shows that the second bid was stopped before it was sent.
        Assert.True((await client.RemoveBuffAsync(1)).Ok);
        uint bid = Server.Take().Id;
        Assert.Equal(RemoveBuff, Server.Take().Id);

        Server.Reply = heard => (heard.Id, [0x08, 5]);
        // The late answer lifts the block, but the client reads it in its own time, hence the
        // repeated tries below. It has an empty body, so the 5 at the end can only be the answer
        // to the new bid.
        Server.Push(bid);
        Answer? next = null;
        while (next is null)
        {
            try
            {
                next = await client.BidAsync(9, 600, false);
            }
            catch (InvalidOperationException)
            {
                // The answer is still on its way.
            }
        }
        Assert.Equal(5, next.Value.Code);
    }

    /// <summary>
    /// Each row holds the frame's index, its message and the news as text and body, where an empty
    /// text means no news. In an entity message without a method name the first four bytes are the
    /// id, lowest byte first: 0100000007 is id 1 with body 07. A method name that is set, even to
    /// nothing, makes it an Rpc that keeps all its bytes. The row of 400 digits has a body of 200
    /// bytes, too long for a length of one byte.
    /// </summary>
    public static TheoryData<ushort, IMessage, string> Frames => new()
    {
        { 2, new EntityMessage { Parameters = Bytes("0100000007") }, "game 1: 07" },
        { 2, new EntityMessage { Parameters = Bytes("01000000" + new string('7', 400)) }, "game 1: " + new string('7', 400) },
        { 2, new EntityMessage { Index = 3, Parameters = Bytes("0100000007") }, "game 1: 07" },
        { 2, new EntityMessage { MethodName = ByteString.Empty, Parameters = Bytes("C3") }, "Rpc : C3" },
        { 4, new ChannelEntityInfo { Type = ByteString.CopyFromUtf8("ClientSoul"), EntityId = Bytes("01") },
            "Entity ClientSoul: 01" },
        { 5, new DisconnectClientInfo { Reason = 3 }, "Disconnect kicked: 0803" },
        { 35, new MsPush { Service = "MailService", Method = "newMailNotice", Params = Bytes("C0") },
            "MicroPush MailService.newMailNotice: C0" },
        { 10, new EncryptToken { Token = 1 }, "" },
        { 11, new Halden.Proto.Void(), "" },
        { 12, new ClientRemoveBuffReq(), "" },
    };

    [Theory]
    [MemberData(nameof(Frames))]
    public async Task Each_frame_is_told_once_unless_it_is_for_nobody(ushort index, IMessage message, string expected)
    {
        Server.Frame(index, message.ToByteArray());
        // Its answer comes behind the frame, so what there is to tell has been told. The key has not changed either.
        await Client.RemoveBuffAsync(1);

        string[] all = expected.Length == 0 ? [$"game {RemoveBuff}: 0805"] : [expected, $"game {RemoveBuff}: 0805"];
        // Both sides are sorted, so the order of the two news is not part of the check.
        Assert.Equal(all.Order(), News(all.Length, withBody: true).Order());
    }

    [Fact]
    public async Task Noise_ends_a_connection_at_most()
    {
        // The fixed seed repeats the same noise in each run, so a failure can be reproduced.
        var random = new Random(5);
        for (int round = 0; round < 30; round++)
        {
            using GameClient client = await Server.EnterAsync();
            for (int i = 0; i < 50; i++)
            {
                byte[] noise = new byte[random.Next(40)];
                random.NextBytes(noise);
                try
                {
                    // The upper bound is exclusive, so the indexes run from 1 to 12. Writing fails
                    // with an IOException once the client has given up the connection, which is
                    // allowed here.
                    Server.Frame((ushort)random.Next(1, 13), noise);
                }
                catch (IOException)
                {
                    break;
                }
            }
            Server.HangUp();
            // Whatever the noise produced is dequeued and dropped until the news named game turns
            // up, as in "Disconnect game". A client that hung or died without telling would run
            // into the limit.
            Assert.True(SpinWait.SpinUntil(() => client.Inbox.TryDequeue(out ClientEvent? e)
                && e.Name == "game", ScriptedServer.Limit));
        }
    }

    private static ByteString Bytes(string hex) => ByteString.CopyFrom(Convert.FromHexString(hex));

    /// <summary>All news, once there are as many as expected.</summary>
    private List<string> News(int count, bool withBody = false)
    {
        var news = new List<string>();
        // Reaching the limit does not throw: the list comes back short and the caller's assertion
        // shows what did arrive. The inner loop empties the inbox, so the list can also be longer
        // than count, which reveals news told twice.
        SpinWait.SpinUntil(() =>
        {
            while (Client.Inbox.TryDequeue(out ClientEvent? e))
                news.Add(withBody ? $"{e}: {Convert.ToHexString(e.Body)}" : $"{e}");
            return news.Count >= count;
        }, ScriptedServer.Limit);
        return news;
    }
}
