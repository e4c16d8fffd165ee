/*
 * Ties the name UI_Sys_GuildPanel to the making of a GuildPanel.
 */
namespace OrrinKRAE.Mobile;

public static class GuildPanels
{
    public static readonly PanelEntry[] All = [new("UI_Sys_GuildPanel", game => new GuildPanel(game))];
}
