using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>What the player carries: to look at, use, wear and take apart.</summary>
public sealed class BagWindow : Window
{
    private const int MostAtOnce = 999;

    private static readonly string[] TabNames = ["Items", "Equipment", "Cards", "Totems", "Emblems"];
    private static readonly int[] TabPacks = [1, 2, 3, 4, 5];

    private int _tab;
    private long _selected;

    public override string Title => "Bag";

    public override void Draw(GuiRect area, Ui ui)
    {
        if (ui is not { Player: { } player, Rules: { } rules, Client: { } client })
            return;
        float left = area.Width * 0.62f;
        _tab = ui.Tabs(new GuiRect(area.X, area.Y, left, 50), TabNames, _tab);
        int pack = TabPacks[_tab];
        List<ItemBaseInfo> items = player.Pack(pack);
        var grid = new GuiRect(area.X, area.Y + 60, left, area.Height - 120);
        ui.Grid(pack + 100, grid, items.Count, 96, (i, cell) =>
        {
            ItemBaseInfo item = items[i];
            ItemRow? row = rules.Item(item.ItemEntry);
            if (ui.Slot(cell, row?.Icon, row?.Name ?? "", item.Stack, Ui.QualityColor(row?.Quality ?? 0), item.ItemGuid == _selected))
                _selected = item.ItemGuid;
            if (row?.Cd > 0)
                ui.Cooldown(cell, player.ItemCooldownEnd(row.Id, row.CdGroup), Math.Max(row.Cd, row.CdGroupMs));
        });
        if (items.Count == 0)
            ui.Gui.Label(grid, "Nothing here yet.", ui.Skin.Center);
        float foot = area.Bottom - 52;
        ui.Gui.Label(new GuiRect(area.X, foot, 300, 44), $"Zeze  {player.Zeze:N0}", ui.Skin.Label);
        ui.Gui.Label(new GuiRect(area.X + 300, foot, 200, 44), $"{items.Count} / {player.PackCapacity(pack)}", ui.Skin.Small);
        if (ui.Gui.Button(new GuiRect(area.X + left - 140, foot, 140, 48), "Sort", ui.Skin.Button))
            ui.Do(client.ArrangeAsync(pack));
        DrawDetails(new GuiRect(area.X + area.Width * 0.64f, area.Y, area.Width * 0.36f, area.Height), ui, client, rules, items.Find(item => item.ItemGuid == _selected));
    }

    private static void DrawDetails(GuiRect area, Ui ui, GameClient client, GameRules rules, ItemBaseInfo? item)
    {
        Gui gui = ui.Gui;
        gui.Box(area, ui.Skin.Panel);
        float x = area.X + 16, y = area.Y + 16, width = area.Width - 32;
        if (item is null)
        {
            gui.Label(new GuiRect(x, y, width, 80), "Tap an item to see it.", ui.Skin.Small);
            return;
        }
        ItemRow? row = rules.Item(item.ItemEntry);
        string name = row is { Name.Length: > 0 } ? row.Name : $"Item {item.ItemEntry}", called = row is { Name.Length: > 0 } ? row.Name : "this item";
        Color quality = Ui.QualityColor(row?.Quality ?? 0);
        ui.Slot(new GuiRect(x, y, 96, 96), row?.Icon, "", frame: quality);
        gui.Tint = quality;
        gui.Label(new GuiRect(area.X + 124, y, area.Width - 140, 60), name, ui.Skin.Label);
        gui.Tint = Color.White;
        bool bound = item.ItemBindInfo is { } bind && (int)bind.ItemBindType != 0;
        gui.Label(new GuiRect(area.X + 124, area.Y + 76, area.Width - 140, 30), $"x{item.Stack}{(bound ? "   Bound" : "")}{(row?.LevelNeed > 1 ? $"   Lv.{row.LevelNeed}" : "")}", ui.Skin.Small);
        gui.Label(new GuiRect(x, area.Y + 124, width, area.Height - 260), row?.Desc ?? "", ui.Skin.RichSmall);

        float buttons = area.Bottom - 130, half = (area.Width - 48) / 2;
        if (row?.Usable == 1)
        {
            if (gui.Button(new GuiRect(x, buttons, half, 56), "Use", ui.Skin.Button))
                ui.Do(client.UseItemAsync(item.ItemGuid, 1));
            if (row.GroupUse == 1 && item.Stack > 1 && gui.Button(new GuiRect(area.X + 32 + half, buttons, half, 56), "Use many", ui.Skin.Button))
                ui.AskAmount("Use how many?", Math.Min(item.Stack, MostAtOnce), count => ui.Do(client.UseItemAsync(item.ItemGuid, (int)count)));
        }
        if (row?.IsEquipment == true && gui.Button(new GuiRect(x, buttons, half, 56), "Equip", ui.Skin.Button))
            ui.Do(client.EquipAsync(item.ItemGuid, Bag.EquipGrid(row.EquipPart)));
        if (!gui.Button(new GuiRect(x, buttons + 64, width, 52), "Dismantle", ui.Skin.Button))
            return;
        void Dismantle(int count) => ui.Do(client.DecomposeAsync([new(item.ItemGuid, count)]), "Dismantled.");
        if (item.Stack > 1)
            ui.AskAmount($"Dismantle how many {called}?", item.Stack, count => Dismantle((int)count));
        else
            ui.Ask($"Dismantle {called}? It is gone for good.", () => Dismantle(1));
    }
}
