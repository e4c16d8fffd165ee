namespace OrrinKRAE.Engine;

/// <summary>Something on an object that cameras see.</summary>
public abstract class Renderer : Component
{
    public Material Material { get; set; } = new();

    /// <summary>The space it fills in the world.</summary>
    public abstract Bounds WorldBounds { get; }

    /// <summary>The same without the room that it may need when it moves.</summary>
    public virtual Bounds AtRest => WorldBounds;

    /// <summary>Its place in the scene's list, so that leaving costs nothing.</summary>
    internal int Place { get; set; } = -1;

    protected internal override void OnEnabled() => Object.Scene!.Show(this);

    protected internal override void OnDisabled() => Object.Scene?.Hide(this);

    internal abstract void Draw(WorldPainter painter, Camera camera);
}
