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
        Loading,
        Download,
        Login,
        Roles,
        Busy,
        World,
    }

    public const string ServerKey = "server";

    private const string AccountKey = "account", ContentKey = "content";

    private readonly Host _host;
    private readonly Gui _gui;
    private readonly Skin _skin;
    private readonly Ui _ui;
    private readonly SoundPlayer _sound;
    private readonly WorldView _view;
    private readonly GameUi _gameUi;
    private readonly Dialogs _dialogs;
    private readonly Messages _messages;
    private readonly ContentDownloader _content;
    private readonly Icons _maps;
    private readonly List<GuiRect> _hudRects = [];
    private readonly bool _phone;
    // New ones for each stay in the world: nobody finds what another account was writing, and no old press holds anything.
    private TouchInput _input = null!;
    private PlainMenu _menu = null!;
    private PlainHud _hud = null!;
    private GameDataStore? _data;
    private Visit? _visit;
    private string _status = "Loading game data...";

    /// <param name="defaultServer">Where to log in when the player has not chosen another server.</param>
    /// <param name="phone">Behave as on a phone, which fetches its content.</param>
    public App(Host host, Mixer mixer, string defaultServer, bool phone)
    {
        (_host, _phone) = (host, phone);
        _messages = new Messages(host.Clock);
        _sound = new SoundPlayer(host, mixer);
        _gameUi = new GameUi(host);
        _gameUi.Assets.Click = () => _sound.Play(SoundPlayer.Click);
        host.WorldFont = _gameUi.Assets.Font;
        _gui = new Gui(host, _gameUi.Assets.Font) { Tell = DrawPass };
        _skin = new Skin(_gui);
        _ = _skin.LoadArtAsync(host.Files);
        _ui = new Ui(_gui, _skin, new Icons(host.Files, "icons"), _sound);
        _dialogs = new Dialogs(_gameUi, _ui);
        _maps = new Icons(host.Files, "minimap");
        _content = new ContentDownloader(host.Files);
        _server = host.Settings.Text(ServerKey, defaultServer);
        _account = host.Settings.Text(AccountKey);
        _view = new WorldView(host);
        host.Tick = Tick;
        host.Covered = () => _visit is { Destination: not 0 };
        _ = LoadDataAsync();
    }

    private bool Described => _gameUi.Assets.HasUi;

    /// <summary>What the player has before him.</summary>
    public Page Now { get; private set; } = Page.Loading;

    private string ContentAddress => _host.Settings.Text(ContentKey, _server.TrimEnd('/') + "/mobile/");

    public void Dispose()
    {
        _visit?.Dispose();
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
            _status = exception.Message;
            return;
        }
        _status = "";
        while (!_gameUi.Assets.Ready)
            await Task.Yield();
        await CheckContentAsync();
    }

    private async Task CheckContentAsync()
    {
        if (!_phone)
        {
            ShowLogin("");
            return;
        }
        Now = Page.Download;
        await _content.CheckAsync(ContentAddress);
        if (_content is { Now: ContentDownloader.State.Ready, TotalFiles: 0 })
            ShowLogin("");
    }

    private async Task DownloadContentAsync()
    {
        await _content.DownloadAsync(ContentAddress);
        await _data!.LoadMinigamesAsync();
        if (_content.Now != ContentDownloader.State.Done)
            return;
        await _gameUi.Assets.InitAsync();
        ShowLogin("");
    }

    private void Tick()
    {
        // One press of the back key closes what lies in front: a plain question, then a plain window, then a panel.
        if (_host.Input.Down(Key.Escape) && !_ui.Back())
            _gameUi.CloseTop();
        if (_host.Input.Down(Key.Enter) && _host.Input.TextFocus is null)
        {
            // Whatever it opens is not answered by the same press, only by what is typed after it.
            while (_host.Input.TryTakeEdit(out TextEdit edit) && edit.Key != Key.Enter)
            {
            }
            if (_ui.Covers)
                _ui.Questions.Accept();
            else
                _gameUi.Confirm();
        }
        for (int i = 1; i <= 9; i++)
        {
            if (_host.Input.Down(Key.One + i - 1) && _host.Input.TextFocus is null && !_ui.Covers)
                _gameUi.Count(i);
        }
        _gameUi.Tick();
        _messages.Hushed = _ui.Covers || _gameUi.HidesWorld;
        _host.Hurried = Now == Page.Loading || _visit?.MapLoading == true;
        if (_visit is not { } visit)
            return;
        _input.Update(_hudRects, _gui.Scale);
        if (!_ui.Covers && _input.Tap is { } tap)
            Tap(visit.Game, tap);
        // Keys and the wheel reach no further than a finger would.
        bool open = !_messages.Hushed && !_gameUi.HasAttention;
        if (open)
            _view.Zoom = Math.Clamp(_view.Zoom - _input.Zoom, WorldView.MinZoom, WorldView.MaxZoom);
        // Nobody steers while he is spoken to or reads. The screen's own stick comes first.
        visit.Tick(_ui.Covers || _gameUi.HasAttention ? Vector2.Zero
            : visit.Game.Stick != Vector2.Zero || !open ? visit.Game.Stick : _input.Stick);
        if (visit.Ended is { } reason)
            Leave(reason);
    }

    private void Tap(UiContext game, Vector2 screen)
    {
        if (_view.PickUnit(screen, game.World.SelfId, _input.ByFinger) is not 0 and var uid)
            game.Get<PlayerActions>().Approach(uid);
        else if (_view.PickGround(screen) is { } ground)
            game.Player.MoveTo(ground);
    }

    /// <summary>A panel by its name; where it can't be built, the plain window.</summary>
    private void OpenByName(string name)
    {
        if (_visit is { } visit && UiRegistry.CreatePanel(name, visit.Game) is { } panel && _gameUi.Open(panel))
            return;
        if (_menu.Find(name) is { } window)
            _ui.Open(window);
        else
            _messages.Tell(UiRegistry.HasPanel(name) ? "This can't be shown." : "Not on the phone yet.");
    }

    /// <summary>One pass of the plain screens, and of what lies over the described ones.</summary>
    private void DrawPass()
    {
        _hudRects.Clear();
        _gui.Covered = _ui.Covers;
        switch (Now)
        {
            case Page.Download: DrawDownload(); break;
            case Page.Loading or Page.Busy: DrawBusy(); break;
            case Page.Login when _login is null: DrawLogin(); break;
            case Page.Roles: DrawRoles(); break;
            case Page.World: DrawWorld(_visit!); break;
        }
        _gui.Covered = false;
        _ui.DrawInFront(_hudRects);
        if (_visit is { Destination: not 0 and var place } visit)
            DrawJourney($"place_{visit.Game.Data.Scene(place)?.Resource}");
        if (_messages.Now is { Length: > 0 } text)
            _ui.Tell(text, _messages.Hushed);
    }

    private void DrawWorld(Visit visit)
    {
        UiContext game = visit.Game;
        if (_gameUi.Find<MainHud>() is null)
            _hud.Draw(_hudRects);
        if (game.ReviveAt is not null && _gameUi.Find<DeathPanel>() is null)
            _hud.DrawDeath(_hudRects);
    }

    private void DrawJourney(string place)
    {
        Texture? picture = null;
        bool none = false;
        _gameUi.Assets.Texture(place, found => picture = found, () => none = true);
        if (picture is not null)
        {
            // It keeps its shape, and leaves nothing bare.
            float high = MathF.Max(Skin.VirtualHeight, _gui.Width * picture.Height / picture.Width),
                wide = high * picture.Width / picture.Height;
            _gui.Picture(new GuiRect((_gui.Width - wide) / 2, (Skin.VirtualHeight - high) / 2, wide, high), picture);
        }
        else if (!none)
            Backdrop();
        var line = new GuiRect(0, 340, _gui.Width, 40);
        // Some skies are as light as the words.
        _gui.Fill(line, Night.Fade(0.4f));
        _gui.Label(line, "Loading map...", _skin.Center);
    }
}
