/*
 * Puts a friends page and a mail page into one window and shows one at a time. The field _mail
 * says which: the tabs change it, and a watcher sets title, tabs and pages by it. Shown picks the
 * first page, which can be the mail only where letters is true, as in MailPanel.
 */
namespace OrrinKRAE.Mobile;

/// <summary>Friends, and in one of its two forms the letters beside them.</summary>
public abstract class ConnectPanel(UiContext game, string description, int layer, bool letters) : UiPanel(description, layer)
{
    private const string Friends = "Friends", Mail = "Mail";

    private readonly Mailbox _box = game.Get<Mailbox>();
    private bool _mail;

    private SocialState Social => game.World.Social;

    protected override void Bind(UiView view)
    {
        SocialWindowView window = SocialWindowView.Of(view);
        window.Close.OnTap(Close);
        FriendContent friends = Join(new FriendContent(game), window.FriendsPage);
        MailContent mail = Join(new MailContent(game), window.MailPage);
        // Only a tab that goes on changes _mail. One that goes off leaves it alone, so it does not
        // matter which of the two reports first.
        window.Friends.Changed(on => _mail &= !on);
        window.Mail.Changed(on => _mail |= on);
        When(() => _mail, () =>
        {
            window.Title.Say(_mail ? Mail : Friends);
            window.Friends.Choose(!_mail);
            window.Mail.Choose(_mail);
            friends.Show(!_mail);
            mail.Show(_mail);
        });
        When(() => _box.Waits, waits => window.MailDot?.Show(waits));
        When(() => Social.FriendRequests.Count > 0, waits => window.FriendsDot?.Show(waits));
    }

    /// <summary>Letters come first when there are new ones, but people who wait come before them.</summary>
    protected override void Shown() => _mail = letters && Social is { MailNotices: > 0, FriendRequests.Count: 0 };
}

public sealed class FriendPanel(UiContext game) : ConnectPanel(game, "ui_sys_friendpanel", UiLayer.TopBar, letters: false);

public sealed class MailPanel(UiContext game) : ConnectPanel(game, "ui_sys_mailpanel", UiLayer.TopMinBar, letters: true);
