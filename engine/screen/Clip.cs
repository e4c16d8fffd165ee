namespace OrrinKRAE.Engine;

/// <summary>Cuts off what the children show outside of an object.</summary>
public abstract class Clip : Component
{
    protected internal override void OnAdded()
    {
        if (Object.Rect is { } rect)
            rect.Clip = this;
    }

    protected internal override void OnDestroyed()
    {
        if (Object.Rect is { } rect && rect.Clip == this)
            rect.Clip = null;
    }
}
