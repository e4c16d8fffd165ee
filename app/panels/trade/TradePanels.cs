/*
 * Ties three panel names to the one TradePanel: the trade name starts on the exchange, both
 * auction names on the auction.
 */
namespace OrrinKRAE.Mobile;

public static class TradePanels
{
    public static readonly PanelEntry[] All =
    [
        new("UI_Sys_TradePanel", game => new TradePanel(game)),
        new("UI_Sys_AuctionPanel", game => new TradePanel(game) { Section = TradePanel.Auction }),
        new("UI_Sys_SelfAuctionPanel", game => new TradePanel(game) { Section = TradePanel.Auction }),
    ];
}
