/*
 * Joins two kinds of screen: panels held by _gameUi, and plain windows of which _window holds the
 * one in front. BuildMenu makes the plain windows and StartGameUi sets the hooks; TickGameUi then
 * runs each frame. With the described screens on, the path goes from OpenLogin through
 * LoginFromPanelAsync and EnterGateFromPanelAsync to the role panel, whose Play is PlayAsync, and
 * that ends in EnterGameUi. LeaveGameUi leads back to the login. The panels of the world get their
 * parts from _uiCtx, which is therefore made only after the world and the player exist.
 */
using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The described screens: their hooks, the main screen, and opening anything by its name.</summary>
public sealed partial class App
{
    /// <summary>
    /// Plain windows by panel name, for OpenByName when no such panel can be created. Several names
    /// may lead to one window.
    /// </summary>
    private readonly Dictionary<string, Window> _fallbackWindows = new(StringComparer.OrdinalIgnoreCase);
    private List<(string Name, Window Window)> _menu = [];
    private MenuWindow _more = null!;
    private QuestWindow _questWindow = null!;
    private MapWindow _mapWindow = null!;
    /// <summary>
    /// Set by EnterGameUi and cleared by LeaveGameUi, so it stays null while the described screens
    /// are off. MoveStick relies on that to fall back to the touch stick.
    /// </summary>
    private UiContext? _uiCtx;
    private LoginPanel? _loginPanel;
    private ChooseRolePanel? _rolePanel;

    private static Window JobWindow() => new LaterWindow("Choose a job");

    private void BuildMenu()
    {
        // The order of the entries matters: _menu and the panel table below pick them by index. An
        // entry put in the middle shifts those after it, and 4 would no longer be the party.
        _questWindow = new QuestWindow(_quests);
        (string Name, Window Window)[] entries =
        [
            ("Bag", new BagWindow()), ("Hero", new LaterWindow("Hero")), ("Skills", new LaterWindow("Skills")), ("Quests", _questWindow), ("Party", new LaterWindow("Party")),
            ("Guild", new LaterWindow("Guild")), ("Friends", new LaterWindow("Friends")), ("Mail", new LaterWindow("Mail")), ("Exchange", new LaterWindow("Exchange")), ("Auction", new LaterWindow("Auction")),
        ];
        _more = new MenuWindow(() => _sound, entries);
        _menu = [entries[0], entries[2], entries[3], ("Menu", _more)];
        // The map window is built once, while each stay in the world has a new player. So it gets
        // functions that read _player when called, and Vector3.Zero stands in while there is none.
        _mapWindow = new MapWindow(_minimap, () => _player?.Position ?? Vector3.Zero, QuestTarget, point => _player?.MoveTo(point));
        foreach (var (panel, window) in new (string, Window)[]
        {
            ("UI_Sys_BagPanel", entries[0].Window), ("UI_Sys_RolePanel", entries[1].Window), ("UI_Sys_SkillPanel", entries[2].Window), ("UI_Sys_TaskPanel", _questWindow), ("UI_Sys_TeamPanel", entries[4].Window),
            ("UI_Sys_GuildPanel", entries[5].Window), ("UI_Sys_FriendPanel", entries[6].Window), ("UI_Sys_MailPanel", entries[7].Window), ("UI_Sys_TradePanel", entries[8].Window),
            ("UI_Sys_AuctionPanel", entries[9].Window), ("UI_Sys_SelfAuctionPanel", entries[9].Window), ("UI_Sys_BigMapPanel", _mapWindow), ("UI_Sys_MenuPanel", _more), ("UI_Sys_MainFunctionMenuPanel", _more),
        })
        {
            _fallbackWindows[panel] = window;
        }
    }

    private void StartGameUi()
    {
        _input.OverUi = _gameUi.PointerOverUi;
        UiSounds.Click = () => _sound.Play(SoundPlayer.Click);
        // These hooks read _data at each call and give null as long as the game data is not
        // loaded.
        TopHudData.NpcHeadIcon = npc => _data?.Rules.NpcHeadIcon(npc);
        TopHudData.JobHeadPicture = (job, gender) => _data?.Rules.JobHeadPicture(job, gender);
    }

