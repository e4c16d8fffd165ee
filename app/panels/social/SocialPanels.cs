/*
 * Pairs names with factories, so that a friend, mail or party panel is built only when its factory
 * runs with a UiContext.
 */
namespace OrrinKRAE.Mobile;

public static class SocialPanels
{
    public static readonly PanelEntry[] All =
    [
        new("UI_Sys_FriendPanel", game => new FriendPanel(game)),
        new("UI_Sys_MailPanel", game => new MailPanel(game)),
        new("UI_Sys_Friend_AddFriendPanel", game => new FriendAddPanel(game)),
        new("UI_Sys_TeamPanel", game => new TeamPanel(game)),
        new("UI_Sys_InviteFriendPanel", game => new TeamInvitePanel(game)),
    ];
}
