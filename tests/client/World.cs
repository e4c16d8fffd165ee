namespace Vantor.Client.Tests;

/// <summary>A player who stands in the world of a scripted server.</summary>
public sealed class World : IAsyncLifetime
{
    internal ScriptedServer Server { get; } = new();
    internal GameClient Client { get; private set; } = null!;

    public async Task InitializeAsync() => Client = await Server.EnterAsync();

    public Task DisposeAsync()
    {
        Client.Dispose();
        Server.Dispose();
        return Task.CompletedTask;
    }
}
