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

    public async Task InitializeAsync() => Client = await Server.EnterAsync();

    public Task DisposeAsync()
    {
        Client.Dispose();
        Server.Dispose();
        return Task.CompletedTask;
    }
}
