/*
 * Takes the player from login through the choice of a character into the world, and back out.
 * ConnectAsync makes a client and logs it in, EnterGateAsync brings it to the gate and fetches the
 * characters, and PlayAsync builds the world around it. Each step runs either from the described
 * panels or, when those don't open, from the plain pages through Run. The client is shared by all
 * of them: a failed gate entry, creation or world entry drops it, and the next try logs in again
 * with the kept account and password.
 */
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>From a name and a password to a character, into the world, and back.</summary>
public sealed partial class App
{
    private const string Overheard = "overheard:";

    /// <summary>The account's characters, as the server last told of them.</summary>
    private readonly List<RoleBaseInfo> _roles = [];

    /// <summary>
    /// Null before a login and after DropClient. A client that reports Ended is replaced by a new
    /// one, not used again.
    /// </summary>
    private GameClient? _client;
    /// <summary>
    /// Null whenever the plain login page is in use or the screens have been closed.
    /// </summary>
    private LoginPanel? _login;
    private string _server;
    private string _account;
    /// <summary>
    /// Kept after the login, because EnterGateAsync needs it to connect again without asking.
    /// </summary>
    private string _password = "";
    private string _newName = "";
    private int _newSex = GameRules.GenderMale;

    private void ShowLogin(string status)
    {
        (Now, _status) = (Page.Login, status);
        var login = new LoginPanel(_dialogs)
        {
            Server = _server, ServerName = "OrrinKRAE", Account = _account, Status = status,
            BeforeLogin = (server, login) => Agree(_dialogs, server, login), Login = LoginFromPanelAsync,
            EnterGame = ChooseRoleAsync, Logout = DropClient,
            ServerChanged = address => _host.Settings.Set(ServerKey, _server = address), Name = nameof(LoginPanel),
        };
        _login = _gameUi.Open(login) ? login : null;
        if (_login is null)
            _gui.FocusEmptyField();
    }

    /// <summary>
    /// Goes on at once, or when the player has agreed that others may read his password on its way. He is asked once for
    /// each server.
    /// </summary>
    private void Agree(IQuestions questions, string server, Action login)
    {
        // The answer is stored under the server's address, so agreeing for one server doesn't
        // cover another.
        if (!GameClient.CanBeOverheard(server) || _host.Settings.Number(Overheard + server) == 1)
        {
            login();
            return;
        }
        questions.Confirm(LoginWords.CanBeOverheard, () =>
        {
            _host.Settings.Set(Overheard + server, 1);
            login();
        }, "Unprotected connection", "Log in", "Cancel", null);
    }

    private async Task ConnectAsync(string password)
    {
        // Both may be edited before the server answers.
        string server = _server, account = _account.Trim();
        _host.Settings.Set(ServerKey, server);
        _host.Settings.Set(AccountKey, _account);
        _password = password;
        string key = await GameClient.FetchGateKeyAsync(server);
        new KnownKeys(_host.Settings).Meet(server, key);
        // The old client goes only after the new server's key has been fetched and checked in, so
        // a failure up to there leaves it in place.
        DropClient();
        _client = new GameClient(server, key) { Warn = Log.Warn };
        await _client.LoginAsync(account, password);
    }

    private async Task LoginFromPanelAsync(string server, string account, string password)
    {
        (_server, _account) = (server, account);
        await ConnectAsync(password);
    }

    private async Task EnterGateAsync()
    {
        try
        {
            // Matches both no client and an ended one. A live client that has just logged in is
            // used as it is, so the login isn't done twice.
            if (_client is not { Ended: false })
                await ConnectAsync(_password);
            await _client!.EnterGateAsync();
            TakeRoles();
        }
        catch (Exception)
        {
            // This client can't try again: the next try takes another.
            DropClient();
            throw;
        }
    }

    /// <summary>Whoever has lost a gate while he chose comes in again with his next tap.</summary>
    private Task StayInAsync() => _client is { Ended: false } ? Task.CompletedTask : EnterGateAsync();

    private void TakeRoles()
    {
        _roles.Clear();
        _roles.AddRange(_client!.Roles);
    }

    /// <summary>An earlier try may have made the character, though nobody heard of it: then that is the one.</summary>
    private async Task<AccountLoginCreateRoleResp> CreateRoleAsync(string name, int sex, int hair)
    {
        // Taken before StayInAsync, which may reload the list. If 11 and 12 were known and 15 has
        // appeared under the wanted name, 15 is what the earlier try made, and it is returned
        // without asking the server again.
        long[] known = [.. _roles.Select(role => role.Id)];
        RoleBaseInfo? Made() => _roles.Find(role => role.Name == name && !known.Contains(role.Id));
        await StayInAsync();
        if (Made() is { } made)
            return new AccountLoginCreateRoleResp { RoleBaseInfo = made };
        try
        {
            AccountLoginCreateRoleResp reply = await _client!.CreateRoleAsync(name, GameRules.NoviceCareer, sex, hair);
            // Whom the server doesn't describe is found by another login.
            if (reply is { Result: 0, RoleBaseInfo: null })
            {
                // The live client has to go first, otherwise EnterGateAsync would keep it instead
                // of logging in anew. The reloaded list then holds the new character, which Made
                // finds by its name and its unknown id.
                DropClient();
                await EnterGateAsync();
                reply.RoleBaseInfo = Made() ?? throw new InvalidDataException("the server sent no character");
            }
            TakeRoles();
            return reply;
        }
        catch (Exception)
        {
            // Dropping the client makes the next try log in and reload the list, which is how a
            // character made by this failed try can be found.
            DropClient();
            throw;
        }
    }

