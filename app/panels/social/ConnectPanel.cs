namespace OrrinKRAE.Mobile;

/// <summary>Friends, and in one of its two forms the letters beside them.</summary>
public abstract class ConnectPanel(UiContext game, string description, int layer, bool letters) : UiPanel(description, layer)
{
    private const string Friends = "Friends", Mail = "Mail";

    private readonly Mailbox _box = game.Get<Mailbox>();
    private bool _mail;

    /// <summary>People and what they whisper are in sight, not the letters.</summary>
    public bool ShowsPeople => IsOpen && !_mail;

    private SocialState Social => game.World.Social;

    protected override void Bind(UiView view)
    {
        view.Button(0).OnTap(Close);
        FriendContent friends = Join(new FriendContent(game), FriendsTabView.Of(view.Nested(view.Rect(2))));
        MailContent? mail = letters ? Join(new MailContent(game), view.Nested(view.Rect(1))) : null;
        if (letters)
        {
            view.Toggle(0).Changed(on => _mail &= !on);
            view.Toggle(1).Changed(on => _mail |= on);
            When(() => _box.Waits, waits => view.RedDot(1)?.Show(waits));
        }
        When(() => _mail, _ =>
        {
            if (letters)
                view.Text(0).Say(_mail ? Mail : Friends);
            view.ChooseTab(_mail ? 1 : 0, 2);
            friends.Show(!_mail);
            mail?.Show(_mail);
        });
        When(() => Social.FriendRequests.Count > 0, waits =>
        {
            // Without letters there is one page, and mostly no tab for it that could have a dot.
            if (view.Has("red", 0))
                view.RedDot(0)?.Show(waits);
        });
    }

    /// <summary>Letters come first when there are new ones, but people who wait come before them.</summary>
    protected override void Shown() => _mail = letters && Social is { MailNotices: > 0, FriendRequests.Count: 0 };
}

public sealed class FriendPanel(UiContext game) : ConnectPanel(game, "ui_sys_friendpanel", UiLayer.TopBar, letters: false);

public sealed class MailPanel(UiContext game) : ConnectPanel(game, "ui_sys_mailpanel", UiLayer.TopMinBar, letters: true);
