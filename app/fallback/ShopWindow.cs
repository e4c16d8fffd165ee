namespace OrrinKRAE.Mobile;

/// <summary>Somebody's wares.</summary>
public sealed class ShopWindow : Window
{
    private const int MostAtOnce = 999;

    private readonly int _shop;
    private readonly long _npcId;
    private readonly string _name;
    private readonly List<ShopTab> _tabs;
    private int _tab;

    public ShopWindow(int shop, int classId, long npcId, Ui ui)
    {
        (_shop, _npcId) = (shop, npcId);
        (_name, _tabs) = ui.Rules?.Shop(shop) ?? ("Shop", []);
        _tab = Math.Max(0, _tabs.FindIndex(tab => tab.ClassId == classId));
    }

    public override string Title => _name;

    public override void Draw(GuiRect area, Ui ui)
    {
        if (_tabs.Count == 0)
        {
            ui.Gui.Label(area, "This shop has nothing for sale.", ui.Skin.Center);
            return;
        }
        if (ui is not { Player: { } player, Rules: { } rules })
            return;
        _tab = ui.Tabs(new GuiRect(area.X, area.Y, area.Width, 50), _tabs.ConvertAll(tab => tab.Name), Math.Min(_tab, _tabs.Count - 1));
        ShopTab shown = _tabs[_tab];
        List<Goods> goods = rules.GoodsOf(shown.ClassId);
        ui.List(_shop + 600, new GuiRect(area.X, area.Y + 60, area.Width, area.Height - 120), goods.Count, 92, (i, row) => DrawRow(row, ui, player, rules, goods[i]));
        ui.Gui.Label(new GuiRect(area.X, area.Bottom - 48, area.Width, 44), $"You have {player.Currency(shown.Currency):N0} {rules.Item(shown.Currency)?.Name}", ui.Skin.Label);
    }

    private void DrawRow(GuiRect row, Ui ui, PlayerState player, GameRules rules, Goods ware)
    {
        Gui gui = ui.Gui;
        ItemRow? item = rules.Item(ware.Item);
        ui.Slot(new GuiRect(row.X + 4, row.Y + 4, 84, 84), item?.Icon, item?.Name ?? "", ware.PerBuy, Ui.QualityColor(item?.Quality ?? 0));
        gui.Label(new GuiRect(row.X + 100, row.Y + 8, row.Width - 420, 40), item?.Name ?? $"Item {ware.Item}", ui.Skin.Label);
        gui.Label(new GuiRect(row.X + 100, row.Y + 50, row.Width - 420, 32), $"{ware.Price:N0} {rules.Item(ware.PriceItem)?.Name ?? "?"}", ui.Skin.Small);
        int bought = player.Shop.Value.CommodityBuyTimes.TryGetValue(ware.Commodity, out int times) ? times : 0;
        if (ware.Limit > 0)
            gui.Label(new GuiRect(row.Right - 320, row.Y + 26, 150, 40), $"Limit {bought}/{ware.Limit}", ui.Skin.Small);
        long most = MostAtOnce;
        if (ware.Price >= 1)
        {
            // What one pays with may be money, or things in the bag.
            long affordable = player.Currency(ware.PriceItem) / ware.Price;
            most = Math.Min(most, affordable > 0 ? affordable : player.CountOf(ware.PriceItem) / ware.Price);
        }
        if (ware.Limit > 0)
            most = Math.Min(most, ware.Limit - bought);
        gui.Enabled = most > 0;
        if (gui.Button(new GuiRect(row.Right - 160, row.Y + 16, 150, 60), "Buy", ui.Skin.Button))
            ui.AskAmount($"Buy how many {item?.Name}? ({ware.Price:N0} each)", most, count => ui.Do(ui.Client!.BuyAsync(ware.Commodity, (int)count, ware.Price, _npcId), "Bought."));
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
