/*
 * Shows one pocket of the player's bag as a grid, with the tapped item's details and actions
 * beside it. Each Draw fetches the items of the current pocket again from game.Me, so the window
 * keeps no copy, just the tab and the id of the selected item. Using, equipping, sorting and
 * dismantling are handed to Bag, in some cases after a dialog whose callback makes the call.
 */
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>What the player carries: to look at, use, wear and take apart.</summary>
public sealed class BagWindow : Window
{
    /// <summary>
    /// List ids must differ within the window: the description has 1 and the five pockets take 2 to
    /// 6.
    /// </summary>
    private const int MostAtOnce = 999, TextList = 1, FirstPocketList = 2;

    private static readonly string[] TabNames = ["Items", "Equipment", "Cards", "Totems", "Emblems"];

    private int _tab;
    /// <summary>
    /// Holding the ItemGuid instead of a position keeps the selection on the same item after
    /// sorting.
    /// </summary>
    private long _selected;

    public override string Title => "Bag";

    public override void Draw(GuiRect area, Ui ui, UiContext game)
    {
        Bag bag = game.Get<Bag>();
        float left = area.Width * 0.62f;
        _tab = ui.Tabs(new GuiRect(area.X, area.Y, left, 50), TabNames, _tab);
        // Bag.Pockets is read by tab index, so its order has to match TabNames.
        Bag.Pocket pocket = Bag.Pockets[_tab];
        List<ItemBaseInfo> items = game.Me.Pack(pocket.Pack);
        var grid = new GuiRect(area.X, area.Y + 60, left, area.Height - 120);
        ui.Grid(FirstPocketList + _tab, grid, items.Count, 96, (i, cell) =>
        {
            ItemBaseInfo item = items[i];
            ItemRow? row = game.Rules.Item(item.ItemEntry);
            if (ui.Item(cell, row, item.Stack, item.ItemGuid == _selected))
            {
                _selected = item.ItemGuid;
                ui.ShowTop(TextList);
            }
            // An item without a rules row fails this test and gets no cooldown. The longer of the
            // item's own and its group's duration is passed as the full length.
            if (row?.Cd > 0)
                ui.Cooldown(cell, game.Me.ItemCooldownEnd(row.Id, row.CdGroup), Math.Max(row.Cd, row.CdGroupMs));
        });
        if (items.Count == 0)
            ui.Gui.Label(grid, "Nothing here yet.", ui.Skin.Center);
        float foot = area.Bottom - 52;
        ui.Gui.Label(new GuiRect(area.X, foot, 300, 44),
            $"{game.Rules.NameOf(SharedRules.Zeze, "Zeze")}  {Wording.Number(game.Me.Zeze)}", ui.Skin.Label);
        ui.Gui.Label(new GuiRect(area.X + 300, foot, 140, 44), $"{items.Count} / {bag.RoomOf(pocket)}", ui.Skin.Small);
        if (ui.Button(new GuiRect(area.X + left - 140, foot, 140, 48), "Sort"))
            bag.Arrange(pocket);
        var details = new GuiRect(area.X + area.Width * 0.64f, area.Y, area.Width * 0.36f, area.Height);
        ui.Gui.Box(details, ui.Skin.Panel);
        // The search covers just the pocket on show, so after a tab change, or once the item is
        // gone, the hint appears instead.
        if (items.Find(item => item.ItemGuid == _selected) is { } chosen)
            DrawDetails(details.Shrink(16), ui, game, bag, chosen);
        else
            ui.Gui.Label(details.Shrink(16), "Tap an item to see it.", ui.Skin.Small);
    }

    private static void DrawDetails(GuiRect area, Ui ui, UiContext game, Bag bag, ItemBaseInfo item)
    {
        ItemRow? row = game.Rules.Item(item.ItemEntry);
        ui.Item(new GuiRect(area.X, area.Y, 96, 96), row);
        var beside = new GuiRect(area.X + 108, area.Y, area.Width - 108, 60);
        // Tint stays in force for what is drawn next, so it is set back to white right after the
        // name.
        ui.Gui.Tint = Ui.QualityColor(row?.Quality ?? 0);
        ui.Gui.Label(beside, game.Rules.NameOf(item.ItemEntry), ui.Skin.Label);
        ui.Gui.Tint = Color.White;
        // Missing bind info and a bind type of 0 both count as not bound.
        bool bound = item.ItemBindInfo is { } bind && (int)bind.ItemBindType != 0;
        ui.Gui.Label(beside with { Y = area.Y + 66, Height = 30 },
            $"x{item.Stack}{(bound ? "   Bound" : "")}{row?.LevelText("   Lv.")}", ui.Skin.Small);
        ui.Text(TextList, new GuiRect(area.X, area.Y + 108, area.Width, area.Height - 240), row?.Desc ?? "", ui.Skin.RichSmall);

        // The two button rows start 120 above the bottom. The description ends at 132 above it,
        // which leaves a gap of 12.
        float buttons = area.Bottom - 120, half = (area.Width - 16) / 2;
        GuiRect first = new(area.X, buttons, half, 56), second = first with { X = first.Right + 16 };
        // Use and Equip are both drawn at first, so the layout counts on an item being either
        // usable or equipment.
        if (row?.Usable == 1)
        {
            if (ui.Button(first, "Use"))
                bag.Use(item, 1);
            // The upper limit is the smaller of the stack and 999: a stack of 20 allows 20, a
            // stack of 1500 allows 999.
            if (row.GroupUse == 1 && item.Stack > 1 && ui.Button(second, "Use many"))
                game.AskNumber("Use how many?", 1, Math.Min(item.Stack, MostAtOnce), 1, count => bag.Use(item, (int)count));
        }
        if (row?.IsEquipment == true && ui.Button(first, "Equip"))
            bag.Wear(item);
        // Dismantling always passes through a dialog. A stack asks for a number, which also serves
        // as the confirmation, and a single item asks yes or no.
        if (!ui.Button(new GuiRect(area.X, buttons + 64, area.Width, 52), "Dismantle"))
            return;
        string called = game.Rules.NameOf(item.ItemEntry, "this item");
        if (item.Stack > 1)
            game.AskNumber($"Dismantle how many {called}?", 1, item.Stack, 1, count => bag.Dismantle(item, (int)count));
        else
            game.Confirm($"Dismantle {called}? It is gone for good.", () => bag.Dismantle(item, 1));
    }
}
