/*
 * Has a page to search for people and a page of those who ask for friendship, and _asks says which
 * is open. Searches, requests and answers go to the Friends object, which also holds the lists. A
 * change of its Version draws rows, buttons and the note for an empty page anew.
 */
namespace OrrinKRAE.Mobile;

/// <summary>Finding people by their names, and answering those who ask for friendship.</summary>
public sealed class FriendAddPanel(UiContext game) : UiPanel<AddFriendWindowView>(UiLayer.TopMinBar)
{
    private const string NoRecommended = "No recommended friends", NoRequests = "No new friend requests";
    private const string Request = "Request", Applied = "Applied";

    private readonly Friends _friends = game.Get<Friends>();
    private bool _asks;

    protected override void Bind(AddFriendWindowView view)
    {
        view.Close.OnTap(Close);
        AddFriendView box = view.AddFriend;
        box.Find.Changed(on => _asks &= !on);
        box.Requests.Changed(on => _asks |= on);
        SearchBarView bar = box.FindPage.SearchBar;
        InputField? search = SearchBar.Bind(bar.Words, bar.Search, bar.Clear, _friends.Search, _friends.ForgetSearch);
        AddFriendView.RequestsPageView asked = box.RequestsPage;
        asked.AcceptAll.OnTap(() => _friends.AnswerAll(accept: true));
        asked.RefuseAll.OnTap(() => _friends.AnswerAll(accept: false));

        // The rows come from Friends, not from the game state, so a new number of requests there
        // makes Friends load again.
        When(() => game.World.Social.FriendRequests.Count, _friends.Load);
        When(() => _asks, () =>
        {
            box.Find.Choose(!_asks);
            box.Requests.Choose(_asks);
            box.FindPage.Show(!_asks);
            asked.Show(_asks);
            if (!_asks)
                search?.Focus();
        });
        When(() => (_asks, _friends.Version), () =>
        {
            box.FindPage.Found.Show(_friends.Found, ShowFound);
            asked.Askers.Show(_friends.Requests, ShowRequest);
            asked.AcceptAll.Show(_friends.Requests.Count > 0);
            asked.RefuseAll.Show(_friends.Requests.Count > 0);
            // Goes by the open page alone, while the dot below tells of requests on either page.
            box.Empty.Show(_asks ? _friends.Requests.None : _friends.Found.Count == 0);
            box.EmptyText.Say(_asks ? NoRequests : NoRecommended);
            box.RequestsDot?.Show(_friends.Requests.Count > 0);
        });
    }

    /// <summary>
    /// Opens with the requests if anyone waits for an answer, otherwise with the search.
    /// </summary>
    protected override void Shown() => _asks = game.World.Social.FriendRequests.Count > 0;

    protected override void Closed() => _friends.EndSearch();

    private void ShowFound(StrangerView row, RoleCard card)
    {
        bool asked = _friends.Asked(card.Uid);
        ShowPerson(row.Name, row.Level, row.Face, card);
        row.AskText.Say(asked ? Applied : Request);
        row.Ask.OnTap(() => _friends.Ask(card.Uid));
        // Nobody is asked twice, and the player can't ask himself: his own row would still say
        // Request, but can't be tapped.
        row.Ask.Allow(!asked && card.Uid != game.World.SelfId);
    }

    private void ShowRequest(AskerView row, long uid)
    {
        ShowPerson(row.Name, row.Level, row.Face, _friends.Card(uid));
        row.Refuse.OnTap(() => _friends.Answer(uid, accept: false));
        row.Accept.OnTap(() => _friends.Answer(uid, accept: true));
    }

    /// <summary>
    /// Takes the parts of a row one by one, as the two lists have rows of different types.
    /// </summary>
    private void ShowPerson(Label? name, Label? level, FaceView face, RoleCard card)
    {
        name.Quote(card.Name);
        level.Say($"Lv.{card.Level}");
        face.Show(game, 0, (int)card.Level);
    }
}
