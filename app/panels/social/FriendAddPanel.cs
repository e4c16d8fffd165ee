namespace OrrinKRAE.Mobile;

/// <summary>Finding people by their names, and answering those who ask for friendship.</summary>
public sealed class FriendAddPanel(UiContext game) : UiPanel("ui_sys_friend_addfriendpanel", UiLayer.TopMinBar)
{
    public const string UiName = "UI_Sys_Friend_AddFriendPanel";

    private const string NoRecommended = "No recommended friends", NoRequests = "No new friend requests";
    private const string Request = "Request", Applied = "Applied";

    private readonly Friends _friends = game.Get<Friends>();
    private InputField? _search;
    private bool _asks;

    protected override void Bind(UiView view)
    {
        view.Button(0).OnTap(Close);
        if (view.Fill(view.Rect(0), "ui_sys_friend_addfriendinfowidget") is not { } box)
            return;
        box.Toggle(0).Changed(on => _asks &= !on);
        box.Toggle(1).Changed(on => _asks |= on);
        UiView? found = box.Nested(box.Rect(0)), asked = box.Nested(box.Rect(1));
        if (found?.Nested(found.Rect(4)) is { } bar)
            _search = SearchBar.Bind(bar.Input(0), bar.Node("btn", 1), bar.Node("btn", 0), _friends.Search,
                _friends.ForgetSearch);
        asked?.Button(0).OnTap(() => _friends.AnswerAll(accept: true));
        asked?.Button(1).OnTap(() => _friends.AnswerAll(accept: false));

        When(() => game.World.Social.FriendRequests.Count, _friends.Load);
        When(() => Friends.Moment, _friends.KeepUp);
        When(() => _asks, _ =>
        {
            box.ChooseTab(_asks ? 1 : 0, 2);
            box.Rect(0).Show(!_asks);
            box.Rect(1).Show(_asks);
            if (!_asks)
                _search?.Focus();
        });
        When(() => (_asks, _friends.Version), _ =>
        {
            found?.Loop(0).Show("ui_sys_friend_addfriendlistwidget", _friends.Found, ShowFound);
            asked?.Loop(0).Show("ui_sys_friend_applyfriendlistwidget", _friends.Requests, ShowRequest);
            asked?.Button(0).Show(_friends.Requests.Count > 0);
            asked?.Button(1).Show(_friends.Requests.Count > 0);
            box.Rect(2).Show(_asks ? _friends.Requests.None : _friends.Found.None);
            box.Text(4).Say(_asks ? NoRequests : NoRecommended);
            box.RedDot(0)?.Show(_friends.Requests.Count > 0);
        });
    }

    protected override void Shown() => _asks = game.World.Social.FriendRequests.Count > 0;

    protected override void Closed() => _friends.EndSearch();

    private void ShowFound(UiView row, RoleCard card)
    {
        bool asked = _friends.Asked(card.Uid);
        ShowPerson(row, card);
        row.Text(6).Say(asked ? Applied : Request);
        row.Button(0).OnTap(() => _friends.Ask(card.Uid));
        row.Button(0).Allow(!asked && !_friends.Has(card.Uid) && card.Uid != game.World.SelfId);
    }

    private void ShowRequest(UiView row, long uid)
    {
        ShowPerson(row, _friends.Card(uid));
        row.Button(0).OnTap(uid, () => _friends.Answer(uid, accept: false));
        row.Button(1).OnTap(uid, () => _friends.Answer(uid, accept: true));
    }

    private void ShowPerson(UiView row, RoleCard card)
    {
        row.Text(0).Quote(card.Name);
        row.Text(1).Say($"Lv.{card.Level}");
        Avatar.Show(row.Nested(row.Rect(1)), game, 0, (int)card.Level);
    }
}
