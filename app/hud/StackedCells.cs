/*
 * Stacks cells of differing heights from top to bottom in a scroll view and reuses them by prefab.
 * Show returns the old cells to the pool, then takes or creates one for each item. Each cell
 * reports to Arrive, possibly later and out of order, and the last one starts LayOut, which fills,
 * measures and places them all. The generation number keeps late cells of an earlier Show out of
 * the present list.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>Cells of different heights, one below the other, scrolled to the last. Cells are used again.</summary>
public sealed class StackedCells(GameUi ui, ScrollView? scroll)
{
    private readonly Dictionary<string, Stack<UiWidget>> _free = new(StringComparer.Ordinal);
    private readonly List<(string Prefab, UiWidget Cell)> _shown = [];
    private IReadOnlyList<Item> _items = [];
    private UiWidget?[] _cells = [];
    /// <summary>
    /// How many cells of the present generation have yet to arrive.
    /// </summary>
    private int _waiting;
    private int _generation;

    public readonly record struct Item(string Prefab, Action<UiWidget>? Fill);

    public int Count => _items.Count;

    public void Show(IReadOnlyList<Item> items)
    {
        if (scroll?.Content is not { } content)
            return;
        int generation = ++_generation;
        // Released before new ones are sought, so the coming list can reuse them at once.
        foreach (var (prefab, cell) in _shown)
            Release(prefab, cell);
        _shown.Clear();
        (_items, _cells, _waiting) = (items, new UiWidget?[items.Count], items.Count);
        // With no items nothing would ever arrive, so the content is set to height 0 here.
        if (items.Count == 0)
            LayOut();
        for (int i = 0; i < items.Count; i++)
        {
            // Copied because the callback may run after the loop has moved on, when i has another
            // value.
            int index = i;
            string prefab = items[i].Prefab;
            if (_free.TryGetValue(prefab, out var free) && free.TryPop(out UiWidget? cell))
                Arrive(generation, index, prefab, cell);
            else
                ui.CreateWidget(prefab, content.Object, made => Arrive(generation, index, prefab, made));
        }
    }

    private void Release(string prefab, UiWidget cell)
    {
        cell.Root.Active = false;
        if (!_free.TryGetValue(prefab, out var free))
            _free[prefab] = free = [];
        free.Push(cell);
    }

    private void Arrive(int generation, int index, string prefab, UiWidget cell)
    {
        // Made for a list that has since been replaced; it goes to the pool instead of to waste.
        if (generation != _generation)
        {
            Release(prefab, cell);
            return;
        }
        _cells[index] = cell;
        _shown.Add((prefab, cell));
        if (--_waiting == 0)
            LayOut();
    }

    private void LayOut()
    {
        float y = 0;
        // Goes by index and not by arrival, so the order of the items holds. Heights of 40 and 60
        // give the positions 0 and -40 and a content height of 100.
        for (int i = 0; i < _cells.Length; i++)
        {
            if (_cells[i] is { } cell)
                y += Place(cell, _items[i].Fill, y);
        }
        LayoutRect content = scroll!.Content!;
        content.SizeDelta = content.SizeDelta with { Y = y };
        scroll.ShowBottom();
    }

    private static float Place(UiWidget cell, Action<UiWidget>? fill, float y)
    {
        cell.Root.Active = true;
        LayoutRect rect = cell.View.RootRect;
        // Pinned to the upper left corner, so going down means a negative y.
        rect.Pivot = rect.AnchorMin = rect.AnchorMax = Vector2.UnitY;
        rect.Scale = Vector2.One;
        fill?.Invoke(cell);
        // The height depends on what fill has put in, so the layout is settled after filling and
        // before the height is read.
        cell.Root.Scene?.Screen?.Settle(cell.Root);
        rect.Position = new Vector2(0, -y);
        return rect.Height;
    }
}
