/*
 * Shows one pocket of the bag as a grid with its fill count, beside the joined parts for coins and
 * worn equipment. The chosen pocket in _pocket drives it all: the tabs and FindGear set it, and
 * the watchers then redraw the grid, the count and the tabs. Bag tells how much room a pocket has
 * and whether it is offered, and passes on the request to sort it.
 */
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>One pocket of the bag at a time, beside what the player wears.</summary>
public sealed class BagPanel(UiContext game) : UiPanel<BagWindowView>
{
    private const double ArrangeSeconds = 10;
    private const float AlmostFull = 0.8f;

    private static readonly int[] Coins = [2, 3, 1];
    private static readonly Color Warning = new(0.792f, 0.29f, 0.212f);

    private readonly Bag _bag = game.Get<Bag>();
    /// <summary>
    /// Kept by pocket, so sorting one does not hold up another.
    /// </summary>
    private readonly Dictionary<Bag.Pocket, double> _arrangedAt = [];
    private Bag.Pocket _pocket = Bag.Pockets[Bag.Goods];

    protected override void Bind(BagWindowView view)
    {
        view.TitleBar.OnClose(Close);
        Join(new CoinBar(game, Coins), view.Coins);
        Join(new BagEquipInfo(game, FindGear), view.Gear);
        view.Organize.OnTap(Arrange);
        for (int i = 0; i < Bag.Pockets.Length; i++)
            BindTab(view, i, Bag.Pockets[i]);

        Color usual = view.Count?.Color ?? Color.White;
        var things = view.Items.List as UiLoopList;
        // The cells per line are watched too, because the number of empty cells depends on them.
        When(() => (_pocket, _bag.Version, Beside: things?.PerLine(things.Cell) ?? 1), now =>
        {
            List<ItemBaseInfo> items = game.Me.Pack(_pocket.Pack);
            int room = _bag.RoomOf(_pocket);
            view.Count.Say($"{items.Count}");
            // With room for 300, the count takes the warning colour from 240 things on.
            view.Count?.Color = items.Count >= room * AlmostFull ? Warning : usual;
            view.Room.Say($"/{room}");
            view.Name.Say(_pocket.Name);
            view.Items.Show(CellsFor(items, room, now.Beside), ShowItem);
        });
        When(() => _pocket, view.Items.ShowTopOf);
    }

    /// <summary>All things, and below them one empty row as long as there is room.</summary>
    private static ItemBaseInfo?[] CellsFor(List<ItemBaseInfo> items, int room, int beside)
    {
        // Seven things at five a line fill two rows, and one more makes 15 cells, so 8 empty ones
        // follow. With room for 12 only 5 follow, and an overfull pocket gets none, as the outer
        // Max keeps the length from going negative.
        int cells = Math.Max(items.Count, beside * ((items.Count + beside - 1) / beside + 1));
        return [.. items, .. new ItemBaseInfo?[Math.Max(items.Count, Math.Min(room, cells)) - items.Count]];
    }

    private void BindTab(BagWindowView view, int i, Bag.Pocket pocket)
    {
        BagWindowView.TabsView tab = view.Tabs[i];
        // A tab that goes off leaves the pocket alone; only the one that goes on sets it.
        tab.Self.Changed(on => _pocket = on ? pocket : _pocket);
        When(() => (Chosen: _pocket == pocket, _bag.Version), now =>
        {
            // The chosen tab stays visible even when its pocket is not offered.
            tab.Show(now.Chosen || _bag.Offers(pocket));
            tab.Self.Choose(now.Chosen);
            tab.Look.State(now.Chosen ? 1 : 0);
            view.TabGround[i].Show(!now.Chosen);
            view.ChosenTabGround[i].Show(now.Chosen);
        });
    }

    private void ShowItem(BagPlaceView cell, ItemBaseInfo? item)
    {
        ItemRow? row = item is null ? null : game.Rules.Item(item.ItemEntry);
        ThingView shown = row?.IsEquipment == true ? cell.Place.Gear : cell.Place.Item;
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
        // The wait counts from the request, not from the server's answer.
        _arrangedAt[_pocket] = game.Clock.Real;
        _bag.Arrange(_pocket);
    }
}
