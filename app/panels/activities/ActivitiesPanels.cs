namespace OrrinKRAE.Mobile;

public static class ActivitiesPanels
{
    public static readonly PanelEntry[] All = [];
}
