/*
 * Ties the name UI_Sys_ChatPanel to the making of a ChatPanel.
 */
namespace OrrinKRAE.Mobile;

public static class ChatPanels
{
    public static readonly PanelEntry[] All = [new("UI_Sys_ChatPanel", game => new ChatPanel(game))];
}
