namespace Vantor.Client.Tests;

/// <summary>A player who stands in the world of a scripted server.</summary>
public sealed class ScriptedWorld : IAsyncLifetime
{
    internal ScriptedServer Server { get; } = new();
    internal GameClient Client { get; private set; } = null!;

    /// <summary>Everything that the client has said since the last time.</summary>
    internal List<ScriptedServer.Heard> Heard()
    {
        const uint LastWord = 0;
        Client.SendGameBytes(LastWord, []);
        var said = new List<ScriptedServer.Heard>();
        while (Server.Take() is { Id: not LastWord } heard)
            said.Add(heard);
        return said;
    }

    /// <summary>All news, once there are as many as expected.</summary>
    internal List<string> News(int count, bool withBody = false)
    {
        var news = new List<string>();
        SpinWait.SpinUntil(() =>
        {
            while (Client.Inbox.TryDequeue(out ClientEvent? e))
                news.Add(withBody ? $"{e}: {Convert.ToHexString(e.Body)}" : $"{e}");
            return news.Count >= count;
        }, ScriptedServer.Limit);
        return news;
    }

    public async Task InitializeAsync() => Client = await Server.EnterAsync();

    public Task DisposeAsync()
    {
        Client.Dispose();
        Server.Dispose();
        return Task.CompletedTask;
    }
}
