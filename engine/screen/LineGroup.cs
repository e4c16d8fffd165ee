/*
 * Places children one after another along one axis and aligns each by itself on the other. Measure
 * adds up the children's wishes along the line and takes the largest across it. Arrange calls it
 * again on the line's own axis, to learn how much room is short or spare before it deals the room
 * out. Both ask Wish, so a child wants the same in both.
 */
namespace OrrinKRAE.Engine;

/// <summary>Children in a row or in a column.</summary>
public sealed class LineGroup : LayoutGroup
{
    /// <summary>0 for a row, 1 for a column.</summary>
    public int Axis { get; init; }

    public float Spacing { get; set; }

    /// <summary>The group sets the children's widths, and their heights.</summary>
    public (bool Width, bool Height) Controls { get; set; }

    /// <summary>Children share the spare room.</summary>
    public (bool Width, bool Height) Expands { get; set; }

    public bool Reverse { get; set; }

    internal override (float Least, float Preferred, float Flexible) Measure(int axis)
    {
        float least = 0, preferred = 0, flexible = 0;
        int count = 0;
        foreach (SceneObject child in Object.ChildList)
        {
            if (!Counts(child))
                continue;
            var wish = Wish(child, axis);
            if (axis == Axis)
            {
                least += wish.Least;
                preferred += wish.Preferred;
                flexible += wish.Flexible;
            }
            else
            {
                least = MathF.Max(least, wish.Least);
                preferred = MathF.Max(preferred, wish.Preferred);
                flexible = MathF.Max(flexible, wish.Flexible);
            }
            count++;
        }
        // Spacing lies only between children: three of them, 5 apart, with 10 of padding add 20.
        // Without children the padding alone remains.
        float extra = Padding.Along(axis) + (axis == Axis ? Spacing * Math.Max(0, count - 1) : 0);
        return (least + extra, MathF.Max(least, preferred) + extra, flexible);
    }

    internal override void Arrange(int axis)
    {
        float size = Object.Rect!.Size[axis];
        bool controls = axis == 0 ? Controls.Width : Controls.Height;
        if (axis != Axis)
        {
            float inner = size - Padding.Along(axis);
            foreach (SceneObject child in Object.ChildList)
            {
                if (!Counts(child))
                    continue;
                var wish = Wish(child, axis);
                // The upper limit is raised to the least size because Math.Clamp throws when its
                // limits cross. A flexible child may fill the inner room, another stops at its
                // preferred size.
                float room = Math.Clamp(inner, wish.Least, MathF.Max(wish.Least, wish.Flexible > 0 ? size : wish.Preferred));
                float start = Padding.Before(axis) + (inner - room) * AlignmentOn(axis);
                Put(child.Rect!, axis, controls ? start : start + (room - child.Rect!.Size[axis]) * AlignmentOn(axis),
                    controls ? room : null);
            }
            return;
        }

        var (least, preferred, flexible) = Measure(axis);
        float spare = size - preferred, place = Padding.Before(axis);
        // Spare room goes by weight: 60 over two children with weights 1 and 2 gives them 20 and
        // 40.
        float share = spare > 0 && flexible > 0 ? spare / flexible : 0;
        if (spare > 0 && flexible <= 0)
            place += spare * AlignmentOn(axis);
        // How far children come from least to preferred, the same for all: with 100 and 200 in a
        // size of 150 it is 0.5. Below the least it stays 0, and the line runs over its end.
        float ease = preferred > least ? Math.Clamp((size - least) / (preferred - least), 0, 1) : 0;
        int count = Object.ChildList.Count;
        for (int i = 0; i < count; i++)
        {
            SceneObject child = Object.ChildList[Reverse ? count - 1 - i : i];
            if (!Counts(child))
                continue;
            var wish = Wish(child, axis);
            float room = wish.Least + (wish.Preferred - wish.Least) * ease + wish.Flexible * share;
            Put(child.Rect!, axis, controls ? place : place + (room - child.Rect!.Size[axis]) * AlignmentOn(axis),
                controls ? room : null);
            place += room + Spacing;
        }
    }

    /// <summary>
    /// Without control a child's present size is both its least and its preferred. Expanding still
    /// gives it a weight of at least 1, so its slot may grow while Arrange only aligns it within.
    /// </summary>
    private (float Least, float Preferred, float Flexible) Wish(SceneObject child, int axis)
    {
        bool controls = axis == 0 ? Controls.Width : Controls.Height, expands = axis == 0 ? Expands.Width : Expands.Height;
        float size = child.Rect!.Size[axis];
        var wish = controls ? Wishes.Of(child, axis) : (size, size, 0);
        return expands ? wish with { Item3 = MathF.Max(wish.Item3, 1) } : wish;
    }
}
