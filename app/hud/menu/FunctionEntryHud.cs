using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>Entries that appear when their functions are open and their panels exist, from the right.</summary>
public sealed class FunctionEntryHud(UiContext game) : UiPart<ShortcutsView>
{
    private const float Cell = 96, PadTop = 18;

    private static readonly Entry[] Supported =
    [
        new(Functions.Shop, Functions.NormalShop, Functions.PointShop, "main_icon_shop", TopHudWords.Shop, "UI_Sys_ShopPanel"),
        new(Functions.Trade, Functions.TradeHistory, Functions.Auction, "main_icon_trade", TopHudWords.Trade,
            "UI_Sys_TradePanel"),
    ];

    /// <summary>Needs its function and one of the two beside it.</summary>
    private sealed record Entry(int Function, int SubA, int SubB, string Icon, string Name, string Panel);

    protected override void Bind(ShortcutsView view)
    {
        // They stand where they are placed here, also when a list holds them that would place its own.
        LayoutRect? place = view.Room?.Content ?? view.Shortcuts;
        var entries = new Cells<ShortcutView>(place?.Object.Add(new WidgetList { Assets = Ui!.Assets }), ShortcutView.Prefab);
        view.Reload.Clicked(() => ShowEntries(view, entries));
        When(() => game.Me.Functions.Changes, () => ShowEntries(view, entries));
    }

    private void ShowEntries(ShortcutsView view, Cells<ShortcutView> entries)
    {
        Entry[] open = [.. Supported.Where(entry => Open(entry.Function) && (Open(entry.SubA) || Open(entry.SubB))
            && UiRegistry.HasPanel(entry.Panel))];
        view.Arrow.Show(open.Length > 0);
        entries.Show(open, (item, entry, i) =>
        {
            item.Icon.Picture(entry.Icon);
            item.Name.Say(entry.Name);
            item.Open.Clicked(() => game.OpenByName(entry.Panel));
            item.View!.RootRect.Pin(Vector2.One, new Vector2(Cell)).Position =
                new Vector2(-(open.Length - i) * Cell + Cell / 2, -Cell / 2 - PadTop);
        });
    }

    private bool Open(int function) => game.Me.FunctionOpen(function);
}
