using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>Finds elements by name and changes them. Whatever is missing is passed over.</summary>
public static class HudNodes
{
    private const float Invisible = 0.01f;

    public static SceneObject? Child(SceneObject? root, string name) => root?.FindNamed(name);

    public static T? Child<T>(SceneObject? root, string name) where T : class => Child(root, name)?.Get<T>();

    public static LayoutRect? Rect(SceneObject? root, string name) => Child(root, name)?.Rect;

    public static void Show(SceneObject? node, bool on)
    {
        if (node is not null)
            node.Active = on;
    }

    public static void Show(Component? component, bool on) => Show(component?.Object, on);

    public static void Show(SceneObject? root, string name, bool on) => Show(Child(root, name), on);

    public static void SetText(Label? label, string value)
    {
        if (label is not null)
            label.Text = value;
    }

    /// <summary>A text that shows as it is written, whatever tags are in it.</summary>
    public static string Plain(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return "";
        // Taking a tag out may put another one together.
        for (string before = ""; before != text;)
            (before, text) = (text, text.Replace("</noparse>", "", StringComparison.OrdinalIgnoreCase));
        return $"<noparse>{text}</noparse>";
    }

    public static Button? Tap(SceneObject? node, Action action) => node is null ? null : (node.Get<Button>() ?? node.Add<Button>()).OnClick(action);

    public static Button? Tap(Component? component, Action action) => Tap(component?.Object, action);

    /// <summary>For cells that are used again: one press, one action.</summary>
    public static void SetTap(SceneObject? node, Action action)
    {
        if (node is not null)
            (node.Get<Button>() ?? node.Add<Button>()).Forget().OnClick(action);
    }

    /// <summary>Cuts a picture to the shape that it lies on.</summary>
    public static void MaskByParent(Graphic? graphic)
    {
        if (graphic?.Object.Parent is not { } parent || parent.Get<Graphic>() is not { } shape || parent.Get<ShapeClip>() is not null)
            return;
        shape.Color = shape.Color with { A = 1 };
        parent.Add(new ShapeClip { Show = false });
    }

    /// <summary>Pictures without a sprite would be white rectangles.</summary>
    public static void ClearBlankImages(SceneObject? root, params ReadOnlySpan<Picture?> keep)
    {
        foreach (Picture image in root?.Collect<Picture>() ?? [])
        {
            if (image.Sprite is null && image.Enabled && image.Color.A >= Invisible && !keep.Contains(image))
                image.Color = image.Color with { A = 0 };
        }
    }

    public static void SetSliderFill(LayoutRect? fill, float part)
    {
        if (fill is null)
            return;
        (fill.AnchorMin, fill.AnchorMax) = (Vector2.Zero, new Vector2(Math.Clamp(part, 0, 1), 1));
        (fill.OffsetMin, fill.OffsetMax) = (Vector2.Zero, Vector2.Zero);
    }
}
