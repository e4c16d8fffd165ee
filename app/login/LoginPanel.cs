/*
 * Holds the state of the login screen (server, account, status and step) and hands the drawing to
 * a LoginWidget created in its slot. The widget's buttons call back into this panel, which runs
 * the callbacks its opener set or opens the window for editing the server. State may be set before
 * the widget exists: it is stored here and passed on once the widget is made. Apart from that, the
 * panel keeps the background pictures fitted to the screen.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>The first screen: an account, then a server. What the steps do is given by whoever opens it.</summary>
public sealed class LoginPanel : UiPanel
{
    private const int RectLoginContent = 1;
    private const string WidgetPrefab = "ui_sys_loginwidget";

    private static readonly Vector2 CoverDesign = new(2640, 1440);
    /// <summary>
    /// Pan_Bg stands before the Pic_Bg inside it, so FitCover sizes the outer one before it
    /// measures it for the inner one.
    /// </summary>
    private static readonly string[] CoverNodes = ["Login_Bg", "Pan_Bg", "Pan_Bg/Pic_Bg", "Pic_front_blur01"];

    private readonly List<LayoutRect> _cover = [];
    private Vector2 _coverSize;
    private LoginWidget? _widget;
    private LoginServerPanel? _serverPanel;

    public override string Prefab => "ui_sys_loginpanel";

    public override int Layer => UiLayer.TopBar;

    public override bool CanCloseByEsc => false;

    public string Server { get; set; } = "";

    public string ServerName { get; set; } = "";

    public string Account { get; set; } = "";

    public Action<string>? ServerChanged { get; set; }

    /// <summary>Logs in with a server, an account and a password.</summary>
    public Func<string, string, string, Task>? Login { get; set; }

    /// <summary>Goes on from the chosen server.</summary>
    public Func<Task>? EnterGame { get; set; }

    public Action? Logout { get; set; }

    /// <summary>Shows messages somewhere else than on the status line.</summary>
    public Action<string>? Toast { get; set; }

    public Action? News { get; set; }

    public Action? Support { get; set; }

    public Action? Repair { get; set; }

    /// <summary>The account is logged in; a server is to be entered.</summary>
    public bool LoggedIn { get; private set; }

    /// <summary>
    /// Null is stored as an empty text, which hides the status line. The value is kept even when
    /// there is no widget yet.
    /// </summary>
    public string Status
    {
        get;
        set
        {
            field = value ?? "";
            _widget?.ShowStatus(field);
        }
    } = "";

    public override void OnOpen()
    {
        foreach (string name in CoverNodes)
        {
            string[] path = name.Split('/', 2);
            // A name with a slash is looked up in two steps, first the outer element and then the
            // inner one within it. Elements that aren't found are left out.
            if ((path.Length > 1 ? View!.Find(path[0])?.Find(path[1]) : View!.Find(name))?.Rect is { } rect)
                _cover.Add(rect);
        }
        FitCover();
        if (View!.Rect(RectLoginContent) is not { } slot)
            return;
        Ui!.CreateWidgetInSlot(WidgetPrefab, slot, widget =>
        {
            _widget = new LoginWidget(this, Ui, widget.View);
            // Catches up on whatever status and step were set before the widget was there.
            _widget.ShowStatus(Status);
            _widget.ShowStep(LoggedIn);
        });
    }

    public override void Tick()
    {
        // Refits only when the screen size has really changed; the tiny tolerance absorbs
        // rounding.
        if (Vector2.DistanceSquared(View!.RootRect.Size, _coverSize) >= 1e-10f)
            FitCover();
    }

    public void ShowAccount() => ShowStep(false);

    public void ShowServer() => ShowStep(true);

    public void Say(string text)
    {
        if (Toast is { } toast)
            toast(text);
        else
            Status = text;
    }

    public void EditServer()
    {
        // One window is made and reused, so title and value are written again before each opening.
        _serverPanel ??= new LoginServerPanel { Confirm = SetServer };
        (_serverPanel.Title, _serverPanel.Value) = (LoginWords.Server, Server);
        Ui!.Open(_serverPanel, _serverPanel.Refresh);
    }

    /// <summary>
    /// An unchanged address does nothing. Otherwise Server is set before ServerChanged runs, so the
    /// callback already reads the new one. A login belongs to the old server, so it is ended and
    /// the account step returns. The labels are refreshed last and pick up a ServerName the
    /// callback may have set.
    /// </summary>
    public void SetServer(string address)
    {
        if (address == Server)
            return;
        Server = address;
        ServerChanged?.Invoke(address);
        if (LoggedIn)
        {
            Logout?.Invoke();
            ShowAccount();
        }
        _widget?.RefreshServer();
    }

    /// <summary>The address as players read it.</summary>
    public string ServerHost() =>
        !Uri.TryCreate(Server, UriKind.Absolute, out Uri? address) || address.Host.Length == 0 ? Server : address.IsDefaultPort ? address.Host : $"{address.Host}:{address.Port}";

    private void ShowStep(bool server)
    {
        LoggedIn = server;
        _widget?.ShowStep(server);
    }

    /// <summary>The pictures behind keep their shape and cover the whole screen.</summary>
    private void FitCover()
    {
        _coverSize = View!.RootRect.Size;
        foreach (LayoutRect rect in _cover)
        {
            if (rect.Object.Parent?.Rect is not { } parent)
                continue;
            rect.AnchorMin = rect.AnchorMax = rect.Pivot = new Vector2(0.5f);
            (rect.Position, rect.SizeDelta) = (Vector2.Zero, CoverDesign);
            // The larger ratio covers both directions. A parent of 1920 by 1080 gives 0.727 and
            // 0.75; 0.75 makes the picture 1980 by 1080, with the extra width hanging over.
            rect.Scale = new Vector2(MathF.Max(parent.Width / CoverDesign.X, parent.Height / CoverDesign.Y));
        }
    }
}
