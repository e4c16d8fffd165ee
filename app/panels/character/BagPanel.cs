using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>One pocket of the bag at a time, beside what the player wears.</summary>
public sealed class BagPanel(UiContext game) : UiPanel("ui_sys_bagpanel")
{
    private const double ArrangeSeconds = 10;
    private const float AlmostFull = 0.8f;

    private static readonly int[] Coins = [2, 3, 1];
    private static readonly Color Warning = new(0.792f, 0.29f, 0.212f);

    private readonly Bag _bag = game.Get<Bag>();
    private readonly Dictionary<Bag.Pocket, double> _arrangedAt = [];
    private Bag.Pocket _pocket = Bag.Pockets[Bag.Goods];

    protected override void Bind(UiView view)
    {
        PanTitle.Bind(view, view.WidgetSlot(1), Close);
        Join(new CoinBar(game, Coins), view.Nested(view.Rect(4)));
        Put(view.Rect(0), new BagEquipInfo(game, FindGear));
        view.Button(0).OnTap(Arrange);
        for (int i = 0; i < Bag.Pockets.Length; i++)
            BindTab(view, i, Bag.Pockets[i]);

        Color usual = view.Text(0)?.Color ?? Color.White;
        UiLoopList? things = view.Loop(0);
        When(() => (_pocket, _bag.Version, things?.PerLine(things.Cell)), () =>
        {
            List<ItemBaseInfo> items = game.Me.Pack(_pocket.Pack);
            int room = _bag.RoomOf(_pocket);
            view.Text(0).Say($"{items.Count}");
            view.Text(0)?.Color = items.Count >= room * AlmostFull ? Warning : usual;
            view.Text(1).Say($"/{room}");
            view.Text(2).Say(_pocket.Name);
            if (things is not null)
                things.Show("ui_com_itemnullnewwidget_l", CellsFor(items, room, things), ShowItem);
        });
        When(() => _pocket, () =>
        {
            view.ChooseTab(Array.IndexOf(Bag.Pockets, _pocket), Bag.Pockets.Length);
            things?.ShowTopOf(_pocket);
        });
    }

    /// <summary>All things, and below them one empty row as long as there is room.</summary>
    private static ItemBaseInfo?[] CellsFor(List<ItemBaseInfo> items, int room, UiLoopList list)
    {
        int beside = list.PerLine(list.Cell), cells = Math.Max(items.Count, beside * ((items.Count + beside - 1) / beside + 1));
        return [.. items, .. new ItemBaseInfo?[Math.Max(items.Count, Math.Min(room, cells)) - items.Count]];
    }

    private void BindTab(UiView view, int i, Bag.Pocket pocket)
    {
        Toggle? tab = view.Toggle(i);
        UiGraphicSwitchGroup? look = view.Nested(tab)?.Find<UiGraphicSwitchGroup>("TypeNull");
        tab.Changed(on => _pocket = on ? pocket : _pocket);
        When(() => (Chosen: _pocket == pocket, _bag.Version), now =>
        {
            tab.Show(now.Chosen || _bag.Offers(pocket));
            look.State(now.Chosen ? 1 : 0);
            view.Image(1 + 3 * i).Show(!now.Chosen);
            view.Image(2 + 3 * i).Show(now.Chosen);
        });
    }

    private void ShowItem(UiView cell, ItemBaseInfo? item)
    {
        ItemRow? row = item is null ? null : game.Rules.Item(item.ItemEntry);
        ItemCell shown = ItemCell.In(cell, cell.Rect(0), row?.IsEquipment == true ? ItemCell.Gear : ItemCell.Large);
        if (item is null)
        {
            shown.Empty();
            shown.OnTap(null);
            return;
        }
        shown.Show(row, item.Stack, item.IsLocked, _bag.IsTooHigh(row));
        shown.OnTap(() => game.Get<ItemTipsPanel>().ShowBag(item));
    }

    private void FindGear()
    {
        _pocket = Bag.Pockets[Bag.Gear];
        if (game.Me.Pack(_pocket.Pack).Count == 0)
            game.Toast("No suitable equipment available. "
                + "You can obtain equipment by defeating monsters, completing quests, and more.");
    }

    private void Arrange()
    {
        if (_arrangedAt.TryGetValue(_pocket, out double before) && game.Clock.Real - before < ArrangeSeconds)
        {
            game.Toast("Organize Function is on cooldown");
            return;
        }
        _arrangedAt[_pocket] = game.Clock.Real;
        _bag.Arrange(_pocket);
    }
}
