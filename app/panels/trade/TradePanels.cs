namespace OrrinKRAE.Mobile;

public static class TradePanels
{
    public static readonly PanelEntry[] All = [new("UI_Sys_TradePanel", game => new TradePanel(game))];
}
