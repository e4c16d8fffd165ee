namespace OrrinKRAE.Mobile;

public static class TradePanels
{
    public static readonly PanelEntry[] All = [];
}
