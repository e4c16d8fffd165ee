namespace OrrinKRAE.Mobile;

/// <summary>Somebody's wares.</summary>
public sealed class ShopWindow(ShopDesk shop) : Window
{
    private const int ListId = 600;

    public override string Title => shop.Title;

    public override void Draw(GuiRect area, Ui ui)
    {
        if (shop.Tabs.Count == 0)
        {
            ui.Gui.Label(area, "This shop has nothing for sale.", ui.Skin.Center);
            return;
        }
        if (ui is not { Player: { } player, Rules: { } rules })
            return;
        int tab = ui.Tabs(new GuiRect(area.X, area.Y, area.Width, 50), shop.Tabs.ConvertAll(tab => tab.Name), shop.Tab);
        if (tab != shop.Tab)
            shop.Turn(tab);
        ui.List(ListId + shop.Tabs[tab].ClassId, new GuiRect(area.X, area.Y + 60, area.Width, area.Height - 120), shop.Wares.Count, 92, (i, row) => DrawRow(row, ui, rules, shop.Wares[i]));
        int money = shop.Tabs[tab].Currency;
        ui.Gui.Label(new GuiRect(area.X, area.Bottom - 48, area.Width, 44), $"You have {player.Currency(money):N0} {rules.Item(money)?.Name}", ui.Skin.Label);
    }

    private void DrawRow(GuiRect row, Ui ui, GameRules rules, Goods ware)
    {
        Gui gui = ui.Gui;
        ItemRow? item = rules.Item(ware.Item);
        ui.Slot(new GuiRect(row.X + 4, row.Y + 4, 84, 84), item?.Icon, item?.Name ?? "", ware.PerBuy, Ui.QualityColor(item?.Quality ?? 0));
        gui.Label(new GuiRect(row.X + 100, row.Y + 8, row.Width - 420, 40), item?.Name ?? $"Item {ware.Item}", ui.Skin.Label);
        gui.Label(new GuiRect(row.X + 100, row.Y + 50, row.Width - 420, 32), $"{ware.Price:N0} {rules.Item(ware.PriceItem)?.Name ?? "?"}", ui.Skin.Small);
        int left = shop.Left(ware);
        if (ware.Limit > 0)
            gui.Label(new GuiRect(row.Right - 320, row.Y + 26, 150, 40), $"Limit {ware.Limit - left}/{ware.Limit}", ui.Skin.Small);
        long most = Math.Min(left, shop.Affordable(ware));
        gui.Enabled = most > 0;
        if (gui.Button(new GuiRect(row.Right - 160, row.Y + 16, 150, 60), "Buy", ui.Skin.Button))
            ui.AskAmount($"Buy how many {item?.Name}? ({ware.Price:N0} each)", most, count => shop.Buy(ware, (int)count));
        gui.Enabled = true;
    }
}

/// <summary>Where one can be taken.</summary>
public sealed class VezozWindow(WorldEntity vezoz) : Window
{
    private const int GridId = 701;

    public override string Title => "Vezoz Teleport";

    public override void Draw(GuiRect area, Ui ui)
    {
        if (ui is not { World: { } world, Data: { } data, Client: { } client })
            return;
        List<long> maps = data.Rules.VezozMaps;
        ui.Grid(GridId, area, maps.Count, 230, (i, cell) =>
        {
            string name = data.Scene(maps[i]) is { Name.Length: > 0 } scene ? scene.Name : $"Map {maps[i]}";
            bool here = maps[i] == world.SceneEntry;
            ui.Gui.Enabled = !here;
            if (ui.Gui.Button(new GuiRect(cell.X, cell.Y + 60, cell.Width, cell.Height - 120), here ? $"{name}\n(here)" : name, ui.Skin.Button))
            {
                var (x, y, z) = world.Self is { } self ? (self.X, self.Y, self.Z) : default;
                ui.Do(client.InteractAsync(vezoz.Uid, Interaction.Teleport, x, y, z, maps[i]), null, () => ui.Open(null));
            }
            ui.Gui.Enabled = true;
        });
    }
}
