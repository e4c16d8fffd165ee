namespace OrrinKRAE.Mobile;

/// <summary>Whom one has talked to, and all friends. Each has a talk beside it.</summary>
public sealed class FriendContent(UiContext game) : UiPart
{
    private const string ComingSoon = "Currently unavailable. Coming soon.";

    private FriendChatBox? _recent;
    private FriendChatBox? _friends;
    private bool _showsFriends;

    protected override void Bind(UiView view)
    {
        view.Button(0).OnTap(() => game.OpenByName(FriendAddPanel.UiName));
        view.Toggle(0).Changed(on => _showsFriends &= !on);
        view.Toggle(1).Changed(on => _showsFriends |= on);
        view.Extra("tog", 2)?.Get<Toggle>().Changed(on =>
        {
            if (!on)
                return;
            game.Toast(ComingSoon);
            ShowTab();
        });
        When(() => _showsFriends, _ =>
        {
            ShowTab();
            if (_showsFriends)
                _friends ??= Put(view.Rect(0), new FriendChatBox(game, FriendChatLayout.Friends));
            else
                _recent ??= Put(view.Rect(0), new FriendChatBox(game, FriendChatLayout.Recent));
            _friends?.Show(_showsFriends);
            _recent?.Show(!_showsFriends);
        });
        When(() => game.World.Social.FriendRequests.Count > 0, waits => view.RedDot(1)?.Show(waits));
    }

    private void ShowTab() => View!.ChooseTab(_showsFriends ? 1 : 0, 3);
}
