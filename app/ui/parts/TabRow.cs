namespace OrrinKRAE.Mobile;

/// <summary>Tabs beside each other above their pages, one of them chosen.</summary>
public static class TabRow
{
    /// <param name="mark">What the screen itself doesn't show of a tab. What it has of its own for each state wins.</param>
    public static void Show(UiLoopList? row, string cells, IReadOnlyList<string> names, int chosen, Action<int> choose,
        Action<UiView, int> mark) => row.Show(cells, names, (tab, name, index) =>
    {
        tab.Text(0).Say(name);
        mark(tab, index);
        tab.GraphicSwitch(0).State(index == chosen ? 1 : 0);
        tab.Button(0).OnTap(() => choose(index));
    });
}
