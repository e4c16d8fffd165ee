using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>A list or grid of equal cells. Cells are built once and kept; what is too much is hidden.</summary>
public sealed class UiLoopList : Component
{
    private readonly List<UiWidget?> _cells = [];
    private string _cellPrefab = "";
    private GameUi? _ui;
    private Action<UiWidget, int>? _render;

    /// <summary>1: in rows that go down; otherwise in columns that go right.</summary>
    public int Direction { get; set; } = 1;

    /// <summary>Left, right, top and bottom.</summary>
    public Vector4 Padding { get; set; }
    public Vector2 Spacing { get; set; }

    /// <summary>A cell's size; zero for each cell's own.</summary>
    public Vector2 Cell { get; set; }
    public LayoutRect? Content { get; set; }
    public int Count { get; private set; }

    public void Setup(GameUi ui, string cellPrefab, Action<UiWidget, int> render) => (_ui, _cellPrefab, _render) = (ui, cellPrefab, render);

    public void Refresh() => SetCount(Count);

    public void SetCount(int count)
    {
        Count = count;
        Content ??= Object.Get<ScrollView>()?.Content;
        SceneObject parent = Content?.Object ?? Object;
        for (int i = 0; i < _cells.Count; i++)
        {
            if (_cells[i] is { } cell)
                cell.Root.Active = i < count;
        }
        while (_cells.Count < count)
        {
            int index = _cells.Count;
            _cells.Add(null);
            _ui?.CreateWidget(_cellPrefab, parent, cell =>
            {
                if (!Alive)
                    return;
                _cells[index] = cell;
                Place(cell, index);
                cell.Root.Active = index < Count;
                if (index < Count)
                    _render?.Invoke(cell, index);
            });
        }
        for (int i = 0; i < count && i < _cells.Count; i++)
        {
            if (_cells[i] is not { } cell)
                continue;
            Place(cell, i);
            _render?.Invoke(cell, i);
        }
        Resize(count);
    }

    private int PerLine(Vector2 cell)
    {
        Vector2 own = Object.Rect!.Size;
        var (room, step, gap) = Direction == 1
            ? (own.X - Padding.X - Padding.Y, cell.X + Spacing.X, Spacing.X)
            : (own.Y - Padding.Z - Padding.W, cell.Y + Spacing.Y, Spacing.Y);
        return step > 0 ? Math.Max(1, (int)MathF.Floor((room + gap) / step)) : 1;
    }

    private void Place(UiWidget cell, int index)
    {
        LayoutRect rect = cell.View.RootRect;
        Vector2 size = Cell is { X: > 0, Y: > 0 } ? Cell : rect.Size;
        int perLine = PerLine(size), column = index % perLine, row = index / perLine;
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = Vector2.UnitY;
        rect.SizeDelta = size;
        rect.Position = new Vector2(
            Padding.X + (size.X + Spacing.X) * (Direction == 1 ? column : row),
            -(Padding.Z + (size.Y + Spacing.Y) * (Direction == 1 ? row : column)));
    }

    private void Resize(int count)
    {
        if (Content is null)
            return;
        Vector2 cell = Cell.X > 0 ? Cell : new Vector2(100);
        int perLine = PerLine(cell), lines = (count + perLine - 1) / perLine;
        Content.SizeDelta = Direction == 1
            ? Content.SizeDelta with { Y = Padding.Z + Padding.W + (cell.Y + Spacing.Y) * lines }
            : Content.SizeDelta with { X = Padding.X + Padding.Y + (cell.X + Spacing.X) * lines };
    }
}
