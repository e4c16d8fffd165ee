namespace OrrinKRAE.Bench;

/// <summary>Somebody in the world of a local server, and the game as he sees it.</summary>
public static class BenchWorld
{
    public static async Task<UiContext> ComeAsync(Host host, string address, string name)
    {
        GameDataStore data = await GameDataStore.LoadAsync(host.Files);
        var world = new WorldState(() => host.Clock.Real);
        var client = new GameClient(address, await GameClient.FetchGateKeyAsync(address));
        await client.LoginAsync(name, "secret");
        await client.EnterGateAsync();
        await client.CreateRoleAsync(name, 1000, 1, 701);
        await client.EnterWorldAsync(client.Roles[0].Id);
        var ui = new GameUi(host);
        return new UiContext
        {
            Ui = ui, Client = client, World = world, Data = data, Player = new PlayerController(client, world, host.Clock),
            View = new WorldView(host), Minimap = new Minimap(host.Files), Sound = new SoundPlayer(host, new Mixer()),
            Quests = new QuestDriverHost { Driver = new QuestDriver(client, world, data.Rules, host.Clock) },
            Clock = host.Clock, Settings = host.Settings, Messages = new Messages(host.Clock), Questions = new Dialogs(ui),
        };
    }

    /// <summary>Takes in what the server has told since.</summary>
    public static void Listen(UiContext game)
    {
        while (game.Client.Inbox.TryDequeue(out ClientEvent? news))
            game.World.Apply(news);
    }
}
