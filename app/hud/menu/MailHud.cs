namespace OrrinKRAE.Mobile;

/// <summary>Letters and people: an envelope for new letters, a number for those who would like to be friends.</summary>
public sealed class MailHud(UiContext game) : UiPart<PeopleView>
{
    private readonly Mailbox _box = game.Get<Mailbox>();

    private bool Letters => game.Me.FunctionOpen(Functions.MailNew);

    private bool Friends => game.Me.FunctionOpen(Functions.Friend);

    protected override void Bind(PeopleView view)
    {
        view.Open.Clicked(Click);
        When(() => Letters || Friends, on => view.Open.Show(on));
        When(() => Letters && _box.Noticed < game.World.Social.MailNotices, news => view.News.Show(news));
        When(() => game.World.Social.FriendRequests.Count, wishes => view.AskedDot?.Show(wishes > 0, wishes));
    }

    private void Click()
    {
        if (Letters)
            game.OpenByName("UI_Sys_MailPanel");
        else if (!Friends)
            game.Toast(TopHudWords.NotUnlocked(TopHudWords.Connect));
    }
}
