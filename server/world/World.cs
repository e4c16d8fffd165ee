using System.Collections.Concurrent;
using Halden.Proto;
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>
/// Everything that happens, one thing after another on one thread. Connections only post what they hear, and are told
/// what came of it when it is written down.
/// </summary>
public sealed class World : IDisposable
{
    private const int TickMs = 50, RestMs = 2000, SaveMs = 10000, TryAgainMs = 250, PatienceMs = 4000;
    private const float FirstStep = 5, ArrivalRadius = 1.5f;

    private static readonly Calendar Calendar = new(() => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds(), () => Now);

    private readonly ConcurrentQueue<Action> _posted = new(), _patient = new();
    private readonly PriorityQueue<Action, long> _later = new();
    private readonly Dictionary<long, Scene> _scenes = [];
    private readonly Dictionary<long, Player> _players = [];
    private readonly List<GateLink> _toldSomething = [];
    private readonly AutoResetEvent _asked = new(false);
    private readonly Thread _thread;
    private long _nextUnit = 1_000_000_000;
    private long _nextTick;
    private long _nextRest;
    private long _nextSave;
    private long _nextTry;
    private long _stuckSince;
    private volatile bool _ended;

    public World(Rules rules, Accounts accounts, Store store, string contentFolder)
    {
        (Rules, Accounts, Store) = (rules, accounts, store);
        foreach (SceneRule scene in rules.Scenes)
            _scenes[scene.Entry] = new Scene(this, scene, Rules.ReadGround(contentFolder, scene));
        foreach (var (scene, x, z) in rules.Scenes.SelectMany(scene => scene.Portals
            .Select(gate => (gate.Scene, gate.ToX, gate.ToZ)).Prepend((scene.Entry, scene.Start[0], scene.Start[1]))))
        {
            if (!_scenes[scene].IsGround(x, z, 0))
                throw new InvalidDataException($"server.json leads to {x}, {z} in scene {scene}, where nobody can stand");
        }
        (Market, Auctions, Guilds) = (new Market(this), new Auctions(this), new Guilds(this));
        _thread = new Thread(Run) { IsBackground = true, Name = "world" };
    }

    /// <summary>Milliseconds that only go forward. Whoever reckons a fight through need not wait for it.</summary>
    public static Func<long> Ticks { get; set; } = () => Environment.TickCount64;

    /// <summary>Decides who hits, wanders and finds. Whoever compares fights gives everybody the same.</summary>
    public static Random Luck { get; set; } = Random.Shared;

    /// <summary>By this everything is counted that ends while the server runs.</summary>
    public static long Now => Ticks();

    /// <summary>Milliseconds since 1970, for what players are told.</summary>
    public static long Time => Calendar.Now;

    /// <summary>Seconds since 1970, for what is written down.</summary>
    public static long Date => Time / 1000;

    /// <inheritdoc cref="Calendar.Today"/>
    public Func<long> Today { get; set; } = () => Calendar.Today;

    public Rules Rules { get; }
    public Accounts Accounts { get; }
    public Store Store { get; }
    public Market Market { get; }
    public Auctions Auctions { get; }
    public Guilds Guilds { get; }
    public bool GivesPlenty { get; set; }

    /// <summary>A letter has come for somebody who is here.</summary>
    public event Action<Player>? LetterCame;

    /// <summary>Somebody has just come into the world.</summary>
    public event Action<Player>? Came;

    /// <summary>Somebody has struck or was struck, and fights on.</summary>
    public event Action<Player>? Fought;

    /// <summary>All admitted connections, in the world or on the way.</summary>
    public HashSet<GateLink> Links { get; } = [];

    public void Start() => _thread.Start();

    /// <param name="canWait">Whoever plays is answered first.</param>
    public void Post(Action action, bool canWait = false)
    {
        if (_ended)
            return;
        (canWait ? _patient : _posted).Enqueue(action);
        _asked.Set();
    }

    public void After(int milliseconds, Action action) => _later.Enqueue(action, Now + milliseconds);

    /// <summary>Puts a letter into somebody's box, wherever he is.</summary>
    public void Write(Character to, string from, string title, string text, params Gift[] gifts)
    {
        to.Receive(new Letter
        {
            Id = $"{to.Id}-{Store.NextId()}", From = from, Title = title, Text = text, Gifts = gifts, Sent = Date,
        });
        Store.Keep(to);
        if (PlayerOf(to.Id) is { } here)
            LetterCame?.Invoke(here);
    }

    public void FightOn(Player player) => Fought?.Invoke(player);

