/*
 * Builds a stay in the world, moves it between scenes and takes it down. PlayAsync makes the
 * world, player, quest driver and effects, enters on the server, and switches to the world page
 * last, which is when Tick begins to read the inbox. ChangeSceneAsync and LoadMapAsync then run
 * side by side, with flags that the frame loop reads. Disconnected clears all of it and returns to
 * the login.
 */
using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Into the world, from scene to scene, and out again.</summary>
public sealed partial class App
{
    private const double GuildChatPause = 10;

    private WorldState? _world;
    private PlayerController? _player;
    private EffectPlayer? _effects;
    private int _skipSceneSwitches;
    private bool _sceneLoading;
    private bool _mapLoading;
    /// <summary>
    /// Number of the latest map request. A load that finds another number here after waiting is out
    /// of date and stops.
    /// </summary>
    private int _mapRequest;
    private long _guildChatJoined;
    private double _guildChatAt;

    private async Task PlayAsync(RoleBaseInfo role)
    {
        if (!GameUiOn)
            _page = Page.Busy;
        _status = "Entering the world...";
        GameClient client = _client ?? throw new InvalidOperationException("The connection was lost.");
        // Events left from before the entry must not reach the new world.
        while (client.Inbox.TryDequeue(out _))
        {
        }
        _world = new WorldState(() => _host.Clock.Real);
        _player = new PlayerController(client, _world, _host.Clock) { Job = _data!.Job(role.Career) };
        (_ui.World, _window) = (_world, null);
        _quests.Driver = new QuestDriver(client, _world, _data.Rules, _host.Clock);
        _view.Wanted = _quests.Driver.Wants;
        _effects?.Clear();
        // The effects get functions, not values, because the player's own id may be known only
        // after the entry.
        _effects = new EffectPlayer(_view.Models, _view, _data.Rules, () => _sound, () => _world?.SelfId ?? 0, _host.Clock);
        (_guildChatJoined, _knownLevel, _knownJobLevel) = (0, 0, 0);
        _player.NpcReached += OnNpcReached;
        // The switch that the entry itself causes is no journey.
        _skipSceneSwitches = 1;
        _chat.Clear();
        _chatShown = "";
        _view.Clear();
        await client.EnterWorldAsync(role.Id);
        // Neither the map nor the chat is waited for: the world page opens while they are still on
        // their way.
        _ = LoadMapAsync(client.Scene!.SceneEntry);
        _ = JoinMapChatAsync();
        (_status, _page) = ("", Page.World);
        EnterGameUi();
    }

    private async Task PlayFromListAsync(RoleBaseInfo role)
    {
        try
        {
            await PlayAsync(role);
        }
        catch (Exception exception)
        {
            FailRole("Could not enter the world", exception);
        }
    }

    private async Task ChangeSceneAsync(SwitchSceneLineResp target)
    {
        _sceneLoading = true;
        _effects?.Clear();
        _view.Clear();
        // The old grid is taken away before the new one is there, so the player is not led by the
        // map of the scene just left.
        _player!.Nav = null;
        _ = LoadMapAsync(target.SceneEntry);
        try
        {
            await _client!.LoadSceneAsync(target);
            _ = JoinMapChatAsync();
        }
        catch (Exception exception)
        {
            Toast($"Map change failed: {exception.Message}");
        }
        _sceneLoading = false;
    }

    /// <summary>Only the latest scene counts: a map that comes late belongs to nobody.</summary>
    private async Task LoadMapAsync(long scene)
    {
        int request = ++_mapRequest;
        _mapLoading = true;
        _sound.PlayMusic(scene);
        NavGrid? grid = await _data!.LoadNavAsync(scene);
        // If scene A is request 1 and B is request 2, a late A returns here and leaves _mapLoading
        // to B. The same test stands at the end, since B may have begun during the second wait.
        if (request != _mapRequest)
            return;
        if (grid is null)
        {
            _view.Map.Clear();
            Toast($"No map data for scene {scene}.");
        }
        else
        {
            if (_player is not null)
                _player.Nav = grid;
            _view.Map.Show(grid);
            if (await _view.Map.LoadSceneAsync(_data.Scene(scene)?.Resource ?? "") is { } shown)
                _view.UseSky(shown);
        }
        if (request == _mapRequest)
            _mapLoading = false;
    }

    private async Task JoinMapChatAsync()
    {
        try
        {
            if (_client is { } client)
                await client.JoinChatAsync(client.MapChatGroup);
        }
        catch (Exception exception)
        {
            Log.Warn("The map's chat can't be heard", exception);
        }
    }

    /// <summary>Once for each guild; a refused wish is repeated after a while.</summary>
    private void JoinGuildChat()
    {
        long guild = _world!.Social.Guild?.Guid ?? _world.Player.Guild.Value.GuildId;
        if (guild == 0 || guild == _guildChatJoined || _host.Clock.Real < _guildChatAt)
            return;
        // Marked before the answer comes, or each frame would send the wish again. A failure sets
        // it back to 0 and holds the next try off for GuildChatPause seconds.
        _guildChatJoined = guild;
        _ = JoinGuildChatAsync(guild);
    }

    private async Task JoinGuildChatAsync(long guild)
    {
        try
        {
            await _client!.JoinGuildChatAsync(guild);
        }
        catch (Exception exception)
        {
            Log.Warn("The guild's chat can't be heard", exception);
            (_guildChatJoined, _guildChatAt) = (0, _host.Clock.Real + GuildChatPause);
        }
    }

    private void Disconnected(string reason)
    {
        DropClient();
        _ui.ForgetPrompts();
        _effects?.Clear();
        // Makes a map load that is still running out of date, so it can't put its map into the
        // cleared view.
        _mapRequest++;
        (_world, _ui.World, _player, _quests.Driver, _window, _sceneLoading, _mapLoading) = (null, null, null, null, null, false, false);
        _view.Clear();
        _view.Map.Clear();
        Fail(reason, Page.Login);
        LeaveGameUi(reason);
    }

    private Vector3? QuestTarget() => _world is { } world ? _quests.Driver?.TrackedPoint(world.SceneEntry) : null;
}