    private void TickGameUi()
    {
        // OpenLogin sets _loginPanel at once, even before the panel has finished opening, so the
        // next frame does not open a second one.
        if (GameUiOn && _page == Page.Login && _loginPanel is null)
            OpenLogin("");
        // One press of the back key closes one thing. A question lies in front of all others.
        if (_host.Input.Down(Key.Escape))
        {
            // A press that closes a panel stops there; the plain window goes only when CloseTop
            // returns false or the described screens are off.
            if (_ui.Prompting)
                _ui.ForgetPrompts();
            else if (!GameUiOn || !_gameUi.CloseTop())
                _window = null;
        }
        if (!GameUiOn)
            return;
        // A new skill pad comes without its actions. Testing Cast for null connects each pad once,
        // in the first frame in which it is found.
        if (_uiCtx is not null && JoyStickSkillHud.Current is { Cast: null } pad)
            (pad.Cast, pad.Attack) = (CastFromBar, AttackNearest);
        _gameUi.Tick();
    }

    private void OpenLogin(string status)
    {
        LoginPanel panel = _loginPanel = new LoginPanel
        {
            ForOneUse = true, Server = _server, ServerName = "OrrinKRAE", Account = _account, Login = LoginFromPanelAsync, EnterGame = EnterGateFromPanelAsync, Logout = DropClient,
            ServerChanged = address => _host.Settings.Set(ServerKey, _server = address),
        };
        // The status is written when the panel has opened. The callback uses the local panel,
        // since _loginPanel may have changed or become null by then.
        _gameUi.Open(panel, () =>
        {
            if (status.Length > 0)
                panel.Status = status;
        });
    }

    private async Task LoginFromPanelAsync(string server, string account, string password)
    {
        (_server, _account) = (server, account);
        // A refusal is thrown again with the words for the player as its message and the refusal
        // itself inside. Other failures pass through unchanged.
        try
        {
            await ConnectAsync(password);
        }
        catch (LoginRefusedException refusal)
        {
            throw new InvalidOperationException(LoginWords.RefusalText(refusal), refusal);
        }
    }

    private async Task EnterGateFromPanelAsync()
    {
        GameClient client = _client ?? throw new InvalidOperationException("The connection was lost.");
        // On failure the client is dropped and the panel goes back to the account, then the
        // exception goes on to the caller. The role panel is not made until the gate has been
        // entered.
        try
        {
            await client.EnterGateAsync();
        }
        catch (Exception)
        {
            // This client can't try again; the account can.
            DropClient();
            _loginPanel?.ShowAccount();
            throw;
        }
        _rolePanel = new ChooseRolePanel
        {
            ForOneUse = true, Settings = _host.Settings, Roles = client.Roles, Hairs = _data!.Rules.StartHairs, Play = PlayAsync, Models = _view.Models, Data = _data,
            Create = async (name, sex, hair) => await client.CreateRoleAsync(name, NoviceCareer, sex, hair),
            JobIcon = career => _data.Rules.JobBigIcon(career) is { Length: > 0 } icon ? icon : null,
            ErrorText = code => _data.Rules.HasError(code) ? _data.Rules.Error(code) : null,
            Back = () =>
            {
                DropClient();
                _rolePanel = null;
                _loginPanel?.ShowAccount();
            },
        };
        _gameUi.Open(_rolePanel);
    }

    private void CloseLoginUi()
    {
        _gameUi.Close(_rolePanel);
        _gameUi.Close(_loginPanel);
        (_rolePanel, _loginPanel) = (null, null);
    }

    private void EnterGameUi()
    {
        if (!GameUiOn)
            return;
        CloseLoginUi();
        // The log is shared by all stays in the world, so lines of the last one must go before the
        // new screen shows.
        ChatLog.Clear();
        _uiCtx = new UiContext
        {
            Ui = _gameUi, Client = _client!, World = _world!, Data = _data!, Player = _player!, View = _view, Minimap = _minimap, Quests = _quests, Sound = _sound, Clock = _host.Clock, Toast = Toast, OpenByName = OpenByName,
        };
        _gameUi.Open(new MainHud { Ctx = _uiCtx, ForOneUse = true });
        // The screen has a stick of its own.
        _input.OwnStick = false;
    }

    private void LeaveGameUi(string status)
    {
        if (!GameUiOn)
            return;
        // The fields are cleared before OpenLogin, which stores the new login panel. In the other
        // order that panel would be forgotten and TickGameUi could open another.
        foreach (int layer in UiLayer.All)
            _gameUi.CloseLayer(layer);
        (_uiCtx, _loginPanel, _rolePanel) = (null, null, null);
        _input.OwnStick = true;
        OpenLogin(status);
    }

