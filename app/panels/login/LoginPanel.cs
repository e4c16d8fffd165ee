using System.Numerics;
using System.Reflection;

namespace OrrinKRAE.Mobile;

/// <summary>The first screen: an account, then a server. What the steps do is given by whoever opens it.</summary>
public sealed class LoginPanel(IQuestions questions) : UiPanel<LoginWindowView>
{
    private const int AccountMax = 32, PasswordMax = 64, AddressMax = 128;

    /// <summary>How large the art behind the form is drawn.</summary>
    private static readonly Vector2 ArtSize = new(2640, 1440);

    private InputField? _account;
    private InputField? _password;
    private bool _busy;

    public override bool CanCloseByEsc => false;

    public override string[] WaysOn => [nameof(LoginView.AccountFormView.Enter)];

    public string Server { get; set; } = "";

    public string ServerName { get; init; } = "";

    public string Account { get; set; } = "";

    public Action<string>? ServerChanged { get; init; }

    /// <summary>Asks what is to be asked before a password goes to a server, and goes on from there.</summary>
    public Action<string, Action> BeforeLogin { get; init; } = (_, login) => login();

    /// <summary>Logs in with a server, an account and a password.</summary>
    public required Func<string, string, string, Task> Login { get; init; }

    /// <summary>Goes on from the chosen server.</summary>
    public required Func<Task> EnterGame { get; init; }

    public required Action Logout { get; init; }

    /// <summary>The account is logged in; a server is to be entered.</summary>
    public bool LoggedIn { get; private set; }

    public string Status { get; set; } = "";

    /// <summary>The address as players read it.</summary>
    public string ServerHost =>
        !Uri.TryCreate(Server, UriKind.Absolute, out Uri? address) || address.Host.Length == 0 ? Server
            : address.IsDefaultPort ? address.Host
            : $"{address.Host}:{address.Port}";

    private static string? Version => typeof(LoginPanel).Assembly
        .GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion.Split('+')[0];

    protected override void Bind(LoginWindowView view)
    {
        SceneObject?[] art = [view.Art, view.Wall.View?.Root, view.Wall.Picture, view.Front];
        When(() => View!.RootRect.Size, () => Array.ForEach(art, Cover));
        LoginView form = view.Login;
        LoginView.ServerFormView server = form.ServerForm;
        form.Version.Say(Version);
        BindAccount(form.AccountForm);
        server.Name.Say(ServerName);
        server.State.Picture("login_icon_server_green");
        server.Edit.OnTap(EditServer);
        server.Start.OnTap(OnStartGame);
        form.OtherAccount.OnTap(OnOtherAccount);
        form.EditServer.OnTap(EditServer);

        When(() => Status, status =>
        {
            form.StatusArea.Show(status.Length > 0);
            // Much of it may be the server's words.
            form.Status.Quote(status);
        });
        When(() => Server, () =>
        {
            form.Address.Quote(ServerHost);
            server.Address.Quote(ServerHost);
        });
        When(() => LoggedIn, loggedIn =>
        {
            form.AccountStep.Show(!loggedIn);
            form.ServerStep.Show(loggedIn);
            Write();
        });
    }

    /// <summary>Back to the first step, which wants the password again.</summary>
    public void ShowAccount()
    {
        LoggedIn = false;
        _password?.Text = "";
    }

    /// <summary>On to the second step, which wants none.</summary>
    public void ShowServer() => LoggedIn = true;

    /// <summary>Whoever logged in elsewhere starts anew.</summary>
    public void SetServer(string address)
    {
        if (address == Server)
            return;
        Server = address;
        ServerChanged?.Invoke(address);
        if (LoggedIn)
            OnOtherAccount();
        else
            Write();
    }

    /// <summary>A step that takes its time, and no other one beside it.</summary>
    public async Task RunAsync(Func<Task> step)
    {
        if (_busy)
            return;
        (_busy, Status) = (true, LoginWords.Connecting);
        try
        {
            await step();
            Status = "";
        }
        catch (Exception exception)
        {
            Status = LoginWords.LoginFailed
                + (exception is LoginRefusedException refusal ? LoginWords.RefusalText(refusal) : exception.Message);
            if (!LoggedIn)
                _password?.Focus();
        }
        _busy = false;
    }

    protected internal override void Confirmed()
    {
        if (LoggedIn)
            OnStartGame();
    }

    /// <summary>Keeps its shape, and leaves nothing of what it lies in bare.</summary>
    private static void Cover(SceneObject? art)
    {
        if (art is not { Rect: { } rect, Parent.Rect.Size: var room })
            return;
        rect.Centre().SizeDelta = ArtSize;
        rect.Scale = new Vector2(MathF.Max(room.X / ArtSize.X, room.Y / ArtSize.Y));
    }

    private void BindAccount(LoginView.AccountFormView form)
    {
        // A screen may have other texts in a field than what is written.
        InputField? Field(string name, Label? text) => form.View?.Get<SceneObject>(name).Field(text);
        _account = Field(nameof(form.Account), form.AccountText);
        _password = Field(nameof(form.Password), form.PasswordText);
        if (_account is not null)
            (_account.Limit, _account.Text) = (AccountMax, Account);
        if (_password is not null)
            (_password.Limit, _password.Kind) = (PasswordMax, InputKind.Password);
        _account.Submitted(_ => OnEnter());
        _password.Submitted(_ => OnEnter());
        form.Enter.OnTap(OnEnter);
    }

    /// <summary>While a server is being entered there is no other to choose.</summary>
    private void EditServer()
    {
        if (!_busy || !LoggedIn)
            questions.AskText(LoginWords.Server, LoginWords.TapToEnter, AddressMax, SetServer, Server);
    }

    private void OnOtherAccount()
    {
        if (_busy)
            return;
        if (LoggedIn)
            Logout();
        ShowAccount();
    }

    private void OnEnter()
    {
        string account = _account?.Text.Trim() ?? "", password = _password?.Text ?? "", server = Server;
        if (account.Length == 0)
            Ask(LoginWords.EnterAccount, _account);
        else if (password.Length == 0)
            Ask(LoginWords.EnterPassword, _password);
        else
        {
            BeforeLogin(server, () => _ = RunAsync(async () =>
            {
                await Login(server, account, password);
                Account = account;
                // The player may have chosen another server meanwhile.
                if (Server == server)
                    LoggedIn = true;
                else
                    Logout();
            }));
        }
    }

    private void OnStartGame() => _ = RunAsync(EnterGame);

    /// <summary>Puts the cursor where something is missing.</summary>
    private void Write()
    {
        if (!LoggedIn)
            (_account?.Text.Length > 0 ? _password : _account)?.Focus();
    }

    private void Ask(string what, InputField? field)
    {
        Status = what;
        field?.Focus();
    }
}
