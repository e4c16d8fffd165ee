/*
 * Binds the elements of the login screen and runs its two network steps. OnEnterClick logs in
 * through the panel's Login callback and then shows the server step; OnStartGameClick goes on
 * through EnterGame. Both go through RunAsync, which sets _busy, shows the connecting text and
 * turns exceptions into messages. The state that outlives a step stays in LoginPanel, and this
 * class reads it from there or is told to redraw.
 */
using System.Reflection;

namespace OrrinKRAE.Mobile;

/// <summary>The fields and buttons of the login screen, in both steps.</summary>
public sealed class LoginWidget
{
    private const int TxtServerName = 2, TxtPercent = 4, TxtSerialNumber = 5, RectLoadingBar = 2, RectAccountPassword = 3, RectChooseServer = 4, InputAccount = 1, InputPassword = 0, TxtAccountValue = 3, TxtPasswordValue = 1,
        BtnEnter = 0, TxtAreaName = 0, TxtClusterName = 1, ImgServer = 1, BtnChooseServer = 0, BtnLogin = 1, AccountMax = 32, PasswordMax = 64;

    private readonly LoginPanel _panel;
    private readonly GameUi _ui;
    private readonly UiView _view;
    /// <summary>
    /// Null until BindServer has run; RefreshServer skips its labels until then.
    /// </summary>
    private UiView? _server;
    private InputField? _account;
    private InputField? _password;
    /// <summary>
    /// True while a login or an entry runs. It keeps a second one from starting and the account
    /// button from leaving the step.
    /// </summary>
    private bool _busy;

    public LoginWidget(LoginPanel panel, GameUi ui, UiView view)
    {
        (_panel, _ui, _view) = (panel, ui, view);
        // The callbacks are read once, here, so they must be set before the login panel opens. An
        // entry without one is hidden.
        foreach (var (name, action) in new (string, Action?)[] { ("Announcement_ClickEvent", panel.News), ("Artificial_ClickEvent", panel.Support), ("Repair_ClickEvent", panel.Repair) })
        {
            LoginUiKit.Clickable(view.Find(name), action ?? (() => { }));
            LoginUiKit.Show(view.Find(name), action is not null);
        }
        LoginUiKit.Clickable(view.Find("Account_ClickEvent"), OnAccountClick);
        LoginUiKit.Show(LoginUiKit.Clickable(view.Find("Server_ClickEvent"), panel.EditServer), true);
        foreach (var (name, text) in new[] { ("Txt_Name4", LoginWords.Animation), ("Txt_Name5", LoginWords.Support), ("Txt_Repair", LoginWords.Repair), ("Txt_NetCheck", LoginWords.Network) })
            LoginUiKit.SetText(view.Find<Label>(name), text);
        foreach (string name in (ReadOnlySpan<string>)["Animation_ClickEvent", "Protocol_ClickEvent", "NetCheck_ClickEvent"])
            LoginUiKit.Show(view.Find(name), false);
        LoginUiKit.Show(view.WidgetSlot(0), false);
        // Cuts the build part off the version: 1.4.0+abc shows as 1.4.0. Without the attribute the
        // label is emptied.
        LoginUiKit.SetText(view.Text(TxtSerialNumber), typeof(LoginWidget).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion.Split('+')[0]);
        LoginUiBox.Of(ui, view, "AccountPassword_RTransform", BindAccount);
        LoginUiBox.Of(ui, view, "ChooseServert_RTransform", BindServer);
        RefreshServer();
    }

    public void ShowStatus(string text)
    {
        LoginUiKit.Show(_view.Rect(RectLoadingBar), text.Length > 0);
        // The bar's area serves as the status line, so its slider stays hidden even when there is
        // text.
        LoginUiKit.Show(_view.Find("LoadingProgressBar_Slider"), false);
        LoginUiKit.SetText(_view.Text(TxtPercent), text);
    }

    public void ShowStep(bool server)
    {
        LoginUiKit.Show(_view.Rect(RectAccountPassword), !server);
        LoginUiKit.Show(_view.Rect(RectChooseServer), server);
        // The password is emptied on each return to the account step, while the account name
        // stays.
        if (!server && _password is not null)
            _password.Text = "";
    }

