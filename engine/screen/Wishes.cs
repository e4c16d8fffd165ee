namespace OrrinKRAE.Engine;

/// <summary>
/// How much room an element needs and would like: by its own word, by the group inside it, or by what it shows.
/// </summary>
internal static class Wishes
{
    public static (float Least, float Preferred, float Flexible) Of(SceneObject element, int axis)
    {
        float least = 0, preferred = 0, flexible = 0;
        if (element.Get<LayoutGroup>() is { Enabled: true } group)
            (least, preferred, flexible) = group.Measure(axis);
        if (element.Rect!.Graphic is { Enabled: true } graphic)
            preferred = MathF.Max(preferred, graphic.Preferred(axis == 0 ? 0 : element.Rect.Width)[axis]);
        if (element.Get<LayoutElement>() is { Enabled: true } own)
        {
            if (own.Least[axis] >= 0)
                least = own.Least[axis];
            if (own.Preferred[axis] >= 0)
                preferred = own.Preferred[axis];
            if (own.Flexible[axis] >= 0)
                flexible = own.Flexible[axis];
        }
        return (least, MathF.Max(least, preferred), flexible);
    }
}