    /// <summary>Something was said over a connection. It goes out when this round is written down.</summary>
    public void Announce(GateLink link) => _toldSomething.Add(link);

    public long NextUnit() => Interlocked.Increment(ref _nextUnit);

    public Player? PlayerOf(long id) => _players.GetValueOrDefault(id);

    /// <summary>Why somebody can't be reached who isn't here.</summary>
    public int WhyMissing(long id) => Accounts.Find(id) is null ? Refusal.Nobody : Refusal.Away;

    public IEnumerable<Player> Players => _players.Values;

    public Scene SceneOf(long entry) => _scenes.GetValueOrDefault(entry) ?? _scenes[Rules.Scenes[0].Entry];

    /// <summary>The character that an account plays now, or its latest one.</summary>
    public Character? CharacterOf(string account) =>
        _players.Values.FirstOrDefault(player => player.Link.Account == account)?.Character
            ?? Accounts.CharactersOf(account).MaxBy(character => character.LastLogin);

    public void SendHome(string account, string why = "the account came in again")
    {
        foreach (GateLink old in Links.Where(old => old.Account == account).ToArray())
            SendHome(old, why);
    }

    public void SendHome(GateLink link, string why)
    {
        link.Send(GateFrame.Disconnect, new DisconnectClientInfo { Reason = 1 });
        Console.WriteLine($"{link.Account} was sent home: {why}");
        link.End();
        Part(link);
    }

    /// <summary>A connection is over, and the visit with it.</summary>
    public void Part(GateLink link)
    {
        Links.Remove(link);
        if (link.Player is { } player)
            Leave(player);
    }

    /// <summary>A character comes into the world, in place of the one that came over the same connection before.</summary>
    public void Enter(GateLink link, Character character)
    {
        if (link.Player is { } before)
            Leave(before);
        character.LastLogin = Date;
        Scene scene = SceneOf(character.Scene);
        // Newcomers stand beside one another, not in one another.
        var (x, z) = character.Scene == scene.Rule.Entry && scene.IsGround(character.X, character.Z, character.Y)
            ? (character.X, character.Z) : scene.SpotNear(scene.Rule.Start[0], scene.Rule.Start[1], ArrivalRadius);
        var player = new Player
        {
            Id = character.Id, Scene = scene, Character = character, Link = link, Present = false,
            X = x, Z = z, Y = character.Y, Face = character.Face,
        };
        player.Y = scene.HeightAt(player.X, player.Z, character.Y);
        link.Player = player;
        _players[player.Id] = player;
        player.Begin();
        Send(player);
    }

    /// <summary>Somebody comes to stay who needs no way in.</summary>
    public void Settle(Player player)
    {
        _players[player.Id] = player;
        player.Scene.Add(player);
        player.Begin();
        player.Ready = true;
    }

    private void Leave(Player player)
    {
        _players.Remove(player.Id);
        player.Remember();
        Guilds.Seen(player);
        TakeOut(player);
        player.Link.Player = null;
        player.Party?.Miss(player);
        Store.Keep(player.Character);
    }

    /// <summary>
    /// Moves a player to another place, or another spot of this one, unless he is just on such a way or has gone.
    /// </summary>
    public void Travel(Player player, long entry, float x, float z)
    {
        if (!player.Ready)
            return;
        Scene scene = SceneOf(entry);
        TakeOut(player);
        player.Scene = scene;
        (player.X, player.Z, player.Y) = (x, z, scene.HeightAt(x, z));
        player.Stable.Saddle();
        Send(player);
    }

    /// <summary>Names the scene to the player's game. He comes into it when the game has loaded it.</summary>
    private static void Send(Player player)
    {
        player.Link.Send(MessageId.SwitchScene,
            new SwitchSceneLineResp { SceneEntry = player.Scene.Rule.Entry, SceneID = player.Scene.Instance, Linenum = 1 });
    }

    /// <summary>The player's game is there: he sees the place, and the place sees him.</summary>
    public void Arrive(Player player)
    {
        Scene scene = player.Scene;
        (player.Ready, player.Present) = (true, true);
        (player.LastWalk, player.Stride) = (Now, FirstStep);
        if (!scene.Players.Contains(player))
            scene.Players.Add(player);
        scene.Add(player);
        player.Link.Send(MessageId.OwnEntity, new EntitySelf { Base = player.Describe() });
        scene.Look(player);
        player.TellWaits();
        player.Link.Send(MessageId.OwnEntityEnd, new EntitySelf());
        player.Records.SendAll();
        scene.TellFigures(player, Unit.Figures);
        player.Party?.TellAll();
        player.Quests.CountBag();
        if (!player.Greeted)
        {
            ChatRequests.Tell(player, player.Character.Quests.Values.Any(state => state.Status == TaskState.Delivery)
                ? "Welcome back! The harbour has kept your place."
                : "Welcome! Tap a quest at the left: it knows the way. Tap here to talk to everybody nearby.");
            Came?.Invoke(player);
        }
        player.Greeted = true;
    }

