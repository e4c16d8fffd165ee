namespace OrrinKRAE.Mobile;

/// <summary>
/// Equal pieces below an element, placed by its layout group. They are built when first needed and kept; what is too much is
/// hidden.
/// </summary>
public class WidgetList : Component
{
    private readonly List<UiView> _cells = [];
    private string _description = "";
    private Action<UiView, int> _fill = (_, _) => { };

    public required UiAssets Assets { get; init; }

    public int Count { get; private set; }

    /// <summary>What was built so far, hidden pieces included.</summary>
    public IReadOnlyList<UiView> Cells => _cells;

    protected virtual SceneObject Place => Object;

    public void Show(string description, int count, Action<UiView, int> fill)
    {
        if (!string.Equals(description, _description, StringComparison.OrdinalIgnoreCase))
        {
            foreach (UiView cell in _cells)
                cell.Root.Destroy();
            _cells.Clear();
        }
        (_description, _fill, Count) = (description, fill, count);
        Refresh();
    }

    /// <summary>Fills every cell that can be seen once more.</summary>
    public void Refresh()
    {
        while (_cells.Count < Count && Assets.Build(_description, Place) is { } made)
            _cells.Add(made);
        Count = Math.Min(Count, _cells.Count);
        for (int i = 0; i < _cells.Count; i++)
        {
            _cells[i].Root.Active = i < Count;
            if (i < Count)
                Fill(_cells[i], i);
        }
        Resize();
    }

    protected void ArrangeAll()
    {
        for (int i = 0; i < Count; i++)
            Arrange(_cells[i], i);
        Resize();
    }

    protected virtual void Arrange(UiView cell, int index)
    {
    }

    protected virtual void Resize()
    {
    }

    /// <summary>A cell that can't be filled costs only itself.</summary>
    private void Fill(UiView cell, int index)
    {
        try
        {
            Arrange(cell, index);
            _fill(cell, index);
        }
        catch (Exception exception)
        {
            Log.Warn($"{_description} {index} can't be filled", exception);
        }
    }
}
