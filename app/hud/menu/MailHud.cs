namespace OrrinKRAE.Mobile;

/// <summary>Letters and people: an envelope for new letters, a number for those who would like to be friends.</summary>
public sealed class MailHud(UiContext game) : UiPart<PeopleView>
{
    /// <summary>How many letters had been announced when he came, or last tapped here.</summary>
    private int _seen = game.World.Social.MailNotices;

    private bool Letters => game.Me.FunctionOpen(Functions.MailNew);

    private bool Friends => game.Me.FunctionOpen(Functions.Friend);

    protected override void Bind(PeopleView view)
    {
        view.Open.Clicked(Click);
        When(() => Letters || Friends, on => view.Open.Show(on));
        When(() => Letters && _seen < game.World.Social.MailNotices, news => view.News.Show(news));
        When(() => game.World.Social.FriendRequests.Count, wishes => view.AskedDot?.Show(wishes > 0, wishes));
    }

    private void Click()
    {
        if (Letters)
        {
            _seen = game.World.Social.MailNotices;
            game.OpenByName("UI_Sys_MailPanel");
        }
        else if (!Friends)
            game.Toast(TopHudWords.NotUnlocked(TopHudWords.Connect));
    }
}
