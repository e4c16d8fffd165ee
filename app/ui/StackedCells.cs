using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>One piece in a stack: from which description, for what, and how it is filled.</summary>
/// <param name="Of">What it shows. Whatever was shown before keeps its piece as it is.</param>
public sealed record StackedCell(string Prefab, object Of, Action<UiView> Fill)
{
    public static StackedCell Make<T>(object of, Action<T> fill) where T : struct, IView<T> =>
        new(T.Prefab, of, view => fill(T.Of(view)));
}

/// <summary>Pieces of different heights, one below the other, scrolled to the last. They are used again.</summary>
/// <param name="wide">They become as wide as the list, and as high as what is in them needs.</param>
public sealed class StackedCells(UiAssets assets, ScrollView? scroll, bool wide = false)
{
    private readonly Dictionary<string, Stack<UiView>> _free = new(StringComparer.Ordinal);
    private List<(StackedCell Cell, UiView View)> _shown = [];

    public void Show(IReadOnlyList<StackedCell> cells)
    {
        if (scroll?.Content is not { } content)
            return;
        var before = _shown.ToLookup(shown => (shown.Cell.Prefab, shown.Cell.Of))
            .ToDictionary(same => same.Key, same => new Queue<UiView>(same.Select(shown => shown.View)));
        var now = new List<(StackedCell Cell, UiView View)>();
        var fresh = new List<(StackedCell Cell, int At)>();
        foreach (StackedCell cell in cells)
        {
            if (before.TryGetValue((cell.Prefab, cell.Of), out Queue<UiView>? known) && known.TryDequeue(out UiView? kept))
                now.Add((cell, kept));
            else
            {
                fresh.Add((cell, now.Count));
                now.Add((cell, null!));
            }
        }
        foreach (var ((prefab, _), left) in before)
        {
            foreach (UiView view in left)
                Release(prefab, view);
        }
        foreach (var (cell, at) in fresh)
        {
            // What has no description is left out.
            if (Take(cell.Prefab, content) is not { } view)
                continue;
            cell.Fill(view);
            // A description may leave the height to what is in it.
            bool grows = view.RootRect.Height <= 0 || (wide && view.Root.Get<LayoutGroup>() is not null);
            if (grows && view.Root.Get<SizeFitter>() is null)
                view.Root.Add(new SizeFitter { Height = Fit.Preferred });
            view.Root.Scene?.Screen?.Settle(view.Root);
            now[at] = (cell, view);
        }
        now.RemoveAll(static shown => shown.View is null);
        _shown = now;
        Place(content);
        // Whoever reads what is older is only led away from it by something new.
        if (fresh.Count == 0)
            return;
        // What stands beside the list may just have taken some of its room.
        scroll.Object.Scene?.Screen?.Settle();
        scroll.ShowBottom();
    }

    private void Place(LayoutRect content)
    {
        float y = 0;
        foreach (var (_, view) in _shown)
        {
            view.RootRect.Position = new Vector2(0, -y);
            y += view.RootRect.Height;
        }
        content.Grow(1, y);
    }

    private void Release(string prefab, UiView view)
    {
        view.Show(false);
        if (!_free.TryGetValue(prefab, out Stack<UiView>? free))
            _free[prefab] = free = [];
        free.Push(view);
    }

    private UiView? Take(string prefab, LayoutRect content)
    {
        UiView? view = _free.TryGetValue(prefab, out Stack<UiView>? free) && free.TryPop(out UiView? used)
            ? used : assets.Build(prefab, content.Object);
        if (view is null)
            return null;
        view.Show(true);
        LayoutRect rect = view.RootRect;
        float width = wide ? content.Width : rect.Width;
        rect.Pivot = rect.AnchorMin = rect.AnchorMax = Vector2.UnitY;
        rect.SetSize(0, width);
        rect.Scale = Vector2.One;
        rect.Closed = true;
        return view;
    }
}
