/*
 * Lays the counted children of an object out in cells of one size, one axis per call. Measure
 * reports the size the grid asks for; Arrange turns each child's running number into a column or
 * row and places it. Neither stores anything: both read the child list and the rectangle's current
 * size. Without a limit the height depends on the width, so the width must be settled before
 * Measure(1).
 */
using System.Numerics;

namespace OrrinKRAE.Engine;

public enum GridLimit
{
    None = 0,
    Columns = 1,
    Rows = 2,
}

/// <summary>Children in cells of one size.</summary>
public sealed class GridGroup : LayoutGroup
{
    public Vector2 Cell { get; set; } = new(100);

    public Vector2 Spacing { get; set; }

    /// <summary>The corner of the first cell: 0 upper left, 1 upper right, 2 lower left, 3 lower right.</summary>
    public int StartCorner { get; set; }

    /// <summary>0 fills rows first, 1 columns.</summary>
    public int StartAxis { get; set; }

    public GridLimit Limit { get; set; }

    public int LimitCount { get; set; } = 2;

    internal override (float Least, float Preferred, float Flexible) Measure(int axis)
    {
        int count = Children();
        int cells = axis == 0
            ? Limit switch
            {
                GridLimit.Columns => LimitCount,
                GridLimit.Rows => Ceiling(count, LimitCount),
                _ => Math.Max(1, (int)MathF.Ceiling(MathF.Sqrt(count))),
            }
            : Limit switch
            {
                GridLimit.Columns => Ceiling(count, LimitCount),
                GridLimit.Rows => LimitCount,
                _ => Ceiling(count, Fitting(0)),
            };
        float size = Padding.Along(axis) + (Cell[axis] + Spacing[axis]) * cells - Spacing[axis];
        // Without a limit the grid can shrink to a single column, so its least width is one cell;
        // otherwise least and preferred are the same.
        return (Limit == GridLimit.None && axis == 0 ? Padding.Along(0) + Cell.X : size, size, 0);
    }

    internal override void Arrange(int axis)
    {
        int count = Children();
        if (count == 0)
            return;
        int columns = Limit == GridLimit.Columns ? LimitCount : Limit == GridLimit.Rows ? Ceiling(count, LimitCount) : Fitting(0);
        int rows = Limit == GridLimit.Rows ? LimitCount : Limit == GridLimit.Columns ? Ceiling(count, LimitCount) : Fitting(1);
        int perLine = StartAxis == 0 ? columns : rows;
        // Lines that stay empty don't count for the alignment: 2 children in 5 columns, filled by
        // rows, use 2 columns.
        int usedColumns = StartAxis == 0 ? Math.Clamp(columns, 1, count) : Math.Clamp(columns, 1, Ceiling(count, perLine));
        int usedRows = StartAxis == 0 ? Math.Clamp(rows, 1, Ceiling(count, perLine)) : Math.Clamp(rows, 1, count);
        float needed = axis == 0 ? usedColumns * (Cell.X + Spacing.X) - Spacing.X : usedRows * (Cell.Y + Spacing.Y) - Spacing.Y;
        float start = Padding.Before(axis) + (Object.Rect!.Size[axis] - Padding.Along(axis) - needed) * AlignmentOn(axis);
        int i = 0;
        foreach (SceneObject child in Object.ChildList)
        {
            if (!Counts(child))
                continue;
            // Along the filling direction the place is the remainder, across it the quotient: with
            // 3 per line, child 4 gets column 1, row 1.
            int place = (axis == 0) == (StartAxis == 0) ? i % perLine : i / perLine;
            bool backward = axis == 0 ? StartCorner % 2 == 1 : StartCorner / 2 == 1;
            if (backward)
                place = (axis == 0 ? usedColumns : usedRows) - 1 - place;
            Put(child.Rect!, axis, start + (Cell[axis] + Spacing[axis]) * place, Cell[axis]);
            i++;
        }
    }

    private int Children()
    {
        int count = 0;
        foreach (SceneObject child in Object.ChildList)
            count += Counts(child) ? 1 : 0;
        return count;
    }

    /// <summary>
    /// A line of n cells has n - 1 gaps, so one gap is added to the room: 320 wide, cells of 100,
    /// spacing 10 give 330 / 110 = 3. The small extra keeps rounding from losing an exact fit.
    /// </summary>
    private int Fitting(int axis)
    {
        float step = Cell[axis] + Spacing[axis];
        return step <= 0
            ? int.MaxValue : Math.Max(1, (int)((Object.Rect!.Size[axis] - Padding.Along(axis) + Spacing[axis] + 0.001f) / step));
    }

    /// <summary>
    /// Rounds up: 7 by 3 gives 9 / 3 = 3. It counts in long because Fitting may return
    /// int.MaxValue.
    /// </summary>
    private static int Ceiling(int count, int by) => (int)(((long)count + by - 1) / Math.Max(1, by));
}
