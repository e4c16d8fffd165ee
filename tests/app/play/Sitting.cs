using System.Numerics;
using Google.Protobuf;
using Proxa;
using Sarvo.IM;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Somebody before his screens, and a server that grants all that he wishes.</summary>
public sealed class Sitting : IDisposable
{
    private readonly ScriptedWorld _world;
    private readonly List<string> _heard = [];

    /// <param name="plain">Before the plain windows.</param>
    public Sitting(ScriptedWorld world, GameDataStore data, bool plain = false)
    {
        _world = world;
        Server.Speaks.Set();
        Server.Reply = heard => (heard.Id, Grant.Answer(heard)?.ToByteArray() ?? []);
        foreach (var (service, reply) in Grant.Services)
            Server.Services[service] = reply;
        // What the last one has asked for is nothing that this one says, nor is what others were told news.
        Forget();
        while (world.Client.Inbox.TryDequeue(out _))
        {
        }
        Game = Desk.Game(world.Client, Life.Begin(), data);
        if (plain)
            PlainWindows();
        else
            Game.Get<Encounters>().Screens = new PeopleScreens(Game, null!);
    }

    public Desk Desk { get; } = new();

    public UiContext Game { get; }

    /// <summary>How he came to where he is.</summary>
    public Start? Place { get; set; }

    internal ScriptedServer Server => _world.Server;

    public void Dispose() => Desk.Dispose();

    /// <summary>What the server has heard by now, but for mere questions.</summary>
    public IReadOnlyList<string> Listen(params Wish[] wishes)
    {
        _heard.AddRange(_world.Heard().Where(word => !Asks(word, wishes)).Select(word => Told(word, wishes)));
        while (Server.Calls.TryDequeue(out var call))
        {
            if (call.Service == "NameService.getUidByName")
                Assert.Equal("Cleo", MiniPack.Get(MiniPack.Deserialize(call.Argument), "Name"));
            object? deed = MiniPack.Deserialize(call.Argument);
            Assert.Equal($"{Life.Ann}", MiniPack.Get(deed, "Uid") ?? $"{Life.Ann}");
            if (Grant.Deeds.TryGetValue(call.Service, out string? about))
                _heard.Add($"{call.Service} {(MiniPack.Get(deed, about) is var whom && whom is object?[] all
                    ? string.Join(", ", all) : whom)}");
        }
        return _heard;
    }

    public void Forget()
    {
        Listen();
        _heard.Clear();
    }

    /// <summary>What was asked for last is answered by now, whichever way it went.</summary>
    public void AwaitAnswer()
    {
        Desk.Until(() => Listen().Count > 0, "The server hears nothing.");
        AwaitAll();
        // What comes of the answer may wait for a thread.
        AwaitAll();
        Forget();
    }

    /// <summary>Answers come one after the other.</summary>
    public void AwaitAll()
    {
        Desk.Await(Task.WhenAll(_world.Client.FriendsAsync(), _world.Client.AuctionsAsync(AuctionType.World, 1, 1)));
        Desk.Frame();
    }

    /// <summary>Plain windows are read before each tap.</summary>
    public void Look()
    {
        if (Desk.Plain is not null)
            PlainReader.Look(Desk.Plain, Desk.Host);
    }

    /// <summary>From now on the world goes on, as it does in a visit.</summary>
    public void Live()
    {
        Game.Player.NpcReached += Game.Get<Encounters>().Meet;
        // To enter is no journey.
        Game.World.Notices.Enqueue(new SceneChangeNotice { Switch = new SwitchSceneLineResp() });
        var visit = new Visit(Game);
        Desk.Host.Tick = () => visit.Tick(Game.Stick);
    }

    /// <summary>What somebody else has done to one of the player's records.</summary>
    public void Sync<T>(uint id, AutoSyncMirror<T> record, Action<T> change) where T : class, IMessage<T>, new()
    {
        T now = record.Value.Clone();
        change(now);
        Game.World.Push(id, OrrinKRAE.Server.SyncIncrement.Between(record.Value, now, record.Version + 1));
    }

    private void PlainWindows()
    {
        Ui ui = Desk.PlainWindows(Game);
        Gui gui = Desk.Plain!;
        var menu = new PlainMenu(Game.Sound);
        var hud = new PlainHud(ui, menu, new TouchInput(Desk.Host.Input, Desk.Host.Clock));
        Game.Questions = ui.Questions;
        Game.Get<ChatLog>().Push(new ChatLine(ChatChannel.Nearby, Life.Ben, "Ben", "Hello!", false));
        Game.Get<Encounters>().Screens = new PlainPeopleScreens(ui, menu);
        gui.Tell = () =>
        {
            gui.Covered = ui.Covers;
            hud.Draw([]);
            if (Game.World.Self!.Dead)
                hud.DrawDeath([]);
            gui.Covered = false;
            ui.DrawInFront([]);
        };
    }

    private static bool Asks(ScriptedServer.Heard word, Wish[] wishes) => word.Id switch
    {
        MessageId.Activity => CommonActivityReq.Parser.ParseFrom(word.Body).SeasonEveGetInfo is not null,
        // Whoever names a place wants to go there.
        MessageId.NpcInteraction when NpcInteractionReq.Parser.ParseFrom(word.Body).TargetSceneEntry != 0 => false,
        _ => Grant.Questions.Contains(word.Id) && !Array.Exists(wishes, wish => wish.Id == word.Id),
    };

    private static string Told(ScriptedServer.Heard word, Wish[] wishes)
    {
        if (Array.Find(wishes, wish => wish.Id == word.Id)?.Said is not { } like)
            return Wish.NameOf(word.Id);
        // A line of chat begins with who says it.
        if (word.Id == MessageId.ChatSend)
            Assert.Equal(3, word.Body[0]);
        IMessage said = like.Descriptor.Parser.ParseFrom(word.Id == MessageId.ChatSend ? word.Body[8..] : word.Body);
        switch (said)
        {
            case NpcInteractionReq interaction:
                interaction.Timestamp = 0;
                if (new Vector2(interaction.Pos.X, interaction.Pos.Z).Length() < 3.1f)
                    interaction.Pos = new Vec3();
                break;
            case SendTextChatMessageRequest line:
                line.ExtraParam = "";
                break;
        }
        return new Wish(word.Id, said).ToString();
    }
}

/// <summary>What a server hears.</summary>
public sealed record Wish(uint Id, IMessage? Said)
{
    private readonly string? _deed;

    /// <param name="service">One of its own: those for letters and for friends.</param>
    public Wish(string service, params object[] whom) : this(0, null) => _deed = $"{service} {string.Join(", ", whom)}";

    public override string ToString() => _deed ?? $"{NameOf(Id)} {Said}";

    internal static string NameOf(uint id) =>
        Array.Find(typeof(MessageId).GetFields(), name => id.Equals(name.GetRawConstantValue()))?.Name ?? $"{id}";
}
