/*
 * Switches the friends page between recent talks and all friends. One flag, _showsFriends,
 * decides: the tabs change it, and the watcher on it sets the tabs and shows the matching box.
 */
namespace OrrinKRAE.Mobile;

/// <summary>Whom one has talked to, and all friends. Each has a talk beside it.</summary>
public sealed class FriendContent(UiContext game) : UiPart<FriendsPageView>
{
    private FriendChatBox? _recent;
    private FriendChatBox? _friends;
    private bool _showsFriends;

    protected override void Bind(FriendsPageView view)
    {
        void ShowTab()
        {
            view.Recent.Choose(!_showsFriends);
            view.Friends.Choose(_showsFriends);
            view.Group.Choose(false);
        }
        view.Add.OnTap(() => game.OpenByName("UI_Sys_Friend_AddFriendPanel"));
        // Only switching on moves the flag, so a tab going off, as when Group is tapped, leaves it
        // alone.
        view.Recent.Changed(on => _showsFriends &= !on);
        view.Friends.Changed(on => _showsFriends |= on);
        view.Group.Changed(on =>
        {
            if (!on)
                return;
            game.Toast(Wording.ComingSoon);
            // The flag hasn't changed, so the tabs must be put back by hand.
            ShowTab();
        });
        When(() => _showsFriends, () =>
        {
            ShowTab();
            // Each box is made when its tab is first shown, then kept and only hidden.
            if (_showsFriends)
                _friends ??= Join(new FriendChatBox(game, friendsOnly: true), view.FriendChat);
            else
                _recent ??= Join(new FriendChatBox(game, friendsOnly: false), view.RecentChat);
            _friends?.Show(_showsFriends);
            _recent?.Show(!_showsFriends);
        });
        When(() => game.World.Social.FriendRequests.Count > 0, waits => view.AddDot?.Show(waits));
    }
}
