using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>A bar that fills from the left.</summary>
public sealed class Bar
{
    private readonly Slider? _slider;
    private readonly LayoutRect? _filling;
    private float _shown = -1;

    /// <param name="bar">A slider, or something that holds, somewhere below it, the element that is stretched.</param>
    public Bar(SceneObject? bar)
    {
        if (bar?.Get<Slider>() is { } slider && (slider.Fill ?? slider.Handle) is not null)
        {
            _slider = slider;
            // It tells something, and nobody pulls at it.
            slider.Interactable = false;
        }
        else
            _filling = bar is null ? null : FillingOf(bar);
    }

    public Bar(LayoutRect? filling) => _filling = filling;

    public void Set(long value, long whole) => Set(whole < 1 ? 0 : value / (float)whole);

    public void Set(float part)
    {
        part = Math.Clamp(part, 0, 1);
        if (MathF.Abs(part - _shown) < 1e-6f)
            return;
        _shown = part;
        _slider?.Part = part;
        if (_filling is null)
            return;
        (_filling.AnchorMin, _filling.AnchorMax) = (Vector2.Zero, new Vector2(part, 1));
        (_filling.OffsetMin, _filling.OffsetMax) = (Vector2.Zero, Vector2.Zero);
    }

    private static LayoutRect? FillingOf(SceneObject element)
    {
        foreach (SceneObject child in element.Children)
        {
            if (child.Rect is { IsUnset: true } rect)
                return rect;
            if (FillingOf(child) is { } found)
                return found;
        }
        return null;
    }
}