    private async Task ChooseRoleAsync()
    {
        await EnterGateAsync();
        var roles = new ChooseRolePanel(_host.Settings.Of(_server), _data!, _view.Models)
        {
            Roles = _roles, Play = PlayAsync, Create = CreateRoleAsync, Tell = _messages.Tell, Name = nameof(ChooseRolePanel),
            Back = () =>
            {
                DropClient();
                _login?.ShowAccount();
            },
        };
        // If the panel can't be opened, the plain page of characters takes its place.
        if (_gameUi.Open(roles))
            return;
        CloseScreens();
        (Now, _status) = (Page.Roles, "");
    }

    private async Task PlayAsync(RoleBaseInfo role)
    {
        await StayInAsync();
        // Read only after StayInAsync, which may have put another client in the field.
        GameClient client = _client!;
        // What came so far belongs to the choice of a character.
        while (client.Inbox.TryDequeue(out _))
        {
        }
        var world = new WorldState(() => _host.Clock.Real);
        var player = new PlayerController(client, world, _host.Clock) { Job = _data!.Job(role.Career) };
        var game = new UiContext
        {
            Ui = _gameUi, Client = client, World = world, Data = _data, Player = player, View = _view, Maps = _maps,
            Sound = _sound, Clock = _host.Clock, Settings = _host.Settings.Of(_server),
            QuestDriver = new QuestDriver(client, world, _data.Rules, _host.Clock),
            Questions = _dialogs, Messages = _messages, OpenByName = OpenByName,
            Silence = Described ? null : "The server did not answer.",
            LogOut = () => Leave("Logged out."), SwitchCharacter = SwitchCharacter,
        };
        Encounters people = game.Get<Encounters>();
        _menu = new PlainMenu(_sound);
        _input = new TouchInput(_host.Input, _host.Clock) { OverUi = _gameUi.PointerOverUi };
        _hud = new PlainHud(_ui, _menu, _input);
        var plain = new PlainPeopleScreens(_ui, _menu);
        // The plain screens are always built: they serve alone, or as what the described ones fall
        // back on.
        people.Screens = Described ? new PeopleScreens(game, plain) : plain;
        player.NpcReached += people.Meet;
        var visit = new Visit(game);
        try
        {
            await visit.EnterAsync(role.Id);
        }
        catch (Exception)
        {
            // The visit isn't in its field yet, so Leave couldn't dispose of it later; it has to
            // be done here.
            visit.Dispose();
            DropClient();
            throw;
        }
        (_visit, _ui.Game, _status, Now) = (visit, game, "", Page.World);
        // This closes every layer, so it must come before the hud and the death panel are opened.
        CloseScreens();
        // The input uses its own stick only when the described hud didn't open.
        _input.OwnStick = !_gameUi.Open(new MainHud(game) { Name = nameof(MainHud) });
        _gameUi.Open(new DeathPanel(game) { Name = nameof(DeathPanel) });
    }

    /// <summary>Out of the world, with a reason to read.</summary>
    private void Leave(string reason)
    {
        // The connection goes first, then the screens, then the visit they draw from. ShowLogin
        // comes last because CloseScreens clears the login panel's field.
        DropClient();
        CloseScreens();
        _ui.Forget();
        _visit?.Dispose();
        (_visit, _ui.Game) = (null, null);
        _messages.Forget();
        ShowLogin(reason);
    }

    /// <summary>Back to the same account's characters, without asking for its password again.</summary>
    private void SwitchCharacter()
    {
        Leave("");
        // Leave has just tried to open the login panel. Without it the plain login runs with the
        // kept password; with it, ChooseRoleAsync finds no client and connects again by itself.
        if (_login is null)
            LogIn();
        else
        {
            _login.ShowServer();
            _ = _login.RunAsync(ChooseRoleAsync);
        }
    }

    private void CloseScreens()
    {
        foreach (int layer in UiLayer.All)
            _gameUi.CloseLayer(layer);
        _login = null;
    }

    private void DropClient()
    {
        // May be called at any time, also twice: without a client it does nothing.
        _client?.Dispose();
        _client = null;
    }

    /// <summary>A step of the plain pages: what it says while it takes its time, and where one stands when it fails.</summary>
    private async void Run(string doing, string failure, Page back, Func<Task> step)
    {
        (Now, _status) = (Page.Busy, doing);
        // Nobody awaits this method, so a failure has to end here. It becomes the status text, and
        // the page goes back to the one the caller named.
        try
        {
            await step();
        }
        catch (Exception exception)
        {
            (Now, _status) = (back,
                exception is LoginRefusedException refusal ? LoginWords.RefusalText(refusal) : $"{failure}: {exception.Message}");
        }
    }

    /// <summary>
    /// The warning about the connection comes first; if the player doesn't agree, no step is
    /// started and the page stays.
    /// </summary>
    private void LogIn() => Agree(_ui.Questions, _server, () =>
        Run(LoginWords.Connecting, "Could not log in", Page.Login, async () =>
        {
            await ConnectAsync(_password);
            await EnterGateAsync();
            (Now, _status) = (Page.Roles, "");
        }));

    private void CreateRole() => Run(LoginWords.Creating(_newName), "Could not create the character", Page.Roles, async () =>
    {
        AccountLoginCreateRoleResp reply = await CreateRoleAsync(_newName.Trim(), _newSex, 0);
        (Now, _status) = (Page.Roles, reply.Result == 0 ? "" : LoginWords.Refused(reply.Result));
        // A refused name stays in the field to be changed; only success clears it.
        if (reply.Result == 0)
            _newName = "";
    });

    private void Play(RoleBaseInfo role) =>
        Run(LoginWords.Entering, "Could not enter the world", Page.Roles, () => PlayAsync(role));
}
