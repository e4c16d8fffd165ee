namespace OrrinKRAE.Engine;

/// <summary>A common alpha for an object and all below it, which can also be made deaf.</summary>
public sealed class AlphaGroup : Component
{
    public float Alpha { get; set; } = 1;

    /// <summary>Buttons and fields below it work.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Presses stop at its elements; otherwise they all go through.</summary>
    public bool BlocksHits { get; set; } = true;

    protected internal override void OnAdded()
    {
        if (Object.Rect is { } rect)
            rect.Group = this;
    }

    protected internal override void OnDestroyed()
    {
        if (Object.Rect is { } rect && rect.Group == this)
            rect.Group = null;
    }

    /// <summary>Does every group around an object let it work?</summary>
    public static bool Lets(SceneObject? at)
    {
        for (; at is not null; at = at.Parent)
        {
            if (at.Rect?.Group is { Interactable: false, Enabled: true })
                return false;
        }
        return true;
    }
}
