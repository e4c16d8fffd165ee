namespace OrrinKRAE.Mobile;

public static class WorldPanels
{
    public static readonly PanelEntry[] All = [];

    public static readonly ActionEntry[] Actions = [];
}
