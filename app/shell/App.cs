using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>
/// The whole game: it makes every part, decides which page is shown, and runs each frame. The described screens show
/// when there are any; otherwise the plain ones do.
/// </summary>
public sealed partial class App : IDisposable
{
    public enum Page
    {
        Loading = 0,
        Download = 1,
        Login = 2,
        Roles = 3,
        Busy = 4,
        World = 5,
    }

    private const string ServerKey = "server", AccountKey = "account", ContentKey = "content";
    private const float ToastSeconds = 3;

    private readonly Host _host;
    private readonly Gui _gui;
    private readonly Skin _skin;
    private readonly Ui _ui;
    private readonly SoundPlayer _sound;
    private readonly TouchInput _input;
    private readonly WorldView _view;
    private readonly GameUi _gameUi;
    private readonly ContentDownloader _content;
    private readonly QuestDriverHost _quests = new();
    private readonly Minimap _minimap;
    private readonly List<GuiRect> _hudRects = [];
    private readonly bool _phone;
    private GameDataStore? _data;
    private Page _page = Page.Loading;
    private bool _starting = true;
    private string _status = "Loading game data...";
    private Window? _window;
    private string _toast = "";
    private double _toastUntil;
    private string _server;
    private string _account;
    private string _password = "";

    /// <param name="defaultServer">Where to log in when the player has not chosen another server.</param>
    /// <param name="phone">Behave as on a phone, which fetches its content.</param>
    public App(Host host, Mixer mixer, string defaultServer, bool phone)
    {
        (_host, _phone) = (host, phone);
        _gameUi = new GameUi(host);
        host.WorldFont = _gameUi.Assets.Font;
        _gui = new Gui(host, _gameUi.Assets.Font) { Tell = DrawPass };
        _skin = new Skin(_gui);
        _ = _skin.LoadArtAsync(host.Files);
        _sound = new SoundPlayer(host, mixer);
        _ui = new Ui(_gui, _skin, new Icons(host.Files, "icons")) { Toast = Toast, Open = OpenWindow };
        _minimap = new Minimap(host.Files);
        _input = new TouchInput(host.Input, host.Clock);
        _content = new ContentDownloader(host.Files);
        BuildMenu();
        StartGameUi();
        _server = host.Settings.Text(ServerKey, defaultServer);
        _account = host.Settings.Text(AccountKey);
        _view = new WorldView(host);
        host.Tick = Tick;
        _ = LoadDataAsync();
    }

    /// <summary>The described screens are used. Which kind it is is settled before the first page that matters.</summary>
    private bool GameUiOn => _gameUi.Assets.HasUi;

    private string ContentAddress => _host.Settings.Text(ContentKey, _server.TrimEnd('/') + "/mobile/");

    public void Dispose()
    {
        _client?.Dispose();
        _content.Dispose();
    }

    private async Task LoadDataAsync()
    {
        try
        {
            _data = await GameDataStore.LoadAsync(_host.Files);
        }
        catch (GameDataException exception)
        {
            (_status, _starting) = (exception.Message, false);
            return;
        }
        _ui.Data = _data;
        _status = "";
        while (!_gameUi.Assets.Ready)
            await Task.Yield();
        _starting = false;
        await CheckContentAsync();
    }

    private async Task CheckContentAsync()
    {
        if (!_phone)
        {
            _page = Page.Login;
            return;
        }
        _page = Page.Download;
        await _content.CheckAsync(ContentAddress);
        if (_content is { Now: ContentDownloader.State.Ready, TotalFiles: 0 })
            _page = Page.Login;
    }

    private async Task DownloadContentAsync()
    {
        await _content.DownloadAsync(ContentAddress);
        if (_content.Now != ContentDownloader.State.Done)
            return;
        await _gameUi.Assets.InitAsync();
        _page = Page.Login;
    }

    public void Toast(string text) => (_toast, _toastUntil) = (text, _host.Clock.Game + ToastSeconds);

    /// <summary>One pass of the plain screens.</summary>
    private void DrawPass()
    {
        _hudRects.Clear();
        if (_page == Page.Download)
            DrawDownload();
        else if (GameUiOn && _page != Page.Loading)
        {
            if (_page == Page.World && _world is not null)
                DrawOverGameUi();
        }
        else
        {
            switch (_page)
            {
                case Page.Loading or Page.Busy:
                    DrawBusy();
                    break;
                case Page.Login:
                    DrawLogin();
                    break;
                case Page.Roles:
                    DrawRoles();
                    break;
                case Page.World:
                    DrawHud();
                    break;
            }
        }
    }

    private GuiRect Hud(GuiRect rect)
    {
        _hudRects.Add(rect);
        return rect;
    }

    private static GuiRect FrameOf(Window window, float width, float height)
    {
        Vector2 size = Vector2.Min(window.Size, new Vector2(width - 20, height - 20));
        return new GuiRect((width - size.X) / 2, (height - size.Y) / 2, size.X, size.Y);
    }

    /// <summary>The frame around the open window.</summary>
    private void DrawWindow(float width, float height)
    {
        if (_window is not { } window)
            return;
        _gui.Fill(Hud(new GuiRect(0, 0, width, height)), Color.Black.Fade(0.45f));
        GuiRect frame = FrameOf(window, width, height);
        _skin.Frame(frame);
        _gui.Label(new GuiRect(frame.X + 20, frame.Y + 10, frame.Width - 140, 44), window.Title, _skin.Heading);
        bool close;
        if (_skin.CloseIcon is { } icon)
        {
            var place = new GuiRect(frame.Right - 64, frame.Y + 6, 56, 56);
            _gui.Picture(place, icon, keepAspect: true);
            close = _gui.Button(place, "");
        }
        else
            close = _gui.Button(new GuiRect(frame.Right - 110, frame.Y + 8, 100, 50), "Close", _skin.Button);
        if (close)
            _window = null;
        else
            window.Draw(new GuiRect(frame.X + 16, frame.Y + 66, frame.Width - 32, frame.Height - 80), _ui);
        _gui.Block();
    }
}
