using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>One stay in the world, from entering it until the connection ends. What belongs to it ends with it.</summary>
public sealed partial class Visit : IDisposable
{
    private const double GuildChatPause = 10;

    private readonly EffectPlayer _effects;
    private readonly ChatLog _chat;
    private int _skipSceneSwitches = 1;
    private int _journeys;
    private long _destination;
    private long _guildChatJoined;
    private double _guildChatAt;
    private (int Attack, int Career)? _strike;
    private bool _travelling;
    private bool _over;

    public Visit(UiContext game)
    {
        Game = game;
        _effects = new EffectPlayer(game.View, game.Rules, game.Sound, () => game.World.SelfId, game.Clock);
        _chat = game.Get<ChatLog>();
        game.View.Clear();
    }

    public UiContext Game { get; }

    /// <summary>A map is still coming.</summary>
    public bool MapLoading { get; private set; }

    /// <summary>The place that one is on the way to, until one can stand on its ground; 0 when one does.</summary>
    public long Destination =>
        _travelling || MapLoading || Game.View.Map is { Grid: not null, Ready: false } ? _destination : 0;

    /// <summary>Why it is over: what the player reads at the login.</summary>
    public string? Ended { get; private set; }

    /// <summary>What the player reads when this event ends his session; null for all others.</summary>
    private static string? EndOf(ClientEvent e) => e is not { Kind: ClientEventKind.Disconnect } ? null : e.Name switch
    {
        "kicked" => "The server closed the session.",
        "game" => "Connection lost.",
        _ => null,
    };

    public async Task EnterAsync(long role)
    {
        EntityBase self = await Game.Client.EnterWorldAsync(role);
        // What came on the way in is read only now, and some of it is about him and lies before his figure.
        Game.World.SelfId = (long)self.Uuid;
        _ = LoadMapAsync(Game.Client.Scene!.SceneEntry);
        _ = JoinMapChatAsync();
    }

    public void Dispose()
    {
        // The next character selection shows him as he is dressed now.
        if (Game.World.Self is { } self && Game.Me.Role.Value.Id is not 0 and var role)
            new RoleLooks(Game.Settings).Remember(role, self.Appearances, self.Equip);
        _over = true;
        _effects.Clear();
        Game.Dispose();
        Game.View.Clear();
        Game.View.Map.Clear();
        Game.View.UseSky(false);
    }

    public void Tick(Vector2 stick)
    {
        Read();
        if (Ended is not null)
            return;
        // Whatever fails after it, he sees where he is.
        Game.View.Map.Stream(Game.Player.Position);
        HandleNotices();
        ChooseAttack();
        WatchLevels();
        float step = Game.Clock.GameStep;
        try
        {
            // Nobody walks while he can't see where.
            Game.Player.Tick(Destination == 0 ? step : 0, stick, Game.View);
            Game.QuestDriver.Tick(step, Game.Player.Position);
        }
        catch (IOException)
        {
            // The connection ended just now: its own event says so in the next frame.
        }
        JoinGuildChat();
        Game.View.Sync(Game.World, Game.Data, Game.Player.Position, Game.Player.Target, Game.Player.Face);
        _effects.Tick();
        // Who calls out or belongs to an activity stands there by now, and so does the player.
        Game.Get<Encounters>().Screens?.Tick();
    }

    /// <summary>Whatever the server told since the last frame.</summary>
    private void Read()
    {
        while (Game.Client.Inbox.TryDequeue(out ClientEvent? e))
        {
            Ended ??= EndOf(e);
            if (Ended is not null)
                return;
            try
            {
                Game.World.Apply(e);
                Game.News.Feed(e);
                if (e.Kind == ClientEventKind.Game)
                    WatchAnswers(e);
            }
            catch (Exception exception)
            {
                // One message that can't be read must not cost the others.
                Log.Warn($"The server's {e} can't be used", exception);
            }
        }
    }

    /// <summary>Only the latest journey counts: a player who is sent on before he has arrived goes on from there.</summary>
    private async Task ChangeSceneAsync(SwitchSceneLineResp target)
    {
        int journey = ++_journeys;
        _travelling = true;
        try
        {
            _effects.Clear();
            Game.View.Clear();
            Game.Player.Nav = null;
            _ = LoadMapAsync(target.SceneEntry);
            await Game.Client.LoadSceneAsync(target);
        }
        catch (Exception exception)
        {
            // He is there all the same when the answer is only late.
            if (journey == _journeys && !_over)
                Game.Toast($"Map change failed: {exception.Message}");
        }
        if (journey != _journeys || _over)
            return;
        _travelling = false;
        _ = JoinMapChatAsync();
    }

    private async Task LoadMapAsync(long scene)
    {
        int journey = _journeys;
        (MapLoading, _destination) = (true, scene);
        try
        {
            await ShowMapAsync(scene, journey);
        }
        catch (Exception exception)
        {
            Log.Warn($"The map of scene {scene} can't be shown", exception);
        }
        if (journey == _journeys)
            MapLoading = false;
    }

    private async Task ShowMapAsync(long scene, int journey)
    {
        Game.Sound.PlayMusic(scene);
        NavGrid? grid = await Game.Data.LoadNavAsync(scene);
        if (journey != _journeys || _over)
            return;
        if (grid is null)
        {
            Game.View.Map.Clear();
            Game.Toast($"No map data for scene {scene}.");
        }
        else
        {
            Game.Player.Nav = grid;
            Game.View.Map.Show(grid);
            if (await Game.View.Map.LoadSceneAsync(Game.Data.Scene(scene)?.Resource ?? "") is { } shown)
                Game.View.UseSky(shown);
        }
    }

    private async Task JoinMapChatAsync()
    {
        try
        {
            await Game.Client.JoinChatAsync(Game.Client.MapChatGroup);
        }
        catch (Exception exception)
        {
            Log.Warn("The map's chat can't be heard", exception);
        }
    }

    /// <summary>Once for each time in a guild; a refused wish is repeated after a while.</summary>
    private async void JoinGuildChat()
    {
        long guild = Game.World.GuildId;
        if (guild == 0)
            _guildChatJoined = 0;
        if (guild == _guildChatJoined || Game.Clock.Real < _guildChatAt)
            return;
        _guildChatJoined = guild;
        try
        {
            await Game.Client.JoinGuildChatAsync(guild);
        }
        catch (Exception exception)
        {
            Log.Warn("The guild's chat can't be heard", exception);
            (_guildChatJoined, _guildChatAt) = (0, Game.Clock.Real + GuildChatPause);
        }
    }

    /// <summary>
    /// The server says what the player strikes with when he uses no skill, or leaves it to his job. From how far, the content
    /// knows.
    /// </summary>
    private void ChooseAttack()
    {
        (int Attack, int Career) strike = (Game.Me.NormalAttack, Game.Me.Career);
        if (strike == _strike)
            return;
        _strike = strike;
        PlayerController player = Game.Player;
        // He may have learned another job since he came.
        if (strike.Career != 0)
            player.Job = Game.Data.Job(strike.Career);
        player.NormalAttack = strike.Attack;
        player.NormalReach =
            Game.Rules.Skill(player.NormalAttack) is { RangeCm: > 0 } skill ? skill.RangeMetres : player.Job.Reach;
    }
}
