namespace Vantor.Client.Tests;

public class InboxTests
{
    private readonly EventInbox _inbox = new();

    [Fact]
    public async Task Everybody_who_waits_gets_the_news_and_so_does_the_game()
    {
        using EventInbox.Waiter one = _inbox.Expect(e => e.IsGame(5)), two = _inbox.Expect(e => e.Kind == ClientEventKind.Game),
            other = _inbox.Expect(e => e.IsGame(6));
        var news = new ClientEvent(ClientEventKind.Game) { MsgId = 5 };
        _inbox.Add(news);

        Assert.Same(news, await one.WaitAsync(ScriptedServer.Limit));
        Assert.Same(news, await two.WaitAsync(ScriptedServer.Limit));
        await Assert.ThrowsAsync<TimeoutException>(() => other.WaitAsync(TimeSpan.Zero));
        Assert.True(_inbox.TryDequeue(out ClientEvent? queued));
        Assert.Same(news, queued);
        Assert.False(_inbox.TryDequeue(out _));
    }

    [Fact]
    public async Task A_failure_ends_every_wait_but_not_the_news()
    {
        using EventInbox.Waiter before = _inbox.Expect(_ => true);
        _inbox.Fail(new IOException("gone"));
        using EventInbox.Waiter after = _inbox.Expect(_ => true);

        Assert.Equal("gone", (await Assert.ThrowsAsync<IOException>(() => before.WaitAsync(ScriptedServer.Limit))).Message);
        Assert.Equal("gone", (await Assert.ThrowsAsync<IOException>(() => after.WaitAsync(ScriptedServer.Limit))).Message);
        _inbox.Add(new ClientEvent(ClientEventKind.Disconnect) { Name = "game" });
        Assert.True(_inbox.TryDequeue(out _));
    }
}