    public void Dispose()
    {
        _ended = true;
        if (_thread.IsAlive)
            _thread.Join(5000);
        RememberAll();
        try
        {
            Store.Commit();
        }
        catch (IOException exception)
        {
            Console.Error.WriteLine($"The last moments can't be saved: {exception.Message}");
        }
        _asked.Dispose();
    }

    private static void TakeOut(Player player)
    {
        // Whoever was still on his way is missed by nobody.
        if (!player.Scene.Players.Remove(player))
            return;
        player.Scene.Units.Remove(player.Id);
        (player.Ready, player.Present) = (false, false);
        // Else whoever has gone would keep in memory whom he last saw, and they whom they saw.
        player.Sees.Clear();
        player.Scene.LookRound();
    }

    private void Run()
    {
        while (!_ended)
        {
            if (_posted.IsEmpty && _patient.IsEmpty)
                _asked.WaitOne((int)Math.Clamp(_nextTick - Now, 0, TickMs));
            Turn();
        }
    }

    /// <summary>
    /// Does what is due. Requests are answered at once, the world moves in its own time, and nobody's flood holds it up.
    /// </summary>
    public void Turn()
    {
        for (long end = Now + TickMs; Now < end && (_posted.TryDequeue(out Action? action) || _patient.TryDequeue(out action));)
            Guard(action);
        while (_later.TryPeek(out Action? action, out long due) && due <= Now)
        {
            _later.Dequeue();
            Guard(action);
        }
        Confirm();
        if (Now < _nextTick)
            return;
        _nextTick = Now + TickMs;
        foreach (Scene scene in _scenes.Values)
        {
            if (scene.Players.Count > 0)
                Guard(scene.Tick);
        }
        Guard(Tidy);
        Confirm();
    }

    /// <summary>
    /// Writes down what has changed, and only then lets anybody hear of it. While it can't be written everybody waits a
    /// little, and then goes home: whoever comes again finds all that he has heard of.
    /// </summary>
    private void Confirm()
    {
        if (Now < _nextTry)
            return;
        try
        {
            Store.Commit();
        }
        catch (IOException exception)
        {
            _nextTry = Now + TryAgainMs;
            if (_stuckSince == 0)
            {
                _stuckSince = Now;
                Console.Error.WriteLine($"Nothing can be saved, so nobody can play: {exception.Message}");
            }
            if (Now - _stuckSince < PatienceMs)
                return;
            foreach (GateLink link in Links.Concat(_toldSomething))
                link.Dismiss();
            _toldSomething.Clear();
            return;
        }
        if (_stuckSince != 0)
            Console.WriteLine("Everything is saved again.");
        _stuckSince = 0;
        foreach (GateLink link in _toldSomething)
            link.Release();
        _toldSomething.Clear();
    }

    private void RememberAll()
    {
        foreach (Player player in _players.Values)
        {
            player.Remember();
            Store.Keep(player.Character);
        }
    }

    private void Tidy()
    {
        if (Now >= _nextRest)
        {
            // Whoever was stopped himself has heard nobody meanwhile, and does so now.
            bool wasStopped = Now - _nextRest > RestMs;
            _nextRest = Now + RestMs;
            foreach (Player player in _players.Values)
                player.Rest();
            foreach (Scene scene in _scenes.Values.Where(scene => scene.Players.Count > 0))
            {
                foreach (Unit unit in scene.Units.Values)
                {
                    if (unit is Creature { Buffs.Count: > 0 })
                        Fights.RemoveBuffs(unit, buff => Now >= buff.Until);
                }
            }
            foreach (GateLink link in Links.Where(link => !wasStopped && Now - link.LastHeard > SharedRules.AbsenceMs).ToArray())
                SendHome(link, "nothing was heard of him for long");
        }
        if (Now >= _nextSave)
        {
            _nextSave = Now + SaveMs;
            RememberAll();
        }
    }

    private static void Guard(Action action)
    {
        try
        {
            action();
        }
        catch (Exception exception)
        {
            Console.Error.WriteLine(exception);
        }
    }
}
