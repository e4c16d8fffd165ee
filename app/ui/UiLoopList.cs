using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>A list or grid of equal cells that scrolls.</summary>
public sealed class UiLoopList : WidgetList, ILateFrame
{
    private static readonly Vector2 Usual = new(100);

    private Vector2 _room;
    private object? _about;

    /// <summary>1: in rows that go down; otherwise in columns that go right.</summary>
    public int Direction { get; set; } = 1;

    /// <summary>Left, right, top and bottom.</summary>
    public Vector4 Padding { get; set; }

    public Vector2 Spacing { get; set; }

    /// <summary>A cell's size; zero for what was agreed on, or else each cell's own.</summary>
    public Vector2 Cell { get; set; }

    /// <summary>One in each line, however many have room.</summary>
    public bool Single { get; set; }

    /// <summary>Holds the cells, and grows with them: in its own view, unless a panel names another.</summary>
    public LayoutRect? Content { get => field ?? Object.Get<ScrollView>()?.Content; set; }

    protected override SceneObject Place => Content?.Object ?? Object;

    /// <summary>How many cells of a size stand beside each other; one where the size isn't known.</summary>
    public int PerLine(Vector2 cell)
    {
        Vector2 own = Object.Rect!.Size;
        var (room, size, gap) = Direction == 1
            ? (own.X - Padding.X - Padding.Y, cell.X, Spacing.X)
            : (own.Y - Padding.Z - Padding.W, cell.Y, Spacing.Y);
        return !Single && size > 0 && size + gap > 0 ? Math.Max(1, (int)MathF.Floor((room + gap) / (size + gap))) : 1;
    }

    /// <summary>How high it must be for so many lines to be seen at once, now that it has cells.</summary>
    public float RoomFor(int lines) =>
        Padding.Z + Padding.W + ((Cells.Count > 0 ? SizeOf(Cells[0]) : Usual).Y + Spacing.Y) * lines - Spacing.Y;

    /// <summary>What stands around it may have given it more or less room since.</summary>
    void ILateFrame.LateFrame()
    {
        if (Count > 0 && Object.Rect!.Size != _room)
            ArrangeAll();
    }

    /// <summary>What is new is seen from its top on. What was only covered stands as it was left.</summary>
    /// <param name="about">What is listed.</param>
    public void ShowTopOf(object? about)
    {
        if (!Equals(about, _about))
            Object.Get<ScrollView>()?.ShowTop();
        _about = about;
    }

    protected override void Arrange(UiView cell, int index)
    {
        LayoutRect rect = cell.RootRect;
        Vector2 size = SizeOf(cell);
        int perLine = PerLine(size), column = index % perLine, row = index / perLine;
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = Vector2.UnitY;
        rect.SizeDelta = size;
        rect.Closed = true;
        rect.Position = new Vector2(Padding.X + (size.X + Spacing.X) * (Direction == 1 ? column : row),
            -(Padding.Z + (size.Y + Spacing.Y) * (Direction == 1 ? row : column)));
    }

    protected override void Resize()
    {
        _room = Object.Rect!.Size;
        if (Content is not { } content)
            return;
        Vector2 cell = Cells.Count > 0 ? SizeOf(Cells[0]) : Usual;
        int perLine = PerLine(cell), lines = (Count + perLine - 1) / perLine;
        if (Direction == 1)
            content.Grow(1, RoomFor(lines) + Spacing.Y);
        else
            content.Grow(0, Padding.X + Padding.Y + (cell.X + Spacing.X) * lines);
    }

    private Vector2 SizeOf(UiView cell) => Cell is { X: > 0, Y: > 0 } ? Cell
        : Agreement.Of(cell.Prefab)?.Size is { X: > 0 } agreed ? agreed : cell.RootRect.Size;
}
