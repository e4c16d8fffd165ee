/*
 * Checks how incoming frames become events and how the inbox hands them out. The table test sends
 * one raw frame through the scripted server, then makes a call whose answer marks the point by
 * which the frame's own event must have come. The other tests use an EventInbox directly: an event
 * goes to each matching waiter and also into the queue, and a failure ends the waiters but leaves
 * the queue working.
 */
using Google.Protobuf;
using Halden.Proto;
using Proxa;

namespace Vantor.Client.Tests;

public class InboxTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private readonly EventInbox _inbox = new();

    /// <summary>
    /// A message to an entity without a method name begins with its number in four bytes, lowest
    /// first, so 01000000 and 07 become message 1 with body 07. Setting the name, even to nothing,
    /// makes it an Rpc and leaves the body whole. An empty last column means that no event may
    /// come.
    /// </summary>
    public static readonly Rows<(ushort Index, IMessage Frame, string Told)> Frames = new()
    {
        (2, new EntityMessage { Parameters = Bytes("0100000007") }, "game 1: 07"),
        (2, new EntityMessage { Parameters = Bytes("01000000" + new string('7', 400)) }, "game 1: " + new string('7', 400)),
        (2, new EntityMessage { Index = 3, Parameters = Bytes("0100000007") }, "game 1: 07"),
        (2, new EntityMessage { MethodName = ByteString.Empty, Parameters = Bytes("C3") }, "Rpc : C3"),
        (4, new ChannelEntityInfo { Type = ByteString.CopyFromUtf8("ClientSoul"), EntityId = Bytes("01") },
            "Entity ClientSoul: 01"),
        (5, new DisconnectClientInfo { Reason = 3 }, "Disconnect kicked: 0803"),
        (35, new MsPush { Service = "MailService", Method = "newMailNotice", Params = Bytes("C0") },
            "MicroPush MailService.newMailNotice: C0"),
        (10, new EncryptToken { Token = 1 }, ""),
        (11, new Halden.Proto.Void(), ""),
        (12, new ClientRemoveBuffReq(), ""),
    };

    [Theory, MemberData(nameof(Frames))]
    public async Task Each_frame_is_told_once_unless_it_is_for_nobody(Words row)
    {
        var (index, frame, told) = Frames[row];
        world.Server.Frame(index, frame.ToByteArray());
        // Its answer comes behind the frame, so what there is to tell has been told. The key has not changed either.
        await world.Client.RemoveBuffAsync(1);

        const string Answer = "game 31332: 0805";
        string[] all = told.Length == 0 ? [Answer] : [told, Answer];
        // Both sides are sorted, so the test asks which events came and how often, not in which
        // order.
        Assert.Equal(all.Order(), world.News(all.Length, withBody: true).Order());
    }

    [Fact]
    public async Task Everybody_who_waits_gets_the_news_and_so_does_the_game()
    {
        using EventInbox.Waiter one = _inbox.Expect(e => e.IsGame(5)), two = _inbox.Expect(e => e.Kind == ClientEventKind.Game),
            other = _inbox.Expect(e => e.IsGame(6));
        var news = new ClientEvent(ClientEventKind.Game) { MsgId = 5 };
        _inbox.Add(news);

        Assert.Same(news, await one.WaitAsync(ScriptedServer.Limit));
        Assert.Same(news, await two.WaitAsync(ScriptedServer.Limit));
        // Zero time is enough: the event was added before, so a waiter that matched it would
        // already have it.
        await Assert.ThrowsAsync<TimeoutException>(() => other.WaitAsync(TimeSpan.Zero));
        Assert.True(_inbox.TryDequeue(out ClientEvent? queued));
        Assert.Same(news, queued);
        Assert.False(_inbox.TryDequeue(out _));
    }

    [Fact]
    public async Task A_failure_ends_every_wait_but_not_the_news()
    {
        using EventInbox.Waiter before = _inbox.Expect(_ => true);
        // The failure must reach the waiter that exists and also one opened later, which would
        // otherwise wait for news that can't come.
        _inbox.Fail(new IOException("gone"));
        using EventInbox.Waiter after = _inbox.Expect(_ => true);

        Assert.Equal("gone", (await Assert.ThrowsAsync<IOException>(() => before.WaitAsync(ScriptedServer.Limit))).Message);
        Assert.Equal("gone", (await Assert.ThrowsAsync<IOException>(() => after.WaitAsync(ScriptedServer.Limit))).Message);
        _inbox.Add(new ClientEvent(ClientEventKind.Disconnect) { Name = "game" });
        Assert.True(_inbox.TryDequeue(out _));
    }

    private static ByteString Bytes(string hex) => ByteString.CopyFrom(Convert.FromHexString(hex));
}
