using System.Diagnostics;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>Somebody who plays without a picture: the client library, its world model, and some patience.</summary>
public sealed class Visitor : IDisposable
{
    /// <summary>How long a test waits for a fact. A busy machine takes its time.</summary>
    public static readonly TimeSpan Patience = TimeSpan.FromMinutes(1);

    private readonly Stopwatch _clock = Stopwatch.StartNew();

    private Visitor(GameClient client)
    {
        Client = client;
        World = new WorldState(() => Now);
    }

    public GameClient Client { get; }
    public WorldState World { get; }
    public List<WorldNotice> Seen { get; } = [];

    /// <summary>What was said to him.</summary>
    public IEnumerable<ChatNotice> Lines => Seen.OfType<ChatNotice>();

    /// <summary>By the clock of his world, in seconds.</summary>
    public double Now => _clock.Elapsed.TotalSeconds;

    /// <param name="patience">How long he waits for each answer; a minute when nothing is said.</param>
    public static async Task<Visitor> ComeAsync(string address, string name, string password = "secret",
        TimeSpan? patience = null)
    {
        string key = await GameClient.FetchGateKeyAsync(address);
        var visitor = new Visitor(new GameClient(address, key) { Timeout = patience ?? Patience });
        try
        {
            await visitor.EnterAsync(name, password);
        }
        catch
        {
            visitor.Dispose();
            throw;
        }
        return visitor;
    }

    /// <summary>Asks again and again until there is a place for him.</summary>
    public static async Task<Visitor> ComeWhenOpenAsync(string address, string name)
    {
        for (var waited = Stopwatch.StartNew(); ; await Task.Delay(100))
        {
            try
            {
                return await ComeAsync(address, name);
            }
            catch (Exception refusal) when (refusal is LoginRefusedException or IOException && waited.Elapsed < Patience)
            {
                // The server has not yet noticed that it has room.
            }
        }
    }

    private async Task EnterAsync(string name, string password)
    {
        await Client.LoginAsync(name, password);
        await Client.EnterGateAsync();
        if (Client.Roles.Count == 0)
            Assert.Equal(0, (await Client.CreateRoleAsync(name, 1000, 1, 701)).Result);
        while (Client.Inbox.TryDequeue(out _))
        {
        }
        await Client.EnterWorldAsync(Client.Roles[0].Id);
        // His figures come behind all his records.
        await UntilAsync(world => world.Self is not null && world.Player.Stats.ContainsKey(Attributes.Accuracy),
            "the world did not open");
    }

    /// <summary>Waits until his visit ends, and tells how.</summary>
    public async Task<string> EndAsync()
    {
        for (TimeSpan end = _clock.Elapsed + Patience; ; await Task.Delay(5))
        {
            while (Client.Inbox.TryDequeue(out ClientEvent? news))
            {
                if (news is { Kind: ClientEventKind.Disconnect, Name: not "micro" })
                    return news.Name;
            }
            Assert.True(_clock.Elapsed < end, "nobody tells him that it is over");
        }
    }

    /// <summary>Sends something, and gives the first refusal that comes.</summary>
    public async Task<long> RefusalAsync(Action ask)
    {
        using EventInbox.Waiter refused = Client.Inbox.Expect(e => e.IsGame(MessageId.Error));
        ask();
        return Proto.Decode<APIErrorMsg>((await refused.WaitAsync(Patience)).Body).ErrorCode;
    }

    /// <summary>Chooses his character once more, and gives the world as he is then told of it.</summary>
    public async Task<WorldState> ComeAgainAsync()
    {
        await Client.EnterWorldAsync(World.SelfId);
        var anew = new WorldState(() => Now);
        while (Client.Inbox.TryDequeue(out ClientEvent? news))
            anew.Apply(news);
        return anew;
    }

    /// <summary>The world with all that he has been told until now.</summary>
    public WorldState Look()
    {
        while (Client.Inbox.TryDequeue(out ClientEvent? news))
            World.Apply(news);
        return World;
    }

    /// <summary>Lives on until something is true.</summary>
    public async Task UntilAsync(Func<WorldState, bool> condition, string otherwise)
    {
        for (TimeSpan end = _clock.Elapsed + Patience; ;)
        {
            Look();
            while (World.Notices.TryDequeue(out WorldNotice? notice))
            {
                Seen.Add(notice);
                // The first one belongs to the entry itself.
                if (notice is SceneChangeNotice change && Seen.OfType<SceneChangeNotice>().Count() > 1)
                    await Client.LoadSceneAsync(change.Switch);
            }
            if (condition(World))
                return;
            Assert.True(_clock.Elapsed < end, otherwise);
            await Task.Delay(10);
        }
    }