    private void OpenByName(string name)
    {
        // A panel comes first, then the plain window of that name, then a message. A null name is
        // looked up as "", because a dictionary throws on a null key.
        if (UiRegistry.CreatePanel(name, _uiCtx) is { } panel)
            _gameUi.Open(panel);
        else if (_fallbackWindows.TryGetValue(name ?? "", out Window? window))
            OpenWindow(window);
        else
            Toast("Not on the phone yet.");
    }

    private void OpenWindow(Window? window)
    {
        // Null closes the window in front, with the closing sound. A new window is stored before
        // its OnOpen runs.
        _sound.Play(window is null ? SoundPlayer.Close : SoundPlayer.Click);
        _window = window;
        window?.OnOpen(_ui);
    }

    /// <summary>What lies over the described screens in the world.</summary>
    private void DrawOverGameUi()
    {
        AskInvites(party: true);
        // Covered is set anew for each layer: here a window or a question covers what is drawn, in
        // DrawInFront only a question covers the window, and the question itself is drawn
        // uncovered.
        _gui.Covered = _window is not null || _ui.Prompting;
        if (_world?.Self?.Dead == true && !UiRegistry.HasPanel("UI_Sys_DeathPanel"))
            DrawDeath(_gui.Width);
        DrawInFront();
    }

    private void DrawInFront()
    {
        DrawLoadingMap();
        _gui.Covered = _ui.Prompting;
        DrawWindow(_gui.Width, Skin.VirtualHeight);
        _gui.Covered = false;
        _ui.DrawPrompt(_hudRects);
        DrawToast();
    }

    private void DrawLoadingMap()
    {
        // A scene change shows the words in any case. Otherwise the map must be unready and either
        // loading or already given a grid; with neither there is nothing to wait for.
        if (_sceneLoading || (!_view.Map.Ready && (_mapLoading || _view.Map.Grid is not null)))
            _gui.Label(new GuiRect(0, 340, _gui.Width, 40), "Loading map...", _skin.Center);
    }

    private void DrawToast()
    {
        if (_host.Clock.Game >= _toastUntil)
            return;
        // The box is 60 wider than its text and leaves at least 40 of the screen's width free. On
        // a width of 800, a text of 300 gives a box of 360 that starts at 220.
        float width = MathF.Min(_gui.Width - 40, _gui.WidthOf(_toast, _skin.Center) + 60);
        var place = new GuiRect((_gui.Width - width) / 2, 126, width, 48);
        _skin.Frame(place);
        _gui.Label(place, _toast, _skin.Center);
    }

    /// <summary>Asks about an invitation, once. To decline sends nothing.</summary>
    private void AskInvites(bool party)
    {
        // One question at a time: a guild invitation that comes with a party one stays stored
        // until a later call finds no question open. With party false, party invitations are left
        // untouched.
        if (_ui.Prompting || _world?.Social is not { } social || _client is null)
            return;
        if (party && social.PartyInvite is { } invite)
        {
            // Cleared before asking, or the same invitation would be asked again once the question
            // is closed.
            social.ClearPartyInvite();
            AskParty(invite, _client);
        }
        else if (social.GuildInvite is { } guild)
        {
            social.ClearGuildInvite();
            AskGuild(guild, _client);
        }
    }

    private void AskParty(NotifyInvitee invite, GameClient client)
    {
        // The inviter may be out of sight or have no name yet; then the question speaks of "A
        // player".
        string who = _world!.Entities.TryGetValue(invite.InviteGuid, out WorldEntity? inviter) && inviter.Name.Length > 0 ? inviter.Name : "A player";
        _ui.Ask($"{who} invites you to their party. Join?",
            () => _ui.Do(client.AnswerPartyInviteAsync(invite.TeamTotalSimpleInfo?.Info?.TeamId ?? 0, invite.InviteGuid, true), "You joined the party."));
    }

    private void AskGuild(GuildInviteNtf guild, GameClient client) =>
        _ui.Ask($"You are invited to the guild {guild.Info?.Name}. Join?", () => _ui.Do(client.AnswerGuildInviteAsync(guild.Info?.Guid ?? 0, guild.Token, true), $"Welcome to {guild.Info?.Name}!"));
}
