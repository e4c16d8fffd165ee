namespace OrrinKRAE.Mobile;

public static class SocialPanels
{
    public static readonly PanelEntry[] All = [];
}
