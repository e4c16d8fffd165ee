namespace OrrinKRAE.Mobile;

/// <summary>A tab of a column. One with tabs of its own opens them below it, and they are chosen in its place.</summary>
public sealed record ColumnTab(string Name, Action Choose, params IReadOnlyList<ColumnTab> Sub);

/// <summary>A column of tabs, one of them chosen. A chosen tab that has others below it folds and unfolds them.</summary>
public sealed class TabColumn(TabColumnView column, IReadOnlyList<ColumnTab> tabs)
{
    /// <summary>The looks of a tab that isn't chosen, and of one that is and has nothing open below it.</summary>
    public const int Normal = 0, Folded = 3;

    private const int Unfolded = 1;
    private const float Gap = 6, Above = 11, OptionHeight = 64, OptionGap = -2, OptionsAbove = 13;

    private readonly LayoutRect? _place = (column.Tabs.List as UiLoopList)?.Content.Column(Gap, Above);
    private int _main, _sub;
    private bool _open;

    /// <param name="sub">Which of those below it, if there are any.</param>
    public void Select(int main, int sub = 0)
    {
        ColumnTab tab = tabs[main];
        (_main, _sub, _open) = (main, sub, tab.Sub.Count > 0);
        Render();
        (_open ? tab.Sub[sub] : tab).Choose();
    }

    private void Render() => new Cells<ColumnTabView>(_place.List(), ColumnTabView.Prefab).Show(tabs, (cell, tab, index) =>
    {
        bool chosen = index == _main, open = chosen && _open;
        cell.Name.Say(tab.Name);
        cell.Look.State(open ? Unfolded : chosen ? Folded : Normal);
        cell.Chosen.Show(chosen);
        cell.Arrow.Show(tab.Sub.Count > 0);
        cell.Choose.OnTap(() => Tap(index));
        cell.Room.Show(open);
        if (!open || cell.Options.List is not { } options)
            return;
        options.Object.Rect!.SetSize(1, OptionsAbove + (OptionHeight + OptionGap) * tab.Sub.Count - OptionGap);
        cell.Options.Show(tab.Sub, (option, entry, sub) =>
        {
            option.Name.Say(entry.Name);
            option.Look.State(sub == _sub ? 1 : 0);
            option.Chosen.Show(sub == _sub);
            option.Choose.OnTap(() => Select(index, sub));
        });
    });

    private void Tap(int index)
    {
        if (index != _main || tabs[index].Sub.Count == 0)
        {
            Select(index);
            return;
        }
        _open = !_open;
        Render();
    }
}