    /// <summary>Stands about somewhere, with a step now and then, until something is true.</summary>
    public Task IdleUntilAsync(float x, float z, Func<WorldState, bool> condition, string otherwise)
    {
        TimeSpan next = TimeSpan.Zero;
        return UntilAsync(world =>
        {
            if (_clock.Elapsed >= next)
            {
                next = _clock.Elapsed + TimeSpan.FromSeconds(8);
                Client.Walk(x, world.Self!.Y, z, 0, stop: true);
            }
            return condition(world);
        }, otherwise);
    }

    /// <summary>Lives on until all of them are his friends: people introduce themselves after a moment.</summary>
    public async Task UntilFriendsAsync(params long[] people)
    {
        for (TimeSpan end = _clock.Elapsed + Patience; people.Except((await Client.FriendsAsync()).Friends).Any();
            await Task.Delay(100))
            Assert.True(_clock.Elapsed < end, $"not all of {string.Join(", ", people)} are friends");
    }

    /// <summary>Lets the server bring him to where a quest goes on.</summary>
    public async Task FollowAsync(long quest)
    {
        int before = World.SelfPlacedVersion;
        Client.TrackTeleport(quest);
        await UntilAsync(world => world.SelfPlacedVersion > before && world.Self is not null, "no way to the quest");
    }

    /// <summary>Goes to where a quest goes on, and has the talk that it asks for.</summary>
    public async Task TalkAsync(int quest, int dialogue, long npc)
    {
        await FollowAsync(quest);
        Client.FinishDialogue(dialogue, Nearest(WorldEntity.Npc, npc).Uid, 0, 0);
        await UntilAsync(_ => Status(quest) == TaskState.Finish, $"the talk for quest {quest} did not count");
    }

    /// <summary>Walks up to somebody in steps that legs can make.</summary>
    public async Task WalkToAsync(long npc)
    {
        const float Step = 2;
        WorldEntity to = Nearest(WorldEntity.Npc, npc);
        var (x, z) = (World.Self!.X, World.Self.Z);
        for (float far; (far = MathF.Sqrt((to.X - x) * (to.X - x) + (to.Z - z) * (to.Z - z))) > Step * 2;)
        {
            (x, z) = (x + (to.X - x) * Step / far, z + (to.Z - z) * Step / far);
            Client.Walk(x, World.Self.Y, z, 0, stop: true);
            await Task.Delay(430);
        }
    }

    /// <summary>Does what the first two quests ask for, and goes to where the third one leads.</summary>
    public async Task ReachMeadowAsync()
    {
        await TalkAsync(1, 3001, 2001);
        await Client.DeliverTaskAsync(1, 2001);
        await UntilAsync(_ => Status(2) == TaskState.Running, "no second quest");
        await TalkAsync(2, 3002, 2002);
        await Client.DeliverTaskAsync(2, 2002);
        await UntilAsync(_ => Status(3) == TaskState.Running, "no third quest");
        await FollowAsync(3);
    }

    /// <summary>Goes after a creature and strikes, until one of them is dead or it is enough.</summary>
    public async Task FightAsync(long uid, Func<bool> enough)
    {
        for (TimeSpan end = _clock.Elapsed + Patience; _clock.Elapsed < end && !enough()
            && World.Entities.TryGetValue(uid, out WorldEntity? alive) && !alive.Dead;)
        {
            var (x, y, z) = alive.PositionAt(double.MaxValue);
            Client.Walk(x, y, z, 0, stop: true);
            Client.CastSkill(1000001, uid, x, y, z, 0);
            await UntilAsync(_ => true, "");
            await Task.Delay(250);
        }
    }

    public WorldEntity Nearest(int kind, long template) =>
        World.Entities.Values.Where(entity => entity.Kind == kind && entity.TemplateId == template && !entity.Dead)
            .MinBy(entity => Math.Pow(entity.X - World.Self!.X, 2) + Math.Pow(entity.Z - World.Self.Z, 2))
            ?? throw new InvalidOperationException($"there is no {template} here");

    public bool Heard(string words) => Lines.Any(line => line.Text.Contains(words, StringComparison.Ordinal));

    public TaskState Status(long quest) => World.Player.Tasks.Value.Infos.GetValueOrDefault(quest)?.Status ?? default;

    public void Dispose() => Client.Dispose();
}
