namespace OrrinKRAE.Mobile;

public static class GuildPanels
{
    public static readonly PanelEntry[] All = [];
}