    public void RefreshServer()
    {
        string host = _panel.ServerHost();
        LoginUiKit.SetText(_view.Text(TxtServerName), host);
        LoginUiKit.SetText(_server?.Text(TxtAreaName), host);
        LoginUiKit.SetText(_server?.Text(TxtClusterName), _panel.ServerName);
    }

    public void OnAccountClick()
    {
        if (_busy)
            return;
        // Logs out while LoggedIn is still true, since ShowAccount sets it to false.
        if (_panel.LoggedIn)
            _panel.Logout?.Invoke();
        _panel.ShowAccount();
    }

    public async void OnEnterClick()
    {
        // The account is trimmed, but the password is taken exactly as typed because spaces may
        // belong to it.
        string account = _account?.Text.Trim() ?? "", password = _password?.Text ?? "";
        if (account.Length == 0)
            _panel.Say(LoginWords.EnterAccount);
        else if (password.Length == 0)
            _panel.Say(LoginWords.EnterPassword);
        else if (!_busy && _panel.Login is { } login)
        {
            // Kept for the comparison after the wait. SetServer logs out only when LoggedIn is
            // true, which it isn't yet during the call, so a server changed meanwhile has to be
            // handled below.
            string server = _panel.Server;
            await RunAsync(async () =>
            {
                await login(server, account, password);
                _panel.Account = account;
                _panel.Status = "";
                // The player may have chosen another server meanwhile.
                if (_panel.Server == server)
                    _panel.ShowServer();
                else
                    _panel.Logout?.Invoke();
            });
        }
    }

    public async void OnStartGameClick()
    {
        if (_busy || _panel.EnterGame is not { } enter)
            return;
        await RunAsync(async () =>
        {
            await enter();
            _panel.Status = "";
        });
    }

    /// <summary>
    /// The status is emptied first because Say may go to a toast, which would leave the connecting
    /// text standing. Without a toast, Say writes the message to the status line itself.
    /// </summary>
    private void Refused(string text)
    {
        _panel.Status = "";
        _panel.Say(text);
    }

    /// <summary>
    /// Callers must have checked _busy. On success the work has to empty the status itself; on
    /// failure Refused does. All exceptions are caught here, which matters because the callers are
    /// async void and nobody could catch them there. _busy is therefore released in either case.
    /// </summary>
    private async Task RunAsync(Func<Task> work)
    {
        _busy = true;
        _panel.Status = LoginWords.Connecting;
        try
        {
            await work();
        }
        catch (LoginRefusedException refusal)
        {
            Refused(LoginWords.RefusalText(refusal));
        }
        catch (Exception exception)
        {
            Refused(LoginWords.LoginFailed + exception.Message);
        }
        _busy = false;
    }

    private void BindAccount(LoginUiBox box)
    {
        _account = LoginUiKit.Input(box.Node("input", InputAccount), box.View.Text(TxtAccountValue));
        _password = LoginUiKit.Input(box.Node("input", InputPassword), box.View.Text(TxtPasswordValue));
        // The panel's account is filled in, so a known player only has to type the password.
        if (_account is not null)
            (_account.Limit, _account.Text) = (AccountMax, _panel.Account);
        if (_password is not null)
            (_password.Limit, _password.Kind, _password.Text) = (PasswordMax, InputKind.Password, "");
        // Submitting the password field does the same as pressing the enter button.
        _password?.OnSubmit(_ => OnEnterClick());
        LoginUiKit.OnClick(box.View.Button(BtnEnter), OnEnterClick);
    }

    private void BindServer(LoginUiBox box)
    {
        _server = box.View;
        LoginUiKit.OnClick(_server.Button(BtnChooseServer), _panel.EditServer);
        LoginUiKit.OnClick(_server.Button(BtnLogin), OnStartGameClick);
        LoginUiKit.SetSprite(_ui.Assets, _server.Image(ImgServer), "login_icon_server_green");
        // The constructor's call may have come before _server was set, so the labels in this box
        // are filled now.
        RefreshServer();
    }
}
