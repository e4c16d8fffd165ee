using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>A tab of a column. One with tabs of its own opens them below it, and they are chosen in its place.</summary>
public sealed record ColumnTab(string Name, Action Choose, params IReadOnlyList<ColumnTab> Sub);

/// <summary>A column of tabs, one of them chosen. A chosen tab that has others below it folds and unfolds them.</summary>
public sealed class TabColumn(LayoutRect? place)
{
    private const string TabPrefab = "ui_com_maxtab_typelistwidget", OptionPrefab = "ui_com_max_optionslistwidget";
    private const int Normal = 0, Unfolded = 1, Folded = 3;
    private const float OptionHeight = 64;

    private IReadOnlyList<ColumnTab> _tabs = [];
    private bool _open;

    /// <summary>The chosen tab, or -1.</summary>
    public int Main { get; private set; } = -1;

    /// <summary>The chosen one below it, or -1.</summary>
    public int Sub { get; private set; } = -1;

    /// <summary>Shows other tabs, none of them chosen yet.</summary>
    public void SetTabs(IReadOnlyList<ColumnTab> tabs)
    {
        (_tabs, Main, Sub) = (tabs, -1, -1);
        Render();
    }

    public void Select(int main, int sub = 0)
    {
        if (main < 0 || main >= _tabs.Count)
            return;
        IReadOnlyList<ColumnTab> below = _tabs[main].Sub;
        (Main, _open, Sub) = (main, below.Count > 0, below.Count == 0 ? -1 : Math.Clamp(sub, 0, below.Count - 1));
        Render();
        (Sub < 0 ? _tabs[main] : below[Sub]).Choose();
    }

    private void Render() => place.Show(TabPrefab, _tabs, (cell, tab, index) =>
    {
        bool chosen = index == Main, open = chosen && _open;
        cell.Text(0).Say(tab.Name);
        cell.GraphicSwitch(0).State(open ? Unfolded : chosen ? Folded : Normal);
        cell.Find("Chosen").Show(chosen);
        cell.Image(0).Show(tab.Sub.Count > 0);
        cell.Button(0).OnTap(() => Tap(index));
        cell.Rect(0).Show(open);
        if (!open || cell.Loop(0) is not { } options)
            return;
        if (options.Object.Get<LayoutElement>() is { } room)
            room.Preferred = room.Least = new Vector2(room.Least.X, OptionHeight * tab.Sub.Count);
        options.Object.Rect!.SizeDelta = options.Object.Rect.SizeDelta with { Y = OptionHeight * tab.Sub.Count };
        options.Show(OptionPrefab, tab.Sub, (option, entry, sub) =>
        {
            option.Text(0).Say(entry.Name);
            option.GraphicSwitch(0).State(sub == Sub ? 1 : 0);
            option.Find("Chosen").Show(sub == Sub);
            option.Button(0).OnTap(() => Select(index, sub));
        });
    });

    private void Tap(int index)
    {
        if (index != Main || _tabs[index].Sub.Count == 0)
        {
            Select(index);
            return;
        }
        _open = !_open;
        Render();
    }
}
