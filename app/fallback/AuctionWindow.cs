/*
 * Shows auction lots in three tabs and lets the player bid on them. The lots and the filter live
 * in the shared AuctionHouse, while the window keeps only the tab index. Opening the window or
 * changing the tab goes through Turn, which sets the filter first and then loads, and Draw lists
 * whatever the house holds at that moment.
 */
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Things under the hammer.</summary>
public sealed class AuctionWindow : Window
{
    private const int LotsShown = 100;

    private static readonly string[] TabNames = ["World", "Guild", "Mine"];
    /// <summary>
    /// Read by the same index as TabNames, so both must keep one order. The Mine tab is the World
    /// type with the flag set.
    /// </summary>
    private static readonly (AuctionType Type, bool Mine)[] Houses =
        [(AuctionType.World, false), (AuctionType.Guild, false), (AuctionType.World, true)];

    private int _tab;

    public override string Title => "Auction";

    public override void OnOpen(UiContext game) => Turn(game, 0);

    public override void Draw(GuiRect area, Ui ui, UiContext game)
    {
        AuctionHouse house = game.Get<AuctionHouse>();
        int tab = ui.Tabs(new GuiRect(area.X, area.Y, 520, 50), TabNames, _tab);
        if (tab != _tab)
            Turn(game, tab);
        var list = new GuiRect(area.X, area.Y + 60, area.Width, area.Height - 60);
        if (house.Lots.None)
            ui.Gui.Label(list, "No lots right now. Lots come from dungeon and guild loot.", ui.Skin.Center);
        // Adding the tab index gives each tab its own list id, from 1 to 3.
        ui.List(1 + _tab, list, house.Lots.Count, 90, (i, row) => DrawLot(row, ui, game, house, house.Lots[i]));
    }

    private static void DrawLot(GuiRect row, Ui ui, UiContext game, AuctionHouse house, BiddingAuctionItem lot)
    {
        ui.Item(new GuiRect(row.X + 4, row.Y + 4, 80, 80), game.Rules.Item(lot.ItemId));
        long left = Wording.SecondsUntil(lot.EndTime);
        // Whole hours come first, then the minutes of the remainder: with 3600 and 60 seconds as
        // units, 9000 seconds read "2h 30m left". Under a minute still reads "0h 0m left".
        string time = left < 1 ? "ended" : $"{left / Durations.Hour}h {left % Durations.Hour / Durations.Minute}m left";
        string leads = lot.IsBidding || house.Leads(lot) ? "   (your bid leads)" : "";
        string text = $"{game.Rules.NameOf(lot.ItemId)}{leads}\n{Wording.Number(AuctionHouse.Price(lot))}   {time}";
        ui.Gui.Label(new GuiRect(row.X + 100, row.Y + 20, row.Width - 300, 60), text, ui.Skin.Small);
        // IsCanBidding decides only while the house is set to OnlyMine; in the other tabs the
        // button is enabled for each lot.
        if (ui.Button(new GuiRect(row.Right - 184, row.Y + 14, 170, 62), "Bid", lot.IsCanBidding || !house.OnlyMine))
            house.Bid(lot, "Bid placed.");
    }

    private void Turn(UiContext game, int tab)
    {
        _tab = tab;
        AuctionHouse house = game.Get<AuctionHouse>();
        house.Choose(Houses[tab].Type, Houses[tab].Mine, LotsShown);
        house.Load();
    }
}
