/*
 * Lays out a row of buttons that open panels, rebuilt when the player's functions change. Bind
 * finds the container, and Tick compares the change counter with the last one seen before it calls
 * ShowItems. That picks the entries to show and creates missing widgets, while Fill gives each
 * widget the entry at its index. Widgets are kept and reused, so _items may be longer than _shown.
 */
namespace OrrinKRAE.Mobile;

/// <summary>Entries that appear when their functions are open and their panels exist, from the right.</summary>
public sealed class FunctionEntryHud : IHudWidget
{
    private const string ItemPrefab = "ui_sys_main_functionitemwidget";
    private const float Cell = 96, PadTop = 18;

    private static readonly Entry[] Supported =
    [
        new(TopHudFunctions.Shop, TopHudFunctions.NormalShop, TopHudFunctions.PointShop, "main_icon_shop", TopHudWords.Shop, "UI_Sys_ShopPanel"),
        new(TopHudFunctions.Trade, TopHudFunctions.TradeHistory, TopHudFunctions.Auction, "main_icon_trade", TopHudWords.Trade, "UI_Sys_TradePanel"),
    ];

    private readonly List<UiWidget?> _items = [];
    private List<Entry> _shown = [];
    private UiContext _ctx = null!;
    private LayoutRect? _content;
    private SceneObject? _arrow;
    private int _changes = -1;

    /// <summary>Needs its function and one of the two beside it.</summary>
    private sealed record Entry(int Function, int SubA, int SubB, string Icon, string Name, string Panel);

    public string Prefab => "ui_sys_main_functionentrywidget";

    public void Bind(UiWidget widget, UiContext context)
    {
        _ctx = context;
        _content = widget.View.Scroll(0)?.Content ?? widget.View.Loop(0)?.Object.Rect;
        _arrow = widget.View.Image(0)?.Object;
        HudNodes.Show(_arrow, false);
        // Forgetting the last counter makes the next Tick build the row again.
        HudNodes.Tap(widget.View.Button(0), () => _changes = -1);
    }

    public void Tick()
    {
        if (_content is null || _ctx.Me.Functions.Changes == _changes)
            return;
        _changes = _ctx.Me.Functions.Changes;
        ShowItems(_ctx.Me, _content);
    }

    private void ShowItems(PlayerState me, LayoutRect content)
    {
        _shown = [.. Supported.Where(entry => me.FunctionOpen(entry.Function) && (me.FunctionOpen(entry.SubA) || me.FunctionOpen(entry.SubB)) && UiRegistry.HasPanel(entry.Panel))];
        while (_items.Count < _shown.Count)
        {
            int index = _items.Count;
            // The empty place is reserved before the widget is asked for: it keeps the index right
            // and ends the loop even if the widget arrives later.
            _items.Add(null);
            _ctx.Ui.CreateWidget(ItemPrefab, content.Object, item =>
            {
                _items[index] = item;
                HudNodes.Show(item.View.Rect(1), false);
                _ = new TopHudRedDot(_ctx, item.View.RedDot(0));
                // The tap passes an index, not an entry, because the same widget may stand for
                // another entry after a rebuild.
                HudNodes.Tap(item.View.Find("SelectFunction_ClickEvent"), () => Open(index));
                // A widget that arrives after the loop below has run is filled here, from what is
                // shown by then.
                Fill(index);
            });
        }
        for (int i = 0; i < _items.Count; i++)
            Fill(i);
        HudNodes.Show(_arrow, _shown.Count > 0);
    }

    private void Fill(int index)
    {
        // Still being created; its callback fills it.
        if (_items[index] is not { } item)
            return;
        // Widgets beyond the shown entries are hidden, not destroyed.
        item.Root.Active = index < _shown.Count;
        if (index >= _shown.Count)
            return;
        _ctx.Ui.Assets.Show(item.View.Image(0), _shown[index].Icon);
        HudNodes.SetText(item.View.Text(0), _shown[index].Name);
        float width = _content!.Width > 0 ? _content.Width : _content.SizeDelta.X;
        // Each entry is centred in its cell, the last one next to the right edge: with width 400
        // and two entries, x is 256 and 352, and y is -66 for both.
        TopHudKit.Place(item.View.RootRect, width - (_shown.Count - index) * Cell + Cell / 2, -Cell / 2 - PadTop);
    }

    private void Open(int index)
    {
        // The row may have become shorter since this widget was made.
        if (index < _shown.Count)
            _ctx.OpenByName(_shown[index].Panel);
    }
}
