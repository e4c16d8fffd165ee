/*
 * Draws the wares of a ShopDesk by tab, with prices, limits and the player's money. The desk holds
 * the state: Draw turns it to the pressed tab and then lists its wares, and DrawRow starts a
 * purchase through AskPacks.
 */
namespace OrrinKRAE.Mobile;

/// <summary>Somebody's wares.</summary>
public sealed class ShopWindow(ShopDesk shop) : Window
{
    public override string Title => shop.Title;

    public override void Draw(GuiRect area, Ui ui, UiContext game)
    {
        if (shop.Tabs.Count == 0)
        {
            ui.Gui.Label(area, "This shop has nothing for sale.", ui.Skin.Center);
            return;
        }
        int tab = ui.Tabs(new GuiRect(area.X, area.Y, area.Width, 50), shop.Tabs.ConvertAll(tab => tab.Name), shop.Tab);
        // Turned before Wares is read below, as the list id and the currency already go by the new
        // tab.
        if (tab != shop.Tab)
            shop.Turn(tab);
        // The tab's ClassId serves as the list id, so tabs with different ids scroll separately.
        ui.List(shop.Tabs[tab].ClassId, new GuiRect(area.X, area.Y + 60, area.Width, area.Height - 120), shop.Wares.Count, 92,
            (i, row) => DrawRow(row, ui, game, shop.Wares[i]));
        int money = shop.Tabs[tab].Currency;
        ui.Gui.Label(new GuiRect(area.X, area.Bottom - 48, area.Width, 44),
            $"You have {Wording.Number(shop.Have(money))} {game.Rules.Item(money)?.Name}", ui.Skin.Label);
    }

    private void DrawRow(GuiRect row, Ui ui, UiContext game, Goods ware)
    {
        ItemRow? item = game.Rules.Item(ware.Item);
        string price = $"{Wording.Number(ware.Price)} {game.Rules.Item(ware.PriceItem)?.Name ?? "?"}";
        ui.Item(new GuiRect(row.X + 4, row.Y + 4, 84, 84), item, ware.PerBuy);
        var line = new GuiRect(row.X + 100, row.Y + 12, row.Width - 420, 36);
        ui.Gui.Label(line, game.Rules.NameOf(ware.Item), ui.Skin.Line);
        ui.Gui.Label(line with { Y = row.Y + 50 }, price + item?.LevelText("   Lv."), ui.Skin.Small);
        int left = shop.Left(ware);
        // A limit of 0 shows no line. With a limit of 10 and 4 left it reads "Limit 6/10", the
        // part used up.
        if (ware.Limit > 0)
            ui.Gui.Label(new GuiRect(row.Right - 320, row.Y + 34, 150, 40), $"Limit {ware.Limit - left}/{ware.Limit}",
                ui.Skin.Small);
        // The button is disabled when not even one pack can be had.
        if (ui.Button(new GuiRect(row.Right - 170, row.Y + 16, 150, 60), "Buy", shop.MostPacks(ware) > 0))
            shop.AskPacks(ware);
    }
}
