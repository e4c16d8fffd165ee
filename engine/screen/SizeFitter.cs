/*
 * Resizes an element along one axis at a time to the least or preferred size that Wishes reports;
 * a Free axis keeps its size.
 */
namespace OrrinKRAE.Engine;

public enum Fit
{
    Free = 0,
    Least = 1,
    Preferred = 2,
}

/// <summary>Gives its own rectangle the size that its content wants.</summary>
public sealed class SizeFitter : Component
{
    public Fit Width { get; set; }

    public Fit Height { get; set; }

    internal void Arrange(int axis)
    {
        Fit fit = axis == 0 ? Width : Height;
        if (fit == Fit.Free)
            return;
        // A graphic's preferred height is measured at the present width, so arrange axis 0 before
        // axis 1.
        var (least, preferred, _) = Wishes.Of(Object, axis);
        Object.Rect!.SetSize(axis, fit == Fit.Least ? least : preferred);
    }
}
