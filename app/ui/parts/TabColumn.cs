namespace OrrinKRAE.Mobile;

/// <summary>A tab of a column. One with tabs of its own opens them below it, and they are chosen in its place.</summary>
public sealed record ColumnTab(string Name, Action Choose, params IReadOnlyList<ColumnTab> Sub);

/// <summary>A column of tabs, one of them chosen. A chosen tab that has others below it folds and unfolds them.</summary>
/// <param name="column">Its first list holds the tabs.</param>
public sealed class TabColumn(UiView? column)
{
    private const string TabPrefab = "ui_com_maxtab_typelistwidget", OptionPrefab = "ui_com_max_optionslistwidget";
    private const int Normal = 0, Unfolded = 1, Folded = 3;
    private const float Gap = 6, Above = 11, OptionHeight = 64, OptionGap = -2, OptionsAbove = 13;

    private readonly LayoutRect? _place = column?.Loop(0)?.Content.Column(Gap, Above);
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

    private void Render() => _place.Show(TabPrefab, _tabs, (cell, tab, index) =>
    {
        bool chosen = index == Main, open = chosen && _open;
        cell.Text(0).Say(tab.Name);
        cell.GraphicSwitch(0).State(open ? Unfolded : chosen ? Folded : Normal);
        cell.After(6).Show(chosen);
        cell.Image(0).Show(tab.Sub.Count > 0);
        cell.Button(0).OnTap(() => Tap(index));
        cell.Rect(0).Show(open);
        if (!open || cell.Loop(0) is not { } options)
            return;
        options.Object.Rect!.SetSize(1, OptionsAbove + (OptionHeight + OptionGap) * tab.Sub.Count - OptionGap);
        options.Show(OptionPrefab, tab.Sub, (option, entry, sub) =>
        {
            option.Text(0).Say(entry.Name);
            option.GraphicSwitch(0).State(sub == Sub ? 1 : 0);
            option.After(8).Show(sub == Sub);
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
